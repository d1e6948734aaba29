#pragma once

#include "Engine/Math.h"

#include <optional>

namespace Engine {

enum class ScreenOrientation { Portrait = 1, PortraitUpsideDown, LandscapeLeft, LandscapeRight };

/// The picture that the player sees, in pixels from its lower left corner.
class Screen {
public:
    static Vec2 Size();
    static void SetSize(Vec2 pixels);
    /// What neither a notch nor round corners cover; the whole screen unless somebody sets another.
    static Rect SafeArea();
    static void SetSafeArea(std::optional<Rect> area);
    static ScreenOrientation Orientation();
    static void SetOrientation(ScreenOrientation orientation);
    static float Aspect() { return Size().x / std::max(Size().y, 1.0f); }  // width by height
};

}  // namespace Engine
