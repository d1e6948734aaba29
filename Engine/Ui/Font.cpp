/*
 * Turns font data into tables in which letters, pairs and signs are looked up, and keeps the fonts
 * that all labels share. The importer parses the bytes of a .font first and fills the font later:
 * Read enters the tables and makes the texture, then Sprite is handed the font with the same data.
 * From then on lookups only search, and report a miss as null or 0.
 */
#include "Engine/Ui/Font.h"

#include "Engine/Content/ContentStore.h"
#include "Engine/Content/Importer.h"
#include "Engine/PerWorld.h"
#include "Engine/Rendering/Texture.h"
#include "Engine/Text.h"
#include "Engine/Ui/Sprite.h"

namespace Engine {

namespace {

constexpr float Em = FontData::LetterSize;

// The first letter fills the upper half, so the order counts: 'A' before 'V' gives
// 0x0000004100000056, the reverse another key.
std::uint64_t PairOf(char32_t first, char32_t second) { return std::uint64_t{first} << 32 | second; }

}  // namespace

void Font::Read(const FontData& data) {
    const float side = static_cast<float>(data.side);
    for (const FontData::Letter& letter : data.letters) {
        const Vec2 from{static_cast<float>(letter.x), static_cast<float>(letter.y)};
        const Vec2 size{static_cast<float>(letter.width), static_cast<float>(letter.height)};
        // Advance, left and bottom are in em already. The size is turned from pixels into em, the
        // corners into shares of the texture: with a side of 512, a letter 24 wide at x 128
        // becomes 0.5 em wide and runs from 0.25 to 0.296875.
        _letters[letter.code] = {letter.advance,
                                 letter.left,
                                 letter.bottom,
                                 size.x / Em,
                                 size.y / Em,
                                 from * (1 / side),
                                 (from + size) * (1 / side)};
    }
    for (const FontData::Pair& pair : data.pairs)
        _pairs[PairOf(pair.first, pair.second)] = pair.closer;
    for (const FontData::Sign& sign : data.signs)
        _signs[sign.name] = sign.code;

    auto& picture = World::Current().CreateData<Texture>(Name());
    picture.SetDistances(data.side, data.pixels);
    _picture = picture;
}

void Font::AddBlank(char32_t code) {
    _letters[code] = {};
    _letters[code].advance = 0.2f;
}

const Font::Letter* Font::Find(char32_t code) const {
    const auto found = _letters.find(code);
    return found == _letters.end() ? nullptr : &found->second;
}
char32_t Font::Sign(std::string_view name) const {
    const auto found = _signs.find(std::string(name));
    return found == _signs.end() ? 0 : found->second;
}
float Font::Closer(char32_t first, char32_t second) const {
    const auto found = _pairs.find(PairOf(first, second));
    return found == _pairs.end() ? 0.0f : found->second;
}

void Describe(TypeBuilder<Font>& type) { type.Base<DataObject>(); }
static const Described<Font> described;
static DataObject& MakeEmptyFont(std::string name) { return World::Current().CreateData<Font>(std::move(name)); }
static LateImport::Fill ReadFont(std::string_view bytes) {
    const auto data = std::make_shared<const FontData>(FontData::FromBytes(bytes));
    return [data](DataObject& made) {
        static_cast<Font&>(made).Read(*data);
        Sprite::EnterSignsOf(static_cast<Font&>(made), *data);
    };
}
static const Importer fontImporter(".font", LateImport{MakeEmptyFont, ReadFont, false});  // content refers to its signs

static PerWorld<std::vector<Ref<Font>>> fallbacks;

Ref<Font> Fonts::Default() {
    static PerWorld<Ref<Font>> font;  // each label asks, in each frame in which it changes
    // While loading yields none, each call tries again.
    if (!*font)
        *font = LoadResource<Font>("Main");
    return *font;
}
const std::vector<Ref<Font>>& Fonts::Fallbacks() { return *fallbacks; }
bool Fonts::ShowAnyOf(std::string_view text) {
    while (!text.empty()) {
        const char32_t code = TakeLetter(text);
        const auto hasIt = [code](const Ref<Font>& font) { return font && font->Find(code); };
        // Spaces and control characters prove nothing, so they are skipped. A letter from AddBlank
        // counts as found, for only its entry is asked for.
        if (code > ' ' && (hasIt(Default()) || std::ranges::any_of(Fallbacks(), hasIt)))
            return true;
    }
    return false;
}
void Fonts::AddFallback(Ref<Font> font) { fallbacks->push_back(std::move(font)); }
void Fonts::RemoveFallback(const Ref<Font>& font) { std::erase(*fallbacks, font); }

}  // namespace Engine
