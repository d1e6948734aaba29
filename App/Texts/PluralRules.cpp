/*
 * Decides which form of a word goes with a number. CreatePluralRule picks a rule by the culture,
 * first by its name and then by its language code in a table, and the caller asks that rule for an
 * index. Indexes count from 0 and stay below the rule's PluralForms, provided that the number
 * isn't negative. The rules are constants of the program, so the references handed out stay valid
 * and nobody has to free them.
 */
#include "App/Texts/PluralRules.h"

#include "Engine/Platform/Culture.h"
#include "Engine/Text.h"

namespace QARVO::Dunrail {

namespace {

// Both ends count: IsIn(4, 2, 4) is true.
constexpr bool IsIn(int number, int first, int last) { return number >= first && number <= last; }

/// 1, 21, 31, but not 11.
constexpr bool EndsInOne(int n) { return n % 10 == 1 && n % 100 != 11; }
/// 2 to 4 and 22 to 24, but not 12 to 14.
constexpr bool EndsInFew(int n) { return IsIn(n % 10, 2, 4) && !IsIn(n % 100, 12, 14); }

// Conditions of a rule are tried from top to bottom and the first that fits wins, so their order
// matters. For "rus", 21 gives 0, 22 gives 1, and 11 and 12 give 2. For "ara", 0 gives 5, 1 gives
// 0, 2 gives 1, 103 gives 2, 111 gives 3 and 100 gives 4. The order of indexes is also the order
// in which a text must list its forms.
struct Family {
    std::string_view languages;  // their codes of three letters
    IPluralRule rule;
};

// 1 gives 0; 0, 2 and 21 give 1.
const IPluralRule OneAndMany = {2, [](int n) { return n == 1 ? 0 : 1; }};
// 0 and 1 give 0, 2 gives 1. Must stand before the table, which copies it.
const IPluralRule NoneOrOneAndMany = {2, [](int n) { return n <= 1 ? 0 : 1; }};

/// All others tell one from many.
const Family Families[] = {
    {"zho jpn kor fas tur tha lao", {1, [](int) { return 0; }}},
    {"fra lin", NoneOrOneAndMany},
    {"lav ltg", {3, [](int n) { return n == 0         ? 0
                                       : EndsInOne(n) ? 1
                                                      : 2; }}},
    {"gla",
     {4,
      [](int n) { return n == 1 || n == 11                   ? 0
                         : n == 2 || n == 12                 ? 1
                         : IsIn(n, 3, 10) || IsIn(n, 13, 19) ? 2
                                                             : 3; }}},
    {"ron", {3, [](int n) { return n == 1                           ? 0
                                   : n == 0 || IsIn(n % 100, 1, 19) ? 1
                                                                    : 2; }}},
    {"lit", {3, [](int n) { return EndsInOne(n)                           ? 0
                                   : n % 10 == 0 || IsIn(n % 100, 11, 19) ? 1
                                                                          : 2; }}},
    {"bel rus ukr bos hrv srp", {3, [](int n) { return EndsInOne(n)   ? 0
                                                       : EndsInFew(n) ? 1
                                                                      : 2; }}},
    {"slk ces", {3, [](int n) { return n == 1          ? 0
                                       : IsIn(n, 2, 4) ? 1
                                                       : 2; }}},
    {"pol", {3, [](int n) { return n == 1         ? 0
                                   : EndsInFew(n) ? 1
                                                  : 2; }}},
    {"slv wen", {4, [](int n) { return n % 100 == 1          ? 0
                                       : n % 100 == 2        ? 1
                                       : IsIn(n % 100, 3, 4) ? 2
                                                             : 3; }}},
    {"gle", {5, [](int n) { return n == 1           ? 0
                                   : n == 2         ? 1
                                   : IsIn(n, 3, 6)  ? 2
                                   : IsIn(n, 7, 10) ? 3
                                                    : 4; }}},
    {"ara",
     {6, [](int n) { return n == 0                  ? 5
                            : n <= 2                ? n - 1
                            : IsIn(n % 100, 3, 10)  ? 2
                            : IsIn(n % 100, 11, 99) ? 3
                                                    : 4; }}},
    {"mlt", {4, [](int n) { return n == 1                           ? 0
                                   : n == 0 || IsIn(n % 100, 1, 10) ? 1
                                   : IsIn(n % 100, 11, 19)          ? 2
                                                                    : 3; }}},
    {"isl mkd", {2, [](int n) { return EndsInOne(n) ? 0 : 1; }}},
    {"bre",
     {5,
      [](int n) {
          // The tens digit stands alone here: 171 % 100 is 71, and 71 / 10 is 7.
          const int last = n % 10, tens = n % 100 / 10;
          // Numbers in the tens, seventies and nineties skip the first three forms: 21 gives 0,
          // but 11, 71 and 91 give 4.
          const bool isRegular = tens != 1 && tens != 7 && tens != 9;
          // 22 gives 1 and 29 gives 2. 1'000'000 ends in 0 and gives 3, while 0 itself is kept out
          // of that form and gives 4.
          return isRegular && last == 1                               ? 0
                 : isRegular && last == 2                             ? 1
                 : isRegular && (last == 3 || last == 4 || last == 9) ? 2
                 : n != 0 && n % 1'000'000 == 0                       ? 3
                                                                      : 4;
      }}},
    {"jiv", {2, [](int n) { return n == 0 ? 0 : 1; }}},
    {"cym", {6, [](int n) { return n <= 3   ? n
                                   : n == 6 ? 4
                                            : 5; }}}};

}  // namespace

const IPluralRule& CreatePluralRule(const Engine::Culture& culture) {
    // Must come before the search, which looks at the language code alone and can't tell one
    // country from another.
    if (Engine::AreEqualInAnyCase(culture.name, "pt-BR"))
        return NoneOrOneAndMany;  // unlike the Portuguese of Portugal
    // Looks for the code inside each list: "ukr" is found in "bel rus ukr bos hrv srp". The spaces
    // keep three letters from matching across two neighbouring codes, so keep them when adding a
    // language.
    for (const Family& family : Families)
        if (family.languages.find(culture.code) != std::string_view::npos)
            return family.rule;
    return OneAndMany;
}

}  // namespace QARVO::Dunrail
