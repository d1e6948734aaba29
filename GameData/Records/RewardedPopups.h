/*
 * Holds the settings of the popups that offer an ad, one fixed member for each kind. The kinds
 * share a plain base, and GetAllPopups lets code treat them alike. SetCurrentLocation has to be
 * called on a popup before its Weight is read, and again when the location changes.
 */
#pragma once

#include "Engine/OrderedMap.h"

#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta::Data {

enum class RewardedPopupLocation { ReturnToMain, AppOpen, ReturnFromRun, RunScore };

/// An offer to watch an ad for something. Negative caps mean none.
struct RewardedPopupData {
    std::string ID;
    std::string AdPlacementID;
    bool EnabledForNonSpenders = false;
    bool EnabledForSpenders = false;
    Engine::OrderedMap<RewardedPopupLocation, int> Weights;
    int SessionCap = 0;
    int DailyCap = 0;
    int LifetimeCap = 0;

    // Stays 0 until SetCurrentLocation is first called, and doesn't follow later changes to
    // Weights.
    int Weight = 0;  // at the current location

    int GetWeightForLocation(RewardedPopupLocation location) const;
    void SetCurrentLocation(RewardedPopupLocation location) { Weight = GetWeightForLocation(location); }
};
struct TimedRichesRewardedPopupData : RewardedPopupData {
    float Countdown = 0.0f;  // seconds
    std::string LootTableFirstReward;
    std::string LootTableSecondReward;
};
struct OfflineEarningsRewardedPopupData : RewardedPopupData {
    int CoinsPer8Hours = 0;
    int MaxEarnings = 0;
};
struct SurpriseGiftRewardedPopupData : RewardedPopupData {
    std::string LootBoxType;
};
struct InterstitialPopupData : RewardedPopupData {};

struct RewardedPopupDataCollection {
    int MinHoursForFirstPopup = 0;
    int PopupSessionCap = 0;
    int PopupDailyCap = 0;
    int PopupInterval = 0;                      // seconds between two
    std::vector<std::string> OverridePriority;  // these come before any draw
    TimedRichesRewardedPopupData TimedRichesPopup;
    OfflineEarningsRewardedPopupData OfflineEarningsPopup;
    SurpriseGiftRewardedPopupData SurpriseGiftPopup;
    InterstitialPopupData InterstitialPopup;

    // The vector is new on each call, but its pointers lead to the members themselves. They must
    // not be deleted, and a copied collection needs a call of its own.
    std::vector<RewardedPopupData*> GetAllPopups() {
        return {&TimedRichesPopup, &OfflineEarningsPopup, &SurpriseGiftPopup, &InterstitialPopup};
    }
    RewardedPopupData* GetRewardedPopupData(std::string_view id);
};

}  // namespace QARVO::Dunrail::Meta::Data
