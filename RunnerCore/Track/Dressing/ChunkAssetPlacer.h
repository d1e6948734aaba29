#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Presentation/Theme/Theme.h"
#include "RunnerCore/Track/Dressing/Preview.h"

class QarvoRandom;

namespace QARVO::Dunrail {

/// A place in a part of the track, or in a model, where the theme puts something of one kind.
class ChunkAssetPlacer final : public Engine::Component, public IPreviewable {
public:
    const Engine::Ref<ThemedAssetType>& AssetType() const { return _assetType; }
    int VisualVariant() const { return _visualVariant; }
    void SetVisualVariant(int variant) { _visualVariant = variant; }

    void AlertOnAssetSpawned() { OnAssetSpawned.Raise(); }
    Engine::Signal<> OnAssetSpawned;

    void DrawPreview(const PreviewDrawProperties& properties) const override {
        properties.DrawAsset(_assetType, GetTransform());
    }
    Engine::Bounds PreviewBounds() const override {
        return ThemedAssetType::GetDefaultWorldBounds(_assetType, GetTransform());
    }
    Engine::SceneObject& PreviewObject() const override { return Object(); }

private:
    friend void Describe(Engine::TypeBuilder<ChunkAssetPlacer>& type);

    // Set in content.
    Engine::Ref<ThemedAssetType> _assetType;
    int _visualVariant = -1;  // which of the theme's assets; -1, or one that there isn't: any
};

/// One of the theme's assets. Without a random source, the choice doesn't follow the track's seed.
struct ThemedAssetExtensions {
    static Engine::Ref<ThemedAsset> Variant(const Theme::Assets* assets, int variant, QarvoRandom* random);
};

}  // namespace QARVO::Dunrail
