#pragma once

#include "RunnerCore/Character/Motor/MotorNames.h"
#include "RunnerCore/Powers/TimeTrackedPowerEffect.h"

namespace QARVO::RunnerCore::Character {
class JumpAbility;
}

// What the powers do that lie on the track.

namespace QARVO::Dunrail {

class ActivePowerups;
class MainCharacterSystem;
class RunHoverboardEventPropagator;

/// Gives the runner a jump ability: super sneakers, or a board that jumps twice.
class JumpAbilityPowerEffect final : public TimeTrackedPowerEffect {
public:
    void OnActivated() override;
    void OnDeactivated() override;

private:
    friend void Describe(Engine::TypeBuilder<JumpAbilityPowerEffect>& type);
    void HandleJump();

    // Set in content.
    Engine::Ref<MainCharacterSystem> _characterSystem;
    Engine::Ref<RunnerCore::Character::JumpAbility> _ability;
    bool _enableJumpMagnet = false;
    bool _showSneakers = false;
    bool _recoverFromStumble = false;

    Engine::Ref<RunHoverboardEventPropagator> _hoverboardController;  // of the board that he rides
};

/// The magnet itself hears of its power by channels. This only helps a runner who stumbles.
class MagnetPowerEffect final : public TimeTrackedPowerEffect {
public:
    void OnActivated() override;

private:
    friend void Describe(Engine::TypeBuilder<MagnetPowerEffect>& type);
    Engine::Ref<MainCharacterSystem> _characterSystem;  // set in content
};

class DoubleCoinsPowerEffect final : public TimeTrackedPowerEffect {
public:
    void OnActivated() override;
    void OnDeactivated() override;

private:
    friend void Describe(Engine::TypeBuilder<DoubleCoinsPowerEffect>& type);

    // Set in content.
    Engine::Ref<ActivePowerups> _activePowerups;
    bool _debug = false;
};

class DoubleScorePowerEffect final : public TimeTrackedPowerEffect {
public:
    void OnActivated() override;
    void OnDeactivated() override;

private:
    friend void Describe(Engine::TypeBuilder<DoubleScorePowerEffect>& type);
    bool _debug = false;  // set in content
};

/// The mystery box's power: the score counts ten times more.
class PlusTenScoreMultiplierPowerEffect final : public TimeTrackedPowerEffect {
public:
    void OnActivated() override;
    void OnDeactivated() override;

private:
    friend void Describe(Engine::TypeBuilder<PlusTenScoreMultiplierPowerEffect>& type);

    // Set in content.
    int _mysteryPowerupMultiplierValue = 10;
    bool _debug = false;
};

}  // namespace QARVO::Dunrail
