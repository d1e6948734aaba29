#include "Engine/Rendering/Detail.h"

#include "Engine/Platform/Device.h"
#include "Engine/Screen.h"

#include <algorithm>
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

/// Corners that are drawn together: each joins the first one of its body that is nearer than `size`.
///
/// Cells of a grid would cut equal things differently, and leave some strokes of a word without the others. Bodies stay
/// apart, or what is painted on a wall in a thin layer would sink into it.
struct Gathering {
    std::vector<Vec3> places;
    std::vector<std::uint32_t> placeOf;  // a corner

    Gathering(const MeshData& mesh, const std::vector<std::uint32_t>& bodies, float size) {
        struct First {
            Vec3 position;
            std::uint32_t bone;
            float followers;
        };
        std::vector<First> firsts;
        std::vector<std::vector<std::uint32_t>> placesOf(mesh.vertices.size());  // a body
        placeOf.reserve(mesh.vertices.size());
        for (const auto& [position, normal, uv, color, bone] : mesh.vertices) {
            auto& known = placesOf[bodies[placeOf.size()]];
            const auto near = std::ranges::find_if(known, [&](std::uint32_t place) {
                return Distance(firsts[place].position, position) < size && firsts[place].bone == bone;
            });
            if (near == known.end()) {
                placeOf.push_back(static_cast<std::uint32_t>(places.size()));
                known.push_back(placeOf.back());
                places.push_back(position);
                firsts.push_back({position, bone, 0.0f});
                continue;
            }
            placeOf.push_back(*near);
            places[*near] += (position - places[*near]) / (++firsts[*near].followers + 1.0f);  // their middle
        }
    }
};

/// How large the surface of each body is, times two, if its corners lay there.
template <class Place>
std::vector<float> Surfaces(const MeshData& mesh, const std::vector<std::uint32_t>& bodies, const Place& place) {
    std::vector<float> surfaces(mesh.vertices.size());
    for (const auto& part : mesh.parts)
        for (std::size_t i = 0; i + 2 < part.size(); i += 3) {
            const Vec3 first = place(part[i]);
            surfaces[bodies[part[i]]] += Length(Cross(place(part[i + 1]) - first, place(part[i + 2]) - first));
        }
    return surfaces;
}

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
    // Of what is narrow, such as writing, only crumbs would be left, which shimmer. So it's drawn in full until it is
    // narrower than half the size, and then not at all.
    const std::array gatherings{Gathering(mesh, bodies, size), Gathering(mesh, bodies, size * 0.5f)};
    const auto whole = Surfaces(mesh, bodies, [&](std::uint16_t corner) { return mesh.vertices[corner].position; });
    std::vector<const Gathering*> chosen(mesh.vertices.size());  // for a body
    for (const Gathering& gathering : gatherings) {
        const auto left =
            Surfaces(mesh, bodies, [&](std::uint16_t corner) { return gathering.places[gathering.placeOf[corner]]; });
        for (std::size_t body = 0; body < chosen.size(); ++body)
            if (!chosen[body] && left[body] > 0.5f * whole[body])
                chosen[body] = &gathering;
    }

    // Corners of one place become one only where they face the same way in the same colour.
    const auto step = [](float part) { return static_cast<std::uint32_t>(NearestInt(part / 0.8f)) & 0xff; };
    Numbering looks(mesh.vertices.size());
    MeshData seen;
    const auto cornerFor = [&](std::uint16_t corner) {
        const auto& vertex = mesh.vertices[corner];
        const Gathering& gathering = *chosen[bodies[corner]];
        const std::uint32_t place = gathering.placeOf[corner];
        const std::uint32_t facing = step(vertex.normal.x) | step(vertex.normal.y) << 8 | step(vertex.normal.z) << 16;
        const std::uint32_t look =
            looks({place, facing, std::bit_cast<std::uint32_t>(vertex.color), &gathering == &gatherings[0]});
        if (look == seen.vertices.size()) {
            seen.vertices.push_back(vertex);
            seen.vertices.back().position = gathering.places[place];
        }
        return static_cast<std::uint16_t>(look);
    };
    for (const auto& part : mesh.parts) {
        auto& corners = seen.parts.emplace_back();
        for (std::size_t i = 0; i + 2 < part.size(); i += 3) {
            const Gathering* const gathering = chosen[bodies[part[i]]];
            if (!gathering)
                continue;
            const std::uint32_t a = gathering->placeOf[part[i]], b = gathering->placeOf[part[i + 1]],
                                c = gathering->placeOf[part[i + 2]];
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
    for (const DetailLevel& level : std::span(mesh.bones.empty() ? ThingLevels : FigureLevels).subspan(1))
        forms.push_back(SeenFromAfar(mesh, bodies, level.size));
    return forms;
}

int DetailAt(float distance, const DetailLevels& levels) {
    constexpr float FullHeight = 960.0f;  // pixels, for which the distances were chosen by eye
    distance *= std::max(1.0f, FullHeight / std::max(Screen::Size().y, 1.0f));
    if (Quality::Level() == 0)
        distance *= 1.5f;
    int level = 0;
    while (level + 1 < std::ssize(levels) && distance >= levels[level + 1].distance)
        ++level;
    return level;
}

}  // namespace Engine
