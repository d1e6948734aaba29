/*
 * Ties the id mappings to keys under the settings name `qarvo.mombi.mappings`, from which
 * ToProfileModel fetches them.
 */
#include "Profile/Migration/MombiDataMappings.h"

#include "Foundation/Settings/Settings.h"

namespace QARVO::Dunrail::Migration {

void Describe(Engine::TypeBuilder<MombiDataMappings>& type) {
    type.Marked(Core::Settings::SettingsAttribute("qarvo.mombi.mappings"))
        .Field("characters", &MombiDataMappings::Characters)
        .Field("boards", &MombiDataMappings::Boards)
        .Field("boardThemes", &MombiDataMappings::BoardThemes)
        .Field("themesOfBoard", &MombiDataMappings::ThemesOfBoard)
        .Field("characterTokens", &MombiDataMappings::CharacterTokens)
        .Field("characterWithSingleOutfit", &MombiDataMappings::CharacterWithSingleOutfit);
}
// Static, so it is constructed at start-up without a call; the function above describes the type
// to the engine.
static const Engine::Described<MombiDataMappings> mombiDataMappings;

}  // namespace QARVO::Dunrail::Migration
