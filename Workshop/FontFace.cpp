/*
 * Turns letters of a font file into small pictures in which each pixel tells its distance from the
 * letter's edge, and measures how close two letters stand. FreeType renders a letter Fineness
 * times too large, Draw puts margins around it, and MeasureDistances makes distances of the
 * coverage while it shrinks the picture. DrawCard works out the same kind of picture from a
 * formula, without a font. FreeType and HarfBuzz share one face, which ties down the order in
 * which things are set up and freed.
 */
#include "Workshop/FontFace.h"

#include "Workshop/Recipe.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include <hb-ft.h>
#include <hb.h>

#include <algorithm>
#include <cmath>

namespace Workshop {

using Engine::FontData;

namespace {

constexpr int Fineness = 4;  // letters are drawn that much larger than they are kept
constexpr int DrawnSize = FontData::LetterSize * Fineness;
// Stands for a distance not found yet. It is finite because Crossing subtracts two of these: that
// gives 0, where infinities would give NaN.
constexpr float Nowhere = 1e20f;

/// How much of each pixel a letter covers, from 0 to 1. The uppermost row first.
struct Coverage {
    int width, height;
    std::vector<float> pixels;
};

// The edge itself becomes 128; Margin pixels or more inside it give 255, as many outside give 0.
std::uint8_t ToByte(float pixelsInside) {
    const float share = 0.5f + pixelsInside / (2.0f * FontData::Margin);
    return static_cast<std::uint8_t>(std::clamp(share, 0.0f, 1.0f) * 255.0f + 0.5f);
}

/// Turns squared distances along a line into the smallest ones that any pixel of it offers: each is the
/// lowest point of many parabolas, of which only those that are lowest somewhere are kept.
class LineOfDistances {
public:
    // Works on a column or a row, depending on `step`. `_tips` and `_starts` grow together: the
    // parabola at `_tips[k]` is the lowest from `_starts[k]` up to the next start.
    void Spread(float* first, int step, int count) {
        _values.resize(count);
        _tips.assign(1, 0);
        _starts.assign(1, -Nowhere);
        // The results overwrite the line while old values are still needed, hence the copy.
        for (int i = 0; i < count; ++i)
            _values[i] = first[i * step];

        for (int i = 1; i < count; ++i) {
            float start = Crossing(_tips.back(), i);
            // If the new parabola gets lowest at or before the start of the last one, that one is
            // lowest nowhere: it goes, and the one before it is compared. The size check keeps at
            // least one.
            while (start <= _starts.back() && _tips.size() > 1) {
                _tips.pop_back();
                _starts.pop_back();
                start = Crossing(_tips.back(), i);
            }
            _tips.push_back(i);
            _starts.push_back(start);
        }
        std::size_t lowest = 0;
        for (int i = 0; i < count; ++i) {
            while (lowest + 1 < _starts.size() && _starts[lowest + 1] < static_cast<float>(i))
                ++lowest;
            const auto way = static_cast<float>(i - _tips[lowest]);
            first[i * step] = Value(_tips[lowest]) + way * way;
        }
    }

private:
    float Value(int i) const { return _values[i]; }
    // Where the two parabolas meet. With values 0 at place 0 and 8 at place 4 this is (8 + 16) / 8
    // = 3. The places must differ.
    float Crossing(int left, int right) const {
        return (Value(right) - Value(left) + static_cast<float>(right * right - left * left)) /
               static_cast<float>(2 * (right - left));
    }

    std::vector<float> _values;
    std::vector<int> _tips;      // of the parabolas
    std::vector<float> _starts;  // from where on each is the lowest
};

// A squared distance is the sum of its squared parts, so a pass down the columns and then one
// along the rows, starting from the columns' results, give the distance in the plane.
void SpreadDistances(std::vector<float>& squares, int width, int height) {
    LineOfDistances line;
    for (int x = 0; x < width; ++x)
        line.Spread(squares.data() + x, width, height);
    for (int y = 0; y < height; ++y)
        line.Spread(squares.data() + y * width, 1, width);
}

/// From fine coverage to coarse distances. Grey pixels tell how far off their middle the edge runs.
LetterPicture MeasureDistances(const Coverage& letter) {
    std::vector<float> toInside, toOutside;
    for (const float covered : letter.pixels) {
        // A pixel covered by 0.25 has its middle 0.25 outside: toInside gets 0.0625, toOutside 0.
        // Covered by 0.75 it is the other way round.
        const float off = 0.5f - covered;
        toInside.push_back(covered >= 1 ? 0 : covered <= 0 ? Nowhere : off > 0 ? off * off : 0);
        toOutside.push_back(covered >= 1 ? Nowhere : covered <= 0 ? 0 : off < 0 ? off * off : 0);
    }
    SpreadDistances(toInside, letter.width, letter.height);
    SpreadDistances(toOutside, letter.width, letter.height);

    LetterPicture drawing{letter.width / Fineness, letter.height / Fineness, {}};
    // Coverage begins with the uppermost row and LetterPicture with the lowest, so the rows are
    // taken from the end.
    for (int y = drawing.height - 1; y >= 0; --y)
        for (int x = 0; x < drawing.width; ++x) {
            float inside = 0;  // of the four fine pixels in the middle of the coarse one
            for (const int fineY : {1, 2})
                for (const int fineX : {1, 2}) {
                    const auto i =
                        static_cast<std::size_t>((y * Fineness + fineY) * letter.width + x * Fineness + fineX);
                    inside += std::sqrt(toOutside[i]) - std::sqrt(toInside[i]);
                }
            // By 4 for the mean, by Fineness to get from fine pixels to kept ones.
            drawing.pixels.push_back(ToByte(inside / 4 / Fineness));
        }
    return drawing;
}

}  // namespace

LetterPicture DrawCard(float corner) {
    constexpr int side = FontData::LetterSize + 2 * FontData::Margin;
    constexpr float middle = side / 2.0f;
    const auto beyondCorner = [&](int pixel) {
        return std::abs(static_cast<float>(pixel) + 0.5f - middle) - FontData::LetterSize / 2.0f + corner;
    };
    LetterPicture drawing{side, side, {}};
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x) {
            const float across = beyondCorner(x), up = beyondCorner(y);
            const float round = std::hypot(std::max(across, 0.0f), std::max(up, 0.0f));
            // On a straight edge one of the two is `corner` and the other not above 0, which gives
            // 0. In the middle of the card it gives LetterSize / 2.
            drawing.pixels.push_back(ToByte(corner - round - std::min(std::max(across, up), 0.0f)));
        }
    return drawing;
}

