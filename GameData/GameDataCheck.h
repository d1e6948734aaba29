#pragma once

#include "GameData/Records/DunrailGameData.h"

#include <string>
#include <vector>

namespace Engine {
class JsonDict;
}

namespace QARVO::Dunrail::Meta {

/// The set that came with the game, as one tree: its objects under their names. Throws when it isn't whole.
std::shared_ptr<Engine::JsonDict> ReadShippedGameData();

struct GameDataMistake {
    std::string what;  // "products.json: products.torvin.colour: nobody reads this"

    /// The game would fail, or fall silent in the middle of a run. Else it plays on, though not as its designers
    /// meant it; a key that nobody reads may even be meant for a newer release.
    bool breaksTheGame = true;
};

/// What is wrong with a set. What comes with the game should have no mistake at all, what is published later none
/// that breaks the game.
///
/// First every key, value and reference against what the records say of themselves. When nothing is broken there,
/// what the game relies on without a word.
std::vector<GameDataMistake> CheckGameData(const std::shared_ptr<Engine::JsonDict>& set);

/// The second half alone.
std::vector<GameDataMistake> CheckGameDataRules(Data::DunrailGameData& data);

/// Looks, boards, cities, pictures, items and cards of the shop are found by the ids in the data. Tells which of them
/// the loaded content lacks: players would buy an empty stand, or miss an offer.
std::vector<std::string> FindMissingContent(const std::shared_ptr<Engine::JsonDict>& set);

}  // namespace QARVO::Dunrail::Meta
