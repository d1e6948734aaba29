#pragma once

#include "Engine/Math.h"
#include "Engine/Ref.h"

namespace Engine {
class Camera;
class SceneObject;
class Transform;
}  // namespace Engine

namespace QARVO::Dunrail {

class Theme;
class ThemedAssetType;

/// Sketches the theme's models at places that nothing has dressed.
struct PreviewDrawProperties {
    Engine::Ref<Theme> CurrentTheme;
    Engine::Ref<Engine::Camera> Camera = {};  // the only one that sees them; none: all do

    // For one picture. False when the theme has no such model.
    bool DrawAsset(const Engine::Ref<ThemedAssetType>& kind, const Engine::Transform& parent) const {
        return DrawAssetVariant(kind, parent, 0);
    }
    bool DrawAssetVariant(const Engine::Ref<ThemedAssetType>& kind, const Engine::Transform& parent, int variant) const;
};

/// Implemented by parts of a chunk that can show how they will look.
struct IPreviewable {
    virtual ~IPreviewable() = default;
    virtual void DrawPreview(const PreviewDrawProperties& properties) const = 0;
    virtual Engine::Bounds PreviewBounds() const = 0;  // in the world
    virtual Engine::SceneObject& PreviewObject() const = 0;
};

}  // namespace QARVO::Dunrail
