/*
 * Checks what a runner shows for the things that happen to him: lane changes, rolls, stumbles,
 * death and revival, boards, shoes, outfits and effects. The tests cause them by raising motor
 * events and named channels or by calling the graphics directly, then ask the figure which
 * triggers the animator was given, which props are shown and which controller or layer is in use.
 * Many cases turn on order, such as something that ends during a flight or while the model is
 * hidden. Some checks therefore follow with no frame run in between, and others wait for a blend
 * to finish.
 */
#include "Engine/Rendering/Renderer.h"
#include "Presentation/Character/ModelAttachPoints.h"
#include "RunnerCore/Character/Entities/EntityType.h"
#include "Tests/Presentation/TestFigure.h"

namespace QARVO::Dunrail {
namespace {

TEST(CharacterGraphicsController, ShowsLaneChangesOnTheGroundAndInFlightOnly) {
    TestFigure figure;
    const auto& events = *figure.Motor->Events();
    // Raised by hand, so the motor itself stays in its lane. Negative means left and positive
    // right.
    events.OnLaneChangeStarted.Raise(-1);
    EXPECT_TRUE(figure.IsTold("LaneChangeLeft"));
    // A change by 0 lanes has no side and must show neither animation.
    events.OnLaneChangeStarted.Raise(0);
    EXPECT_FALSE(figure.IsTold("LaneChangeLeft") || figure.IsTold("LaneChangeRight"));

    figure.Graphics->StopLaneChangingAnimation = true;
    events.OnLaneChangeStarted.Raise(1);
    EXPECT_FALSE(figure.IsTold("LaneChangeRight"));
    figure.Graphics->StopLaneChangingAnimation = false;

    figure.Motor->Jump();
    figure.Run(0.1f);
    events.OnLaneChangeStarted.Raise(1);
    EXPECT_FALSE(figure.IsTold("LaneChangeRight"));
    // He is still in the air from the jump, but a flight allows what the jump forbade.
    figure.Graphics->JetpackActive = true;
    events.OnLaneChangeStarted.Raise(1);
    EXPECT_TRUE(figure.IsTold("LaneChangeRight"));
}

TEST(CharacterRotationController, TurnsHimIntoALaneChangeAndBack) {
    TestFigure figure;
    const Engine::Transform& model = figure.Graphics->ModelGraphics()->GetTransform();
    for (const float speed : {100.0f, 0.0f, 12.0f}) {  // he may hardly move for a frame
        // At speed 0 a direction taken from the velocity alone would point fully sideways. The
        // turn has to stay between 33 and 57 degrees at all three speeds.
        figure.Motor->Velocity.z = speed;
        figure.Motor->Events()->OnLaneChangeStarted.Raise(-1);
        float furthest = 0.0f;
        for (int frame = 0; frame < 30; ++frame) {
            figure.Run(1.0f / 60.0f);
            // Measures the signed way from 0, so that an angle given as 315 counts as -45 and the
            // minimum finds a turn to the left.
            furthest = std::min(furthest, Engine::DeltaAngle(0.0f, model.LocalEulerAngles().y));
        }
        EXPECT_NEAR(furthest, -45.0f, 12.0f) << speed;
        EXPECT_NEAR(Engine::DeltaAngle(0.0f, model.LocalEulerAngles().y), 0.0f, 1e-3f) << speed;
    }
}

TEST(CharacterGraphicsController, ARollIsShownOnceAndTheNextOneAgain) {
    TestFigure figure;
    // The second round shows that a finished roll does not stand in the way of the next.
    for (int i = 0; i < 2; ++i) {
        figure.Motor->Dive();
        EXPECT_TRUE(figure.Graphics->IsRolling);
        EXPECT_TRUE(figure.IsTold("Roll"));
        // A dive reported again during the roll must not start the animation anew.
        figure.Motor->Events()->OnDiveStarted.Raise();
        EXPECT_FALSE(figure.IsTold("Roll"));
        // Makes the roll really play, since IsRolling is cleared by the animation's end and not by
        // the dive.
        figure.Animator->SetTrigger("Roll");
        figure.Run(1.2f);
        EXPECT_FALSE(figure.Graphics->IsRolling) << "the animation itself tells of its end";
    }
}

// One row of the table below: what he runs into, how he is hit and whether he rides, followed by
// what must be seen.
struct StumbleCase {
    const char* name;
    HorizontalImpactType horizontal;
    VerticalImpactType vertical;
    const char* entity;
    DeathCauseType type;
    bool onBoard, isShown, hasLeaves;
};
// Only the bush sheds leaves, and only the edge on a board shows no stumble; the same edge on foot
// does.
const StumbleCase stumbles[] = {
    {"side", HorizontalImpactType::Left, VerticalImpactType::Center, "Crate", DeathCauseType::Entity, false, true,
     false},
    {"feet", HorizontalImpactType::Frontal, VerticalImpactType::Legs, "Crate", DeathCauseType::Entity, false, true,
     false},
    {"front", HorizontalImpactType::Frontal, VerticalImpactType::Center, "Crate", DeathCauseType::Entity, false, true,
     false},
    {"bush", HorizontalImpactType::Frontal, VerticalImpactType::Legs, "Bush", DeathCauseType::Entity, false, true,
     true},
    {"edge", HorizontalImpactType::Right, VerticalImpactType::Center, "", DeathCauseType::Boundary, false, true, false},
    {"edge on a board", HorizontalImpactType::Right, VerticalImpactType::Center, "", DeathCauseType::Boundary, true,
     false, false},
};
TEST(CharacterGraphicsController, EachStumbleHasItsLook) {
    for (const StumbleCase& each : stumbles) {
        SCOPED_TRACE(each.name);
        // A new figure for each row, so that triggers and effects of one case cannot pass for
        // those of the next.
        TestFigure figure;
        figure.Graphics->HoverboardActive = each.onBoard;
        DeathCause cause;
        cause.Type = each.type;
        cause.HorizontalImpact = each.horizontal;
        cause.VerticalImpact = each.vertical;
        cause.EntityType = figure.FindData<EntityType>(*each.entity ? each.entity : "none");
        figure.Info->Stumble()->OnStumble.Raise(cause);

        EXPECT_EQ(figure.IsTold("Stumble"), each.isShown);
        // Holds for every row, even for the one whose stumble itself is not shown.
        EXPECT_EQ(figure.Shown("DizzyStars"), 1) << "the sign that the next one ends the run";
        // The flag counts as 0 or 1, so two sets of leaves would fail as well.
        EXPECT_EQ(figure.Shown("BushLeaves"), each.hasLeaves);

        // Marks the cause as a second stumble while the first still lasts.
        cause.WasStumbling = true;
        figure.Info->Stumble()->OnStumble.Raise(cause);
        EXPECT_FALSE(figure.IsTold("Stumble")) << "he is on his way to death";
    }
}

TEST(CharacterGraphicsController, ATrainThrowsHimAtTheCameraAndAllElseIntoTheGuardsHands) {
    // The same train both times; only the height of the hit decides. In the centre it throws him,
    // at the legs he dies as from anything else.
    for (const auto height : {VerticalImpactType::Center, VerticalImpactType::Legs}) {
        TestFigure figure;
        DeathCause cause;
        cause.Type = DeathCauseType::Entity;
        cause.EntityType = figure.FindData<EntityType>("MovingTrain");
        cause.HorizontalImpact = HorizontalImpactType::Frontal;
        cause.VerticalImpact = height;
        figure.Info->Stumble()->Kill(cause);

        const bool isThrown = height == VerticalImpactType::Center;
        EXPECT_EQ(figure.IsTold("HitByMovingTrain"), isThrown);
        EXPECT_EQ(figure.IsTold("Die"), !isThrown);
        figure.Run(1.0f);
        // A second is enough for the layer to fade in fully after an ordinary death; when he is
        // thrown it has to stay off.
        EXPECT_EQ(figure.Animator->LayerWeight(5), isThrown ? 0.0f : 1.0f);

        Engine::Transform& model = figure.Graphics->ModelGraphics()->GetTransform();
        // Stands for the way an animation may have carried the model off. Reviving must bring it
        // back to its origin.
        model.SetLocalPosition({3, 0, 9});
        figure.Raise("PlayerRevived");
        EXPECT_EQ(model.LocalPosition(), Engine::Vec3());
        EXPECT_TRUE(figure.IsTold("RunStart") && figure.IsTold("Roll"));
        EXPECT_TRUE(figure.Info->Stumble()->IsAlive());
        figure.Raise("PlayerRevived");
        // Paused in the same frame as the revival: the pose and the layer have to be right at
        // once, without a blend.
        figure.Graphics->PauseAnimator();  // for the countdown
        EXPECT_TRUE(figure.Animator->State(0).IsName("OnMark"));
        EXPECT_EQ(figure.Animator->LayerWeight(5), 0.0f);
        figure.Graphics->UnpauseAnimator();
        figure.Run(0.2f);
        // Nothing left over from the death may fade the layer in again once the animator goes on.
        EXPECT_EQ(figure.Animator->LayerWeight(5), 0.0f);
    }
}

TEST(CharacterGraphicsController, ABoardComesBackAfterAFlightWhileTheRunGoesOn) {
    TestFigure figure;
    // True only for a board that exists and is visible with all its parents; one that is merely
    // hidden counts as gone.
    const auto board = [&] {
        const auto& object = figure.Graphics->PropsController()->CurrentHoverboard();
        return object && object->IsActiveInTree();
    };
    EXPECT_FALSE(board());
    figure.Raise("HoverboardOn");
    EXPECT_TRUE(board());
    EXPECT_TRUE(figure.Graphics->IsDefaultBoardActive());
    figure.Motor->Events()->OnFlightStarted.Raise();
    EXPECT_FALSE(board());
    EXPECT_EQ(figure.Shown("PropJetpack"), 1);
    figure.Motor->Events()->OnFlightFinished.Raise();
    EXPECT_TRUE(board());

    figure.Motor->Events()->OnFlightStarted.Raise();
    // The run ends during the flight, so its end has no board to bring back.
    figure.FindData<Common::BoolVariable>("IsInPlay")->SetValue(false);
    figure.Motor->Events()->OnFlightFinished.Raise();
    EXPECT_FALSE(board());
}

TEST(CharacterGraphicsController, ALentBoardGivesThePlayersOwnBack) {
    TestFigure figure;
    const auto lent = std::make_shared<Hoverboard>();
    // Without callbacks nobody is told when the board is there, so the test simply gives the
    // loading a fifth of a second.
    const auto loader =
        std::make_shared<HoverboardLoader>("default", BoardPurpose::Run, std::vector<std::string>(), nullptr, nullptr);
    loader->Load();
    figure.Run(0.2f);
    figure.Raise("HoverboardOn");
    figure.Graphics->ShowRandomHoverboard(lent, loader);
    EXPECT_TRUE(figure.Graphics->IsRandomBoardActive());
    // The first end takes away only the lent board and uncovers his own; it needs a second one to
    // end that too.
    figure.Raise("HoverboardOff");
    EXPECT_TRUE(figure.Graphics->IsDefaultBoardActive());
    figure.Raise("HoverboardOff");
    EXPECT_EQ(figure.Graphics->CurrentHoverboard(), nullptr);

    // Now he rides nothing when the board is lent, so a single end leaves him without any.
    figure.Graphics->ShowRandomHoverboard(lent, loader);
    figure.Raise("HoverboardOff");
    EXPECT_EQ(figure.Graphics->CurrentHoverboard(), nullptr) << "he had none before";
}

TEST(CharacterGraphicsController, ThePlayersOwnBoardWaitsUntilAFlightIsOver) {
    TestFigure figure;
    const auto loader =
        std::make_shared<HoverboardLoader>("default", BoardPurpose::Run, std::vector<std::string>(), nullptr, nullptr);
    loader->Load();
    figure.Run(0.2f);
    figure.Raise("HoverboardOn");
    figure.Graphics->ShowRandomHoverboard(std::make_shared<Hoverboard>(), loader);
    figure.Motor->Events()->OnFlightStarted.Raise();
    // The lent board ends in mid-flight. His own takes its place at once but stays hidden until
    // the flight is over.
    figure.Raise("HoverboardOff");

    const auto& board = figure.Graphics->PropsController()->CurrentHoverboard();
    EXPECT_FALSE(board->IsActiveInTree());
    figure.Motor->Events()->OnFlightFinished.Raise();
    EXPECT_TRUE(board->IsActiveInTree());
}

TEST(CharacterGraphicsController, ALentBoardWaitsForHisLandingAndLooksAsBefore) {
    TestFigure figure;
    const auto loader =
        std::make_shared<HoverboardLoader>("bouncer", BoardPurpose::Run, std::vector<std::string>(), nullptr, nullptr);
    loader->Load();
    figure.Run(0.2f);
    // Gives the name of the visible board. The checks compare only its beginning, as a spawned
    // copy may carry a longer name.
    const auto look = [&] {
        const auto& board = figure.Graphics->PropsController()->CurrentHoverboard();
        return board && board->IsActiveInTree() ? board->Name() : "none";
    };
    const auto& events = *figure.Motor->Events();
    // Both orders must end alike: lent on the ground and hidden by a flight, or lent during the
    // flight and not shown until it ends.
    for (const bool isLentInFlight : {false, true}) {
        SCOPED_TRACE(isLentInFlight);
        figure.Raise("SneakersOn");
        if (isLentInFlight)
            events.OnFlightStarted.Raise();
        figure.Graphics->ShowRandomHoverboard(std::make_shared<Hoverboard>(), loader);
        if (!isLentInFlight) {
            EXPECT_TRUE(look().starts_with("board_bouncer"));
            events.OnFlightStarted.Raise();
        }
        EXPECT_EQ(look(), "none");
        events.OnFlightFinished.Raise();
        EXPECT_TRUE(look().starts_with("board_bouncer")) << look();

        // Ending the board must give back the animations of the sneakers, which have been on since
        // the start of the round, and not those of plain running.
        figure.Raise("HoverboardOff");
        EXPECT_EQ(look(), "none");
        EXPECT_EQ(figure.Animator->Controller()->Name(), "TorvinSneakers") << "he still wears them";
        // Taken off again, so that the second round begins like the first.
        figure.Raise("SneakersOff");
    }
}

TEST(CharacterGraphicsController, WhatBeginsOrEndsBelowATrainShowsWhenHeComesUp) {
    TestFigure figure;
    // Raises the given channels while the model is hidden by the teleport, then brings it back and
    // leaves half a second for the blend. What happened meanwhile must not be lost.
    const auto takeStairs = [&](std::initializer_list<const char*> meanwhile) {
        figure.Run(0.5f);
        figure.Motor->Events()->OnTeleportingStarted.Raise();
        EXPECT_FALSE(figure.Graphics->ModelGraphics()->Object().IsActiveInTree());
        for (const char* const channel : meanwhile)
            figure.Raise(channel);
        figure.Motor->Events()->OnTeleportingFinished.Raise();
        figure.Run(0.5f);
    };
    constexpr int riding = 4;
    figure.Raise("SneakersOn");
    // Two changes in one passage: the sneakers' controller has to give way and the riding layer
    // has to come in.
    takeStairs({"SneakersOff", "HoverboardOn"});
    EXPECT_EQ(figure.Animator->Controller()->Name(), "TorvinRun");
    EXPECT_EQ(figure.Animator->LayerWeight(riding), 1.0f);
    takeStairs({"HoverboardOff"});
    EXPECT_EQ(figure.Animator->LayerWeight(riding), 0.0f);
}

TEST(CharacterGraphicsController, TheNextRunMayBeginInTheFrameThatEndedTheLastOne) {
    TestFigure figure;
    DeathCause cause;
    cause.HorizontalImpact = HorizontalImpactType::Frontal;
    figure.Info->Stumble()->Kill(cause);
    figure.Run(1.0f);
    // Reset and start follow each other without a frame between them. The reset must not swallow
    // the start, or he would stay in the pose of his death.
    figure.Graphics->OnReset();
    figure.Graphics->OnStartRun();
    figure.Run(0.3f);
    EXPECT_TRUE(figure.Animator->State(0).IsName("RunStart"));
}

TEST(CharacterGraphicsController, TheSameOutfitAgainChangesNothing) {
    TestFigure figure;
    // Serves as a mark: setting up the animator anew would lose it. OnReset below does clear it,
    // which shows that the mark can be lost.
    figure.Animator->SetBool("HasMagnet", true);
    figure.Graphics->AssignCharacterOutfit(figure.FindData<OutfitRunConfig>("torvin_default_run"));
    EXPECT_TRUE(figure.Animator->GetBool("HasMagnet"));
    figure.Graphics->OnReset();
    EXPECT_FALSE(figure.Animator->GetBool("HasMagnet"));
}

TEST(CharacterGraphicsController, SomethingMovesOnEachRunnersBack) {
    TestFigure figure;
    // Takes local positions and angles, so that his running along does not count as movement of
    // the things on his back. The attach point is looked up each time, since the outfit changes
    // between runners.
    const auto poses = [&] {  // of all that hangs there
        std::vector<Engine::Vec3> all;
        const auto back = figure.Graphics->GetAttachPoint(figure.FindData<ModelAttachPointType>("AtBack"));
        for (const auto& part : back->Object().FindAll<Engine::Renderer>(Engine::Scope::ActiveTree))
            all.insert(all.end(), {part->GetTransform().LocalPosition(), part->GetTransform().LocalEulerAngles()});
        return all;
    };
    for (const char* const runner :
         {"torvin", "sprocka", "fennel", "pim", "odile", "agda", "rollo", "glub", "boxley", "tika", "mellow", "oomi"}) {
        figure.Graphics->AssignCharacterOutfit(figure.FindData<OutfitRunConfig>(runner + std::string("_default_run")));
        figure.Run(0.5f);
        const auto before = poses();
        figure.Run(0.1f);
        // A runner with nothing on his back fails too, because two empty lists are equal.
        EXPECT_NE(poses(), before) << runner;
    }
}

TEST(CharacterGraphicsController, JumpingShoesThatEndLeaveHimRunningEvenAfterAMenu) {
    TestFigure figure;
    // The menu's animations are in use when the outfit comes. They must not be what is put back
    // once the shoes end.
    figure.Graphics->ModelGraphics()->UseMenuAnimations();
    figure.Graphics->AssignCharacterOutfit(figure.FindData<OutfitRunConfig>("sprocka_default_run"));
    figure.Raise("SneakersOn");
    // A different runner, yet the same controllers: they are shared and keep the one name.
    EXPECT_EQ(figure.Animator->Controller()->Name(), "TorvinSneakers");
    figure.Raise("SneakersOff");
    EXPECT_EQ(figure.Animator->Controller()->Name(), "TorvinRun");
}

TEST(CharacterPropsController, ShoesStayAsLongAsAnybodyWantsThem) {
    TestFigure figure;
    CharacterPropsController& props = *figure.Graphics->PropsController();
    // Each call counts, also a repeated one by the same owner. Three are added and two removed, so
    // the motor still holds one and the shoes stay until that is gone too.
    props.AddSneakerOwner(*figure.Motor);
    props.AddSneakerOwner(*figure.Motor);
    props.AddSneakerOwner(*figure.Info);
    props.RemoveSneakerOwner(*figure.Motor);
    props.RemoveSneakerOwner(*figure.Info);
    EXPECT_EQ(figure.Shown("Jumpers"), 1);
    props.RemoveSneakerOwner(*figure.Motor);
    EXPECT_EQ(figure.Shown("Jumpers"), 0);
}

TEST(CharacterEffectsController, WhatWentBackByItselfIsNotGivenBackAgain) {
    TestFigure figure;
    CharacterEffectsController& effects = *figure.Graphics->EffectsController();
    // Showing twice must not make two, for the shadow as for the leaves below.
    effects.ShowShadow();
    effects.ShowShadow();
    EXPECT_EQ(figure.Shown("BlobShadow"), 1);

    effects.ShowBushLeaves();
    effects.ShowBushLeaves();
    EXPECT_EQ(figure.Shown("BushLeaves"), 1);
    // Long enough for the leaves to end and go back without being hidden by anyone.
    figure.Run(1.2f);
    EXPECT_EQ(figure.Shown("BushLeaves"), 0);
    // The same template is asked for again, so this may be the very object that the controller
    // showed before. Hiding the leaves now must not touch it.
    const auto other = effects.PlayEffectOnCharacter(
        Engine::Ref(*Engine::ContentStore::Current().FindTemplate("BushLeaves")), {}, true);
    other->SetParent(&effects.GetTransform(), false);
    effects.HideBushLeaves();
    EXPECT_TRUE(other->Object().IsActive()) << "it serves somebody else by now";
}

TEST(CharacterEffectsController, ShowsARingForEachTierOneAfterTheOther) {
    TestFigure figure;
    CharacterEffectsController& effects = *figure.Graphics->EffectsController();
    // Counts the rings in all scenes whose scale is above zero, as one that has not yet begun to
    // grow is not seen. Returning false keeps the search going to the end.
    const auto playing = [&] {
        int rings = 0;
        Engine::SearchScenes([&](Engine::Component& component) {
            const auto* animator = dynamic_cast<Engine::Animator*>(&component);
            rings += animator && component.GetTransform().Parent() &&
                     component.GetTransform().Parent()->Name().starts_with("ScoreRing") &&
                     component.GetTransform().LocalScale().x > 0.0f;
            return false;
        });
        return rings;
    };
    effects.ShowScoreBoosterEffects(2, false);
    // The rings start one after another: after 0.08 seconds there is one, after 0.18 the second
    // has joined it.
    figure.Run(0.08f);
    EXPECT_EQ(playing(), 1);
    figure.Run(0.1f);
    EXPECT_EQ(playing(), 2);
    effects.ShowScoreBoosterEffects(3, true);
    figure.Run(0.25f);
    // Three and not five: the rings of the earlier call no longer add to the count.
    EXPECT_EQ(playing(), 3);
}

}  // namespace
}  // namespace QARVO::Dunrail
