/*
 * Reads screen recipes, writes a slice or part as JSON and compares single components of the
 * result with what the recipe's words should become. The fixture carries a text through `Read` and
 * `Written`; `Find` then walks down the children by name, and `Component` gives one component as
 * compact text. Mistakes are expected at two moments: some when a recipe is read, others only when
 * the thing that contains them is written.
 */
#include "Workshop/Screens.h"

#include "Engine/Json/Json.h"
#include "Engine/Json/JsonTree.h"
#include "Tests/TestFolders.h"

#include <gmock/gmock.h>

using testing::HasSubstr;
using testing::ThrowsMessage;

namespace Workshop {
namespace {

// Members are built in the order they are declared: `folders` before `folder`, which asks the
// engine for its path, and `shapes` before `screens`, which is given it. The palette is read after
// that, in the constructor's body.
class ScreenFiles : public testing::Test {
protected:
    ScreenFiles() {
        shapes.ReadPalette(
            Recipe::FromText("White #FFFFFF\nNavy #1E2A45\nGold #FFC81F\nGlass #BFE5EE\n", "Try.palette"));
    }

    void Read(const std::string& text) { screens.Read(Recipe::FromText(text, "Try.screen")); }
    // Needs a `Read` first, with a slice or part of this name in it.
    Engine::Value Written(const std::string& name) {
        screens.Write(name, folder);
        return Engine::ReadJson(ReadText(folder / (name + ".json"))).value;
    }
    /// An object by the names on the way to it, below the lines of a slice.
    static Engine::JsonDict Find(const Engine::Value& tree, const std::string& path) {
        auto object = tree.Dict();
        for (const std::string& name : Split(path, '/')) {
            std::shared_ptr<Engine::JsonDict> found;
            // An object without children has no list. The loop doesn't stop at a match, so of
            // several children with one name the last is found.
            if (const auto children = object->GetList("children"))
                for (const Engine::Value& child : *children)
                    if (child.Dict()->GetString("name") == name)
                        found = child.Dict();
            if (!found)
                throw std::runtime_error("there is no " + name);
            object = found;
        }
        return *object;
    }
    static std::string Component(const Engine::JsonDict& object, const std::string& name) {
        const auto component = object.GetDict("components")->GetDict(name);
        // A missing component gives an empty text, so a comparison fails with a readable message
        // instead of a crash.
        return component ? *Engine::WriteJson(*component, Engine::JsonLayout::Compact) : "";
    }

