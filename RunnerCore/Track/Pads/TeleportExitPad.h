#pragma once

#include "RunnerCore/Track/Pads/Pads.h"

#include <vector>

namespace QARVO::Dunrail {

/// One of the ways out of a teleporter.
class TeleporterJumpCurve final : public Engine::Component, public IJumpCurve {
public:
    void ForceJump(CharacterMotor& motor);
    float CharacterSpeedCondition() const { return _characterSpeedCondition; }

    float Speed() const override { return _targetSpeed; }
    float Height() const override { return _height; }
    float EndOffsetY() const override { return _endOffsetY; }

private:
    friend void Describe(Engine::TypeBuilder<TeleporterJumpCurve>& type);

    // Set in content.
    float _characterSpeedCondition = 30.0f;  // for runners who are at least so fast
    float _targetSpeed = 18.0f;
    float _endOffsetY = 0.0f;
    float _height = 10.0f;
};

/// Where a teleporter leads. Faster runners leave it by the curves that are meant for them.
class TeleportExitPad final : public Engine::Component {
public:
    /// None: the runner goes on as he came.
    Engine::Ref<TeleporterJumpCurve> GetExitCurveOrNull(float currentForwardVelocity, bool forceFirstEntry) const;

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<TeleportExitPad>& type);

    std::vector<Engine::Ref<TeleporterJumpCurve>> _exitCurves;  // set in content: one for each child
};

/// Where a teleporter takes the runner in.
class TeleportEntryPad final : public Engine::Component {
protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<TeleportEntryPad>& type);
    void HandleEnter(Engine::Ref<CharacterMotor> motor);

    // Set in content.
    Engine::Ref<CharacterTrigger> _trigger;
    Engine::Ref<TeleportExitPad> _exit;
};

}  // namespace QARVO::Dunrail
