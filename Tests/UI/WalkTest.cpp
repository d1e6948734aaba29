/*
 * Plays whole rounds through the screens, from home into a run, its pause, the settings and back
 * home, once by tapping buttons and once with the back key.
 */
#include "Tests/Screens.h"

namespace QARVO::Dunrail {

TEST(Walk, LeadsThroughARunItsPauseAndTheSettingsBackHome) {
    ScreenGame game;
    game.OpenMenu();
    game.Settle();
    // The second round starts where the first ended, so each must end at home.
    for (const bool byBackKey : {false, true}) {
        SCOPED_TRACE(byBackKey ? "by the back key" : "by taps");
        // The back key ignores the button's name, but must lead to the same view as that button.
        const auto leave = [&](const char* button) { byBackKey ? game.Back() : game.Tap(button); };
        game.Tap("Play");
        game.Until("Playing", 5.0f);
        game.Run(1.0f);
        leave("Game/Pause");
        ASSERT_EQ(game.View(), "220_Pause");
        game.Tap("Pause/Set");
        ASSERT_EQ(game.View(), "600_Settings");
        leave("Settings/Back");
        ASSERT_EQ(game.View(), "220_Pause");
        game.Tap("Pause/Quit");
        game.Navigation().GoBack();  // it may be closed without an answer
        game.Settle();
        game.Tap("Pause/Quit");
        game.Tap("Answers/No");
        game.OpenMenu();
        game.Settle();
        ASSERT_EQ(game.View(), "810_EndRun");
        leave("EndRun/Home");
        EXPECT_EQ(game.View(), "100_Home");
        EXPECT_EQ(game.Navigation().GetLastVisitedScreens(0).size(), 1u) << "nothing piles up behind it";
    }
}

}  // namespace QARVO::Dunrail
