/*
 * Keeps a value within a range, shows it by the anchors of handle and fill, and turns the place of
 * a pointer into a value. Follow and SetRange go through SetValue, which raises the event only on
 * a change; OnCreated corrects the stored value without one.
 */
#include "Engine/Ui/Slider.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Canvas.h"
#include "Engine/Ui/RectTransform.h"

namespace Engine {

float Slider::Allowed(float value) const {
    const float near = _inWholeSteps ? std::round(value) : value;
    // Rounded first, so the ends win over whole steps: up to 3.2, a value of 3.6 becomes 4 and
    // then 3.2. A maximum below the minimum gives the minimum.
    return std::clamp(near, _minimum, std::max(_minimum, _maximum));
}
void Slider::SetValue(float value) {
    if (!std::isfinite(value))
        return;
    const float now = Allowed(value);
    if (std::exchange(_value, now) == now)
        return;
    Show();
    ValueChanged.Raise(now);
}
void Slider::SetRange(float minimum, float maximum, bool inWholeSteps) {
    _minimum = minimum;
    _maximum = maximum;
    _inWholeSteps = inWholeSteps;
    SetValue(_value);
    // SetValue shows nothing if the value stays, yet its share may differ: 5 is half of 0 to 10
    // but a quarter of 0 to 20.
    Show();
}

void Slider::OnCreated() {
    _value = Allowed(_value);
    Show();
}
void Slider::Show() {
    const float share = _maximum > _minimum ? (_value - _minimum) / (_maximum - _minimum) : 0.0f;
    if (_handle) {
        _handle->SetAnchorMin({share, _handle->AnchorMin().y});
        _handle->SetAnchorMax({share, _handle->AnchorMax().y});
    }
    if (_fill)
        _fill->SetAnchorMax({share, _fill->AnchorMax().y});
}

void Slider::Follow(const PointerEvent& event) {
    const RectTransform* const track = GetTransform().Rectangle();
    const Ref<Canvas> canvas = CanvasAbove(GetTransform());
    if (!track || !canvas || !canvas->ViewCamera())
        return;
    const Vec3 touched =
        GetTransform().ToLocal(canvas->ViewCamera()->ScreenToWorld(event.position.x, event.position.y, 1.0f));
    const auto [min, max] = track->OwnRect();
    // On a track from -100 to 100, a touch at 50 gives 0.75, or 7.5 in a range of 0 to 10.
    if (max.x > min.x)
        SetValue(std::lerp(_minimum, _maximum, Clamp01((touched.x - min.x) / (max.x - min.x))));
}

void Describe(TypeBuilder<Slider>& type) {
    type.Base<Component>()
        .Field<&Slider::ValueChanged>()
        .Field("minimum", &Slider::_minimum)
        .Field("maximum", &Slider::_maximum)
        .Field("inWholeSteps", &Slider::_inWholeSteps)
        .Field("value", &Slider::_value)
        .Field("handle", &Slider::_handle, MayBeNone())
        .Field("fill", &Slider::_fill, MayBeNone());
}
static const Described<Slider> slider;

}  // namespace Engine
