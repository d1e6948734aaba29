/*
 * Follows achievements from the progress counted in a run to the reward that is paid out. Three
 * tests write tier, goal or progress straight into the shared achievement models, open
 * 340_Missions, tap its last tab and read labels and objects by path. The models have to be
 * changed before that tab is tapped, or the list refreshed afterwards. Two more start a run, raise
 * the event channels of the spring shoes by hand and read the progress. The last one looks up the
 * texts that belong to the achievement types.
 */
#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "Meta/Goals/Achievement.h"
#include "Meta/Goals/AchievementsManager.h"
#include "Meta/Goals/MissionsManager.h"
#include "Meta/Notices/InGameNotificationsManager.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Powers/PowerConfig.h"
#include "Screens/Banners/GameDropdowns.h"
#include "Tests/Screens.h"
#include "UI/Lists/UIRecycleScrolling.h"

namespace QARVO::Dunrail {
namespace {

// The wallet is read three times: before the award is taken, after the bag is torn, and after the
// closing tap. Only the last reading may differ, and by exactly one prize.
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
    Meta::AppManagers::InGameNotifications().GatherNotifications();
    EXPECT_TRUE(game.Find("AwardNews/Badge/Disc")) << "the one at home leads on to it";
    // Both are read before the award is taken. At the end CurrentTier is 1, and NextReward may by
    // then belong to the next tier.
    const int before = keys(), prize = award()->NextReward->Value;

