#pragma once

#include "Workshop/Recipe.h"

namespace Workshop {

/// Makes the track's chunks from maps, as one draws them from above:
///
///     JumpOne*          RollOne*
///     ....cccccccc....  .......r........       left lane
///     ........B.......  .......r......1.       middle
///     ..............1.  ....cccccccc....       right
///
/// The runner comes from the left; each column is a cell of 11.25 units. A "*" behind the name lets half of
/// the copies be mirrored. What the signs mean stands above the maps:
///
///     sign B = JumpBarrier + CoinArcSpot up 6
///     sign T = Train* start
///
/// The same sign several times in a row is one thing, which stands in the middle of its cells, with "start" where they
/// begin, or with "end" where they end: on or behind a roof only if no other roof goes on there. A "*" in a template's
/// name is how many they are: such roofs, end to end, are cleared away together, with what lies on them, for a runner
/// who is revived. "up" lifts a thing. Behind a sign with "clear" its lane stays free; behind one with "then T" stands
/// one of those signs. "with NAME TEMPLATE" adds a template at the start of a chunk, "base NAME TEMPLATE" gives the
/// chunk the components of another one, and "ground BLOCK NAME NAME..." lays other blocks under these chunks: with
/// "tracks" in place of "ground" those that know whether they lie in the shade. "beside NAME LEFT RIGHT" says what
/// stands beside a chunk, whatever its section wants.
void WriteChunks(const std::filesystem::path& file, const std::filesystem::path& folder);

}  // namespace Workshop
