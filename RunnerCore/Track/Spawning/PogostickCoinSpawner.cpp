/*
 * Fills the path of a pogo stick jump with rows of coins, one coin on each of three lanes, and
 * then tries to place a power behind the landing. Heights come from the same jump curve as the
 * config's jump, so the coins follow its arc. The power is picked through the SpawnController,
 * which also learns where it was put. What was spawned is collected for SpawnedTransforms.
 */
#include "RunnerCore/Track/Spawning/PogostickCoinSpawner.h"

#include "Engine/Types.h"
#include "Foundation/Random/QarvoRandomContainer.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/SpawnData.h"
#include "RunnerCore/Track/Chunks/WorldConstants.h"
#include "RunnerCore/Track/Spawning/SpawnController.h"

namespace QARVO::Dunrail {

using Engine::Vec3;
using WorldConstants::CellWidth;

// t is the share of the jump's distance, so 1 is its end.
float PogostickCoinSpawner::HeightAt(float t) const {
    return _coinYOffset + _config->JumpHeightCurve().Evaluate(t) * _config->JumpHeight();
}

void PogostickCoinSpawner::Spawn(Vec3 position, Engine::Transform& parent) {
    // The height of the given position is dropped: HeightAt counts from y = 0, wherever the runner
    // is when the jump begins.
    const Vec3 start{position.x, 0.0f, position.z};
    _spawnedTransforms.clear();
    SpawnCoins(start, parent);
    SpawnPower(start, parent);
}

void PogostickCoinSpawner::SpawnCoins(Vec3 start, Engine::Transform& parent) {
    const float distance = _config->JumpDistance();
    const float way = distance - _coinZStartOffset - _coinZEndOffset;
    for (int row = 0; row < _coinRows; ++row) {
        const float part = static_cast<float>(row) / static_cast<float>(_coinRows);
        // t and z must describe the same point of the jump. With distance 100, offsets of 10 at
        // both ends and 4 rows, the rows lie 10, 30, 50 and 70 behind the start, at t = 0.1, 0.3,
        // 0.5 and 0.7. As part never reaches 1, the spot at 90 stays free. The distance must not
        // be zero, since t is divided by it.
        const float t = Engine::Lerp(_coinZStartOffset / distance, (distance - _coinZEndOffset) / distance, part);
        for (const float lane : {-1.0f, 0.0f, 1.0f})
            SpawnWith(*_coinSpawner, {CellWidth * lane, HeightAt(t), start.z + _coinZStartOffset + way * part}, parent);
    }
}

void PogostickCoinSpawner::SpawnPower(Vec3 start, Engine::Transform& parent) {
    const Vec3 place{CellWidth * static_cast<float>(_random->RandomLaneNumber()), HeightAt(1.0f),
                     start.z + _config->JumpDistance() + _powerupZOffset};
    const auto controller = Common::SystemProvider::Instance().GetSystem<SpawnController>();
    if (!controller)
        return;
    SpawnController::Entries entries;
    // These entries skip the controller's checks for distance, group and hunts; only the weighted
    // pick decides. The list holds pointers into the game data, so it is used at once and not
    // kept.
    for (const auto& entry : Meta::GameDataManager::Instance().SpawnData()->PogostickSpawnEntries)
        entries.push_back(&entry);
    const Engine::Ref<SpawnID> id = controller->PickSpawnIDFromEntries(entries);
    if (!id || !id->GetSpawner())
        return;
    SpawnWith(*id->GetSpawner(), place, parent);
    // Tells the controller, so that ordinary spawn entries with this ID keep their minimum
    // distance to the power.
    controller->NotifySpawnIDUsed(id, place.z);
}

void PogostickCoinSpawner::SpawnWith(SingleSpawner& spawner, Vec3 position, Engine::Transform& parent) {
    spawner.Spawn(position, parent);
    // Read right after Spawn, because the same coin spawner serves the next coin, too. A spawn
    // that gave nothing is left out of the list.
    if (spawner.SpawnedTransform)
        _spawnedTransforms.push_back(spawner.SpawnedTransform);
}

void Describe(Engine::TypeBuilder<PogostickPickupConfig>& type) {
    type.Base<Engine::DataObject>()
        .Field<&PogostickPickupConfig::_jumpHeight>()
        .Field<&PogostickPickupConfig::_jumpDistance>()
        .Field<&PogostickPickupConfig::_jumpHeightCurve>()
        .Field<&PogostickPickupConfig::_jumpApexTime>()
        .Field<&PogostickPickupConfig::_coinSpawner>()
        .Field<&PogostickPickupConfig::_coinDespawnOffset>();
}
static const Engine::Described<PogostickPickupConfig> config;

void Describe(Engine::TypeBuilder<PogostickCoinSpawner>& type) {
    type.Base<Spawner>()
        .Field<&PogostickCoinSpawner::_coinSpawner>()
        .Field<&PogostickCoinSpawner::_config>()
        .Field<&PogostickCoinSpawner::_random>()
        .Field<&PogostickCoinSpawner::_coinYOffset>()
        .Field<&PogostickCoinSpawner::_coinZStartOffset>()
        .Field<&PogostickCoinSpawner::_coinZEndOffset>()
        .Field<&PogostickCoinSpawner::_coinRows>()
        .Field<&PogostickCoinSpawner::_powerupZOffset>();
}
static const Engine::Described<PogostickCoinSpawner> pogostickCoinSpawner;

}  // namespace QARVO::Dunrail
