#include "Presentation/Effects/PictureHold.h"

#include "Engine/Rendering/Rendering.h"
#include "Engine/Types.h"
#include "Engine/World.h"
#include "Foundation/Systems/WorkerQueue.h"
#include "Foundation/Variables/Variables.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {

static bool& IsHeld() { return Engine::World::Current().Part<Engine::Rendering>().holdsPicture; }

static bool IsTrackCovered() {  // by a view that has its own picture to show, such as a loading bar
    const NavigationManager& navigation = UIManager::Instance()->NavigationManager();
    return navigation.HasCurrentView() && navigation.CurrentView()->Occlusion() == ViewOcclusion::FullScreen;
}

void PictureHold::OnLateUpdate() {
    // The houses come last, in jobs of their own.
    _isLaying = _preparing->Value() || (_isLaying && Common::WorkerQueue::Instance()->HasQueuedWork());
    IsHeld() = _isLaying && !IsTrackCovered();
}
void PictureHold::OnDisabled() { IsHeld() = false; }

void Describe(Engine::TypeBuilder<PictureHold>& type) {
    type.Base<Engine::Component>().Field<&PictureHold::_preparing>();
}
static const Engine::Described<PictureHold> pictureHold;

}  // namespace QARVO::Dunrail
