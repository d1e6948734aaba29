/*
 * Plays the game with random input and then checks that it can still be led back to the home view.
 * Each seed starts a new game, does 400 random deeds with short pauses between them, and then
 * walks back by answering whatever view is open. A seed fixes all choices, so a failing run can be
 * repeated.
 */
#include "Tests/Screens.h"

#include <random>

namespace QARVO::Dunrail {

/// Somebody small has got hold of the phone: taps, swipes and keys in any place at any time. Nothing may fail,
/// and the back key leads home from wherever that ends.
///
/// `PLAY_SEEDS=100` plays a hundred times as long.
TEST(RandomPlay, NeverGetsStuck) {
    using Engine::Key, Engine::TouchPhase, Engine::Vec2;
    const char* const asked = std::getenv("PLAY_SEEDS");
    // Without the variable one seed is played. Text that is not a number reads as 0, and then no
    // game is played at all.
    for (unsigned seed = 1, last = asked ? static_cast<unsigned>(std::atoi(asked)) : 1u; seed <= last; ++seed) {
        SCOPED_TRACE(seed);
        std::mt19937 chance(seed);
        // The remainder is taken straight from the generator, whose sequence the standard fixes;
        // the standard distributions may differ between libraries.
        const auto below = [&chance](unsigned count) { return static_cast<unsigned>(chance() % count); };
        ScreenGame game;
        game.OpenMenu();
        game.Settle();
        Engine::Input& input = game.Part<Engine::Input>();
        for (int deed = 0; deed < 400; ++deed) {
            const Vec2 screen = Engine::Screen::Size();
            // Braces evaluate from left to right, so x is always drawn before y and a seed gives
            // the same places everywhere.
            const Vec2 place{screen.x * static_cast<float>(below(1000)) / 1000.0f,
                             screen.y * static_cast<float>(below(1000)) / 1000.0f};
            switch (below(5)) {
                case 0:
                    game.Press(std::array{Key::Up, Key::Down, Key::Left, Key::Right, Key::Enter}[below(5)]);
                    break;
                case 1:
                    // One deed in 40 is the back key (1/5 * 1/8), so the play seldom leaves a view
                    // that way.
                    if (below(8) == 0)
                        game.Press(Key::Escape);
                    break;
                default:
                    // In one touch of three a second finger mirrors the first through the middle
                    // of the screen.
                    const bool hasBothHands = below(3) == 0;
                    input.Finger(0, TouchPhase::Began, place);
                    if (hasBothHands)
                        input.Finger(1, TouchPhase::Began, screen - place);
                    game.Frame();
                    if (below(4) == 0)
                        input.Finger(0, TouchPhase::Moved, place + Vec2{0.0f, screen.y * 0.2f});
                    game.Frame();
                    input.Finger(0, TouchPhase::Ended, place);
                    if (hasBothHands)
                        input.Finger(1, TouchPhase::Ended, screen - place);
            }
            for (unsigned frames = below(40); frames > 0; --frames)
                game.Frame();
        }
        // At most 30 steps, so a game that is stuck fails the check below instead of looping
        // forever.
        for (int step = 0; step < 30 && game.View() != "100_Home"; ++step) {
            game.Settle();
            const std::string view = game.View();
            if (view == "230_Dialog") {
                game.Tap("Answers/Yes");  // stay
            } else if (view == "220_Pause") {
                game.Tap("Pause/Quit");
                // The question after Quit is whether to stay, so No is the answer that leaves.
                game.Tap("Answers/No");
            } else {
                game.Press(Key::Escape);
                game.Run(2.0f);
                if (game.View() == view)  // it wants an answer
                    game.Press(Key::Enter);
            }
            game.Run(2.0f);
        }
        EXPECT_EQ(game.View(), "100_Home");
    }
}

}  // namespace QARVO::Dunrail
