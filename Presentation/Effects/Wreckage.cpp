/*
 * Sends mesh copies of cleared or knocked-over entities flying for a short while. Such an event
 * puts old pieces away, restarts the clock, fills pieces from the entity's looks and places them
 * at once; from then on the update moves them until their time is up. The first _flying elements
 * of _pieces are in the air, the rest lie inactive for reuse. A death plays the particle bursts
 * alone and starts no flight.
 */
#include "Presentation/Effects/Wreckage.h"

#include "Engine/Rendering/MeshRenderer.h"
#include "Engine/Rendering/ParticleSystem.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Run/ReviveSystem.h"
#include "RunnerCore/Track/Chunks/WorldConstants.h"
#include "RunnerCore/Track/Entities/DunrailEntity.h"

#include <cmath>

namespace QARVO::Dunrail {

using Engine::Vec3;

void Wreckage::OnReady() {
    CharacterInfo& runner = *_mainCharacterSystem->MainCharacter();
    _reviveSystem->OnClearing.Add({this, &Wreckage::HandleClearing});
    runner.OnKnockingOver.Add({this, &Wreckage::HandleKnockingOver});
    runner.Stumble()->OnKilled.Add({this, &Wreckage::HandleKilled});
    // Pieces fly from stored world positions, which no longer fit once the world is shifted, so
    // they are dropped.
    runner.Motor()->OnWorldRepositioned.Add({this, [this](float) { PutAway(); }});
    SetEnabled(false);
}

void Wreckage::HandleClearing(std::span<const Engine::Ref<DunrailEntity>> things) {
    // Once for the whole batch: a Begin for each thing would put away the pieces of the one
    // before.
    Begin();
    for (const auto& thing : things)
        Throw(*thing);
    Burst();
    // After Burst, which moves the parent of the pieces: Move sets their world positions again, in
    // this very frame.
    Move();
}
void Wreckage::HandleKnockingOver(Engine::Ref<DunrailEntity> thing) {
    Begin();
    Throw(*thing);
    Move();
}

void Wreckage::HandleKilled(const DeathCause& cause) {
    if (!cause.WasStumbling)  // else the guard has caught him
        Burst();
}

void Wreckage::Begin() {
    PutAway();
    _time = 0.0f;
    SetEnabled(true);
}
void Wreckage::Burst() {
    const auto motor = _mainCharacterSystem->MainCharacter()->Motor();
    GetTransform().SetPosition(motor->WorldBodyCenterPosition() + Engine::Forward * 2.5f);
    for (const auto& burst : _bursts)
        burst->Play();
}
void Wreckage::Throw(const DunrailEntity& thing) {
    for (const auto& look : thing.Object().FindAll<Engine::MeshRenderer>(Engine::Scope::ActiveTree))
        if (look->IsVisible())
            Throw(*look);
}

void Wreckage::Throw(const Engine::MeshRenderer& look) {
    const auto shape = look.Object().Find<Engine::MeshFilter>();
    if (!shape)
        return;
    const CharacterMotor& motor = *_mainCharacterSystem->MainCharacter()->Motor();
    const Engine::Transform& place = look.GetTransform();
    // Whole cells from the middle: a look 0.9 cells to the left gives -1 and flies left. In the
    // middle the pieces take turns by _flying, 0 to the right, 1 to the left, so it must be read
    // before TakePiece raises it.
    const float lane = std::round(look.GetBounds().Center().x / WorldConstants::CellWidth);
    const float side = lane != 0.0f ? lane : _flying % 2 == 0 ? 1.0f : -1.0f;

    Piece& piece = TakePiece();
    piece.shape->SetMesh(shape->GetMesh());
    piece.look->SetMaterials(look.SharedMaterials());
    piece.from = place.Position();
    piece.turned = place.Rotation();
    piece.scale = place.LossyScale();
    piece.velocity = {side * _push.x, _push.y, motor.ForwardSpeedTarget() * _ahead};
    piece.spin = {_spin.x, side * _spin.y, -side * _spin.z};
}

// The reference holds until the next call, which may grow the vector and move its elements. After
// a crash of three pieces, one of two takes the first two again and creates nothing.
Wreckage::Piece& Wreckage::TakePiece() {
    if (_flying == _pieces.size()) {
        Engine::SceneObject& object = Engine::CreateObject("Wreck");
        object.GetTransform().SetParent(&GetTransform(), false);
        Piece& piece = _pieces.emplace_back();
        piece.shape = object.AddComponent<Engine::MeshFilter>();
        piece.look = object.AddComponent<Engine::MeshRenderer>();
    }
    Piece& piece = _pieces[_flying++];
    piece.look->Object().SetActive(true);
    return piece;
}

void Wreckage::OnUpdate() {
    _time += Engine::Time::Delta();
    if (_time < _seconds)
        Move();
    else
        PutAway();
}

void Wreckage::Move() {
    // Stays near full size and shrinks late: with 0.5 seconds, 0.94 at 0.25 and 0.59 at 0.4.
    const float size = 1.0f - std::pow(_time / _seconds, 4.0f);
    for (std::size_t i = 0; i < _flying; ++i) {
        const Piece& piece = _pieces[i];
        Engine::Transform& place = piece.look->GetTransform();
        // Worked out from the start, not step by step, so the frame rate doesn't change the path.
        // By default a piece is 65 - 25 = 40 units up after 0.5 seconds.
        place.SetPosition(piece.from + piece.velocity * _time - Engine::Up * (0.5f * _gravity * _time * _time));
        place.SetRotation(Engine::Quat::FromEuler(piece.spin * _time) * piece.turned);
        place.SetLocalScale(piece.scale * size);
    }
}

void Wreckage::PutAway() {
    for (; _flying > 0; --_flying)
        _pieces[_flying - 1].look->Object().SetActive(false);
    SetEnabled(false);
}

void Describe(Engine::TypeBuilder<Wreckage>& type) {
    type.Base<Engine::Component>()
        .Field<&Wreckage::_mainCharacterSystem>()
        .Field<&Wreckage::_reviveSystem>()
        .Field<&Wreckage::_bursts>()
        .Field<&Wreckage::_seconds>()
        .Field<&Wreckage::_ahead>()
        .Field<&Wreckage::_push>()
        .Field<&Wreckage::_gravity>()
        .Field<&Wreckage::_spin>();
}
static const Engine::Described<Wreckage> wreckage;

}  // namespace QARVO::Dunrail
