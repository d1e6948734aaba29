/*
 * Leads from the end of a run to its celebrations and, on request, to the home screen. Initialize
 * subscribes to the event of the run's end, and HandleRunEnded answers it from then on.
 */
#include "UI/UIViewController.h"

#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "RunnerCore/Run/EndGameCelebrationQueue.h"
#include "UI/UIManager.h"

namespace QARVO::Dunrail {

void UIViewController::Initialize() {
    // Removing first keeps it at one subscription; with two, a single end would start the queue
    // twice.
    _runEnded->RemoveListener({this, &UIViewController::HandleRunEnded});  // the scene may come again
    _runEnded->AddListener({this, &UIViewController::HandleRunEnded});
}
void UIViewController::EnterHomeScreen() { _homeView->NavigateToHere(); }
void UIViewController::HandleRunEnded() {
    if (_celebrationQueue)
        _celebrationQueue->GoThroughCelebrationQueue();
}

void Describe(Engine::TypeBuilder<UIViewController>& type) {
    type.Base<Engine::DataObject>()
        .Field("_runEnded", &UIViewController::_runEnded)
        .Field("_homeView", &UIViewController::_homeView)
        .Field("_celebrationQueue", &UIViewController::_celebrationQueue);
}
static const Engine::Described<UIViewController> viewController;

}  // namespace QARVO::Dunrail
