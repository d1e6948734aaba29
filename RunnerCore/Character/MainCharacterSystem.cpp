/*
 * Finds the runner, his camera and its rig in the loaded scenes on demand, and remembers each in a
 * reference of its own.
 */
#include "RunnerCore/Character/MainCharacterSystem.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Presentation/Camera/CameraController.h"
#include "Presentation/Camera/CameraRigController.h"
#include "RunnerCore/Character/CharacterInfo.h"

namespace QARVO::Dunrail {

// A search is made only while the cache is empty or its object is gone. While nothing is found,
// each call searches again, so it costs most when there is no runner.
template <class T>
static Engine::Ref<T> Cached(Engine::Ref<T>& cache) {
    if (!cache)
        cache = Engine::FindInScenes<T>();
    return cache;
}
Engine::Ref<CharacterInfo> MainCharacterSystem::MainCharacter() const { return Cached(_characterInfo); }
Engine::Ref<CameraController> MainCharacterSystem::MainCamera() const { return Cached(_cameraController); }
Engine::Ref<CameraRigController> MainCharacterSystem::MainCameraRig() const { return Cached(_cameraRigController); }

void Describe(Engine::TypeBuilder<MainCharacterSystem>& type) { type.Base<Common::DataAssetSystem>(); }
static const Engine::Described<MainCharacterSystem> mainCharacterSystem;

}  // namespace QARVO::Dunrail
