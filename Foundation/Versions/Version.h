#pragma once

#include <string>
#include <string_view>

namespace QARVO::Common {

/// A version of the game: "1.2.3", "1.2.3-beta (45)".
struct Version {
    int Major = 0, Minor = 0, Patch = 0;
    int Build = 0;  // 0 when there is none
    bool Valid = false;
    std::string Tag;
    std::string VersionString;  // without the build

    Version() : Version("") {}
    Version(int major, int minor, int patch, int build);
    Version(int major, int minor, int patch, std::string tag,
            int build);                       // an empty tag still leaves its "-"
    explicit Version(std::string_view text);  // "0.0.0-invalid (0)" if it is none

    const std::string& ToString() const { return VersionString; }
};

}  // namespace QARVO::Common