    game.Tap("Tabs/Tab");  // the last one
    game.Run(0.2f);
    game.Tap("Take");
    EXPECT_EQ(game.View(), "341_AchievementReward");
    auto& missions = Meta::AppManagers::Missions();
    // Brings a mission banner up while the reward is on screen, so that the two can be measured
    // against each other.
    missions.OnMissionCompleted.Raise(Meta::ProfileManager::Current()->Missions.ActiveMissions.front());
    game.Tap("Tap");  // tears the bag
    game.Run(1.3f);
    const auto news = Engine::FindInScenes<MissionCompleteDropdown>();  // a run may have brought more than can be told
    // Pixels grow upwards: the lower edge of the banner may touch the upper edge of the name, but
    // not go below it.
    EXPECT_GE(Engine::PixelsOf(news->GetTransform())->min.y,
              Engine::PixelsOf(game.Find("Words/Name")->GetTransform())->max.y);
    EXPECT_EQ(game.Text("Words/Name"), LocalizationHelper::GetString("achievements.PickupKeys.title"));
    EXPECT_EQ(game.Text("Words/Tier"), "Bronze");
    // The space closes the number: with a prize of 5, "+5 " accepts "+5 keys" and refuses "+50
    // keys".
    EXPECT_TRUE(game.Text("Amount").starts_with("+" + std::to_string(prize) + " ")) << game.Text("Amount");
    game.Run(0.7f);
    EXPECT_EQ(keys(), before);
    game.Tap("Tap");
    EXPECT_EQ(game.View(), "340_Missions");
    EXPECT_EQ(keys(), before + prize);
    EXPECT_EQ(award()->CurrentTier, 1);
    EXPECT_FALSE(game.Find("Take"));
}

TEST(Awards, PromiseNothingOnceTheyAreFinished) {
    ScreenGame game;
    game.OpenMenu();
    game.Settle();
    const auto awards = Meta::AppManagers::Achievements().AllAchievements();
    std::vector<int> tiers;
    // Keeps each old tier while setting 4 in the same step. tiers[i] belongs to awards[i], and the
    // loop that restores them relies on that order.
    for (const auto& award : awards)
        tiers.push_back(std::exchange(award->CurrentTier, 4));
    // The goal is reached, so the finished tier is all that speaks against a notice.
    awards[0]->Progress = awards[0]->Goal;
    auto& notices = Meta::AppManagers::InGameNotifications();
    notices.GatherNotifications();
    EXPECT_FALSE(notices.IsNotificationActive(awards[0]->NotificationPath(), true));
    game.FindData<ViewConfig>("340_Missions")->NavigateToHere(true);
    game.Settle();
    game.Tap("Tabs/Tab");  // the last one
    game.Run(0.2f);
    EXPECT_TRUE(game.Find("Check"));
    EXPECT_FALSE(game.Find("Gift"));
    EXPECT_FALSE(game.Find("Box"));
    EXPECT_EQ(game.Text("Award/Text"), LocalizationHelper::GetString("ui.hunts.complete"));

    for (std::size_t i = 0; i < awards.size(); ++i)
        awards[i]->CurrentTier = tiers[i];
    // The tiers were written straight into the models, so the list is refreshed by hand before it
    // is read again.
    game.Find("AwardList")->Find<UIRecycleScrolling>(Engine::Scope::ActiveTree)->RefreshElements();
    EXPECT_TRUE(game.Find("Gift"));
    EXPECT_TRUE(game.Find("Box"));
}

TEST(Awards, CountMinutesAndTrophiesAsTheirGoalsDo) {
    ScreenGame game;
    game.OpenMenu();
    game.Settle();
    const auto award = Meta::AppManagers::Achievements().GetAchievement("SneakersActive");
    award->CurrentTier = 2;  // so it stands before all others that aren't done
    // Goal and Progress are written after BeginTier, so the numbers of the test stand, whatever it
    // sets up for the tier.
    award->BeginTier();
    award->Goal = 180;
    award->Progress = 65;
    Meta::ProfileManager::Current()->Trophies.AddTrophy("trophy.microphone");
    game.FindData<ViewConfig>("340_Missions")->NavigateToHere(true);
    game.Settle();
    game.Tap("Tabs/Tab");
    game.Run(0.2f);

    // A line break follows each label, so "\n1/4\n" matches a whole label and not a part of "11/4"
    // or "1/40". The goal of 180 seconds must read as 3 minutes, and 65 of 180 as 1:05/3:00.
    std::string rows;
    for (const auto& label : game.Find("AwardList")->FindAll<Engine::TextLabel>(Engine::Scope::ActiveTree))
        rows += std::string(label->Text()) + "\n";
    EXPECT_NE(rows.find("Minutes in spring shoes in one run: <color=#C2410CFF>3</color>"), std::string::npos) << rows;
    EXPECT_NE(rows.find("1:05/3:00"), std::string::npos) << rows;
    EXPECT_NE(rows.find("\n1/4\n"), std::string::npos) << rows;
}

TEST(Awards, CountNoPauseAsTimeOnSprings) {
    Game game;
    game.StartRun();
    game.FindData<Common::EventChannel>("SneakersPickedUp")->Raise();
    // 2.5 seconds on springs count as 2 whole ones. If the minute of pause counted too, the
    // progress would be 62.
    game.Run(2.5f);
    game.Press(Engine::Key('P'));
    game.Run(60.0f);
    ASSERT_EQ(game.View(), "220_Pause");
    game.FindData<Common::EventChannel>("SneakersOff")->Raise();
    EXPECT_EQ(Meta::AppManagers::Achievements().GetAchievement("SneakersActive")->Progress, 2);
}

TEST(Awards, CountEachSecondOnSprings) {
    Game game;
    game.StartRun();
    // Has to be set before the shoes are picked up. The power then ends by itself within the 1.2
    // seconds, without SneakersOff being raised here. At sixty frames a second 0.99 seconds are
    // 59.4 frames, so it lasts into the sixtieth, and a full second must be counted.
    game.FindData<PowerConfig>("Sneakers_L0")->BaseDuration = 0.99f;  // sixty frames: over before the first obstacle
    game.FindData<Common::EventChannel>("SneakersPickedUp")->Raise();
    game.Run(1.2f);
    EXPECT_EQ(Meta::AppManagers::Achievements().GetAchievement("SneakersActive")->Progress, 1);
}

TEST(Awards, AreAllNamedAndExplained) {
    ScreenGame game;
    const auto& texts = Meta::AppManagers::Localization();
    for (const auto& award : Meta::AppManagers::Achievements().AllAchievements()) {
        // The fallback is the very value that is refused, so a missing text fails just as an empty
        // one does. A trophy needs a title but no description.
        EXPECT_NE(texts.GetOrDefault("achievements." + award->Type() + ".title", ""), "") << award->Type();
        if (!award->IsTrophy()) {
            EXPECT_NE(texts.GetOrDefault("achievements." + award->Type() + ".description", ""), "") << award->Type();
        }
    }
}

}  // namespace
}  // namespace QARVO::Dunrail
