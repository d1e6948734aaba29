#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

namespace Workshop {

/// Values by name, as a formula sees them.
using Variables = std::map<std::string, double, std::less<>>;

/// Works out a formula as one writes it by hand: "12 + 68 max(0, c)", "1.2 sin 4 pi u", "5.6+11.25k".
///
/// Numbers and names that stand side by side are multiplied. A function without brackets takes the whole
/// product behind it. Angles of sin and cos are radians. Known: sin, cos, abs, sqrt, max, min, and
/// ramp(from, to, x), which rises softly from 0 to 1 between the two.
double Evaluate(std::string_view formula, const Variables& variables = {});  // throws a RecipeError

}  // namespace Workshop
