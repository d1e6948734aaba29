/*
 * Shows one texture as a flat quad that takes its place and size from the object's transform. The
 * texture goes into the renderer's own copy of the material; colour and fading go with the quad at
 * each draw.
 */
#include "Engine/Rendering/RawImage.h"

#include "Engine/Rendering/DrawList.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Texture.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"

namespace Engine {

// Hands the texture from content on to the material, which otherwise wouldn't get it.
void RawImage::OnCreated() { SetTexture(_texture); }
void RawImage::SetTexture(Ref<Texture> texture) {
    _texture = std::move(texture);
    if (const Ref<Material> own = OwnMaterial())
        own->SetTexture(_texture);
}

Bounds RawImage::GetBounds() const {
    return Bounds{{-0.5f, -0.5f, 0.0f}, {0.5f, 0.5f, 0.0f}}.Moved(GetTransform().LocalToWorld());
}

void RawImage::Draw(DrawList& list) const {
    if (!_texture || !SharedMaterial())
        return;
    Color color = _color;
    // Starts at the image's own object and goes up to the root. Alphas multiply, so two groups of
    // 0.5 leave 0.25.
    for (const Transform* place = &GetTransform(); place; place = place->Parent())
        if (const auto group = place->Object().Find<CanvasGroup>())
            color.a *= group->Alpha();
    const Mat4& place = GetTransform().LocalToWorld();
    list.AddQuad(*SharedMaterial(), place.Point({}), place.Direction(Right), place.Direction(Up), color);
}

void Describe(TypeBuilder<CanvasGroup>& type) { type.Base<Component>().Field("alpha", &CanvasGroup::_alpha); }
void Describe(TypeBuilder<RawImage>& type) {
    type.Base<Renderer>().Field("texture", &RawImage::_texture).Field("color", &RawImage::_color);
}
static const Described<CanvasGroup> canvasGroup;
static const Described<RawImage> rawImage;

}  // namespace Engine
