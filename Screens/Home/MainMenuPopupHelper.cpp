/*
 * Goes through the pop-ups that may open over the home screen, in a fixed order, and stops at the
 * first that opens. Each step checks its own condition against the profile, the delivery manifest
 * or the season, and returns true only if it has navigated somewhere. Conditions are read anew at
 * each call; this component keeps no state of its own between calls.
 */
#include "Screens/Home/MainMenuPopupHelper.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Types.h"
#include "GameData/Delivery/TolvarHelperAsync.h"
#include "Meta/Collection/CitiesManager.h"
#include "Meta/Goals/SeasonHunt.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Home/FTUEPopupItem.h"
#include "Screens/Shop/PromotionsHelper.h"
#include "Screens/StateInfos.h"
#include "UI/Navigation/ViewConfig.h"
#include "UI/Navigation/ViewConfigLibrary.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;
using Meta::ProfileManager;

/// Whatever else was asked for in this frame.
static bool OpenOverHome(const Engine::Ref<ViewConfig>& view) {
    // A view left empty in content opens nothing and gives false, so AttemptShowPopup goes on to
    // the next step.
    if (view)
        view->NavigateToHereAnyway();
    return static_cast<bool>(view);
}

bool MainMenuPopupHelper::AttemptShowPopup() {
    // The order is the priority: || stops at the first true, so later steps are not even asked,
    // and their side effects, such as flagging the city pop-up as shown, wait for another call.
    return TryShowRateUsPopUp() || TryShowFTUEPopup() || TryShowUpdateNotification() || TryShowSeasonOverPopup() ||
           TryShowWelcomeCityPopup() || PromotionsHelper::TryShowPromotionPopup(*_viewConfigLibrary);
}
bool MainMenuPopupHelper::TryShowRateUsPopUp() {
    const Meta::ProfileModel& profile = *ProfileManager::Current();
    return profile.RateApp.ShouldAskForRating(profile.Stats.TotalRuns) && OpenOverHome(_rateDunrailGlidorsView);
}
bool MainMenuPopupHelper::TryShowFTUEPopup() { return ShowFirstDue(_ftuePopupItems); }

bool MainMenuPopupHelper::TryShowUpdateNotification() {
    const auto& manifest = TolvarHelperAsync::Instance().Manifest;
    // With no manifest there is nothing to judge by, so no notice comes.
    if (!manifest || manifest->Lifecycle != Tolvar::ManifestLifecycle::deprecated)
        return false;
    // That time is kept in UTC.
    const Engine::TimeSpan sinceLast =
        AppCore::ClientTime().ToUtc() - ProfileManager::Current()->UISeen.UpdateAppViewLastSeen;
    // Counted in whole and part hours: last seen at 10:00, it stays away at 17:30 (7.5) and is due
    // from 18:00 (8.0).
    return sinceLast.TotalHours() >= HoursBetweenUpdateNotices && OpenOverHome(_updateAppView);
}
bool MainMenuPopupHelper::TryShowSeasonOverPopup() {
    const Meta::ProfileModel& profile = *ProfileManager::Current();
    // Both are needed: coins of the event still in the wallet, and their time over. Who has none
    // left is not bothered.
    return profile.Tutorial.RunTutorialCompleted && profile.Wallet.HasCurrency(Meta::CurrencyType::EventCoins) &&
           profile.Wallet.HasExpired(Meta::CurrencyType::EventCoins) && OpenOverHome(_seasonEndPopup);
}
bool MainMenuPopupHelper::TryShowWelcomeCityPopup() {
    const auto& season = AppManagers::SeasonHunt().CurrentSeasonHunt;
    Meta::CitiesManager& cities = AppManagers::Cities();
    // All conditions come before the flag below is set; otherwise a missing view or season would
    // use up the one showing without anything being seen.
    if (!_welcomeCityPopup || !season || !cities.ShouldShowNewFeaturedCityPopup())
        return false;
    cities.FlagFeaturedCityPopupAsShown();
    auto state = std::make_shared<FeaturedCityStateInfo>();
    state->cityId = cities.FeaturedCity()->ID();
    state->tokenVisualsId = season->TokenId();
    // A season may come without data; the pop-up then gets an empty id for the coins.
    state->eventCoinsVisualsId = season->Data ? season->Data->CurrencyVisualsId : std::string();
    state->endSeasonTime = season->TimeSlot.EndTime;
    _welcomeCityPopup->NavigateToHereAnyway(std::move(state));
    return true;
}

void Describe(Engine::TypeBuilder<MainMenuPopupHelper>& type) {
    using Self = MainMenuPopupHelper;
    type.Base<Engine::Component>()
        .Field<&Self::_rateDunrailGlidorsView>()
        .Field<&Self::_ftuePopupItems>()
        .Field<&Self::_updateAppView>()
        .Field<&Self::_welcomeCityPopup>(Engine::MayBeNone())
        .Field<&Self::_seasonEndPopup>(Engine::MayBeNone())
        .Field<&Self::_viewConfigLibrary>();
}
static const Engine::Described<MainMenuPopupHelper> mainMenuPopupHelper;

}  // namespace QARVO::Dunrail
