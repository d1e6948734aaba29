/*
 * Draws numbers from one shared state that each draw moves on, so the same seed and order of calls
 * give the same results.
 */
#include "Engine/Random.h"

#include <chrono>

namespace Engine {

// The distributions of the standard library differ between libraries, so the draws are made here.
static std::uint64_t state = std::chrono::steady_clock::now().time_since_epoch().count();

static std::uint32_t Next() {
    state += 0x9E3779B97F4A7C15u;
    std::uint64_t mixed = state;
    mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9u;
    mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EBu;
    return static_cast<std::uint32_t>((mixed ^ mixed >> 31) >> 32);
}

void Random::Seed(std::uint32_t seed) { state = seed; }
// Keeps 24 bits, which a float holds exactly; the largest, 16777215, gives 1.
float Random::Value() { return (Next() >> 8) / 16777215.0f; }
int Random::Range(int min, int max) {
    if (max <= min)
        return min;
    // Taken in 64 bits, as max - min can overflow an int. For Range(0, 3), a draw of 0x80000000
    // gives 1.
    const auto width = static_cast<std::uint64_t>(static_cast<std::int64_t>(max) - min);
    return static_cast<int>(min + static_cast<std::int64_t>(Next() * width >> 32));
}
float Random::Range(float min, float max) { return min + (max - min) * Value(); }

}  // namespace Engine
