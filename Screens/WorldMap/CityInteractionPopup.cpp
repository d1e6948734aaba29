/*
 * Runs the popup that tells about the city focused on the map and offers to travel there, buy it
 * or try it for an ad. Show sets the focused marker, and most of the rest depends on it:
 * refreshes, travel and buying do nothing while it is empty, and Hide empties it. The state is
 * worked out afresh from the cities manager at each refresh, and _stateElements says which objects
 * belong to it. Initialize must run before Show; it connects the buttons and subscribes to the
 * manager, whose events lead back to RefreshFeedbackAndInteractions.
 */
#include "Screens/WorldMap/CityInteractionPopup.h"

#include "Ads/AdPlacementsManager.h"
#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Format.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/TextLabel.h"
#include "GameData/Records/Products.h"
#include "Meta/Collection/CitiesManager.h"
#include "Presentation/Effects/AnimationCurveTweens.h"
#include "Screens/Ads/AdsButtonWidget.h"
#include "Screens/Season/SeasonProgress.h"
#include "Screens/Shop/PriceDisplay.h"
#include "Screens/Shop/PurchaseFlowController.h"
#include "Screens/WorldMap/MapCameraController.h"
#include "Screens/WorldMap/MapCityIcon.h"
#include "Screens/WorldMap/MapConfig.h"
#include "Screens/WorldMap/MapExitFlowHelper.h"
#include "Screens/WorldMap/MapScreenSpaceUI.h"
#include "UI/Controls/Buttons.h"
#include "UI/Log.h"
#include "UI/Navigation/DialogWindow.h"
#include "UI/Navigation/ViewConfig.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Meta::AppManagers;

void CityInteractionPopup::OnCreated() {
    _rectTransform = GetTransform().Rectangle();
    // With a slice its events drive the popup. Without one the owner has to call Initialize and
    // Hide itself.
    if (!_slice)
        return;
    _slice->OnInitialize.Add({this, [this] { Initialize({}); }});
    _slice->OnPrepareShow.Add({this, &CityInteractionPopup::TakeGlobe});
    _slice->OnPrepareHide.Add({this, [this] {
                                   StopListening();
                                   Hide();
                               }});
}
void CityInteractionPopup::OnDisabled() {
    // A popup with a slice stops listening when that prepares to hide; without a slice, being
    // disabled takes that place.
    if (!_slice)
        StopListening();
}
void CityInteractionPopup::TakeGlobe() {
    if (const auto state = _slice->NavigationContext()->TryGet<WorldMapStateInfo>())
        _mapCameraController = state->GlobeController->CameraController();
}

void CityInteractionPopup::Initialize(Engine::Ref<MapExitFlowHelper> exitFlowHelper) {
    if (exitFlowHelper)
        _exitFlowHelper = std::move(exitFlowHelper);
    // Shared by the buttons that lead into the city. The focus is looked up at the click, so one
    // connection serves whichever marker is shown then.
    const auto travel = [this] {
        if (_currentFocusedCityMarker)
            _exitFlowHelper->SelectCityAndExitScreen(FocusedCity());
    };
    for (const auto& button : _availableCityButtons)
        button->OnClick.Add({this, travel});
    if (_selectedCityButton)
        _selectedCityButton->OnClick.Add({this, travel});
    if (_lockedCityButton)
        _lockedCityButton->OnClick.Add({this, &CityInteractionPopup::OpenInformation});
    if (_purchaseButton)
        _purchaseButton->OnClick.Add({this, &CityInteractionPopup::Buy});
    if (_closeButton)
        _closeButton->OnClick.Add({this, [this] { OnClosed.Raise(); }});
    ListenToCities();
    ListenToAd();
    // Just an animated popup may start like this, because the opening animation in Show sets the
    // scale again; a popup without it would keep this one.
    if (_animateShow)
        _citySelectionPopupRoot->GetTransform().SetLocalScale({});
    if (_huntProgressWidget)
        _huntProgressWidget->SetRenderCamera(_renderCamera);
}
void CityInteractionPopup::ListenToCities() {
    using City = std::shared_ptr<Meta::MapCity>;
    // Ids are compared, not pointers, since the manager may hold a new object for the same city.
    // An empty city matches nothing.
    const auto isFocused = [this](const City& city) {
        return city && _currentFocusedCityMarker && _currentFocusedCityMarker->CityId() == city->ID();
    };
    auto& cities = AppManagers::Cities();
    _listening.push_back(cities.OnCityOwnedStateChanged.Subscribe({this, [this, isFocused](const City& city) {
                                                                       if (isFocused(city))
                                                                           RefreshFeedbackAndInteractions(true);
                                                                   }}));
    // Either the city that loses the feature or the one that gains it may be on show, and both
    // change state.
    _listening.push_back(
        cities.OnFeaturedCityChanged.Subscribe({this, [this, isFocused](const City& previous, const City& now) {
                                                    if (isFocused(previous) || isFocused(now))
                                                        RefreshFeedbackAndInteractions(true);
                                                }}));
    _listening.push_back(
        cities.OnActiveCitiesChanged.Subscribe({this, [this] { RefreshFeedbackAndInteractions(false); }}));
    _listening.push_back(cities.OnCurrentSelectedCityChanged.Subscribe(
        {this, [this](const City&) { RefreshFeedbackAndInteractions(false); }}));
}

