#pragma once

#include "Engine/Component.h"
#include "Engine/Routine.h"
#include "UI/Lists/IRecycleScrollingProvider.h"

#include <functional>

namespace QARVO::Dunrail {

class ScrollListSnapping;

/// Shows many alike things as a grid: first those that there are, then empty cells, so that rows are whole.
class ScrollingGridController final : public Engine::Component, public IRecycleScrollingProvider {
public:
    using BuildElementCallback = std::function<void(UIRecycleScrollingElement& element, int index)>;

    void Setup(int numberOfElements, Engine::Ref<UIRecycleScrollingElement> contentTemplate,
               BuildElementCallback buildElementCallback);
    void RebuildGrid(int newNumberOfElements = -1);  // below 0: as many as before
    void CleanupSlots();
    void ScrollToSlot(int slotIndex);  // at the end of the frame, when all stand in their places

    int GetNumberOfChildren(UIRecycleScrolling& list) override;
    Engine::Transform* GetElementParent(UIRecycleScrolling& list, int index) override;
    Engine::Ref<UIRecycleScrollingElement> GetElementTemplate(UIRecycleScrolling& list, int index) override;
    void BuildElement(UIRecycleScrollingElement& element, int index) override;

private:
    friend void Describe(Engine::TypeBuilder<ScrollingGridController>& type);
    static Engine::Routine ScrollAtTheEndOfTheFrame(Engine::Ref<ScrollingGridController> self, int slotIndex);

    // Set in content.
    Engine::Ref<UIRecycleScrolling> _recycleScrolling;
    Engine::Ref<Engine::Transform> _elementsRoot;
    Engine::Ref<UIRecycleScrollingElement> _emptyCellTemplate;
    int _maxCellsPerRow = 5;
    int _minCellsPerRow = 0;
    int _minRows = 0;
    Engine::Ref<ScrollListSnapping> _scrollListSnapping;  // may be none

    int _numberOfElements = 0;
    Engine::Ref<UIRecycleScrollingElement> _contentTemplate;
    BuildElementCallback _buildElementCallback;
};

}  // namespace QARVO::Dunrail
