#pragma once

#include "GameData/Records/DunrailGameData.h"

#include "Engine/Event.h"

#include <atomic>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta {

/// Holds the game data in use. Include the record's own header to read it.
///
/// What it gave stays valid for the whole process: data that is replaced is kept, since screens and managers
/// may still hold records of it. Records are changed on the main thread only.
class GameDataManager {
    using Root = Data::DunrailGameData;

public:
    static GameDataManager& Instance();  // the main thread asks first
    static void Free();                  // the next one begins without data

    Engine::Event<> OnGameDataProcessed;  // refreshed data is in use, and all that follows from it

    /// Raises nothing. Any thread.
    void SetDataObject(std::shared_ptr<Data::DunrailGameData> dataObject, std::string dataHash, bool isRemoteData);
    bool HasDataObject() const { return DataObject() != nullptr; }
    Data::DunrailGameData* DataObject() const;
    std::string GamedataHash() const;  // the key of the set that it came from
    bool IsRemoteGamedata() const;     // whether there is a back end, too

    // None before there is data, or when the set lacks them.
    Data::GeneralData* General() const { return Part(&Root::General); }
    Data::HuntData* Hunts() const { return Part(&Root::Hunts); }
    Data::MissionsData* Missions() const { return Part(&Root::Missions); }
    Data::LootBoxDataCollection* LootBoxes() const { return Part(&Root::LootBoxes); }
    Data::LootTableDataCollection* LootTables() const { return Part(&Root::LootTables); }
    Data::CharacterDataCollection* Characters() const { return Part(&Root::Characters); }
    Data::BoardDataCollection* Boards() const { return Part(&Root::Boards); }
    Data::RunConfigurationData* RunConfiguration() const { return Part(&Root::RunConfiguration); }
    Data::ProductDataCollection* Products() const { return Part(&Root::Products); }
    Data::ShopData* Shop() const { return Part(&Root::Shop); }
    Data::SpawnData* SpawnData() const { return Part(&Root::SpawnData); }
    Data::CityDataCollection* Cities() const { return Part(&Root::Cities); }
    Data::AchievementDataCollection* Achievements() const { return Part(&Root::Achievements); }
    Data::TrophyDataCollection* TrophySets() const { return Part(&Root::TrophySets); }
    Data::LiveEventDataCollection* LiveEvents() const { return Part(&Root::LiveEvents); }
    Data::TopRunData* TopRun() const { return Part(&Root::TopRun); }
    Data::LeaderboardsData* Leaderboards() const { return Part(&Root::Leaderboards); }
    Data::SchedulerData* Scheduler() const { return Part(&Root::Scheduler); }
    Data::PromotionDataCollection* Promotions() const { return Part(&Root::Promotions); }
    Data::NotificationsData* Notifications() const { return Part(&Root::Notifications); }
    Data::AgeGroupsData* AgeGroups() const { return Part(&Root::AgeGroups); }
    Data::RewardedPopupDataCollection* RewardedPopups() const { return Part(&Root::RewardedPopups); }
    Data::AdPlacementsDataCollection* AdPlacements() const { return Part(&Root::AdPlacements); }
    Data::ChallengeDataCollection* Challenges() const { return Part(&Root::Challenges); }

private:
    struct Applied {
        std::shared_ptr<Data::DunrailGameData> data;
        std::string hash;
        bool isRemote;
    };
    template <class T>
    T* Part(std::shared_ptr<T> Root::* part) const {
        const Applied* const applied = _inUse.load(std::memory_order_acquire);
        return applied && applied->data ? (*applied->data.*part).get() : nullptr;
    }

    std::atomic<const Applied*> _inUse = nullptr;  // data, hash and flag change as one
    std::mutex _mutex;
    std::vector<std::unique_ptr<const Applied>> _kept;
};

}  // namespace QARVO::Dunrail::Meta
