/*
 * Spends head starts and score boosters in a run and carries a head start from its use to its
 * landing. A use raises a tier in the powerups asset and asks the track for a landing by event;
 * the answer reaches HandleLandingPlaced, which starts or extends the flight. The motor's finish
 * event, or a landing that doesn't fit, leads to EndHeadstart. A tier above zero is what marks a
 * head start as active, so it is raised before the flight is prepared and cleared only after the
 * invincibility is given back.
 */
#include "RunnerCore/Powers/BoosterSystem.h"

#include "App/AppManagers.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Random/QarvoRandomContainer.h"
#include "Foundation/Variables/Variables.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Character/Motor/SpecialStates.h"
#include "RunnerCore/Powers/ActivePowerups.h"
#include "RunnerCore/Track/Chunks/WorldConstants.h"
#include "RunnerCore/Track/Entities/AutoDespawner.h"
#include "RunnerCore/Track/Route/RouteGenerationSystem.h"
#include "RunnerCore/Track/Spawning/SpawnController.h"
#include "RunnerCore/Track/Spawning/Spawner.h"
#include "Screens/Shop/NotEnoughCurrencySystem.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;
using Meta::CurrencyType;
using RunnerCore::Character::FlyingState;

void BoosterSystem::Initialize() {
    AppManagers::CoreRunner().RunMultiplier().AssignScoreBoosterMultipliers(_boosterTierMultiplier);
    ResetBoosters();
    // The two activation events go straight to the use methods and so never touch the wallet. A
    // revive opens both offers again, each after its own check.
    _uses = {_activateHeadstartEvent->Subscribe({this, &BoosterSystem::UseHeadstart}),
             _activateScoreBoosterEvent->Subscribe({this, &BoosterSystem::UseScoreBooster}),
             _playerQuitRunEvent->Subscribe({this, &BoosterSystem::HandleQuit}),
             _playerRevived->Subscribe({this, &BoosterSystem::StartHeadstartTimer}),
             _playerRevived->Subscribe({this, &BoosterSystem::StartScoreBoosterTimer})};
}

void BoosterSystem::OnDisabled() { _uses.clear(); }

// Clears values only. An active head start has to go through EndHeadstart first: once the tier is
// 0, nothing here would give back its invincibility.
void BoosterSystem::ResetBoosters() {
    _activePowerups->HeadstartTier->SetValue(0);
    _activePowerups->ScoreBoosterTier->SetValue(0);
    _currentHeadstartDuration->SetValue(0.0f);
    HeadstartViewTimer = ScoreBoosterViewTimer = 0.0f;
}

int BoosterSystem::GetHeadstartTier() const { return _activePowerups->HeadstartTier->Value(); }
int BoosterSystem::ScoreBoosterTier() const { return _activePowerups->ScoreBoosterTier->Value(); }
// The gain is the step between two tiers, not the total: if tier one multiplies by 5 and tier two
// by 6, the second booster adds 1.
int BoosterSystem::NextScoreBoosterGain() const {
    const CoreRunMultiplier& multiplier = AppManagers::CoreRunner().RunMultiplier();
    return multiplier.ScoreBoosterMultiplier(ScoreBoosterTier() + 1) -
           multiplier.ScoreBoosterMultiplier(ScoreBoosterTier());
}
const HeadstartTier& BoosterSystem::CurrentHeadstartConfig() const {
    // Tiers count from 1, the list from 0. This needs an active head start: at tier 0 the index -1
    // becomes a huge unsigned number and at() throws.
    return _headstartTiers.at(GetHeadstartTier() - 1);
}
CharacterMotor& BoosterSystem::Motor() const { return *_mainCharacterSystem->MainCharacter()->Motor(); }
CharacterStumble& BoosterSystem::Stumble() const { return *_mainCharacterSystem->MainCharacter()->Stumble(); }

// Offers

bool BoosterSystem::CanUseBooster(CurrencyType currency) const {
    const Meta::ProfileModel* const profile = Meta::ProfileManager::Current();
    // Without a profile only the run's own permission counts.
    return (profile && profile->Wallet.HasCurrency(currency)) || AppManagers::CoreRunner().IsBoosterAllowed(currency);
}

void BoosterSystem::StartHeadstartTimer() {
    if (CanUseBooster(CurrencyType::HeadStarts))
        HeadstartViewTimer = _boosterViewWindow;
}

