#pragma once

#include "Backend/Friends/MetaPlayer.h"

namespace QARVO::Dunrail::Meta {

/// As whom the player competes with others.
struct Account {
    static std::string UserId();  // "" before the back end knows him
    static bool IsScoreShared();
    static std::vector<MetaPlayerSocialID> SocialIds();
    static std::string Name();  // empty unless others may know him
};

}  // namespace QARVO::Dunrail::Meta
