#include "Workshop/Fonts.h"

#include "Engine/Text.h"
#include "Engine/Ui/FontData.h"
#include "Workshop/Texts.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include <hb-ft.h>
#include <hb.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <memory>
#include <numeric>
#include <span>
#include <utility>

namespace Workshop {

using Engine::FontData;

namespace {

constexpr int Fineness = 4;  // letters are drawn that much larger than they are kept
constexpr int DrawnSize = FontData::LetterSize * Fineness;
constexpr float Nowhere = 1e20f;
constexpr char32_t FirstShape = 0xF0000;  // code points that no font uses for letters

/// How much of each pixel a letter covers, from 0 to 1. The uppermost row first.
struct Coverage {
    int width, height;
    std::vector<float> pixels;
};

/// A letter's own part of the font's picture, the lowest row first.
struct Drawing {
    int width = 0, height = 0;
    std::vector<std::uint8_t> pixels;
};

std::uint8_t ToByte(float pixelsInside) {
    const float share = 0.5f + pixelsInside / (2.0f * FontData::Margin);
    return static_cast<std::uint8_t>(std::clamp(share, 0.0f, 1.0f) * 255.0f + 0.5f);
}

/// Turns squared distances along a line into the smallest ones that any pixel of it offers: each is the
/// lowest point of many parabolas, of which only those that are lowest somewhere are kept.
class LineOfDistances {
public:
    void Spread(float* first, int step, int count) {
        _values.resize(static_cast<std::size_t>(count));
        _tips.assign(1, 0);
        _starts.assign(1, -Nowhere);
        for (int i = 0; i < count; ++i)
            _values[static_cast<std::size_t>(i)] = first[i * step];

        for (int i = 1; i < count; ++i) {
            float start = Crossing(_tips.back(), i);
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
    float Value(int i) const { return _values[static_cast<std::size_t>(i)]; }
    float Crossing(int left, int right) const {
        return (Value(right) - Value(left) + static_cast<float>(right * right - left * left)) /
               static_cast<float>(2 * (right - left));
    }

    std::vector<float> _values;
    std::vector<int> _tips;      // of the parabolas
    std::vector<float> _starts;  // from where on each is the lowest
};

void SpreadDistances(std::vector<float>& squares, int width, int height) {
    LineOfDistances line;
    for (int x = 0; x < width; ++x)
        line.Spread(squares.data() + x, width, height);
    for (int y = 0; y < height; ++y)
        line.Spread(squares.data() + y * width, 1, width);
}

/// From fine coverage to coarse distances. Grey pixels tell how far off their middle the edge runs.
Drawing MeasureDistances(const Coverage& letter) {
    std::vector<float> toInside, toOutside;
    for (const float covered : letter.pixels) {
        const float off = 0.5f - covered;
        toInside.push_back(covered >= 1 ? 0 : covered <= 0 ? Nowhere : off > 0 ? off * off : 0);
        toOutside.push_back(covered >= 1 ? Nowhere : covered <= 0 ? 0 : off < 0 ? off * off : 0);
    }
    SpreadDistances(toInside, letter.width, letter.height);
    SpreadDistances(toOutside, letter.width, letter.height);

    Drawing drawing{letter.width / Fineness, letter.height / Fineness, {}};
    for (int y = drawing.height - 1; y >= 0; --y)
        for (int x = 0; x < drawing.width; ++x) {
            float inside = 0;  // of the four fine pixels in the middle of the coarse one
            for (const int fineY : {1, 2})
                for (const int fineX : {1, 2}) {
                    const auto i = static_cast<std::size_t>((y * Fineness + fineY) * letter.width +
                                                            x * Fineness + fineX);
                    inside += std::sqrt(toOutside[i]) - std::sqrt(toInside[i]);
                }
            drawing.pixels.push_back(ToByte(inside / 4 / Fineness));
        }
    return drawing;
}

/// A square as wide as the em, with round corners.
Drawing DrawCard(float corner) {
    constexpr int side = FontData::LetterSize + 2 * FontData::Margin;
    constexpr float middle = side / 2.0f;
    const auto beyondCorner = [&](int pixel) {
        return std::abs(static_cast<float>(pixel) + 0.5f - middle) - FontData::LetterSize / 2.0f + corner;
    };
    Drawing drawing{side, side, {}};
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x) {
            const float across = beyondCorner(x), up = beyondCorner(y);
            const float round = std::hypot(std::max(across, 0.0f), std::max(up, 0.0f));
            drawing.pixels.push_back(ToByte(corner - round - std::min(std::max(across, up), 0.0f)));
        }
    return drawing;
}

/// One font file, opened.
class Face {
public:
    Face(FT_Library library, const std::filesystem::path& file) : _bytes(ReadText(file)) {
        if (FT_New_Memory_Face(library, reinterpret_cast<const FT_Byte*>(_bytes.data()),
                               static_cast<FT_Long>(_bytes.size()), 0, &_face) != 0)
            throw RecipeError("\"" + file.filename().string() + "\" is no font");
        FT_Set_Pixel_Sizes(_face, DrawnSize, DrawnSize);
        _shaper = hb_ft_font_create(_face, nullptr);
    }
    Face(const Face&) = delete;
    ~Face() {
        hb_font_destroy(_shaper);
        FT_Done_Face(_face);
    }

