#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

namespace QARVO::Core::Storage {

class Paths {
public:
    static constexpr std::string_view InvalidPathCharacters{"\0", 1};
    static constexpr std::string_view InvalidFileCharacters{"\0/\\", 3};  // Join takes "\\" for "/"

    /// The name with "_" for each character that no file name may hold: it cannot leave its folder.
    static std::string Filename(std::string_view key);

    /// One slash between each two parts; an absolute first part stays absolute. For constants and shipped
    /// settings only: a part may hold "..".
    static std::string Join(std::initializer_list<std::string_view> parts);
};

}  // namespace QARVO::Core::Storage
