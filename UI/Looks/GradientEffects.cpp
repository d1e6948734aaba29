/*
 * Recolours the vertices of a mesh by where they lie within its bounding box. One effect mixes two
 * colours in at half strength; the other reads a gradient along one axis and joins it to the
 * vertex's colour by the blend mode. Colours are worked out only in ModifyMesh, which is why the
 * setters mark the vertices dirty.
 */
#include "UI/Looks/GradientEffects.h"

#include "Engine/Types.h"
#include "Engine/Ui/MeshBuilder.h"

namespace QARVO::Dunrail {

using Engine::Color;
using Engine::MeshBuilder;
using Engine::Vec3;

// The mesh must have at least one vertex. Starting from that vertex, not from zero, keeps the
// origin out of the box when the mesh lies elsewhere.
static Engine::Bounds BoundsOf(const MeshBuilder& mesh) {
    Engine::Bounds bounds{mesh.At(0).position, mesh.At(0).position};
    for (int i = 1; i < mesh.VertexCount(); ++i)
        bounds = bounds.With(mesh.At(i).position);
    return bounds;
}

void GradientEffect::ModifyMesh(MeshBuilder& mesh) {
    if (_direction == GradientDirection::None || mesh.VertexCount() == 0)
        return;
    const auto [min, max] = BoundsOf(mesh);
    // A mesh without width or height is left as it is, whatever the direction, because both are
    // divisors below.
    if (max.x <= min.x || max.y <= min.y)
        return;
    for (int i = 0; i < mesh.VertexCount(); ++i) {
        MeshBuilder::Vertex& vertex = mesh.At(i);
        const float right = (vertex.position.x - min.x) / (max.x - min.x);
        const float up = (vertex.position.y - min.y) / (max.y - min.y);
        // This value stands for DiagonalBottomTop, which has no branch below: 0 at the bottom
        // left, 1 at the top right and 0.5 at the other two corners.
        float way = (right + up) / 2.0f;
        if (_direction == GradientDirection::Vertical)
            way = (1.0f + up) / 2.0f;
        else if (_direction == GradientDirection::Horizontal)
            way = (right + 1.0f) / 2.0f;
        else if (_direction == GradientDirection::DiagonalTopBottom)
            way = (right + 1.0f - up) / 2.0f;
        const Color gradient = Engine::LerpUnclamped(_startColor, _endColor, way);
        // Alpha is mixed like the other channels: an own alpha of 0 and a gradient alpha of 1 give
        // 0.5 when blending with the graphic's colour.
        vertex.color = Engine::LerpUnclamped(_blendColors ? vertex.color : Color(), gradient, 0.5f);
    }
}

void GradientImageEffect::SetBlendMode(Blend mode) {
    _blendMode = mode;
    MarkVerticesDirty();
}
void GradientImageEffect::SetEffectGradient(Engine::Gradient gradient) {
    _effectGradient = std::move(gradient);
    MarkVerticesDirty();
}
void GradientImageEffect::SetGradientType(Type type) {
    _gradientType = type;
    MarkVerticesDirty();
}
void GradientImageEffect::SetOffset(float offset) {
    _offset = offset;
    MarkVerticesDirty();
}
void GradientImageEffect::ApplyColors(Color begin, Color end) {
    SetEffectGradient({{{begin, 0.0f}, {end, 1.0f}}, {{begin.a, 0.0f}, {begin.a, 1.0f}, {end.a, 0.0f}, {end.a, 1.0f}}});
}

static Color Blended(Color own, Color gradient, GradientImageEffect::Blend mode) {
    // The graphic's own alpha is replaced too, so a faded picture takes on the gradient's opacity.
    if (mode == GradientImageEffect::Blend::Override)
        return gradient;
    if (mode == GradientImageEffect::Blend::Add)
        return own + gradient;
    // Alphas multiply as well: 0.5 and 0.5 give 0.25. On a white, opaque vertex the gradient shows
    // unchanged.
    return {own.r * gradient.r, own.g * gradient.g, own.b * gradient.b, own.a * gradient.a};
}
void GradientImageEffect::ModifyMesh(MeshBuilder& mesh) {
    if (mesh.VertexCount() == 0)
        return;
    const int axis = _gradientType == Type::Horizontal ? 0 : 1;
    const auto [min, max] = BoundsOf(mesh);
    // Only the gradient's own axis needs an extent here, as the other is never divided by.
    if (max[axis] <= min[axis])
        return;
    for (int i = 0; i < mesh.VertexCount(); ++i) {
        MeshBuilder::Vertex& vertex = mesh.At(i);
        // The offset moves the gradient along the graphic. At 0.25 the vertex in the middle reads
        // the gradient at 0.25, and the two ends read it at -0.25 and 0.75, so positions outside 0
        // to 1 do occur.
        const float way = (vertex.position[axis] - min[axis]) / (max[axis] - min[axis]) - _offset;
        vertex.color = Blended(vertex.color, _effectGradient.Evaluate(way), _blendMode);
    }
}

void Describe(Engine::TypeBuilder<GradientEffect>& type) {
    type.Base<Engine::MeshEffect>()
        .Field<&GradientEffect::_startColor>()
        .Field<&GradientEffect::_endColor>()
        .Field<&GradientEffect::_direction>()
        .Field<&GradientEffect::_blendColors>();
}
void Describe(Engine::TypeBuilder<GradientImageEffect>& type) {
    type.Base<Engine::MeshEffect>()
        .Field<&GradientImageEffect::_gradientType>()
        .Field<&GradientImageEffect::_blendMode>()
        .Field<&GradientImageEffect::_offset>()
        .Field<&GradientImageEffect::_effectGradient>();
}
static const Engine::Described<GradientEffect> gradientEffect;
static const Engine::Described<GradientImageEffect> gradientImageEffect;

}  // namespace QARVO::Dunrail
