/*
 * Checks the shipped texts in the languages of the game: plural forms, letters that the fonts
 * lack, players' names, numbers and what happens when a text or a language is missing. The fixture
 * sets a locale, fetches the shared localization manager and loads the shipped content; Speak()
 * then switches the language and waits for it. The last two tests need no texts: they look at how
 * desktop locales are read and at the plural rules alone.
 */
#include "App/AppManagers.h"
#include "App/Texts/DesktopLocale.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "App/Texts/PluralRules.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Platform/Device.h"
#include "Engine/Text.h"
#include "Engine/Ui/Font.h"
#include "Engine/Ui/TextLabel.h"
#include "Tests/Finish.h"
#include "Tests/TestFolders.h"
#include "Tests/TestWorld.h"

#include <gmock/gmock.h>

namespace QARVO::Dunrail {
namespace {

using Engine::Culture;
using testing::ElementsAre;

/// The game's own texts, in any language.
class Speaking : private TestFolders, public testing::Test {
protected:
    // The members are built before this body runs, so the texts and the world already exist when
    // the content is loaded and the listener is added.
    explicit Speaking(const char* locale = "en_US.UTF-8") : _locale(locale) {
        Engine::ContentStore::Current().Load(Engine::ContentStore::ShippedFolder());
        texts.OnLocalizationLoaded.Add({&world, [this] { ++loaded; }});
    }
    // The language must be one that Culture::Find() knows, as its result is dereferenced
    // unchecked. Tells whether loading succeeded.
    bool Speak(const char* language) { return Finish(texts.Load(*Culture::Find(language))); }

