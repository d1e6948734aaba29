#pragma once

#include "Engine/Event.h"
#include "Engine/Math.h"
#include "RunnerCore/Character/Motor/MotorNames.h"
#include "RunnerCore/Track/Entities/DunrailEntity.h"

namespace QARVO::Dunrail {

class AudioClipInfo;
class Chunk;
class MainCharacterSystem;
class TrainAudioSystem;
class TrainMaterialHelper;

/// A train that comes towards the runner.
///
/// What he can hit stands still where the track was built. Only its looks, and the pick-ups on its roof, are
/// moved ahead, by less and less, so that the train is in its place when he is.
class MovingTrain final : public DunrailEntity {
public:
    float Speed() const { return _speed; }
    float Wagons() const { return _wagons; }
    const Engine::Ref<AudioClipInfo>& PassingSound() const { return _passingSound; }

protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<MovingTrain>& type);
    void HandleGraphicsSpawnStarted() { _showingGraphics = true; }
    void HandleGraphicsSpawned();
    void HandleDespawned();
    void Displace();
    void MovePickupsAway();

    // Set in content.
    Engine::Ref<Chunk> _chunk;
    Engine::Ref<Engine::Transform> _pickups;  // above those on its roof; may be none
    float _speed = 1.0f;                      // 1: as fast as the runner
    float _wagons = 5.0f;
    Engine::Ref<AudioClipInfo> _passingSound;  // of what is no train; else none

    Engine::Ref<TrainMaterialHelper> _materialHelper;
    Engine::Ref<CharacterMotor> _characterMotor;  // while the theme has dressed the train
    Engine::Vec3 _pickupOffset;                   // where they belong
    float _distance = 0.0f;                       // ahead of its place
    bool _showingGraphics = false;
    Engine::Ref<TrainAudioSystem> _trainAudioSystem;
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
};

}  // namespace QARVO::Dunrail
