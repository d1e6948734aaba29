#include "UI/Lists/ScrollListFrozenElement.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/ScrollView.h"
#include "UI/Looks/UIExtensions.h"

namespace QARVO::Dunrail {

void ScrollListFrozenElement::OnReady() {
    _scrollRect->ValueChanged.Add({this, [this](Engine::Vec2) { Refresh(); }});
}
void ScrollListFrozenElement::Initialize(Engine::Ref<Engine::RectTransform> referenceElement) {
    _referenceElement = std::move(referenceElement);
    Refresh();
}
void ScrollListFrozenElement::Refresh() {
    if (!_referenceElement || !_frozenElement)
        return;
    UIExtensions::GetWorldRectNoAlloc(_scrollRect->View(), _fourCornersArray, _viewportWorldRect);
    UIExtensions::GetWorldRectNoAlloc(*_referenceElement, _fourCornersArray, _elementWorldRect);
    const bool isOneWay = _scrollRect->IsHorizontal() != _scrollRect->IsVertical();
    // A list that scrolls one way is judged along that way only; a row wider than a vertical list
    // would otherwise count as outside for good.
    const bool isInside = (IsInside(Engine::Axis::Vertical) || (isOneWay && _scrollRect->IsHorizontal())) &&
                          (IsInside(Engine::Axis::Horizontal) || (isOneWay && _scrollRect->IsVertical()));
    _frozenElement->SetActive(!isInside);
}
bool ScrollListFrozenElement::IsInside(Engine::Axis axis) const {
    const auto along = [axis](Engine::Vec2 v) { return axis == Engine::Axis::Horizontal ? v.x : v.y; };
    // A mode drops the test of the end it ignores. With a window from 0 to 400 and a row from -20
    // to 60, the minimum fails and the copy shows, except in FreezeAboveMaximum. A row flush with
    // a tested edge counts as outside.
    const bool isAboveMinimum =
        _mode == Mode::FreezeAboveMaximum || along(_elementWorldRect.min) > along(_viewportWorldRect.min);
    const bool isBelowMaximum =
        _mode == Mode::FreezeBelowMinimum || along(_elementWorldRect.max) < along(_viewportWorldRect.max);
    return isAboveMinimum && isBelowMaximum;
}

void Describe(Engine::TypeBuilder<ScrollListFrozenElement>& type) {
    type.Base<Engine::Component>()
        .Field<&ScrollListFrozenElement::_scrollRect>()
        .Field<&ScrollListFrozenElement::_frozenElement>(Engine::MayBeNone())
        .Field<&ScrollListFrozenElement::_mode>();
}
static const Engine::Described<ScrollListFrozenElement> described;

}  // namespace QARVO::Dunrail
