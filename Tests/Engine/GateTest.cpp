/*
 * Steps a gate through a test world and checks when it opens, how often it says so, and which
 * error it gives when its references are not set.
 */
#include "Tests/Engine/Gate.h"

#include "Tests/TestWorld.h"

namespace QARVO::Dunrail {
namespace {

TEST(Gate, OpensOnceForEachRunnerThatComesNear) {
    TestWorld world;
    Engine::Transform& runner = world.CreateObject("Runner").GetTransform();
    runner.SetPosition({0.0f, 0.0f, -150.0f});
    const Gate& gate = world.Spawn<Gate>(
        "Gate", {{"_reach", 100.0f}, {"_opened", world.Channel("GateOpened")}, {"_runner", Engine::Ref(runner)}});

    world.Run(0.5f);
    EXPECT_FALSE(gate.IsOpen());
    // The distance falls from 150 to 50, below the reach of 100.
    runner.SetPosition({0.0f, 0.0f, -50.0f});
    world.Run(0.5f);

    EXPECT_TRUE(gate.IsOpen());
    // Later updates find the gate open already and add nothing.
    EXPECT_EQ(world.Raised("GateOpened"), 1);
}

TEST(Gate, SaysWhatIsMissing) {
    TestWorld world;
    world.Spawn<Gate>("Gate");
    world.Step(0.01f);
    world.errors.Expect(
        "QARVO.Dunrail.Gate::OnUpdate of \"Gate\" (not set: _opened _runner _next): missing reference to "
        "Engine.Transform");
}

}  // namespace
}  // namespace QARVO::Dunrail
