#pragma once

#include "Engine/Rendering/MeshData.h"

#include <array>

namespace Engine {

/// For each corner, which of the mesh's closed bodies it belongs to.
std::vector<std::uint32_t> BodiesOf(const MeshData& mesh);

/// The mesh as it is seen from afar: corners of a body that lie within `size` of each other are drawn
/// together, and triangles that have no width any more are left out. Each surface stays closed.
MeshData SeenFromAfar(const MeshData& mesh, const std::vector<std::uint32_t>& bodies, float size);

/// Levels of detail, and from which distance to the camera each is enough. The first one is the mesh itself.
struct DetailLevel {
    float distance;
    float size;
};
using DetailLevels = std::array<DetailLevel, 5>;
inline constexpr DetailLevels ThingLevels{
    {{0.0f, 0.0f}, {110.0f, 0.33f}, {260.0f, 0.7f}, {430.0f, 1.5f}, {540.0f, 3.0f}}};
/// Figures are finer, and run close by: there, too, nobody sees what is smaller than two pixels.
inline constexpr DetailLevels FigureLevels{
    {{0.0f, 0.0f}, {36.0f, 0.12f}, {260.0f, 0.7f}, {430.0f, 1.5f}, {540.0f, 3.0f}}};
inline constexpr int ShadowDetail = 2;  // for a shadow, an outline is enough; what is farther away casts none
int DetailAt(float distance, const DetailLevels& levels);  // less in a small picture, and at the lowest quality

/// What `MeshData::coarser` holds.
std::vector<MeshData> CoarserForms(const MeshData& mesh);

}  // namespace Engine
