#pragma once

#include "Engine/Component.h"
#include "Foundation/Variables/Variables.h"
#include "RunnerCore/Character/DeathCause.h"

#include <vector>

namespace QARVO::Common {
class EventChannel;
}

namespace QARVO::Dunrail {

class TutorialSystem;

enum class StumbleType { Normal = 0, Minor = 1, Boundary = 2 };

struct StumbleData {
    Dunrail::StumbleType StumbleType = Dunrail::StumbleType::Normal;
    VerticalImpactType VerticalHit = VerticalImpactType::Unknown;
    HorizontalImpactType HorizontalHit = HorizontalImpactType::Unknown;
};

/// Decides what a hit does. A light one makes the runner stumble, and the guard comes close; a second one soon
/// after kills him, and so does what he runs into head-on.
class CharacterStumble final : public Engine::Component {
public:
    enum class State { Normal = 0, Stumbling = 1, StumblingToDeath = 2, Killed = 3, Invincible = 4, Reviving = 5 };

    void InitializeStumble();  // for a new run: he starts as if he had just stumbled
    void ResetStumbleState();
    void UpdateStumbleState();  // once a frame of a run

    void Stumble(DeathCause cause);
    void Kill(const DeathCause& cause);  // also when he is invincible
    void Revive();
    void RecoverIfStumbling();

    // Who protects him from stumbling, and who saves him from death

    void AddInvincibilityOwner(const Engine::EngineObject& owner, bool allowSafeStumble = false);
    void RemoveInvincibilityOwner(const Engine::EngineObject& owner);
    void SetAutoRevive(const Engine::EngineObject& owner, bool enable);
    void AddAutoReviveOwner(const Engine::EngineObject& owner);
    void RemoveAutoReviveOwner(const Engine::EngineObject& owner);
    bool IsAutoReviveOwner(const Engine::EngineObject& owner) const;
    bool IsAutoReviveEnabled() const { return !_autoreviveOwners.empty(); }
    void ExecuteAutoRevive();

    State CurrentState() const { return _state; }
    bool Invincible() const { return _state == State::Invincible; }
    bool IsAlive() const { return _isAlive.Value(); }
    StumbleType GetStumbleType(const DeathCause& cause) const;
    StumbleData GetStumbleData(const DeathCause& cause) const;

    DeathCauseEvent OnStumble;
    Engine::Event<> OnStumbleRecovered;
    Engine::Event<> OnStumbleReset;
    DeathCauseEvent OnKilled;
    DeathCauseEvent OnAutoRevive;

    DeathCause LastDeathCause;
    float StumbleDuration = 0.0f;  // seconds in which a second hit kills, in this run

private:
    friend void Describe(Engine::TypeBuilder<CharacterStumble>& type);
    void SetIsAlive(bool isAlive) { _isAlive.SetValue(isAlive); }
    void EnterReviving();

    // Set in content.
    Engine::Ref<Common::EventChannel> _characterCaughtEvent;
    Engine::Ref<Common::EventChannel> _characterStumbleEvent;  // also when nothing came of it
    Engine::Ref<Common::EventChannel> _characterHitByMovingTrainEvent;
    Engine::Ref<Common::EventChannel> _playerAutoReviveEvent;
    Common::BoolReference _isAlive;
    bool _startStumbled = true;
    float _stumbleDuration = 5.0f;  // all times in seconds
    float _stumbleToDeathDuration = 0.2f;
    float _postReviveInvincibilityDuration = 1.0f;
    std::vector<Engine::Ref<EntityType>> _stumbleEntities;  // hits on these look like minor ones
    Engine::Ref<EntityType> _movingTrainType;
    std::vector<Engine::Ref<DeathAnimationSet>> _possibleDeathAnimations;
    Engine::Ref<TutorialSystem> _tutorialSystem;

    float _stumbleTimer = 0.0f;
    State _state = State::Normal;
    // For the component's whole life, over many runs: each owner takes himself out.
    std::vector<Engine::ObjectHandle> _invincibleOwners;
    std::vector<Engine::ObjectHandle> _autoreviveOwners;
};

}  // namespace QARVO::Dunrail
