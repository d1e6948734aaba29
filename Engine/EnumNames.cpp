/*
 * Finds enumeration entries by name or value, and gets those entries by taking apart the text a
 * compiler writes for a template's arguments. NamedValues walks that text in step with the list of
 * values, so both must have the same order.
 */
#include "Engine/EnumNames.h"

#include <algorithm>

namespace Engine {

const EnumInfo::Entry* EnumInfo::Find(std::string_view name) const {
    const auto found =
        std::find_if(entries.begin(), entries.end(), [&](const Entry& entry) { return entry.name == name; });
    return found == entries.end() ? nullptr : &*found;
}
const EnumInfo::Entry* EnumInfo::Find(std::int32_t value) const {
    const auto found =
        std::find_if(entries.begin(), entries.end(), [&](const Entry& entry) { return entry.value == value; });
    return found == entries.end() ? nullptr : &*found;
}
std::string NameOf(const EnumInfo& info, std::int32_t value) {
    const EnumInfo::Entry* entry = info.Find(value);
    return entry ? std::string(entry->name) : std::to_string(value);
}

// It ends with "Values = <Game::Mood::Calm, (Game::Mood)1, (Game::Mood)2>]"; GCC writes braces instead of <>.
std::vector<EnumInfo::Entry> Detail::NamedValues(std::string_view prettyName, std::span<const std::int32_t> values) {
    std::vector<EnumInfo::Entry> named;
    // Skips the 9 characters of "Values = " and the opening bracket.
    const std::string_view list = prettyName.substr(prettyName.find("Values = ") + 10);
    const char* word = list.data();  // the last one so far
    int depth = 0;                   // of brackets: names of templates hold commas, too
    std::size_t index = 0;
    for (const char& letter : list) {
        const bool isEnd = depth == 0 && (letter == ',' || letter == '>' || letter == '}');
        if (isEnd) {
            // For "(Game::Mood)1" the word starts after the bracket, at the digit, so the value is
            // left out. The name is a view into prettyName, whose text must outlive the entries.
            if (*word < '0' || *word > '9')  // else a value without a name
                named.push_back({{word, &letter}, values[index]});
            // Counts values without a name, too, or the names after them would get wrong numbers.
            if (++index == values.size())
                break;
        } else if (letter == '<' || letter == '(' || letter == '{') {
            ++depth;
        } else if (letter == '>' || letter == ')' || letter == '}') {
            --depth;
        }
        // Keeps only the last part of a qualified name: "Game::Mood::Calm" ends as "Calm".
        if (letter == ':' || letter == ')' || letter == ' ' || letter == '-')
            word = &letter + 1;
    }
    return named;
}

}  // namespace Engine
