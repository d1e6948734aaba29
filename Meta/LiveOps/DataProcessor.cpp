/*
 * Loads game data, puts into it what the live events and promotions of the moment change, and
 * tells listeners when it is ready. LoadAndProcessData loads and deserializes first, waits for a
 * run to end, then applies and processes in one stretch. ProcessPreparedData does the processing
 * alone, on data that is already there. For events, old multipliers are cleared, the events that
 * are on are found, and each is applied in turn.
 */
#include "Meta/LiveOps/DataProcessor.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Engine/PerWorld.h"
#include "Engine/Platform/Log.h"
#include "Engine/Types.h"
#include "GameData/Delivery/TolvarHelperAsync.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/LiveEvents.h"
#include "GameData/Records/LootTables.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Shop.h"
#include "Meta/Goals/CharacterHuntManager.h"
#include "Meta/LiveOps/LiveEventsManager.h"
#include "Meta/LiveOps/Promotions.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Profile/ProfileManager.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

namespace {

// Events

void OverrideEntries(Data::LootTableDataCollection& tables, const Data::LootTableOverride& override) {
    Data::LootTableData* const table = tables.GetLootTableData(override.LootTableId);
    if (!table)
        return;
    // The lists go in pairs, and the rest of the longer one is ignored: three entries to override
    // and two to override with make two pairs. Pairs are applied in order, so a later one also
    // replaces what an earlier one has just put in.
    const std::size_t count = std::min(override.ToOverride.size(), override.ToOverrideWith.size());
    for (std::size_t i = 0; i < count; ++i)
        std::ranges::replace(table->Entries, override.ToOverride[i], override.ToOverrideWith[i]);
}

void ApplyEvent(Data::DunrailGameData& gameData, const LiveEventInstance& event,
                std::vector<Data::SpawnSetData>& spawnSets) {
    if (event.Data->SpawnSetData)
        spawnSets.push_back(*event.Data->SpawnSetData);
    if (gameData.LootTables)
        for (const Data::LootTableOverride& override : event.Data->LootTableOverrides)
            OverrideEntries(*gameData.LootTables, override);
    // Spawn set and loot tables belong to the event as a whole. What follows belongs to one
    // occurrence, so an event without data for the current one ends here.
    Data::RecurringLiveEventData* const occurrence = event.GetCurrentOccurrenceData();
    if (!occurrence)
        return;
    if (gameData.Products && gameData.Shop)
        for (const Data::AddProductToGroupData& added : occurrence->ProductToGroups)
            AddToGroup(gameData.Products->GetProduct(added.ProductId), gameData.Shop->GetProductGroup(added.GroupId),
                       Data::ProductOrigin::Event);
    for (const Data::TemporaryMultiplierData& multiplier : occurrence->Multipliers)
        AppManagers::ScoreMultiplier().AddEventScoreMultiplier(event.EventId, multiplier);
    if (occurrence->CharacterSetSelection)
        AppManagers::CharacterHunt().ApplyEventData(occurrence->CharacterSetSelection.get(), event.TimeSlot,
                                                    event.EventId);
}

void ProcessLiveEvents(Data::DunrailGameData& gameData) {
    // Emptied before the events add theirs, so that those which are over leave nothing behind.
    AppManagers::ScoreMultiplier().ClearContentMultipliers();
    LiveEventsManager& events = AppManagers::LiveEvents();
    events.FindEventsHappening(gameData);
    std::vector<Data::SpawnSetData> spawnSets;
    for (const auto& [id, event] : events.GetEventsHappening()) {
        try {
            ApplyEvent(gameData, event, spawnSets);
        } catch (const std::exception& failure) {  // the others still count
            Engine::LogError("The event " + id + " can't be applied: " + failure.what());
        }
    }
    // Replaces the former sets even when no event brought one: an empty list takes away those of
    // ended events.
    events.SetEventSpawnSets(std::move(spawnSets));
}

// Reading anew

/// Whether somebody reads. Who does holds the flag: when the game is closed meanwhile, his work ends after
/// the world.
std::shared_ptr<bool> InProgressFlag() {
    static Engine::PerWorld<std::shared_ptr<bool>> flag;
    if (!*flag)
        *flag = std::make_shared<bool>(false);
    return *flag;
}

// Holds the flag up for as long as it lives. As a local of the coroutine it lowers the flag on
// each way out, also when loading throws.
class Busy {
public:
    explicit Busy(std::shared_ptr<bool> flag) : _flag(std::move(flag)) { *_flag = true; }
    // The end of a copy would lower the flag while the original is still at work.
    Busy(const Busy&) = delete;
    ~Busy() { *_flag = false; }

private:
    std::shared_ptr<bool> _flag;
};

}  // namespace

void DataProcessor::ProcessGameData(Data::DunrailGameData& gameData) {
    Engine::LogInfo("ProcessGameData started");
    ProcessLiveEvents(gameData);
    ProcessPromotions(gameData);
    Engine::LogInfo("ProcessGameData ended");
}
void DataProcessor::ProcessPreparedData() {
    if (ProfileModel* const profile = ProfileManager::Current())
        profile->ForgetTheFuture(AppCore::ClientTime());
    GameDataManager& data = GameDataManager::Instance();
    if (data.HasDataObject())
        ProcessGameData(*data.DataObject());
}

bool DataProcessor::ProcessInProgress() { return *InProgressFlag(); }

Engine::Task<void> DataProcessor::LoadAndProcessData() {
    if (ProcessInProgress()) {
        co_await Engine::Yield();
        co_return;
    }
    // Nothing suspends between the test above and this line, so two calls on the main thread can't
    // both get through.
    const Busy busy(InProgressFlag());
    TolvarHelperAsync& sets = TolvarHelperAsync::Instance();
    auto data = co_await sets.DeserializeGameData(co_await sets.LoadGameData());
    // The data read waits here, not yet applied, and the flag stays up: calls made during the run
    // end early.
    while (AppManagers::CoreRunner().IsInActiveRun)
        co_await Engine::Yield();
    // No suspension from here to the signal: other tasks on this thread never meet data that is
    // applied but not processed.
    sets.ApplyGameData(std::move(data));
    ProcessPreparedData();
    GameDataManager::Instance().OnGameDataProcessed.Raise();
}

}  // namespace QARVO::Dunrail::Meta
