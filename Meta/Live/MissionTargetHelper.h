#pragma once

#include "Foundation/Systems/DataAssetSystem.h"

namespace QARVO::Dunrail::Meta {

/// Stand-in: no mission counts the time run.
class MissionTargetHelper final : public Common::DataAssetSystem {
public:
    void HandleRunTime(float /*seconds*/) {}
};

}  // namespace QARVO::Dunrail::Meta
