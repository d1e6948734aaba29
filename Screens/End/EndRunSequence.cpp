/*
 * Plays the count-up of a finished run: multiplier, score, coins and keys, with the season
 * progress alongside. StartSequence shows the starting values, works out how long the count takes
 * and plays the list from Steps. The tweens move _currentScore, _currentCoins and _currentKeys,
 * and the Update methods turn these into texts and top bar values, so a number has to change
 * before its Update method is called. FinishCount jumps to the final values, while ShowBonusCoins
 * plays a second, shorter sequence after an ad. Both stop the running sequence first.
 */
#include "Screens/End/EndRunSequence.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Format.h"
#include "Engine/Routine.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Variables/Variables.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/End/EndRunCoins.h"
#include "Screens/End/RunWorth.h"
#include "Screens/Season/PresentSeason.h"
#include "Screens/Season/SeasonProgress.h"
#include "UI/Line.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

// These three read live data on each call, as a bonus or a purchase can change run, wallet and
// upgrades while the screen is open.
static const RunSessionData& FinishedRun() { return AppManagers::CoreRunner().RunSessionData(); }
static bool CoinsCountTwice() { return Meta::ProfileManager::Current()->Upgrades.DoubleCoinsActive; }
static int Owned(Meta::CurrencyType currency) { return Meta::ProfileManager::Current()->Wallet.GetCurrency(currency); }

// The coins' share is the end total minus the points earned by running: 8600 - 8000 gives a text
// for 600. A difference of 0 or less gives an empty text.
std::string PointsForCoins(const RunSessionData& run) {
    const int points = run.EndGamePoints() - run.PointsEarned();
    return points > 0 ? Engine::Format(LocalizationHelper::GetString("ui.end.coinPoints"),
                                       LocalizationHelper::ToFormattedNumber(points))
                      : "";
}

void EndRunSequence::StartSequence() {
    const RunSessionData& run = FinishedRun();
    const int coins = run.CoinsPickedUp();
    _multiplierText->SetText(Line("x", AppManagers::ScoreMultiplier().BaseMultiplierSum()));
    UpdateScore();
    UpdateCoins();
    UpdateKeys();
    if (CoinsCountTwice())
        _coinValueText->SetColor(_coinsColorAfterDoubling);
    _endRunCoinWidget->SequenceStarted();
    // Season progress uses this length, so it has to be known before the steps run. Split, or
    // without coins, the score takes its own time; coins add theirs. If both count together, only
    // the coin time applies, because the score then follows the coins' pace.
    _totalScoreCountDuration = 0.0f;
    if (_splitScoreFromCoinScore || coins == 0)
        _totalScoreCountDuration += ScoreCountTime().Of(run.PointsEarned() - _currentScore);
    if (coins > 0)
        _totalScoreCountDuration += CoinCountTime().Of(coins - _currentCoins);
    PrepareSeasonHuntProgress();
    _endRunSequence = Engine::TweenSequence(*this, Steps());
}

