/*
 * Declares a list that is rolled like a wheel and the entries it consists of. The selector is its
 * list's provider and holds the selection, the drag state and the snap tween; an entry keeps a
 * reference to its selector and a callback that selects its own index. Drags that begin on an
 * entry are handed on through ScrollRect, and the selector learns of them from that entry. Setup
 * has to run before anything is selected.
 */
#pragma once

#include "Engine/Event.h"
#include "Engine/Task.h"
#include "Engine/Tween.h"
#include "Engine/Ui/PointerHandlers.h"
#include "UI/Lists/IRecycleScrollingProvider.h"
#include "UI/Lists/UIRecycleScrollingElement.h"

#include <functional>
#include <optional>
#include <string>

namespace Engine {
class Animator;
class RectTransform;
class ScrollView;
}  // namespace Engine

namespace QARVO::Dunrail {

/// Lets the player roll a list until what he wants stands in a frame. When it comes to rest, the nearest
/// entry snaps there.
class ScrollingSelector final : public Engine::Component, public IRecycleScrollingProvider {
public:
    using BuildElementCallback = std::function<void(UIRecycleScrollingElement& element, int index)>;
    // Milliseconds between handing out the new data and placing the first entry.
    static constexpr int DelayForScrollSetupMS = 200;

    /// Done when the first entry stands in the frame.
    Engine::Task<void> Setup(int numberOfElements, BuildElementCallback buildElementCallback, int firstSelectedIndex);

    int SelectedElementIndex() const { return _selectedElementIndex; }  // -1: none
    // Only records and reports the index, without moving the list or checking the range.
    void SetSelectedElementIndex(int index);
    // Rolls there over _snapTime, starting with the next late update.
    void SnapToElement(int index);
    // Jumps there and fills the slots that come into view before it returns.
    void SnapToElementImmediate(int index);
    void SelectPrevious();
    void SelectNext();

    void OnBeginDrag();
    void OnEndDrag();
    // Also makes room for a new snap, as a kept tween blocks it.
    void KillCurrentSnap();
    const Engine::Ref<Engine::ScrollView>& ScrollRect() const { return _scrollRect; }

    int GetNumberOfChildren(UIRecycleScrolling& list) override;
    Engine::Transform* GetElementParent(UIRecycleScrolling& list, int index) override;
    Engine::Ref<UIRecycleScrollingElement> GetElementTemplate(UIRecycleScrolling& list, int index) override;
    void BuildElement(UIRecycleScrollingElement& element, int index) override;

protected:
    void OnCreated() override;
    void OnLateUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<ScrollingSelector>& type);
    // Gives -1 if the content has no active slot.
    int FindNearestToFrame() const;
    // As a normalized position: 1 is the first entry, 0 the last.
    float PositionOf(int index) const;
    void RefreshElementAnimations();

    // Set in content.
    Engine::Ref<Engine::ScrollView> _scrollRect;
    Engine::Ref<UIRecycleScrolling> _recycleScrolling;
    Engine::Ref<Engine::Transform> _elementsRoot;
    Engine::Ref<UIRecycleScrollingElement> _entryTemplate;
    Engine::Ref<Engine::RectTransform> _selectedElementFrame;  // as high as an entry
    float _snapVelocityThreshold = 0.1f;                       // units per second
    float _snapTime = 0.2f;                                    // seconds
    Engine::Event<int> _selectedIndexChanged;
    // Raised after _selectedIndexChanged, and only once Setup is done; later selections made by
    // code count as the player's as well.
    Engine::Event<int> _selectedIndexChangedByUser;

    BuildElementCallback _buildElementCallback;
    int _numberOfElements = 0;
    // Set by a drag, until the list has come to rest and the nearest entry is selected.
    bool _isDirty = false;
    bool _isDragging = false;
    // Set while the list belongs at the selected entry; a drag clears it.
    bool _isSnapping = false;
    std::optional<Engine::Tween> _snapTween;  // stays after its end, so that each selection snaps once
    // Height of the frame, taken in Setup.
    float _elementHeight = 0.0f;
    int _selectedElementIndex = -1;
    bool _setupCompleted = false;
};

/// An entry of such a list: a tap on it rolls it into the frame.
class ScrollingSelectorElement : public UIRecycleScrollingElement,
                                 public Engine::PointerEnterHandler,
                                 public Engine::PointerExitHandler,
                                 public Engine::PointerDownHandler,
                                 public Engine::PointerUpHandler,
                                 public Engine::BeginDragHandler,
                                 public Engine::DragHandler,
                                 public Engine::EndDragHandler {
public:
    void Initialize(Engine::Ref<ScrollingSelector> owner, std::function<void()> selectedCallback);
    void Select();
    // Goes to the animator as its blend parameter, unscaled.
    void SetDistanceFromCenter(float distance);

    void OnPointerEnter(const Engine::PointerEvent& event) override;
    void OnPointerExit(const Engine::PointerEvent& event) override;
    void OnPointerDown(const Engine::PointerEvent& event) override;
    void OnPointerUp(const Engine::PointerEvent& event) override;
    void OnBeginDrag(const Engine::PointerEvent& event) override;
    void OnDrag(const Engine::PointerEvent& event) override;
    void OnEndDrag(const Engine::PointerEvent& event) override;

private:
    friend void Describe(Engine::TypeBuilder<ScrollingSelectorElement>& type);
    // Farther than this between down and up is no tap.
    static constexpr float _interactionChangeThreshold = 50.0f;  // pixels

    // Set in content.
    Engine::Ref<Engine::Animator> _animator;  // may be none
    std::string _animationBlendParameter = "Blend";

    bool _isPointerOnTop = false;
    bool _isPressed = false;
    std::function<void()> _selectedCallback;
    // Empty until Initialize; drags are ignored as long as it is.
    Engine::Ref<ScrollingSelector> _owner;
    Engine::Vec2 _dragStartPosition;
};

}  // namespace QARVO::Dunrail
