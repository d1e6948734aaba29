#pragma once

#include "Engine/Event.h"
#include "Foundation/Systems/DataAssetSystem.h"
#include "GameData/Currency.h"
#include "RunnerCore/Character/Motor/MotorNames.h"

#include <vector>

namespace QARVO::Common {
class BoolVariable;
class EventChannel;
class EventChannelFloat;
class FloatVariable;
}  // namespace QARVO::Common

namespace QARVO::Dunrail {

class ActivePowerups;
class CharacterStumble;
class EventDespawner;
class MainCharacterSystem;
class NotEnoughCurrencySystem;
class QarvoRandomContainer;
class RouteGenerationSystem;
class SpawnController;
class SpawnID;

/// A head start at one tier.
struct HeadstartTier {
    float Duration = 0.0f;         // seconds
    float FlightSpeed = 0.0f;      // units a second
    float LandSpeed = 0.0f;        // nothing reads it
    float LandSpeedOffset = 0.0f;  // how much of the way to full speed is behind him when he lands
    float Height = 0.0f;
};

/// Head starts and score boosters, which the player spends in a run. Each use raises a tier, up to three.
///
/// A head start first asks for a place to land. The runner takes off once the track has it.
class BoosterSystem final : public Common::DataAssetSystem {
public:
    static constexpr int MaxBoosterTier = 3;

    void Initialize() override;
    void ResetBoosters();
    void UpdateBoosterSystem();  // once a frame of a run
    void WorldReposition(float amount);

    // The offers on the screen: seconds left; below zero there is none.

    void StartHeadstartTimer();
    void StartScoreBoosterTimer();
    void HideHeadstart() { HeadstartViewTimer = 0.0f; }
    float HeadstartViewTimer = 0.0f;
    float ScoreBoosterViewTimer = 0.0f;
    bool CanUseBooster(Meta::CurrencyType currency) const;

    // From the player's wallet, or free.

    void TryToUseHeadstart();
    void TryToUseScoreBooster();
    void UseHeadstart();
    void UseScoreBooster();

    void FinishFlightIfNeeded();  // the run ends

    int GetHeadstartTier() const;
    int ScoreBoosterTier() const;
    int NextScoreBoosterGain() const;  // for the multiplier: the first adds far more than those on top of it
    bool HeadstartActive() const { return GetHeadstartTier() > 0; }
    bool ScoreBoosterActive() const { return ScoreBoosterTier() > 0; }
    bool HeadstartMaxed() const { return GetHeadstartTier() >= MaxBoosterTier; }
    bool ScoreBoosterMaxed() const { return ScoreBoosterTier() >= MaxBoosterTier; }

protected:
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<BoosterSystem>& type);

    const HeadstartTier& CurrentHeadstartConfig() const;
    CharacterMotor& Motor() const;
    CharacterStumble& Stumble() const;
    bool TakeFromWallet(Meta::CurrencyType booster, float BoosterSystem::* offer);

    void PrepareFlight();
    void ScheduleLanding();
    void HandleLandingPlaced(float landing);
    void HandleFlightFinished();
    void EndHeadstart();
    void HandleQuit();

    void PlaceLandingPowerups();
    void MoveLandingPowerups(float landing);

    // Set in content.
    Engine::Ref<ActivePowerups> _activePowerups;  // keeps the tiers
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
    Engine::Ref<RouteGenerationSystem> _routeGenerationSystem;
    Engine::Ref<NotEnoughCurrencySystem> _notEnoughCurrencySystem;
    Engine::Ref<Common::BoolVariable> _runPaused;
    float _boosterViewWindow = 5.0f;  // seconds that an offer stays
    Engine::Ref<Common::EventChannel> _activateHeadstartEvent;
    Engine::Ref<Common::EventChannel> _headstartEngagedEvent;
    Engine::Ref<Common::EventChannel> _headstartIncreasedEvent;
    Engine::Ref<Common::EventChannel> _headstartEndedEvent;
    Engine::Ref<Common::EventChannelFloat> _scheduleLandingEvent;  // a distance from the start of the route
    Engine::Ref<Common::EventChannelFloat> _landingPlacedEvent;    // world z
    Engine::Ref<Common::EventChannel> _playerQuitRunEvent;
    Engine::Ref<Common::EventChannel> _playerRevived;  // the panel that offers them is away until then
    Engine::Ref<Common::EventChannel> _speedChangeEventChannel;
    float _heightAdjustTime = 1.5f;  // seconds of climbing
    std::vector<HeadstartTier> _headstartTiers;
    Engine::Ref<Common::FloatVariable> _currentHeadstartDuration;  // the part of the flight that is left
    Engine::Ref<QarvoRandomContainer> _qarvoRandom;
    Engine::Ref<SpawnController> _spawnController;
    std::vector<Engine::Ref<SpawnID>> _spawnIds;  // what waits at the landing; three of them
    Engine::Ref<EventDespawner> _despawnerTemplate;
    Engine::Ref<Common::EventChannel> _activateScoreBoosterEvent;
    Engine::Ref<Common::EventChannel> _scoreBoosterAddedEvent;  // may be none
    std::vector<int> _boosterTierMultiplier{5, 6, 7};

    float _headstartTime = 0.0f;  // seconds since the first use
    float _startZ = 0.0f;         // where he was then
    int _openLandings = 0;        // asked for, and not placed yet
    std::vector<Engine::Ref<Engine::SceneObject>> _spawnedPowerups;
    Engine::Ref<EventDespawner> _despawner;
    std::vector<Engine::Subscription> _uses;
    Engine::Subscription _landings, _flightEnd;
};

}  // namespace QARVO::Dunrail
