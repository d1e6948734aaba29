/*
 * Turns the graphics below a canvas into one mesh, split into parts that each have one material
 * and texture. Once a frame the canvases are fitted to the window, and later, if the frame is
 * drawn, each checks whether something has changed. Small changes are written over the old corners
 * by Rewrite; when that is impossible, Collect walks the whole tree, handing transparency and clip
 * downwards, and Take appends each graphic. Marks from Redraw, the versions of transforms and the
 * alpha of groups tell what has changed, so whatever alters the content in another way must call
 * Redraw.
 */
#include "Engine/Ui/Canvas.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Log.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Rendering/DrawList.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/Rendering.h"
#include "Engine/Rendering/Texture.h"
#include "Engine/SceneObject.h"
#include "Engine/Screen.h"
#include "Engine/Ui/CanvasGroup.h"
#include "Engine/Ui/Font.h"
#include "Engine/Ui/Graphic.h"
#include "Engine/Ui/MeshBuilder.h"
#include "Engine/Ui/RectMask.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/World.h"

namespace Engine {

/// Keeps all canvases as large as the window, and has those drawn anew on which something has changed.
class Canvases final : public FramePart {
public:
    // In a frame that is not drawn nothing is written; the marks stay and count at the next one
    // that is.
    void Run(Phase phase) override {
        if (phase == Phase::Pointers)
            Fit();
        else if (phase == Phase::Canvases && World::Current().Part<Rendering>().IsDrawn())
            Write();
    }