// On the screen

void CityInteractionPopup::Show(const Engine::Ref<MapCityMarker>& cityMarker) {
    if (!cityMarker)
        return UiLog().Warning(" CityMarker is NULL. It's not possible to update position");
    _currentFocusedCityMarker = cityMarker;
    if (_updatePosition)
        UpdatePosition(cityMarker);
    RefreshFeedbackAndInteractions(false);
    // A closing animation still under way would otherwise end later and switch off the root that
    // is shown below.
    Engine::StopAll(*this);
    if (_nonAnimatedRoot)
        _nonAnimatedRoot->SetActive(true);
    _citySelectionPopupRoot->SetActive(true);
    if (_animateShow)
        Engine::Start(*this, Scale(_citySelectionPopupRoot, _mapConfig->PopupOpenAnimation, {}));
}
void CityInteractionPopup::Hide() {
    if (!_currentFocusedCityMarker)
        return;
    ClearCurrentMarker();
    Engine::StopAll(*this);
    if (_nonAnimatedRoot)
        _nonAnimatedRoot->SetActive(false);
    // The icon and the root must last until the animation has ended, so both are dealt with in its
    // callback. If Show stops the routine first, the callback never runs and the popup stays.
    if (_animateShow)
        Engine::Start(*this, Scale(_citySelectionPopupRoot, _mapConfig->PopupCloseAnimation, [this] {
            _cityIconWidget->UnloadCityIcon();
            _citySelectionPopupRoot->SetActive(false);
        }));
    else
        _citySelectionPopupRoot->SetActive(false);
}
// The marker is kept as the previous one so that OnLateUpdate can go on following it while the
// popup closes.
void CityInteractionPopup::ClearCurrentMarker() {
    _previouslyFocusedMapMarker = std::exchange(_currentFocusedCityMarker, {});
}

void CityInteractionPopup::OnLateUpdate() {
    if (_updatePosition)
        UpdatePosition(_currentFocusedCityMarker ? _currentFocusedCityMarker : _previouslyFocusedMapMarker);
}
void CityInteractionPopup::UpdatePosition(const Engine::Ref<MapCityMarker>& target) {
    if (!target || !_mapCameraController || !_mapCameraController->MapCamera())
        return;
    // The marker's place in the world becomes a place on the canvas, worked out again at each late
    // update because the camera may have moved.
    const Engine::Vec2 place =
        CanvasPlaceOf(target->GetTransform().Position(), *_mapCameraController->MapCamera(), *_foregroundCanvasRect);
    _citySelectionPopupRoot->GetTransform().SetLocalPosition({place.x, place.y, 0.0f});
}

// What it says

