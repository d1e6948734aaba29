/*
 * Fades a playing source in and out and checks its volume on the way and at both ends.
 */
#include "Foundation/Audio/AudioFader.h"

#include "Tests/TestWorld.h"

#include "Engine/Audio/AudioSource.h"

namespace QARVO::Common {
namespace {

TEST(AudioFader, TurnsASoundUpAndDownAndStopsItWhenSilent) {
    Dunrail::TestWorld world;
    auto& source = world.Spawn<Engine::AudioSource>("Radio");
    auto& fader =
        world.Spawn<AudioFader>("Hand", {{"_source", Engine::Ref<Engine::AudioSource>(source)}, {"_maxValue", 0.8f}});
    // The time covers the way to _maxValue, so half of it gives 0.4. Afterwards the volume is
    // exactly 0.8.
    fader.FadeIn(1.0f);
    world.Run(0.5f);
    EXPECT_NEAR(source.Volume(), 0.4f, 0.03f);
    world.Run(0.6f);
    EXPECT_EQ(source.Volume(), 0.8f);
    fader.FadeOut(0.2f);
    world.Run(0.3f);
    EXPECT_EQ(source.Volume(), 0.0f);
    EXPECT_FALSE(source.IsPlaying());
}

}  // namespace
}  // namespace QARVO::Common
