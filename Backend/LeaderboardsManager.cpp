#include "Backend/LeaderboardsManager.h"

#include "Profile/ProfileManager.h"

namespace QARVO::Dunrail::Meta {

MetaPlayer LeaderboardsManager::GetMe() const {
    const ProfileModel* profile = ProfileManager::Current();
    return {{}, profile ? profile->Stats.Highscore() : 0, true};
}
Engine::Task<void> LeaderboardsManager::RefreshLeaderboards() { co_return; }

}  // namespace QARVO::Dunrail::Meta
