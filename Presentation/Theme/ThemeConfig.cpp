#include "Presentation/Theme/ThemeConfig.h"

#include "Engine/Audio/AudioClip.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Rendering.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Presentation/Theme/Background.h"
#include "Presentation/Theme/ShaderConstants.h"
#include "Presentation/Theme/Theme.h"
#include "Presentation/Theme/ThemeEffect.h"
#include "RunnerCore/Track/Dressing/BoundaryConfig.h"

namespace QARVO::Dunrail {

void ThemeConfig::ApplyRenderSettings() {
    Engine::GetRenderSettings() = {true, FogColor, FogStartDistance, FogEndDistance, Skybox};
    if (Lights)
        Lights->SetMainColor(TrainLight);
    float nearest = BackgroundLayers.empty() ? 0.0f : BackgroundLayers[0].Offset.z;
    for (const BackgroundLayer& layer : BackgroundLayers)
        nearest = std::min(nearest, layer.Offset.z);
    Engine::SetGlobalFloat(ShaderConstants::_BGDistanceFromPlayer, nearest + DistanceFromPlayer);
}

void Describe(Engine::TypeBuilder<BackgroundLayer>& type) {
    type.Field("Templates", &BackgroundLayer::Templates)
        .Field("Style", &BackgroundLayer::Style)
        .Field("Speed", &BackgroundLayer::Speed)
        .Field("Offset", &BackgroundLayer::Offset)
        .Field("Tint", &BackgroundLayer::Tint);
}
static void Describe(Engine::TypeBuilder<ThemeConfig>& type) {
    type.Base<Common::KeyDataAsset>()
        .Field("Theme", &ThemeConfig::Theme)
        .Field("Boundaries", &ThemeConfig::Boundaries)
        .Field("Enemies", &ThemeConfig::Enemies)
        .Field("BackgroundMusic", &ThemeConfig::BackgroundMusic)
        .Field("BackgroundMusicVolume", &ThemeConfig::BackgroundMusicVolume)
        .Field("BackgroundDrums", &ThemeConfig::BackgroundDrums)
        .Field("Lights", &ThemeConfig::Lights)
        .Field("TrainLight", &ThemeConfig::TrainLight)
        .Field("ThemeEffects", &ThemeConfig::ThemeEffects)
        .Field("RollDirtRockColor", &ThemeConfig::RollDirtRockColor)
        .Field("RollDirtDustColorMin", &ThemeConfig::RollDirtDustColorMin)
        .Field("RollDirtDustColorMax", &ThemeConfig::RollDirtDustColorMax)
        .Field("FogColor", &ThemeConfig::FogColor)
        .Field("FogStartDistance", &ThemeConfig::FogStartDistance)
        .Field("FogEndDistance", &ThemeConfig::FogEndDistance)
        .Field("CameraFar", &ThemeConfig::CameraFar)
        .Field("DistanceFromPlayer", &ThemeConfig::DistanceFromPlayer)
        .Field("Skybox", &ThemeConfig::Skybox)
        .Field("Limits", &ThemeConfig::Limits)
        .Field("BackgroundLayers", &ThemeConfig::BackgroundLayers);
}
static const Engine::Described<BackgroundLayer> backgroundLayer;
static const Engine::Described<ThemeConfig> themeConfig;

}  // namespace QARVO::Dunrail
