#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "RunnerCore/Character/Motor/MotorNames.h"

namespace QARVO::Common {
class BoolVariable;
class EventChannel;
class EventChannelBool;
class EventChannelInt;
}  // namespace QARVO::Common

namespace QARVO::Dunrail {

class ActivePowerups;
class CurveItemRepositioner;
class PickupRotator;

/// Something that the runner collects by running through it.
class Pickup : public Engine::Component {
public:
    virtual void PickUp(CharacterMotor& motor);
    virtual void OnPickedUp();  // also after his death, when nobody hears of it
    void Despawn();

    const Engine::Ref<PickupRotator>& Rotator() const { return _rotator; }

    bool IsInAir = false;  // a coin up there sounds different

protected:
    bool IsRunnerAlive() const;

private:
    friend void Describe(Engine::TypeBuilder<Pickup>& type);

    // Set in content.
    Engine::Ref<Common::EventChannel> _onPickupEvent;
    Engine::Ref<Engine::Transform> _pickupRootTransform;  // goes back to its pool
    Engine::Ref<Common::BoolVariable> _isAlive;
    Engine::Ref<PickupRotator> _rotator;
};

class CoinPickup final : public Pickup {
public:
    void OnPickedUp() override;
    void NotifyCoinsCollected();  // 1, or more when coins count double

    Engine::Ref<CurveItemRepositioner> CurveItemRepositioner;  // on its object; may be none

private:
    friend void Describe(Engine::TypeBuilder<CoinPickup>& type);

    // Set in content.
    Engine::Ref<Common::EventChannelBool> _pickupAudioEvent;
    Engine::Ref<ActivePowerups> _activePowerups;
    Engine::Ref<Common::EventChannelInt> _coinsCollectedEvent;
};

/// Goes when the season has no more of its kind.
class SeasonTokenPickup final : public Pickup {
public:
    void OnPickedUp() override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Engine::Subscription _outOfTokens;
};

}  // namespace QARVO::Dunrail
