/*
 * Checks how powers begin, pause, rest and end, and how upgrade levels choose a config. The
 * fixture makes configs whose channels write a line into a shared log, so that the order of events
 * can be compared as text. Time passes only through Run, which steps the world and then updates
 * the powers. Permanent powers stay in the list and go from active over cooldown to inactive,
 * while the others are removed when their time is up or another takes their place.
 */
#include "RunnerCore/Powers/PowerSystem.h"
#include "RunnerCore/Powers/UpgradeSystem.h"

#include "Engine/SceneObject.h"
#include "RunnerCore/Powers/Power.h"
#include "Tests/Profile/ProfileStart.h"

#include <gmock/gmock.h>

namespace QARVO::Dunrail {
namespace {

using enum Power::StatusType;
using testing::ElementsAre;

struct PowerSystemTest : testing::Test {
    PowerSystemTest() {
        auto& original = world.CreateTemplate("Power").AddComponent<Power>();
        system = &world.Data<PowerSystem>("Powers", {{"_powerTemplate", Engine::Ref(original)},
                                                     {"_onHeadstartStart", world.Channel("HeadstartStart")},
                                                     {"_onHeadstartEnd", world.Channel("HeadstartEnd")},
                                                     {"_onPowerActivated", world.Channel("PowerActivated")}});
    }
    // Makes a config with one channel for each event, named after the config, so First logs "First
    // on", "First off" and "First gone". Fields that a test leaves out keep the defaults of
    // PowerConfig.
    PowerConfig& Config(const char* name, TestWorld::Fields fields = {}) {
        auto& config = world.Data<PowerConfig>(name, fields);
        const auto note = [&](const char* what) {
            auto& channel = world.CreateData<Common::EventChannel>(std::string(name) + what);
            // The text is copied into the listener, as the channel's local reference is gone when
            // it is raised.
            channel.AddListener({&config, [this, text = channel.Name()] { log.push_back(text); }});
            return std::vector{Engine::Ref(channel)};
        };
        config.OnActivated = note(" on");
        config.OnDeactivated = note(" off");
        config.OnExpired = note(" gone");
        return config;
    }
    void Run(float seconds) {
        // The margin of 0.01 keeps rounding from adding a step: 0.5 seconds give ten steps of
        // 0.05, with the last one beginning at about 0.45.
        for (float t = 0.0f; t < seconds - 0.01f; t += 0.05f) {
            world.Step(0.05f);
            system->UpdatePowers();
        }
    }

