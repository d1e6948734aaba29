#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace Engine {

/// Where somebody wrote a member of an object, or the object itself: "Content/Run/Motor.json:12".
///
/// What the workshop made leads to the line of its recipe: the file "Origins" beside it knows, and is read for messages
/// alone. `file` is named as in them, and lies in `content`; one that doesn't has no lines. The object begins at
/// `start`.
std::string OriginOf(const std::filesystem::path& content, const std::string& file, std::size_t start,
                     std::string_view member = {});

}  // namespace Engine
