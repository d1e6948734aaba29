#pragma once

#include "Engine/Component.h"
#include "Engine/Curve.h"
#include "Engine/DataObject.h"
#include "Engine/Event.h"
#include "Engine/Math.h"
#include "Engine/Tween.h"
#include "RunnerCore/Character/Motor/MotorNames.h"

#include <vector>

namespace Engine {
class Material;
}

namespace QARVO::Dunrail {

class ThemeSystem;

/// Gives a train materials of its own, so that it can be drawn elsewhere than it stands: an oncoming train
/// meets the runner at its place.
class TrainMaterialHelper final : public Engine::Component {
public:
    void Displace(float position);                                  // along the track
    Engine::Ref<Engine::Material> GetCachedMaterial(int id) const;  // the copy of the one with that id, or none

protected:
    void OnReady() override;
    void OnRemoved() override;

private:
    struct Copy {
        int sourceId;
        Engine::Ref<Engine::Material> source;
        Engine::Ref<Engine::Material> copy;
    };
    void CacheMaterials();
    Engine::Ref<Engine::Material> CopyFor(const Engine::Ref<Engine::Material>& source);

    std::vector<Copy> _materials;
    Engine::Subscription _qualityRefresh;
};
void Describe(Engine::TypeBuilder<TrainMaterialHelper>& type);

/// How a train's lamps blink.
class MovingTrainBlinkerConfig final : public Engine::DataObject {
public:
    Engine::Curve Animation;  // below a half the lamps are off
    float Duration = 0.0f;    // seconds a loop
    int Loops = 1;
};
void Describe(Engine::TypeBuilder<MovingTrainBlinkerConfig>& type);

/// Lets a train's lamps blink when the runner comes near. Its volume's event is wired here in content.
class MovingTrainBlinker final : public Engine::Component {
public:
    void OnCharacterEnter(Engine::Ref<CharacterMotor> motor);
    Engine::Ref<Engine::Material> CachedMaterial();  // of the lamps; none for a train without them

private:
    friend void Describe(Engine::TypeBuilder<MovingTrainBlinker>& type);
    void Switch(int on);

    // Set in content.
    Engine::Ref<ThemeSystem> _themeSystem;
    Engine::Ref<MovingTrainBlinkerConfig> _config;

    Engine::Ref<Engine::Material> _cachedMaterial;
    Engine::Tween _tweener;
    Engine::Color _color{0.0f, 0.0f, 0.0f, 1.0f};  // of the lamps when they were found
};

}  // namespace QARVO::Dunrail
