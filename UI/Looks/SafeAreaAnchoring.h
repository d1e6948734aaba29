#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"

namespace Engine {
class Canvas;
class RectTransform;
}  // namespace Engine

namespace QARVO::Dunrail {

enum class SafeAreaAnchoringType {
    None,
    Anchor,
    AnchorMirrored,  // the larger inset at both sides, so that the middle stays in the middle
};

/// Keeps its rectangle inside the part of the screen that no notch covers.
class SafeAreaAnchoring final : public Engine::Component {
public:
    void UpdateAnchoring();

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<SafeAreaAnchoring>& type);

    // Set in content.
    SafeAreaAnchoringType _verticalAnchoring = SafeAreaAnchoringType::None;
    SafeAreaAnchoringType _horizontalAnchoring = SafeAreaAnchoringType::None;

    Engine::Ref<Engine::RectTransform> _ownRect;
    Engine::Ref<Engine::Canvas> _parentCanvas;
    Engine::Rect _lastSafeAreaRect;
};

}  // namespace QARVO::Dunrail
