/*
 * Reads recipe texts into numbered lines, cuts them into words, and ties each error to the place
 * it came from. At keeps the current place in one variable for the whole program and puts it
 * before the message of what is thrown; Mistakes collects such messages until Throw. Reading and
 * writing of whole files stands here too.
 */
#include "Workshop/Recipe.h"

#include "Engine/Text.h"

#include <fstream>
#include <set>
#include <sstream>

namespace Workshop {

std::string Trimmed(std::string_view text) { return std::string(Engine::Trimmed(text)); }

std::vector<std::string> Split(std::string_view text, char separator) {
    std::vector<std::string> pieces;
    // Separators inside brackets don't count: "a,(b,c),d" gives "a", "(b,c)" and "d". Empty pieces
    // stay, so an empty text gives one and a separator at the end adds one.
    for (int depth = 0;;) {
        std::size_t end = 0;
        while (end < text.size() && (depth > 0 || text[end] != separator)) {
            depth += text[end] == '(' ? 1 : text[end] == ')' ? -1 : 0;
            ++end;
        }
        pieces.push_back(Trimmed(text.substr(0, end)));
        if (end == text.size())
            return pieces;
        text.remove_prefix(end + 1);
    }
}

std::vector<std::string> Line::Words() const {
    std::vector<std::string> words;
    for (std::string& word : Split(text, ' '))
        if (!word.empty())
            words.push_back(std::move(word));
    return words;
}

std::string Line::FirstWord() const { return text.substr(0, text.find(' ')); }

std::string Line::AfterFirstWord() const {
    const auto end = text.find(' ');
    return end == text.npos ? std::string() : Trimmed(std::string_view(text).substr(end));
}

static std::string here;

const std::string& Here() { return here; }

void At(const std::string& place, const std::function<void()>& work) {
    struct Way {
        std::string back;
        // Puts the outer place back however the work ends, so calls may be nested.
        ~Way() { here = std::move(back); }
    } const way{std::exchange(here, place)};
    try {
        work();
    } catch (const PlacedError&) {
        // The innermost place is the most exact, so it stays alone.
        throw;
    } catch (const std::exception& error) {
        throw PlacedError(here + ": " + error.what());
    }
}
void AtLine(const std::filesystem::path& file, int line, const std::function<void()>& work) {
    At(file.string() + ":" + std::to_string(line), work);
}
void Recipe::ForEachLine(const std::function<void(const Line&)>& work) const {
    for (const Line& line : lines)
        AtLine(file, line.number, [&] { work(line); });
}

void Mistakes::Try(const std::function<void()>& work) {
    try {
        work();
    } catch (const std::exception& mistake) {
        std::istringstream lines(mistake.what());
        // A message may hold several lines, thrown by another Mistakes. The line breaks on both
        // sides make sure that whole lines are compared, not parts of longer ones.
        for (std::string line; std::getline(lines, line);)
            if (("\n" + _lines).find("\n" + line + "\n") == std::string::npos)
                _lines += line + "\n";
    }
}

void Mistakes::Throw() const {
    if (!_lines.empty())
        throw PlacedError(_lines);
}

std::string ReadText(const std::filesystem::path& file) {
    std::ifstream in(file, std::ios::binary);
    std::ostringstream text;
    text << in.rdbuf();
    // Fails only if the file didn't open; an empty one gives an empty text.
    if (!in)
        throw RecipeError(file.string() + " cannot be read");
    return std::move(text).str();
}

void WriteFile(const std::filesystem::path& file, std::string_view bytes) {
    static std::set<std::filesystem::path> written;
    // Checked before the file is opened, so what was written first stays as it was.
    if (!written.insert(file).second)
        throw RecipeError(file.string() + " would be made twice: give one of its two sources another name");
    std::filesystem::create_directories(file.parent_path());
    std::ofstream out(file, std::ios::binary);
    out.write(bytes.data(), bytes.size());
    // A full disk may show only when the buffer is emptied.
    if (!out.flush())
        throw RecipeError("cannot write " + file.string());
}

static std::size_t LengthWithoutComment(std::string_view line) {
    for (std::size_t at = 0; (at = line.find("//", at)) != line.npos; at += 2)
        if (at == 0 || line[at - 1] == ' ' || line[at - 1] == '\t')  // "https://" goes on
            return at;
    return line.size();
}

Recipe Recipe::Read(const std::filesystem::path& file) { return FromText(ReadText(file), file); }

Recipe Recipe::FromText(std::string written, const std::filesystem::path& file) {
    Recipe recipe{file, {}};
    std::istringstream text(std::move(written));
    std::string line;
    // Empty lines are counted though they aren't kept, so that the numbers fit the file.
    for (int number = 1; std::getline(text, line); ++number) {
        line.resize(LengthWithoutComment(line));
        if (const auto first = line.find_first_not_of(" \t\r"); first != line.npos)
            recipe.lines.push_back({number, static_cast<int>(first), Trimmed(line)});
    }
    return recipe;
}

}  // namespace Workshop