    bool Has(char32_t code) const { return FT_Get_Char_Index(_face, code) != 0; }

    Drawing Draw(char32_t code, FontData::Letter& letter) const {
        if (FT_Load_Glyph(_face, FT_Get_Char_Index(_face, code), FT_LOAD_NO_HINTING | FT_LOAD_RENDER) != 0)
            throw RecipeError("a letter of the font can't be drawn");
        const FT_GlyphSlot slot = _face->glyph;
        letter.code = code;
        letter.advance = static_cast<float>(slot->linearHoriAdvance) / 65536.0f / DrawnSize;
        const FT_Bitmap& drawn = slot->bitmap;
        if (drawn.width == 0)  // a blank
            return {};

        constexpr int margin = FontData::Margin * Fineness;
        const auto withMargins = [](unsigned size) {
            return (static_cast<int>(size) + 2 * margin + Fineness - 1) / Fineness * Fineness;
        };
        Coverage coverage{withMargins(drawn.width), withMargins(drawn.rows), {}};
        coverage.pixels.resize(static_cast<std::size_t>(coverage.width * coverage.height));
        for (int y = 0; y < static_cast<int>(drawn.rows); ++y)
            for (int x = 0; x < static_cast<int>(drawn.width); ++x)
                coverage.pixels[static_cast<std::size_t>((y + margin) * coverage.width + x + margin)] =
                    static_cast<float>(drawn.buffer[y * drawn.pitch + x]) / 255.0f;
        letter.left = static_cast<float>(slot->bitmap_left - margin) / DrawnSize;
        letter.bottom = static_cast<float>(slot->bitmap_top + margin - coverage.height) / DrawnSize;
        return MeasureDistances(coverage);
    }

    /// How much closer the second stands to the first than the first one's width says, in em.
    float Closer(char32_t first, char32_t second) const {
        const std::uint32_t text[] = {first, second};
        hb_buffer_t* const buffer = hb_buffer_create();
        hb_buffer_add_utf32(buffer, text, 2, 0, 2);
        hb_buffer_guess_segment_properties(buffer);
        const hb_feature_t apart[] = {{HB_TAG('l', 'i', 'g', 'a'), 0, 0, 2}};  // "fi" stays two letters
        hb_shape(_shaper, buffer, apart, 1);
        unsigned count = 0;
        const hb_glyph_position_t* const placed = hb_buffer_get_glyph_positions(buffer, &count);
        const hb_glyph_info_t* const glyphs = hb_buffer_get_glyph_infos(buffer, nullptr);
        const float closer =
            count == 2 ? static_cast<float>(hb_font_get_glyph_h_advance(_shaper, glyphs[0].codepoint) -
                                            placed[0].x_advance) /
                             64.0f / DrawnSize
                       : 0.0f;
        hb_buffer_destroy(buffer);
        return closer;
    }

private:
    std::string _bytes;  // the face reads from them
    FT_Face _face = nullptr;
    hb_font_t* _shaper = nullptr;
};

char32_t ReadCode(std::string_view text) {
    std::uint32_t code = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), code, 16);
    if (error != std::errc() || end != text.data() + text.size())
        throw RecipeError("\"" + std::string(text) + "\" is no code point, such as 20AC");
    return code;
}

/// Reads a recipe line by line and keeps what it draws.
class FontMaker {
public:
    explicit FontMaker(std::filesystem::path folder) : _folder(std::move(folder)) {
        if (FT_Init_FreeType(&_library) != 0)
            throw RecipeError("FreeType doesn't start");
    }
    FontMaker(const FontMaker&) = delete;
    ~FontMaker() {
        _letters.clear();
        _signs.reset();
        FT_Done_FreeType(_library);
    }

