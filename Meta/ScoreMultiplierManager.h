/*
 * Gives the run's score multiplier as a sum of parts: a base from mission sets and cities, and a
 * temporary addition from the selected character and board. The parts are added, not multiplied
 * with each other. Some are stored and must be refreshed after their sources change, while the
 * per-item getters read the two maps directly and are current at once.
 */
#pragma once

#include "Engine/Event.h"
#include "GameData/Records/LiveEvents.h"
#include "Meta/ItemScoreMultiplierMap.h"

#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta {

/// What multiplies the points of every run: finished mission sets, owned cities, and what live events add to
/// the selected character and board.
class ScoreMultiplierManager {
public:
    // Carries no value; listeners read the getters again. It follows a refresh of the added
    // multipliers or a mission set update, but not a bare RecalculateMissionMultiplier or a change
    // to the maps.
    Engine::Signal<> OnScoreMultiplierUpdated;

    void Initialize();

    int BaseMultiplier() const { return _currentMissionsMultiplier + CitiesMultiplier(); }
    // With 5 from missions, 2 from cities, 3 from the character and 1 from the board this is 11.
    int BaseMultiplierSum() const { return BaseMultiplier() + TemporaryBaseMultipliers(); }
    // Reads the stored sums, so it can lag behind the maps until the next refresh.
    int TemporaryBaseMultipliers() const { return _characterMultiplierSum + _boardMultiplierSum; }
    int CitiesMultiplier() const;
    int MaxCitiesMultiplier() const;
    int MissionSetMultiplier() const { return _currentMissionsMultiplier; }
    int MaxMissionMultiplier() const;

    // To be called after the maps have changed; a new selection of character or board triggers it
    // by itself.
    void RefreshAddedMultipliers();
    // Computed afresh and not stored, unlike TemporaryBaseMultipliers.
    int GetSelectedCharacterMultiplierSum() const;
    int GetSelectedBoardMultiplierSum() const;
    void RecalculateMissionMultiplier();

    const ItemScoreMultiplierMap& CharacterMultipliers() const { return _characterMultipliers; }
    const ItemScoreMultiplierMap& BoardMultipliers() const { return _boardMultipliers; }
    using Multipliers = ItemScoreMultiplierMap::Multipliers;
    const Multipliers& GetCharacterMultipliers(const std::string& characterId) const {
        return _characterMultipliers.GetMultipliers(characterId);
    }
    const Multipliers& GetBoardMultipliers(const std::string& boardId) const {
        return _boardMultipliers.GetMultipliers(boardId);
    }
    int GetCharacterTotalMultiplierValue(const std::string& characterId) const {
        return _characterMultipliers.GetTotalMultiplierValue(characterId);
    }
    int GetBoardTotalMultiplierValue(const std::string& boardId) const {
        return _boardMultipliers.GetTotalMultiplierValue(boardId);
    }
    // Only the share that one event adds to the character, where the total above covers all its
    // multipliers.
    int GetCharacterEventMultiplierValue(const std::string& characterId, const std::string& eventId) const {
        return _characterMultipliers.GetEventMultiplierValue(characterId, eventId);
    }
    int GetBoardEventMultiplierValue(const std::string& boardId, const std::string& eventId) const {
        return _boardMultipliers.GetEventMultiplierValue(boardId, eventId);
    }
    const Multipliers& GetSelectedCharacterMultipliers() const;
    const Multipliers& GetSelectedBoardMultipliers() const;
    int GetItemTotalMultiplierValue(const std::string& itemId, Data::TemporaryMultiplierType itemType) const;
    // Null for types other than boards and characters.
    const Multipliers* GetItemMultipliers(const std::string& itemId, Data::TemporaryMultiplierType itemType) const;

    void ClearContentMultipliers();
    void AddEventScoreMultiplier(const std::string& eventId, const Data::TemporaryMultiplierData& multiplier);

private:
    void HandleMissionSetUpdated();

    // Both sums belong to the selection at the last refresh.
    int _characterMultiplierSum = 0;
    int _boardMultiplierSum = 0;
    int _currentMissionsMultiplier = 0;  // 0 until the missions are known
    ItemScoreMultiplierMap _characterMultipliers;
    ItemScoreMultiplierMap _boardMultipliers;
};

}  // namespace QARVO::Dunrail::Meta
