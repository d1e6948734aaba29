/*
 * Checks what a World does with scenes, component hooks, time, transforms and tasks, and also the
 * curves and random numbers beside it. Diary components write their hooks into one static list,
 * which the fixture empties before a test, so the order of entries shows the order of calls. Tasks
 * go on while the world is stepped, so these tests run a bounded loop of frames and then look at
 * what the task left behind.
 */
#include "Engine/Application.h"
#include "Engine/Curve.h"
#include "Engine/PerWorld.h"
#include "Engine/Random.h"
#include "Engine/Task.h"
#include "Tests/ErrorLog.h"

#include <gtest/gtest.h>

#include <thread>

namespace Engine {
namespace {

/// Writes down what happens to it.
class Diary : public Component {
public:
    static inline std::vector<std::string> pages;

protected:
    void Write(const char* what) { pages.push_back(Name() + "." + what); }
    void OnCreated() override { Write("created"); }
    void OnEnabled() override { Write("enabled"); }
    void OnReady() override { Write("ready"); }
    void OnAppFocus(bool hasFocus) override { Write(hasFocus ? "focus" : "no focus"); }
};
void Describe(TypeBuilder<Diary>& type) { type.Base<Component>(); }
const Described<Diary> diary;

struct WorldTest : testing::Test {
    WorldTest() { Diary::pages.clear(); }
    // Declared before the world and so destroyed after it: exceptions logged while the world ends
    // still fail the test.
    ErrorLog errors;
    World world;
};

TEST_F(WorldTest, AllOfASceneExistBeforeTheFirstHook) {
    // Hooks wait until the whole scene is built. Created and enabled then come in pairs, object by
    // object, and ready follows once all are enabled.
    Scene& scene = world.LoadScene("Main", [&] {
        SceneObject& first = CreateObject("first");
        first.AddComponent<Diary>();
        world.CreateObject("second", &first.GetTransform()).AddComponent<Diary>();
        EXPECT_TRUE(Diary::pages.empty());
    });
    world.Step(0.01f);
    EXPECT_EQ(Diary::pages, (std::vector<std::string>{"first.created", "first.enabled", "second.created",
                                                      "second.enabled", "first.ready", "second.ready"}));
    EXPECT_TRUE(FindInScenes<Diary>());
    world.Focus(false);
    EXPECT_EQ(Diary::pages.back(), "second.no focus");
    world.UnloadScene(scene);
    EXPECT_FALSE(FindInScenes<Diary>());
}

TEST_F(WorldTest, ItsClockMovesWithEachFrameAlsoAfterAWeek) {
    // 1e7 * 0.06 is 600,000 seconds, almost a week. A float there moves in steps of 1/16, so a
    // frame of 1/144 would vanish; the clock has to be a double.
    Time::SetScale(1e7f);
    world.Step(0.06f);
    Time::SetScale(1.0f);
    const double before = Time::Now();
    world.Step(1.0f / 144.0f);
    EXPECT_GT(before, 590'000.0);
    EXPECT_NEAR(Time::Since(before), 1.0f / 144.0f, 1e-6f);
}

TEST_F(WorldTest, LookUpsKnowTheirScope) {
    SceneObject& top = CreateObject("top");
    SceneObject& middle = world.CreateObject("middle", &top.GetTransform());
    SceneObject& bottom = world.CreateObject("bottom", &middle.GetTransform());
    top.AddComponent<Diary>();
    bottom.AddComponent<Diary>();
    middle.SetActive(false);
    EXPECT_EQ(top.FindAll<Diary>(Scope::ActiveTree).size(), 1u);
    EXPECT_EQ(top.FindAll<Diary>(Scope::WholeTree).size(), 2u);
    // The search starts above the object, so bottom's own Diary isn't the answer, and the inactive
    // middle doesn't stop it.
    EXPECT_EQ(bottom.Find<Diary>(Scope::Parents)->Name(), "top");
    EXPECT_FALSE(middle.Find<Diary>());
    // The destroyed object is gone from searches at once, without a frame between.
    Destroy(bottom);
    EXPECT_EQ(top.FindAll<Diary>(Scope::WholeTree).size(), 1u);
}

TEST_F(WorldTest, PlacesFollowTheirParents) {
    Transform& parent = CreateObject("parent").GetTransform();
    Transform& child = world.CreateObject("child", &parent).GetTransform();
    child.SetLocalPosition({1, 0, 0});
    EXPECT_TRUE(AreEqual(child.Position(), {1, 0, 0}));
    // The child's (1, 0, 0) is doubled to (2, 0, 0), turned to (0, 0, -2) and then moved to (10,
    // 0, -2).
    parent.SetEulerAngles({0, 90, 0});
    parent.SetPosition({10, 0, 0});
    parent.SetLocalScale({2, 2, 2});
    EXPECT_LT(Distance(child.Position(), {10, 0, -2}), 1e-4f);
    EXPECT_LT(Distance(child.ToLocal(child.ToWorld({3, 4, 5})), {3, 4, 5}), 1e-4f);

    // With true the place in the world stays, so the parent's scale goes into the child. With
    // false the local numbers stay and the child moves.
    child.SetParent(nullptr, true);
    EXPECT_LT(Distance(child.Position(), {10, 0, -2}), 1e-4f);
    EXPECT_LT(Distance(child.LocalScale(), {2, 2, 2}), 1e-4f);
    child.SetParent(&parent, false);
    EXPECT_LT(Distance(child.LocalPosition(), {10, 0, -2}), 1e-4f);
    child.SetPosition({1, 2, 3});
    EXPECT_LT(Distance(child.Position(), {1, 2, 3}), 1e-4f);
    EXPECT_THROW(parent.SetParent(&child, true), std::invalid_argument);
}

TEST_F(WorldTest, WhatIsScaledToNothingComesBackWhole) {
    Transform& parent = CreateObject("parent").GetTransform();
    Transform& child = world.CreateObject("child", &parent).GetTransform();
    parent.SetLocalScale({});
    // No local place under a scale of zero can give this position. It must become zero, since a
    // division would leave infinities that outlast the scale.
    child.SetPosition({1, 2, 3});
    parent.SetLocalScale(One);
    EXPECT_EQ(child.Position(), Vec3());
}

TEST_F(WorldTest, WorkersHandTheirResultsToTheMainThread) {
    int result = 0;
    bool onMain = false;
    // A coroutine keeps its parameters but not its lambda's captures, so the pointers are passed
    // as arguments.
    const auto work = [](int* into, bool* isMain) -> Task<void> {
        const int made = co_await RunOnPool([] { return Application::IsMainThread() ? 0 : 42; });
        *into = made;
        *isMain = Application::IsMainThread();
    };
    const Task<void> task = work(&result, &onMain);
    // Sleeping gives the worker real time, and stepping lets the task come back to the main
    // thread. The limit turns a hang into a failed expectation.
    for (int i = 0; i < 1000 && !task.IsDone(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        world.Step(0.01f);
    }
    EXPECT_EQ(result, 42);
    EXPECT_TRUE(onMain);
}

TEST_F(WorldTest, AWorkerThatWaitsForAFrameGoesOnOnTheMainThread) {
    bool onMain = false;
    const auto work = [](bool* isMain) -> Task<void> {
        co_await ToWorker{};
        co_await Delay(1.0);
        *isMain = Application::IsMainThread();
    };
    const Task<void> task = work(&onMain);
    for (int i = 0; i < 1000 && !task.IsDone(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        world.Step(0.01f);
    }
    EXPECT_TRUE(onMain);
}

TEST_F(WorldTest, AGroupOfTasksFailsWithItsFirstFailure) {
    const auto fail = [](int frames, const char* what) -> Task<void> {
        for (int i = 0; i < frames; ++i)
            co_await NextFrame();
        throw std::runtime_error(what);
    };
    // The first failure is the first in the list, not in time: quick fails three frames earlier,
    // yet slow is reported.
    std::vector<Task<void>> tasks{fail(3, "slow"), fail(0, "quick")};
    Task<void> all = WhenAll(std::move(tasks));
    for (int i = 0; i < 10; ++i)
        world.Step(0.01f);
    ASSERT_TRUE(all.IsDone());
    try {
        all.Result();
        FAIL();
    } catch (const std::runtime_error& failure) {
        EXPECT_STREQ(failure.what(), "slow");
    }
}

TEST_F(WorldTest, AFailureThatNobodyAwaitsIsLogged) {
    Detach([]() -> Task<void> {
        co_await NextFrame();
        throw std::runtime_error("lost");
    }());
    for (int i = 0; i < 4; ++i)
        world.Step(0.01f);
    // Take also clears the noted exceptions, which would otherwise fail the test when the log
    // ends.
    EXPECT_EQ(errors.Take(), std::vector<std::string>{"a task that nobody waits for: lost"});
}

TEST(WorldEnd, DropsWhatStillWaits) {  // the sanitizers would tell of a leak
    World world;
    // Two nested coroutines wait for a billion seconds, so only the end of the world can free
    // their frames. The routine below does the same on a component.
    Detach([]() -> Task<void> { co_await [](int) -> Task<void> { co_await Delay(1e9); }(1); }());
    Component& host = CreateObject("host").AddComponent<Diary>();
    Start(host, []() -> Routine { co_await [](int) -> Task<void> { co_await Delay(1e9); }(1); }());
    world.Step(0.01f);
}

TEST(Curve, GoesThroughItsKeysAndWraps) {
    const Curve line = Curve::Line(0, 0, 2, 4);
    EXPECT_FLOAT_EQ(line.Evaluate(0.5f), 1.0f);
    EXPECT_FLOAT_EQ(line.Evaluate(-1.0f), 0.0f);
    EXPECT_FLOAT_EQ(line.Evaluate(9.0f), 4.0f);
    EXPECT_FLOAT_EQ(Curve().Evaluate(1.0f), 0.0f);
    // Value equals time between the keys. Before them -0.25 loops to 0.75; after them 1.25 runs
    // back to 0.75.
    const Curve saw({{0, 0, 1, 1}, {1, 1, 1, 1}}, WrapMode::Loop, WrapMode::PingPong);
    EXPECT_NEAR(saw.Evaluate(-0.25f), 0.75f, 1e-5f);
    EXPECT_NEAR(saw.Evaluate(1.25f), 0.75f, 1e-5f);
    // Flat tangents give 3t² - 2t³, at 0.25 that is 0.1875 - 0.03125.
    const Curve bump({{0, 0, 0, 0}, {1, 1, 0, 0}});
    EXPECT_NEAR(bump.Evaluate(0.25f), 0.15625f, 1e-5f);
}

TEST(Random, StaysInsideTheWidestRange) {
    Random::Seed(1);
    for (int i = 0; i < 100000; ++i) {
        // The width of this range, 2^32 - 1, doesn't fit into an int. The upper bound is
        // exclusive, except that an empty range gives its bound.
        const int drawn = Random::Range(std::numeric_limits<int>::min(), std::numeric_limits<int>::max());
        ASSERT_LT(drawn, std::numeric_limits<int>::max());
        ASSERT_LT(Random::Range(3, 5), 5);
    }
    EXPECT_EQ(Random::Range(7, 7), 7);
}

}  // namespace
}  // namespace Engine
