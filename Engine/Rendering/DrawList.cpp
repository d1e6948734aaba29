/*
 * Turns what renderers add during a frame into batches that a Graphics can draw. Begin empties the
 * lists and notes the camera, Add and AddQuad fill them, and Finish sorts, packs and hands out the
 * result, so they must be called in that order. An Item is only a light record for sorting: its
 * instance is an index into `_added`, and Pack copies the instances into `_sorted` in drawing
 * order, so that each batch is one unbroken range. The Picture gets views of these vectors, not
 * copies, and holds good only until the next Begin.
 */
#include "Engine/Rendering/DrawList.h"

#include "Engine/Rendering/Detail.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/Shader.h"
#include "Engine/Transform.h"

#include <algorithm>
#include <stdexcept>
#include <tuple>

namespace Engine {

void DrawList::Begin(const Transform& camera, bool hasDistantLooks) {
    _hasDistantLooks = hasDistantLooks;
    _camera = &camera;
    _from = camera.Position();
    _right = camera.Right();
    _up = camera.Up();
    _forward = camera.Forward();
    _opaque.clear();
    _transparent.clear();
    _added.clear();
    _sorted.clear();
    _opaqueBatches.clear();
    _transparentBatches.clear();
    _boneCount = 0;
    // The buffer gets its full size once. Growing it later would move the matrices and leave
    // earlier spans pointing at freed memory.
    if (_bones.empty())
        _bones.resize(1024);  // never grows: poses are handed out as spans
}

std::span<Mat4> DrawList::Bones(std::size_t count) {
    // Checked before anything is handed out. With 1000 taken, 24 more still fit and 25 throw.
    if (_boneCount + count > _bones.size())
        throw std::runtime_error("more than 1024 bones are seen at once");
    const std::span<Mat4> room(_bones.data() + _boneCount, count);
    _boneCount += count;
    return room;
}

// `bones` must be empty or come from Bones() of this list in this frame, because only its offset
// from the start of `_bones` is kept. A material without a shader adds nothing.
void DrawList::Add(const Mesh& mesh, int part, const Material& material, const Mat4& place, Color tint,
                   std::span<const Mat4> bones) {
    const Shader* shader = material.GetShader().Get();
    if (!shader)
        return;
    Instance& instance = _added.emplace_back();
    // Swaps columns for rows and leaves out the last row. The translation, column 3 of the matrix,
    // ends up in place[row][3], where Finish looks for it.
    for (std::size_t row = 0; row < 3; ++row)
        for (std::size_t column = 0; column < 4; ++column)
            instance.place[row][column] = place.m[column][row];
    const Color own = material.MainColor();
    instance.color = {own.r * tint.r, own.g * tint.g, own.b * tint.b, own.a * tint.a};
    // A negative id marks a place that the shader doesn't use; it is filled with 0, so that no
    // stale number gets there.
    for (std::size_t i = 0; i < Shader::MaxValues; ++i)
        instance.values[i] = shader->MaterialValues()[i] < 0 ? 0.0f : material.Float(shader->MaterialValues()[i]);

    // Distances run along the view direction, not straight to the camera. A box 40 long whose
    // centre is 50 ahead picks its detail for 30, but is still sorted at 50. The material is kept
    // only if the shader shows a texture; else null lets things of different materials share a
    // batch, as colour and values travel with each instance.
    const Bounds bounds = mesh.GetBounds();
    const float distance = Dot(place.Point(bounds.Center()) - _from, _forward);
    const float nearest = distance - bounds.Size().z * 0.5f;  // a long train is seen from close by, too
    (material.IsTransparent() ? _transparent : _opaque)
        .push_back({&mesh, shader, shader->TextureId() < 0 ? nullptr : &material,
                    static_cast<std::uint32_t>(_added.size() - 1),
                    static_cast<std::uint32_t>(bones.empty() ? 0 : bones.data() - _bones.data()),
                    static_cast<std::uint16_t>(part),
                    static_cast<std::uint16_t>(
                        _hasDistantLooks ? DetailAt(nearest, bones.empty() ? ThingLevels : FigureLevels) : 0),
                    static_cast<std::uint16_t>(bones.size()), distance});
}

// The sides become the columns of a matrix for a quad that reaches from -0.5 to 0.5. With a center
// at x = 5 and `right` = (2, 0, 0), its edges lie at x = 4 and x = 6.
void DrawList::AddQuad(const Material& material, Vec3 center, Vec3 right, Vec3 up, Color color) {
    // One quad, made at first use, serves all calls, so that quads of like material can be joined
    // in one batch.
    if (!_quad) {
        MeshData data;
        for (const Vec2 corner : {Vec2{0, 0}, Vec2{0, 1}, Vec2{1, 1}, Vec2{1, 0}})
            data.vertices.push_back({{corner.x - 0.5f, corner.y - 0.5f, 0.0f}, -Forward, corner});
        data.parts = {{0, 1, 2, 0, 2, 3}};
        _quad = Mesh::Create("Quad");
        _quad->SetData(std::move(data));
    }
    // The quad has no depth, so the length of this axis moves no corner; it only gives the normal
    // its direction.
    const Vec3 back = Normalized(Cross(right, up));
    Add(*_quad, 0, material,
        {{{right.x, right.y, right.z, 0},
          {up.x, up.y, up.z, 0},
          {back.x, back.y, back.z, 0},
          {center.x, center.y, center.z, 1}}},
        color);
}

// Joins only neighbours, so the order of `items` decides how many batches there are: A A B A gives
// three, with 2, 1 and 1 instances. Anything with bones stands alone, since a batch has room for
// just one range of bones.
void DrawList::Pack(std::vector<Item>& items, bool isTransparent, std::vector<Batch>& batches) {
    const Item* last = nullptr;
    for (const Item& item : items) {
        const bool joins = last && last->mesh == item.mesh && last->part == item.part && last->detail == item.detail &&
                           last->shader == item.shader && last->textured == item.textured && item.boneCount == 0 &&
                           last->boneCount == 0;
        // The batch starts at the present size of `_sorted`, which is where this item's instance
        // is put a few lines below. The first item always opens a batch, as `last` is null.
        if (!joins)
            batches.push_back({item.mesh, item.part, item.detail, item.shader, item.textured, isTransparent,
                               static_cast<std::uint32_t>(_sorted.size()), 0, item.bones, item.boneCount});
        ++batches.back().instanceCount;
        _sorted.push_back(_added[item.instance]);
        last = &item;
    }
}

void DrawList::Finish(Picture& picture) {
    // Alike ones stand together, near ones first among them; then the nearest batches come first, so that
    // what they hide isn't painted. No address may decide: one seed gives the same picture on each machine.
    const auto order = [](const Item& item) {
        // What Pack compares comes first, so that equal things become neighbours. The instance
        // number at the end is different for each item and settles ties, which std::sort would
        // otherwise leave in no certain order.
        return std::tuple(item.shader->InstanceId(), item.textured ? item.textured->InstanceId() : 0,
                          item.mesh->InstanceId(), item.part, item.detail, item.distance, item.instance);
    };
    std::sort(_opaque.begin(), _opaque.end(), [&](const Item& a, const Item& b) { return order(a) < order(b); });
    // What lies equally far, as the parts of a screen do, is drawn in the order in which it was added.
    std::sort(_transparent.begin(), _transparent.end(), [](const Item& a, const Item& b) {
        // Far ones first, so that near ones blend over them. Nothing is grouped here: alike things
        // share a batch only if they happen to follow one another.
        return a.distance != b.distance ? a.distance > b.distance : a.instance < b.instance;
    });
    Pack(_opaque, false, _opaqueBatches);
    Pack(_transparent, true, _transparentBatches);

    // Measured to the origin of the first instance, which is the nearest of its batch by the
    // sorting above. The items themselves were measured to the centre of their box.
    const auto distance = [&](const Batch& batch) {
        const auto& place = _sorted[batch.firstInstance].place;
        return Dot(Vec3{place[0][3], place[1][3], place[2][3]} - _from, _forward);
    };
    // Only the batches change places. The instances stay where they are, so firstInstance remains
    // right, and being different for each batch it also settles ties.
    std::sort(_opaqueBatches.begin(), _opaqueBatches.end(), [&](const Batch& a, const Batch& b) {
        return std::pair(distance(a), a.firstInstance) < std::pair(distance(b), b.firstInstance);
    });
    picture.opaque = _opaqueBatches;
    picture.transparent = _transparentBatches;
    picture.instances = _sorted;
    picture.bones = {_bones.data(), _boneCount};
}

}  // namespace Engine
