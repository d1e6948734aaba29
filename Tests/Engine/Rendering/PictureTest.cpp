#include "Engine/Content/ContentStore.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Rendering/DirectionalLight.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/MeshRenderer.h"
#include "Engine/Rendering/OpenGl/OpenGlGraphics.h"
#include "Engine/Rendering/Png.h"
#include "Engine/Rendering/Rendering.h"
#include "Engine/Rendering/ShaderValues.h"
#include "Engine/Screen.h"
#include "Engine/Window.h"
#include "Tests/TestWorld.h"

#include <set>

namespace Engine {
namespace {

void Put(World& world, const std::string& mesh, Vec3 place) {
    SceneObject& object = CreateObject(mesh);
    object.GetTransform().SetPosition(place);
    object.AddComponent<MeshFilter>().SetMesh(world.FindData<Mesh>(mesh));
    object.AddComponent<MeshRenderer>().SetMaterials({world.FindData<Material>("PaintedVertices")});
}

/// The whole way from shipped content to pixels.
TEST(Picture, ShowsTheTrackUnderTheSky) {
    Window window({.title = "", .size = {270, 480}, .isOffscreen = true, .isForPictures = true});
    OpenGlGraphics graphics;
    QARVO::Dunrail::TestWorld world;
    ContentStore::Current().Load(ContentStore::ShippedFolder());
    world.Part<Rendering>().DrawOn(&graphics);
    Screen::SetSize(window.Size());

    for (int i = 0; i < 12; ++i)
        Put(world, "TrackBed", {-20.0f, -14.0f, -90.0f + 90.0f * static_cast<float>(i)});
    SceneObject& eye = CreateObject("Eye");
    eye.GetTransform().SetPosition({0, 27, -44});
    eye.GetTransform().LookAt({0, 17, -4});
    eye.AddComponent<Camera>().SetFarPlane(1100.0f);
    CreateObject("Sun").AddComponent<DirectionalLight>().GetTransform().SetEulerAngles({48, -35, 0});
    SetGlobalFloat(PropertyId("_BendY"), -0.0003f);
    GetRenderSettings() = {true, *ParseHtmlColor("#D6EEF3"), 380, 900, world.FindData<Material>("SkyDay")};

    world.Step(0.01f);
    const Image image = graphics.Read();

    WritePng(image, testing::TempDir() + "picture.png");
    std::set<int> colors;
    const auto brightness = [&](int x, int y) {
        const std::size_t place = static_cast<std::size_t>(y * image.width + x) * 3;
        return image.pixels[place] + image.pixels[place + 1] + image.pixels[place + 2];
    };
    for (int y = 0; y < image.height; y += 7)
        for (int x = 0; x < image.width; x += 7)
            colors.insert(brightness(x, y));
    EXPECT_GT(colors.size(), 40u);
    EXPECT_GT(brightness(135, 120), brightness(135, 5) + 30);  // the sky grows darker upwards
    EXPECT_GT(brightness(135, 470), 150);                      // ground
}

}  // namespace
}  // namespace Engine
