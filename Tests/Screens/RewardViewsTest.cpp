/*
 * Tests how rewards are turned into views, queued and closed, and how amounts of currency are
 * drawn and counted. The fixture loads a small world of its own, in which a reward's view does
 * nothing but write down the id it was given; closing it by hand moves the chain on. That record
 * and the number of ended chains tell whether rewards came in order, were skipped or got stuck.
 * The last tests leave the fixture: one checks the pictures for amounts, and two play the real
 * screens with flying coins and a fanfare.
 */
#include "Engine/Content/ContentStore.h"
#include "Engine/Ui/Sprite.h"
#include "GameData/Records/Products.h"
#include "Screens/Rewards/BaseRewardSlice.h"
#include "Screens/Rewards/FlyingCurrency.h"
#include "Screens/Rewards/RewardViewSystem.h"
#include "Screens/Rewards/UIItemVisualsSystem.h"
#include "Tests/Screens.h"
#include "UI/Navigation/SliceManager.h"
#include "UI/Navigation/UIManager.h"

#include <set>

namespace QARVO::Dunrail {
namespace {

using Meta::Data::RewardItemData;
using Meta::Data::RewardType;

/// Shows the id of its reward, and closes when the test says so.
struct ShownReward final : BaseRewardSlice {
    // Static, because the views create the slices and the test never holds them. It outlives a
    // test, so the fixture clears it first.
    static inline std::string shown;
    void SetData(const std::shared_ptr<RewardSliceStateInfo>& state) override { shown += state->RewardData.ID + " "; }
};
// Describes the type to the engine, so that the templates below can name it as a component and set
// the fields of its base.
void Describe(Engine::TypeBuilder<ShownReward>& type) { type.Base<BaseRewardSlice>(); }
const Engine::Described<ShownReward> shownReward;

struct RewardViews : testing::Test {
    TestWorld world;
    NavigationManager& navigation = UIManager::Instance()->NavigationManager();
    RewardViewSystem* system = nullptr;
    int ended = 0;
    // Holds the listener for the end of a chain. Assigning another one replaces it, which one of
    // the tests makes use of.
    Engine::Subscription heard;

    RewardViews() {
        ShownReward::shown.clear();
        // Transitions are instant, so a tenth of a second is enough for a step. The reward views
        // don't hide the page before them, which leaves Home to return to. Upgrades are left
        // without a view on purpose, and coins get a second one for the store.
        Engine::ContentStore::Current().Load(R"([
            {"type": "LayerTable", "name": "Layers", "layers": [{"name": "Default"}, {"name": "UI"}]},
            {"type": "InstantTransitionConfig", "name": "Instant"},
            {"template": "Reward", "components": {"ShownReward": {"_sliceName": "reward", "_cameraList": ["./Eye"]}},
             "children": [{"name": "Eye", "components": {"Camera": {"layers": ["UI"]}}}]},
            {"template": "HomePage", "components": {"ShownReward": {"_sliceName": "home", "_cameraList": ["./Eye"]}},
             "children": [{"name": "Eye", "components": {"Camera": {"layers": ["UI"]}}}]},
            {"type": "ViewConfig", "name": "Home", "_showTransitionConfig": "Instant", "_hideTransitionConfig": "Instant",
             "_sliceConfigList": [{"_slice": "HomePage"}]},
            {"type": "ViewConfig", "name": "Coins", "copyOf": "Home", "_hidePrevious": false,
             "_sliceConfigList": [{"_slice": "Reward"}]},
            {"type": "ViewConfig", "name": "ShopCoins", "copyOf": "Coins"},
            {"type": "RewardViewSystem", "name": "Rewards",
             "_defaultViews": [{"_rewardType": "Currency", "_viewConfig": "Coins"},
                               {"_rewardType": "LootBox", "_viewConfig": "Coins"}],
             "_customViewRules": [{"_rewardType": "Currency", "_placement": "Store", "_viewConfig": "ShopCoins"}]}])",
                                             "Rewards.json");
        system = world.FindData<RewardViewSystem>().Get();
        heard = system->OnLastRewardShown({system, [this] { ++ended; }});
        navigation.NavigateTo(world.FindData<ViewConfig>("Home"));
        Run();
    }
    void Run() { world.Run(0.1f); }
    static RewardItemData Reward(const char* id, RewardType type = RewardType::Currency) { return {type, id, 5}; }
    std::string View() const { return navigation.CurrentView()->Name(); }
    // Closes the slice on top, which is the last in the list of active ones. The cast throws if
    // that is something other than a reward, so a wrong view can't be closed unnoticed. Time runs
    // afterwards to let the next reward come up.
    void Close() {
        std::vector<Engine::Ref<Slice>> slices;
        navigation.SliceManager().AddAllActiveSlices(slices);
        dynamic_cast<ShownReward&>(*slices.back()).CloseView();
        Run();
    }
};

