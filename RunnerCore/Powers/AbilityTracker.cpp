/*
 * Reports the use of abilities on event channels. While the tracker is enabled, each of its
 * records follows the user count of one ability, raising one channel when the count becomes one
 * and another when it becomes zero.
 */
#include "RunnerCore/Powers/AbilityTracker.h"

#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "RunnerCore/Character/Abilities/CharacterAbility.h"

namespace QARVO::Dunrail {

void AbilityEventData::SubscribeToEvent() {
    // The channels live as long as the process, this record only as long as its component.
    const auto tell = [on = _abilityOn, off = _abilityOff](int userCount) {
        // Higher counts raise nothing, and a channel that content left out is passed over.
        if (userCount == 1 && on)
            on->Raise();
        else if (userCount == 0 && off)
            off->Raise();
    };
    // Bound to the ability, with copies of the channel references, so the callback never reaches
    // into this record.
    _subscription = _ability->UserCountChanged.Subscribe({_ability.Get(), tell});
}

void CharacterAbilityTracker::OnEnabled() {
    for (AbilityEventData& ability : _abilities)
        ability.SubscribeToEvent();
}
void CharacterAbilityTracker::OnDisabled() {
    for (AbilityEventData& ability : _abilities)
        ability.UnsubscribeToEvent();
}

void Describe(Engine::TypeBuilder<AbilityEventData>& type) {
    type.Field<&AbilityEventData::_ability>()
        .Field<&AbilityEventData::_abilityOn>()
        .Field<&AbilityEventData::_abilityOff>();
}
static const Engine::Described<AbilityEventData> abilityEventData;
void Describe(Engine::TypeBuilder<CharacterAbilityTracker>& type) {
    type.Base<Engine::Component>().Field<&CharacterAbilityTracker::_abilities>();
}
static const Engine::Described<CharacterAbilityTracker> characterAbilityTracker;

}  // namespace QARVO::Dunrail
