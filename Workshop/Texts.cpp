/*
 * Collects texts by name and language, checks them, and writes a table for each language and the
 * web pages. Read() can be called for several recipes, which share one set of names, and ends by
 * completing those of its own recipe. CheckNamesIn() and both ways of writing look at what has
 * been read so far, so they belong after the last Read(). Names that begin with "pages." go to
 * WritePages() and stay out of the tables of Write().
 */
#include "Workshop/Texts.h"

#include "Engine/Text.h"
#include "Workshop/Json.h"

#include <algorithm>
#include <cstdio>

namespace Workshop {

namespace {

/// What a translation must keep: "{0}", "{1:00}" and links, in any order.
std::vector<std::string> FixedParts(std::string_view text) {
    std::vector<std::string> parts;
    // A doubled brace is an escaped one and is skipped. Parts come without their closing sign, so
    // "Hi {0}" gives "{0", which is enough to compare. One that never closes runs to the end of
    // the text.
    for (std::size_t at = 0; at < text.size(); ++at)
        if (text.substr(at).starts_with("{{"))
            ++at;
        else if (text[at] == '{')
            parts.emplace_back(text.substr(at, text.find('}', at) - at));
        else if (text.substr(at).starts_with("<link"))
            parts.emplace_back(text.substr(at, text.find('>', at) - at));
    // Repeats stay in: where English has "{0}" twice, a translation needs it twice.
    std::ranges::sort(parts);
    return parts;
}

/// French puts a blank before these signs. No line may end there.
std::string WithFirmBlanks(std::string text) {
    // Only blanks that are already written become firm; "Quoi?" gets none.
    for (const char* const sign : {"?", "!", ":", ";", "»"})
        text = Engine::Replaced(text, " " + std::string(sign), "\u00a0" + std::string(sign));
    return Engine::Replaced(text, "« ", "«\u00a0");
}

/// The names that lines set further in go on from.
class Prefixes {
public:
    std::string FullNameOf(const Line& line) {
        // A line at the same depth or further out closes a prefix. Full names are kept, so the
        // last one is enough: "start." within "menu." is stored as "menu.start.", and "title"
        // inside that becomes "menu.start.title".
        while (!_open.empty() && _open.back().first >= line.indent)
            _open.pop_back();
        const std::string name = (_open.empty() ? "" : _open.back().second) + line.text;
        if (name.ends_with('.'))
            _open.emplace_back(line.indent, name);
        return name;
    }

private:
    std::vector<std::pair<int, std::string>> _open;  // by indent
};

}  // namespace

void Texts::Read(const Recipe& recipe) {
    Prefixes prefixes;
    std::vector<std::pair<std::string, std::string>> names;  // with their places
    bool isOnlyEnglish = false;
    recipe.ForEachLine([&](const Line& line) {
        const std::size_t colon = line.text.find(':');
        if (line.text == "only en") {
            isOnlyEnglish = true;
        } else if (colon == line.text.npos) {
            const std::string name = prefixes.FullNameOf(line);
            if (name.ends_with('.'))
                return;
            if (!_texts.try_emplace(name).second)
                throw RecipeError("there is another text \"" + name + "\"");
            names.emplace_back(name, Here());
        } else {
            if (names.empty())
                throw RecipeError("the name of this text is missing");
            // The first colon has split the line, so the text itself may hold more of them.
            const std::string text =
                Engine::Replaced(Trimmed(std::string_view(line.text).substr(colon + 1)), "\\n", "\n");
            const std::string languages = line.text.substr(0, colon);
            for (const std::string& language : languages == "all"
                                                   ? std::vector<std::string>(Languages.begin(), Languages.end())
                                                   : Split(languages, ' ')) {
                if (std::ranges::find(Languages, language) == Languages.end())
                    throw RecipeError("there is no language \"" + language + "\"");
                // Nothing is overwritten: "all" followed by "fr" under one name is an error, not a
                // way to make an exception.
                if (!_texts[names.back().first]
                         .try_emplace(language, language == "fr" ? WithFirmBlanks(text) : text)
                         .second)
                    throw RecipeError("\"" + language + "\" comes twice");
            }
        }
    });
    if (isOnlyEnglish)
        _onlyEnglish.insert(recipe.file.filename());
    Mistakes mistakes;
    // Waits for the end of the recipe, because "only en" counts wherever it stands and the
    // languages of a name may be spread over several lines.
    for (const auto& [name, place] : names)
        mistakes.Try([&] { At(place, [&] { Complete(name, isOnlyEnglish); }); });
    mistakes.Throw();
}

void Texts::Complete(const std::string& name, bool takesEnglish) {
    auto& texts = _texts[name];
    const std::string english = texts["en"];
    std::string gaps, others;
    for (const char* language : Languages) {
        // The lookup creates a missing entry. A name that gets through here has all languages,
        // which lets WritePages() ask for a title with at().
        std::string& text = texts[language];
        if (text.empty() && takesEnglish)
            text = english;
        if (text.empty())
            gaps += std::string(" ") + language;
        else if (FixedParts(text) != FixedParts(english))
            others += std::string(" ") + language;
    }
    // Gaps are reported first, since without the English text the comparison of placeholders means
    // nothing.
    if (!gaps.empty())
        throw RecipeError("\"" + name + "\" is missing in:" + gaps);
    if (!others.empty())
        throw RecipeError("\"" + name + "\" has other placeholders or links than in English:" + others);
}

void Texts::CheckNamesIn(const Recipe& recipe) const {
    recipe.ForEachLine([this](const Line& line) {
        for (std::size_t begin = line.text.find('"'); begin != line.text.npos;) {
            const std::size_t end = line.text.find('"', begin + 1);
            if (end == line.text.npos)
                return;
            CheckName(line.text.substr(begin + 1, end - begin - 1));
            begin = line.text.find('"', end + 1);
        }
    });
}
void Texts::CheckName(const std::string& name) const {
    // Only a dotted word without blanks is judged at all, as other quoted words need not be names
    // of texts.
    const std::size_t dot = name.find('.');
    if (dot == name.npos || name.find(' ') != name.npos || _texts.contains(name))
        return;
    // The map is sorted, so the first name not below "icon." tells whether any begins with it. If
    // none does, "icon.png" passes as something other than a text.
    const auto next = _texts.lower_bound(name.substr(0, dot + 1));
    if (next == _texts.end() || !next->first.starts_with(name.substr(0, dot + 1)))
        return;
    std::vector<std::string_view> names;
    for (const auto& [each, text] : _texts)
        names.push_back(each);
    throw RecipeError("there is no text \"" + name + "\"" + Engine::Suggestion(name, names));
}

constexpr std::string_view OfPages = "pages.";  // begins the names of their texts

std::map<std::string, std::string> Texts::In(std::string_view language) const {
    std::map<std::string, std::string> texts;
    for (const auto& [name, all] : _texts)
        if (const auto found = all.find(language); found != all.end() && !name.starts_with(OfPages))
            texts.emplace(name, found->second);
    return texts;
}

void Texts::WritePages(const std::string& look, const std::filesystem::path& folder) const {
    constexpr std::string_view End = ".title";
    for (const auto& [name, titles] : _texts) {
        if (!name.starts_with(OfPages) || !name.ends_with(End))
            continue;
        const std::string page = name.substr(0, name.size() - End.size());
        // The title shows that there are names with this beginning, so a missing text, if its name
        // has no blanks, is reported here before at() asks for it.
        CheckName(page + ".text");
        for (const auto& [language, text] : _texts.at(page + ".text")) {
            std::string html = Engine::Replaced(look, "{language}", language);
            html = Engine::Replaced(html, "{title}", titles.at(language));
            // The text goes in last, so a "{title}" within it stays as written. Each line break in
            // it starts a new paragraph.
            html = Engine::Replaced(html, "{text}", "<p>" + Engine::Replaced(text, "\n", "</p>\n<p>") + "</p>");
            // The text "pages.terms.text" in "en" ends up in "terms.en.html".
            WriteFile(folder / (page.substr(OfPages.size()) + "." + language + ".html"), html);
        }
    }
}

void Texts::Write(const std::filesystem::path& folder) const {
    for (const std::string language : Languages) {
        const auto table = Object();
        for (const auto& [name, text] : In(language))
            table->Set(name, text);
        WriteJsonFile(folder / ("localization_data_" + language + ".txt"), table);
    }
    std::string files;
    for (const std::string& file : _onlyEnglish)
        files += " " + file;
    if (!files.empty())
        std::printf("Still in English only:%s\n", files.c_str());
}

}  // namespace Workshop
