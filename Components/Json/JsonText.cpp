#include "Components/Json/JsonText.h"

#include "Engine/Guid.h"
#include "Engine/Json/Json.h"
#include "Engine/Numbers.h"

#include <algorithm>

namespace QARVO::Components::Json {
namespace {

std::string_view Trimmed(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n\v\f";
    const std::size_t first = text.find_first_not_of(blanks);
    return first == std::string_view::npos ? std::string_view()
                                           : text.substr(first, text.find_last_not_of(blanks) - first + 1);
}
bool AreEqualInAnyCase(std::string_view a, std::string_view b) {
    const auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c; };
    return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                      [&](char x, char y) { return lower(x) == lower(y); });
}
std::optional<std::int32_t> ParseInt(std::string_view text) {
    std::int64_t number = 0;
    const bool isNumber = Engine::ReadNumber(text, number) == Engine::NumberFault::None;
    return isNumber && std::in_range<std::int32_t>(number) ? std::optional(static_cast<std::int32_t>(number))
                                                           : std::nullopt;
}

}  // namespace

std::optional<std::string> TextOf(const Engine::ValueType& type, const void* value) {
    if (type.id == typeid(Engine::Guid))
        return static_cast<const Engine::Guid*>(value)->ToText();
    const Engine::Value boxed = type.get ? type.get(value) : Engine::Value();
    return boxed.IsNone() ? std::nullopt : std::optional(boxed.As<std::string>());
}

std::vector<std::string> SplitAtCommas(std::string_view text) {
    std::vector<std::string> parts;
    for (std::size_t start = 0; start <= text.size();) {
        const std::size_t comma = std::min(text.find(',', start), text.size());
        parts.emplace_back(Trimmed(text.substr(start, comma - start)));
        start = comma + 1;
    }
    return parts;
}

std::string FirstUnits(std::string_view text, std::size_t count) {
    std::size_t end = 0;
    while (end < text.size()) {
        std::size_t next = end + 1;
        while (next < text.size() && (static_cast<unsigned char>(text[next]) & 0xC0) == 0x80)
            ++next;
        const std::size_t units = next - end == 4 ? 2 : 1;
        if (units > count)
            break;
        count -= units;
        end = next;
    }
    return std::string(text.substr(0, end));
}

std::optional<std::int32_t> ParseEnum(const Engine::EnumInfo& names, const Engine::Value& value) {
    if (const auto* number = value.If<std::int64_t>())
        return static_cast<std::int32_t>(*number);
    const auto* text = value.If<std::string>();
    if (!text || text->empty())
        return std::nullopt;
    if ((*text)[0] >= '0' && (*text)[0] <= '9')
        return ParseInt(*text);
    std::int32_t joined = 0;
    for (const std::string& part : SplitAtCommas(*text)) {
        const auto named = std::find_if(
            names.entries.begin(), names.entries.end(),
            [&](const Engine::EnumInfo::Entry& entry) { return AreEqualInAnyCase(entry.name, part); });
        const std::optional<std::int32_t> number =
            named != names.entries.end() ? std::optional(named->value) : ParseInt(part);
        if (!number)
            return std::nullopt;
        joined |= *number;
    }
    return joined;
}

}  // namespace QARVO::Components::Json
