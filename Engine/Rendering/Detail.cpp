#include "Engine/Rendering/Detail.h"

#include <map>
#include <tuple>

namespace Engine {

MeshData SeenFromAfar(const MeshData& mesh, float size) {
    struct Cell {
        Vec3 sum;
        float count = 0.0f;
    };
    using Place = std::tuple<int, int, int, std::uint32_t>;
    const auto stepsOf = [](Vec3 v, float step) {
        return std::array<int, 3>{NearestInt(v.x / step), NearestInt(v.y / step), NearestInt(v.z / step)};
    };
    std::map<Place, Cell> cells;
    std::vector<const Cell*> cellOf;
    for (const auto& vertex : mesh.vertices) {
        const auto [x, y, z] = stepsOf(vertex.position, size);
        Cell& cell = cells[{x, y, z, vertex.bone}];
        cell.sum += vertex.position;
        cell.count += 1.0f;
        cellOf.push_back(&cell);
    }

    // Corners of one cell share their place, but become one only where they face the same way in the same
    // colour.
    using Look = std::tuple<const Cell*, std::array<int, 3>, std::array<std::uint8_t, 4>>;
    std::map<Look, std::uint16_t> known;
    MeshData seen;
    const auto cornerFor = [&](std::uint16_t corner) {
        const auto& vertex = mesh.vertices[corner];
        const Cell* cell = cellOf[corner];
        const auto [entry, isNew] = known.try_emplace({cell, stepsOf(vertex.normal, 0.8f), vertex.color},
                                                      static_cast<std::uint16_t>(seen.vertices.size()));
        if (isNew) {
            seen.vertices.push_back(vertex);
            seen.vertices.back().position = cell->sum / cell->count;
        }
        return entry->second;
    };
    for (const auto& part : mesh.parts) {
        auto& corners = seen.parts.emplace_back();
        for (std::size_t i = 0; i + 2 < part.size(); i += 3) {
            const Cell *a = cellOf[part[i]], *b = cellOf[part[i + 1]], *c = cellOf[part[i + 2]];
            if (a != b && b != c && c != a)
                for (std::size_t corner = i; corner < i + 3; ++corner)
                    corners.push_back(cornerFor(part[corner]));
        }
    }
    return seen;
}

int DetailAt(float distance) {
    int level = 0;
    while (level + 1 < static_cast<int>(std::size(DetailLevels)) &&
           distance >= DetailLevels[level + 1].distance)
        ++level;
    return level;
}

}  // namespace Engine
