#include "Screens/WorldMap/MapConfig.h"

#include "Engine/Types.h"
#include "Engine/Ui/Sprite.h"

namespace QARVO::Dunrail {

void Describe(Engine::TypeBuilder<MapConfig>& type) {
    using Self = MapConfig;
    type.Base<Engine::DataObject>()
        .Field("CameraStartingFOV", &Self::CameraStartingFOV)
        .Field("CameraWideFOV", &Self::CameraWideFOV)
        .Field("CameraMinimumFOV", &Self::CameraMinimumFOV)
        .Field("CameraMaximumFOV", &Self::CameraMaximumFOV)
        .Field("CityListShownLensShiftX", &Self::CityListShownLensShiftX)
        .Field("StartInWorldMode", &Self::StartInWorldMode)
        .Field("WorldModeRotationLockAngle", &Self::WorldModeRotationLockAngle)
        .Field("CityModeUnselectedButtonAlpha", &Self::CityModeUnselectedButtonAlpha)
        .Field("ZoomOutToWorldDuration", &Self::ZoomOutToWorldDuration)
        .Field("AllowAutoZoomingToCity", &Self::AllowAutoZoomingToCity)
        .Field("RotationSpeed", &Self::RotationSpeed)
        .Field("LetZoomAffectRotationSpeed", &Self::LetZoomAffectRotationSpeed)
        .Field("LockHorizontalRotationAtAngle", &Self::LockHorizontalRotationAtAngle)
        .Field("InteractableDragThreshold", &Self::InteractableDragThreshold)
        .Field("RotationDampeningFactor", &Self::RotationDampeningFactor)
        .Field("EditorZoomSpeed", &Self::EditorZoomSpeed)
        .Field("DeviceZoomSpeed", &Self::DeviceZoomSpeed)
        .Field("CityListAndLensShiftAnimation", &Self::CityListAndLensShiftAnimation)
        .Field("InstantAutoRotateOnScreenOpen", &Self::InstantAutoRotateOnScreenOpen)
        .Field("MinimumMovementDuration", &Self::MinimumMovementDuration)
        .Field("MaximumMovementDuration", &Self::MaximumMovementDuration)
        .Field("AutoRotateAngleWeight", &Self::AutoRotateAngleWeight)
        .Field("CameraMovementCurve", &Self::CameraMovementCurve)
        .Field("ZoomOnAutoRotateEnabled", &Self::ZoomOnAutoRotateEnabled)
        .Field("ZoomOutMinimumAngleTargetFOV", &Self::ZoomOutMinimumAngleTargetFOV)
        .Field("ZoomOutMaximumAngleTargetFOV", &Self::ZoomOutMaximumAngleTargetFOV)
        .Field("ZoomInTargetFOV", &Self::ZoomInTargetFOV)
        .Field("PopupOpenAnimation", &Self::PopupOpenAnimation)
        .Field("PopupCloseAnimation", &Self::PopupCloseAnimation)
        .Field("ElementAppearAnimation", &Self::ElementAppearAnimation)
        .Field("ElementDisappearAnimation", &Self::ElementDisappearAnimation)
        .Field("FadeBackgroundInCurve", &Self::FadeBackgroundInCurve)
        .Field("CityIconScaleInAnimation", &Self::CityIconScaleInAnimation)
        .Field("GlowLifeTimeFadeCurve", &Self::GlowLifeTimeFadeCurve)
        .Field("FadeInLableAndMultiplierCurve", &Self::FadeInLableAndMultiplierCurve)
        .Field("OkButtonScaleAnimation", &Self::OkButtonScaleAnimation)
        .Field("RevealWipeAnimation", &Self::RevealWipeAnimation)
        .Field("ShineAnimation", &Self::ShineAnimation)
        .Field("CityIconFallCurve", &Self::CityIconFallCurve)
        .Field("FadeOutForegroundCanvasCurve", &Self::FadeOutForegroundCanvasCurve)
        .Field("FadeBackgroundOutCurve", &Self::FadeBackgroundOutCurve)
        .Field("StarVFXStartTime", &Self::StarVFXStartTime)
        .Field("StarVFXDuration", &Self::StarVFXDuration)
        .Field("PopMultiplierAnimation", &Self::PopMultiplierAnimation)
        .Field("RefreshMultiplierValueTime", &Self::RefreshMultiplierValueTime)
        .Field("MinimimLoadScreenShownTime", &Self::MinimimLoadScreenShownTime)
        .Field("GlobeRadius", &Self::GlobeRadius);
}
void Describe(Engine::TypeBuilder<CityButtonColorConfig>& type) {
    using Self = CityButtonColorConfig;
    type.Base<Engine::DataObject>()
        .Field("LockedTextColor", &Self::LockedTextColor)
        .Field("OwnedTextColor", &Self::OwnedTextColor)
        .Field("FeaturedTextColor", &Self::FeaturedTextColor)
        .Field("CurrentSelectedTextColor", &Self::CurrentSelectedTextColor);
}
void Describe(Engine::TypeBuilder<CityIconConfiguration>& type) {
    type.Base<Engine::DataObject>().Field("Icon", &CityIconConfiguration::Icon);
}
static const Engine::Described<MapConfig> mapConfigDescription;
static const Engine::Described<CityButtonColorConfig> cityButtonColorConfigDescription;
static const Engine::Described<CityIconConfiguration> cityIconConfigurationDescription;

}  // namespace QARVO::Dunrail
