#include "Engine/Screen.h"

#include "Engine/PerWorld.h"

#include <algorithm>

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
/// Much is divided by it, and a window may be dragged until nothing is left of it.
void Screen::SetSize(Vec2 pixels) { shown->size = {std::max(pixels.x, 1.0f), std::max(pixels.y, 1.0f)}; }
Rect Screen::SafeArea() { return shown->safeArea.value_or(Rect{{}, shown->size}); }
void Screen::SetSafeArea(std::optional<Rect> area) { shown->safeArea = area; }
ScreenOrientation Screen::Orientation() { return shown->orientation; }
void Screen::SetOrientation(ScreenOrientation orientation) { shown->orientation = orientation; }

}  // namespace Engine
