#include "Foundation/Systems/WorkerQueue.h"
#include "Presentation/Theme/ThemeConfig.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Track/Route/RouteConfig.h"
#include "RunnerCore/Track/Route/RouteGenerationSystem.h"
#include "Tests/RunnerCore/Autopilot.h"
#include "Tests/RunnerCore/MortalRunner.h"

namespace QARVO::Dunrail {
namespace {

/// The game's own street, and its own runner.
struct Street : TestWorld {
    Street() {
        auto& content = Engine::ContentStore::Current();
        content.Load(Engine::ContentStore::ShippedFolder());
        content.Load(SeededRoute, "Street");
        Spawn<Common::SystemProvider>("Systems",
                                      {{"_systems", std::vector<Engine::Ref<Common::DataAssetSystem>>{
                                                        FindData<MainCharacterSystem>()}}});
        Runner = &*Engine::Copy(*content.FindTemplate("RunCharacter")).Find<CharacterMotor>();
        Stumble = &*Runner->Object().Find<CharacterStumble>();
        Route = &*FindData<RouteGenerationSystem>();
        Route->Initialize();
        Route->PrepareTheme(FindData<ThemeConfig>());
    }
    void Start(const char* route = "MainRoute") {
        Shift = 0.0f;
        Route->Prepare(FindData<RouteConfig>(route));
        do {
            Step(1.0f / 60.0f);
            Route->Process({});
        } while (Route->IsWorking() || Common::WorkerQueue::Instance()->HasQueuedWork());
        Runner->Teleport(Route->StartPos());
        Runner->ResetMotor(false);
        Stumble->InitializeStumble();
        Runner->StartMotor(0.0f);
    }
    void Frame() {
        Step(1.0f / 60.0f);
        Runner->UpdateMovement();
        Stumble->UpdateStumbleState();
        Route->Process(Runner->WorldBodyCenterPosition());
        if (Route->ShouldResetWorld()) {
            const float back = Route->WorldResetDistance();
            Runner->WorldReposition(back);
            Route->WorldReposition(back);
            Shift += back;
        }
    }
    void Play(GestureInputType gesture) {
        if (gesture != GestureInputType::None)
            Runner->CurrentState()->ProcessInput(gesture);
        Frame();
    }
    Engine::Vec3 WayFromStart() const { return Runner->WorldPlacerPosition() + Engine::Forward * Shift; }

    static constexpr const char* SeededRoute = R"(
        {"type": "RouteConfig", "name": "SeededRoute", "_scheduler": "MainScheduler",
         "_forceSeed": {"On": true, "Value": 4711}})";

    CharacterMotor* Runner = nullptr;
    CharacterStumble* Stumble = nullptr;
    RouteGenerationSystem* Route = nullptr;
    float Shift = 0.0f;  // by which the world has moved back
};

// Not how well the autopilot plays, but whether there is always a way, and the ground always carries.
TEST(Street, CanBeRun) {
    Street street;
    Autopilot pilot(*street.Runner);
    constexpr int Runs = 6;
    constexpr float Longest = 120.0f;
    float total = 0.0f, lowest = 0.0f;
    for (int run = 0; run < Runs; ++run) {
        street.Start();
        for (float seconds = 0.0f; seconds < Longest && street.Stumble->IsAlive(); seconds += 1.0f / 60.0f) {
            street.Play(pilot.Next());
            total += 1.0f / 60.0f;
            lowest = std::min(lowest, street.Runner->WorldPlacerPosition().y);
        }
    }
    EXPECT_GT(total / Runs, 30.0f);
    EXPECT_GT(lowest, -0.1f);
}

TEST(Street, NobodyNoticesThatTheWorldMovesBack) {
    std::vector<GestureInputType> gestures;
    std::vector<Engine::Vec3> way;
    {
        Street street;
        Autopilot pilot(*street.Runner);
        street.Start("SeededRoute");
        for (int frame = 0; frame < 60 * 60 && street.Stumble->IsAlive(); ++frame) {
            gestures.push_back(pilot.Next());
            street.Play(gestures.back());
            way.push_back(street.WayFromStart());
        }
    }
    ASSERT_GT(way.back().z, 5000.0f);

    Street moving;
    TestWorld::Fill(*moving.Route, {{"_worldResetDistance", 1000.0f}});
    moving.Start("SeededRoute");
    for (std::size_t frame = 0; frame < gestures.size(); ++frame) {
        moving.Play(gestures[frame]);
        ASSERT_LT(Distance(moving.WayFromStart(), way[frame]), 0.2f) << "after " << frame / 60 << " seconds";
    }
    EXPECT_GE(moving.Shift, 4000.0f);
}

}  // namespace
}  // namespace QARVO::Dunrail
