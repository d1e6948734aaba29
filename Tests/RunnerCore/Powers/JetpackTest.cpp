/*
 * Checks a jetpack flight from the request for a landing place to its end. Adding the power makes
 * the effect ask over one channel how far ahead he should land, and he stays on the ground until
 * the answer comes over another. The tests play the track's part by raising that answer
 * themselves, then advance runner and powers together and look at height, coins and invincibility.
 */
#include "RunnerCore/Powers/JetpackPowerEffect.h"

#include "Foundation/Random/QarvoRandomContainer.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Powers/JetpackCoinSpawner.h"
#include "RunnerCore/Powers/PowerSystem.h"
#include "RunnerCore/Track/Entities/AutoDespawner.h"
#include "RunnerCore/Track/Route/RouteGenerationSystem.h"
#include "Tests/RunnerCore/MortalRunner.h"

namespace QARVO::Dunrail {
namespace {

using Engine::Ref;

/// A runner who can be given a jetpack of five seconds.
struct JetpackTrack : MortalRunner {
    // The listener for the request is added before the power, because the effect asks while
    // AddPower runs. The runner gets a second on the track first, so that he is under way by then.
    JetpackTrack() {
        auto& schedule = CreateData<Common::EventChannelFloat>("ScheduleLanding");
        schedule.AddListener({&schedule, [this](float distance) { Asked = distance; }});
        Placed = &CreateData<Common::EventChannelFloat>("LandingPlaced");

        Coins = &Data<JetpackCoinSpawner>(
            "Trail", {{"_spawner", Ref(Data<SingleSpawner>("Coin", {{"_template", Ref(CreateTemplate("Coin"))}}))}});
        auto& effect = CreateTemplate("Jetpack").AddComponent<JetpackPowerEffect>();
        Fill(effect, {{"_characterSystem", Ref(Data<MainCharacterSystem>("Characters"))},
                      {"_routeGenerationSystem", Ref(CreateData<RouteGenerationSystem>("Route"))},
                      {"_randomContainer", Ref(Data<QarvoRandomContainer>("Random"))},
                      {"_coinSpawner", Ref(*Coins)},
                      {"_eventDespawnerTemplate", Ref(CreateTemplate("Coins").AddComponent<EventDespawner>())},
                      {"_targetHeight", 100.0f},
                      {"_scheduleLandingEvent", Ref(schedule)},
                      {"_landingPlacedEvent", Ref(*Placed)}});
        auto& config = Data<PowerConfig>("Jetpack", {{"BaseDuration", 5.0f}});
        config.EffectTemplates = {effect};
        Powers = &Data<PowerSystem>("Powers", {{"_powerTemplate", Ref(CreateTemplate("Power").AddComponent<Power>())}});
        RunOn(1.0f);
        Flight = &Powers->AddPower(config);
    }
    // RunOn moves the runner but leaves this power system alone, so UpdatePowers has to follow
    // each small step. One second makes about 60 turns.
    void Fly(float seconds) {
        for (float t = 0.0f; t < seconds; t += 1.0f / 60.0f) {
            RunOn(1.0f / 120.0f);
            Powers->UpdatePowers();
        }
    }
    /// Coins that are in use.
    std::vector<Engine::Vec3> Trail() {
        // The coins hang below one despawner, so its children are the trail. Without a despawner
        // the list is empty, just as after the flight.
        std::vector<Engine::Vec3> places;
        if (const auto despawner = Engine::FindInScenes<EventDespawner>())
            for (int i = 0; i < despawner->GetTransform().ChildCount(); ++i)
                places.push_back(despawner->GetTransform().Child(i).Position());
        return places;
    }

    float Asked = 0.0f;
    Common::EventChannelFloat* Placed = nullptr;
    JetpackCoinSpawner* Coins = nullptr;
    PowerSystem* Powers = nullptr;
    Power* Flight = nullptr;
};

TEST(Jetpack, FliesToWhereTheTrackLetsHimLand) {
    JetpackTrack track;
    // He flies twice as fast as he runs, so five seconds of flight cover ten seconds' worth of
    // running.
    const float speed = 2.0f * track.Runner->ForwardSpeedTarget();
    EXPECT_NEAR(track.Asked - track.Feet().z, 5.0f * speed + 180.0f,
                200.0f);  // the route begins before the runner
    EXPECT_TRUE(track.Stumble->Invincible());
    EXPECT_FALSE(track.Runner->IsFlying());

    // The answer differs from the request on purpose: three seconds of flight instead of five. The
    // coins and the landing must follow the answer.
    const float landing = track.Feet().z + 3.0f * speed;
    track.Placed->Raise(landing);
    track.Fly(1.0f);
    EXPECT_NEAR(track.Feet().y, 100.0f, 0.1f);
    const auto trail = track.Trail();
    ASSERT_GT(trail.size(), 5u);
    for (const Engine::Vec3 coin : trail) {
        // Six above the target height of 100.
        EXPECT_EQ(coin.y, 106.0f);
        EXPECT_LE(std::abs(coin.x), 20.0f);
        EXPECT_LT(coin.z, landing + 30.0f);
    }

    // Together with the first second this makes four, less than the duration of five. So the
    // landing place ends the power, not its clock.
    track.Fly(3.0f);
    EXPECT_FALSE(track.Runner->IsFlying());
    EXPECT_FALSE(track.Stumble->Invincible());
    EXPECT_EQ(track.Powers->ActivePowers().size(), 0u);
    EXPECT_EQ(track.Trail().size(), 0u);
}

// A place ten behind him can't be reached any more. The invincibility that came with the power has
// to go although he never took off.
TEST(Jetpack, ALandingThatCameTooLateStartsNoFlight) {
    JetpackTrack track;
    track.Placed->Raise(track.Feet().z - 10.0f);
    track.Fly(0.1f);
    EXPECT_FALSE(track.Runner->IsFlying());
    EXPECT_EQ(track.Powers->ActivePowers().size(), 0u);
    EXPECT_FALSE(track.Stumble->Invincible());
}

}  // namespace
}  // namespace QARVO::Dunrail
