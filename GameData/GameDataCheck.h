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

/// A key that nobody reads is a typing error in what comes with the game. In what is published later it may be meant
/// for a newer release.
enum class UnknownKeys { AreMistakes, Pass };

/// What is wrong with a set, a line for each: "products.json: products.torvin.colour: nobody reads this".
///
/// First every key, value and reference against what the records say of themselves. When all of that holds,
/// what the game relies on without a word: it would fail or fall silent in the middle of a run.
std::vector<std::string> CheckGameData(const std::shared_ptr<Engine::JsonDict>& set,
                                       UnknownKeys unknownKeys = UnknownKeys::AreMistakes);

/// The second half alone.
std::vector<std::string> CheckGameDataRules(Data::DunrailGameData& data);

}  // namespace QARVO::Dunrail::Meta
