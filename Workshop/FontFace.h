#pragma once

#include "Engine/Ui/FontData.h"

#include <filesystem>
#include <string>
#include <vector>

struct FT_FaceRec_;
struct FT_LibraryRec_;
struct hb_font_t;

namespace Workshop {

/// A letter's own part of the font's picture, the lowest row first. Each pixel says how far it is from the letter's
/// edge.
struct LetterPicture {
    int width = 0, height = 0;
    std::vector<std::uint8_t> pixels;
};

/// A square as wide as the em, with round corners of that radius in pixels.
LetterPicture DrawCard(float corner);

/// One font file, opened.
class FontFace {
public:
    FontFace(FT_LibraryRec_* library, const std::filesystem::path& file);
    FontFace(const FontFace&) = delete;
    ~FontFace();

    bool Has(char32_t code) const;
    LetterPicture Draw(char32_t code, Engine::FontData::Letter& letter) const;
    /// How much closer the second stands to the first than the first one's width says, in em.
    float Closer(char32_t first, char32_t second) const;

private:
    std::string _bytes;  // the face reads from them
    FT_FaceRec_* _face = nullptr;
    hb_font_t* _shaper = nullptr;
};

}  // namespace Workshop
