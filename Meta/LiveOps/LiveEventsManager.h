#pragma once

#include "Engine/OrderedMap.h"
#include "GameData/Records/Boards.h"
#include "GameData/Records/Characters.h"
#include "GameData/Records/LiveEvents.h"
#include "GameData/Records/SpawnData.h"
#include "GameData/TimeSlotStatus.h"

#include <memory>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta {

namespace Data {
struct DunrailGameData;
struct ProductData;
}  // namespace Data
class AvailableBoard;
class AvailableCharacter;

/// An event that is on.
struct LiveEventInstance {
    std::string EventId;
    Data::LiveEventData* Data = nullptr;
    TimeSlotStatus TimeSlot;

    Data::RecurringLiveEventData* GetCurrentOccurrenceData() const {  // each time has its own, in turn
        return Data->GetRecurringData(TimeSlot.Occurrence);
    }
};

/// The events that were on when game data was last processed, and what they bring.
class LiveEventsManager {
public:
    // Set by the processing of game data

    void FindEventsHappening(const Data::DunrailGameData& gameData);
    const Engine::OrderedMap<std::string, LiveEventInstance>& GetEventsHappening() const { return _eventsHappening; }
    void SetEventSpawnSets(std::vector<Data::SpawnSetData> sets) { _eventSpawnSets = std::move(sets); }

    // Any event

    Data::LiveEventData* GetEventData(const std::string& eventId) const;
    TimeSlotStatus GetTimeStatusForEvent(const std::string& eventId) const;  // now, also of one that is over
    bool IsDailyEvent(const std::string& eventId) const;
    std::string GetLatestEventId() const;  // of those that are on by the clock; empty when there is none

    // Those that are on

    Data::RecurringLiveEventData* GetCurrentOccurrenceData(const std::string& eventId) const;
    const LiveEventInstance* GetActiveDailyEvent() const;
    bool HasActiveDailyEvent() const;
    std::string GetEventDisplayName(const std::string& eventId) const;
    const Data::TemporaryMultiplierData* GetEventCharacterMultiplierData(const std::string& eventId) const;
    bool IsEventCharacter(Data::CharacterData& character, std::string& eventId) const;
    bool IsEventBoard(Data::BoardData& board, std::string& eventId) const;
    bool IsEventBoard(Data::BoardData& board) const;

    /// The daily event that concerns it, else the last other one; empty: none does.
    std::string GetMainEventForCharacter(const AvailableCharacter& character) const;
    std::string GetMainEventForBoard(const AvailableBoard& board) const;

    bool IsProductEvent(const std::string& eventId) const;
    bool IsSelling(const std::string& productId) const;  // any of them; the shop may have it on other days, too
    std::vector<Data::ProductData*> GetProductsForEvent(const std::string& eventId) const;
    const Data::LootTableOverride* GetMegaJackpotLootTableOverride(const std::string& eventId) const;
    const Data::LootTableOverride* GetSuperMegaJackpotLootTableOverride(const std::string& eventId) const;
    const Data::LootTableEntryData* GetMegaJackpotRewardEntry(const std::string& eventId) const;
    const Data::LootTableEntryData* GetSuperMegaJackpotRewardEntry(const std::string& eventId) const;
    const Data::ReviveWithBonusData* GetReviveWithBonusData(const std::string& eventId) const;

    // In runs

    const std::vector<Data::SpawnSetData>& EventSpawnSets() const { return _eventSpawnSets; }
    bool IsEventSpawnID(const std::string& spawnId) const;

private:
    const LiveEventInstance* Find(const std::string& eventId) const { return _eventsHappening.Find(eventId); }
    std::vector<const LiveEventInstance*> Affecting(Data::TemporaryMultiplierType type, const std::string& contentId,
                                                    const std::string& productId) const;
    std::string MainOf(const std::vector<const LiveEventInstance*>& events) const;

    Engine::OrderedMap<std::string, LiveEventInstance> _eventsHappening;  // in the order of game data
    std::vector<Data::SpawnSetData> _eventSpawnSets;
};

}  // namespace QARVO::Dunrail::Meta
