/*
 * Checks the game's sounds by raising the events that gameplay raises and reading back the audio
 * sources: which of them play, how loud, at what pitch and position. The fixture builds a
 * GameAudio from clips of a chosen length and hands it flags that a test can change afterwards;
 * other tests start the whole game or a world with a runner. Time moves on when a test steps its
 * world or game, so sounds raised between two steps overlap completely. Where loudness itself
 * matters, a mixer is attached before the sound is played and its output is read as interleaved
 * stereo samples.
 */
#include "Presentation/Audio/GameAudio.h"

#include "Engine/Audio/Audio.h"
#include "Engine/Audio/AudioClip.h"
#include "Engine/SceneObject.h"
#include "Foundation/Variables/Variables.h"
#include "Presentation/Audio/RunDrums.h"
#include "Presentation/Audio/TrainAudioSystem.h"
#include "Presentation/Camera/CameraController.h"
#include "Presentation/Theme/ThemeConfig.h"
#include "Presentation/Theme/ThemeSystem.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "Tests/Game.h"
#include "Tests/RunnerCore/MortalRunner.h"

namespace QARVO::Dunrail {
namespace {

class GameAudioTest : public testing::Test {
protected:
    Engine::Ref<Engine::AudioClip> Clip(std::string name, float seconds) {
        auto& clip = world.CreateData<Engine::AudioClip>(std::move(name));
        // The samples are all zero, so the clip is silent; its length is what counts, as it
        // decides when a source stops playing.
        clip.SetSamples(Engine::AudioClip::Samples(static_cast<std::size_t>(seconds * Engine::AudioClip::Rate)));
        return clip;
    }
    Engine::Ref<AudioClipInfo> Sound(std::string name, float seconds) {
        // Equal pitch limits leave no room for chance: a sound of one second lasts one second,
        // which the timings in the tests rely on.
        return world.Data<AudioClipInfo>(name,
                                         {{"_clip", Clip(name, seconds)}, {"_minPitch", 1.0f}, {"_maxPitch", 1.0f}});
    }
    GameAudio& Spawn() {
        // The flags go in as references to the fixture's own variables, so a test can change one
        // after spawning and GameAudio sees it. Sounds that are not listed here, such as the
        // unlock bell, are filled in by the tests that need them.
        return world.Spawn<GameAudio>("GameAudio", {{"_isSoundEffectsMuted", Engine::Ref(effectsMuted)},
                                                    {"_isMusicMuted", Engine::Ref(musicMuted)},
                                                    {"_runPaused", Engine::Ref(paused)},
                                                    {"_isAlive", Engine::Ref(alive)},
                                                    {"_themeSystem", Engine::Ref(themes)},
                                                    {"_musicAudioSource", Engine::Ref(music)},
                                                    {"_guiTap", Sound("Tap", 1.0f)},
                                                    {"_coinCountup", Sound("Count", 0.05f)},
                                                    {"_playerStartedRunEvent", world.Channel("Started")},
                                                    {"_gameEndedRunEvent", world.Channel("Ended")}});
    }

