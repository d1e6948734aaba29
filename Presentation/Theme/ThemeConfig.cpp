/*
 * Carries a theme's look over into the render state that the whole scene shares, and names the
 * fields that content can set on a theme and on its backdrop layers. ApplyRenderSettings reads the
 * fields at the moment of the call and keeps nothing, so a field changed later shows only after
 * another call.
 */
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
    // The values go by position, so their order has to follow that of the settings.
    Engine::GetRenderSettings() = {true, FogColor, FogStartDistance, FogEndDistance, Skybox};
    // A theme may have no lamp material. The colour goes into the material itself, not into a
    // copy.
    if (Lights)
        Lights->SetMainColor(TrainLight);
    // Starts from the first layer and not from zero: with layers at 50 and 80 a zero would win,
    // though no layer is there. Without layers it stays zero, and DistanceFromPlayer alone counts.
    float nearest = BackgroundLayers.empty() ? 0.0f : BackgroundLayers[0].Offset.z;
    for (const BackgroundLayer& layer : BackgroundLayers)
        nearest = std::min(nearest, layer.Offset.z);
    // Layers at 200, -50 and 100 with a DistanceFromPlayer of 1000 give 950.
    Engine::SetGlobalFloat(ShaderConstants::_BGDistanceFromPlayer, nearest + DistanceFromPlayer);
}

void Describe(Engine::TypeBuilder<BackgroundLayer>& type) {
    type.Field<&BackgroundLayer::Templates>()
        .Field<&BackgroundLayer::Style>()
        .Field<&BackgroundLayer::Speed>()
        .Field<&BackgroundLayer::Offset>()
        .Field<&BackgroundLayer::Tint>();
}
static void Describe(Engine::TypeBuilder<ThemeConfig>& type) {
    type.Base<Common::KeyDataAsset>()
        .Field<&ThemeConfig::Theme>()
        .Field<&ThemeConfig::Boundaries>()
        .Field<&ThemeConfig::Enemies>()
        .Field<&ThemeConfig::BackgroundMusic>()
        .Field<&ThemeConfig::BackgroundMusicVolume>()
        .Field<&ThemeConfig::BackgroundDrums>()
        .Field<&ThemeConfig::Lights>()
        .Field<&ThemeConfig::TrainLight>()
        .Field<&ThemeConfig::ThemeEffects>()
        .Field<&ThemeConfig::RollDirtRockColor>()
        .Field<&ThemeConfig::RollDirtDustColorMin>()
        .Field<&ThemeConfig::RollDirtDustColorMax>()
        .Field<&ThemeConfig::FogColor>()
        .Field<&ThemeConfig::FogStartDistance>()
        .Field<&ThemeConfig::FogEndDistance>()
        .Field<&ThemeConfig::CameraFar>()
        .Field<&ThemeConfig::DistanceFromPlayer>()
        .Field<&ThemeConfig::Skybox>()
        .Field<&ThemeConfig::Limits>()
        .Field<&ThemeConfig::BackgroundLayers>();
}
static const Engine::Described<BackgroundLayer> backgroundLayer;
static const Engine::Described<ThemeConfig> themeConfig;

}  // namespace QARVO::Dunrail
