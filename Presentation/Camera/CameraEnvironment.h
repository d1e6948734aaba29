#pragma once

#include "Engine/Component.h"
#include "Engine/Curve.h"
#include "Presentation/Camera/CameraConfig.h"
#include "RunnerCore/Character/Motor/MotorNames.h"

namespace Engine {
class Collider;
}

namespace QARVO::Dunrail {

/// A place on the track that keeps the camera inside.
struct ICameraEnvironment {
    virtual ~ICameraEnvironment() = default;
    virtual bool Apply(CameraContext& context) = 0;  // false: the runner isn't there
};

/// Lets the first place that the runner is in decide.
class CameraEnvironmentModifier final : public CameraModifier {
public:
    bool Apply(CameraContext& context) override;
    void Register(ICameraEnvironment& environment);  // once, however often it is called
    void Unregister(const ICameraEnvironment& environment);

private:
    std::vector<Engine::Ref<ICameraEnvironment>> _environments;
};
void Describe(Engine::TypeBuilder<CameraEnvironmentModifier>& type);

/// Registers with the run camera while the runner is in its volume. Content wires the volume's events here.
class CameraEnvironment : public Engine::Component, public ICameraEnvironment {
public:
    void OnCharacterEnter(Engine::Ref<CharacterMotor> motor);
    void OnCharacterExit(Engine::Ref<CharacterMotor> motor);

protected:
    void OnCreated() override;
    void OnDisabled() override;

    /// How far along z the runner is in the volume, 0 to 1; none outside.
    std::optional<float> Progress() const;
    float ClampHeight(float y) const;  // into the volume

private:
    friend void Describe(Engine::TypeBuilder<CameraEnvironment>& type);
    void FindRunner();

    Engine::Ref<Engine::Collider> _collider;  // set in content
    Engine::Ref<CharacterMotor> _characterMotor;
    Engine::Ref<CameraEnvironmentModifier> _environmentModifier;
};

class TunnelController final : public CameraEnvironment {
public:
    bool Apply(CameraContext& context) override;
};
void Describe(Engine::TypeBuilder<TunnelController>& type);

class GateController final : public CameraEnvironment {
public:
    bool Apply(CameraContext& context) override;

private:
    friend void Describe(Engine::TypeBuilder<GateController>& type);
    Engine::Curve _cameraOffset;  // upwards, over the gate's depth
};

}  // namespace QARVO::Dunrail
