#pragma once

#include "Foundation/Systems/DataAssetSystem.h"

namespace QARVO::Dunrail {

class CameraController;
class CameraRigController;
class CharacterInfo;

/// Where all parts of the run find the runner and his camera. None while the scene has none.
class MainCharacterSystem final : public Common::DataAssetSystem {
public:
    Engine::Ref<CharacterInfo> MainCharacter() const;
    Engine::Ref<CameraController> MainCamera() const;
    Engine::Ref<CameraRigController> MainCameraRig() const;

private:
    // Looked up when somebody asks, and again when they are gone.
    mutable Engine::Ref<CharacterInfo> _characterInfo;
    mutable Engine::Ref<CameraController> _cameraController;
    mutable Engine::Ref<CameraRigController> _cameraRigController;
};
void Describe(Engine::TypeBuilder<MainCharacterSystem>& type);

}  // namespace QARVO::Dunrail