/// The one that counts now: the manager builds its list anew.
std::shared_ptr<Meta::MapCity> CityInteractionPopup::FocusedCity() const {
    // Needs a focused marker. When the manager no longer lists the id, the marker's own city is
    // used.
    const auto live = AppManagers::Cities().GetCity(_currentFocusedCityMarker->CityId());
    return live ? live : _currentFocusedCityMarker->MapCity();
}
/// Everybody may run in the featured city, and buy it all the same.
CityUIState CityInteractionPopup::FocusedState() const {
    // Holds the city for as long as the reference to it is used.
    const auto held = FocusedCity();
    const Meta::MapCity& city = *held;
    const auto& featured = AppManagers::Cities().FeaturedCity();
    const auto selected = AppManagers::Cities().CurrentSelectedCity();
    const auto is = [&city](const auto& other) { return other && other->ID() == city.ID(); };
    // Ownership is asked first, so Featured is told only of a city that is not owned. Among owned
    // ones, being selected outweighs being lent: a lent city that is selected counts as Selected.
    return !city.IsOwned()             ? is(featured) ? CityUIState::Featured : CityUIState::Locked
           : is(selected)              ? CityUIState::Selected
           : city.IsTemporarilyOwned() ? CityUIState::TemporaryOwned
                                       : CityUIState::PermanentlyOwned;
}

void CityInteractionPopup::RefreshFeedbackAndInteractions(bool useAnimations) {
    if (!_currentFocusedCityMarker)
        return;
    const CityUIState state = FocusedState();
    // Pieces are exchanged one by one only for a change of the city on show; Show and the more
    // general events put the state there at once.
    if (useAnimations && _animateShow)
        ChangeState(state);
    else
        ShowState(state);

    const std::string& id = _currentFocusedCityMarker->CityId();
    _cityIconWidget->SetCity(id);
    _cityIconWidget->SetRevealed();
    // The id is copied into the function, since the label may ask for the name after the marker
    // has gone.
    _cityNameLabel->SetText([id] { return LocalizationHelper::GetCityName(id); });
    _cityNameLabel->SetColor(state == CityUIState::Locked     ? _colorConfig->LockedTextColor
                             : state == CityUIState::Featured ? _colorConfig->FeaturedTextColor
                             : state == CityUIState::Selected ? _colorConfig->CurrentSelectedTextColor
                                                              : _colorConfig->OwnedTextColor);
    if (state == CityUIState::Locked || state == CityUIState::Featured)
        ShowWaysToOwnIt();
}
void CityInteractionPopup::ShowOpening() {
    const int days = AppManagers::Cities().DaysUntilFeatured(_currentFocusedCityMarker->CityId());
    // Zero or fewer days hide the label, though its text is still set. For 3 days the plural form
    // for 3 is fetched first, then put with the number into the text for days, and that into the
    // whole sentence.
    _openingLabel->Object().SetActive(days > 0);
    auto& texts = AppManagers::Localization();
    _openingLabel->SetText(texts.FormatString(
        "ui.map.freeIn",
        texts.FormatString("ui.time.numberOfDays", days, texts.GetPluralForm("ui.time.dayPlural", days))));
}
void CityInteractionPopup::ShowWaysToOwnIt() {
    if (_openingLabel)
        ShowOpening();
    if (_huntProgressWidget)
        _huntProgressWidget->ShowSeasonHuntProgress();
    // The label and the progress come first, so a city without a product lacks just its price.
    const Meta::Data::CityData& city = *FocusedCity()->MapCityData;
    if (!city.UnlockProduct)
        return UiLog().Error("Missing shop data for city: " + city.ID);
    if (_purchaseButtonPriceDisplay)
        _purchaseButtonPriceDisplay->SetPrice(city.UnlockProduct->Cost, false);
}

void CityInteractionPopup::Buy() {
    // This only starts the purchase. What is on show changes through the manager's events, not
    // here.
    if (_currentFocusedCityMarker && _purchaseFlow)
        _purchaseFlow->DoPurchase(FocusedCity()->MapCityData->UnlockProduct, {}, {});
}

