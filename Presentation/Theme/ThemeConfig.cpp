#include "Presentation/Theme/ThemeConfig.h"

#include "Engine/Types.h"
#include "Presentation/Theme/Theme.h"
#include "RunnerCore/Track/Dressing/BoundaryConfig.h"

namespace QARVO::Dunrail {

void ThemeConfig::ApplyRenderSettings() {}

static void Describe(Engine::TypeBuilder<ThemeConfig>& type) {
    type.Base<Common::KeyDataAsset>()
        .Field("Theme", &ThemeConfig::Theme)
        .Field("Boundaries", &ThemeConfig::Boundaries);
}
static const Engine::Described<ThemeConfig> config;

}  // namespace QARVO::Dunrail
