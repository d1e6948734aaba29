#pragma once

#include "GameData/TimeSlotStatus.h"
#include "Profile/Migration/ProfileLegacy.h"
#include "Profile/ProfileModel.h"

namespace QARVO::Dunrail::Meta {

/// What conversions of older saves must know of the day on which they run.
struct GameOnThatDay {
    Engine::DateTime Now;             // by the client's clock
    int WordHuntOccurrence = 0;       // of the word of that day
    TimeSlotStatus CharacterHunt;     // of the event that is on
    int LastSeasonTokenTierSeen = 0;  // the previous release kept it among the preferences
};

/// Today's profile out of the file that the previous release kept on this device. Takes what it needs.
std::unique_ptr<ProfileModel> FromLegacy(ProfileLegacy& legacy, const GameOnThatDay& game);

/// The same out of its cloud copy, which knows nothing of the player's consent, settings and cities seen.
std::unique_ptr<ProfileModel> FromLegacy(ProfileLegacyState& state, const GameOnThatDay& game);

}  // namespace QARVO::Dunrail::Meta