// Tweens are created inside the start functions, not while the list is built: creating one raises
// its start event and measures the distance from the number as it stands at that moment.
std::vector<Engine::TweenStep> EndRunSequence::Steps() {
    const RunSessionData& run = FinishedRun();
    const int coins = run.CoinsPickedUp(), keys = run.AvailableKeysForUse();
    const bool countsCoinsLast = _splitScoreFromCoinScore && coins > 0;
    const auto trigger = [this](const char* name) { return [this, name] { _multiplierAnimator->SetTrigger(name); }; };
    std::vector<Engine::TweenStep> steps;
    steps.push_back({.wait = _initialDelay, .then = [this] { PopMultiplier(); }});
    steps.push_back({.wait = _multiplierPopDelay, .then = [this] {
                         _multiplierAnimator->SetTrigger("Shake");
                         ShowSeasonHuntProgressAnimation();
                     }});
    // Take 8000 points earned, 8600 in the end and 120 coins. Split, the score first runs to 8000,
    // and after the pause coins run to 120 while the score goes on to 8600. Not split, this one
    // step takes coins to 120 and the score straight to 8600.
    steps.push_back({.start =
                         [this, points = run.PointsEarned(), all = run.EndGamePoints(), coins, countsCoinsLast] {
                             return countsCoinsLast || coins == 0 ? CreateScoreTween(points)
                                                                  : CreateSyncedCoinScoreTween(coins, all);
                         },
                     .then = trigger("Idle")});
    steps.push_back({.wait = _pauseBetweenCount});
    if (countsCoinsLast)
        steps.push_back(
            {.start = [this, coins, all = run.EndGamePoints()] { return CreateSyncedCoinScoreTween(coins, all); }});
    if (keys > 0)
        steps.push_back({.start = [this, keys] { return CreateKeysTween(keys); }});
    // Last, so that the offers of the coin widget wait until the counts are done.
    steps.push_back({.then = [this] { _endRunCoinWidget->SequenceEnded(); }});
    return steps;
}
// A count that is cut off leaves the top bar short, so it is set to the full wallet. This has to
// be asked before Kill, after which the sequence no longer plays.
void EndRunSequence::KillSequence() {
    _multiplierAnimator->SetTrigger("Idle");
    if (_endRunSequence.IsPlaying())
        ShowWalletInTopBar();
    _endRunSequence.Kill();
}
void EndRunSequence::FinishCount() {
    if (_endRunSequence.IsPlaying())
        SkipToEnd();
}
// Coins go to TotalCoins, not just to those picked up, because this can also cut off the count of
// a bonus. SequenceEnded is called here since the step that would do it was killed.
void EndRunSequence::SkipToEnd() {
    KillSequence();
    _currentScore = FinishedRun().EndGamePoints();
    _currentCoins = FinishedRun().TotalCoins();
    _currentKeys = FinishedRun().AvailableKeysForUse();
    _multiplierText->SetText(Line("x", AppManagers::ScoreMultiplier().BaseMultiplierSum()));
    UpdateScore();
    UpdateCoins();
    UpdateKeys();
    if (CoinsCountTwice() || FinishedRun().BonusCoins() > 0)
        _coinValueText->SetColor(_coinsColorAfterDoubling);
    // The stop events otherwise come from the end of each count, so they are raised directly for
    // counts that were cut short.
    _stopCoinCountup->Raise();
    _stopKeysCountup->Raise();
    if (_seasonHuntProgress) {
        _seasonHuntProgress->ShowSeasonHuntProgress();
        ShowSeasonIfItMoved();
    }
    _endRunCoinWidget->SequenceEnded();
}
// Goes back to the coins picked up and counts on to the total: with 120 picked up and a total of
// 240, the text waits at 120 for the delay and then runs to 240 while its colour changes. The
// bonus must be in the run's data and the wallet beforehand.
void EndRunSequence::ShowBonusCoins() {
    KillSequence();
    _currentScore = FinishedRun().EndGamePoints();
    _currentCoins = FinishedRun().CoinsPickedUp();
    UpdateScore();
    UpdateCoins();
    _endRunSequence = Engine::TweenSequence(
        *this, {{.wait = _bonusCoinDelay}, {.start = [this] {
                    return Engine::TweenGroup({CreateCoinTween(FinishedRun().TotalCoins()), CreateColorTween()});
                }}});
}

