/*
 * Puts empty art files into the folder of the application and checks what the injector makes of
 * them: runners, boards, and the products that sell them. The names and folders of the files are
 * all it gets to work with. Two smaller tests cover how an id is read from a file name, and the
 * check that the random source brings along.
 */
#include "DevTools/DebugContentInjector.h"
#include "DevTools/DebugWidgets.h"
#include "DevTools/TouchConsole.h"
#include "Engine/Platform/Files.h"
#include "GameData/Records/Boards.h"
#include "GameData/Records/Characters.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Shop.h"
#include "Tests/TestWorld.h"

#include <gmock/gmock.h>

namespace QARVO::Dunrail {
namespace {

using namespace Meta::Data;
using testing::ElementsAre;

void Put(const std::string& file) {
    const std::string path = Engine::Folders::ApplicationData() + "/Art/" + file;
    Engine::Files::MakeFolders(path.substr(0, path.rfind('/')));
    Engine::Files::WriteText(path, "");
}
// Writes each product as id, name and first item, so one comparison covers all three. A product
// without a name shows as two spaces in a row, as the boards do below. The group has to exist
// already.
std::vector<std::string> InGroup(ShopData& shop, const char* group) {
    std::vector<std::string> ids;
    for (const ProductData* product : shop.GetProductGroup(group)->Products)
        ids.push_back(product->Id + " " + product->Name + " " + product->Items.at(0).ID);
    return ids;
}

TEST(ContentInjector, SellsWhatHasArtAndIsNotInTheGameYet) {
    TestWorld world;
    Put("Characters/Nova/Outfits/Nova_default_menu.json");
    Put("Characters/Nova/Outfits/Nova_sailor_menu.json");
    Put("Characters/Nova_Common/Outfits/Other_default_menu.json");
    Put("Boards/Kite/Prefabs/Board_Kite_model.json");
    Put("Boards/Kite/Upgrades/Upgrade_kite_Blue.json");
    CharacterDataCollection characters;
    BoardDataCollection boards;
    ProductDataCollection products;
    ShopData shop;
    shop.Groups = {{"characters", "", "", {}}, {"boards", "", "", {}}};

    for (int again = 0; again < 2; ++again) {  // the second time there is nothing new
        DebugContentInjector::AddNewContentCharacters(characters, products, shop);
        DebugContentInjector::AddNewContentBoards(boards, products, shop);
        const CharacterData* const nova = characters.GetCharacter("nova");
        const BoardData* const kite = boards.GetBoard("kite");
        ASSERT_TRUE(nova && kite);
        EXPECT_THAT(InGroup(shop, "characters"),
                    ElementsAre(nova->Outfits[0].UnlockProduct + " Characters.nova.name nova.default",
                                nova->Outfits[1].UnlockProduct + " Characters.novasailor nova.sailor"));
        EXPECT_THAT(InGroup(shop, "boards"), ElementsAre(kite->UnlockProduct() + "  kite.default",
                                                         kite->Upgrades.at(0).UnlockProduct() + "  kite.blue"));
        // The folder Nova_Common begins like that of a runner, but what lies in it makes no
        // runner.
        EXPECT_EQ(characters.GetCharacter("other"), nullptr);
    }
}

// The id is what stands between the first and the last underscore, with its first letter made
// small: Board_Sky_High_model gives sky_High. With one underscore or none there is nothing
// between, and the id is empty.
TEST(ContentInjector, ReadsIdsFromTheNamesOfFiles) {
    for (const auto& [file, id] : {std::pair{"torvin_sailor_menu.json", "sailor"},
                                   {"Board_Sky_High_model", "sky_High"},
                                   {"one_more.json", ""},
                                   {"none", ""}})
        EXPECT_EQ(DebugContentInjector::ExtractIdFromFileName(file, '_'), id) << file;
}

TEST(RandomSource, CanBePutBackWhereAnotherOneStood) {
    // The check runs inside and answers in words, so the whole line is compared.
    EXPECT_EQ(MTRandomGenTest::TestIncrement(), "MTRandomGenTest.TestIncrement: SUCCESS");
}

}  // namespace
}  // namespace QARVO::Dunrail
