/*
 * Builds the ranking around the player, limits how often the friends' metrics are asked for, and
 * pays for their runs. Each list is put together anew from the friends manager's shared objects,
 * so nothing here needs to be kept in step with a fetch. The one piece of state is the time of the
 * next refresh, which moves on when a profile is loaded or merged, when game data have been
 * processed, and when a refresh begins.
 */
#include "Backend/Friends/LeaderboardsManager.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Backend/Accounts/AuthManager.h"
#include "Backend/Friends/FriendsManager.h"
#include "Engine/Random.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Tournaments.h"
#include "Meta/Economy/RewardsManager.h"
#include "Profile/ProfileManager.h"

namespace QARVO::Dunrail::Meta {

void LeaderboardsManager::Initialize() {
    // The handlers below copy this lambda, because the local one is gone when the signals fire. It
    // holds the manager by pointer, so the manager must not move while subscribed.
    const auto refresh = [this] { RefreshUpdateTime(); };
    ProfileManager& profiles = AppManagers::Profiles();
    _profileLoaded = profiles.OnProfileLoaded.Subscribe({this, [refresh](ProfileModel&) { refresh(); }});
    _profileMerged = profiles.OnProfileMerged.Subscribe({this, [refresh](ProfileModel&) { refresh(); }});
    _gameData = GameDataManager::Instance().OnGameDataProcessed.Subscribe({this, refresh});
}
void LeaderboardsManager::RefreshUpdateTime() {
    // Without leaderboard data the old time stays. With a frequency of 300, a call at 12:00:00
    // allows the next refresh at 12:05:00.
    if (const auto* const data = GameDataManager::Instance().Leaderboards())
        _nextUpdate = AppCore::ClientTime().AddSeconds(data->UpdateFrequency);
}
Engine::Task<void> LeaderboardsManager::RefreshLeaderboards() {
    // A call that is turned away here leaves _nextUpdate as it was.
    if (AppCore::ClientTime() < _nextUpdate || !AppManagers::Auth().IsConnectedToAnyProvider())
        co_return;
    RefreshUpdateTime();  // first, so that two calls at once ask once
    co_await AppManagers::Friends().UpdateFriendsMetrics();
}

std::vector<LeaderboardsManager::Player> LeaderboardsManager::GetLeaderboardsPlayers(bool sorted) const {
    std::vector<Player> players;
    for (const auto& each : AppManagers::Friends().GetFriendsForLeaderboards())
        players.push_back(each);
    const auto* const data = GameDataManager::Instance().Leaderboards();
    // Also the case when there are friends but GetFriendsForLeaderboards lets none of them
    // through.
    if (players.empty() && data)
        for (const Data::LeaderboardEntryData& row : data->DefaultLeaderboards) {
            players.push_back(std::make_shared<DefaultLeaderboardMetaPlayer>());
            players.back()->Name = row.Name;
            players.back()->Highscore = row.Score;
        }
    // Numbered before the player is added and before sorting, so a fallback picture follows the
    // place in the source list and not the rank. The player keeps index 0.
    for (std::size_t i = 0; i < players.size(); ++i)
        players[i]->FallbackProfileImageIndex = static_cast<std::int32_t>(i);
    players.push_back(GetMe());
    // Highest first. Equal scores keep their order, so the player, who was added last, stands
    // below a friend with the same score.
    if (sorted)
        std::ranges::stable_sort(players, std::greater(), &LeaderboardMetaPlayer::Highscore);
    return players;
}
std::shared_ptr<FriendMetaPlayer> LeaderboardsManager::GetMe() const {
    const ProfileModel* const profile = ProfileManager::Current();
    auto me = std::make_shared<FriendMetaPlayer>();
    me->IsMe = true;
    me->SocialIds = AppManagers::Auth().SocialIntegration().PackSocialIds();
    me->Highscore = profile ? profile->Stats.Highscore : 0;
    return me;
}
// Looks for the lowest score that is strictly above the run: at 500, among 300, 800 and 650, it
// gives 650. The order doesn't matter for that, so the list is left unsorted.
LeaderboardsManager::Player LeaderboardsManager::GetNextMilestone(std::int64_t runScore) const {
    Player next;
    for (const Player& player : GetLeaderboardsPlayers(false))
        if (!player->IsMe && player->Highscore > runScore && (!next || player->Highscore < next->Highscore))
            next = player;
    return next;
}

// Pays one reward per call, however many runs are open, and doesn't ask IsReadyToCollect; that is
// up to the caller. The reward is drawn once, so that the signal and the wallet get the same
// amount.
void LeaderboardsManager::CollectFriendRun(FriendMetaPlayer& player) {
    const Data::RewardItemData reward = GetCollectReward();
    CollectedCoinsFromFriend.Raise(reward.Value);
    AppManagers::Rewards().AddRewardToWallet(&reward, RewardOrigin::FacebookConnect);
    player.LastClaimedRuns = player.Runs;
    // A fetch may have replaced him while his row was on the screen.
    for (const auto& listed : AppManagers::Friends().GetFriendsForLeaderboards())
        if (listed->uid == player.uid)
            listed->LastClaimedRuns = player.Runs;
    // Kept in the profile too, as a fetch brings new friend objects that know nothing of earlier
    // payments.
    if (ProfileModel* const profile = ProfileManager::Current())
        profile->TopRun.SetFriendRun(player.uid, player.Runs);
}
Data::RewardItemData LeaderboardsManager::GetCollectReward() {
    return {Data::RewardType::Currency, "Coins", Engine::Random::Range(250, 350)};
}

}  // namespace QARVO::Dunrail::Meta
