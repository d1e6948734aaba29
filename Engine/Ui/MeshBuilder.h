#pragma once

#include "Engine/Math.h"
#include "Engine/Ref.h"

#include <cstdint>
#include <span>
#include <vector>

namespace Engine {

class Texture;

/// The triangles of one graphic, in the space of its object, while it draws itself and while effects change that.
class MeshBuilder {
public:
    struct Vertex {
        Vec3 position;
        Color color;
        Vec2 uv;
        float weight = 0.0f;  // of letters and shapes: how much bolder they are; below 0 only a line at their edge
    };

    int VertexCount() const { return static_cast<int>(_vertices.size()); }
    const Vertex& At(int vertex) const { return _vertices[vertex]; }
    Vertex& At(int vertex) { return _vertices[vertex]; }
    std::span<const std::uint16_t> Triangles() const { return _corners; }  // three vertices each

    void Add(const Vertex& vertex) { _vertices.push_back(vertex); }
    void AddTriangle(int a, int b, int c);
    /// Its corners are (min, min), (min, max), (max, max), (max, min).
    void AddQuad(Rect box, Rect texture, Color color, float weight = 0.0f);
    void Clear();

    /// What is added from now on shows that texture.
    void Show(const Ref<Texture>& texture);

    void ShowFirst(const Ref<Texture>& texture) { _runs[0].texture = texture; }  // what came first does

    struct Run {
        Ref<Texture> texture;
        std::size_t first;  // of the corners
    };
    std::span<const Run> Runs() const { return _runs; }

private:
    std::vector<Vertex> _vertices;
    std::vector<std::uint16_t> _corners;
    std::vector<Run> _runs;
};

}  // namespace Engine
