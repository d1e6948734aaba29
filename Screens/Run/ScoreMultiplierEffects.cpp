/*
 * Shows the run's total multiplier and lets it blink. Events from the run set a new target for the
 * number and start blink clocks; OnUpdate then writes the text and the colour. The tween changes
 * only _multiplierDisplayValue, so the label's text follows a frame's update and not the tween
 * itself. The three blink clocks share one label, in the order booster, doubler, mystery, and only
 * the one in front moves on.
 */
#include "Screens/Run/ScoreMultiplierEffects.h"

#include "App/AppManagers.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Variables/Variables.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Meta/ScoreMultiplierManager.h"
#include "UI/Line.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

static CoreRunMultiplier& OfRun() { return AppManagers::CoreRunner().RunMultiplier(); }

void ScoreMultiplierEffects::OnEnabled() {
    using Self = ScoreMultiplierEffects;
    _label->SetColor(NonBlinkColor());
    const auto listen = [this](auto& event, auto reaction) {
        _subscriptions.push_back(event.Subscribe({this, reaction}));
    };
    listen(OfRun().OnScoreBoosterMultiplierApplied, &Self::HandleScoreBoosterTierChanged);
    listen(OfRun().OnMysteryPowerupMultiplierApplied, &Self::HandleOnMysteryMultiplierValueChanged);
    listen(OfRun().OnDoubleScorePowerupMultiplierApplied, &Self::HandleDoubleScorePowerupActiveChanged);
    listen(AppManagers::ScoreMultiplier().OnScoreMultiplierUpdated, &Self::HandleBaseMultiplierChanged);
}
// Leaves no count or blink behind, so the next enabling starts afresh.
void ScoreMultiplierEffects::OnDisabled() {
    _subscriptions.clear();
    _lastMultiplier = 0;
    _tweener.Kill();
    _booster = _doubler = _mystery = {};
}

void ScoreMultiplierEffects::Initialize() {
    // Forgetting the last number makes the text below be written again, even if the total is the
    // same as before.
    _lastMultiplier = 0;
    _tweener.Kill();
    _multiplierDisplayValue = OfRun().TotalValue();
    TryRefreshMultiplierText();
    // A doubler that is already active may have told so before anybody listened, so it is treated
    // as if it had just begun.
    HandleDoubleScorePowerupActiveChanged(OfRun().DoubleScorePowerupActive());
    if (OfRun().MysteryPowerupMultiplier() > 0)
        _label->SetColor(_mysteryPowerupColor);
}

void ScoreMultiplierEffects::UpdateMultiplierValue(bool immediate) {
    _tweener.Kill();  // or it would go on to its old end
    const int target = OfRun().TotalValue();
    // From 10 to 30 it counts up; from 30 to 10 it jumps. A count that is interrupted at 18 goes
    // on from 18, because the tween starts from the number shown.
    if (immediate || _multiplierDisplayValue >= target)
        _multiplierDisplayValue = target;
    else
        _tweener = Engine::TweenValue<int>(
            *this, [this] { return _multiplierDisplayValue; }, [this](int value) { _multiplierDisplayValue = value; },
            target, _countupTime);
}
void ScoreMultiplierEffects::TryRefreshMultiplierText() {
    // The exchange stores the new number and returns the old one, so the text is built only when
    // they differ.
    if (std::exchange(_lastMultiplier, _multiplierDisplayValue) != _multiplierDisplayValue)
        _label->SetText(Line("x", _multiplierDisplayValue));
}

// A running count goes on towards the new total; otherwise the number jumps. The tween is asked
// before UpdateMultiplierValue kills it.
void ScoreMultiplierEffects::HandleBaseMultiplierChanged() { UpdateMultiplierValue(!_tweener.IsPlaying()); }
void ScoreMultiplierEffects::HandleScoreBoosterTierChanged(int boosterValue) {
    UpdateMultiplierValue(false);
    if (boosterValue > 0) {  // each further one blinks for the full time
        // A doubler that is blinking isn't dropped: its clock stands while the booster is in front
        // and then goes on from there.
        _mystery = {};
        _booster = 0.0f;
    }
}
void ScoreMultiplierEffects::HandleOnMysteryMultiplierValueChanged(int value) {
    UpdateMultiplierValue(false);
    // The colour belongs to one of those two now. When they end, NonBlinkColor still finds the
    // mystery colour if that power lasts.
    if (_booster || _doubler)
        return;
    if (value > 0)
        _mystery = 0.0f;
    _label->SetColor(NonBlinkColor());
}
void ScoreMultiplierEffects::HandleDoubleScorePowerupActiveChanged(bool active) {
    // Jumps instead of counting. The end of the power isn't handled here, since Blink asks the run
    // for it.
    UpdateMultiplierValue(true);
    if (active && !_booster && !_mystery && !_doubler)
        _doubler = 0.0f;
}

void ScoreMultiplierEffects::OnUpdate() {
    TryRefreshMultiplierText();
    // A pause passes zero seconds, which holds the colour where it is.
    Blink(_runPaused->Value() ? 0.0f : Engine::Time::Delta());
}
void ScoreMultiplierEffects::Blink(float seconds) {
    Blinking* const blinking = _booster ? &_booster : _doubler ? &_doubler : _mystery ? &_mystery : nullptr;
    if (!blinking)
        return;
    const bool isDoubler = blinking == &_doubler;
    // The doubler has no set time and blinks as long as its power lasts. The others stop after
    // _boosterBlinkingDuration.
    if (isDoubler ? !OfRun().DoubleScorePowerupActive() : **blinking >= _boosterBlinkingDuration) {
        _label->SetColor(NonBlinkColor());
        // A doubler that came while the booster blinked wasn't started by its handler, so it gets
        // its turn here.
        if (blinking == &_booster && OfRun().DoubleScorePowerupActive() && !_doubler)
            _doubler = 0.0f;
        blinking->reset();
        return;
    }
    const bool isMystery = blinking == &_mystery;
    const Engine::Color color = isDoubler   ? _scoreDoublerPowerupBlinkColor
                                : isMystery ? _mysteryPowerupColor
                                            : _scoreBoosterBlinkColor;
    // At a frequency of 3, half a second gives a beat of 1.5, which PingPong folds back to 0.5:
    // halfway between the two colours. One full blink takes two beats.
    const float beat = **blinking * (isMystery ? _mysteryBlinkFrequency : _blinkFrequency);
    _label->SetColor(Engine::LerpUnclamped(Engine::Color(), color, Engine::PingPong(beat, 1.0f)));
    **blinking += seconds;
}
Engine::Color ScoreMultiplierEffects::NonBlinkColor() const {
    return OfRun().MysteryPowerupMultiplier() > 0 ? _mysteryPowerupColor : _idleColor;
}

void Describe(Engine::TypeBuilder<ScoreMultiplierEffects>& type) {
    using Self = ScoreMultiplierEffects;
    type.Base<Engine::Component>()
        .Field<&Self::_runPaused>()
        .Field<&Self::_label>()
        .Field<&Self::_countupTime>()
        .Field<&Self::_idleColor>()
        .Field<&Self::_scoreBoosterBlinkColor>()
        .Field<&Self::_scoreDoublerPowerupBlinkColor>()
        .Field<&Self::_mysteryPowerupColor>()
        .Field<&Self::_blinkFrequency>()
        .Field<&Self::_mysteryBlinkFrequency>()
        .Field<&Self::_boosterBlinkingDuration>();
}
static const Engine::Described<ScoreMultiplierEffects> scoreMultiplierEffectsDescription;

}  // namespace QARVO::Dunrail
