#pragma once

#include "Engine/Ref.h"

namespace Engine {
class Transform;
}

namespace QARVO::Dunrail {

class UIRecycleScrolling;
class UIRecycleScrollingElement;

/// What a list asks of its owner.
struct IRecycleScrollingProvider {
    virtual int GetNumberOfChildren(UIRecycleScrolling& list) = 0;
    /// Under which an item's slot is placed, mostly the scroll view's content. Without one it gets no slot.
    virtual Engine::Transform* GetElementParent(UIRecycleScrolling& list, int index) = 0;
    /// Without a template an item gets no slot, or stays empty.
    virtual Engine::Ref<UIRecycleScrollingElement> GetElementTemplate(UIRecycleScrolling& list, int index) = 0;
    /// Fills an element for an item: each time that it is put into a slot, and when the data has changed.
    virtual void BuildElement(UIRecycleScrollingElement& element, int index) = 0;

protected:
    ~IRecycleScrollingProvider() = default;
};

}  // namespace QARVO::Dunrail
