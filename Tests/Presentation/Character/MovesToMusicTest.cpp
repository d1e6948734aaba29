/*
 * Checks that the idle animation finds its way back to the beat after the music has jumped.
 */
#include "Engine/Animation/Animator.h"
#include "Engine/Audio/AudioSource.h"
#include "Engine/SceneObject.h"
#include "Presentation/Audio/RunDrums.h"
#include "Tests/Game.h"

namespace QARVO::Dunrail {
namespace {

TEST(MovesToMusic, BringsTheWaitingRunnerOnTheBeatWhereverTheMusicIs) {
    Game game;
    game.OpenMenu();
    const auto drums = Engine::FindInScenes<RunDrums>();
    const auto animator = game.Runner().Object().Find<Engine::Animator>(Engine::Scope::WholeTree);
    const auto beside = [&] {
        // One pass of the animation lasts one bar, so only the distance to the nearest whole
        // number counts: 3.4 bars late gives 0.4, and 2.98 gives 0.02.
        const double late = drums->BarsPlayed() - animator->State(0).normalizedTime;
        return std::abs(late - std::round(late));  // bars
    };
    ASSERT_TRUE(animator->State(0).IsName("IdlePaint"));

    const auto music = drums->GetTransform().Child(0).Object().Find<Engine::AudioSource>();
    music->SetPosition(music->Position() + 0.4f * drums->SecondsPerBar());
    EXPECT_GT(beside(), 0.3f);
    // The gap may close gradually, within 720 frames.
    for (int frame = 0; frame < 60 * 12; ++frame)
        game.Frame();
    EXPECT_LT(beside(), 0.02f);
}

}  // namespace
}  // namespace QARVO::Dunrail
