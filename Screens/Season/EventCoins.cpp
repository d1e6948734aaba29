/*
 * Shows the season's money in three places: a bar with a timer that slides in and out, a shop
 * heading that holds such a bar, and a page that explains the money. The bar notes its resting
 * place and colour in OnCreated, and later moves and warnings are reckoned from these. The heading
 * fetches its season in BuildElement and fills its texts and bar in RefreshWidget, so the first
 * must run before the second. The bar's own Init goes by RunningSeason, while heading and page
 * take their data from PresentSeason.
 */
#include "Screens/Season/EventCoins.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/CanvasGroup.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/RectTransform.h"
#include "Meta/Collection/CitiesManager.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Screens/Rewards/UIItemVisualsSystem.h"
#include "Screens/Season/PresentSeason.h"
#include "UI/Controls/Buttons.h"
#include "UI/Lists/ViewportCatcher.h"
#include "UI/Looks/ImageLoader.h"
#include "UI/Navigation/UIManager.h"
#include "UI/Readouts/TimeWidgets.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

// What the player has

void EventCoinsMiniBar::OnCreated() {
    if (!_root)
        _root = Engine::Ref(GetTransform().Rectangle());
    // Must be read before the first move: MoveTo changes this very anchor, and a later reading
    // would take a shifted place for the resting one.
    _originalAnchorY = _root->AnchoredPosition().y;
    _offsetY = _root->OwnRect().Size().y;
    _originalColor = _timerBackground->GetColor();
}
void EventCoinsMiniBar::Init() {
    const auto season = AppManagers::SeasonHunt().RunningSeason();
    if (!season)
        return Hide();
    Init(season->TimeSlot.EndTime);
}
void EventCoinsMiniBar::Init(Engine::DateTime endTime, const std::string& /*imageId*/) {
    UpdateTimeIndicator(endTime);
    // Looked up on first use and kept. If there is none, the icon stays as it is and the next Init
    // tries again.
    if (!_uiItemVisualsSystem)
        _uiItemVisualsSystem = Common::SystemProvider::Instance().GetSystem<UIItemVisualsSystem>();
    if (_uiItemVisualsSystem)
        _ecImage->SetSprite(_uiItemVisualsSystem->GetCurrencyIcon(Meta::CurrencyType::EventCoins));
    _currencyCounter->SetDefaultState(_defaultCurrencyCounterState);
    _currencyCounter->SetState(_defaultCurrencyCounterState);
    _currencyCounter->SetDirectly();
}
void EventCoinsMiniBar::UpdateTimeIndicator(Engine::DateTime endTime) {
    const Engine::TimeSpan left = endTime - AppCore::ClientTime();
    _timeIndicator->Init(endTime, false, {}, true);
    _timeIndicator->SetTimeSpan(left);  // by itself it begins a frame later
    // The fraction is dropped and the threshold itself counts: with 172800 set, 172800.9 seconds
    // left become 172800 and warn, while 172801 do not. A time that is already over is negative
    // and warns as well.
    const bool isWarned = _showExpirationWarning && std::trunc(left.TotalSeconds()) <= _warningThreshold;
    _timerBackground->SetColor(isWarned ? _expirationWarningColor : _originalColor);
}

Engine::Tween EventCoinsMiniBar::MoveTo(float y, std::function<void()> then) {
    // Ends the move before it, so that two tweens do not pull at the same anchor. The new one
    // reads its start from where the bar stands, so it can turn back midway.
    _moving.Kill();
    return Engine::TweenValue<float>(
        *this, [root = _root] { return root->AnchoredPosition().y; },
        [root = _root](float now) {
            Engine::Vec3 place = root->AnchoredPosition();
            place.y = now;
            root->SetAnchoredPosition(place);
        },
        y, _dropAnimationTs, {.onDone = std::move(then)});
}
void EventCoinsMiniBar::UpdateVisibility(bool isVisible) {
    if (!isVisible)
        return DropUp();
    // DropUp ends in Hide, which leaves the alpha at 0. DropDown alone does not bring it back, so
    // a hidden bar has to come in through here.
    _canvasGroups->SetAlpha(1.0f);
    DropDown();
}
// Both targets are reckoned from the resting place, not from the present one, so repeated calls do
// not add up. With an anchor at 0 and a height of 200, down ends at -200 and up at 200.
void EventCoinsMiniBar::DropDown() { _moving = MoveTo(_originalAnchorY - _offsetY); }
void EventCoinsMiniBar::DropUp() {
    // Hides only when the move is done, so that the bar is still seen on its way up.
    _moving = MoveTo(_originalAnchorY + _offsetY, [this] { Hide(); });
}
void EventCoinsMiniBar::Hide() { _canvasGroups->SetAlpha(0.0f); }

