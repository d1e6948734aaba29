#pragma once

#include "Engine/Ref.h"
#include "Engine/Rendering/Graphics.h"

#include <cstdint>

namespace Engine {

class Transform;

/// Collects what a camera sees, and puts what is alike into one batch. It keeps its memory between frames.
class DrawList {
public:
    void Begin(const Transform& camera, bool hasDistantLooks = true);

    bool IsFor(const Transform& camera) const { return _camera == &camera; }
    Vec3 CameraPosition() const { return _from; }
    Vec3 CameraRight() const { return _right; }
    Vec3 CameraUp() const { return _up; }
    Vec3 CameraForward() const { return _forward; }

    /// Room for the pose of a mesh with bones, until the end of the frame.
    std::span<Mat4> Bones(std::size_t count);
    void Add(const Mesh& mesh, int part, const Material& material, const Mat4& place, Color tint = {},
             std::span<const Mat4> bones = {});
    /// A flat rectangle with the whole sides `right` and `up`.
    void AddQuad(const Material& material, Vec3 center, Vec3 right, Vec3 up, Color color);

    void Finish(Picture& picture);  // fills in batches, instances and bones

private:
    struct Item {
        const Mesh* mesh;
        const Shader* shader;
        const Material* textured;
        std::uint32_t instance;
        std::uint32_t bones;
        std::uint16_t part;
        std::uint16_t detail;
        std::uint16_t boneCount;
        float distance;
    };
    void Pack(std::vector<Item>& items, bool isTransparent, std::vector<Batch>& batches);

    bool _hasDistantLooks = true;  // things far away are drawn with fewer corners
    const Transform* _camera = nullptr;
    Vec3 _from, _right, _up, _forward;
    Ref<Mesh> _quad;  // one unit wide and high
    std::vector<Item> _opaque, _transparent;
    std::vector<Instance> _added, _sorted;
    std::vector<Mat4> _bones;
    std::size_t _boneCount = 0;
    std::vector<Batch> _opaqueBatches, _transparentBatches;
};

}  // namespace Engine
