#include "UI/Controls/ButtonFocus.h"

#include "Engine/Input/Input.h"
#include "Engine/PerWorld.h"
#include "Engine/SceneObject.h"
#include "Engine/Screen.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/Ui/Canvas.h"
#include "Engine/Ui/Graphic.h"
#include "Engine/Ui/Pointers.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/ScrollView.h"
#include "UI/Controls/Buttons.h"
#include "UI/Controls/Touches.h"
#include "UI/Navigation/Slice.h"
#include "UI/Navigation/SliceManager.h"
#include "UI/Navigation/UIManager.h"

#include <optional>

namespace QARVO::Dunrail {

using Engine::PixelsOf;
using Engine::Vec2;

static Engine::PerWorld<Engine::Ref<ButtonFocus>> registeredFocus;

/// Keys that turn the pages of a list may leave the ring behind, and cards beside the present one lie off the screen.
static bool IsInSight(Clickable& button) {
    const auto& list = button.ParentScrollRect();
    const auto view = list ? PixelsOf(list->GetTransform()) : std::nullopt;
    const auto place = PixelsOf(button.GetTransform());
    const Engine::Rect screen{{}, Engine::Screen::Size()};
    return place && screen.Contains(place->Center()) && (!view || view->Contains(place->Center()));
}

bool ButtonFocus::TakesEnter() {
    const Engine::Ref<ButtonFocus>& focus = *registeredFocus;
    return focus && ((focus->_focused && IsInSight(*focus->_focused)) || focus->_pressedIn == Engine::Time::Frame());
}
void ButtonFocus::LetGo() {
    if (const Engine::Ref<ButtonFocus>& focus = *registeredFocus)
        focus->Forget();
}
void ButtonFocus::Forget() {
    _focused = {};
    _read = {};
}
void ButtonFocus::OnCreated() { *registeredFocus = this; }

/// A button that a list has scrolled away can be brought back, unless something else covers the list. Cards side by
/// side turn only with what they are about.
static bool IsInList(Clickable& button) {
    const auto& list = button.ParentScrollRect();
    return list && list->IsOn() && list->IsVertical();
}
static float Along(Vec2 way, Vec2 there) { return there.x * way.x + there.y * way.y; }
/// What a list has scrolled away lies behind its edge: only who goes that way, and not from behind it, comes there.
static bool LiesBeyond(Clickable& button, Vec2 center, Vec2 from, Vec2 way) {
    const auto& list = button.ParentScrollRect();
    const auto view = list ? PixelsOf(list->GetTransform()) : std::nullopt;
    if (!view || view->Contains(center))
        return Along(way, center - from) >= 1.0f;
    const Vec2 edge{std::clamp(center.x, view->min.x, view->max.x), std::clamp(center.y, view->min.y, view->max.y)};
    return Along(way, edge - from) >= 1.0f && Along(way, center - edge) > 0.0f;
}
static void ScrollTo(Clickable& button) {
    const auto& list = button.ParentScrollRect();
    const auto view = list ? PixelsOf(list->GetTransform()) : std::nullopt;
    const auto content = list ? PixelsOf(list->Content()->GetTransform()) : std::nullopt;
    const auto own = PixelsOf(button.GetTransform());
    if (!view || !content || !own)
        return;
    const float page = view->max.y - view->min.y, room = content->max.y - content->min.y - page;
    if (room <= 0.0f)
        return;
    Vec2 position = list->NormalizedPosition();  // the button stands in the middle, as far as the content's ends allow
    position.y = std::clamp((own->Center().y - content->min.y - page / 2) / room, 0.0f, 1.0f);
    list->SetNormalizedPosition(position);
}

/// A list that goes on, up or down from there, further than can be seen.
static Engine::ScrollView* ListThatGoesOn(const Slice& slice, Vec2 from, Vec2 way) {
    if (way.y == 0.0f)
        return nullptr;
    for (const auto& list : slice.Object().FindAll<Engine::ScrollView>(Engine::Scope::ActiveTree)) {
        const auto view = PixelsOf(list->GetTransform()), content = PixelsOf(list->Content()->GetTransform());
        if (!list->IsVertical() || !view || !content || from.x < view->min.x || from.x > view->max.x)
            continue;
        const bool isDown = way.y < 0.0f;
        const float hidden = isDown ? view->min.y - content->min.y : content->max.y - view->max.y;
        const float ahead = isDown ? from.y - view->min.y : view->max.y - from.y;
        if (hidden > 1.0f && ahead > 0.0f)
            return list.Get();
    }
    return nullptr;
}
/// Else whoever plays by keys would never see what lies between two buttons that are far apart.
static bool IsMoreThanAPageAway(const Clickable* button, const Engine::ScrollView& list, Vec2 way) {
    const auto place = button ? PixelsOf(button->GetTransform()) : std::nullopt;
    const auto view = PixelsOf(list.GetTransform());
    if (!place)
        return true;
    const float page = button->GetTransform().IsChildOf(list.GetTransform()) ? view->max.y - view->min.y : 0.0f;
    const float y = place->Center().y;
    return way.y < 0.0f ? y < view->min.y - page : y > view->max.y + page;
}
static void ScrollByPage(Engine::ScrollView& list, Vec2 way) {
    const float page = list.View().OwnRect().Size().y;
    const float room = list.Content()->OwnRect().Size().y - page;
    Vec2 position = list.NormalizedPosition();
    position.y = std::clamp(position.y + way.y * 0.8f * page / room, 0.0f, 1.0f);  // what was cut off is seen whole
    list.SetNormalizedPosition(position);
}

/// Where the ring begins, so that one arrow alone changes nothing of what Enter does.
static Clickable* ButtonNamedByEnter(const std::vector<Engine::Ref<Slice>>& slices) {
    for (const auto& slice : slices)
        if (slice->IsOnTop())
            for (const auto& key : slice->Object().FindAll<KeyButton>(Engine::Scope::ActiveTree))
                if (key->ShowsEnter())
                    return key->Object().Find<Clickable>().Get();
    return nullptr;
}

void ButtonFocus::Move(Vec2 way) {
    // Without a ring it comes in from the edge: that of the list whose pages have left it behind, or of the screen.
    const auto present = _focused ? PixelsOf(_focused->GetTransform()) : std::nullopt;
    const auto list = _read ? PixelsOf(_read->GetTransform()) : std::nullopt;
    const Engine::Rect around = list.value_or(Engine::Rect{{}, Engine::Screen::Size()});
    const Vec2 from = present ? present->Center() : around.Center() - Engine::Scaled(way, around.Size() * 0.5f);

    std::vector<Engine::Ref<Slice>> slices;
    UIManager::Instance()->NavigationManager().SliceManager().AddAllActiveSlices(slices);
    if (!_focused && !_read)
        if (Clickable* const named = ButtonNamedByEnter(slices)) {
            _focused = named;
            return;
        }
    Clickable* nearest = nullptr;
    Engine::ScrollView* goesOn = nullptr;
    float least = 0.0f;
    for (const auto& slice : slices) {
        if (!slice->IsOnTop())
            continue;
        if (Engine::ScrollView* const found = ListThatGoesOn(*slice, from, way))
            goesOn = found;
        for (const auto& button : slice->Object().FindAll<Clickable>(Engine::Scope::ActiveTree)) {
            const auto* const plain = dynamic_cast<const QARVOButton*>(button.Get());
            const auto place = PixelsOf(button->GetTransform());
            if (button == _focused || !button->IsEnabled() || !place || (plain && plain->IsDisabled()))
                continue;
            const Vec2 there = place->Center() - from;
            const float across = std::abs(there.x * way.y) + std::abs(there.y * way.x);
            // Left and right stay in the row, or the ring would be lost at its end. Up and down take the next row
            // before the column.
            if (present && way.x != 0.0f && (place->min.y >= present->max.y || present->min.y >= place->max.y))
                continue;
            const float distance = Along(way, there) + 0.3f * across;
            if (!LiesBeyond(*button, place->Center(), from, way) || (nearest && distance >= least))
                continue;
            if (!Engine::Pointers::CanMeet(button->GetTransform()) && !IsInList(*button))
                continue;
            nearest = button.Get();
            least = distance;
        }
    }
    if (goesOn && IsMoreThanAPageAway(nearest, *goesOn, way)) {
        _read = goesOn;
        return ScrollByPage(*goesOn, way);
    }
    if (!nearest)
        return;
    _focused = nearest;
    _read = {};
    if (IsInList(*nearest))
        ScrollTo(*nearest);
}
void ButtonFocus::Press() {
    _pressedIn = Engine::Time::Frame();
    _focused->Click();
}

void ButtonFocus::OnUpdate() {
    using Engine::Key;
    const NavigationManager& navigation = UIManager::Instance()->NavigationManager();
    const bool steers =
        navigation.HasCurrentView() && std::ranges::find(_viewsOfRun, navigation.CurrentView()) != _viewsOfRun.end();
    if (steers || !Engine::Input::AreKeysAtHand() || !navigation.CanNavigate())
        return Forget();
    const auto isThere = [](const Engine::Component& part) { return part.IsOn() && Slice::IsOnTop(part.Object()); };
    if (_focused && (!isThere(*_focused) || (_read && !IsInSight(*_focused))))
        _focused = {};
    if (_read && !isThere(*_read))
        _read = {};
    for (const auto& [key, way] : {std::pair(Key::Left, Vec2{-1, 0}), std::pair(Key::Right, Vec2{1, 0}),
                                   std::pair(Key::Up, Vec2{0, 1}), std::pair(Key::Down, Vec2{0, -1})})
        if (Engine::Input::WentDown(key))
            Move(way);
    if (_focused && IsInSight(*_focused) && Engine::Input::WentDown(Key::Enter))
        Press();
}
void ButtonFocus::OnLateUpdate() {
    const bool isSeen = _focused && IsInSight(*_focused) && Engine::Pointers::CanMeet(_focused->GetTransform());
    const auto place = isSeen ? PixelsOf(_focused->GetTransform()) : std::nullopt;  // not across a note over it
    _ring->Object().SetActive(place.has_value());
    if (!place)
        return;
    const float unit = Engine::Canvas::ScaleFactor();
    const Vec2 center = place->Center() - Engine::Scaled(Engine::Screen::Size(), {0.5f, 0.5f});
    constexpr float Margin = 12.0f;  // units between the button and the ring
    _ring->SetAnchorMin({0.5f, 0.5f});
    _ring->SetAnchorMax({0.5f, 0.5f});
    _ring->SetAnchoredPosition({center.x / unit, center.y / unit, 0.0f});
    _ring->SetSizeDelta(
        {(place->max.x - place->min.x) / unit + 2 * Margin, (place->max.y - place->min.y) / unit + 2 * Margin});
}

void Describe(Engine::TypeBuilder<ButtonFocus>& type) {
    type.Base<Engine::Component>().Field<&ButtonFocus::_ring>().Field<&ButtonFocus::_viewsOfRun>();
}
static const Engine::Described<ButtonFocus> buttonFocusDescription;

}  // namespace QARVO::Dunrail
