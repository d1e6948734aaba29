#include "Presentation/Effects/PictureHold.h"

#include "Engine/Rendering/Rendering.h"
#include "Engine/Types.h"
#include "Engine/World.h"
#include "Foundation/Systems/WorkerQueue.h"
#include "Foundation/Variables/Variables.h"

namespace QARVO::Dunrail {

static bool& IsHeld() { return Engine::World::Current().Part<Engine::Rendering>().holdsPicture; }

void PictureHold::OnLateUpdate() {
    // The houses come last, in jobs of their own.
    IsHeld() = _preparing->Value() || (IsHeld() && Common::WorkerQueue::Instance()->HasQueuedWork());
}
void PictureHold::OnDisabled() { IsHeld() = false; }

void Describe(Engine::TypeBuilder<PictureHold>& type) {
    type.Base<Engine::Component>().Field("_preparing", &PictureHold::_preparing);
}
static const Engine::Described<PictureHold> pictureHold;

}  // namespace QARVO::Dunrail
