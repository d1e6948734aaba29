/*
 * Runs the states of stumbling, dying and reviving. Stumble moves Normal to Stumbling, and a
 * second hit moves that to StumblingToDeath; UpdateStumbleState lets time pass and either recovers
 * him or calls Kill. Kill ends in one of three ways: auto revive, a rewind in the tutorial, or
 * death. The timed states share one timer, so whoever enters one must set it to zero.
 * Invincibility and auto revive each last as long as their list has owners.
 */
#include "RunnerCore/Character/CharacterStumble.h"

#include "Engine/Random.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/Collections/ListExtensions.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Logging/AppLegacyLoggers.h"
#include "RunnerCore/Character/Entities/EntityType.h"
#include "RunnerCore/Run/TutorialSystem.h"

#include <algorithm>

namespace QARVO::Dunrail {

// Owners

static void Report(const char* what, const Engine::EngineObject& owner) {
    const std::string line = "[CharacterStumble] Attempting to " + std::string(what) + ". Owner is " + owner.Name();
    AppLegacyLoggers::Instance().Meta.Warning(line);
    FirebaseCrashlyticsWrapper::Log(line);
}

void CharacterStumble::AddInvincibilityOwner(const Engine::EngineObject& owner, bool /*allowSafeStumble*/) {
    // Each owner is listed once, so one removal is enough to take him out.
    if (!Common::AddOnce(_invincibleOwners, owner.Handle())) {
        Report("add invincibility twice", owner);
        return;
    }
    // He won't recover by time any more, so those who follow the stumble must hear of its end now.
    if (_state == State::Stumbling)
        OnStumbleRecovered.Raise();
    // UpdateStumbleState passes over this state: a StumblingToDeath that was running out stops
    // here, and no timer ends the protection.
    _state = State::Invincible;
}
void CharacterStumble::RemoveInvincibilityOwner(const Engine::EngineObject& owner) {
    if (std::erase(_invincibleOwners, owner.Handle()) == 0) {
        Report("remove unregistered invincibility", owner);
        return;
    }
    // With two owners, the first to leave changes nothing; he stays invincible until the second
    // has gone.
    if (_invincibleOwners.empty())
        _state = State::Normal;
}
void CharacterStumble::SetAutoRevive(const Engine::EngineObject& owner, bool enable) {
    enable ? AddAutoReviveOwner(owner) : RemoveAutoReviveOwner(owner);
}
void CharacterStumble::AddAutoReviveOwner(const Engine::EngineObject& owner) {
    if (!Common::AddOnce(_autoreviveOwners, owner.Handle()))
        Report("add autorevive twice", owner);
}
bool CharacterStumble::IsAutoReviveOwner(const Engine::EngineObject& owner) const {
    return Common::ContainsElement(_autoreviveOwners, owner.Handle());
}
void CharacterStumble::RemoveAutoReviveOwner(const Engine::EngineObject& owner) {
    if (std::erase(_autoreviveOwners, owner.Handle()) == 0)
        Report("remove unregistered autorevive", owner);
}

// Stumbling

void CharacterStumble::InitializeStumble() {
    // The run works on its own copy, so a change to StumbleDuration lasts until the next run
    // begins.
    StumbleDuration = _stumbleDuration;
    // Must come before the start in Stumbling: afterwards it would end that stumble at once.
    ResetStumbleState();
    if (_startStumbled) {
        // Set directly and not through Stumble, so neither OnStumble nor the stumble channel is
        // raised.
        _state = State::Stumbling;
        _stumbleTimer = 0.0f;
    }
}

void CharacterStumble::ResetStumbleState() {
    if (_state == State::Stumbling || _state == State::StumblingToDeath) {
        OnStumbleRecovered.Raise();
        OnStumbleReset.Raise();
    }
    _state = State::Normal;
    SetIsAlive(true);
}

// With a StumbleDuration of 5 and a _stumbleToDeathDuration of 0.2: a hit at 0 s and another at 3
// s kill him shortly after 3.2 s. If the second comes at 6 s, he has recovered, and it is a first
// stumble again. In the other states a hit changes nothing but still reaches the channel.
void CharacterStumble::Stumble(DeathCause cause) {
    if (_state == State::Stumbling) {
        _stumbleTimer = 0.0f;
        _state = State::StumblingToDeath;
        cause.WasStumbling = true;
        // Kept for UpdateStumbleState, which hands it to Kill when the delay is over.
        LastDeathCause = cause;
        OnStumble.Raise(cause);
    } else if (_state == State::Normal) {
        _stumbleTimer = 0.0f;
        _state = State::Stumbling;
        OnStumble.Raise(cause);
    }
    Raise(_characterStumbleEvent);
}

void CharacterStumble::RecoverIfStumbling() {
    // StumblingToDeath is left alone: after the second hit there is no recovery this way.
    if (_state != State::Stumbling)
        return;
    _state = State::Normal;
    OnStumbleRecovered.Raise();
}

void CharacterStumble::UpdateStumbleState() {
    if (_state != State::Reviving && _state != State::StumblingToDeath && _state != State::Stumbling)
        return;
    _stumbleTimer += Engine::Time::Delta();
    // At most one change a frame. Kill gets a copy because it writes LastDeathCause while it still
    // reads its argument.
    if (_state == State::Reviving && _stumbleTimer > _postReviveInvincibilityDuration)
        _state = State::Normal;
    else if (_state == State::StumblingToDeath && _stumbleTimer > _stumbleToDeathDuration)
        Kill(DeathCause(LastDeathCause));
    else if (_state == State::Stumbling && _stumbleTimer > StumbleDuration)
        RecoverIfStumbling();
}

StumbleType CharacterStumble::GetStumbleType(const DeathCause& cause) const {
    if (cause.Type == DeathCauseType::Boundary)
        return StumbleType::Boundary;
    // A cause without an EntityType, such as a wall, is in no list and comes out as Normal.
    const bool isMinor = std::any_of(_stumbleEntities.begin(), _stumbleEntities.end(), [&](const auto& each) {
        return cause.EntityType && AreSame(each, cause.EntityType);
    });
    return isMinor ? StumbleType::Minor : StumbleType::Normal;
}
StumbleData CharacterStumble::GetStumbleData(const DeathCause& cause) const {
    return {GetStumbleType(cause), cause.VerticalImpact, cause.HorizontalImpact};
}

// Death and revival

void CharacterStumble::Kill(const DeathCause& cause) {
    // Stored before the branches, since ExecuteAutoRevive passes it on to its listeners.
    LastDeathCause = cause;
    // Asked first, so an owner of auto revive also saves him in the tutorial. The owners stay
    // listed and save him again until they are removed.
    if (IsAutoReviveEnabled()) {
        ExecuteAutoRevive();
        return;
    }
    if (_state == State::Killed)
        return;
    // In the tutorial he doesn't die: he stays alive, OnKilled isn't raised, and the run goes back
    // to the checkpoint.
    if (_tutorialSystem && _tutorialSystem->IsRunTutorialActive()) {
        _tutorialSystem->SetDeathCause(cause);
        _tutorialSystem->RewindToLastCheckpoint();
        return;
    }

    // Value and state are set before anything is raised, so listeners already find him dead.
    SetIsAlive(false);
    _state = State::Killed;
    DeathCause death = cause;  // the animation is only for those who hear of it now
    if (!_possibleDeathAnimations.empty())
        death.DeathAnimation = Engine::Random::Element(_possibleDeathAnimations);
    Raise(death.IsRunOverBy(_movingTrainType) ? _characterHitByMovingTrainEvent : _characterCaughtEvent);
    OnKilled.Raise(death);
}

// While he is reviving, Stumble has no effect on the state, but Kill still works.
// UpdateStumbleState returns him to Normal after _postReviveInvincibilityDuration.
void CharacterStumble::EnterReviving() {
    SetIsAlive(true);
    _stumbleTimer = 0.0f;
    _state = State::Reviving;
}
void CharacterStumble::Revive() { EnterReviving(); }
void CharacterStumble::ExecuteAutoRevive() {
    OnAutoRevive.Raise(LastDeathCause);
    // Must be asked before EnterReviving, which overwrites the state.
    if (_state == State::Stumbling || _state == State::StumblingToDeath)
        OnStumbleRecovered.Raise();
    EnterReviving();
    Raise(_playerAutoReviveEvent);
}

void Describe(Engine::TypeBuilder<CharacterStumble>& type) {
    using S = CharacterStumble;
    type.Base<Engine::Component>()
        .Field<&S::OnStumble>()
        .Field<&S::OnStumbleRecovered>()
        .Field<&S::OnStumbleReset>()
        .Field<&S::OnKilled>()
        .Field<&S::OnAutoRevive>()
        .Field<&S::_characterCaughtEvent>()
        .Field<&S::_characterStumbleEvent>()
        .Field<&S::_characterHitByMovingTrainEvent>()
        .Field<&S::_playerAutoReviveEvent>()
        .Field<&S::_isAlive>()
        .Field<&S::_startStumbled>()
        .Field<&S::_stumbleDuration>()
        .Field<&S::_stumbleToDeathDuration>()
        .Field<&S::_postReviveInvincibilityDuration>()
        .Field<&S::_stumbleEntities>()
        .Field<&S::_movingTrainType>()
        .Field<&S::_possibleDeathAnimations>()
        .Field<&S::_tutorialSystem>();
}
static const Engine::Described<CharacterStumble> characterStumble;

}  // namespace QARVO::Dunrail
