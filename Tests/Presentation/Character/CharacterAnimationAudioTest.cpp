/*
 * Steps a figure through running, jumping, riding, sneakers and muting, and checks which clips its
 * audio sources are playing.
 */
#include "Presentation/Character/CharacterAnimationAudio.h"

#include "Tests/Presentation/TestFigure.h"

namespace QARVO::Dunrail {
namespace {

TEST(CharacterAnimationAudio, StepsAreHeardOnFootAndJumpsAnywhere) {
    TestFigure figure;
    const auto audio = figure.Animator->Object().Find<CharacterAnimationAudio>();
    const auto isPlaying = [&](const char* sound) {
        const auto info = figure.FindData<AudioClipInfo>(sound);
        return std::any_of(audio->AudioSources().begin(), audio->AudioSources().end(),
                           [&](const auto& source) { return source->IsPlaying() && source->Clip() == info->Clip(); });
    };
    // Looks after every frame, since a short sound could begin and end between two looks further
    // apart, and stops at the first frame in which it is heard.
    const auto hears = [&](const char* sound) {  // within a second
        for (int i = 0; i < 60; ++i)
            if (figure.Run(1.0f / 60.0f), isPlaying(sound))
                return true;
        return false;
    };
    figure.Animator->Play("Run");
    EXPECT_TRUE(hears("Footstep"));
    figure.Motor->Jump();
    EXPECT_TRUE(hears("JumpWhoosh"));
    for (const char* const jump : {"JumpStar", "JumpSpin", "DoubleJump"}) {
        // The last whoosh has to run out first, or it would be taken for that of the next jump.
        figure.Run(1.0f);
        EXPECT_FALSE(isPlaying("JumpWhoosh"));
        figure.Animator->Play(jump);
        EXPECT_TRUE(hears("JumpWhoosh")) << jump;
    }

    figure.Raise("HoverboardOn");
    // Leaves time for steps already begun to end, so that only new ones could be heard.
    figure.Run(0.5f);
    EXPECT_FALSE(hears("Footstep"));
    figure.Raise("SneakersOn");
    figure.Raise("HoverboardOff");
    figure.Run(0.5f);
    figure.Motor->Jump();
    EXPECT_TRUE(hears("SuperJump"));

    figure.FindData<Common::BoolVariable>("SoundMuted")->SetValue(true);
    // Whatever began before the muting may still run out here.
    figure.Run(1.0f);
    EXPECT_FALSE(hears("Footstep"));
}

}  // namespace
}  // namespace QARVO::Dunrail
