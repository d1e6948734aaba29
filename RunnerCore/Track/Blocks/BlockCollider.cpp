/*
 * Builds the solid shape of a block as a single box, upright for plain blocks and tilted for
 * ramps. Initialize attaches the object to its block at local zero, so bounds computed from a zero
 * origin are already local to the block. It must run before the edge height is asked for, as it
 * creates the box.
 */
#include "RunnerCore/Track/Blocks/BlockCollider.h"

#include "Engine/Physics/Collider.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/Physics/Layers.h"
#include "RunnerCore/Track/Blocks/Block.h"
#include "RunnerCore/Track/Chunks/WorldConstants.h"

namespace QARVO::Dunrail {

void BlockCollider::Initialize(Block& owner) {
    _block = owner;
    GetTransform().SetParent(&owner.GetTransform(), true);
    GetTransform().SetLocalPosition({});
    // A negative layer value falls back to layer 0.
    Object().SetLayer(std::max(Common::Layers::Environment.Value(), 0));

    switch (owner.ColliderType()) {
        case BlockColliderType::Box:
            return MakeBox(owner.GenerateThinCollider() ? ComputeThinBoxBounds({})
                                                        : ComputeBoxBounds({}, owner.CellSize()));
        case BlockColliderType::Ramp:
            return MakeRamp(true);
        case BlockColliderType::ReverseRamp:
            return MakeRamp(false);
    }
}

void BlockCollider::MakeBox(const Engine::Bounds& bounds) {
    auto& box = Object().AddComponent<Engine::BoxCollider>();
    box.SetCenter(bounds.Center());
    box.SetSize(bounds.Size());
    _boxCollider = box;
}

// The box hangs below the slope, so that the runner slides on its top face.
void BlockCollider::MakeRamp(bool rises) {
    const Engine::Vec3 size = WorldConstants::WorldFromCellPosition(_block->CellSize());
    // The box is as long as the slope, not the block: a height of 3 and a depth of 4 give a length
    // of 5 and an angle of about 36.9 degrees.
    const float length = std::sqrt(size.z * size.z + size.y * size.y);
    const float angle = std::atan(size.y / size.z) * Engine::ToDegrees;
    const float thickness = _block->GenerateThinCollider() ? KThinColliderHeight : size.y;
    MakeBox(Engine::Bounds::Around({(size.x - WorldConstants::CellWidth) / 2.0f, -thickness / 2.0f, length / 2.0f},
                                   {size.x, thickness, length}));

    Object().SetTag("Ramp");  // a runner who changes lanes on a ramp keeps to the ground
    GetTransform().SetLocalEulerAngles({rises ? -angle : angle, 0.0f, 0.0f});
    // A falling ramp pivots at its near end, so that end is lifted to full height and the far end
    // comes down to 0.
    if (!rises)
        GetTransform().SetLocalPosition({0.0f, size.y, 0.0f});
}

// Measures the far top corner. On a level box the whole top has this height; on a ramp it is the
// far end, high when rising and low when falling.
float BlockCollider::FrontalTopEdgeY() const {
    return GetTransform().ToWorld(_boxCollider->Center() + _boxCollider->Size() * 0.5f).y;
}

Engine::Bounds BlockCollider::ComputeBoxBounds(Engine::Vec3 plateauOrigin, Vector3i cellSpan) {
    return WorldConstants::GetBlockWorldBounds(plateauOrigin, cellSpan);
}

Engine::Bounds BlockCollider::ComputeThinBoxBounds(Engine::Vec3 plateauOrigin) const {
    Engine::Bounds bounds = ComputeBoxBounds(plateauOrigin, _block->CellSize());
    // The top stays and the bottom moves: a top at 20 gives a bottom at 6, whatever the block's
    // height.
    bounds.min.y = bounds.max.y - KThinColliderHeight;
    return bounds;
}

static void Describe(Engine::TypeBuilder<BlockCollider>& type) { type.Base<Engine::Component>(); }
static const Engine::Described<BlockCollider> collider;

}  // namespace QARVO::Dunrail
