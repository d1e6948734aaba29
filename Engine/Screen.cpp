#include "Engine/Screen.h"

#include "Engine/PerWorld.h"

namespace Engine {

static PerWorld<std::optional<Vec2>> size;

Vec2 Screen::Size() { return (*size).value_or(Vec2{540.0f, 960.0f}); }
void Screen::SetSize(Vec2 pixels) { *size = pixels; }

}  // namespace Engine
