#include "App/AppCore.h"

#include "App/AppLifeCycle.h"
#include "Engine/Application.h"
#include "Engine/PerWorld.h"
#include "Engine/SceneObject.h"

namespace QARVO::Dunrail {

AppCore& AppCore::Instance() {
    static Engine::PerWorld<std::unique_ptr<AppCore>> instance;
    if (!*instance)
        *instance = std::make_unique<AppCore>();
    return **instance;
}

void AppCore::Initialize(Engine::SceneObject& object) { _lifeCycle = object.AddComponent<AppLifeCycle>(); }

Engine::Event<bool>& AppCore::OnFocusChanged() { return Engine::Application::OnFocus(); }

}  // namespace QARVO::Dunrail
