/*
 * Builds a scroll list with a button per city, sorts the buttons and keeps their look in step with
 * ownership, selection and the featured city. The slice's events drive it: buttons are made and
 * sorted at initialization, PrepareShow subscribes to the city manager, and PrepareHide drops
 * those subscriptions. Two shared variables tie it to the rest of the map. A click writes the
 * focused city, and its assignment moves the highlight; the shown flag slides the list in or out,
 * whether the toggle button or other code changed it.
 */
#include "Screens/WorldMap/CityList.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/SceneObject.h"
#include "Engine/Text.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/Ui/Layout.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/ScrollView.h"
#include "Meta/Collection/CitiesManager.h"
#include "Screens/WorldMap/MapConfig.h"
#include "UI/Controls/Buttons.h"
#include "UI/Navigation/Slice.h"

#include <algorithm>
#include <locale>

namespace QARVO::Dunrail {

using Meta::AppManagers;

// Compares by ID rather than by pointer, because RenewCities can put another object for the same
// city behind a button. Without a featured city the answer is false.
static bool IsFeatured(const Meta::MapCity& city) {
    const auto& featured = AppManagers::Cities().FeaturedCity();
    return featured && featured->ID() == city.ID();
}
static bool IsSelected(const Meta::MapCity& city) {
    const auto selected = AppManagers::Cities().CurrentSelectedCity();
    return selected && selected->ID() == city.ID();
}
/// How the player's language sorts names; by letters alone where the system doesn't know it.
static std::function<bool(const std::string&, const std::string&)> OrderOfNames() {
    // A std::locale can itself be called to compare two strings by its collation rules, so it
    // serves as the ordering. "pt-BR" becomes "pt_BR.UTF-8"; the constructor throws runtime_error
    // when the system has no such locale.
    try {
        const std::string& language = AppManagers::Localization().CurrentCulture().name;
        return std::locale(Engine::Replaced(language, "-", "_") + ".UTF-8");
    } catch (const std::runtime_error&) {
        // Compares bytes, so in UTF-8 a name that starts with "Å" comes after one that starts with
        // "Z".
        return std::less<std::string>();
    }
}

// One entry

void CityListButton::Build(std::shared_ptr<Meta::MapCity> mapCity, bool isFeatured, bool isCurrentSelected) {
    // Must be set first: the label's function and Refresh both read MapCity.
    MapCity = std::move(mapCity);
    _nameLabel->SetText([this] { return LocalizationHelper::GetCityName(MapCity->ID()); });
    Refresh(isFeatured, isCurrentSelected);
}
// The states aren't exclusive. A city that is owned and selected but not featured shows the
// PermanentlyOwned and Selected groups together, while being featured rules out PermanentlyOwned,
// Locked and TemporaryOwned.
void CityListButton::Refresh(bool isFeatured, bool isCurrentSelected) {
    const bool isOwned = MapCity->IsOwned();
    const auto isShown = [&](CityUIState state) {
        switch (state) {
            case CityUIState::Featured:
                return isFeatured;
            case CityUIState::PermanentlyOwned:
                return isOwned && !isFeatured;
            case CityUIState::Locked:
                return !isOwned && !isFeatured;
            case CityUIState::Selected:
                return isCurrentSelected && (isFeatured || isOwned);
            case CityUIState::TemporaryOwned:
                return MapCity->IsTemporarilyOwned() && !isFeatured;
            default:
                return false;
        }
    };
    // Hiding everything before showing anything lets groups share an element. In a single pass, a
    // later group that isn't shown could switch off what an earlier one had just switched on.
    for (const MapCityStateHelper& group : _stateElements)
        for (const auto& element : group.Elements)
            element->SetActive(false);
    for (const MapCityStateHelper& group : _stateElements)
        if (isShown(group.State))
            for (const auto& element : group.Elements)
                element->SetActive(true);
    // The first match wins, so a selected city gets the selected colour even if it is featured
    // too. Unlike the Selected group, the colour doesn't ask for ownership.
    _nameLabel->SetColor(isCurrentSelected ? _colorConfig->CurrentSelectedTextColor
                         : isFeatured      ? _colorConfig->FeaturedTextColor
                         : isOwned         ? _colorConfig->OwnedTextColor
                                           : _colorConfig->LockedTextColor);
}
void CityListButton::SetFocusedState(bool state) {
    for (const auto& element : _focusedElements)
        element->SetActive(state);
}

// The list

void CityList::OnCreated() {
    _slice->OnInitialize.Add({this, &CityList::Initialize});
    _slice->OnPrepareShow.Add({this, &CityList::PrepareShow});
    _slice->OnPrepareHide.Add({this, &CityList::PrepareHide});
}
void CityList::Initialize() {
    // The toggle button and the shared flag both end in SetShownState, so other code can open or
    // close the list by setting the flag.
    _openCloseToggleButton->OnToggle.Add({this, [this](bool isShown) { SetShownState(isShown, false); }});
    _openCloseToggleButton->Initialize({});
    _isCityListShown->OnChanged.Add({this, [this](bool isShown) { SetShownState(isShown, false); }});
    // The order matters: sorting needs the buttons, and the size check measures the content they
    // fill.
    AddButtons();
    SortButtons();
    DownSizeScrollAreaIfNeeded(true);
}
void CityList::AddButtons() {
    for (const auto& city : AppManagers::Cities().GetCities()) {
        CityListButton& button = Engine::Copy(*_cityListButton, &_scrollViewContent->GetTransform());
        const bool isSelected = IsSelected(*city);
        button.SetName(city->ID());
        button.Build(city, IsFeatured(*city), isSelected);
        // Until something else is focused, the highlight lies on the selected city;
        // _previousFocused remembers it so that HandleFocused can take it off.
        button.SetFocusedState(isSelected);
        if (isSelected)
            _previousFocused = button;
        // The click reads MapCity through the button when it happens, so it passes on the data of
        // a city that RenewCities has exchanged since.
        button.QarvoButton()->OnClick.Add(
            {this, [this, own = Engine::Ref(button)] { _mapCityFocused->SetValue(own->MapCity->MapCityData); }});
        _buttons.emplace_back(button);
    }
}

void CityList::PrepareShow() {
    auto& cities = AppManagers::Cities();
    _listening = {
        cities.OnCityOwnedStateChanged.Subscribe({this, [this](const auto&) { RefreshButtons(); }}),
        cities.OnFeaturedCityChanged.Subscribe({this, [this](const auto&, const auto&) { RefreshButtons(); }}),
        cities.OnCurrentSelectedCityChanged.Subscribe({this, [this](const auto&) { RefreshButtons(); }}),
        cities.OnActiveCitiesChanged.Subscribe({this, &CityList::RenewCities}),
        _mapCityFocused->OnAssigned.Subscribe({this, &CityList::HandleFocused})};
    const bool isShown = _isCityListShown->Value();
    SetShownState(isShown, true);
    // Only the button's look has to follow here. A normal toggle would call SetShownState again
    // and start a slide after the list was just placed at once.
    _openCloseToggleButton->SilentToggle(isShown);
}
void CityList::PrepareHide() {
    _listening.clear();
    // With another cache type the flag keeps its value, and the next PrepareShow takes the list up
    // in that state.
    if (_slice->Cache() == CacheType::Uncached)
        _isCityListShown->SetValue(false);
}

void CityList::RefreshButtons() {
    for (const auto& button : _buttons)
        button->Refresh(IsFeatured(*button->MapCity), IsSelected(*button->MapCity));
}
// Exchanges the city objects behind the existing buttons, matched by ID. A city that the manager
// no longer returns keeps its old object, and no buttons are added, removed or reordered.
void CityList::RenewCities() {
    for (const auto& button : _buttons)
        if (auto city = AppManagers::Cities().GetCity(button->MapCity->ID()))
            button->MapCity = std::move(city);
    RefreshButtons();
}
/// By what is so now: a visit may end while they are sorted.
void CityList::SortButtons() {
    struct Place {
        // Keys in order of weight: featured, temporarily owned, permanently owned. A featured city
        // has false in front and leads; a city only on a visit is {true, false, true}, a bought
        // one {true, true, false}, and a locked one {true, true, true} comes last.
        bool isElse[3];  // false comes first
        std::string name;
        Engine::Ref<CityListButton> button;
    };
    std::vector<Place> places;
    for (const auto& button : _buttons) {
        const Meta::MapCity& city = *button->MapCity;
        places.push_back({{!IsFeatured(city), !city.IsTemporarilyOwned(), !city.IsPermanentlyOwned()},
                          LocalizationHelper::GetCityName(city.ID()),
                          button});
    }
    // The first key that differs decides: a comes first when b is the one with true. Names are
    // compared only when all three keys agree.
    std::ranges::stable_sort(places, [comesFirst = OrderOfNames()](const Place& a, const Place& b) {
        for (int key = 0; key < 3; ++key)
            if (a.isElse[key] != b.isElse[key])
                return b.isElse[key];
        return comesFirst(a.name, b.name);
    });
    // Only the order in the scene changes; _buttons keeps the order in which the cities were
    // added.
    for (int i = 0; i < std::ssize(places); ++i)
        places[i].button->GetTransform().SetSiblingIndex(i);
}
// Shrinks the frame when all buttons fit without scrolling. With a frame of 800, a scroll area of
// 700 and content of 500, needed is 600: the 100 around the area plus the content. If needed
// exceeds the frame, nothing changes.
void CityList::DownSizeScrollAreaIfNeeded(bool disableScrollingIfDownsized) {
    const float frame = _scrollFrame->Size().y;
    const float content =
        _scrollViewContent->Object().Find<Engine::LayoutGroup>()->WishAlong(Engine::Axis::Vertical).preferred;
    const float needed = frame - _scrollViewArea->Size().y + content;
    if (needed > frame)
        return;
    // Splits the spare height evenly to centre the frame. In a panel of 1000 with 600 needed, the
    // margin is 200 at the top and at the bottom.
    const float margin = (_panel->Size().y - needed) * 0.5f;
    _scrollFrame->SetUpperOffset({_scrollFrame->UpperOffset().x, -margin});
    _scrollFrame->SetLowerOffset({_scrollFrame->LowerOffset().x, margin});
    if (disableScrollingIfDownsized)
        _scrollRectComponent->SetEnabled(false);
}

// The old highlight goes first, so focusing the same city again leaves it lit. A city without a
// button leaves nothing highlighted. The city must not be null.
void CityList::HandleFocused(MapCityDataEventVariable::City city) {
    if (_previousFocused)
        _previousFocused->SetFocusedState(false);
    const auto focused =
        std::ranges::find(_buttons, city->ID, [](const auto& button) { return button->MapCity->ID(); });
    _previousFocused = focused == _buttons.end() ? Engine::Ref<CityListButton>() : *focused;
    if (_previousFocused)
        _previousFocused->SetFocusedState(true);
}

void CityList::SetShownState(bool isShown, bool immediate) {
    // Written before the running slide is stopped: a change can call this method again through
    // OnChanged, and the slide begun there must be stopped as well.
    _isCityListShown->SetValue(isShown);
    const Engine::Vec3 target = (isShown ? _onScreenTargetPosition : _offScreenTargetPosition)->LocalPosition();
    _doAnimateListRoutine.Stop();
    // When closing with a slide, the frame stays active until Slide has moved it out and switches
    // it off.
    _scrollFrame->Object().SetActive(isShown || !immediate);
    if (immediate)
        _scrollFrame->GetTransform().SetLocalPosition(target);
    else
        _doAnimateListRoutine = Engine::Start(*this, Slide(target, isShown));
}
Engine::Routine CityList::Slide(Engine::Vec3 target, bool staysShown) {
    const Engine::Curve& curve = _mapConfig->CityListAndLensShiftAnimation;
    const float duration = curve.Length();
    Engine::Transform& frame = _scrollFrame->GetTransform();
    // Starting from the current position lets a slide that was interrupted halfway turn round
    // without a jump.
    const Engine::Vec3 start = frame.LocalPosition();
    for (float elapsed = 0.0f; elapsed <= duration; elapsed += Engine::Time::Delta()) {
        frame.SetLocalPosition(Engine::Lerp(start, target, curve.Evaluate(elapsed / duration)));
        co_await Engine::NextFrame();
    }
    // The loop ends once elapsed passes the duration, so its last step may fall short of the
    // target.
    frame.SetLocalPosition(target);
    _scrollFrame->Object().SetActive(staysShown);
}

void Describe(Engine::TypeBuilder<CityListButton>& type) {
    type.Base<Engine::Component>()
        .Field<&CityListButton::_colorConfig>()
        .Field<&CityListButton::_focusedElements>()
        .Field<&CityListButton::_stateElements>()
        .Field<&CityListButton::_nameLabel>()
        .Field<&CityListButton::_qarvoButton>();
}
// Holds the fields that content sets; the buttons, the highlight and the subscriptions arise at
// run time and are left out.
void Describe(Engine::TypeBuilder<CityList>& type) {
    using Self = CityList;
    type.Base<Engine::Component>()
        .Field<&Self::_slice>()
        .Field<&Self::_mapConfig>()
        .Field<&Self::_isCityListShown>()
        .Field<&Self::_mapCityFocused>()
        .Field<&Self::_panel>()
        .Field<&Self::_scrollFrame>()
        .Field<&Self::_scrollViewArea>()
        .Field<&Self::_scrollRectComponent>()
        .Field<&Self::_scrollViewContent>()
        .Field<&Self::_onScreenTargetPosition>()
        .Field<&Self::_offScreenTargetPosition>()
        .Field<&Self::_openCloseToggleButton>()
        .Field<&Self::_cityListButton>();
}
static const Engine::Described<CityListButton> cityListButtonDescription;
static const Engine::Described<CityList> cityListDescription;

}  // namespace QARVO::Dunrail
