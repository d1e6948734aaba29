#include "Engine/Screen.h"

#include "Engine/PerWorld.h"

namespace Engine {

namespace {
struct Shown {
    Vec2 size{540.0f, 960.0f};
    std::optional<Rect> safeArea;
    ScreenOrientation orientation = ScreenOrientation::Portrait;
};
PerWorld<Shown> shown;
}  // namespace

Vec2 Screen::Size() { return shown->size; }
/// A window of which nothing is left keeps the size that it had: much is divided by it.
void Screen::SetSize(Vec2 pixels) {
    if (pixels.x > 0.0f && pixels.y > 0.0f)
        shown->size = pixels;
}
Rect Screen::SafeArea() { return shown->safeArea.value_or(Rect{{}, shown->size}); }
void Screen::SetSafeArea(std::optional<Rect> area) { shown->safeArea = area; }
ScreenOrientation Screen::Orientation() { return shown->orientation; }
void Screen::SetOrientation(ScreenOrientation orientation) { shown->orientation = orientation; }

}  // namespace Engine