    TestWorld world;
    const char* const _locale;
    // The comma sets the locale before the manager is fetched. It needs _locale, which therefore
    // has to be declared above.
    Meta::LocalizationManager& texts = (SetLocale(_locale), Meta::AppManagers::Localization());
    int loaded = 0;
};
// Only the locale differs, and it has to be known before the base fetches the manager.
struct SpeakingInAustria : Speaking {
    SpeakingInAustria() : Speaking("de_AT.UTF-8") {}
};

// Zero is singular in French and in Brazil but plural in Portugal. Russian goes by the last
// digits: 21 is like 1 and 24 like 2, but 11 and 111 take the third form. Indonesian and Japanese
// have one form.
TEST_F(Speaking, PutsTheRightWordBesideEachNumber) {
    const std::pair<const char*, std::vector<std::pair<int, const char*>>> languages[] = {
        {"en", {{0, "days"}, {1, "day"}, {-1, "day"}, {2, "days"}}},
        {"fr", {{0, "jour"}, {2, "jours"}}},
        {"pt-BR", {{0, "dia"}, {2, "dias"}}},
        {"pt-PT", {{0, "dias"}, {1, "dia"}}},
        {"ru", {{1, "день"}, {21, "день"}, {2, "дня"}, {24, "дня"}, {0, "дней"}, {11, "дней"}, {111, "дней"}}},
        {"id", {{1, "hari"}, {5, "hari"}}},
        {"ja", {{1, "日"}, {5, "日"}}}};
    for (const auto& [language, days] : languages) {
        ASSERT_TRUE(Speak(language));
        for (const auto& [number, word] : days)
            EXPECT_EQ(texts.GetPluralForm("ui.time.dayPlural", number), word) << language << " " << number;
    }
    // One notice for each of the seven languages.
    EXPECT_EQ(loaded, 7);
}

TEST_F(Speaking, CountsWhatThePlayerOwnsInEachLanguage) {
    using enum Meta::CurrencyType;
    // Goes through the list that the manager itself offers, so a new language is checked as soon
    // as it is added there.
    for (const char* language : Meta::LocalizationManager::AvailableLanguages) {
        ASSERT_TRUE(Speak(language));
        for (const auto currency : {Coins, Keys, Hoverboards, HeadStarts, ScoreBoosters})
            EXPECT_NE(LocalizationHelper::GetCurrencyName(currency, 1), "")
                << language << " " << LocalizationHelper::GetCurrencyNameKey(currency);
    }
}

/// Else players see empty boxes.
TEST_F(Speaking, HasAllLettersOfEachLanguage) {
    for (const char* language : Meta::LocalizationManager::AvailableLanguages) {
        ASSERT_TRUE(Speak(language));
        // Gathers the missing letters of a language, so that one failure names them together.
        std::string missing;
        for (const auto& [key, text] : texts.Locales())
            for (std::string_view rest = text; !rest.empty();) {
                // Takes the first letter off the rest, which may be several bytes long; the loop
                // ends when nothing is left.
                const char32_t letter = Engine::TakeLetter(rest);
                const auto hasIt = [letter](const auto& font) { return font->Find(letter) != nullptr; };
                // Control characters such as line breaks need no picture. Other letters may come
                // from the default font or from a fallback that was loaded with this language.
                if (letter >= ' ' && !hasIt(Engine::Fonts::Default()) &&
                    std::ranges::none_of(Engine::Fonts::Fallbacks(), hasIt))
                    Engine::AppendLetter(missing, letter);
            }
        EXPECT_EQ(missing, "") << language;
    }
    // English does without fallback fonts, so going back to it must let go of those that the
    // languages before it needed.
    Speak("en");
    EXPECT_TRUE(Engine::Fonts::Fallbacks().empty());
}

// Emoji, joiners, a combining mark and a carriage return must take no room: the text has to
// measure the same as plain "Zoe". A real letter that the font lacks has to widen it, so that its
// loss is seen.
TEST_F(Speaking, ShowsNoBoxesForWhatATextCanDoWithout) {
    Speak("en");
    Engine::TextLabel& label = world.Spawn<Engine::TextLabel>("Label");
    label.SetText("Zoe");
    const Engine::Vec2 size = label.PreferredSize(1000.0f);
    label.SetText("🏃\u200D♀️Zoe\u0308🔥\r");
    EXPECT_EQ(label.PreferredSize(1000.0f), size);
    label.SetText("Zoe王");
    EXPECT_GT(label.PreferredSize(1000.0f).x, size.x) << "a letter is missed";
}

// Line breaks become spaces. A word joiner behind "<" keeps a name from being read as markup while
// it looks the same. A name of which nothing can be shown, be it empty, blank or a lone emoji,
// becomes "Player".
TEST_F(Speaking, ShowsWhatPlayersCallThemselvesInOneLineAndAsTheyWroteIt) {
    Speak("en");
    const std::pair<const char*, const char*> names[] = {
        {"Zoë", "Zoë"}, {"Ada\nBo", "Ada Bo"}, {"<color=#FF0000>Cem", "<\u2060color=#FF0000>Cem"},
        {"", "Player"}, {"\t \n", "Player"},   {"🔥", "Player"}};
    for (const auto& [name, shown] : names)
        EXPECT_EQ(LocalizationHelper::GetPlayerName(name), shown);
    Speak("zh-CN");
    EXPECT_EQ(LocalizationHelper::GetPlayerName("刘"), "刘") << "also a letter that stands in no text of the game";
}

TEST_F(Speaking, GivesAnEmptyTextForWhatIsMissing) {
    Speak("de");
    // The parts are joined with dots, so this is the text "ui.ageGate.confirm".
    EXPECT_EQ(texts.GetString("ui", "ageGate", "confirm"), "Weiter");
    EXPECT_EQ(texts.GetString(""), "");
    EXPECT_EQ(texts.GetOrDefault("ui.nowhere", "here"), "here");
    EXPECT_EQ(texts.GetString("ui.nowhere"), "");
    world.errors.Expect("There is no text \"ui.nowhere\"");

    EXPECT_EQ(texts.FormatNumber(1'234'567), "1.234.567");
    // Halves are rounded up here, not to the even neighbour, which would be 2.
    EXPECT_EQ(texts.FormatNumber(2.5), "3");
    EXPECT_EQ(LocalizationHelper::ShortenValue(2'500), "2,5k");
    EXPECT_EQ(LocalizationHelper::GetNotificationBodyWordHunt("Lia", "500"),
              "Lia, sammle das Wort des Tages und hol dir den Preis! 500");
    // The text needs two arguments and gets one. The caller receives a message with the key and
    // the raw text instead of an exception.
    EXPECT_EQ(texts.FormatString("notifications.wordHunt.name", "Lia"),
              "Invalid format for key: notifications.wordHunt.name - {0}, sammle das Wort des Tages und hol "
              "dir den Preis! {1} "
              "with 1 arguments.");
    // A text without plural forms is returned as it is, and the mismatch is only reported.
    EXPECT_EQ(texts.GetPluralForm("ui.ageGate.confirm", 1), "Weiter");
    world.errors.Expect("Invalid format for key");
    world.errors.Expect("Wrong amount of pluralizations. Expected 2. Got 1.");
}

// Loading still succeeds, because English takes the place of the language that failed. Listeners
// learn which one that was, and the stored choice becomes English too.
TEST_F(Speaking, TakesEnglishForALanguageThatItCannotLoad) {
    std::vector<std::string> failed;
    texts.OnLocalizationFailed.Add({&world, [&](const Culture* culture) { failed.push_back(culture->name); }});
    EXPECT_TRUE(Speak("fr-CA"));
    EXPECT_EQ(texts.GetString("ui.ageGate.confirm"), "Next");
    EXPECT_EQ(LocalizationPrefs::Language().name, "en");
    EXPECT_THAT(failed, ElementsAre("fr-CA"));
    world.errors.Expect("Failed to load assets - Fallback to english");
}

// de_AT leads to "de", which is stored as the choice. A stored "es-ES" is not replaced by a near
// relative, so English is loaded.
TEST_F(SpeakingInAustria, BeginsWithTheLanguageOfTheDeviceAndKeepsIt) {
    EXPECT_TRUE(Finish(texts.LoadDefault()));
    EXPECT_EQ(texts.CurrentCulture().name, "de");
    EXPECT_EQ(LocalizationPrefs::Language().name, "de");

    LocalizationPrefs::SetLanguage(*Culture::Find("es-ES"));
    EXPECT_TRUE(Finish(texts.LoadDefault()));
    EXPECT_EQ(texts.CurrentCulture().name, "en") << "only exact names count";
}

// Encoding and "@euro" are cut off. Portuguese, Spanish outside Spain and Chinese get a variant:
// es_AR becomes es_MX and zh_TW becomes zh_HK. The region is kept as the locale has it, and "C"
// gives neither.
TEST(Languages, OfADesktopHaveARegionOnlyWhereItMatters) {
    struct Case {
        const char *locale, *languageId, *region;
    };
    for (const auto& [locale, languageId, region] :
         {Case{"de_DE.UTF-8", "de", "DE"}, Case{"fr_CA", "fr", "CA"}, Case{"pt_BR.UTF-8", "pt_BR", "BR"},
          Case{"pt", "pt_PT", ""}, Case{"es_ES@euro", "es", "ES"}, Case{"es_AR", "es_MX", "AR"},
          Case{"zh_TW", "zh_HK", "TW"}, Case{"zh_SG", "zh_CN", "SG"}, Case{"C.UTF-8", "", ""}, Case{"", "", ""}}) {
        TestWorld world;
        SetLocale(locale);
        EXPECT_EQ(Engine::Device::Current().languageId, languageId) << locale;
        EXPECT_EQ(Engine::Device::Current().region, region) << locale;
    }
}

/// For the languages that the game may speak one day.
TEST(PluralRules, FollowEachFamilyOfLanguages) {
    // Each pair is a number and the index of its form. Many rules look at the last digits: Polish
    // puts 22 in form 1, but 12 in form 2, and Arabic puts 103 in form 2 like 3, but 102 in form
    // 4.
    const std::pair<const char*, std::vector<std::pair<int, int>>> families[] = {
        {"lav", {{0, 0}, {1, 1}, {21, 1}, {11, 2}, {111, 2}}},
        {"gla", {{11, 0}, {12, 1}, {3, 2}, {19, 2}, {20, 3}}},
        {"ron", {{1, 0}, {0, 1}, {119, 1}, {20, 2}, {100, 2}}},
        {"lit", {{21, 0}, {10, 1}, {11, 1}, {111, 1}, {2, 2}}},
        {"ces", {{1, 0}, {4, 1}, {5, 2}, {22, 2}}},
        {"pol", {{1, 0}, {22, 1}, {12, 2}, {21, 2}}},
        {"slv", {{101, 0}, {102, 1}, {4, 2}, {100, 3}}},
        {"gle", {{2, 1}, {6, 2}, {10, 3}, {11, 4}}},
        {"ara", {{0, 5}, {1, 0}, {2, 1}, {103, 2}, {11, 3}, {99, 3}, {100, 4}, {102, 4}}},
        {"mlt", {{1, 0}, {0, 1}, {110, 1}, {111, 2}, {20, 3}}},
        {"isl", {{21, 0}, {11, 1}, {211, 1}}},
        {"bre", {{21, 0}, {71, 4}, {22, 1}, {29, 2}, {93, 4}, {1'000'000, 3}, {0, 4}}},
        {"cym", {{0, 0}, {3, 3}, {4, 5}, {6, 4}, {7, 5}}},
        {"hrv", {{1, 0}, {3, 1}, {11, 2}}}};
    for (const auto& [code, numbers] : families)
        for (const auto& [number, form] : numbers)
            EXPECT_EQ(CreatePluralRule({"", code, "", ""}).GetPluralFormIndex(number), form) << code << " " << number;
}

}  // namespace
}  // namespace QARVO::Dunrail
