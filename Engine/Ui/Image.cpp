/*
 * Turns a sprite, a plain colour or a bare texture into quads that lie in the rectangle of an
 * object. The setters only store a value and mark vertices or material as dirty; the geometry is
 * worked out in BuildMesh, which reads the fields afresh. For an image that is one quad without a
 * sprite, up to nine patches for a sliced sprite, or one quad that may be cut down to its filled
 * share.
 */
#include "Engine/Ui/Image.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Texture.h"
#include "Engine/Types.h"
#include "Engine/Ui/MeshBuilder.h"
#include "Engine/Ui/Sprite.h"

namespace Engine {

void Image::SetSprite(Ref<Sprite> sprite) {
    if (sprite == _sprite)
        return;
    _sprite = std::move(sprite);
    MarkMaterialDirty();
}
void Image::SetType(Type type) {
    _type = type;
    MarkVerticesDirty();
}
void Image::SetFillOrigin(int origin) {
    _fillOrigin = origin;
    MarkVerticesDirty();
}
void Image::SetFillAmount(float share) {
    // Clamped before it is compared, so 1.5 on an image that is already full marks nothing.
    if (const float amount = Clamp01(share); amount != _fillAmount) {
        _fillAmount = amount;
        MarkVerticesDirty();
    }
}
float Image::PixelsPerUnit() const { return (_sprite ? _sprite->PixelsPerUnit() : 1.0f) * _pixelsPerUnit; }
Ref<Texture> Image::MainTexture() { return _sprite ? _sprite->GetTexture() : Ref<Texture>(); }

/// The part of the box that is filled, and of what it shows.
static void Cut(Rect& box, Rect& texture, Image::Method method, int origin, float amount) {
    // Box and texture lose the same share, so what remains of the picture is not squeezed. From 0
    // to 100 with an amount of 0.25, origin 0 leaves 0 to 25 and any other origin leaves 75 to
    // 100.
    const auto cut = [&](float& min, float& max) {
        (origin == 0 ? max : min) = origin == 0 ? min + (max - min) * amount : max - (max - min) * amount;
    };
    for (Rect* each : {&box, &texture})
        if (method == Image::Method::Horizontal)
            cut(each->min.x, each->max.x);
        else
            cut(each->min.y, each->max.y);
}

void Image::BuildMesh(MeshBuilder& mesh) {
    Rect box = OwnRect();
    if (_type == Type::Filled && _fillAmount <= 0.0f)
        return;
    if (!_sprite) {
        Rect none;
        if (_type == Type::Filled)
            Cut(box, none, _fillMethod, _fillOrigin, _fillAmount);
        mesh.AddQuad(box, none, GetColor());
        return;
    }
    if (_type == Type::Sliced)
        return BuildSliced(mesh, box);

    const Vec2 size = _sprite->Size();
    Vec2 scale{box.Size().x / size.x, box.Size().y / size.y};
    if (_keepsShape) {
        // The smaller scale fits on both axes: a sprite of 100 x 50 in a box of 200 x 200 gets
        // min(2, 4) = 2 and becomes 200 x 100 around the same centre.
        scale.x = scale.y = std::min(scale.x, scale.y);
        box = {box.Center() - size * (scale.x * 0.5f), box.Center() + size * (scale.x * 0.5f)};
    }
    // The quad covers only the drawn box, at its scaled offset within the whole sprite. With a
    // size of 100, a box of 200 and pixels drawn from 10 to 90, it reaches from 20 to 180.
    const Rect drawn = _sprite->DrawnBox();
    Rect shown{box.min + Scaled(drawn.min, scale), box.min + Scaled(drawn.max, scale)};
    Rect texture{_sprite->TexturePlace(drawn.min), _sprite->TexturePlace(drawn.max)};
    if (_type == Type::Filled)
        Cut(shown, texture, _fillMethod, _fillOrigin, _fillAmount);
    mesh.AddQuad(shown, texture, GetColor());
}

void Image::BuildSliced(MeshBuilder& mesh, Rect box) const {
    const Vec4 border = _sprite->Border();
    const Vec2 size = _sprite->Size();
    const Rect drawn = _sprite->DrawnBox();
    // Both borders of an axis shrink alike where they don't fit. Corners stay round then, for both axes do.
    float unit = 1.0f / PixelsPerUnit();
    // The unit is the length of one sprite pixel in the rectangle. Borders of 20 and 20 in a box
    // 30 wide bring it from 1 down to 0.75, so each takes 15. The test also avoids a division by
    // zero where there is no border.
    if (border.x + border.z > 0.0f)
        unit = std::min(unit, box.Size().x / (border.x + border.z));
    if (border.y + border.w > 0.0f)
        unit = std::min(unit, box.Size().y / (border.y + border.w));

    struct Line {
        float place, pixels;
    };
    // Four lines cut an axis into three strips: drawn edge, inner edge of the near border, inner
    // edge of the far one, drawn edge. The first two are measured from min and the last two from
    // max, so only the middle strip stretches.
    const auto lines = [&](float min, float max, float from, float near, float far, float whole, float to) {
        return std::array<Line, 4>{{{min + from * unit, from},
                                    {min + near * unit, near},
                                    {max - far * unit, whole - far},
                                    {max + (to - whole) * unit, to}}};
    };
    const auto x = lines(box.min.x, box.max.x, drawn.min.x, border.x, border.z, size.x, drawn.max.x);
    const auto y = lines(box.min.y, box.max.y, drawn.min.y, border.y, border.w, size.y, drawn.max.y);
    // A strip without length, as with a border of 0, gives no quads.
    for (std::size_t column = 0; column < 3; ++column)
        for (std::size_t row = 0; row < 3; ++row)
            if (x[column + 1].place > x[column].place && y[row + 1].place > y[row].place)
                mesh.AddQuad({{x[column].place, y[row].place}, {x[column + 1].place, y[row + 1].place}},
                             {_sprite->TexturePlace({x[column].pixels, y[row].pixels}),
                              _sprite->TexturePlace({x[column + 1].pixels, y[row + 1].pixels})},
                             GetColor(), _weight);
}

void RawImage::SetTexture(Ref<Texture> texture) {
    if (texture == _texture)
        return;
    _texture = std::move(texture);
    MarkMaterialDirty();
    // Whether there is a quad at all depends on the texture, so the vertices change with it too.
    MarkVerticesDirty();
}
void RawImage::BuildMesh(MeshBuilder& mesh) {
    if (_texture)  // one that is still to come would be a white square
        mesh.AddQuad(OwnRect(), {{0.0f, 0.0f}, {1.0f, 1.0f}}, GetColor());
}

void Describe(TypeBuilder<Image>& type) {
    type.Base<Graphic>()
        .Field("sprite", &Image::_sprite, MayBeNone())
        .Field("imageType", &Image::_type)
        .Field("keepsShape", &Image::_keepsShape)
        .Field("pixelsPerUnit", &Image::_pixelsPerUnit)
        .Field("weight", &Image::_weight)
        .Field("fillMethod", &Image::_fillMethod)
        .Field("fillOrigin", &Image::_fillOrigin)
        .Field("fillAmount", &Image::_fillAmount);
}
void Describe(TypeBuilder<RawImage>& type) { type.Base<Graphic>().Field("texture", &RawImage::_texture, MayBeNone()); }
static const Described<Image> imageDescription;
static const Described<RawImage> rawImageDescription;

}  // namespace Engine
