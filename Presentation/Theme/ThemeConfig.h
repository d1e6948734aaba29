#pragma once

#include "Engine/Math.h"
#include "Foundation/Systems/NamedDataAsset.h"

#include <vector>

namespace Engine {
class AudioClip;
class Material;
class SceneObject;
template <class T>
class TypeBuilder;
}  // namespace Engine

namespace QARVO::Dunrail {

class BackgroundLayerObject;
class BoundaryConfig;
class Theme;
class ThemeEffect;

/// How a layer of the backdrop is filled, and which of its pieces comes next.
enum class BgLayerStyle { FillRandom = 0, FillSequential = 1, SingleRandom = 2, SingleSequential = 3 };

/// One strip of scenery at the horizon.
struct BackgroundLayer {
    std::vector<Engine::Ref<BackgroundLayerObject>> Templates;
    BgLayerStyle Style = BgLayerStyle::FillRandom;
    float Speed = 0.0f;   // units to the right for each unit that the runner goes forward
    Engine::Vec3 Offset;  // within the backdrop
    Engine::Color Tint;
};
void Describe(Engine::TypeBuilder<BackgroundLayer>& type);

/// How the world looks and sounds in one city.
class ThemeConfig final : public Common::KeyDataAsset {
public:
    void ApplyRenderSettings();  // fog, sky, the trains' lamps, the place of the backdrop

    // Set in content.
    Engine::Ref<Dunrail::Theme> Theme;  // what stands beside and on the track
    Engine::Ref<BoundaryConfig> Boundaries;
    Engine::Ref<Engine::SceneObject> Enemies;  // a template: who chases the runner
    Engine::Ref<Engine::AudioClip> BackgroundMusic;
    float BackgroundMusicVolume = 0.3f;
    Engine::Ref<Engine::AudioClip> BackgroundDrums;  // join in when a run gets fast; four bars of the music's tempo
    Engine::Ref<Engine::Material> Lights;            // of trains; they all wear it, or copies
    Engine::Color TrainLight{1.0f, 0.6627451f, 0.0f, 1.0f};
    std::vector<Engine::Ref<ThemeEffect>> ThemeEffects;  // templates; they travel with the runner
    Engine::Color RollDirtRockColor;
    Engine::Color RollDirtDustColorMin;
    Engine::Color RollDirtDustColorMax;
    Engine::Color FogColor;
    float FogStartDistance = 0.0f;
    float FogEndDistance = 0.0f;
    float CameraFar = 1100.0f;
    float DistanceFromPlayer = 1000.0f;  // of the backdrop
    Engine::Ref<Engine::Material> Skybox;
    Engine::Vec2 Limits;  // of the backdrop, from the left to the right
    std::vector<BackgroundLayer> BackgroundLayers;
};

}  // namespace QARVO::Dunrail