void BoosterSystem::StartScoreBoosterTimer() {
    // Unlike the head start offer, which is left as it is when it can't be made, this one is
    // closed: a revive at tier 3 sets its timer to 0.
    const bool isOffered = CanUseBooster(CurrencyType::ScoreBoosters) && !ScoreBoosterMaxed();
    ScoreBoosterViewTimer = isOffered ? _boosterViewWindow : 0.0f;
}

// Takes one, or shows where to get more. What is bought there is offered again, not used.
bool BoosterSystem::TakeFromWallet(CurrencyType booster, float BoosterSystem::* offer) {
    const Meta::ProfileModel* const profile = Meta::ProfileManager::Current();
    if (profile && profile->Wallet.HasCurrency(booster)) {
        AppManagers::CoreRunner().ConsumeBooster(booster);
        return true;
    }
    // The member pointer names the timer that belongs to the booster, so one callback serves both
    // offers. Without a purchase that timer is left alone.
    _notEnoughCurrencySystem->Show(booster, [self = Engine::Ref(*this), offer](bool hasBought) {
        self->_notEnoughCurrencySystem->Dismiss(true);
        if (hasBought)
            (*self).*offer = self->_boosterViewWindow;
    });
    return false;
}

void BoosterSystem::TryToUseHeadstart() {
    // The cap is checked first, and && stops there: at tier 3 nothing is taken from the wallet and
    // no shop opens.
    if (!HeadstartMaxed() && TakeFromWallet(CurrencyType::HeadStarts, &BoosterSystem::HeadstartViewTimer))
        UseHeadstart();
}

void BoosterSystem::TryToUseScoreBooster() {
    if (!ScoreBoosterMaxed() && TakeFromWallet(CurrencyType::ScoreBoosters, &BoosterSystem::ScoreBoosterViewTimer))
        UseScoreBooster();
}

void BoosterSystem::UseScoreBooster() {
    if (ScoreBoosterMaxed()) {
        Engine::LogWarning("Attempting to increase the score booster tier higher than 3! This should never happen");
        return;
    }
    ScoreBoosterViewTimer = _boosterViewWindow;
    // Raised before the event, so listeners already read the new tier.
    _activePowerups->ScoreBoosterTier->SetValue(ScoreBoosterTier() + 1);
    Raise(_scoreBoosterAddedEvent);
}

// Head starts

void BoosterSystem::UseHeadstart() {
    if (HeadstartMaxed()) {
        Engine::LogWarning("Attempting to increase the headstart tier higher than 3! This should never happen");
        return;
    }
    HeadstartViewTimer = _boosterViewWindow;
    _activePowerups->HeadstartTier->SetValue(GetHeadstartTier() + 1);
    // Only the step from 0 to 1 prepares a flight. Later uses keep the start position and the
    // elapsed time, because the landing of a higher tier is still measured from the first use.
    if (GetHeadstartTier() == 1) {
        _headstartEngagedEvent->Raise();
        PrepareFlight();
    } else {
        _headstartIncreasedEvent->Raise();
    }
    ScheduleLanding();
}

void BoosterSystem::PrepareFlight() {
    _flightEnd = Motor().Events()->OnFlightFinished.Subscribe({this, &BoosterSystem::HandleFlightFinished});
    _headstartTime = 0.0f;
    _startZ = Motor().WorldPlacerPosition().z;
    // Full from the start, since the update writes this share only while the motor is in its
    // flying state.
    _currentHeadstartDuration->SetValue(1.0f);
    Stumble().AddInvincibilityOwner(*this);
    // Reads the height of the current tier, so the tier must be at least 1 by now.
    PlaceLandingPowerups();
}

void BoosterSystem::ScheduleLanding() {
    const HeadstartTier& tier = CurrentHeadstartConfig();
    // One subscription serves all open requests: after two quick uses the count is 2, and the
    // first answer lowers it to 1 without ending the subscription. Counting and subscribing come
    // before the event, so an answer given while it is being raised is heard too.
    if (_openLandings++ == 0)
        _landings = _landingPlacedEvent->Subscribe({this, &BoosterSystem::HandleLandingPlaced});
    // The time left at this tier's speed gives the distance still to fly. At z 500, 2 seconds into
    // a tier of 10 seconds at speed 100, with the route starting at z 200, it asks for 500 + 8 *
    // 100 - 200 = 1100.
    _scheduleLandingEvent->Raise(Motor().WorldPlacerPosition().z + (tier.Duration - _headstartTime) * tier.FlightSpeed -
                                 _routeGenerationSystem->StartPos().z);
}

