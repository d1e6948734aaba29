#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"

namespace Engine {
class Camera;
}

namespace QARVO::Dunrail {

enum class ViewOcclusion;

/// Switches its camera off while a screen covers all that it would see.
class CameraOccluder final : public Engine::Component {
protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void ApplyOcclusion(ViewOcclusion occlusion);

    Engine::Ref<Engine::Camera> _camera;
    Engine::Subscription _listening;
};
void Describe(Engine::TypeBuilder<CameraOccluder>& type);

}  // namespace QARVO::Dunrail
