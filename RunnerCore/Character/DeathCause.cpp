/*
 * Turns the motor's collision data into the cause that the stumble rules and their listeners pass
 * around, and answers questions about it. FromCollisionEventData leaves WasStumbling and
 * DeathAnimation at their defaults; CharacterStumble fills them in later.
 */
#include "RunnerCore/Character/DeathCause.h"

#include "Engine/Platform/Format.h"
#include "Engine/Types.h"
#include "RunnerCore/Character/Entities/EntityType.h"
#include "RunnerCore/Track/Blocks/Block.h"

namespace QARVO::Dunrail {

DeathCause DeathCause::FromCollisionEventData(const CollisionEventData& data) {
    DeathCause cause;
    cause.HorizontalImpact = data.HorizontalImpact;
    cause.VerticalImpact = data.VerticalImpact;
    // A block goes before an entity: if both are given, the cause is a wall and its EntityType
    // stays empty. With neither, he hit the boundary.
    if (data.Block) {
        cause.Type = DeathCauseType::Wall;
        cause.Block = data.Block;
    } else if (data.EntityType) {
        cause.Type = DeathCauseType::Entity;
        cause.EntityType = data.EntityType;
    } else {
        cause.Type = DeathCauseType::Boundary;
    }
    return cause;
}

bool DeathCause::IsRunOverBy(const Engine::Ref<Dunrail::EntityType>& train) const {
    // A cause without an EntityType doesn't match even when no train type is set.
    return EntityType && AreSame(EntityType, train) && VerticalImpact != VerticalImpactType::Legs &&
           HorizontalImpact == HorizontalImpactType::Frontal;
}

std::string DeathCause::ToString() const {
    // For an entity the impacts are left out of the text.
    if (Type == DeathCauseType::Entity)
        return "[DeathCause: Entity (" + (EntityType ? EntityType->Name() : "NULL") + ")]";
    return Engine::Format("[DeathCause: {0} {1} {2} {3}]", Type, HorizontalImpact, VerticalImpact,
                          Block ? Block->Name() : "");
}

void Describe(Engine::TypeBuilder<DeathAnimationSet>& type) {
    type.Base<Engine::DataObject>().Field<&DeathAnimationSet::_trigger>().Field<&DeathAnimationSet::_catchupTime>();
}
static const Engine::Described<DeathAnimationSet> deathAnimationSet;

}  // namespace QARVO::Dunrail
