#pragma once

#include "Workshop/Recipe.h"

namespace Workshop {

/// Draws the letters, signs and shapes of a ".fonts" file into one font, which shows them at any size:
///
///     letters  Latin.woff Greek.woff      font files beside this one; the first that has a letter gives it
///     range    20-7E 20AC                 the letters wanted, as code points
///     signs    Icons.woff                 a font of pictures ...
///       pause e034  play e037             ... and the names under which screens ask for them
///     shapes   card 24                    a square with round corners, of so many pixels in the font's picture
void WriteFonts(const Recipe& recipe, const std::filesystem::path& folder);

/// For a language that the main font cannot write. Its line "texts ja" stands for the letters that the game's texts in
/// this language use; after "names" stand those of players' names. Draws nothing while these are the same as last time.
void WriteLanguageFont(const Recipe& recipe, const class Texts& texts, const std::filesystem::path& folder);

}  // namespace Workshop
