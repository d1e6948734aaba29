#include "Presentation/Character/CharacterGraphicsController.h"

#include "Engine/Transform.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "RunnerCore/Character/CharacterStumble.h"

namespace QARVO::Dunrail {

void CharacterGraphicsController::OnCreated() {
    if (_reviveEventChannel)
        _reviveEventChannel->AddListener({this, &CharacterGraphicsController::HandleRevived});
}
void CharacterGraphicsController::HandleRevived() { _stumble->Revive(); }
Engine::Ref<Engine::Transform> CharacterGraphicsController::GetAttachPoint(
    const Engine::Ref<ModelAttachPointType>& /*type*/) const {
    return GetTransform();
}

void Describe(Engine::TypeBuilder<CharacterGraphicsController>& type) {
    type.Base<Engine::Component>()
        .Field("_stumble", &CharacterGraphicsController::_stumble)
        .Field("_reviveEventChannel", &CharacterGraphicsController::_reviveEventChannel);
}
static const Engine::Described<CharacterGraphicsController> characterGraphicsController;

}  // namespace QARVO::Dunrail
