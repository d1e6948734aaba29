#pragma once

#include "Engine/Component.h"

#include <memory>
#include <optional>
#include <vector>

namespace QARVO::Dunrail {

class RewardedPopupsHelper;
class ViewConfig;

namespace Meta {
class InterstitialAd;
namespace Data {
enum class RewardedPopupLocation;
}
}  // namespace Meta

/// On the home screen: decides whether an offer, or an ad that nobody asked for, may open when the player
/// arrives.
class MainMenuInterstitialsControl final : public Engine::Component {
public:
    static constexpr const char* LoadingViewName = "012_Loading";
    static constexpr const char* EndRunViewName = "810_EndRun";

    /// Where the player comes from. The home screen asks before it clears the history; from then on this
    /// answer counts.
    Meta::Data::RewardedPopupLocation GetInterstitialLocation();

    void AttemptShowInterstitial();
    void HandleNavigationManagerGoBack();  // before the history changes

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<MainMenuInterstitialsControl>& type);
    bool IsInterstitialAllowed(const std::string& placementId);

    // Set in content.
    Engine::Ref<ViewConfig> _mainMenuSlice;  // the home view
    Engine::Ref<RewardedPopupsHelper> _rewardedPopupsHelper;
    std::vector<Engine::Ref<ViewConfig>> _viewsToIgnoreInterstitials;  // who goes back from one gets no ad

    bool _ignoreInterstitials = false;  // for good, once he has
    std::shared_ptr<Meta::InterstitialAd> _interstitialAd;
    std::optional<Meta::Data::RewardedPopupLocation> _location;  // asked for, and not used yet
};

}  // namespace QARVO::Dunrail
