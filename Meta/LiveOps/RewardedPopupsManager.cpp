/*
 * Picks a rewarded pop-up for a location, or none, and keeps the counts that limit how often they
 * appear. GetPopup first applies the limits common to all pop-ups, then takes the first valid one
 * from the priority list, and failing that makes a weighted draw among the valid candidates.
 * Session counts live in this object, daily and lifetime counts in the profile. Whoever shows a
 * pop-up has to call NotifyPopupShown, or the session counts don't move on and the profile isn't
 * told.
 */
#include "Meta/LiveOps/RewardedPopupsManager.h"

#include "Ads/AdPlacementsManager.h"
#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/AdPlacements.h"
#include "Profile/ProfileManager.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

using State = RewardedPopupValidationState;
using Engine::DateTime;

// Needs a loaded profile. GetPopup checks for one; callers of the other public methods that read
// it have to do so themselves.
static RewardedPopupModel& SavedPopups() { return ProfileManager::Current()->RewardedPopups; }
static Data::RewardedPopupDataCollection* PopupRecords() { return GameDataManager::Instance().RewardedPopups(); }
static Engine::TimeSpan Since(DateTime time) { return AppCore::ClientTime() - time; }

static int CountOf(const Engine::OrderedMap<std::string, int>& counts, const std::string& id) {
    const int* const count = counts.Find(id);
    return count ? *count : 0;
}
// A negative cap means no limit and 0 forbids the pop-up outright; with a cap of 3, a count of 3
// has reached it.
static bool IsReached(int cap, int count) { return cap >= 0 && count >= cap; }

Data::RewardedPopupData* RewardedPopupsManager::GetPopup(Location location, bool allowInterstitials) {
    ProfileModel* const profile = ProfileManager::Current();
    if (!PopupRecords() || !profile)
        return nullptr;
    // Once the system is active, the age of the profile isn't looked at again.
    if (!SavedPopups().IsSystemActive &&
        Since(profile->Identity.CreationDate).TotalHours() > PopupRecords()->MinHoursForFirstPopup)
        SavedPopups().SetIsSystemActive();
    if (Since(SavedPopups().LastCapReset).DaysPart() >= 2)
        SavedPopups().ResetDailyCap(AppCore::ClientTime());
    if (CheckIfWeCanShowPopups() != State::Valid)
        return nullptr;

    // The order of this list decides, not the weights; an ID without a record is passed over.
    for (const std::string& id : PopupRecords()->OverridePriority)
        if (Data::RewardedPopupData* const popup = PopupRecords()->GetRewardedPopupData(id);
            popup && CheckIfPopupIsValid(*popup, location) == State::Valid)
            return popup;
    std::vector<Data::RewardedPopupData*> candidates;
    for (Data::RewardedPopupData* popup : PopupRecords()->GetAllPopups())
        if ((allowInterstitials || popup != &PopupRecords()->InterstitialPopup) &&
            CheckIfPopupIsValid(*popup, location) == State::Valid)
            candidates.push_back(popup);
    if (!_random)
        _random = std::make_shared<QarvoRandom>();
    const auto* const drawn = _random->WeightedElement(candidates);
    return drawn ? *drawn : nullptr;
}

State RewardedPopupsManager::CheckIfWeCanShowPopups() const {
    if (!AppCore::IsNetworkAvailable())
        return State::System_NoNetworkAvailable;
    if (!SavedPopups().IsSystemActive)
        return State::System_MinHoursNotReached;
    // One more than the cap gets through.
    if (PopupRecords()->PopupDailyCap >= 0 && SavedPopups().TotalPopupsShownToday > PopupRecords()->PopupDailyCap)
        return State::System_DailyCapReached;
    if (PopupRecords()->PopupSessionCap >= 0 && _totalPopupsShownInSession > PopupRecords()->PopupSessionCap)
        return State::System_SessionCapReached;
    // With an interval of 300 seconds, 299 are too few and 300 suffice.
    return Since(SavedPopups().LastTimeShown).TotalSeconds() < PopupRecords()->PopupInterval
               ? State::System_WithinInterval
               : State::Valid;
}

State RewardedPopupsManager::CheckIfPopupIsValid(Data::RewardedPopupData& popup, Location location) {
    // Changes the shared record: the location stays set after the check, whatever the answer.
    popup.SetCurrentLocation(location);
    // Holds for the priority list as well, so GetPopup never returns a pop-up of weight 0.
    if (popup.Weight <= 0)
        return State::Popup_WeightZero;
    const AdPlacementsManager& ads = AppManagers::AdPlacements();
    if (!popup.AdPlacementID.empty() && ads.IsAdPlacementCapped(ads.GetAdPlacementByPlacementId(popup.AdPlacementID)))
        return State::Popup_AdPlacementCapped;
    if (ProfileManager::Current()->IsPayee()) {
        if (!popup.EnabledForSpenders)
            return State::Popup_NotEnabledForSpender;
    } else if (!popup.EnabledForNonSpenders) {
        return State::Popup_NotEnabledForNonSpender;
    }
    if (IsReached(popup.LifetimeCap, CountOf(SavedPopups().PopupsShownLifetime, popup.ID)))
        return State::Popup_LifetimeCapReached;
    if (IsReached(popup.DailyCap, CountOf(SavedPopups().PopupsShownToday, popup.ID)))
        return State::Popup_DailyCapReached;
    if (IsReached(popup.SessionCap, CountOf(_popupsShownInSession, popup.ID)))
        return State::Popup_SessionCapReached;
    // The question has an effect of its own: for a player never asked before, it sets the saved
    // time from which his hours count.
    if (&popup == &PopupRecords()->OfflineEarningsPopup &&
        !CanShowOfflineEarnings(PopupRecords()->OfflineEarningsPopup))
        return State::OfflineEarnings_NoEarnings;
    return State::Valid;
}

void RewardedPopupsManager::NotifyPopupShown(const Data::RewardedPopupData& popup) {
    _popupsShownInSession.Set(popup.ID, CountOf(_popupsShownInSession, popup.ID) + 1);
    ++_totalPopupsShownInSession;
    SavedPopups().NotifyPopupShown(popup.ID, AppCore::ClientTime());
}

int RewardedPopupsManager::GetOfflineEarnings(const Data::OfflineEarningsRewardedPopupData& data) {
    if (SavedPopups().LastTimeOfflineEarningsGiven == DateTime()) {
        NotifyOfflineEarningsGiven();
        return 0;
    }
    // Full blocks of 8 hours count: 25 hours at 100 coins give 3 blocks, so 300, or 250 if that is
    // MaxEarnings. The 64-bit product is capped before it is narrowed to int.
    const auto hours = static_cast<std::int64_t>(Since(SavedPopups().LastTimeOfflineEarningsGiven).TotalHours());
    return static_cast<int>(std::min<std::int64_t>(data.MaxEarnings, data.CoinsPer8Hours * (hours / 8)));
}
// Apart from the first time, GetOfflineEarnings leaves the saved time alone, so the giver has to
// call this, or the same hours count again. Hours beyond the last full block are lost: 1 of 25.
void RewardedPopupsManager::NotifyOfflineEarningsGiven() {
    SavedPopups().LastTimeOfflineEarningsGiven = AppCore::ClientTime();
    SavedPopups().NotifyChanges();
}

}  // namespace QARVO::Dunrail::Meta
