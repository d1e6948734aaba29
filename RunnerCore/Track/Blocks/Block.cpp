/*
 * Sets up a block with its collider, switches it on and off, and builds the walls at the edges of
 * the world. Size and config must be in place before Initialize, since the collider takes its
 * shape from them at that moment. Only walls made here move a revived runner sideways; other
 * blocks return the position unchanged.
 */
#include "RunnerCore/Track/Blocks/Block.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "RunnerCore/Track/Blocks/BlockAssetType.h"
#include "RunnerCore/Track/Blocks/BlockCollider.h"
#include "RunnerCore/Track/Chunks/Chunk.h"
#include "RunnerCore/Track/Chunks/WorldConstants.h"

namespace QARVO::Dunrail {

void Block::Initialize(Chunk& parent) {
    Parent = parent;
    Engine::CreateObject("Collider").AddComponent<BlockCollider>().Initialize(*this);
}

void Block::Spawn() { Object().SetActive(true); }
void Block::Despawn() { Object().SetActive(false); }

Engine::Vec3 Block::GetRevivePosition(Engine::Vec3 position) const {
    if (!_hasRevivePlacementOverride)
        return position;
    // The block's origin is at its low x side. From a right wall one cell to the left is free
    // track; from a left wall the whole width must be crossed, six cells for a wall made below.
    const float inward = _side == ChunkBoundarySlot::SideType::Right
                             ? -WorldConstants::CellWidth
                             : static_cast<float>(_size.x) * WorldConstants::CellWidth;
    return {GetTransform().Position().x + inward, position.y, position.z};
}

void Block::DrawPreview(const PreviewDrawProperties& properties) const {
    properties.DrawAssetVariant(_assetType, GetTransform(), _visualVariant);
}
Engine::Bounds Block::PreviewBounds() const {
    const Engine::Vec3 position = GetTransform().Position();
    return {position, position + WorldConstants::WorldFromCellPosition(_size)};
}

Block& Block::MakeInvisibleBoundaryCollider(Chunk& parent, Vector3i offset, int depth,
                                            ChunkBoundarySlot::SideType side) {
    Block& block = Engine::CreateObject("BoundaryBlock").AddComponent<Block>();
    // Has to come before Initialize, which builds the collider from it.
    block._size = {6, 30, depth};
    block.GetTransform().SetParent(&parent.GetTransform(), false);
    block.Initialize(parent);
    block._hasRevivePlacementOverride = true;
    // Either way the wall covers the lane of the offset and five beyond it: for offset 0, lanes -5
    // to 0 on the left and 0 to 5 on the right.
    const int firstLane = side == ChunkBoundarySlot::SideType::Left ? offset.x - 5 : offset.x;
    block.GetTransform().SetLocalPosition(
        WorldConstants::WorldFromCellPosition(Vector3i{firstLane, offset.y - 10, offset.z}));
    block._side = side;
    return block;
}

void Describe(Engine::TypeBuilder<Block>& type) {
    type.Base<Engine::Component>()
        .Field<&Block::_size>()
        .Field<&Block::_visualVariant>()
        .Field<&Block::_config>()
        .Field<&Block::_assetType>();
}
static const Engine::Described<Block> block;

}  // namespace QARVO::Dunrail
