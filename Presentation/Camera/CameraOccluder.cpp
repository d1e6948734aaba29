#include "Presentation/Camera/CameraOccluder.h"

#include "Engine/Rendering/Camera.h"
#include "Engine/Rendering/Rendering.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/World.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {

void CameraOccluder::OnCreated() { _camera = Object().Find<Engine::Camera>(); }
void CameraOccluder::OnEnabled() {
    auto& navigation = UIManager::Instance()->NavigationManager();
    _listening = navigation.OnOcclusionUpdate.Subscribe({this, &CameraOccluder::ApplyOcclusion});
    ApplyOcclusion(navigation.HasCurrentView() ? navigation.CurrentView()->Occlusion() : ViewOcclusion::None);
    Engine::World::Current().Part<Engine::Rendering>().Expect(*_camera);  // the loading view covers it first
}
void CameraOccluder::OnDisabled() { _listening.End(); }
void CameraOccluder::ApplyOcclusion(ViewOcclusion occlusion) {
    _camera->SetEnabled(occlusion != ViewOcclusion::FullScreen);
}

void Describe(Engine::TypeBuilder<CameraOccluder>& type) { type.Base<Engine::Component>(); }
static const Engine::Described<CameraOccluder> cameraOccluder;

}  // namespace QARVO::Dunrail
