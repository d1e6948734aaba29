#pragma once

namespace QARVO::Dunrail::DevTools {

/// All chunks on one sheet, each with its name, dressed by the first city's theme. For a world without a scene.
void ShowAllChunks();

}  // namespace QARVO::Dunrail::DevTools
