/*
 * Draws a sprite cut into a three by three grid and filled along one axis. BuildMesh has Sliced
 * lay four grid lines across each axis, in the box and in the texture, then lets Fill move the
 * edge on the filled axis, and adds a quad for each cell that is left. The other axis keeps its
 * full length.
 */
#include "UI/Looks/FilledSlicedImage.h"

#include "Engine/Types.h"
#include "Engine/Ui/MeshBuilder.h"
#include "Engine/Ui/Sprite.h"

#include <array>

namespace QARVO::Dunrail {

namespace {

/// The four lines of the slice grid across one axis, and which of its three stripes are seen.
struct Slices {
    std::array<float, 4> places;
    std::array<float, 4> texture;
    // Stripe i lies between lines i and i + 1, and `end` is one past the last stripe seen.
    std::size_t first = 0;
    std::size_t end = 3;
};

/// `outer` and `inner` are the ends of the texture without and within its border.
Slices Sliced(float length, float before, float after, Engine::Vec2 outer, Engine::Vec2 inner) {
    // Borders that don't fit shrink in proportion, or the grid lines would cross. With a length of
    // 30 and borders of 20 and 40, they become 10 and 20, and the middle has no width.
    if (const float both = before + after; both > length && both > 0.0f) {
        before *= length / both;
        after *= length / both;
    }
    return {{0.0f, before, length - after, length}, {outer.x, inner.x, inner.y, outer.y}};
}

/// Cuts off what isn't filled. The stripe in the middle is squeezed, not cut.
void Fill(Slices& slices, float share, bool fromTheStart) {
    auto& [places, texture, first, end] = slices;
    const std::array<float, 4> was = texture;
    const float length = places[3], filled = length * share;
    // Read back from the lines, so these are the borders after any shrinking by Sliced.
    const float before = places[1], after = length - places[2];
    const auto part = [](float of, float whole) { return whole > 0.0f ? of / whole : 1.0f; };
    if (fromTheStart) {
        if (filled < before) {
            // With a length of 100, a border of 20 and a share of 0.1, 10 are filled: the texture
            // ends halfway through the border, and only the first stripe stays.
            texture[1] = was[0] + part(filled, before) * (was[1] - was[0]);
            end = 1;
        } else if (filled < length - after) {
            texture[2] = was[1] + filled / (length - after) * (was[2] - was[1]);
            end = 2;
        } else if (after > 0.0f) {
            // At a share of 0.9 with an end border of 20, 10 of the 20 are missing, so the texture
            // stops halfway through that border.
            texture[3] = was[3] - (length - filled) / after * (was[3] - was[2]);
        }
        // `end` is also the index of the last visible line, which becomes the edge of the filling.
        places[end] = filled;
        return;
    }
    if (filled < after) {
        texture[2] = was[3] - part(filled, after) * (was[3] - was[2]);
        first = 2;
    } else if (filled < length - before) {
        texture[1] = was[2] - (filled - before) / (length - before - after) * (was[2] - was[1]);
        first = 1;
    } else if (before > 0.0f) {
        texture[0] = was[0] - (length - filled) / before * (was[0] - was[1]);
    }
    // Filled from the far end, the first visible line is the one that moves.
    places[first] = length - filled;
}

}  // namespace

void FilledSlicedImage::BuildMesh(Engine::MeshBuilder& mesh) {
    const Engine::Ref<Engine::Sprite>& sprite = GetSprite();
    if (!sprite)
        return Image::BuildMesh(mesh);
    constexpr float nothing = 0.001f;
    if (FillAmount() <= nothing)
        return;
    const Engine::Rect box = OwnRect(), outer = sprite->OuterUv(), inner = sprite->InnerUv();
    const Engine::Vec4 border = sprite->Border();
    const float unit = 1.0f / PixelsPerUnit();
    Slices across =
        Sliced(box.Size().x, border.x * unit, border.z * unit, {outer.min.x, outer.max.x}, {inner.min.x, inner.max.x});
    Slices up =
        Sliced(box.Size().y, border.y * unit, border.w * unit, {outer.min.y, outer.max.y}, {inner.min.y, inner.max.y});
    // Fill must come after Sliced, since it works on finished grid lines.
    Fill(FillMethod() == Method::Horizontal ? across : up, FillAmount(), FillOrigin() == 0);
    // Stripes without width, such as a missing border or a squeezed-out middle, give no quad.
    for (std::size_t x = across.first; x < across.end; ++x)
        for (std::size_t y = up.first; y < up.end; ++y)
            if (across.places[x + 1] > across.places[x] && up.places[y + 1] > up.places[y])
                mesh.AddQuad({box.min + Engine::Vec2{across.places[x], up.places[y]},
                              box.min + Engine::Vec2{across.places[x + 1], up.places[y + 1]}},
                             {{across.texture[x], up.texture[y]}, {across.texture[x + 1], up.texture[y + 1]}},
                             GetColor());
}

static void Describe(Engine::TypeBuilder<FilledSlicedImage>& type) { type.Base<Engine::Image>(); }
static const Engine::Described<FilledSlicedImage> filledSlicedImage;

}  // namespace QARVO::Dunrail
