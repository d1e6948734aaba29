#include "GameData/GameDataManager.h"

#include "Engine/PerWorld.h"

namespace QARVO::Dunrail::Meta {

GameDataManager& GameDataManager::Instance() {
    static Engine::PerWorld<GameDataManager> instance;
    return *instance;
}

}  // namespace QARVO::Dunrail::Meta
