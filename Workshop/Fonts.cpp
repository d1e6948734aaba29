/*
 * Builds a font from a recipe: a list of letters with their measures and spacing, and one square
 * picture that holds the drawings. FontMaker takes the recipe's lines in order, and ranges and
 * signs are looked up in files that earlier lines opened; Finish then adds the pairs and arranges
 * the drawings. WriteFonts draws whenever it is called, whereas WriteLanguageFont first gathers
 * the letters that the texts use and compares them with a list kept beside the font.
 */
#include "Workshop/Fonts.h"

#include "Engine/Text.h"
#include "Workshop/FontFace.h"
#include "Workshop/Texts.h"

#include <ft2build.h>
#include FT_FREETYPE_H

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

constexpr char32_t FirstShape = 0xF0000;  // code points that no font uses for letters

char32_t ReadCode(std::string_view text) {
    std::uint32_t code = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), code, 16);
    // The whole word has to be read: "20AC" gives 8364, while "0x20" stops at the x and is
    // refused.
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
        // The faces belong to the library and must be closed before it. Left to themselves, these
        // members would go only after this body.
        _letters.clear();
        _signs.reset();
        FT_Done_FreeType(_library);
    }

    void Read(const Line& line) {
        const std::vector<std::string> words = line.Words();
        // An indented line has no keyword, so its first word is data already.
        const std::span<const std::string> rest(words.begin() + (line.indent > 0 ? 0 : 1), words.end());
        if (line.indent > 0)
            AddSigns(rest);
        else if (words[0] == "letters")
            for (const std::string& file : rest)
                _letters.push_back({std::make_unique<FontFace>(_library, _folder / file), {}});
        else if (words[0] == "range")
            for (const std::string& range : rest)
                AddRange(range);
        else if (words[0] == "signs" && rest.size() == 1)
            _signs = std::make_unique<FontFace>(_library, _folder / rest[0]);
        else if (words[0] == "shapes")
            AddShapes(rest);
        else if (words[0] == "texts" || words[0] == "names")
            return;  // see WriteLanguageFont
        else
            throw RecipeError("a line begins with letters, range, signs and one file, or shapes");
    }

    /// Gives those that none of its files has.
    std::u32string AddLetters(const std::u32string& codes) {
        // Unlike AddRange this doesn't note the letters in `codes`, so AddPairs passes over them.
        // It tries each letter with each: 3000 letters would mean 9 million shapings.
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
        // The font is moved out at the end, so a maker can finish once.
        AddPairs();
        Arrange();
        return std::move(_font);
    }

private:
    // Both lists get an entry, even for a blank, whose drawing is 0 by 0. Arrange uses one index
    // for both.
    void Add(FontData::Letter letter, LetterPicture drawing) {
        letter.width = drawing.width;
        letter.height = drawing.height;
        _font.letters.push_back(letter);
        _drawings.push_back(std::move(drawing));
    }
    void Add(const FontFace& face, char32_t code) {
        FontData::Letter letter{};
        LetterPicture drawing = face.Draw(code, letter);
        Add(letter, std::move(drawing));
    }

    void AddRange(const std::string& range) {
        const auto dash = range.find('-');
        const char32_t first = ReadCode(range.substr(0, dash));
        // Without a dash the first substr has taken the whole word, and the range is one code
        // long. "20-7E" covers 95 codes, both ends included.
        const char32_t last = dash == range.npos ? first : ReadCode(range.substr(dash + 1));
        for (char32_t code = first; code <= last; ++code) {
            const auto face = std::ranges::find_if(_letters, [&](const auto& each) { return each.face->Has(code); });
            if (face == _letters.end())
                continue;  // ranges have gaps
            Add(*face->face, code);
            // Kept with the file that drew it, as AddPairs can ask a file only about its own
            // letters.
            face->codes.push_back(code);
        }
    }

    void AddSigns(std::span<const std::string> words) {
        // The count is checked line by line, so a name and its code can't be split over two lines.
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
            // Signs and shapes share this list, so its length gives a number that no earlier shape
            // has: after two signs the first shape gets F0002.
            const char32_t code = FirstShape + static_cast<char32_t>(_font.signs.size());
            // In em, like the places of letters. The picture begins that far left of the card and
            // below it.
            constexpr float margin = static_cast<float>(FontData::Margin) / FontData::LetterSize;
            _font.signs.push_back({words[i], code, true});
            // Half the em is the largest radius that fits; it makes the card a circle.
            Add({code, 1.0f, -margin, -margin, 0, 0, 0, 0},
                DrawCard(std::clamp(corner, 0.0f, FontData::LetterSize / 2.0f)));
        }
    }

    void AddPairs() {
        constexpr float seen = 0.002f;  // less makes no pixel's difference even in titles
        // The order matters, so A before V and V before A are both tried, and a letter with
        // itself. Letters from different files get no pair.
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
        // With the tall ones first, neighbours in a row differ little in height and leave little
        // room unused. Those of equal height stay in the order in which they were added.
        std::ranges::stable_sort(order, std::greater(), [&](std::size_t i) { return _drawings[i].height; });
        constexpr int largest = 2048;  // OpenGL ES 3 promises no more
        // Fits writes places into the letters even when it fails, and the call that succeeds
        // leaves the final ones. The sides tried are 256, 320, 384 and so on, with 2048 as the
        // last.
        for (_font.side = 256; !Fits(order); _font.side += 64)
            if (_font.side >= largest)
                throw RecipeError("its letters need a picture wider than " + std::to_string(largest) +
                                  " pixels, which not every device can draw: take some of them out");

        const auto side = static_cast<std::size_t>(_font.side);
        _font.pixels.assign(side * side, 0);
        for (std::size_t i = 0; i < _drawings.size(); ++i) {
            const FontData::Letter& letter = _font.letters[i];
            const auto width = static_cast<std::size_t>(letter.width);
            // Rows lie `letter.width` apart in the drawing but `side` apart in the square, so they
            // are copied one at a time.
            for (int y = 0; y < letter.height; ++y)
                std::copy_n(_drawings[i].pixels.begin() + y * letter.width, width,
                            _font.pixels.begin() + (letter.y + y) * _font.side + letter.x);
        }
    }
    // Fills rows from left to right. With a side of 256 and drawings 100 wide, the third would
    // reach 300 and so begins a new row, which starts above the highest drawing of the row before.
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
        std::unique_ptr<FontFace> face;
        std::vector<char32_t> codes;  // what it gave
    };
    // In the order of the recipe, which decides who gives a letter that several files have.
    std::vector<Source> _letters;
    std::unique_ptr<FontFace> _signs;
    FontData _font;
    std::vector<LetterPicture> _drawings;  // one for each letter
};

}  // namespace

