/*
 * Turns raw draws into ranges, and supplies a generator seeded by the clock and one fed by the
 * engine's global random.
 */
#include "Foundation/Random/QarvoRandom.h"

#include "Engine/Platform/DateTime.h"
#include "Engine/Random.h"

std::shared_ptr<IRandomGen> QarvoRandom::MakeRandomGen() {
    const auto ticks = static_cast<std::uint64_t>(Engine::DateTime::Now().Ticks());
    return std::make_shared<MTRandomGen>(static_cast<std::uint32_t>(ticks % 0xFFFFFFFFu));
}

int QarvoRandom::Range(int min, int max) {
    if (max <= min)
        return min;
    // Unsigned, because the distance from the lowest to the highest int doesn't fit into an int.
    const std::uint32_t span = static_cast<std::uint32_t>(max) - static_cast<std::uint32_t>(min);
    const std::uint32_t limit = 0xFFFFFFFFu / span * span;
    std::uint32_t draw = NextUint();
    while (draw > limit)
        draw = NextUint();
    // The sum may wrap around, which is how negative bounds work: for Range(-1, 2), a remainder of
    // 2 gives 0xFFFFFFFF + 2, which is 1.
    return static_cast<int>(static_cast<std::uint32_t>(min) + draw % span);
}

// Takes one draw, or none when the range is empty.
float QarvoRandom::Range(float min, float max) { return max > min ? (max - min) * Value() + min : min; }

std::uint32_t EngineRandomGen::NextUint() {
    constexpr auto limits = std::numeric_limits<std::int32_t>();
    return static_cast<std::uint32_t>(Engine::Random::Range(limits.min(), limits.max()));
}

float EngineRandomGen::NextFloat() { return Engine::Random::Value(); }

QarvoRandom& EngineRandomGen::DefaultRandom() {
    static QarvoRandom random(std::make_shared<EngineRandomGen>());
    return random;
}
