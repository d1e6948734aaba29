#include "Presentation/Camera/RunnerCameraController.h"

#include "Engine/Physics/Collider.h"
#include "Tests/RunnerCore/TestTrack.h"

namespace QARVO::Dunrail {
namespace {

struct RunnerCameraTest : testing::Test {
    /// Where it comes to rest while the runner stays there.
    Engine::Vec3 Settle(Engine::Vec3 runner) {
        for (int frame = 0; frame < 300; ++frame) {
            world.Step(1.0f / 60.0f);
            camera.UpdateCamera(runner);
        }
        return camera.GetTransform().Position();
    }

    TestTrack world;
    CameraZoneDetector& detector = world.Spawn<CameraZoneDetector>("Detector");
    RunnerCameraController& camera = world.Spawn<RunnerCameraController>(
        "Camera", {{"_characterMotion", Engine::Ref(*world.Runner)},
                   {"_config", Engine::Ref(world.Data<RunnerCameraConfig>("Config"))},
                   {"_detector", Engine::Ref(detector)}});
};

TEST_F(RunnerCameraTest, ShiftsItsMiddleLaneOnlyForFarRunners) {
    EXPECT_NEAR(Settle({35, 5, 0}).x, 29.75f, 0.01f);  // 85 of 100 of the way from the middle
    EXPECT_NEAR(Settle({45, 5, 0}).x, 41.25f, 0.01f);
    Settle({20, 5, 0});
    camera.ResetPosition();
    EXPECT_NEAR(Settle({-35, 5, 0}).x, -32.75f, 0.01f);
}

TEST_F(RunnerCameraTest, StaysBelowTheZonesThatItIsIn) {
    world.Run(0.1f);  // the runner stands on the ground
    EXPECT_NEAR(Settle({0, 30, 0}).y, 34.0f, 0.01f);
    auto& zone = world.Spawn<CameraZone>("Zone");
    EXPECT_EQ(zone.GetMaxHeight(), 27.0f);
    Engine::Hooks::TriggerEnter(detector, *zone.Object().Find<Engine::Collider>());
    EXPECT_NEAR(Settle({0, 25, 0}).y, 27.0f, 0.01f);

    zone.Object().SetActive(false);  // its piece of track is gone
    EXPECT_FALSE(detector.InActiveZone());
}

}  // namespace
}  // namespace QARVO::Dunrail
