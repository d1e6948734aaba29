#include "Meta/Goals/MissionConditionHelper.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"

namespace QARVO::Dunrail::Meta {

void MissionConditionHelper::OnEnabled() {
    const auto listen = [this](const Channel& channel, auto reaction) {
        _subscriptions.push_back(Common::Subscribe(channel, {this, reaction}));
    };
    listen(_scoreBoosterAdded, [this] { ToggleOn(MissionCondition::WithScoreBooster); });
    listen(_scoreBoosterAdded, [this] { ToggleOff(MissionCondition::WithoutScoreBooster); });
    listen(_coinPickedEvent, [this] { Reset(MissionCondition::WithoutCoins); });
    for (const Channel& channel :
         {_doubleJumpPickedEvent, _jetpackPickedEvent, _magnetPickedEvent, _pogoStickPickedEvent, _sneakersPickedEvent})
        listen(channel, [this] { Reset(MissionCondition::WithoutPowerups); });
    const auto pair = [&](const Channel& on, const Channel& off, MissionCondition condition) {
        listen(on, [this, condition] { ToggleOn(condition); });
        listen(off, [this, condition] { ToggleOff(condition); });
    };
    pair(_jetpackEnabledEvent, _jetpackDisabledEvent, MissionCondition::WithJetpack);
    pair(_magnetEnabledEvent, _magnetDisabledEvent, MissionCondition::WithMagnet);
    pair(_pogoStickEnabledEvent, _pogoStickDisabledEvent, MissionCondition::WithPogoStick);
    pair(_sneakersEnabledEvent, _sneakersDisabledEvent, MissionCondition::WithSneakers);
    ResetConditions();
}

void MissionConditionHelper::ResetConditions() {
    _conditionMask = 0;
    for (const MissionCondition condition :
         {MissionCondition::WithoutCoins, MissionCondition::WithoutJumps, MissionCondition::WithoutRolls,
          MissionCondition::WithoutPowerups, MissionCondition::WithoutScoreBooster})
        ToggleOn(condition);
}

void MissionConditionHelper::HandleCharacterJump(JumpEventData jump) {
    if (jump.IsUserTriggeredJump)
        Reset(MissionCondition::WithoutJumps);
}
void MissionConditionHelper::HandleCharacterChangedLane() {
    const float x = _mainCharacterSystem->MainCharacter()->Motor()->WorldBodyCenterPosition().x;
    for (const MissionCondition lane :
         {MissionCondition::OnLeftLane, MissionCondition::OnMiddleLane, MissionCondition::OnRightLane})
        ToggleOff(lane);
    ToggleOn(x < -10.0f  ? MissionCondition::OnLeftLane
             : x > 10.0f ? MissionCondition::OnRightLane
                         : MissionCondition::OnMiddleLane);
}

void Describe(Engine::TypeBuilder<MissionConditionHelper>& type) {
    using Self = MissionConditionHelper;
    type.Base<Common::DataAssetSystem>()
        .Field("_mainCharacterSystem", &Self::_mainCharacterSystem)
        .Field("_scoreBoosterAdded", &Self::_scoreBoosterAdded)
        .Field("_coinPickedEvent", &Self::_coinPickedEvent)
        .Field("_doubleJumpPickedEvent", &Self::_doubleJumpPickedEvent, Engine::MayBeNone())
        .Field("_jetpackPickedEvent", &Self::_jetpackPickedEvent)
        .Field("_magnetPickedEvent", &Self::_magnetPickedEvent)
        .Field("_pogoStickPickedEvent", &Self::_pogoStickPickedEvent)
        .Field("_sneakersPickedEvent", &Self::_sneakersPickedEvent)
        .Field("_jetpackEnabledEvent", &Self::_jetpackEnabledEvent)
        .Field("_jetpackDisabledEvent", &Self::_jetpackDisabledEvent)
        .Field("_magnetEnabledEvent", &Self::_magnetEnabledEvent)
        .Field("_magnetDisabledEvent", &Self::_magnetDisabledEvent)
        .Field("_pogoStickEnabledEvent", &Self::_pogoStickEnabledEvent)
        .Field("_pogoStickDisabledEvent", &Self::_pogoStickDisabledEvent)
        .Field("_sneakersEnabledEvent", &Self::_sneakersEnabledEvent)
        .Field("_sneakersDisabledEvent", &Self::_sneakersDisabledEvent)
        .Operation("HandleCharacterJump", &Self::HandleCharacterJump)
        .Operation("HandleCharacterRoll", &Self::HandleCharacterRoll)
        .Operation("HandleCharacterChangedLane", &Self::HandleCharacterChangedLane)
        .Operation("ToggleOn", &Self::ToggleOn)
        .Operation("ToggleOff", &Self::ToggleOff);
}
static const Engine::Described<MissionConditionHelper> missionConditionHelper;

}  // namespace QARVO::Dunrail::Meta