    // Plain pointers, entered and taken out as canvases are switched on and off.
    std::vector<Canvas*> all;  // that are on

private:
    /// Fits all canvases before it tells of any: a handler may ask for the size of another one.
    void Fit() {
        // Holds references that can be checked, since a handler may destroy a canvas or another
        // handler. The list itself is not walked while handlers run, as they may change it.
        std::vector<Ref<Canvas>> changed;
        for (Canvas* canvas : all)
            if (canvas->Fit())
                changed.emplace_back(canvas);
        for (const Ref<Canvas>& canvas : changed)
            if (canvas)
                for (const auto& handler : canvas->Object().FindAll<RectChangedHandler>(Scope::ActiveTree))
                    if (handler)
                        handler->OnRectChanged();
    }
    void Write() {
        // By index, because building a mesh calls code of the graphics, which may switch on
        // another canvas and make the list grow.
        for (std::size_t i = 0; i < all.size(); ++i)
            all[i]->GetMesh();
    }
};
static const RegisteredPart<Canvases> canvases;

Ref<Canvas> CanvasAbove(const Transform& node) { return node.Object().Find<Canvas>(Scope::SelfAndParents); }
std::optional<Rect> PixelsOf(const Transform& node) {
    const Ref<Canvas> canvas = CanvasAbove(node);
    if (!canvas || !canvas->ViewCamera() || !node.Rectangle())
        return {};
    return node.Rectangle()->PixelsFor(*canvas->ViewCamera());
}
// Marks every canvas on the way up, not just the nearest: one that is part of another does not
// write its own mesh, so the one above has to.
void RedrawCanvasOf(const Transform& node, const Graphic* only) {
    for (const Transform* place = &node; place; place = place->Parent())
        for (const auto& component : place->Object().Components())
            if (Canvas* const canvas = As<Canvas>(*component))
                only ? canvas->Redraw(*only) : canvas->Redraw();
}
// Marks a graphic that is already in the mesh. One that was not drawn before is not added by this;
// that takes a Redraw of the whole canvas.
void Canvas::Redraw(const Graphic& graphic) {
    constexpr std::size_t few = 32;  // more are written together
    if (_isDirty || std::ranges::find(_dirty, &graphic) != _dirty.end())
        return;
    _dirty.push_back(&graphic);
    // The 33rd marked graphic makes the whole canvas dirty, after which no more need to be
    // remembered.
    _isDirty = _dirty.size() > few;
}

std::span<Canvas* const> Canvas::Shown() { return World::Current().Part<Canvases>().all; }
// Window pixels per canvas unit. 1920 x 1080 gives min(1.78, 0.5625) = 0.5625, so the canvas is
// about 3413 x 1920 units. The last term takes over in very wide windows and keeps the canvas
// within 4800 units: 5760 x 1080 gives 1.2.
float Canvas::ScaleFactor() {
    const Vec2 pixels = Screen::Size();
    return std::max(std::min(pixels.x / 1080.0f, pixels.y / 1920.0f), pixels.x / 4800.0f);
}
Vec2 Canvas::PixelSize() const { return Screen::Size(); }

// Such a canvas is neither fitted nor written by itself; the walk of the one above passes through
// it. The search starts at the parent because CanvasAbove would otherwise find this canvas.
bool Canvas::IsPartOfAnother() const {
    return !_camera && GetTransform().Parent() && CanvasAbove(*GetTransform().Parent());
}
// Says whether the size is a new one. The camera gets its height before that is compared, so also
// when the size has stayed the same.
bool Canvas::Fit() {
    RectTransform* const own = GetTransform().Rectangle();
    if (!own || IsPartOfAnother())
        return false;
    const Vec2 size = Screen::Size() * (1.0f / ScaleFactor());
    if (_camera)
        _camera->SetOrthographicHeight(size.y);
    if (size == own->SizeDelta())
        return false;
    own->SetSizeDelta(size);
    return true;
}
// Sets the size without telling any handler.
void Canvas::OnCreated() { Fit(); }
void Canvas::OnEnabled() {
    Renderer::OnEnabled();
    World::Current().Part<Canvases>().all.push_back(this);
    // What happened while it was off may not have been noted, so all is collected again.
    _isDirty = true;
}
void Canvas::OnDisabled() {
    Renderer::OnDisabled();
    std::erase(World::Current().Part<Canvases>().all, this);
}
void Canvas::OnRemoved() {
    Renderer::OnRemoved();
    Destroy(_mesh);
    for (Part& part : _parts)
        Forget(part);
}

// `own` is either a copy made by PartFor, which belongs to the canvas, or the very material the
// graphic wears, which must not be destroyed here.
void Canvas::Forget(Part& part) {
    if (part.own != part.worn)
        Destroy(part.own);
}

// The marks are asked first: once one is set, the remembered transforms and groups need not be
// compared.
bool Canvas::HasChanged() const {
    return _isDirty || !_dirty.empty() ||
           std::ranges::any_of(_drawn, [](const Drawn& each) { return each.place->Version() != each.version; }) ||
           std::ranges::any_of(_groups, [](const auto& each) { return each.first->Alpha() != each.second; });
}

// Writes only when needed. Stays null for a canvas that has always been part of another.
const Ref<Mesh>& Canvas::GetMesh() {
    if (HasChanged())
        Write();
    return _mesh;
}
void Canvas::Write() {
    if (IsPartOfAnother())
        return;
    // Rewrite may give up after it has changed some corners. That does no harm, as the full pass
    // below empties everything first.
    const bool isRewritten = !_isDirty && Rewrite();
    _dirty.clear();
    if (isRewritten)
        return _mesh->Changed();
    if (!_mesh)
        _mesh = Mesh::Create(Name());
    MeshData& data = _mesh->Change();
    data.vertices.clear();
    // The lists are emptied but kept, so that their memory serves again.
    for (auto& corners : data.parts)
        corners.clear();
    _partCount = 0;
    _drawn.clear();
    _groups.clear();
    // Cleared before the walk, so that a Redraw called during it counts for the next time.
    _isDirty = false;
    // Corners are stored in the space of the canvas; Draw adds the place in the world.
    Collect(GetTransform(), GetTransform().WorldToLocal(), {});
    // Only the mesh drops the parts left over. `_parts` keeps its entries, with their material
    // copies, for later passes.
    data.parts.resize(_partCount);
    _mesh->Changed();
}

/// What lies in both; without a size when nothing does.
static Rect SharedPart(Rect a, Rect b) {
    // With 0 to 10 and 20 to 30 on one axis, low is 20 and the upper end is raised from 10 to 20:
    // no width, but never a negative one.
    const Vec2 low{std::max(a.min.x, b.min.x), std::max(a.min.y, b.min.y)};
    return {low, {std::max(low.x, std::min(a.max.x, b.max.x)), std::max(low.y, std::min(a.max.y, b.max.y))}};
}

// Parents are taken before their children and siblings in order, so later ones are drawn on top.
// `around` is a copy: what a node changes reaches its subtree but not its siblings.
void Canvas::Collect(Transform& node, const Mat4& worldToCanvas, Surroundings around) {
    SceneObject& object = node.Object();
    if (!object.IsActiveInTree())
        return;
    for (const auto& component : object.Components())
        if (const CanvasGroup* group = As<CanvasGroup>(*component); group && group->IsOn()) {
            // Remembered before the check for full transparency below. Otherwise a group that
            // fades in from 0 would not be noticed.
            _groups.emplace_back(group, group->Alpha());
            around.alpha *= group->Alpha();
        }
    if (around.alpha <= 0.0f)
        return;
    // Masks come before the graphics, so a mask also clips those on its own object. Masks within
    // masks leave what lies in both.
    for (const auto& component : object.Components())
        if (const RectMask* mask = As<RectMask>(*component); mask && mask->IsOn()) {
            const Mat4 place = worldToCanvas * node.LocalToWorld();
            const Rect inside = mask->Inside();
            const Vec3 min = place.Point({inside.min.x, inside.min.y, 0.0f});
            const Vec3 max = place.Point({inside.max.x, inside.max.y, 0.0f});
            const Rect clip{{min.x, min.y}, {max.x, max.y}};
            around.clip = around.clip ? SharedPart(*around.clip, clip) : clip;
            // An entry without a graphic: it lets HasChanged see that the mask has moved, and
            // makes Rewrite give up then, as everything below may be cut differently.
            _drawn.push_back({.place = &node, .version = node.Version()});
        }
    for (const auto& component : object.Components())
        if (Graphic* graphic = As<Graphic>(*component); graphic && graphic->IsOn()) {
            // Has to come before Take, which sorts by material. Rewrite does not do this, so a new
            // material needs a full pass.
            if (std::exchange(graphic->_isMaterialDirty, false))
                graphic->UpdateMaterial();
            Take(*graphic, worldToCanvas * node.LocalToWorld(), around);
        }
    for (int i = 0; i < node.ChildCount(); ++i)
        Collect(node.Child(i), worldToCanvas, around);
}

// The corner list for the next triangles. Only the last part is considered for sharing, as an
// earlier one would change what lies on top: textures A, A, B, A make three parts. The reference
// holds until the next part is added.
std::vector<std::uint16_t>& Canvas::PartFor(const Graphic& graphic, const Ref<Texture>& texture) {
    const bool hasOwn = graphic.GetMaterial().Get() != nullptr;
    const bool isPicture = texture && !texture->HoldsDistances();
    const Ref<Material>& worn = hasOwn                             ? graphic.GetMaterial()
                                : !isPicture                       ? _letters
                                : texture->IsTarget() && _rendered ? _rendered
                                                                   : _pictures;
    MeshData& data = _mesh->Change();
    if (_partCount > 0 && _parts[_partCount - 1].worn == worn && _parts[_partCount - 1].texture == texture)
        return data.parts[_partCount - 1];

    if (_parts.size() == _partCount)
        _parts.emplace_back();
    if (data.parts.size() == _partCount)
        data.parts.emplace_back();
    Part& part = _parts[_partCount];
    // A part that had the same material and texture at this position in the last pass keeps its
    // copy.
    if (part.worn != worn || part.texture != texture || !part.own) {
        Forget(part);
        // The texture is set on the material, and the common ones serve many parts, so each part
        // gets a copy of those. A graphic's own material is used as it is and has the texture set
        // on itself.
        part = {worn, texture, worn};
        if (worn && !hasOwn)
            part.own = Material::CopyOf(*worn);
        if (part.own && texture)
            part.own->SetTexture(texture);
    }
    return data.parts[_partCount++];
}

namespace {
using Vertex = MeshBuilder::Vertex;
// Corners refer to vertices by 16-bit numbers; with this many the highest is 65534.
constexpr std::size_t MostVertices = 65535;

MeshData::Vertex Packed(const Vertex& vertex, float alpha) {
    // Rounds to the nearest step: 0.5 becomes 128 and 1 becomes 255. Values outside 0 to 1 are
    // clamped first.
    const auto byte = [](float part) { return static_cast<std::uint8_t>(Clamp01(part) * 255.0f + 0.5f); };
    const Color& color = vertex.color;
    return {vertex.position,
            {vertex.weight, 0.0f, 0.0f},
            vertex.uv,
            {byte(color.r), byte(color.g), byte(color.b), byte(color.a * alpha)}};
}
// Position, colour and place in the picture are blended; the weight is simply that of the first
// corner.
Vertex Between(const Vertex& a, const Vertex& b, float t) {
    return {LerpUnclamped(a.position, b.position, t), LerpUnclamped(a.color, b.color, t), LerpUnclamped(a.uv, b.uv, t),
            a.weight};
}
/// Cuts off what lies on the far side of one edge of the clip.
void CutAt(std::vector<Vertex>& corners, int axis, float edge, float side) {
    // Keeps its memory between calls. The swap hands it the old outline, while `corners` is filled
    // with the new one.
    static std::vector<Vertex> before;
    before.swap(corners);
    corners.clear();
    for (std::size_t i = 0; i < before.size(); ++i) {
        const Vertex &from = before[i], &to = before[(i + 1) % before.size()];
        // Distances from the edge, positive on the side that stays; `side` is 1 for a lower edge
        // and -1 for an upper one. From x = 4 to x = 16 with the edge at 10 they are -6 and 6, so
        // the cut lies at -6 / -12 = 0.5.
        const float a = (from.position[axis] - edge) * side, b = (to.position[axis] - edge) * side;
        if (a >= 0.0f)
            corners.push_back(from);
        if ((a >= 0.0f) != (b >= 0.0f))
            corners.push_back(Between(from, to, a / (a - b)));
    }
}
/// What the clip leaves of a triangle. False when the mesh has no room for it.
bool AddCut(const MeshBuilder& mesh, std::span<const std::uint16_t> triangle, const Rect& clip, float alpha,
            std::vector<MeshData::Vertex>& vertices, std::vector<std::uint16_t>& corners) {
    static std::vector<Vertex> left;
    left.clear();
    for (const std::uint16_t corner : triangle)
        left.push_back(mesh.At(corner));
    CutAt(left, 0, clip.min.x, 1.0f);
    CutAt(left, 0, clip.max.x, -1.0f);
    CutAt(left, 1, clip.min.y, 1.0f);
    CutAt(left, 1, clip.max.y, -1.0f);
    // Each cut triangle brings its own vertices. The room is checked before the first is added, so
    // a refusal leaves nothing half done.
    const std::size_t start = vertices.size();
    if (start + left.size() > MostVertices)
        return false;
    for (const Vertex& vertex : left)
        vertices.push_back(Packed(vertex, alpha));
    // A fan around the first corner: five corners give 0 1 2, 0 2 3 and 0 3 4. If nothing is left,
    // nothing is added, and that is no failure.
    for (std::size_t corner = 2; corner < left.size(); ++corner)
        for (const std::size_t which : {std::size_t{0}, corner - 1, corner})
            corners.push_back(static_cast<std::uint16_t>(start + which));
    return true;
}
}  // namespace

/// A plain box shows the inside of a shape, so that it is drawn together with letters and cards.
static void ShowPlain(MeshBuilder& mesh) {
    const Ref<Font> font = Fonts::Default();
    const Font::Letter* const card = font ? font->Find(font->Sign("card")) : nullptr;
    if (!card)
        return;
    mesh.ShowFirst(font->Picture());
    for (int i = 0; i < mesh.VertexCount(); ++i)
        mesh.At(i).uv = (card->from + card->to) * 0.5f;
}

/// The triangles of a graphic in the canvas, until the next one is built.
static MeshBuilder& Built(Graphic& graphic, const Mat4& place) {
    static MeshBuilder mesh;  // keeps its memory
    // Overwrites the result of the last call, so a caller must be done with one graphic before it
    // builds the next.
    mesh.Clear();
    mesh.Show(graphic.MainTexture());
    graphic.BuildMesh(mesh);
    bool isOwn = false;  // an effect belongs to the graphic before it
    for (const auto& component : graphic.Object().Components())
        if (As<Graphic>(*component))
            isOwn = component.get() == &graphic;
        else if (MeshEffect* effect = isOwn ? As<MeshEffect>(*component) : nullptr; effect && effect->IsOn())
            effect->ModifyMesh(mesh);
    if (!mesh.Runs()[0].texture && !graphic.GetMaterial())
        ShowPlain(mesh);
    // Comes last, so that graphics and effects work in the graphic's own space.
    for (int i = 0; i < mesh.VertexCount(); ++i)
        mesh.At(i).position = place.Point(mesh.At(i).position);
    return mesh;
}
/// Those of a graphic that all show one texture are one piece. What has none counts, too.
static bool IsInOnePiece(const MeshBuilder& mesh) {
    // With 12 corners, runs that start at 0 and 12 are one piece, as the second is empty; runs at
    // 0 and 6 are not.
    return std::ranges::all_of(mesh.Runs(),
                               [&](const auto& run) { return run.first == 0 || run.first == mesh.Triangles().size(); });
}
static bool IsUncut(const MeshBuilder& mesh, const std::optional<Rect>& clip) {
    for (int i = 0; clip && i < mesh.VertexCount(); ++i)
        if (!clip->Contains({mesh.At(i).position.x, mesh.At(i).position.y}))
            return false;
    return true;
}

// Uncut graphics share their vertices between triangles; with a single corner outside the clip,
// every triangle is cut and added by itself.
void Canvas::Take(Graphic& graphic, const Mat4& place, const Surroundings& around) {
    MeshBuilder& mesh = Built(graphic, place);
    // Entered before anything can fail, so that a graphic without room is still watched and gets
    // another chance when it moves.
    Drawn& drawn =
        _drawn.emplace_back(Drawn{&graphic.GetTransform(), graphic.GetTransform().Version(), &graphic, around});

    auto& vertices = _mesh->Change().vertices;
    const std::size_t first = vertices.size();
    if (first + static_cast<std::size_t>(mesh.VertexCount()) > MostVertices)
        return LogError("the canvas \"" + Name() + "\" has no room for \"" + graphic.Name() + "\": more than " +
                        std::to_string(MostVertices) + " corners");
    const bool isWhole = IsUncut(mesh, around.clip);
    // Only then do its corners lie in one stretch that Rewrite can write over.
    drawn.isInOnePiece = isWhole && IsInOnePiece(mesh);
    drawn.vertex = first;
    drawn.vertexCount = mesh.VertexCount();
    drawn.cornerCount = mesh.Triangles().size();
    if (isWhole)
        for (int i = 0; i < mesh.VertexCount(); ++i)
            vertices.push_back(Packed(mesh.At(i), around.alpha));

    const auto triangles = mesh.Triangles();
    for (std::size_t run = 0; run < mesh.Runs().size(); ++run) {
        const std::size_t end = run + 1 < mesh.Runs().size() ? mesh.Runs()[run + 1].first : triangles.size();
        // An empty run must not open a part.
        if (mesh.Runs()[run].first == end)
            continue;
        auto& corners = PartFor(graphic, mesh.Runs()[run].texture);
        // Each run overwrites these two. They are only used for graphics in one piece, which have
        // at most one run with corners.
        drawn.part = _partCount - 1;
        drawn.corner = corners.size();
        for (std::size_t i = mesh.Runs()[run].first; i < end; i += 3) {
            if (isWhole) {
                for (std::size_t corner = 0; corner < 3; ++corner)
                    corners.push_back(static_cast<std::uint16_t>(first + triangles[i + corner]));
                continue;
            }
            if (!AddCut(mesh, triangles.subspan(i, 3), *around.clip, around.alpha, vertices, corners))
                return;
        }
    }
}

/// A number that counts, or a button that grows, needs as many corners as before.
bool Canvas::Rewrite() {
    // The alpha of a group is worked into all vertices below it, so a change there needs the full
    // pass.
    if (std::ranges::any_of(_groups, [](const auto& each) { return each.first->Alpha() != each.second; }))
        return false;
    const Mat4 worldToCanvas = GetTransform().WorldToLocal();
    MeshData& data = _mesh->Change();
    for (Drawn& drawn : _drawn) {
        if (drawn.version == drawn.place->Version() && std::ranges::find(_dirty, drawn.graphic) == _dirty.end())
            continue;
        if (!drawn.graphic || !drawn.isInOnePiece)
            return false;
        const MeshBuilder& mesh = Built(*drawn.graphic, worldToCanvas * drawn.place->LocalToWorld());
        const auto triangles = mesh.Triangles();
        // The graphic must fit exactly where it stood: as many vertices and corners, still one
        // piece, still inside the clip remembered from the last full pass, and the same texture,
        // as that belongs to the part.
        if (static_cast<std::size_t>(mesh.VertexCount()) != drawn.vertexCount ||
            triangles.size() != drawn.cornerCount || !IsInOnePiece(mesh) || !IsUncut(mesh, drawn.around.clip) ||
            (!triangles.empty() && mesh.Runs()[0].texture != _parts[drawn.part].texture))
            return false;
        for (std::size_t i = 0; i < drawn.vertexCount; ++i)
            data.vertices[drawn.vertex + i] = Packed(mesh.At(static_cast<int>(i)), drawn.around.alpha);
        // Corners count from the graphic's first vertex: with that at 40, corner 2 becomes 42.
        for (std::size_t i = 0; i < drawn.cornerCount; ++i)
            data.parts[drawn.part][drawn.corner + i] = static_cast<std::uint16_t>(drawn.vertex + triangles[i]);
        drawn.version = drawn.place->Version();
    }
    return true;
}

Bounds Canvas::GetBounds() const { return _mesh ? _mesh->GetBounds().Moved(GetTransform().LocalToWorld()) : Bounds(); }
// The parts are added in the order of the tree. Those beyond `_partCount` are left from earlier
// passes and have no corners in the mesh.
void Canvas::Draw(DrawList& list) const {
    for (std::size_t part = 0; part < _partCount; ++part)
        if (_parts[part].own)
            list.Add(*_mesh, static_cast<int>(part), *_parts[part].own, GetTransform().LocalToWorld());
}

// HasChanged only compares the alpha of groups it met while they were on, so switching one on or
// off has to be told.
void CanvasGroup::OnEnabled() { RedrawCanvasOf(GetTransform()); }
void CanvasGroup::OnDisabled() { RedrawCanvasOf(GetTransform()); }

void Describe(TypeBuilder<CanvasGroup>& type) { type.Base<Component>().Field("alpha", &CanvasGroup::_alpha); }
void Describe(TypeBuilder<Canvas>& type) {
    type.Base<Renderer>()
        .Field("camera", &Canvas::_camera, MayBeNone())
        .Field("letters", &Canvas::_letters)
        .Field("pictures", &Canvas::_pictures)
        .Field("rendered", &Canvas::_rendered, MayBeNone())
        .CreatedAt(-95);  // whoever stands on it may ask for its size at once
}
static const Described<CanvasGroup> canvasGroupDescription;
static const Described<Canvas> canvasDescription;

}  // namespace Engine
