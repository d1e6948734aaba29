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

/// What is wrong with a set, a line for each: "products.json: products.torvin.colour: nobody reads this".
///
/// First every key, value and reference against what the records say of themselves. When all of that holds,
/// what the game relies on without a word: it would fail or fall silent in the middle of a run.
std::vector<std::string> CheckGameData(const std::shared_ptr<Engine::JsonDict>& set);

/// The second half alone.
std::vector<std::string> CheckGameDataRules(Data::DunrailGameData& data);

}  // namespace QARVO::Dunrail::Meta
