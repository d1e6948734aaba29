#pragma once

#include "Engine/Math.h"

#include <string_view>

namespace Engine {

/// The number by which a named value of shaders is set. The same name has the same number all the time,
/// whether or not any material knows it.
int PropertyId(std::string_view name);

/// Values that all materials see.
void SetGlobalFloat(int id, float value);
float GlobalFloat(int id);  // 0 until it is set

/// The global values _BendX and _BendY: by them, times the square of the distance from the end of the straight way
/// before the camera, the world bends to the right and up.
Vec2 WorldBend();

}  // namespace Engine
