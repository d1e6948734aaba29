#pragma once

#include "Foundation/Math/Vector3i.h"

/// The grid in which the track is built. A lane is one cell wide; lanes -1, 0 and 1 have their centres at
/// x = -20, 0 and 20.
namespace QARVO::Dunrail::WorldConstants {

constexpr float CellWidth = 20.0f, CellHeight = 14.0f, CellDepth = 11.25f;
constexpr float HalfCellDepth = CellDepth / 2.0f;
constexpr float TotalWidth = 3.0f * CellWidth;
constexpr int ChunkBorderCellDepth = 4;  // cells that one boundary slot covers along the track
constexpr Engine::Vec3 CellSize{CellWidth, CellHeight, CellDepth};

inline int GetLanePosition(float worldX) { return Engine::NearestInt(worldX / CellWidth); }

constexpr Engine::Vec3 WorldFromCellPosition(Engine::Vec3 cell) { return Scaled(cell, CellSize); }
constexpr Engine::Vec3 WorldFromCellPositionCentered(Vector3i cell) {  // on the middle of the track
    return WorldFromCellPosition(Vector3i{0, cell.y, cell.z});
}
constexpr Engine::Vec3 CellFromWorldPosition(Engine::Vec3 p) {
    return {p.x / CellWidth, p.y / CellHeight, p.z / CellDepth};
}
inline Vector3i CellFromWorldPositionRounded(Engine::Vec3 p) { return Vector3i::FromVector(CellFromWorldPosition(p)); }

/// Of a block of so many cells that stands at its first lane's middle.
constexpr Engine::Bounds GetBlockLocalBounds(Vector3i cellDimensions) {
    const Engine::Vec3 size = WorldFromCellPosition(cellDimensions);
    return Engine::Bounds::Around(size * 0.5f - Engine::Vec3{CellWidth / 2.0f}, size);
}
constexpr Engine::Bounds GetBlockWorldBounds(Engine::Vec3 position, Vector3i cellDimensions) {
    const Engine::Bounds local = GetBlockLocalBounds(cellDimensions);
    return {local.min + position, local.max + position};
}

}  // namespace QARVO::Dunrail::WorldConstants
