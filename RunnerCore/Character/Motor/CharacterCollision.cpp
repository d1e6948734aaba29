/*
 * Sorts the contacts of one capsule move into an ImpactFrameState that the motor reads afterwards.
 * OnControllerContact judges each contact by its height and normal, then ReadSide or ReadFront
 * works out which part was hit and writes it down. Flags add up over a move, while details such as
 * the side's block come from the latest contact that set them. ClearImpactFrame therefore has to
 * run before each move.
 */
#include "RunnerCore/Character/Motor/CharacterCollision.h"

#include "Engine/Physics/CapsuleMover.h"
#include "Engine/Physics/Queries.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/Physics/Layers.h"
#include "RunnerCore/Character/Entities/EntityType.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Character/Motor/CharacterMotorConfig.h"
#include "RunnerCore/Track/Blocks/Block.h"
#include "RunnerCore/Track/Blocks/BlockCollider.h"

namespace QARVO::RunnerCore::Character {

using namespace Engine;
using Common::Layers;

namespace {

// The runner runs towards positive z, so a front faces him with a negative z. At -0.8 its normal
// may turn up to about 37 degrees away from straight back.
constexpr float FrontalImpactThreshold = -0.8f;  // of the normal's z
constexpr float SideImpactThreshold = 0.5f;      // of the normal's x
constexpr float ProbeLength = 2.0f;              // reaches out of the capsule

// The ray starts inside the runner and looks for the environment alone.
bool IsFree(Vec3 origin, Vec3 direction) {
    RayHit hit;
    return RayCast(origin, direction, ProbeLength, Layers::Environment.Mask(), Triggers::Default, {&hit, 1}) == 0;
}

}  // namespace

void CharacterCollision::ClearImpactFrame() {
    _impactFrameState = {};
    _hitsThisFrame.clear();
}

bool CharacterCollision::ColliderEnable() const { return _controller->DetectCollisions(); }
void CharacterCollision::SetColliderEnable(bool enable) {
    _controller->SetDetectCollisions(enable);
    // The layer changes together with the detection, so queries that choose by layer see the same
    // state as the mover.
    Object().SetLayer(enable ? Layers::Character.Value() : Layers::CharacterNoCollision.Value());
}

void CharacterCollision::OnControllerContact(const Contact& contact) {
    const Vec3 point = contact.point, normal = contact.normal;
    _hitsThisFrame.push_back({point, normal, contact.collider});
    _impactFrameState.ImpactVelocity = _motor->Velocity;

    const float bottom = GetTransform().Position().y + _controller->Center().y - _controller->Height() * 0.5f;
    // With a radius of 0.5, everything up to 0.45 above the capsule's lowest point counts as
    // ground.
    const bool isUnderFeet = point.y < bottom + 0.9f * _controller->Radius();
    const bool isSide = std::abs(normal.x) > SideImpactThreshold;
    const bool isFront = normal.z < FrontalImpactThreshold;
    // A ceiling, with its normal straight down, ends here: it is found in Hits but sets no flag.
    if (!isUnderFeet && !isSide && !isFront)
        return;

    Thing thing;
    const SceneObject& object = contact.collider.Object();
    if (const auto blockCollider = object.Find<Dunrail::BlockCollider>())
        thing.block = blockCollider->GetBlock();
    thing.entity = object.Find<Dunrail::IEntityProvider>();
    if (thing.entity)
        thing.entityType = thing.entity->GetEntityType();

    if (isUnderFeet) {
        _impactFrameState.Bottom = true;
        _impactFrameState.BottomBlock = thing.block;
        _impactFrameState.BottomEntityType = thing.entityType;
    }
    // Ground may have any shape, but sides and fronts are read from boxes alone, as their extents
    // are needed. One contact can be ground and side at once.
    const auto* box = dynamic_cast<const BoxCollider*>(&contact.collider);
    if (!box)
        return;
    // The side goes first, because a slanting normal such as (0.55, 0, -0.83) passes both
    // thresholds.
    if (isSide)
        ReadSide(contact, *box, thing);
    else if (isFront)
        ReadFront(contact, *box, thing);
}

void CharacterCollision::ReadSide(const Contact& contact, const BoxCollider& box, const Thing& thing) {
    // A normal towards positive x pushes him to the right, so the obstacle is on his left.
    ImpactFrameState& impact = _impactFrameState;
    (contact.normal.x > 0.0f ? impact.Left : impact.Right) = true;
    impact.SideBlock = thing.block;
    impact.SideEntity = thing.entity;
    impact.SideEntityType = thing.entityType;
    impact.SideCollider = contact.collider;
    const Bounds bounds = box.GetBounds();
    SetSideImpactDepth(contact.point.z, box.Size().z, bounds.min.z, bounds.max.z);

    // Onto a ramp he may step from its side.
    const float height = _controller->Height();
    const Vec3 feet = _motor->WorldPlacerPosition();
    if (thing.block && thing.block->ColliderType() == Dunrail::BlockColliderType::Ramp &&
        contact.point.y < feet.y + height * _config->LowerImpactHeightRatioThreshold &&
        IsFree(feet + Up * height, Engine::Right * (contact.normal.x < 0.0f ? -1.0f : 1.0f))) {
        impact.LowerSide = true;
        // Of several such contacts the highest stays. The motor lifts him to this height after the
        // move.
        impact.SideImpactY = std::max(contact.point.y, impact.SideImpactY);
    }
}

void CharacterCollision::ReadFront(const Contact& contact, const BoxCollider& box, const Thing& thing) {
    ImpactFrameState& impact = _impactFrameState;
    // The height of the box's corner at its local maximum. For a tilted box this may differ from
    // the top of its bounds.
    const float topY = box.GetTransform().ToWorld(box.Center() + box.Size() * 0.5f).y;
    const Bounds obstacle = box.GetBounds(), runner = _controller->GetBounds();
    // The middle of the stretch where both overlap in height. A runner from 0 to 2 and an obstacle
    // from 1.2 to 3 share 1.2 to 2, so the middle is 1.6 and the height 0.8.
    const float middle = (std::max(obstacle.min.y, runner.min.y) + std::min(obstacle.max.y, runner.max.y)) * 0.5f;
    const float height = (middle - runner.min.y) / (runner.max.y - runner.min.y);  // 0 at the feet, 1 at the head

    impact.FrontalCollider = contact.collider;
    impact.FrontalEntity = thing.entity;
    if (height > _config->UpperImpactMinHeight) {
        SetUpperFrontalImpact(thing.entityType, thing.entity);
        SetFrontalImpactOffset(contact.point.x, obstacle.min.x, obstacle.max.x);
        return;
    }
    const bool isLow = height < _config->LowerImpactMaxHeight;
    if (isLow)
        impact.LowerFrontalTargetRootY = topY;
    // With wall climbing on, a low hit skips the edge test and becomes a full frontal one. A hit
    // at body height may still count as a lower one if he can get over its top.
    if (!(isLow && _config->WallClimbEnabled) && CanGetOverEdge(topY)) {
        SetLowerFrontalImpact(thing.entityType, topY);
        return;
    }
    SetFrontalImpact(thing.entityType, thing.block, thing.entity);
    if (isLow || !thing.block || thing.block->Config())
        SetFrontalImpactOffset(contact.point.x, obstacle.min.x, obstacle.max.x);
}

/// Low enough, and room above.
bool CharacterCollision::CanGetOverEdge(float topY) const {
    const Vec3 position = GetTransform().Position();
    const float reach = _config->LowerImpactHeightRatioThreshold * _controller->Height();
    // With a ratio of 0.3 and a height of 2 he reaches 0.6 up. The top must not be higher than
    // that, and a ray 0.6 above the top must find nothing ahead.
    return position.y + reach >= topY && IsFree({position.x, topY + reach, position.z}, Engine::Forward);
}

void CharacterCollision::SetFrontalImpact(const Ref<Dunrail::EntityType>& entityType, const Ref<Dunrail::Block>& block,
                                          const Ref<Dunrail::IEntityProvider>& entity) {
    _impactFrameState.Frontal = true;
    _impactFrameState.FrontalEntity = entity;
    _impactFrameState.FrontalEntityType = entityType;
    _impactFrameState.FrontalBlock = block;
}
void CharacterCollision::SetLowerFrontalImpact(const Ref<Dunrail::EntityType>& entityType, float topY) {
    _impactFrameState.LowerFrontal = true;
    _impactFrameState.LowerFrontalTargetRootY = topY;
    _impactFrameState.LowerFrontalEntityType = entityType;
}
void CharacterCollision::SetUpperFrontalImpact(const Ref<Dunrail::EntityType>& entityType,
                                               const Ref<Dunrail::IEntityProvider>& entity) {
    _impactFrameState.UpperFrontal = true;
    _impactFrameState.FrontalEntity = entity;
    _impactFrameState.FrontalEntityType = entityType;
}
void CharacterCollision::SetFrontalImpactOffset(float hitX, float minX, float maxX) {
    // On an obstacle from -1 to 1 with a region of 0.3, a hit at -0.8 is the left corner and one
    // at 0.8 the right. A hit at 0.5 leaves the offset as it is. Where the regions overlap on a
    // narrow obstacle, the left one wins.
    const float width = _config->CornerImpactRegionWidth;
    if (hitX < minX + width)
        _impactFrameState.FrontalOffset = FrontalImpactOffset::LeftCorner;
    else if (hitX > maxX - width)
        _impactFrameState.FrontalOffset = FrontalImpactOffset::RightCorner;
}
void CharacterCollision::SetSideImpactDepth(float hitZ, float sizeZ, float minZ, float maxZ) {
    const float speed =
        InverseLerp(_config->InitialTargetSpeed, _config->FinalTargetSpeed, _motor->ForwardSpeedTarget());
    // The corner's depth goes from Min to Max as the target speed goes from its initial to its
    // final value. Half the box is the limit: for a box 1 long, a depth of 0.8 becomes 0.5, so the
    // front corner doesn't swallow the back one.
    const float depth =
        std::min(Lerp(_config->CornerImpactRegionDepthMin, _config->CornerImpactRegionDepthMax, speed), sizeZ * 0.5f);
    if (hitZ < minZ + depth)
        _impactFrameState.SideDepth = SideImpactDepth::FrontCorner;
    else if (hitZ > maxZ - depth)
        _impactFrameState.SideDepth = SideImpactDepth::BackCorner;
}

void Describe(TypeBuilder<CharacterCollision>& type) {
    type.Base<Component>()
        .Field<&CharacterCollision::_motor>()
        .Field<&CharacterCollision::_config>()
        .Field<&CharacterCollision::_controller>();
}
static const Described<CharacterCollision> characterCollision;

}  // namespace QARVO::RunnerCore::Character
