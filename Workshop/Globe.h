#pragma once

#include "Workshop/MeshFolder.h"
#include "Workshop/Shapes.h"

namespace Workshop {

/// Makes a globe of radius 2.5 from a ".globe" file:
///
///     sea Water
///     land 63 White                    from that latitude on, north or south of the equator
///     ..132.1151135999996......        a row of 6 degrees, from latitude 84 down; each sign is 6 degrees, from
///                                      longitude -180 on, and a digit the share of land
///
/// For boats it also makes a template "NAMECoasts", with a copy of "Coast" wherever land meets the sea.
void WriteGlobe(const Recipe& recipe, const Shapes& shapes, MeshFolder& folder);

}  // namespace Workshop
