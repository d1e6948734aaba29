#include "Engine/Physics/Collider.h"
#include "RunnerCore/Track/Entities/GlobeBoats.h"
#include "Tests/TestWorld.h"

namespace QARVO::Dunrail {
namespace {

using Engine::SceneObject;
using Engine::Transform;
using Engine::Vec3;

TEST(GlobeBoats, SailOnTheSurfaceAndSlowDownBeforeLand) {
    TestWorld world;
    SceneObject& globe = world.CreateObject("Globe");
    globe.GetTransform().SetLocalScale({20, 20, 20});  // a radius of 10
    auto& surface = globe.AddComponent<Engine::SphereCollider>();

    SceneObject& boat = world.CreateObject("Boat");
    boat.GetTransform().SetPosition({0, 0, -12});
    const auto child = [&](const char* name, Transform& parent, Vec3 place) -> Transform& {
        Transform& added = world.CreateObject(name, &parent).GetTransform();
        added.SetLocalPosition(place);
        return added;
    };
    Transform& steered = child("Steered", boat.GetTransform(), {});
    Transform& from = child("From", steered, {0, 0, -0.5f});
    Transform& to = child("To", steered, {0, 1, -0.5f});
    boat.SetActive(false);
    auto& motion = boat.AddComponent<BoatMotion>();
    TestWorld::Fill(motion, {{"_rotationObject", Engine::Ref(steered)},
                             {"_pivotRayCast", Engine::Ref(from)},
                             {"_pivotForward", Engine::Ref(to)},
                             {"_boatSpeed", 1.0f}});
    boat.SetActive(true);
    motion.Initialize(Engine::Ref(globe.GetTransform()), Engine::Ref<Engine::Collider>(surface));

    const auto sail = [&](float seconds) {
        const Vec3 start = boat.GetTransform().Position();
        for (float t = 0.0f; t < seconds; t += 1.0f / 60.0f) {
            world.Step(1.0f / 60.0f);
            motion.UpdatePosition();
        }
        return Distance(boat.GetTransform().Position(), start) / seconds;
    };
    sail(1.0f);
    EXPECT_NEAR(Length(boat.GetTransform().Position()), 10.0f, 0.1f);
    const float free = sail(1.0f);
    EXPECT_NEAR(free, 1.0f, 0.05f);

    // Land all around: it can only turn on the spot, ever slower.
    for (const Vec3 side : {Vec3{1, 0, 0}, Vec3{-1, 0, 0}, Vec3{0, 1, 0}, Vec3{0, -1, 0}}) {
        SceneObject& land = world.CreateObject("Land");
        land.GetTransform().SetPosition(boat.GetTransform().Position() + side * 4.0f);
        land.AddComponent<Engine::BoxCollider>().SetSize({5.5f, 5.5f, 5.5f});
    }
    sail(2.0f);
    EXPECT_LT(sail(0.5f), free * 0.6f);
}

}  // namespace
}  // namespace QARVO::Dunrail
