/*
 * Works out each frame how far ahead of its place the train has to look, and hands that distance
 * to the material helper and the pick-ups. The chunk's events drive it: once the graphics have
 * spawned, the motor is known and OnUpdate begins to work. A despawn sets the distance back to
 * zero and drops the motor, so that OnUpdate rests again.
 */
#include "RunnerCore/Track/Entities/MovingTrain.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Presentation/Audio/TrainAudioSystem.h"
#include "Presentation/Theme/TrainMaterials.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Track/Chunks/Chunk.h"

namespace QARVO::Dunrail {

void MovingTrain::OnCreated() {
    const auto& systems = Common::SystemProvider::Instance();
    _trainAudioSystem = systems.GetSystem<TrainAudioSystem>();
    _mainCharacterSystem = systems.GetSystem<MainCharacterSystem>();
    _chunk->OnGraphicsSpawnStarted.Add({this, &MovingTrain::HandleGraphicsSpawnStarted});
    _chunk->OnGraphicsSpawned.Add({this, &MovingTrain::HandleGraphicsSpawned});
    _chunk->OnDespawned.Add({this, &MovingTrain::HandleDespawned});
    // The offset has to be read before MovePickupsAway overwrites the local position, or they
    // would later be shown about 1000 units too low.
    if (_pickups)
        _pickupOffset = _pickups->LocalPosition();
    MovePickupsAway();
}

void MovingTrain::HandleGraphicsSpawned() {
    _materialHelper = Object().Find<TrainMaterialHelper>(Engine::Scope::WholeTree);
    _characterMotor = _mainCharacterSystem->MainCharacter()->Motor();
    if (_trainAudioSystem)
        _trainAudioSystem->RegisterMovingTrain(*this);
}

// With speed 1, a train at z 300 and a runner at z 200 give a distance of 100, so it looks to be
// at 400. When he has reached 250 the distance is 50 and it looks to be at 350: both have come 50
// units. Once he is past its place the distance turns negative.
void MovingTrain::OnUpdate() {
    if (!_characterMotor)
        return;
    // A runner who is held or thrown back has no influence on the train: it comes on. Once he is dead it stands still,
    // or it would cover him while he is asked whether he runs on.
    if (_characterMotor->CanAccelerateForward())
        _distance = _speed * (GetTransform().Position().z - _characterMotor->WorldBodyCenterPosition().z);
    else if (_mainCharacterSystem->MainCharacter()->Stumble()->IsAlive())
        _distance -= _speed * _characterMotor->ForwardSpeedTarget() * Engine::Time::Delta();
    Displace();
    if (_pickups && _showingGraphics)
        _pickups->SetLocalPosition(_pickupOffset + Engine::Vec3{0.0f, 0.0f, _distance});
}

void MovingTrain::Displace() {
    if (_materialHelper)
        _materialHelper->Displace(_distance);
}

void MovingTrain::MovePickupsAway() {
    if (_pickups)
        _pickups->SetLocalPosition({0.0f, -1000.0f, 0.0f});
}

void MovingTrain::HandleDespawned() {
    _distance = 0.0f;
    // Still needs the helper, so the materials go back to zero before the reference is dropped.
    Displace();
    _materialHelper = {};
    _characterMotor = {};
    if (_trainAudioSystem)
        _trainAudioSystem->UnregisterMovingTrain(*this);
    _showingGraphics = false;
    MovePickupsAway();
}

void Describe(Engine::TypeBuilder<MovingTrain>& type) {
    type.Base<DunrailEntity>()
        .Field<&MovingTrain::_chunk>()
        .Field<&MovingTrain::_pickups>(Engine::MayBeNone())
        .Field<&MovingTrain::_speed>()
        .Field<&MovingTrain::_wagons>()
        .Field<&MovingTrain::_passingSound>(Engine::MayBeNone());
}
static const Engine::Described<MovingTrain> train;

}  // namespace QARVO::Dunrail
