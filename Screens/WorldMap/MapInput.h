#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Math.h"
#include "Engine/OrderedMap.h"
#include "Engine/Ui/PointerHandlers.h"
#include "RunnerCore/Character/Input/GestureInputType.h"

#include <optional>
#include <vector>

namespace QARVO::Dunrail {

class MapCameraController;
class MapInteractable;
class Slice;

/// Sums up in each frame what fingers do on the globe: one drags it, two pinch it.
class MapInput final : public Engine::Component,
                       public Engine::PointerDownHandler,
                       public Engine::PointerUpHandler,
                       public Engine::DragHandler {
public:
    static constexpr float InputRayLength = 10.0f;

    Engine::Event<> OnTouchInputStarted;  // the first finger comes down
    Engine::Event<> OnRelease;            // the last one is lifted

    bool HasTouchInput() const { return _hasTouchInput; }
    bool HasPinchInput() const { return _hasPinchInput; }
    Engine::Vec2 FrameDelta() const { return _frameDelta; }  // of the main finger since the last frame, in inches
    Engine::Vec2 Drag() const { return _drag; }              // since it came down, in pixels
    float PinchDistanceDelta() const { return _pinchDistanceDelta; }  // pixels; above 0 when the fingers close
    GestureInputType SwipeInput() const { return _swipeInput; }       // None, Left or Right
    const std::vector<Engine::Ref<MapInteractable>>& MapInteractables() const { return _mapInteractables; }
    static float DPI();

    void OnPointerDown(const Engine::PointerEvent& event) override;
    void OnPointerUp(const Engine::PointerEvent& event) override;
    void OnDrag(const Engine::PointerEvent& event) override;

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<MapInput>& type);

    struct TouchData {
        Engine::Vec2 InitialPosition, CurrentPosition, PreviousFramePosition;  // pixels
        bool Moved = false;
    };
    void TakeGlobe();
    void Update();
    void ChooseTouches();
    std::optional<int> FirstTouchBut(std::optional<int> other) const;
    GestureInputType Swipe() const;
    void Pick();

    // Set in content.
    Engine::Ref<Slice> _slice;
    float _minSwipeDistance = 0.1f;  // pixels

    bool _hasTouchInput = false;
    bool _hasPinchInput = false;
    Engine::Vec2 _frameDelta;
    Engine::Vec2 _drag;
    float _pinchDistanceDelta = 0.0f;
    GestureInputType _swipeInput = GestureInputType::None;
    std::vector<Engine::Ref<MapInteractable>> _mapInteractables;  // under the main finger, nearest first

    Engine::OrderedMap<int, TouchData> _touches;  // all fingers that are down, by their ids
    std::optional<int> _mainTouch, _secondTouch;
    Engine::Ref<MapCameraController> _mapCameraController;
};

}  // namespace QARVO::Dunrail
