/*
 * Works on bits, 64 pixels to a word: FindEdges marks where a pixel differs from its neighbour,
 * and SoftenSteps seeks the places where a run of marks jumps to an adjoining line. That knows
 * only lines, so Smooth turns both sets of bits and runs it again for the columns. Edges and the
 * colours mixed in come from _before, while results go into the caller's pixels, where the second
 * pass adds to the first.
 */
#include "Engine/Rendering/OpenGl/Smoothing.h"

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
    // The larger less the smaller is the distance of two unsigned bytes. Taking 16 off, but
    // stopping at zero, leaves something only above that: 40 and 56 count as equal, 40 and 57
    // differ. One such byte marks the whole pixel.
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
    // The 64 rounds, and 16 bits suffice: 255 * 128 + 64 is 32704. From 0 towards 100 with a share
    // of 32 is (3200 + 64) >> 7, or 25.
    const Numbers mixed = a + (((b - a) * static_cast<std::int16_t>(share) + 64) >> 7);
    return std::bit_cast<std::uint32_t>(__builtin_convertvector(mixed, Bytes));
}

/// The bits that begin at a place, and those that end before it.
std::uint64_t From(const std::uint64_t* line, int place) {
    const int word = place / WordLength, bit = place % WordLength;
    // A shift by 64 is undefined, so a place at the start of a word is taken alone.
    return bit == 0 ? line[word] : line[word] >> bit | line[word + 1] << (WordLength - bit);
}
// One word earlier, the same shift gives the 64 bits before the place, with the nearest on top.
std::uint64_t Until(const std::uint64_t* line, int place) { return From(line - 1, place); }

// Makes bit j of word i into bit i of word j: it swaps the two off-diagonal squares of 32 bits,
// then those of 16 within each quarter, and so on down to single bits.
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

void Smoothing::Bits::Turn(Bits& turned) const {
    // The number of turned lines is a multiple of 64. Those beyond the picture stay empty, because
    // FindEdges clears the bits past the width.
    turned.Clear(_lines, Words() * WordLength);
    for (int line = 0; line < _lines; line += WordLength)
        for (int word = 0; word < Words(); ++word) {
            std::uint64_t square[WordLength] = {};
            for (int i = 0; i < std::min(WordLength, _lines - line); ++i)
                square[i] = Line(line + i)[word];
            Transpose(square);
            for (int i = 0; i < WordLength; ++i)
                turned.Line(word * WordLength + i)[line / WordLength] = square[i];
        }
}

void Smoothing::FindEdges(int width, int height) {
    _level.Clear(width, height);
    _upright.Clear(width, height);
    const auto find = [&](int y, int distance, Bits& edges) {
        const std::uint32_t* const pixels = _before.data() + 1 + y * width;
        std::uint64_t* const line = edges.Line(y);
        // Steps of 16 may read past the end of a row. The mask below drops those bits, and behind
        // the last row _before has room for it.
        for (int x = 0; x < width; x += 16)
            line[x / WordLength] |= Differing(pixels + x, pixels + x - distance) << x % WordLength;
        if (width % WordLength != 0)
            line[width / WordLength] &= (std::uint64_t{1} << width % WordLength) - 1;
    };
    for (int y = 0; y < height; ++y) {
        if (y > 0)
            find(y, width, _level);
        find(y, 1, _upright);
        // The first pixel of a row was compared with the last of the row before, which is no
        // neighbour.
        _upright.Line(y)[0] &= ~std::uint64_t{1};
    }
}

/// Follows the edges between each line of pixels and the one before it. Where one ends at a step to the next line, and
/// goes on from there, it really runs through the middle of that step, and meets the line again half way to the next.
void Smoothing::SoftenSteps(const Bits& edges, const Bits& across, std::uint32_t* pixels, int along,
                            int toNextLine) const {
    const auto soften = [&](int line, int place, bool isBegin, bool isBack) {
        const std::uint64_t* const here = edges.Line(line);
        const std::uint64_t* const next = edges.Line(isBack ? line - 1 : line + 1);
        const int length = isBegin ? std::countr_one(From(here, place)) : std::countl_one(Until(here, place));
        const int beyond = isBegin ? std::countl_one(Until(next, place)) : std::countr_one(From(next, place));
        // With runs of 8 on both sides the reach is 4, and the loop below mixes in 56, 40, 24 and
        // 8 of 128.
        const float reach = std::min(0.5f * static_cast<float>(length), static_cast<float>(beyond));
        const int other = isBack ? toNextLine : -toNextLine, step = isBegin ? along : -along;
        // Where the edge jumps back, it cuts into the line before, whose pixels take colour from
        // this one; else it is the other way round.
        int pixel = (isBack ? line - 1 : line) * toNextLine + (isBegin ? place : place - 1) * along;
        // A triangle, half a pixel high at the step. `rest` is what of it lies further on.
        for (float left = reach, rest = 0.25f * reach; left > 0.0f; pixel += step) {
            left = std::max(left - 1.0f, 0.0f);
            const float further = 0.25f * left * left / reach;
            pixels[pixel] =
                Mixed(pixels[pixel], _before[1 + pixel + other], static_cast<int>(128.0f * (rest - further) + 0.5f));
            rest = further;
        }
    };
    const auto softenAll = [&](std::uint64_t places, int line, int word, bool isBegin, bool isBack) {
        for (; places != 0; places &= places - 1)
            soften(line, word * WordLength + std::countr_zero(places), isBegin, isBack);
    };
    for (int line = 1; line < edges.Lines(); ++line) {
        const std::uint64_t *const here = edges.Line(line), *const back = edges.Line(line - 1),
                                   *const ahead = edges.Line(line + 1);
        for (int word = 0; word < edges.Words(); ++word) {
            const auto shifted = [&](const std::uint64_t* bits) { return bits[word] << 1 | bits[word - 1] >> 63; };
            // A run begins at a set bit after a clear one, and ends at the first clear bit after
            // it. `shifted` fetches the last bit of the word before, which for the first word is
            // the empty one.
            const std::uint64_t begins = here[word] & ~shifted(here), ends = shifted(here) & ~here[word];
            if ((begins | ends) == 0)
                continue;
            const std::uint64_t acrossBack = across.Line(line - 1)[word], acrossHere = across.Line(line)[word];
            // Exactly one of the two lines must change colour here. Where both do, the edge meets
            // a corner or a crossing, and stays sharp.
            const std::uint64_t stepsBack = acrossBack & ~acrossHere, stepsAhead = acrossHere & ~acrossBack;
            softenAll(begins & stepsBack & shifted(back), line, word, true, true);
            softenAll(begins & stepsAhead & shifted(ahead), line, word, true, false);
            softenAll(ends & stepsBack & back[word], line, word, false, true);
            softenAll(ends & stepsAhead & ahead[word], line, word, false, false);
        }
    }
}

void Smoothing::Smooth(std::span<std::uint32_t> pixels, int width) {
    const int height = static_cast<int>(pixels.size()) / width;
    _before.resize(1 + pixels.size() + WordLength);  // one before the first, and whole words behind the last
    std::copy(pixels.begin(), pixels.end(), _before.begin() + 1);
    FindEdges(width, height);
    _level.Turn(_levelTurned);
    _upright.Turn(_uprightTurned);
    SoftenSteps(_level, _upright, pixels.data(), 1, width);
    SoftenSteps(_uprightTurned, _levelTurned, pixels.data(), width, 1);
}

}  // namespace Engine
