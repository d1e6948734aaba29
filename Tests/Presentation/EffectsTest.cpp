/*
 * Checks the small visual effects of a run: jetpack and pogo stick clouds, coins, mesh animations,
 * particles, fades, bystanders and theme effects. Most tests spawn one component with its fields
 * filled in, advance the world in fixed steps and compare transforms, meshes or renderers with
 * values worked out by hand. The fixture shares a pause variable and an attach point, since many
 * effects must stand still in a pause and several hang on the runner's model. The last three tests
 * need a real runner and use a TestFigure instead.
 */
#include "Engine/Curve.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/MeshRenderer.h"
#include "Engine/Rendering/ParticleSystem.h"
#include "Engine/SceneObject.h"
#include "Engine/Ui/CanvasGroup.h"
#include "Engine/Ui/Image.h"
#include "Foundation/Variables/Variables.h"
#include "Presentation/Character/ModelAttachPoints.h"
#include "Presentation/Effects/AnimationCurveTweens.h"
#include "Presentation/Effects/BackgroundCylinderParticles.h"
#include "Presentation/Effects/MeshTools.h"
#include "Presentation/Effects/PickupEffects.h"
#include "Presentation/Effects/PowerEffects.h"
#include "Presentation/Effects/SmallEffects.h"
#include "Presentation/Effects/SmoothFollow.h"
#include "Presentation/Theme/Bystander.h"
#include "Presentation/Theme/ShaderConstants.h"
#include "Presentation/Theme/ThemeEffect.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "Tests/MeshOf.h"
#include "Tests/Presentation/TestFigure.h"

namespace QARVO::Dunrail {
namespace {

using Engine::Ref;
using Engine::Transform;
using Engine::Vec3;

// The world is the first member because the variable, the attach point type and the object below
// are made in it.
class EffectsTest : public testing::Test {
protected:
    /// A model with one place to fasten things to.
    const ModelAttachPoints& Model() {
        return world.Spawn<ModelAttachPoints>("Model",
                                              {{"_attachPoints", std::vector<ModelAttachPoint>{{kind, Ref(point)}}}});
    }

    // A sixteenth of a second is exact in binary, so eight steps are exactly half a second and
    // many results can be compared without a tolerance.
    void Steps(int count) {
        for (int i = 0; i < count; ++i)
            world.Step(1.0f / 16.0f);
    }