    // Has to stay the first member: the ones below are made in this world by their initializers,
    // which run in the order of declaration.
    TestWorld world;
    Common::BoolVariable& effectsMuted = world.Data<Common::BoolVariable>("EffectsMuted");
    Common::BoolVariable& musicMuted = world.Data<Common::BoolVariable>("MusicMuted");
    Common::BoolVariable& paused = world.Data<Common::BoolVariable>("Paused");
    Common::BoolVariable& alive = world.Data<Common::BoolVariable>("Alive", {{"_value", true}});
    ThemeSystem& themes = world.Data<ThemeSystem>("Themes");
    Engine::AudioSource& music = world.Spawn<Engine::AudioSource>("Music", {{"loop", true}});
};

TEST_F(GameAudioTest, NeedsASourceForEachSoundThatPlaysAndUsesThemAgain) {
    GameAudio& audio = Spawn();
    effectsMuted.SetValue(true);
    // No time passes between the taps, so ten sounds of one second overlap and none of their
    // sources is free. The eleventh tap therefore needs a source of its own, and that one must
    // come up muted because the flag was set before.
    for (int i = 0; i < 10; ++i)
        audio.PlayGuiTap();
    EXPECT_EQ(audio.AudioSources().size(), 10u);
    audio.PlayGuiTap();
    EXPECT_EQ(audio.AudioSources().size(), 11u);
    EXPECT_TRUE(audio.AudioSources().back()->IsMuted());

    // 1.1 seconds outlast the one-second clip. All eleven sources are free again, so the next tap
    // takes the first of them and the count stays at eleven.
    world.Step(1.1f);
    audio.PlayGuiTap();
    EXPECT_TRUE(audio.AudioSources()[0]->IsPlaying());
    EXPECT_EQ(audio.AudioSources().size(), 11u);

    // The change has to reach sources that exist already, not just those made later.
    effectsMuted.SetValue(false);
    EXPECT_FALSE(audio.AudioSources()[5]->IsMuted());
    EXPECT_FALSE(music.IsMuted());
}

/// A reward silences the shop, and with it the purchase that it comes from.
TEST_F(GameAudioTest, LetsWhatItSilencesDieAway) {
    const auto mixer = std::make_shared<Engine::Mixer>();
    world.Part<Engine::Audio>().PlayOn(mixer);
    GameAudio& audio = Spawn();
    const auto bell = Sound("Bell", 1.0f);
    // Replaces the silence with a constant level, so that whatever the mixer puts out can be
    // measured.
    bell->Clip()->SetSamples(Engine::AudioClip::Samples(44100, 8000));
    TestWorld::Fill(audio, {{"_unlockAudio", bell}});
    audio.PlayUnlockAudio();
    // The bell has to reach the mixer before it is stopped, or there would be nothing to fade.
    world.Step(0.01f);
    audio.StopAllSources();
    world.Step(0.01f);
    // A tenth of a second in stereo at 44100 samples a second: 4410 for each of two channels. The
    // last sample must still be above 0.03, which a sound cut off at once would not give.
    std::vector<float> heard(2 * 4410);
    mixer->Mix(heard);
    EXPECT_GT(heard.back(), 0.03f) << "after a tenth of a second";
}

TEST_F(GameAudioTest, BeginsARunWithTheMusicsBeginningUnlessItHasJustBegun) {
    Spawn();
    const auto theme = Engine::Ref(world.Data<ThemeConfig>("x_config", {{"BackgroundMusic", Clip("Song", 60.0f)}}));
    // The loaded theme is what starts the music. Without this event there would be no position to
    // compare below.
    themes.ThemeLoadedSuccess.Raise(theme);
    ASSERT_TRUE(music.IsPlaying());
    EXPECT_EQ(music.Volume(), 0.3f);

    world.Step(9.9f);
    // At 9.9 seconds the song still counts as just begun, so the run leaves its position alone. It
    // does switch the effects off, which makes the music clear for as long as the run lasts.
    world.Channel("Started")->Raise();
    EXPECT_NEAR(music.Position(), 9.9f, 1e-3f);
    EXPECT_TRUE(music.BypassesEffects());
    world.Channel("Ended")->Raise();
    EXPECT_FALSE(music.BypassesEffects());

    // Brings the song to 9.9 + 0.2 = 10.1 seconds. That is past the limit, so this start takes it
    // back to 0.
    world.Step(0.2f);
    world.Channel("Started")->Raise();
    EXPECT_EQ(music.Position(), 0.0f);
}

TEST_F(GameAudioTest, TheMusicMakesRoomForAFanfare) {
    GameAudio& audio = Spawn();
    TestWorld::Fill(audio, {{"_newHighscore", Sound("Record", 1.0f)}});
    audio.UpdateMusicVolume(0.3f);
    audio.PlayHighScoreAudio();
    // Half way through the one-second fanfare the music must be below half of its 0.3. After
    // another 0.6 seconds, 1.1 in total, the fanfare is over and the exact volume is back.
    world.Step(0.5f);
    EXPECT_LT(music.Volume(), 0.15f);
    world.Run(0.6f);
    EXPECT_EQ(music.Volume(), 0.3f);

    // A fanfare that nobody hears must not lower the music.
    effectsMuted.SetValue(true);
    audio.PlayHighScoreAudio();
    world.Step(0.5f);
    EXPECT_EQ(music.Volume(), 0.3f);
}

TEST(GameAudio, AnswersABoxWithOneFanfareAndTheWorldMapWithMuffledMusic) {
    Game game;
    const auto audio = Engine::FindInScenes<GameAudio>();
    // Stops what is left from the call before, raises the channels within one frame and returns
    // the names of the clips then playing, in the order of the sources. Stopped sources no longer
    // count as playing, even though their sound may still be dying away.
    const auto fanfares = [&](const std::vector<const char*>& channels) {
        audio->StopAllSources();
        for (const char* const channel : channels)
            game.Channel(channel)->Raise();
        std::string names;
        for (const auto& source : audio->AudioSources())
            if (source->IsPlaying())
                names += source->Clip()->Name() + " ";
        return names;
    };
    EXPECT_EQ(fanfares({"BoxOpenSound"}), "BoxOpen BoxReward ");
    // Both events fall into the same frame, and the greater fanfare takes the place of BoxReward
    // instead of sounding on top of it.
    EXPECT_EQ(fanfares({"BoxOpenSound", "FanfareSound"}), "BoxOpen TierUnlock ") << "a great prize";
    EXPECT_EQ(fanfares({"GuiTap", "SoundsStopped"}), "GuiTap ") << "the tap that opens a reward";
    // Once a frame has passed, the same stop event silences the tap too. What it spares is a sound
    // begun in its own frame.
    game.Frame();
    game.Channel("SoundsStopped")->Raise();
    for (const auto& source : audio->AudioSources())
        EXPECT_FALSE(source->IsPlaying());

    const auto music = audio->Object().Find<Engine::LowPassFilter>(Engine::Scope::WholeTree);
    EXPECT_FALSE(music->IsEnabled());
    // The map muffles the music by enabling the low-pass filter and leaves it again by disabling
    // it.
    game.Channel("WorldMapShown")->Raise();
    EXPECT_TRUE(music->IsEnabled());
    game.Channel("WorldMapHidden")->Raise();
    EXPECT_FALSE(music->IsEnabled());
}

TEST(GameAudio, WhatCelebratesLessIsHeardButMakesRoomForAFanfare) {
    Game game;
    const auto mixer = std::make_shared<Engine::Mixer>();
    game.Part<Engine::Audio>().PlayOn(mixer);
    const auto audio = Engine::FindInScenes<GameAudio>();
    audio->UpdateMusicPlayState(true);
    // Plays the channels with everything but the named clip muted and returns the highest sample
    // near the end of a quarter of a second. Muting has to follow the raising, since that is when
    // sources get their clips; it also unmutes a source that an earlier call had muted.
    const auto loudnessOf = [&](const std::string& clip, const std::vector<const char*>& channels) {
        audio->StopAllSources();
        game.Frame();
        // Two seconds in stereo, long enough for the stopped sounds to fade out before the
        // measurement.
        std::vector<float> heard(2 * 2 * Engine::AudioClip::Rate);
        mixer->Mix(heard);  // what was before dies away
        for (const char* const channel : channels)
            game.Channel(channel)->Raise();
        for (const auto& source : audio->AudioSources())
            source->SetMuted(source->Clip()->Name() != clip);
        game.Frame();
        heard.resize(Engine::AudioClip::Rate / 2);
        mixer->Mix(heard);
        // The buffer now holds Rate / 2 values, a quarter of a second in stereo. Its last Rate / 5
        // values are the final tenth, so a change of volume at the start has time to settle.
        return *std::max_element(heard.end() - Engine::AudioClip::Rate / 5, heard.end());
    };
    const float bell = loudnessOf("Unlock", {"Purchased"}),
                banner = loudnessOf("DropSpecial", {"SpecialDropdownShown"});
    // Here the fanfare comes after the bell, below it comes before the banner. In both orders the
    // lesser sound must drop to between 0.3 and 0.5 of its usual level.
    const float softBell = loudnessOf("Unlock", {"Purchased", "FanfareSound"});
    const float softBanner = loudnessOf("DropSpecial", {"BoxOpenSound", "SpecialDropdownShown"});
    EXPECT_GT(softBell, 0.3f * bell);
    EXPECT_LT(softBell, 0.5f * bell);
    EXPECT_GT(softBanner, 0.3f * banner);
    EXPECT_LT(softBanner, 0.5f * banner);
}

TEST_F(GameAudioTest, MufflesTheMusicOfAPausedRunAndAfterACrash) {
    Spawn();
    // True while the music is clear, which takes a run that is under way, not paused and not ended
    // by a crash.
    const auto isNear = [&] { return music.BypassesEffects(); };
    paused.SetValue(true);
    paused.SetValue(false);
    EXPECT_FALSE(isNear());  // a menu

    world.Channel("Started")->Raise();
    EXPECT_TRUE(isNear());
    paused.SetValue(true);
    EXPECT_FALSE(isNear());
    paused.SetValue(false);
    EXPECT_TRUE(isNear());
    alive.SetValue(false);
    EXPECT_FALSE(isNear());
    alive.SetValue(true);  // revived
    EXPECT_TRUE(isNear());
}

TEST(RunDrums, JoinAFastRunOnTheMusicsBeat) {
    MortalRunner world;
    const auto clip = [&](float seconds) {
        auto& made = world.CreateData<Engine::AudioClip>("Loop");
        made.SetSamples(Engine::AudioClip::Samples(static_cast<std::size_t>(seconds * Engine::AudioClip::Rate)));
        return Engine::Ref(made);
    };
    ThemeSystem& themes = world.Data<ThemeSystem>("Themes");
    // The song's 8 seconds are a multiple of the drums' 2, so the beat still fits when the song
    // loops.
    auto& music = world.Spawn<Engine::AudioSource>("Music", {{"loop", true}, {"clip", clip(8.0f)}});
    auto& drums = world.Spawn<Engine::AudioSource>("Drums", {{"loop", true}});
    world.Spawn<RunDrums>("RunDrums",
                          {{"_music", Engine::Ref(music)},
                           {"_drums", Engine::Ref(drums)},
                           {"_themeSystem", Engine::Ref(themes)},
                           {"_mainCharacterSystem", Engine::Ref(world.Data<MainCharacterSystem>("Runner"))}});
    themes.ThemeLoadedSuccess.Raise(
        Engine::Ref(world.Data<ThemeConfig>("x_config", {{"BackgroundDrums", clip(2.0f)}})));
    music.Play();
    world.RunOn(3.0f);
    EXPECT_FALSE(drums.IsPlaying());  // that was a menu

    // Clear music is how the drums can tell a run from a menu.
    music.SetBypassEffects(true);
    world.RunOn(0.5f);
    // The music is at 3.0 + 0.5 = 3.5 seconds, and 3.5 modulo 2 is 1.5. The drums join there, not
    // at their own beginning, and quietly at first.
    EXPECT_NEAR(drums.Position(), 1.5f, 0.02f);
    EXPECT_LT(drums.Volume(), 0.1f);
    world.RunOn(60.0f);
    EXPECT_NEAR(drums.Position(), std::fmod(music.Position(), 2.0f), 0.01f);
    EXPECT_GT(drums.Volume(), 0.3f);
    // Restarting the music must pull the drums back to its beginning, and muting it must mute them
    // while they keep time.
    music.Play();
    music.SetMuted(true);
    world.RunOn(0.1f);
    EXPECT_NEAR(drums.Position(), 0.1f, 0.02f);
    EXPECT_TRUE(drums.IsMuted());
}

TEST_F(GameAudioTest, CountsCoinsUpAnOctave) {
    GameAudio& audio = Spawn();
    audio.PlayCoinCountup(1.0f);
    const auto source = audio.AudioSources()[0];
    EXPECT_FLOAT_EQ(source->Pitch(), 1.0f);
    // The pitch doubles over the given second by equal ratios, so half way it is 2 to the power
    // 0.5, about 1.41, and not 1.5.
    world.Run(0.5f);
    EXPECT_NEAR(source->Pitch(), std::sqrt(2.0f), 0.06f);
    world.Run(0.6f);
    EXPECT_NEAR(source->Pitch(), 2.0f, 0.12f);

    // A count of no duration must give the starting pitch, not the octave or an invalid number.
    audio.PlayCoinCountup(0.0f);
    EXPECT_FLOAT_EQ(audio.AudioSources()[0]->Pitch(), 1.0f);
}

TEST_F(GameAudioTest, OnlyTheNearestTrainsRumbleAndNoneAfterACrash) {
    world.Spawn<CameraController>("Camera");
    auto& trainAudio = world.Data<TrainAudioSystem>(
        "Trains", {{"_passingTrainAudioClip", Sound("Rumble", 1.0f)},
                   {"_isSoundEffectMuted", Engine::Ref(effectsMuted)},
                   {"_isGamePaused", Engine::Ref(musicMuted)},
                   {"_isAlive", Engine::Ref(alive)},
                   {"_mainCharacterSystem", Engine::Ref(world.Data<MainCharacterSystem>("Runner"))}});
    trainAudio.Initialize();
    std::vector<Engine::Component*> trains;
    // The distances are 250, 10, 120, 50 and 300. Three trains may sound at once, so at first
    // those at 10, 120 and 50 do; when one leaves, the train at 250 moves up.
    for (const float z : {250.0f, 10.0f, -120.0f, 50.0f, 300.0f}) {
        auto& train = Engine::CreateObject("Train").AddComponent<Engine::AudioListener>();
        train.GetTransform().SetPosition({0, 0, z});
        trainAudio.RegisterMovingTrain(train);
        trains.push_back(&train);
    }
    const auto sounding = [&] {
        std::string which;
        // The cast is sound because the vector holds pointers to components that are not const.
        for (const Engine::Component* train : trains)
            which += trainAudio.SourceOf(Engine::Ref(*const_cast<Engine::Component*>(train))) ? '+' : '-';
        return which;
    };

    trainAudio.Update();
    EXPECT_EQ(sounding(), "-+++-");
    trainAudio.UnregisterMovingTrain(*trains[1]);
    trainAudio.Update();
    EXPECT_EQ(sounding(), "+-++-");
    trainAudio.UnregisterMovingTrain(*trains[2]);
    trainAudio.Update();
    EXPECT_EQ(sounding(), "+--+-");  // 300 away is too far
    // A crash takes the sources away but keeps the trains registered, so after the revival the
    // same ones sound again without registering anew.
    alive.SetValue(false);
    trainAudio.Update();  // in the frame of the crash
    EXPECT_EQ(sounding(), "-----");
    alive.SetValue(true);  // revived
    trainAudio.Update();
    EXPECT_EQ(sounding(), "+--+-");

    // The key is made while the train still exists, so that its source can be looked up after the
    // train is destroyed.
    const TrainAudioSystem::Train gone(*trains[3]);
    Engine::Destroy(trains[3]->Object());
    trainAudio.Update();
    EXPECT_FALSE(trainAudio.SourceOf(gone));  // others need it

    trainAudio.Initialize();
    EXPECT_EQ(sounding(), "-----");
}

}  // namespace
}  // namespace QARVO::Dunrail