void EndRunSequence::PrepareSeasonHuntProgress() const {
    if (!_seasonHuntProgress)
        return;
    _seasonHuntProgress->PrepareSeasonHuntProgressAnimation();
    ShowSeasonIfItMoved();
}
/// It has when the run brought some of its tokens, or when a prize waits.
void EndRunSequence::ShowSeasonIfItMoved() const {
    const auto season = PresentSeason();
    const auto beforeRun = AppManagers::SeasonHunt().LastSeasonHuntProgressSnapshot;
    // Both a season and a snapshot from before the run are needed. With 40 tokens then and 45 now
    // it has moved; with 45 both times, only an unclaimed reward shows it.
    const bool hasMoved =
        season && beforeRun && (season->CurrentTokens() > beforeRun->CurrentTokens() || season->HasUnclaimedReward());
    _seasonHuntProgress->Object().SetActive(hasMoved);
    if (_insteadOfSeason)
        _insteadOfSeason->SetActive(!hasMoved);
}
/// The run's tokens are counted beside its points. A reward that waits since before is only shown off.
void EndRunSequence::ShowSeasonHuntProgressAnimation() {
    if (!_seasonHuntProgress || !_seasonHuntProgress->CurrentProgress())
        return;
    if (!_seasonHuntProgress->CurrentProgress()->HasUnclaimedReward())
        return _seasonHuntProgress->AnimateProgress(_totalScoreCountDuration);
    // The widget and the delay are passed as parameters, which the coroutine keeps in its frame.
    // Captures would belong to the temporary lambda and be gone after the first wait.
    Engine::Start(*this, [](Engine::Ref<SeasonHuntProgressWidget> widget, float delay) -> Engine::Routine {
        co_await Engine::Seconds(delay);
        widget->PlayClaimButtonPopAnimation();
    }(_seasonHuntProgress, _totalScoreCountDuration));
}

void EndRunSequence::PopMultiplier() {
    _multiplierAnimator->SetTrigger("Pop");
    _popMultiplierEvent->Raise();
}

void EndRunSequence::UpdateScore() {
    _scoreValueText->SetText(LocalizationHelper::ToFormattedNumber(_currentScore));
    _bestRun->ShowPoints(_currentScore);
}
/// All that a run brought is in the wallet already. The top bar lacks what isn't counted yet: so it begins with what he
/// had before, and with what boxes have added since.
void EndRunSequence::UpdateCoins() {
    const RunSessionData& run = FinishedRun();
    _coinValueText->SetText(Line(_currentCoins));
    _coinPointsText->SetText(_currentCoins > 0 ? PointsForCoins(run) : "");
    // With 1500 in the wallet and a run total of 200, the bar shows 1300 while _currentCoins is 0
    // and reaches 1500 when it is 200.
    _topBarCoins->SetValue(Owned(Meta::CurrencyType::Coins) - run.TotalCoins() + _currentCoins);
}
void EndRunSequence::UpdateKeys() {
    _topBarKeys->SetValue(Owned(Meta::CurrencyType::Keys) - FinishedRun().AvailableKeysForUse() + _currentKeys);
}
void EndRunSequence::ShowWalletInTopBar() {
    _topBarCoins->SetValue(Owned(Meta::CurrencyType::Coins));
    _topBarKeys->SetValue(Owned(Meta::CurrencyType::Keys));
}

