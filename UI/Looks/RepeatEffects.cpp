/*
 * Rewrites the vertices of a finished mesh in three ways: mirroring it, repeating its quads in a
 * line, or replacing it with four mirrored tiles. ModifyMesh does the work in each effect and
 * measures the component's own rectangle through RectOf. The two repeating effects take what they
 * need from the old mesh before they clear it, then build vertices and triangles anew. The setters
 * only store a value and mark the vertices dirty.
 */
#include "UI/Looks/RepeatEffects.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/MeshBuilder.h"
#include "Engine/Ui/RectTransform.h"

namespace QARVO::Dunrail {

using Engine::MeshBuilder;
using Engine::Rect;
using Engine::Vec2;

// Without a rectangle transform this is an empty rectangle, so the mirror axis falls on the origin
// and a repeated quad moves by its offset alone.
static Rect RectOf(const Engine::Component& effect) {
    const Engine::RectTransform* const own = effect.GetTransform().Rectangle();
    return own ? own->OwnRect() : Rect{};
}

void FlipEffect::SetFlip(FlipType flip) {
    // The exchange stores the new value and hands back the old one, so setting the same flip again
    // doesn't dirty the mesh.
    if (std::exchange(_flip, flip) != flip)
        MarkVerticesDirty();
}
// Moves positions only. Texture coordinates stay with their vertices, which is why the picture
// itself turns round. With the center at x = 50, a vertex at 10 goes to 90 and one at 90 to 10.
void FlipEffect::ModifyMesh(MeshBuilder& mesh) {
    const Vec2 center = RectOf(*this).Center();
    for (int i = 0; i < mesh.VertexCount(); ++i) {
        Engine::Vec3& place = mesh.At(i).position;
        if (_flip == FlipType::Horizontal || _flip == FlipType::Both)
            place.x = 2.0f * center.x - place.x;
        if (_flip == FlipType::Vertical || _flip == FlipType::Both)
            place.y = 2.0f * center.y - place.y;
    }
}

// Expects four vertices per quad, listed around its edge. An amount of zero or less leaves the
// mesh empty.
void RepeatQuadImageEffect::ModifyMesh(MeshBuilder& mesh) {
    std::vector<MeshBuilder::Vertex> quads;
    // The integer division drops an incomplete quad at the end: of 10 vertices, 8 are kept.
    for (int i = 0; i < mesh.VertexCount() / 4 * 4; ++i)
        quads.push_back(mesh.At(i));
    mesh.Clear();
    const Vec2 size = RectOf(*this).Size();
    // The offset is the gap between neighbors, not the whole distance. At a width of 100 and an
    // _offsetX of 10, copies start at 0, 110 and 220. Copy 0 stays where the graphic was.
    const Vec2 step{_type == RepeatQuadType::Vertical ? 0.0f : size.x + _offsetX,
                    _type == RepeatQuadType::Horizontal ? 0.0f : size.y + _offsetY};
    for (int copy = 0; copy < _amount; ++copy)
        for (std::size_t i = 0; i < quads.size(); ++i) {
            MeshBuilder::Vertex vertex = quads[i];
            vertex.position += {step.x * static_cast<float>(copy), step.y * static_cast<float>(copy), 0.0f};
            mesh.Add(vertex);
            // Triangles can be added only once the fourth vertex of a quad is in, and then they
            // refer to the last four.
            if (i % 4 != 3)
                continue;
            const int first = mesh.VertexCount() - 4;
            mesh.AddTriangle(first, first + 1, first + 2);
            mesh.AddTriangle(first + 2, first + 3, first);
        }
}

void SquareRepeatImageEffect::SetColor(Engine::Color color) {
    _color = color;
    MarkVerticesDirty();
}
void SquareRepeatImageEffect::ModifyMesh(MeshBuilder& mesh) {
    // The vertices 0 and 2 are read as opposite corners of the picture, so a mesh with fewer than
    // three is left as it is.
    if (mesh.VertexCount() < 3)
        return;
    const Vec2 a = mesh.At(0).uv, b = mesh.At(2).uv;
    const Rect own = RectOf(*this);
    mesh.Clear();
    for (const int down : {0, 1})
        for (const int right : {0, 1}) {
            // The first tile covers the rectangle itself, the others lie outside it. Downwards is
            // negative y, hence the minus.
            const Vec2 shift{own.Size().x * static_cast<float>(right), own.Size().y * static_cast<float>(-down)};
            const Rect box{own.min + shift, own.max + shift};
            // Swapping the ends mirrors a tile, and so neighbors meet at the same texture
            // coordinate: the left tile ends at b.x, where the right one begins.
            const Vec2 from{right == 0 ? a.x : b.x, down == 0 ? a.y : b.y};
            const Vec2 to{right == 0 ? b.x : a.x, down == 0 ? b.y : a.y};
            const int first = mesh.VertexCount();
            mesh.Add({{box.min.x, box.min.y, 0.0f}, _color, from});
            mesh.Add({{box.max.x, box.min.y, 0.0f}, _color, {to.x, from.y}});
            mesh.Add({{box.min.x, box.max.y, 0.0f}, _color, {from.x, to.y}});
            mesh.Add({{box.max.x, box.max.y, 0.0f}, _color, to});
            // These corners go row by row, not around the edge, so the indices differ from those
            // of RepeatQuadImageEffect.
            mesh.AddTriangle(first + 3, first + 1, first);
            mesh.AddTriangle(first + 3, first, first + 2);
        }
}

void Describe(Engine::TypeBuilder<FlipEffect>& type) { type.Base<Engine::MeshEffect>().Field<&FlipEffect::_flip>(); }
void Describe(Engine::TypeBuilder<RepeatQuadImageEffect>& type) {
    type.Base<Engine::MeshEffect>()
        .Field<&RepeatQuadImageEffect::_offsetX>()
        .Field<&RepeatQuadImageEffect::_offsetY>()
        .Field<&RepeatQuadImageEffect::_amount>()
        .Field<&RepeatQuadImageEffect::_type>();
}
void Describe(Engine::TypeBuilder<SquareRepeatImageEffect>& type) {
    type.Base<Engine::MeshEffect>().Field<&SquareRepeatImageEffect::_color>();
}
static const Engine::Described<FlipEffect> flipEffect;
static const Engine::Described<RepeatQuadImageEffect> repeatQuadImageEffect;
static const Engine::Described<SquareRepeatImageEffect> squareRepeatImageEffect;

}  // namespace QARVO::Dunrail
