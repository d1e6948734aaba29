/*
 * Feeds a recycling list with the cells of a grid and pads it with empty ones. Setup stores the
 * count, the template and the callback, then tells the list, which asks back through the provider
 * methods for count, parent and template. Indices below _numberOfElements are content and go to
 * the callback; those from there on are padding. Scrolling to a slot waits for the end of the
 * frame.
 */
#include "UI/Lists/ScrollingGridController.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "UI/Lists/ScrollListSnapping.h"
#include "UI/Lists/UIRecycleScrolling.h"
#include "UI/Lists/UIRecycleScrollingElement.h"

namespace QARVO::Dunrail {

void ScrollingGridController::Setup(int numberOfElements, Engine::Ref<UIRecycleScrollingElement> contentTemplate,
                                    BuildElementCallback buildElementCallback) {
    _numberOfElements = numberOfElements;
    _contentTemplate = std::move(contentTemplate);
    _buildElementCallback = std::move(buildElementCallback);
    // The fields above must be filled first: NotifyNewData asks for the number of children before
    // it returns.
    _recycleScrolling->SetProvider(*this);
    _recycleScrolling->NotifyNewData(true);
}
void ScrollingGridController::RebuildGrid(int newNumberOfElements) {
    if (newNumberOfElements >= 0)
        _numberOfElements = newNumberOfElements;
    // An unchanged cell count keeps the slots, another one makes them all anew.
    _recycleScrolling->NotifyNewData(true);
}
void ScrollingGridController::CleanupSlots() { _recycleScrolling->CleanupElements(false); }

void ScrollingGridController::ScrollToSlot(int slotIndex) {
    if (_scrollListSnapping)
        Start(*this, ScrollAtTheEndOfTheFrame(*this, slotIndex));
}
Engine::Routine ScrollingGridController::ScrollAtTheEndOfTheFrame(Engine::Ref<ScrollingGridController> self,
                                                                  int slotIndex) {
    co_await Engine::EndOfFrame();
    const auto& slots = self->_recycleScrolling->RecycleScrollingSlots();
    // Whoever looks for an entry that isn't there asks for slot -1.
    if (slotIndex >= 0 && slotIndex < std::ssize(slots))
        if (const auto& slot = slots[slotIndex])
            self->_scrollListSnapping->ScrollToElement(*slot->GetTransform().Rectangle());
}

// Fills the last row up to _minCellsPerRow and adds rows of that width until there are _minRows.
// With 7 elements, 5 cells per row both at most and at least, and _minRows 3: rows is 2, the
// missing row makes 12 cells, the last row then has 2 of 5, so 15 come out. A _minCellsPerRow of 0
// adds no empty cells.
int ScrollingGridController::GetNumberOfChildren(UIRecycleScrolling&) {
    // At least 1, since it divides below.
    const int perRow = std::max(_maxCellsPerRow, 1);
    const int rows = _numberOfElements / perRow + 1;
    int cells = _numberOfElements;
    if (_minRows > rows)
        cells += _minCellsPerRow * (_minRows - rows);
    const int inLastRow = cells % perRow;
    return inLastRow < _minCellsPerRow ? cells + _minCellsPerRow - inLastRow : cells;
}
Engine::Transform* ScrollingGridController::GetElementParent(UIRecycleScrolling&, int) { return _elementsRoot.Get(); }
Engine::Ref<UIRecycleScrollingElement> ScrollingGridController::GetElementTemplate(UIRecycleScrolling&, int index) {
    return index < _numberOfElements ? _contentTemplate : _emptyCellTemplate;
}
void ScrollingGridController::BuildElement(UIRecycleScrollingElement& element, int index) {
    // The callback never sees an index beyond the content.
    if (index >= _numberOfElements)
        return;
    element.GetTransform().SetLocalScale(Engine::One);
    if (_buildElementCallback)
        _buildElementCallback(element, index);
}

void Describe(Engine::TypeBuilder<ScrollingGridController>& type) {
    type.Base<Engine::Component>()
        .Field<&ScrollingGridController::_recycleScrolling>()
        .Field<&ScrollingGridController::_elementsRoot>()
        .Field<&ScrollingGridController::_emptyCellTemplate>()
        .Field<&ScrollingGridController::_maxCellsPerRow>()
        .Field<&ScrollingGridController::_minCellsPerRow>()
        .Field<&ScrollingGridController::_minRows>()
        .Field<&ScrollingGridController::_scrollListSnapping>(Engine::MayBeNone());
}
static const Engine::Described<ScrollingGridController> scrollingGridController;

}  // namespace QARVO::Dunrail
