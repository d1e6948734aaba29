/*
 * Makes the manager the first time a world asks for it; later calls get that one.
 */
#include "UI/UIManager.h"

#include "Engine/PerWorld.h"

namespace QARVO::Dunrail {

UIManager& UIManager::Instance() {
    static Engine::PerWorld<std::unique_ptr<UIManager>> instance;
    if (!*instance)
        *instance = std::make_unique<UIManager>();
    return **instance;
}

}  // namespace QARVO::Dunrail