    TestFolders folders;
    std::filesystem::path folder = Engine::Folders::Persistent();
    Shapes shapes;
    Screens screens{shapes};
};
// The lines of a slice lie below these objects; those of a part lie directly below its root, as
// "Buy" in LargeCard does.
const std::string Column = "Canvas/Front/Safe/Column/";

TEST_F(ScreenFiles, ALineIsAPlaceALookAndWhatAClickDoes) {
    Read(R"(slice Pause is PauseSlice {"_confirmView": "230_Dialog"}
dim
Missions T 0,-410 960x760  panel  is Overview  _overview
  Quit   B 0,210 380x116   btn White, text 48 "ui.pause.quit"  key Enter  key Q  -> Close 2  _quit
Resume   B 0,400 620x168   btn Gold, text 84 "ui.pause.resume"  -> /Resume  -> 600_Settings
Cross    TR 0,0 88x88      btn White, sign close  -> /Resume
)");
    const Engine::Value pause = Written("Pause");
    // The fields in braces and the one named at the end of a line meet in the same component:
    // `_overview` on the line of Missions becomes the path to that object.
    EXPECT_EQ(
        Component(*pause.Dict(), "PauseSlice"),
        R"({"_confirmView":"230_Dialog","_sliceName":"slice_Pause","_overview":"/Canvas/Front/Safe/Column/Missions",)"
        R"("_cameraList":["/Camera"],"_animationTargets":"/"})");
    const auto resume = Find(pause, Column + "Resume"), quit = Find(pause, Column + "Missions/Quit");
    // B sets anchors and pivot to the middle of the lower edge, 0.5 and 0; "0,400 620x168" gives
    // position and size.
    EXPECT_EQ(
        Component(resume, "RectTransform"),
        R"({"anchorMin":[0.5,0],"anchorMax":[0.5,0],"pivot":[0.5,0],"anchoredPosition":[0,400,0],"sizeDelta":[620,168]})");
    // Each arrow becomes one call, in the order written. "/Resume" is split into the target "/"
    // and the call Resume, while the name of a view alone means Open.
    EXPECT_THAT(
        Component(resume, "QARVOButton"),
        HasSubstr(
            R"([{"on":"GuiTap","call":"Raise"},{"on":"/","call":"Resume"},{"on":"600_Settings","call":"Open"}])"));
    EXPECT_THAT(Component(Find(pause, Column + "Cross"), "QARVOButton"), HasSubstr("GuiClosePopup"));
    // Without a target the call goes to "^", and the number behind it is passed along as "with".
    EXPECT_THAT(Component(quit, "QARVOButton"), HasSubstr(R"({"on":"^","call":"Close","with":2})"));
    EXPECT_EQ(Component(quit, "KeyButton"), R"({"_keys":["Enter","Q"]})");
    EXPECT_THAT(Component(quit, "Image"), HasSubstr("#BFE5EE")) << "a white button on a white panel would not be seen";
    EXPECT_THAT(Component(quit, "TextLabel"), HasSubstr("#1E2A45"));
    // `_quit` is set on Overview and not on PauseSlice, because Quit is indented below Missions.
    // The path still starts at the root of the slice.
    EXPECT_EQ(Component(Find(pause, Column + "Missions"), "Overview"),
              R"({"_quit":"/Canvas/Front/Safe/Column/Missions/Quit"})");
}

TEST_F(ScreenFiles, APartIsChangedLookByLook) {
    // LargeCard takes over Card's lines and names only what differs: another class, another button
    // colour, and one line that is gone. The slice does the same where it places the card, with a
    // field in braces and a new text on an indented line.
    Read(R"(part Card is ShopCard
400x300 panel
Name  T 0,-20 300x80  text 40 "ui.card.name"  _name
Buy   B 0,20 300x100  btn Gold, text 50 "ui.card.buy"
Old   C 0,0 50x50     text 30 "ui.card.old"
part LargeCard is LargeShopCard like Card
Buy   btn White
Old   gone
slice Shop
2x Offer TL 24k,0 200x200 like Card {"_size": 2}
  Name text 60 "ui.card.offer"
)");
    const Engine::Value large = Written("LargeCard"), shop = Written("Shop");
    // The new class still gets `_name`, which was only written in Card.
    EXPECT_EQ(Component(*large.Dict(), "LargeShopCard"), R"({"_name":"/Name"})");
    EXPECT_THAT(Component(Find(large, "Buy"), "TextLabel"), HasSubstr("\"fontSize\":50")) << "its text stays";
    EXPECT_ANY_THROW(Find(large, "Old"));
    EXPECT_THAT(Component(Find(shop, Column + "Offer"), "ShopCard"), HasSubstr("\"_size\":2"));
    EXPECT_THAT(Component(Find(shop, Column + "Offer/Name"), "RichTextLocalized"), HasSubstr("ui.card.offer"));
    const auto column = Find(shop, "Canvas/Front/Safe/Column").GetList("children");
    ASSERT_EQ(column->Count(), 2u);
    // "24k" is multiplied by the number of the copy, counted from 0: the first lies at 0, the
    // second at 24.
    EXPECT_THAT(Component(*(*column)[1].Dict(), "RectTransform"), HasSubstr(R"("anchoredPosition":[24,0,0])"));
    // Both copies are called Offer, so the path needs the index to lead to the second one's own
    // Name.
    EXPECT_THAT(Component(*(*column)[1].Dict(), "ShopCard"), HasSubstr("Offer[1]/Name")) << "each knows its own";
}

TEST_F(ScreenFiles, TellWhatNobodyCanMean) {
    // These are already refused by `Read`.
    const std::pair<const char*, const char*> mistakes[] = {
        {"slice A\nGo btn Gold -> Open\nBig panle\n", "Try.screen:3: nobody knows the word \"panle\""},
        {"slice B\nA text \"ui.a\"\n", "\"text\" can't be followed by \"\"ui.a\"\""},
        {"Lonely panel\n", "a file begins with a slice"},
        {"slice C\nA text 40 \"ui.a\n", "a text has no end"}};
    for (const auto& [text, mistake] : mistakes)
        EXPECT_THAT(([this, written = text] { Read(written); }), ThrowsMessage<RecipeError>(HasSubstr(mistake)));
    Read(
        "slice D\nName text 40 \"a\" _title\npart E is F {\"_x\": \"#Nowhere\"}\npart G like H\nslice I like G\n"
        "slice J\nGo btn Gold  key Entr\n");
    EXPECT_THAT([&] { Written("E"); }, ThrowsMessage<RecipeError>(HasSubstr("there is no line \"Nowhere\"")));
    EXPECT_THAT([&] { Written("I"); }, ThrowsMessage<RecipeError>(HasSubstr("there is no part \"H\"")));
    EXPECT_THAT([&] { Written("J"); }, ThrowsMessage<RecipeError>(HasSubstr("there is no key \"Entr\"")));
}

}  // namespace
}  // namespace Workshop
