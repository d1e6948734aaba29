/*
 * Turns a text into quads in three stages: Read makes glyphs with their fonts, colours and links,
 * Break puts them into lines, and BuildMesh places and writes the lines. Fit runs the first two
 * and, with automatic size, searches for the font size. The results are kept in mutable members,
 * so const methods change them too: IsCutOff, LinkAt and BuildMesh call Fit before they use the
 * lines, and Changed makes the next Fit start anew. Widths of glyphs and lines are shares of the
 * font size, so one reading serves for all sizes.
 */
#include "Engine/Ui/TextLabel.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/PerWorld.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/ShaderValues.h"
#include "Engine/Rendering/Texture.h"
#include "Engine/SceneObject.h"
#include "Engine/Text.h"
#include "Engine/Types.h"
#include "Engine/Ui/MeshBuilder.h"
#include "Engine/Ui/Sprite.h"

namespace Engine {

namespace {
// Shares of the font size.
constexpr float LineStep = 1.2f;
constexpr float CapitalHeight = 0.7f;
constexpr float FootHeight = 0.35f;  // what letters such as g need below the line, and a little air
constexpr float Rounding = 0.001f;   // a line that fits exactly must fit

constexpr float Hair = 0.5f;  // units by which a text may be larger than its rectangle

constexpr float PictureGap = 0.2f;  // between the picture and the text

constexpr char32_t PictureCode = 1;     // no letter has it
constexpr float MissingLetter = -0.1f;  // the weight of the empty box that stands for it: a ring

constexpr bool IsKatakana(char32_t code) { return code >= 0x30a0 && code <= 0x30ff; }
constexpr bool IsWrittenWithoutBlanks(char32_t code) {
    constexpr char32_t firstEastern = 0x2e80, firstKorean = 0xac00, lastKorean = 0xd7af;
    return code >= firstEastern && (code < firstKorean || code > lastKorean);
}
/// Whether a line may end between these letters. Chinese and Japanese have no blanks, but no line of theirs begins with
/// a full stop, or with what belongs to the sound before it, and two katakana belong to one word.
bool MayPart(char32_t before, char32_t after) {
    constexpr std::u32string_view neverFirst =
        U"。、，．：；！？）」』】》％ー…・”’!?.,:;)%ぁぃぅぇぉっゃゅょァィゥェォッャュョ";
    constexpr std::u32string_view neverLast = U"（「『【《“‘(";
    return (IsWrittenWithoutBlanks(before) || IsWrittenWithoutBlanks(after)) &&
           !(IsKatakana(before) && IsKatakana(after)) && neverFirst.find(after) == neverFirst.npos &&
           neverLast.find(before) == neverLast.npos;
}

/// Control characters, joiners, accents that stand behind their letter, and emoji: without them a text reads as well,
/// or better than with a box for each.
constexpr bool CanBeMissed(char32_t code) {
    constexpr std::pair<char32_t, char32_t> ranges[] = {
        {0x00, 0x1F},     {0x7F, 0x9F},     {0x300, 0x36F},   {0x200B, 0x200F}, {0x2028, 0x202E},   {0x2060, 0x206F},
        {0x20D0, 0x20FF}, {0x2190, 0x2BFF}, {0xFE00, 0xFE0F}, {0xFEFF, 0xFEFF}, {0x1F000, 0x1FAFF}, {0xE0000, 0xE01EF}};
    return std::ranges::any_of(ranges,
                               [code](const auto& range) { return code >= range.first && code <= range.second; });
}
}  // namespace

void TextLabel::Changed() {
    _isRead = false;
    // Differs from the size of a real rectangle, so the next Fit works again even where the
    // rectangle stays the same.
    _box = {-1.0f, -1.0f};
    MarkVerticesDirty();
    MarkLayout(GetTransform());
}
void TextLabel::SetText(std::string_view text) {
    if (text == _text)
        return;
    _text = text;
    Changed();
}
void TextLabel::SetPicture(Ref<Sprite> picture) {
    _picture = std::move(picture);
    Changed();
}
static PerWorld<bool> showsSamples;
// Sets only the flag: a label that has read its text already shows its sample after its next
// change.
void TextLabel::ShowSamples() { *showsSamples = true; }
void TextLabel::SetHasTags(bool hasTags) {
    _hasTags = hasTags;
    Changed();
}
float TextLabel::FontSize() const {
    if (!_isAutoSize)
        return _fontSize;
    Fit();
    return _size;
}
void TextLabel::SetFontSize(float size) {
    if (size == _fontSize)
        return;
    _fontSize = size;
    Changed();
}
void TextLabel::SetAutoSize(bool isAutoSize) {
    _isAutoSize = isAutoSize;
    Changed();
}
void TextLabel::BuildNow() { Fit(); }
void TextLabel::SetFontMaterial(Ref<Material> material) {
    _fontMaterial = std::move(material);
    MarkVerticesDirty();
}
Ref<Texture> TextLabel::MainTexture() {
    const Ref<Font> font = OwnFont();
    return font ? font->Picture() : Ref<Texture>();
}
void TextLabel::OnEnabled() {
    Graphic::OnEnabled();
    Changed();  // clips and content write fields without a word
}

// From the text to glyphs

Ref<Font> TextLabel::OwnFont() const { return _font ? _font : Fonts::Default(); }

// Expects rest to begin with the opening bracket. A known tag is taken off rest; otherwise rest
// stays as it is, and the bracket becomes a letter. Colours are a stack with the label's own at
// the bottom, so a closing tag too many shows as text. Links don't nest: the closing tag ends the
// link, whatever was open before it.
bool TextLabel::ReadTag(std::string_view& rest, std::vector<std::optional<Color>>& colors, int& link) const {
    const std::size_t end = rest.find('>');
    if (end == rest.npos)
        return false;
    const std::string_view tag = rest.substr(1, end - 1);
    if (tag.starts_with("color=#")) {
        const auto color = ParseHtmlColor(tag.substr(6));
        if (!color)
            return false;
        colors.push_back(color);
    } else if (tag == "/color" && colors.size() > 1) {
        colors.pop_back();
    } else if (tag.starts_with("link=")) {
        link = static_cast<int>(_links.size());
        _links.emplace_back(tag.substr(5));
    } else if (tag == "/link") {
        link = -1;
    } else {
        return false;
    }
    rest.remove_prefix(end + 1);
    return true;
}

// The label's own font comes first, then the fallbacks in their order, until one has the letter. A
// letter that none has gets code 0, and the box or nothing to draw. A line end has no letter and
// no width, but it is kept because Break needs it.
void TextLabel::AddGlyph(char32_t code, const Font& own, std::optional<Color> color, int link) const {
    const Font* font = &own;
    const Font::Letter* letter = code == '\n' ? nullptr : own.Find(code);
    for (const Ref<Font>& other : Fonts::Fallbacks())
        if (!letter && code != '\n' && other) {
            letter = other->Find(code);
            font = letter ? other.Get() : &own;
        }
    if (!letter && code != '\n') {
        letter = CanBeMissed(code) ? nullptr : own.Find(own.Sign("card"));
        code = 0;
    }
    // Kerning goes into the advance of the glyph before: 0.6 becomes 0.55 if the pair stands 0.05
    // closer. It is asked for only within one font.
    if (!_glyphs.empty() && _glyphs.back().letter && letter && _glyphs.back().font == font)
        _glyphs.back().advance -= font->Closer(_glyphs.back().code, code);
    _glyphs.push_back({code, letter, font, letter ? letter->advance : 0.0f, color, link});
}

void TextLabel::Read() const {
    if (_isRead)
        return;
    // Set even when there is no font: the label then has no glyphs until Changed is called.
    _isRead = true;
    _glyphs.clear();
    _links.clear();
    const Ref<Font> font = OwnFont();
    if (!font)
        return;
    static std::vector<std::optional<Color>> colors;
    // The one entry stands for the label's own colour, and ReadTag never takes it off.
    colors.assign(1, std::nullopt);
    int link = -1;
    // A picture of 18 at a font size of 36 takes 0.5 and the gap: 0.7 of the size in all.
    if (_picture && _fontSize > 0.0f)
        _glyphs.push_back({PictureCode, nullptr, font.Get(), _pictureSize / _fontSize + PictureGap, {}, -1});
    for (std::string_view rest = _text.empty() && *showsSamples ? _sample : _text; !rest.empty();)
        if (!_hasTags || rest[0] != '<' || !ReadTag(rest, colors, link))
            AddGlyph(TakeLetter(rest), *font, colors.back(), link);
}

void TextLabel::ReadWhole() const {
    // Shorten has erased glyphs, so the text must be read anew before another size or width is
    // tried.
    if (std::exchange(_isShortened, false))
        _isRead = false;
    Read();
}

// From glyphs to lines

void TextLabel::Break(float width) const {
    _lines.clear();
    std::size_t first = 0;          // where the line begins
    std::size_t end = 0, next = 0;  // the last place where it may part: between them lies a blank, or nothing
    float reach = 0.0f, reachOfEnd = 0.0f, reachOfNext = 0.0f;
    for (std::size_t i = 0; i < _glyphs.size(); ++i) {
        const Glyph& glyph = _glyphs[i];
        if (glyph.code == '\n') {
            _lines.push_back({first, i, reach});
            first = i + 1;
            reach = 0.0f;
            continue;
        }
        // A blank at the start of a line is no place to part, or the line would be empty.
        if (glyph.code == ' ' && i > first) {
            end = i;
            next = i + 1;
            reachOfEnd = reach;
            reachOfNext = reach + glyph.advance;
        } else if (i > first) {
            const char32_t before = _glyphs[i - 1].code;
            const bool isTooLong = reach + glyph.advance > width + Rounding;
            // Behind a blank the place is noted already. Without a place since the line began, the
            // word itself parts before this glyph.
            if ((before != ' ' && MayPart(before, glyph.code)) || (isTooLong && next <= first)) {  // or one long word
                end = next = i;
                reachOfEnd = reachOfNext = reach;
            }
            if (_wraps && isTooLong) {
                _lines.push_back({first, end, reachOfEnd});
                // The glyphs behind the parting place belong to the new line, so their width is
                // what remains.
                reach -= reachOfNext;
                first = next;
            }
        }
        reach += glyph.advance;
    }
    _lines.push_back({first, _glyphs.size(), reach});
}
// The last line counts as 1, without the step: three lines are 3.4 times the size.
float TextLabel::HeightOfLines() const { return static_cast<float>(_lines.size() - 1) * LineStep + 1.0f; }
bool TextLabel::BreaksWord() const {
    for (std::size_t i = 1; i < _lines.size(); ++i) {
        const std::size_t next = _lines[i].first;
        // No blank or line end was left out between the two lines, so they part between two
        // letters.
        if (_lines[i - 1].end == next && !MayPart(_glyphs[next - 1].code, _glyphs[next].code))
            return true;
    }
    return false;
}
// Leaves the lines of the size it tried, so Fit must break them again for the size it takes.
// Widths are checked as well, since lines that don't wrap can be wider than the box.
bool TextLabel::Fits(float size, Vec2 box) const {
    Break(box.x / size);
    return !BreaksWord() &&  // rather a smaller word than a broken one
           HeightOfLines() * size <= box.y &&
           std::ranges::all_of(_lines, [&](const Line& line) { return line.width * size <= box.x; });
}

Rect TextLabel::Room() const {
    constexpr float most = 0.04f;  // of the width: a small badge has little to spare
    Rect room = OwnRect();
    // A margin of 10 in a width of 100 becomes 4 at each side.
    const float margin = std::min(_margin, room.Size().x * most);
    room.min.x += margin;
    room.max.x -= margin;
    return room;
}
void TextLabel::Fit() const {
    const Vec2 box = Room().Size();
    if (box == _box)
        return;
    ReadWhole();
    _box = box;
    _size = _fontSize;
    if (_isAutoSize && !Fits(_size = _largest, box)) {
        // Halves the span between a size to take and one that doesn't fit: from 18 to 72 it takes
        // eight steps to come within 0.25. The smallest is taken without a test, and Shorten deals
        // with what is still too high.
        float fits = _smallest, tooLarge = _largest;
        while (tooLarge - fits > 0.25f) {
            const float middle = (fits + tooLarge) * 0.5f;
            (Fits(middle, box) ? fits : tooLarge) = middle;
        }
        _size = fits;
    }
    // The last size tried may have been too large, so the lines are broken again for the chosen
    // one. The lower limit of 1 keeps the division from zero.
    float wide = box.x / std::max(_size, 1.0f);
    Break(wide);
    Shorten(box);
    if (_align != Align::Center || _lines.size() == 1 || _isShortened)
        return;
    // As many lines, but of about the same length: a last word alone looks forgotten.
    const std::size_t lines = _lines.size();
    float narrow = wide / static_cast<float>(lines);
    // Looks for the least width that needs no more lines and breaks no word. With advances of 1,
    // "aaa bb c" at 6 gives lines of 6 and 1. At 4.5 there are still two, at 3.75 three, and the
    // search ends at 4.125 with lines of 3 and 4.
    while (wide - narrow > 0.25f) {
        const float middle = (narrow + wide) * 0.5f;
        Break(middle);
        (_lines.size() > lines || BreaksWord() ? narrow : wide) = middle;
    }
    Break(wide);
}

/// What no size makes fit ends with "…".
void TextLabel::Shorten(Vec2 box) const {
    // At size 20 three lines are 68 high: they pass in a box of 67.6, but not in one of 67.4. A
    // single line is never too high, so one always remains.
    const auto isTooHigh = [&] { return _lines.size() > 1 && HeightOfLines() * _size > box.y + Hair; };
    if (!_isAutoSize || !_wraps || !isTooHigh())
        return;
    _isShortened = true;
    while (isTooHigh())
        _lines.pop_back();
    Line& last = _lines.back();
    const auto letter = [this](std::size_t i) { return _glyphs.begin() + static_cast<std::ptrdiff_t>(i); };
    _glyphs.erase(letter(last.end), _glyphs.end());
    AddGlyph(U'…', *OwnFont(), _glyphs.empty() ? std::nullopt : _glyphs.back().color, -1);
    last.width += _glyphs.back().advance;
    // Takes letters from the end until the line fits together with its "…", which moves down one
    // place with each erased glyph. Only after that does the end of the line include it.
    for (; last.end > last.first && last.width * _size > box.x; _glyphs.erase(letter(last.end)))
        last.width -= _glyphs[--last.end].advance;
    ++last.end;
}

bool TextLabel::IsCutOff() const {
    Fit();
    const Vec2 box = Room().Size();
    return _isShortened || BreaksWord() || HeightOfLines() * _size > box.y + Hair ||
           std::ranges::any_of(_lines, [&](const Line& line) { return line.width * _size > box.x + Hair; });
}
bool TextLabel::LacksLetters() const {
    Read();
    // Code 0 also marks letters that are left out without a box, so they count here.
    return std::ranges::any_of(_glyphs, [](const Glyph& glyph) { return glyph.code == 0; });
}

// Along the horizontal axis, only line ends in the text part it. The height follows from the width
// that the rectangle has now, so the width must be settled first.
Wish TextLabel::WishAlong(Axis axis) const {
    if (axis == Axis::Horizontal)
        return {0.0f, PreferredSize(INFINITY).x + 2.0f * _margin};
    const float height = PreferredSize(Room().Size().x).y;
    return {height, height};
}
Vec2 TextLabel::PreferredSize(float width) const {
    ReadWhole();
    _box = {-1.0f, -1.0f};  // the lines are those of another width now
    const float size = _isAutoSize ? _largest : _fontSize;
    Break(width / std::max(size, 1.0f));
    float widest = 0.0f;
    for (const Line& line : _lines)
        widest = std::max(widest, line.width);
    // Each line counts a full step here, the last one too: two lines at size 36 are 86.4 high.
    return Vec2{widest, static_cast<float>(_lines.size()) * LineStep} * size;
}

// From lines to the canvas

Vec2 TextLabel::StartOf(std::size_t line) const {
    const Rect box = Room();
    const float room = box.Size().x - _lines[line].width * _size;
    const float left = _align == Align::Left ? 0.0f : _align == Align::Center ? room * 0.5f : room;
    // Capitals, not whole lines, stand in the middle: that is what the eye takes for it.
    const float step = LineStep * _size, capital = CapitalHeight * _size;
    const float below = static_cast<float>(_lines.size() - 1) * step;
    const float first = _stand == Stand::Top      ? box.max.y - capital - (LineStep - 1.0f) * _size
                        : _stand == Stand::Middle ? box.Center().y + (below - capital) * 0.5f
                                                  : box.min.y + below + FootHeight * _size;
    return {box.min.x + left, first - static_cast<float>(line) * step};
}

/// Beside the capitals of the first line.
void TextLabel::AddPicture(MeshBuilder& mesh, Vec2 at) const {
    // A picture of 18 at a font size of 36 becomes 12 wide and high when the letters shrink to 24.
    // Read adds its glyph only for font sizes above 0, which this division needs.
    const float side = _pictureSize / _fontSize * _size;
    const Vec2 scale{side / _picture->Size().x, side / _picture->Size().y};
    const Vec2 corner = at + Vec2{0.0f, (CapitalHeight * _size - side) * 0.5f};
    const Rect drawn = _picture->DrawnBox();
    // A texture of distances takes the label's colour; another picture keeps its own colours and
    // only fades with the label.
    const bool isSign = _picture->GetTexture()->HoldsDistances();
    mesh.Show(_picture->GetTexture());
    mesh.AddQuad({corner + Scaled(drawn.min, scale), corner + Scaled(drawn.max, scale)},
                 {_picture->TexturePlace(drawn.min), _picture->TexturePlace(drawn.max)},
                 isSign ? GetColor() : Color{1.0f, 1.0f, 1.0f, GetColor().a});
}

void TextLabel::BuildMesh(MeshBuilder& mesh) {
    Fit();
    static const int outlineId = PropertyId("_Outline"), shadowId = PropertyId("_Shadow"),
                     weightId = PropertyId("_Weight");
    const Material* const look = _fontMaterial.Get();
    const float outline = look ? look->Float(outlineId) : 0.0f, shadow = look ? look->Float(shadowId) : 0.0f;
    const float weight = look ? look->Float(weightId) : 0.0f;

    // Writes all lines once. The shadow and the outline give colorOfAll, one colour for all
    // letters, and leave out the picture but keep its room, so that the passes lie on each other.
    const auto write = [&](Vec2 offset, float boldness, const Color* colorOfAll) {
        for (std::size_t line = 0; line < _lines.size(); ++line) {
            Vec2 at = StartOf(line) + offset;
            for (std::size_t i = _lines[line].first; i < _lines[line].end; ++i) {
                const Glyph& glyph = _glyphs[i];
                Color color = colorOfAll ? *colorOfAll : glyph.color.value_or(GetColor());
                // The label's own colour holds its alpha already; other colours are multiplied by
                // it, so that everything fades together.
                if (colorOfAll || glyph.color)
                    color.a *= GetColor().a;
                if (glyph.code == PictureCode) {
                    if (!colorOfAll)
                        AddPicture(mesh, at);
                    at.x += glyph.advance * _size;
                    continue;
                }
                if (!glyph.letter) {  // no font has it, nor a box to stand for it
                    at.x += glyph.advance * _size;
                    continue;
                }
                const Vec2 min = at + Vec2{glyph.letter->left, glyph.letter->bottom} * _size;
                mesh.Show(glyph.font->Picture());
                if (glyph.code != ' ')
                    mesh.AddQuad({min, min + Vec2{glyph.letter->width, glyph.letter->height} * _size},
                                 {glyph.letter->from, glyph.letter->to}, color,
                                 glyph.code == 0 ? MissingLetter : boldness);
                at.x += glyph.advance * _size;
            }
        }
    };
    const Color around = look ? look->MainColor() : Color();
    // The order is from back to front: shadow, outline, letters. The shadow is at least as bold as
    // the outline.
    if (shadow > 0.0f)
        write({0.0f, -shadow * _size}, std::max(outline, weight), &around);
    if (outline > 0.0f)
        write({}, outline, &around);
    write({}, weight, nullptr);
}

int TextLabel::LinkAt(Vec2 pixels, const Camera& camera) const {
    Fit();
    const Vec3 point = GetTransform().ToLocal(camera.ScreenToWorld(pixels.x, pixels.y, 1.0f));
    for (std::size_t line = 0; line < _lines.size(); ++line) {
        const Vec2 start = StartOf(line);
        // The band of a line reaches from 0.25 of the size below its baseline to 0.95 above it.
        // That is one line step, so bands meet without a gap.
        if (point.y < start.y - (LineStep - CapitalHeight) * 0.5f * _size ||
            point.y > start.y + (LineStep + CapitalHeight) * 0.5f * _size)
            continue;
        float x = start.x;
        for (std::size_t i = _lines[line].first; i < _lines[line].end; ++i) {
            const float next = x + _glyphs[i].advance * _size;
            // The right end belongs to the next glyph, so no place lies in two of them.
            if (_glyphs[i].link >= 0 && point.x >= x && point.x < next)
                return _glyphs[i].link;
            x = next;
        }
    }
    return -1;
}

// Glyphs, lines and the chosen size aren't entered, because they are worked out from these fields.
void Describe(TypeBuilder<TextLabel>& type) {
    type.Base<Graphic>()
        .Field("text", &TextLabel::_text)
        .Field("sample", &TextLabel::_sample)
        .Field("picture", &TextLabel::_picture, MayBeNone())
        .Field("pictureSize", &TextLabel::_pictureSize)
        .Field("font", &TextLabel::_font, MayBeNone())
        .Field("fontSize", &TextLabel::_fontSize)
        .Field("align", &TextLabel::_align)
        .Field("stand", &TextLabel::_stand)
        .Field("margin", &TextLabel::_margin)
        .Field("wraps", &TextLabel::_wraps)
        .Field("isAutoSize", &TextLabel::_isAutoSize)
        .Field("smallest", &TextLabel::_smallest)
        .Field("largest", &TextLabel::_largest)
        .Field("hasTags", &TextLabel::_hasTags)
        .Field("fontMaterial", &TextLabel::_fontMaterial, MayBeNone());
}
static const Described<TextLabel> textLabelDescription;

}  // namespace Engine
