/*
 * Checks in which order a purchase shows its overlay, warns the player and reports its result. The
 * fixture spawns a PurchaseFlowController without the real screens and gives it channels and a
 * view of its own. Listeners on these, and the callbacks passed by Buy, write to one string, so a
 * single comparison covers both what happened and when.
 */
#include "Foundation/Events/EventChannel.h"
#include "GameData/Records/Products.h"
#include "Screens/Shop/NotEnoughCurrencySystem.h"
#include "Screens/Shop/PurchaseFlowController.h"
#include "Tests/Meta/Days.h"
#include "UI/Banners/UserWarningDropdown.h"
#include "UI/Navigation/InteractionBlocker.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {
namespace {

using Meta::CurrencyType;

struct PurchaseFlow : testing::Test {
    Meta::Days game{*Engine::DateTime::From(2030, 6, 3, 10)};
    Common::EventChannelBool& overlay = game.Data<Common::EventChannelBool>("Busy");
    EventChannelUserWarning& warnings = game.Data<EventChannelUserWarning>("Warnings");
    ViewConfig& needCoins = game.Data<ViewConfig>("NeedCoins");
    // Uses the three members above, so it has to stay below them. The timeout is shorter than a
    // frame, which lets the overlay's time run out while an answer is still awaited.
    Engine::Ref<PurchaseFlowController> flow = &game.Spawn<PurchaseFlowController>(
        "Flow", {{"_updateThinkingOverlay", Engine::Ref(overlay)},
                 {"_userWarningEvent", Engine::Ref(warnings)},
                 {"_notEnoughCurrencySystem", Engine::Ref(game.Data<NotEnoughCurrencySystem>(
                                                  "Needs", {{"_notEnoughCoinsOrKeysView", Engine::Ref(needCoins)}}))},
                 {"_showRewardViewAfterPurchase", false},
                 {"_thinkingOverlayTimeout", 0.001f}});
    std::string heard;  // in order: "<" the overlay comes, ">" it goes, what the player reads, what came of it

    PurchaseFlow() {
        game.Spawn<InteractionBlocker>("Blocker");
        overlay.AddListener({&overlay, [this](bool isThinking) { heard += isThinking ? "<" : ">"; }});
        warnings.AddListener({&warnings, [this](const UserWarning& warning) { heard += warning.Description; }});
        UIManager::Instance()->NavigationManager().OnNavigationStarted.Add(
            {&overlay, [this](const Engine::Ref<ViewConfig>& view) { heard += view->Name(); }});
    }
    void Buy(const char* id) {
        flow->DoPurchase(
            Meta::GameDataManager::Instance().Products()->GetProduct(id), [this] { heard += "yes"; },
            [this] { heard += "no"; });
    }
};

TEST_F(PurchaseFlow, TellsWhatCameOfIt) {
    const auto& board = *Meta::GameDataManager::Instance().Products()->GetProduct("hoverboard_single");
    game.profile.Wallet.SetCurrency(CurrencyType::Coins, board.Cost.Value);
    // The coins pay for exactly one board, so the second try fails. Its "no" is heard before the
    // window for missing coins opens. An id without a product gives a warning first and then "no".
    Buy("hoverboard_single");
    EXPECT_EQ(std::exchange(heard, {}), "<>yes");
    Buy("hoverboard_single");
    game.Run(0.1f);
    EXPECT_EQ(std::exchange(heard, {}), "<>noNeedCoins");
    Buy("nothing");
    game.Run(0.1f);
    EXPECT_EQ(heard, "<> Code: 1002no");
}

TEST_F(PurchaseFlow, GivesTheScreenBackOnceWhenTheAnswerTakesLongOrNobodyWaitsForIt) {
    // The runner's answer comes later, so the first "no" is the board's, refused while the other
    // purchase is under way. There is a single ">", although both the timeout and the late answer
    // end the wait.
    Buy("torvin");  // he is owned, which is told a frame later
    Buy("hoverboard_single");
    EXPECT_TRUE(InteractionBlocker::IsBlocking());
    game.Run(0.1f);
    EXPECT_FALSE(InteractionBlocker::IsBlocking());
    EXPECT_EQ(std::exchange(heard, {}), "<no>no");

    Buy("torvin");
    // With the controller gone neither callback may run, but the overlay must still go and the
    // screen be free again.
    Engine::Destroy(flow->Object());
    game.Run(0.1f);
    EXPECT_EQ(heard, "<>");
    EXPECT_FALSE(InteractionBlocker::IsBlocking());
}

}  // namespace
}  // namespace QARVO::Dunrail
