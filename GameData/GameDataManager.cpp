/*
 * Swaps the game data in use while other threads read it. SetDataObject appends a complete entry
 * under the lock, then publishes its address in _inUse. The getters load that address without
 * locking, and answer with null, an empty hash or false before the first set.
 */
#include "GameData/GameDataManager.h"

#include "Engine/PerWorld.h"

namespace QARVO::Dunrail::Meta {

static Engine::PerWorld<std::unique_ptr<GameDataManager>> instance;

GameDataManager& GameDataManager::Instance() {
    if (!*instance)
        *instance = std::make_unique<GameDataManager>();
    return **instance;
}
void GameDataManager::Free() { instance->reset(); }

void GameDataManager::SetDataObject(std::shared_ptr<Data::DunrailGameData> dataObject, std::string dataHash,
                                    bool isRemoteData) {
    const std::scoped_lock lock(_mutex);
    _kept.push_back(std::make_unique<Applied>(std::move(dataObject), std::move(dataHash), isRemoteData));
    // Comes last: the release pairs with the getters' acquire, so whoever sees the address sees a
    // finished entry.
    _inUse.store(_kept.back().get(), std::memory_order_release);
}

Data::DunrailGameData* GameDataManager::DataObject() const {
    const Applied* const applied = _inUse.load(std::memory_order_acquire);
    return applied ? applied->data.get() : nullptr;
}
std::string GameDataManager::GamedataHash() const {
    const Applied* const applied = _inUse.load(std::memory_order_acquire);
    return applied ? applied->hash : "";
}
bool GameDataManager::IsRemoteGamedata() const {
    const Applied* const applied = _inUse.load(std::memory_order_acquire);
    return applied && applied->isRemote;
}

}  // namespace QARVO::Dunrail::Meta
