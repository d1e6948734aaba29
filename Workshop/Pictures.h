#pragma once

#include "Workshop/Recipe.h"
#include "Workshop/Shapes.h"

namespace Workshop {

/// Draws models as small pictures for buttons and cards, on a clear ground. A ".pictures" file has one a line:
///
///     icon_coins Coin                    its id and its model, turned as most are
///     icon_keys  Key -10,24,-30          its turn about x, y and z, in degrees
///     postcard   Pagoda -16,28,0 768     its width and height in pixels; 256 for most
///
///     discs Latin.woff Denim             from here on there may be discs of this colour ...
///     lang_de_lc "DE" 96                 ... with letters of that font
void WritePictures(const Recipe& recipe, Shapes& shapes, const std::filesystem::path& folder);

}  // namespace Workshop
