#pragma once

#include "Engine/Ui/Font.h"
#include "Engine/Ui/Graphic.h"
#include "Engine/Ui/Layout.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

class Camera;
class Sprite;

/// A text in the rectangle of its object, line by line, with a picture or sign before it when it has one. Where even
/// the smallest letters don't fit, it ends with "…".
///
/// It may hold <color=#RRGGBB> or <color=#RRGGBBAA> and </color>, inside each other, too, and <link=ID> and </link>.
/// Other tags, and all of them while tags are off, show as they stand.
class TextLabel : public Graphic, public LayoutSource {
public:
    enum class Align { Left, Center, Right };
    enum class Stand { Top, Middle, Bottom };

    TextLabel() { SetTakesHits(false); }

    /// Labels without a text show an example of what code will write: for those who look at screens.
    static void ShowSamples();

    std::string_view Text() const { return _text; }
    void SetText(std::string_view text);
    void SetHasTags(bool hasTags);  // off for what players wrote

    float FontSize() const;             // while it fits itself: the size that it chose
    void SetFontSize(float size);       // the height of the em; a capital has 0.7 of it
    void SetAutoSize(bool isAutoSize);  // the largest size at which the text fits
    void BuildNow();

    const Ref<Sprite>& Picture() const { return _picture; }
    void SetPicture(Ref<Sprite> picture);
    const Ref<Material>& FontMaterial() const { return _fontMaterial; }
    void SetFontMaterial(Ref<Material> material);

    Vec2 PreferredSize(float width) const;  // at that width; without lines that end by themselves, of any

    bool IsCutOff() const;      // there is more of it than its rectangle holds, or a word is broken
    bool LacksLetters() const;  // no font has some of them

    Wish WishAlong(Axis axis) const override;

    int LinkAt(Vec2 pixels, const Camera& camera) const;  // -1: there is none
    std::string_view LinkId(int link) const { return _links.at(link); }

    Ref<Texture> MainTexture() override;
    void BuildMesh(MeshBuilder& mesh) override;

protected:
    void OnEnabled() override;

private:
    friend void Describe(TypeBuilder<TextLabel>& type);

    /// A letter as it stands in the text. Lengths are shares of the font size.
    struct Glyph {
        char32_t code;
        const Font::Letter* letter;  // none for a line end and the picture
        const Font* font;
        float advance;               // with the distance to the next one
        std::optional<Color> color;  // of a tag, in place of the label's
        int link;                    // -1: none
    };
    struct Line {
        std::size_t first, end;  // of the glyphs
        float width;
    };

    Ref<Font> OwnFont() const;
    void Read() const;       // makes glyphs of the text, when it is another one
    void ReadWhole() const;  // also when it has been shortened
    bool ReadTag(std::string_view& rest, std::vector<std::optional<Color>>& colors, int& link) const;
    void AddGlyph(char32_t code, const Font& font, std::optional<Color> color, int link) const;
    void Break(float width) const;  // into lines of at most that width, in shares of the size
    bool BreaksWord() const;        // as a line does that is too short for one
    bool Fits(float size, Vec2 box) const;
    Rect Room() const;  // for the text
    void Fit() const;   // chooses the size, and breaks the lines for it
    void Shorten(Vec2 box) const;
    Vec2 StartOf(std::size_t line) const;  // where its first letter stands
    float HeightOfLines() const;
    void AddPicture(MeshBuilder& mesh, Vec2 at) const;
    void Changed();

    // Set in content.
    std::string _text;
    std::string _sample;
    Ref<Sprite> _picture;
    float _pictureSize = 0.0f;  // at the full font size; it shrinks with the letters
    Ref<Font> _font;            // none: the one for all
    float _fontSize = 36.0f;
    Align _align = Align::Center;
    Stand _stand = Stand::Middle;
    float _margin = 0.0f;  // at both sides, where the rectangle is a ground that can be seen
    bool _wraps = false;   // lines end by themselves where the rectangle does
    bool _isAutoSize = false;
    float _smallest = 18.0f;  // of the sizes that it chooses from
    float _largest = 72.0f;
    bool _hasTags = true;
    /// Its colour is that of a line around the letters, as bold as _Outline, and of a shadow, _Shadow of the size below
    /// them; _Weight makes the letters themselves bolder.
    Ref<Material> _fontMaterial;

    // Worked out when somebody asks.
    mutable bool _isRead = false;
    mutable std::vector<Glyph> _glyphs;
    mutable std::vector<std::string> _links;
    mutable std::vector<Line> _lines;
    mutable bool _isShortened = false;  // the glyphs are only those that fit
    mutable float _size = 0.0f;
    mutable Vec2 _box{-1.0f, -1.0f};  // for which the size was chosen
};

}  // namespace Engine
