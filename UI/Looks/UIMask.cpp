/*
 * Moves and sizes a marked rectangle, with an optional label above it, and sorts clicks by whether
 * they hit that rectangle. The mask's rectangle serves both for the display and for the test, so a
 * click is judged by the latest size and position.
 */
#include "UI/Looks/UIMask.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/TextLabel.h"

namespace QARVO::Dunrail {

void UIMask::SetActive(bool state) { Object().SetActive(state); }
void UIMask::SetSize(Engine::Vec2 size) {
    Engine::RectTransform& hole = *_mask->GetTransform().Rectangle();
    hole.SetSize(Engine::Axis::Horizontal, size.x);
    hole.SetSize(Engine::Axis::Vertical, size.y);
}
void UIMask::SetPosition(Engine::Vec3 position) {
    _mask->GetTransform().SetPosition(position);
    if (!_label)
        return;
    Engine::Transform& label = _label->GetTransform();
    // The label goes to the mask's place in the world first. The offset is then added in local
    // units, so it scales with the label's parent.
    label.SetPosition(position);
    label.SetLocalPosition(label.LocalPosition() + Engine::Vec3{0.0f, _labelOffset, 0.0f});
}
// Raises exactly one of the two events per click.
void UIMask::OnPointerClick(const Engine::PointerEvent& event) {
    const bool isInside = _mask->GetTransform().Rectangle()->ContainsScreenPoint(event.position, *_camera);
    (isInside ? OnClickedInsideMask : OnClickedOutsideMask).Raise();
}

void Describe(Engine::TypeBuilder<UIMask>& type) {
    type.Base<Engine::Component>()
        .Field<&UIMask::OnClickedInsideMask>()
        .Field<&UIMask::OnClickedOutsideMask>()
        .Field<&UIMask::_mask>()
        .Field<&UIMask::_camera>()
        .Field<&UIMask::_label>(Engine::MayBeNone())
        .Field<&UIMask::_labelOffset>();
}
static const Engine::Described<UIMask> uIMask;

}  // namespace QARVO::Dunrail
