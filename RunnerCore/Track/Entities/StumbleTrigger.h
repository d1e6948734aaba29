#pragma once

#include "Engine/Component.h"
#include "RunnerCore/Character/DeathCause.h"

namespace QARVO::Dunrail {

class CharacterTrigger;

/// Makes the runner stumble over something that has no collider. Nothing uses it yet: bushes have an EntityType whose
/// impact is soft.
class StumbleTrigger final : public Engine::Component {
protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<StumbleTrigger>& type);
    void HandleEnter(Engine::Ref<CharacterMotor> motor);

    // Set in content.
    Engine::Ref<CharacterTrigger> _trigger;
    DeathCauseType _deathCauseType = DeathCauseType::Unknown;
    Engine::Ref<EntityType> _entityType;
};

}  // namespace QARVO::Dunrail
