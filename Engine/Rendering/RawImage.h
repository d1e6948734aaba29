#pragma once

#include "Engine/Math.h"
#include "Engine/Rendering/Renderer.h"

namespace Engine {

class Texture;

/// Fades all images below its object, in one.
class CanvasGroup final : public Component {
public:
    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha) { _alpha = alpha; }

private:
    friend void Describe(TypeBuilder<CanvasGroup>& type);
    float _alpha = 1.0f;
};

/// The place of a screen where one picture is shown: as wide and high as its object is scaled.
///
/// Its material says how; it needs a shader with a texture.
class RawImage final : public Renderer {
public:
    const Ref<Texture>& GetTexture() const { return _texture; }
    void SetTexture(Ref<Texture> texture);

    Color GetColor() const { return _color; }
    void SetColor(Color color) { _color = color; }

    Bounds GetBounds() const override;

protected:
    void OnCreated() override;
    void Draw(DrawList& list) const override;

private:
    friend void Describe(TypeBuilder<RawImage>& type);

    // Set in content.
    Ref<Texture> _texture;  // may be none
    Color _color;
};

}  // namespace Engine
