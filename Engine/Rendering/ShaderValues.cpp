/*
 * Numbers the names of shader values from 0, in the order in which they are first asked for, and
 * keeps global values in a list with that number as index. The numbers hold for the whole program,
 * the values for one world.
 */
#include "Engine/Rendering/ShaderValues.h"

#include "Engine/PerWorld.h"

#include <deque>

namespace Engine {

// Made by the first call, so it doesn't matter which static object asks first.
static std::deque<std::string>& Names() {
    static std::deque<std::string> names;  // tables of the game are filled before main
    return names;
}
int PropertyId(std::string_view name) {
    auto& names = Names();
    const auto known = std::find(names.begin(), names.end(), name);
    if (known != names.end())
        return static_cast<int>(known - names.begin());
    names.emplace_back(name);
    return static_cast<int>(names.size()) - 1;
}

static PerWorld<std::vector<float>> globals;

void SetGlobalFloat(int id, float value) {
    const auto place = static_cast<std::size_t>(id);
    // Places skipped on the way hold 0: setting id 5 in an empty list makes six.
    if (globals->size() <= place)
        globals->resize(place + 1);
    (*globals)[place] = value;
}
float GlobalFloat(int id) {
    const auto place = static_cast<std::size_t>(id);
    const std::vector<float>& values = *globals;
    return place < values.size() ? values[place] : 0.0f;
}

Vec2 WorldBend() {
    static const int x = PropertyId("_BendX"), y = PropertyId("_BendY");
    return {GlobalFloat(x), GlobalFloat(y)};
}

}  // namespace Engine
