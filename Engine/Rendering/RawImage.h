#pragma once

#include "Engine/Component.h"
#include "Engine/DataObject.h"

namespace Engine {

/// A picture for screens.
class Texture final : public DataObject {};

/// The place of a screen where one picture is shown.
class RawImage final : public Component {
public:
    const Ref<Texture>& GetTexture() const { return _texture; }
    void SetTexture(Ref<Texture> texture) { _texture = std::move(texture); }

private:
    friend void Describe(TypeBuilder<RawImage>& type);
    Ref<Texture> _texture;  // may be none
};

}  // namespace Engine
