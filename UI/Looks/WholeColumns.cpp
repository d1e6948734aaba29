/*
 * Sets its width from the parent's, never from its own, so being called again after its own change
 * gives the same result.
 */
#include "UI/Looks/WholeColumns.h"

#include "Engine/Transform.h"
#include "Engine/Types.h"
#include "Engine/Ui/RectTransform.h"

#include <algorithm>
#include <cmath>

namespace QARVO::Dunrail {

void WholeColumns::OnEnabled() { OnRectChanged(); }
void WholeColumns::OnRectChanged() {
    const Engine::Transform& node = GetTransform();
    const float room = node.Parent()->Rectangle()->Size().x;
    const float step = _column + _gap;
    // A room of 2200 holds two columns, 2136 wide with three gaps. A room of 1000 still gets one,
    // 1080 wide.
    const float count = std::max(1.0f, std::floor((room - _gap) / step));
    node.Rectangle()->SetSize(Engine::Axis::Horizontal, count * step + _gap);
}

void Describe(Engine::TypeBuilder<WholeColumns>& type) {
    type.Base<Engine::Component>().Field<&WholeColumns::_column>().Field<&WholeColumns::_gap>();
}
static const Engine::Described<WholeColumns> wholeColumns;

}  // namespace QARVO::Dunrail
