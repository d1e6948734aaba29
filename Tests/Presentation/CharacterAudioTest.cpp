/*
 * Checks which sounds the runner's audio plays, mutes and leaves out in response to events. The
 * fixture wires a CharacterAudio by hand to named clips, variables and channels, so a test raises
 * an event and compares the names that Playing returns. The last two tests use a whole figure or
 * game instead and count the sources that play the PowerDown clip. One-off sounds come from a pool
 * of sources, while loops such as the magnet's have sources of their own on the audio's object.
 */
#include "Presentation/Audio/CharacterAudio.h"

#include "Engine/Audio/AudioClip.h"
#include "Presentation/Character/CharacterGraphicsController.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "RunnerCore/Powers/ActivePowerups.h"
#include "RunnerCore/Powers/PowerConfig.h"
#include "RunnerCore/Powers/PowerSystem.h"
#include "Tests/Game.h"
#include "Tests/Presentation/TestFigure.h"
#include "Tests/RunnerCore/TestTrack.h"

#include <algorithm>

namespace QARVO::Dunrail {
namespace {

using Engine::Ref;

// Members are built from top to bottom, so the world has to stay first and the audio last, as its
// fields refer to the variables, events and sounds above it. The constructor's body runs after all
// of them and gives the new components their first step.
class CharacterAudioTest : public testing::Test {
protected:
    CharacterAudioTest() { world.Step(0.01f); }

    // The clip and its info share one name, by which Playing reports the sound later.
    Ref<AudioClipInfo> Sound(const std::string& name) {
        auto& clip = world.CreateData<Engine::AudioClip>(name);
        clip.SetSamples(Engine::AudioClip::Samples(44100));
        return world.Data<AudioClipInfo>(name, {{"_clip", Ref(clip)}});
    }
    /// What the pool plays, in the order of its sources.
    std::string Playing() {
        std::string names;
        for (const auto& source : audio.AudioSources())
            if (source->IsPlaying())
                names += (names.empty() ? "" : " ") + source->Clip()->Name();
        // Stopping the pool means that the next call reports only what has started since. The
        // loops are not stopped by this.
        audio.StopAllSources();
        return names;
    }
    // Both tiers stand at 2, which makes the headstart play the second of its two sounds.
    Ref<Common::IntVariable> Tier(const char* name) { return world.Data<Common::IntVariable>(name, {{"_value", 2}}); }

