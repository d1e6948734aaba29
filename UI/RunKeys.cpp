/*
 * Starts the boosters of a run from keys or from the buttons on the screen that stand for them.
 * Entering play or completing the tutorial opens the offer once per run by starting two timers in
 * the booster system. While such a timer is above zero and the other conditions hold, OnUpdate
 * passes a press on to that system. The state "Reset" makes the offer possible again.
 */
#include "UI/RunKeys.h"

#include "Components/VisualStateMachine/StateMachine.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Variables/Variables.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Powers/BoosterSystem.h"
#include "RunnerCore/Powers/PowerSystem.h"
#include "RunnerCore/Run/RunStateSystem.h"
#include "RunnerCore/Run/TutorialSystem.h"

namespace QARVO::Dunrail {

using Engine::Key;

// The static empty string lets a reference be returned even when no machine is running.
const std::string& RunKeys::RunState() const {
    static const std::string none;
    return _runStateSystem->IsRunning() ? _runStateSystem->Machine()->CurrentState().ID() : none;
}

void RunKeys::OnReady() {
    _runPlayStateEntered->AddListener({this, &RunKeys::OfferBoosters});
    _tutorialSystem->TutorialCompleted.Add({this, &RunKeys::OfferBoosters});
}

void RunKeys::OnUpdate() {
    const std::string& state = RunState();
    if (state == "Reset")
        _hasOfferedBoosters = false;
    if (state == "EnterRun" || state == "Playing") {
        if (OffersHeadstart() && WentDown(Key('H')))
            _boosterSystem->TryToUseHeadstart();
        if (OffersScoreBooster() && WentDown(Key('B')))
            _boosterSystem->TryToUseScoreBooster();
    }
    // Cleared in whatever state, so a press counts for one update at most and one made outside a
    // run isn't kept for later.
    _button = Key::None;
}

/// There is no shop yet, so only what he owns.
static bool Owns(Meta::CurrencyType booster) {
    const Meta::ProfileModel* profile = Meta::ProfileManager::Current();
    return profile && profile->Wallet.HasCurrency(booster);
}
bool RunKeys::OffersHeadstart() const {
    return _isAlive->Value() && _boosterSystem->HeadstartViewTimer > 0.0f &&
           Owns(Meta::CurrencyType::HeadStarts) && !_boosterSystem->HeadstartMaxed() &&
           !_powerSystem->IsFlightPowerActive();
}
bool RunKeys::OffersScoreBooster() const {
    return _isAlive->Value() && _boosterSystem->ScoreBoosterViewTimer > 0.0f &&
           Owns(Meta::CurrencyType::ScoreBoosters) && !_boosterSystem->ScoreBoosterMaxed();
}
void RunKeys::OfferBoosters() {
    // The tutorial is asked first, so the flag stays false during it and TutorialCompleted can
    // still make the offer. The exchange then lets only the first call of a run through.
    if (_tutorialSystem->IsRunTutorialActive() || std::exchange(_hasOfferedBoosters, true))
        return;
    _boosterSystem->StartHeadstartTimer();
    _boosterSystem->StartScoreBoosterTimer();
}

void Describe(Engine::TypeBuilder<RunKeys>& type) {
    type.Base<Engine::Component>()
        .Field("_runStateSystem", &RunKeys::_runStateSystem)
        .Field("_boosterSystem", &RunKeys::_boosterSystem)
        .Field("_powerSystem", &RunKeys::_powerSystem)
        .Field("_tutorialSystem", &RunKeys::_tutorialSystem)
        .Field("_runPlayStateEntered", &RunKeys::_runPlayStateEntered)
        .Field("_isAlive", &RunKeys::_isAlive);
}
static const Engine::Described<RunKeys> runKeys;

}  // namespace QARVO::Dunrail
