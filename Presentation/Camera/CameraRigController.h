#pragma once

#include "Engine/Component.h"

namespace Engine {
class Animator;
}

namespace QARVO::Dunrail {

/// Plays the way of the camera from the menu to its place behind the runner.
class CameraRigController final : public Engine::Component {
public:
    void OnStart();  // a run is entered
    void OnReset();  // back to the menu

private:
    friend void Describe(Engine::TypeBuilder<CameraRigController>& type);
    Engine::Ref<Engine::Animator> _animator;  // set in content
};

}  // namespace QARVO::Dunrail
