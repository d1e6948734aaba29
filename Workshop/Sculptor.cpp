/*
 * Builds models out of coloured triangles and turns them into an indexed mesh. Boxes, cylinders,
 * spheres and the contents of other sculptors all pass through AddTriangle, which applies the pose
 * and stamps the current part, bone and blend shape on each triangle, so these must be set before
 * a shape is added. The methods that cut, colour, move or remove work on the triangles present
 * when they are called, so their order matters. Mesh comes last and merges equal corners into
 * shared vertices.
 */
#include "Workshop/Sculptor.h"

#include "Workshop/Recipe.h"

#include <map>
#include <tuple>

namespace Workshop {

using Engine::Color;
using Engine::Vec3;

namespace {

// No component of b may be zero, so a pose needs a scale other than zero on each axis.
Vec3 Divided(Vec3 a, Vec3 b) { return {a.x / b.x, a.y / b.y, a.z / b.z}; }

// A blend of two unit normals is shorter than 1, hence the normalizing.
Sculptor::Corner Between(const Sculptor::Corner& a, const Sculptor::Corner& b, float t) {
    return {LerpUnclamped(a.position, b.position, t), Normalized(LerpUnclamped(a.normal, b.normal, t)),
            LerpUnclamped(a.color, b.color, t), a.uv + (b.uv - a.uv) * t};
}

}  // namespace

// Corners may come in either winding: the triangle is turned to face the way its normals point.
// Shapes therefore need correct normals but no care for the order, even under a mirroring pose.
void Sculptor::AddTriangle(const Corner& a, const Corner& b, const Corner& c, const Pose& pose) {
    Triangle triangle{{a, b, c}, part, bone, blendShape};
    Vec3 outwards;
    for (Corner& corner : triangle.corners) {
        corner.position = pose.position + pose.rotation * Scaled(corner.position, pose.scale);
        // Normals are divided by the scale where positions are multiplied, or they would tilt off
        // the surface: stretched to double width along x, a slope with the normal (1, 1, 0) needs
        // one along (0.5, 1, 0).
        corner.normal = Normalized(pose.rotation * Divided(corner.normal, pose.scale));
        outwards += corner.normal;
    }
    auto& [first, second, third] = triangle.corners;
    const Vec3 front = Cross(second.position - first.position, third.position - first.position);
    // Callers rely on this, as the quads at the poles of a sphere have two corners in one place,
    // and one of their two triangles vanishes here.
    if (Length(front) < 1e-7f)
        return;  // of no area
    if (Dot(front, outwards) < 0.0f)
        std::swap(second, third);
    _triangles.push_back(triangle);
}

// The corners must go around the quad, as it is split along the diagonal from a to c.
void Sculptor::AddQuad(const Corner& a, const Corner& b, const Corner& c, const Corner& d, const Pose& pose) {
    AddTriangle(a, b, c, pose);
    AddTriangle(a, c, d, pose);
}

// Builds six faces, then, if there is a bevel, twelve strips along the edges and eight triangles
// at the corners to close the gaps between them.
void Sculptor::AddBox(Vec3 size, const Pose& pose, Color color) {
    const Vec3 half = size * 0.5f;
    // At most 0.45 of the thinnest side, so opposite bevels never meet: with a bevel of 0.15, a
    // box 0.2 thick gets 0.09 and keeps a flat strip of 0.02.
    const float edge = std::min(bevel, 0.45f * std::min({size.x, size.y, size.z}));

    // Each corner of the box has three vertices, one on each of its faces, drawn in by the bevel.
    const auto corner = [&](int x, int y, int z, int face) {
        const Vec3 signs{x ? 1.0f : -1.0f, y ? 1.0f : -1.0f, z ? 1.0f : -1.0f};
        Corner made{Scaled(half, signs), {}, color};
        for (int axis = 0; axis < 3; ++axis)
            if (axis != face)
                made.position[axis] -= edge * signs[axis];
        made.normal[face] = signs[face];
        return made;
    };
    // Maps a position on a face to box corners: the face's own axis takes the side, the next two
    // axes take u and v.
    const auto place = [&](int face, int side, int u, int v) {
        int at[3];
        at[face] = side;
        at[(face + 1) % 3] = u;
        at[(face + 2) % 3] = v;
        return corner(at[0], at[1], at[2], face);
    };
    for (int face = 0; face < 3; ++face)
        for (int side = 0; side < 2; ++side)
            AddQuad(place(face, side, 0, 0), place(face, side, 1, 0), place(face, side, 1, 1), place(face, side, 0, 1),
                    pose);
    // Without a bevel the faces already meet, and the strips would have no area.
    if (edge <= 0.0f)
        return;

    // Each edge runs along one axis, and the two bits of `sides` choose its side on the other two
    // axes.
    for (int along = 0; along < 3; ++along) {
        const int one = (along + 1) % 3, other = (along + 2) % 3;
        for (int sides = 0; sides < 4; ++sides) {
            int at[3];
            at[one] = sides & 1;
            at[other] = sides >> 1;
            const auto end = [&](int where, int face) {
                at[along] = where;
                return corner(at[0], at[1], at[2], face);
            };
            // The strip joins the vertices of two neighbouring faces and keeps the normal of each,
            // so the shading runs smoothly around the edge.
            AddQuad(end(0, one), end(1, one), end(1, other), end(0, other), pose);
        }
    }
    // The three bits of `at` choose the corner of the box; its three vertices, one for each face,
    // form the triangle.
    for (int at = 0; at < 8; ++at) {
        const int x = at & 1, y = at >> 1 & 1, z = at >> 2;
        AddTriangle(corner(x, y, z, 0), corner(x, y, z, 1), corner(x, y, z, 2), pose);
    }
}

// The cylinder is centred on the pose and runs along `axis`. With 0 sides the number follows from
// the radius before the pose scales it: 8 for 0.5, 14 for 2, 20 for 10.
void Sculptor::AddCylinder(int axis, float radius, float height, const Pose& pose, Color color, int sides) {
    if (sides == 0)
        sides = radius < 0.8f ? 8 : radius < 4.0f ? 14 : radius < 30.0f ? 20 : 44;
    const auto turned = [axis](float along, float u, float v) {
        Vec3 made;
        made[axis] = along;
        made[(axis + 1) % 3] = u;
        made[(axis + 2) % 3] = v;
        return made;
    };
    for (int side = 0; side < sides; ++side) {
        Vec3 out[2];
        for (int end = 0; end < 2; ++end) {
            const float angle = 2.0f * Engine::Pi * static_cast<float>(side + end) / static_cast<float>(sides);
            out[end] = turned(0.0f, std::cos(angle), std::sin(angle));
        }
        // `first` is the rim point at angle 0, from which both end fans start.
        const Vec3 top = turned(height * 0.5f, 0.0f, 0.0f), up = Normalized(top), first = turned(0.0f, 1.0f, 0.0f);
        AddQuad({out[0] * radius - top, out[0], color}, {out[1] * radius - top, out[1], color},
                {out[1] * radius + top, out[1], color}, {out[0] * radius + top, out[0], color}, pose);
        // The first and last side touch that corner, so their triangles would have no area; 8
        // sides need 6 triangles for each end.
        if (side == 0 || side + 1 == sides)
            continue;  // the ends are fans around the first corner
        for (const float end : {1.0f, -1.0f})
            AddTriangle({first * radius + top * end, up * end, color}, {out[0] * radius + top * end, up * end, color},
                        {out[1] * radius + top * end, up * end, color}, pose);
    }
}

// With 0 rings the number follows from the unscaled radius: 0.5 gets 5 rings of 10 sides, 1 gets 8
// of 16, and 3 gets 6 of 10.
void Sculptor::AddSphere(float radius, const Pose& pose, Color color, int rings) {
    // Heads are seen from near, the crowns of trees never.
    if (rings == 0)
        rings = radius < 0.7f ? 5 : radius < 2.0f ? 8 : 6;
    const int sides = radius < 2.0f ? rings * 2 : 10;
    const auto point = [&](int ring, int side) {
        const float down = Engine::Pi * static_cast<float>(ring) / static_cast<float>(rings);
        const float around = 2.0f * Engine::Pi * static_cast<float>(side) / static_cast<float>(sides);
        const Vec3 normal{std::sin(down) * std::cos(around), std::cos(down), std::sin(down) * std::sin(around)};
        return Corner{normal * radius, normal, color};
    };
    for (int ring = 0; ring < rings; ++ring)
        for (int side = 0; side < sides; ++side)
            AddQuad(point(ring, side), point(ring, side + 1), point(ring + 1, side + 1), point(ring + 1, side), pose);
}

// Adds a posed copy of another sculptor, which must not be this one, as the list grows during the
// loop. Parts are counted from the current one: with part 2 set here, the other's part 1 becomes
// 3. Bones are not taken over; the copies get the bone set here.
void Sculptor::Add(const Sculptor& other, const Pose& pose) {
    const int ownPart = part;
    const BlendShape ownBlendShape = blendShape;
    for (const Triangle& triangle : other._triangles) {
        part = ownPart + triangle.part;
        // A move is a displacement, so it is rotated and scaled but not shifted by the position of
        // the pose. Triangles without a shape of their own take the one set here.
        if (!triangle.blendShape.name.empty())
            blendShape = {triangle.blendShape.name, pose.rotation * Scaled(triangle.blendShape.move, pose.scale)};
        else
            blendShape = ownBlendShape;
        AddTriangle(triangle.corners[0], triangle.corners[1], triangle.corners[2], pose);
    }
    part = ownPart;
    blendShape = ownBlendShape;
}

// Replaces colours even where Darken has dimmed them, and keeps the dimming. Green gives the
// light, and red and blue must agree with it: for (0.8, 0.4, 0.2), a corner of (0.6, 0.3, 0.15)
// matches with light 0.75, and the new colour is dimmed by 0.75 too. Corners darker than half are
// not recognized.
void Sculptor::Paint(const std::vector<std::pair<Engine::Color, Engine::Color>>& colors) {
    for (Triangle& triangle : _triangles)
        for (Corner& corner : triangle.corners)
            for (const auto& [from, to] : colors) {
                const float light = corner.color.g / from.g;  // it may lie in the dark near the ground
                if (light < 0.5f || light > 1.001f || std::abs(corner.color.r - from.r * light) > 0.004f ||
                    std::abs(corner.color.b - from.b * light) > 0.004f)
                    continue;
                corner.color = {to.r * light, to.g * light, to.b * light, to.a};
                // The first match ends the search, so a corner is never repainted by a later pair,
                // and two colours can be swapped in one call.
                break;
            }
}

// Removes triangles that face +z, or that face down below a height of 1.5. All three normals must
// agree, so strips that curve around an edge stay.
void Sculptor::LeaveOutBacks() {
    std::erase_if(_triangles, [](const Triangle& triangle) {
        const auto all = [&](auto is) { return std::all_of(triangle.corners, triangle.corners + 3, is); };
        return all([](const Corner& corner) { return corner.normal.z > 0.85f; }) ||
               all([](const Corner& corner) { return corner.normal.y < -0.85f && corner.position.y < 1.5f; });
    });
}

// Blend shapes hold displacements, so they need no change here.
void Sculptor::Move(Vec3 offset) {
    for (Triangle& triangle : _triangles)
        for (Corner& corner : triangle.corners)
            corner.position += offset;
}

// Keeps what faces -z to within 60 degrees, judged by the first corner alone.
void Sculptor::KeepFront() {
    std::erase_if(_triangles, [](const Triangle& triangle) { return triangle.corners[0].normal.z > -0.5f; });
}

// Lays one picture flat over the triangles from index `first` on, seen along z. Across their
// common box, u falls from 1 at the least x to 0 at the greatest, and v rises from 0 at the bottom
// to 1 at the top.
void Sculptor::Print(std::size_t first) {
    // Starts inside out, so that the first corner sets both ends.
    Engine::Bounds box{Engine::One * 1e9f, Engine::One * -1e9f};
    for (std::size_t i = first; i < _triangles.size(); ++i)
        for (const Corner& corner : _triangles[i].corners)
            box = box.With(corner.position);
    const Vec3 size = box.Size();
    for (std::size_t i = first; i < _triangles.size(); ++i)
        for (Corner& corner : _triangles[i].corners)
            corner.uv = {(box.max.x - corner.position.x) / size.x, (corner.position.y - box.min.y) / size.y};
}

// Cuts across z at multiples of `step`, so that long faces get enough vertices to follow a curve.
// The step must be above zero, or the loop would not end.
void Sculptor::CutForBend(float step) {
    // Triangles shorter than this along z stay whole, which saves cuts that would gain little.
    const float shortest = 1.1f * step;
    float from = 0.0f, to = 0.0f;
    for (const Triangle& triangle : _triangles)
        for (const Corner& corner : triangle.corners) {
            from = std::min(from, corner.position.z);
            to = std::max(to, corner.position.z);
        }
    // With a step of 1, a model from -2.5 to 2.5 is cut at -2, -1, 0, 1 and 2.
    for (float z = std::ceil(from / step) * step; z < to; z += step)
        CutAt(2, z, shortest);
}

// Splits each triangle that crosses the plane into three: the tip on one side, and a four-sided
// rest, halved, on the other. Those that lie on one side or are shorter than `shortest` along the
// axis are kept as they are.
void Sculptor::CutAt(int axis, float place, float shortest) {
    std::vector<Triangle> cut;
    for (const Triangle& triangle : _triangles) {
        const auto& corners = triangle.corners;
        int lonely = -1, above = 0;  // the corner that stands alone on its side
        // A corner up to 1e-4 above the plane still counts as below, which absorbs rounding.
        for (const Corner& corner : corners)
            above += corner.position[axis] > place + 1e-4f;
        // With one corner above, that one is alone; with two above, it is the one below.
        for (int i = 0; i < 3; ++i)
            if ((corners[i].position[axis] > place + 1e-4f) == (above == 1))
                lonely = i;
        const auto [low, high] =
            std::minmax({corners[0].position[axis], corners[1].position[axis], corners[2].position[axis]});
        if (above == 0 || above == 3 || high - low < shortest) {
            cut.push_back(triangle);
            continue;
        }
        const Corner &tip = corners[lonely], &next = corners[(lonely + 1) % 3], &last = corners[(lonely + 2) % 3];
        const auto crossing = [&](const Corner& end) {
            Corner cut = Between(tip, end, (place - tip.position[axis]) / (end.position[axis] - tip.position[axis]));
            cut.position[axis] = place;  // exactly, or the faces on both sides of an edge would part there
            return cut;
        };
        const Corner one = crossing(next), other = crossing(last);
        const auto keep = [&](const Corner& a, const Corner& b, const Corner& c) {
            cut.push_back({{a, b, c}, triangle.part, triangle.bone, triangle.blendShape});
        };
        // These pieces bypass AddTriangle, so they must keep the winding of the original to face
        // the same way.
        keep(tip, one, other);
        keep(one, next, last);
        keep(one, last, other);
    }
    _triangles = std::move(cut);
}

// Colours every second field along the axis, for a shape of this length centred on 0. Length 10
// with 5 fields is cut at -3, -1, 1 and 3, and the second and fourth field get the other colour.
void Sculptor::Stripe(int axis, float length, int fields, Color other) {
    const auto count = static_cast<float>(fields);
    for (int i = 1; i < fields; ++i)
        CutAt(axis, length * (static_cast<float>(i) / count - 0.5f), 0.0f);
    for (Triangle& triangle : _triangles) {
        const auto& [a, b, c] = triangle.corners;
        // After the cuts each triangle lies within one field, so its middle tells which.
        const float middle = (a.position[axis] + b.position[axis] + c.position[axis]) / 3.0f;
        const int field = static_cast<int>((middle / length + 0.5f) * count);
        if (std::min(field, fields - 1) % 2 == 1)  // the far end belongs to the last one
            for (Corner& corner : triangle.corners)
                corner.color = other;
    }
}

// Dims the colours towards the ground by the square of the depth below `height`: full light at
// `height`, a quarter of the strength lost halfway, all of it at 0 and below.
void Sculptor::Darken(float height, float strength) {
    // Colours run evenly between vertices, so the curve needs corners partway up, and the second
    // cut keeps the shade from spreading above `height`.
    CutAt(1, height * 0.3f, 0.0f);
    CutAt(1, height, 0.0f);
    for (Triangle& triangle : _triangles)
        for (Corner& corner : triangle.corners) {
            if (corner.normal.y > 0.7f)
                continue;  // what looks up sees the sky
            const float low = 1.0f - Engine::Clamp01(corner.position.y / height);
            const float light = 1.0f - strength * low * low;
            corner.color = {corner.color.r * light, corner.color.g * light, corner.color.b * light, corner.color.a};
        }
}

Engine::MeshData Sculptor::Mesh() const {
    Engine::MeshData mesh;
    const auto byte = [](float value) {
        return static_cast<std::uint8_t>(Engine::NearestInt(Engine::Clamp01(value) * 255.0f));
    };
    // Corners merge when they agree on a grid of 1/2000. Normal, uv, colour, bone and blend shape
    // belong to the key, so hard edges and borders between colours keep separate vertices.
    const auto rounded = [](float value) { return Engine::NearestInt(value * 2000.0f); };
    std::map<std::tuple<int, int, int, int, int, int, int, int, std::array<std::uint8_t, 4>, int, std::string>,
             std::uint16_t>
        known;
    // Must run right after its vertex is added, as it sets the last move. The resize fills in zero
    // moves for the vertices before it that the shape leaves alone.
    const auto moveWith = [&mesh](const BlendShape& moved) {
        auto& shapes = mesh.blendShapes;
        auto shape =
            std::find_if(shapes.begin(), shapes.end(), [&](const auto& each) { return each.name == moved.name; });
        if (shape == shapes.end())
            shape = shapes.insert(shape, {moved.name, {}});
        shape->moves.resize(mesh.vertices.size());
        shape->moves.back() = moved.move;
    };
    for (const Triangle& triangle : _triangles) {
        // Parts are indexed by number, so a number that is skipped leaves an empty part.
        if (std::ssize(mesh.parts) <= triangle.part)
            mesh.parts.resize(static_cast<std::size_t>(triangle.part) + 1);
        for (const Corner& corner : triangle.corners) {
            const Engine::MeshData::Vertex vertex{
                corner.position,
                corner.normal,
                corner.uv,
                {byte(corner.color.r), byte(corner.color.g), byte(corner.color.b), byte(corner.color.a)},
                static_cast<std::uint32_t>(triangle.bone)};
            const auto [entry, isNew] = known.try_emplace(
                {rounded(vertex.position.x), rounded(vertex.position.y), rounded(vertex.position.z),
                 rounded(vertex.normal.x), rounded(vertex.normal.y), rounded(vertex.normal.z), rounded(vertex.uv.x),
                 rounded(vertex.uv.y), vertex.color, triangle.bone, triangle.blendShape.name},
                static_cast<std::uint16_t>(mesh.vertices.size()));
            if (isNew) {
                // The last possible index is 65535. For one more vertex the 16-bit number above
                // would wrap to 0, but this throws before it is used.
                if (mesh.vertices.size() > 0xffff)
                    throw RecipeError("has more corners than one mesh can hold (65536)");
                mesh.vertices.push_back(vertex);
                if (!triangle.blendShape.name.empty())
                    moveWith(triangle.blendShape);
            }
            mesh.parts[triangle.part].push_back(entry->second);
        }
    }
    // Vertices added after the last one a shape moves need zero moves too, so that each shape has
    // as many moves as the mesh has vertices.
    for (auto& shape : mesh.blendShapes)
        shape.moves.resize(mesh.vertices.size());
    return mesh;
}

}  // namespace Workshop
