#pragma once

#include "Engine/Json/Json.h"

namespace QARVO::Components::Json {

using Engine::JsonDict;
using Engine::JsonList;
using Engine::JsonSerializationException;
class JsonContext;

namespace Internal {

/// Stored game data as a tree and back, with a record of each thread's last failure.
class JsonParser {
public:
    static inline int BuilderCapacity = 2000;  // room that each write begins with, in characters
    static constexpr int ParseErrorContextSize = 40;

    /// None for a text that cannot be read, which is logged. A context may keep parts of the text out of the
    /// log.
    static Engine::Value DeserializeDom(std::string_view json, const JsonContext* context = nullptr);
    static std::optional<std::string> SerializeDom(const Engine::Value& json, const JsonContext& context);

    // Of the calling thread's last read. Places are counted in 16-bit units.
    static bool LastDecodeSuccessful();
    static int GetLastErrorIndex();  // -1 after a success
    static std::string GetLastErrorSnippet();

    /// Remembers, for the calling thread, a name that stored data repeat. Reading does without.
    static void RegisterCommonString(std::string value);
};

}  // namespace Internal

/// The object or array that a text holds; a new empty object, or none, when it holds something else.
std::shared_ptr<JsonDict> ReadDict(std::string_view json, const JsonContext* context = nullptr);
std::shared_ptr<JsonList> ReadList(std::string_view json);

}  // namespace QARVO::Components::Json
