/*
 * Collects a pickup in steps: PickUp hands over to the virtual OnPickedUp, which raises the pickup
 * event for a living runner and then despawns the root through the pool. A coin first sounds and
 * reports its worth, then lets the base do the rest. A season token listens while enabled for the
 * end of the season's supply, which despawns it too.
 */
#include "RunnerCore/Track/Pickups/Pickup.h"

#include "App/AppManagers.h"
#include "Components/Pools/PoolManager.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Variables/Variables.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Presentation/Effects/PickupEffects.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Powers/ActivePowerups.h"
#include "RunnerCore/Track/Spawning/CurveSpawner.h"

namespace QARVO::Dunrail {

// Without an _isAlive variable the runner counts as dead, so neither the pickup event nor the coin
// sound is raised.
bool Pickup::IsRunnerAlive() const { return _isAlive && _isAlive->Value(); }
void Pickup::PickUp(CharacterMotor& /*motor*/) { OnPickedUp(); }
void Pickup::OnPickedUp() {
    if (IsRunnerAlive() && _onPickupEvent)
        _onPickupEvent->Raise();
    Despawn();
}
void Pickup::Despawn() {
    if (_pickupRootTransform)
        Components::PoolManager::Despawn(_pickupRootTransform->Object());
    else
        Engine::LogWarning(
            Engine::Format("Pickup [{0}] does not have a root transform defined. Can't despawn properly!", Name()));
}

void CoinPickup::OnPickedUp() {
    if (IsRunnerAlive() && _pickupAudioEvent)
        _pickupAudioEvent->Raise(IsInAir);
    NotifyCoinsCollected();
    // Last, because the base gives the object back to its pool.
    Pickup::OnPickedUp();
}
void CoinPickup::NotifyCoinsCollected() {
    // The two doublings multiply: 1 coin plain, 2 with the powerup or the upgrade, 4 with both.
    int amount = _activePowerups && _activePowerups->DoubleCoinsPowerupActive->Value() ? 2 : 1;
    const auto* profile = Meta::ProfileManager::Current();
    if (profile && profile->Upgrades.DoubleCoinsActive)
        amount *= 2;
    if (_coinsCollectedEvent)
        _coinsCollectedEvent->Raise(amount);
}

void SeasonTokenPickup::OnEnabled() {
    _outOfTokens = Meta::AppManagers::SeasonHunt().SeasonHuntOutOfTokens.Subscribe({this, &SeasonTokenPickup::Despawn});
}
void SeasonTokenPickup::OnDisabled() { _outOfTokens.End(); }
// Ending the subscription first keeps Despawn from running twice if raising the pickup event leads
// to the out-of-tokens event.
void SeasonTokenPickup::OnPickedUp() {
    _outOfTokens.End();  // the last one goes anyway
    Pickup::OnPickedUp();
}

void Describe(Engine::TypeBuilder<Pickup>& type) {
    type.Base<Engine::Component>()
        .Field<&Pickup::IsInAir>()
        .Field<&Pickup::_onPickupEvent>()
        .Field<&Pickup::_pickupRootTransform>()
        .Field<&Pickup::_isAlive>()
        .Field<&Pickup::_rotator>();
}
static const Engine::Described<Pickup> pickupType;

void Describe(Engine::TypeBuilder<CoinPickup>& type) {
    type.Base<Pickup>()
        .Field("_curveItemRepositioner", &CoinPickup::CurveItemRepositioner)
        .Field<&CoinPickup::_pickupAudioEvent>()
        .Field<&CoinPickup::_activePowerups>()
        .Field<&CoinPickup::_coinsCollectedEvent>();
}
static const Engine::Described<CoinPickup> coinPickup;

void Describe(Engine::TypeBuilder<SeasonTokenPickup>& type) { type.Base<Pickup>(); }
static const Engine::Described<SeasonTokenPickup> seasonTokenPickup;

}  // namespace QARVO::Dunrail
