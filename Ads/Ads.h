#pragma once

#include <functional>
#include <string>
#include <utility>

namespace QARVO::Ads {

/// Stand-in: no ad is ever playing.
class AdManager {
public:
    static bool IsAdActive() { return false; }
};

}  // namespace QARVO::Ads

namespace QARVO::Dunrail::Meta {

/// Stand-in: no full-screen ad is ever ready. Asked to play all the same, it is done at once.
class InterstitialAd {
public:
    std::function<void()> DoneCallback;

    bool PrepareInterstitial(const std::string& /*placementId*/) { return false; }
    void TryPlayInterstitial(const std::string& /*placementId*/) {
        if (const auto done = std::exchange(DoneCallback, nullptr))
            done();
    }
};

}  // namespace QARVO::Dunrail::Meta
