/*
 * Keeps the list of friends in step with the sign-in services and the back end. A full round takes
 * the friends of each connected provider, sends them in a befriend request, then fetches the
 * resulting list and the metrics of those on it. Friends are shared objects, so what is written
 * through a map by uid also shows in the cached list. Failed requests are logged and, but for
 * those for metrics, reported as false.
 */
#include "Backend/Friends/FriendsManager.h"

#include "App/AppManagers.h"
#include "Backend/Accounts/AuthManager.h"
#include "Backend/Requests/AppServices.h"
#include "Foundation/Logging/LogChannels.h"
#include "Profile/ProfileManager.h"

namespace QARVO::Dunrail::Meta {

using Engine::Task;

FriendsManager::FriendsManager()
    : _log(Core::Logging::LogChannels::Engine("FriendsManager", Core::Logging::LogLevel::Error)) {}

Task<bool> FriendsManager::FetchAndCacheFriendsAsync() {
    _friends.clear();
    // Without a provider an empty list is the right result, so this counts as success.
    if (!AppManagers::Auth().IsConnectedToAnyProvider()) {
        co_await Engine::Yield();
        co_return true;
    }
    const auto response = co_await AppServices::Instance().Friends.GetFriends();
    if (!response->IsSuccess) {
        _log.ErrorFormat(" Error while fetching the friends. Status Code: {0} - Error: {1}", response->StatusCode,
                         response->error);
        co_return false;
    }
    // Leaves out null entries and friends without a uid, as the metrics are matched by uid later
    // on.
    ByUid byUid;
    for (const Friend& each : response->friends)
        if (each && !each->uid.empty())
            byUid.Set(each->uid, each);
    // Awaited before the list is filled, so that nobody sees a friend whose runs and paid runs
    // aren't set yet. A failure in there doesn't make the fetch fail.
    if (!byUid.IsEmpty())
        co_await UpdateFriendsMetrics(byUid);

    _friends.clear();  // two may have fetched at once
    for (const auto& [uid, each] : byUid)
        _friends.push_back(each);
    co_return true;
}

/// Their runs pay from the one on that was paid last.
static void BeginWherePaid(const FriendsManager::ByUid& friends,
                           const Engine::OrderedMap<std::string, bool>& toldRuns) {
    ProfileModel* const profile = ProfileManager::Current();
    for (const auto& [uid, each] : friends) {
        std::int32_t* const stored = profile ? profile->TopRun.FriendRuns.Find(uid) : nullptr;
        // A count that went down replaces the stored one, or the friend would have to catch up first. But a
        // count that never came says nothing: all his runs would be paid once more.
        if (stored && each->Runs < *stored && toldRuns.Contains(uid))
            *stored = each->Runs;
        // With 40 stored and 55 reported, 15 runs are left to pay. With 40 stored, no count
        // reported and Runs at 0, the minimum gives 0, so RunsSinceLastCollect is 0 and not -40. A
        // friend without a stored count starts at 0, and all his runs are open.
        each->LastClaimedRuns = stored ? std::min(*stored, each->Runs) : 0;
    }
}

Task<void> FriendsManager::UpdateFriendsMetrics(std::optional<ByUid> friendsByUid) {
    constexpr std::size_t mostInARequest = 150;
    // The map built here shares its objects with _friends, so the cached friends are updated in
    // place.
    if (!friendsByUid) {
        friendsByUid.emplace();
        for (const Friend& each : _friends)
            friendsByUid->Set(each->uid, each);
    }
    std::vector<std::string> uids;
    for (const auto& [uid, each] : *friendsByUid)
        uids.push_back(uid);

    std::vector<Reply<GetFriendMetricsResponse>> replies;
    // All requests are created before the first reply is awaited; the replies are then taken in
    // the same order.
    for (const auto& request : GetFriendMetricsRequest::GenerateRequests(uids, mostInARequest))
        replies.push_back(AppServices::Instance().Friends.GetFriendMetrics(request));
    Engine::OrderedMap<std::string, bool> toldRuns;
    for (const auto& reply : replies) {
        const auto response = co_await reply;
        if (!response->IsSuccess) {
            _log.ErrorFormat(" Error getting FriendMetrics. Status Code {0} - Error: {1}", response->StatusCode,
                             response->error);
            // One failed request doesn't spoil the others. Its friends stay out of toldRuns, so
            // their stored counts aren't lowered.
            continue;
        }
        for (const FriendMetrics& metrics : response->metrics)
            if (const Friend* const known = friendsByUid->Find(metrics.uid)) {
                (*known)->SetMetrics(metrics);
                // A reply may name a friend without giving his runs. Only a count that really came
                // may lower the stored one in BeginWherePaid.
                if (metrics.entries.Contains(Metric::NumOfRuns))
                    toldRuns.Set(metrics.uid, true);
            }
    }

    // Has to follow the last reply, since it compares the stored counts with the final Runs. It
    // also runs when requests have failed, as it is what sets LastClaimedRuns.
    BeginWherePaid(*friendsByUid, toldRuns);
}

// The results of the single providers are ignored: the returned value tells about the final fetch
// alone, which takes place even if befriending failed.
Task<bool> FriendsManager::BefriendAllFriendsAsync() {
    const AuthManager& auth = AppManagers::Auth();
    for (SocialProvider* const provider : auth.SocialIntegration().GetAllowedProviders())
        if (auth.IsConnectedToProvider(*provider))
            co_await GetFriendsAndBefriendAsync(*provider);
    co_return co_await FetchAndCacheFriendsAsync();
}
Task<bool> FriendsManager::GetFriendsAndBefriendAsync(SocialProvider& socialProvider) {
    if (!socialProvider.IsConnected()) {
        co_await Engine::Yield();
        co_return false;
    }
    std::vector<SocialProfile> friends = co_await socialProvider.GetFriendsAsync();
    co_return co_await BefriendPlayersAsync(std::move(friends), socialProvider.ID());
}
Task<bool> FriendsManager::BefriendPlayersAsync(std::vector<SocialProfile> socialProfiles, AuthProvider provider) {
    // Nobody to befriend gives false without a request, just as a failure does.
    if (socialProfiles.empty())
        co_return false;
    BefriendPlayersRequest request{{}, ToLegacySocialProviderId(provider)};
    for (SocialProfile& profile : socialProfiles)
        request.ids.push_back(std::move(profile.UserID));
    const auto response = co_await AppServices::Instance().Friends.BefriendPlayers(request);
    if (!response->IsSuccess)
        _log.ErrorFormat(" Error BefriendPlayers. Status Code: {0} - Error: {1}", response->StatusCode,
                         response->error);
    co_return response->IsSuccess;
}

Task<bool> FriendsManager::LinkToFriends(std::string id, AuthProvider provider) {
    const auto response = co_await AppServices::Instance().Friends.LinkToFriends(std::move(id), provider);
    if (!response->IsSuccess)
        _log.ErrorFormat(
            "[FriendsMetaController]- Error linking to social provider: {0}. Status Code: {1} - Error: {2}",
            provider.ID(), response->StatusCode, response->error);
    co_return response->IsSuccess;
}
Task<bool> FriendsManager::RemoveFriendsFromProvider(AuthProvider provider) {
    // The local list changes before the request is sent, and stays changed if that fails. A friend
    // known through two providers loses one account and remains; one who has no account left is
    // dropped.
    std::erase_if(_friends, [&provider](const Friend& each) {
        each->RemoveSocialProvider(provider);
        return each->SocialIds.empty();
    });
    const auto response = co_await AppServices::Instance().Friends.BefriendPlayers(provider);
    if (!response->IsSuccess)
        _log.ErrorFormat(" Error removing friends from provider: {0}. Status Code: {1}, Error: {2}", provider.ID(),
                         response->StatusCode, response->error);
    co_return response->IsSuccess;
}
Task<bool> FriendsManager::UnlinkFromFriends(AuthProvider provider) {
    // The link itself is given up only after the back end has accepted the removal of the friends.
    // If that fails, no unlink request is sent.
    if (!co_await RemoveFriendsFromProvider(provider))
        co_return false;
    const auto response = co_await AppServices::Instance().Friends.UnlinkFromFriends(provider);
    if (!response->IsSuccess)
        _log.ErrorFormat(" Error getting unlinking social provider {0}. Status Code {1} - Error: {2}", provider.ID(),
                         response->StatusCode, response->error);
    co_return response->IsSuccess;
}

// The vector is a new one, but its friends are those of the cache, so a change to one of them is
// seen by everybody who holds him. Friends known through other services alone are left out.
std::vector<FriendsManager::Friend> FriendsManager::GetFriendsForLeaderboards() const {
    std::vector<Friend> friends;
    for (const Friend& each : _friends)
        if (each->IsStillConnectedToFacebook())
            friends.push_back(each);
    return friends;
}

}  // namespace QARVO::Dunrail::Meta
