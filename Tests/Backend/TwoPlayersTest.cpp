/*
 * Plays whole sessions of two people to check what passes between them and between devices by way
 * of the back end. One test follows friends from linking to the leaderboard, the collecting of
 * runs and the unlinking. The others check that progress comes back, once on a new device and once
 * after files were damaged. The sessions of a test build on each other, so their order matters.
 */
#include "Backend/Requests/Groups.h"
#include "Tests/Backend/TwoPlayers.h"

namespace QARVO::Dunrail::Meta {
namespace {

TEST_F(TwoPlayers, MeetAsFriendsAndPassEachOther) {
    Play("a", Ada, [](ProfileModel& profile) {
        Link("facebook");
        TellRuns(profile, 5000, 3);
        EXPECT_TRUE(AppManagers::Friends().GetFriendsForLeaderboards().empty());  // Bo is not there yet
    });
    Play("b", Bo, [](ProfileModel& profile) {
        // Bo has 1000 points against Ada's 5000, so she is first on the board and her score is his
        // next milestone.
        TellRuns(profile, 1000, 1);
        Link("facebook");
        LeaderboardsManager& board = AppManagers::Leaderboards();
        const auto players = board.GetLeaderboardsPlayers(true);
        ASSERT_EQ(players.size(), 2u);
        // The name is fetched on demand, so it must be awaited before Name is read.
        Finish(players[0]->GetName());
        EXPECT_EQ(players[0]->Name, "Ada");

        const auto ahead = AppManagers::CoreRunner().FetchNextScoreMilestoneData(false);
        ASSERT_TRUE(ahead);
        EXPECT_EQ(ahead->Score, 5000);

        // The cast holds only because the first player is Ada, a friend, and not Bo himself.
        auto& ada = static_cast<FriendMetaPlayer&>(*players[0]);
        EXPECT_TRUE(ada.IsReadyToCollect(3));
        const int before = profile.Wallet.GetCurrency(CurrencyType::Coins);
        board.CollectFriendRun(ada);
        EXPECT_GE(profile.Wallet.GetCurrency(CurrencyType::Coins), before + 250);
    });
    Play("b", Bo, [this](ProfileModel&) {
        FriendsManager& friends = AppManagers::Friends();
        ASSERT_EQ(friends.GetFriendsForLeaderboards().size(), 1u);
        // Ada's 3 runs were collected in the session before, and this one starts from what was
        // saved then.
        EXPECT_EQ(friends.GetFriendsForLeaderboards()[0]->RunsSinceLastCollect(), 0);
        // With the metrics failing, the friend must stay on the list and the collected runs must
        // not count as new again.
        back.faults.Add("/metrics/friends", {.instead = Engine::HttpResponse{500}});
        Finish(friends.FetchAndCacheFriendsAsync());
        Finish(friends.UpdateFriendsMetrics());
        EXPECT_EQ(friends.GetFriendsForLeaderboards()[0]->RunsSinceLastCollect(), 0);

        Finish(SocialProviderConnectionHelper::DisconnectFromSocialProvider("facebook"));
        EXPECT_TRUE(friends.GetFriendsForLeaderboards().empty());
    });
}

TEST_F(TwoPlayers, ANewDeviceBringsAllProgressBackWithOneLink) {
    Play("a", Ada, [](ProfileModel& profile) {
        profile.Wallet.AddCurrency(CurrencyType::Coins, 500, RewardOrigin::Run);
        Link("play");
    });
    Play("new", Ada, [](ProfileModel& profile) {
        // A new device first gets an account of its own. The link then leads back to the first
        // account, and the profile already in use shows its 500 coins.
        EXPECT_EQ(AppManagers::Auth().GetUserId(), "u2");
        Link("play");
        EXPECT_EQ(AppManagers::Auth().GetUserId(), "u1");
        EXPECT_EQ(profile.Wallet.GetCurrency(CurrencyType::Coins), 500);
    });
}

TEST_F(TwoPlayers, GetBackFromTheCloudWhatADamagedSaveHasLost) {
    // The name serves both as the device and as the file to damage. The amounts differ, so the 500
    // coins of the first round cannot pass for the result of the second.
    for (const auto& [damaged, coins] : {std::pair{"wallet.json", 500}, {"journal", 600}}) {
        SCOPED_TRACE(damaged);
        const std::string folder = root + "/" + damaged + "/profile/";
        Play(damaged, Ada, [](ProfileModel&) { Link("play"); });
        const std::string earlier = Engine::Files::ReadText(folder + "wallet.json");
        Play(damaged, Ada, [&](ProfileModel& profile) { profile.Wallet.SetCurrency(CurrencyType::Coins, coins); });
        // The wallet goes back to its text from before the coins were set. In the first round the
        // broken text then replaces even that; in the second the wallet is readable but old, and
        // the journal that could have told of the 600 is broken.
        Engine::Files::WriteText(folder + "wallet.json", earlier);
        Engine::Files::WriteText(folder + damaged, "{");
        Play(damaged, Ada, [&](ProfileModel& profile) {
            EXPECT_EQ(profile.Wallet.GetCurrency(CurrencyType::Coins), coins);
            EXPECT_FALSE(profile.CloudSync.LastSync.empty()) << "so the start names nothing as lost";
        });
    }
}

}  // namespace
}  // namespace QARVO::Dunrail::Meta
