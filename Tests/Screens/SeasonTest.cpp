/*
 * Plays the season hunt and the word hunt as a player would: tests add tokens through the season
 * manager, tap their way into the list, let the game run and then read view names, label texts,
 * tier states and balances. Tests and screens work on the same managers and profile, so a change
 * made here shows in the open screen or on the next visit. Tokens given before the list opens are
 * part of what it shows on arrival; those given later need the screen to follow. Two tests do
 * without the fixture: one must set the clock before the game exists, the other needs no game.
 */
#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "Components/Pools/PoolManager.h"
#include "DevTools/ViewCheck.h"
#include "Engine/Ui/CanvasGroup.h"
#include "Engine/Ui/Image.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Hunts.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Goals/SeasonHunt.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Meta/Goals/WordHuntManager.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Track/Pickups/Pickup.h"
#include "Screens/Season/SeasonHuntPanel.h"
#include "Screens/Season/SeasonProgress.h"
#include "Screens/Season/WordHunt.h"
#include "Tests/ErrorLog.h"
#include "Tests/Finish.h"
#include "Tests/Screens.h"
#include "UI/Readouts/ProgressBar.h"

#include <gmock/gmock.h>

namespace QARVO::Dunrail {
namespace {

using Meta::AppManagers;
using TierState = SeasonHuntTierVisualState;

// Members are built in the order of their declaration, so the game stands before the season
// manager is asked for, and both stand before the constructor body edits the tiers. Keep that
// order when adding members.
struct SeasonScreen : testing::Test {
    SeasonScreen() {
        // Pins two thresholds so that the expected numbers don't hang on the game data. Tier 1 is
        // reached at 4 tokens and tier 2 at 10, so the stretch between them is 6 long and 7 tokens
        // fill it by (7 - 4) / 6 = 0.5.
        season.CurrentSeasonHunt->Tiers[1]->MainRewardData->TokensRequired = 4;
        season.CurrentSeasonHunt->Tiers[2]->MainRewardData->TokensRequired = 10;
    }
    /// The season's list, after the word that there is a new one.
    SeasonHuntPanel& Open() {
        game.OpenMenu();
        game.Tap("Home/Side/Hunts/Hunt");
        // This view comes on the first visit, so a test calls Open once and taps the menu button
        // itself to come again. ASSERT can't stand here: it returns without a value, and this
        // function returns a reference.
        EXPECT_EQ(game.View(), "313_NewSeason");
        game.Tap("NewSeason/Panel/Go");
        game.Run(6.0f);  // it shows the whole list once
        return *Engine::FindInScenes<SeasonHuntPanel>();
    }
    static Meta::WalletModel& Wallet() { return Meta::ProfileManager::Current()->Wallet; }

