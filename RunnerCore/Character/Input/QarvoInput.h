#pragma once

#include "Engine/Event.h"
#include "Engine/Math.h"
#include "Foundation/Singletons/SingletonComponent.h"
#include "RunnerCore/Character/Input/GestureInputType.h"

#include <optional>

namespace Engine {
class Camera;
struct Touch;
}  // namespace Engine

namespace QARVO::Dunrail {

/// Turns the first finger on the screen into gestures. There is one, and all of a run's input comes from it.
///
/// A swipe counts while the finger still moves, as soon as it has come far enough.
class QarvoInput final : public Components::Utilities::SingletonComponent<QarvoInput> {
public:
    struct InputInfo {
        float distanceMin = 0.1f;        // a swipe's least length, measured 2 units before the camera
        float doubleTapDuration = 0.3f;  // seconds between two taps that belong together
    };

    Engine::Signal<GestureInputType> OnGestureInput;  // every gesture
    Engine::Signal<> OnExclusiveInputChanged;         // at every write
    Engine::Signal<> OnDelayedSingleTap;
    Engine::Signal<> OnDoubleTap;
    Engine::Signal<> OnSingleTap;

    const std::optional<GestureInputType>& ExclusiveInput() const { return _exclusiveInput; }
    void SetExclusiveInput(std::optional<GestureInputType> only);  // nothing else passes
    bool CheckInput(GestureInputType input) const { return !_exclusiveInput || *_exclusiveInput == input; }
    /// For who hears a single tap, and answers it: neither it nor the quick ones after it make a double one.
    void TakeTap() { _isTapTaken = true; }

protected:
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<QarvoInput>& type);

    struct Swipe {
        int fingerId = 0;
        Engine::Vec3 start, end;  // pixels
        double startTime = 0.0, endTime = 0.0;
    };

    bool BeginsSwipe(const Engine::Touch& touch) const;
    void FollowSwipe(const Engine::Touch& touch);
    GestureInputType Classify(const Swipe& swipe);
    void Tap();
    void Deliver(GestureInputType tap, const Engine::Signal<>& event);

    InputInfo _swipeInfo;  // set in content

    std::optional<GestureInputType> _exclusiveInput;
    Engine::Ref<Engine::Camera> _camera;
    std::optional<Swipe> _currentSwipe;
    double _lastTapTime = 0.0;
    bool _wasDoubleTapped = false;
    bool _isTapTaken = false;
    bool _isTouchOverUI = false;
};

/// Lets content react to gestures. Nothing uses it yet.
class QarvoInputHandler final : public Engine::Component {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<QarvoInputHandler>& type);

    Engine::Event<GestureInputType> OnSwipe;  // taps as well
    Engine::Event<> OnDoubleTap;
};

}  // namespace QARVO::Dunrail
