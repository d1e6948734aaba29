/*
 * Checks that a board is squashed when flattened, tilts while it is moved sideways, and returns to
 * its own shape and level within a second.
 */
#include "Presentation/Board/BoardSway.h"

#include "Engine/SceneObject.h"
#include "Tests/TestWorld.h"

namespace QARVO::Dunrail {
namespace {

TEST(BoardSway, GivesWayAndComesToRest) {
    TestWorld world;
    BoardSway& sway = world.Spawn<BoardSway>("Board");
    Engine::Transform& board = sway.GetTransform();

    sway.Flatten();
    world.Run(0.05f);
    EXPECT_LT(board.LocalScale().y, 0.85f);
    EXPECT_GT(board.LocalScale().x, 1.05f);

    for (int frame = 0; frame < 6; ++frame) {  // to the left
        board.SetPosition(board.Position() - Engine::Right * 1.7f);
        world.Step(1.0f / 60.0f);
    }
    // The height of the turned right axis is the sine of the tilt: 0 is level, 0.2 about 12
    // degrees with the right edge up, and 1 would be standing on edge.
    EXPECT_LT((board.LocalRotation() * Engine::Right).y, 1.0f);
    EXPECT_GT((board.LocalRotation() * Engine::Right).y, 0.2f) << "its left edge is down";

    world.Run(1.0f);
    EXPECT_NEAR(Distance(board.LocalScale(), Engine::One), 0.0f, 0.01f);
    EXPECT_NEAR((board.LocalRotation() * Engine::Right).y, 0.0f, 0.01f);
}

}  // namespace
}  // namespace QARVO::Dunrail
