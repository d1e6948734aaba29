/*
 * Plays whole runs in the real game, through keys, fingers and the views on the screen. Most tests
 * start a run, bring about a crash, a pause or a power, wait for a state or view by name and then
 * compare places, wallets or animations with what they were before. The state of the run decides
 * what input means: a key that pauses a run in play also takes a countdown back. The FirstRun
 * tests use a newcomer's profile, where a crash moves the runner back instead of ending the run.
 */
#include "App/AppManagers.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Platform/DateTime.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/MeshRenderer.h"
#include "Engine/Screen.h"
#include "Engine/Ui/CanvasGroup.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Logging/Log.h"
#include "Foundation/Logging/LogChannels.h"
#include "Foundation/Variables/Variables.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Presentation/Camera/CameraController.h"
#include "Presentation/Character/CharacterGraphics.h"
#include "Presentation/Character/CharacterGraphicsController.h"
#include "Presentation/Character/CharacterShadow.h"
#include "Presentation/Theme/ShaderConstants.h"
#include "Presentation/Theme/TrainMaterials.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Character/Abilities/CharacterMotorAbilities.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "RunnerCore/Character/GuardAndDogBehaviour.h"
#include "RunnerCore/Character/GuardAndDogGraphics.h"
#include "RunnerCore/Character/Input/QarvoInput.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Powers/BoosterSystem.h"
#include "RunnerCore/Powers/HoverboardSystem.h"
#include "RunnerCore/Powers/PowerConfig.h"
#include "RunnerCore/Powers/PowerSystem.h"
#include "RunnerCore/Run/ReviveSystem.h"
#include "RunnerCore/Run/RunStateSystem.h"
#include "RunnerCore/Track/Chunks/ChunkBuilder.h"
#include "RunnerCore/Track/Chunks/DunrailChunk.h"
#include "RunnerCore/Track/Entities/DunrailEntity.h"
#include "RunnerCore/Track/Pickups/Pickup.h"
#include "RunnerCore/Track/Route/RouteGenerationSystem.h"
#include "Tests/Allocations.h"
#include "Tests/RunnerCore/Autopilot.h"
#include "Tests/Screens.h"
#include "UI/Controls/ButtonFocus.h"
#include "UI/Controls/Buttons.h"

namespace QARVO::Dunrail {
namespace {

using Engine::Key;
using Meta::AppManagers;

// The common start for these tests, with second chances allowed so that a crash leads to the offer
// to revive.
struct RunFlow : testing::Test {
    RunFlow() { game.AllowSecondChances(); }
    void StartRun() { EXPECT_LT(game.StartRun(), 2.0f); }
    // Kill alone isn't the end: in the air the run stays in play until he reaches the ground,
    // hence the wait. With an active board he would survive, and "Dead" would not come.
    void Crash() {
        game.Runner().Stumble()->Kill({});
        game.Until("Dead", 3.0f);
    }
    // Gives up after the given time and then fails by the comparison, so a view that doesn't come
    // can't hang the test.
    void UntilView(const std::string& view, float atMost) {
        for (float seconds = 0.0f; game.View() != view && seconds < atMost; seconds += 1.0f / 60.0f)
            game.Frame();
        EXPECT_EQ(game.View(), view);
    }
    // Reports revives without taking keys for them. Each report raises the price until keys are no
    // longer accepted, and the wallet stays as it was.
    void MakeRevivesTooDear() {
        const auto revives = game.FindData<ReviveSystem>();
        while (revives->IsOfferedForKeys())
            revives->OnRevivedWithCurrency();
    }
    // The first Q asks to quit and the second confirms it. Each waits until the view has settled,
    // as a key pressed during the change could be lost.
    void GiveUpPausedRun() {
        for (int answers = 0; answers < 2; ++answers) {  // he is asked whether he means it
            game.Settle();
            game.Run(0.5f);
            game.Press(Key('Q'));
        }
        game.Until("Reset", 1.0f);
    }
    // Both phases are sent before a frame passes, so this is the shortest tap there is. The tenth
    // of a second afterwards counts when tests add up the time between two taps.
    void Tap(Engine::Vec2 place) {  // from (0, 0) at the lower left to (1, 1)
        const Engine::Vec2 size = Engine::Screen::Size(), pixels{place.x * size.x, place.y * size.y};
        for (const auto phase : {Engine::TouchPhase::Began, Engine::TouchPhase::Ended})
            game.Part<Engine::Input>().Finger(1, phase, pixels);
        game.Run(0.1f);
    }
    bool IsOffered(const std::string& button) const {  // large enough for a finger
        // Reads the button's width scale on the screen. Buttons that aren't offered shrink, so
        // being found isn't enough.
        return game.Find(button)->GetTransform().LocalToWorld().m[0][0] > 0.5f;
    }
    static int OwnedKeys() { return Meta::ProfileManager::Current()->Wallet.GetCurrency(Meta::CurrencyType::Keys); }
    /// Of the next thing of that kind ahead of him.
    Engine::Vec3 PlaceOfNext(std::string_view entityType) const {
        // Starts infinitely far away so that any thing ahead is nearer. When there is none, the
        // returned z stays endless.
        Engine::Vec3 nearest{0.0f, 0.0f, Engine::Endless};
        for (const auto& chunk : game.FindData<RouteGenerationSystem>()->Context().ChunkBuilder->Chunks())
            for (const auto& entity : chunk->Object().FindAll<DunrailEntity>(Engine::Scope::ActiveTree)) {
                const Engine::Vec3 place = entity->GetTransform().Position();
                const auto type = entity->GetEntityType();
                if (type && type->Name() == entityType && place.z > Place() && place.z < nearest.z)
                    nearest = place;
            }
        return nearest;
    }
    float Place() const { return game.Runner().GetTransform().Position().z; }

