/*
 * Parses version text into numbers, tag and build, and makes the shown text when the numbers are
 * given. The parsing constructor cuts off a bracketed build first, then splits the rest at dots
 * and dashes. An unreadable build counts as 0 and leaves the version valid; an unreadable number
 * does not.
 */
#include "Foundation/Versions/Version.h"

#include "Engine/Numbers.h"
#include "Engine/Platform/Format.h"

#include <array>
#include <optional>

namespace QARVO::Common {

// Goes through 64 bits, so 3000000000 is found too large for an int and gives nothing instead of a
// wrapped value.
static std::optional<int> ReadInt(std::string_view text) {
    std::int64_t number = 0;
    if (text.empty() || Engine::ReadNumber(text, number) != Engine::NumberFault::None || !std::in_range<int>(number))
        return {};
    return static_cast<int>(number);
}

Version::Version(int major, int minor, int patch, int build)
    : Major(major),
      Minor(minor),
      Patch(patch),
      Build(build),
      Valid(true),
      VersionString(Engine::Format("{0}.{1}.{2}", major, minor, patch)) {}

// The parameter is already moved from when the text is made, so Format reads the member Tag, which
// must stay declared before VersionString.
Version::Version(int major, int minor, int patch, std::string tag, int build)
    : Major(major),
      Minor(minor),
      Patch(patch),
      Build(build),
      Valid(true),
      Tag(std::move(tag)),
      VersionString(Engine::Format("{0}.{1}.{2}-{3}", major, minor, patch, Tag)) {}

Version::Version(std::string_view text) {
    std::string_view numbers = text.substr(0, text.find_first_of("()"));
    if (const std::size_t open = text.find('('); open != std::string_view::npos && open == numbers.size()) {
        const std::string_view build = text.substr(open + 1);
        Build = ReadInt(build.substr(0, build.find_first_of("()"))).value_or(0);
        numbers.remove_suffix(numbers.empty() ? 0 : 1);  // the blank before the bracket
    }

    // "1.2.3-beta.4" fills these with 1, 2, 3 and beta; the last ".4" stays in VersionString
    // alone. "1.2" fills two, too few to be valid.
    std::array<std::string_view, 4> pieces;
    std::size_t count = 0;
    for (std::string_view rest = numbers; count < pieces.size(); ++count) {
        const std::size_t end = rest.find_first_of(".-");
        pieces[count] = rest.substr(0, end);
        if (end == std::string_view::npos) {
            ++count;
            break;
        }
        rest.remove_prefix(end + 1);
    }
    if (count >= 3) {
        const auto major = ReadInt(pieces[0]), minor = ReadInt(pieces[1]), patch = ReadInt(pieces[2]);
        Major = major.value_or(0);
        Minor = minor.value_or(0);
        Patch = patch.value_or(0);
        Valid = major && minor && patch;
        Tag = pieces[3];
    }
    VersionString = Valid ? std::string(numbers) : "0.0.0-invalid (0)";
}

}  // namespace QARVO::Common
