/*
 * Answers the age question by arrows, touch, dragging and digits, and checks the shown years and
 * the stored answers. Each test begins with Open, which clears the earlier answer and goes to the
 * screen, so one test can go through it several times. What is shown is read from the label, and
 * what is stored from the consent data of the current profile.
 */
#include "GameData/GameDataManager.h"
#include "GameData/Records/General.h"
#include "Profile/ProfileManager.h"
#include "Profile/ProfileModel.h"
#include "Tests/Screens.h"

namespace QARVO::Dunrail {

using Meta::ConsentStatus;

struct AgeGate : testing::Test {
    AgeGate() {
        game.OpenMenu();
        game.Settle();
    }
    void Open() {
        // The answers are cleared before the screen opens, so that it starts with no age, shown as
        // "_ _".
        answers.Consent = ConsentStatus::Default;
        answers.Age = 0;
        game.FindData<ViewConfig>("015_AgeGate")->NavigateToHere();
        game.Settle();
        EXPECT_EQ(Age(), "_ _");
    }
    std::string Age() { return game.Text("Age/Years"); }

    ScreenGame game;
    // Declared after game, so the game is up before the current profile is asked for.
    Meta::DataConsentModel& answers = Meta::ProfileManager::Current()->DataConsent;
};

/// What the player answers, by touch and by keys.
TEST_F(AgeGate, AsksOnlyWhoIsOldEnoughForHisConsent) {
    // The limit itself is old enough: 15 is stored without asking, 16 leads on to the consent.
    Meta::GameDataManager::Instance().AgeGroups()->DataConsentAge.DefaultAge = 16;
    const auto tell = [&](int age, bool isByKey) {
        Open();
        for (int year = 0; year < age; ++year) {
            // The first press goes from "_ _" to 1, so the number of presses is the age.
            game.Press(Engine::Key::Right);
            game.Frame();
        }
        EXPECT_EQ(Age(), std::to_string(age));
        isByKey ? game.Press(Engine::Key::Enter) : game.Tap("Age/Next");  // the arrows have led to no other button
        game.Run(0.2f);
    };

    tell(15, false);
    EXPECT_EQ(answers.Consent, ConsentStatus::NotAsked);
    EXPECT_EQ(answers.Age, 15);
    EXPECT_NE(game.View(), "015_AgeGate");

    tell(16, true);
    game.Frame();  // the device might ask something of its own first
    game.Tap("Notice/Ok");
    game.Tap("Consent/Yes");
    EXPECT_EQ(answers.Consent, ConsentStatus::Given);
    EXPECT_NE(game.View(), "015_AgeGate");
}

TEST_F(AgeGate, IsToldByAKnobThatCanBeTakenAnywhere) {
    Open();
    const float width = Engine::Screen::Size().x;
    // The finger lands a little left of the knob's middle. With the steps below it moves at +0.18
    // of the width and lets go at +0.38.
    Engine::Vec2 finger = game.MiddleOf(*game.Find("Line/Handle")) - Engine::Vec2{0.02f * width, 0.0f};
    for (const auto phase : {Engine::TouchPhase::Began, Engine::TouchPhase::Moved, Engine::TouchPhase::Ended}) {
        game.Part<Engine::Input>().Finger(0, phase, finger);
        game.Frame();
        finger.x += 0.2f * width;
    }
    EXPECT_NE(Age(), "_ _");
}

TEST_F(AgeGate, CountsOnWhileAnArrowIsHeld) {
    Open();
    auto& keyboard = game.Part<Engine::Input>();
    keyboard.Press(Engine::Key::Right);
    for (int year = 1; year < 40; ++year) {
        keyboard.Repeat(Engine::Key::Right);
        // The press and 39 repeats make 40. The last frame comes at 39, which 3 divides, so no
        // repeat is left unseen.
        if (year % 3 == 0)  // a slow frame sees several
            game.Frame();
    }
    EXPECT_EQ(Age(), "40");
}

TEST_F(AgeGate, CanBeToldInDigits) {
    Open();
    const auto type = [&](char key) {
        if (key == '.')
            game.Run(2.1f);
        else if (key == '<')
            game.Part<Engine::Input>().Erase();
        else
            game.Game::Press(Engine::KeyNamed(std::string("Keypad ") + key));
    };
    struct Case {
        std::string_view keys;  // "." is a pause, "<" erases
        std::string_view age;
    };
    // A third digit pushes out the first, so 135 becomes 35, yet 100 counts as over the top. A
    // pause starts a new age, and a leading zero is dropped.
    for (const auto& [keys, age] :
         {Case{"43", "43"}, {"135", "35"}, {"100", "65+"}, {"3.4", "4"}, {"70", "65+"}, {"07", "7"}}) {
        for (const char key : keys)  // all in one frame, unless he pauses
            type(key);
        game.Frame();
        EXPECT_EQ(Age(), age) << keys;
        type('.');
    }
    // Here each key has its own frame but no pause, so the digits still belong together. Erasing
    // the last one leaves 0, not "_ _".
    for (const auto& [key, age] : {std::pair('3', "3"), {'4', "34"}, {'<', "3"}, {'5', "35"}, {'<', "3"}, {'<', "0"}}) {
        type(key);
        game.Frame();
        EXPECT_EQ(Age(), age) << key;
    }

    // Enter comes in the same frame as the digits and must still confirm both of them. They follow
    // on the 0 left above.
    for (const auto key : {Engine::Key('3'), Engine::Key('4'), Engine::Key::Enter})
        game.Game::Press(key);
    game.Run(0.2f);
    EXPECT_EQ(answers.Age, 34);
}

}  // namespace QARVO::Dunrail
