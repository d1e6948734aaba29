#include "App/AppManagers.h"
#include "Meta/Goals/Achievement.h"
#include "Meta/Goals/AchievementsManager.h"
#include "Profile/ProfileManager.h"
#include "Tests/Screens.h"

namespace QARVO::Dunrail {
namespace {

TEST(Awards, PayOnceWithTheLastTap) {
    ScreenGame game;
    game.OpenMenu();
    game.Settle();
    game.FindData<ViewConfig>("340_Missions")->NavigateToHere(true);
    game.Settle();
    Meta::WalletModel& wallet = Meta::ProfileManager::Current()->Wallet;
    const auto keys = [&wallet] { return wallet.GetCurrency(Meta::CurrencyType::Keys); };
    const auto award = [] { return Meta::AppManagers::Achievements().GetAchievement("PickupKeys"); };
    award()->Progress = award()->Goal;
    const int before = keys(), prize = award()->NextReward->Value;

    game.Tap("Tabs/Tab");  // the last one
    game.Run(0.2f);
    game.Tap("Take");
    EXPECT_EQ(game.View(), "341_AchievementReward");
    game.Tap("Tap");  // tears the bag
    game.Run(1.3f);
    EXPECT_EQ(game.Text("Words/Name"), "Key ring");
    EXPECT_EQ(game.Text("Words/Tier"), "Bronze");
    game.Run(0.7f);
    EXPECT_EQ(keys(), before);
    game.Tap("Tap");
    EXPECT_EQ(game.View(), "340_Missions");
    EXPECT_EQ(keys(), before + prize);
    EXPECT_EQ(award()->CurrentTier, 1);
    EXPECT_FALSE(game.Find("Take"));
}

}  // namespace
}  // namespace QARVO::Dunrail
