#pragma once

#include "Engine/Value.h"

#include <memory>
#include <string_view>

namespace QARVO::Dunrail::Migration {

/// Reads the binary documents in which the game's first publisher kept saves. Whatever the bytes say gives a
/// tree or an exception.
class MombiBsonParser {
public:
    /// Numbers, texts, lists and objects are what they were. Dates and ids come as texts, other bytes as
    /// their hexadecimal digits.
    static std::shared_ptr<Engine::JsonDict> Parse(std::string_view document);

    /// The same with the header of the file, whose hash nobody verifies.
    static std::shared_ptr<Engine::JsonDict> ParseFile(std::string_view bytes);
};

}  // namespace QARVO::Dunrail::Migration
