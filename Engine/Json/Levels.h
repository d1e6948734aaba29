#pragma once

namespace Engine {

/// How deep a JSON tree may be. Deeper text would end on the call stack, and what is written must be readable
/// again.
constexpr int MostJsonLevels = 512;

}  // namespace Engine
