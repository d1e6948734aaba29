#pragma once

#include "Backend/Friends/MetaPlayer.h"

namespace QARVO::Dunrail::Meta {

/// Stand-in: the player has no account with other players, so his scores stay on his device.
struct Account {
    static std::string UserId() { return "player"; }
    static bool IsScoreShared() { return false; }
    static std::vector<MetaPlayerSocialID> SocialIds() { return {}; }
    static std::string Name() { return {}; }
};

}  // namespace QARVO::Dunrail::Meta
