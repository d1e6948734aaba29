/*
 * Reads text recipes in several languages and checks what the game, the browser pages and the
 * screens get from them. `Read` joins the indented names, hands out translations and throws when
 * something is wrong or missing; `In`, `WritePages` and `CheckNamesIn` then work on what was read.
 * The expected messages show that a mistake is told with its file and line.
 */
#include "Workshop/Texts.h"

#include "Tests/TestFolders.h"

#include <gmock/gmock.h>

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::Pair;
using testing::ThrowsMessage;

namespace Workshop {
namespace {

Recipe FileWith(const std::string& text) { return Recipe::FromText(text, "Home.texts"); }

TEST(Texts, JoinNamesAndServeSeveralLanguagesWithOneLine) {
    Texts texts;
    // "only en" lets `ui.pause` do without translations. The names are joined from the levels
    // above: "ui.", "home." and "help" make `ui.home.help`. In this raw string \n is two
    // characters, which `Read` turns into a line break.
    texts.Read(FileWith(R"(only en
ui.
  home.
    help                                   // a sentence
      en: See: https://example.com/\nBye   // not for translators
      de fr: Siehe : https://example.com/
  pause
    en: Pause
)"));

    // The comment at the end of the line is cut off, but the // within the address stays.
    EXPECT_THAT(texts.In("en"),
                ElementsAre(Pair("ui.home.help", "See: https://example.com/\nBye"), Pair("ui.pause", "Pause")));
    // The space before the French colon has become one that doesn't break. Pause has no French
    // text, so the English one stands in.
    EXPECT_THAT(texts.In("fr"),
                ElementsAre(Pair("ui.home.help", "Siehe\u00a0: https://example.com/"), Pair("ui.pause", "Pause")));
}

TEST(Texts, FillPagesForTheBrowser) {
    const TestFolders folders;
    const std::filesystem::path folder = folders.Persistent();
    Texts texts;
    // The part behind "help." tells which placeholder a text fills, and the part before it names
    // the page.
    texts.Read(FileWith("only en\npages.\n help.title\n  en: Help\n  de: Hilfe\n help.text\n  en: Run.\\nJump.\n"));
    texts.WritePages("{language} {title}: {text}", folder);
    // The line break in the text separates two paragraphs.
    EXPECT_EQ(ReadText(folder / "help.de.html"), "de Hilfe: <p>Run.</p>\n<p>Jump.</p>");
    EXPECT_THAT(texts.In("de"), IsEmpty()) << "the game would carry letters that it never draws";
}

TEST(Texts, NameAllGapsOfAFileAtOnce) {
    Texts texts;
    // All languages used here except en and de, so that each text can treat German differently.
    const std::string rest = "es es-mx pt-br pt-pt fr it nl id ru tr ja ko zh-cn zh-hk";
    EXPECT_THAT(
        [&] {
            // In "a" German only swaps the placeholders, which is allowed; the rest write {1}
            // where English has {1:00}. In "b" the link is lost, and "c" has no German. Each is
            // told at the line of its name: 1, 5 and 8.
            texts.Read(FileWith("a\n en: {0} of {1:00}\n de: {1:00} von {0}\n " + rest +
                                ": {0} {1}\n"
                                "b\n en: <link=x>B</link> {{\n de " +
                                rest +
                                ": B\n"
                                "c\n en: C\n " +
                                rest + ": C\n"));
        },
        ThrowsMessage<RecipeError>(
            AllOf(HasSubstr("Home.texts:1: \"a\" has other placeholders or links than in English: es es-mx"),
                  HasSubstr("Home.texts:5: \"b\" has other placeholders or links than in English: es es-mx"),
                  HasSubstr("Home.texts:8: \"c\" is missing in: de\n"))));
}

TEST(Texts, TellWhatNobodyCanMean) {
    struct Case {
        const char *text, *mistake;
    };
    for (const auto& [text, mistake] : {Case{"a\n en: A\n xx: A\n", "Home.texts:3: there is no language \"xx\""},
                                        Case{"a\n en: A\n de en: A\n", "Home.texts:3: \"en\" comes twice"},
                                        Case{"a\n en: A\na\n en: A\n", "Home.texts:3: there is another text \"a\""},
                                        Case{" en: A\n", "Home.texts:1: the name of this text is missing"}}) {
        Texts texts;
        // Compares the whole message and not a part of it, so nothing else may be told.
        EXPECT_THAT([&] { texts.Read(FileWith(text)); }, ThrowsMessage<RecipeError>(mistake));
    }
}

TEST(Texts, AreMissedWhereAScreenMisspellsTheirNames) {
    Texts texts;
    texts.Read(FileWith("ui.pause\n all: Pause\n"));
    const auto check = [&](const char* line) { texts.CheckNamesIn(Recipe::FromText(line, "Home.screen")); };
    // Only the quoted words after "text" are names of texts; the number and the picture must pass
    // without an error.
    check("Word text 40 \"ui.pause\"\nCoins num 40 \"1.5\"\nIcon picture \"icon.png\"");
    // The first name is right, so the second one behind the same word has to be checked as well.
    EXPECT_THAT([&] { check("Word text 40 \"ui.pause\" \"ui.paus\""); },
                ThrowsMessage<RecipeError>("Home.screen:1: there is no text \"ui.paus\" (did you mean \"ui.pause\"?)"));
}

}  // namespace
}  // namespace Workshop
