#pragma once

#include "Engine/Component.h"
#include "RunnerCore/Character/DeathCause.h"
#include "RunnerCore/Character/Entities/PickupEvents.h"

namespace QARVO::Common {
class BoolVariable;
class EventChannel;
}  // namespace QARVO::Common

namespace QARVO::Dunrail {

class CharacterGraphicsController;
class CharacterStumble;
class DunrailEntity;
class Magnetizer;

/// The runner: the root of all that belongs to him. Turns what his motor hits into stumbles and deaths.
class CharacterInfo final : public Engine::Component {
public:
    void Initialize(Engine::Vec3 origin);   // once everything has loaded
    void PreRunSetup(Engine::Vec3 origin);  // before each run

    const Engine::Ref<CharacterMotor>& Motor() const { return _characterMotor; }
    const Engine::Ref<CharacterStumble>& Stumble() const { return _characterStumble; }
    const Engine::Ref<CharacterGraphicsController>& Graphics() const { return _graphicsController; }
    const Engine::Ref<Magnetizer>& JumpMagnet() const { return _jumpMagnet; }

    Engine::Event<> OnReset;  // before each run
    EntityPickedUpEvent OnEntityPickedUp;
    PowerupPickedUpEvent OnPowerupPickedUp;
    Engine::Signal<Engine::Ref<DunrailEntity>> OnKnockingOver;  // the barrier that he stumbled over; one still sees it

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<CharacterInfo>& type);

    void StumbleOver(const CollisionEventData& hit);
    void KnockOver();
    void PutBack();
    void RunInto(const CollisionEventData& hit);
    void HandleKilled(const DeathCause& cause);
    void HandleLanding();
    void HandleFall();
    void StartPogostick();
    void EndPogostick();

    // Set in content.
    Engine::Ref<CharacterMotor> _characterMotor;
    Engine::Ref<CharacterStumble> _characterStumble;
    Engine::Ref<CharacterGraphicsController> _graphicsController;
    Engine::Ref<CharacterMotorEvents> _characterMotorEvents;
    Engine::Ref<Common::EventChannel> _characterDiedEvent;  // dead, and on the ground
    Engine::Ref<Common::EventChannel> _pogostickPickedUpEvent;
    Engine::Ref<Common::EventChannel> _pogostickFinishedEvent;
    Engine::Ref<Common::EventChannel> _gameEndedEvent;
    Engine::Ref<Common::EventChannel> _playerMovedEvent;  // a newcomer is taken back to where his lesson begins
    Engine::Ref<Common::EventChannel> _characterStumbleTwiceEvent;  // how he died
    Engine::Ref<Common::EventChannel> _characterHitEvent;
    Engine::Ref<Common::BoolVariable> _isAlive;  // the stumble rules write the same one
    Engine::Ref<Magnetizer> _jumpMagnet;

    bool _hasPogostick = false;
    Engine::Ref<DunrailEntity> _knockedOver;  // the last barrier that he stumbled over
};

}  // namespace QARVO::Dunrail
