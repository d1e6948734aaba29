/*
 * Checks how cultures are found by name, how they write whole numbers and capitals, and how a
 * strict pattern is refused. Culture::Find gives a pointer that is null for an unknown name, so
 * found cultures are tested before use.
 */
#include "Engine/Platform/Culture.h"

#include "Engine/Platform/StrictFormat.h"

#include <gtest/gtest.h>

namespace Engine {

TEST(Cultures, AreFoundByLanguageAndRegion) {
    struct Case {
        const char *wanted, *name, *million;
    };
    // Case and underscore in the wanted name don't matter, but the region does: es groups with
    // dots, es-MX with commas.
    for (const auto& [wanted, name, million] :
         {Case{"PT_br", "pt-BR", "-1.234.567"}, Case{"es-mx", "es-MX", "-1,234,567"}, Case{"ES", "es", "-1.234.567"},
          Case{"fr-ca", "fr-CA", "-1\u00a0234\u00a0567"}, Case{"zh_CN", "zh-CN", "-1,234,567"}}) {
        const Culture* const culture = Culture::Find(wanted);
        ASSERT_TRUE(culture) << wanted;
        EXPECT_EQ(culture->name, name);
        EXPECT_EQ(FormatWhole(std::int64_t{-1234567}, *culture), million);
        // A half is rounded away from zero; to even it would end in 566.
        EXPECT_EQ(FormatWhole(-1234566.5, *culture), million);
    }
    for (const char* unknown : {"", "xx", "xx-US", "fr-", "fr-CAN", "fr-1x", "-"})
        EXPECT_FALSE(Culture::Find(unknown)) << unknown;
}

TEST(Cultures, HaveTheirOwnCapitals) {
    struct Case {
        const char *culture, *text, *capitals;
    };
    // Turkish keeps dotted and dotless i apart, and ß stays as it is.
    for (const auto& [culture, text, capitals] :
         {Case{"ru", "Золото ёж 5", "ЗОЛОТО ЁЖ 5"}, Case{"tr", "Altın, İyi iş", "ALTIN, İYİ İŞ"},
          Case{"fr", "Bronze, déjà vu", "BRONZE, DÉJÀ VU"}, Case{"de", "Groß", "GROß"}, Case{"ja", "金", "金"}})
        EXPECT_EQ(InCapitals(text, *Culture::Find(culture)), capitals);
}

TEST(FormatStrictly, TellsWhenPatternAndArgumentsDoNotFit) {
    const FormatArgument arguments[] = {3, "boxes"};
    // Doubled braces stand for one, so the inner {0:00} gives 03 between two real braces.
    EXPECT_EQ(FormatStrictly("{{{0:00}}} of {1}", arguments), "{03} of boxes");
    EXPECT_EQ(FormatStrictly("", {}), "");
    for (const char* pattern : {"{2}", "{0", "0}", "{}", "{name}"})
        EXPECT_EQ(FormatStrictly(pattern, arguments), std::nullopt) << pattern;
}

}  // namespace Engine