    ScreenGame game;
    Meta::SeasonHuntManager& season = AppManagers::SeasonHunt();
};

TEST_F(SeasonScreen, BreaksNoNameOfTheBestPrizeForAWord) {
    Open();
    Meta::ProfileManager::Current()->WordHunt.CurrentStreak = 6;
    game.Tap("Tabs/Tab");  // the last one
    game.Run(0.5f);
    for (const char* const language : Meta::LocalizationManager::AvailableLanguages) {
        // The language changes under a page that is already open, so labels must be refreshed in
        // place. The short run lets the layout follow before faults are looked for.
        Finish(Meta::AppManagers::Localization().Load(*Engine::Culture::Find(language)));
        game.Run(0.1f);
        // The string_view makes this a comparison of letters; two plain char pointers would be
        // compared by address. Japanese is still loaded, only its faults aren't looked for.
        if (std::string_view(language) != "ja")  // its word for a box is longer than any card here
            EXPECT_THAT(DevTools::FindFaultsOfView(), testing::IsEmpty()) << language;
    }
}

TEST_F(SeasonScreen, AsksForLettersOnlyWhileSomeAreMissing) {
    Open();
    game.Tap("Tabs/Tab");  // the last one
    game.Run(0.5f);
    EXPECT_TRUE(game.Find("Word/How"));
    // Picks letters until the hunt says it is complete, so the test holds for a word of any
    // length.
    while (!AppManagers::WordHunt().WordHuntInstance.HasCompletedHunt())
        AppManagers::WordHunt().WordHuntLetterPickedUp();
    game.Frame();
    EXPECT_TRUE(game.Find("Day/Got")) << "the open page follows";
    // The check above was for a page that was open while the last letter came. Leaving and
    // entering again checks a page that finds the word complete from the start.
    game.Back();
    game.Tap("Home/Side/Hunts/Hunt");
    game.Tap("Tabs/Tab");
    game.Run(0.5f);
    EXPECT_TRUE(game.Find("Word/Now/Letters"));
    EXPECT_FALSE(game.Find("Word/How")) << "he has them all";
}

TEST_F(SeasonScreen, TheLastTokenOfAPartGoesOnlyOnce) {
    game.OpenMenu();
    game.StartRun();
    const auto token = Components::PoolManager::Spawn(*Engine::LoadResource<Engine::SceneObject>("SeasonToken"));
    // Leaves exactly one token in the pool while one is already spawned, so the pickup below takes
    // the last. The error log starts after this setup and covers the pickup.
    season.AddSeasonTokens(season.CurrentSeasonHunt->TokensLeftInPool() - 1);
    ErrorLog errors;
    token->Find<SeasonTokenPickup>()->OnPickedUp();
    EXPECT_FALSE(season.HasTokensLeftInPool());
    EXPECT_THAT(errors.Take(), testing::IsEmpty());
}

TEST_F(SeasonScreen, UnlocksWhatTokensHaveBroughtAndGivesItInOrder) {
    season.AddSeasonTokens(4);
    SeasonHuntPanel& panel = Open();
    // With 4 tokens, tiers 0 and 1 are reached and tier 2, at 10, is not. The number kept is
    // therefore one past the index of the last reached tier.
    EXPECT_EQ(season.GetLastUnlockedSeasonTierSeen(), 2);
    EXPECT_EQ(panel.GetTierVisualState(0), TierState::Claimable);
    EXPECT_EQ(panel.GetTierVisualState(1), TierState::Unlocked);
    EXPECT_EQ(panel.GetTierVisualState(2), TierState::Locked);

    // Tier 1 is reached, but tier 0 is still unclaimed, so the click must end in a hint and leave
    // the view as it is. Once tier 0 is claimed, the same tier turns from Unlocked to Claimable.
    panel.GetTierWidget(1)->OnMainRewardClicked();
    game.Settle();
    EXPECT_EQ(game.Text("Tip/Word"), "Claim the earlier prizes first.");
    const auto words = game.Find("Tip/Word");
    EXPECT_NEAR(game.MiddleOf(*words).y, game.MiddleOf(words->GetTransform().Parent()->Object()).y, 1.0f);
    EXPECT_EQ(game.View(), "310_Hunts");

    // Read before the claim, because the coins are expected in the wallet as soon as the reward
    // view is up, not when it closes.
    const int coins = Wallet().GetCurrency(Meta::CurrencyType::Coins);
    panel.GetTierWidget(0)->OnMainRewardClicked();
    game.Settle();
    EXPECT_EQ(game.View(), "501_Reward");
    EXPECT_GT(Wallet().GetCurrency(Meta::CurrencyType::Coins), coins);
    // Enter moves the reward view on, and how many presses it takes is left open. The limit of
    // four keeps a stuck view from hanging the test; the check after the loop then fails.
    for (int i = 0; i < 4 && game.View() != "310_Hunts"; ++i) {
        game.Run(2.0f);
        game.Press(Engine::Key::Enter);
        game.Run(1.0f);
    }
    EXPECT_EQ(game.View(), "310_Hunts");
    EXPECT_EQ(panel.GetTierVisualState(0), TierState::Claimed);
    EXPECT_EQ(panel.GetTierVisualState(1), TierState::Claimable);
}

TEST_F(SeasonScreen, KeepsTheNumbersOfWhatItUnlocksAndSellsOnlyTheNext) {
    Open();
    game.Back();
    season.AddSeasonTokens(4);
    // Taps the button instead of calling Open, which would expect the new season view again. The
    // list now meets 4 tokens it hasn't shown yet and plays the unlocking of tier 1.
    game.Tap("Home/Side/Hunts/Hunt");
    for (int frame = 0; frame < 300 && !game.Find("SeasonTier/Open"); ++frame)
        game.Frame();
    EXPECT_EQ(game.Text("SeasonTier/Open/Number/Value"), "1");
    // An active label may still be invisible, because a CanvasGroup above it can fade it out. So
    // the offer counts only if no group among its parents has an alpha of zero. The first label
    // with the text decides, and a row without one isn't for sale.
    const auto isForSale = [](int tier) {
        const auto row = Engine::FindInScenes<SeasonHuntPanel>()->GetTierWidget(tier);
        for (const auto& label : row->Object().FindAll<Engine::TextLabel>(Engine::Scope::ActiveTree))
            if (label->Text() == "Get it now")
                return std::ranges::none_of(label->Object().FindAll<Engine::CanvasGroup>(Engine::Scope::Parents),
                                            [](const auto& group) { return group->Alpha() <= 0.0f; });
        return false;
    };
    EXPECT_FALSE(isForSale(1)) << "he has reached it";
    EXPECT_TRUE(isForSale(2));
}

TEST_F(SeasonScreen, ComesToThePrizeForWhichItWasOpened) {
    game.OpenMenu();
    game.Run(1.0f);
    // The tokens add up over the passes: 0 after the first, 30 after the second. The first pass
    // goes through the new season view; the second goes straight to the list, which is why the tap
    // on Go is conditional.
    for (const int tokens : {0, 30}) {  // it shows that there is a new season first, and then what was unlocked
        season.AddSeasonTokens(tokens);
        game.FindData<ViewConfig>("360_Characters")->Open();
        game.Settle();
        game.Tap("tika");
        game.Tap("Action/Hunt");
        if (game.View() == "313_NewSeason")
            game.Tap("NewSeason/Panel/Go");
        game.Run(8.0f);
        const auto& tiers = season.CurrentSeasonHunt->Tiers;
        const auto prize = std::ranges::find_if(tiers, [](const auto& tier) { return tier->HasSpecialVisuals(); });
        const auto row = Engine::FindInScenes<SeasonHuntPanel>()->GetTierWidget((*prize)->TierIndex);
        ASSERT_TRUE(row) << tokens;
        // The middle of the row may lie between 0.2 and 0.6 of the screen height, so the prize is
        // well in view without being tied to one exact spot.
        EXPECT_NEAR(game.MiddleOf(row->Object()).y / Engine::Screen::Size().y, 0.4f, 0.2f) << tokens;
        // Two steps back leave the list for the next pass. The second pass stays in it, because
        // the checks after the loop need the open list.
        if (tokens == 0) {
            game.Back();
            game.Back();
        }
    }

    SeasonHuntPanel& list = *Engine::FindInScenes<SeasonHuntPanel>();
    // Looked up anew on each call, since claiming a reward moves NextClaimableTier on.
    const auto next = [&] { return list.GetTierWidget(season.CurrentSeasonHunt->NextClaimableTier->TierIndex); };
    // The list stands at the great prize, and a tier far out of view has no widget. Scrolling to
    // tier 0 brings the widget that the claim below needs.
    EXPECT_FALSE(next());
    list.ScrollToTier(0, true);
    game.Run(0.1f);
    list.HandleTryClaimReward(*next());
    // The view may still be the list right after the claim, so second 0 runs without looking at
    // it. From then on Enter is pressed once a second until the list is back, ten times at most.
    for (int second = 0; second < 10 && (second == 0 || game.View() != "310_Hunts"); ++second) {
        game.Run(1.0f);
        game.Press(Engine::Key::Enter);
    }
    game.Run(1.0f);
    EXPECT_TRUE(next()) << "after a reward the list went back to the prize";
}

TEST_F(SeasonScreen, TellsHowFarItsNextGreatPrizeIsAndWhereItStands) {
    season.AddSeasonTokens(7);
    std::vector<Meta::SeasonHunt::Tier> great;
    std::ranges::copy_if(season.CurrentSeasonHunt->Tiers, std::back_inserter(great),
                         [](const auto& tier) { return tier->HasSpecialVisuals(); });
    ASSERT_GE(great.size(), 2u);
    // Gives the outfit of the first great prize by another way than the season, and before the
    // list opens, so the star must point to the second one.
    AppManagers::Characters().AddCharacter(great[0]->MainRewardData->TierRewards[0].GetCharacterOutfitId(),
                                           Meta::RewardOrigin::Default);
    const SeasonHuntPanel& panel = Open();
    const auto star = great.begin() + 1;  // what he has already is no great prize
    EXPECT_EQ(game.Text("Star/Far"), "7/" + std::to_string((*star)->TokensRequired()));
    // Measures the slot and not the widget, because a row that is out of view has a place in the
    // list but no widget.
    const auto height = [&] {
        return panel.GetTierWidgetSlotTransform((*star)->TierIndex)->GetTransform().Position().y;
    };
    const float before = height();
    game.Tap("Top/Star");
    game.Run(2.0f);
    EXPECT_GT(height(), before) << "the list scrolls there";
}

TEST_F(SeasonScreen, TellsHowFarItsLastPrizeIsOnceTheGreatOnesAreHis) {
    const auto& tiers = season.CurrentSeasonHunt->Tiers;
    // Without special visuals no tier counts as a great prize, so the star must fall back to the
    // last tier. This has to happen before the list opens.
    for (const auto& tier : tiers)
        tier->MainRewardData->HasSpecialVisuals = false;
    Open();
    EXPECT_EQ(game.Text("Star/Far"), "0/" + LocalizationHelper::ToFormattedNumber(tiers.back()->TokensRequired()));
}

TEST_F(SeasonScreen, SellsTheTokensThatAreMissingOnce) {
    Open();
    // The price follows the missing tokens. At five keys a token, for example, all four would cost
    // 20, and with one token in hand 20 * 3 / 4 = 15.
    const int fromTheStart = season.GetSkipTierPrice().Value;
    season.AddSeasonTokens(1);
    const int price = season.GetSkipTierPrice().Value;
    EXPECT_EQ(price, fromTheStart * 3 / 4) << "he has one of four";
    Wallet().SetCurrency(Meta::CurrencyType::Keys, price - 1);
    game.Tap("SeasonTier/Now/Skip");
    game.Tap("SkipTier/Panel/Go");
    EXPECT_NE(game.View(), "310_Hunts") << "the player is short of a key";
    // One token reaches only tier 0, so the index is that of the tier being worked on. It goes to
    // 2 when the purchase brings the count to 4.
    EXPECT_EQ(season.CurrentSeasonHunt->CurrentTierIndex(), 1);
    while (game.View() != "310_Hunts")
        game.Back();

    // One key more than the price: a balance of exactly 1 afterwards shows that the price was
    // taken in full and only once.
    Wallet().SetCurrency(Meta::CurrencyType::Keys, price + 1);
    game.Tap("SeasonTier/Now/Skip");
    EXPECT_EQ(game.Text("SkipTier/Panel/Go"), std::to_string(price));
    game.Tap("SkipTier/Panel/Go");
    EXPECT_EQ(game.View(), "310_Hunts");
    EXPECT_EQ(Wallet().GetCurrency(Meta::CurrencyType::Keys), 1);
    game.Run(5.0f);
    EXPECT_EQ(season.CurrentSeasonHunt->CurrentTierIndex(), 2);
    game.Tap("SeasonTier/Now/Skip");  // nothing blocks the screen any more
    EXPECT_EQ(game.View(), "311_SkipTier");
    game.Run(0.5f);
    game.Press(Engine::Key::Enter);
    game.Run(0.5f);
    EXPECT_EQ(game.View(), "310_Hunts") << "a quick second Enter pays nothing";
}

/// Nobody pays fifteen keys for three.
TEST_F(SeasonScreen, NoStepBringsWhatSkippingItCosts) {
    const auto& hunts = *Meta::GameDataManager::Instance().Hunts();
    const Meta::CurrencyType price = hunts.SeasonHuntConfiguration->SkipPricePerToken.CurrencyType;
    // Goes through the seasons in the data, not just the current one, and through the fallback
    // rewards as well as the regular ones. The inner list holds pointers so that neither set of
    // rewards is copied.
    for (const auto& each : hunts.SeasonHunts)
        for (const auto& part : each.SeasonParts)
            for (const auto& step : part.Rewards)
                for (const auto* const rewards : {&step.TierRewards, &step.FallbackRewards})
                    for (const auto& reward : *rewards)
                        EXPECT_TRUE(reward.GetCurrencyType() != price)
                            << "who skips the step at " << step.TokensRequired << " tokens pays keys for keys";
}

TEST_F(SeasonScreen, CountsANewSeasonDownWhereTheLastOneEnded) {
    Open();
    Engine::FindInScenes<SeasonHuntTopBanner>()->ShowExpired();
    EXPECT_FALSE(game.Find("Top/Time"));
    // Only the event is raised, without a new visit, so the open banner itself must bring back the
    // time and hide the notice that the season is over.
    season.OnSeasonHuntRefreshed.Raise();
    EXPECT_TRUE(game.Find("Top/Time"));
    EXPECT_FALSE(game.Find("Top/Over"));
}

TEST_F(SeasonScreen, FillsTheBarToTheNextRewardAfterARun) {
    game.OpenMenu();
    season.AddSeasonTokens(3);
    // The snapshot must lie between the two additions: it holds the 3 tokens from before the run,
    // and the 4 that follow are what the bar animates.
    season.TakeProgressSnapshot();
    season.AddSeasonTokens(4);
    const auto bar = Engine::FindInScenes<SeasonHuntProgressWidget>();
    ASSERT_TRUE(bar);
    const auto shown = game.Find("Hunt/Season/Bar")->Find<ProgressBar>();

    bar->PrepareSeasonHuntProgressAnimation();
    // Starts at 3 / 4 = 0.75 of the way to tier 1. With 7 tokens the bar first fills up, then
    // starts again for tier 2 and stops at (7 - 4) / 6 = 0.5.
    EXPECT_FLOAT_EQ(shown->DisplayedValue(), 0.75f);
    bar->AnimateProgress(1.0f);
    game.Run(0.95f);
    EXPECT_NEAR(shown->DisplayedValue(), 1.0f, 0.05f);
    game.Run(0.5f);
    EXPECT_FLOAT_EQ(shown->DisplayedValue(), 0.5f);
}

TEST_F(SeasonScreen, GivesRewardsInItsListAndAboveItTellsTheWayToTheNext) {
    Open();
    EXPECT_TRUE(game.Find("SeasonTier/Ready"));
    EXPECT_FALSE(game.Find("Top/Bar/Claim")) << "it gives nothing";
    game.Tap("Top/Bar/Next");
    const auto hint = game.Find("Tip");
    ASSERT_TRUE(hint);
    const Engine::Rect own = hint->GetTransform().Rectangle()->OwnRect();
    const auto canvas = Engine::CanvasAbove(hint->GetTransform());
    // The right edge of the hint is taken through world space into the canvas's own space, since
    // the two rectangles can only be compared in one system.
    const float right = canvas->GetTransform().ToLocal(hint->GetTransform().ToWorld({own.max.x, 0.0f, 0.0f})).x;
    EXPECT_LT(right, canvas->GetTransform().Rectangle()->OwnRect().max.x);
}

TEST_F(SeasonScreen, CountsTokensInARunUpToTheNextReward) {
    game.OpenMenu();
    season.ClaimTierRewards(season.CurrentSeasonHunt->Tiers[0], false);  // only then are there tokens in runs
    game.StartRun();
    const auto count = [&] { return game.Text("Game/Token/Group/Count"); };
    const auto glow = game.Find("Game/Token/Group/Glow")->Find<Engine::CanvasGroup>();
    EXPECT_EQ(count(), "0/4");
    for (int token = 0; token < 3; ++token)
        game.Channel("SeasonTokenPickedUp")->Raise();
    game.Run(0.5f);
    EXPECT_EQ(count(), "3/4");
    EXPECT_EQ(glow->Alpha(), 0.0f);
    // The count is read with no frame in between, so the event itself must update the label. It
    // stays at 4/4 while the glow comes up, and only then changes to the next stretch, 10 - 4 = 6.
    game.Channel("SeasonTokenPickedUp")->Raise();
    EXPECT_EQ(count(), "4/4") << "the last one fills it, although it counts for the next reward already";
    game.Run(0.5f);
    EXPECT_EQ(glow->Alpha(), 1.0f);
    game.Run(1.0f);
    EXPECT_EQ(count(), "0/6");
    EXPECT_EQ(glow->Alpha(), 0.0f);
}

TEST_F(SeasonScreen, ShowsTheTokenOfItsOwnSeasonOnTheTrackAndBesideEachCount) {
    auto& content = Engine::ContentStore::Current();
    // The new sprite borrows an existing texture, so only its name tells it apart. The names end
    // in the id that the seasons get below, and the content must be there before the menu looks
    // for it.
    content.Load(
        R"([{"template": "Acorn"}, {"type": "Sprite", "name": "icon_token_acorn", "texture": "icon_token_lantern"},
                     {"type": "SeasonTokenConfiguration", "name": "hunt_token_acorn", "_gameToken": "Acorn", "_menuToken": "Acorn"}])",
        "Autumn");
    for (auto& each : Meta::GameDataManager::Instance().Hunts()->SeasonHunts)
        each.SeasonTokenId = "acorn";
    const auto picture = [&](const char* path) { return game.Find(path)->Find<Engine::Image>()->GetSprite()->Name(); };
    game.OpenMenu();
    game.Run(0.5f);
    EXPECT_EQ(picture("Hunt/Season/Token"), "icon_token_acorn");
    season.ClaimTierRewards(season.CurrentSeasonHunt->Tiers[0], false);
    game.StartRun();
    EXPECT_EQ(picture("Game/Token/Group/Picture"), "icon_token_acorn");

