/*
 * Sets up small scenes and checks what renderers, lights, sketches and cameras pass on for
 * drawing. KeepsPicture stands in for the graphics and records pictures and preparations. Box and
 * Show build the usual objects; a case changes something, steps the world so that a picture is
 * gathered, and reads the record. Materials, mesh files and the camera's arithmetic are asked
 * directly.
 */
#include "Engine/Platform/Device.h"
#include "Engine/Platform/Files.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Rendering/DirectionalLight.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/MeshRenderer.h"
#include "Engine/Rendering/Shader.h"
#include "Engine/Rendering/Sketch.h"
#include "Engine/Screen.h"
#include "Tests/KeepsPicture.h"
#include "Tests/TestWorld.h"

namespace Engine {
namespace {

// A single triangle is enough: its first two corners span the cube from -size to size, so Box(2)
// has bounds that reach to 2.
Mesh& Box(float size) {
    MeshData data;
    data.vertices = {{Vec3{-size, -size, -size}, Up, {}}, {Vec3{size, size, size}, Up, {}}, {Vec3{size, 0, 0}, Up, {}}};
    data.parts = {{0, 1, 2}};
    Mesh& mesh = Mesh::Create("Box");
    mesh.SetData(std::move(data));
    return mesh;
}

// Without a material the renderer's list is left alone, not filled with an empty entry. The cases
// about visibility and preparation need no more.
MeshRenderer& Show(Vec3 place, Ref<Material> material = {}) {
    SceneObject& object = CreateObject("Box");
    object.GetTransform().SetPosition(place);
    object.AddComponent<MeshFilter>().SetMesh(Box(1.0f));
    auto& renderer = object.AddComponent<MeshRenderer>();
    if (material)
        renderer.SetMaterials({material});
    return renderer;
}

TEST(Renderer, ACopyOfItsOwnLeavesTheSharedMaterialAlone) {
    QARVO::Dunrail::TestWorld world;
    Material& shared = world.CreateData<Material>("Paint");
    MeshRenderer &one = Show({}, shared), &other = Show({}, shared);

    // The first call makes the copy, and later calls return the same one. A second copy would lose
    // the value set below.
    const Ref<Material> own = one.OwnMaterial();
    own->SetFloat("_Glow", 2.0f);

    EXPECT_EQ(other.SharedMaterial(), Ref<Material>(shared));
    EXPECT_EQ(shared.Float("_Glow"), 0.0f);
    EXPECT_EQ(one.OwnMaterial(), own);

    // Showing the shared material must not make the renderer forget its copy. Otherwise
    // OwnMaterial would copy the copy once it is put back.
    one.SetMaterials({shared});
    EXPECT_EQ(one.SharedMaterial(), Ref<Material>(shared));
    one.SetMaterials({own});  // put back after others were shown
    EXPECT_EQ(one.OwnMaterial(), own);

    // The renderer owns its copy, which goes with it. The shared material stays, as it belongs to
    // the world's data.
    Destroy(one.Object());
    world.Step(0.01f);
    EXPECT_FALSE(own);
    EXPECT_TRUE(other.SharedMaterial());
}

TEST(Mesh, ReadsItsFileWhenSomebodyLooks) {
    QARVO::Dunrail::TestWorld world;
    const std::string file = Folders::Persistent() + "/Box.mesh";
    Files::WriteText(file, Box(2.0f).Data().ToBytes());
    const Mesh& mesh = Mesh::FromFile("Box", file);

    EXPECT_EQ(mesh.GetBounds().max.x, 2.0f);
    // Gives up the corners but keeps bounds and part count. Asking for Data afterwards goes to the
    // file once more.
    mesh.DropCorners();
    EXPECT_EQ(mesh.GetBounds().max.x, 2.0f);
    EXPECT_EQ(mesh.PartCount(), 1);
    EXPECT_EQ(mesh.Data().parts[0].size(), 3u) << "read again for one who needs it";

    Mesh& expected = Mesh::FromFile("Box", file);
    // These bounds differ from the file's on purpose: the file reaches to 2 and this to Up.
    // Getting Up back proves where the answer came from.
    expected.Expect({-Up, Up}, 1, 0, {});
    EXPECT_EQ(expected.GetBounds().max, Up) << "the file isn't asked for what is known";
    EXPECT_EQ(expected.Data().parts[0].size(), 3u);

    // A file that can't be read makes an empty mesh, and the failure is remembered: two questions,
    // one error.
    const Mesh& missing = Mesh::FromFile("Lost", file + "x");
    EXPECT_EQ(missing.PartCount(), 0);
    EXPECT_EQ(missing.Data().parts.size(), 0u);
    EXPECT_EQ(world.errors.Take().size(), 1u) << "told once";
}

TEST(Renderer, HasItsMeshReadyBeforeItIsSeen) {
    QARVO::Dunrail::TestWorld world;
    KeepsPicture graphics(world);
    MeshRenderer& waiting = Show({});
    const Mesh* const mesh = waiting.Object().Find<MeshFilter>()->GetMesh().Get();
    waiting.Object().SetActive(false);  // as a pool does with copies that it makes ahead

    world.Step(0.01f);
    waiting.Object().SetActive(true);
    world.Step(0.01f);

    // One entry after both steps means that showing the object didn't prepare the mesh a second
    // time.
    EXPECT_EQ(graphics.prepared, std::vector{mesh});
}

TEST(Renderer, IsVisibleWhereACameraLooks) {
    QARVO::Dunrail::TestWorld world;
    SceneObject& eye = CreateObject("Eye");
    // Layers are bits. 1 and 8 make 9, which lets layers 0 and 3 through; layer 5 is bit 32, and 9
    // & 32 is 0.
    eye.AddComponent<Camera>().SetLayers(1 << 0 | 1 << 3);
    // The one aside stands 30 across at a depth of 10, about 72 degrees off the line of sight. The
    // hidden one shares its place with the one ahead, so just the layer tells them apart.
    MeshRenderer &ahead = Show({0, 0, 10}), &behind = Show({0, 0, -10}), &aside = Show({30, 0, 10}),
                 &hidden = Show({0, 0, 10});
    hidden.Object().SetLayer(5);

    world.Step(0.01f);
    EXPECT_TRUE(ahead.IsVisible());
    EXPECT_FALSE(behind.IsVisible());
    EXPECT_FALSE(aside.IsVisible());
    EXPECT_FALSE(hidden.IsVisible());

    eye.GetTransform().SetEulerAngles({0, 180, 0});
    world.Step(0.01f);
    EXPECT_FALSE(ahead.IsVisible());
    EXPECT_TRUE(behind.IsVisible());
}

TEST(Rendering, PreparesWhatAnExpectedCameraWouldSeeUntilItIsOn) {
    QARVO::Dunrail::TestWorld world;
    KeepsPicture graphics(world);
    graphics.camera.SetEnabled(false);
    const MeshRenderer& ahead = Show({0, 0, 10});
    // The camera is off, so nothing is drawn or visible. Being expected still has a picture
    // prepared for it in both steps.
    world.Part<Rendering>().Expect(graphics.camera);

    world.Step(0.01f);
    world.Step(0.01f);
    EXPECT_EQ(graphics.preparedPictures, 2);
    EXPECT_FALSE(ahead.IsVisible());

    // Switching the camera on uses the expectation up, so the count stays at 2 even after it is
    // off again.
    graphics.camera.SetEnabled(true);
    world.Step(0.01f);
    graphics.camera.SetEnabled(false);
    world.Step(0.01f);
    EXPECT_EQ(graphics.preparedPictures, 2);
}

TEST(DirectionalLight, ShinesOnWhenTheOneBeforeGoes) {
    QARVO::Dunrail::TestWorld world;
    KeepsPicture graphics(world);
    SceneObject& day = CreateObject("Day");
    day.AddComponent<DirectionalLight>();
    world.Spawn<DirectionalLight>("Evening", {{"color", Color{1, 0, 0}}, {"strength", 1.0f}});

    // The evening is pure red at strength 1. Green at 0 shows that nothing of the first light is
    // left in the sun.
    day.SetActive(false);
    world.Step(0.01f);

    EXPECT_EQ(graphics.picture.sun.g, 0.0f);
    EXPECT_EQ(graphics.picture.sun.r, 1.0f);
}

TEST(Rendering, DrawsLessAtTheLowestQuality) {
    QARVO::Dunrail::TestWorld world;
    KeepsPicture graphics(world);
    const Ref<Shader> shader = world.CreateData<Shader>("Flat");
    GetRenderSettings().shadows = shader;
    Show({0, 0, 90}, world.Data<Material>("Paint", {{"shader", shader}}));

    // The shadow shader and the distance of 90 are the same in both rounds, so the level alone
    // takes the shadows away and picks the coarser detail 1.
    for (const int level : {0, 1}) {
        Quality::SetLevel(level);
        world.Step(0.01f);
        EXPECT_EQ(graphics.picture.shadows != nullptr, level > 0);
        EXPECT_EQ(graphics.picture.opaque[0].detail, level > 0 ? 0 : 1);
    }
}

TEST(Sketch, ShowsALineAsLongAsItWasAskedTo) {
    QARVO::Dunrail::TestWorld world;
    KeepsPicture graphics(world);
    const Ref<Shader> shader = world.CreateData<Shader>("Flat");
    const auto lines = [&] {
        world.Step(0.01f);
        return graphics.picture.instances.size();
    };
    Sketch::Line({0, 0, 5}, {0, 1, 5}, {});
    EXPECT_EQ(lines(), 0u) << "nobody has begun";

    Sketch::Begin(world.Data<Material>("Pencil", {{"shader", shader}}));
    Sketch::Line({0, 0, 5}, {0, 1, 5}, {}, 0.025f);
    // A box has 12 edges, 13 lines with the one above. Steps end at 0.01, 0.02 and 0.03: the box
    // with 0.015 is gone at the second, the line with 0.025 at the third.
    Sketch::Box({{0, 0, 5}, {1, 1, 6}}, {}, 0.015f);
    EXPECT_EQ(lines(), 13u);
    EXPECT_EQ(lines(), 1u);
    EXPECT_EQ(lines(), 0u);
}

TEST(SkinnedMeshRenderer, TakesOnBlendShapesByTheirWeight) {
    QARVO::Dunrail::TestWorld world;
    KeepsPicture graphics(world);
    const Ref<Shader> shader = world.CreateData<Shader>("Flat");
    Material& paint = world.Data<Material>("Paint", {{"shader", shader}});
    MeshData data = Box(1.0f).Data();
    // A shape holds one offset for each of the three corners. Smile lifts the first; Frown lowers
    // it and moves the second to the right.
    data.blendShapes = {{"Smile", {Up, {}, {}}}, {"Frown", {-Up, Right, {}}}};
    Mesh& face = Mesh::Create("Face");
    // The way through bytes and back checks that blend shapes survive being stored.
    face.SetData(MeshData::FromBytes(data.ToBytes()));
    graphics.camera.GetTransform().SetPosition({0, 0, -10});
    auto& renderer = CreateObject("Face").AddComponent<SkinnedMeshRenderer>();
    renderer.SetMesh(face);
    renderer.SetMaterials({paint});
    const auto corner = [&](std::size_t index) {
        world.Step(0.01f);
        // Reads the mesh that was drawn, which carries the blended corners, while the shared face
        // keeps its own.
        return graphics.picture.opaque[0].mesh->Data().vertices[index].position;
    };
    const Vec3 first = corner(0), second = corner(1);
    ASSERT_EQ(face.BlendShapeCount(), 2);

    renderer.SetBlendShapeWeight(0, 100);
    EXPECT_EQ(corner(0), first + Up);
    // Weights are percents and add up: Up * 1.0 - Up * 0.5 leaves half of Up.
    renderer.SetBlendShapeWeight(1, 50);
    EXPECT_EQ(corner(0), first + Up * 0.5f);
    EXPECT_EQ(corner(1), second + Right * 0.5f);
    renderer.SetBlendShapeWeight(0, 0);
    renderer.SetBlendShapeWeight(1, 0);
    EXPECT_EQ(corner(0), first);
    EXPECT_EQ(face.Data().vertices[0].position, first) << "others wear it, too";
}

TEST(Camera, FindsPlacesOnTheScreenAndBack) {
    QARVO::Dunrail::TestWorld world;
    Screen::SetSize({1080, 1920});
    SceneObject& eye = CreateObject("Eye");
    eye.GetTransform().SetPosition({5, 6, 7});
    eye.GetTransform().SetEulerAngles({20, 130, 0});
    auto& camera = eye.AddComponent<Camera>();
    camera.SetFieldOfView(70.0f);

    // The field of view is upright: at depth 2 the screen is 2 * 2 * tan 35 = 2.80 high. Screen
    // places count from the bottom, so 1920 is the upper edge.
    const Vec3 upper = camera.ScreenToWorld(540, 1920, 2), lower = camera.ScreenToWorld(540, 0, 2);
    EXPECT_NEAR(Distance(upper, lower), 2.80f, 0.005f);
    EXPECT_GT(upper.y, lower.y);

    camera.SetLensShift({0.1f, -0.3f});
    const Vec3 place = camera.ViewportToWorld(0.2f, 0.9f, 12.0f), seen = camera.WorldToViewport(place);
    EXPECT_NEAR(seen.x, 0.2f, 1e-4f);
    EXPECT_NEAR(seen.y, 0.9f, 1e-4f);
    EXPECT_NEAR(seen.z, 12.0f, 1e-3f);
    const Vec3 inView = camera.WorldToView().Point(place);
    const Mat4 drawn = camera.Projection();
    // Projects by hand and divides by the depth. The viewport's 0 to 1 becomes -1 to 1, so 0.2 is
    // -0.6 and 0.9 is 0.8. The m[2] terms grow with depth and survive the division as a constant
    // shift, which must match what ViewportToWorld assumed.
    EXPECT_NEAR((drawn.m[0][0] * inView.x + drawn.m[2][0] * inView.z) / inView.z, 0.2f * 2.0f - 1.0f, 1e-4f);
    EXPECT_NEAR((drawn.m[1][1] * inView.y + drawn.m[2][1] * inView.z) / inView.z, 0.9f * 2.0f - 1.0f, 1e-4f);
}

}  // namespace
}  // namespace Engine
