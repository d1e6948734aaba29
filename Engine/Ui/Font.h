#pragma once

#include "Engine/DataObject.h"
#include "Engine/Math.h"
#include "Engine/Ui/FontData.h"

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace Engine {

class Texture;
template <class T>
class TypeBuilder;

/// Letters, signs and shapes in one picture, which the shader "Letters" shows at any size.
///
/// Lengths are shares of the em, the height for which a font size stands.
class Font final : public DataObject {
public:
    /// Its box holds the picture with the margin around it.
    struct Letter {
        float advance;  // to where the next one begins
        float left, bottom, width, height;
        Vec2 from, to;  // the box in the texture
    };
    static constexpr float Margin = static_cast<float>(FontData::Margin) / FontData::LetterSize;  // around each, in em

    void Read(const FontData& data);
    void AddBlank(char32_t code);  // a letter that shows nothing

    const Letter* Find(char32_t code) const;              // none when the font lacks it
    char32_t Sign(std::string_view name) const;           // "pause", "card"; 0 when there is none
    float Closer(char32_t first, char32_t second) const;  // how much closer than others these two stand
    const Ref<Texture>& Picture() const { return _picture; }

private:
    std::unordered_map<char32_t, Letter> _letters;
    std::unordered_map<std::uint64_t, float> _pairs;
    std::unordered_map<std::string, char32_t> _signs;
    Ref<Texture> _picture;
};
void Describe(TypeBuilder<Font>& type);

/// The fonts that all labels share.
struct Fonts {
    static Ref<Font> Default();  // "Main"; none without content

    /// Asked in their order for letters that a label's own font lacks.
    static const std::vector<Ref<Font>>& Fallbacks();
    static bool ShowAnyOf(std::string_view text);  // one letter of it, at least
    static void AddFallback(Ref<Font> font);
    static void RemoveFallback(const Ref<Font>& font);
};

}  // namespace Engine
