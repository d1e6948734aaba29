#include "Screens/End/EndRunSequence.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Variables/Variables.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Run/CoreRunnerManager.h"
#include "UI/Line.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

static const RunSessionData& FinishedRun() { return AppManagers::CoreRunner().RunSessionData(); }
static int Owned(Meta::CurrencyType currency) {
    return Meta::ProfileManager::Current()->Wallet.GetCurrency(currency);
}

void EndRunSequence::StartSequence() {
    const RunSessionData& run = FinishedRun();
    const int coins = run.CoinsPickedUp(), keys = run.AvailableKeysForUse();
    const bool countsCoinsLast = _splitScoreFromCoinScore && coins > 0;
    _multiplierText->SetText(Line("x", AppManagers::ScoreMultiplier().BaseMultiplierSum()));
    Write();

    const auto trigger = [this](const char* name) { return [this, name] { _multiplierAnimator->SetTrigger(name); }; };
    std::vector<Engine::TweenStep> steps;
    steps.push_back({.wait = _initialDelay, .then = [this] { PopMultiplier(); }});
    steps.push_back({.wait = _multiplierPopDelay, .then = trigger("Shake")});
    steps.push_back({.start =
                         [this, points = run.PointsEarned(), all = run.EndGamePoints(), coins, countsCoinsLast] {
                             return countsCoinsLast || coins == 0 ? CreateScoreTween(points)
                                                                  : CreateSyncedCoinScoreTween(coins, all);
                         },
                     .then = trigger("Idle")});
    steps.push_back({.wait = _pauseBetweenCount});
    if (countsCoinsLast)
        steps.push_back({.start = [this, coins, all = run.EndGamePoints()] {
            return CreateSyncedCoinScoreTween(coins, all);
        }});
    if (keys > 0)
        steps.push_back({.start = [this, keys] { return CreateKeysTween(keys); }});
    _endRunSequence = Engine::TweenSequence(*this, std::move(steps));
}
void EndRunSequence::KillSequence() {
    _multiplierAnimator->SetTrigger("Idle");
    if (_endRunSequence.IsPlaying())
        ShowWalletInTopBar();
    _endRunSequence.Kill();
}
void EndRunSequence::SkipToEnd() {
    KillSequence();
    _currentScore = FinishedRun().EndGamePoints();
    _currentCoins = FinishedRun().TotalCoins();
    _multiplierText->SetText(Line("x", AppManagers::ScoreMultiplier().BaseMultiplierSum()));
    Write();
    ShowWalletInTopBar();
    _stopCoinCountup->Raise();
}

void EndRunSequence::PopMultiplier() {
    _multiplierAnimator->SetTrigger("Pop");
    _popMultiplierEvent->Raise();
}

/// Points, coins, and the top bar as it was before the run, with what has been counted since.
void EndRunSequence::Write() {
    const RunSessionData& run = FinishedRun();
    const int otherCoins = Owned(Meta::CurrencyType::Coins) - run.CoinsBeforeRun - run.CoinsPickedUp() - run.BonusCoins();
    _scoreValueText->SetText(LocalizationHelper::ToFormattedNumber(_currentScore));
    _coinValueText->SetText(Line(_currentCoins));
    _topBarCoins->SetValue(run.CoinsBeforeRun + _currentCoins + otherCoins);
    _topBarKeys->SetValue(run.KeysBeforeRun + _currentKeys);
}
void EndRunSequence::ShowWalletInTopBar() {
    _topBarCoins->SetValue(Owned(Meta::CurrencyType::Coins));
    _topBarKeys->SetValue(Owned(Meta::CurrencyType::Keys));
}

Engine::Tween EndRunSequence::CreateScoreTween(int target, Forced seconds) {
    const CountTime time{_minScoreCountTime, _scoreCountTimePerThousand, _scoreCountTimeCap, 1000};
    return Engine::TweenValue<int>(
        *this, [this] { return _currentScore; },
        [this](int score) {
            _currentScore = score;
            Write();
        },
        target, seconds.value_or(time.Of(target - _currentScore)));
}
Engine::Tween EndRunSequence::CreateCoinTween(int target) {
    const CountTime time{_minCoinCountTime, _coinCountTimePerHundred, _coinCountTimeCap, 100};
    const float seconds = time.Of(target - _currentCoins);
    _startCoinCountup->Raise(seconds);
    return Engine::TweenValue<int>(
        *this, [this] { return _currentCoins; },
        [this](int coins) {
            _currentCoins = coins;
            Write();
        },
        target, seconds, {.onDone = [this] { _stopCoinCountup->Raise(); }});
}
Engine::Tween EndRunSequence::CreateKeysTween(int target) {
    const CountTime time{_minKeysCounttime, _keysCountTimePerHundred, _keysCountTimeCap, 100};
    const float seconds = time.Of(target - _currentKeys);
    _startKeysCountup->Raise(seconds);
    return Engine::TweenValue<int>(
        *this, [this] { return _currentKeys; },
        [this](int keys) {
            _currentKeys = keys;
            Write();
        },
        target, seconds, {.onDone = [this] { _stopKeysCountup->Raise(); }});
}
Engine::Tween EndRunSequence::CreateSyncedCoinScoreTween(int targetCoins, int targetScore) {
    const CountTime time{_minCoinCountTime, _coinCountTimePerHundred, _coinCountTimeCap, 100};
    const float seconds = time.Of(targetCoins - _currentCoins);
    return Engine::TweenGroup({CreateCoinTween(targetCoins), CreateScoreTween(targetScore, seconds)});
}

void Describe(Engine::TypeBuilder<EndRunSequence>& type) {
    using Self = EndRunSequence;
    type.Base<Engine::Component>()
        .Field("_scoreValueText", &Self::_scoreValueText)
        .Field("_multiplierText", &Self::_multiplierText)
        .Field("_coinValueText", &Self::_coinValueText)
        .Field("_multiplierAnimator", &Self::_multiplierAnimator)
        .Field("_popMultiplierEvent", &Self::_popMultiplierEvent)
        .Field("_topBarCoins", &Self::_topBarCoins)
        .Field("_topBarKeys", &Self::_topBarKeys)
        .Field("_startCoinCountup", &Self::_startCoinCountup)
        .Field("_startKeysCountup", &Self::_startKeysCountup)
        .Field("_stopCoinCountup", &Self::_stopCoinCountup)
        .Field("_stopKeysCountup", &Self::_stopKeysCountup)
        .Field("_splitScoreFromCoinScore", &Self::_splitScoreFromCoinScore)
        .Field("_initialDelay", &Self::_initialDelay)
        .Field("_multiplierPopDelay", &Self::_multiplierPopDelay)
        .Field("_pauseBetweenCount", &Self::_pauseBetweenCount)
        .Field("_scoreCountTimePerThousand", &Self::_scoreCountTimePerThousand)
        .Field("_minScoreCountTime", &Self::_minScoreCountTime)
        .Field("_scoreCountTimeCap", &Self::_scoreCountTimeCap)
        .Field("_coinCountTimePerHundred", &Self::_coinCountTimePerHundred)
        .Field("_keysCountTimePerHundred", &Self::_keysCountTimePerHundred)
        .Field("_minCoinCountTime", &Self::_minCoinCountTime)
        .Field("_minKeysCounttime", &Self::_minKeysCounttime)
        .Field("_coinCountTimeCap", &Self::_coinCountTimeCap)
        .Field("_keysCountTimeCap", &Self::_keysCountTimeCap);
}
static const Engine::Described<EndRunSequence> endRunSequenceDescription;

}  // namespace QARVO::Dunrail
