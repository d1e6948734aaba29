/*
 * Checks that an image showing a model draws that model alone, into a texture sized after the
 * image, and only while there is something to draw. The fixture gives the world its own Graphics,
 * which merely takes notes. A test makes models, shows each through an image and steps the world;
 * its evidence is what was drawn into textures in that one step.
 */
#include "Engine/Rendering/Graphics.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/MeshRenderer.h"
#include "Engine/Rendering/Rendering.h"
#include "Engine/Rendering/Shader.h"
#include "Engine/Rendering/Texture.h"
#include "Tests/OnScreen.h"
#include "UI/Looks/RenderImage.h"

namespace QARVO::Dunrail {
namespace {

using namespace Engine;

/// Remembers what was drawn into which texture.
struct KeepsTargets final : Graphics {
    // Width and height are copied while drawing, because the texture may be destroyed before a
    // test looks at them; the resize below does just that.
    struct Drawn {
        const Texture* target;
        int width, height;
        std::vector<const Mesh*> meshes;
    };
    std::vector<Drawn> drawn;
    void Prepare(const Shader&) override {}
    void Draw(const Picture& picture) override {
        // Pictures without a target texture are not counted, so the sizes of the lists below are
        // numbers of drawn images.
        if (!picture.target)
            return;
        Drawn& now = drawn.emplace_back(Drawn{picture.target, picture.target->Width(), picture.target->Height(), {}});
        for (const Batch& batch : picture.opaque)
            now.meshes.push_back(batch.mesh);
    }
    using Graphics::Read;
    Pixels Read() override { return {}; }
};

struct RenderImageTest : OnScreen {
    KeepsTargets graphics;
    Material& paint = world.CreateData<Material>("Paint");

    RenderImageTest() {
        world.Part<Rendering>().DrawOn(&graphics);
        auto& shader = world.CreateData<Shader>("Plain");
        shader.Read("vertex\nvoid main() {}\nfragment\nvoid main() {}\n");
        TestWorld::Fill(paint, {{"shader", Ref(shader)}});
    }
    // Each call makes a new mesh, so the address of the mesh tells one model from another.
    MeshRenderer& Model() {
        MeshData triangle;
        triangle.vertices.resize(3);
        triangle.vertices[1].position = {1.0f, 0.0f, 0.0f};
        triangle.parts = {{0, 1, 2}};
        Mesh& mesh = Mesh::Create("Model");
        mesh.Change() = triangle;
        mesh.Changed();
        SceneObject& object = world.CreateObject("Model");
        object.AddComponent<MeshFilter>().SetMesh(mesh);
        auto& renderer = object.AddComponent<MeshRenderer>();
        renderer.SetMaterial(paint);
        return renderer;
    }
    RenderImage& Show(MeshRenderer& model, Vec2 size) {
        auto& image = Add<RenderImage>(size);
        image.SetCamera(*camera);
        image.SetTarget(model.Object());
        return image;
    }
    static const Mesh* MeshOf(const MeshRenderer& model) { return model.Object().Find<MeshFilter>()->GetMesh().Get(); }
    std::vector<KeepsTargets::Drawn> Frame() {
        // Emptied first, so that the returned list holds one step and not the sum of those before.
        graphics.drawn.clear();
        world.Step(0.01f);
        return graphics.drawn;
    }
};

TEST_F(RenderImageTest, EachImageShowsItsOwnModelAsLargeAsItNeeds) {
    MeshRenderer &one = Model(), &other = Model();
    RenderImage& first = Show(one, {300.0f, 120.0f});
    Show(other, {900.0f, 900.0f});
    const auto drawn = Frame();
    ASSERT_EQ(drawn.size(), 2u);
    // The expected sides are powers of two: 300 gives 256 and 120 gives 128, while 900 gives 512
    // although 1024 is nearer.
    EXPECT_EQ(drawn[0].width, 256);
    EXPECT_EQ(drawn[0].height, 128);
    EXPECT_EQ(drawn[0].meshes, std::vector<const Mesh*>{MeshOf(one)});
    EXPECT_EQ(drawn[1].width, 512);
    EXPECT_EQ(drawn[1].meshes, std::vector<const Mesh*>{MeshOf(other)});

    // This Ref doesn't keep the texture alive: it must turn false once the resize has replaced the
    // texture of 256 by 128.
    const Ref<Texture> before = first.MainTexture();
    PlaceOf(first).SetSizeDelta({256.0f, 256.0f});
    Frame();
    EXPECT_EQ(Frame().back().height, 256);
    EXPECT_FALSE(before);

    first.Object().SetActive(false);
    EXPECT_EQ(Frame().size(), 1u);
    Destroy(first);
    EXPECT_EQ(Frame().size(), 1u);
}

TEST_F(RenderImageTest, AStillPictureIsDrawnOnce) {
    RenderImage& image = Show(Model(), {64.0f, 64.0f});
    image.SetRenderOneFrame(true);
    EXPECT_EQ(Frame().size(), 1u);
    EXPECT_EQ(Frame().size(), 0u);
    camera->SetEnabled(false);
    // A new target asks for one more picture, and the camera, switched off by hand, must be on
    // again at once, before the next frame.
    image.SetTarget(Model().Object());
    EXPECT_TRUE(camera->IsEnabled());
    EXPECT_EQ(Frame().size(), 1u);
    EXPECT_EQ(Frame().size(), 0u);
}

}  // namespace
}  // namespace QARVO::Dunrail
