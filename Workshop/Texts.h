#pragma once

#include "Workshop/Recipe.h"

#include <array>
#include <map>
#include <set>

namespace Workshop {

inline constexpr std::array Languages{"en", "es", "es-mx", "pt-br", "pt-pt", "fr", "de",    "it",
                                      "nl", "id", "ru",    "tr",    "ja",    "ko", "zh-cn", "zh-hk"};

/// All texts of the game, each with its languages side by side, in Content/Languages/*.texts:
///
///     ui.common.               // ends in ".": begins the names of those below it
///       loading                // the text "ui.common.loading"
///         en: Loading...
///         es es-mx: Cargando...   // one line may serve several languages, or "all"
///
/// What names a gesture, such as "left", may have another text beside it for those who play by keys: "leftKey".
/// "\n" is a new line. A file whose wording still changes may begin with "only en": the other languages then
/// show its English texts.
class Texts {
public:
    /// Throws when it has taken in the whole file, and names all that it lacks.
    void Read(const Recipe& recipe);

    /// Throws when something in quotes begins like the name of a text, and is none: the game would show nothing there.
    void CheckNamesIn(const Recipe& recipe) const;

    /// Text by name, for one of the Languages. Without those of pages, which the game never draws.
    std::map<std::string, std::string> In(std::string_view language) const;

    /// One flat JSON for each language.
    void Write(const std::filesystem::path& folder) const;

    /// For the browser: "pages.help.title" and "pages.help.text" become help.de.html and its like: `look` with
    /// {language}, {title} and {text} filled in.
    void WritePages(const std::string& look, const std::filesystem::path& folder) const;

private:
    /// Fills the other languages with English where they may take it. Throws when the text has gaps otherwise.
    void Complete(const std::string& name, bool takesEnglish);
    void CheckName(const std::string& name) const;

    std::map<std::string, std::map<std::string, std::string, std::less<>>> _texts;  // by name and language
    std::set<std::string> _onlyEnglish;                                             // files
};

}  // namespace Workshop
