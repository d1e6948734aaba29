/*
 * Checks that a mistake in one line of a picture recipe doesn't keep the other lines from being
 * drawn, and that all mistakes arrive in one error.
 */
#include "Workshop/Pictures.h"

#include "Tests/TestFolders.h"

#include <gmock/gmock.h>

namespace Workshop {
namespace {

TEST(PicturesWithMistakes, CostNoOtherPicture) {
    const TestFolders folders;
    Shapes shapes;
    shapes.Read(Recipe::FromText("Ball\n  s 2 @0,0,0 #FFFFFF\n", "Toys.shapes"));
    const Recipe recipe = Recipe::FromText("first Bell\nball Ball 0,0,0 8\nlast\n", "Toys.pictures");

    EXPECT_THAT([&] { WritePictures(recipe, shapes, folders.ApplicationData()); },
                testing::ThrowsMessage<RecipeError>(
                    testing::AllOf(testing::HasSubstr("Toys.pictures:1: "), testing::HasSubstr("Toys.pictures:3: "))));

    EXPECT_TRUE(std::filesystem::exists(folders.ApplicationData() + "/ball.png"));
}

}  // namespace
}  // namespace Workshop
