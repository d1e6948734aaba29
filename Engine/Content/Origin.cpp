/*
 * Finds the line for a message from a position in the text of a file. FindMember scans the JSON
 * for the member, OriginOf counts the lines before it, and a matching entry in "Origins" takes the
 * place of the result.
 */
#include "Engine/Content/Origin.h"

#include "Engine/Content/Importer.h"

#include <algorithm>
#include <fstream>

namespace Engine {

namespace fs = std::filesystem;

/// Where the name of a member stands, or else the start of its object.
static std::size_t FindMember(std::string_view text, std::size_t start, std::string_view member) {
    int depth = 0;
    for (std::size_t at = start; at < text.size(); ++at) {
        if (text[at] == '"') {
            const std::size_t begin = at + 1;
            // Skips the character after a backslash, so that \" doesn't end the string.
            for (at = begin; at < text.size() && text[at] != '"'; ++at)
                at += text[at] == '\\';
            const std::size_t next = std::min(text.find_first_not_of(" \t\r\n", at + 1), text.size() - 1);
            // Depth 1 keeps out members of nested objects, and the colon keeps out texts that are
            // values.
            if (depth == 1 && text[next] == ':' && text.substr(begin, at - begin) == member)
                return begin;
        } else if (text[at] == '{' || text[at] == '[') {
            ++depth;
        } else if ((text[at] == '}' || text[at] == ']') && --depth == 0) {
            break;
        }
    }
    return start;
}

std::string OriginOf(const fs::path& content, const std::string& file, std::size_t start, std::string_view member) {
    const fs::path path = content / fs::path(file).lexically_relative("Content");
    if (content.empty() || !fs::is_regular_file(path))
        return file;
    const std::string text = ReadFile(path);
    const auto end = text.begin() + static_cast<std::ptrdiff_t>(FindMember(text, start, member));
    const std::string line = ":" + std::to_string(std::count(text.begin(), end, '\n') + 1);
    const std::string made = path.filename().string() + line + " ";
    std::ifstream origins(path.parent_path() / "Origins");
    for (std::string each; std::getline(origins, each);)
        if (each.starts_with(made))
            return each.substr(made.size());
    return file + line;
}

}  // namespace Engine
