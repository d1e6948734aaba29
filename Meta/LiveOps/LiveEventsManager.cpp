/*
 * Keeps the list of live events that were on when game data was last processed, and answers what
 * they change for characters, boards, products, loot tables and spawns. FindEventsHappening has to
 * run first, and SetEventSpawnSets has to follow before spawn IDs can be recognised. Questions
 * about occurrences, products and jackpots look in that list; GetTimeStatusForEvent and
 * GetLatestEventId ask the scheduler anew and can therefore differ from it. Affecting gathers the
 * events that concern one item, and TellFirst or MainOf picks one of them.
 */
#include "Meta/LiveOps/LiveEventsManager.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "Engine/Platform/Format.h"
#include "Foundation/Logging/Log.h"
#include "Foundation/Logging/LogChannels.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Shop.h"
#include "GameData/Records/SpawnData.h"
#include "Meta/Collection/AvailableBoard.h"
#include "Meta/Collection/AvailableCharacter.h"
#include "Meta/Goals/CharacterHuntManager.h"
#include "Meta/LiveOps/SchedulerManager.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

using Data::TemporaryMultiplierType;

static const Core::Logging::Log& LiveEventsLog() {
    using Core::Logging::LogLevel;
    static const Core::Logging::Log log(
        Core::Logging::LogChannels::Engine("LiveEventsManager", LogLevel::Error | LogLevel::Warning | LogLevel::Info));
    return log;
}
// Asked for at each call and not kept, since the records can be exchanged when game data is loaded
// again.
static Data::LiveEventDataCollection* LiveEventsRecords() { return GameDataManager::Instance().LiveEvents(); }

// The instances point into the records of this game data without owning them, so the list has to
// be found again whenever the data is replaced. It is built aside and moved in at the end: if the
// scheduler throws, the former list stays whole. Without event records it becomes empty.
void LiveEventsManager::FindEventsHappening(const Data::DunrailGameData& gameData) {
    Engine::OrderedMap<std::string, LiveEventInstance> happening;
    if (gameData.LiveEvents)
        for (const auto& [id, event] : gameData.LiveEvents->Events) {
            // Status and occurrence are stored as they are now; time that passes later doesn't
            // change them.
            const TimeSlotStatus status = AppManagers::Scheduler().GetTimeSlotStatus(event->TimeSlot);
            if (status.Happening)
                happening.Set(id, {id, event.get(), status});
        }
    _eventsHappening = std::move(happening);
}

// Any event

Data::LiveEventData* LiveEventsManager::GetEventData(const std::string& eventId) const {
    return LiveEventsRecords() ? LiveEventsRecords()->GetLiveEventData(eventId) : nullptr;
}
TimeSlotStatus LiveEventsManager::GetTimeStatusForEvent(const std::string& eventId) const {
    Data::LiveEventData* const event = GetEventData(eventId);
    return event ? AppManagers::Scheduler().GetTimeSlotStatus(event->TimeSlot) : TimeSlotStatus();
}
// Daily is a matter of the event's group and not of the time, so an event that is over can be
// daily, too. An unknown ID gives false, and so do records without default events.
bool LiveEventsManager::IsDailyEvent(const std::string& eventId) const {
    Data::LiveEventData* const event = GetEventData(eventId);
    return event && LiveEventsRecords()->DefaultEvents &&
           event->EventGroupId == LiveEventsRecords()->DefaultEvents->DailyEventsGroupId;
}
std::string LiveEventsManager::GetLatestEventId() const {
    std::string latest;
    Engine::DateTime start;
    if (LiveEventsRecords())
        for (const auto& [id, event] : LiveEventsRecords()->Events) {
            const TimeSlotStatus status = AppManagers::Scheduler().GetTimeSlotStatus(event->TimeSlot);
            // The latest start wins, and on a tie the earlier record stays. With starts at 10:00,
            // 12:00 and 12:00 the second is told. The first event that is on gets in whatever its
            // start, because there is nothing yet to compare it with.
            if (!status.Happening || (!latest.empty() && status.StartTime <= start))
                continue;
            latest = id;
            start = status.StartTime;
        }
    return latest;
}

// Events that are on

