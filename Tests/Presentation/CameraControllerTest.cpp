/*
 * Checks where the camera goes, how it leans and how wide it looks while a real motor runs on a
 * test track. The fixture gives the runner his stumble and info components, builds configs from
 * modifiers and spawns a controller around them. Each test then alternates between running the
 * world and calling UpdateGameplay, and reads the result from the camera's transform. The alive
 * variable is shared by the stumble component and the controller, so one change reaches both.
 */
#include "Presentation/Camera/CameraController.h"

#include "Engine/Physics/Collider.h"
#include "Engine/Rendering/Camera.h"
#include "Presentation/Camera/CameraEnvironment.h"
#include "Presentation/Camera/CameraModifiers.h"
#include "RunnerCore/Character/Abilities/Abilities.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Track/Chunks/Chunk.h"
#include "RunnerCore/Track/Entities/MovingTrain.h"
#include "Tests/RunnerCore/TestTrack.h"

namespace QARVO::Dunrail {
namespace {

using Engine::Ref;
using Engine::Vec3;

class CameraControllerTest : public testing::Test {
protected:
    CameraControllerTest() {
        Engine::SceneObject& object = world.Runner->Object();
        // The object stays off while its components are added and filled, so that they are
        // switched on with their fields already set.
        object.SetActive(false);
        TestWorld::Fill(object.AddComponent<CharacterStumble>(), {{"_isAlive", Common::BoolReference{{true, alive}}}});
        info = object.AddComponent<CharacterInfo>();
        TestWorld::Fill(*info, {{"_characterMotor", Ref(*world.Runner)},
                                {"_characterStumble", object.Find<CharacterStumble>()},
                                {"_characterMotorEvents", world.Runner->Events()}});
        object.SetActive(true);
    }

    // Puts the shared offset modifier in front of those given. With the offset used here the
    // camera rests 27 above the ground and 44 behind the runner, the numbers that the tests below
    // expect.
    Ref<CameraConfig> Config(std::string name, int priority, std::vector<Ref<CameraModifier>> modifiers = {},
                             bool appliesInstantly = false) {
        modifiers.insert(modifiers.begin(), offset);
        return world.Data<CameraConfig>(std::move(name), {{"_priority", priority},
                                                          {"_offset", Vec3{0, 27, -44}},
                                                          {"_speed", Vec3{60, 60, 1000}},
                                                          {"_applyInstantly", appliesInstantly},
                                                          {"_modifiers", modifiers}});
    }
    CameraController& Spawn(Ref<CameraConfig> config,
                            std::vector<std::shared_ptr<CameraConfigEventWrapper>> states = {}) {
        auto& controller = world.Spawn<CameraController>(
            "Camera", {{"_camera", Ref(world.Spawn<Engine::Camera>("Eye"))},
                       {"_focus", Vec3{0, -10, 40}},
                       {"_defaultConfig", config},
                       {"_eventStates", std::move(states)},
                       {"_isAlive", alive},
                       {"_cameraGameplay", Ref(world.Data<Common::BoolVariable>("Gameplay", {{"_value", true}}))}});
        // Comes after the fields are filled, since the controller takes its default config and
        // event states from them.
        controller.Initialize(*info);
        return controller;
    }
    static Vec3 Place(const CameraController& controller) { return controller.Camera()->GetTransform().Position(); }

