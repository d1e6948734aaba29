#pragma once

#include "Engine/Component.h"
#include "Engine/Routine.h"

#include <string>

namespace Engine {
class Image;
class Material;
}  // namespace Engine

namespace QARVO::Dunrail {

class ImageLoader;
class MapConfig;

/// The picture of a city, which can be wiped into sight and gleam.
class MapCityIcon final : public Engine::Component {
public:
    void SetCity(const std::string& id);
    void UnloadCityIcon();

    void SetHidden() { StopAt(0.0f); }
    void SetRevealed() { StopAt(1.0f); }
    void SetRevealProgress(float progress);  // 0 to 1
    void PrepareShine();
    void SetShineProgress(float progress);  // 0 to 2

    Engine::Routine DoRevealWipe();
    Engine::Routine DoCityIconShineVFX();
    Engine::Routine DoRevealAndShineAnimation();

protected:
    void OnRemoved() override;

private:
    friend void Describe(Engine::TypeBuilder<MapCityIcon>& type);
    void StopAt(float revealProgress);

    // Set in content.
    Engine::Ref<Engine::Image> _cityIcon;
    Engine::Ref<MapConfig> _mapConfig;
    Engine::Ref<Engine::Material> _uiCutoffMaskMaterial;
    Engine::Ref<Engine::Material> _uiShineMaterial;
    Engine::Ref<ImageLoader> _imageLoader;

    // Its own copies, for other icons are elsewhere on their way.
    Engine::Ref<Engine::Material> _uiCutoffMaskMaterialInstance;
    Engine::Ref<Engine::Material> _uiShineMaterialInstance;
};

}  // namespace QARVO::Dunrail
