/*
 * Checks how meshes are simplified for a given size of detail, judging by the indices, vertices
 * and bounds that remain. From splits a mesh into bodies and simplifies it with them. The meshes
 * are small enough to count by hand: two triangles, or six indices, for each rectangle.
 */
#include "Engine/Rendering/Detail.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

/// A wall with a narrow strip along its upper edge.
MeshData WallWithStrip() {
    MeshData mesh;
    for (const float y : {0.0f, 10.0f, 10.1f})
        for (const float x : {0.0f, 10.0f})
            mesh.vertices.push_back({{x, y, 0.0f}, -Forward, {}});
    // The strip shares vertices 2 and 3 with the wall, so the two form one connected surface.
    mesh.parts = {{0, 2, 3, 0, 3, 1, 2, 4, 5, 2, 5, 3}};
    return mesh;
}

MeshData From(const MeshData& mesh, float size) { return SeenFromAfar(mesh, BodiesOf(mesh), size); }

TEST(Detail, LeavesOutWhatNobodySeesAndKeepsTheSurfaceClosed) {
    const MeshData seen = From(WallWithStrip(), 0.5f);
    EXPECT_EQ(seen.parts[0].size(), 6u);
    EXPECT_EQ(seen.vertices.size(), 4u);
    // The strip's edges at 10 and 10.1 merge in the middle, so the wall grows to 10.05 and no gap
    // opens.
    EXPECT_NEAR(seen.ComputeBounds().max.y, 10.05f, 1e-4f);

    EXPECT_EQ(From(WallWithStrip(), 0.05f).parts[0].size(), 12u);
}

TEST(Detail, KeepsAThinLayerInFrontOfItsWall) {
    MeshData mesh;
    for (const float z : {0.0f, -0.1f})
        for (const Vec2 corner : {Vec2{0, 0}, Vec2{0, 9}, Vec2{9, 9}, Vec2{9, 0}})
            mesh.vertices.push_back({{corner.x, corner.y, z}, -Forward, {}});
    mesh.parts = {{0, 1, 2, 0, 2, 3, 4, 5, 6, 4, 6, 7}};
    const Bounds seen = From(mesh, 0.8f).ComputeBounds();
    // The layers are closer than the size of 0.8 but share no vertices; merged, they would lose
    // the 0.1 between them.
    EXPECT_NEAR(seen.max.z - seen.min.z, 0.1f, 1e-4f);
}

TEST(Detail, KeepsAllStrokesOfAWordOrNone) {
    MeshData word;
    for (int stroke = 0; stroke < 10; ++stroke) {
        const float left = 1.37f * static_cast<float>(stroke);
        // Taken before the four corners are added, so the stroke's indices start at its own first
        // vertex.
        const auto first = static_cast<std::uint16_t>(word.vertices.size());
        for (const Vec2 corner : {Vec2{0, 0}, Vec2{0, 3}, Vec2{0.6f, 3}, Vec2{0.6f, 0}})
            word.vertices.push_back({{left + corner.x, corner.y, 0.0f}, -Forward, {}});
        word.parts.resize(1);
        for (const int corner : {0, 1, 2, 0, 2, 3})
            word.parts[0].push_back(static_cast<std::uint16_t>(first + corner));
    }
    EXPECT_EQ(From(word, 0.5f).parts[0].size(), 60u);
    EXPECT_EQ(From(word, 1.1f).parts[0].size(), 60u);  // a stroke is wider than half of that
    // Half of 1.3 is 0.65, more than the stroke's width of 0.6, so all ten go together. At 1.1 the
    // half is 0.55 and all stay.
    EXPECT_EQ(From(word, 1.3f).parts[0].size(), 0u);
}

}  // namespace
}  // namespace Engine
