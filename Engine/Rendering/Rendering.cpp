/*
 * Builds a picture for each camera, in order of depth, and hands it to the graphics. In the
 * rendering phase Run first prepares what is expected, then refreshes the scenery and looks
 * through each camera: Look draws the camera's command lists, then See searches the scenery,
 * collects the draws and settles light, fog and sky. They all fill the one _list, so a picture
 * must be drawn before the next is begun. Without graphics the search still runs, since visibility
 * depends on it.
 */
#include "Engine/Rendering/Rendering.h"

#include "Engine/Content/ContentStore.h"
#include "Engine/Platform/Device.h"
#include "Engine/Platform/Stopwatch.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Rendering/CommandList.h"
#include "Engine/Rendering/DirectionalLight.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/Renderer.h"
#include "Engine/Rendering/Shader.h"
#include "Engine/Rendering/ShaderValues.h"
#include "Engine/Rendering/Texture.h"
#include "Engine/World.h"

namespace Engine {

RenderSettings& GetRenderSettings() { return World::Current().Part<Rendering>().settings; }

void Rendering::Add(Camera& camera) { _cameras.push_back(&camera); }
void Rendering::Remove(Camera& camera) { std::erase(_cameras, &camera); }

void Rendering::Light(Picture& picture, const Camera& camera) const {
    // A shader's numbers are short. Waves of whole radians a second go on evenly where it begins anew.
    picture.time = static_cast<float>(std::fmod(Time::Now(), 200.0 * Pi));
    if (!camera.SeesWeather()) {
        picture.sunDirection = Normalized(Vec3{0.45f, -0.7f, 0.75f});
        picture.sun = {0.36f, 0.33f, 0.27f};
        picture.above = {0.80f, 0.82f, 0.86f};
        picture.below = {0.62f, 0.58f, 0.60f};
        picture.fogStart = 1e9f;
        picture.fogEnd = 2e9f;
        return;
    }
    picture.sunDirection = _light ? _light->GetTransform().Forward() : Vec3{0.0f, -1.0f, 0.0f};
    picture.sun = _light ? _light->Sun() : Color{0.4f, 0.4f, 0.4f};
    picture.above = _light ? _light->Above() : Color{0.6f, 0.6f, 0.6f};
    picture.below = _light ? _light->Below() : Color{0.6f, 0.6f, 0.6f};
    picture.fog = settings.fogColor;
    // Without fog, its range moves out to 1e9, as for cameras that don't see the weather.
    picture.fogStart = settings.fog ? settings.fogStart : 1e9f;
    picture.fogEnd = settings.fog ? settings.fogEnd : 2e9f;
    picture.bend = WorldBend();
}

// Draws just the listed renderers that are on. Scenery isn't asked, so none is left out for lying
// outside the view, and being drawn here doesn't count as being seen.
void Rendering::Run(const CommandList& commands, const Camera& camera) {
    if (!_graphics || !commands._target)
        return;
    Picture picture;
    picture.target = commands._target.Get();
    picture.worldToClip = commands._projection.value_or(camera.Projection()) * camera.WorldToView();
    picture.cameraPosition = camera.GetTransform().Position();
    picture.cameraForward = camera.GetTransform().Forward();
    Light(picture, camera);
    _list.Begin(camera.GetTransform(), camera.SeesWeather());
    for (const Ref<Renderer>& renderer : commands._renderers)
        if (renderer && renderer->IsOn())
            renderer->Draw(_list);
    _list.Finish(picture);
    _graphics->Draw(picture);
    commands._wasDrawn = true;
}

Pixels Rendering::Capture(const Texture& target, const Camera* only) {
    if (!_graphics)
        return {};
    // Begins a new frame for visibility too: afterwards IsVisible tells what the cameras captured
    // here have seen.
    scenery.Refresh();
    for (const Camera* camera : _cameras)
        if (!only || camera == only)
            Look(*camera, only || camera == _cameras.front(), &target);
    return _graphics->Read(target);
}

void Rendering::Look(const Camera& camera, bool isFirst, const Texture* target) {
    for (const CommandList* commands : camera._commands)
        Run(*commands, camera);
    const Picture picture = See(camera, isFirst, target);
    if (_graphics)
        _graphics->Draw(picture);
}

Picture Rendering::See(const Camera& camera, bool isFirst, const Texture* target) {
    const Transform& from = camera.GetTransform();
    Picture picture;
    Mat4 projection = camera.Projection();
    // Keeps the height of the view and fits its width: an aspect of 1.5 and a target of 2000 by
    // 1000 give a factor of 0.75, which squeezes x and shows more at the sides. It must come
    // before worldToClip, by which the scenery is searched as well.
    if (target)  // which may be wider than the screen
        projection.m[0][0] *=
            camera.Aspect() * static_cast<float>(target->Height()) / static_cast<float>(target->Width());
    picture.worldToClip = projection * camera.WorldToView();
    picture.cameraPosition = from.Position();
    picture.cameraForward = from.Forward();
    Light(picture, camera);
    _list.Begin(from, camera.SeesWeather());

    scenery.LookAt(camera.Layers(), {picture.worldToClip, picture.cameraPosition, picture.bend},
                   [&](const Renderer& renderer) {
                       if (_graphics)
                           renderer.Draw(_list);
                   });
    if (!_graphics)
        return picture;

    // Corners of one triangle twice as wide and high as the view, so that it covers all of it.
    picture.skyCorners = {camera.ViewportRay(0.0f, 0.0f), camera.ViewportRay(2.0f, 0.0f),
                          camera.ViewportRay(0.0f, 2.0f)};
    // Replaces the fog colour that Light has set, so it must come after that call. A camera with a
    // ground also counts as first, but gets neither sky nor shadows.
    const std::optional<Color> ground = camera.Ground();
    if (ground)
        picture.fog = *ground;
    picture.isFirst = isFirst || ground;
    picture.target = target;
    const bool hasSky = isFirst && !ground && !camera.IsFlat();  // a page that covers the world lies on nothing
    picture.shadows = hasSky && Quality::Level() > 0 ? settings.shadows.Get() : nullptr;
    picture.sky = hasSky ? settings.skybox.Get() : nullptr;
    _list.Finish(picture);
    return picture;
}

bool Rendering::Prepare(double milliseconds) {
    if (!_graphics)
        return true;
    const Stopwatch watch = Stopwatch::Started();
    const auto& all = World::Current().Data();
    for (; _prepared < all.size(); ++_prepared) {
        // Asked before each entry, so a single slow shader can overrun the limit. _prepared keeps
        // the place for the next call.
        if (watch.Elapsed().TotalMilliseconds() > milliseconds)
            return false;
        if (const auto* shader = dynamic_cast<const Shader*>(all[_prepared].get()))
            _graphics->Prepare(*shader);
    }
    return true;
}

void Rendering::Expect(const Mesh& mesh) {
    // The flag in the mesh keeps it from being queued twice.
    if (!std::exchange(mesh.isExpected, true))
        _expected.emplace_back(mesh);
}
void Rendering::Expect(const Camera& camera) { _expectedCamera = camera; }
void Rendering::BringExpected() {
    if (_expectedCamera && _expectedCamera->IsOn())
        _expectedCamera = {};
    // The search marks renderers as seen, though this camera isn't on. Run refreshes the scenery
    // only afterwards, which begins a new frame and makes these marks stale.
    if (_expectedCamera)
        _graphics->Prepare(See(*_expectedCamera, true));
    constexpr double milliseconds = 2.0;
    // Takes from the back, so the latest one expected comes first. A mesh that is gone or already
    // uploaded is just dropped.
    for (const Stopwatch watch = Stopwatch::Started();
         !_expected.empty() && watch.Elapsed().TotalMilliseconds() < milliseconds; _expected.pop_back())
        if (const Mesh* const mesh = _expected.back().Get(); mesh && !mesh->uploaded)
            _graphics->Prepare(*mesh);
}

void Rendering::Run(Phase phase) {
    if (phase != Phase::Rendering || holdsPicture)
        return;
    if (_graphics)
        BringExpected();
    scenery.Refresh();  // from here on, who is looked at counts as seen
    // Lower depths are drawn first, and the camera in front of the list is the one that may get
    // sky and shadows.
    std::sort(_cameras.begin(), _cameras.end(),
              [](const Camera* a, const Camera* b) { return a->Depth() < b->Depth(); });
    for (const Camera* camera : _cameras)
        Look(*camera, camera == _cameras.front());
}

static const RegisteredPart<Rendering> rendering;

}  // namespace Engine
