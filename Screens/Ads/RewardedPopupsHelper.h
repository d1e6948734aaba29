#pragma once

#include "Analytics/Events/AdEvents.h"
#include "Engine/Component.h"
#include "UI/Navigation/StateInfo.h"

#include <memory>

namespace QARVO::Dunrail {

class ViewConfig;
class ViewConfigLibrary;

namespace Meta {
class InterstitialAd;
namespace Data {
enum class RewardedPopupLocation;
struct RewardedPopupData;
}  // namespace Data
}  // namespace Meta

/// What a rewarded pop-up offers, and over which view.
struct RewardedPopupStateInfo final : StateInfo {
    Meta::Data::RewardedPopupData* RewardedPopupData = nullptr;
    Engine::Ref<ViewConfig> ParentViewConfig;
};

/// Opens a small offer by itself, now and then: at most one in its life.
class RewardedPopupsHelper final : public Engine::Component {
public:
    static constexpr const char* RewardedPopupIdInterstitial = "interstitial";  // an ad in place of an offer

    bool TryShowRewardedPopup(Meta::Data::RewardedPopupLocation location, bool allowInterstitials);
    void SetInterstitial(std::shared_ptr<Meta::InterstitialAd> interstitial) {
        _interstitialAd = std::move(interstitial);
    }

private:
    friend void Describe(Engine::TypeBuilder<RewardedPopupsHelper>& type);
    bool Show(Meta::Data::RewardedPopupData& popup, Meta::Data::RewardedPopupLocation location);
    bool ShowInterstitial(const Meta::Data::RewardedPopupData& popup, Meta::Data::RewardedPopupLocation location);

    Engine::Ref<ViewConfigLibrary> _viewConfigLibrary;  // set in content

    Meta::PopupDisplayedEvent _popupDisplayedEvent;
    bool _hasShownPopup = false;
    std::shared_ptr<Meta::InterstitialAd> _interstitialAd;  // made when it is needed and nobody set one
};

}  // namespace QARVO::Dunrail
