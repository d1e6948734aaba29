#pragma once

#include "Engine/Recycled.h"
#include "Foundation/Systems/DataAssetSystem.h"
#include "GameData/Records/SpawnData.h"

#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

namespace QARVO::Dunrail {

class QarvoRandomContainer;
class SpawnID;
class SpawnIDCollection;
class SpawnLocation;

enum class EntryValidationState {
    Valid,
    NoSpawnIDFound,
    ZeroWeight,
    TooClose,
    WrongGroup,
    NoWordHunt,
    NoTokens,
    NoMysteryPowerup,
};

/// Decides which item lies where on the track, by the sets of game data and live events.
///
/// Places are filled once, in the frame in which their part of the track is placed. What is placed while the
/// runner flies stays empty.
class SpawnController final : public Common::DataAssetSystem {
public:
    using SpawnSetData = Meta::Data::SpawnSetData;
    using SpawnEntryData = Meta::Data::SpawnEntryData;
    using Entries = std::vector<const SpawnEntryData*, Engine::Recycled<const SpawnEntryData*>>;

    void ResetSpawnController();  // a run begins
    void RegisterSpawnLocation(SpawnLocation& location);
    void UpdateSpawns();  // once a frame, after the track was built
    void WorldReposition(float amount);

    void UpdateActiveSpawnSets();
    void FillAllSpawnLocations();
    bool TryActivateSpawnSet(const SpawnSetData& set);
    bool TryFillSpawnLocation(const SpawnSetData& set, SpawnLocation& location);
    Entries GetValidEntries(const SpawnSetData& set, const SpawnLocation* location) const;
    EntryValidationState ValidateEntry(const SpawnEntryData& entry, const SpawnLocation* location) const;
    Engine::Ref<SpawnID> PickSpawnIDFromEntries(const Entries& entries);

    /// Items that others have put on the track count, too.
    void NotifySpawnIDUsed(const Engine::Ref<SpawnID>& id, float z);
    float GetLastSpawnZ(const std::string& id) const;

    void ForceNextSpawn(const Engine::Ref<SpawnID>& id);  // at the next free place
    void AddDebugSpawnSet(const SpawnSetData& set);

    bool CanSpawnWordHunt() const;
    bool CanSpawnCharacterWordHunt() const;
    bool CanSpawnToken() const;
    bool CanSpawnMysteryPowerup() const { return _mysteryPowerupActive; }

private:
    friend void Describe(Engine::TypeBuilder<SpawnController>& type);
    void PurgeAnyInvalidBlockingSets();
    bool FillForced();
    bool IsFlying() const;

    // Set in content.
    bool _showDebugLogs = false;
    Engine::Ref<QarvoRandomContainer> _qarvoRandomContainer;
    Engine::Ref<SpawnIDCollection> _spawnIds;
    Engine::Ref<SpawnID> _wordHuntSpawnID;
    Engine::Ref<SpawnID> _characterWordHuntSpawnID;
    Engine::Ref<SpawnID> _tokenSpawnID;
    Engine::Ref<SpawnID> _mysteryPowerupID;

    std::unordered_map<std::string, float> _lastSpawnZ;  // of sets and of kinds of items, by their names
    std::vector<Engine::Ref<SpawnLocation>> _pendingLocations;
    std::vector<SpawnSetData> _activeSpawnSets;
    std::optional<SpawnSetData> _debugSpawnSet;
    Engine::Ref<SpawnID> _forcedSpawn;
    bool _mysteryPowerupActive = false;
};

}  // namespace QARVO::Dunrail
