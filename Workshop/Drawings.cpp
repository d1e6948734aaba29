/*
 * Cuts a text file into drawings that stand side by side. The names on a block's first line set
 * the columns, the lines below are cut at them, and an empty line ends the block. While no columns
 * are set, a line is a comment, one for `takes`, or a new row of names.
 */
#include "Workshop/Drawings.h"

#include "Workshop/Recipe.h"

#include <sstream>

namespace Workshop {

std::vector<Drawing> ReadDrawings(const std::filesystem::path& file,
                                  const std::function<bool(const std::vector<std::string>& words)>& takes) {
    std::vector<Drawing> drawings;
    std::vector<std::size_t> columns;  // where the drawings of this block begin
    std::istringstream text(ReadText(file));
    std::string line;
    for (int number = 1; std::getline(text, line); ++number) {
        const std::vector<std::string> words = Line{0, 0, Trimmed(line)}.Words();
        const bool isComment = line == "//" || line.starts_with("// ");  // "//" is also a ramp
        if (words.empty()) {
            columns.clear();
        } else if (!columns.empty()) {
            // The block's drawings are the last ones in the list. With names at columns 0 and 10,
            // the first gets signs 0 to 9 and the second the rest; a line too short gives an empty
            // row, which keeps the drawings level.
            for (std::size_t i = 0; i < columns.size(); ++i) {
                const std::size_t begin = std::min(columns[i], line.size());
                const std::size_t end = i + 1 < columns.size() ? std::min(columns[i + 1], line.size()) : line.size();
                drawings[drawings.size() - columns.size() + i].rows.push_back(
                    Trimmed(std::string_view(line).substr(begin, end - begin)));
            }
        } else if (!isComment) {
            bool isTaken = false;
            AtLine(file, number, [&] { isTaken = takes(words); });
            if (isTaken)
                continue;
            for (std::size_t at = line.find_first_not_of(' '); at < line.size(); at = line.find_first_not_of(' ', at)) {
                columns.push_back(at);
                drawings.push_back({line.substr(at, line.find(' ', at) - at), {}, number});
                at = std::min(line.find(' ', at), line.size());
            }
        }
    }
    return drawings;
}

}  // namespace Workshop
