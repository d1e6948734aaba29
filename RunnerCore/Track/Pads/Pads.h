#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"
#include "RunnerCore/Character/Input/GestureInputType.h"
#include "RunnerCore/Character/Motor/MotorNames.h"

namespace QARVO::Dunrail {

class CharacterTrigger;

/// A jump that the track forces upon the runner.
struct IJumpCurve {
    virtual ~IJumpCurve() = default;
    virtual float Speed() const = 0;       // forward, units per second
    virtual float Height() const = 0;      // of the apex
    virtual float EndOffsetY() const = 0;  // of the landing; only for those who draw the arc
};

/// Throws the runner along an arc. Its own trigger tells when he comes.
class JumpPad final : public Engine::Component, public IJumpCurve {
public:
    float Speed() const override { return _targetSpeed; }
    float Height() const override { return _height; }
    float EndOffsetY() const override { return _endOffsetY; }

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<JumpPad>& type);
    void HandleEnter(Engine::Ref<CharacterMotor> motor);

    // Set in content.
    float _targetSpeed = 18.0f;
    float _endOffsetY = 0.0f;
    float _height = 10.0f;
};

/// Makes the runner faster for a while. Nothing uses it yet: the arrows on the track are a SpeedTrigger.
class SpeedPad final : public Engine::Component {
public:
    float Additive() const { return _speed; }

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<SpeedPad>& type);
    void HandleEnter(Engine::Ref<CharacterMotor> motor);

    // Set in content.
    float _speed = 50.0f;         // units per second; the motor's config caps it
    float _boostDuration = 1.5f;  // seconds
};

/// Catches the runner, and throws him when the player taps.
class TapLaunchPad final : public Engine::Component, public IJumpCurve {
public:
    float Speed() const override { return _targetSpeed; }
    float Height() const override { return _height; }
    float EndOffsetY() const override { return _endOffsetY; }

    bool ProcessInputOverride(CharacterMotor& /*motor*/, GestureInputType /*direction*/) const { return false; }

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<TapLaunchPad>& type);
    void HandleEnter(Engine::Ref<CharacterMotor> motor);
    void HandleTap();
    void TakeTapsOnly(bool only);

    // Set in content.
    Engine::Ref<CharacterTrigger> _trigger;
    float _minDuration = 0.5f;  // seconds in which he glides to his place
    Engine::Vec3 _characterPlacement{0.0f, 0.0f, 5.625f};
    float _targetSpeed = 40.0f;
    float _endOffsetY = 0.0f;
    float _height = 10.0f;

    float _timer = 0.0f;
    Engine::Ref<CharacterMotor> _motor;  // caught
    bool _takesTapsOnly = false;
};

/// Writes into the log that the runner came, and does nothing else. Nothing uses it yet.
class TreadmillPad final : public Engine::Component {
protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<TreadmillPad>& type);
    void HandleEnter();

    // Set in content.
    Engine::Ref<CharacterTrigger> _trigger;
    float _exitSpeed = 40.0f;
    Engine::Vec3 _treadmillCenter{0.0f, 0.0f, 5.625f};
};

}  // namespace QARVO::Dunrail
