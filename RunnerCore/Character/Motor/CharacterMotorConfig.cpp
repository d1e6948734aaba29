#include "RunnerCore/Character/Motor/CharacterMotorConfig.h"

#include "Engine/Types.h"

namespace QARVO::RunnerCore::Character {

void Describe(Engine::TypeBuilder<CharacterMotorConfig>& type) {
    using C = CharacterMotorConfig;
    type.Base<Engine::DataObject>()
        .Field("Gravity", &C::Gravity)
        .Field("StickToGround", &C::StickToGround)
        .Field("SkipHolesLookaheadDistance", &C::SkipHolesLookaheadDistance)
        .Field("InitialTargetSpeed", &C::InitialTargetSpeed)
        .Field("FinalTargetSpeed", &C::FinalTargetSpeed)
        .Field("TargetSpeedAccelerationDuration", &C::TargetSpeedAccelerationDuration)
        .Field("LaneChangeDuration", &C::LaneChangeDuration)
        .Field("LaneChangeXCurve", &C::LaneChangeXCurve)
        .Field("JumpOnGroundedLaneChanges", &C::JumpOnGroundedLaneChanges)
        .Field("MinimumTravelBeforeAllowingLaneChange", &C::MinimumTravelBeforeAllowingLaneChange)
        .Field("AllowLaneChangingTowardsBoundaries", &C::AllowLaneChangingTowardsBoundaries)
        .Field("JumpHeight", &C::JumpHeight)
        .Field("AirJumpHeight", &C::AirJumpHeight)
        .Field("GroundedTimeExtensionForForgivingJumps", &C::GroundedTimeExtensionForForgivingJumps)
        .Field("JumpDiveVelocityY", &C::JumpDiveVelocityY)
        .Field("RollDuration", &C::RollDuration)
        .Field("_endRollAutomatically", &C::_endRollAutomatically)
        .Field("ColliderHeight", &C::ColliderHeight)
        .Field("LowerImpactMaxHeight", &C::LowerImpactMaxHeight)
        .Field("UpperImpactMinHeight", &C::UpperImpactMinHeight)
        .Field("FrontalImpactKnocbackDuration", &C::FrontalImpactKnocbackDuration)
        .Field("FrontalImpactKnocbackDistance", &C::FrontalImpactKnocbackDistance)
        .Field("LowerImpactHeightRatioThreshold", &C::LowerImpactHeightRatioThreshold)
        .Field("CornerImpactRegionDepthMin", &C::CornerImpactRegionDepthMin)
        .Field("CornerImpactRegionDepthMax", &C::CornerImpactRegionDepthMax)
        .Field("CornerImpactRegionWidth", &C::CornerImpactRegionWidth)
        .Field("SurfaceMaxUpwardsSpeed", &C::SurfaceMaxUpwardsSpeed)
        .Field("WallClimbEnabled", &C::WallClimbEnabled)
        .Field("WallClimpMaxZenithAngle", &C::WallClimpMaxZenithAngle)
        .Field("SpeedBoostMaxSpeed", &C::SpeedBoostMaxSpeed);
}
static const Engine::Described<CharacterMotorConfig> characterMotorConfig;

}  // namespace QARVO::RunnerCore::Character
