#pragma once

#include "Engine/DataObject.h"
#include "Engine/Math.h"

namespace Engine {

class Font;
struct FontData;
class Texture;
template <class T>
class TypeBuilder;

/// A picture for screens: a part of a texture, with a border that keeps its shape when the rest is stretched.
///
/// Content has one for each file in Pictures/, and one for each sign and shape of the font. Lengths are pixels of the
/// texture.
class Sprite final : public DataObject {
public:
    /// Lets content name the signs and shapes of a font: "pause", "card".
    static void EnterSignsOf(const Font& font, const FontData& data);

    const Ref<Texture>& GetTexture() const { return _texture; }
    void SetTexture(Ref<Texture> texture);  // shows all of it
    Vec2 Size() const { return _size; }
    Vec4 Border() const { return _border; }  // left, bottom, right, top
    float PixelsPerUnit() const { return _pixelsPerUnit; }

    /// What is drawn, from the lower left corner of the size. Shapes reach over it with their soft edge.
    Rect DrawnBox() const { return _drawn; }
    Vec2 TexturePlace(Vec2 pixels) const;  // of a place in the size, in texture units
    Rect OuterUv() const { return {TexturePlace({}), TexturePlace(_size)}; }
    Rect InnerUv() const;  // inside of the border

protected:
    void OnEnabled() override;

private:
    friend void Describe(TypeBuilder<Sprite>& type);

    // Set in content.
    Ref<Texture> _texture;
    Vec4 _border;
    float _pixelsPerUnit = 1.0f;

    Vec2 _size;
    Rect _drawn;
    Vec2 _corner;  // of the size, in the texture
};

}  // namespace Engine
