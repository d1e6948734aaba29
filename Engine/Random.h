#pragma once

#include <cstdint>
#include <iterator>
#include <utility>

namespace Engine {

/// The source for looks and small choices. The track draws from a generator of its own: mixing the two would
/// change the track that a seed gives.
class Random {
public:
    static void Seed(std::uint32_t seed);
    static float Value();                      // 0 to 1, both possible
    static int Range(int min, int max);        // max is left out; min when there is nothing between them
    static float Range(float min, float max);  // both possible

    /// One of a list that isn't empty.
    template <class List>
    static decltype(auto) Element(List&& list) {
        return std::forward<List>(list)[Range(0, static_cast<int>(std::size(list)))];
    }
};

}  // namespace Engine
