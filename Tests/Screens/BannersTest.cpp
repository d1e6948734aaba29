/*
 * Raises the events behind the banners, or lets a run earn them, and compares the words on screen
 * with the expected ones. Told gathers the labels of one kind of banner. A test usually triggers
 * something, runs the game for half a second so that the banner can appear, and reads it. Some run
 * on for a few seconds to see it go or the next one follow. Where a challenge matters, the clock
 * has to be chosen before the game is made, because the date decides which one is on.
 */
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "Meta/Competition/ChallengeManager.h"
#include "Meta/Economy/ShopManager.h"
#include "Meta/Goals/MissionsManager.h"
#include "Meta/Goals/SeasonHunt.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "Screens/Banners/BannerPlace.h"
#include "Screens/Banners/GameDropdowns.h"
#include "Screens/Missions/MissionText.h"
#include "Tests/Screens.h"
#include "Tests/Server/ServedByBackEnd.h"
#include "UI/Banners/UserWarningDropdown.h"
#include "UI/Looks/ImageLoader.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

/// What a banner of that kind says, when there is one.
template <class Banner>
static std::string Told() {
    // A bar follows each label, empty ones too, so the number of bars is the number of active
    // labels: "a||" is a text and an empty label. Without such a banner the result is empty, and
    // the tests use that to tell that none is shown.
    std::string told;
    if (const auto banner = Engine::FindInScenes<Banner>())
        for (const auto& label : banner->Object().template FindAll<Engine::TextLabel>(Engine::Scope::ActiveTree))
            told += std::string(label->Text()) + '|';
    return told;
}

TEST(Banners, WarnOnceWhenNothingIsKept) {
    const BackEndOfATest backEnd;  // or he is told that he is offline
    ScreenGame game;
    // The channel is named here, ahead of the banner, and counted by Raised below.
    game.Channel("DropdownShown");
    game.OpenMenu();
    // Reports a failed save, then gives the banner half a second to appear before reading it.
    const auto fail = [&] {
        AppManagers::Profiles().OnModelSaved.Raise(Meta::ProfileManager::Current()->Stats, false);
        game.Run(0.5f);
        return Told<UserWarningDropdown>();
    };
    EXPECT_EQ(fail(), "Your progress isn't being saved|Check for free space on your device.|");
    EXPECT_EQ(game.Raised("DropdownShown"), 1) << "it came in silence";
    // Long enough for the first warning to leave. Otherwise its words would still be read after
    // the second failure, and a repeated warning could not be told from the old one.
    game.Run(7.0f);
    EXPECT_EQ(fail(), "");
    // Another cause has its own warning, which must come even though the first has been given.
    AppManagers::Profiles().OnRemoteBlocked.Raise();
    game.Run(0.5f);
    EXPECT_EQ(Told<UserWarningDropdown>(), "Your progress isn't being saved online|Check for a game update.|");
}

TEST(Banners, NameTheLanguageThatCantBeLoaded) {
    ScreenGame game;
    game.OpenMenu();
    AppManagers::Localization().OnLocalizationFailed.Raise(Engine::Culture::Find("pt-BR"));
    game.Run(0.5f);
    // Three bars stand for three labels, of which the last two are empty.
    EXPECT_EQ(Told<UserWarningDropdown>(), "This language can't be loaded now. Try again later.|||");
    EXPECT_TRUE(Engine::FindInScenes<UserWarningDropdown>()->Object().Find<ImageLoader>(Engine::Scope::ActiveTree));
}
TEST(Banners, TellWhoHasPaidForTheCoinDoublerThatItIsHis) {
    ScreenGame game;
    game.OpenMenu();
    AppManagers::Shop().ProcessPurchasedProduct(Game::Product("coin_doubler"));
    game.Run(0.5f);
    EXPECT_EQ(Told<GenericDropdown>(), "New: Coin doubler|");
    game.Run(3.0f);
    EXPECT_EQ(Told<GenericDropdown>(), "") << "he is told twice";
}
TEST(Banners, StayAwayWhenTheirPrizeIsGone) {
    ScreenGame game;
    game.OpenMenu();
    // The event alone must not bring a banner: the list of new rewards is emptied first, as if the
    // prize had been taken already.
    AppManagers::SeasonHunt().NewSeasonHuntRewards.clear();
    AppManagers::SeasonHunt().OnSeasonHuntRewardUnlocked.Raise(
        AppManagers::SeasonHunt().CurrentSeasonHunt->Tiers.at(0));
    game.Run(0.5f);
    EXPECT_EQ(Told<RewardDropdown>(), "");
}

