#pragma once

#include "Engine/Component.h"

namespace Engine {
class Image;
}

namespace QARVO::Dunrail {

/// Keeps a sparkle or a sign at the moving edge of a filled image. Nothing uses it yet.
class FillFollower final : public Engine::Component {
protected:
    void OnCreated() override;
    void OnLateUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<FillFollower>& type);
    bool IsValid() const;

    // Set in content.
    Engine::Ref<Engine::Image> _fillImage;
    Engine::Ref<Engine::Transform> _fillTip;  // a child of the image
};

}  // namespace QARVO::Dunrail
