/*
 * Turns keys into file names and joins path parts with single slashes, putting '_' for each
 * invalid character.
 */
#include "Foundation/Storage/Paths.h"

#include <algorithm>

namespace QARVO::Core::Storage {

static std::string Without(std::string_view characters, std::string_view text) {
    std::string clean(text);
    for (char& c : clean)
        if (characters.find(c) != std::string_view::npos)
            c = '_';
    return clean;
}

std::string Paths::Filename(std::string_view key) { return Without(InvalidFileCharacters, key); }

std::string Paths::Join(std::initializer_list<std::string_view> parts) {
    std::string joined;
    for (const std::string_view& part : parts) {
        std::string clean = Without(InvalidPathCharacters, part);
        std::replace(clean.begin(), clean.end(), '\\', '/');
        // For a part of slashes only, npos + 1 wraps to 0 and the part becomes empty, so "/" and
        // "a" still join to "/a".
        clean.erase(clean.find_last_not_of('/') + 1);
        if (&part != parts.begin()) {
            // Only later parts lose leading slashes; the first keeps its own and can stay
            // absolute.
            clean.erase(0, clean.find_first_not_of('/'));
            joined += '/';
        }
        joined += clean;
    }
    return joined;
}

}  // namespace QARVO::Core::Storage
