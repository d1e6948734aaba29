#pragma once

#include "Foundation/Random/QarvoRandom.h"
#include "GameData/Records/RewardedPopups.h"

#include <memory>

namespace QARVO::Dunrail::Meta {

/// Why a pop-up isn't shown.
enum class RewardedPopupValidationState {
    Valid,
    System_NoNetworkAvailable,
    System_MinHoursNotReached,
    System_DailyCapReached,
    System_SessionCapReached,
    System_WithinInterval,
    Popup_WeightZero,
    Popup_AdPlacementCapped,
    Popup_NotEnabledForSpender,
    Popup_NotEnabledForNonSpender,
    Popup_LifetimeCapReached,
    Popup_DailyCapReached,
    Popup_SessionCapReached,
    OfflineEarnings_NoEarnings,
};

/// Chooses the offers that open by themselves, mostly for watching an ad, so that they stay rare.
class RewardedPopupsManager {
public:
    using State = RewardedPopupValidationState;
    using Location = Data::RewardedPopupLocation;

    Data::RewardedPopupData* GetPopup(Location location, bool allowInterstitials);  // mostly none
    State CheckIfWeCanShowPopups() const;
    State CheckIfPopupIsValid(Data::RewardedPopupData& popup, Location location);
    void NotifyPopupShown(const Data::RewardedPopupData& popup);

    /// Coins for the hours in which he didn't play. The first time he is asked, they begin to count.
    int GetOfflineEarnings(const Data::OfflineEarningsRewardedPopupData& data);
    bool CanShowOfflineEarnings(const Data::OfflineEarningsRewardedPopupData& data) {
        return GetOfflineEarnings(data) > 0;
    }
    void NotifyOfflineEarningsGiven();

    void SetRandom(std::shared_ptr<QarvoRandom> random) { _random = std::move(random); }

private:
    std::shared_ptr<QarvoRandom> _random;
    Engine::OrderedMap<std::string, int> _popupsShownInSession;
    int _totalPopupsShownInSession = 0;
};

}  // namespace QARVO::Dunrail::Meta