    // Must stay the first member: the initializers of those below create their data in it.
    TestTrack world;
    Ref<Common::BoolVariable> alive = world.Data<Common::BoolVariable>("IsAlive", {{"_value", true}});
    Ref<MainCharacterSystem> runner = world.Data<MainCharacterSystem>("Runner");
    Ref<CameraModifier> offset = world.Data<CameraOffsetModifier>("Offset");
    Ref<CharacterInfo> info;
};

TEST_F(CameraControllerTest, HoldsTheHeightOfTheGroundWhileTheRunnerJumps) {
    CameraController& camera =
        Spawn(Config("Run", 0, {world.Data<CameraGroundedModifier>("Grounded", {{"_mainCharacterSystem", runner}})}));
    // Lets the start settle, so that the height noted next is the one at rest.
    world.Run(1.0f);
    camera.UpdateGameplay();
    const float height = Place(camera).y;

    world.Runner->Jump();
    // Twenty frames are a third of a second, which leaves the runner in mid-jump; the check of his
    // feet below proves it.
    for (int frame = 0; frame < 20; ++frame) {
        world.Run(1.0f / 60.0f);
        camera.UpdateGameplay();
    }
    EXPECT_GT(world.Feet().y, 5.0f);
    EXPECT_NEAR(Place(camera).y, height, 1e-3f);
    // Only the height is held. Forwards the camera follows without lag, 44 behind his feet even in
    // the air.
    EXPECT_NEAR(Place(camera).z, world.Feet().z - 44.0f, 1e-2f);

    // Once he is dead the camera stands still, although the world runs on.
    alive->SetValue(false);
    const float z = Place(camera).z;
    world.Run(0.5f);
    camera.UpdateGameplay();
    EXPECT_EQ(Place(camera).z, z);

    // Moving the world back must carry the camera along even then, by the full distance and
    // without easing.
    camera.WorldReposition(50000.0f);
    EXPECT_NEAR(Place(camera).z, z - 50000.0f, 0.01f);
}

TEST_F(CameraControllerTest, ChangesItsConfigOnTheGroundOrAtOnceWhenTheConfigSaysSo) {
    const auto state = [&](const char* name, int priority, bool appliesInstantly) {
        auto made = std::make_shared<CameraConfigEventWrapper>();
        // The config belongs to the base class and the events to the derived one, so each part is
        // filled through its own type.
        TestWorld::Fill(static_cast<CameraConfigWrapper&>(*made),
                        {{"_config", Config(name, priority, {}, appliesInstantly)}});
        TestWorld::Fill(*made, {{"_onEvent", world.Channel(std::string(name) + "On")},
                                {"_offEvent", world.Channel(std::string(name) + "Off")}});
        return made;
    };
    // The lower number wins: Slow with 2 goes before Quick with 3, and both go before the default
    // with 9.
    CameraController& camera = Spawn(Config("Run", 9), {state("Slow", 2, false), state("Quick", 3, true)});
    const auto config = [&] { return camera.CurrentConfig()->Name(); };
    world.Run(1.0f);
    world.Runner->Jump();
    world.Run(0.2f);

    // He is in the air, so Slow has to wait. Quick applies instantly and overtakes it, until the
    // landing lets Slow in by its better priority.
    world.Channel("SlowOn")->Raise();
    EXPECT_EQ(config(), "Run");
    world.Channel("QuickOn")->Raise();
    EXPECT_EQ(config(), "Quick");
    world.Run(1.0f);
    EXPECT_EQ(config(), "Slow");
    // Back on the ground, each event that ends uncovers the next config still on: first Quick,
    // then the default.
    world.Channel("SlowOff")->Raise();
    EXPECT_EQ(config(), "Quick");
    world.Channel("QuickOff")->Raise();
    EXPECT_EQ(config(), "Run");
}

TEST_F(CameraControllerTest, StaysInsideATunnelAlsoWhenTheWorldMovesBack) {
    auto& environment = world.Data<CameraEnvironmentModifier>("Environment");
    // The box is 20 high, so its ceiling lies below the 27 at which the camera would like to be.
    auto& volume = world.Box({-30, 0, 100}, {30, 20, 300}, "CharacterTrigger");
    volume.SetIsTrigger(true);
    auto& tunnel = volume.Object().AddComponent<TunnelController>();
    TestWorld::Fill(static_cast<CameraEnvironment&>(tunnel), {{"_collider", Ref<Engine::Collider>(volume)}});
    world.Provide(runner);
    CameraController& camera = Spawn(Config("Run", 0, {environment}));
    // The controller gets the very modifier that its config uses, so that both work with the same
    // environment.
    TestWorld::Fill(camera, {{"_environmentModifier", Ref(environment)}});

    tunnel.OnCharacterEnter(*world.Runner);
    world.Run(0.5f);
    camera.UpdateGameplay();
    EXPECT_GT(Place(camera).y, 26.0f);  // not yet there
    world.Run(1.0f);
    camera.UpdateGameplay();
    EXPECT_NEAR(Place(camera).y, 20.0f, 0.01f);

    // Runner and tunnel go back by the same 1000 without the camera being told. It must take the
    // tunnel's bounds where they are now, or it would rise through the ceiling.
    world.Runner->WorldReposition(1000.0f);
    volume.GetTransform().SetPosition(volume.GetTransform().Position() - Vec3{0, 0, 1000});
    camera.UpdateGameplay();
    EXPECT_NEAR(Place(camera).y, 20.0f, 0.01f);
    // Leaving lets go at once: one update is enough, with no time run in between.
    tunnel.OnCharacterExit(*world.Runner);
    camera.UpdateGameplay();
    EXPECT_GT(Place(camera).y, 26.0f);
}

TEST_F(CameraControllerTest, RisesWithHighJumpsThatItKnowsOf) {
    auto& sneakers = world.Data<RunnerCore::Character::JumpAbility>("Sneakers");
    const CameraJumpModifier::AbilityWrapper setting{Ref<ACharacterAbility>(sneakers), 0.5f};
    CameraController& camera =
        Spawn(Config("Run", 0,
                     {world.Data<CameraGroundedModifier>("Grounded", {{"_mainCharacterSystem", runner}}),
                      world.Data<CameraJumpModifier>(
                          "Jump", {{"_mainCharacterSystem", runner},
                                   {"_abilitySettings", std::vector<CameraJumpModifier::AbilityWrapper>{setting}}})}));
    world.Run(1.0f);
    camera.UpdateGameplay();
    // Sixty frames, one second, cover the jump; the highest point of the camera is kept.
    const auto heightInJump = [&] {
        world.Runner->Jump();
        float highest = 0.0f;
        for (int frame = 0; frame < 60; ++frame) {
            world.Run(1.0f / 60.0f);
            camera.UpdateGameplay();
            highest = std::max(highest, Place(camera).y);
        }
        return highest;
    };

    // The ability has no user yet, so this jump leaves the camera near its 27. Once the runner is
    // registered, the same jump must lift it above 30.
    EXPECT_NEAR(heightInJump(), 27.1f, 0.1f);
    sneakers.RegisterUser(*world.Runner);
    EXPECT_GT(heightInJump(), 30.0f);
}

TEST_F(CameraControllerTest, FeelsLandingsAndLaneChangesAndComesToRest) {
    CameraController& camera =
        Spawn(Config("Run", 0,
                     {world.Data<CameraGroundedModifier>("Grounded", {{"_mainCharacterSystem", runner}}),
                      world.Data<CameraReactionModifier>("Reaction", {{"_mainCharacterSystem", runner}})}));
    // Watches for a second and a half and gives the lowest height and the strongest lean.
    const auto watch = [&] {
        float lowest = Place(camera).y, lean = 0.0f;
        for (int frame = 0; frame < 90; ++frame) {
            world.Run(1.0f / 60.0f);
            camera.UpdateGameplay();
            lowest = std::min(lowest, Place(camera).y);
            // The height of the camera's right-hand axis: 0 when level, negative when its right
            // side hangs down.
            const float right = (camera.Camera()->GetTransform().Rotation() * Engine::Right).y;
            // Compares sizes but keeps the sign, so a lean to either side is found.
            lean = std::abs(right) > std::abs(lean) ? right : lean;
        }
        return std::pair(lowest, lean);
    };
    // The first watch only lets the start settle; its result is not needed.
    watch();
    const float usual = Place(camera).y;

    world.Runner->Jump();
    // The landing must dip the camera by 0.2 to 1.4, and by the end of the watch it is back.
    EXPECT_NEAR(watch().first, usual - 0.8f, 0.6f);
    EXPECT_NEAR(Place(camera).y, usual, 0.05f);
    world.Runner->ChangeLane(1);
    EXPECT_NEAR(watch().second, -0.02f, 0.01f);
    EXPECT_NEAR(watch().second, 0.0f, 1e-3f);

    world.Runner->Jump();  // on a slow machine
    // Steps four times as long as usual must not make the reaction swing ever further. The
    // assertion ends the test at the first bad frame.
    for (int frame = 0; frame < 60; ++frame) {
        world.Step(1.0f / 15.0f);
        world.Runner->UpdateMovement();
        camera.UpdateGameplay();
        ASSERT_NEAR(Place(camera).y, usual, 2.0f) << frame;
    }
}

TEST_F(CameraControllerTest, GivesWayToATrainThatJustMissesTheRunner) {
    world.Provide(runner);
    // The near side of the train is 12 to the right of the middle, where he runs, so it passes
    // without touching him.
    Engine::SceneObject& train = world.Box({12, 0, 200}, {28, 28, 290}).Object();
    train.SetActive(false);
    TestWorld::Fill(train.AddComponent<MovingTrain>(), {{"_chunk", Ref(world.Spawn<Chunk>("Piece"))}});
    train.SetActive(true);
    CameraController& camera =
        Spawn(Config("Run", 0, {world.Data<CameraReactionModifier>("Reaction", {{"_mainCharacterSystem", runner}})}));

    float furthest = 0.0f;
    for (int frame = 0; frame < 200; ++frame) {
        world.Run(1.0f / 60.0f);
        camera.UpdateGameplay();
        // Until he is within ten of where the train was placed, the camera may not move sideways
        // at all.
        if (world.Feet().z < 190.0f)
            ASSERT_EQ(Place(camera).x, 0.0f);
        // Left is negative, so the minimum is the furthest way from the train.
        furthest = std::min(furthest, Place(camera).x);
    }
    EXPECT_NEAR(furthest, -2.0f, 1.0f);
    EXPECT_NEAR(Place(camera).x, 0.0f, 0.05f);
}

TEST_F(CameraControllerTest, JoltsWhenHeStumblesAndNotWhenARunBegins) {
    CameraController& camera =
        Spawn(Config("Run", 0, {world.Data<CameraReactionModifier>("Reaction", {{"_mainCharacterSystem", runner}})}));
    // The smallest distance between feet and camera within a second; at rest that is 44, and a
    // jolt shortens it.
    const auto nearest = [&] {
        float least = 1000.0f;
        for (int frame = 0; frame < 60; ++frame) {
            world.Run(1.0f / 60.0f);
            camera.UpdateGameplay();
            least = std::min(least, world.Feet().z - Place(camera).z);
        }
        return least;
    };
    // The steps by which a run begins. They touch the stumble state too, yet the camera has to
    // stay at its 44.
    info->Stumble()->InitializeStumble();
    world.Runner->ResetMotor(false);
    world.Runner->StartMotor(0.0f);
    EXPECT_NEAR(nearest(), 44.0f, 0.1f);

    info->Stumble()->ResetStumbleState();
    // Lets anything the reset set off die away, so that the next measurement belongs to the real
    // stumble.
    nearest();
    info->Stumble()->Stumble({});
    EXPECT_LT(nearest(), 42.0f);
}

TEST_F(CameraControllerTest, LooksWiderAtHighSpeed) {
    // The line gives 0 degrees at a speed of 100 and 10 at 200, so 140 gives 4.
    const Engine::Curve wider = Engine::Curve::Line(100.0f, 0.0f, 200.0f, 10.0f);
    CameraController& camera = Spawn(
        Config("Run", 0,
               {world.Data<CameraFieldOfViewModifier>(
                   "View", {{"_mainCharacterSystem", runner}, {"_smoothSpeed", 60.0f}, {"_speedOffset", wider}})}));
    world.Run(0.5f);
    camera.UpdateGameplay();
    EXPECT_NEAR(camera.Camera()->FieldOfView(), 68.0f, 0.5f);
    world.Runner->AdjustSpeedTarget(0.5f);
    world.Run(0.5f);
    camera.UpdateGameplay();
    EXPECT_NEAR(camera.Camera()->FieldOfView(), 72.0f, 0.5f);
}

}  // namespace
}  // namespace QARVO::Dunrail