FontFace::FontFace(FT_Library library, const std::filesystem::path& file) : _bytes(ReadText(file)) {
    if (FT_New_Memory_Face(library, reinterpret_cast<const FT_Byte*>(_bytes.data()), _bytes.size(), 0, &_face) != 0)
        throw RecipeError("\"" + file.filename().string() + "\" is no font");
    FT_Set_Pixel_Sizes(_face, DrawnSize, DrawnSize);
    // The shaper takes its scale from the size the face has now, so the size is set before.
    _shaper = hb_ft_font_create(_face, nullptr);
}
FontFace::~FontFace() {
    // The shaper uses the face without owning it, so it goes first.
    hb_font_destroy(_shaper);
    FT_Done_Face(_face);
}

bool FontFace::Has(char32_t code) const { return FT_Get_Char_Index(_face, code) != 0; }
LetterPicture FontFace::Draw(char32_t code, FontData::Letter& letter) const {
    if (FT_Load_Glyph(_face, FT_Get_Char_Index(_face, code), FT_LOAD_NO_HINTING | FT_LOAD_RENDER) != 0)
        throw RecipeError("a letter of the font can't be drawn");
    const FT_GlyphSlot slot = _face->glyph;
    letter.code = code;
    // FreeType gives this advance in 65536ths of a pixel at DrawnSize; the two divisions make it a
    // share of the em.
    letter.advance = static_cast<float>(slot->linearHoriAdvance) / 65536.0f / DrawnSize;
    const FT_Bitmap& drawn = slot->bitmap;
    if (drawn.width == 0)  // a blank
        return {};

    constexpr int margin = FontData::Margin * Fineness;
    const auto withMargins = [](unsigned size) {
        // Rounded up to whole kept pixels: 50 fine pixels become 52, plus both margins.
        return (static_cast<int>(size) + 2 * margin + Fineness - 1) / Fineness * Fineness;
    };
    Coverage coverage{withMargins(drawn.width), withMargins(drawn.rows), {}};
    coverage.pixels.resize(static_cast<std::size_t>(coverage.width * coverage.height));
    for (int y = 0; y < static_cast<int>(drawn.rows); ++y)
        for (int x = 0; x < static_cast<int>(drawn.width); ++x)
            coverage.pixels[(y + margin) * coverage.width + x + margin] =
                static_cast<float>(drawn.buffer[y * drawn.pitch + x]) / 255.0f;
    letter.left = static_cast<float>(slot->bitmap_left - margin) / DrawnSize;
    // The rows added by rounding lie below the letter, so the bottom is reckoned from the top over
    // the full height.
    letter.bottom = static_cast<float>(slot->bitmap_top + margin - coverage.height) / DrawnSize;
    return MeasureDistances(coverage);
}

float FontFace::Closer(char32_t first, char32_t second) const {
    const std::uint32_t text[] = {first, second};
    hb_buffer_t* const buffer = hb_buffer_create();
    hb_buffer_add_utf32(buffer, text, 2, 0, 2);
    hb_buffer_guess_segment_properties(buffer);
    const hb_feature_t apart[] = {{HB_TAG('l', 'i', 'g', 'a'), 0, 0, 2}};  // "fi" stays two letters
    hb_shape(_shaper, buffer, apart, 1);
    unsigned count = 0;
    const hb_glyph_position_t* const placed = hb_buffer_get_glyph_positions(buffer, &count);
    const hb_glyph_info_t* const glyphs = hb_buffer_get_glyph_infos(buffer, nullptr);
    // Positions are in 64ths of a pixel: an advance of 1280 alone and 1216 in the pair is one
    // drawn pixel closer. If the two letters don't give two glyphs, there is nothing to compare.
    const float closer =
        count == 2
            ? static_cast<float>(hb_font_get_glyph_h_advance(_shaper, glyphs[0].codepoint) - placed[0].x_advance) /
                  64.0f / DrawnSize
            : 0.0f;
    hb_buffer_destroy(buffer);
    return closer;
}

}  // namespace Workshop
