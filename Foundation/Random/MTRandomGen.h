#pragma once

#include "Engine/Event.h"

#include <array>
#include <cstdint>

/// A source of random 32-bit draws.
struct IRandomGen {
    virtual ~IRandomGen() = default;
    virtual std::uint32_t NextUint() = 0;
};

/// A source that can be built anew at any point of its stream.
struct IMTRandomGen : IRandomGen {
    virtual std::uint32_t Seed() const = 0;
    virtual int SeedIncrement() const = 0;  // draws made so far
};

/// The generator behind the track: the same seed gives the same run on every machine.
///
/// A Mersenne twister with the seeding of 1998, which multiplies by 69069. std::mt19937 seeds otherwise and
/// gives another stream.
class MTRandomGen final : public IMTRandomGen {
public:
    /// Stands where a generator of this seed stands after `increment` draws. Seed 0 means 1337.
    explicit MTRandomGen(std::uint32_t seed, int increment = 0);

    std::uint32_t Seed() const override { return _initialSeed; }
    int SeedIncrement() const override { return _randomIncrement; }
    std::uint32_t NextUint() override;

    Engine::Event<int> OnRandomIncrementChanged;  // draws made so far

private:
    void Twist();

    std::array<std::uint32_t, 624> _mt;
    std::size_t _mti;  // the next word to give out
    std::uint32_t _initialSeed;
    int _randomIncrement;
};

/// Logs each draw of another generator, to find out where two runs part.
class LoggingRandomGen final : public IMTRandomGen {
public:
    explicit LoggingRandomGen(std::shared_ptr<IMTRandomGen> generator) : _gen(std::move(generator)) {}

    std::uint32_t Seed() const override { return _gen->Seed(); }
    int SeedIncrement() const override { return _gen->SeedIncrement(); }
    std::uint32_t NextUint() override;

private:
    std::shared_ptr<IMTRandomGen> _gen;
};

/// Stands where a synchronised source should have been given, and complains at each draw.
class UnsyncedMTRandomGen final : public IMTRandomGen {
public:
    std::uint32_t Seed() const override { return _gen.Seed(); }
    int SeedIncrement() const override { return _gen.SeedIncrement(); }
    std::uint32_t NextUint() override;

private:
    MTRandomGen _gen{666};
};
