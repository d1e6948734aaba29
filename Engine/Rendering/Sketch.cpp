/*
 * Collects lines and models in the one component that current refers to, and draws them with the
 * rest of the picture. The static calls append entries with the time at which they end,
 * OnLateUpdate throws out those that are over, and Draw hands what remains to the draw list.
 * Before Begin there is no component, and the calls do nothing.
 */
#include "Engine/Rendering/Sketch.h"

#include "Engine/PerWorld.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Rendering/DrawList.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Time.h"

namespace Engine {

static PerWorld<Ref<Sketch>> current;

void Sketch::Begin(Ref<Material> pencil) {
    SceneObject& object = CreateObject("Sketch");
    object.SurviveSceneLoads();
    *current = object.AddComponent<Sketch>();
    (*current)->SetMaterials({pencil});
}
bool Sketch::HasBegun() { return static_cast<bool>(*current); }

void Sketch::Line(Vec3 from, Vec3 to, Color color, float seconds) {
    if (const auto& sketch = *current)
        sketch->_lines.push_back({from, to, color, Time::Now() + seconds});
}
void Sketch::Box(const Bounds& box, Color color, float seconds) {
    // Four edges run along each axis, twelve in all. The two bits of edge choose min or max on the
    // other two axes: axis 0 with edge 1 goes from (min.x, max.y, min.z) to (max.x, max.y, min.z).
    for (int axis = 0; axis < 3; ++axis)
        for (int edge = 0; edge < 4; ++edge) {
            Vec3 from = box.min;
            const int next = (axis + 1) % 3, last = (axis + 2) % 3;
            from[next] = edge & 1 ? box.max[next] : box.min[next];
            from[last] = edge & 2 ? box.max[last] : box.min[last];
            Vec3 to = from;
            to[axis] = box.max[axis];
            Line(from, to, color, seconds);
        }
}
void Sketch::Model(const Mesh& mesh, int part, const Material& material, const Mat4& place, const Ref<Camera>& camera) {
    // Whether it is for all is noted now, because the Ref to a camera that is destroyed later
    // reads none, too, and its model must not appear to everybody then.
    if (const auto& sketch = *current)
        sketch->_models.push_back({mesh, part, material, place, camera, !camera, Time::Now()});
}

// Before the picture: what was drawn in this frame stays for it.
void Sketch::OnLateUpdate() {
    // Strictly less, so that an entry of 0 seconds, which ends at the present time, still gets its
    // picture.
    const auto isOver = [](const auto& drawn) { return drawn.until < Time::Now(); };
    std::erase_if(_lines, isOver);
    std::erase_if(_models, isOver);
}

void Sketch::Draw(DrawList& list) const {
    constexpr float thickness = 0.003f;  // at a distance of 1: lines look the same from everywhere
    for (const DrawnLine& line : _lines) {
        const Vec3 middle = Lerp(line.from, line.to, 0.5f), toLine = middle - list.CameraPosition();
        const Vec3 way = line.to - line.from;
        // At right angles to both the line and the look at it, so the strip faces the camera. Its
        // length grows with the distance: 0.03 at a distance of 10.
        const Vec3 side = Normalized(Cross(way, toLine)) * (thickness * Length(toLine));
        list.AddQuad(*SharedMaterial(), middle, side, way, line.color);
    }
    // Mesh and material may have been destroyed since the call, so their Refs are tested here.
    for (const DrawnModel& model : _models)
        if (model.mesh && model.material &&
            (model.isForAll || (model.camera && list.IsFor(model.camera->GetTransform()))))
            list.Add(*model.mesh, model.part, *model.material, model.place);
}

static void Describe(TypeBuilder<Sketch>& type) { type.Base<Renderer>(); }
static const Described<Sketch> sketch;

}  // namespace Engine
