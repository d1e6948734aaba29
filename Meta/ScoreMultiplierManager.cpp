/*
 * Works out the score multiplier from mission sets, cities, and the live event bonuses of the
 * selected character and board. The mission part and the two bonus sums are stored, and the
 * changes subscribed to in Initialize renew them; the city part is computed whenever it is asked
 * for. Live event bonuses are entered per item through AddEventScoreMultiplier and count in the
 * stored sums only after the next RefreshAddedMultipliers.
 */
#include "Meta/ScoreMultiplierManager.h"

#include "App/AppManagers.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/MissionSets.h"
#include "Meta/Collection/BoardsManager.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Collection/CitiesManager.h"
#include "Meta/Goals/MissionsManager.h"
#include "Meta/LiveOps/LiveEventsManager.h"
#include "Profile/ProfileManager.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

// Only subscribes. The stored values keep their zeros until an event arrives or somebody calls the
// recalculating methods.
void ScoreMultiplierManager::Initialize() {
    // All managers live together in their registry, so nobody has to unsubscribe.
    AppManagers::Missions().OnActiveMissionSetUpdated.Add({this, &ScoreMultiplierManager::HandleMissionSetUpdated});
    AppManagers::Characters().OnSelectedCharacterChanged.Add({this, &ScoreMultiplierManager::RefreshAddedMultipliers});
    AppManagers::Boards().OnSelectedBoardChanged.Add({this, &ScoreMultiplierManager::RefreshAddedMultipliers});
}

int ScoreMultiplierManager::CitiesMultiplier() const {
    // Owning 3 cities gives 2; owning none gives 0 instead of -1.
    return std::max(AppManagers::Cities().OwnedCitiesAmount() - 1, 0);  // the first one comes with the game
}
int ScoreMultiplierManager::MaxCitiesMultiplier() const {
    // The size is cast before the subtraction, as an unsigned 0 - 1 would wrap around to a huge
    // number.
    return std::max(static_cast<int>(AppManagers::Cities().GetCities().size()) - 1, 0);
}
int ScoreMultiplierManager::MaxMissionMultiplier() const {
    const Data::MissionsData* const missions = GameDataManager::Instance().Missions();
    // One above the number of story sets, because the multiplier starts at 1 with the first set:
    // 30 sets allow 31. Without mission data the cap is 1.
    return missions ? static_cast<int>(missions->StorySets.size()) + 1 : 1;
}

void ScoreMultiplierManager::RefreshAddedMultipliers() {
    // Both sums are renewed before the signal, so a listener never sees a new character's sum
    // beside an old board's.
    _characterMultiplierSum = GetSelectedCharacterMultiplierSum();
    _boardMultiplierSum = GetSelectedBoardMultiplierSum();
    OnScoreMultiplierUpdated.Raise();
}

int ScoreMultiplierManager::GetSelectedCharacterMultiplierSum() const {
    // Until the run tutorial is completed the bonus counts as 0. This is looked up at the time of
    // the call, so the stored sum follows only at the next refresh.
    return ProfileManager::IsRunTutorialCompleted()
               ? GetCharacterTotalMultiplierValue(AppManagers::Characters().SelectedCharacter().Character)
               : 0;
}
int ScoreMultiplierManager::GetSelectedBoardMultiplierSum() const {
    const std::string& board = AppManagers::Boards().SelectedBoard();
    // No board may be selected, which shows as an empty id and adds nothing.
    return ProfileManager::IsRunTutorialCompleted() && !board.empty() ? GetBoardTotalMultiplierValue(board) : 0;
}

void ScoreMultiplierManager::RecalculateMissionMultiplier() {
    // The index counts from 0, so index 4 gives 5. With 30 story sets, index 35 is held at 31.
    // Nothing is raised here; callers who need listeners to know must raise the signal themselves.
    _currentMissionsMultiplier = std::min(AppManagers::Missions().CurrentMissionSetIndex() + 1, MaxMissionMultiplier());
}
void ScoreMultiplierManager::HandleMissionSetUpdated() {
    RecalculateMissionMultiplier();
    OnScoreMultiplierUpdated.Raise();
}

const ScoreMultiplierManager::Multipliers& ScoreMultiplierManager::GetSelectedCharacterMultipliers() const {
    return GetCharacterMultipliers(AppManagers::Characters().SelectedCharacter().Character);
}
const ScoreMultiplierManager::Multipliers& ScoreMultiplierManager::GetSelectedBoardMultipliers() const {
    return GetBoardMultipliers(AppManagers::Boards().SelectedBoard());
}
// The pointer leads into this manager's own maps, so callers must not keep it across changes to
// them. Null means the type has no map, which differs from an item without multipliers.
const ScoreMultiplierManager::Multipliers* ScoreMultiplierManager::GetItemMultipliers(
    const std::string& itemId, Data::TemporaryMultiplierType itemType) const {
    if (itemType == Data::TemporaryMultiplierType::Hoverboard)
        return &GetBoardMultipliers(itemId);
    if (itemType == Data::TemporaryMultiplierType::Character)
        return &GetCharacterMultipliers(itemId);
    return nullptr;
}
int ScoreMultiplierManager::GetItemTotalMultiplierValue(const std::string& itemId,
                                                        Data::TemporaryMultiplierType itemType) const {
    // Stays 0 for a type that has no map.
    int sum = 0;
    if (const Multipliers* multipliers = GetItemMultipliers(itemId, itemType))
        for (const auto& multiplier : *multipliers)
            sum += multiplier->Value;
    return sum;
}

// The stored sums keep counting the removed multipliers until RefreshAddedMultipliers runs.
void ScoreMultiplierManager::ClearContentMultipliers() {
    _characterMultipliers.ClearMultipliers();
    _boardMultipliers.ClearMultipliers();
}
void ScoreMultiplierManager::AddEventScoreMultiplier(const std::string& eventId,
                                                     const Data::TemporaryMultiplierData& multiplier) {
    // Multipliers for other types are dropped silently.
    ItemScoreMultiplierMap* const map =
        multiplier.Type == Data::TemporaryMultiplierType::Hoverboard  ? &_boardMultipliers
        : multiplier.Type == Data::TemporaryMultiplierType::Character ? &_characterMultipliers
                                                                      : nullptr;
    if (!map)
        return;
    // The multiplier is tied to the live events manager and carries its event's id, by which one
    // event's share of an item can be asked for later.
    auto added = std::make_shared<EventScoreMultiplier>(AppManagers::LiveEvents());
    added->EventId = eventId;
    added->Value = multiplier.Value;
    // Adds to what the item has already. When a batch is complete, one RefreshAddedMultipliers
    // brings it into the sums and tells the listeners.
    map->AddScoreMultiplier(multiplier.Id, std::move(added));
}

}  // namespace QARVO::Dunrail::Meta
