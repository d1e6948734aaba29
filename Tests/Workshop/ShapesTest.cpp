#include "Workshop/Shapes.h"

#include <gmock/gmock.h>

namespace Workshop {
namespace {

TEST(ShapesWithAMistake, TellItsLineToEachModelThatNeedsIt) {
    Shapes shapes;
    shapes.Read(Recipe::FromText("Wheel\n  disc 1 #FFFFFF\nCart\n  use Wheel @0,0,0\n", "Toys.shapes"));
    for (const char* model : {"Wheel", "Cart"}) {
        try {
            shapes.Model(model);
            ADD_FAILURE() << model;
        } catch (const RecipeError& error) {
            EXPECT_THAT(error.what(), testing::StartsWith("Toys.shapes:2: \"disc\" is no shape"));
        }
    }
}

}  // namespace
}  // namespace Workshop
