/*
 * Checks hoverboard rides at three depths. The first test wires a power system and one board onto
 * a bare track, those with a Game start the whole game and reach its parts by name, and the last
 * two need little more than a HoverboardSystem in a TestWorld. A ride is a Power whose effect
 * takes the crash or changes an ability, and its time and rest are read back from shared float
 * variables as fractions of one. Channels stand in for jetpacks and headstarts, so each beginning
 * is raised before its end.
 */
#include "App/AppManagers.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Rendering/ParticleSystem.h"
#include "Engine/Rendering/Renderer.h"
#include "Meta/Collection/BoardsManager.h"
#include "Presentation/Character/CharacterGraphicsController.h"
#include "Presentation/Character/CharacterPropsController.h"
#include "RunnerCore/Character/Abilities/CharacterAbility.h"
#include "RunnerCore/Character/Entities/EntityType.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/JumpUtils.h"
#include "RunnerCore/Character/Motor/MotorStates.h"
#include "RunnerCore/Powers/HoverboardPowerEffects.h"
#include "RunnerCore/Powers/HoverboardSystem.h"
#include "RunnerCore/Powers/PowerSystem.h"
#include "RunnerCore/Run/ReviveSystem.h"
#include "RunnerCore/Track/Entities/DunrailEntity.h"
#include "RunnerCore/Track/Pickups/Magnetizer.h"
#include "Tests/Game.h"
#include "Tests/Profile/ProfileStart.h"
#include "Tests/RunnerCore/MortalRunner.h"

namespace QARVO::Dunrail {
namespace {

using Engine::Ref;

// A runner on a hand-built track who owns one board. The board is permanent and waits for a double
// tap, so adding it in the constructor doesn't begin the ride; the test has to trigger it.
struct Ride : MortalRunner {
    Ride() {
        // The stumble and the effect below are handed the same channel. With two different ones, a
        // crash that the board takes would not reach both sides.
        Fill(*Stumble, {{"_playerAutoReviveEvent", Channel("Saved")}});
        const Ref characters(Data<MainCharacterSystem>("Characters"));
        auto& effect = CreateTemplate("Ride").AddComponent<HoverboardPowerEffect>();
        Fill(effect, {{"_characterSystem", characters},
                      {"_reviveSystem", Ref(Data<ReviveSystem>("Revives", {{"_mainCharacterSystem", characters}}))},
                      {"_reviveEvent", Channel("Saved")},
                      {"_durationVariable", Ref(Left)},
                      {"_cooldownVariable", Ref(Data<Common::FloatVariable>("Rest"))}});
        auto& config = Data<PowerConfig>("Board", {{"DurationType", PowerDurationType::Permanent},
                                                   {"ActivationType", PowerActivationType::DoubleTap},
                                                   {"BaseDuration", 30.0f}});
        config.EffectTemplates = {effect};
        Powers = &Data<PowerSystem>("Powers", {{"_powerTemplate", Ref(CreateTemplate("Power").AddComponent<Power>())}});
        Board = &Powers->AddPower(config);
    }

