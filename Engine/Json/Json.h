#pragma once

#include "Engine/Json/JsonTree.h"

#include <optional>
#include <string>
#include <string_view>

namespace Engine {

enum class JsonRules {
    Strict,        // the standard; a name that stands twice in one object is an error, too
    LastNameWins,  // the standard; of members with the same name the last one counts
    Lenient,       // what stored game data needs: 0x10, optional and repeated commas, anything after the
                   // first value
};

/// Why and where a text could not be read.
struct JsonError {
    std::string message;  // "expected ':' after the name"
    std::size_t offset;   // in bytes
    int line, column;     // from 1, the column in characters

    std::string ToText() const;  // "line 3, column 14: expected ':' after the name"
};

struct JsonReading {
    Value value;
    std::optional<JsonError> error;  // then the value is none: nothing is ever half read
};

/// Reads a JSON text in UTF-8. Any text gives a value or an error, however long, deep or broken it is.
JsonReading ReadJson(std::string_view text, JsonRules rules = JsonRules::Strict);

class JsonSerializationException : public std::runtime_error {
public:
    explicit JsonSerializationException(const std::string& message = "Failed to serialize to JSON.")
        : std::runtime_error(message) {}
};

enum class JsonLayout { Compact, Indented };

/// The text of a tree, in plain ASCII; none when it holds something that has no JSON form.
std::optional<std::string> WriteJson(const Value& value, JsonLayout layout = JsonLayout::Compact,
                                     std::size_t expectedLength = 0);
std::optional<std::string> WriteJson(const JsonDict& dict, JsonLayout layout = JsonLayout::Compact);

/// How many 16-bit units a UTF-8 text would have: the measure of stored limits and places.
std::size_t CountUnits(std::string_view text);

}  // namespace Engine
