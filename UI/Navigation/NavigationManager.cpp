#include "UI/Navigation/NavigationManager.h"

#include "Engine/Task.h"
#include "Engine/Types.h"
#include "Screens/StateInfos.h"
#include "UI/UIManager.h"

namespace QARVO::Dunrail {

void ViewConfig::NavigateToHere() { UIManager::Instance().NavigationManager().NavigateTo(Engine::Ref(this)); }

void NavigationManager::NavigateTo(const Engine::Ref<ViewConfig>& view) {
    if (view)
        NavigateTo(std::make_shared<NavigationContext>(view, false));
}

void NavigationManager::NavigateTo(std::shared_ptr<NavigationContext> context) {
    if (!context->GetViewConfig())
        return;
    _currentView = context->GetViewConfig();
    _context = std::move(context);
    OnOcclusionUpdate.Raise(_currentView->Occlusion());
    // Nobody can close a view that isn't shown, and its opener waits.
    Engine::Post([shown = _context] {
        for (const std::shared_ptr<ClosableStateInfo>& state :
             {std::static_pointer_cast<ClosableStateInfo>(shown->TryGet<NewHighScoreStateInfo>()),
              std::static_pointer_cast<ClosableStateInfo>(shown->TryGet<RewardSliceStateInfo>())})
            if (const auto close = state ? std::exchange(state->CloseCallback, nullptr) : nullptr)
                close();
    });
}

void Describe(Engine::TypeBuilder<ViewConfig>& type) {
    type.Base<Engine::DataObject>().Field("_occlusion", &ViewConfig::_occlusion);
}
static const Engine::Described<ViewConfig> viewConfig;

}  // namespace QARVO::Dunrail
