/*
 * Links a scrolling grid of cards to the details of the selected one. BuildGrid fills cells as the
 * grid asks for them, and HandleTap moves the selection or, on a second tap, takes the item if it
 * is owned. The selected cell is shared state that Forget and OnDisabled clear.
 */
#include "Screens/Collection/SkinnableItemPanel.h"

#include "Engine/Rendering/Camera.h"
#include "Engine/Types.h"
#include "Meta/Collection/SkinnableItem.h"
#include "Screens/Collection/SkinnableItemDetailsWidget.h"
#include "Screens/Collection/SkinnableItemGridCell.h"
#include "Screens/Collection/TabNews.h"
#include "UI/Lists/ScrollingGridController.h"
#include "UI/Readouts/Breadcrumbs.h"

namespace QARVO::Dunrail {

void SkinnableItemPanel::FindParent() {
    _parentSlice = Object().Find<Slice>(Engine::Scope::Parents);
    // Clearing first keeps a repeated call from listening twice; a derived panel adds its own
    // subscriptions afterwards.
    _subscriptions.clear();
    if (_parentSlice)
        _subscriptions.push_back(_parentSlice->OnPrepareHide.Subscribe({this, [this] { _parentHiding = true; }}));
}
void SkinnableItemPanel::OnDisabled() {
    _subscriptions.clear();
    _selectedCell = {};
    Details().SetVisible(false);
    // When the parent slice has announced its hiding, the slots are left as they are.
    if (!_parentHiding)
        _gridController->CleanupSlots();
}

void SkinnableItemPanel::BuildGrid(int count) {
    _gridController->Setup(count, _cell, [this](UIRecycleScrollingElement& element, int index) {
        auto& cell = dynamic_cast<SkinnableItemGridCell&>(element);
        // The render elements go in before BuildCell, and BuildCell must leave an item in the
        // cell, since its ID names the object.
        cell.SetRenderElements(_gridCamera, _grid3DElementsRoot);
        BuildCell(cell, index);
        cell.Object().SetName(cell.Item()->ID());
    });
}
void SkinnableItemPanel::SelectCell(SkinnableItemGridCell& cell) {
    _selectedCell = cell;
    cell.SetHighlighted(true);
    cell.NotificationNode()->ClearNotification();
}
void SkinnableItemPanel::HandleTap(SkinnableItemGridCell& cell) {
    if (_selectedCell == Engine::Ref(cell)) {
        if (cell.Item()->IsOwned())
            TakeItemOf(cell);
        return;
    }
    if (_selectedCell)
        _selectedCell->SetHighlighted(false);
    SelectCell(cell);
    ShowDetailsOf(cell);
    // SelectCell has just cleared this card's news, so the tab's badge has to look again.
    LookForNews(Badge());
}
void SkinnableItemPanel::Forget(const SkinnableItemGridCell& cell) {
    if (_selectedCell.Get() == &cell)
        _selectedCell = {};
}

void Describe(Engine::TypeBuilder<SkinnableItemPanel>& type) {
    using Self = SkinnableItemPanel;
    type.Base<TabbedPanel>()
        .Field<&Self::_gridController>()
        .Field<&Self::_cell>()
        .Field<&Self::_gridCamera>()
        .Field<&Self::_grid3DElementsRoot>();
}
static const Engine::Described<SkinnableItemPanel> skinnableItemPanel;

}  // namespace QARVO::Dunrail
