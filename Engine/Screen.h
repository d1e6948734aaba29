#pragma once

#include "Engine/Math.h"

namespace Engine {

/// The picture that the player sees, in pixels.
class Screen {
public:
    static Vec2 Size();
    static void SetSize(Vec2 pixels);
    static float Aspect() { return Size().x / std::max(Size().y, 1.0f); }  // width by height
};

}  // namespace Engine
