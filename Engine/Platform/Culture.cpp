/*
 * Finds how a language and region write numbers, and uses it to group digits and to turn text into
 * capitals. Find looks in a fixed table first and then derives unlisted regions from their
 * language, keeping each for the rest of the program. The capitals come from arithmetic on code
 * points, not from the system's locale.
 */
#include "Engine/Platform/Culture.h"

#include "Engine/Platform/Format.h"
#include "Engine/Text.h"

#include <algorithm>
#include <map>
#include <mutex>

namespace Engine {

static constexpr const char* Blank = "\u00a0";  // the one at which no line breaks

// English must stay first, for English() returns entry 0.
static const Culture Known[] = {{"en", "eng", ",", "."},   {"es", "spa", ".", ","},    {"es-MX", "spa", ",", "."},
                                {"pt", "por", ".", ","},   {"pt-BR", "por", ".", ","}, {"pt-PT", "por", Blank, ","},
                                {"fr", "fra", Blank, ","}, {"de", "deu", ".", ","},    {"it", "ita", ".", ","},
                                {"nl", "nld", ".", ","},   {"id", "ind", ".", ","},    {"ru", "rus", Blank, ","},
                                {"tr", "tur", ".", ","},   {"ja", "jpn", ",", "."},    {"ko", "kor", ",", "."},
                                {"zh", "zho", ",", "."},   {"zh-CN", "zho", ",", "."}, {"zh-HK", "zho", ",", "."}};

static const Culture* FindKnown(std::string_view name) {
    const auto found =
        std::ranges::find_if(Known, [&](const Culture& culture) { return AreEqualInAnyCase(culture.name, name); });
    return found == std::end(Known) ? nullptr : found;
}

const Culture& Culture::English() { return Known[0]; }

const Culture* Culture::Find(std::string_view name) {
    // "pt_br" becomes "pt-br" and matches "pt-BR". "de_at" has no entry, so it takes the
    // separators of "de" under the name "de-AT".
    const std::string wanted = Replaced(std::string(name), "_", "-");
    if (const Culture* known = FindKnown(wanted))
        return known;
    const std::size_t dash = wanted.find('-');
    const Culture* language = dash == wanted.npos ? nullptr : FindKnown(std::string_view(wanted).substr(0, dash));
    const std::string region = dash == wanted.npos ? "" : InSmallLetters(wanted.substr(dash + 1));
    // A region is exactly two Latin letters: "es-419" and "zh-Hans-CN" give null.
    if (!language || region.size() != 2 || !std::ranges::all_of(region, [](char c) { return c >= 'a' && c <= 'z'; }))
        return nullptr;

    Culture regional = *language;
    regional.name += "-" + InCapitals(region);
    static std::mutex mutex;
    static std::map<std::string, Culture> others;
    const std::scoped_lock lock(mutex);
    // Entries are never erased and a map doesn't move them, so the pointer holds after the lock is
    // gone. A repeated name gets the first entry again.
    return &others.try_emplace(regional.name, regional).first->second;
}

static char32_t CapitalOf(char32_t letter, bool isTurkish) {
    const auto isIn = [letter](char32_t first, char32_t last) { return letter >= first && letter <= last; };
    // Must come before the range of a to z, which would make it a plain I.
    if (isTurkish && letter == 'i')
        return U'İ';
    // It lies within the range of pairs below, where clearing the lowest bit would make it İ.
    if (letter == U'ı')
        return 'I';
    // The division sign sits among these letters and would become a multiplication sign.
    if (isIn('a', 'z') || (isIn(U'à', U'þ') && letter != U'÷') || isIn(U'а', U'я'))
        return letter - 0x20;
    if (isIn(U'ѐ', U'џ'))
        return letter - 0x50;
    if (isIn(U'ā', U'ķ') || isIn(U'ŋ', U'ŷ'))  // each capital lies before its letter
        return letter & ~char32_t{1};
    // Here capitals have odd codes: ĺ is 0x13A and gives 0x139, while the capital 0x13B comes out
    // unchanged.
    return isIn(U'ĺ', U'ň') || isIn(U'ź', U'ž') ? (letter - 1) | 1 : letter;
}
std::string InCapitals(std::string_view text, const Culture& culture) {
    std::string capitals;
    while (!text.empty())
        AppendLetter(capitals, CapitalOf(TakeLetter(text), culture.code == "tur"));
    return capitals;
}

std::string FormatWhole(std::int64_t number, const Culture& culture) {
    std::string text = std::to_string(number);
    const std::size_t first = number < 0 ? 1 : 0;
    // Goes from the right, so that a separator of several bytes doesn't shift the places still to
    // come. -1234567 gets one at 5, then at 2: "-1,234,567". Counting from after the sign keeps
    // -123 from becoming "-,123".
    for (std::size_t at = text.size(); at > first + 3;)
        text.insert(at -= 3, culture.group);
    return text;
}
std::string FormatWhole(double number, const Culture& culture) {
    return Replaced(FormatNumber(number, "#,##0"), ",", culture.group);
}

}  // namespace Engine
