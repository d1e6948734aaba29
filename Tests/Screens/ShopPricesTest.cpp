/*
 * Taps the buttons on both tabs of the shop, on each day of a week, and checks that a purchase
 * takes exactly the price that its button shows. For each button the test reads the price, fills
 * the purse, taps, counts what is gone and finds its way back to the same tab. Buttons are looked
 * up anew for each step, because entries are filled only when scrolled to and a purchase can
 * change them.
 */
#include "Engine/Platform/DateTime.h"
#include "Profile/ProfileManager.h"
#include "Screens/Shop/PriceDisplay.h"
#include "Tests/Screens.h"
#include "UI/Controls/Buttons.h"
#include "UI/Lists/UIRecycleScrolling.h"
#include "UI/Lists/UIRecycleScrollingElement.h"

namespace QARVO::Dunrail {
namespace {

using Meta::CurrencyType;

/// The shop on each day of the week, and a player who can pay for all of it.
struct ShopPrices : testing::TestWithParam<int> {
    static constexpr CurrencyType Purse[] = {CurrencyType::Coins, CurrencyType::Keys, CurrencyType::EventCoins};
    static constexpr int Plenty = 1'000'000;
    // The parameter runs from 0 to 6, which gives 3 June, a Monday, to 9 June, a Sunday.
    const Engine::ChosenClock day{*Engine::DateTime::From(2030, 6, 3 + GetParam(), 10)};
    ScreenGame game;
    Meta::WalletModel& wallet = Meta::ProfileManager::Current()->Wallet;

    void OpenPage(std::size_t index) {
        const auto tab = game.Find("Shop/Tabs")->FindAll<ToggleButton>(Engine::Scope::ActiveTree)[index];
        if (tab->ToggleState())
            return;
        tab->SetToggleState(true);
        game.Run(0.5f);
    }
    /// By entry, also those that are out of sight.
    const auto& Slots() const {
        return game.Find("Shop")->Find<UIRecycleScrolling>(Engine::Scope::ActiveTree)->RecycleScrollingSlots();
    }
    /// Of an entry, once it has been scrolled to. What was bought may have changed them.
    std::vector<Engine::Ref<QARVOButton>> ButtonsOf(std::size_t entry) {
        // An entry may have no slot yet, and then it counts as having no buttons.
        if (!Slots()[entry])
            return {};
        const Engine::SceneObject& slot = Slots()[entry]->Object();
        slot.Find<ScrollListSnapping>(Engine::Scope::Parents)->ScrollToElement(*slot.GetTransform().Rectangle(), 0.0f);
        game.Run(0.1f);
        return slot.FindAll<QARVOButton>(Engine::Scope::ActiveTree);
    }
    static int PriceOn(const QARVOButton& button) {  // as the player reads it
        const auto price = button.Object().Find<PriceDisplay>(Engine::Scope::ActiveTree);
        std::string digits = price ? std::string(price->Object().Find<Engine::TextLabel>()->Text()) : "";
        // Leaves the digits alone, so "1,200" is read as 1200. A button without a price, or with a
        // word in its place, gives 0.
        std::erase_if(digits, [](char c) { return c < '0' || c > '9'; });
        return digits.empty() ? 0 : std::stoi(digits);
    }
    int Tap(const QARVOButton& button) {  // what it took, of whatever money
        for (const CurrencyType money : Purse)
            wallet.SetCurrency(money, Plenty);
        game.TapAt(game.MiddleOf(button.Object()));
        game.Run(0.1f);
        int taken = 0;
        // Each currency is counted by itself and gains are cut off at 0. If a pack takes 50 keys
        // and brings 1,000 coins, the sum is 50 and not -950.
        for (const CurrencyType money : Purse)
            taken += std::max(0, Plenty - wallet.GetCurrency(money));
        return taken;
    }
    void ReturnTo(std::size_t tab) {
        for (int step = 0; step < 30 && game.View() != "400_Shop"; ++step) {
            // Rewards go on with Enter. Elsewhere Escape is used, since Enter could press a button
            // there, and 511_BoxContent needs it too in spite of its number.
            const bool isReward = game.View().starts_with("5") && game.View() != "511_BoxContent";
            game.Press(isReward ? Engine::Key::Enter : Engine::Key::Escape);
            game.Run(0.5f);
            game.Settle();
        }
        ASSERT_EQ(game.View(), "400_Shop");
        OpenPage(tab);
    }
};

TEST_P(ShopPrices, ATapTakesWhatTheButtonSaysOrNothing) {
    game.OpenMenu();
    game.Tap("Home/Nav/Shop");
    int bought = 0;
    for (const std::size_t tab : {0, 1}) {
        OpenPage(tab);
        for (std::size_t entry = 0; entry < Slots().size(); ++entry)
            for (std::size_t i = 0; i < ButtonsOf(entry).size(); ++i) {
                const auto button = ButtonsOf(entry)[i];
                const std::string what = Slots()[entry]->Element->Name() + "/" + button->Name();
                const int price = PriceOn(*button);
                if (const int taken = Tap(*button)) {
                    EXPECT_EQ(taken, price) << what;
                    ++bought;
                }
                // A failed ASSERT in ReturnTo would end only that helper. This wrapper ends the
                // test as well, as further taps would land on the wrong screen.
                ASSERT_NO_FATAL_FAILURE(ReturnTo(tab)) << what;
            }
    }
    // Guards against a run in which taps miss their buttons, take nothing and so prove nothing.
    EXPECT_GT(bought, 5);
}
INSTANTIATE_TEST_SUITE_P(EachWeekday, ShopPrices, testing::Range(0, 7));

}  // namespace
}  // namespace QARVO::Dunrail
