#pragma once

#include <string>

namespace QARVO::Dunrail::Meta {

/// Stand-in: there are no ads, so every placement counts as capped.
class AdPlacementsManager {
public:
    struct InterstitialPlacement {
        std::string AdPlacementId;
    };

    bool IsRewardedAdCapped(const std::string& /*id*/) const { return true; }
    const InterstitialPlacement* GetInterstitialPlacement(const std::string& /*id*/) const { return nullptr; }
    bool ShouldShowInterstitial(const InterstitialPlacement& /*placement*/) const { return false; }
    void ResetSessionVisualization(const std::string& /*id*/) {}
};

}  // namespace QARVO::Dunrail::Meta