    const Engine::ChosenClock day{*Engine::DateTime::From(2030, 6, 4, 10)};  // a Tuesday: keys cost what they always do
    // Declared after the clock, so the game is built on the chosen day and is gone before the
    // clock is.
    ScreenGame game;
};

// Enter alone has to lead through every view, one press each. Less than 5 points at the new start
// show that the score was reset, and the run is counted once although several views were passed.
TEST_F(RunFlow, OneKeyLeadsFromTheCrashOverRecordAndResultIntoTheNextRun) {
    const int runsBefore = Meta::ProfileManager::Current()->Stats.TotalRuns;
    StartRun();
    game.Run(1.0f);
    EXPECT_GT(AppManagers::CoreRunner().RunSessionData().PointsEarned(), 50);

    Crash();
    UntilView("210_Revive", 1.5f);
    for (const char* const next : {"800_Highscore", "810_EndRun", "200_Game"}) {
        game.Run(1.0f);
        game.Press(Key::Enter);
        UntilView(next, 0.5f);
    }
    game.Until("Playing", 2.0f);
    EXPECT_LT(AppManagers::CoreRunner().RunSessionData().PointsEarned(), 5);
    EXPECT_EQ(Meta::ProfileManager::Current()->Stats.TotalRuns, runsBefore + 1);
    EXPECT_GT(Meta::ProfileManager::Current()->Stats.Highscore, 50);
    const float start = Place();
    game.Run(0.5f);
    EXPECT_GT(Place(), start + 20.0f);
}

TEST_F(RunFlow, ATapStartsTheRunToo) {
    game.OpenMenu();
    // The middle of the menu isn't a button, and the state must still be the one before a run.
    Tap({0.5f, 0.5f});  // one beside the button doesn't
    game.Run(0.5f);
    EXPECT_EQ(game.State(), "Reset");
    game.Tap("Play");
    game.Until("Playing", 5.0f);
}

TEST_F(RunFlow, ReviveCostsMoreEachTimeAndThePlayerGoesOnWhereHeFell) {
    StartRun();
    const int owned = OwnedKeys();
    const auto boosters = game.FindData<BoosterSystem>();
    // The sums paid so far, not single prices: the revives cost 1, 2 and 4 keys, so 1, 3 and 7 are
    // gone after each round.
    for (const int paid : {1, 1 + 2, 1 + 2 + 4}) {
        boosters->HeadstartViewTimer = boosters->ScoreBoosterViewTimer = 0.0f;  // he has let them pass
        // He crashes with a pogostick in use, to show that its picture doesn't outlast the crash.
        game.Channel("PogostickPickedUp")->Raise();
        game.Run(0.2f);
        Crash();
        EXPECT_FALSE(game.Runner().Graphics()->PogostickActive);
        game.UntilAsked();
        const float place = Place();
        game.Press(Key('R'));
        game.Until("Countdown", 1.0f);
        game.Run(0.2f);
        EXPECT_TRUE(game.Find("FlyButton")->Find<QARVOButton>()->IsDisabled()) << "it sounds, and does nothing";
        game.Until("Playing", 3.0f);
        EXPECT_EQ(owned - OwnedKeys(), paid);
        EXPECT_NEAR(Place(), place, 5.0f);
        EXPECT_TRUE(game.Find("Game/Pause"));
        EXPECT_TRUE(game.Runner().Stumble()->IsAlive());
        game.Run(0.5f);
        EXPECT_TRUE(IsOffered("FlyButton"));
        EXPECT_TRUE(IsOffered("MoreButton"));
        game.Run(1.0f);  // without a gesture: nothing stands in his way
        // Falling again at once would waste the keys. More than 100 further on he must have passed
        // whatever he had run into.
        EXPECT_GT(Place(), place + 100.0f);
        EXPECT_TRUE(game.Runner().Stumble()->IsAlive());
    }
}

// Trains move only in the shader: their objects stay where they are, and a displacement in the
// material draws them nearer as it falls. So the test reads the material and not the transform.
TEST_F(RunFlow, NoTrainDrivesOnWhileHeIsAskedWhetherHeRunsOn) {
    DevTools::PlayOnly("Express");
    StartRun();
    game.Run(0.5f);
    const auto train = Engine::FindInScenes<TrainMaterialHelper>();
    const auto distance = [&] {
        const auto look = train->Object().Find<Engine::MeshRenderer>();
        return look->SharedMaterial()->Float(ShaderConstants::_Displacement);
    };
    game.Runner().Motor()->SetCanAccelerateForward(false);  // as whatever he runs into does
    const float before = distance();
    game.Run(0.2f);
    EXPECT_LT(distance(), before - 5.0f) << "held, he doesn't stop it";
    Crash();
    const float atCrash = distance();
    game.Run(3.0f);
    EXPECT_EQ(game.View(), "210_Revive");
    // Compared for equality, as a train that moved even a little for three seconds could drive
    // through him.
    EXPECT_EQ(distance(), atCrash);
}

TEST_F(RunFlow, CountsTrainsThatHeJumpsAndLampsThatHeStumblesOver) {
    DevTools::PlayOnly("LazyTrain");
    StartRun();
    const auto begin = [](Meta::MissionTarget target) {
        auto mission = std::make_shared<Meta::MissionEntry>();
        // A goal of 5 keeps the mission unfinished after one count, so it stays active for the
        // whole test.
        mission->Target = target;
        mission->Goal = 5;
        Meta::ProfileManager::Current()->Missions.ActiveMissions.push_back(mission);
        return mission;
    };
    const auto trains = begin(Meta::MissionTarget::JumpTrains), lights = begin(Meta::MissionTarget::StumbleIntoLights);
    // Puts him beside the next thing of a kind and plays 40 frames, with a jump in the fifth if
    // wanted. He ends beyond the thing, so the next call finds another one.
    const auto play = [&](std::string_view from, Engine::Vec3 offset, bool jumps = false) {
        game.Runner().Motor()->Teleport(PlaceOfNext(from) + offset);
        for (int frame = 0; frame < 40; ++frame) {
            if (jumps && frame == 4)
                game.Press(Key::Up);
            game.Frame();
        }
    };

    const Engine::Vec3 nearEndOfRoof{0.0f, 28.0f, 65.0f};
    // The same place is tried twice, without and with a jump. That way only the jump can explain
    // the difference between 0 and 1.
    play("Train", nearEndOfRoof);
    EXPECT_EQ(trains->Progress, 0) << "he only ran off its roof";
    play("Train", nearEndOfRoof, true);
    EXPECT_EQ(trains->Progress, 1);
    game.Runner().Stumble()->RecoverIfStumbling();  // as each run begins: the guard is near
    play("Light", {0.0f, 0.0f, -30.0f});
    EXPECT_EQ(lights->Progress, 1);
    EXPECT_TRUE(game.Runner().Stumble()->IsAlive());
}

TEST_F(RunFlow, HeIsSeenRunningDownTheStairsBelowATrainAndComesUpBehindIt) {
    DevTools::PlayOnly("Subway");
    StartRun();
    EXPECT_LT(PlaceOfNext("Train").z, Place() + 150.0f) << "he began in the first one";
    // Skips the train that he stands near, so that the one found next is approached from the track
    // and not from its middle.
    game.Runner().Motor()->Teleport(PlaceOfNext("Train") + Engine::Vec3{0.0f, 0.0f, 190.0f});
    const Engine::Vec3 train = PlaceOfNext("Train");
    game.Runner().Motor()->Teleport(train - Engine::Vec3{0.0f, 0.0f, 60.0f});
    const auto& chasers = Engine::FindInScenes<GuardAndDogBehaviour>()->Graphics();
    chasers->SetVisible(false);  // they have given up
    const Engine::Transform& model = game.Runner().Graphics()->ModelGraphics()->GetTransform();
    float lowest = 0.0f;
    // One second from 60 before the train to more than 180 behind its start. The lowest point is
    // taken only while the model is shown, as a hidden one would prove nothing about what the
    // player sees.
    for (int frame = 0; frame < 60; ++frame) {
        if (model.Object().IsActiveInTree())
            lowest = std::min(lowest, model.LocalPosition().y);
        game.Frame();
    }
    EXPECT_LT(lowest, -8.0f);
    EXPECT_GT(Place(), train.z + 180.0f);
    EXPECT_TRUE(model.Object().IsActiveInTree());
    // Exactly zero, or the model would run a little below the runner for the rest of the run.
    EXPECT_EQ(model.LocalPosition().y, 0.0f);
    // Whoever comes up again is shown, but the chasers had been hidden before the stairs and have
    // to stay so.
    EXPECT_FALSE(chasers->IsVisible());
}

TEST_F(RunFlow, WhomATrainHasHitIsSeenBeforeIt) {
    DevTools::PlayOnly("OnComing");
    Engine::Screen::SetSize({540.0f, 960.0f});
    StartRun();
    game.Until("Dead", 5.0f);
    UntilView("210_Revive", 1.5f);
    // Another cause of death would leave no train near him, and the checks below would mean
    // nothing.
    ASSERT_EQ(game.Runner().Stumble()->LastDeathCause.ToString(), "[DeathCause: Entity (MovingTrain)]");

    float front = Engine::Endless;  // of the nearest train
    for (const auto& chunk : game.FindData<RouteGenerationSystem>()->Context().ChunkBuilder->Chunks()) {
        const auto train = chunk->Object().Find<TrainMaterialHelper>(Engine::Scope::WholeTree);
        const float place = train->GetTransform().Position().z;
        const auto look = train->Object().Find<Engine::MeshRenderer>()->SharedMaterial();
        // Where the train is drawn, not where its object stands. A train at 400 with a
        // displacement of -150 has its front at 250.
        if (place > 0.0f)  // one stands behind the start
            front = std::min(front, place + look->Float(ShaderConstants::_Displacement));
    }
    const Engine::Camera& camera = *game.FindData<MainCharacterSystem>()->MainCamera()->Camera();
    const auto& chasers = Engine::FindInScenes<GuardAndDogBehaviour>()->Graphics();
    for (const Engine::Transform* who : {&game.Runner().Graphics()->ModelGraphics()->GetTransform(),
                                         &chasers->GuardTransform(), &chasers->DogTransform()}) {
        // Viewport places go from 0 to 1, so the feet of all three must keep a tenth of the screen
        // free on each side.
        const Engine::Vec3 feet = camera.WorldToViewport(who->Position());
        EXPECT_GT(std::min(feet.x, feet.y), 0.1f) << who->Object().Name();
        EXPECT_LT(std::max(feet.x, feet.y), 0.9f) << who->Object().Name();
        EXPECT_LT(who->Position().z, front) << who->Object().Name();
    }
}

/// With a mouse many people need that long.
TEST_F(RunFlow, TwoTapsInFourTenthsOfASecondBringABoard) {
    StartRun();
    Tap({0.5f, 0.5f});
    game.Run(0.27f);
    Tap({0.5f, 0.5f});
    EXPECT_TRUE(game.FindData<HoverboardSystem>()->HasActiveHoverboard());
}

TEST_F(RunFlow, ABoardThatTookACrashIsSeenToRest) {
    StartRun();
    game.Press(Key::Space);
    game.Run(0.3f);
    const auto board = game.Find("Game/Board");
    ASSERT_TRUE(board);
    // The picture of the board shrinks as its rest goes on. Full size means that he still rides,
    // and the opacity must stay at 1 so that the shrinking can be seen.
    const auto size = [&] { return board->GetTransform().LocalScale().x; };
    EXPECT_EQ(size(), 1.0f);
    game.Runner().Stumble()->Kill({});
    game.Run(0.6f);
    EXPECT_LT(size(), 0.95f);
    EXPECT_EQ(board->Find<Engine::CanvasGroup>()->Alpha(), 1.0f);
}

// The key must neither revive him nor close the offer: he stays dead and is led to the shop.
// Closing the shop brings the offer back, which then runs out by itself.
TEST_F(RunFlow, NobodyRevivesWithoutEnoughKeys) {
    StartRun();
    Meta::ProfileManager::Current()->Wallet.SetCurrency(Meta::CurrencyType::Keys, 0);
    Crash();
    game.UntilAsked();
    game.Press(Key('R'));
    game.Run(0.5f);
    EXPECT_EQ(game.State(), "Dead");
    UntilView("240_NeedCoinsOrKeys", 1.0f);  // where keys are for sale
    game.Press(Key::Escape);
    game.Until("Reset", 6.0f);  // by itself, when nobody answers
}

TEST_F(RunFlow, WhoBuysTheKeysThatHeLacksGoesOn) {
    StartRun();
    auto& wallet = Meta::ProfileManager::Current()->Wallet;
    auto& pack = game.Product("keys_medium");
    // Changes the product so that one pack pays for the first revive and not for the second.
    pack.Items[0].Value = 1;  // just enough
    wallet.SetCurrency(Meta::CurrencyType::Keys, 0);
    wallet.SetCurrency(Meta::CurrencyType::Coins, pack.Cost.Value);
    Crash();
    game.UntilAsked();
    game.Press(Key('R'));
    UntilView("240_NeedCoinsOrKeys", 1.0f);
    game.Run(0.5f);
    game.Tap("KeysShopWidget/Card/Buy");
    game.Until("Playing", 5.0f);
    // One key was bought and one was paid, without him having to ask for the revive again.
    EXPECT_EQ(OwnedKeys(), 0);

    // The first pack has used up his coins, so they are given anew for the second.
    wallet.SetCurrency(Meta::CurrencyType::Coins, pack.Cost.Value);
    Crash();  // now he needs two
    game.UntilAsked();
    // The offer's clock has nearly run out when he goes shopping. When he comes back he gets
    // enough for one more second, but after 2.5 the view has to be gone, so the time wasn't simply
    // started afresh.
    game.Run(4.4f);  // nearly all of his time
    game.Press(Key('R'));
    UntilView("240_NeedCoinsOrKeys", 1.0f);
    game.Run(0.5f);
    game.Tap("KeysShopWidget/Card/Buy");
    UntilView("501_Reward", 1.0f);  // or it would look as if he had paid for nothing
    EXPECT_EQ(OwnedKeys(), 1);
    game.Run(0.5f);
    game.Press(Key::Escape);
    UntilView("210_Revive", 1.0f);
    game.Run(1.0f);
    EXPECT_EQ(game.View(), "210_Revive") << "he has time for the other one";
    game.Run(1.5f);
    EXPECT_NE(game.View(), "210_Revive") << "but not all of it once more";
}

TEST_F(RunFlow, NobodyPaysWhenGoingOnHasBecomeTooDear) {
    StartRun();
    Meta::ProfileManager::Current()->Wallet.SetCurrency(Meta::CurrencyType::Keys, 1000);
    MakeRevivesTooDear();
    Crash();
    game.Press(Key('R'));
    // The wallet holds far more than needed. It is the price limit alone that ends the run here.
    game.Until("Reset", 3.0f);  // no offer, no waiting
    EXPECT_EQ(OwnedKeys(), 1000);
    StartRun();
    game.Run(2.5f);
    // A timer left over from the crash would still end something within these 2.5 seconds.
    EXPECT_EQ(game.State(), "Playing") << "the crash ends only its own run";
}

TEST_F(RunFlow, LookingAwayPausesUntilACountdownIsOver) {
    StartRun();
    game.Focus(false);
    game.Until("Paused", 0.1f);
    game.Focus(true);
    const float place = Place();
    game.Run(1.0f);
    for (const char* const next : {"Unpause", "Paused", "Unpause"}) {  // he may think again
        game.Run(0.5f);                                                // once he has seen what he did
        game.Press(Key('P'));
        game.Until(next, 0.1f);
        game.Settle();
    }
    // Focus is lost during a countdown, and the first frame after it is two seconds long. Neither
    // may shorten the count.
    game.Focus(false);
    game.Frame();
    game.Focus(true);
    game.Step(2.0f);  // as long as he was away
    // Three digits at 1.75 a second take about 1.71 seconds.
    EXPECT_NEAR(game.Until("Playing", 3.0f), 3.0f / 1.75f, 0.2f);
    EXPECT_NEAR(Place(), place, 5.0f);
}

TEST_F(RunFlow, EachDigitIsSeenBeforeHeRunsOn) {
    StartRun();
    std::string seen;
    // Collects the digits in the order in which they appear. One is added only when it differs
    // from the last, so a digit shown for many frames counts once.
    const auto watch = [&](float seconds) {
        for (seen.clear(); seconds > 0.0f && game.State() != "Playing"; seconds -= 1.0f / 60.0f) {
            const auto digit = game.Find("Unpaused/Digit");
            if (const std::string text = digit && digit->IsActiveInTree() ? game.Text("Unpaused/Digit") : "";
                !seen.ends_with(text))
                seen += text;
            game.Frame();
        }
    };
    const auto size = [&] { return game.Find("Unpaused/Digit")->Find<Engine::TextLabel>()->FontSize(); };
    // After 0.1 and 0.7 seconds at 1.75 digits a second, 1.4 digits have passed, so 3 and 2 were
    // seen. The second round gets the whole count.
    for (const auto& [seconds, digits] : {std::pair(0.7f, "32"), std::pair(2.0f, "321")}) {  // first he thinks again
        game.Press(Key('P'));
        game.Until("Paused", 0.1f);
        game.Settle();
        game.Press(Key('P'));
        game.Until("Unpause", 0.1f);
        const float atFirst = size();
        game.Run(0.1f);
        // Each digit grows as it appears, which is measured over its first tenth of a second.
        EXPECT_GT(size(), atFirst + 5.0f);
        watch(seconds);
        EXPECT_EQ(seen, digits);
    }
}

TEST_F(RunFlow, WhomALaunchPadHoldsReadsHowToFlyAlsoAfterAPause) {
    DevTools::PlayOnly("FairLaunch");
    StartRun();
    const auto isTold = [&] { return game.Find("Game/Launch")->Find<Engine::CanvasGroup>()->Alpha() > 0.0f; };
    // Waits up to five seconds until the launch pad has him and the hint fades in.
    for (int frame = 0; frame < 300 && !isTold(); ++frame)
        game.Frame();
    game.Press(Key('P'));
    game.Until("Paused", 0.1f);
    game.Settle();
    game.Press(Key('P'));
    game.Until("Playing", 3.0f);
    EXPECT_TRUE(isTold());
    // On the pad this key launches him, while elsewhere it brings a board. The last check makes
    // sure that it didn't do both.
    game.Press(Key::Space);
    game.Run(0.1f);
    game.Press(Key::Left);
    game.Run(0.2f);
    EXPECT_FALSE(isTold());
    const Engine::Vec3 place = game.Runner().GetTransform().Position();
    EXPECT_GT(place.y, 10.0f);
    EXPECT_LT(place.x, -1.0f) << "he steers as soon as he flies";
    EXPECT_FALSE(game.FindData<HoverboardSystem>()->HasActiveHoverboard()) << "he tapped twice to fly";
}

// The headstart takes him off the pad without the gesture that the pad waits for. The waiting
// animation and the hint must end all the same, though nobody answered them.
TEST_F(RunFlow, WhoLeavesALaunchPadByAHeadStartWaitsNoMore) {
    DevTools::PlayOnly("FairLaunch");
    StartRun();
    const auto isPlaying = [&](const char* movement) {
        return game.Runner().Graphics()->ModelGraphics()->Animator()->State(0).IsName(movement);
    };
    for (int frame = 0; frame < 300 && !isPlaying("Ready"); ++frame)
        game.Frame();
    game.FindData<BoosterSystem>()->UseHeadstart();
    game.Run(2.0f);
    EXPECT_TRUE(game.Runner().Motor()->IsFlying());
    EXPECT_TRUE(isPlaying("Run")) << "or he lands so";
    EXPECT_EQ(game.Find("Game/Launch")->Find<Engine::CanvasGroup>()->Alpha(), 0.0f) << "he flies already";
}

// The offer runs out within six seconds when someone looks, but not in twenty without focus.
// Afterwards it must still end by itself.
TEST_F(RunFlow, TheOfferToReviveWaitsForWhoeverLooksAway) {
    StartRun();
    Crash();
    game.Focus(false);
    game.Run(20.0f);
    EXPECT_EQ(game.State(), "Dead");
    game.Focus(true);
    game.Until("Reset", 6.0f);
}

TEST_F(RunFlow, ThePaidCountdownWaitsForWhoeverLooksAwayToo) {
    StartRun();
    Crash();
    game.UntilAsked();
    game.Press(Key('R'));
    game.Until("Countdown", 1.0f);
    // More than half of the 1.71 seconds is used before he looks away, so a count that merely went
    // on would end far too early.
    game.Run(1.0f);
    game.Focus(false);
    game.Run(20.0f);
    EXPECT_EQ(game.State(), "Countdown") << "nobody would see him run";
    game.Focus(true);
    game.Frame();
    EXPECT_NEAR(game.Until("Playing", 3.0f), 3.0f / 1.75f, 0.2f) << "from three again";
}

TEST_F(RunFlow, OffersOnlyBoostersThatCanBeUsed) {
    auto& wallet = Meta::ProfileManager::Current()->Wallet;
    wallet.SetCurrency(Meta::CurrencyType::HeadStarts, 5);
    wallet.SetCurrency(Meta::CurrencyType::ScoreBoosters, 5);
    StartRun();
    game.Run(0.5f);  // their buttons come from the sides
    const auto boosters = game.FindData<BoosterSystem>();
    for (int uses = 0; uses < BoosterSystem::MaxBoosterTier; ++uses) {
        EXPECT_TRUE(IsOffered("MoreButton"));
        // Copied, because the label shows the next step's gain as soon as the booster is used.
        // What was promised must equal the real rise of the multiplier.
        const std::string promised(game.Text("MoreGain"));
        const int before = AppManagers::CoreRunner().RunMultiplier().TotalValue();
        boosters->UseScoreBooster();
        EXPECT_EQ(promised, "+" + std::to_string(AppManagers::CoreRunner().RunMultiplier().TotalValue() - before));
        game.Run(0.1f);
    }
    // Once the highest tier is reached the button shrinks away, although the wallet may still hold
    // boosters.
    game.Run(0.5f);
    EXPECT_FALSE(IsOffered("MoreButton"));

    EXPECT_TRUE(IsOffered("FlyButton"));
    game.FindData<Common::EventChannel>("JetpackPickedUp")->Raise();
    game.Press(Key('H'));
    game.Run(0.1f);
    EXPECT_FALSE(boosters->HeadstartActive()) << "he flies already";
}

// Dead in the air, he is still in the playing state, so that state alone isn't enough to allow a
// booster. The count in the wallet has to stay the same.
TEST_F(RunFlow, ADeadRunnerWastesNoBoosterBeforeHeHitsTheGround) {
    StartRun();
    game.Runner().Motor()->Jump();
    game.Run(0.3f);
    const auto& wallet = Meta::ProfileManager::Current()->Wallet;
    const int owned = wallet.GetCurrency(Meta::CurrencyType::HeadStarts);
    game.Runner().Stumble()->Kill({});
    game.Press(Key('H'));
    game.Frame();
    EXPECT_EQ(game.State(), "Playing");
    EXPECT_EQ(wallet.GetCurrency(Meta::CurrencyType::HeadStarts), owned);
}

TEST_F(RunFlow, AButtonIsNoTapForTheRunAndTheRestOfTheScreenIsNoButton) {
    Engine::Screen::SetSize({540, 960});
    StartRun();
    game.Run(0.1f);
    game.Run(0.4f);
    // A place on the headstart button, as a fraction of the screen.
    constexpr Engine::Vec2 headStart{0.1f, 0.07f};
    int doubleTaps = 0;
    QarvoInput::Instance()->OnDoubleTap.Add({&game, [&] { ++doubleTaps; }});
    Tap(headStart);
    Tap(headStart);
    EXPECT_TRUE(game.FindData<BoosterSystem>()->HeadstartActive());
    // Two quick taps on a button look like a double tap by their timing, but the run must not hear
    // of them.
    EXPECT_EQ(doubleTaps, 0) << "his board must still wait";

    Crash();
    UntilView("210_Revive", 1.5f);
    game.Channel("GuiTap");
    game.Run(0.4f);
    Tap({0.5f, 0.55f});
    // The same tap that later declines the offer is ignored while the view is still new.
    EXPECT_EQ(game.State(), "Dead") << "whoever still tapped when he crashed hasn't answered";
    EXPECT_EQ(game.Raised("GuiTap"), 0);
    game.UntilAsked();
    const int owned = OwnedKeys();
    game.Tap("Keys");
    game.Until("Playing", 4.0f);
    EXPECT_EQ(owned - OwnedKeys(), 1);

    Crash();
    UntilView("210_Revive", 1.5f);
    game.Run(1.0f);
    Tap({0.5f, 0.55f});  // beside the panel: no, thanks
    UntilView("800_Highscore", 0.5f);
    game.Run(1.0f);
    EXPECT_TRUE(game.Find("Runner/BlobShadow")) << "he floats over the podium";
    Tap({0.5f, 0.5f});
    UntilView("810_EndRun", 0.5f);
    // The result counts up at first, and a tap during that only shows the final number. The second
    // one starts the run.
    game.Tap("Again");  // which only ends the count
    game.Tap("Again");
    game.Until("Playing", 3.0f);
}

TEST_F(RunFlow, WhatLiesOnTheTrackBringsThePowerThatItLooksLike) {
    StartRun();
    for (const std::string item : {"Sneakers", "Magnet", "DoubleScore", "Jetpack"}) {
        // Picks up a copy of the template directly, so no collision is needed. The variable is
        // found by the item's name: Sneakers fill "SneakersLeft".
        Engine::Copy(*Engine::ContentStore::Current().FindTemplate(item)).Find<Pickup>()->OnPickedUp();
        game.Run(0.1f);
        EXPECT_GT(game.FindData<Common::FloatVariable>(item + "Left")->Value(), 0.0f) << item;
    }
}

TEST_F(RunFlow, APowerTakesItsEffectAlongWhenItEnds) {
    StartRun();
    const auto powers = game.FindData<PowerSystem>();
    const auto isDoubled = game.FindData<Common::BoolVariable>("DoubleCoinsActive");
    // Puts together everything that these powers can change. Each of them has to alter at least
    // one of the four values, and all four must be back to the old ones after its removal.
    const auto run = [&] {
        const auto& abilities = *game.Runner().Motor()->Abilities();
        return std::tuple(Meta::AppManagers::CoreRunner().RunMultiplier().TotalValue(), isDoubled->Value(),
                          abilities.JumpHeight(), abilities.JumpLimit());
    };
    const auto before = run();
    for (const char* const power :
         {"Sneakers_L0", "DoubleScore_L0", "MysteryDoubleJump", "MysteryMultiplier", "MysteryCoins"}) {
        powers->AddPower(game.FindData<PowerConfig>(power));
        game.Run(0.1f);
        EXPECT_NE(run(), before) << power;
        powers->RemoveAllNonPermanentPowers();
        game.Run(0.1f);
        EXPECT_EQ(run(), before) << power;
    }
}

// The mark belongs to the air only: hidden in the menu and while he runs, shown during a jump. Its
// size is compared at 0.3 and 0.5 seconds after the key, when he is on his way down.
TEST_F(RunFlow, AMarkOnTheGroundTellsWhereHeLandsAndIsNoSecondShadow) {
    const auto isMarked = [] {
        return Engine::FindInScenes<LandingShadow>()->GetTransform().Child(0).Object().IsActiveInTree();
    };
    game.OpenMenu();
    EXPECT_FALSE(isMarked());
    StartRun();
    game.Run(0.5f);
    EXPECT_FALSE(isMarked());
    game.Press(Key::Up);
    game.Run(0.3f);
    EXPECT_TRUE(isMarked());
    const auto size = [] { return Engine::FindInScenes<LandingShadow>()->GetTransform().Child(0).LocalScale().x; };
    const float high = size();
    game.Run(0.2f);
    EXPECT_TRUE(isMarked());
    EXPECT_GT(size(), high) << "it grows as he comes down";
}

TEST_F(RunFlow, ARollThatAPauseCutsOffDoesNotKeepLaterOnesFromBeingShown) {
    StartRun();
    game.Run(0.5f);
    game.Press(Key::Down);
    game.Frame();  // the gesture comes in the next one, together with the pause
    game.Press(Key('P'));
    game.Until("Paused", 0.1f);
    // Without a roll under way at the moment of the pause, the rest would prove nothing.
    ASSERT_TRUE(game.Runner().Graphics()->IsRolling);
    GiveUpPausedRun();
    StartRun();
    game.Run(1.0f);
    EXPECT_FALSE(game.Runner().Graphics()->IsRolling);
}

// The pause comes while he is still turning, and the animation has to be the one in which he
// waits, not a turn frozen halfway.
TEST_F(RunFlow, WhoPausesAtOnceWaitsOnHisMark) {
    game.OpenMenu();
    game.Press(Key::Enter);
    game.Run(0.3f);  // he still turns away from the player
    game.Press(Key('P'));
    game.Until("Paused", 0.1f);
    EXPECT_TRUE(game.Runner().Graphics()->ModelGraphics()->Animator()->State(0).IsName("OnMark"));
}

TEST_F(RunFlow, APausedRunCanBeGivenUpAndCounts) {
    StartRun();
    game.Run(1.0f);
    game.Press(Key('P'));
    game.Until("Paused", 0.1f);
    game.Settle();
    // Moves the focus onto a button, after which Enter presses that button instead of having its
    // usual meaning in the view.
    game.Press(Key::Down);
    game.Frame();
    EXPECT_TRUE(ButtonFocus::TakesEnter()) << "the arrows choose a button";
    game.Tap("Quit");
    game.Press(Key::Enter);  // no, he stays
    game.Settle();
    EXPECT_EQ(game.View(), "220_Pause");
    GiveUpPausedRun();
    EXPECT_GT(Meta::ProfileManager::Current()->Stats.Highscore, 50);
    game.Run(1.0f);
    // Quitting leads to the waiting state and must not roll on into a new run by itself.
    EXPECT_EQ(game.State(), "Reset") << "the next run waits until it is wanted";
}

TEST_F(RunFlow, ASwipeThatBeginsOnAButtonSteersAndPressesNothing) {
    Engine::Screen::SetSize({540, 960});
    StartRun();
    game.Run(0.5f);
    int swipes = 0;
    QarvoInput::Instance()->OnGestureInput.Add({&game, [&](auto) { ++swipes; }});
    auto& input = game.Part<Engine::Input>();
    // On a screen of 540 by 960 this lies on the headstart button. A move of 60 pixels makes a
    // swipe of it, so lifting the finger there must not press the button.
    input.Finger(1, Engine::TouchPhase::Began, {55, 66});
    input.Finger(1, Engine::TouchPhase::Moved, {115, 66});
    input.Finger(1, Engine::TouchPhase::Ended, {115, 66});
    game.Run(0.2f);
    EXPECT_EQ(swipes, 1);
    EXPECT_FALSE(game.FindData<BoosterSystem>()->HeadstartActive());

    const Engine::Vec2 pause = game.MiddleOf(*game.Find("Game/Pause"));
    // Two fingers at once: the first swipes in the middle of the screen while the second rests on
    // the pause button. Each is judged by itself, so both the swipe and the press count.
    input.Finger(1, Engine::TouchPhase::Began, {270, 480});
    input.Finger(2, Engine::TouchPhase::Began, pause);
    game.Frame();
    input.Finger(1, Engine::TouchPhase::Moved, {330, 480});
    game.Frame();
    EXPECT_EQ(swipes, 2);
    input.Finger(2, Engine::TouchPhase::Ended, pause);
    game.Run(0.1f);
    EXPECT_EQ(game.State(), "Paused") << "the other thumb presses what it likes";
}

TEST_F(RunFlow, ThinksAndDropsLogLinesWithoutTakingMemory) {
    StartRun();
    game.Press(Key('P'));
    game.Until("Paused", 0.1f);
    const auto machine = game.FindData<RunStateSystem>();
    // Made before the count begins, since setting up a log may take memory. Its level lets only
    // errors through, so the lines below have to be dropped before they are formatted.
    const Core::Logging::Log quiet(Core::Logging::LogChannels::Engine("Quiet", Core::Logging::LogLevel::Error));
    const long before = AllocationCount();
    for (int i = 0; i < 10; ++i) {
        machine->Update();
        quiet.InfoFormat("nobody wants to read that this is line {0} of many such lines", i);
    }
    EXPECT_EQ(AllocationCount(), before);
}

TEST(FirstRun, TeachesTheGesturesOnce) {
    // Outlives both games, so the second one finds the profile that the first has saved.
    const TestFolders folders;
    const auto coins = [] { return Meta::ProfileManager::Current()->Wallet.GetCurrency(Meta::CurrencyType::Coins); };
    int owned = 0;
    {
        Game game(Game::Player::Newcomer);
        game.OpenMenu();
        game.Run(0.5f);
        game.Press(Key::Enter);
        game.Until("BeingMoved", 20.0f);  // whoever does nothing is taken back, and the run goes on
        game.Until("Playing", 4.0f);
        // A reference, so the later check sees the timer's new value without asking again.
        const float& headstartOffer = game.FindData<BoosterSystem>()->HeadstartViewTimer;
        EXPECT_FALSE(headstartOffer > 0.0f);  // it would lead past the lessons

        Autopilot pilot(*game.Runner().Motor());
        const auto& progress = Meta::ProfileManager::Current()->Tutorial;
        // One minute at most, with up to ten keys a second.
        for (int frame = 0; frame < 60 * 60 && !progress.RunTutorialCompleted; ++frame) {
            if (frame % 6 == 0)  // a key takes some frames to become a movement
                game.Press(KeyFor(pilot.Next()));
            game.Frame();
        }
        EXPECT_TRUE(progress.RunTutorialCompleted);
        EXPECT_TRUE(headstartOffer > 0.0f);
        // Losing focus makes the game save. The writes are awaited, or the next game could read an
        // older file.
        game.Focus(false);
        Meta::ProfileSaveProcessor::WaitForWrites();
        const int found = Meta::ProfileManager::Current()->WalletOnRun.Coins;
        EXPECT_GT(found, 0);
        // Coins found during the run aren't in the main wallet yet. The next game has to add them,
        // so the sum of both is what he should own.
        owned = coins() + found;
    }
    Game next(Game::Player::Newcomer);
    next.OpenMenu();
    EXPECT_TRUE(Meta::ProfileManager::IsRunTutorialCompleted());
    EXPECT_EQ(coins(), owned) << "what he found in a run that nothing ended";
}

TEST(FirstRun, WaitsForAGestureAndHelpsWhoMakesNone) {
    Game game(Game::Player::Newcomer);
    // Counts frames of a sixtieth of a second. While a lesson waits for a gesture the game's time
    // runs slower than that.
    const auto wait = [&](float seconds) {  // of the player's time, not the game's
        for (float t = 0.0f; t < seconds; t += 1.0f / 60.0f)
            game.Frame();
    };
    game.StartRun();
    int frames = 0;
    // The lesson slows time when it wants a gesture. Ten seconds without that fail the assertion
    // below.
    while (Engine::Time::Scale() > 0.5f && ++frames < 60 * 10)
        game.Frame();
    ASSERT_LT(frames, 60 * 10);

    game.Press(Key('P'));  // a pause is no slower than ever
    game.Until("Paused", 0.2f);
    wait(0.6f);
    EXPECT_EQ(Engine::Time::Scale(), 1.0f);
    game.Press(Key('P'));
    game.Until("Playing", 4.0f);
    // The pause had normal speed, so the slow motion has to come back afterwards. Only the right
    // gesture ends it.
    wait(0.3f);
    EXPECT_LT(Engine::Time::Scale(), 0.5f);
    game.Press(Key::Left);
    wait(0.1f);
    EXPECT_EQ(Engine::Time::Scale(), 1.0f);

    const auto& progress = Meta::ProfileManager::Current()->Tutorial;
    // From here on nobody presses anything, and the lessons must still be finished in 40 seconds.
    // The loop itself goes on for 60, so that a slow end fails the check.
    for (frames = 0; !progress.RunTutorialCompleted && frames < 60 * 60; ++frames)
        game.Frame();
    EXPECT_LT(frames, 60 * 40);
}

TEST(FirstRun, GoesOnWhateverHitsTheRunnerOnHisWayBack) {
    Game game(Game::Player::Newcomer);
    game.StartRun();
    // Hits him a second time early, midway and late on his way back. Each time he first falls out
    // of a jump, so he begins above the ground and must not end below it.
    for (const float moment : {0.1f, 0.5f, 2.0f}) {
        game.Runner().Motor()->Jump();
        game.Run(0.2f);
        game.Runner().Stumble()->Kill({});
        game.Until("BeingMoved", 0.1f);
        game.Run(moment);
        game.Runner().Stumble()->Kill({});
        for (int frame = 0; frame < 60 * 4 && game.State() != "Playing"; ++frame) {
            game.Frame();
            ASSERT_GT(game.Runner().GetTransform().Position().y, -0.1f) << "he sinks into the ground";
        }
        game.Run(0.2f);
        EXPECT_EQ(game.State(), "Playing");
    }
}

TEST(FirstRun, APowerThatEndsWhileTheRunnerGetsUpDoesNotKeepHimDown) {
    Game game(Game::Player::Newcomer);
    game.StartRun();
    game.FindData<Common::EventChannel>("SneakersPickedUp")->Raise();
    game.Run(0.5f);
    game.Runner().Stumble()->Kill({});
    const Engine::Animator& animator = *game.Runner().Graphics()->ModelGraphics()->Animator();
    // Waits for the blend from lying to running, when the current state is still "Die" and the
    // next one already "Run". Only a power that ends in this short time could cut the blend off.
    for (int frame = 0; frame < 90 && !animator.NextState(0).IsName("Run"); ++frame)
        game.Frame();
    ASSERT_TRUE(animator.State(0).IsName("Die"));
    game.FindData<PowerSystem>()->RemoveAllPowers();
    game.Run(0.2f);
    EXPECT_TRUE(animator.State(0).IsName("Run"));
}

TEST_F(RunFlow, StrayKeysNeitherHangNorSkipAnything) {
    StartRun();
    // One key a frame, faster than any view can change. Whatever state they leave behind, one more
    // Enter must be enough to play on.
    for (const Key key : {Key::Enter, Key('R'), Key('P'), Key('P'), Key::Enter, Key('P'), Key::Enter}) {
        game.Press(key);
        game.Frame();
    }
    game.Run(4.0f);
    game.Press(Key::Enter);  // goes on, should it be paused
    game.Until("Playing", 4.0f);
    Crash();
    for (const Key key : {Key('P'), Key('H'), Key('B'), Key('P')}) {
        game.Press(key);
        game.Frame();
    }
    // The keys after the crash mustn't stop the offer from running out, and a new run has to start
    // as usual afterwards.
    game.Until("Reset", 8.0f);
    StartRun();
}

}  // namespace
}  // namespace QARVO::Dunrail
