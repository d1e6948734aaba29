/*
 * Checks audio sources by how long they play and, through a Mixer that the tests call themselves,
 * by the samples that come out. A test attaches its mixer with PlayOn, steps the world so that
 * sources and positions take effect, and then calls Mix, which moves the sound on. The game's time
 * and the mixed time are therefore separate, and the tests choose how they relate. Mixed samples
 * alternate between the two ears, side 0 and side 1.
 */
#include "Engine/Audio/Audio.h"
#include "Engine/Audio/AudioClip.h"
#include "Engine/Audio/AudioSource.h"
#include "Engine/SceneObject.h"
#include "Tests/TestWorld.h"

namespace Engine {
namespace {

// Makes a sine in the current world, so there must be one. It turns by 0.05 a sample, which is one
// wave in about 126 samples whatever the length; height is its peak as a part of full scale.
AudioClip& Tone(float seconds, float height = 0.5f) {
    AudioClip::Samples samples(static_cast<std::size_t>(seconds * AudioClip::Rate));
    for (std::size_t i = 0; i < samples.size(); ++i)
        samples[i] = static_cast<std::int16_t>(32767.0f * height * std::sin(static_cast<float>(i) * 0.05f));
    auto& clip = World::Current().CreateData<AudioClip>("Tone");
    clip.SetSamples(std::move(samples));
    return clip;
}

TEST(AudioSource, EndsByRealTimeAndPitchThoughNobodyHears) {
    QARVO::Dunrail::TestWorld world;
    // The game stands still, so only real time can bring the sound to its end.
    Time::SetScale(0.0f);
    auto& source = CreateObject("Source").AddComponent<AudioSource>();
    source.SetMuted(true);
    source.SetClip(Tone(1.0f));
    // At double pitch the clip of one second is over after half a second.
    source.SetPitch(2.0f);

    source.Play();
    world.Step(0.45f);
    EXPECT_TRUE(source.IsPlaying());
    // Without a fresh start the sound would have ended by the next check, as 0.45 s twice is more
    // than 0.5 s.
    source.Play();  // from the beginning
    world.Step(0.45f);
    EXPECT_TRUE(source.IsPlaying());
    world.Step(0.1f);
    EXPECT_FALSE(source.IsPlaying());

    source.SetLooping(true);
    source.Play();
    world.Step(0.75f);
    EXPECT_TRUE(source.IsPlaying());
    // 0.75 s at double pitch are 1.5 s of sound, half a second into the second loop.
    EXPECT_NEAR(source.Position(), 0.5f, 1e-4f);
    // Setting the clip it has already does not disturb the sound; another clip, though it sounds
    // the same, stops it.
    source.SetClip(source.Clip());
    EXPECT_TRUE(source.IsPlaying());
    source.SetClip(Tone(1.0f));
    EXPECT_FALSE(source.IsPlaying());
}

// Measures one ear and takes only the second of two mixes. Each call moves the sound on by 2 *
// 4410 samples an ear, a fifth of a second, which the fading test counts on.
float Peak(Mixer& mixer, std::size_t side) {
    std::vector<float> heard(8820);
    mixer.Mix(heard);
    mixer.Mix(heard);  // once the volume has settled
    float peak = 0.0f;
    for (std::size_t i = side; i < heard.size(); i += 2)
        peak = std::max(peak, std::abs(heard[i]));
    return peak;
}

TEST(Mixer, PlacesSoundsAndNeverClips) {
    QARVO::Dunrail::TestWorld world;
    const auto mixer = std::make_shared<Mixer>();
    world.Part<Audio>().PlayOn(mixer);
    CreateObject("Ears").AddComponent<AudioListener>();
    auto& source = CreateObject("Train").AddComponent<AudioSource>();
    source.SetClip(Tone(5.0f));
    source.SetSpatialBlend(1.0f);
    source.SetRolloff(AudioRolloff::Linear);
    source.SetMinDistance(20.0f);
    source.SetMaxDistance(50.0f);
    source.Play();

    // At the minimum distance nothing is lost to distance yet: the ear on that side hears the
    // whole 0.5, and the far one 0.35 of it, which is 0.175.
    source.GetTransform().SetPosition({20, 0, 0});
    world.Step(0.01f);
    EXPECT_NEAR(Peak(*mixer, 1), 0.5f, 0.01f);
    EXPECT_NEAR(Peak(*mixer, 0), 0.175f, 0.01f);

    // At the maximum distance the linear rolloff has come down to nothing.
    source.GetTransform().SetPosition({0, 0, 50});
    world.Step(0.01f);
    EXPECT_LT(Peak(*mixer, 0), 0.01f);

    // Twenty tones of height 0.5 that start together would add up to 10, far beyond full scale, if
    // the mixer did not hold them down.
    for (int i = 0; i < 20; ++i) {
        auto& loud = CreateObject("Loud").AddComponent<AudioSource>();
        loud.SetClip(source.Clip());
        loud.Play();
    }
    world.Step(0.01f);
    EXPECT_LE(Peak(*mixer, 0), 0.96f);
}

TEST(Audio, WhatComesNearerSoundsHigher) {
    QARVO::Dunrail::TestWorld world;
    const auto mixer = std::make_shared<Mixer>();
    world.Part<Audio>().PlayOn(mixer);
    world.Spawn<AudioListener>("Ears", {{"speedOfSound", 1000.0f}});
    auto& train = world.Spawn<AudioSource>("Train", {{"spatialBlend", 1.0f}, {"loop", true}});
    train.SetClip(Tone(5.0f));
    train.Play();
    const auto waves = [&](float speed) {  // in half a second
        std::vector<float> heard(882);
        float last = 0.0f;
        int count = 0;
        for (int frame = 0; frame < 50; ++frame) {
            // Each frame moves, steps and mixes the same 0.01 s, 441 samples an ear, so that both
            // clocks keep level.
            train.GetTransform().SetPosition(train.GetTransform().Position() + Vec3{0, 0, speed * 0.01f});
            world.Step(0.01f);
            mixer->Mix(heard);
            for (std::size_t i = 0; i < heard.size(); i += 2)
                count += std::exchange(last, heard[i]) < 0.0f && heard[i] >= 0.0f;
        }
        return static_cast<float>(count);
    };

    train.GetTransform().SetPosition({0, 0, 100});
    const float still = waves(0.0f);
    // Pitch changes by speed over speed of sound, 150 / 1000 = 0.15. Dividing 1000 by 850 instead
    // would give 1.18 and miss the tolerance. The train comes from 100 to 25 here and goes back to
    // 100 in the next line, so it stays on the same side of the ears.
    EXPECT_NEAR(waves(-150.0f) / still, 1.15f, 0.02f);
    EXPECT_NEAR(waves(150.0f) / still, 0.85f, 0.02f);
}

TEST(Mixer, GivesEachEarItsShareOfAWideSoundAndLosesNone) {
    QARVO::Dunrail::TestWorld world;
    const auto mixer = std::make_shared<Mixer>();
    world.Part<Audio>().PlayOn(mixer);
    // Leaves the mixer silent when it returns, so that the next call hears its own sound alone and
    // from the same beginning; only then can the two be compared sample by sample.
    const auto hear = [&](float width) {
        auto& music = world.Spawn<AudioSource>("Music", {{"loop", true}, {"width", width}});
        music.SetClip(Tone(1.0f, 0.3f));
        music.Play();
        world.Step(0.01f);
        std::vector<float> heard(8820);
        mixer->Mix(heard);
        music.Stop();
        world.Step(0.01f);
        std::vector<float> rest(88200);
        mixer->Mix(rest);  // until it has died away
        return heard;
    };
    const auto narrow = hear(0.0f), wide = hear(0.5f);
    float apart = 0.0f, lost = 0.0f;
    // Skips the first 1000 samples of each ear, in which the volume still settles.
    for (std::size_t i = 2000; i < wide.size(); i += 2) {
        apart = std::max(apart, std::abs(wide[i] - wide[i + 1]));
        // What one ear gains the other must give up: both ears together have to make the same sum
        // as the narrow sound.
        lost = std::max(lost, std::abs(wide[i] + wide[i + 1] - narrow[i] - narrow[i + 1]));
    }
    EXPECT_GT(apart, 0.1f);
    EXPECT_LT(lost, 0.001f);
}

/// The device's clock is not the game's, and drums must not come beside the beat.
TEST(Mixer, BeginsInTimeWithWhatIsHeardAlready) {
    QARVO::Dunrail::TestWorld world;
    const auto mixer = std::make_shared<Mixer>();
    world.Part<Audio>().PlayOn(mixer);
    auto& music = world.Spawn<AudioSource>("Music", {{"loop", true}});
    auto& drums = world.Spawn<AudioSource>("Drums", {{"loop", true}, {"inTimeWith", Ref(music)}});
    AudioClip::Samples bar(44100, 0);
    std::fill_n(bar.begin(), 4410, std::int16_t{8000});  // a beat of a tenth of a second
    for (AudioSource* source : {&music, &drums}) {
        auto& clip = world.CreateData<AudioClip>("Bar");
        clip.SetSamples(bar);
        source->SetClip(clip);
    }
    music.Play();
    world.Step(0.01f);
    // The music is mixed for one bar and 30000 samples more, while the game has seen only 0.01 s
    // of it.
    std::vector<float> heard(2 * 44100 + 2 * 30000);
    mixer->Mix(heard);  // more than the game has seen pass
    drums.Play();
    world.Step(0.01f);
    heard.resize(2 * 44100);
    mixer->Mix(heard);
    // Beats that fall together make 4410 loud samples an ear. Drums that began at their own start
    // would beat 30000 samples beside the music and double the count.
    EXPECT_EQ(std::ranges::count_if(heard, [](float sample) { return sample > 0.1f; }), 2 * 4410);
}

TEST(Mixer, LetsWhatFadesDieAwayWhileItsNextStartIsHeardAtOnce) {
    QARVO::Dunrail::TestWorld world;
    const auto mixer = std::make_shared<Mixer>();
    world.Part<Audio>().PlayOn(mixer);
    auto& music = world.Spawn<AudioSource>("Music", {{"fade", 0.3f}, {"loop", true}});
    music.SetClip(Tone(5.0f));
    music.Play();
    world.Step(0.01f);
    EXPECT_NEAR(Peak(*mixer, 0), 0.5f, 0.01f);

    music.SetClip(Tone(5.0f, 0.2f));
    music.Play();
    world.Step(0.01f);
    // A thousand samples an ear are over long before the fade of 0.3 s, so the old tone of 0.5 and
    // the new one of 0.2 sound together. Neither alone could pass 0.6.
    std::vector<float> first(2000);
    mixer->Mix(first);
    EXPECT_GT(*std::ranges::max_element(first), 0.6f);  // both
    // Each call mixes a fifth of a second, five seconds in all, and the old tone is long gone.
    for (int i = 0; i < 25; ++i)
        Peak(*mixer, 0);
    EXPECT_NEAR(Peak(*mixer, 0), 0.2f, 0.01f);
}

}  // namespace
}  // namespace Engine
