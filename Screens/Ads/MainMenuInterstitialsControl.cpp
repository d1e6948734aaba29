/*
 * Works out where the player came from when he reaches the home screen, and passes that to the
 * popup helper with a yes or no for an ad. GetInterstitialLocation stores its answer in _location,
 * and AttemptShowInterstitial uses it up. Going back from certain views sets a flag that bars the
 * ad, but the helper is still asked for a popup.
 */
#include "Screens/Ads/MainMenuInterstitialsControl.h"

#include "Ads/AdPlacementsManager.h"
#include "Ads/InterstitialAd.h"
#include "App/AppManagers.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/Types.h"
#include "GameData/Records/RewardedPopups.h"
#include "Screens/Ads/AdWatchingControls.h"
#include "Screens/Ads/RewardedPopupsHelper.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {

using Location = Meta::Data::RewardedPopupLocation;

static NavigationManager& Views() { return UIManager::Instance()->NavigationManager(); }

void MainMenuInterstitialsControl::OnCreated() { _interstitialAd = std::make_shared<Meta::InterstitialAd>(); }

Location MainMenuInterstitialsControl::GetInterstitialLocation() {
    const auto visited = Views().GetLastVisitedScreens(2);
    const std::string before = visited.empty() ? "" : visited.back()->Name();
    _location = before == LoadingViewName  ? Location::AppOpen
                : before == EndRunViewName ? Location::ReturnFromRun
                                           : Location::ReturnToMain;
    return *_location;
}

void MainMenuInterstitialsControl::AttemptShowInterstitial() {
    // Leaves before _location is touched, so a stored answer is still there for the next attempt.
    if (!Views().HasCurrentView() || Views().CurrentView() != _mainMenuSlice || Views().HasNavigationQueued())
        return;
    const Location location = _location ? *_location : GetInterstitialLocation();
    // GetInterstitialLocation stores its result as well, so the reset comes after both ways.
    // Otherwise the next arrival would get this one's location.
    _location.reset();
    // The location written as text serves as the placement ID.
    const bool isAllowed = IsInterstitialAllowed(Engine::Format("{0}", location));
    // The helper gets the ad before it is asked to show something, and it is asked even when
    // isAllowed is false.
    _rewardedPopupsHelper->SetInterstitial(_interstitialAd);
    _rewardedPopupsHelper->TryShowRewardedPopup(location, isAllowed);
}
// Needs all four conditions. A value other than 0 under BackFromAdWatchKey is enough to refuse,
// and ShouldShowInterstitial is asked only when the other three agree.
bool MainMenuInterstitialsControl::IsInterstitialAllowed(const std::string& placementId) {
    // First, in any case: one that isn't there is asked for, and is ready the next time.
    return _interstitialAd->PrepareInterstitial(placementId) && !_ignoreInterstitials &&
           Engine::Preferences::GetInt(MainMenuAdWatchingControl::BackFromAdWatchKey) == 0 &&
           Meta::AppManagers::AdPlacements().ShouldShowInterstitial(placementId);
}

void MainMenuInterstitialsControl::HandleNavigationManagerGoBack() {
    // One match among the last two screens is enough.
    for (const auto& visited : Views().GetLastVisitedScreens(2))
        if (std::ranges::find(_viewsToIgnoreInterstitials, visited) != _viewsToIgnoreInterstitials.end())
            _ignoreInterstitials = true;
}

void Describe(Engine::TypeBuilder<MainMenuInterstitialsControl>& type) {
    using Self = MainMenuInterstitialsControl;
    type.Base<Engine::Component>()
        .Field<&Self::_mainMenuSlice>()
        .Field<&Self::_rewardedPopupsHelper>()
        .Field<&Self::_viewsToIgnoreInterstitials>();
}
static const Engine::Described<MainMenuInterstitialsControl> mainMenuInterstitialsControl;

}  // namespace QARVO::Dunrail
