#pragma once

#include "Engine/Curve.h"
#include "Engine/DataObject.h"
#include "Engine/Math.h"
#include "Presentation/Effects/AnimationCurveTweens.h"

namespace Engine {
class Sprite;
}

namespace QARVO::Dunrail {

/// All by which the world map is tuned. Angles are in degrees, times in seconds.
///
/// The last key of a curve tells how long its animation lasts.
class MapConfig final : public Engine::DataObject {
public:
    // The camera.
    float CameraStartingFOV = 55.0f;  // sees the whole globe
    float CameraWideFOV = 55.0f;      // the same, where height is all that limits it
    float CameraMinimumFOV = 20.0f;
    float CameraMaximumFOV = 80.0f;
    float CityListShownLensShiftX = 0.047f;  // makes room for the list at the left edge

    // World and city mode.
    bool StartInWorldMode = true;
    float WorldModeRotationLockAngle = 0.0f;  // how far the globe can be tilted
    float CityModeUnselectedButtonAlpha = 0.1f;
    float ZoomOutToWorldDuration = 0.3f;
    bool AllowAutoZoomingToCity = false;  // a city that is chosen comes to the middle

    // Fingers.
    float RotationSpeed = 1.0f;              // degrees for each inch of a finger's way
    bool LetZoomAffectRotationSpeed = true;  // nearer, it turns more slowly
    float LockHorizontalRotationAtAngle = 60.0f;
    float InteractableDragThreshold = 1.0f;  // pixels: what moves less is a tap
    float RotationDampeningFactor = 0.32f;   // the share of its swing that the globe loses in a 60th of a second
    float EditorZoomSpeed = 3.0f;            // degrees of view for each pixel
    float DeviceZoomSpeed = 0.3f;
    float ZoomSpeed() const { return DeviceZoomSpeed; }
    Engine::Curve CityListAndLensShiftAnimation;

    // Flights to a city: out, and in again.
    bool InstantAutoRotateOnScreenOpen = true;
    float MinimumMovementDuration = 0.3f;
    float MaximumMovementDuration = 1.3f;
    float AutoRotateAngleWeight = 1.5f;  // for half a turn
    Engine::Curve CameraMovementCurve;
    bool ZoomOnAutoRotateEnabled = true;
    float ZoomOutMinimumAngleTargetFOV = 40.0f;  // half way of a short flight
    float ZoomOutMaximumAngleTargetFOV = 70.0f;  // of one around half the world
    float ZoomInTargetFOV = 35.0f;

    // The card of a city.
    AnimationCurveSet PopupOpenAnimation;
    AnimationCurveSet PopupCloseAnimation;
    AnimationCurveSet ElementAppearAnimation;
    AnimationCurveSet ElementDisappearAnimation;

    // How a city is presented that has just been won.
    Engine::Curve FadeBackgroundInCurve;
    AnimationCurveSet CityIconScaleInAnimation;
    Engine::Curve GlowLifeTimeFadeCurve;
    Engine::Curve FadeInLableAndMultiplierCurve;
    AnimationCurveSet OkButtonScaleAnimation;
    Engine::Curve RevealWipeAnimation;
    Engine::Curve ShineAnimation;
    Engine::Curve CityIconFallCurve;  // how far down, in units of the canvas
    Engine::Curve FadeOutForegroundCanvasCurve;
    Engine::Curve FadeBackgroundOutCurve;
    float StarVFXStartTime = 2.0f;
    float StarVFXDuration = 3.5f;
    AnimationCurveSet PopMultiplierAnimation;
    float RefreshMultiplierValueTime = 0.3f;  // a share of that animation

    float MinimimLoadScreenShownTime = 0.5f;
    float GlobeRadius = 2.52f;  // at which cities stand
};

/// The colours in which the names of cities are written.
class CityButtonColorConfig final : public Engine::DataObject {
public:
    Engine::Color LockedTextColor;
    Engine::Color OwnedTextColor;
    Engine::Color FeaturedTextColor;
    Engine::Color CurrentSelectedTextColor;
};

/// A picture for a city. Nothing uses it yet: a MapCityIcon finds it by the city's id.
class CityIconConfiguration final : public Engine::DataObject {
public:
    Engine::Ref<Engine::Sprite> Icon;
};
void Describe(Engine::TypeBuilder<CityIconConfiguration>& type);

}  // namespace QARVO::Dunrail