// In the shop

void EventCoinsTopBarWidget::OnEnabled() {
    _clicked = _infoButton->OnClick.Subscribe({this, &EventCoinsTopBarWidget::ShowInfoPopup});
}
bool EventCoinsTopBarWidget::ShouldShowWidget(const Record& /*record*/) const {
    return AppManagers::SeasonHunt().RunningSeason() != nullptr;
}
void EventCoinsTopBarWidget::SetRenderElements(const ShopRenderElements& elements) {
    ShopWidget::SetRenderElements(elements);
    _viewportCatcher->SetRenderElements(elements.OrthoCamera, elements.OnViewportChange);
}
void EventCoinsTopBarWidget::BuildElement(const Record* record, int index, TryPurchase /*onTryPurchaseProduct*/) {
    // Without a season _expirationTime keeps its old value, but RefreshWidget then returns before
    // it reads it.
    _data = PresentSeason();
    if (_data)
        _expirationTime = _data->TimeSlot.EndTime;
    _cityID = AppManagers::Cities().GetFeaturedOrDefault();
    ShopWidget::BuildElement(record, index, {});
}
void EventCoinsTopBarWidget::RefreshWidget() {
    const bool isShown = _data && !_data->IsExpired();
    Object().SetActive(isShown);
    if (!isShown)
        return;
    // The text is given as a function with its own copy of the city, so it does not reach back
    // into the widget when it is called.
    _sectionTitle->SetText([city = _cityID] {
        return AppManagers::Localization().FormatString(CityKey, LocalizationHelper::GetCityName(city));
    });
    _expireInText->SetText([] {
        return AppManagers::Localization().FormatString(ExpireInKey, LocalizationHelper::GetString(EventCoinsKey));
    });
    _ecMiniBar->Init(_expirationTime);
}
void EventCoinsTopBarWidget::ShowInfoPopup() { _infoPopup->NavigateToHere(); }

// What it is

void TutorialEventCoins::PrepareShow() {
    Slice::PrepareShow();
    _headlineText->SetKey(HeadlineKey);
    infoText1->SetKey(InfoText1Key);
    infoText2->SetKey(InfoText2Key);
    infoText3->SetKey(InfoText3Key);
    _closed = _closeButton->OnClick.Subscribe({this, [] { UIManager::Instance()->NavigationManager().GoBack(); }});
    // Without a season the texts and the close button still work; the icon and the timer are left
    // as they were.
    if (const auto season = PresentSeason()) {
        _iconLoader->Request(season->Data->CurrencyVisualsId);
        _timer->Init(season->TimeSlot.EndTime, true, {}, false);
    }
}

// Only _root may be left empty in content, as OnCreated then takes the component's own rectangle.
void Describe(Engine::TypeBuilder<EventCoinsMiniBar>& type) {
    using Self = EventCoinsMiniBar;
    type.Base<Engine::Component>()
        .Field<&Self::_root>(Engine::MayBeNone())
        .Field<&Self::_dropAnimationTs>()
        .Field<&Self::_timeIndicator>()
        .Field<&Self::_timerBackground>()
        .Field<&Self::_expirationWarningColor>()
        .Field<&Self::_showExpirationWarning>()
        .Field<&Self::_warningThreshold>()
        .Field<&Self::_ecImage>()
        .Field<&Self::_currencyCounter>()
        .Field<&Self::_defaultCurrencyCounterState>()
        .Field<&Self::_canvasGroups>();
}
void Describe(Engine::TypeBuilder<EventCoinsTopBarWidget>& type) {
    using Self = EventCoinsTopBarWidget;
    type.Base<ShopWidget>()
        .Field<&Self::_ecMiniBar>()
        .Field<&Self::_infoButton>()
        .Field<&Self::_infoPopup>()
        .Field<&Self::_sectionTitle>()
        .Field<&Self::_expireInText>()
        .Field<&Self::_viewportCatcher>();
}
void Describe(Engine::TypeBuilder<TutorialEventCoins>& type) {
    using Self = TutorialEventCoins;
    type.Base<Slice>()
        .Field<&Self::_headlineText>()
        .Field<&Self::infoText1>()
        .Field<&Self::infoText2>()
        .Field<&Self::infoText3>()
        .Field<&Self::_closeButton>()
        .Field<&Self::_timer>()
        .Field<&Self::_iconLoader>();
}
static const Engine::Described<EventCoinsMiniBar> eventCoinsMiniBar;
static const Engine::Described<EventCoinsTopBarWidget> eventCoinsTopBarWidget;
static const Engine::Described<TutorialEventCoins> tutorialEventCoins;

}  // namespace QARVO::Dunrail
