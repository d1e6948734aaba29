#pragma once

namespace QARVO::Dunrail::DevTools {

/// Lays the tools over the game, once its screens are there: the frame rate, the chunk, and buttons for coins
/// and the like. At the end "fps.csv" in the folder of `--data` tells which chunks are slow.
void ShowTools();

/// Covers the game with the previewer of runners and their movements.
void ShowAnimations();

}  // namespace QARVO::Dunrail::DevTools
