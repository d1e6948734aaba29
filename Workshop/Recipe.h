#pragma once

#include "Engine/Content/ContentNames.h"

#include <filesystem>
#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace Workshop {

/// One line of a recipe, without its comment. A comment begins with "//", at its start or behind a blank.
struct Line {
    int number;
    int indent;  // blanks before the first word
    std::string text;

    std::vector<std::string> Words() const;  // at blanks; blanks inside brackets don't split
    std::string FirstWord() const;
    std::string AfterFirstWord() const;
};

/// A text file that people write: lines, where those set further in belong to the one above.
struct Recipe {
    std::filesystem::path file;
    std::vector<Line> lines;  // none of them empty

    static Recipe Read(const std::filesystem::path& file);
    static Recipe FromText(std::string written, const std::filesystem::path& file);  // `file` for messages

    void ForEachLine(const std::function<void(const Line&)>& work) const;  // each AtLine
};

/// What is wrong with a recipe, in words for the one who wrote it.
class RecipeError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};
/// A recipe's error that says where: "file:line: what is wrong".
class PlacedError final : public RecipeError {
public:
    using RecipeError::RecipeError;
    PlacedError(const std::filesystem::path& file, int line, const std::string& what)
        : RecipeError(file.string() + ":" + std::to_string(line) + ": " + what) {}
};

/// Does the work of one line. Whatever is thrown meanwhile gets its place, unless it has one.
void AtLine(const std::filesystem::path& file, int line, const std::function<void()>& work);
/// The same for a place that something remembers.
void At(const std::string& place, const std::function<void()>& work);

/// The line whose work is done now: "Content/Screens/Pause.screen:7". What is made of it remembers that.
const std::string& Here();

/// Gathers what is wrong, so that one mistake hides no other.
class Mistakes {
public:
    void Try(const std::function<void()>& work);  // a mistake in it costs this piece of work only
    void Throw() const;                           // all of them, if any
    const std::string& Lines() const { return _lines; }

private:
    std::string _lines;  // each once: whoever uses a broken model meets the same mistake
};

/// ` (did you mean "X"?)` with the nearest key of a map, or nothing.
std::string Nearest(std::string_view wrong, const auto& named) {
    std::vector<std::string_view> names;
    for (const auto& [name, meaning] : named)
        names.push_back(name);
    return Engine::Suggestion(wrong, names);
}

std::string ReadText(const std::filesystem::path& file);
void WriteFile(const std::filesystem::path& file, std::string_view bytes);  // makes the folders, too

std::vector<std::string> Split(std::string_view text, char separator);  // pieces without outer blanks
std::string Trimmed(std::string_view text);

}  // namespace Workshop
