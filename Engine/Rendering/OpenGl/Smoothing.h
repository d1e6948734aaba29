#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace Engine {

/// Softens the stairs on the edges of a finished picture, for machines whose processor draws it: to draw several
/// samples a pixel would take longer than all the rest.
///
/// An edge that isn't quite level or upright is drawn in steps. Their lengths tell where it runs, and so how much of
/// each pixel lies beyond it: that much of the colour there is mixed in. Corners and straight edges stay as sharp as
/// they are, and with them letters and faces.
class Smoothing {
public:
    /// Four bytes a pixel, in whichever order. Half a million of them take about a millisecond.
    void Smooth(std::span<std::uint32_t> pixels, int width);

private:
    /// One bit for each pixel of a picture. A line of them begins and ends with an empty word, so that whoever follows
    /// an edge need not look where the picture ends; and there is an empty line at the end.
    class Bits {
    public:
        void Clear(int length, int lines);
        std::uint64_t* Line(int line) { return _words.data() + line * _wordsPerLine + 1; }
        const std::uint64_t* Line(int line) const { return _words.data() + line * _wordsPerLine + 1; }
        int Words() const { return _wordsPerLine - 2; }  // of a line
        int Lines() const { return _lines; }
        void Turn(Bits& turned) const;  // lines become columns

    private:
        int _wordsPerLine = 0;
        int _lines = 0;
        std::vector<std::uint64_t> _words;
    };

    void FindEdges(int width, int height);
    void SoftenSteps(const Bits& edges, const Bits& across, std::uint32_t* pixels, int along, int toNextLine) const;

    std::vector<std::uint32_t> _before;  // the picture as it was
    Bits _level, _upright;               // whether a pixel differs from the one in the row, in the column before it
    Bits _levelTurned, _uprightTurned;
};

}  // namespace Engine
