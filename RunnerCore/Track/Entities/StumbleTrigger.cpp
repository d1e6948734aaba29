/*
 * Turns the entering of a trigger into a stumble: it builds a death cause from what was set in
 * content and passes it to the stumble of the runner who came.
 */
#include "RunnerCore/Track/Entities/StumbleTrigger.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "RunnerCore/Character/Entities/EntityType.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Character/Triggers/CharacterTrigger.h"

namespace QARVO::Dunrail {

void StumbleTrigger::OnCreated() { _trigger->OnCharacterEnter.Add({this, &StumbleTrigger::HandleEnter}); }

// The motor's object must carry a CharacterInfo, since the result of the search is used at once.
// The impact is frontal and central whichever side he came from, as nothing here measures it.
void StumbleTrigger::HandleEnter(Engine::Ref<CharacterMotor> motor) {
    DeathCause cause;
    cause.Type = _deathCauseType;
    cause.EntityType = _entityType;
    cause.HorizontalImpact = HorizontalImpactType::Frontal;
    cause.VerticalImpact = VerticalImpactType::Center;
    motor->Object().Find<CharacterInfo>()->Stumble()->Stumble(cause);
}

void Describe(Engine::TypeBuilder<StumbleTrigger>& type) {
    type.Base<Engine::Component>()
        .Field<&StumbleTrigger::_trigger>()
        .Field<&StumbleTrigger::_deathCauseType>()
        .Field<&StumbleTrigger::_entityType>();
}
static const Engine::Described<StumbleTrigger> trigger;

}  // namespace QARVO::Dunrail
