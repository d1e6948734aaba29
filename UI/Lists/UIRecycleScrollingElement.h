#pragma once

#include "Engine/Component.h"

namespace Engine {
class LayoutElement;
}

namespace QARVO::Dunrail {

/// What a list shows of an item. It comes out of a pool and serves one item after the other.
class UIRecycleScrollingElement : public Engine::Component {
public:
    virtual void InitializeElement() {}  // once, before it is filled for the first time
    virtual void CleanupElement() {}     // each time it leaves a slot

    bool IsInitialized = false;
    const Engine::Ref<Engine::LayoutElement>& LayoutElement() const { return _layoutElement; }

private:
    friend void Describe(Engine::TypeBuilder<UIRecycleScrollingElement>& type);
    Engine::Ref<Engine::LayoutElement> _layoutElement;  // set in content
};
void Describe(Engine::TypeBuilder<UIRecycleScrollingElement>& type);

/// Keeps an item's room in a list, whether or not its element is there.
class UIRecycleScrollingSlot final : public Engine::Component {
public:
    Engine::Ref<UIRecycleScrollingElement> ElementTemplate;  // for which it has its size
    Engine::Ref<UIRecycleScrollingElement> Element;          // none while it is out of sight
    bool IsFilled() const { return static_cast<bool>(Element); }
    const Engine::Ref<Engine::LayoutElement>& LayoutElement() const { return _layoutElement; }

private:
    friend void Describe(Engine::TypeBuilder<UIRecycleScrollingSlot>& type);
    Engine::Ref<Engine::LayoutElement> _layoutElement;  // set in content
};

}  // namespace QARVO::Dunrail