void CityInteractionPopup::ShowState(CityUIState state) {
    // All groups go off before one goes on, because groups may share objects; the other way round
    // a shared object could end up off.
    for (const MapCityStateHelper& group : _stateElements)
        group.SetActive(false);
    // The search runs from the end, so of several groups for one state the last counts. Without a
    // group nothing is left on.
    const auto shown =
        std::ranges::find(_stateElements.rbegin(), _stateElements.rend(), state, &MapCityStateHelper::State);
    if (shown != _stateElements.rend())
        shown->SetActive(true);
}
/// Exchanges what is seen piece by piece. What both states have in common stays.
void CityInteractionPopup::ChangeState(CityUIState state) {
    // Stopped first, or an exchange still running would go on switching objects for the state
    // before.
    StopAnimations();
    const auto chosen =
        std::ranges::find(_stateElements.rbegin(), _stateElements.rend(), state, &MapCityStateHelper::State);
    // If Locked has A and B, and Selected has B and C, going from Locked to Selected hides A and
    // shows C, and B is not touched.
    Objects hidden, shown;
    // An object in several groups is taken once, or it would be animated twice.
    const auto add = [](Objects& objects, const Engine::Ref<Engine::SceneObject>& object) {
        if (std::ranges::find(objects, object) == objects.end())
            objects.push_back(object);
    };
    // All groups are gone through, not just that of the last state, because a stopped exchange may
    // have left objects of several on.
    for (const MapCityStateHelper& group : _stateElements)
        for (const auto& element : group.Elements)
            if (element->IsActive() && (chosen == _stateElements.rend() || !chosen->Contains(element)))
                add(hidden, element);
    if (chosen != _stateElements.rend())
        for (const auto& element : chosen->Elements)
            if (!element->IsActive())
                add(shown, element);
    if (!hidden.empty() || !shown.empty())
        Engine::Start(*this, Exchange(std::move(hidden), std::move(shown)));
}

/// Whatever was on its way stands there in full, or it would stay half as large for good.
void CityInteractionPopup::StopAnimations() {
    Engine::StopAll(*this);
    _citySelectionPopupRoot->GetTransform().SetLocalScale(Engine::One);
    for (const MapCityStateHelper& group : _stateElements)
        for (const auto& element : group.Elements)
            element->GetTransform().SetLocalScale(Engine::One);
}
// Takes the lists by value, as it outlives the call that starts it. Objects go one after another:
// each is animated before it is switched off, and the new ones appear when all the old are gone.
Engine::Routine CityInteractionPopup::Exchange(Objects hidden, Objects shown) {
    for (const auto& object : hidden) {
        co_await Scale(object, _mapConfig->ElementDisappearAnimation, {});
        co_await Engine::NextFrame();
        object->SetActive(false);
    }
    for (const auto& object : shown) {
        co_await Engine::NextFrame();
        object->SetActive(true);
        co_await Scale(object, _mapConfig->ElementAppearAnimation, {});
    }
}
Engine::Routine CityInteractionPopup::Scale(Engine::Ref<Engine::SceneObject> target, AnimationCurveSet curves,
                                            std::function<void()> onDone) {
    const auto show = [&](float time) {
        target->GetTransform().SetLocalScale({curves.ScaleX.Evaluate(time), curves.ScaleY.Evaluate(time), 1.0f});
    };
    const float duration = curves.Duration();
    // The last step seldom falls on the end, so the end is shown separately: with 0.25 seconds and
    // frames of 0.1, the loop shows 0, 0.1 and 0.2, and the call after it 0.25.
    for (float elapsed = 0.0f; elapsed <= duration; elapsed += Engine::Time::Delta()) {
        show(elapsed);
        co_await Engine::NextFrame();
    }
    show(duration);
    if (onDone)
        onDone();
}

