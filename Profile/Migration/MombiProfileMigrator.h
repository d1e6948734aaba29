#pragma once

#include "Profile/Migration/MombiCloudSave.h"
#include "Profile/ProfileModel.h"

namespace QARVO::Dunrail::Meta::Data {
struct DunrailGameData;
}

namespace QARVO::Dunrail::Migration {

/// Today's profile out of a save of the game's first publisher. What today's game data doesn't know is left
/// out, with a warning.
std::unique_ptr<Meta::ProfileModel> ToProfileModel(const MombiCloudSave& save, const Meta::Data::DunrailGameData& game,
                                                   Engine::DateTime now);

}  // namespace QARVO::Dunrail::Migration
