/*
 * Checks effects that change an image's mesh by reading the vertices the canvas ends up with. Each
 * test sets up an image, steps the world so that the mesh is built anew, and compares positions,
 * texture coordinates or colours. The numbers rest on an image of 100 x 20 around the origin and a
 * sprite of 40 x 20.
 */
#include "Engine/Rendering/Texture.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/Sprite.h"
#include "Tests/OnScreen.h"
#include "UI/Looks/FilledSlicedImage.h"
#include "UI/Looks/GradientEffects.h"
#include "UI/Looks/RepeatEffects.h"

namespace QARVO::Dunrail {
namespace {

using namespace Engine;

struct ScreenEffects : OnScreen {
    // Steps first, so that changes made since the last call are in the mesh. The reference leads
    // into the canvas's own data, so read it before the world steps on.
    const MeshData& Mesh() {
        world.Step(0.01f);
        return canvas->GetMesh()->Data();
    }
    /// 40 x 20 pixels, with borders of 10 at both ends.
    Sprite& Bar() {
        auto& texture = world.CreateData<Texture>("Bar");
        texture.SetTarget(40, 20);
        auto& sprite = world.CreateData<Sprite>("Bar");
        sprite.SetTexture(texture);
        TestWorld::Fill(sprite, {{"border", Vec4{10.0f, 0.0f, 10.0f, 0.0f}}});
        return sprite;
    }
};

TEST_F(ScreenEffects, BarsKeepTheirEndsWhileTheyFill) {
    auto& image = Add<FilledSlicedImage>({100.0f, 20.0f});
    image.SetSprite(Bar());
    const struct {
        // 0 fills from the left, 1 from the right.
        int origin;
        float amount;
        // At 0.95 the bar ends at 45, halfway into its right end, which starts at texture pixel
        // 30: (30 + 5) / 40 = 0.875.
        Vec2 box, texture;  // from left to right
        // One for each part the filling reaches: an end, the middle, the other end.
        std::size_t quads;
    } cases[] = {{0, 1.0f, {-50, 50}, {0, 1}, 3},       {0, 0.05f, {-50, -45}, {0, 0.125f}, 1},
                 {0, 0.45f, {-50, -5}, {0, 0.5f}, 2},   {0, 0.95f, {-50, 45}, {0, 0.875f}, 3},
                 {1, 0.05f, {45, 50}, {0.875f, 1}, 1},  {1, 0.5f, {0, 50}, {0.5f, 1}, 2},
                 {1, 0.95f, {-45, 50}, {0.125f, 1}, 3}, {0, 0.001f, {}, {}, 0}};
    for (const auto& each : cases) {
        image.SetFillOrigin(each.origin);
        image.SetFillAmount(each.amount);
        const MeshData& mesh = Mesh();
        ASSERT_EQ(mesh.vertices.size(), each.quads * 4) << each.amount;
        // An empty mesh has no first or last vertex to read.
        if (each.quads == 0)
            continue;
        EXPECT_NEAR(mesh.vertices.front().position.x, each.box.x, 0.01f) << each.amount;
        EXPECT_NEAR(mesh.vertices.back().position.x, each.box.y, 0.01f) << each.amount;
        EXPECT_NEAR(mesh.vertices.front().uv.x, each.texture.x, 0.001f) << each.amount;
        EXPECT_NEAR(mesh.vertices.back().uv.x, each.texture.y, 0.001f) << each.amount;
    }
    // Two ends of 10 don't fit into a width of 10: no middle is left, and two quads make 8
    // vertices.
    PlaceOf(image).SetSizeDelta({10.0f, 20.0f});  // the ends have to share it
    image.SetFillAmount(1.0f);
    EXPECT_EQ(Mesh().vertices.size(), 8u);
}

TEST_F(ScreenEffects, GradientsReachFromEndToEnd) {
    auto& image = Add<Image>({100.0f, 20.0f});
    auto& gradient = image.Object().AddComponent<GradientImageEffect>();
    gradient.SetGradientType(GradientImageEffect::Type::Vertical);
    gradient.ApplyColors({1.0f, 0.0f, 0.0f, 1.0f}, {0.0f, 1.0f, 0.0f, 1.0f});
    using Bytes = std::array<std::uint8_t, 4>;
    EXPECT_EQ(Mesh().vertices[0].color, (Bytes{255, 0, 0, 255}));
    EXPECT_EQ(Mesh().vertices[1].color, (Bytes{0, 255, 0, 255}));
    PlaceOf(image).SetSizeDelta({100.0f, 0.0f});
    EXPECT_EQ(Mesh().vertices[1].color, (Bytes{255, 255, 255, 255}));  // flat: left alone
}

TEST_F(ScreenEffects, PicturesAreRepeatedAndMirrored) {
    auto& image = Add<Image>({100.0f, 20.0f});
    image.SetSprite(Bar());
    auto& repeated = image.Object().AddComponent<RepeatQuadImageEffect>();
    TestWorld::Fill(repeated, {{"_amount", 3}, {"_offsetX", 10.0f}});
    // Three pictures of 100 with gaps of 10 are 320 wide, from -50 to 270.
    EXPECT_EQ(Drawn(), (Rect{{-50.0f, -10.0f}, {270.0f, 10.0f}}));
    Destroy(repeated);
    image.Object().AddComponent<SquareRepeatImageEffect>();
    // Two by two pictures make 200 x 40, growing to the right and downwards.
    EXPECT_EQ(Drawn(), (Rect{{-50.0f, -30.0f}, {150.0f, 10.0f}}));
    const MeshData& mesh = canvas->GetMesh()->Data();
    EXPECT_EQ(mesh.vertices.size(), 16u);
    // Each quad has four vertices, so the second begins at 4 and the fourth at 12.
    EXPECT_EQ(mesh.vertices[4].uv, (Vec2{1.0f, 0.0f}));   // the second one is mirrored
    EXPECT_EQ(mesh.vertices[12].uv, (Vec2{1.0f, 1.0f}));  // the last one both ways
}

}  // namespace
}  // namespace QARVO::Dunrail
