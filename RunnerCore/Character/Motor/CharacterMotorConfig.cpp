/*
 * Lists the runner's tuning values for the engine's type description, each as a pointer to its
 * member, and ties the list to the type with one static object.
 */
#include "RunnerCore/Character/Motor/CharacterMotorConfig.h"

#include "Engine/Types.h"

namespace QARVO::RunnerCore::Character {

// The signature has to match the friend declaration in the class, or the private
// _endRollAutomatically could not be named here. A member added to the class stays out of this
// list until it gets a Field line of its own.
void Describe(Engine::TypeBuilder<CharacterMotorConfig>& type) {
    using C = CharacterMotorConfig;
    type.Base<Engine::DataObject>()
        .Field<&C::Gravity>()
        .Field<&C::StickToGround>()
        .Field<&C::SkipHolesLookaheadDistance>()
        .Field<&C::InitialTargetSpeed>()
        .Field<&C::FinalTargetSpeed>()
        .Field<&C::TargetSpeedAccelerationDuration>()
        .Field<&C::LaneChangeDuration>()
        .Field<&C::LaneChangeXCurve>()
        .Field<&C::JumpOnGroundedLaneChanges>()
        .Field<&C::MinimumTravelBeforeAllowingLaneChange>()
        .Field<&C::AllowLaneChangingTowardsBoundaries>()
        .Field<&C::JumpHeight>()
        .Field<&C::AirJumpHeight>()
        .Field<&C::GroundedTimeExtensionForForgivingJumps>()
        .Field<&C::JumpDiveVelocityY>()
        .Field<&C::RollDuration>()
        .Field<&C::_endRollAutomatically>()
        .Field<&C::ColliderHeight>()
        .Field<&C::LowerImpactMaxHeight>()
        .Field<&C::UpperImpactMinHeight>()
        .Field<&C::FrontalImpactKnocbackDuration>()
        .Field<&C::FrontalImpactKnocbackDistance>()
        .Field<&C::LowerImpactHeightRatioThreshold>()
        .Field<&C::CornerImpactRegionDepthMin>()
        .Field<&C::CornerImpactRegionDepthMax>()
        .Field<&C::CornerImpactRegionWidth>()
        .Field<&C::SurfaceMaxUpwardsSpeed>()
        .Field<&C::WallClimbEnabled>()
        .Field<&C::WallClimpMaxZenithAngle>()
        .Field<&C::SpeedBoostMaxSpeed>();
}
// Constructed during static initialisation, so nothing in this source has to call it.
static const Engine::Described<CharacterMotorConfig> characterMotorConfig;

}  // namespace QARVO::RunnerCore::Character
