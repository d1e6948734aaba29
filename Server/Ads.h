/*
 * Works out from two flags which ads can be shown: a running ad blocks both kinds, and an
 * interstitial must also have been loaded since the last one.
 */
#pragma once

#include "Engine/Platform/Ads.h"

#include <functional>

namespace Server {

/// Stands for an ad network: it always has an ad, and lets somebody else show it.
class Ads final : public Engine::AdNetwork, public std::enable_shared_from_this<Ads> {
public:
    enum class Kind { Rewarded, Interstitial };
    using Ended = std::function<void(bool hasEarnedReward)>;
    using Present = std::function<void(Kind, const std::string& placement, Ended)>;
    // The object must be owned by a shared_ptr, because showing calls shared_from_this to stay
    // alive until the posted work is done.
    explicit Ads(Present present) : _present(std::move(present)) {}

    bool HasRewarded() const override { return !_isShowing; }
    void ShowRewarded(const std::string& placement) override;
    bool IsRewardedCapped(const std::string&) const override { return false; }

    void LoadInterstitial() override { _hasInterstitial = true; }
    bool HasInterstitial() const override { return _hasInterstitial && !_isShowing; }
    void ShowInterstitial(const std::string& placement) override;
    bool IsInterstitialCapped(const std::string&) const override { return false; }

private:
    void Show(Kind kind, const std::string& placement);
    void End(Kind kind, const std::string& placement, bool hasEarnedReward);

    // Has to call Ended when the ad is over; until then _isShowing stays true and no other ad can
    // start.
    Present _present;
    bool _isShowing = false;
    bool _hasInterstitial = false;
};

}  // namespace Server
