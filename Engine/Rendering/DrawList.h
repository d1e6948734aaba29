#pragma once

#include "Engine/Rendering/Graphics.h"

#include <cstdint>

namespace Engine {

/// Collects what a camera sees, and puts what is alike into one batch. It keeps its memory between frames.
class DrawList {
public:
    void Begin(Vec3 cameraPosition, Vec3 cameraForward);

    /// Room for the pose of a mesh with bones, until the end of the frame.
    std::span<Mat4> Bones(std::size_t count);
    void Add(const Mesh& mesh, int part, const Material& material, const Mat4& place, Color tint = {},
             std::span<const Mat4> bones = {});

    void Finish(Picture& picture);  // fills in batches, instances and bones

private:
    struct Item {
        const Mesh* mesh;
        const Shader* shader;
        std::uint32_t instance;
        std::uint32_t bones;
        std::uint16_t part;
        std::uint16_t boneCount;
        float distance;
    };
    void Pack(std::vector<Item>& items, bool isTransparent, std::vector<Batch>& batches);

    Vec3 _from, _forward;
    std::vector<Item> _opaque, _transparent;
    std::vector<Instance> _added, _sorted;
    std::vector<Mat4> _bones;
    std::size_t _boneCount = 0;
    std::vector<Batch> _opaqueBatches, _transparentBatches;
};

}  // namespace Engine
