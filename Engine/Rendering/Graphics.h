#pragma once

#include "Engine/Math.h"

#include <array>
#include <cstdint>
#include <span>
#include <vector>

namespace Engine {

class Material;
class Mesh;
class Shader;
class Texture;

/// One showing of a mesh, as shaders read it.
struct Instance {
    std::array<std::array<float, 4>, 3> place;  // rows of the matrix from the mesh to the world
    Color color;
    std::array<float, 4> values;  // what the shader asks of the material
};

/// Instances of one part of a mesh that are drawn at once.
struct Batch {
    const Mesh* mesh = nullptr;
    int part = 0;
    int detail = 0;  // see DetailLevels
    const Shader* shader = nullptr;
    const Material* textured = nullptr;  // whose texture the shader shows; none when it shows none
    bool isTransparent = false;
    std::uint32_t firstInstance = 0;
    std::uint32_t instanceCount = 0;
    std::uint32_t firstBone = 0;
    std::uint32_t boneCount = 0;  // 0 for a rigid mesh
};

/// What one camera sees, ready to draw: first what hides others, then the sky, then what lets light through.
struct Picture {
    Mat4 worldToClip;
    Vec3 cameraPosition;
    std::array<Vec3, 3> skyCorners;  // directions at (-1, -1), (3, -1) and (-1, 3) in clip space
    Vec3 sunDirection;               // in which the light travels
    Color sun, above, below;
    Color fog;              // also the ground on which all is drawn
    float fogStart = 0.0f;  // along the camera's z
    float fogEnd = 0.0f;
    Vec3 cameraForward;
    float time = 0.0f;
    Vec2 bend;                        // of the world, where shaders want it
    bool isFirst = true;              // others draw over it
    const Texture* target = nullptr;  // none: the screen

    const Material* sky = nullptr;
    const Shader* shadows = nullptr;
    std::span<const Batch> opaque;
    std::span<const Batch> transparent;
    std::span<const Instance> instances;
    std::span<const Mat4> bones;
};

/// A picture in memory.
struct Pixels {
    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> pixels;  // red, green, blue; the uppermost row first
};

/// The machine that draws. All else of the engine sees only this.
class Graphics {
public:
    virtual ~Graphics() = default;
    // Ahead of the first frame that shows them, which would take longer else.
    virtual void Prepare(const Shader& shader) = 0;
    virtual void Prepare(const Mesh& /*mesh*/) {}
    virtual void Prepare(const Picture& /*picture*/) {}  // a part of it with each call
    virtual void Draw(const Picture& picture) = 0;
    virtual Pixels Read() = 0;  // what was drawn since the last frame was shown
    virtual Pixels Read(const Texture& /*target*/) { return {}; }
};

}  // namespace Engine