    void Read(const Line& line) {
        const std::vector<std::string> words = line.Words();
        const std::span<const std::string> rest(words.begin() + (line.indent > 0 ? 0 : 1), words.end());
        if (line.indent > 0)
            AddSigns(rest);
        else if (words[0] == "letters")
            for (const std::string& file : rest)
                _letters.push_back({std::make_unique<Face>(_library, _folder / file), {}});
        else if (words[0] == "range")
            for (const std::string& range : rest)
                AddRange(range);
        else if (words[0] == "signs" && rest.size() == 1)
            _signs = std::make_unique<Face>(_library, _folder / rest[0]);
        else if (words[0] == "shapes")
            AddShapes(rest);
        else if (words[0] == "texts")
            return;  // see WriteLanguageFont
        else
            throw RecipeError("a line begins with letters, range, signs and one file, or shapes");
    }

    /// Gives those that none of its files has.
    std::u32string AddLetters(const std::u32string& codes) {
        std::u32string missing;
        for (const char32_t code : codes)
            if (const auto face =
                    std::ranges::find_if(_letters, [&](const auto& each) { return each.face->Has(code); });
                face != _letters.end())
                Add(*face->face, code);
            else
                missing += code;
        return missing;
    }

    FontData Finish() {
        AddPairs();
        Arrange();
        return std::move(_font);
    }

private:
    void Add(FontData::Letter letter, Drawing drawing) {
        letter.width = drawing.width;
        letter.height = drawing.height;
        _font.letters.push_back(letter);
        _drawings.push_back(std::move(drawing));
    }
    void Add(const Face& face, char32_t code) {
        FontData::Letter letter{};
        Drawing drawing = face.Draw(code, letter);
        Add(letter, std::move(drawing));
    }

    void AddRange(const std::string& range) {
        const auto dash = range.find('-');
        const char32_t first = ReadCode(range.substr(0, dash));
        const char32_t last = dash == range.npos ? first : ReadCode(range.substr(dash + 1));
        for (char32_t code = first; code <= last; ++code) {
            const auto face =
                std::ranges::find_if(_letters, [&](const auto& each) { return each.face->Has(code); });
            if (face == _letters.end())
                continue;  // ranges have gaps
            Add(*face->face, code);
            face->codes.push_back(code);
        }
    }

    void AddSigns(std::span<const std::string> words) {
        if (!_signs || words.size() % 2 != 0)
            throw RecipeError("below \"signs\" stand names, each with its code point");
        for (std::size_t i = 0; i < words.size(); i += 2) {
            const char32_t code = ReadCode(words[i + 1]);
            if (!_signs->Has(code))
                throw RecipeError("the font has no sign " + words[i + 1]);
            _font.signs.push_back({words[i], code, false});
            Add(*_signs, code);
        }
    }

    void AddShapes(std::span<const std::string> words) {
        if (words.size() % 2 != 0)
            throw RecipeError("each shape has a name and the radius of its corners");
        for (std::size_t i = 0; i < words.size(); i += 2) {
            const float corner = std::strtof(words[i + 1].c_str(), nullptr);
            const char32_t code = FirstShape + static_cast<char32_t>(_font.signs.size());
            constexpr float margin = static_cast<float>(FontData::Margin) / FontData::LetterSize;
            _font.signs.push_back({words[i], code, true});
            Add({code, 1.0f, -margin, -margin, 0, 0, 0, 0},
                DrawCard(std::clamp(corner, 0.0f, FontData::LetterSize / 2.0f)));
        }
    }

    void AddPairs() {
        constexpr float seen = 0.002f;  // less makes no pixel's difference even in titles
        for (const auto& [face, codes] : _letters)
            for (const char32_t first : codes)
                for (const char32_t second : codes)
                    if (const float closer = face->Closer(first, second); std::abs(closer) > seen)
                        _font.pairs.push_back({first, second, closer});
    }

