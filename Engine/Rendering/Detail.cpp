#include "Engine/Rendering/Detail.h"

#include "Engine/Platform/Device.h"
#include "Engine/Screen.h"

#include <bit>
#include <numeric>
#include <span>

namespace Engine {

namespace {
/// Numbers keys from 0 on in the order in which they first come; equal ones get the same number.
class Numbering {
public:
    using Key = std::array<std::uint32_t, 4>;
    explicit Numbering(std::size_t most) : _slots(std::bit_ceil(2 * most + 1), None) { _keys.reserve(most); }

    std::uint32_t operator()(const Key& key) {
        std::uint64_t hash = 0;
        for (const std::uint32_t part : key)
            hash = (hash ^ part) * 0x9e3779b97f4a7c15u, hash ^= hash >> 32;
        const std::size_t mask = _slots.size() - 1;
        for (std::size_t slot = hash & mask;; slot = (slot + 1) & mask) {
            if (_slots[slot] == None) {
                _slots[slot] = Count();
                _keys.push_back(key);
            }
            if (_keys[_slots[slot]] == key)
                return _slots[slot];
        }
    }
    std::uint32_t Count() const { return static_cast<std::uint32_t>(_keys.size()); }

private:
    static constexpr std::uint32_t None = ~0u;
    std::vector<std::uint32_t> _slots;
    std::vector<Key> _keys;
};

}  // namespace

std::vector<std::uint32_t> BodiesOf(const MeshData& mesh) {
    Numbering places(mesh.vertices.size());
    std::vector<std::uint32_t> placeOf, body;  // a place leads to another one of its body, the last to itself
    for (const auto& vertex : mesh.vertices) {
        const Vec3 at = vertex.position;
        placeOf.push_back(places({std::bit_cast<std::uint32_t>(at.x), std::bit_cast<std::uint32_t>(at.y),
                                  std::bit_cast<std::uint32_t>(at.z), 0}));
    }
    body.resize(places.Count());
    std::iota(body.begin(), body.end(), 0u);
    const auto bodyOf = [&](std::uint32_t place) {
        while (body[place] != place)
            place = body[place] = body[body[place]];
        return place;
    };
    for (const auto& part : mesh.parts)
        for (std::size_t i = 0; i + 2 < part.size(); i += 3)
            for (const std::size_t other : {i + 1, i + 2})
                body[bodyOf(placeOf[part[other]])] = bodyOf(placeOf[part[i]]);
    for (std::uint32_t& place : placeOf)
        place = bodyOf(place);
    return placeOf;
}

MeshData SeenFromAfar(const MeshData& mesh, const std::vector<std::uint32_t>& bodies, float size) {
    const auto step = [](float place, float width) { return static_cast<std::uint32_t>(NearestInt(place / width)); };
    struct Cell {
        Vec3 sum;
        float count = 0.0f;
    };
    std::vector<Cell> cells;
    std::vector<std::uint32_t> cellOf;
    cellOf.reserve(mesh.vertices.size());
    Numbering places(mesh.vertices.size());
    for (const auto& [position, normal, uv, color, bone] : mesh.vertices) {
        // Bodies stay apart: what is painted on a wall in a thin layer would else sink into it.
        const std::uint32_t owner = bodies[cellOf.size()] << 8 | bone;
        cellOf.push_back(places({step(position.x, size), step(position.y, size), step(position.z, size), owner}));
        cells.resize(places.Count());
        cells[cellOf.back()].sum += position;
        cells[cellOf.back()].count += 1.0f;
    }

    // Corners of one cell share their place, but become one only where they face the same way in the same
    // colour.
    Numbering looks(mesh.vertices.size());
    MeshData seen;
    const auto cornerFor = [&](std::uint16_t corner) {
        const auto& vertex = mesh.vertices[corner];
        const Cell& cell = cells[cellOf[corner]];
        const std::uint32_t facing = (step(vertex.normal.x, 0.8f) & 0xff) | (step(vertex.normal.y, 0.8f) & 0xff) << 8 |
                                     (step(vertex.normal.z, 0.8f) & 0xff) << 16;
        const std::uint32_t look = looks({cellOf[corner], facing, std::bit_cast<std::uint32_t>(vertex.color), 0});
        if (look == seen.vertices.size()) {
            seen.vertices.push_back(vertex);
            seen.vertices.back().position = cell.sum / cell.count;
        }
        return static_cast<std::uint16_t>(look);
    };
    for (const auto& part : mesh.parts) {
        auto& corners = seen.parts.emplace_back();
        for (std::size_t i = 0; i + 2 < part.size(); i += 3) {
            const std::uint32_t a = cellOf[part[i]], b = cellOf[part[i + 1]], c = cellOf[part[i + 2]];
            if (a != b && b != c && c != a)
                for (std::size_t corner = i; corner < i + 3; ++corner)
                    corners.push_back(cornerFor(part[corner]));
        }
    }
    return seen;
}

std::vector<MeshData> CoarserForms(const MeshData& mesh) {
    const std::vector<std::uint32_t> bodies = BodiesOf(mesh);
    std::vector<MeshData> forms;
    for (const DetailLevel& level : std::span(DetailLevels).subspan(1))
        forms.push_back(SeenFromAfar(mesh, bodies, level.size));
    return forms;
}

int DetailAt(float distance) {
    constexpr float FullHeight = 960.0f;  // pixels, for which the distances were chosen by eye
    distance *= std::max(1.0f, FullHeight / std::max(Screen::Size().y, 1.0f));
    if (Quality::Level() == 0)
        distance *= 2.0f;
    int level = 0;
    while (level + 1 < static_cast<int>(std::size(DetailLevels)) && distance >= DetailLevels[level + 1].distance)
        ++level;
    return level;
}

}  // namespace Engine
