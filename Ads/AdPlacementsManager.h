#pragma once

#include "Engine/Event.h"
#include "Foundation/Logging/Log.h"
#include "Profile/Models/AdPlacementsModel.h"

#include <array>
#include <optional>
#include <string>

namespace QARVO::Dunrail::Meta {

namespace Data {
struct AdPlacementData;
struct BaseAdPlacementData;
struct DailyVideoPlacement;
struct InterstitialPlacementData;
struct LootTableData;
struct RewardItemData;
}  // namespace Data
class ProfileModel;

/// Names a place in the game where an ad may be watched.
struct AdPlacementOptionsId {
    std::string Value;

    AdPlacementOptionsId(std::string value) : Value(std::move(value)) {}
    AdPlacementOptionsId(const char* value) : Value(value) {}
    bool IsValid() const { return !Value.empty(); }

    // Those that code asks for. Products of the shop have ids of their own.
    static constexpr const char *DailyVideoID = "dailyVideo", *NeedHoverBoardsID = "needHoverBoards",
                                *NeedScoreBoosterID = "needScoreBooster", *NeedHeadStartID = "needHeadStart",
                                *FreeCoinsID = "freeCoins", *SkipCharacterID = "skipCharacter",
                                *SkipMissionID = "skipMission", *ReviveWithAdsID = "reviveWithAds",
                                *GachaBoxDuplicationID = "gachaBoxDuplication", *WorldMapTryCityID = "worldMapTryCity",
                                *RewardDoublerID = "rewardDoubler", *RewardTriplerID = "rewardTripler",
                                *RewardQuadruplerID = "rewardQuadrupler", *CoinKingID = "coinKing";
};

/// Knows where ads may be watched, how often they were today, and what they pay. It shows none itself.
class AdPlacementsManager {
public:
    static constexpr int UNCAPPED = -1;
    static constexpr int ALWAYS_CAPPED = 0;
    using Reward = Data::RewardItemData;

    Engine::Signal<> OnAdVisualizationFinished;  // an ad was counted
    Engine::Signal<> OnDailyVideoWatched;        // the first one of the day

    AdPlacementsManager();
    void Initialize();

    // None when game data has no such placement; that counts as capped.
    Data::AdPlacementData* GetAdPlacement(const AdPlacementOptionsId& id) const;
    Data::AdPlacementData* GetAdPlacementByPlacementId(const std::string& adPlacementId) const;
    Data::AdPlacementData* GetAdPlacementForMultiplier(int index) const;  // of twice, three and four times
    Data::InterstitialPlacementData* GetInterstitialPlacement(const std::string& id) const;

    bool IsAdPlacementCapped(const Data::BaseAdPlacementData* placement) const;
    bool IsRewardedAdCapped(const AdPlacementOptionsId& id) const;
    bool ShouldShowInterstitial(Data::InterstitialPlacementData* placement) const;
    bool ShouldShowInterstitial(const std::string& id) const {
        return ShouldShowInterstitial(GetInterstitialPlacement(id));
    }
    /// Whether another ad follows the one that was asked for.
    bool IsRviEnabled(Data::AdPlacementData* placement) const;
    bool IsRviEnabled(const AdPlacementOptionsId& id) const { return IsRviEnabled(GetAdPlacement(id)); }

    void NotifyAdShown(const Data::AdPlacementData& placement);
    int GetSessionViews(const std::string& key) const { return _sessionViews.GetAdsShown(key); }
    void AddSessionVisualization(const std::string& key);
    void ResetSessionVisualization(const std::string& key) { _sessionViews.Reset(key); }

    /// What the placement pays next. It stays the same until the ad was watched.
    std::optional<Reward> GetNextVideoReward(Data::AdPlacementData& placement);
    void AddRewardFromAd(Data::AdPlacementData& placement);
    void AddRewardFromAd(const Reward& reward);

    void HandleDailyVideoWatchedSuccessfully(const std::optional<Reward>& reward);  // also without one
    int GetNextDailyVideoIndex() const;
    int DailyVideoFixedPricesCount();  // how many a day pay something fixed, before chance decides
    int GetDailyVideoEndRunCap() const;

    void ResetAdPlacementsCap();  // once 24 hours have passed

private:
    void OnProfileChanged(ProfileModel&) { ResetAdPlacementsCap(); }
    Data::DailyVideoPlacement* DailyVideo() const;
    Data::LootTableData* DailyVideoTable() const;
    std::optional<Reward> GetNextDailyVideoReward();

    Core::Logging::Log _log;
    AdPlacementsViews _sessionViews;
    int _dailyVideoFixedPricesCount = -1;  // not counted yet
    Engine::Subscription _profileLoaded, _profileMerged, _gameDataProcessed;
};

}  // namespace QARVO::Dunrail::Meta
