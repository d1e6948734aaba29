/*
 * Puts the game on a chosen day and checks what the events screen offers then. EventsOn fixes the
 * clock, opens the menu and goes to the screen; the tests tap on from there, and those that cross
 * midnight set the clock again and let the page run until it notices. Several change the profile,
 * a manager or the game data directly, then open the page again or call its update to see the
 * effect. The splitting of names and the offer banner are tested without that screen.
 */
#include "Ads/AdPlacementsManager.h"
#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Platform/DateTime.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/MeshRenderer.h"
#include "Engine/Text.h"
#include "GameData/Records/AdPlacements.h"
#include "GameData/Records/Challenges.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Promotions.h"
#include "Meta/Collection/BoardsManager.h"
#include "Meta/Competition/ChallengeManager.h"
#include "Meta/Economy/RewardsManager.h"
#include "Meta/Goals/CharacterHuntManager.h"
#include "Meta/LiveOps/LiveEventsManager.h"
#include "Meta/Run/RunSessionData.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "Screens/Collection/ScoreBonusEventBanner.h"
#include "Screens/Competition/ChallengeWidget.h"
#include "Screens/Competition/DailyChallengeTab.h"
#include "Screens/Events/DailyEventPanel.h"
#include "Screens/Events/DailyEvents.h"
#include "Screens/Events/WordyWeekendPanel.h"
#include "Tests/Meta/Days.h"
#include "Tests/Screens.h"
#include "UI/Readouts/TimeWidgets.h"

namespace QARVO::Dunrail {
namespace {

// The clock is the first base, so the time is fixed before the game behind it is built. It is
// inherited privately, and Set is brought out again for tests that move on to another day.
struct EventsOn : private Meta::Clock, ScreenGame {
    using Clock::Set;

