#pragma once

#include "Engine/Rendering/Graphics.h"

namespace Engine {

/// Graphics that draw nothing, and remember what the last camera saw.
struct KeepsPicture final : Graphics {
    void Prepare(const Mesh&) override {}
    void Prepare(const Shader&) override {}
    void Prepare(const Texture&) override {}
    void Draw(const Picture& drawn) override { picture = drawn; }
    Image Read() override { return {}; }
    Picture picture;
};

}  // namespace Engine
