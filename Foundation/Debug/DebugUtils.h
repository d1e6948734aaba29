#pragma once

#include "Engine/Math.h"

#include <functional>
#include <string>

namespace Engine {
class Transform;
}

namespace QARVO::Common {

/// Shows developers what cannot be seen. Nothing uses it yet.
class DebugUtils {
public:
    using LineDrawFunc = std::function<void(Engine::Vec3 from, Engine::Vec3 to)>;

    /// Draws a curve through so many points of it.
    static void DrawFunction(const std::function<Engine::Vec3(float)>& f, float tmin, float tmax, int segments,
                             const LineDrawFunc& drawFunc);

    /// The names from the root down, each a little further in.
    static std::string FormattedTransformHierarchyString(const Engine::Transform* transform);
};

}  // namespace QARVO::Common
