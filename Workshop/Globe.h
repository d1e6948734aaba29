#pragma once

#include "Workshop/Shapes.h"

namespace Workshop {

/// Makes a globe of radius 2.5 from a map of signs: rows of 6 degrees from latitude 84 down, each sign 6 degrees from
/// longitude -180 on. A digit is the share of land.
///
///     sea Water
///     land 63 White                    from that latitude on, north or south of the equator
///     map
void WriteGlobe(const Recipe& recipe, const Shapes& shapes, const std::filesystem::path& folder);

}  // namespace Workshop
