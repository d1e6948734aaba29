#pragma once

#include "Engine/Curve.h"
#include "Engine/DataObject.h"

namespace Engine {
template <class T>
class TypeBuilder;
}

namespace QARVO::RunnerCore::Character {

/// How the runner moves. Abilities override some of it for a while.
class CharacterMotorConfig final : public Engine::DataObject {
public:
    float Gravity = -40.0f;  // units/s²
    bool StickToGround = true;
    float SkipHolesLookaheadDistance = 4.0f;  // ground that far ahead carries him over a gap
    float InitialTargetSpeed = 25.0f;         // units/s
    float FinalTargetSpeed = 35.0f;
    float TargetSpeedAccelerationDuration = 60.0f;  // seconds from the initial to the final speed; 0: stays initial

    float LaneChangeDuration = 0.5f;  // seconds at the initial speed; shorter when he is faster
    Engine::Curve LaneChangeXCurve = Engine::Curve::Linear();
    bool JumpOnGroundedLaneChanges = true;
    float MinimumTravelBeforeAllowingLaneChange = 5.625f;  // units, before a lane change can be taken back
    bool AllowLaneChangingTowardsBoundaries = false;

    float JumpHeight = 3.0f;
    float AirJumpHeight = 3.0f;
    float GroundedTimeExtensionForForgivingJumps = 0.5f;  // seconds after an edge in which he can still jump

    float JumpDiveVelocityY = -50.0f;
    float RollDuration = 1.5f;
    bool EndRollAutomatically() const { return _endRollAutomatically; }

private:
    friend void Describe(Engine::TypeBuilder<CharacterMotorConfig>& type);
    bool _endRollAutomatically = false;  // else the roll's animation ends it

public:
    float ColliderHeight = 1.0f;         // the capsule's in content: the first roll writes it there
    float LowerImpactMaxHeight = 0.33f;  // fractions of his height: below, a frontal hit is a low one,
    float UpperImpactMinHeight = 0.66f;  // above, it is one to the head
    float FrontalImpactKnocbackDuration = 1.0f;
    float FrontalImpactKnocbackDistance = 33.75f;
    float LowerImpactHeightRatioThreshold = 0.8f;  // of his height: he steps onto what is lower
    float CornerImpactRegionDepthMin = 8.0f;       // how much of an obstacle's side is its corner, when slow
    float CornerImpactRegionDepthMax = 15.0f;      // and when fast
    float CornerImpactRegionWidth = 5.66f;         // and how much of its front
    float SurfaceMaxUpwardsSpeed = 75.0f;

    bool WallClimbEnabled = false;
    float WallClimpMaxZenithAngle = 115.0f;  // degrees from straight up

    float SpeedBoostMaxSpeed = 40.0f;
};

}  // namespace QARVO::RunnerCore::Character
