#pragma once

#include "Engine/Platform/Format.h"

#include <optional>

namespace Engine {

/// Like FormatList, for patterns that translators write: none when a placeholder has no argument or a brace
/// stands alone.
std::optional<std::string> FormatStrictly(std::string_view pattern, std::span<const FormatArgument> arguments);

}  // namespace Engine
