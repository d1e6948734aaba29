/*
 * Builds the player's own entry afresh for each caller, with a highscore of 0 while there is no
 * current profile; a refresh ends at once.
 */
#include "Backend/LeaderboardsManager.h"

#include "Profile/ProfileManager.h"

namespace QARVO::Dunrail::Meta {

LeaderboardsManager::Player LeaderboardsManager::GetMe() const {
    const ProfileModel* profile = ProfileManager::Current();
    auto me = std::make_shared<FriendMetaPlayer>();
    me->IsMe = true;
    me->Highscore = profile ? profile->Stats.Highscore : 0;
    return me;
}
Engine::Task<void> LeaderboardsManager::RefreshLeaderboards() { co_return; }

}  // namespace QARVO::Dunrail::Meta