    const Engine::SceneObject& onTrack = Engine::Copy(*content.FindTemplate("SeasonToken"));
    game.Run(0.2f);
    const Engine::Transform& model = onTrack.GetTransform().Child(0);
    // Exactly one model may hang there: none would mean that the token was not found, two that
    // another one was left beside it. It also guards the access to the first child below.
    ASSERT_EQ(model.ChildCount(), 1);
    EXPECT_TRUE(model.Child(0).Name().starts_with("Acorn"));
}

/// He has all that a part brings: more comes with the next one.
TEST(SeasonTile, TellsWhenThereWillBeTokensAgain) {
    // The clock is set before the game is built, so the game starts on the chosen day. A member of
    // the fixture would be built too early for that.
    Engine::ChosenClock clock(*Engine::DateTime::From(2026, 7, 20), "UTC");
    ScreenGame game;
    Meta::SeasonHuntManager& season = AppManagers::SeasonHunt();
    season.AddSeasonTokens(season.CurrentSeasonHunt->TokensLeftInPool());
    ASSERT_TRUE(season.CurrentSeasonHunt->ReachedTimeGate());
    // Five hours before the part ends, so the tile must show exactly 5 h 0 min.
    clock.Set(season.CurrentSeasonHunt->CurrentPartEndTime().AddHours(-5).ToUtc());
    game.OpenMenu();
    EXPECT_EQ(game.Text("Hunt/Season/Wait"), "5 h 0 min");
}

struct StreakCase {
    WordHuntPanel::Streak streak;
    int current;
    int collected;  // days
};
// Current stops one short of the number of rewards: 10 days with 7 rewards give 6. When the flag
// is true, the current day is collected too, so 4 days give index 3 and 4 collected, and 10 days
// give all 7.
const StreakCase streakCases[] = {
    {{3, 7, false}, 3, 3}, {{4, 7, true}, 3, 4}, {{10, 7, false}, 6, 6}, {{10, 7, true}, 6, 7}, {{0, 7, false}, 0, 0}};

TEST(WordHunt, CountsTheDaysInARow) {
    for (const auto& [streak, current, collected] : streakCases) {
        int days = 0;
        for (int day = 0; day < streak.rewards; ++day)
            days += streak.IsCollected(day);
        EXPECT_EQ(streak.Current(), current) << streak.days << " days";
        EXPECT_EQ(days, collected) << streak.days << " days";
    }
}

}  // namespace
}  // namespace QARVO::Dunrail