    // Its initialiser runs before the constructor's body, which already hands Left to the effect.
    // Powers and Board are null until that body fills them.
    Common::FloatVariable& Left = Data<Common::FloatVariable>("Left");
    PowerSystem* Powers = nullptr;
    Power* Board = nullptr;
};

TEST(Hoverboard, TakesTheCrashAndClearsTheWay) {
    Ride track;
    auto& crate = track.Data<EntityType>("Crate", {{"ShouldClearOnRevive", true}});
    // Two crates in his lane, 60 apart, both of a type that is cleared on a revive. The first
    // causes the crash, the second shows that the way behind it is cleared as well.
    for (const float z : {200.0f, 260.0f}) {
        auto& entity = track.Box({-30, 0, z}, {30, 17, z + 4}).Object().AddComponent<DunrailEntity>();
        TestWorld::Fill(entity, {{"_entityType", Ref(crate)}});
    }
    track.RunOn(1.0f);
    track.Powers->TriggerDoubleTap();
    // The variable holds the fraction that is left, not seconds: a fresh ride of 30 seconds reads
    // 1.0.
    EXPECT_EQ(track.Left.Value(), 1.0f);
    // Forgets what happened before the crash, so that the count of jumps below covers only the
    // rescue.
    track.Happenings.clear();

    track.RunOn(2.5f);

    EXPECT_TRUE(track.Stumble->IsAlive());
    // The ride would last 30 seconds and only 2.5 have gone by, so it is the crash that has ended
    // it.
    EXPECT_EQ(track.Board->Status(), Power::StatusType::OnCooldown);
    EXPECT_EQ(track.Left.Value(), 0.0f);
    EXPECT_GT(track.Feet().z, 300.0f);
    EXPECT_EQ(std::count_if(track.Happenings.begin(), track.Happenings.end(),
                            [](const Happening& each) { return each.what == "Jump"; }),
              1);

    track.Stumble->Kill({});  // no second board
    EXPECT_FALSE(track.Stumble->IsAlive());
}

// One board power with what is expected of it: the template of its effect, the ability that this
// effect uses, and how both behave during a jetpack flight.
struct BoardPowerCase {
    const char* effect;
    const char* ability;
    int usersInFlight;      // how many use the ability while a jetpack carries him
    bool takesWhatIsBelow;  // or he would jump over the coins above a barrier
};
const BoardPowerCase boardPowerCases[] = {{"BoardGlideEffect", "BoardGlide", 0, true},
                                          {"BoardJumpEffect", "BoardJump", 1, true},
                                          {"BoardZapEffect", "ZapLane", 0, false},
                                          {"BoardSpeedEffect", "BoardSpeed", 1, false}};

// Each pass leaves the ability without users and the magnet off, which the next pass relies on.
// The user count shows whether an effect has taken its ability, given it up for the jetpack and
// taken it again exactly once.
TEST(Hoverboard, ItsPowersStepBackForAJetpackAndEndWithTheRide) {
    Game game;
    game.StartRun();
    const auto magnet = game.Runner().JumpMagnet()->Object().Find<Engine::Collider>();
    for (const auto& [effect, name, usersInFlight, takesWhatIsBelow] : boardPowerCases) {
        auto& config = game.Data<PowerConfig>(effect);
        config.EffectTemplates = {Engine::ContentStore::Current().FindTemplate(effect)->Find<PowerEffect>()};
        const auto ability = game.FindData<RunnerCore::Character::ACharacterAbility>(name);
        Power& ride = game.FindData<PowerSystem>()->AddPower(config);
        EXPECT_EQ(ability->UserCount(), 1) << effect;
        EXPECT_EQ(magnet->IsEnabled(), takesWhatIsBelow) << effect;
        game.Channel("JetpackOn")->Raise();
        EXPECT_EQ(ability->UserCount(), usersInFlight) << effect;
        game.Channel("JetpackOff")->Raise();
        EXPECT_EQ(ability->UserCount(), 1) << effect;

        ride.Deactivate();
        // A second landing after the ride's end: an effect that still listened would take the
        // ability back, and the count would be 1 instead of 0.
        game.Channel("JetpackOff")->Raise();
        game.Run(0.6f);  // speed ends smoothly
        EXPECT_EQ(ability->UserCount(), 0) << effect;
        EXPECT_FALSE(magnet->IsEnabled()) << effect;
    }
}

// Two boards overlap here. His own is cut short after 0.2 seconds by the borrowed one, and half a
// second later both variables are near full, because one tells of the new ride and the other of
// the old board's rest.
TEST(Hoverboard, HisOwnRestsWhileHeRidesABorrowedOne) {
    Game game;
    game.StartRun();
    game.Press(Engine::Key::Space);
    game.Run(0.2f);
    game.FindData<HoverboardSystem>()->RequestRandomOwnedHoverboard();
    game.Run(0.5f);
    EXPECT_GT(game.FindData<Common::FloatVariable>("BoardLeft")->Value(), 0.9f);
    EXPECT_NEAR(game.FindData<Common::FloatVariable>("BoardCooldown")->Value(), 0.9f, 0.05f);
}

TEST(Hoverboard, ABorrowedOneKeepsItsTimeInTheAirToo) {
    Game game;
    game.StartRun();
    game.FindData<HoverboardSystem>()->RequestRandomOwnedHoverboard();
    game.Run(0.5f);
    const auto left = game.FindData<Common::FloatVariable>("BoardLeft");
    for (const auto& [begins, ends] :
         {std::pair("JetpackPickedUp", "JetpackOff"), std::pair("HeadstartEngaged", "HeadstartEnded")}) {
        game.Channel(begins)->Raise();
        // Read after the flight has begun and compared for equality two seconds later, so not even
        // one frame may be taken off the ride.
        const float before = left->Value();
        game.Run(2.0f);
        EXPECT_EQ(left->Value(), before) << begins;
        game.Channel(ends)->Raise();
        // Lets the ride go on for a while, so that the second kind of flight pauses a running
        // board and not one still held by the first.
        game.Run(1.0f);
    }
}

TEST(Hoverboard, WhoJumpsOutOfAGlideJumpsAsHighAsEver) {
    Game game;
    game.StartRun();
    CharacterMotor& motor = *game.Runner().Motor();
    // Computed from the plain config and not from the abilities, whose gravity the glide changes.
    // A jump that used the gliding gravity would end up with another velocity.
    const float velocity =
        RunnerCore::Character::JumpUtils::InitialJumpVelocity(motor.Config()->JumpHeight, motor.Config()->Gravity);
    auto& config = game.Data<PowerConfig>("Glides");
    config.EffectTemplates = {Engine::ContentStore::Current().FindTemplate("BoardGlideEffect")->Find<PowerEffect>()};
    game.FindData<PowerSystem>()->AddPower(config);

    motor.Teleport(motor.WorldPlacerPosition() + Engine::Up * 28.0f);  // he has run off a roof
    game.Run(0.1f);
    game.Press(Engine::Key('P'));
    game.Until("Paused", 0.1f);
    const float gravity = motor.Abilities()->Gravity();
    // Gravity is a signed number, and the greater one pulls less. Without this check the test
    // could pass though he never began to glide.
    ASSERT_GT(gravity, motor.Config()->Gravity);
    game.Run(2.0f);
    EXPECT_EQ(motor.Abilities()->Gravity(), gravity) << "he glides on after a pause";
    motor.Jump();

    EXPECT_EQ(motor.Velocity.y, velocity);
}

TEST(Hoverboard, AirStreamsBelowOneThatGlides) {
    Game game;
    // The board has to be owned and selected before the run starts, since the run takes the
    // selected one along.
    Meta::AppManagers::Boards().AddBoardOrUpgrade(Meta::BoardUpgradeIdentifier("drifter"), {});
    Meta::AppManagers::Boards().SelectBoard("drifter");
    game.StartRun();
    game.Press(Engine::Key::Space);
    game.Run(0.5f);
    const auto board = game.Runner().Graphics()->PropsController()->GetCurrentHoverboardRenderers().front();
    // Counts the particle systems that play anywhere below the board, hidden objects included.
    // Only the difference to the count on the ground matters, so a board may have other effects of
    // its own.
    const auto streams = [&] {
        return std::ranges::count_if(board->Object().FindAll<Engine::ParticleSystem>(Engine::Scope::WholeTree),
                                     [](const auto& each) { return each->IsPlaying(); });
    };
    const auto falls = [&] { return game.Runner().Motor()->CurrentStateAs<RunnerCore::Character::FallingState>(); };
    const auto usual = streams();
    game.Runner().Motor()->Jump();
    while (!falls())
        game.Frame();
    EXPECT_EQ(streams(), usual + 1);
    while (falls())
        game.Frame();
    EXPECT_EQ(streams(), usual);
}

// The answer must not come from within the call, but in a later step and exactly once. Ten steps
// leave room for a second answer, which would make the count 2.
TEST(Hoverboard, ARunStartsWithoutItsBoardWhenThatCannotBeLoaded) {
    TestWorld world;
    auto& system = world.Data<HoverboardSystem>("Hoverboards");
    int answers = 0;
    system.LoadSelectedRunBoard([&] { ++answers; });
    EXPECT_EQ(answers, 0);
    for (int i = 0; i < 10; ++i)
        world.Step(1.0f / 60.0f);
    EXPECT_EQ(answers, 1);
    EXPECT_FALSE(system.SelectedHoverboard());
    EXPECT_FALSE(world.errors.Take().empty()) << "the board is missing";
}

TEST(Hoverboard, ABoardThatHeDoesNotOwnGivesWayToTheDefaultOne) {
    TestWorld world;
    auto& system = world.Data<HoverboardSystem>("Hoverboards");
    Meta::LoadProfile();
    Meta::BoardsManager& boards = Meta::AppManagers::Boards();
    boards.SelectBoard("another");
    for (const std::string selected : {"", "of a friend"}) {
        boards.SelectBoard(selected);
        system.RefreshSelectedBoard();
        EXPECT_EQ(boards.SelectedBoard(), "default") << "after \"" << selected << '"';
        // Take is called in each pass, so an error of the first choice can't be counted against
        // the second. The two sides agree when an error came exactly for an empty choice.
        EXPECT_EQ(world.errors.Take().empty(), !selected.empty()) << "only none at all is an error";
    }
}

}  // namespace
}  // namespace QARVO::Dunrail
