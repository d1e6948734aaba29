/*
 * Follows one finger at a time and turns its way into a swipe, or its lifting into taps. OnUpdate
 * starts or continues the current swipe, Classify decides on a direction, and Tap sorts taps by
 * the time between them. A swipe is finished as soon as it has a direction, so the rest of that
 * finger's way makes no second one. Gestures pass the exclusive filter before listeners hear them.
 * QarvoInputHandler forwards the signals to events that content can use.
 */
#include "RunnerCore/Character/Input/QarvoInput.h"

#include "Engine/Input/Input.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Time.h"
#include "Presentation/Camera/CameraController.h"

namespace QARVO::Dunrail {

using Engine::TouchPhase;
using Engine::Vec3;

void QarvoInput::SetExclusiveInput(std::optional<GestureInputType> only) {
    _exclusiveInput = only;
    OnExclusiveInputChanged.Raise();
}

void QarvoInput::OnUpdate() {
    const auto touches = Engine::Input::Touches();
    auto touch = std::ranges::find_if(touches, [this](const auto& each) { return BeginsSwipe(each); });
    if (touch != touches.end()) {
        _currentSwipe =
            Swipe{touch->fingerId, {touch->position.x, touch->position.y, 0.0f}, {}, Engine::Time::RealTime()};
        // Asked already at the start, because a tap may end without the finger ever having moved.
        _isTouchOverUI = Engine::Input::IsOverUi(touch->fingerId);
    } else if (_currentSwipe) {
        touch = std::ranges::find(touches, _currentSwipe->fingerId, &Engine::Touch::fingerId);
        if (touch != touches.end())
            FollowSwipe(*touch);
    }
}

/// The first finger counts until its gesture is made. One that makes none for a while only rests on the screen, and
/// keeps no other out.
bool QarvoInput::BeginsSwipe(const Engine::Touch& touch) const {
    constexpr float restingTime = 0.3f;  // seconds
    // A finger down since second 1.0 keeps out one that begins at 1.2, but not one at 1.4. Since
    // just the Began phase is accepted, the one from 1.2 stays ignored until it is lifted and set
    // down again.
    return touch.phase == TouchPhase::Began && (!_currentSwipe || _currentSwipe->fingerId == touch.fingerId ||
                                                Engine::Time::RealTime() >= _currentSwipe->startTime + restingTime);
}

void QarvoInput::FollowSwipe(const Engine::Touch& touch) {
    if (touch.phase == TouchPhase::Stationary)
        return;
    _currentSwipe->endTime = Engine::Time::RealTime();
    _currentSwipe->end = {touch.position.x, touch.position.y, 0.0f};
    if (const GestureInputType direction = Classify(*_currentSwipe); direction != GestureInputType::None) {
        if (_currentSwipe->fingerId >= 0)       // no key made it
            Engine::Input::SuggestKeys(false);  // he can steer without them
        // Ended before the filter is asked, so a swipe that the exclusive input forbids is used up
        // too.
        _currentSwipe.reset();
        if (CheckInput(direction))
            OnGestureInput.Raise(direction);
    } else if (touch.phase == TouchPhase::Moved) {
        _isTouchOverUI = Engine::Input::IsOverUi(touch.fingerId);
    } else if (touch.phase == TouchPhase::Ended) {
        _currentSwipe.reset();
        // A finger that ends over the UI makes no tap. The flag is cleared along with it.
        if (!std::exchange(_isTouchOverUI, false))
            Tap();
    } else {
        // A touch that is neither moved nor ended here, such as a cancelled one, is forgotten
        // without a tap.
        _currentSwipe.reset();
    }
}

GestureInputType QarvoInput::Classify(const Swipe& swipe) {
    // Looked up again once the camera is gone. Without one there are no swipes, but taps still
    // work.
    if (!_camera)
        if (const auto controller = Engine::FindInScenes<CameraController>())
            _camera = controller->Camera();
    if (!_camera)
        return GestureInputType::None;
    constexpr float Depth = 2.0f;
    // Both ends are taken into the world at the same depth, so the least length doesn't count
    // pixels and holds on screens of different resolution.
    const Vec3 from = _camera->ScreenToWorld(swipe.start.x, swipe.start.y, Depth);
    const Vec3 to = _camera->ScreenToWorld(swipe.end.x, swipe.end.y, Depth);
    if (Engine::Distance(from, to) < _swipeInfo.distanceMin)
        return GestureInputType::None;

    const Vec3 way = swipe.end - swipe.start;
    // The longer axis wins and a tie goes to the vertical: a way of (50, 50) is Up, (-60, 50) is
    // Left.
    if (std::abs(way.y) >= std::abs(way.x))
        return way.y >= 0.0f ? GestureInputType::Up : GestureInputType::Down;
    return way.x < 0.0f ? GestureInputType::Left : GestureInputType::Right;
}

void QarvoInput::Deliver(GestureInputType tap, const Engine::Signal<>& event) {
    if (!CheckInput(tap))
        return;
    event.Raise();
    OnGestureInput.Raise(tap);
}

void QarvoInput::Tap() {
    const bool isQuick = Engine::Time::RealTime() < _lastTapTime + _swipeInfo.doubleTapDuration;
    _lastTapTime = Engine::Time::RealTime();
    // Cleared by a slow tap before SingleTap is delivered, so a listener that calls TakeTap during
    // that delivery takes this very tap, and the quick ones that follow.
    _isTapTaken = _isTapTaken && isQuick;
    Deliver(GestureInputType::SingleTap, OnSingleTap);
    if (_isTapTaken)
        return;
    if (!isQuick) {
        _wasDoubleTapped = false;
        Deliver(GestureInputType::DelayedSingleTap, OnDelayedSingleTap);
    } else if (_wasDoubleTapped) {  // a third quick tap is no second double one
        _wasDoubleTapped = false;
    } else {
        // With 0.3 seconds between taps allowed, taps at 1.0, 1.2, 1.4 and 1.6 give a delayed
        // single tap, a double tap, nothing, and another double tap.
        _wasDoubleTapped = true;
        Deliver(GestureInputType::DoubleTap, OnDoubleTap);
    }
}

void Describe(Engine::TypeBuilder<QarvoInput::InputInfo>& type) {
    type.Field<&QarvoInput::InputInfo::distanceMin>().Field<&QarvoInput::InputInfo::doubleTapDuration>();
}
static const Engine::Described<QarvoInput::InputInfo> inputInfo;
void Describe(Engine::TypeBuilder<QarvoInput>& type) {
    type.Base<Engine::Component>()
        .CreatedAt(QarvoInput::CreationOrder)
        .UpdatedAt(-40)  // a swipe moves the runner in the frame in which it is made
        .Field<&QarvoInput::_swipeInfo>();
}
static const Engine::Described<QarvoInput> qarvoInput;

void QarvoInputHandler::OnEnabled() {
    if (const auto input = QarvoInput::Instance()) {
        // The signals of the singleton call straight into this component's own events, so
        // OnDisabled has to take the same pairs out again.
        input->OnGestureInput.Add({&OnSwipe, &Engine::Event<GestureInputType>::Raise});
        input->OnDoubleTap.Add({&OnDoubleTap, &Engine::Event<>::Raise});
    }
}
void QarvoInputHandler::OnDisabled() {
    if (!QarvoInput::IsInstantiated())
        return;
    QarvoInput::Instance()->OnGestureInput.Remove({&OnSwipe, &Engine::Event<GestureInputType>::Raise});
    QarvoInput::Instance()->OnDoubleTap.Remove({&OnDoubleTap, &Engine::Event<>::Raise});
}
void Describe(Engine::TypeBuilder<QarvoInputHandler>& type) {
    type.Base<Engine::Component>().Field<&QarvoInputHandler::OnSwipe>().Field<&QarvoInputHandler::OnDoubleTap>();
}
static const Engine::Described<QarvoInputHandler> qarvoInputHandler;

}  // namespace QARVO::Dunrail
