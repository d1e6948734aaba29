#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Ui/PointerHandlers.h"

namespace Engine {
class Camera;
class Image;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

/// Points at one part of the screen, and tells whether the player tapped there or elsewhere. Nothing uses it yet.
class UIMask final : public Engine::Component, public Engine::PointerClickHandler {
public:
    Engine::Event<> OnClickedInsideMask;
    Engine::Event<> OnClickedOutsideMask;

    void SetActive(bool state);
    void SetSize(Engine::Vec2 size);
    void SetPosition(Engine::Vec3 position);  // in the world

    void OnPointerClick(const Engine::PointerEvent& event) override;

private:
    friend void Describe(Engine::TypeBuilder<UIMask>& type);

    // Set in content.
    Engine::Ref<Engine::Image> _mask;  // its rectangle is the part
    Engine::Ref<Engine::Camera> _camera;
    Engine::Ref<Engine::TextLabel> _label;  // may be none
    float _labelOffset = 300.0f;            // upwards from the middle
};

}  // namespace QARVO::Dunrail
