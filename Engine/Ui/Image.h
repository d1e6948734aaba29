#pragma once

#include "Engine/Ui/Graphic.h"

namespace Engine {

class Sprite;

/// A sprite in the rectangle of its object, in its colour; without a sprite the rectangle itself.
class Image : public Graphic {
public:
    enum class Type {
        Simple,  // stretched
        Sliced,  // the border keeps its shape
        Filled,  // only a part of it
    };
    enum class Method { Horizontal, Vertical };

    const Ref<Sprite>& GetSprite() const { return _sprite; }
    void SetSprite(Ref<Sprite> sprite);
    Type GetType() const { return _type; }
    void SetType(Type type);
    float PixelsPerUnit() const;

    Method FillMethod() const { return _fillMethod; }
    int FillOrigin() const { return _fillOrigin; }
    float FillAmount() const { return _fillAmount; }
    void SetFillOrigin(int origin);   // 0: from the left, or from below
    void SetFillAmount(float share);  // 0 to 1

    Ref<Texture> MainTexture() override;
    void BuildMesh(MeshBuilder& mesh) override;

private:
    friend void Describe(TypeBuilder<Image>& type);
    void BuildSliced(MeshBuilder& mesh, Rect box) const;

    // Set in content.
    Ref<Sprite> _sprite;
    Type _type = Type::Simple;
    bool _keepsShape = false;     // as large as fits, in the middle
    float _pixelsPerUnit = 1.0f;  // of the border, times the sprite's own: 0.5 makes corners twice as large
    float _weight = 0.0f;         // of shapes: how much fatter; below 0 only a ring as wide
    Method _fillMethod = Method::Horizontal;
    int _fillOrigin = 0;
    float _fillAmount = 1.0f;
};

/// Any texture in the rectangle of its object.
class RawImage final : public Graphic {
public:
    const Ref<Texture>& GetTexture() const { return _texture; }
    void SetTexture(Ref<Texture> texture);

    Ref<Texture> MainTexture() override { return _texture; }
    void BuildMesh(MeshBuilder& mesh) override;

private:
    friend void Describe(TypeBuilder<RawImage>& type);
    Ref<Texture> _texture;  // none is white
};

}  // namespace Engine
