#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"
#include "Engine/Ui/PointerHandlers.h"
#include "UI/Controls/Glance.h"

namespace Engine {
class ScrollView;
}

namespace QARVO::Dunrail {

/// What all buttons have in common: they know whether a finger taps them, or only scrolls the list around them.
class Clickable : public Engine::Component,
                  public Engine::PointerDownHandler,
                  public Engine::PointerUpHandler,
                  public Engine::PointerEnterHandler,
                  public Engine::PointerExitHandler,
                  public Engine::BeginDragHandler,
                  public Engine::DragHandler,
                  public Engine::EndDragHandler {
public:
    /// Looked up among the parents when somebody first needs it, unless it was set.
    const Engine::Ref<Engine::ScrollView>& ParentScrollRect();
    void SetParentScrollRect(Engine::Ref<Engine::ScrollView> scrollRect);

    void OnPointerDown(const Engine::PointerEvent& event) override;
    void OnPointerUp(const Engine::PointerEvent& event) override;
    void OnPointerEnter(const Engine::PointerEvent& event) override;
    void OnPointerExit(const Engine::PointerEvent& event) override;
    void OnDrag(const Engine::PointerEvent& event) override;
    void OnBeginDrag(const Engine::PointerEvent& event) override;
    void OnEndDrag(const Engine::PointerEvent& event) override;

    void Click();                                   // by a finger that has let go, or a key
    void MeansSomethingElse() { _glance.Begin(); }  // from now on
    void CostsSomethingElse() { _glance.BeginAtPrice(); }

    virtual void Clicked() = 0;
    virtual void UpdateVisuals() = 0;

protected:
    void OnEnabled() override {
        MeansSomethingElse();
        UpdateVisuals();  // one that hid itself when it was clicked would still look pressed
    }
    void OnDisabled() override;

    bool IsPointerOnTop() const { return _isPointerOnTop; }
    bool IsPressed() const { return _isPressed; }
    bool InteractionChanged() const { return _interactionChanged; }

private:
    friend void Describe(Engine::TypeBuilder<Clickable>& type);
    float DragDistance();  // how far the list has moved since the press

    static constexpr float _interactionChangeThreshold = 50.0f;  // from there on it is no tap any more

    Engine::Ref<Engine::ScrollView> _parentScrollRect;  // content may set it

    bool _didCheckForParentScrollRect = false;
    bool _wasFound = false;  // among the parents: a pooled row may stand in another list the next time
    bool _pointerExited = false;
    bool _isPointerOnTop = false;
    bool _isPressed = false;
    bool _isDragging = false;
    bool _stopsList = false;  // this press
    bool _interactionChanged = false;
    Glance _glance;
    Engine::Vec3 _parentScrollRectContentStartPosition;
    Engine::Vec3 _parentScrollRectContentEndPosition;
};

}  // namespace QARVO::Dunrail
