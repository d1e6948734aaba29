/*
 * Turns text into a value tree and back through the engine's reader and writer, and keeps for each
 * thread a record of where its last read failed. DeserializeDom reads leniently, resets that
 * record and, on an error, lets Report fill it and log the place with its surroundings. Because
 * the next read replaces the record, it has to be asked for first, on the same thread. ReadDict
 * and ReadList pick the wanted container out of the result.
 */
#include "Components/Json/JsonParser.h"

#include "Components/Json/JsonContext.h"
#include "Components/Json/JsonLog.h"
#include "Components/Json/StringCache.h"

#include <algorithm>

namespace QARVO::Components::Json {
namespace Internal {
namespace {

struct LastRead {
    int errorIndex = -1;
    std::string snippet;
};
thread_local LastRead lastRead;

/// From one place to another, in whole characters.
std::string_view Part(std::string_view text, std::size_t from, std::size_t to) {
    // In UTF-8 the bytes 10xxxxxx continue a character. Both ends move forward past them, so a cut
    // at byte 1 of a two-byte character becomes a cut at 2.
    const auto isInside = [&](std::size_t at) {
        return at < text.size() && (static_cast<unsigned char>(text[at]) & 0xC0) == 0x80;
    };
    from = std::min(from, text.size());
    to = std::min(to, text.size());
    while (isInside(from))
        ++from;
    while (isInside(to))
        ++to;
    return text.substr(from, to > from ? to - from : 0);
}
std::string_view Before(std::string_view text, std::size_t at, std::size_t count) {
    // The numbers are unsigned: without the test, 40 bytes before place 10 would wrap around
    // instead of beginning at 0.
    return Part(text, at > count ? at - count : 0, at);
}

void Report(std::string_view json, const Engine::JsonError& error, bool mayQuote) {
    const std::size_t at = error.offset;
    // Part widens one byte to the whole character, so a three-byte character gives at + 3. At the
    // end of the text it is empty and both places are equal.
    const std::size_t after = at + Part(json, at, at + 1).size();
    // The reader counts bytes, the record counts 16-bit units: after one "é" the offset is 2 and
    // the index 1.
    lastRead.errorIndex = static_cast<int>(Engine::CountUnits(json.substr(0, at)));
    std::string before, there, behind;
    if (mayQuote) {
        before = Before(json, at, JsonParser::ParseErrorContextSize);
        there = json.substr(std::min(at, json.size()), after - at);
        behind = Part(json, after, after + JsonParser::ParseErrorContextSize);
        lastRead.snippet = std::string(Before(json, at, 5)) + std::string(Part(json, at, at + 16));
    }
    JsonLog::Error(error.ToText());
    JsonLog::Error("Failed to parse Json at index " + std::to_string(lastRead.errorIndex) + " / " +
                   std::to_string(Engine::CountUnits(json)) + " \n\"" + before + "\" --> \"" + there + "\" <-- \"" +
                   behind + "\"");
}

}  // namespace

Engine::Value JsonParser::DeserializeDom(std::string_view json, const JsonContext* context) {
    // Returns before the record is reset, so the record still tells of the read before this one.
    if (json.empty())
        return {};
    Engine::JsonReading reading = Engine::ReadJson(json, Engine::JsonRules::Lenient);
    lastRead = {};
    if (reading.error)
        Report(json, *reading.error, !context || !context->OmitExcerpts);
    return std::move(reading.value);
}
std::optional<std::string> JsonParser::SerializeDom(const Engine::Value& json, const JsonContext& context) {
    // The capacity can be changed by other code; a negative one counts as 0.
    return Engine::WriteJson(json,
                             context.RemoveWhitespace ? Engine::JsonLayout::Compact : Engine::JsonLayout::Indented,
                             std::max(0, BuilderCapacity));
}
bool JsonParser::LastDecodeSuccessful() { return lastRead.errorIndex == -1; }
int JsonParser::GetLastErrorIndex() { return lastRead.errorIndex; }
std::string JsonParser::GetLastErrorSnippet() { return lastRead.snippet; }
void JsonParser::RegisterCommonString(std::string value) {
    thread_local StringCache commonStrings;
    commonStrings.Add(std::move(value));
}

}  // namespace Internal

std::shared_ptr<JsonDict> ReadDict(std::string_view json, const JsonContext* context) {
    auto dict = Internal::JsonParser::DeserializeDom(json, context).Dict();
    return dict ? dict : std::make_shared<JsonDict>();
}
std::shared_ptr<JsonList> ReadList(std::string_view json) { return Internal::JsonParser::DeserializeDom(json).List(); }

}  // namespace QARVO::Components::Json
