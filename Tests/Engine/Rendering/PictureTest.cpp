/*
 * Draws into an off-screen window through OpenGL and reads the pixels back, so that content,
 * materials, textures and shaders are judged by what comes out. The window is made before the
 * graphics, and the graphics before the world. The cases with a scene then load content, call
 * DrawOn, set the screen size and load the scene last. One more case pushes SDL touch events and
 * looks at what Poll makes of them.
 */
#include "Engine/Animation/Animator.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Platform/Files.h"
#include "Engine/Rendering/DrawList.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/OpenGl/OpenGlGraphics.h"
#include "Engine/Rendering/Png.h"
#include "Engine/Rendering/Renderer.h"
#include "Engine/Rendering/Rendering.h"
#include "Engine/Rendering/Shader.h"
#include "Engine/Rendering/ShaderValues.h"
#include "Engine/Rendering/Texture.h"
#include "Engine/Screen.h"
#include "Engine/Window.h"
#include "Tests/ErrorLog.h"
#include "Tests/TestWorld.h"

#include <GLES3/gl3.h>
#include <SDL.h>

#include <array>
#include <set>

/// Asked by the leak checker at the end. The graphics driver is unloaded by then, and its leaks have no name
/// that could be left out by itself.
static bool hasDrawn = false;
// The sanitizer looks this function up by its C name, and a nonzero answer turns the leak check
// off for the whole process. A run in which no case here has set the flag is still checked.
extern "C" int __lsan_is_turned_off() { return hasDrawn; }

