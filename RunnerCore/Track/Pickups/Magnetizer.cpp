/*
 * Pulls pick-ups to the runner. The trigger of a magnetizer meets a magnetizable, which flies to
 * an attach point over several frames and then calls back, so that its pick-up is collected.
 * Ordinary magnets are switched by two event channels, those of the sneakers by a list of owners;
 * either way it is the enabled state of the collider that changes.
 */
#include "RunnerCore/Track/Pickups/Magnetizer.h"

#include "Engine/Physics/Collider.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/Collections/ListExtensions.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Physics/Layers.h"
#include "Foundation/Variables/Variables.h"
#include "Presentation/Character/CharacterGraphicsController.h"
#include "Presentation/Character/ModelAttachPoints.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Track/Pickups/Pickup.h"

namespace QARVO::Dunrail {

using Engine::Ref;
using Engine::Vec3;

// Magnetizable

void Magnetizable::OnEnabled() { _magnetizableCollider->SetEnabled(true); }
void Magnetizable::OnDisabled() { StopMagnetizer(); }
// Leaves the item's collider as it is, which is off during a pull. OnEnabled turns it on again.
void Magnetizable::StopMagnetizer() {
    _magnetizeTask.Stop();
    _magnetizeTask = {};
}

void Magnetizable::StartMagnetizer(Engine::Transform& goal, Vec3 characterCenter, float speed, bool isSneakersMagnet,
                                   std::function<void(Magnetizable&)> onCompleted) {
    if (_onlyMagnetizedBySneakers && !isSneakersMagnet)
        return;
    const Vec3 start = _rootTransform->Position();
    if (Common::RayCastHelper::Raycast(start, characterCenter - start, Distance(characterCenter, start),
                                       Common::Layers::UpperFloor.Mask()))
        return;  // a roof lies between
    StopMagnetizer();
    _onMagnetizeCompletedCallback = std::move(onCompleted);
    // Off while the item flies, or it could meet a magnet on the way and start anew.
    _magnetizableCollider->SetEnabled(false);
    // The time is distance over speed: 10 units at speed 20 take 0.5 seconds.
    _magnetizeTask =
        Start(*this, Pull(*this, goal, isSneakersMagnet ? _offset : Vec3{}, Distance(goal.Position(), start) / speed));
}

// The references are taken by value because the routine outlives the call that starts it. Squaring
// t lets the pull begin slowly: after half the time a quarter of the way is done. The goal's
// position is read anew each frame, so the runner may move on meanwhile.
Engine::Routine Magnetizable::Pull(Ref<Magnetizable> self, Ref<Engine::Transform> goal, Vec3 offset, float duration) {
    Vec3 start = self->_rootTransform->Position(), last = start;
    for (float t = 0.0f; t < 1.0f; co_await Engine::NextFrame()) {
        if (!goal)
            co_return;
        // If the item was left at z 500 and is now found at z -500, the start moves by -1000 as
        // well, and the flight goes on from the same relative place.
        start += self->_rootTransform->Position() - last;  // the whole world may have moved meanwhile
        // A pause holds the time only; the item still keeps its share of the way between start and
        // goal.
        if (!self->_runPaused || !self->_runPaused->Value())
            t += Engine::Time::Delta() / duration;
        self->_rootTransform->SetPosition(Engine::Lerp(start, goal->Position() + offset, t * t));
        last = self->_rootTransform->Position();
    }
    self->_magnetizableCollider->SetEnabled(true);
    // Emptied before the call, so that a pull begun by the callback keeps its own.
    if (const auto completed = std::exchange(self->_onMagnetizeCompletedCallback, {}))
        completed(*self);
}

void Describe(Engine::TypeBuilder<Magnetizable>& type) {
    using M = Magnetizable;
    type.Base<Engine::Component>()
        .Field<&M::_rootTransform>()
        .Field<&M::_onlyMagnetizedBySneakers>()
        .Field<&M::_runPaused>()
        .Field<&M::_magnetizableCollider>()
        .Field<&M::_associatedPickup>()
        .Field<&M::_offset>();
}
static const Engine::Described<Magnetizable> magnetizable;

// Magnetizer

void Magnetizer::OnEnabled() {
    MagnetizerDisabled();
    if (_isSneakersMagnet)
        return;
    _enabling = Subscribe(_enableChannel, {this, &Magnetizer::MagnetizerEnabled});
    _disabling = Subscribe(_disableChannel, {this, &Magnetizer::MagnetizerDisabled});
}
void Magnetizer::OnDisabled() {
    _enabling.End();
    _disabling.End();
}
void Magnetizer::MagnetizerEnabled() { _collider->SetEnabled(true); }
void Magnetizer::MagnetizerDisabled() { _collider->SetEnabled(false); }

void Magnetizer::AddMagnetOwner(const Engine::EngineObject& owner) {
    if (Common::AddOnce(_magnetOwners, owner.Handle()))
        RefreshState();
    else
        Engine::LogWarning("Attempting to add magnet owner twice");
}
void Magnetizer::RemoveMagnetOwner(const Engine::EngineObject& owner) {
    if (std::erase(_magnetOwners, owner.Handle()) == 0)
        Engine::LogWarning("Attempting to remove unregistered magnet owner");
    else
        RefreshState();
}
// With two owners, removing one leaves the magnet on; removing the second turns it off.
void Magnetizer::RefreshState() { _collider->SetEnabled(!_magnetOwners.empty()); }

void Magnetizer::OnTriggerEnter(Engine::Collider& other) {
    const auto item = other.Object().Find<Magnetizable>(Engine::Scope::ActiveTree);
    if (!item || (_isSneakersMagnet && _characterMotor->IsFlying()))
        return;
    const auto goal = _characterGraphicsController->GetAttachPoint(_magnetizerAttachPoint);
    if (!goal)
        return;
    // The callback holds a Ref and not a bare pointer, as the magnetizer may be gone when the pull
    // ends.
    item->StartMagnetizer(*goal, _characterMotor->WorldBodyCenterPosition(), _speed * _characterMotor->SpeedModifier(),
                          _isSneakersMagnet, [self = Ref<Magnetizer>(this)](Magnetizable& pulled) {
                              if (self)
                                  self->HandleMagnetizeCompleted(pulled);
                          });
}
// A magnet whose object was switched off during the flight collects nothing.
void Magnetizer::HandleMagnetizeCompleted(Magnetizable& item) {
    if (Object().IsActiveInTree() && item.AssociatedPickup())
        item.AssociatedPickup()->PickUp(*_characterMotor);
}

void Describe(Engine::TypeBuilder<Magnetizer>& type) {
    using M = Magnetizer;
    type.Base<Engine::Component>()
        .Field<&M::_enableChannel>()
        .Field<&M::_disableChannel>()
        .Field<&M::_collider>()
        .Field<&M::_magnetizerAttachPoint>()
        .Field<&M::_speed>()
        .Field<&M::_characterMotor>()
        .Field<&M::_characterGraphicsController>()
        .Field<&M::_isSneakersMagnet>();
}
static const Engine::Described<Magnetizer> magnetizer;

}  // namespace QARVO::Dunrail
