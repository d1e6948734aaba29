#include "DevTools/ViewCheck.h"
#include "DevTools/ViewPreview.h"
#include "Engine/Screen.h"
#include "Tests/Game.h"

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
    Game game;
    game.OpenMenu();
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

}  // namespace
}  // namespace QARVO::Dunrail