namespace Engine {
namespace {

/// The whole way from shipped content to pixels. The picture stays in the folder for temporary files, to be
/// looked at.
TEST(Picture, ShowsARunnerOnTheTrackUnderTheSky) {
    hasDrawn = true;
    Window window({.title = "", .size = {270, 480}, .isOffscreen = true});
    OpenGlGraphics graphics;
    QARVO::Dunrail::TestWorld world;
    ContentStore& content = ContentStore::Current();
    content.Load(ContentStore::ShippedFolder());
    const auto project = ContentStore::ShippedFolder().parent_path().parent_path().parent_path();
    content.Load(Files::ReadText(project / "Tests/Content/Playground.json"), "Playground.json");
    // The world is declared after the graphics and so is destroyed before them. The pointer handed
    // over here stays valid for the world's whole life.
    world.Part<Rendering>().DrawOn(&graphics);
    Screen::SetSize(window.Size());
    SetGlobalFloat(PropertyId("_BendY"), -0.0003f);
    GetRenderSettings() = {true, *ParseHtmlColor("#D6EEF3"), 380, 900, world.FindData<Material>("SkyDay")};
    content.LoadScene("Playground");
    FindInScenes<Animator>()->SetTrigger("ForceRun");

    world.Run(0.5f);
    const Pixels before = graphics.Read();
    world.Run(0.2f);
    const Pixels image = graphics.Read();
    WritePng(image, testing::TempDir() + "picture.png");

    const auto brightness = [&](int x, int y) {
        // Three bytes for a pixel, rows from the top: (135, 110) in a picture 270 wide starts at
        // (110 * 270 + 135) * 3 = 89505. The sum of the three runs from 0 to 765.
        const std::size_t place = static_cast<std::size_t>(y * image.width + x) * 3;
        return image.pixels[place] + image.pixels[place + 1] + image.pixels[place + 2];
    };
    // Holds distinct sums of brightness, not hues. Steps of 7 give 39 * 69 samples, and a blank or
    // flat picture would yield just a few different values.
    std::set<int> colors;
    for (int y = 0; y < image.height; y += 7)
        for (int x = 0; x < image.width; x += 7)
            colors.insert(brightness(x, y));
    EXPECT_GT(colors.size(), 40u);
    EXPECT_GT(brightness(135, 110), brightness(135, 5) + 20);  // the sky grows darker upwards
    EXPECT_GT(brightness(135, 470), 150);                      // ground
    EXPECT_NE(before.pixels, image.pixels);                    // he runs
}

TEST(Window, TellsFingersFromEachOtherAndFromTheMouse) {
    hasDrawn = true;
    const QARVO::Dunrail::TestWorld world;
    Window window({.title = "", .size = {200, 100}, .isOffscreen = true});
    const auto touch = [](Uint32 type, SDL_FingerID finger, float x, float y) {
        SDL_Event event{};
        event.type = type;
        event.tfinger.fingerId = finger;
        event.tfinger.x = x;
        event.tfinger.y = y;
        SDL_PushEvent(&event);
    };
    // Empties the queue of whatever opening the window has put there, since exactly three events
    // are expected below.
    window.Poll();

    touch(SDL_FINGERDOWN, 0, 0.5f, 0.5f);
    touch(SDL_FINGERDOWN, 1, 0.25f, 0.1f);
    touch(SDL_FINGERUP, 0, 0.5f, 0.5f);
    const auto& events = window.Poll();

    ASSERT_EQ(events.size(), 3u);
    EXPECT_EQ(events[1].kind, WindowEvent::Kind::PointerDown);
    // SDL gives fractions of the window counted from the top left. 0.25 * 200 is 50, and 0.1 from
    // the top of 100 is 90 from the bottom.
    EXPECT_EQ(events[1].place, (Vec2{50.0f, 90.0f}));
    EXPECT_EQ(events[2].finger, events[0].finger);
    EXPECT_NE(events[0].finger, events[1].finger);
    // SDL numbers this finger 0, yet the event must carry another number.
    EXPECT_NE(events[0].finger, 0);
}

/// Red on the left and green on the right above, blue and white below.
std::string FourColors() {
    // Gives back the encoded bytes of the file, not the pixels, because ReadPng takes a PNG.
    const std::string file = testing::TempDir() + "four-colors.png";
    WritePng({2, 2, {255, 0, 0, 0, 255, 0, 0, 0, 255, 255, 255, 255}}, file);
    return Files::ReadText(file);
}

/// One unit wide and high, in its own material.
struct Quad final : Renderer {
    Bounds GetBounds() const override {
        return Bounds{{-0.5f, -0.5f, 0.0f}, {0.5f, 0.5f, 0.0f}}.Moved(GetTransform().LocalToWorld());
    }
    void Draw(DrawList& list) const override {
        const Mat4& place = GetTransform().LocalToWorld();
        // Directions take on the object's turn and scale but not its position, so a scale of 2
        // makes both sides 2 long.
        list.AddQuad(*SharedMaterial(), place.Point({}), place.Direction(Right), place.Direction(Up), {});
    }
};
void Describe(TypeBuilder<Quad>& type) { type.Base<Renderer>(); }
const Described<Quad> quad;

TEST(Picture, ShowsATextureWhereItsMaterialPutsIt) {
    hasDrawn = true;
    Window window({.title = "", .size = {64, 64}, .isOffscreen = true});
    OpenGlGraphics graphics;
    QARVO::Dunrail::TestWorld world;
    ContentStore& content = ContentStore::Current();
    content.Load(ContentStore::ShippedFolder());
    // With a view of 90 degrees, the camera sees 2 * tan 45 = 2 units at distance 1. The quad
    // scaled to 2 fills the square screen, and one texel of the 2 by 2 texture covers a quarter of
    // 32 pixels.
    content.Load(R"([{"scene": "Screen", "objects": [
        {"name": "Camera", "position": [0, 0, -1], "components": {"Camera": {"fieldOfView": 90}}},
        {"name": "Image", "scale": [2, 2, 1], "components": {"Quad": {"materials": ["ScreenPicture"]}}}]}])",
                 "Screen.json");
    auto& colors = World::Current().CreateData<Texture>("FourColors");
    colors.ReadPng(FourColors());
    world.Part<Rendering>().DrawOn(&graphics);
    Screen::SetSize(window.Size());
    GetRenderSettings().fogColor = {0, 0, 0, 1};
    content.LoadScene("Screen");
    const auto image = FindInScenes<Quad>();
    // Works on the quad's own copy, so the shared material from the content keeps its texture and
    // offset.
    image->OwnMaterial()->SetTexture(colors);

    // The upper left, the upper right, and the lower left quarter.
    const auto quarters = [&] {
        world.Run(0.1f);
        const Pixels seen = graphics.Read();
        std::string found;
        for (const int place : {16 * 64 + 16, 16 * 64 + 48, 48 * 64 + 16}) {
            const auto* pixel = &seen.pixels[static_cast<std::size_t>(place) * 3];
            // These are the middles of the quarters, such as (16, 16) and (48, 16). White is asked
            // for first, as it would pass the test for red as well.
            found += pixel[0] > 200 && pixel[1] > 200 ? 'w'
                     : pixel[0] > 200                 ? 'r'
                     : pixel[1] > 200                 ? 'g'
                     : pixel[2] > 200                 ? 'b'
                                                      : '-';
        }
        return found;
    };
    EXPECT_EQ(quarters(), "rgb");
    // Half a width further, the left shows green, and the right wraps round to red.
    image->OwnMaterial()->SetOffset(PropertyId("_MainTex"), {0.5f, 0.0f});
    EXPECT_EQ(quarters(), "grw");
    // The whole step drops out by wrapping and the half remains, so the two rows change places.
    image->OwnMaterial()->SetOffset(PropertyId("_MainTex"), {0.0f, 1.5f});
    EXPECT_EQ(quarters(), "bwr");

    // As some cards wake up.
    const std::array<std::uint8_t, 16> nothing{};
    // Goes through the texture names from 1 up to the first that OpenGL doesn't know, and writes
    // zeros over 2 by 2 texels. That covers the whole test texture.
    for (GLuint texture = 1; glIsTexture(texture); ++texture) {
        glBindTexture(GL_TEXTURE_2D, texture);
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, 2, 2, GL_RGBA, GL_UNSIGNED_BYTE, nothing.data());
    }
    EXPECT_EQ(quarters(), "---");
    // The pixels must come from memory again, as nobody reads the PNG anew, and the offset of 1.5
    // must still hold.
    graphics.BringAllAnew();
    EXPECT_EQ(quarters(), "bwr");
    // 50 bytes reach beyond the signature of 8 and the header chunk of 25, so the file begins well
    // and then breaks off.
    EXPECT_THROW(colors.ReadPng(FourColors().substr(0, 50)), std::runtime_error);
}

/// Each half may be fine by itself.
TEST(Picture, NamesAShaderWhoseHalvesDoNotFit) {
    hasDrawn = true;
    Window window({.title = "", .size = {64, 64}, .isOffscreen = true});
    OpenGlGraphics graphics;
    QARVO::Dunrail::TestWorld world;
    Shader& shader = World::Current().CreateData<Shader>("Mine");
    // The fragment half reads v_color, which the vertex half doesn't write. That comes out when
    // the two are linked, and the message must still name the shader.
    shader.Read(R"(vertex
void main() { gl_Position = vec4(0.0); }
fragment
in lowp vec4 v_color;
out lowp vec4 f_color;
void main() { f_color = v_color; }
)");

    ErrorLog errors;
    errors.Expect("shader \"Mine\": ");
    graphics.Prepare(shader);
}

}  // namespace
}  // namespace Engine
