#pragma once

#include "Engine/Event.h"
#include "Engine/Routine.h"
#include "RunnerCore/Character/Motor/MotorNames.h"
#include "RunnerCore/Powers/TimeTrackedPowerEffect.h"

namespace QARVO::Dunrail {

class MainCharacterSystem;
class ReviveSystem;
class RunHoverboardEventPropagator;

/// A ride on a hoverboard. The board takes the crash that would have killed the runner, and breaks.
class HoverboardPowerEffect final : public TimeTrackedPowerEffect {
public:
    void OnActivated() override;
    void OnDeactivated() override;

protected:
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<HoverboardPowerEffect>& type);
    void HandleCrash();
    static Engine::Routine JumpOff(Engine::Ref<HoverboardPowerEffect> self);

    // Set in content.
    Engine::Ref<MainCharacterSystem> _characterSystem;
    Engine::Ref<ReviveSystem> _reviveSystem;
    Engine::Ref<Common::EventChannel> _reviveEvent;        // the runner should have died
    Engine::Ref<Common::FloatVariable> _cooldownVariable;  // share of the rest that is left

    bool _finished = false;
};

/// Lets the board below the runner show what he does.
class HoverboardVisualPowerEffect final : public PowerEffect {
public:
    void OnActivated() override;
    void OnDeactivated() override;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<HoverboardVisualPowerEffect>& type);
    void Listen();
    void HandleJump();
    void HandleLanding();
    void HandleLaneChangeStarted();
    void HandleLaneChangeFinished();
    RunHoverboardEventPropagator* Relay();

    bool _selfSetup = false;  // set in content: listens while it is enabled, power or not

    Engine::Ref<MainCharacterSystem> _characterSystem;
    Engine::Ref<RunHoverboardEventPropagator> _hoverboardController;
    std::vector<Engine::Subscription> _whileListening;
};

}  // namespace QARVO::Dunrail
