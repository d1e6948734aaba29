/*
 * Builds models from short shape recipes and checks their meshes and the errors they cause.
 * Reading a recipe with a mistake succeeds in these tests; the error comes when a model that needs
 * the faulty line is asked for.
 */
#include "Tests/TestFolders.h"
#include "Workshop/Shapes.h"

#include <gmock/gmock.h>

namespace Workshop {
namespace {

TEST(ShapesWithAMistake, TellItsLineToEachModelThatNeedsIt) {
    Shapes shapes;
    shapes.Read(Recipe::FromText("Wheel\n  disc 1 #FFFFFF\nCart\n  use Wheel @0,0,0\n", "Toys.shapes"));
    for (const char* model : {"Wheel", "Cart"})
        EXPECT_THAT([&] { shapes.Model(model); },
                    testing::ThrowsMessage<RecipeError>(testing::StartsWith("Toys.shapes:2: \"disc\" is no shape")))
            << model;
}

TEST(PrintedShapes, ShowTheWholeTexture) {
    for (const char* shape : {"b 2,4,1", "s 2"}) {
        Shapes shapes;
        shapes.Read(Recipe::FromText("Eye\n  " + std::string(shape) + " @5,0,0 #FFFFFF printed\n", "Toys.shapes"));
        Engine::Vec2 furthest;
        for (const auto& vertex : shapes.Model("Eye").Mesh().vertices)
            furthest = {std::max(furthest.x, vertex.uv.x), std::max(furthest.y, vertex.uv.y)};
        // The largest coordinate must be exactly 1 in both directions: less would cut the picture
        // off, more would go beyond its edge.
        EXPECT_FLOAT_EQ(furthest.x, 1.0f) << shape;
        EXPECT_FLOAT_EQ(furthest.y, 1.0f) << shape;
    }
}

TEST(WordsOnSigns, AreWrittenAroundTheirPlaceInTheHeightThatIsAsked) {
    const TestFolders folders;
    folders.PutApplicationData("Some.glyphs", "L    I\n#..  ###\n#..  .#.\n###  ###\n");
    Shapes shapes;
    shapes.ReadLetters(folders.ApplicationData() + "/Some.glyphs");
    shapes.Read(
        Recipe::FromText("Sign\n  t LI_LI,12 @50,20,0 #FFFFFF\nWrong\n  t LX,12 @0,0,0 #FFFFFF\n", "Toys.shapes"));

    const Engine::Bounds bounds = shapes.Model("Sign").Mesh().ComputeBounds();

    EXPECT_NEAR(bounds.Center().x, 50.0f, 0.1f);
    EXPECT_NEAR(bounds.Center().y, 20.0f, 0.1f);
    EXPECT_NEAR(bounds.Size().y, 12.0f, 2.0f);  // and the half of a stroke at each end
    // The glyphs hold no X.
    EXPECT_THROW(shapes.Model("Wrong"), RecipeError);
}

}  // namespace
}  // namespace Workshop
