#include "DevTools/ViewCheck.h"
#include "DevTools/ViewPreview.h"
#include "Engine/Platform/DateTime.h"
#include "Engine/Screen.h"
#include "Tests/Game.h"
#include "Tests/KeepsPicture.h"
#include "Tests/Server/ServedByBackEnd.h"

#include <time.h>

namespace QARVO::Dunrail {
namespace {

struct Window {
    const char* name;
    Engine::Vec2 pixels;
    float notch;
};
void PrintTo(const Window& window, std::ostream* out) { *out << window.name; }

/// With examples of what code will write. This one finds the word that is too long for its button.
class EveryView : public testing::TestWithParam<Window> {};

TEST_P(EveryView, CanBeReadAndTouched) {
    const auto [name, pixels, notch] = GetParam();
    const Engine::ChosenClock day(*Engine::DateTime::From(2030, 6, 5, 12));  // a Wednesday: a board has its own
    Game game;
    game.OpenMenu();
    game.Part<Engine::Input>().SetHasKeyboard(notch == 0.0f);  // a phone names other gestures
    Engine::Screen::SetSafeArea(Engine::Rect{{}, {pixels.x, pixels.y - notch}});
    Engine::Screen::SetSize(pixels);
    DevTools::ViewPreview preview("all");
    int views = 0;
    std::string faults;
    do {
        for (int frame = 0; !preview.IsStill(); ++frame) {
            ASSERT_LT(frame, 600) << "a view doesn't open";
            preview.Update();
            game.Frame();
        }
        for (const std::string& fault : DevTools::FindFaultsOfView())
            faults += "\n" + preview.Shown() + " " + fault;
        ++views;
    } while (preview.ShowNext());
    EXPECT_EQ(faults, "");
    EXPECT_GT(views, 15);
}
INSTANTIATE_TEST_SUITE_P(InEachWindow, EveryView,
                         testing::Values(Window{"short", {540.0f, 960.0f}, 0.0f},
                                         Window{"long with a notch", {1080.0f, 2400.0f}, 100.0f},
                                         Window{"wide", {1280.0f, 720.0f}, 0.0f}));

/// On some days an offer or a city opens by itself.
TEST(EachView, ShowsItselfOnEveryWeekday) {
    const BackEndOfATest backEnd;  // it has a letter
    std::string others;
    for (int day = 4; day < 11; ++day) {
        const Engine::ChosenClock clock(*Engine::DateTime::From(2027, 1, day, 12));
        Game game(Game::Player::Newcomer);
        DevTools::ViewPreview preview("all");
        do {
            for (int frame = 0; !preview.IsStill(); ++frame) {
                ASSERT_LT(frame, 100) << "a view doesn't open";
                preview.Update();
                game.Step(0.1f);
            }
            // A prize tells its name in a view of its own.
            if (game.View() != (preview.Shown() == "501_Reward" ? "510_RewardDetails" : preview.Shown()))
                others += "\n" + std::to_string(day) + " January: " + game.View() + " in place of " + preview.Shown();
        } while (preview.ShowNext());
    }
    EXPECT_EQ(others, "");
}

double ProcessorTime() {  // of this thread, milliseconds
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
}

/// `VIEW_COSTS=1` tells the slowest frame of each opening. On a quiet machine none takes more than 33 ms.
TEST(EachView, Opens) {
    Game played;
    Engine::KeepsPicture graphics(played);
    graphics.camera.SetEnabled(false);
    played.OpenMenu();
    DevTools::ViewPreview preview("all");
    do {
        double cost = 0.0;
        for (int frame = 0; !preview.IsStill(); ++frame) {
            ASSERT_LT(frame, 600) << preview.Shown() << " doesn't open";
            const double before = ProcessorTime();
            preview.Update();
            played.Frame();
            cost = std::max(cost, ProcessorTime() - before);
        }
        if (std::getenv("VIEW_COSTS"))
            std::printf("%6.2f ms  %s\n", cost, preview.Shown().c_str());
    } while (preview.ShowNext());
}

}  // namespace
}  // namespace QARVO::Dunrail
