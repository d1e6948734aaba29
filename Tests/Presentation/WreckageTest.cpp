/*
 * Clears the area around the runner twice and checks that the pieces of the trains fly clear of
 * the middle lane, vanish within half a second and are reused.
 */
#include "Engine/Rendering/MeshRenderer.h"
#include "Presentation/Effects/Wreckage.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Run/ReviveSystem.h"
#include "Tests/Game.h"

namespace QARVO::Dunrail {
namespace {

TEST(Wreckage, FliesOutOfTheWayAndIsGoneWithinHalfASecond) {
    Game game;
    DevTools::PlayOnly("TrainAisle");  // trains to the left and to the right
    game.StartRun();
    const Engine::Transform& wreckage = Engine::FindInScenes<Wreckage>()->GetTransform();
    // Counts the children that show an active renderer. Pieces that are switched off stay in the
    // hierarchy but don't count, so this can be 0 while ChildCount() isn't.
    const auto flying = [&] {
        int count = 0;
        for (int i = 0; i < wreckage.ChildCount(); ++i)
            if (const auto look = wreckage.Child(i).Object().Find<Engine::MeshRenderer>(Engine::Scope::ActiveTree)) {
                ++count;
                const Engine::Bounds box = look->GetBounds();
                EXPECT_TRUE(box.min.x > 8.0f || box.max.x < -8.0f || box.min.y > 12.0f) << "in the middle lane";
            }
        return count;
    };
    int made = 0;
    for (int crash = 0; crash < 2; ++crash) {
        game.Run(1.0f);
        EXPECT_EQ(flying(), 0);
        game.FindData<ReviveSystem>()->ClearArea(game.Runner().Motor()->WorldPlacerPosition());
        game.Run(0.1f);
        EXPECT_GE(flying(), 2);
        game.Run(0.2f);
        EXPECT_GE(flying(), 2);
        game.Run(0.2f);
        EXPECT_EQ(flying(), 0);
        // Only the first crash sets the mark. The second may add at most four children to it, for
        // it needn't break into exactly as many pieces.
        made = crash == 0 ? wreckage.ChildCount() : made;
    }
    EXPECT_LE(wreckage.ChildCount(), made + 4) << "the pieces are used again";
}

}  // namespace
}  // namespace QARVO::Dunrail