/// Moves a number of the screen to its end, and has each one on the way shown.
static Engine::Tween Count(EndRunSequence& screen, int& number, int target, float seconds, std::function<void()> show,
                           std::function<void()> onDone = {}) {
    // The number is held by reference, so it has to be a member of the screen that the tween is
    // bound to, not a local. It is written before show runs, because the Update methods read the
    // member.
    return Engine::TweenValue<int>(
        screen, [&number] { return number; },
        [&number, show = std::move(show)](int value) {
            number = value;
            show();
        },
        target, seconds, {.onDone = std::move(onDone)});
}
Engine::Tween EndRunSequence::CreateScoreTween(int target, Forced seconds) {
    // A forced time lets the score keep pace with the coins; without one, the time follows from
    // the distance still to go.
    return Count(*this, _currentScore, target, seconds.value_or(ScoreCountTime().Of(target - _currentScore)),
                 [this] { UpdateScore(); });
}
// The start event carries the duration and is raised on creation, not when the tween first moves,
// so call this only when the count is to begin.
Engine::Tween EndRunSequence::CreateCoinTween(int target) {
    const float seconds = CoinCountTime().Of(target - _currentCoins);
    _startCoinCountup->Raise(seconds);
    return Count(
        *this, _currentCoins, target, seconds, [this] { UpdateCoins(); }, [this] { _stopCoinCountup->Raise(); });
}
Engine::Tween EndRunSequence::CreateKeysTween(int target) {
    const CountTime time{_minKeysCounttime, _keysCountTimePerHundred, _keysCountTimeCap, 100};
    const float seconds = time.Of(target - _currentKeys);
    _startKeysCountup->Raise(seconds);
    return Count(*this, _currentKeys, target, seconds, [this] { UpdateKeys(); }, [this] { _stopKeysCountup->Raise(); });
}
// The time is taken from the coins still to count, by the same formula as in CreateCoinTween, so
// coins and score arrive together however far the score has to go.
Engine::Tween EndRunSequence::CreateSyncedCoinScoreTween(int targetCoins, int targetScore) {
    const float seconds = CoinCountTime().Of(targetCoins - _currentCoins);
    return Engine::TweenGroup({CreateCoinTween(targetCoins), CreateScoreTween(targetScore, seconds)});
}
Engine::Tween EndRunSequence::CreateColorTween() {
    // The starting colour is captured once; reading it anew at each step would blend from a colour
    // that has already shifted.
    return Engine::StartTween(*this, _colorChangeTime, {}, [this, from = _coinValueText->GetColor()](float t) {
        _coinValueText->SetColor(Engine::LerpUnclamped(from, _coinsColorAfterDoubling, t));
    });
}

// The two fields marked MayBeNone are the ones tested before use above. The current numbers and
// the sequence itself are run-time state and aren't listed.
void Describe(Engine::TypeBuilder<EndRunSequence>& type) {
    using Self = EndRunSequence;
    type.Base<Engine::Component>()
        .Field<&Self::_endRunCoinWidget>()
        .Field<&Self::_seasonHuntProgress>(Engine::MayBeNone())
        .Field<&Self::_insteadOfSeason>(Engine::MayBeNone())
        .Field<&Self::_bestRun>()
        .Field<&Self::_scoreValueText>()
        .Field<&Self::_multiplierText>()
        .Field<&Self::_coinValueText>()
        .Field<&Self::_coinPointsText>()
        .Field<&Self::_multiplierAnimator>()
        .Field<&Self::_popMultiplierEvent>()
        .Field<&Self::_topBarCoins>()
        .Field<&Self::_topBarKeys>()
        .Field<&Self::_startCoinCountup>()
        .Field<&Self::_startKeysCountup>()
        .Field<&Self::_stopCoinCountup>()
        .Field<&Self::_stopKeysCountup>()
        .Field<&Self::_splitScoreFromCoinScore>()
        .Field<&Self::_coinsColorAfterDoubling>()
        .Field<&Self::_initialDelay>()
        .Field<&Self::_multiplierPopDelay>()
        .Field<&Self::_pauseBetweenCount>()
        .Field<&Self::_scoreCountTimePerThousand>()
        .Field<&Self::_minScoreCountTime>()
        .Field<&Self::_scoreCountTimeCap>()
        .Field<&Self::_coinCountTimePerHundred>()
        .Field<&Self::_keysCountTimePerHundred>()
        .Field<&Self::_minCoinCountTime>()
        .Field<&Self::_minKeysCounttime>()
        .Field<&Self::_coinCountTimeCap>()
        .Field<&Self::_keysCountTimeCap>()
        .Field<&Self::_bonusCoinDelay>()
        .Field<&Self::_colorChangeTime>()
        .Operation("FinishCount", &Self::FinishCount);
}
static const Engine::Described<EndRunSequence> endRunSequenceDescription;

}  // namespace QARVO::Dunrail