void CityInteractionPopup::OpenInformation() {
    auto state = std::make_shared<UIDialogWindowStateInfo>();
    state->DialogWindowType = UIDialogWindowType::Message;
    state->ShowCornerCloseButton = true;
    state->CornerCloseButtonResult = UIDialogWindowResult::Negative;
    state->HeaderText = LocalizationHelper::GetString(UnlockHeaderKey);
    state->ContentText = LocalizationHelper::GetString(UnlockMessageKey);
    state->PositiveButtonText = UIDialogWindowHelper::DefaultOKText();
    _dialoguePopupView->NavigateToHere(std::move(state));
}

// A visit for an ad

void CityInteractionPopup::ListenToAd() {
    if (!_tryForAdButton)
        return;
    _tryForAdButton->Initialize(
        AppManagers::AdPlacements().GetAdPlacement(Meta::AdPlacementOptionsId::WorldMapTryCityID),
        Ads::Services::RequestType::Multiple);
    // The city is remembered as the ad starts, because the popup may be hidden or show another
    // city by the time it ends.
    _listening.push_back(_tryForAdButton->OnAdStarted.Subscribe({this, [this] {
                                                                     if (_currentFocusedCityMarker)
                                                                         _currentCityToUnlock = FocusedCity();
                                                                 }}));
    _listening.push_back(_tryForAdButton->OnWatchedAdSuccess.Subscribe({this, &CityInteractionPopup::HandleAdWatched}));
    _listening.push_back(_tryForAdButton->OnWatchedAdFailure.Subscribe({this, &CityInteractionPopup::HandleAdFailed}));
    _listening.push_back(_tryForAdButton->OnAdRequestFailure.Subscribe({this, &CityInteractionPopup::HandleAdFailed}));
}
void CityInteractionPopup::HandleAdWatched() {
    // Taking the city out as it is used means that a second report of the same ad does nothing.
    if (const auto city = std::exchange(_currentCityToUnlock, nullptr))
        AppManagers::Cities().SetCityTemporarilyOwned(city);
}
void CityInteractionPopup::HandleAdFailed() {
    UiLog().Info("Ad watch failed");
    // Shows the same city again with its state read afresh, unless the popup has been closed in
    // the meantime.
    if (_currentFocusedCityMarker)
        Show(_currentFocusedCityMarker);
}

void Describe(Engine::TypeBuilder<CityInteractionPopup>& type) {
    using Self = CityInteractionPopup;
    const Engine::MayBeNone mayBeNone;
    type.Base<Engine::Component>()
        .Field<&Self::OnClosed>()
        .Field<&Self::_slice>(mayBeNone)
        .Field<&Self::_colorConfig>()
        .Field<&Self::_mapConfig>()
        .Field<&Self::_exitFlowHelper>(mayBeNone)
        .Field<&Self::_renderCamera>(mayBeNone)
        .Field<&Self::_foregroundCanvasRect>(mayBeNone)
        .Field<&Self::_nonAnimatedRoot>(mayBeNone)
        .Field<&Self::_citySelectionPopupRoot>()
        .Field<&Self::_cityIconWidget>()
        .Field<&Self::_cityNameLabel>()
        .Field<&Self::_tryForAdButton>(mayBeNone)
        .Field<&Self::_purchaseButton>(mayBeNone)
        .Field<&Self::_purchaseButtonPriceDisplay>(mayBeNone)
        .Field<&Self::_purchaseFlow>(mayBeNone)
        .Field<&Self::_openingLabel>(mayBeNone)
        .Field<&Self::_availableCityButtons>()
        .Field<&Self::_lockedCityButton>(mayBeNone)
        .Field<&Self::_selectedCityButton>(mayBeNone)
        .Field<&Self::_closeButton>(mayBeNone)
        .Field<&Self::_stateElements>()
        .Field<&Self::_huntProgressWidget>(mayBeNone)
        .Field<&Self::_updatePosition>()
        .Field<&Self::_animateShow>()
        .Field<&Self::_dialoguePopupView>();
}
static const Engine::Described<CityInteractionPopup> cityInteractionPopupDescription;

}  // namespace QARVO::Dunrail
