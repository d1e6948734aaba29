#pragma once

#include "Backend/Friends/MetaPlayer.h"
#include "Foundation/Logging/Log.h"

#include <optional>

namespace QARVO::Dunrail::Meta {

class SocialProvider;
struct SocialProfile;

/// The player's friends: whom the sign-in services name, and the back end knows. Main thread.
///
/// While they are being fetched, and after that has failed, there are none.
class FriendsManager {
public:
    using AuthProvider = Auth::Meta::AuthProvider;
    using Friend = std::shared_ptr<FriendMetaPlayer>;
    using ByUid = Engine::OrderedMap<std::string, Friend>;

    FriendsManager();

    // Each tells whether it succeeded.
    Engine::Task<bool> FetchAndCacheFriendsAsync();
    Engine::Task<bool> BefriendAllFriendsAsync();  // tells the back end whom the services name, then fetches
    Engine::Task<bool> GetFriendsAndBefriendAsync(SocialProvider& socialProvider);
    Engine::Task<bool> BefriendPlayersAsync(std::vector<SocialProfile> socialProfiles, AuthProvider provider);
    Engine::Task<bool> LinkToFriends(std::string id, AuthProvider provider);
    Engine::Task<bool> UnlinkFromFriends(AuthProvider provider);
    Engine::Task<bool> RemoveFriendsFromProvider(AuthProvider provider);

    Engine::Task<void> UpdateFriendsMetrics(std::optional<ByUid> friendsByUid = {});  // none: of all
    std::vector<Friend> GetFriendsForLeaderboards() const;

private:
    std::vector<Friend> _friends;
    Core::Logging::Log _log;
};

}  // namespace QARVO::Dunrail::Meta
