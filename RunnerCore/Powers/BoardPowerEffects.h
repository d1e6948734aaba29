#pragma once

#include "Engine/Routine.h"
#include "Engine/Tween.h"
#include "RunnerCore/Character/Abilities/CharacterAbility.h"
#include "RunnerCore/Character/Motor/MotorNames.h"
#include "RunnerCore/Powers/Power.h"

namespace QARVO::RunnerCore::Character {
class CollisionAbility;
class LaneChangeAbility;
class MovementAbility;
}  // namespace QARVO::RunnerCore::Character

// What hoverboards can do beside rolling.

namespace QARVO::Dunrail {

class CharacterInfo;
class EnemySystem;
class MainCharacterSystem;
class RunHoverboardEventPropagator;

/// He keeps low, as if he rolled all the time.
class LowriderPowerEffect final : public PowerEffect {
public:
    void OnActivated() override;
    void OnDeactivated() override;

private:
    friend void Describe(Engine::TypeBuilder<LowriderPowerEffect>& type);
    Engine::Ref<MainCharacterSystem> _characterSystem;  // set in content
};

/// What a board can't do while a jetpack or a pogo stick carries the runner.
class BoardPowerEffect : public PowerEffect {
public:
    void OnDeactivated() override { _whileActive.clear(); }

protected:
    void ListenToCarriers(const Engine::Delegate<>& stepBack,
                          const Engine::Delegate<>& goOn);  // until the power ends

    std::vector<Engine::Subscription> _whileActive;

private:
    friend void Describe(Engine::TypeBuilder<BoardPowerEffect>& type);

    // Set in content.
    Engine::Ref<Common::EventChannel> _jetpackEnabled, _jetpackDisabled, _pogostickEnabled, _pogostickDisabled;
};

/// He changes lanes in no time.
class TeleportPowerEffect final : public BoardPowerEffect {
public:
    void OnActivated() override;
    void OnDeactivated() override;
    void PauseEffect();
    void ResumeEffect();

private:
    friend void Describe(Engine::TypeBuilder<TeleportPowerEffect>& type);
    static Engine::Routine WaitForHoverboard(Engine::Ref<TeleportPowerEffect> self);
    void RegisterAsUser();
    void UnregisterAsUser();

    // Set in content.
    Engine::Ref<MainCharacterSystem> _characterSystem;
    Engine::Ref<RunnerCore::Character::LaneChangeAbility> _laneChangeAbility;
    Engine::Ref<RunnerCore::Character::CollisionAbility> _collisionAbility;

    Engine::Ref<RunHoverboardEventPropagator> _hoverboardController;
    Engine::RoutineHandle _waitForHoverboardRoutine;
};

/// He is faster, and gains and loses that speed smoothly.
class SpeedupPowerEffect final : public BoardPowerEffect {
public:
    void OnActivated() override;
    void OnDeactivated() override;
    void PauseVisuals();
    void ResumeVisuals();
    void IncreaseSpeed();
    void DecreaseSpeed();
    void ResetSpeedAbility();

protected:
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<SpeedupPowerEffect>& type);
    struct Speeds {
        float min = 0.0f, max = 0.0f;
    };
    static Engine::Routine Ramp(Engine::Ref<SpeedupPowerEffect> self, Speeds from, Speeds to, bool isLast);
    void SetSpeeds(Speeds speeds);
    Speeds OrdinarySpeeds() const;
    Speeds TargetSpeeds() const;  // what content gave the ability

    // Set in content.
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
    Engine::Ref<RunnerCore::Character::MovementAbility> _speedAbility;  // shared by all who use it
    bool _playSpeedStripes = true;
    float _speedAdjustmentDuration = 0.5f;  // seconds
    Engine::Ref<Common::BoolVariable> _runPaused;
    Engine::Ref<Common::EventChannel> _speedChangeEventChannel;

    Engine::RoutineHandle _speedRoutine;
};

/// Weakens gravity while he falls on a gliding board.
class GliderAbility final : public RunnerCore::Character::ACharacterAbility,
                            public RunnerCore::Character::IMovementAbility {
public:
    void StartGlide();
    void EndGlide();
    void UpdateDynamicGravity(float t);  // of the glide, 0 to 1

    Common::ToggleFloat& MinSpeed() override { return _minSpeed; }
    Common::ToggleFloat& MaxSpeed() override { return _maxSpeed; }
    Common::ToggleFloat& Gravity() override { return _currentGravity; }
    Common::ToggleFloat& GravityMutiplier() override { return _gravityMultiplier; }

private:
    friend void Describe(Engine::TypeBuilder<GliderAbility>& type);

    // Set in content.
    float _glideTime = 1.5f;  // seconds
    Engine::Curve _glidingCurve = Engine::Curve::Flat();
    Common::ToggleFloat _gravity{{false, -100.0f}};  // times the curve
    Engine::Ref<Common::BoolVariable> _runPaused;

    Engine::Tween _tweener;
    Engine::Subscription _pauses;
    Common::ToggleFloat _minSpeed, _maxSpeed, _currentGravity, _gravityMultiplier;
};

/// He floats down from his jumps.
class GliderPowerEffect final : public BoardPowerEffect {
public:
    void OnActivated() override;
    void OnDeactivated() override;
    void PauseEffect();
    void ResumeEffect();

private:
    friend void Describe(Engine::TypeBuilder<GliderPowerEffect>& type);
    static Engine::Routine GlideAtEndOfFrame(Engine::Ref<GliderPowerEffect> self);
    void SetChaserKnows(bool isGliding);
    void StartGlide();
    void EndGlide();

    // Set in content.
    Engine::Ref<MainCharacterSystem> _characterSystem;
    Engine::Ref<EnemySystem> _enemySystem;
    Engine::Ref<GliderAbility> _gliderAbility;

    Engine::Ref<RunHoverboardEventPropagator> _hoverboardController;
};

}  // namespace QARVO::Dunrail
