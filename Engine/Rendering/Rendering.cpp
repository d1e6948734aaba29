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

void Rendering::Add(Renderer& renderer) {
    renderer._place = _renderers.size();
    _renderers.push_back(&renderer);
}
void Rendering::Remove(Renderer& renderer) {
    _renderers.back()->_place = renderer._place;
    _renderers[renderer._place] = _renderers.back();
    _renderers.pop_back();
    renderer._isVisible = false;
}
void Rendering::Add(Camera& camera) { _cameras.push_back(&camera); }
void Rendering::Remove(Camera& camera) { std::erase(_cameras, &camera); }

namespace {
/// The inside of a camera's view, as planes that look inwards.
struct Frustum {
    struct Plane {
        Vec3 normal;
        float distance;
    };
    std::array<Plane, 6> planes;

    explicit Frustum(const Mat4& worldToClip) {
        const auto row = [&](int index, float sign) {
            const auto& m = worldToClip.m;
            return Plane{
                {m[0][3] + sign * m[0][index], m[1][3] + sign * m[1][index], m[2][3] + sign * m[2][index]},
                m[3][3] + sign * m[3][index]};
        };
        planes = {row(0, 1.0f), row(0, -1.0f), row(1, 1.0f), row(1, -1.0f), row(2, 1.0f), row(2, -1.0f)};
    }
    bool Sees(const Bounds& box) const {
        const Vec3 center = box.Center(), extents = box.Extents();
        for (const Plane& plane : planes) {
            const float reach = std::abs(plane.normal.x) * extents.x + std::abs(plane.normal.y) * extents.y +
                                std::abs(plane.normal.z) * extents.z;
            if (Dot(plane.normal, center) + plane.distance + reach < 0.0f)
                return false;
        }
        return true;
    }
};

/// Where a box is drawn: shaders move corners, so what lies outside the view may be seen, and the reverse.
/// The same formula stands in the vertex code that OpenGlGraphics puts before each shader.
Bounds Displaced(Bounds box, const Renderer& renderer, Vec3 camera) {
    const Material* material = renderer.SharedMaterial().Get();
    const Shader* shader = material ? material->GetShader().Get() : nullptr;
    if (!shader)
        return box;
    if (shader->Slides()) {
        const Vec3 way{0.0f, 0.0f, material->Float(shader->MaterialValues()[0])};
        box = {box.min + way, box.max + way};
    }
    if (!shader->Bends())
        return box;
    const float near = std::max(0.0f, box.min.z - camera.z), far = std::max(0.0f, box.max.z - camera.z);
    const Vec3 bend{GlobalFloat(shader->BendX()), GlobalFloat(shader->BendY()), 0.0f};
    const Vec3 first = bend * (near * near), last = bend * (far * far);
    return Bounds{box.min + first, box.max + first}.With(Bounds{box.min + last, box.max + last});
}
}  // namespace

void Rendering::Light(Picture& picture, const Camera& camera) const {
    picture.time = Time::Now();
    if (!camera.SeesWeather()) {
        picture.sunDirection = Normalized(Vec3{0.45f, -0.7f, 0.75f});
        picture.sun = {0.36f, 0.33f, 0.27f};
        picture.above = {0.80f, 0.82f, 0.86f};
        picture.below = {0.62f, 0.58f, 0.60f};
        picture.fogStart = 1e9f;
        picture.fogEnd = 2e9f;
        picture.bends = false;
        return;
    }
    picture.sunDirection = _light ? _light->GetTransform().Forward() : Vec3{0.0f, -1.0f, 0.0f};
    picture.sun = _light ? _light->Sun() : Color{0.4f, 0.4f, 0.4f};
    picture.above = _light ? _light->Above() : Color{0.6f, 0.6f, 0.6f};
    picture.below = _light ? _light->Below() : Color{0.6f, 0.6f, 0.6f};
    picture.fog = settings.fogColor;
    picture.fogStart = settings.fog ? settings.fogStart : 1e9f;
    picture.fogEnd = settings.fog ? settings.fogEnd : 2e9f;
}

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
    SortByLayer();
    for (const Camera* camera : _cameras)
        if (!only || camera == only)
            Look(*camera, only || camera == _cameras.front(), &target);
    return _graphics->Read(target);
}

void Rendering::SortByLayer() {
    for (std::vector<Renderer*>& layer : _byLayer)
        layer.clear();
    for (Renderer* renderer : _renderers)
        _byLayer[static_cast<std::size_t>(renderer->Layer())].push_back(renderer);
}

void Rendering::Look(const Camera& camera, bool isFirst, const Texture* target) {
    for (const CommandList* commands : camera._commands)
        Run(*commands, camera);
    const Transform& from = camera.GetTransform();
    Picture picture;
    Mat4 projection = camera.Projection();
    if (target)  // which may be wider than the screen
        projection.m[0][0] *= camera.Aspect() * static_cast<float>(target->Height()) / static_cast<float>(target->Width());
    picture.worldToClip = projection * camera.WorldToView();
    picture.cameraPosition = from.Position();
    picture.cameraForward = from.Forward();
    const Frustum frustum(picture.worldToClip);
    _list.Begin(from, camera.SeesWeather());

    for (std::size_t layer = 0; layer < _byLayer.size(); ++layer) {
        if ((camera.Layers() >> layer & 1) == 0)
            continue;
        for (Renderer* renderer : _byLayer[layer]) {
            const Bounds box = renderer->GetBounds();
            if (box.min == box.max ||
                !frustum.Sees(camera.SeesWeather() ? Displaced(box, *renderer, picture.cameraPosition) : box))
                continue;
            renderer->_isVisible = true;
            if (_graphics)
                renderer->Draw(_list);
        }
    }
    if (!_graphics)
        return;

    picture.skyCorners = {camera.ViewportRay(0.0f, 0.0f), camera.ViewportRay(2.0f, 0.0f),
                          camera.ViewportRay(0.0f, 2.0f)};
    Light(picture, camera);
    const std::optional<Color> ground = camera.Ground();
    if (ground)
        picture.fog = *ground;
    picture.isFirst = isFirst || ground;
    picture.target = target;
    const bool hasSky = isFirst && !ground && !camera.IsFlat();  // a page that covers the world lies on nothing
    picture.shadows = hasSky && Quality::Level() > 0 ? settings.shadows.Get() : nullptr;
    picture.sky = hasSky ? settings.skybox.Get() : nullptr;
    _list.Finish(picture);
    _graphics->Draw(picture);
}

bool Rendering::Prepare(double milliseconds) {
    if (!_graphics)
        return true;
    const Stopwatch watch = Stopwatch::Started();
    const auto& all = World::Current().Data();
    for (; _prepared < all.size(); ++_prepared) {
        if (watch.Elapsed().TotalMilliseconds() > milliseconds)
            return false;
        if (const auto* shader = dynamic_cast<const Shader*>(all[_prepared].get()))
            _graphics->Prepare(*shader);
    }
    return true;
}

void Rendering::Run(Phase phase) {
    if (phase != Phase::Rendering || holdsPicture)
        return;
    for (Renderer* renderer : _renderers)
        renderer->_isVisible = false;
    SortByLayer();
    std::sort(_cameras.begin(), _cameras.end(),
              [](const Camera* a, const Camera* b) { return a->Depth() < b->Depth(); });
    for (const Camera* camera : _cameras)
        Look(*camera, camera == _cameras.front());
}

static const RegisteredPart<Rendering> rendering;

}  // namespace Engine