Data::RecurringLiveEventData* LiveEventsManager::GetCurrentOccurrenceData(const std::string& eventId) const {
    const LiveEventInstance* const event = Find(eventId);
    // Null has two meanings: the event isn't in the list, or it has no data for this occurrence.
    return event ? event->GetCurrentOccurrenceData() : nullptr;
}
// The pointer leads into the list and holds until events are found again. Having none is logged as
// a warning; HasActiveDailyEvent asks the same without logging.
const LiveEventInstance* LiveEventsManager::GetActiveDailyEvent() const {
    for (const auto& [id, event] : _eventsHappening)
        if (IsDailyEvent(id))
            return &event;
    LiveEventsLog().Warning("No time slot status found for daily event!");
    return nullptr;
}
bool LiveEventsManager::HasActiveDailyEvent() const {
    return std::ranges::any_of(_eventsHappening, [this](const auto& entry) { return IsDailyEvent(entry.first); });
}

// The first character multiplier in the occurrence's order counts; further ones are passed over.
const Data::TemporaryMultiplierData* LiveEventsManager::GetEventCharacterMultiplierData(
    const std::string& eventId) const {
    if (const auto* const occurrence = GetCurrentOccurrenceData(eventId))
        for (const Data::TemporaryMultiplierData& multiplier : occurrence->Multipliers)
            if (multiplier.Type == TemporaryMultiplierType::Character)
                return &multiplier;
    return nullptr;
}

// Only for events in the list: the name is empty, and an error is logged, for others.
std::string LiveEventsManager::GetEventDisplayName(const std::string& eventId) const {
    const LiveEventInstance* const event = Find(eventId);
    if (!event) {
        LiveEventsLog().ErrorFormat("No event found with key {0}", eventId);
        return {};
    }
    std::string key = event->Data->DisplayNameKey;
    if (key.empty()) {
        // Without a key of its own only a daily event gets a name, by a key made from its ID.
        if (!IsDailyEvent(eventId))
            return {};
        key = LocalizationHelper::GetEventFullNameKey(eventId);
    }
    const auto& defaults = LiveEventsRecords()->DefaultEvents;
    // One event's text has a place for a character's name, which comes from its character
    // multiplier. The others are told as they stand.
    if (!defaults || eventId != defaults->CharacterThursdayEventId)
        return LocalizationHelper::GetString(key);
    const auto* const multiplier = GetEventCharacterMultiplierData(eventId);
    if (!multiplier) {
        LiveEventsLog().ErrorFormat("{0} event should have a character multiplier defined! Check game data!", eventId);
        return {};
    }
    return Engine::Format(LocalizationHelper::GetString(key), LocalizationHelper::GetCharacterName(multiplier->Id));
}

// An event counts when its occurrence touches the item in one of three ways: a character set while
// the character is in the current hunt, a multiplier for the item, or the product that unlocks it.
// Each event is listed once, even if several hold, in the list's order. The pointers hold until
// events are found again.
std::vector<const LiveEventInstance*> LiveEventsManager::Affecting(TemporaryMultiplierType type,
                                                                   const std::string& contentId,
                                                                   const std::string& productId) const {
    std::vector<const LiveEventInstance*> found;
    for (const auto& [id, event] : _eventsHappening) {
        Data::RecurringLiveEventData* const occurrence = event.GetCurrentOccurrenceData();
        if (occurrence && ((type == TemporaryMultiplierType::Character && occurrence->CharacterSetSelection &&
                            AppManagers::CharacterHunt().IsCurrentHuntCharacter(contentId)) ||
                           occurrence->FindMultiplier(type, contentId) || occurrence->IsAddingProduct(productId)))
            found.push_back(&event);
    }
    return found;
}
// The first outfit's product stands for the whole character; other outfits aren't looked at.
static std::string ProductOf(Data::CharacterData& character) {
    return character.Outfits.empty() ? std::string() : character.Outfits[0].UnlockProduct;
}
// Writes the ID in both cases, so that a caller's old value doesn't survive when no event is
// found.
static bool TellFirst(const std::vector<const LiveEventInstance*>& events, std::string& eventId) {
    eventId = events.empty() ? std::string() : events[0]->EventId;
    return !events.empty();
}
bool LiveEventsManager::IsEventCharacter(Data::CharacterData& character, std::string& eventId) const {
    return TellFirst(Affecting(TemporaryMultiplierType::Character, character.ID, ProductOf(character)), eventId);
}
bool LiveEventsManager::IsEventBoard(Data::BoardData& board, std::string& eventId) const {
    return TellFirst(Affecting(TemporaryMultiplierType::Hoverboard, board.ID, board.UnlockProduct()), eventId);
}
bool LiveEventsManager::IsEventBoard(Data::BoardData& board) const {
    std::string eventId;
    return IsEventBoard(board, eventId);
}