    TestWorld world;
    PowerSystem* system = nullptr;
    std::vector<std::string> log;
};

TEST_F(PowerSystemTest, ExpireWhenTheirTimeIsUpAndMakeWayInTheirGroup) {
    auto& first = Config("First", {{"MutexGroupName", std::string("Flight")}, {"BaseDuration", 1.0f}});
    auto& second = Config("Second", {{"MutexGroupName", std::string("Flight")}, {"BaseDuration", 1.0f}});
    system->AddPower(first);
    Run(0.5f);
    system->AddPower(second);
    // The order is the rule here: the first power is off and gone before the second of its group
    // goes on, so the two never hold the same thing at once.
    EXPECT_THAT(log, ElementsAre("First on", "First off", "First gone", "Second on"));
    // The second has its own full second: after 0.9 it still lasts, and after 1.1 it is gone.
    Run(0.9f);
    EXPECT_EQ(system->ActivePowers().size(), 1u);
    Run(0.2f);
    EXPECT_EQ(system->ActivePowers().size(), 0u);
    EXPECT_EQ(world.ObjectCount(), 1) << "only the template is left";
}

TEST_F(PowerSystemTest, ABoardWaitsForTheTapRidesAndRests) {
    auto& board = Config("Board", {{"DurationType", Power::DurationType::Permanent},
                                   {"ActivationType", Power::ActivationType::DoubleTap},
                                   {"BaseDuration", 1.0f},
                                   {"BaseCooldown", 0.5f},
                                   {"PauseGroupName", std::string("Board")},
                                   {"PausedByGroupName", std::string("Board")}});  // never by itself
    const Power& power = system->AddPower(board);
    EXPECT_TRUE(system->CanActivateDoubleTap() && system->CanTriggerDoubleTap());
    system->TriggerDoubleTap();
    EXPECT_EQ(power.Status(), Active);
    // One raise in all, so adding the board, which only makes it wait, has not counted as an
    // activation.
    EXPECT_EQ(world.Raised("PowerActivated"), 1);
    EXPECT_FALSE(system->CanActivateDoubleTap() || system->CanTriggerDoubleTap());
    Run(1.1f);
    EXPECT_EQ(power.Status(), OnCooldown);
    Run(0.6f);
    EXPECT_EQ(power.Status(), Inactive);

    system->TriggerDoubleTap();
    Run(0.9f);
    EXPECT_EQ(power.Status(), Active) << "the second one lasts as long";
    system->DeactivateAndRemoveAllPowers();  // the run is over
    EXPECT_EQ(power.Status(), Inactive);
    // A permanent power survives the removal and goes straight to inactive without a rest, ready
    // for the next run.
    EXPECT_EQ(system->ActivePowers().size(), 1u);
}

// Two reasons to pause overlap. The jetpack is over after 0.5 seconds, but the headstart still
// holds the sneakers until it ends too. Half of their time was used before, so about 0.5 must be
// left; had the 0.6 seconds counted, they would be gone.
TEST_F(PowerSystemTest, APausedPowerKeepsItsTime) {
    auto& jetpack = Config("Jetpack", {{"BaseDuration", 0.5f}});
    auto& sneakers = Config("Sneakers", {{"BaseDuration", 1.0f}, {"PausedByHeadstart", true}});
    sneakers.PausedBy = {jetpack};
    const Power& paused = system->AddPower(sneakers);
    Run(0.5f);
    system->AddPower(jetpack);
    EXPECT_EQ(paused.Status(), Paused);
    world.Channel("HeadstartStart")->Raise();
    Run(0.6f);
    world.Channel("HeadstartEnd")->Raise();
    EXPECT_EQ(paused.Status(), Active);
    EXPECT_NEAR(paused.ActiveDurationRatio(), 0.45f, 0.06f);
}

TEST_F(PowerSystemTest, AHeadstartHoldsThoseThatWaitForIt) {
    auto& jetpack = Config("Jetpack", {{"BaseDuration", 0.5f}});
    auto& sneakers = Config("Sneakers", {{"PausedByHeadstart", true}});
    sneakers.PausedBy = {jetpack};
    const Power& paused = system->AddPower(sneakers);
    system->AddPower(jetpack);
    // Longer than the jetpack's 0.5 seconds, so the sneakers run again before the headstart
    // begins.
    Run(0.7f);  // what held it before doesn't matter
    const float left = paused.ActiveDurationRatio();
    const Power& other = system->AddPower(Config("Magnet"));
    world.Channel("HeadstartStart")->Raise();
    Run(5.0f);
    EXPECT_EQ(paused.Status(), Paused);
    // The magnet isn't held by a headstart and ages meanwhile. To fall below 0.6 in five seconds
    // its default duration must be under 12.5.
    EXPECT_LT(other.ActiveDurationRatio(), 0.6f);
    world.Channel("HeadstartEnd")->Raise();
    EXPECT_EQ(paused.Status(), Active);
    EXPECT_EQ(paused.ActiveDurationRatio(), left);
}

// First and Second run out in the same update, and a listener then empties the list and adds to it
// while the system is still going through it. Only the power added last may remain, and none may
// be handled twice or after its removal.
TEST_F(PowerSystemTest, PowersMayEndOthersWhileTheyEnd) {
    auto& first = Config("First", {{"BaseDuration", 0.5f}});
    auto& second = Config("Second", {{"BaseDuration", 0.5f}});
    auto& third = Config("Third");
    system->AddPower(first);
    system->AddPower(second);
    // Config gives each event exactly one channel, so index 0 is the one that also writes the log.
    second.OnExpired[0]->AddListener({system, [&] {
                                          system->RemoveAllPowers();
                                          system->AddPower(third);
                                      }});
    Run(0.6f);
    ASSERT_EQ(system->ActivePowers().size(), 1u);
    EXPECT_EQ(system->ActivePowers()[0]->Name(), "Third");
}

TEST(UpgradeSystem, KnowsThePowersOfEachLevel) {
    TestWorld world;
    std::vector<Engine::Ref<PowerConfig>> levels;
    for (const char* name : {"Magnet0", "Magnet1", "Magnet2"})
        levels.emplace_back(world.Data<PowerConfig>(name));
    const Engine::Ref magnets(world.Data<PowerConfigSet>("Magnets", {{"_powerLevels", levels}}));
    const auto& upgrades =
        world.Data<UpgradeSystem>("Upgrades", {{"_magnetUpgradeSet", PowerupUpgradeSet{"coinMagnet", magnets}}});

    EXPECT_EQ(upgrades.GetMagnetPower(), levels[0]);
    Meta::LoadProfile().Upgrades.UpgradePowerupLevel("coinMagnet", 1, Meta::RewardOrigin::Shop);
    EXPECT_EQ(upgrades.GetMagnetPower(), levels[1]);
    EXPECT_EQ(magnets->GetPowerAtLevel(1), levels[1]);
    // Levels past the end give the last config: of the levels 0 to 2, level 6 gets number 2.
    EXPECT_EQ(magnets->GetPowerAtLevel(6), levels[2]);
    EXPECT_EQ(upgrades.GetPowerConfigSet("coinMagnet"), magnets);
    // An unknown name gives an empty reference rather than some default set.
    EXPECT_FALSE(upgrades.GetPowerConfigSet("toaster"));
}

}  // namespace
}  // namespace QARVO::Dunrail
