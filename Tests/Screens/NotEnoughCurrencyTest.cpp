/*
 * Tests which view opens when the player lacks a currency, and how that pauses a run. The system
 * is wired to two views, two channels and two variables of the test world, so the tests can set
 * the state of the run and count how often a pause or its end is raised. Show may pause the run
 * and Dismiss may let it go on; both must do so once, however often they are called.
 */
#include "Foundation/Variables/Variables.h"
#include "Screens/Shop/NotEnoughCurrencySystem.h"
#include "Tests/TestWorld.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {
namespace {

using Meta::CurrencyType;

struct NotEnoughCurrency : testing::Test {
    // Comes first, since the members below are taken from it as they are initialized.
    TestWorld world;
    NavigationManager& navigation = UIManager::Instance()->NavigationManager();
    Common::BoolVariable &isInPlay = world.Data<Common::BoolVariable>("IsInPlay"),
                         &isPaused = world.Data<Common::BoolVariable>("RunPaused");
    NotEnoughCurrencySystem& system =
        world.Data<NotEnoughCurrencySystem>("Needs", {{"_notEnoughCoinsOrKeysView", View("NeedKeys")},
                                                      {"_notEnoughOtherCurrencyView", View("NeedOther")},
                                                      {"_pauseEvent", world.Channel("Pause")},
                                                      {"_unpauseEvent", world.Channel("Unpause")},
                                                      {"_isInPlayVariable", Engine::Ref(isInPlay)},
                                                      {"_isGamePaused", Engine::Ref(isPaused)}});

    Engine::Ref<ViewConfig> View(const char* name) { return Engine::Ref(world.Data<ViewConfig>(name)); }
    static void Nothing(bool) {}
};

TEST_F(NotEnoughCurrency, OpensTheViewForWhatIsMissing) {
    std::string opened;
    // The names are joined without a gap, so the one string checks both the choice of views and
    // their order.
    navigation.OnNavigationStarted.Add({&system, [&](const Engine::Ref<ViewConfig>& view) { opened += view->Name(); }});
    for (const CurrencyType missing : {CurrencyType::Keys, CurrencyType::ScoreBoosters}) {
        system.Show(missing, 7, {});
        world.Run(0.1f);
    }
    EXPECT_EQ(opened, "NeedKeysNeedOther");
}

TEST_F(NotEnoughCurrency, StopsTheRunOnceUntilSomebodyLetsItGoOn) {
    isInPlay.SetValue(true);
    system.Show(CurrencyType::Keys, Nothing);
    EXPECT_EQ(world.Raised("Pause"), 0);  // they are missed where the run stands already

    // The second call finds the run paused by the first and must not pause it again.
    for (int i = 0; i < 2; ++i) {
        system.Show(CurrencyType::HeadStarts, Nothing);
        world.Run(0.1f);
    }
    EXPECT_EQ(world.Raised("Pause"), 1);
    // Dismissing with false leaves the run standing. The first true after it raises the event, and
    // the second finds nothing left to resume.
    system.Dismiss(false);
    EXPECT_EQ(world.Raised("Unpause"), 0);
    world.Run(0.1f);
    system.Dismiss(true);
    system.Dismiss(true);
    EXPECT_EQ(world.Raised("Unpause"), 1);

    // The game is paused from elsewhere, so the count has to stay at 1.
    isPaused.SetValue(true);
    system.Show(CurrencyType::Hoverboards, {});
    EXPECT_EQ(world.Raised("Pause"), 1);
}

TEST_F(NotEnoughCurrency, AnswersNoWhereNothingCanBeHad) {
    bool hasAnswered = false;
    system.Show(CurrencyType::EventCoins, [&](bool hasEnough) {
        // Becomes true only if the callback is called, and with false. No view is wired up for
        // event coins, so the answer must come without one, and the callback may call back into
        // the system.
        hasAnswered = !hasEnough;
        system.Dismiss(true);  // closes nothing of others
    });
    world.Run(0.1f);
    EXPECT_TRUE(hasAnswered);
}

}  // namespace
}  // namespace QARVO::Dunrail
