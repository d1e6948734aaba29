#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "RunnerCore/Track/Blocks/BlockConfig.h"
#include "RunnerCore/Track/Chunks/ChunkBoundarySlot.h"
#include "RunnerCore/Track/Chunks/Mirrorable.h"
#include "RunnerCore/Track/Dressing/Preview.h"

namespace QARVO::Dunrail {

class BlockAssetType;
class Chunk;

/// A box of whole cells on which the runner runs, or into which he runs. It makes its own collider, and the
/// theme gives it a model.
class Block final : public Engine::Component, public ICellMirrorable, public IMirrorableCallback, public IPreviewable {
public:
    void Initialize(Chunk& parent);  // once, by the chunk that it belongs to
    void Spawn();
    void Despawn();

    Vector3i CellSize() const { return _size; }
    int VisualVariant() const { return _visualVariant; }
    const Engine::Ref<BlockConfig>& Config() const { return _config; }
    void SetConfig(const Engine::Ref<BlockConfig>& config) { _config = config; }
    const Engine::Ref<BlockAssetType>& AssetType() const { return _assetType; }

    // A block without a config is a plain box.
    BlockColliderType ColliderType() const { return _config ? _config->ColliderType : BlockColliderType::Box; }
    bool GenerateThinCollider() const { return _config && _config->GenerateThinCollider; }
    bool UseBlockModel() const { return _config && _config->UseBlockModel; }
    bool IsClimbable() const { return _config && _config->IsClimbable; }

    int MirrorCellWidth() const override { return _size.x; }
    void MirrorCallback() override { _side = ChunkBoundarySlot::Opposite(_side); }

    void DrawPreview(const PreviewDrawProperties& properties) const override;
    Engine::Bounds PreviewBounds() const override;
    Engine::SceneObject& PreviewObject() const override { return Object(); }

    /// Where a runner who died on this block comes back: beside it, when it is the wall of the world.
    Engine::Vec3 GetRevivePosition(Engine::Vec3 position) const;

    /// The wall behind a boundary slot: six lanes wide, and higher than anybody jumps.
    static Block& MakeInvisibleBoundaryCollider(Chunk& parent, Vector3i offset, int depth,
                                                ChunkBoundarySlot::SideType side);

    Engine::Ref<Chunk> Parent;

private:
    friend void Describe(Engine::TypeBuilder<Block>& type);

    // Set in content.
    Vector3i _size;          // lanes, storeys, rows
    int _visualVariant = 0;  // which of the theme's models; negative: any
    Engine::Ref<BlockConfig> _config;
    Engine::Ref<BlockAssetType> _assetType;

    bool _hasRevivePlacementOverride = false;
    ChunkBoundarySlot::SideType _side = ChunkBoundarySlot::SideType::Left;
};

using BlockEvent = Engine::Event<Engine::Ref<Block>>;

}  // namespace QARVO::Dunrail
