/*
 * Keeps the multiplier in the top bar up to date and fills the tip that explains it. While the bar
 * is shown, it listens to two event channels and to the score multiplier manager: the manager's
 * event refreshes the label at once, one channel refreshes it after a delay, and the other plays
 * the pop animation. PrepareShow makes these subscriptions, and PrepareHide drops them together
 * with a refresh that is still waiting, so the two calls have to alternate. The tip reads its
 * numbers anew at each Show.
 */
#include "Screens/Home/TopMenuBarSlice.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Format.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Events/EventChannel.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Screens/Run/AddedMultipliers.h"
#include "Screens/Shop/NotEnoughCurrencySystem.h"
#include "Screens/WorldMap/MapConfig.h"
#include "UI/Line.h"
#include "UI/Readouts/UIHelper.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

/// How many of how many, each in its colour.
static std::string Share(int value, Engine::Color valueColor, int of, Engine::Color restColor) {
    // The slash takes the colour of the rest: 3 of 30 becomes "3" in the first colour and "/30" in
    // the second.
    return UIHelper::ColorText(std::to_string(value), valueColor) +
           UIHelper::ColorText(Engine::Format("/{0}", of), restColor);
}
// The texts are put together once per call, so a tip that is already open does not follow later
// changes of the multiplier.
void TopBarMultiplierTip::Show() {
    const Meta::ScoreMultiplierManager& multipliers = AppManagers::ScoreMultiplier();
    Object().SetActive(true);
    // The localized text has to hold a placeholder {0}, which takes the coloured share; the same
    // goes for the cities below.
    _headerText->SetText(Engine::Format(
        LocalizationHelper::GetShortText(HeaderTextId),
        Share(multipliers.MissionSetMultiplier(), _missionTargetColor, multipliers.MaxMissionMultiplier(), _dimColor)));
    _cityTipText->SetText(Engine::Format(
        LocalizationHelper::GetShortText(CitiesTextId),
        Share(multipliers.CitiesMultiplier(), _cityTargetColor, multipliers.MaxCitiesMultiplier(), _greyColor)));
    if (_characterMultiplierList)
        _characterMultiplierList->SetData(multipliers.GetSelectedCharacterMultipliers());
    if (_boardMultiplierList)
        _boardMultiplierList->SetData(multipliers.GetSelectedBoardMultipliers());
}
void TopBarMultiplierTip::ShowAt(const Engine::Transform& reference) {
    // Moved before it is shown, so that it does not appear at its old place first.
    GetTransform().SetPosition(reference.Position());
    Show();
}

void TopMenuBarSlice::PrepareShow() {
    Slice::PrepareShow();
    // The events report only later changes, so the value of the moment has to be fetched here.
    RefreshMultiplierLabel();
    // Each call appends three subscriptions. A second call without PrepareHide in between would
    // make every handler run twice per event.
    _subscriptions.push_back(
        _updateCityMultiplierEvent->Subscribe({this, &TopMenuBarSlice::HandleUpdateCityMultiplier}));
    _subscriptions.push_back(_popMultiplierEvent->Subscribe({this, &TopMenuBarSlice::HandleOnPopMultiplier}));
    _subscriptions.push_back(AppManagers::ScoreMultiplier().OnScoreMultiplierUpdated.Subscribe(
        {this, &TopMenuBarSlice::RefreshMultiplierLabel}));
}
void TopMenuBarSlice::UpdateContext() {
    Slice::UpdateContext();
    // The bar outlives the change of screen, but a tip opened on the screen before should not.
    _multiplierTipWidget->Hide();
}
void TopMenuBarSlice::PrepareHide() {
    Slice::PrepareHide();
    _multiplierTipWidget->Hide();
    // A delayed refresh may still be waiting when the bar goes; stopped here, it does not touch
    // the label afterwards.
    _refresh.Stop();
    _subscriptions.clear();
}

void TopMenuBarSlice::RefreshMultiplierLabel() {
    auto& run = AppManagers::CoreRunner();
    // During a run the run's own total counts; outside one it is the base sum from the manager.
    _multiplierText->SetText(Line("x", run.IsInActiveRun ? run.RunMultiplier().TotalValue()
                                                         : AppManagers::ScoreMultiplier().BaseMultiplierSum()));
}
/// Together with the counter that swells on the map.
void TopMenuBarSlice::HandleUpdateCityMultiplier() {
    // The lambda captures nothing on purpose: it is a temporary that is gone before the routine
    // resumes, while its parameters are kept in the coroutine's frame. Captures would dangle after
    // the co_await. The delay is a share of the pop animation's length: 0.5 seconds with a share
    // of 0.4 makes 0.2 seconds.
    _refresh = Engine::Start(*this, [](Engine::Ref<TopMenuBarSlice> self, float delay) -> Engine::Routine {
        co_await Engine::Seconds(delay);
        self->RefreshMultiplierLabel();
    }(Engine::Ref(this), _mapConfig->PopMultiplierAnimation.Duration() * _mapConfig->RefreshMultiplierValueTime));
}
void TopMenuBarSlice::HandleOnPopMultiplier() { _multiplierAnimator->SetTrigger("Pop"); }
void TopMenuBarSlice::ShowCurrencyView() { _notEnoughCurrencySystem->Show(Meta::CurrencyType::Hoverboards, {}); }

// The two lists are the ones Show tests before use; the labels have to be set, as it uses them
// unchecked.
void Describe(Engine::TypeBuilder<TopBarMultiplierTip>& type) {
    using Self = TopBarMultiplierTip;
    type.Base<PassingTip>()
        .Field<&Self::_missionTargetColor>()
        .Field<&Self::_cityTargetColor>()
        .Field<&Self::_greyColor>()
        .Field<&Self::_dimColor>()
        .Field<&Self::_characterMultiplierList>(Engine::MayBeNone())
        .Field<&Self::_boardMultiplierList>(Engine::MayBeNone())
        .Field<&Self::_headerText>()
        .Field<&Self::_cityTipText>();
}
// The operations are registered by these strings. Renaming a method does not change its string,
// and changing the string breaks whatever refers to it by name.
void Describe(Engine::TypeBuilder<TopMenuBarSlice>& type) {
    type.Base<Slice>()
        .Field<&TopMenuBarSlice::_multiplierText>()
        .Field<&TopMenuBarSlice::_multiplierTipWidget>()
        .Field<&TopMenuBarSlice::_mapConfig>()
        .Field<&TopMenuBarSlice::_updateCityMultiplierEvent>()
        .Field<&TopMenuBarSlice::_popMultiplierEvent>()
        .Field<&TopMenuBarSlice::_multiplierAnimator>()
        .Field<&TopMenuBarSlice::_notEnoughCurrencySystem>()
        .Operation("ShowMultiplierTip", &TopMenuBarSlice::ShowMultiplierTip)
        .Operation("ShowCurrencyView", &TopMenuBarSlice::ShowCurrencyView);
}
static const Engine::Described<TopBarMultiplierTip> topBarMultiplierTip;
static const Engine::Described<TopMenuBarSlice> topMenuBarSliceDescription;

}  // namespace QARVO::Dunrail
