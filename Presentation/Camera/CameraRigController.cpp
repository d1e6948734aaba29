/*
 * Turns the start and the reset of a run into triggers of an animator, which does the moving;
 * content must set it, since neither call checks for it.
 */
#include "Presentation/Camera/CameraRigController.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Types.h"
#include "Presentation/Animation/AnimatorNames.h"

namespace QARVO::Dunrail {

void CameraRigController::OnStart() { _animator->SetTrigger(AnimationConstants::Start); }
void CameraRigController::OnReset() { _animator->SetTrigger(AnimationConstants::Reset); }

void Describe(Engine::TypeBuilder<CameraRigController>& type) {
    type.Base<Engine::Component>().Field<&CameraRigController::_animator>();
}
static const Engine::Described<CameraRigController> cameraRigController;

}  // namespace QARVO::Dunrail