TEST_F(RewardViews, ARuleForThePlaceComesBeforeTheUsualView) {
    EXPECT_EQ(system->GetRewardView(Reward("Coins"), RewardPlacement::Default)->Name(), "Coins");
    EXPECT_EQ(system->GetRewardView(Reward("Coins"), RewardPlacement::Store)->Name(), "ShopCoins");
    // No view is set up for upgrades, so the call reports false, and the end of a chain isn't
    // announced for something that was never shown.
    EXPECT_FALSE(system->ShowRewardView(Reward("x", RewardType::Upgrade), RewardPlacement::Default, {}, nullptr));
    EXPECT_EQ(ended, 0);
}

// The upgrade in the middle has no view and is passed over without breaking the chain. The fourth
// reward is queued while the first is on show and joins the same chain, so the end is announced
// once, after "d", and not after "c".
TEST_F(RewardViews, SeveralFollowEachOtherAndOnlyTheLastOneEndsThem) {
    system->ShowMultipleRewardViews({Reward("a"), Reward("b", RewardType::Upgrade), Reward("c")},
                                    RewardPlacement::Default, {}, nullptr);
    Run();
    system->QueueRewardView(Reward("d"), RewardPlacement::Default, {}, nullptr);
    Run();
    EXPECT_EQ(ShownReward::shown, "a ");
    Close();
    EXPECT_EQ(ShownReward::shown, "a c ");
    Close();
    EXPECT_EQ(ended, 0);
    Close();
    EXPECT_EQ(ShownReward::shown, "a c d ");
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(View(), "Home");

    // The next chain may begin while the last one is told to be over.
    heard =
        system->OnLastRewardShown({system, [&] {
                                       // Queues from within the announcement itself. Closing "e"
                                       // raises the count from 1 to 2 and brings on "f", whose
                                       // closing makes it 3; a system that tidied up after calling
                                       // its listeners would lose "f".
                                       if (++ended == 2)
                                           system->QueueRewardView(Reward("f"), RewardPlacement::Default, {}, nullptr);
                                   }});
    system->QueueRewardView(Reward("e"), RewardPlacement::Default, {}, nullptr);
    Run();
    Close();
    EXPECT_EQ(ShownReward::shown, "a c d e f ");
    Close();
    EXPECT_EQ(ended, 3);
}

TEST_F(RewardViews, AChainThatWasClearedAwayBlocksNoOther) {
    system->QueueRewardView(Reward("a"), RewardPlacement::Default, {}, nullptr);
    // The navigation is thrown away before it could begin, so the first reward is never closed.
    // The system must not go on waiting for it, or the second one would stay in the queue.
    navigation.ClearQueuedNavigations();
    Run();
    system->QueueRewardView(Reward("b"), RewardPlacement::Default, {}, nullptr);
    Run();
    EXPECT_EQ(ShownReward::shown, "b ");
}

TEST_F(RewardViews, ABoughtThingIsShownByItsFirstItemABundleByAll) {
    Meta::Data::ProductData product;
    // The type is left at its default here. The first showing gives "a" alone and goes home after
    // one closing; as a bundle the same items give "a" and "b" and take two.
    product.Items = {Reward("a"), Reward("b")};
    system->ShowRewardViewForProduct(product, RewardPlacement::Store, {}, Meta::RewardOrigin::Default);
    Run();
    EXPECT_EQ(View(), "ShopCoins");
    Close();
    EXPECT_EQ(View(), "Home");
    product.ProductType = Meta::Data::ProductType::Bundle;
    system->ShowRewardViewForProduct(product, RewardPlacement::Default, {}, Meta::RewardOrigin::Default);
    Run();
    Close();
    Close();
    EXPECT_EQ(ShownReward::shown, "a a b ");
}

