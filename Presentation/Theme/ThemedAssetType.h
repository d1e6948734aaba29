#pragma once

#include "Engine/Math.h"
#include "Foundation/Math/Vector3i.h"
#include "Foundation/Systems/NamedDataAsset.h"

namespace Engine {
class Transform;
}

namespace QARVO::Dunrail {

/// A kind of thing in the world that every theme shows in its own way.
class ThemedAssetType : public Common::NamedDataAsset {
public:
    virtual Engine::Bounds GetBounds() const { return _bounds; }
    int PreloadAmount() const { return _preloadAmount; }  // copies to be made before a run

    /// Without a kind: a point.
    static Engine::Bounds GetDefaultWorldBounds(const Engine::Ref<ThemedAssetType>& kind,
                                                const Engine::Transform& parent);

private:
    friend void Describe(Engine::TypeBuilder<ThemedAssetType>& type);

    // Set in content.
    Engine::Bounds _bounds;
    int _preloadAmount = 10;
};

}  // namespace QARVO::Dunrail
