/*
 * Declares the root record that holds one pointer to each part of the game data. The parts are
 * only forward-declared, so code can pass the whole record around without including their
 * definitions, and a change to one part doesn't recompile everything that sees the root. Code that
 * looks into a part has to include that part's own header.
 */
#pragma once

#include <memory>
#include <string>

namespace QARVO::Dunrail::Meta::Data {

struct AchievementDataCollection;
struct AdPlacementsDataCollection;
struct AgeGroupsData;
struct BoardDataCollection;
struct ChallengeDataCollection;
struct CharacterDataCollection;
struct CityDataCollection;
struct GeneralData;
struct HuntData;
struct LeaderboardsData;
struct LiveEventDataCollection;
struct LootBoxDataCollection;
struct LootTableDataCollection;
struct MissionsData;
struct NotificationsData;
struct ProductDataCollection;
struct PromotionDataCollection;
struct RewardedPopupDataCollection;
struct RunConfigurationData;
struct SchedulerData;
struct ShopData;
struct SpawnData;
struct TopRunData;
struct TrophyDataCollection;

/// All that can be bought, won and found. A part that the set lacks is none.
struct DunrailGameData {
    // A shared_ptr can be held, copied and destroyed while its type is incomplete, which a
    // unique_ptr with its default deleter couldn't do here. Copying the record copies only the
    // pointers, so both copies share the same parts and a change through one shows in the other.
    std::shared_ptr<Data::GeneralData> General;
    std::shared_ptr<Data::HuntData> Hunts;
    std::shared_ptr<Data::MissionsData> Missions;
    std::shared_ptr<Data::LootBoxDataCollection> LootBoxes;
    std::shared_ptr<Data::LootTableDataCollection> LootTables;
    std::shared_ptr<Data::CharacterDataCollection> Characters;
    std::shared_ptr<Data::BoardDataCollection> Boards;
    std::shared_ptr<Data::RunConfigurationData> RunConfiguration;
    std::shared_ptr<Data::ProductDataCollection> Products;
    std::shared_ptr<Data::ShopData> Shop;
    // The member has the same name as its type, so the Data:: prefix is needed to keep the two
    // apart within the struct.
    std::shared_ptr<Data::SpawnData> SpawnData;
    std::shared_ptr<Data::CityDataCollection> Cities;
    std::shared_ptr<Data::AchievementDataCollection> Achievements;
    std::shared_ptr<Data::TrophyDataCollection> TrophySets;
    std::shared_ptr<Data::LiveEventDataCollection> LiveEvents;
    std::shared_ptr<Data::TopRunData> TopRun;
    std::shared_ptr<Data::LeaderboardsData> Leaderboards;
    std::shared_ptr<Data::SchedulerData> Scheduler;
    std::shared_ptr<Data::PromotionDataCollection> Promotions;
    std::shared_ptr<Data::NotificationsData> Notifications;
    std::shared_ptr<Data::AgeGroupsData> AgeGroups;
    std::shared_ptr<Data::RewardedPopupDataCollection> RewardedPopups;
    std::shared_ptr<Data::AdPlacementsDataCollection> AdPlacements;
    std::shared_ptr<Data::ChallengeDataCollection> Challenges;
};

}  // namespace QARVO::Dunrail::Meta::Data
