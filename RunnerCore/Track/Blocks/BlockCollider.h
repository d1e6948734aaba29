#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"
#include "Foundation/Math/Vector3i.h"

namespace Engine {
class BoxCollider;
}

namespace QARVO::Dunrail {

class Block;

/// The solid part of a block, on an object of its own below the block's: a ramp is turned, its block isn't.
class BlockCollider final : public Engine::Component {
public:
    static constexpr float KThinColliderHeight = 14.0f;

    void Initialize(Block& owner);
    const Engine::Ref<Block>& GetBlock() const { return _block; }

    /// The height of the edge that a runner meets first when he comes to a box.
    float FrontalTopEdgeY() const;
    float DistanceToTopEdge(float worldY) const { return FrontalTopEdgeY() - worldY; }

    static Engine::Bounds ComputeBoxBounds(Engine::Vec3 plateauOrigin, Vector3i cellSpan);
    Engine::Bounds ComputeThinBoxBounds(Engine::Vec3 plateauOrigin) const;

private:
    void MakeBox(const Engine::Bounds& bounds);
    void MakeRamp(bool rises);

    Engine::Ref<Engine::BoxCollider> _boxCollider;
    Engine::Ref<Block> _block;
};

}  // namespace QARVO::Dunrail