    /// Puts all drawings into one square, the highest first, row by row.
    void Arrange() {
        std::vector<std::size_t> order(_drawings.size());
        std::iota(order.begin(), order.end(), 0u);
        std::ranges::stable_sort(order, std::greater(), [&](std::size_t i) { return _drawings[i].height; });
        _font.side = 256;
        while (!Fits(order))
            _font.side += 64;

        const auto side = static_cast<std::size_t>(_font.side);
        _font.pixels.assign(side * side, 0);
        for (std::size_t i = 0; i < _drawings.size(); ++i) {
            const FontData::Letter& letter = _font.letters[i];
            const auto width = static_cast<std::size_t>(letter.width);
            for (int y = 0; y < letter.height; ++y)
                std::copy_n(_drawings[i].pixels.begin() + y * letter.width, width,
                            _font.pixels.begin() + (letter.y + y) * _font.side + letter.x);
        }
    }
    bool Fits(const std::vector<std::size_t>& order) {
        int x = 0, y = 0, rowHeight = 0;
        for (const std::size_t i : order) {
            FontData::Letter& letter = _font.letters[i];
            if (x + letter.width > _font.side) {
                x = 0;
                y += std::exchange(rowHeight, 0);
            }
            rowHeight = std::max(rowHeight, letter.height);
            letter.x = std::exchange(x, x + letter.width);
            letter.y = y;
        }
        return y + rowHeight <= _font.side;
    }

    std::filesystem::path _folder;
    FT_Library _library = nullptr;
    struct Source {
        std::unique_ptr<Face> face;
        std::vector<char32_t> codes;  // what it gave
    };
    std::vector<Source> _letters;
    std::unique_ptr<Face> _signs;
    FontData _font;
    std::vector<Drawing> _drawings;  // one for each letter
};

}  // namespace

void WriteFonts(const Recipe& recipe, const std::filesystem::path& folder) {
    FontMaker maker(recipe.file.parent_path());
    recipe.ForEachLine([&](const Line& line) { maker.Read(line); });
    WriteFile(folder / (recipe.file.stem().string() + ".font"), maker.Finish().ToBytes());
}

/// The letters of a language's texts that no western font has, but for those that English texts show, too:
/// the main font has the names of all languages.
static std::set<char32_t> EasternLetters(const Texts& texts, const std::string& language) {
    constexpr char32_t firstEastern = 0x2E80;
    std::set<char32_t> codes;
    for (const auto& [name, text] : texts.In(language))
        for (std::string_view rest = text; !rest.empty();)
            if (const char32_t code = Engine::TakeLetter(rest); code >= firstEastern)
                codes.insert(code);
    return codes;
}

void WriteLanguageFont(const Recipe& recipe, const Texts& texts, const std::filesystem::path& folder) {
    std::u32string letters;
    std::string reason;  // for which it was drawn
    for (const Line& line : recipe.lines) {
        reason += line.text + "\n";
        if (line.FirstWord() == "texts")
            std::ranges::set_difference(EasternLetters(texts, line.AfterFirstWord()),
                                        EasternLetters(texts, "en"), std::back_inserter(letters));
    }
    for (const char32_t letter : letters)
        Engine::AppendLetter(reason, letter);
    const std::filesystem::path font = folder / (recipe.file.stem().string() + ".font");
    const std::filesystem::path known = folder / (recipe.file.stem().string() + ".letters");
    if (std::filesystem::exists(font) && std::filesystem::exists(known) && ReadText(known) == reason)
        return;

    FontMaker maker(recipe.file.parent_path());
    recipe.ForEachLine([&](const Line& line) { maker.Read(line); });
    const std::u32string missing = maker.AddLetters(letters);
    WriteFile(font, maker.Finish().ToBytes());
    if (!missing.empty()) {  // said again at each build
        std::string signs;
        for (const char32_t letter : missing)
            Engine::AppendLetter(signs, letter);
        throw RecipeError(recipe.file.string() + ": its files lack these letters of the texts: " + signs);
    }
    WriteFile(known, reason);
}

}  // namespace Workshop
