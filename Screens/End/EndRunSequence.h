#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"
#include "Engine/Tween.h"

namespace QARVO::Common {
class EventChannel;
class EventChannelFloat;
class IntVariable;
}  // namespace QARVO::Common
namespace Engine {
class Animator;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

class BestRunBar;
class EndRunCoinWidget;
class RunSessionData;
class SeasonHuntProgressWidget;

/// "+32 points", or nothing.
std::string PointsForCoins(const RunSessionData& run);

/// Counts a run's points, coins and keys into the result and the top bar.
class EndRunSequence final : public Engine::Component {
public:
    /// How long a number counts: longer for each whole `unit` of its way.
    struct CountTime {
        float base;
        float perUnit;
        float cap;  // which may lie below the base
        int unit;
        float Of(int way) const { return std::min(base + perUnit * static_cast<float>(way / unit), cap); }
    };

    void StartSequence();
    bool IsCounting() const { return _endRunSequence.IsPlaying(); }
    void FinishCount();  // for a tap while it lasts
    void SkipToEnd();    // for who has seen it
    void KillSequence();
    void ShowBonusCoins();  // that came after the count

private:
    friend void Describe(Engine::TypeBuilder<EndRunSequence>& type);
    using Forced = std::optional<float>;  // seconds, in place of the usual ones

    CountTime ScoreCountTime() const {
        return {_minScoreCountTime, _scoreCountTimePerThousand, _scoreCountTimeCap, 1000};
    }
    CountTime CoinCountTime() const { return {_minCoinCountTime, _coinCountTimePerHundred, _coinCountTimeCap, 100}; }
    Engine::Tween CreateScoreTween(int target, Forced seconds = {});
    Engine::Tween CreateCoinTween(int target);
    Engine::Tween CreateKeysTween(int target);
    Engine::Tween CreateSyncedCoinScoreTween(int targetCoins, int targetScore);
    std::vector<Engine::TweenStep> Steps();  // of the whole count
    void PopMultiplier();
    void UpdateScore();
    void UpdateCoins();  // the top bar's, too
    void UpdateKeys();
    Engine::Tween CreateColorTween();
    void PrepareSeasonHuntProgress() const;
    void ShowSeasonIfItMoved() const;
    void ShowSeasonHuntProgressAnimation();
    void ShowWalletInTopBar();

    // Set in content.
    Engine::Ref<EndRunCoinWidget> _endRunCoinWidget;
    Engine::Ref<SeasonHuntProgressWidget> _seasonHuntProgress;  // may be none
    Engine::Ref<Engine::SceneObject> _insteadOfSeason;          // while a run brought none of its tokens
    Engine::Ref<BestRunBar> _bestRun;
    Engine::Ref<Engine::TextLabel> _scoreValueText;
    Engine::Ref<Engine::TextLabel> _multiplierText;
    Engine::Ref<Engine::TextLabel> _coinValueText;
    Engine::Ref<Engine::TextLabel> _coinPointsText;  // what they add to the points
    Engine::Ref<Engine::Animator> _multiplierAnimator;
    Engine::Ref<Common::EventChannel> _popMultiplierEvent;
    Engine::Ref<Common::IntVariable> _topBarCoins;
    Engine::Ref<Common::IntVariable> _topBarKeys;
    Engine::Ref<Common::EventChannelFloat> _startCoinCountup;  // with its seconds
    Engine::Ref<Common::EventChannelFloat> _startKeysCountup;
    Engine::Ref<Common::EventChannel> _stopCoinCountup;
    Engine::Ref<Common::EventChannel> _stopKeysCountup;
    bool _splitScoreFromCoinScore = true;  // first the way, then the coins with what they add to the points
    Engine::Color _coinsColorAfterDoubling{1.0f, 0.92f, 0.016f, 1.0f};
    float _initialDelay = 0.5f;
    float _multiplierPopDelay = 0.5f;
    float _pauseBetweenCount = 0.5f;
    float _scoreCountTimePerThousand = 0.2f;
    float _minScoreCountTime = 0.5f;
    float _scoreCountTimeCap = 2.0f;
    float _coinCountTimePerHundred = 0.2f;
    float _keysCountTimePerHundred = 0.2f;
    float _minCoinCountTime = 0.5f;
    float _minKeysCounttime = 0.5f;
    float _coinCountTimeCap = 0.2f;
    float _keysCountTimeCap = 0.2f;
    float _bonusCoinDelay = 0.2f;
    float _colorChangeTime = 0.2f;

    Engine::Tween _endRunSequence;
    int _currentScore = 0;  // as shown
    int _currentCoins = 0;
    int _currentKeys = 0;
    float _totalScoreCountDuration = 0.0f;
};

}  // namespace QARVO::Dunrail