    TestWorld world;
    Common::BoolVariable& paused = world.Data<Common::BoolVariable>("RunPaused");
    Ref<ModelAttachPointType> kind = world.Data<ModelAttachPointType>("Nozzle");
    Transform& point = Engine::CreateObject("Nozzle").GetTransform();
};

TEST_F(EffectsTest, AJetpackLeansWhileItClimbsAndIsItselfAgainWhenItIsTakenOff) {
    auto& jetpack =
        world.Spawn<JetpackEffectsController>("Jetpack", {{"_runPaused", Ref(paused)},
                                                          {"_heightAdjustmentCurve", Engine::Curve::Linear()},
                                                          {"_heightAdjustmentTime", 2.0f}});
    const Transform& place = jetpack.GetTransform();
    // A boost of zero height or length must leave the jetpack as it is.
    jetpack.StartBoost(0.0f);
    Steps(8);
    EXPECT_EQ(place.LocalScale(), Engine::One);

    jetpack.StartBoost();
    Steps(8);
    // Half a second of the 2 seconds is a quarter of the linear curve, which adds 0.25 to the
    // length and tilts by 0.25 degrees.
    EXPECT_NEAR(place.LocalScale().z, 1.25f, 1e-5f);
    // An angle of -0.25 may be read back as 359.75, so the angles are compared by their
    // difference.
    EXPECT_NEAR(Engine::DeltaAngle(place.EulerAngles().x, -0.25f), 0.0f, 1e-3f);
    paused.SetValue(true);
    Steps(8);
    EXPECT_NEAR(place.LocalScale().z, 1.25f, 1e-5f);

    // The reset has to happen on deactivation itself, as no step follows before the check.
    jetpack.Object().SetActive(false);
    EXPECT_EQ(place.LocalScale(), Engine::One);
    EXPECT_NEAR(Engine::DeltaAngle(place.EulerAngles().x, 0.0f), 0.0f, 1e-3f);
}

TEST_F(EffectsTest, AJetpacksCloudStaysAtItsNozzleAndWobblesUnlessTheRunIsPaused) {
    auto& cloud = world.Spawn<JetpackCloudController>("Cloud", {{"_runPaused", Ref(paused)},
                                                                {"_rotationSpeed", 1.0f},
                                                                {"_rotationIntensity", 20.0f},
                                                                {"_rotationTime", 0.1f}});
    cloud.Attach(point);
    Steps(8);
    const float yaw = cloud.GetTransform().LocalEulerAngles().y;
    // The swing is a sine of the world's time, with the intensity as its widest angle in degrees.
    EXPECT_NEAR(yaw, 20.0 * std::sin(Engine::Time::Now()), 1e-2);

    paused.SetValue(true);
    // Moved during the pause, to show that the pause stops only the wobble and not the following.
    point.SetPosition({1, 2, 3});
    Steps(8);
    EXPECT_EQ(cloud.GetTransform().Position(), Vec3(1, 2, 3));
    EXPECT_FLOAT_EQ(cloud.GetTransform().LocalEulerAngles().y, yaw);

    // The run is still paused, and following went on in the pause, so it is the detaching that
    // leaves the cloud where it was.
    cloud.Detach();
    point.SetPosition({});
    Steps(8);
    EXPECT_EQ(cloud.GetTransform().Position(), Vec3(1, 2, 3));
}

TEST_F(EffectsTest, APogoSticksCloudTurnsOnlyWhileItFollows) {
    auto& cloud = world.Spawn<SmoothFollow>("Cloud");
    auto& pogo = world.Spawn<PogostickEffectsController>("Pogo", {{"_cloud", Ref(cloud)},
                                                                  {"_cloudAttachPoint", kind},
                                                                  {"_extraRotationOffset", Engine::Pi / 2},
                                                                  {"_runPaused", Ref(paused)}});
    // Each call takes one step first, so it tells the angle after the latest change.
    const auto yaw = [&] {
        Steps(1);
        return cloud.GetTransform().LocalEulerAngles().y;
    };
    EXPECT_EQ(yaw(), 0.0f);
    pogo.AttachToPogostick(Model());
    EXPECT_NEAR(yaw(), 5.5f, 1e-3f);
    paused.SetValue(true);
    // Unlike the jetpack's cloud, which keeps its angle in a pause, this one goes back to zero.
    EXPECT_NEAR(yaw(), 0.0f, 1e-3f);
    // Lifted first, so that the zero below is due to the detaching and not to the pause.
    paused.SetValue(false);
    pogo.Dettach();
    EXPECT_NEAR(yaw(), 0.0f, 1e-3f);
}

TEST_F(EffectsTest, StarsCircleOverTheHeadInTheMiddleOfTheRunner) {
    auto& stars = world.Spawn<DizzyStarsEffectsController>("Stars", {{"_dizzyStarsAttachPoint", kind}});
    Transform& runner = Engine::CreateObject("Runner").GetTransform();
    stars.AttachToCharacter(runner, Model());
    runner.SetPosition({20, 0, 100});
    point.SetPosition({21, 15, 102});
    Steps(1);
    // The sideways place comes from the runner (20), the height from the attach point plus 3 (15 +
    // 3 = 18), and the depth from the attach point (102).
    EXPECT_EQ(stars.GetTransform().Position(), Vec3(20, 18, 102));
}

TEST_F(EffectsTest, SpeedStripesAreHiddenUntilTheyAreWanted) {
    Engine::SceneObject& object = Engine::CreateObject("Stripes");
    auto& renderer = Engine::CreateObject("Stripe").AddComponent<Engine::MeshRenderer>();
    renderer.GetTransform().SetParent(&object.GetTransform(), false);
    // The stripe is already a child at this point, because the controller hides the renderers
    // below it as soon as it is added.
    auto& stripes = object.AddComponent<SpeedStripesEffectController>();
    EXPECT_FALSE(renderer.IsEnabled());
    stripes.Activate(true);
    EXPECT_TRUE(renderer.IsEnabled());
    stripes.Activate(false);
    EXPECT_FALSE(renderer.IsEnabled());
}

TEST_F(EffectsTest, ARowOfCoinsTurnsAsAWaveAndStandsInAPause) {
    world.Spawn<EffectsController>("Clock", {{"_runPaused", Ref(paused)}});
    auto& near = world.Spawn<PickupRotator>("Near");
    auto& far = world.Spawn<PickupRotator>("Far");
    far.SetSpawnZ(10.0f);
    const auto yaw = [](const PickupRotator& coin) { return coin.GetTransform().LocalEulerAngles().y; };

    Steps(4);
    // A coin turns 180 degrees a second, which makes 45 in four steps. The far one lags by 9
    // degrees for its 10 units, and that makes the wave.
    EXPECT_NEAR(yaw(near), 45.0f, 1e-3f);
    EXPECT_NEAR(yaw(far), 36.0f, 1e-3f);
    paused.SetValue(true);
    Steps(4);
    EXPECT_NEAR(yaw(near), 45.0f, 1e-3f);

    paused.SetValue(false);
    // 600000 seconds at 180 degrees each are 300000 whole turns, so only the next frame shows. A
    // float this large moves in steps of 0.0625 seconds and would lose a frame of 1/144.
    EffectsController::SetRotationTime(600'000.0);  // after a week; whole turns
    world.Step(1.0f / 144.0f);
    EXPECT_NEAR(yaw(near), 180.0f / 144.0f, 1e-3f);
}

TEST_F(EffectsTest, TheFlashOfACoinStartsAgainWithTheNextCoin) {
    Engine::SceneObject& star = Engine::CreateObject("Star");
    world.Spawn<PickupAnimation>(
        "Flash",
        {{"_curve", Engine::Curve::Linear()}, {"_graphics", Ref(star)}, {"_coinPickupEvent", world.Channel("Coin")}});
    const auto size = [&] { return star.GetTransform().LocalScale().x; };

    world.Channel("Coin")->Raise();
    // The first step after the event still shows the start of the curve, so nine steps give 8/16 =
    // 0.5.
    Steps(9);
    EXPECT_FLOAT_EQ(size(), 0.5f);
    // Without a step in between, the size has to be back at the start of the curve at once.
    world.Channel("Coin")->Raise();
    EXPECT_EQ(size(), 0.0f);
    Steps(13);
    EXPECT_FLOAT_EQ(size(), 0.75f);
    // Makes 17 steps since the second coin, which is the end of the curve; the star is then gone
    // instead of staying at full size.
    Steps(4);
    EXPECT_EQ(size(), 0.0f);
}

TEST_F(EffectsTest, AFlipBookRunsThroughItsMeshesByItsWrapMode) {
    std::vector<Ref<Engine::Mesh>> meshes;
    for (const char* name : {"0", "1", "2", "3", "4"})
        meshes.push_back(Engine::Mesh::Create(name));
    // Five meshes span four intervals, so step n of 8 shows mesh n * 4 / 8, rounded down: step 3
    // gives 1 and step 6 gives 3. Step 8 lands on the last mesh, where Loop is already back at 0,
    // Once stays, and PingPong turns round.
    const struct {
        Engine::WrapMode mode;
        std::string shown;  // frame by frame; a pass takes eight
    } cases[] = {{Engine::WrapMode::Loop, "011223300112"},
                 {Engine::WrapMode::Once, "011223344444"},
                 {Engine::WrapMode::PingPong, "011223343322"}};
    for (const auto& [mode, wanted] : cases) {
        // Each case gets its own filter, since the books of the earlier cases are still running in
        // the world.
        auto& filter = world.Spawn<Engine::MeshFilter>("Shown");
        world.Spawn<MeshFlipBook>("Book", {{"_targetMeshFilter", Ref(filter)},
                                           {"_meshes", meshes},
                                           {"_loopDuration", 0.5f},
                                           {"_wrapMode", mode},
                                           {"_animate", true}});
        std::string shown;
        for (std::size_t i = 0; i < wanted.size(); ++i) {
            Steps(1);
            shown += filter.GetMesh()->Name();
        }
        EXPECT_EQ(shown, wanted);
    }
}

TEST_F(EffectsTest, AMeshAnimationEndsOneStepAfterItsLastMesh) {
    std::vector<Ref<Engine::Mesh>> meshes;
    for (const char* name : {"0", "1", "2", "3"})
        meshes.push_back(Engine::Mesh::Create(name));
    auto& filter = world.Spawn<Engine::MeshFilter>("Shown");
    int ended = 0;
    Engine::Event<> end;
    end.Add({&filter, [&] { ++ended; }});
    // Equal shortest and longest durations and no random start make the result predictable. Four
    // meshes in half a second are two steps each.
    world.Spawn<MeshAnimation>("Flame", {{"_meshFilter", Ref(filter)},
                                         {"_meshes", meshes},
                                         {"_durationMin", 0.5f},
                                         {"_durationMax", 0.5f},
                                         {"_startDelay", 0.125f},
                                         {"_looping", false},
                                         {"_randomStart", false},
                                         {"_onEnded", end}});
    std::string shown;
    for (int i = 0; i < 8; ++i) {
        // Read before the step, so the first character is the mesh shown right after spawning.
        shown += filter.GetMesh()->Name();
        EXPECT_EQ(ended, 0);
        Steps(1);
    }
    EXPECT_EQ(shown, "00112233");
    Steps(1);
    EXPECT_EQ(ended, 1);
}

TEST_F(EffectsTest, AGroupOfMeshesBecomesOneAsFarAsTheyFit) {
    auto& paint = world.Data<Engine::Material>("Paint");
    Engine::SceneObject& root = Engine::CreateObject("Group");
    // Kept inactive until the children, the fields and the position are in place, because the
    // group combines its meshes once it is active.
    root.SetActive(false);
    const auto add = [&](std::size_t corners, Engine::Material& material) {
        Engine::SceneObject& object = Engine::CreateObject("Stone");
        object.GetTransform().SetParent(&root.GetTransform(), false);
        object.GetTransform().SetLocalPosition({5, 0, 0});
        object.AddComponent<Engine::MeshFilter>().SetMesh(Engine::MeshOf(corners, Engine::Right));
        auto& renderer = object.AddComponent<Engine::MeshRenderer>();
        renderer.SetMaterials({Ref(material)});
        return Ref(renderer);
    };
    // The first stone fits. The second has another material, and the third would bring the total
    // to 70000 vertices, more than 16-bit indices can address, so both keep their own renderers.
    const auto big = add(40000, paint), other = add(10, world.Data<Engine::Material>("Other")),
               tooMuch = add(30000, paint);
    TestWorld::Fill(root.AddComponent<MeshCombineGroup>(), {{"_material", Ref(paint)}});
    root.GetTransform().SetPosition({100, 0, 0});
    root.SetActive(true);
    Steps(1);

    EXPECT_FALSE(big->IsEnabled());
    EXPECT_TRUE(other->IsEnabled() && tooMuch->IsEnabled());
    const Engine::Mesh& whole = *root.Find<Engine::MeshFilter>()->GetMesh();
    EXPECT_EQ(whole.VertexCount(), 40000);
    // The stone's offset of 5 and the corner's own 1 make 6. The group's position of 100 is left
    // out, as the vertices are relative to the group.
    EXPECT_EQ(whole.Data().vertices[1].position, Vec3(6, 0, 0));
}

TEST_F(EffectsTest, AGroupsOwnMeshBecomesPartOfTheWhole) {
    auto& paint = world.Data<Engine::Material>("Paint");
    Engine::Mesh& mesh = Engine::MeshOf(3);
    Engine::SceneObject& root = Engine::CreateObject("Group");
    root.SetActive(false);
    root.AddComponent<Engine::MeshFilter>().SetMesh(mesh);
    root.AddComponent<Engine::MeshRenderer>().SetMaterials({Ref(paint)});
    TestWorld::Fill(root.AddComponent<MeshCombineGroup>(), {{"_material", Ref(paint)}});
    root.SetActive(true);
    Steps(1);

    // The group's own renderer is used again for the result; a second one would draw the mesh
    // twice.
    EXPECT_EQ(root.FindAll<Engine::MeshRenderer>().size(), 1u);
    EXPECT_TRUE(root.Find<Engine::MeshRenderer>()->IsEnabled());
    const Engine::Mesh& whole = *root.Find<Engine::MeshFilter>()->GetMesh();
    // The result is a new mesh, so the one that went in is not overwritten for others who use it.
    EXPECT_NE(&whole, &mesh);
    EXPECT_EQ(whole.VertexCount(), 3);
}

TEST_F(EffectsTest, AMorphedMeshLiesBetweenItsShapes) {
    std::vector<Ref<Engine::Mesh>> shapes;
    for (const float height : {0.0f, 4.0f, 10.0f})
        shapes.push_back(Engine::MeshOf(3, Engine::Up * height));
    auto& filter = world.Spawn<Engine::MeshFilter>("Shown");
    auto& morpher =
        world.Spawn<MeshMorpher>("Morpher", {{"_targetMeshFilter", Ref(filter)}, {"_morphTargets", shapes}});
    // The whole part of the position picks the shape and the rest blends to the next: 1.5 lies
    // halfway between 4 and 10, which is 7. Positions beyond the last shape stay at the last one.
    const std::pair<float, float> cases[] = {{0.0f, 0.0f}, {0.5f, 2.0f}, {1.5f, 7.0f}, {2.0f, 10.0f}, {9.0f, 10.0f}};
    for (const auto& [position, height] : cases) {
        morpher.SetMorph(position);
        EXPECT_EQ(filter.GetMesh()->Data().vertices[2].position.y, height) << position;
    }
    // Switching the morpher off takes its mesh away from the filter.
    morpher.SetEnabled(false);
    EXPECT_FALSE(filter.GetMesh());
}

TEST_F(EffectsTest, ATextureRunsUnlessTheRunIsPaused) {
    auto& look = world.Data<Engine::Material>("Water");
    Engine::SceneObject& river = Engine::CreateObject("River");
    river.SetActive(false);
    auto& renderer = river.AddComponent<Engine::MeshRenderer>();
    renderer.SetMaterials({Ref(look)});
    TestWorld::Fill(river.AddComponent<TextureOffsetAnimation>(),
                    {{"_speed", Engine::Vec2{2, 0}}, {"_offset", Engine::Vec2{0, 0.5f}}, {"_runPaused", Ref(paused)}});
    river.SetActive(true);
    Steps(8);
    paused.SetValue(true);
    Steps(8);
    // Only the eight steps before the pause count: half a second at speed 2 gives 1.0, and the
    // fixed offset adds 0.5 to the other axis.
    EXPECT_EQ(renderer.SharedMaterial()->Offset(ShaderConstants::_MainTex), Engine::Vec2(1.0f, 0.5f));
    EXPECT_EQ(look.Offset(ShaderConstants::_MainTex), Engine::Vec2()) << "other rivers have their own";
}

TEST_F(EffectsTest, WhatComesNearAnOcclusionPlaneHidesUntilItIsFarOff) {
    auto& wall = world.Spawn<Engine::MeshRenderer>("Wall");
    auto& plane = world.Spawn<OcclusionPlane>("Plane", {{"_distance", 10.0f},
                                                        {"_useMeshCenter", false},
                                                        {"_enterThreshold", 2.0f},
                                                        {"_exitThreshold", 1.0f},
                                                        {"_elementRoots", std::vector{Ref(wall.GetTransform())}}});
    Steps(2);
    std::string shown;
    // The wall hides below 11 and comes back above 12. In between it stays as it was, so 11.5
    // gives a different answer depending on the side it is reached from, and the wall doesn't
    // flicker at the border.
    for (const float distance : {20.0f, 11.5f, 10.5f, 11.5f, 12.5f, 11.5f}) {
        plane.GetTransform().SetPosition({0, 0, distance});
        Steps(1);
        shown += wall.IsEnabled() ? '*' : '.';
    }
    EXPECT_EQ(shown, "**..**");
}

TEST_F(EffectsTest, ABackdropsParticlesStandOnACircleHoweverItsObjectIsTurned) {
    auto& original = world.CreateTemplate("Sparks").AddComponent<Engine::ParticleSystem>();
    auto& backdrop = world.Spawn<BackgroundCylinderParticles>(
        "Backdrop", {{"_particleSystemTemplate", Ref(original)}, {"_cylinderRadius", 2.0f}, {"_particleClones", 4}});
    Transform& place = backdrop.GetTransform();
    place.SetPosition({10, 0, 0});
    // Turned by 90 degrees, the object's own x axis points along the world's depth, so places
    // worked out in its local space would miss the expected circle.
    place.SetEulerAngles({0, 90, 0});
    Engine::CreateObject("Lamp").GetTransform().SetParent(&place, false);

    backdrop.ShowParticles();
    backdrop.SetSimulationSpeed(3.0f);

    // Four clones stand 90 degrees apart at radius 2 around (10, 0, 0). The lamp is child 0, so
    // the clones begin at child 1.
    const Vec3 places[] = {{12, 0, 0}, {10, 2, 0}, {8, 0, 0}, {10, -2, 0}};
    ASSERT_EQ(place.ChildCount(), 5);
    for (int i = 0; i < 4; ++i) {
        EXPECT_LT(Engine::Distance(place.Child(i + 1).Position(), places[i]), 1e-5f) << i;
        EXPECT_EQ(place.Child(i + 1).Object().Find<Engine::ParticleSystem>()->SimulationSpeed(), 3.0f);
    }

    backdrop.HideParticles();
    // The speed may still be set after hiding, when there are no particles left to apply it to.
    backdrop.SetSimulationSpeed(1.0f);
    Steps(1);
    // Hiding clears everything below the backdrop, the lamp included.
    EXPECT_EQ(place.ChildCount(), 0);
}

TEST_F(EffectsTest, ParticlesKeepTheirSpeedWhileThereIsNoRunner) {
    Engine::SceneObject& object = world.CreateObject("Dust");
    auto& particles = object.AddComponent<Engine::ParticleSystem>();
    particles.SetStartSpeed(7.0f);
    object.GetTransform().SetEulerAngles({0, 90, 0});
    TestWorld::Fill(object.AddComponent<SetParticleSpeed>(), {{"_speedMultiplier", 1.0f}});
    TestWorld::Fill(object.AddComponent<TrailSpeedController>(),
                    {{"_particleSystem", Ref(particles)},
                     {"_mainCharacterSystem", Ref(world.Data<MainCharacterSystem>("MainCharacter"))}});
    // The system has no runner yet, so there is no speed to take over, and a missing runner must
    // not set the particles to zero.
    Steps(1);

    EXPECT_EQ(particles.StartSpeed(), 7.0f);
    EXPECT_EQ(object.GetTransform().Rotation(), Engine::Quat());
}

TEST_F(EffectsTest, FadesFollowTheirCurveAndKeepTheColor) {
    const Ref image = Engine::CreateObject("Image").AddComponent<Engine::RawImage>();
    const Ref group = Engine::CreateObject("Group").AddComponent<Engine::CanvasGroup>();
    auto fade = AnimationCurveTweens::DoImageFade(image, Engine::Curve::Linear());
    // The fade was made before this color was set and still has to keep it, so it reads the image
    // only when it is started.
    image->SetColor({0.5f, 0, 0, 0.5f});  // not yet looked at
    Start(*image, std::move(fade));
    Start(*group, AnimationCurveTweens::DoCanvasGroupFade(group, Engine::Curve::Linear()));
    // Wipes the color after the start; the fade must bring back the red it has remembered.
    image->SetColor({});
    Steps(8);
    EXPECT_EQ(image->GetColor(), (Engine::Color{0.5f, 0, 0, 0.5f}));
    EXPECT_EQ(group->Alpha(), 0.5f);
    Steps(12);
    EXPECT_EQ(group->Alpha(), 1.0f);
    // This curve ends at 0.4 seconds, between the sixth step at 0.375 and the seventh at 0.4375,
    // and the group must still arrive at the full value.
    Start(*group, AnimationCurveTweens::DoCanvasGroupFade(group, Engine::Curve::Line(0.0f, 0.0f, 0.4f, 1.0f)));
    Steps(8);
    EXPECT_EQ(group->Alpha(), 1.0f) << "no frame fell on its end";
}

TEST(Bystanders, TurnToARunnerWhoComesNear) {
    TestFigure figure;
    const Ref<MainCharacterSystem> system = figure.FindData<MainCharacterSystem>("MainCharacter");
    // No swaying, so that her direction depends on the runner alone.
    auto& lady = figure.Spawn<Bystander>(
        "Lady", {{"_mainCharacterSystem", system}, {"_notices", 200.0f}, {"_turns", 1.0f}, {"_sways", 0.0f}});
    Transform& spot = Engine::CreateObject("Spot").GetTransform();
    spot.SetEulerAngles({0, 130, 0});
    lady.GetTransform().SetParent(&spot, false);
    const auto looksAtRunner = [&] {
        Vec3 way = figure.Motor->WorldBodyCenterPosition() - spot.Position();
        way.y = 0.0f;
        // Her face is on the side opposite to Forward, hence the sign. More than 0.99 means within
        // about 8 degrees, measured on the ground because the height was taken out.
        return Dot(lady.GetTransform().Forward() * -1.0f, Normalized(way)) > 0.99f;
    };

    spot.SetPosition({-50, 0, figure.Motor->WorldBodyCenterPosition().z + 900});
    figure.Run(1.0f);
    EXPECT_FALSE(looksAtRunner());

    // About 158 away (50 aside, 150 ahead), which is within the 200 at which she notices him.
    spot.SetPosition({-50, 0, figure.Motor->WorldBodyCenterPosition().z + 150});
    figure.Run(1.0f);
    EXPECT_TRUE(looksAtRunner());

    // Just as near as before but behind him, so the distance alone must not make her turn.
    spot.SetPosition({50, 0, figure.Motor->WorldBodyCenterPosition().z - 150});  // nobody sees him there
    figure.Run(1.0f);
    EXPECT_FALSE(looksAtRunner());
}

TEST(Headwind, BlowsWhileTheRunnerIsFast) {
    TestFigure figure;
    // The effect below gets no reference to the system through its fields, so the system is
    // provided before the effect is added.
    figure.Provide(figure.FindData<MainCharacterSystem>("MainCharacter"));
    Engine::SceneObject& object = Engine::CreateObject("Wind");
    auto& wind = object.AddComponent<Engine::ParticleSystem>();
    object.AddComponent<HeadwindEffect>();
    // Ends with a standing runner to show that the wind also stops again after it has started.
    for (const float speed : {100.0f, 170.0f, 0.0f}) {
        figure.Motor->Velocity.z = speed;
        // A step without time lets the effect look at the speed before the motor can change it.
        figure.Step(0.0f);
        EXPECT_EQ(wind.IsPlaying(), speed > 160.0f) << speed;
    }
}

TEST(ThemeEffects, TravelWithTheRunnerOrOnlyAlongTheTrack) {
    TestFigure figure;
    const Ref<MainCharacterSystem> system = figure.FindData<MainCharacterSystem>("MainCharacter");
    figure.Provide(system);
    Transform& root = Engine::CreateObject("Effects").GetTransform();
    auto& flock =
        figure.Spawn<ThemeEffectFollowPlayer>("Flock", {{"_mainCharacterSystem", system}, {"_offset", Vec3(0, 30, 0)}});
    auto& snow = figure.Spawn<ThemeEffectFollowPlayerZOnly>("Snow", {{"_offset", Vec3(1, 0, 50)}});
    // Set before Initialize, since the place where the snow starts is what it keeps in x and y.
    snow.GetTransform().SetPosition({5, 10, 0});

    for (ThemeEffect* effect : std::initializer_list<ThemeEffect*>{&flock, &snow}) {
        effect->Initialize(root);
        figure.Motor->Teleport({20, 0, 300});
        effect->UpdateEffect();
    }
    const Vec3 runner = figure.Motor->WorldBodyCenterPosition();
    EXPECT_EQ(flock.GetTransform().Position(), runner + Vec3(0, 30, 0));
    // The runner's 20 in x is ignored: x is 5 + 1 = 6 and y stays at 10, while z follows him 50
    // ahead.
    EXPECT_EQ(snow.GetTransform().Position(), Vec3(6, 10, runner.z + 50));
}

}  // namespace
}  // namespace QARVO::Dunrail
