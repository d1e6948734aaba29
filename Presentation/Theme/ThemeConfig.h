#pragma once

#include "Foundation/Systems/NamedDataAsset.h"

namespace QARVO::Dunrail {

class BoundaryConfig;
class Theme;

/// How the world looks and sounds in one city.
class ThemeConfig final : public Common::KeyDataAsset {
public:
    void ApplyRenderSettings();

    // Set in content.
    Engine::Ref<Dunrail::Theme> Theme;
    Engine::Ref<BoundaryConfig> Boundaries;
};

}  // namespace QARVO::Dunrail
