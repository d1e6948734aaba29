/*
 * Produces the seeded stream in blocks of 624 words. Twist renews the whole block, and NextUint
 * gives out one word after another, mixing its bits on the way. The other two generators pass on
 * the draws of one they hold and log at each.
 */
#include "Foundation/Random/MTRandomGen.h"

#include "Engine/Platform/Log.h"

MTRandomGen::MTRandomGen(std::uint32_t seed, int increment)
    : _initialSeed(seed == 0 ? 1337 : seed), _randomIncrement(std::max(increment, 0)) {
    // From a zero seed the multiplication and Twist would make nothing but zeros, and so would
    // each draw.
    _mt[0] = _initialSeed;
    for (std::size_t i = 1; i < _mt.size(); ++i)
        _mt[i] = _mt[i - 1] * 69069u;

    // Skips ahead by whole blocks: increment 1000 twists twice and goes on at word 376.
    const auto drawn = static_cast<std::size_t>(_randomIncrement);
    for (std::size_t blocks = 0; blocks <= drawn / _mt.size(); ++blocks)
        Twist();
    _mti = drawn % _mt.size();
}

std::uint32_t MTRandomGen::NextUint() {
    if (_mti >= _mt.size()) {
        Twist();
        _mti = 0;
    }
    std::uint32_t y = _mt[_mti++];
    ++_randomIncrement;
    y ^= y >> 11;
    y ^= (y << 7) & 0x9D2C5680u;
    y ^= (y << 15) & 0xEFC60000u;
    y ^= y >> 18;
    OnRandomIncrementChanged.Raise(_randomIncrement);
    return y;
}

void MTRandomGen::Twist() {
    const std::size_t n = _mt.size();
    // Must run upwards in place: from k = 227 on, the word 397 further has already been renewed in
    // this pass.
    for (std::size_t k = 0; k < n; ++k) {
        const std::uint32_t y = (_mt[k] & 0x80000000u) | (_mt[(k + 1) % n] & 0x7FFFFFFFu);
        _mt[k] = _mt[(k + 397) % n] ^ (y >> 1) ^ ((y & 1u) * 0x9908B0DFu);
    }
}

std::uint32_t LoggingRandomGen::NextUint() {
    const std::uint32_t draw = _gen->NextUint();
    Engine::LogWarning("NextUint: " + std::to_string(draw));
    return draw;
}

std::uint32_t UnsyncedMTRandomGen::NextUint() {
    Engine::LogError("Retrieving Random value from unsynced random generator. Client game state diverged");
    return _gen.NextUint();
}
