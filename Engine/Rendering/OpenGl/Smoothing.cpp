#include "Engine/Rendering/OpenGl/Smoothing.h"

#include "Engine/Workers.h"

#include <algorithm>
#include <bit>
#include <cstring>

namespace Engine {

namespace {

constexpr int WordLength = 64;

/// Which of 16 pixels differ from their neighbours, by more than shading does.
std::uint64_t Differing(const std::uint32_t* pixels, const std::uint32_t* neighbours) {
    using Bytes = std::uint8_t __attribute__((ext_vector_type(64)));
    using Pixels = std::uint32_t __attribute__((ext_vector_type(16)));
    using Answers = bool __attribute__((ext_vector_type(16)));
    constexpr std::uint8_t shading = 16;
    Bytes a, b;
    std::memcpy(&a, pixels, sizeof a);
    std::memcpy(&b, neighbours, sizeof b);
    const Bytes difference = __builtin_elementwise_max(a, b) - __builtin_elementwise_min(a, b);
    const auto more = __builtin_bit_cast(Pixels, __builtin_elementwise_sub_sat(difference, Bytes(shading)));
    return std::bit_cast<std::uint16_t>(__builtin_convertvector(more != 0, Answers));
}

/// `share` is of 128.
std::uint32_t Mixed(std::uint32_t color, std::uint32_t other, int share) {
    using Bytes = std::uint8_t __attribute__((ext_vector_type(4)));
    using Numbers = std::int16_t __attribute__((ext_vector_type(4)));
    const auto a = __builtin_convertvector(std::bit_cast<Bytes>(color), Numbers);
    const auto b = __builtin_convertvector(std::bit_cast<Bytes>(other), Numbers);
    const Numbers mixed = a + (((b - a) * static_cast<std::int16_t>(share) + 64) >> 7);
    return std::bit_cast<std::uint32_t>(__builtin_convertvector(mixed, Bytes));
}

/// The bits that begin at a place, and those that end before it.
std::uint64_t From(const std::uint64_t* line, int place) {
    const int word = place / WordLength, bit = place % WordLength;
    return bit == 0 ? line[word] : line[word] >> bit | line[word + 1] << (WordLength - bit);
}
std::uint64_t Until(const std::uint64_t* line, int place) { return From(line - 1, place); }

void Transpose(std::uint64_t (&square)[WordLength]) {
    std::uint64_t mask = 0xffffffff;
    for (int size = WordLength / 2; size != 0; size /= 2, mask ^= mask << size)
        for (int i = 0; i < WordLength; i = (i + size + 1) & ~size) {
            const std::uint64_t swapped = (square[i] >> size ^ square[i + size]) & mask;
            square[i] ^= swapped << size;
            square[i + size] ^= swapped;
        }
}

}  // namespace

void Smoothing::Bits::Clear(int length, int lines) {
    _wordsPerLine = (length + WordLength - 1) / WordLength + 2;
    _lines = lines;
    _words.assign(_wordsPerLine * (lines + 1), 0);
}

void Smoothing::Bits::TurnInto(Bits& turned, int firstLine) const {
    for (int word = 0; word < Words(); ++word) {
        std::uint64_t square[WordLength] = {};
        for (int i = 0; i < std::min(WordLength, _lines - firstLine); ++i)
            square[i] = Line(firstLine + i)[word];
        Transpose(square);
        for (int i = 0; i < WordLength; ++i)
            turned.Line(word * WordLength + i)[firstLine / WordLength] = square[i];
    }
}

void Smoothing::FindEdges(int width, int y) {
    const auto find = [&](int distance, std::uint64_t* line) {
        const std::uint32_t* const pixels = _before.data() + 1 + y * width;
        for (int x = 0; x < width; x += 16)
            line[x / WordLength] |= Differing(pixels + x, pixels + x - distance) << x % WordLength;
        if (width % WordLength != 0)
            line[width / WordLength] &= (std::uint64_t{1} << width % WordLength) - 1;
    };
    if (y > 0)
        find(width, _level.Line(y));
    find(1, _upright.Line(y));
    _upright.Line(y)[0] &= ~std::uint64_t{1};
}

/// Follows the edges on both sides of a line of pixels. Where one ends at a step to the next line, and goes on from
/// there, it really runs through the middle of that step, and meets the line again half way to the next.
void Smoothing::SoftenSteps(const Bits& edges, const Bits& across, std::uint32_t* pixels, int along, int toNextLine,
                            int line) const {
    for (const bool isBehind : {false, true}) {
        const int edge = isBehind ? line + 1 : line, other = isBehind ? toNextLine : -toNextLine;
        const std::uint64_t* const here = edges.Line(edge);
        const std::uint64_t* const next = edges.Line(isBehind ? edge - 1 : edge + 1);
        const auto soften = [&](int place, bool isBegin) {
            const int length = isBegin ? std::countr_one(From(here, place)) : std::countl_one(Until(here, place));
            const int beyond = isBegin ? std::countl_one(Until(next, place)) : std::countr_one(From(next, place));
            const float reach = std::min(0.5f * static_cast<float>(length), static_cast<float>(beyond));
            const int step = isBegin ? along : -along;
            int pixel = line * toNextLine + (isBegin ? place : place - 1) * along;
            // A triangle, half a pixel high at the step. `rest` is what of it lies further on.
            for (float left = reach, rest = 0.25f * reach; left > 0.0f; pixel += step) {
                left = std::max(left - 1.0f, 0.0f);
                const float further = 0.25f * left * left / reach;
                pixels[pixel] = Mixed(pixels[pixel], _before[1 + pixel + other],
                                      static_cast<int>(128.0f * (rest - further) + 0.5f));
                rest = further;
            }
        };
        for (int word = 0; word < edges.Words(); ++word) {
            const auto shifted = [&](const std::uint64_t* bits) { return bits[word] << 1 | bits[word - 1] >> 63; };
            const std::uint64_t begins = here[word] & ~shifted(here), ends = shifted(here) & ~here[word];
            if ((begins | ends) == 0)
                continue;
            const std::uint64_t steps = across.Line(line)[word] & ~across.Line(isBehind ? line + 1 : line - 1)[word];
            for (std::uint64_t places = begins & steps & shifted(next); places != 0; places &= places - 1)
                soften(word * WordLength + std::countr_zero(places), true);
            for (std::uint64_t places = ends & steps & next[word]; places != 0; places &= places - 1)
                soften(word * WordLength + std::countr_zero(places), false);
        }
    }
}

void Smoothing::Smooth(std::span<std::uint32_t> pixels, int width) {
    const int height = static_cast<int>(pixels.size()) / width;
    _before.resize(1 + pixels.size() + WordLength);  // one before the first, and whole words behind the last
    std::copy(pixels.begin(), pixels.end(), _before.begin() + 1);
    for (Bits* const edges : {&_level, &_upright})
        edges->Clear(width, height);
    for (Bits* const edges : {&_levelTurned, &_uprightTurned})
        edges->Clear(height, _level.Words() * WordLength);

    // As many lines at a time as a word has bits: then nobody writes where somebody else does.
    const auto inBands = [](int lines, const std::function<void(int first, int end)>& work) {
        ShareOut((lines + WordLength - 1) / WordLength,
                 [&](int band) { work(band * WordLength, std::min(lines, (band + 1) * WordLength)); });
    };
    inBands(height, [&](int first, int end) {
        for (int y = first; y < end; ++y)
            FindEdges(width, y);
        _level.TurnInto(_levelTurned, first);
        _upright.TurnInto(_uprightTurned, first);
    });
    inBands(height, [&](int first, int end) {
        for (int y = first; y < end; ++y)
            SoftenSteps(_level, _upright, pixels.data(), 1, width, y);
    });
    inBands(width, [&](int first, int end) {
        for (int x = first; x < end; ++x)
            SoftenSteps(_uprightTurned, _levelTurned, pixels.data(), width, 1, x);
    });
}

}  // namespace Engine
