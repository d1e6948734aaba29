/*
 * Collects vertices and the triangles between them, and notes from which corner on another texture
 * is shown.
 */
#include "Engine/Ui/MeshBuilder.h"

#include "Engine/Rendering/Texture.h"

namespace Engine {

void MeshBuilder::AddTriangle(int a, int b, int c) {
    for (const int corner : {a, b, c})
        _corners.push_back(static_cast<std::uint16_t>(corner));
}
void MeshBuilder::AddQuad(Rect box, Rect texture, Color color, float weight) {
    // Taken before the vertices are added, for the triangles count from there.
    const int first = VertexCount();
    Add({{box.min.x, box.min.y, 0.0f}, color, texture.min, weight});
    Add({{box.min.x, box.max.y, 0.0f}, color, {texture.min.x, texture.max.y}, weight});
    Add({{box.max.x, box.max.y, 0.0f}, color, texture.max, weight});
    Add({{box.max.x, box.min.y, 0.0f}, color, {texture.max.x, texture.min.y}, weight});
    AddTriangle(first, first + 1, first + 2);
    AddTriangle(first + 2, first + 3, first);
}
void MeshBuilder::Clear() {
    _vertices.clear();
    _corners.clear();
    // The first run keeps its texture for what is added next.
    if (_runs.size() > 1)
        _runs.resize(1);
}
void MeshBuilder::Show(const Ref<Texture>& texture) {
    // A run without triangles so far just changes its texture, so no empty run stays behind.
    if (!_runs.empty() && _runs.back().first == _corners.size())
        _runs.back().texture = texture;
    else if (_runs.empty() || _runs.back().texture != texture)
        _runs.push_back({texture, _corners.size()});
}

}  // namespace Engine
