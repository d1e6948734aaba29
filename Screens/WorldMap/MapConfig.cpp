/*
 * Describes the map's three data objects to the engine, field by field. There is no logic here:
 * the fields and their defaults stand in the header, and the static objects at the end tie each
 * type to its description.
 */
#include "Screens/WorldMap/MapConfig.h"

#include "Engine/Types.h"
#include "Engine/Ui/Sprite.h"

namespace QARVO::Dunrail {

// A setting added to the header has to be added here as well to be described. ZoomSpeed is missing
// because it is a function that passes on DeviceZoomSpeed.
void Describe(Engine::TypeBuilder<MapConfig>& type) {
    using Self = MapConfig;
    // Some values depend on each other. CameraMinimumFOV must not exceed CameraMaximumFOV, nor
    // MinimumMovementDuration MaximumMovementDuration, for std::clamp needs its bounds in order.
    // The two rotation limits are used as -limit to limit and so can't be negative. Flights divide
    // by their duration, so MinimumMovementDuration and ZoomOutToWorldDuration have to be above 0.
    // CityListAndLensShiftAnimation may have no length; the lens then shifts at once.
    type.Base<Engine::DataObject>()
        .Field<&Self::CameraStartingFOV>()
        .Field<&Self::CameraWideFOV>()
        .Field<&Self::CameraMinimumFOV>()
        .Field<&Self::CameraMaximumFOV>()
        .Field<&Self::CityListShownLensShiftX>()
        .Field<&Self::StartInWorldMode>()
        .Field<&Self::WorldModeRotationLockAngle>()
        .Field<&Self::CityModeUnselectedButtonAlpha>()
        .Field<&Self::ZoomOutToWorldDuration>()
        .Field<&Self::AllowAutoZoomingToCity>()
        .Field<&Self::RotationSpeed>()
        .Field<&Self::LetZoomAffectRotationSpeed>()
        .Field<&Self::LockHorizontalRotationAtAngle>()
        .Field<&Self::InteractableDragThreshold>()
        .Field<&Self::RotationDampeningFactor>()
        .Field<&Self::EditorZoomSpeed>()
        .Field<&Self::DeviceZoomSpeed>()
        .Field<&Self::CityListAndLensShiftAnimation>()
        .Field<&Self::InstantAutoRotateOnScreenOpen>()
        .Field<&Self::MinimumMovementDuration>()
        .Field<&Self::MaximumMovementDuration>()
        .Field<&Self::AutoRotateAngleWeight>()
        .Field<&Self::CameraMovementCurve>()
        .Field<&Self::ZoomOnAutoRotateEnabled>()
        .Field<&Self::ZoomOutMinimumAngleTargetFOV>()
        .Field<&Self::ZoomOutMaximumAngleTargetFOV>()
        .Field<&Self::ZoomInTargetFOV>()
        .Field<&Self::PopupOpenAnimation>()
        .Field<&Self::PopupCloseAnimation>()
        .Field<&Self::ElementAppearAnimation>()
        .Field<&Self::ElementDisappearAnimation>()
        .Field<&Self::FadeBackgroundInCurve>()
        .Field<&Self::CityIconScaleInAnimation>()
        .Field<&Self::GlowLifeTimeFadeCurve>()
        .Field<&Self::FadeInLableAndMultiplierCurve>()
        .Field<&Self::OkButtonScaleAnimation>()
        .Field<&Self::RevealWipeAnimation>()
        .Field<&Self::ShineAnimation>()
        .Field<&Self::CityIconFallCurve>()
        .Field<&Self::FadeOutForegroundCanvasCurve>()
        .Field<&Self::FadeBackgroundOutCurve>()
        .Field<&Self::StarVFXStartTime>()
        .Field<&Self::StarVFXDuration>()
        .Field<&Self::PopMultiplierAnimation>()
        .Field<&Self::RefreshMultiplierValueTime>()
        .Field<&Self::MinimimLoadScreenShownTime>()
        .Field<&Self::GlobeRadius>();
}
// The members are public, so this overload needs no friend declaration, unlike those of the map's
// components.
void Describe(Engine::TypeBuilder<CityButtonColorConfig>& type) {
    using Self = CityButtonColorConfig;
    type.Base<Engine::DataObject>()
        .Field<&Self::LockedTextColor>()
        .Field<&Self::OwnedTextColor>()
        .Field<&Self::FeaturedTextColor>()
        .Field<&Self::CurrentSelectedTextColor>();
}
// This overload is declared in the header too, so other sources can call it.
void Describe(Engine::TypeBuilder<CityIconConfiguration>& type) {
    type.Base<Engine::DataObject>().Field<&CityIconConfiguration::Icon>();
}
static const Engine::Described<MapConfig> mapConfigDescription;
static const Engine::Described<CityButtonColorConfig> cityButtonColorConfigDescription;
static const Engine::Described<CityIconConfiguration> cityIconConfigurationDescription;

}  // namespace QARVO::Dunrail
