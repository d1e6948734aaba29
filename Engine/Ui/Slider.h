#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Ui/PointerHandlers.h"

namespace Engine {

class RectTransform;

/// Sets a number by a handle on a track: by dragging it, or by touching the track.
class Slider final : public Component, public PointerDownHandler, public DragHandler {
public:
    Event<float> ValueChanged;  // also when code sets another value

    float Value() const { return _value; }
    void SetValue(float value);  // brought into the range, and to whole steps
    float Minimum() const { return _minimum; }
    float Maximum() const { return _maximum; }
    void SetRange(float minimum, float maximum, bool inWholeSteps);

    void OnPointerDown(const PointerEvent& event) override { Follow(event); }
    void OnDrag(const PointerEvent& event) override { Follow(event); }

protected:
    void OnCreated() override;

private:
    friend void Describe(TypeBuilder<Slider>& type);
    void Follow(const PointerEvent& event);
    float Allowed(float value) const;
    void Show();

    // Set in content.
    float _minimum = 0.0f;
    float _maximum = 1.0f;
    bool _inWholeSteps = false;
    float _value = 0.0f;
    Ref<RectTransform> _handle;  // either may be none
    Ref<RectTransform> _fill;    // from the left end to the handle
};

}  // namespace Engine