void BoosterSystem::HandleLandingPlaced(float landing) {
    if (--_openLandings == 0)
        _landings.End();
    if (!HeadstartActive())
        return;
    const HeadstartTier& tier = CurrentHeadstartConfig();
    // This is the whole flight from the first use, not the rest of it: from z 500 to a landing at
    // 1500 at speed 100 it is 10 seconds, however many have passed.
    const float flightTime = (landing - _startZ) / tier.FlightSpeed;
    // Gives up if the runner is dead, if the flight would be over by the end of the climb, or if
    // the landing isn't ahead of him. With 1.5 seconds of climbing at speed 100, a landing 150
    // units from the start is still refused.
    if (!Stumble().IsAlive() || flightTime <= _heightAdjustTime || landing <= Motor().WorldPlacerPosition().z) {
        EndHeadstart();
        return;
    }
    if (Motor().IsFlying())
        Motor().ExtendFlight(tier.Height, flightTime, tier.FlightSpeed);
    else
        Motor().Fly(tier.Height, flightTime, tier.FlightSpeed, _heightAdjustTime);
    MoveLandingPowerups(landing);
}

void BoosterSystem::HandleFlightFinished() {
    // The speed offset must be read before EndHeadstart, which sets the tier to 0 and leaves no
    // config to look up. EndHeadstart also drops our own subscription, so raising the event below
    // doesn't lead back here.
    if (HeadstartActive()) {
        Motor().AdjustSpeedTarget(CurrentHeadstartConfig().LandSpeedOffset);
        _speedChangeEventChannel->Raise();
    }
    EndHeadstart();
    Motor().Events()->OnFlightFinished.Raise();  // others may have heard of it already, and bear it
    Motor().SetIsFlying(false);
}

void BoosterSystem::EndHeadstart() {
    _flightEnd.End();  // first: we may be about to raise that event ourselves
    _landings.End();
    // A count left over from unanswered requests would keep the next ScheduleLanding from
    // subscribing.
    _openLandings = 0;
    if (HeadstartActive())  // a jetpack's flight may have been ended
        Stumble().RemoveInvincibilityOwner(*this);
    // Raised while the tier still stands, so listeners can read which one has ended. It is raised
    // without an active head start too.
    _headstartEndedEvent->Raise();
    _activePowerups->HeadstartTier->SetValue(0);
    _currentHeadstartDuration->SetValue(0.0f);  // it may never have taken off
}

void BoosterSystem::FinishFlightIfNeeded() {
    if (Motor().IsFlying())
        HandleFlightFinished();  // also a jetpack's: who shows flights hears of the end of each
    else if (HeadstartActive())
        EndHeadstart();  // he was still waiting for a place to land
}

void BoosterSystem::HandleQuit() {
    if (_despawner)
        _despawner->DespawnAll();
    if (HeadstartActive())
        EndHeadstart();
    ResetBoosters();
}

void BoosterSystem::UpdateBoosterSystem() {
    if (_runPaused->Value())
        return;
    const float frameTime = Engine::Time::Delta();
    HeadstartViewTimer -= frameTime;
    ScoreBoosterViewTimer -= frameTime;

    // Outside the flying state the flight clock stands still, so waiting for a landing uses up
    // none of the tier's duration.
    const auto* const flight = HeadstartActive() ? Motor().CurrentStateAs<FlyingState>() : nullptr;
    if (!flight)
        return;
    // Shortly before the landing a flight can't be made longer any more.
    if (HeadstartViewTimer > 0.0f && _headstartTime / CurrentHeadstartConfig().Duration >= 0.8f)
        HideHeadstart();
    _headstartTime += frameTime;
    // A flight delta of 0.25 leaves 0.75; past the end the share stays at 0.
    _currentHeadstartDuration->SetValue(std::max(0.0f, 1.0f - flight->FlightDelta()));
}

// What waits at the landing

