#include "Workshop/Shapes.h"

#include <gmock/gmock.h>

namespace Workshop {
namespace {

TEST(ShapesWithAMistake, TellItsLineToEachModelThatNeedsIt) {
    Shapes shapes;
    shapes.Read(Recipe::FromText("Wheel\n  disc 1 #FFFFFF\nCart\n  use Wheel @0,0,0\n", "Toys.shapes"));
    for (const char* model : {"Wheel", "Cart"})
        EXPECT_THAT(
            [&] { shapes.Model(model); },
            testing::ThrowsMessage<RecipeError>(testing::StartsWith("Toys.shapes:2: \"disc\" is no shape")))
            << model;
}

TEST(PrintedShapes, ShowTheWholeTexture) {
    for (const char* shape : {"b 2,4,1", "s 2"}) {
        Shapes shapes;
        shapes.Read(
            Recipe::FromText("Eye\n  " + std::string(shape) + " @5,0,0 #FFFFFF printed\n", "Toys.shapes"));
        Engine::Vec2 furthest;
        for (const auto& vertex : shapes.Model("Eye").Mesh().vertices)
            furthest = {std::max(furthest.x, vertex.uv.x), std::max(furthest.y, vertex.uv.y)};
        EXPECT_FLOAT_EQ(furthest.x, 1.0f) << shape;
        EXPECT_FLOAT_EQ(furthest.y, 1.0f) << shape;
    }
}

}  // namespace
}  // namespace Workshop
