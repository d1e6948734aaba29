/*
 * Tells the canvas when something it shows has changed, and alters triangles that a graphic has
 * built. A new colour names the one graphic to rewrite; a new material, a changed effect, or
 * switching on or off asks for the whole canvas. Effects work in place on the mesh they are given,
 * so one of them sees what another did before it.
 */
#include "Engine/Ui/Graphic.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Texture.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Canvas.h"
#include "Engine/Ui/MeshBuilder.h"
#include "Engine/Ui/RectTransform.h"

namespace Engine {

Rect Graphic::OwnRect() const {
    const RectTransform* const own = GetTransform().Rectangle();
    return own ? own->OwnRect() : Rect{};
}
void Graphic::SetColor(Color color) {
    if (color == _color)
        return;
    _color = color;
    MarkVerticesDirty();
}
void Graphic::SetMaterial(Ref<Material> material) {
    _material = std::move(material);
    MarkMaterialDirty();
}
void Graphic::MarkVerticesDirty() { RedrawCanvasOf(GetTransform(), this); }
void Graphic::MarkMaterialDirty() {
    _isMaterialDirty = true;
    RedrawCanvasOf(GetTransform());
}
void Graphic::OnEnabled() { MarkMaterialDirty(); }
// It doesn't name itself, since its triangles have to go, not to be rewritten.
void Graphic::OnDisabled() { RedrawCanvasOf(GetTransform()); }

void MeshEffect::OnEnabled() { MarkVerticesDirty(); }
void MeshEffect::OnDisabled() { MarkVerticesDirty(); }
void MeshEffect::MarkVerticesDirty() { RedrawCanvasOf(GetTransform()); }

void Underlay::ModifyMesh(MeshBuilder& mesh) {
    // Both counts are taken before anything is added, or the loops would run on into the copies.
    // With the 4 corners of a rectangle, the copies are 4 to 7, and triangle 0, 1, 2 comes again
    // as 4, 5, 6.
    const int count = mesh.VertexCount();
    const auto triangles = static_cast<int>(mesh.Triangles().size());
    for (int i = 0; i < count; ++i)  // what is above comes last
        mesh.Add(MeshBuilder::Vertex(mesh.At(i)));
    for (int i = 0; i < triangles; i += 3) {
        const auto corner = [&](int which) { return mesh.Triangles()[i + which] + count; };
        mesh.AddTriangle(corner(0), corner(1), corner(2));
    }
    // The first vertices become what lies beneath; the copies keep their place and colour.
    for (int i = 0; i < count; ++i) {
        MeshBuilder::Vertex& vertex = mesh.At(i);
        vertex.position += {_offset.x, _offset.y, 0.0f};
        // Plain starts from white, which leaves the red, green and blue of _color as they are. The
        // alphas still multiply: 0.5 and 0.4 give 0.2.
        const Color own = _isPlain ? Color{1.0f, 1.0f, 1.0f, vertex.color.a} : vertex.color;
        vertex.color = {own.r * _color.r, own.g * _color.g, own.b * _color.b, own.a * _color.a};
    }
}

void Shade::ModifyMesh(MeshBuilder& mesh) {
    float lowest = 0.0f, highest = 0.0f;
    for (int i = 0; i < mesh.VertexCount(); ++i) {
        const float y = mesh.At(i).position.y;
        // The first vertex sets both, or a mesh from 20 to 60 would have 0 as its lowest.
        lowest = i == 0 ? y : std::min(lowest, y);
        highest = i == 0 ? y : std::max(highest, y);
    }
    // From 20 to 60, a vertex at 20 takes _foot, one at 60 keeps its colour, and one at 30 has a
    // quarter of its own.
    for (int i = 0; i < mesh.VertexCount(); ++i)
        mesh.At(i).color = Lerp(_foot, mesh.At(i).color, InverseLerp(lowest, highest, mesh.At(i).position.y));
}

void Describe(TypeBuilder<Graphic>& type) {
    type.Base<Component>()
        .Field("color", &Graphic::_color)
        .Field("takesHits", &Graphic::_takesHits)
        .Field("material", &Graphic::_material, MayBeNone());
}
static void Describe(TypeBuilder<HitArea>& type) { type.Base<Graphic>(); }
static void Describe(TypeBuilder<MeshEffect>& type) { type.Base<Component>(); }
void Describe(TypeBuilder<Underlay>& type) {
    type.Base<MeshEffect>()
        .Field("offset", &Underlay::_offset)
        .Field("color", &Underlay::_color)
        .Field("isPlain", &Underlay::_isPlain);
}
void Describe(TypeBuilder<Shade>& type) { type.Base<MeshEffect>().Field("foot", &Shade::_foot); }
static const Described<Shade> shadeDescription;
static const Described<Graphic> graphicDescription;
static const Described<HitArea> hitAreaDescription;
static const Described<MeshEffect> meshEffectDescription;
static const Described<Underlay> underlayDescription;

}  // namespace Engine
