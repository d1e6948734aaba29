/*
 * Plays the tutorial in a simulated game and checks which lesson can be read, how opaque it is and
 * whether it speaks of keys or of fingers. The tests raise named event channels to bring up a
 * lesson or a hint, and feed keys, touches or direct calls for what the player does. They then
 * advance time with Run or Frame and read labels and opacities. A run has to be started and under
 * way before the first of these events.
 */
#include "Engine/Ui/CanvasGroup.h"
#include "Foundation/Events/EventChannel.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "RunnerCore/Character/Input/QarvoInput.h"
#include "RunnerCore/Run/TutorialSystem.h"
#include "RunnerCore/Track/Pickups/LetterPickup.h"
#include "Screens/Banners/GameDropdowns.h"
#include "Tests/Screens.h"
#include "Tests/Server/ServedByBackEnd.h"

namespace QARVO::Dunrail {

TEST(Tutorial, PraisesForTheFirstBoardOnly) {
    ScreenGame game(Game::Player::Newcomer);
    game.StartRun();
    game.Settle();
    ASSERT_EQ(game.View(), "201_Tutorial");
    const auto words = game.Find("Words")->Find<Engine::TextLabel>();
    game.FindData<Common::EventChannel>("ArrowUp")->Raise();
    // Gives the opacity of the words 0.2 seconds after a board starts, so one check serves both
    // for the first board, expected at 1, and for a later one, expected at 0.
    const auto ride = [&] {
        game.FindData<Common::EventChannel>("HoverboardOn")->Raise();
        game.Run(0.2f);
        return words->GetColor().a;
    };
    EXPECT_EQ(ride(), 1.0f);
    EXPECT_EQ(words->Text(), "You've got it!");
    EXPECT_EQ(game.Find("Up")->Find<Engine::CanvasGroup>()->Alpha(), 0.0f) << "it stands in the same place";
    game.Run(2.3f);  // until it fades
    game.FindData<Common::EventChannel>("PlayerMoved")->Raise();
    game.Run(0.1f);
    EXPECT_EQ(words->GetColor().a, 0.0f) << "so does what he reads after a fall";
    game.Run(1.0f);
    EXPECT_EQ(ride(), 0.0f);
}

TEST(Tutorial, TeachesBesideRivalsAndTheWordOfTheDay) {
    // Declared before the game, so it exists when the game starts and is destroyed after it.
    const BackEndOfATest backEnd;  // it has rivals
    ScreenGame game(Game::Player::Newcomer);
    game.StartRun();
    game.Run(1.0f);
    EXPECT_TRUE(game.Find("Rival/Player"));

    const auto letters = game.FindData<LetterSpawner>("WordLetter");
    letters->Spawn({}, game.Runner().GetTransform());
    ASSERT_TRUE(letters->SpawnedTransform);
    // Calls the pickup's handler directly, so the runner need not reach the letter. Raising the
    // lesson right after it puts banner and lesson on the screen together.
    letters->SpawnedTransform->Find<LetterPickup>()->OnPickedUp();
    game.FindData<Common::EventChannel>("ArrowLeft")->Raise();
    game.Run(0.6f);
    const auto word = Engine::FindInScenes<WordHuntProgressDropdown>();
    ASSERT_TRUE(word);
    // Turns a height in the object's own space into one in its camera's view, as the numbers of
    // two separate rectangles could not be compared directly.
    const auto height = [](const Engine::SceneObject& object, float y) {  // on the screen
        const auto& camera = Engine::CanvasAbove(object.GetTransform())->ViewCamera();
        return camera->WorldToViewport(object.GetTransform().ToWorld({0.0f, y, 0.0f})).y;
    };
    const Engine::SceneObject &banner = word->Object(), &lesson = *game.Find("Left");
    // The lower edge of the banner must lie above the upper edge of the lesson: 0.8 against 0.7
    // passes, 0.7 against 0.8 would be an overlap.
    EXPECT_GT(height(banner, banner.GetTransform().Rectangle()->OwnRect().min.y),
              height(lesson, lesson.GetTransform().Rectangle()->OwnRect().max.y))
        << "it covers what the lesson says";
}

TEST(Tutorial, TakesALessonAwayOnceItsMoveWasMade) {
    ScreenGame game(Game::Player::Newcomer);
    game.StartRun();
    game.Settle();
    const auto text = game.Find("Up")->Find<Engine::CanvasGroup>();
    game.FindData<Common::EventChannel>("ArrowUp")->Raise();
    const auto arrow = Engine::FindInScenes<TutorialArrow>();
    ASSERT_TRUE(arrow);
    // The wrong key comes first: Left must leave the lesson at 1 and its arrow active, then Up
    // must take both away. The other way round, Left would find nothing to keep.
    for (const auto& [key, alpha] : {std::pair(Engine::Key::Left, 1.0f), {Engine::Key::Up, 0.0f}}) {
        game.Press(key);
        game.Run(0.1f);
        EXPECT_EQ(text->Alpha(), alpha);
        EXPECT_EQ(arrow->Object().IsActive(), alpha > 0.0f);
    }
}

TEST(Tutorial, TellsOfTheBoardAlsoAfterAPause) {
    ScreenGame game(Game::Player::Newcomer);
    game.StartRun();
    game.Settle();
    game.FindData<Common::EventChannel>("HoverboardHint")->Raise();
    game.Run(0.1f);
    // Pauses while the hint is still due, so the check after resuming shows that the pause did not
    // use it up.
    game.Press(Engine::Key('P'));
    game.Until("Paused", 0.1f);
    game.Settle();
    game.Press(Engine::Key('P'));
    game.Until("Playing", 4.0f);
    const auto isTold = [&] { return game.Find("Tutorial/Board")->Find<Engine::CanvasGroup>()->Alpha() > 0.0f; };
    EXPECT_TRUE(isTold());
    game.Run(4.2f);
    EXPECT_FALSE(isTold());
    EXPECT_FALSE(game.FindData<TutorialSystem>()->IsShowingHoverboardTutorialUI()) << "later boards cost one";
}

TEST(Tutorial, GivesTheBoardAlsoToWhoTapsOnItsSign) {
    ScreenGame game(Game::Player::Newcomer);
    game.StartRun();
    game.Settle();
    game.FindData<TutorialSystem>()->AllowHoverboard();
    game.FindData<Common::EventChannel>("HoverboardHint")->Raise();
    game.Run(0.1f);
    const Engine::Vec2 sign = game.MiddleOf(*game.Find("Board/Why"));
    // Two taps make four events, Began, Ended, Began, Ended, with a frame after each so that the
    // game meets them one by one.
    for (int tap = 0; tap < 2; ++tap)
        for (const auto phase : {Engine::TouchPhase::Began, Engine::TouchPhase::Ended}) {
            game.Part<Engine::Input>().Finger(0, phase, sign);
            game.Frame();
        }
    game.Run(0.2f);
    EXPECT_EQ(game.Text("Tutorial/Words"), "You've got it!");
}

TEST(Tutorial, SpeaksToTheHandThatWasUsedLast) {
    ScreenGame game(Game::Player::Newcomer);
    game.StartRun();
    game.Settle();
    game.Part<Engine::Input>().Finger(0, Engine::TouchPhase::Began, {270.0f, 300.0f});
    game.Part<Engine::Input>().Finger(0, Engine::TouchPhase::Ended, {120.0f, 300.0f});  // until then he reads of keys
    game.Run(0.1f);
    for (const auto& [channel, lesson, forKeys, forFingers] :
         {std::array{"ArrowLeft", "Left", "Press the left arrow", "Swipe left"},
          {"HoverboardHint", "Twice", "Press Space!", "Tap twice!"}}) {
        game.FindData<Common::EventChannel>(channel)->Raise();
        // Up is not the move that either lesson asks for, so it switches the wording to keys
        // without finishing the lesson.
        game.Press(Engine::Key::Up);
        game.Frame();
        EXPECT_EQ(game.Text(lesson), forKeys);
        game.Part<Engine::Input>().Finger(0, Engine::TouchPhase::Began, {270.0f, 300.0f});
        game.Frame();
        EXPECT_EQ(game.Text(lesson), forFingers);
        game.Part<Engine::Input>().Finger(0, Engine::TouchPhase::Canceled, {270.0f, 300.0f});
        EXPECT_TRUE(game.Find("Pause/Key")) << "who has used the mouse may still like to press P";
    }
}

TEST(Tutorial, NamesTheKeysUntilTheMouseHasMadeAMove) {
    ScreenGame game(Game::Player::Newcomer);
    game.StartRun();
    game.Settle();
    // A way of 0 is a plain click, -150 a swipe of 150 pixels to the left.
    const auto readsAfter = [&game](float way) {  // of the mouse, pressed
        game.Part<Engine::Input>().Finger(0, Engine::TouchPhase::Began, {270.0f, 300.0f});
        game.Part<Engine::Input>().Finger(0, Engine::TouchPhase::Ended, {270.0f + way, 300.0f});
        game.Run(0.1f);
        return game.Text("Right");
    };
    const auto arrow = game.FindData<Common::EventChannel>("ArrowRight");
    arrow->Raise();
    EXPECT_EQ(readsAfter(0.0f), "Press the right arrow") << "clicks lead nowhere";
    game.Press(Engine::Key::Right);
    game.Run(0.1f);
    EXPECT_EQ(readsAfter(0.0f), "Press the right arrow") << "he steers by keys, whatever he clicks on";
    // Raised on the gesture event itself, so a move happens though no finger has swiped; that
    // alone must not change the wording.
    QarvoInput::Instance()->OnGestureInput.Raise(GestureInputType::Right);
    EXPECT_EQ(readsAfter(0.0f), "Press the right arrow") << "after two falls, the lesson makes the move for him";
    EXPECT_EQ(readsAfter(-150.0f), "Swipe right") << "he can do it, whichever way";
    // Rewinding and raising the lesson again shows that the swipe is remembered: now even a click
    // leaves the wording for fingers.
    game.FindData<TutorialSystem>()->RewindToLastCheckpoint();
    game.Until("BeingMoved", 0.1f);
    game.Until("Playing", 5.0f);
    arrow->Raise();
    EXPECT_EQ(readsAfter(0.0f), "Swipe right") << "he was only late";
}

TEST(Tutorial, WarnsOfASecondHitOnlyWhenItEndsTheRun) {
    for (const auto& [player, alpha] : {std::pair(Game::Player::Newcomer, 0.0f), {Game::Player::Experienced, 1.0f}}) {
        ScreenGame game(player);
        game.StartRun();
        game.Settle();
        // Recovers first, so that each call is a fresh first hit and not the second one of a
        // stumble still going on.
        const auto stumble = [&game] {
            game.Runner().Stumble()->RecoverIfStumbling();
            game.Runner().Stumble()->Stumble({});
            game.Frame();
            return game.Find("Careful")->Find<Engine::CanvasGroup>()->Alpha();
        };
        EXPECT_EQ(stumble(), alpha);
        game.Press(Engine::Key::Space);  // his board takes the next one
        game.Run(0.2f);
        EXPECT_EQ(game.Find("Careful")->Find<Engine::CanvasGroup>()->Alpha(), 0.0f);
        EXPECT_EQ(stumble(), 0.0f);
    }
}

TEST(Tutorial, WarnsAgainWhomAPauseOrACrashKeptFromReading) {
    ScreenGame game;
    game.AllowSecondChances();
    DevTools::PlayOnly("TrainAisle");  // nothing stands in his way while he reads
    const auto isWarned = [&game] {
        game.Runner().Stumble()->RecoverIfStumbling();
        game.Runner().Stumble()->Stumble({});
        game.Frame();
        return game.Find("Careful")->Find<Engine::CanvasGroup>()->Alpha() > 0.0f;
    };
    game.StartRun();
    game.Settle();
    EXPECT_TRUE(isWarned());
    game.Press(Engine::Key('P'));
    game.Until("Paused", 0.1f);
    game.Settle();
    game.Press(Engine::Key('P'));
    game.Until("Playing", 4.0f);
    EXPECT_TRUE(isWarned()) << "after a pause";
    // The crash cuts the second warning short. Refusing the second chance leads to a new run in
    // the same game, so the warning must come back without a fresh start of everything.
    game.Runner().Stumble()->Kill({});
    game.UntilAsked();
    game.Tap("Answers/No");
    game.StartRun();
    game.Settle();
    EXPECT_TRUE(isWarned()) << "after a crash";
    // Only this warning gets 3.1 seconds without a break, so it is the one that counts as read.
    game.Run(3.1f);
    EXPECT_FALSE(isWarned()) << "he has read it";
}

}  // namespace QARVO::Dunrail
