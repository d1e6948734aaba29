/*
 * Turns events of the run into conditions that missions can ask for or be told about. Lasting
 * states, such as an active jetpack or the lane, are switched on and off as bits of a mask. Single
 * acts that break a condition, such as taking a coin, raise a signal and leave the mask alone.
 * Channels are subscribed when the system is enabled; jumps, rolls and lane changes come in
 * through the operations registered at the end. ResetConditions brings the mask to its state at
 * the start of a run.
 */
#include "Meta/Goals/MissionConditionHelper.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"

namespace QARVO::Dunrail::Meta {

void MissionConditionHelper::OnEnabled() {
    // Keeps the subscription, so that OnDisabled can drop them all together.
    const auto listen = [this](const Channel& channel, auto reaction) {
        _subscriptions.push_back(Common::Subscribe(channel, {this, reaction}));
    };
    // The booster swaps two bits and raises no reset. No channel here switches them back;
    // ResetConditions does.
    listen(_scoreBoosterAdded, [this] { ToggleOn(MissionCondition::WithScoreBooster); });
    listen(_scoreBoosterAdded, [this] { ToggleOff(MissionCondition::WithoutScoreBooster); });
    // The bit of WithoutCoins stays set: the condition is broken at this moment and holds again
    // right after it.
    listen(_coinPickedEvent, [this] { Reset(MissionCondition::WithoutCoins); });
    for (const Channel& channel :
         {_doubleJumpPickedEvent, _jetpackPickedEvent, _magnetPickedEvent, _pogoStickPickedEvent, _sneakersPickedEvent})
        listen(channel, [this] { Reset(MissionCondition::WithoutPowerups); });
    // The reactions outlive this method, so they capture the condition by value.
    const auto pair = [&](const Channel& on, const Channel& off, MissionCondition condition) {
        listen(on, [this, condition] { ToggleOn(condition); });
        listen(off, [this, condition] { ToggleOff(condition); });
    };
    pair(_jetpackEnabledEvent, _jetpackDisabledEvent, MissionCondition::WithJetpack);
    pair(_magnetEnabledEvent, _magnetDisabledEvent, MissionCondition::WithMagnet);
    pair(_pogoStickEnabledEvent, _pogoStickDisabledEvent, MissionCondition::WithPogoStick);
    pair(_sneakersEnabledEvent, _sneakersDisabledEvent, MissionCondition::WithSneakers);
    // Gives a valid mask from the moment of enabling, before the first run begins.
    ResetConditions();
}

void MissionConditionHelper::ResetConditions() {
    // Also clears lanes and powerups left over from the last run.
    _conditionMask = 0;
    for (const MissionCondition condition :
         {MissionCondition::WithoutCoins, MissionCondition::WithoutJumps, MissionCondition::WithoutRolls,
          MissionCondition::WithoutPowerups, MissionCondition::WithoutScoreBooster})
        ToggleOn(condition);
}

void MissionConditionHelper::HandleCharacterJump(JumpEventData jump) {
    // Jumps that the player did not trigger himself leave the condition unbroken.
    if (jump.IsUserTriggeredJump)
        Reset(MissionCondition::WithoutJumps);
}
void MissionConditionHelper::HandleCharacterChangedLane() {
    const float x = _mainCharacterSystem->MainCharacter()->Motor()->WorldBodyCenterPosition().x;
    // All three go first, so that at most one lane is set afterwards.
    for (const MissionCondition lane :
         {MissionCondition::OnLeftLane, MissionCondition::OnMiddleLane, MissionCondition::OnRightLane})
        ToggleOff(lane);
    // The borders belong to the middle: -10 and 10 are still the middle lane, -10.5 is left and 12
    // is right.
    ToggleOn(x < -10.0f  ? MissionCondition::OnLeftLane
             : x > 10.0f ? MissionCondition::OnRightLane
                         : MissionCondition::OnMiddleLane);
}

void Describe(Engine::TypeBuilder<MissionConditionHelper>& type) {
    using Self = MissionConditionHelper;
    // Only the channel for the double jump pickup is marked as one that may be none. The
    // operations are registered under the quoted names, which do not follow when a method is
    // renamed.
    type.Base<Common::DataAssetSystem>()
        .Field<&Self::_mainCharacterSystem>()
        .Field<&Self::_scoreBoosterAdded>()
        .Field<&Self::_coinPickedEvent>()
        .Field<&Self::_doubleJumpPickedEvent>(Engine::MayBeNone())
        .Field<&Self::_jetpackPickedEvent>()
        .Field<&Self::_magnetPickedEvent>()
        .Field<&Self::_pogoStickPickedEvent>()
        .Field<&Self::_sneakersPickedEvent>()
        .Field<&Self::_jetpackEnabledEvent>()
        .Field<&Self::_jetpackDisabledEvent>()
        .Field<&Self::_magnetEnabledEvent>()
        .Field<&Self::_magnetDisabledEvent>()
        .Field<&Self::_pogoStickEnabledEvent>()
        .Field<&Self::_pogoStickDisabledEvent>()
        .Field<&Self::_sneakersEnabledEvent>()
        .Field<&Self::_sneakersDisabledEvent>()
        .Operation("HandleCharacterJump", &Self::HandleCharacterJump)
        .Operation("HandleCharacterRoll", &Self::HandleCharacterRoll)
        .Operation("HandleCharacterChangedLane", &Self::HandleCharacterChangedLane)
        .Operation("ToggleOn", &Self::ToggleOn)
        .Operation("ToggleOff", &Self::ToggleOff);
}
static const Engine::Described<MissionConditionHelper> missionConditionHelper;

}  // namespace QARVO::Dunrail::Meta
