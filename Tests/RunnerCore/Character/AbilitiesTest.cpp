/*
 * Checks how the abilities registered on a runner combine into the values his motor reads. An
 * ability has to be added and also have a user before it has an effect.
 */
#include "RunnerCore/Character/Abilities/Abilities.h"

#include "Tests/RunnerCore/TestTrack.h"

namespace QARVO::Dunrail {
namespace {

using namespace RunnerCore::Character;

TEST(Abilities, CountWhileSomebodyUsesThem) {
    TestTrack track;
    CharacterMotorAbilities& abilities = *track.Runner->Abilities();
    auto& sneakers = track.Data<JumpAbility>("Sneakers");
    auto& board = track.Data<JumpAbility>("Board");
    sneakers.JumpHeight() = {{true, 32.0f}};
    sneakers.JumpLimit() = {{true, 2}};
    board.JumpHeightMultiplier() = {{true, 1.5f}};
    board.JumpLimit() = {{true, 3}};
    abilities.AddAbility(sneakers, true);
    abilities.AddAbility(board, true);
    EXPECT_EQ(abilities.JumpHeight(), 13.0f);

    // The same user twice counts once: the single UnregisterUser below ends it.
    sneakers.RegisterUser(*track.Runner);
    sneakers.RegisterUser(*track.Runner);
    EXPECT_EQ(abilities.JumpHeight(), 32.0f);
    board.RegisterUser(*track.Runner);
    // The multiplier applies to the height in force, 32 * 1.5, while of the limits 2 and 3 the
    // larger one holds.
    EXPECT_EQ(abilities.JumpHeight(), 48.0f);
    EXPECT_EQ(abilities.JumpLimit(), 3);
    sneakers.UnregisterUser(*track.Runner);
    // Without the sneakers the board multiplies the default: 13 * 1.5.
    EXPECT_EQ(abilities.JumpHeight(), 19.5f);
    board.UnregisterUser(*track.Runner);
    EXPECT_EQ(abilities.JumpLimit(), 1);
}

TEST(Abilities, SpareFromCornersOnlyWhenAllAgree) {
    TestTrack track;
    CharacterMotorAbilities& abilities = *track.Runner->Abilities();
    auto& yes = track.Data<CollisionAbility>("Yes");
    auto& no = track.Data<CollisionAbility>("No");
    yes.NoCornerCollision() = {{true, true}};
    no.NoCornerCollision() = {{true, false}};
    for (CollisionAbility* ability : {&yes, &no}) {
        abilities.AddAbility(*ability, true);
        ability->RegisterUser(*track.Runner);
        // With "Yes" alone the answer is true; as soon as "No" has a user too, it turns false.
        EXPECT_EQ(abilities.NoCornerCollision(), ability == &yes);
    }
}

}  // namespace
}  // namespace QARVO::Dunrail