void BoosterSystem::PlaceLandingPowerups() {
    if (_despawner)
        _despawner->DespawnAll();
    _spawnedPowerups.clear();
    _qarvoRandom->Random().Shuffle(_spawnIds);
    // Each head start gets its own despawner as parent of its powerups. WorldReposition shifts
    // them through it, and MoveLandingPowerups tells by it which ones are still waiting.
    _despawner = Engine::Copy(*_despawnerTemplate);

    const float height = CurrentHeadstartConfig().Height;
    // A first guess by the motor; HandleLandingPlaced moves the powerups once the track has
    // answered.
    const float landing = Motor().LandingPoint();
    // Lanes -1, 0 and 1 take the shuffled ids 0, 1 and 2, so with a cell width of 20 they stand at
    // x -20, 0 and 20. With two ids the last lane stays empty; ids beyond the third are not
    // spawned.
    for (int lane = -1; lane <= 1 && lane + 1 < std::ssize(_spawnIds); ++lane) {
        SingleSpawner& spawner = *_spawnIds[lane + 1]->GetSpawner();
        spawner.Spawn({WorldConstants::CellWidth * static_cast<float>(lane), height, landing},
                      _despawner->GetTransform());
        if (spawner.SpawnedTransform)
            _spawnedPowerups.push_back(spawner.SpawnedTransform);
    }
    MoveLandingPowerups(landing);
}

void BoosterSystem::MoveLandingPowerups(float landing) {
    for (const auto& powerup : _spawnedPowerups) {
        // One that was taken may lie on a piece of track by now.
        if (!powerup || !_despawner || powerup->GetTransform().Parent() != &_despawner->GetTransform())
            continue;
        // Only z changes; x and y hold the lane and the flight height.
        const Engine::Vec3 position = powerup->GetTransform().Position();
        powerup->GetTransform().SetPosition({position.x, position.y, landing});
    }
    // Every id is reported at the new place, even one that spawned nothing or was already taken.
    for (const auto& id : _spawnIds)
        _spawnController->NotifySpawnIDUsed(id, landing);
}

void BoosterSystem::WorldReposition(float amount) {
    // Has to move with the world, since the flight time comes from landing minus start: after a
    // shift of 1000, a start at 1500 and a landing at 2500 become 500 and 1500, still 1000 apart.
    _startZ -= amount;
    if (_despawner)
        _despawner->GetTransform().SetPosition(_despawner->GetTransform().Position() -
                                               Engine::Vec3{0.0f, 0.0f, amount});
}

static void Describe(Engine::TypeBuilder<HeadstartTier>& type) {
    type.Field<&HeadstartTier::Duration>()
        .Field<&HeadstartTier::FlightSpeed>()
        .Field<&HeadstartTier::LandSpeed>()
        .Field<&HeadstartTier::LandSpeedOffset>()
        .Field<&HeadstartTier::Height>();
}
static const Engine::Described<HeadstartTier> tier;

// Covers what content sets. Offer timers, the landing count, subscriptions and spawned objects
// belong to a run and stay out.
void Describe(Engine::TypeBuilder<BoosterSystem>& type) {
    type.Base<Common::DataAssetSystem>()
        .Field<&BoosterSystem::_activePowerups>()
        .Field<&BoosterSystem::_mainCharacterSystem>()
        .Field<&BoosterSystem::_routeGenerationSystem>()
        .Field<&BoosterSystem::_notEnoughCurrencySystem>()
        .Field<&BoosterSystem::_runPaused>()
        .Field<&BoosterSystem::_boosterViewWindow>()
        .Field<&BoosterSystem::_activateHeadstartEvent>()
        .Field<&BoosterSystem::_headstartEngagedEvent>()
        .Field<&BoosterSystem::_headstartIncreasedEvent>()
        .Field<&BoosterSystem::_headstartEndedEvent>()
        .Field<&BoosterSystem::_scheduleLandingEvent>()
        .Field<&BoosterSystem::_landingPlacedEvent>()
        .Field<&BoosterSystem::_playerQuitRunEvent>()
        .Field<&BoosterSystem::_playerRevived>()
        .Field<&BoosterSystem::_speedChangeEventChannel>()
        .Field<&BoosterSystem::_heightAdjustTime>()
        .Field<&BoosterSystem::_headstartTiers>()
        .Field<&BoosterSystem::_currentHeadstartDuration>()
        .Field<&BoosterSystem::_qarvoRandom>()
        .Field<&BoosterSystem::_spawnController>()
        .Field<&BoosterSystem::_spawnIds>()
        .Field<&BoosterSystem::_despawnerTemplate>()
        .Field<&BoosterSystem::_activateScoreBoosterEvent>()
        .Field<&BoosterSystem::_scoreBoosterAddedEvent>()
        .Field<&BoosterSystem::_boosterTierMultiplier>();
}
static const Engine::Described<BoosterSystem> boosters;

}  // namespace QARVO::Dunrail
