#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"

#include <vector>

namespace QARVO::Common {
class EventChannel;
}
namespace QARVO::RunnerCore::Character {
class ACharacterAbility;
}

namespace QARVO::Dunrail {

/// Raises a channel when an ability gets its first user, and another when it loses its last.
class AbilityEventData {
public:
    void SubscribeToEvent();
    void UnsubscribeToEvent() { _subscription.End(); }

    const Engine::Ref<RunnerCore::Character::ACharacterAbility>& Ability() const { return _ability; }
    const Engine::Ref<Common::EventChannel>& AbilityOn() const { return _abilityOn; }
    const Engine::Ref<Common::EventChannel>& AbilityOff() const { return _abilityOff; }

private:
    friend void Describe(Engine::TypeBuilder<AbilityEventData>& type);

    // Set in content.
    Engine::Ref<RunnerCore::Character::ACharacterAbility> _ability;
    Engine::Ref<Common::EventChannel> _abilityOn;
    Engine::Ref<Common::EventChannel> _abilityOff;

    Engine::Subscription _subscription;
};

/// Tells by channels which abilities are in use. Nothing uses it yet.
class CharacterAbilityTracker final : public Engine::Component {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<CharacterAbilityTracker>& type);
    std::vector<AbilityEventData> _abilities;  // set in content
};

}  // namespace QARVO::Dunrail