// A pack covers the amounts above its start up to and including its end, so 100 is still the first
// and 101 the second. Beyond the last end the last picture stays, as for 9000. Zero lies above no
// start and has no picture, nor has a currency without visuals. Tiers past the end of their list
// take the last icon as well.
TEST(ItemVisuals, AmountsLookLikeThePackTheyFitInto) {
    TestWorld world;
    Engine::ContentStore::Current().Load(R"([
        {"type": "Sprite", "name": "one"}, {"type": "Sprite", "name": "few"}, {"type": "Sprite", "name": "heap"},
        {"type": "CurrencyVisuals", "name": "Coins", "_type": "Coins", "_packs": [
            {"_currencyRange": {"_start": 0, "_end": 100}, "_itemVisualSet": {"_icon": "one"}},
            {"_currencyRange": {"_start": 100, "_end": 1000}, "_itemVisualSet": {"_icon": "few"}},
            {"_currencyRange": {"_start": 1000, "_end": 5000}, "_itemVisualSet": {"_icon": "heap"}}]},
        {"type": "UIItemVisualsSystem", "name": "Visuals", "_currencyVisuals": ["Coins"],
         "_achievementTierIcons": ["one", "few"]}])",
                                         "Visuals.json");
    const auto& visuals = *world.FindData<UIItemVisualsSystem>();
    const std::pair<int, const char*> cases[] = {{100, "one"}, {101, "few"}, {5000, "heap"}, {9000, "heap"}};
    for (const auto& [amount, icon] : cases)
        EXPECT_EQ(visuals.GetCurrencyPackIcon(Meta::CurrencyType::Coins, amount)->Name(), icon) << amount;
    EXPECT_FALSE(visuals.GetCurrencyPackIcon(Meta::CurrencyType::Coins, 0));
    EXPECT_FALSE(visuals.GetCurrencyPackIcon(Meta::CurrencyType::Keys, 5));
    EXPECT_EQ(visuals.GetAchievementTierIcon(7)->Name(), "few");
}

TEST(FlyingCoins, AreCountedAsTheyArrive) {
    ScreenGame game;
    game.OpenMenu();
    game.Settle();
    game.Run(1.0f);
    auto& wallet = Meta::ProfileManager::Current()->Wallet;
    // Sets a known amount and gives the counter time to reach it before the coins set off.
    wallet.SetCurrency(Meta::CurrencyType::Coins, 100);
    game.Run(1.0f);
    const Engine::Transform& from = game.Find("Home/Play")->GetTransform();
    // The flight is started before the wallet is filled, so that the counter can hold back the 800
    // until they land.
    UIManager::Instance()->FlyingCurrencyController()->TriggerFlyingCurrency(
        Meta::CurrencyType::Coins, from, *Engine::CanvasAbove(from)->ViewCamera(), 800, 0.5f, 1.0f);
    wallet.AddCurrency(Meta::CurrencyType::Coins, 800, Meta::RewardOrigin::Default);

    std::set<std::string> seen;
    for (int frame = 0; frame < 240; ++frame) {
        game.Frame();
        seen.insert(game.Text("TopBar/Coins"));
        // Seven frames in, the wallet already has 900, but the counter must not have moved yet.
        if (frame == 6) {
            EXPECT_EQ(game.Text("TopBar/Coins"), "100") << "they are still on their way";
        }
    }
    // More than ten different texts mean that the number climbed in steps from 100 to 900 and
    // didn't jump.
    EXPECT_GT(seen.size(), 10u);
    EXPECT_EQ(game.Text("TopBar/Coins"), "900");
    // With no coins in the air a gain has to show at once, without even a frame in between.
    wallet.AddCurrency(Meta::CurrencyType::Coins, 50, Meta::RewardOrigin::Default);
    EXPECT_EQ(game.Text("TopBar/Coins"), "950");
}

TEST(GreatGift, IsGreetedByOneFanfareThoughItsScreenShowsItAgainAsItCloses) {
    ScreenGame game;
    game.OpenMenu();
    game.Channel("FanfareSound");
    game.FindData<RewardViewSystem>()->ShowRewardView({RewardType::Currency, "Coins", 50000}, RewardPlacement::Default,
                                                      {}, nullptr);
    game.Run(3.0f);
    ASSERT_EQ(game.View(), "510_RewardDetails");
    // Closing is the critical moment, since the screen shows its reward once more then; the count
    // below must still be 1.
    game.Back();
    game.Run(1.0f);
    EXPECT_TRUE(game.View().starts_with("10")) << game.View();
    EXPECT_EQ(game.Raised("FanfareSound"), 1);
}

}  // namespace
}  // namespace QARVO::Dunrail
