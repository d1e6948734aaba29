#include "Screens/Home/TopMenuBarSlice.h"

#include "App/AppManagers.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Events/EventChannel.h"
#include "Meta/ScoreMultiplierManager.h"
#include "RunnerCore/Run/CoreRunnerManager.h"
#include "Screens/Shop/NotEnoughCurrencySystem.h"
#include "UI/Line.h"

namespace QARVO::Dunrail {

void TopMenuBarSlice::PrepareShow() {
    Slice::PrepareShow();
    RefreshMultiplierLabel();
    _subscriptions.push_back(_popMultiplierEvent->Subscribe({this, &TopMenuBarSlice::HandleOnPopMultiplier}));
    _subscriptions.push_back(Meta::AppManagers::ScoreMultiplier().OnScoreMultiplierUpdated.Subscribe(
        {this, &TopMenuBarSlice::RefreshMultiplierLabel}));
}
void TopMenuBarSlice::PrepareHide() {
    Slice::PrepareHide();
    _subscriptions.clear();
}

void TopMenuBarSlice::RefreshMultiplierLabel() {
    auto& run = Meta::AppManagers::CoreRunner();
    _multiplierText->SetText(Line("x", run.IsInActiveRun ? run.RunMultiplier().TotalValue()
                                                         : Meta::AppManagers::ScoreMultiplier().BaseMultiplierSum()));
}
void TopMenuBarSlice::HandleOnPopMultiplier() { _multiplierAnimator->SetTrigger("Pop"); }
void TopMenuBarSlice::ShowCurrencyView() {
    _notEnoughCurrencySystem->Show(Meta::CurrencyType::Hoverboards, {});
}

void Describe(Engine::TypeBuilder<TopMenuBarSlice>& type) {
    type.Base<Slice>()
        .Field("_multiplierText", &TopMenuBarSlice::_multiplierText)
        .Field("_popMultiplierEvent", &TopMenuBarSlice::_popMultiplierEvent)
        .Field("_multiplierAnimator", &TopMenuBarSlice::_multiplierAnimator)
        .Field("_notEnoughCurrencySystem", &TopMenuBarSlice::_notEnoughCurrencySystem)
        .Operation("ShowCurrencyView", &TopMenuBarSlice::ShowCurrencyView);
}
static const Engine::Described<TopMenuBarSlice> topMenuBarSliceDescription;

}  // namespace QARVO::Dunrail