// Differs from TellFirst on the same list: of "spring", "daily" and "sale" this gives "daily" and
// TellFirst "spring"; of "spring" and "sale" this gives "sale".
std::string LiveEventsManager::MainOf(const std::vector<const LiveEventInstance*>& events) const {
    for (const LiveEventInstance* event : events)
        if (IsDailyEvent(event->EventId))
            return event->EventId;
    return events.empty() ? std::string() : events.back()->EventId;
}
std::string LiveEventsManager::GetMainEventForCharacter(const AvailableCharacter& character) const {
    return MainOf(Affecting(TemporaryMultiplierType::Character, character.ID(), ProductOf(*character.Data)));
}
std::string LiveEventsManager::GetMainEventForBoard(const AvailableBoard& board) const {
    return MainOf(Affecting(TemporaryMultiplierType::Hoverboard, board.ID(), board.Data->UnlockProduct()));
}

bool LiveEventsManager::IsProductEvent(const std::string& eventId) const {
    const auto* const occurrence = GetCurrentOccurrenceData(eventId);
    return occurrence && !occurrence->ProductToGroups.empty();
}
bool LiveEventsManager::IsSelling(const std::string& productId) const {
    return std::ranges::any_of(_eventsHappening, [&](const auto& entry) {
        const auto* const occurrence = entry.second.GetCurrentOccurrenceData();
        return occurrence && occurrence->IsAddingProduct(productId);
    });
}
// Products without a record are left out, so the result can be empty although IsProductEvent says
// true. A product added to two groups is listed twice.
std::vector<Data::ProductData*> LiveEventsManager::GetProductsForEvent(const std::string& eventId) const {
    std::vector<Data::ProductData*> products;
    const auto* const occurrence = GetCurrentOccurrenceData(eventId);
    auto* const records = GameDataManager::Instance().Products();
    if (occurrence && records)
        for (const Data::AddProductToGroupData& added : occurrence->ProductToGroups)
            if (Data::ProductData* const product = records->GetProduct(added.ProductId))
                products.push_back(product);
    return products;
}

// The place in the list tells the overrides apart: 0 is the mega jackpot, 1 the super mega one, so
// their order in game data matters. With a single override, index 1 gives null, since 1 < 1 fails.
static const Data::LootTableOverride* OverrideAt(const LiveEventInstance* event, std::size_t index) {
    return event && index < event->Data->LootTableOverrides.size() ? &event->Data->LootTableOverrides[index] : nullptr;
}
// Takes null and passes it on, so an unknown event, a missing override and an empty list all end
// as null.
static const Data::LootTableEntryData* FirstEntryOf(const Data::LootTableOverride* jackpot) {
    return jackpot && !jackpot->ToOverrideWith.empty() ? &jackpot->ToOverrideWith[0] : nullptr;
}
const Data::LootTableOverride* LiveEventsManager::GetMegaJackpotLootTableOverride(const std::string& eventId) const {
    return OverrideAt(Find(eventId), 0);
}
const Data::LootTableOverride* LiveEventsManager::GetSuperMegaJackpotLootTableOverride(
    const std::string& eventId) const {
    return OverrideAt(Find(eventId), 1);
}
const Data::LootTableEntryData* LiveEventsManager::GetMegaJackpotRewardEntry(const std::string& eventId) const {
    return FirstEntryOf(GetMegaJackpotLootTableOverride(eventId));
}
const Data::LootTableEntryData* LiveEventsManager::GetSuperMegaJackpotRewardEntry(const std::string& eventId) const {
    return FirstEntryOf(GetSuperMegaJackpotLootTableOverride(eventId));
}
const Data::ReviveWithBonusData* LiveEventsManager::GetReviveWithBonusData(const std::string& eventId) const {
    const LiveEventInstance* const event = Find(eventId);
    // The record keeps ownership; the pointer is good only as long as the game data is.
    return event ? event->Data->ReviveWithBonusData.get() : nullptr;
}

// In runs

bool LiveEventsManager::IsEventSpawnID(const std::string& spawnId) const {
    // Only what can really come up counts: a set with chance 0 is skipped whole, and an entry with
    // weight 0 is ignored even if its ID matches.
    return std::ranges::any_of(_eventSpawnSets, [&](const Data::SpawnSetData& set) {
        return set.ActivationChance > 0.0f && std::ranges::any_of(set.SpawnEntries, [&](const auto& entry) {
                   return entry.Weight >= 1 && entry.SpawnID == spawnId;
               });
    });
}

}  // namespace QARVO::Dunrail::Meta