// The font files are sought beside the recipe, and the result bears the recipe's name.
void WriteFonts(const Recipe& recipe, const std::filesystem::path& folder) {
    FontMaker maker(recipe.file.parent_path());
    recipe.ForEachLine([&](const Line& line) { maker.Read(line); });
    WriteFile(folder / (recipe.file.stem().string() + ".font"), maker.Finish().ToBytes());
}

/// Those that no western font has.
static void AddEasternLetters(std::string_view text, std::set<char32_t>& codes) {
    constexpr char32_t firstEastern = 0x2E80;
    // TakeLetter cuts the letter it gives off the front of `text`, which brings the loop to its
    // end.
    while (!text.empty())
        if (const char32_t code = Engine::TakeLetter(text); code >= firstEastern)
            codes.insert(code);
}
static std::set<char32_t> EasternLetters(const Texts& texts, const std::string& language) {
    std::set<char32_t> codes;
    for (const auto& [name, text] : texts.In(language))
        AddEasternLetters(text, codes);
    return codes;
}

void WriteLanguageFont(const Recipe& recipe, const Texts& texts, const std::filesystem::path& folder) {
    std::set<char32_t> letters;
    std::string reason;  // for which it was drawn
    for (const Line& line : recipe.lines) {
        // The recipe's own lines count too, so another font file or range leads to a new drawing
        // although the letters are the same.
        reason += line.text + "\n";
        if (line.FirstWord() == "texts")
            letters.merge(EasternLetters(texts, line.AfterFirstWord()));
        else if (line.FirstWord() == "names")
            AddEasternLetters(line.text, letters);
    }
    for (const char32_t letter : EasternLetters(texts, "en"))  // names of languages, which the main font has
        letters.erase(letter);
    // The set is sorted and has no doubles, so texts in another order give the same `reason`.
    for (const char32_t letter : letters)
        Engine::AppendLetter(reason, letter);
    const std::filesystem::path font = folder / (recipe.file.stem().string() + ".font");
    const std::filesystem::path known = folder / (recipe.file.stem().string() + ".letters");
    // The font is looked for too: if it was deleted, a matching list must not prevent drawing it.
    if (std::filesystem::exists(font) && std::filesystem::exists(known) && ReadText(known) == reason)
        return;

    FontMaker maker(recipe.file.parent_path());
    recipe.ForEachLine([&](const Line& line) { maker.Read(line); });
    // AddLetters searches the opened files, so the recipe has to be read before. What it finds is
    // drawn and written even if others are missing.
    const std::u32string missing = maker.AddLetters({letters.begin(), letters.end()});
    WriteFile(font, maker.Finish().ToBytes());
    if (!missing.empty()) {  // said again at each build
        std::string signs;
        for (const char32_t letter : missing)
            Engine::AppendLetter(signs, letter);
        throw RecipeError("its files lack these letters of the texts: " + signs);
    }
    // Written last: if something above throws, the old list stays, doesn't match, and the next
    // build draws again.
    WriteFile(known, reason);
}

}  // namespace Workshop
