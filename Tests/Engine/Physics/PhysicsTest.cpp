/*
 * Plays out meetings between colliders in a small test world and compares what each object was
 * told with the expected lines. Diary components record the callbacks, Box and Runner build the
 * scene, and Written takes the lines out so that the next check starts empty. Trigger messages
 * come with world.Step, while Move reports solid hits at once. The last two tests ask the ray and
 * overlap queries directly.
 */
#include "Engine/Physics/CapsuleMover.h"
#include "Engine/Physics/Queries.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Tests/GameLayers.h"

namespace QARVO::Dunrail {
namespace {

using namespace Engine;

/// Writes down whom it meets, and may do something about it.
class Diary final : public Component {
public:
    std::vector<std::string> Lines;
    // Called after the line is written, so a test can change the world in the middle of a step.
    std::function<void()> OnMeeting;

protected:
    void OnTriggerEnter(Collider& other) override {
        Lines.push_back("enter " + other.Name());
        if (OnMeeting)
            OnMeeting();
    }
    void OnTriggerStay(Collider& other) override { Lines.push_back("stay " + other.Name()); }
    void OnTriggerExit(Collider& other) override { Lines.push_back("exit " + other.Name()); }
    void OnControllerContact(const Contact& contact) override { Lines.push_back("hit " + contact.collider.Name()); }
};
void Describe(TypeBuilder<Diary>& type) { type.Base<Component>(); }
const Described<Diary> diary;

using Lines = std::vector<std::string>;

struct PhysicsTest : testing::Test {
    // Layers are set up before any object exists, since Box and Runner look theirs up by name.
    PhysicsTest() { UseGameLayers(world); }

    BoxCollider& Box(const char* name, const char* layer, Vec3 position, Vec3 size, bool isTrigger = false) {
        SceneObject& object = world.CreateObject(name);
        object.SetLayer(LayerIndex(layer));
        object.GetTransform().SetPosition(position);
        auto& box = object.AddComponent<BoxCollider>();
        box.SetSize(size);
        box.SetIsTrigger(isTrigger);
        return box;
    }
    // Feet at the object's position: with height 10 and centre at 5 the capsule reaches from y 0
    // to 10. The skin width keeps its default.
    CapsuleMover& Runner() {
        auto& capsule =
            world.Spawn<CapsuleMover>("Runner", {{"height", 10.0f}, {"radius", 1.5f}, {"center", Vec3{0, 5, 0}}});
        capsule.Object().SetLayer(LayerIndex("Character"));
        return capsule;
    }
    // Empties the diary as it reads it. The object must carry a Diary, because the result of Find
    // is used unchecked.
    Lines Written(Component& of) { return std::exchange(of.Object().Find<Diary>()->Lines, {}); }

