#include "UI/RunKeys.h"

#include "App/AppManagers.h"
#include "Components/VisualStateMachine/StateMachine.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Variables/Variables.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/RunConfiguration.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Powers/BoosterSystem.h"
#include "RunnerCore/Powers/PowerSystem.h"
#include "RunnerCore/Run/CoreRunnerManager.h"
#include "RunnerCore/Run/ReviveSystem.h"
#include "RunnerCore/Run/RunStateSystem.h"
#include "RunnerCore/Run/TutorialSystem.h"

namespace QARVO::Dunrail {

using Engine::Key;
using Meta::AppManagers;

static const Meta::Data::ReviveCostsData& ReviveCosts() {
    return Meta::GameDataManager::Instance().RunConfiguration()->ReviveCosts;
}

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
    if (state != "Dead")
        _secondsToAnswer = ReviveCosts().ReviveTime;

    if (state == "Reset")
        StartNextRun();
    else if (state == "EnterRun" || state == "Playing")
        Play();
    else if (state == "Dead")
        AnswerDeath();
    _button = Key::None;
}

void RunKeys::StartNextRun() {
    _hasOfferedBoosters = false;
    if (!_wantsNextRun)
        return;
    _muteSprayCan->SetValue(true);
    if (_preparingRun->Value())
        return;
    _wantsNextRun = false;
    _playerStartedRun->Raise();
}

void RunKeys::Play() {
    if (WentDown(Key('P')))
        _playerPausedRun->Raise();
    if (OffersHeadstart() && WentDown(Key('H')))
        _boosterSystem->TryToUseHeadstart();
    if (OffersScoreBooster() && WentDown(Key('B')))
        _boosterSystem->TryToUseScoreBooster();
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
    if (_tutorialSystem->IsRunTutorialActive() || std::exchange(_hasOfferedBoosters, true))
        return;
    _boosterSystem->StartHeadstartTimer();
    _boosterSystem->StartScoreBoosterTimer();
}

bool RunKeys::CanLeaveResult() const {
    return ReviveCosts().ReviveTime - _secondsToAnswer >= ReviveCosts().MinTimeToDismiss;
}
float RunKeys::TimeToAnswer() const { return std::max(0.0f, _secondsToAnswer / ReviveCosts().ReviveTime); }
void RunKeys::AnswerDeath() {
    const bool isConfirmed = WentDown(Key::Enter);
    if (!_isLookingAway)
        _secondsToAnswer -= Engine::Time::Delta();
    const int cost = _reviveSystem->ReviveCost();
    if (WentDown(Key('R')) && _reviveSystem->IsOfferedForKeys() &&
        AppManagers::CoreRunner().GetAvailableKeysForUse() >= cost) {
        AppManagers::CoreRunner().ConsumeKeys(cost);
        _reviveSystem->OnRevivedWithCurrency();
        _playerRevived->Raise();
        return;
    }
    if ((isConfirmed && CanLeaveResult()) || _secondsToAnswer <= 0.0f) {
        _wantsNextRun = isConfirmed;
        _playerQuitRun->Raise();
    }
}

void Describe(Engine::TypeBuilder<RunKeys>& type) {
    type.Base<Engine::Component>()
        .Field("_runStateSystem", &RunKeys::_runStateSystem)
        .Field("_reviveSystem", &RunKeys::_reviveSystem)
        .Field("_boosterSystem", &RunKeys::_boosterSystem)
        .Field("_powerSystem", &RunKeys::_powerSystem)
        .Field("_tutorialSystem", &RunKeys::_tutorialSystem)
        .Field("_playerStartedRun", &RunKeys::_playerStartedRun)
        .Field("_playerPausedRun", &RunKeys::_playerPausedRun)
        .Field("_playerRevived", &RunKeys::_playerRevived)
        .Field("_playerQuitRun", &RunKeys::_playerQuitRun)
        .Field("_runPlayStateEntered", &RunKeys::_runPlayStateEntered)
        .Field("_preparingRun", &RunKeys::_preparingRun)
        .Field("_isAlive", &RunKeys::_isAlive)
        .Field("_muteSprayCan", &RunKeys::_muteSprayCan);
}
static const Engine::Described<RunKeys> runKeys;

}  // namespace QARVO::Dunrail
