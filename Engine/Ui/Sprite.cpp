/*
 * Makes sprites from two sources: whole textures, and the signs and shapes in the picture of a
 * font. Both end in the same three values: a size, the box that is drawn around or inside of it,
 * and the corner of the size in the texture. TexturePlace turns a place in the size into texture
 * units by that corner, and the UV boxes build on it.
 */
#include "Engine/Ui/Sprite.h"

#include "Engine/Content/ContentStore.h"
#include "Engine/Rendering/Texture.h"
#include "Engine/Ui/Font.h"
#include "Engine/Ui/FontData.h"
#include "Engine/World.h"

namespace Engine {

void Sprite::EnterSignsOf(const Font& font, const FontData& data) {
    constexpr auto margin = static_cast<float>(FontData::Margin), em = static_cast<float>(FontData::LetterSize);
    for (const FontData::Sign& sign : data.signs) {
        const auto letter = std::ranges::find(data.letters, sign.code, &FontData::Letter::code);
        if (letter == data.letters.end())
            continue;
        const Vec2 box{static_cast<float>(letter->width), static_cast<float>(letter->height)};
        Sprite& sprite = World::Current().CreateData<Sprite>(sign.name);
        sprite._texture = font.Picture();
        if (sign.isShape) {  // round at all corners: only a line in the middle is stretched
            // With a margin of 4, a box of 40 by 40 gives a size of 32, drawn from -4 to 36, and
            // borders of 16 that meet in the middle.
            sprite._size = box - Vec2{margin, margin} * 2.0f;
            sprite._drawn = {{-margin, -margin}, box - Vec2{margin, margin}};
            const Vec2 half = sprite._size * 0.5f;
            sprite._border = {half.x, half.y, half.x, half.y};
        } else {  // in the middle of a square as high as the em
            sprite._size = {em, em};
            sprite._drawn = {(sprite._size - box) * 0.5f, (sprite._size + box) * 0.5f};
        }
        // Makes the lower left corner of the drawn box fall on the letter's own place in the
        // picture.
        sprite._corner = Vec2{static_cast<float>(letter->x), static_cast<float>(letter->y)} - sprite._drawn.min;
        ContentStore::Current().Add(sprite);
    }
}

void Sprite::OnEnabled() {
    // Content sets the texture but no size; sprites of a font have theirs already and must keep
    // it.
    if (_texture && _size == Vec2{})
        SetTexture(_texture);
}
void Sprite::SetTexture(Ref<Texture> texture) {
    _texture = std::move(texture);
    _corner = {};
    _size = {static_cast<float>(_texture->Width()), static_cast<float>(_texture->Height())};
    _drawn = {{}, _size};
}
Vec2 Sprite::TexturePlace(Vec2 pixels) const {
    const Vec2 place = _corner + pixels;
    return _texture && _texture->Width() > 0
               ? Vec2{place.x / static_cast<float>(_texture->Width()), place.y / static_cast<float>(_texture->Height())}
               : Vec2{};
}
Rect Sprite::InnerUv() const {
    return {TexturePlace({_border.x, _border.y}), TexturePlace({_size.x - _border.z, _size.y - _border.w})};
}

void Describe(TypeBuilder<Sprite>& type) {
    type.Base<DataObject>()
        .Field("texture", &Sprite::_texture)
        .Field("border", &Sprite::_border)
        .Field("pixelsPerUnit", &Sprite::_pixelsPerUnit);
}
static const Described<Sprite> spriteDescription;

}  // namespace Engine
