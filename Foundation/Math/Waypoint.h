#pragma once

#include "Engine/Math.h"

/// A point on a path, and where along it.
struct Waypoint {
    Engine::Vec3 p;
    float t = 0.0f;

    void CopyFrom(const Waypoint& other) { *this = other; }
};
