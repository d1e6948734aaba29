#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Ui/Graphic.h"
#include "Engine/Ui/PointerHandlers.h"

#include <string>
#include <vector>

namespace Engine {
class Camera;
class RectTransform;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

class QARVOButton;

/// Draws nothing, and still takes touches in its whole rectangle. Nothing uses it yet: screens have a HitArea.
class HitBox final : public Engine::HitArea {};

/// Swallows presses that would reach what lies behind it. Nothing uses it yet.
class ClickCatcher final : public Engine::Component, public Engine::PointerDownHandler {
public:
    void OnPointerDown(const Engine::PointerEvent&) override {}
};

/// Hears clicks beside an area, whatever lies there: a tip that goes away at a tap next to it.
class DetectClickWidget final : public Engine::Component {
protected:
    void OnReady() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<DetectClickWidget>& type);
    bool IsOutside() const;

    // Set in content.
    Engine::Ref<Engine::Camera> _referenceCamera;  // none: the main one
    bool _useNegativeAreaCheck = false;            // else every click counts
    bool _getCameraFromCanvas = false;
    bool _activateOnTouchDown = false;
    Engine::Ref<Engine::RectTransform> _noClickArea;
    Engine::Event<> _onClick;

    bool _isClicking = false;
};

/// Tells which link of a text was clicked.
class RichTextClickLink final : public Engine::Component, public Engine::PointerClickHandler {
public:
    Engine::Signal<std::string, int> OnLinkClicked;  // its id and number
    void OnPointerClick(const Engine::PointerEvent& event) override;

private:
    friend void Describe(Engine::TypeBuilder<RichTextClickLink>& type);
    Engine::Ref<Engine::Camera> _camera;  // none: that of the canvas
    Engine::Ref<Engine::TextLabel> _textComponent;
};

/// Lets a key click the button on the same object, and shows which one where keys are at hand.
class KeyButton final : public Engine::Component {
public:
    bool ShowsEnter() const;  // and hears it

protected:
    void OnReady() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<KeyButton>& type);
    bool NamesEnter() const;
    bool CanBeClicked() const;
    void ShowCap() const;

    std::vector<std::string> _keys;  // set in content: "Enter", "P"

    Engine::Ref<QARVOButton> _button;
    Engine::Ref<Engine::SceneObject> _cap;  // its child "Key", if it has one
};

}  // namespace QARVO::Dunrail