    TestTrack world;
    Common::BoolVariable& muted = world.Data<Common::BoolVariable>("Muted");
    Common::BoolVariable& paused = world.Data<Common::BoolVariable>("Paused");
    Common::EventChannelBool& coin = world.Data<Common::EventChannelBool>("Coin");
    CharacterStumble& stumble = world.Spawn<CharacterStumble>("Stumble");
    CharacterGraphicsController& graphics = world.Spawn<CharacterGraphicsController>("Graphics");
    Ref<AudioClipInfo> coinSound = Sound("Coin");
    CharacterAudio& audio = world.Spawn<CharacterAudio>(
        "Audio", {{"_isSoundEffectsMuted", Ref(muted)},
                  {"_isGamePaused", Ref(paused)},
                  {"_muteSprayCan", Ref(world.Data<Common::BoolVariable>("SprayCanMuted"))},
                  {"_characterMotor", Ref(*world.Runner)},
                  {"_characterEvents", world.Runner->Events()},
                  {"_characterStumble", Ref(stumble)},
                  {"_characterGraphicsController", Ref(graphics)},
                  {"_activePowerups", Ref(world.Data<ActivePowerups>("Powers", {{"HeadstartTier", Tier("Head")},
                                                                                {"ScoreBoosterTier", Tier("Score")}}))},
                  {"_dodgeLeft", Sound("Left")},
                  {"_dodgeRight", Sound("Right")},
                  {"_hoverboardDodgeRight", Sound("BoardRight")},
                  {"_stumbleSound", Sound("Hard")},
                  {"_stumbleSideSound", Sound("Side")},
                  {"_coinSound", coinSound},
                  {"_coinAudioSelected", Ref(coin)},
                  {"_jetpackLoop", Sound("Jetpack")},
                  {"_magnetLoop", Sound("Magnet")},
                  {"_magnetStart", world.Channel("MagnetOn")},
                  {"_reviveSfx", Sound("Revive")},
                  {"_crashSound", Sound("Crash")},
                  {"_playerRevived", world.Channel("Revived")},
                  {"_headstartSound", std::vector<Ref<AudioClipInfo>>{Sound("Head1"), Sound("Head2")}},
                  {"_playerMovedEvent", world.Channel("TakenBack")},
                  {"_headstartEngaged", world.Channel("Headstart")}});
};

TEST_F(CharacterAudioTest, LaneChangesSoundByWhatHeRides) {
    world.Runner->Events()->OnLaneChangeStarted.Raise(-1);
    EXPECT_EQ(Playing(), "Left");
    world.Runner->Events()->OnLaneChangeStarted.Raise(1);
    EXPECT_EQ(Playing(), "Right");
    // The same event now has to pick the board's sound instead of the one for running.
    graphics.HoverboardActive = true;
    world.Runner->Events()->OnLaneChangeStarted.Raise(1);
    EXPECT_EQ(Playing(), "BoardRight");
}

TEST_F(CharacterAudioTest, CoinsInTheAirClimbTheScale) {
    // The pitch is set on the shared sound info as the coin is taken, so it can be read there
    // right after the event.
    const auto pitchOf = [&](bool isInAir) {
        coin.Raise(isInAir);
        return coinSound->MinPitch();
    };
    EXPECT_FLOAT_EQ(pitchOf(false), 1.0f);
    // Each coin in the air is a semitone higher than the last: step 13 gives about 1.06 and step
    // 28 about 2.52, where step 12 would be the plain 1.0.
    for (int step = 13; step <= 28; ++step)
        EXPECT_FLOAT_EQ(pitchOf(true), std::exp2(static_cast<float>(step) / 12.0f) / 2.0f);
    // The scale ends at step 28, so a further coin repeats the highest pitch.
    EXPECT_FLOAT_EQ(pitchOf(true), std::exp2(28.0f / 12.0f) / 2.0f);
    // A coin on the ground sounds plain and sends the scale back to its first step.
    EXPECT_FLOAT_EQ(pitchOf(false), 1.0f);
    EXPECT_FLOAT_EQ(pitchOf(true), std::exp2(13.0f / 12.0f) / 2.0f);
}

TEST_F(CharacterAudioTest, ADeathSoundsOnce) {
    DeathCause cause;
    cause.Type = DeathCauseType::Boundary;
    stumble.OnStumble.Raise(cause);
    EXPECT_EQ(Playing(), "Side");
    // The stumble at the boundary has just been heard, so the death that follows from it adds no
    // sound.
    cause.WasStumbling = true;
    stumble.OnKilled.Raise(cause);
    EXPECT_EQ(Playing(), "");
    // Clears the type and the stumbling flag, which makes this a death without a stumble before
    // it.
    cause = {};
    stumble.OnKilled.Raise(cause);
    EXPECT_EQ(Playing(), "Hard");
    world.Channel("TakenBack")->Raise();  // a newcomer's crash, which only takes him back
    EXPECT_EQ(Playing(), "Hard");
}

TEST_F(CharacterAudioTest, PausesAndMutesAllOfIt) {
    world.Channel("Headstart")->Raise();
    EXPECT_EQ(Playing(), "Head2");
    // The pool's sources are not among these three, so the Playing call above has left the loop
    // running.
    const auto loops = audio.Object().FindAll<Engine::AudioSource>();
    ASSERT_EQ(loops.size(), 3u);
    EXPECT_TRUE(loops[0]->IsPlaying());

    paused.SetValue(true);
    EXPECT_TRUE(loops[0]->IsMuted());
    // The mute is set before the pause is lifted, so the end of the pause must not bring the sound
    // back while the setting still forbids it.
    muted.SetValue(true);
    paused.SetValue(false);
    EXPECT_TRUE(audio.AudioSources()[0]->IsMuted());
    muted.SetValue(false);
    EXPECT_FALSE(loops[0]->IsMuted());

    // A pause right after a revival is a special case: the first loop falls silent as before, but
    // the third one and the pool stay audible.
    world.Channel("Revived")->Raise();
    paused.SetValue(true);  // for the countdown
    EXPECT_TRUE(loops[0]->IsMuted());
    EXPECT_FALSE(loops[2]->IsMuted());
    EXPECT_FALSE(audio.AudioSources()[0]->IsMuted()) << "the crash that is cleared away";
    paused.SetValue(false);

    // Two ways in which the magnet's loop may be heard again after a death: the magnet starts
    // anew, or a pause comes and goes.
    const std::vector<std::function<void()>> goesOn{[&] { world.Channel("MagnetOn")->Raise(); },  // in the next run
                                                    [&] {
                                                        paused.SetValue(true);
                                                        paused.SetValue(false);
                                                    }};
    for (const auto& go : goesOn) {
        // Has to be raised in each round, because the round before has ended with the loop
        // unmuted.
        stumble.OnKilled.Raise({});
        EXPECT_TRUE(loops[1]->IsMuted()) << "the magnet hums while he is asked whether he runs on";
        go();
        EXPECT_FALSE(loops[1]->IsMuted());
    }
}

TEST(CharacterAudio, EachPowerIsHeardAsItEnds) {
    TestFigure figure;
    const auto audio = figure.Info->Object().Find<CharacterAudio>();
    // Silences the pool first, then raises the channels in the order given, so the count covers
    // only what these events have started.
    const auto heard = [&](std::initializer_list<std::vector<Ref<Common::EventChannel>>> channels) {
        audio->StopAllSources();
        for (const auto& each : channels)
            for (const auto& channel : each)
                channel->Raise();
        return std::ranges::count_if(audio->AudioSources(), [](const auto& source) {
            return source->IsPlaying() && source->Clip()->Name() == "PowerDown";
        });
    };
    for (const char* const name : {"Jetpack_L0", "Sneakers_L0", "Magnet_L0", "DoubleScore_L0", "MysteryDoubleJump",
                                   "MysteryMultiplier", "MysteryCoins", "BoardRide", "RandomBoardRide"}) {
        SCOPED_TRACE(name);
        const PowerConfig& power = *figure.FindData<PowerConfig>(name);
        // A power that runs out raises both its deactivation and its expiry, yet the ending may be
        // heard only once.
        EXPECT_EQ(heard({power.OnActivated, power.OnDeactivated, power.OnExpired}), 1);
        for (const auto& loop : audio->Object().FindAll<Engine::AudioSource>())
            EXPECT_FALSE(loop->IsPlaying()) << loop->Clip()->Name();
    }
    // The loop above has already activated and ended this power, so an activation must not be
    // remembered beyond its end.
    const PowerConfig& ride = *figure.FindData<PowerConfig>("BoardRide");
    EXPECT_EQ(heard({ride.OnDeactivated}), 0) << "nobody rode it";
    figure.FindData<Common::BoolVariable>("IsInPlay")->SetValue(false);
    EXPECT_EQ(heard({ride.OnActivated, ride.OnDeactivated}), 0) << "the run is over";
}

TEST(CharacterAudio, APowerThatIsTakenAgainDoesNotSoundAsIfItEnded) {
    Game game;
    game.StartRun();
    const auto audio = Engine::FindInScenes<CharacterAudio>();
    const auto endsHeard = [&] {
        return std::ranges::count_if(audio->AudioSources(), [](const auto& source) {
            return source->IsPlaying() && source->Clip()->Name() == "PowerDown";
        });
    };
    // The second round takes the magnet while the first one is still active, and replacing it must
    // not count as an ending.
    for (int i = 0; i < 2; ++i) {
        game.Channel("MagnetPickedUp")->Raise();
        game.Frame();
        EXPECT_EQ(endsHeard(), 0);
    }
    // Shows that the count can rise at all: a real removal is heard once.
    game.FindData<PowerSystem>()->RemoveAllNonPermanentPowers();
    EXPECT_EQ(endsHeard(), 1);
}

}  // namespace
}  // namespace QARVO::Dunrail