    TestWorld world;
};

TEST_F(PhysicsTest, VolumesNoticeWhoeverRunsThroughHoweverFast) {
    CapsuleMover& runner = Runner();
    BoxCollider& wide = Box("Wide", "CharacterTrigger", {0, 5, 10}, {20, 20, 10}, true);
    BoxCollider& thin = Box("Thin", "CharacterTrigger", {0, 5, 40}, {20, 20, 1}, true);
    wide.Object().AddComponent<Diary>();
    thin.Object().AddComponent<Diary>();

    // The runner stands at z 10, 12 and 72 after the moves. Wide covers 5 to 15, so it sees an
    // entry, a stay and an exit. Thin covers 39.5 to 40.5 and is crossed within the last move, so
    // both its messages come in one step.
    for (const float z : {10.0f, 2.0f, 60.0f}) {
        runner.Move({0, 0, z});
        world.Step(0.01f);
    }

    EXPECT_EQ(Written(wide), (Lines{"enter Runner", "stay Runner", "exit Runner"}));
    EXPECT_EQ(Written(thin), (Lines{"enter Runner", "exit Runner"}));

    runner.GetTransform().SetPosition({0, 0, 10});  // placed, not run: nothing on the way notices
    world.Step(0.01f);
    EXPECT_EQ(Written(wide), Lines{"enter Runner"});
    EXPECT_EQ(Written(thin), Lines{});

    // A change of layer ends a meeting like leaving does, although the runner hasn't moved.
    runner.Object().SetLayer(LayerIndex("CharacterNoCollision"));
    world.Step(0.01f);
    EXPECT_EQ(Written(wide), Lines{"exit Runner"});
}

// Whichever side has fewer colliders is the one that looks for the others.
TEST_F(PhysicsTest, VolumesNoticeAFastRunnerWhoCarriesOthersAlong) {
    CapsuleMover& runner = Runner();
    // Makes two colliders on the runner's layer against one trigger, so the search starts from the
    // trigger and must still find the runner's whole path, not just its end at z 80.
    Box("Bag", "Character", {0, 5, -500}, {1, 1, 1});
    BoxCollider& thin = Box("Thin", "CharacterTrigger", {0, 5, 40}, {20, 20, 1}, true);
    thin.Object().AddComponent<Diary>();

    runner.Move({0, 0, 80});
    world.Step(0.01f);

    EXPECT_EQ(Written(thin), (Lines{"enter Runner", "exit Runner"}));
}

TEST_F(PhysicsTest, VolumesOfOneLayerNoticeEachOtherOnce) {
    // The layer names itself as one it notices, so the pair could be found from either side; each
    // box must still be told just once.
    world.Data<LayerTable>("Layers", {{"layers", std::vector<Layer>{{"Spark", {}, {"Spark"}}}}});
    BoxCollider& one = Box("One", "Spark", {0, 5, 0}, {2, 2, 2}, true);
    BoxCollider& other = Box("Other", "Spark", {1, 5, 0}, {2, 2, 2}, true);
    one.Object().AddComponent<Diary>();
    other.Object().AddComponent<Diary>();

    world.Step(0.01f);

    EXPECT_EQ(Written(one), Lines{"enter Other"});
    EXPECT_EQ(Written(other), Lines{"enter One"});
}

TEST_F(PhysicsTest, WhoeverIsHiddenOrDestroyedLeavesWithoutAWord) {
    CapsuleMover& runner = Runner();
    runner.Object().AddComponent<Diary>();
    BoxCollider& first = Box("First", "CharacterTrigger", {0, 5, 0}, {20, 20, 10}, true);
    BoxCollider& second = Box("Second", "CharacterTrigger", {0, 5, 0}, {20, 20, 10}, true);
    // First is met first and destroys Second during that same step, so the runner hears nothing of
    // Second. The function runs again when First returns, long after Second was destroyed, hence a
    // Ref instead of a plain reference.
    first.Object().AddComponent<Diary>().OnMeeting = [other = Ref(second.Object())] { Destroy(other); };
    second.Object().AddComponent<Diary>();
    world.Step(0.01f);
    // Switching First off brings no exit, but it does forget the meeting: switched on again, First
    // is entered anew.
    first.SetEnabled(false);
    world.Step(0.01f);
    first.SetEnabled(true);
    world.Step(0.01f);

    EXPECT_EQ(Written(runner), (Lines{"enter First", "enter First"}));
}

TEST_F(PhysicsTest, CollidersCountWhereTheyAreNow) {
    BoxCollider& wall = Box("Wall", "Environment", {0, 0, 5000}, {20, 20, 10});
    CapsuleMover& runner = Runner();
    runner.Object().AddComponent<Diary>();
    runner.Move({0, 0, 20});
    EXPECT_EQ(Written(runner), Lines{});

    SceneObject& parent = world.CreateObject("Chunk");
    // Keeps the wall's place in the world, so it's still at z 5000 until the parent moves it to
    // 50. No step runs in between, so Move itself has to see the new place.
    wall.GetTransform().SetParent(&parent.GetTransform(), true);
    parent.GetTransform().SetPosition({0, 0, -4950});
    runner.Move({0, 0, 100});
    EXPECT_EQ(Written(runner), Lines{"hit Wall"});
    // The wall's near side is at 45; less the radius of 1.5 and a skin of 0.08 that leaves 43.42.
    EXPECT_NEAR(runner.GetTransform().Position().z, 43.42f, 0.01f);

    wall.SetEnabled(false);
    runner.Move({0, 0, 100});
    EXPECT_EQ(Written(runner), Lines{});
}

TEST_F(PhysicsTest, RaysFindTheNearestFirst) {
    Box("Ground", "Ground", {0, -1, 0}, {60, 2, 900});
    Box("Roof", "UpperFloor", {0, 27, 0}, {20, 2, 90});
    Box("Coin", "Pickup", {0, 40, 0}, {4, 4, 4}, true);
    Box("Around", "Environment", {0, 50, 0}, {10, 10, 10});  // starts inside: not hit

    struct Ray {
        Vec3 direction;
        float length;
        int mask;
        Triggers triggers;
        std::vector<std::string> hit;
    };
    // The direction has length 3, but distances are in world units: the roof's top is 22 below the
    // start, so a ray of 21 misses it. With room for two hits, Coin and Roof push out the farther
    // Ground, and ignoring triggers lets Ground back in.
    const Ray rays[] = {
        {{0, -3, 0}, 1000, -1, Triggers::Default, {"Coin", "Roof"}},
        {{0, -3, 0}, 1000, -1, Triggers::Ignore, {"Roof", "Ground"}},
        {{0, -3, 0}, Endless, LayerMask({"Ground"}), Triggers::Ignore, {"Ground"}},
        {{0, -3, 0}, 21, -1, Triggers::Ignore, {}},
        {{0, 1, 0}, Endless, -1, Triggers::Default, {}},
    };
    for (const Ray& ray : rays) {
        std::array<RayHit, 2> hits;
        const int count = RayCast({0, 50, 0}, ray.direction, ray.length, ray.mask, ray.triggers, hits);
        std::vector<std::string> names;
        for (int i = 0; i < count; ++i)
            names.push_back(hits[i].collider->Name());
        EXPECT_EQ(names, ray.hit);
    }
}

TEST_F(PhysicsTest, OverlapsKeepTheNearest) {
    for (const float z : {30.0f, 10.0f, 20.0f, 70.0f})
        Box(std::to_string(static_cast<int>(z)).c_str(), "Entity", {0, 0, z}, {2, 2, 2});
    SceneObject& turned = Box("Turned", "Entity", {0, 0, 0}, {2, 2, 40}).Object();
    // Unturned it would cover z -20 to 20 and get into the box query below.
    turned.GetTransform().SetEulerAngles({0, 90, 0});  // lies across now, out of reach

    std::array<Ref<Collider>, 2> found;
    ASSERT_EQ(OverlapBox({0, 0, 30}, {10, 10, 25}, -1, found), 2);
    // By order of creation this would read "3010"; measured from the centre at z 30, the box at 20
    // is nearer than the one at 10.
    EXPECT_EQ(found[0]->Name() + found[1]->Name(), "3020");
    // The centre of "70" is 10 away, but its near side is at 69, only 9 away, and that counts.
    ASSERT_EQ(OverlapSphere({0, 0, 60}, 9.5f, -1, found), 1);
    EXPECT_EQ(found[0]->Name(), "70");
}

}  // namespace
}  // namespace QARVO::Dunrail