TEST(Banners, ShowThePrizeOfTheChallengeThatARunHasReached) {
    const Engine::ChosenClock day(*Engine::DateTime::From(2030, 6, 4, 10));
    ScreenGame game;
    game.StartRun();
    const auto& challenges = AppManagers::Challenges();
    const auto& tiers = challenges.CurrentChallenge->RewardTiers;
    // The expected words below are built from the bare value of the prize, which suits coins.
    // Other kinds of prize may be told differently.
    ASSERT_EQ(tiers.at(1).Rewards.at(0).Reward.ID, "Coins");
    RunSessionData& run = AppManagers::CoreRunner().RunSessionData();
    // AddPoints adds up, so the second call brings just the difference. With requirements of 100
    // and 250 the run gets 101, then 150, and stands at 251. The extra point keeps the sum clear
    // of the limit.
    run.AddPoints(challenges.RequirementForTier(tiers[0]) + 1.0f);
    run.AddPoints(challenges.RequirementForTier(tiers[1]) - challenges.RequirementForTier(tiers[0]));
    // Both tiers are passed before the game runs another frame, yet their banners must take turns:
    // half a second to read one, three more for it to make way.
    for (const int tier : {0, 1}) {  // one after the other, each with its own
        game.Run(0.5f);
        EXPECT_EQ(Told<ChallengePrize>(),
                  "Challenge prize|" + std::to_string(tiers[tier].Rewards[0].Reward.Value) + "|");
        game.Run(3.0f);
    }
}

/// A day whose challenge brings tickets, and no season in which they are worth anything.
struct DayWithoutSeason {
    // Members are built in the order of their declaration and destroyed in reverse, so the day is
    // set before the game starts and lasts until it has ended.
    Engine::ChosenClock day{*Engine::DateTime::From(2030, 1, 28, 10)};
    ScreenGame game;
    const Meta::Data::RewardTier* tier = nullptr;
    std::string told;  // what the player gets in their place

    DayWithoutSeason() {
        game.OpenMenu();
        // Taken away after the menu has opened and before a run starts. From here on the tickets
        // have no season, and the fallback of the reward counts.
        AppManagers::SeasonHunt().CurrentSeasonHunt = nullptr;
        tier = &AppManagers::Challenges().CurrentChallenge->RewardTiers.at(1);
        const auto& [reward, fallback] = tier->Rewards.at(0);
        EXPECT_EQ(reward.ID, "EventCoins");
        // Begins with a bar so that it can follow a title: a fallback of 500 gives "|500|", and
        // the test puts "Challenge prize" in front.
        told = "|" + std::to_string(fallback->Value) + "|";
    }
};

TEST(Banners, NameTheChallengePrizeThatThePlayerGets) {
    DayWithoutSeason today;
    today.game.StartRun();
    AppManagers::CoreRunner().RunSessionData().AddPoints(AppManagers::Challenges().RequirementForTier(*today.tier) +
                                                         1.0f);
    today.game.Run(0.5f);
    EXPECT_EQ(Told<ChallengePrize>(), "Challenge prize" + today.told);
}

TEST(Banners, TellOfPrizesOfAnEarlierChallengeThatARunGives) {
    DayWithoutSeason today;
    // Moves the start of the stored challenge three days back, so that it counts as an earlier
    // one, and leaves two of its prizes unclaimed. This has to happen before the run starts, since
    // the run is what hands them out.
    const auto earlier = Meta::ProfileManager::Current()->Challenge.DefaultChallengeState();
    earlier->StartDate = earlier->StartDate.AddDays(-3);
    earlier->RewardStates.at(1) = earlier->RewardStates.back() = Meta::RewardState::Unclaimed;
    today.game.StartRun();
    today.game.Run(0.5f);
    EXPECT_EQ(Told<RewardDropdown>(), "Prize from your last challenge" + today.told);
    // The banner still shows the first prize, but the list of what the run has brought must
    // already end with the second, the outfit.
    EXPECT_EQ(ReachedInLastRun().back(), "New: " + LocalizationHelper::GetOutfitName("torvin", "s2"));
}

