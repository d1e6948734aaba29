/*
 * Samples a function into lines for a drawing callback, and writes a transform's ancestry as
 * indented text.
 */
#include "Foundation/Debug/DebugUtils.h"

#include "Engine/SceneObject.h"

#include <algorithm>

namespace QARVO::Common {

void DebugUtils::DrawFunction(const std::function<Engine::Vec3(float)>& f, float tmin, float tmax, int segments,
                              const LineDrawFunc& drawFunc) {
    // Here segments counts points, so 5 of them between 0 and 1 lie 0.25 apart and give 4 lines.
    // With 1 or fewer the loop below never runs, and the division by segments - 1 is not reached.
    const auto point = [&](int k) {
        return f(tmin + (tmax - tmin) * static_cast<float>(k) / static_cast<float>(segments - 1));
    };
    for (int k = 1; k < segments; ++k)
        drawFunc(point(k - 1), point(k));
}
std::string DebugUtils::FormattedTransformHierarchyString(const Engine::Transform* transform) {
    std::vector<std::string> names;
    for (; transform; transform = transform->Parent())
        names.push_back(transform->Object().Name());
    std::string text;
    // The names were gathered from the transform upwards, so they are read from the back.
    for (std::size_t i = 0; i < names.size(); ++i)
        text += std::string(i, ' ') + names[names.size() - 1 - i] + "\n";
    return text;
}

}  // namespace QARVO::Common
