#include "Presentation/Effects/PictureHold.h"

#include "Engine/Rendering/Rendering.h"
#include "Engine/Types.h"
#include "Engine/World.h"
#include "Foundation/Systems/WorkerQueue.h"
#include "Foundation/Variables/Variables.h"

namespace QARVO::Dunrail {

static void Hold(bool isHeld) { Engine::World::Current().Part<Engine::Rendering>().holdsPicture = isHeld; }

void PictureHold::OnLateUpdate() {
    // The houses come last, in jobs of their own.
    _isHeld = _preparing->Value() || (_isHeld && Common::WorkerQueue::Instance()->HasQueuedWork());
    Hold(_isHeld);
}
void PictureHold::OnDisabled() { Hold(false); }

void Describe(Engine::TypeBuilder<PictureHold>& type) {
    type.Base<Engine::Component>().Field("_preparing", &PictureHold::_preparing);
}
static const Engine::Described<PictureHold> pictureHold;

}  // namespace QARVO::Dunrail