    // Noon of that day in December 2026: 23 gives 23 December, 12:00. The number must be a day of
    // that month, as the date is used unchecked.
    explicit EventsOn(int day) : EventsOn(*Engine::DateTime::From(2026, 12, day, 12)) {}
    // A day on which the named event is on, sought with 20 December 2026 as the starting point.
    explicit EventsOn(const char* event) : EventsOn(Meta::DayOf(event, *Engine::DateTime::From(2026, 12, 20))) {}
    // The other two end here. The menu has to settle before the events screen can be opened on top
    // of it.
    explicit EventsOn(Engine::DateTime time) : Clock(time, "UTC") {
        OpenMenu();
        Settle();
        FindData<ViewConfig>("320_Events")->NavigateToHere();
        Settle();
        Run(0.5f);
    }
};

// No event is on at this date, so the page has its None part to show.
const Engine::DateTime beforeTheFirstEvent = *Engine::DateTime::From(2020, 1, 2, 12);

TEST(DailyEvents, WriteTheLastWordOfTheirNameLarge) {
    struct Case {
        const char *name, *first, *second;
    };
    // The last space divides the name and belongs to neither part: "Star of the day" becomes "Star
    // of the" and "day". A single word has no space, and both parts give it whole.
    for (const auto& [name, first, second] : {Case{"Star of the day", "Star of the", "day"},
                                              {"Treasure Tuesday", "Treasure", "Tuesday"},
                                              {"Sale", "Sale", "Sale"}}) {
        EXPECT_EQ(DailyEventNameWidget::FirstPart(name), first);
        EXPECT_EQ(DailyEventNameWidget::SecondPart(name), second);
    }
}

TEST(DailyEvents, OpenOnTheTabThatTheirButtonIsFor) {
    EventsOn game(beforeTheFirstEvent);
    game.Tap("None/Shop");
    EXPECT_EQ(game.View(), "402_Offers");
    EXPECT_TRUE(game.Find("Shop/Offers"));
    game.Back();
    game.Back();
    // With no event on, the button for today has to open the challenge's tab and not the empty
    // page.
    game.Tap("Days/Today");
    EXPECT_EQ(game.View(), "320_Events");
    EXPECT_TRUE(game.Find("Events/Race")) << "the challenge waits for him";
}

TEST(DailyEvents, LeadToWhatIsForSaleToday) {
    EventsOn game("wildWednesday");
    // Read before leaving, to be compared twice: with the name on the page that Go leads to, and
    // with the box once the product is his.
    const std::string offer = game.Text("Box/Head");
    EXPECT_TRUE(game.Find("Box/Cost"));
    game.Tap("Go");
    game.Run(0.5f);
    EXPECT_EQ("Today: " + game.Text("Details/Name"), offer);

    // Handed over as a reward, so no price has to be paid. The screen is then opened again, and
    // the box must keep its headline and drop the cost.
    const auto* const sold = Meta::AppManagers::LiveEvents().GetProductsForEvent("wildWednesday").at(0);
    Meta::AppManagers::Rewards().AddRewardToWallet(sold->GetMainItem(), Meta::RewardOrigin::SeasonHunt);
    game.FindData<ViewConfig>("320_Events")->NavigateToHere();
    game.Settle();
    game.Run(0.5f);
    EXPECT_EQ(game.Text("Box/Head"), offer);
    EXPECT_FALSE(game.Find("Box/Cost")) << "he has it";
}

TEST(DailyEvents, AreExplainedBesideWhatTheyAreAbout) {
    EventsOn game("characterThursday");
    game.Tap("Go");  // to the star of the day
    game.Run(0.5f);
    ASSERT_EQ(game.View(), "360_Characters");
    game.Tap("Details/Event");
    ASSERT_EQ(game.View(), "321_DailyEvent");
    EXPECT_EQ(game.Text("Words/Last"), game.Text("Runners/Details/Name"));
    game.Back();
    EXPECT_EQ(game.View(), "360_Characters");

    game.FindData<ViewConfig>("361_Boards")->Open();
    game.Settle();
    game.Tap("trolley");
    game.Tap("Details/Event");
    EXPECT_EQ(game.View(), "402_Offers") << "the window would tell of the star";
    game.Back();
    // The same button is tapped before and after he owns the board. Before, it leads to the
    // offers; afterwards it stays on the page and tells of the bonus.
    Meta::AppManagers::Boards().AddBoardOrUpgrade(Meta::BoardUpgradeIdentifier("trolley"), {});
    game.Tap("Details/Event");
    EXPECT_EQ(game.View(), "361_Boards") << "nobody offers him what he has";
    EXPECT_TRUE(game.Find("Details/Bonus"));
}
TEST(DailyEvents, LeadFromOnePageToAnother) {
    EventsOn game("wildWednesday");
    // A reference, so what is assigned below changes the running event itself. Each round replaces
    // the whole map before the boards page is opened, with another product for today beside the
    // same board.
    auto& sold = Meta::AppManagers::LiveEvents().GetCurrentOccurrenceData("wildWednesday")->ProductToGroups;
    for (const char* const today : {"odile", "trolley_default"}) {
        sold = {{today, ""}, {"sledge_default", "boards"}};
        game.FindData<ViewConfig>("361_Boards")->Open();
        game.Settle();
        game.Tap("sledge");
        game.Tap("Details/Event");
        const std::string offer = game.Text("Box/Head");
        game.Tap("Go");
        EXPECT_EQ("Today: " + game.Text("Details/Name"), offer);
        game.Back();
    }
}
TEST(DailyEvents, ShowTheWholeBoard) {
    // Four Mondays, 28 December and 4, 11 and 18 January, with a new game for each, since another
    // week may put another board in the picture.
    for (int week = 0; week < 4; ++week) {
        EventsOn game(Meta::DayOf("mysteryMonday", Engine::DateTime::From(2026, 12, 28)->AddDays(7 * week)));
        game.Run(0.5f);
        Engine::Screen::SetSize({720.0f, 720.0f});  // as its picture is
        const auto camera = game.Find("Lens")->Find<Engine::Camera>(Engine::Scope::WholeTree);
        const auto parts = game.Find("Lens/Models")->FindAll<Engine::MeshFilter>(Engine::Scope::ActiveTree);
        // Without this the test could pass on nothing: with no parts, left stays 1 and right stays
        // 0, which the last check accepts.
        EXPECT_FALSE(parts.empty());
        // They start the wrong way round, so that the first corner moves them to where it is.
        float left = 1.0f, right = 0.0f;
        for (const auto& part : parts)
            for (const auto& corner : part->GetMesh()->Data().vertices) {
                // From the part's own space to the world and on to the camera's view, where 0 is
                // the left edge and 1 the right.
                const float x = camera->WorldToViewport(part->GetTransform().ToWorld(corner.position)).x;
                left = std::min(left, x);
                right = std::max(right, x);
            }
        EXPECT_TRUE(left > 0.0f && right < 1.0f) << game.Text("Box/Head") << " is cut off: " << left << " to " << right;
    }
}

TEST(DailyEvents, OpenNoWindowWhenTheyAreOver) {
    EventsOn game(beforeTheFirstEvent);
    // The event's window is asked for directly although nothing is on. The player has to end on
    // the events screen instead.
    game.FindData<ViewConfig>("321_DailyEvent")->NavigateToHere();
    game.Settle();
    game.Run(0.5f);
    EXPECT_EQ(game.View(), "320_Events");
}

TEST(DailyEvents, LeaveNoEmptyPageWhereNewerDataBringsOneThatHasNone) {
    EventsOn game("wildWednesday");
    auto& tab = *Engine::FindInScenes<DailyEventTab>();
    // Takes all panels away after the screen was built. The tab must be left and entered again
    // before it looks for one.
    TestWorld::Fill(tab, {{"_panelMappings", std::vector<DailyEventPanelMapping>()}});
    game.Tap("Tabs/Tab");  // to the challenge
    EXPECT_FALSE(game.Find("Events/Event"));
    // Announced before the tap that causes it.
    game.errors.Expect("Events.screen has no panel for \"wildWednesday\"");
    // Taken by its position, because a tap on "Tabs/Tab" goes to the last tab and this is the
    // first.
    game.TapAt(game.MiddleOf(game.Find("Tabs")->GetTransform().Child(0).Object()));
    EXPECT_TRUE(game.Find("None/Shop"));
}

TEST(DailyEvents, SellAWayPastANameOfTheWeekend) {
    EventsOn game("wordyWeekend");
    auto& profile = *Meta::ProfileManager::Current();
    auto& hunt = Meta::AppManagers::CharacterHunt();
    const Meta::Currency price = hunt.GetCharacterHuntSkipCost();
    // Looks for the name inside the whole text of the letters, so other writing around it does no
    // harm.
    const auto written = [&game](const std::string& name) {
        return game.Text("Hunt/Letters").find(name) != std::string::npos;
    };
    // The test goes from the first name to the second, so there must be two.
    ASSERT_GT(hunt.GetCharacterSet().size(), 1u);
    EXPECT_TRUE(written(Engine::InCapitals(hunt.GetCharacterSet()[0])));

    // He gets exactly the price: it stays whole if the first tap buys nothing, and 0 is left after
    // the real purchase. One letter counts as found already, so that the return to letter 0 can be
    // seen.
    profile.Wallet.SetCurrency(price.CurrencyType, price.Value);
    profile.CharacterHunt.CurrentLetterIndex = 1;
    auto* const film = Meta::AppManagers::AdPlacements().GetAdPlacement(Meta::AdPlacementOptionsId::SkipCharacterID);
    // With no film left for today, paying is the way past the name. The panel has to be given its
    // data again to learn of it.
    film->DailyCap = 0;  // he has seen enough of them today
    Engine::FindInScenes<WordyWeekendPanel>()->SetData("wordyWeekend");
    game.TapAt(game.MiddleOf(game.Find("Hunt/Skip")->GetTransform().Child(0).Object()));  // where the last one was
    EXPECT_EQ(profile.Wallet.GetCurrency(price.CurrencyType), price.Value);
    EXPECT_EQ(game.Text("Skip/Pay/What"), "Next name") << "the price alone could be another one of the runner's";
    game.Tap("Skip/Pay");
    EXPECT_EQ(profile.Wallet.GetCurrency(price.CurrencyType), 0);
    EXPECT_EQ(profile.CharacterHunt.CurrentWordIndex, 1);
    EXPECT_EQ(profile.CharacterHunt.CurrentLetterIndex, 0);
    EXPECT_TRUE(written(Engine::InCapitals(hunt.GetCharacterSet()[1])));

    EXPECT_TRUE(game.Find("Hunt/How"));
    // Picks up letters until the hunt itself says that it is complete, so the test need not know
    // how long the names are.
    while (!hunt.CharacterHuntInstance.HasCompletedHunt())
        hunt.CharacterHuntLetterPickedUp();
    Engine::FindInScenes<WordyWeekendPanel>()->SetData("wordyWeekend");
    EXPECT_FALSE(game.Find("Hunt/How")) << "there are no more letters to find";
}

/// Each name has a box of its own, which waits until the run has ended.
TEST(DailyEvents, CelebrateEachNameOfTheWeekendOnce) {
    EventsOn game("wordyWeekend");
    auto& hunt = Meta::AppManagers::CharacterHunt();
    // Counts completed names through the manager's event. The handler writes to it by reference
    // while the runs below go on.
    int found = 0;
    hunt.OnCharacterHuntCompleted.Add({&hunt, [&found] { ++found; }});
    std::vector<std::string> expected, celebrated;
    for (std::size_t name = 0; name < 3; ++name)
        expected.push_back(LocalizationHelper::GetCharacterName(hunt.GetCharacterSet().at(name)));
    game.Back();
    // The number of names found in all after each run: two in the first, the third in the second,
    // none in the last. Had boxes been opened again, the last run would lengthen the list.
    for (const int names : {2, 3, 3}) {
        game.StartRun();
        // Stops once enough names are found. The bound of 100 letters keeps it from running on if
        // a name is never completed.
        for (int letter = 0; letter < 100 && found < names; ++letter)
            hunt.CharacterHuntLetterPickedUp();
        game.Runner().Stumble()->Kill({});
        for (int frame = 0; game.View() != "810_EndRun" && frame < 1200; ++frame) {
            game.Frame();
            // Once in 60 frames a box is read and then dismissed with Enter. Reading it in each
            // frame would put the same name on the list many times.
            if (frame % 60 != 59)
                continue;
            if (game.Find("LootBox/Name/Word"))
                celebrated.push_back(game.Text("LootBox/Name/Word"));
            game.Press(Engine::Key::Enter);
        }
        EXPECT_EQ(celebrated.size(), names);
    }
    EXPECT_EQ(celebrated, expected);
}

TEST(DailyEvents, GiveWayToTheNextAtMidnight) {
    EventsOn game(27);  // a Sunday
    auto& wallet = Meta::ProfileManager::Current()->Wallet;
    wallet.SetCurrency(Meta::CurrencyType::Keys, 50);
    // A minute past midnight, but the page has not run since, so yesterday's panel is still there.
    // Its skip must not take keys for a hunt that has ended.
    game.Set(*Engine::DateTime::From(2026, 12, 28, 0, 1));
    Engine::FindInScenes<WordyWeekendPanel>()->SkipCharacterHuntKeys();
    EXPECT_EQ(wallet.GetCurrency(Meta::CurrencyType::Keys), 50);
    // Three seconds for the page to notice the new day and replace the panel.
    game.Run(3.0f);
    EXPECT_FALSE(Engine::FindInScenes<WordyWeekendPanel>());

    game.Set(*Engine::DateTime::From(2026, 12, 29, 0, 1));
    game.Run(3.0f);
    EXPECT_EQ(game.Text("Words/Last"), "Tuesday");
    const auto left = Engine::FindInScenes<DailyEventPanel>()->TimeIndicator()->Object().Find<Engine::TextLabel>();
    // At 00:01 there are 23 hours and 59 minutes left of the day, so the text begins with the 23
    // hours.
    EXPECT_TRUE(left->Text().starts_with("23 h")) << left->Text();

    game.Tap("Tabs/Tab");  // to the challenge
    // This time midnight passes while the challenge's tab is open, and an active challenge has to
    // be there afterwards.
    game.Set(*Engine::DateTime::From(2026, 12, 30, 0, 1));
    game.Run(3.0f);
    EXPECT_TRUE(Meta::AppManagers::Challenges().HasActiveChallenge());
}

TEST(DailyEvents, PayWhatTheLastChallengeLeftBeforeTheNextBegins) {
    EventsOn game(23);
    game.Tap("Tabs/Tab");  // the last one
    auto& profile = *Meta::ProfileManager::Current();
    // Kept beyond the payment, to see that another challenge has taken its place.
    const auto last = profile.Challenge.DefaultChallengeState();
    ASSERT_TRUE(last);
    last->StartDate = last->StartDate.AddDays(-3);
    last->RewardStates.at(0) = Meta::RewardState::Unclaimed;
    // Adds up three currencies, since the rung may pay in any of them. One that grows is enough to
    // raise the sum.
    const auto prizes = [&profile] {  // of the lowest rung
        return profile.Wallet.GetCurrency(Meta::CurrencyType::Coins) +
               profile.Wallet.GetCurrency(Meta::CurrencyType::Hoverboards) +
               profile.Wallet.GetCurrency(Meta::CurrencyType::Keys);
    };
    const int before = prizes();
    Engine::FindInScenes<DailyChallengeTab>()->UpdateVisuals();
    // Listened to before the tap, so that the sound it raises is counted.
    game.Channel("PlingSound");

    game.Tap("All/Go");

    EXPECT_EQ(game.Raised("PlingSound"), 1) << "as each rung";
    EXPECT_GT(prizes(), before);
    EXPECT_NE(profile.Challenge.DefaultChallengeState(), last);
    EXPECT_TRUE(game.Find("Ladder"));
    EXPECT_FALSE(game.Find("All/Go"));
}

TEST(DailyEvents, OpenABoxThatTheChallengeBroughtAtOnce) {
    EventsOn game(23);
    // The highest tier is changed in all definitions, so it does not matter which of them is on
    // today. This happens before the challenge's tab is opened.
    for (auto& challenge : Meta::GameDataManager::Instance().Challenges()->DailyChallenge.ChallengeDefinitions)
        challenge.RewardTiers.back().Rewards[0].Reward = {Meta::Data::RewardType::LootBox, "mystery_box", 1};
    game.Tap("Tabs/Tab");
    RunSessionData run;
    // Ten million points, enough for all goals at once. They reach the manager directly, so the
    // tab has to be updated before it knows.
    run.SetEndGamePoints(10'000'000);
    EXPECT_TRUE(game.Find("Now/How"));
    Meta::AppManagers::Challenges().UpdateLocalChallengeProgress(run);
    Engine::FindInScenes<DailyChallengeTab>()->UpdateVisuals();
    EXPECT_FALSE(game.Find("Now/How")) << "he has reached all";
    Engine::FindInScenes<DailyChallengeTierWidget>()->ButtonClicked();  // the highest
    game.Run(0.5f);
    EXPECT_EQ(game.View(), "500_LootBox");
}

TEST(DailyEvents, StandOnTheirOffersWhileTheyLast) {
    Meta::Days game(Meta::DayOf("wildWednesday", *Engine::DateTime::From(2026, 12, 20)));
    // A banner put together by hand, with the three parts it writes to and no screen around it.
    auto& banner = game.Spawn<ScoreBonusEventBanner>(
        "Banner", {{"_timeIndicator", Engine::Ref(game.Spawn<UITimeIndicator>("Time"))},
                   {"_eventNameLabel", Engine::Ref(game.Spawn<RichTextLocalized>("Name"))},
                   {"_eventDescriptionLabel", Engine::Ref(game.Spawn<RichTextLocalized>("Text"))}});
    for (const auto& [event, isShown] :
         {std::pair("", false), {"terrificTuesday", false}, {"wildWednesday", true}, {"unknown", false}}) {
        // Switched on again for each case, or a banner hidden by the one before would pass for
        // hidden by this one. Of the four, the event of the day alone may leave it visible.
        banner.Object().SetActive(true);
        Meta::Data::PromotionData promotion;
        promotion.LinkedEventId = event;
        banner.SetData(promotion);
        EXPECT_EQ(banner.Object().IsActive(), isShown) << event;
    }
}

}  // namespace
}  // namespace QARVO::Dunrail
