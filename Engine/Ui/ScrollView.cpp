#include "Engine/Ui/ScrollView.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Input/Input.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/Ui/Canvas.h"
#include "Engine/Ui/Graphic.h"
#include "Engine/Ui/Pointers.h"
#include "Engine/Ui/RectTransform.h"

namespace Engine {

namespace {
constexpr float UnitsPerNotch = 120.0f;  // of the wheel
constexpr float SpeedKeptInASecond = 0.135f;
constexpr float Rest = 1.0f;  // slower than this, in units per second, it stands
/// So long it counts as rolling when it has met its end: whoever taps to stop it hasn't seen yet what lies there.
constexpr float SecondsAtEnd = 0.3f;
}  // namespace

RectTransform& ScrollView::View() const { return _viewport ? *_viewport : *GetTransform().Rectangle(); }

Rect ScrollView::ContentInView() const {
    Vec3 corners[4];
    _content->WorldCorners(corners);
    const Transform& view = View().GetTransform();
    const Vec3 min = view.ToLocal(corners[0]), max = view.ToLocal(corners[2]);
    return {{min.x, min.y}, {max.x, max.y}};
}

Vec2 ScrollView::NormalizedPosition() const {
    if (!_content)
        return {0.0f, 1.0f};
    const Rect view = View().OwnRect(), content = ContentInView();
    const Vec2 hidden = content.Size() - view.Size();
    constexpr float noticed = 0.01f;
    return {hidden.x > noticed ? (view.min.x - content.min.x) / hidden.x : 0.0f,
            hidden.y > noticed ? (view.min.y - content.min.y) / hidden.y : 1.0f};
}
void ScrollView::SetNormalizedPosition(Vec2 position) {
    _velocity = {};
    if (!_content)
        return;
    const Vec2 hidden = ContentInView().Size() - View().OwnRect().Size(), now = NormalizedPosition();
    Vec3 place = _content->AnchoredPosition();
    if (hidden.x > 0.0f && std::isfinite(position.x))
        place.x += (now.x - position.x) * hidden.x;
    if (hidden.y > 0.0f && std::isfinite(position.y))
        place.y += (now.y - position.y) * hidden.y;
    _content->SetAnchoredPosition(place);
    if (!IsOn())
        TellChange();  // else the end of the frame does
}

/// How far a content from `low` to `high` may go, wishing to go `way`, and always back into a view of `min`
/// to `max`.
static float Allowed(float way, float low, float high, float min, float max) {
    const float toMin = min - low, toMax = max - high;
    const float allowed =
        std::clamp(high - low > max - min ? way : 0.0f, std::min(toMin, toMax), std::max(toMin, toMax));
    constexpr float rounding = 0.002f;  // else a list at its end would move a little in every frame
    return std::abs(allowed) > rounding ? allowed : 0.0f;
}
void ScrollView::Move(Vec2 way) {
    const Rect view = View().OwnRect(), content = ContentInView();
    Vec3 place = _content->AnchoredPosition();
    if (_isHorizontal)
        place.x += Allowed(way.x, content.min.x, content.max.x, view.min.x, view.max.x);
    if (_isVertical)
        place.y += Allowed(way.y, content.min.y, content.max.y, view.min.y, view.max.y);
    _content->SetAnchoredPosition(place);
}

Vec2 ScrollView::InView(Vec2 pixels) const {
    const Ref<Canvas> canvas = CanvasAbove(GetTransform());
    if (!canvas || !canvas->ViewCamera())
        return {};
    const Vec3 place = View().GetTransform().ToLocal(canvas->ViewCamera()->ScreenToWorld(pixels.x, pixels.y, 1.0f));
    return {place.x, place.y};
}
void ScrollView::OnBeginDrag(const PointerEvent& event) {
    if (!IsOn() || !_content)
        return;
    _pointer = event.pointer;
    _finger = InView(event.pressPosition);  // else it would lag behind by the way that makes a drag
    _velocity = _dragged = {};
}
void ScrollView::OnDrag(const PointerEvent& event) {
    if (_pointer != event.pointer || !_content)
        return;
    const Vec2 now = InView(event.position), finger = now - std::exchange(_finger, now);
    const Vec2 way{_isHorizontal ? finger.x : 0.0f, _isVertical ? finger.y : 0.0f};
    Move(way);
    _dragged = _dragged + way;
}
void ScrollView::OnEndDrag(const PointerEvent& event) {
    if (_pointer == event.pointer)
        _pointer.reset();
}

void ScrollView::OnLateUpdate() {
    if (!_content)
        return;
    // Whoever passed the drag on may have gone back to its pool, and then nobody tells of its end.
    const auto isHeld = [this](const Touch& touch) {
        return touch.fingerId == _pointer && touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Canceled;
    };
    if (_pointer && std::ranges::none_of(Input::Touches(), isHeld))
        _pointer.reset();
    if (Pointers::WentDown() && View().OwnRect().Contains(InView(Pointers::Position())))
        _velocity = {};  // else a row would roll away under the finger that means it
    FollowWheel();
    Roll(Time::UnscaledDelta());
    TellChange();
}
void ScrollView::OnDisabled() {
    _pointer.reset();
    _velocity = {};
}

void ScrollView::FollowWheel() {
    const Vec2 notches = Input::Wheel();
    if (notches == Vec2{})
        return;
    const Ref<Graphic> under = Pointers::Under(Pointers::Position());
    if (!under ||
        under->Object().Find<ScrollView>(Scope::SelfAndParents) != Ref<ScrollView>(*const_cast<ScrollView*>(this)))
        return;
    // A list that only goes sideways follows the usual wheel, too.
    const float sideways = _isVertical ? notches.x : notches.x - notches.y;
    Move(Vec2{-sideways, -notches.y} * UnitsPerNotch);
    _velocity = {};
}

void ScrollView::Roll(float seconds) {
    if (_pointer) {
        // Quick frames may lie between two moves of the hand, so each of them counts for less.
        const float kept = std::pow(0.5f, std::min(60.0f * seconds, 1.0f));
        if (seconds > 0.0f)
            _velocity = _velocity * kept + _dragged * ((1.0f - kept) / seconds);
        _dragged = {};
        _secondsAtEnd = 0.0f;
        return;
    }
    const Vec3 before = _content->AnchoredPosition();
    Move(_velocity * seconds);  // also brings back what has grown shorter
    _velocity = _velocity * std::pow(SpeedKeptInASecond, seconds);
    _secondsAtEnd = _content->AnchoredPosition() == before ? _secondsAtEnd + seconds : 0.0f;
    if (_secondsAtEnd > SecondsAtEnd || Length(_velocity) < Rest)
        _velocity = {};
}

void ScrollView::TellChange() {
    const Seen now{_content->AnchoredPosition(), NormalizedPosition(), View().Size()};
    if (_seen == now)
        return;
    const bool isFirst = !std::exchange(_seen, now);
    if (!isFirst)
        ValueChanged.Raise(now.position);
}

void Describe(TypeBuilder<ScrollView>& type) {
    type.Base<Component>()
        .Field<&ScrollView::ValueChanged>()
        .Field("content", &ScrollView::_content)
        .Field("viewport", &ScrollView::_viewport, MayBeNone())
        .Field("horizontal", &ScrollView::_isHorizontal)
        .Field("vertical", &ScrollView::_isVertical)
        .UpdatedAt(-40);  // lists must hear of this frame's scrolling in this frame
}
static const Described<ScrollView> scrollView;

}  // namespace Engine
