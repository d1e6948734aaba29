#pragma once

#include "Engine/OrderedMap.h"
#include "Engine/Types.h"

#include <string>
#include <vector>

namespace QARVO::Dunrail::Migration {

/// What the characters, boards and looks of the game's first publisher are called today. Lies in the
/// settings, for it is a list that grows with each old save that somebody finds.
class MombiDataMappings {
public:
    using Ids = Engine::OrderedMap<std::string, std::string>;

    Ids Characters;
    Ids Boards;
    Ids BoardThemes;                                       // to upgrades
    Engine::OrderedMap<std::string, Ids> ThemesOfBoard;    // where one board differs
    Engine::OrderedMap<std::string, int> CharacterTokens;  // to currencies
    std::string CharacterWithSingleOutfit;  // his only unlocked look counts as the second, whatever its number
};
void Describe(Engine::TypeBuilder<MombiDataMappings>& type);

}  // namespace QARVO::Dunrail::Migration
