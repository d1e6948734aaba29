#pragma once

#include "UI/Navigation/TabbedSlice.h"

namespace QARVO::Dunrail {

class ScrollingGridController;
class SkinnableItemDetailsWidget;
class SkinnableItemGridCell;
class UIRecycleScrollingElement;

/// A list of runners or boards, and one of them large. A first tap on a card shows one, a second takes it for the next
/// run.
class SkinnableItemPanel : public TabbedPanel {
protected:
    void OnDisabled() override;

    virtual SkinnableItemDetailsWidget& Details() const = 0;
    virtual void BuildCell(SkinnableItemGridCell& cell, int index) = 0;
    virtual void ShowDetailsOf(const SkinnableItemGridCell& cell) = 0;
    virtual void TakeItemOf(const SkinnableItemGridCell& cell) = 0;  // he owns it

    void FindParent();  // and hear when it hides; the other subscriptions end
    template <class State>
    std::shared_ptr<State> TakeRequest() {  // what the view was opened for: none when that has been shown
        const auto& context = _parentSlice ? _parentSlice->NavigationContext() : nullptr;
        auto request = context ? context->TryGet<State>() : nullptr;
        return std::exchange(_shownRequest, request) == request ? nullptr : request;
    }
    void BuildGrid(int count);
    void SelectCell(SkinnableItemGridCell& cell);
    void HandleTap(SkinnableItemGridCell& cell);
    void Forget(const SkinnableItemGridCell& cell);

    const Engine::Ref<ScrollingGridController>& Grid() const { return _gridController; }
    const Engine::Ref<SkinnableItemGridCell>& SelectedCell() const { return _selectedCell; }

    Engine::Ref<Slice> _parentSlice;
    std::vector<Engine::Subscription> _subscriptions;  // while it is on

private:
    friend void Describe(Engine::TypeBuilder<SkinnableItemPanel>& type);

    // Set in content.
    Engine::Ref<ScrollingGridController> _gridController;
    Engine::Ref<UIRecycleScrollingElement> _cell;
    Engine::Ref<Engine::Camera> _gridCamera;
    Engine::Ref<Engine::Transform> _grid3DElementsRoot;

    Engine::Ref<SkinnableItemGridCell> _selectedCell;
    std::shared_ptr<StateInfo> _shownRequest;
    bool _parentHiding = false;
};
void Describe(Engine::TypeBuilder<SkinnableItemPanel>& type);

}  // namespace QARVO::Dunrail
