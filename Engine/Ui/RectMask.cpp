/*
 * Works out which part of its rectangle a mask leaves visible, and has the canvas redrawn when
 * that or its being on changes.
 */
#include "Engine/Ui/RectMask.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Canvas.h"
#include "Engine/Ui/RectTransform.h"

namespace Engine {

void RectMask::SetPadding(Vec4 padding) {
    if (padding == _padding)
        return;
    _padding = padding;
    RedrawCanvasOf(GetTransform());
}
Rect RectMask::Inside() const {
    const RectTransform* const own = GetTransform().Rectangle();
    const Rect whole = own ? own->OwnRect() : Rect{};
    // From (-50, -20) to (50, 20), a padding of (5, 2, 10, 3) leaves (-45, -18) to (40, 17).
    return {whole.min + Vec2{_padding.x, _padding.y}, whole.max - Vec2{_padding.z, _padding.w}};
}
void RectMask::OnEnabled() { RedrawCanvasOf(GetTransform()); }
void RectMask::OnDisabled() { RedrawCanvasOf(GetTransform()); }

void Describe(TypeBuilder<RectMask>& type) { type.Base<Component>().Field("padding", &RectMask::_padding); }
static const Described<RectMask> rectMask;

}  // namespace Engine
