/*
 * Decides what appears at the spawn locations of newly placed track. Locations register themselves
 * and wait until UpdateSpawns, which sorts them, lets the active spawn sets fill them by priority
 * and settles the rest as empty. A set passes its chance, then its distance rule, then offers its
 * valid entries to a weighted pick. The last z of each set and spawn ID is remembered for those
 * distance rules, and WorldReposition must be called with every shift of the world to keep it
 * right. ResetSpawnController starts all this afresh.
 */
#include "RunnerCore/Track/Spawning/SpawnController.h"

#include "App/AppManagers.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/Types.h"
#include "Foundation/Collections/ListExtensions.h"
#include "Foundation/Random/QarvoRandomContainer.h"
#include "GameData/GameDataManager.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Goals/CharacterHuntManager.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Meta/Goals/WordHuntManager.h"
#include "Meta/LiveOps/LiveEventsManager.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Track/Spawning/SpawnLocation.h"
#include "RunnerCore/Track/Spawning/Spawner.h"

#include <strings.h>
#include <algorithm>
#include <limits>

namespace QARVO::Dunrail {

using Engine::Format;
using Engine::Ref;
using Meta::AppManagers;

static void Log(const std::string& text) { Engine::LogInfo("[SpawnController] " + text); }

// Forgets places, waiting locations and a forced spawn, but not the debug set, which is added
// again with the others.
void SpawnController::ResetSpawnController() {
    _lastSpawnZ.clear();
    _pendingLocations.clear();
    _forcedSpawn = {};
    UpdateActiveSpawnSets();
    _mysteryPowerupActive = _mysteryPowerupID && AppManagers::LiveEvents().IsEventSpawnID(_mysteryPowerupID->Name());
}

void SpawnController::UpdateActiveSpawnSets() {
    // Works on a copy, since sets are purged from it and sorted while the game data has to stay as
    // it is.
    _activeSpawnSets = Meta::GameDataManager::Instance().SpawnData()->SpawnSets;
    const auto& events = AppManagers::LiveEvents().EventSpawnSets();
    _activeSpawnSets.insert(_activeSpawnSets.end(), events.begin(), events.end());
    if (_debugSpawnSet)
        _activeSpawnSets.push_back(*_debugSpawnSet);
    PurgeAnyInvalidBlockingSets();
    // The sort is stable, so sets of equal priority keep their order: game data first, then live
    // events, then the debug set.
    std::stable_sort(_activeSpawnSets.begin(), _activeSpawnSets.end(),
                     [](const auto& a, const auto& b) { return a.Priority > b.Priority; });

    if (!_showDebugLogs)
        return;
    std::string text = "Active Spawn Sets:\n";
    for (const SpawnSetData& set : _activeSpawnSets)
        text += Format("ID: {0}. Priority: {1}. ActivationChance: {2}. AllowOther: {3}\n", set.ID, set.Priority,
                       set.ActivationChance, set.AllowsOtherSpawnSets);
    Log(text);
}

// There is room for one debug set; a second call replaces the first. The reset also drops the
// locations that wait at that moment.
void SpawnController::AddDebugSpawnSet(const SpawnSetData& set) {
    _debugSpawnSet = set;
    ResetSpawnController();
}

// A set that has nothing to give must not keep the others from giving something.
void SpawnController::PurgeAnyInvalidBlockingSets() {
    std::erase_if(_activeSpawnSets, [&](const SpawnSetData& set) {
        // Without a location the checks for distance and group are skipped, so a set is removed
        // only if it could give nothing anywhere at the moment. It stays away until
        // UpdateActiveSpawnSets builds the list again.
        if (set.AllowsOtherSpawnSets || !GetValidEntries(set, nullptr).empty())
            return false;
        if (_showDebugLogs)
            Log("Removing invalid, blocking spawn set '" + set.ID + "'");
        return true;
    });
}

void SpawnController::RegisterSpawnLocation(SpawnLocation& location) { _pendingLocations.push_back(location); }

// A missing system, character or motor counts as not flying, so spawning then goes on as usual.
bool SpawnController::IsFlying() const {
    const auto system = Common::SystemProvider::Instance().GetSystem<MainCharacterSystem>();
    const auto character = system ? system->MainCharacter() : Ref<CharacterInfo>();
    return character && character->Motor() && character->Motor()->IsFlying();
}

void SpawnController::UpdateSpawns() {
    // Copies that were made ahead register, too, and so do those that have just been parked.
    std::erase_if(_pendingLocations, [](const auto& location) { return !location || !location->IsOnPlacedTrack(); });
    if (_pendingLocations.empty())
        return;
    if (_showDebugLogs) {
        std::string text = "Trying to fill SpawnLocations:\n";
        for (const auto& location : _pendingLocations)
            text +=
                Format("LocationZ: {0}. Group: {1}.\n", location->GetTransform().Position().z, location->SpawnGroup());
        Log(text);
    }
    // During a flight nothing is picked: the locations are settled as empty below, while a forced
    // spawn keeps waiting and the remembered places stay unchanged.
    if (!IsFlying())
        FillAllSpawnLocations();
    // A location gets one try. Whatever the sets left free is filled with no spawner, and the list
    // is cleared, so it isn't offered again in the next update.
    for (const auto& location : _pendingLocations)
        if (!location->HasBeenFilled())
            location->FillSpawnLocation({});
    _pendingLocations.clear();
}

void SpawnController::FillAllSpawnLocations() {
    if (_pendingLocations.empty())
        return;
    std::stable_sort(_pendingLocations.begin(), _pendingLocations.end(),
                     [](const auto& a, const auto& b) { return a->CompareTo(*b) < 0; });
    // A forced spawn takes the whole round: one location gets it, and the others are left for
    // UpdateSpawns to settle as empty. If no location was free it keeps waiting, and the sets get
    // their turn.
    if (_forcedSpawn && FillForced())
        return;
    // Done again each round, because entries can lose their validity during a run, for instance
    // when a hunt has no letter left. It has to come before the loop, as erasing would upset the
    // references into the list.
    PurgeAnyInvalidBlockingSets();
    for (const SpawnSetData& set : _activeSpawnSets) {
        TryActivateSpawnSet(set);
        // A blocking set ends the round even if its chance failed or it filled nothing; sets of
        // lower priority then get no turn.
        if (!set.AllowsOtherSpawnSets)
            return;
    }
}

bool SpawnController::FillForced() {
    // The list is sorted by now, so this is the first free location in that order. Group, weight
    // and distance aren't checked for a forced spawn, nor is its place noted in _lastSpawnZ.
    const auto free = std::find_if(_pendingLocations.begin(), _pendingLocations.end(),
                                   [](const auto& location) { return !location->HasBeenFilled(); });
    if (free == _pendingLocations.end())
        return false;
    if (_showDebugLogs)
        Log("Forcing SpawnID: " + _forcedSpawn->Name());
    (*free)->FillSpawnLocation(_forcedSpawn->GetSpawner());
    _forcedSpawn = {};
    return true;
}

bool SpawnController::TryActivateSpawnSet(const SpawnSetData& set) {
    // One draw counts for all locations of this round: with a chance of 0.25, a draw of 0.4 skips
    // the set everywhere.
    if (_qarvoRandomContainer->Random().Value() > set.ActivationChance)
        return false;
    bool hasFilledAny = false;
    // The try stands before the || so that it is made for each free location, also after one has
    // been filled.
    for (const auto& location : _pendingLocations)
        if (!location->HasBeenFilled())
            hasFilledAny = TryFillSpawnLocation(set, *location) || hasFilledAny;
    return hasFilledAny;
}

bool SpawnController::TryFillSpawnLocation(const SpawnSetData& set, SpawnLocation& location) {
    const float z = location.GetTransform().Position().z;
    // With the last spawn at 60 and a minimum distance of 50, a location at 100 is refused and one
    // at 110 is taken. Because the locations come sorted and each success is noted at once, this
    // also keeps distance within one round.
    if (z < GetLastSpawnZ(set.ID) + static_cast<float>(set.MinDistanceToPrevious))
        return false;
    if (_showDebugLogs)
        Log(Format("Activating Spawn Set '{0}'. Last Spawn: {1} (+{2})\nLocationZ: {3}. Group: {4}", set.ID,
                   GetLastSpawnZ(set.ID), set.MinDistanceToPrevious, z, location.SpawnGroup()));
    const Entries entries = GetValidEntries(set, &location);
    const Ref<SpawnID> id = PickSpawnIDFromEntries(entries);
    if (!id)
        return false;
    if (_showDebugLogs) {
        std::string text = Format("Picked SpawnID '{0}' for location {1} from:\n", id->Name(), z);
        for (const SpawnEntryData* entry : entries)
            text += Format("ID: {0}. Weight: {1}. LastSpawn: {2} (+{3})\n", entry->SpawnID, entry->Weight,
                           GetLastSpawnZ(entry->SpawnID), entry->MinDistanceToPrevious);
        Log(text);
    }
    location.FillSpawnLocation(id->GetSpawner());
    // Sets and spawn IDs share one map, so a set must not bear the name of a spawn ID, or their
    // distances would mix.
    _lastSpawnZ[set.ID] = z;
    _lastSpawnZ[id->Name()] = z;
    return true;
}

float SpawnController::GetLastSpawnZ(const std::string& id) const {
    const auto last = _lastSpawnZ.find(id);
    // What has never been spawned counts as infinitely far back, so its distance rule lets it
    // through.
    return last == _lastSpawnZ.end() ? std::numeric_limits<float>::lowest() : last->second;
}

// The result points into the set's own entries and is good only as long as that set stays where it
// is.
SpawnController::Entries SpawnController::GetValidEntries(const SpawnSetData& set,
                                                          const SpawnLocation* location) const {
    Entries valid;
    std::string text;
    for (const SpawnEntryData& entry : set.SpawnEntries) {
        const EntryValidationState state = ValidateEntry(entry, location);
        if (state == EntryValidationState::Valid)
            valid.push_back(&entry);
        if (_showDebugLogs)
            text += Format("ID: {0}. State: {1}\n", entry.SpawnID, state);
    }
    if (_showDebugLogs)
        Log("Validated entries:\n" + text);
    return valid;
}

// The first check that fails gives the state. A null location asks whether the entry could be used
// at all; isTooClose reads the location and may be called only behind a check for it.
EntryValidationState SpawnController::ValidateEntry(const SpawnEntryData& entry, const SpawnLocation* location) const {
    const auto is = [&](const Ref<SpawnID>& special) { return special && special->Name() == entry.SpawnID; };
    const auto isTooClose = [&] {
        return location->GetTransform().Position().z <
               GetLastSpawnZ(entry.SpawnID) + static_cast<float>(entry.MinDistanceToPrevious);
    };
    Ref<SpawnID> id;
    if (!_spawnIds || !_spawnIds->TryGetAsset(entry.SpawnID, id))
        return EntryValidationState::NoSpawnIDFound;
    if (entry.Weight < 1)
        return EntryValidationState::ZeroWeight;
    if (location && isTooClose())
        return EntryValidationState::TooClose;
    if ((is(_wordHuntSpawnID) && !CanSpawnWordHunt()) ||
        (is(_characterWordHuntSpawnID) && !CanSpawnCharacterWordHunt()))
        return EntryValidationState::NoWordHunt;
    if (is(_tokenSpawnID) && !CanSpawnToken())
        return EntryValidationState::NoTokens;
    if (is(_mysteryPowerupID) && !CanSpawnMysteryPowerup())
        return EntryValidationState::NoMysteryPowerup;
    if (location && !Common::ContainsElement(entry.Groups, location->SpawnGroup()))
        return EntryValidationState::WrongGroup;
    return EntryValidationState::Valid;
}

// The picked element is itself a pointer, hence the double step to its ID. The ID is looked up
// here again because callers may bring entries that ValidateEntry hasn't seen. None comes back if
// there is no pick or the ID is unknown.
Ref<SpawnID> SpawnController::PickSpawnIDFromEntries(const Entries& entries) {
    const auto* const picked = _qarvoRandomContainer->Random().WeightedElement(entries);
    Ref<SpawnID> id;
    return picked && _spawnIds->TryGetAsset((*picked)->SpawnID, id) ? id : Ref<SpawnID>();
}

void SpawnController::NotifySpawnIDUsed(const Ref<SpawnID>& id, float z) {
    // The remembered place only moves forward here: with 300 noted, a report of 250 changes
    // nothing. Only the spawn ID is noted, not a set.
    if (z > GetLastSpawnZ(id->Name()))
        _lastSpawnZ[id->Name()] = z;
}

// An unknown ID changes nothing, so one that waits already stays; a known one replaces it.
void SpawnController::ForceNextSpawn(const Ref<SpawnID>& id) {
    if (Ref<SpawnID> known; id && _spawnIds->TryGetAsset(id->Name(), known))
        _forcedSpawn = known;
}

void SpawnController::WorldReposition(float amount) {
    // Distances survive the shift: a spawn noted at 950 moves to -50 after 1000, and a location
    // that was at 1030 is at 30, still 80 ahead.
    for (auto& [id, z] : _lastSpawnZ)
        z -= amount;
}

bool SpawnController::CanSpawnWordHunt() const {
    return AppManagers::WordHunt().WordHuntInstance.GetCurrentLetter().has_value();
}
bool SpawnController::CanSpawnCharacterWordHunt() const {
    const auto& hunt = AppManagers::CharacterHunt().CharacterHuntInstance;
    const std::string selected = AppManagers::Characters().SelectedCharacter().Character;
    // The hunt's word is compared with the selected character's name, ignoring case, so the
    // letters come only while that character is played.
    return hunt.GetCurrentLetter() && strcasecmp(selected.c_str(), hunt.CurrentWord.c_str()) == 0;
}
bool SpawnController::CanSpawnToken() const {
    // Whether a token is due is asked only while the pool still has some.
    return AppManagers::SeasonHunt().HasTokensLeftInPool() && AppManagers::SeasonHunt().ShouldSpawnToken();
}

void Describe(Engine::TypeBuilder<SpawnController>& type) {
    type.Base<Common::DataAssetSystem>()
        .Field<&SpawnController::_showDebugLogs>()
        .Field<&SpawnController::_qarvoRandomContainer>()
        .Field<&SpawnController::_spawnIds>()
        .Field<&SpawnController::_wordHuntSpawnID>()
        .Field<&SpawnController::_characterWordHuntSpawnID>()
        .Field<&SpawnController::_tokenSpawnID>()
        .Field<&SpawnController::_mysteryPowerupID>();
}
static const Engine::Described<SpawnController> controller;

}  // namespace QARVO::Dunrail
