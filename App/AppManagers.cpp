#include "App/AppManagers.h"

#include "Engine/PerWorld.h"

namespace QARVO::Dunrail::Meta {

AppManagers& AppManagers::Instance() {
    static Engine::PerWorld<std::unique_ptr<AppManagers>> instance;
    if (!*instance)
        *instance = std::make_unique<AppManagers>();
    return **instance;
}

void AppManagers::Initialize() {
    _missions.Initialize();
    _scoreMultiplier.Initialize();
}
void AppManagers::Update(float unscaledDeltaTime) { _coreRunner.Update(unscaledDeltaTime); }

}  // namespace QARVO::Dunrail::Meta
