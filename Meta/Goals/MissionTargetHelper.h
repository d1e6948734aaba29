/*
 * Declares the source of mission progress: handlers take in game events, and two signals send out
 * a target with an amount, or a target to start over. Notify and Reset are the gates to these
 * signals, and both drop None. Subscriptions live from Initialize until OnDisabled.
 */
#pragma once

#include "Engine/Event.h"
#include "Foundation/Systems/DataAssetSystem.h"
#include "GameData/Currency.h"
#include "GameData/Missions.h"

#include <string>
#include <vector>

namespace QARVO::Common {
class EventChannel;
class EventChannelInt;
}  // namespace QARVO::Common
namespace QARVO::RunnerCore::Character {
// Declared only: a function declaration may name an incomplete type even as a value parameter, so
// the full headers are needed just where the handlers are defined or called.
struct JumpEventData;
}
namespace QARVO::Dunrail {
using RunnerCore::Character::JumpEventData;
class EntityType;
class MainCharacterSystem;
struct DeathCause;
}  // namespace QARVO::Dunrail

namespace QARVO::Dunrail::Meta {

// Without a stated underlying type this is an int, and the full definition has to agree with that.
enum class RewardState;

/// Turns what happens in the game into progress of missions. It knows nothing of those that are active.
class MissionTargetHelper final : public Common::DataAssetSystem {
public:
    // The amount is what has been added since the last call, not a total, so listeners have to sum
    // it up.
    Engine::Signal<MissionTarget, int> TargetUpdate;
    Engine::Signal<MissionTarget> TargetReset;

    void Initialize() override;
    // The test for None sits here so that callers can pass on the result of a failed name lookup
    // as it is.
    void Notify(MissionTarget target, int amount) {
        if (target != MissionTarget::None)
            TargetUpdate.Raise(target, amount);
    }
    void Reset(MissionTarget target) {
        if (target != MissionTarget::None)
            TargetReset.Raise(target);
    }
    void HandleVariable(int amount, MissionTarget increase, MissionTarget decrease);
    void HandleRunTime(float delta);                                          // each frame of a run
    float SecondsOfRun() const { return static_cast<float>(_runTimeTotal); }  // without pauses

    // Wired in content

    void HandleCharacterJump(JumpEventData jump);
    void HandleCharacterRoll() { Notify(MissionTarget::Roll, 1); }
    void HandleCharacterLand();
    void HandleCharacterStumble(DeathCause cause);
    // Only the progress of the mission starts over. The run clock goes on, since SecondsOfRun
    // reads it too.
    void HandleCharacterChangedLane() { Reset(MissionTarget::StayInLane); }
    void HandlePickup(std::string targetAndPowerup);  // "PickupMagnets,true"
    void HandleEvent(std::string targetAndAmount);    // "JumpTrains,1"

protected:
    // Initialize fills the list again when the system comes back into use.
    void OnDisabled() override { _subscriptions.clear(); }

private:
    friend void Describe(Engine::TypeBuilder<MissionTargetHelper>& type);
    using Channel = Engine::Ref<Common::EventChannel>;
    using Entity = Engine::Ref<EntityType>;
    void PickUp(MissionTarget target, bool isPowerup);
    void HandleCurrencyUpdated(const Currency& currency, int change, RewardOrigin origin);
    void HandleChallengeUpdated(RewardState state);
    void HandleCoinsCollected(int coins);
    void OnRunPointsChanged();

    // Set in content; what is missing there is not counted.
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
    Engine::Ref<Common::EventChannelInt> _coinsCollectedEvent;
    Channel _doubleScorePickedEvent, _jetpackPickedEvent, _keyPickedEvent, _magnetPickedEvent, _mysteryBoxPickedEvent,
        _pogoStickPickedEvent, _sneakersPickedEvent, _wordTokenPickedEvent;
    Channel _wordHuntCompleted, _missionSkipped, _blockerPassed;
    Entity _barrierType, _bushType, _lightType, _trainType, _movingTrainType, _powerBoxType;

    // Grows with each frame, and its whole part is compared with the value below to find seconds
    // not yet told.
    double _runTimeTotal = 0.0;  // seconds
    int _runTimeValue = 0;       // of these, so many have been told
    std::vector<Engine::Subscription> _subscriptions;
};

}  // namespace QARVO::Dunrail::Meta
