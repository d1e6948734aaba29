/*
 * Holds the conditions of the current run in one integer, a bit for each, and tells listeners when
 * one is broken. Callers ask with ConditionCheck at the moment something happens, while the
 * toggles and handlers keep the bits up to date. A reset is only a message and changes no bit.
 */
#pragma once

#include "Engine/Event.h"
#include "Foundation/Systems/DataAssetSystem.h"
#include "GameData/Missions.h"

#include <vector>

namespace QARVO::Common {
class EventChannel;
}
namespace QARVO::RunnerCore::Character {
struct JumpEventData;
}
namespace QARVO::Dunrail {
using RunnerCore::Character::JumpEventData;
class MainCharacterSystem;
}  // namespace QARVO::Dunrail

namespace QARVO::Dunrail::Meta {

/// Knows which conditions of missions hold at this moment of the run.
class MissionConditionHelper final : public Common::DataAssetSystem {
public:
    Engine::Signal<MissionCondition> ConditionReset;

    // Values up to SingleRun are not looked up in the mask and always hold. The others are bits:
    // with a mask of 12, a condition of value 4 gives 12 & 4 = 4 and holds.
    bool ConditionCheck(MissionCondition condition) const {
        return condition <= MissionCondition::SingleRun || (static_cast<int>(condition) & _conditionMask) != 0;
    }
    void ResetConditions();  // as at the start of a run
    void Reset(MissionCondition condition) {
        if (condition != MissionCondition::None)
            ConditionReset.Raise(condition);
    }
    // Nothing is counted: after two calls of ToggleOn, one ToggleOff is enough to clear the bit.
    void ToggleOn(MissionCondition condition) { _conditionMask |= static_cast<int>(condition); }
    void ToggleOff(MissionCondition condition) { _conditionMask &= ~static_cast<int>(condition); }

    void HandleCharacterJump(JumpEventData jump);
    void HandleCharacterRoll() { Reset(MissionCondition::WithoutRolls); }
    void HandleCharacterChangedLane();

protected:
    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.clear(); }

private:
    friend void Describe(Engine::TypeBuilder<MissionConditionHelper>& type);
    using Channel = Engine::Ref<Common::EventChannel>;

    // Set in content.
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
    Channel _scoreBoosterAdded;
    Channel _coinPickedEvent, _doubleJumpPickedEvent, _jetpackPickedEvent, _magnetPickedEvent, _pogoStickPickedEvent,
        _sneakersPickedEvent;
    Channel _jetpackEnabledEvent, _jetpackDisabledEvent, _magnetEnabledEvent, _magnetDisabledEvent,
        _pogoStickEnabledEvent, _pogoStickDisabledEvent, _sneakersEnabledEvent, _sneakersDisabledEvent;

    // Empty until OnEnabled runs ResetConditions.
    int _conditionMask = 0;
    std::vector<Engine::Subscription> _subscriptions;
};

}  // namespace QARVO::Dunrail::Meta
