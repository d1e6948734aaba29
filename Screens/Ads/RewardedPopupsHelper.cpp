/*
 * Asks the manager for an offer that suits a location and opens it, as a pop-up view or as an
 * interstitial ad. TryShowRewardedPopup leaves the opening to Show, which chooses by ID, and logs
 * and remembers a success. An offer in a view is marked as shown when it closes, an interstitial
 * as soon as it has appeared.
 */
#include "Screens/Ads/RewardedPopupsHelper.h"

#include "Ads/InterstitialAd.h"
#include "Analytics/AnalyticsManager.h"
#include "App/AppManagers.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/Types.h"
#include "Meta/LiveOps/RewardedPopupsManager.h"
#include "UI/Navigation/UIManager.h"
#include "UI/Navigation/ViewConfigLibrary.h"
#include "UI/Readouts/UIHelper.h"

namespace QARVO::Dunrail {

using Location = Meta::Data::RewardedPopupLocation;
using Meta::AppManagers;

bool RewardedPopupsHelper::TryShowRewardedPopup(Location location, bool allowInterstitials) {
    // A failed attempt leaves the flag unset, so a later call may try again.
    if (_hasShownPopup)
        return false;
    Meta::Data::RewardedPopupData* const popup = AppManagers::RewardedPopups().GetPopup(location, allowInterstitials);
    if (!popup || !Show(*popup, location))
        return false;
    AppManagers::Analytics().LogEvent(_popupDisplayedEvent.Configure(popup->ID, UIHelper::TryGetScreenNumber()));
    _hasShownPopup = true;
    return true;
}

bool RewardedPopupsHelper::Show(Meta::Data::RewardedPopupData& popup, Location location) {
    if (popup.ID == RewardedPopupIdInterstitial)
        return ShowInterstitial(popup, location);
    const auto view = _viewConfigLibrary->GetViewForPopup(popup.ID);
    if (!view) {
        Engine::LogInfo("[RewardedPopupsHelper] Failed to find view config for popup '" + popup.ID + "'");
        AppManagers::RewardedPopups().NotifyPopupShown(popup);  // or it would be chosen each time
        return false;
    }
    NavigationManager& navigation = UIManager::Instance()->NavigationManager();
    auto state = std::make_shared<RewardedPopupStateInfo>();
    // A plain pointer, not a copy: the record must outlive the open pop-up.
    state->RewardedPopupData = &popup;
    // Read before navigating, while the view beneath is still the current one.
    state->ParentViewConfig = navigation.CurrentView();
    view->NavigateToHereAnyway(std::move(state));
    return true;
}
bool RewardedPopupsHelper::ShowInterstitial(const Meta::Data::RewardedPopupData& popup, Location location) {
    if (!_interstitialAd)
        _interstitialAd = std::make_shared<Meta::InterstitialAd>();
    // An ad that doesn't appear isn't reported as shown, so it stays available for another
    // attempt.
    if (!_interstitialAd->TryShowInterstitial(Engine::Format("{0}", location)))
        return false;
    AppManagers::RewardedPopups().NotifyPopupShown(popup);
    return true;
}

void Describe(Engine::TypeBuilder<RewardedPopupsHelper>& type) {
    type.Base<Engine::Component>().Field<&RewardedPopupsHelper::_viewConfigLibrary>();
}
static const Engine::Described<RewardedPopupsHelper> rewardedPopupsHelper;

}  // namespace QARVO::Dunrail