/// The runner is his already.
TEST(Banners, NameTheOutfitThatAChallengeGives) {
    const Engine::ChosenClock day(*Engine::DateTime::From(2030, 1, 28, 10));
    ScreenGame game;
    game.StartRun();
    const auto& challenges = AppManagers::Challenges();
    const auto& prize = challenges.CurrentChallenge->RewardTiers.back();
    // Makes sure that the last tier of this day still gives the outfit whose name is looked for
    // below.
    ASSERT_EQ(prize.Rewards.at(0).Reward.ID, "torvin.s2");
    AppManagers::CoreRunner().RunSessionData().AddPoints(challenges.RequirementForTier(prize) + 1.0f);
    game.Run(0.5f);
    EXPECT_NE(Told<ChallengePrize>().find(LocalizationHelper::GetOutfitName("torvin", "s2")), std::string::npos)
        << Told<ChallengePrize>();
}

TEST(Banners, CelebrateASetOfMissionsMoreThanEachOfThem) {
    ScreenGame game;
    game.Channel("SpecialDropdownShown");
    game.OpenMenu();
    Meta::MissionsManager& missions = AppManagers::Missions();
    missions.OnMissionCompleted.Raise(Meta::ProfileManager::Current()->Missions.ActiveMissions.at(0));
    game.Run(0.5f);
    EXPECT_NE(Told<MissionCompleteDropdown>(), "");
    EXPECT_EQ(game.Raised("SpecialDropdownShown"), 0);
    missions.OnMissionSetCompleted.Raise(*missions.GetMissionSet(0));
    // The banner of the single mission has been up for half a second. Four more leave room for it
    // to go and for that of the set to follow.
    game.Run(4.0f);
    EXPECT_EQ(game.Raised("SpecialDropdownShown"), 1);
}

TEST(Banners, AreToldAgainByTheResult) {
    ScreenGame game;
    Meta::ProfileManager::Current()->Stats.SetHighscore(100000);  // no other screen comes before
    game.StartRun();
    // Fetched once and kept, so that the card at the end is compared with the very mission that
    // was raised, whatever is active by then.
    const auto mission = Meta::ProfileManager::Current()->Missions.ActiveMissions.at(0);
    AppManagers::Missions().OnMissionCompleted.Raise(mission);
    game.Run(0.5f);
    game.Runner().Stumble()->Kill({});
    game.Run(1.0f);
    game.OpenMenu();
    ASSERT_EQ(game.View(), "810_EndRun");
    EXPECT_EQ(game.Text("Reached/Card/What"), GetMissionDescription(*mission));
}

TEST(Banners, LeaveTheOfferToRunOnAlone) {
    ScreenGame game;
    // Without this the fall would not have to lead to the offer in 210_Revive, which the test
    // needs on screen.
    game.AllowSecondChances();
    game.StartRun();
    game.Run(0.5f);
    game.Runner().Stumble()->Kill({});
    game.Run(1.2f);
    ASSERT_EQ(game.View(), "210_Revive");
    AppManagers::Missions().OnMissionCompleted.Raise(Meta::ProfileManager::Current()->Missions.ActiveMissions.at(0));
    game.Run(0.5f);
    // Half a second is enough for this banner in the menu, so silence here means that it is held
    // back.
    EXPECT_EQ(Told<MissionCompleteDropdown>(), "");
}

TEST(Banners, GoHigherThanWhatAPauseShows) {
    ScreenGame game;
    game.StartRun();
    game.Run(0.5f);
    // Looks the place up anew at each call and reads its local height. A smaller value is what the
    // test takes for a higher banner.
    const auto lens = [] { return Engine::FindInScenes<BannerPlace>()->GetTransform().LocalPosition().y; };
    const float running = lens();
    game.Channel("PlayerPausedRun")->Raise();
    game.Run(0.5f);
    ASSERT_EQ(game.View(), "220_Pause");
    EXPECT_LT(lens(), running);
}

}  // namespace QARVO::Dunrail
