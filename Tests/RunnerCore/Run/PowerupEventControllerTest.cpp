/*
 * Checks what the event controller does with a double tap, an activation from outside and a
 * mystery box. The tests raise channels and then look at the wallet and the state of the board's
 * power, which the fixture adds first and which waits for its tap. The controller, the hoverboard
 * system and the tests share one power system, so a ride begun by any of them is seen by the
 * others.
 */
#include "RunnerCore/Run/PowerupEventController.h"

#include "Foundation/Random/QarvoRandomContainer.h"
#include "Foundation/Variables/Variables.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Powers/HoverboardSystem.h"
#include "RunnerCore/Powers/Power.h"
#include "RunnerCore/Powers/PowerSystem.h"
#include "RunnerCore/Run/TutorialSystem.h"
#include "Screens/Shop/NotEnoughCurrencySystem.h"
#include "Tests/Profile/ProfileStart.h"

namespace QARVO::Dunrail {
namespace {

using Meta::CurrencyType;

struct PowerupEvents : testing::Test {
    PowerupEvents() {
        // Boards must be allowed in the profile's tutorial before the first tap, or a newcomer's
        // profile could keep the rides from starting.
        Meta::LoadProfile().Tutorial.SetHoverboardAllowed(true);
        powers.AddPower(board);
        world.Spawn<PowerupEventController>(
            "Events",
            {{"_powerSystem", Engine::Ref(powers)},
             {"_tutorialSystem",
              Engine::Ref(world.Data<TutorialSystem>(
                  "Tutorial", {{"_showingHoverboardUI", Engine::Ref(world.Data<Common::BoolVariable>("Hint"))}}))},
             {"_hoverboardSystem",
              Engine::Ref(world.Data<HoverboardSystem>(
                  "Boards", {{"_powerSystem", Engine::Ref(powers)},
                             {"_defaultHoverboardPower", Engine::Ref(board)},
                             {"_hoverboardDuration", Engine::Ref(world.Data<Common::FloatVariable>("RideLeft"))}}))},
             {"_notEnoughCurrencySystem", Engine::Ref(world.Data<NotEnoughCurrencySystem>("Shop"))},
             {"_randomContainer", Engine::Ref(world.Data<QarvoRandomContainer>("Random"))},
             {"_doubleTapEventChannel", world.Channel("DoubleTap")},
             {"_activateHoverboardEventChannel", world.Channel("Film")},
             {"_mysteryPowerupEventChannel", world.Channel("Mystery")},
             {"_mysteryPowerConfigs", std::vector<WeightedPowerConfig>{{magnet, 1}}}});
        world.Step(0.01f);
    }
    int Boards() { return Meta::ProfileManager::Current()->Wallet.GetCurrency(CurrencyType::Hoverboards); }
    // Reads the first power in the list. The board is added first and is permanent, so it keeps
    // that place while others come and go behind it.
    Power::StatusType Ride() { return powers.ActivePowers().front()->Status(); }

    // The members below are made with this world, so it has to stay declared before them.
    TestWorld world;
    PowerSystem& powers = world.Data<PowerSystem>(
        "Powers", {{"_powerTemplate", Engine::Ref(world.CreateTemplate("Power").AddComponent<Power>())},
                   {"_onHeadstartStart", world.Channel("HeadstartStart")},
                   {"_onHeadstartEnd", world.Channel("HeadstartEnd")},
                   {"_onPowerActivated", world.Channel("PowerActivated")}});
    PowerConfig& board = world.Data<PowerConfig>("Board", {{"DurationType", Power::DurationType::Permanent},
                                                           {"ActivationType", Power::ActivationType::DoubleTap},
                                                           {"BaseDuration", 1.0f}});
    PowerConfig& magnet = world.Data<PowerConfig>("Magnet");
};

// Goes through the states in which a tap can come: no boards owned, ready, riding and resting.
// Only the ready one with a board in the wallet may cost something, so the count falls from 3 to 2
// once and stays there.
TEST_F(PowerupEvents, ADoubleTapCostsABoardOnlyWhenTheRideBegins) {
    auto& wallet = Meta::ProfileManager::Current()->Wallet;
    wallet.SetCurrency(CurrencyType::Hoverboards, 0);
    world.Channel("DoubleTap")->Raise();
    EXPECT_EQ(Ride(), Power::StatusType::Inactive);

    wallet.SetCurrency(CurrencyType::Hoverboards, 3);
    world.Channel("DoubleTap")->Raise();
    EXPECT_EQ(Ride(), Power::StatusType::Active);
    EXPECT_EQ(Boards(), 2);

    world.Channel("DoubleTap")->Raise();  // he rides already
    // Two seconds, while the ride lasts one. The status is asserted afterwards because the next
    // tap has to fall into the rest.
    for (int i = 0; i < 120; ++i) {
        world.Step(1.0f / 60.0f);
        powers.UpdatePowers();
    }
    ASSERT_EQ(Ride(), Power::StatusType::OnCooldown);
    world.Channel("DoubleTap")->Raise();
    EXPECT_EQ(Boards(), 2);
    world.Channel("Film")->Raise();  // has brought one, which doesn't wait
    EXPECT_EQ(Ride(), Power::StatusType::Active);

    // Brings the board back to inactive, so that the next tap can start a ride at all.
    powers.DeactivateAndRemoveAllPowers();
    world.FindData<Common::BoolVariable>("Hint")->SetValue(true);
    world.Channel("DoubleTap")->Raise();
    EXPECT_EQ(Ride(), Power::StatusType::Active);
    EXPECT_EQ(Boards(), 2) << "the lesson's board is a gift";
}

// The magnet is the only config in the draw, so the result is certain whatever the random
// container gives. It joins the waiting board, which makes two powers.
TEST_F(PowerupEvents, AMysteryBoxHoldsAPower) {
    world.Channel("Mystery")->Raise();
    ASSERT_EQ(powers.ActivePowers().size(), 2u);
    EXPECT_EQ(powers.ActivePowers().back()->Config(), Engine::Ref(magnet));
}

}  // namespace
}  // namespace QARVO::Dunrail
