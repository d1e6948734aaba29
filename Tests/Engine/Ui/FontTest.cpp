/*
 * Reads the font that ships with the program and checks that its picture, metrics and kerning
 * agree, and that damaged bytes are refused. The fixture loads the file once for each test; the
 * first test samples the picture at places given in em, the second cuts the bytes short.
 */
#include "Engine/Content/ContentStore.h"
#include "Engine/Platform/Files.h"
#include "Engine/Rendering/Texture.h"
#include "Engine/Ui/Font.h"
#include "Tests/TestWorld.h"

namespace Engine {
namespace {

struct ShippedFont : testing::Test {
    QARVO::Dunrail::TestWorld world;
    std::string bytes = Files::ReadText(ContentStore::ShippedFolder() / "SoundsAndFonts/Main.font");
};

TEST_F(ShippedFont, HoldsLettersWithTheirEdgesWhereTheMetricsSay) {
    auto& font = world.CreateData<Font>("Main");
    font.Read(FontData::FromBytes(bytes));
    const Texture& picture = *font.Picture();
    // Turns a place in em into a pixel by its share of the letter's width and height. The place
    // has to lie within the letter's box, and the picture has to be square with one byte for each
    // pixel.
    const auto at = [&](const Font::Letter& letter, float x, float y) {  // in em, from where the letter begins
        const float column = std::lerp(letter.from.x, letter.to.x, (x - letter.left) / letter.width);
        const float row = std::lerp(letter.from.y, letter.to.y, (y - letter.bottom) / letter.height);
        const auto side = static_cast<float>(picture.Width());
        // The row is cut to a whole number before it is multiplied, since a leftover fraction
        // would shift the column.
        return picture.Pixels()[static_cast<std::size_t>(row * side) * static_cast<std::size_t>(side) +
                                static_cast<std::size_t>(column * side)];
    };

    const Font::Letter& letter = *font.Find('L');
    EXPECT_GT(at(letter, 0.15f, 0.6f), 140);  // its upright stroke
    EXPECT_GT(at(letter, 0.4f, 0.07f), 140);  // its foot
    EXPECT_LT(at(letter, 0.4f, 0.5f), 60);    // the open corner
    EXPECT_LT(at(letter, 0.15f, 0.82f), 60);  // a capital has 0.7 of the em
    const Font::Letter& card = *font.Find(font.Sign("card"));
    EXPECT_EQ(at(card, 0.5f, 0.5f), 255);
    EXPECT_LT(at(card, 0.05f, 0.05f), 110);  // its corners are round

    EXPECT_NEAR(font.Closer('T', 'o'), 0.08f, 0.01f);
    EXPECT_EQ(font.Closer('H', 'H'), 0.0f);
    EXPECT_FALSE(font.Find(0x4E00));
    EXPECT_TRUE(font.Find(font.Sign("pause")));
}

TEST_F(ShippedFont, IsRefusedWhenItIsCutOff) {
    // The lengths run from nothing at all to a single missing byte, so even the smallest loss has
    // to be noticed.
    for (const std::size_t length : {std::size_t{0}, std::size_t{9}, bytes.size() / 50, bytes.size() - 1})
        EXPECT_THROW(FontData::FromBytes(std::string_view(bytes).substr(0, length)), std::runtime_error) << length;
}

}  // namespace
}  // namespace Engine
