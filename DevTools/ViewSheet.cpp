/*
 * Shrinks screenshots and lays them out on one sheet, each with its name below. Add shrinks a
 * picture at once, so that the large one needn't be kept. Whole arranges the small ones in a grid,
 * whose cells take their size from the first picture, and writes the names with letters from a
 * font file. Pictures are rows of three bytes per pixel, top row first, without gaps between them.
 */
#include "DevTools/ViewSheet.h"

#include "Engine/Content/ContentStore.h"
#include "Engine/Platform/Files.h"
#include "Engine/Ui/FontData.h"

#include <algorithm>
#include <cmath>

namespace QARVO::Dunrail::DevTools {

using Engine::FontData;
using Engine::Pixels;

namespace {

constexpr int Gap = 12, NameHeight = 30, LetterHeight = 22;
constexpr double Area = 130'000.0;  // pixels of a small picture, about

Pixels Blank(int width, int height) { return {width, height, std::vector<std::uint8_t>(width * height * 3, 24)}; }
std::uint8_t* At(Pixels& picture, int x, int y) {
    return picture.pixels.data() + (static_cast<std::ptrdiff_t>(y) * picture.width + x) * 3;
}
const std::uint8_t* At(const Pixels& picture, int x, int y) {
    return picture.pixels.data() + (static_cast<std::ptrdiff_t>(y) * picture.width + x) * 3;
}

/// Each pixel is the mean of a square of `factor` x `factor`.
Pixels Shrunk(const Pixels& picture, int factor) {
    // Rows and columns that don't fill a whole square are dropped: 1083 pixels at a factor of 4
    // give 270, and the last 3 are left out.
    Pixels small = Blank(picture.width / factor, picture.height / factor);
    for (int y = 0; y < small.height; ++y)
        for (int x = 0; x < small.width; ++x)
            for (int channel = 0; channel < 3; ++channel) {
                int sum = 0;
                for (int i = 0; i < factor * factor; ++i)
                    sum += At(picture, x * factor + i % factor, y * factor + i / factor)[channel];
                At(small, x, y)[channel] = static_cast<std::uint8_t>(sum / (factor * factor));
            }
    return small;
}
// No edges are checked here: the picture has to lie wholly within `onto`.
void Put(Pixels& onto, const Pixels& picture, int left, int top) {
    for (int y = 0; y < picture.height; ++y)
        std::copy_n(At(picture, 0, y), picture.width * 3, At(onto, left, top + y));
}

/// With the letters of the screens. `line` is where they stand.
void Write(Pixels& onto, const FontData& font, const std::string& text, int left, int line) {
    constexpr float scale = static_cast<float>(LetterHeight) / FontData::LetterSize;
    auto at = static_cast<float>(left);
    for (const char character : text) {
        const auto letter = std::ranges::find(font.letters, static_cast<char32_t>(character), &FontData::Letter::code);
        if (letter == font.letters.end())
            continue;
        const auto x = static_cast<int>(at + letter->left * LetterHeight);
        // `bottom` counts upwards from the line while y counts downwards. The font's rows also run
        // from the bottom up, so `up` is subtracted in the picture but added in the font.
        const int y = line - static_cast<int>(letter->bottom * LetterHeight);
        for (int up = 0; up < static_cast<int>(static_cast<float>(letter->height) * scale); ++up)
            for (int right = 0; right < static_cast<int>(static_cast<float>(letter->width) * scale); ++right) {
                const auto fontX = static_cast<int>(static_cast<float>(right) / scale),
                           fontY = static_cast<int>(static_cast<float>(up) / scale);
                const int distance = font.pixels[(letter->y + fontY) * font.side + letter->x + fontX];
                // The font stores distances to the outline, and above 128 is inside the letter.
                // What would fall off the sheet is left out, so a long name is cut at its edge.
                if (distance > 128 && x + right >= 0 && x + right < onto.width && y - up >= 0 && y - up < onto.height)
                    std::fill_n(At(onto, x + right, y - up), 3, std::uint8_t{240});
            }
        at += letter->advance * LetterHeight;
    }
}

}  // namespace

void ViewSheet::Add(std::string name, const Pixels& picture) {
    // 1920 x 1080 pixels are about 16 times the area, so the factor is 4 and the picture becomes
    // 480 x 270. One that is small already keeps its size, as the factor is at least 1.
    const double factor = std::sqrt(static_cast<double>(picture.width) * picture.height / Area);
    _all.push_back({std::move(name), Shrunk(picture, std::max(static_cast<int>(std::lround(factor)), 1))});
}

Pixels ViewSheet::Whole() const {
    if (_all.empty())
        return Blank(1, 1);
    const int width = _all.front().picture.width + Gap, height = _all.front().picture.height + NameHeight + Gap;
    const int count = static_cast<int>(_all.size());
    // Ten pictures of 480 x 270 have cells of 492 x 312: the share is 6.3 and its root 2.5, so
    // there are 3 in a row and 4 rows, 1488 x 1260 pixels in all.
    const double share = static_cast<double>(count) * height / width;  // so that the sheet is about as wide as high
    const int inRow = std::clamp(static_cast<int>(std::ceil(std::sqrt(share))), 1, count);
    Pixels whole = Blank(inRow * width + Gap, (count + inRow - 1) / inRow * height + Gap);
    const FontData font = FontData::FromBytes(
        Engine::Files::ReadText(Engine::ContentStore::ShippedFolder() / "SoundsAndFonts" / "Main.font"));
    for (int i = 0; i < count; ++i) {
        const Small& each = _all[i];
        const int left = Gap + i % inRow * width, top = Gap + i / inRow * height;
        Put(whole, each.picture, left, top);
        Write(whole, font, each.name, left, top + each.picture.height + LetterHeight);
    }
    return whole;
}

}  // namespace QARVO::Dunrail::DevTools
