#pragma once

#include "Engine/Math.h"
#include "Engine/Ref.h"

#include <optional>
#include <vector>

namespace Engine {

class Renderer;
class Texture;

/// What a camera draws into a texture, before it draws what it sees: `Camera::Attach`.
class CommandList {
public:
    void Clear();
    void SetTarget(Ref<Texture> texture) { _target = std::move(texture); }    // transparent wherever nothing is drawn
    void SetProjection(const Mat4& projection) { _projection = projection; }  // instead of the camera's
    void Draw(Ref<Renderer> renderer) { _renderers.push_back(std::move(renderer)); }
    bool WasDrawn() const { return _wasDrawn; }  // since it was cleared: some frames draw nothing

private:
    friend class Rendering;
    Ref<Texture> _target;
    std::optional<Mat4> _projection;
    std::vector<Ref<Renderer>> _renderers;
    mutable bool _wasDrawn = false;
};

inline void CommandList::Clear() {
    _target = {};
    _projection.reset();
    _renderers.clear();
    _wasDrawn = false;
}

}  // namespace Engine
