/*
 * Runs the two booster offers seen during a run, head start and score booster. Events start the
 * view timers and refresh which offers show; from then on each update can only take offers away,
 * when their time is up or they can no longer be used. The booster system holds timers, tiers and
 * activity, while the panel keeps for each offer whether it is shown and how far its glow has
 * come. A press goes to the booster system only while the run is going on and the offer is shown.
 * ScoreBoosterGain separately writes what the next score booster would add.
 */
#include "Screens/Run/BoosterPanel.h"

#include "App/AppManagers.h"
#include "Engine/Animation/Animator.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Variables/Variables.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Powers/BoosterSystem.h"
#include "RunnerCore/Powers/PowerSystem.h"
#include "RunnerCore/Run/TutorialSystem.h"
#include "Screens/Run/Speedometer.h"
#include "UI/Controls/Buttons.h"
#include "UI/Line.h"

#include <cmath>

namespace QARVO::Dunrail {

using Meta::CurrencyType;

// The result is dereferenced at once, so both the count and the get object must sit below a
// Clickable.
static Clickable& ButtonWith(const Engine::SceneObject& count) {
    return *count.Find<Clickable>(Engine::Scope::Parents);
}
static void SetAlpha(const Engine::Ref<Engine::Image>& image, float alpha) {
    // Writes the colour only when the alpha differs, since Glow comes here on every update, rests
    // included.
    if (Engine::Color color = image->GetColor(); color.a != alpha) {
        color.a = alpha;
        image->SetColor(color);
    }
}

void BoosterPanel::OnCreated() {
    _runSessionData = &Meta::AppManagers::CoreRunner().RunSessionData();
    // Collected once, so buttons added to the tree later are not disabled along with the others.
    _buttons = Object().FindAll<QARVOButton>(Engine::Scope::WholeTree);
}
void BoosterPanel::OnEnabled() {
    using Self = BoosterPanel;
    const auto listen = [this](auto& event, auto reaction) {
        // The subscriptions are kept until OnDisabled clears them; a reaction added here needs no
        // clean-up of its own.
        _subscriptions.push_back(event.Subscribe({this, reaction}));
    };
    listen(_tutorialSystem->TutorialCompleted, &Self::HandleTutorialCompleted);
    listen(*_runPlayStateEntered, &Self::HandleOnRunPlayStateEntered);
    listen(*_boostersOpenWindowEvent, &Self::RefreshActiveBoosterPanels);
    listen(*_jetpackStarted, &Self::HandlePowerupPickedUp);
    listen(*_pogostickStarted, &Self::HandlePowerupPickedUp);
}
void BoosterPanel::OnDisabled() { _subscriptions.clear(); }

void BoosterPanel::Prepare() {
    SetAlpha(_headstartGlow, 0.0f);
    SetAlpha(_scoreBoosterGlow, 0.0f);
    RefreshActiveBoosterPanels();
    UpdateSpeedometers();
}

void BoosterPanel::StartBoosterTimers() {
    // The head start gets its time only if it can be used now, whereas the score booster's timer
    // starts in any case.
    if (_boosterSystem->CanUseBooster(CurrencyType::HeadStarts))
        _boosterSystem->StartHeadstartTimer();
    _boosterSystem->StartScoreBoosterTimer();
}
void BoosterPanel::HandleOnRunPlayStateEntered() {
    // The play state can be entered again later in a run, and past the early stretch that must not
    // bring the offers back. During the tutorial the timers wait for HandleTutorialCompleted,
    // which does not look at the distance.
    if (_tutorialSystem->IsRunTutorialActive() || _runSessionData->Distance() > EarlyRunDistance)
        return;
    StartBoosterTimers();
    RefreshActiveBoosterPanels();
}
void BoosterPanel::HandleTutorialCompleted() {
    StartBoosterTimers();
    RefreshActiveBoosterPanels();
}
void BoosterPanel::HandlePowerupPickedUp() {
    // Must come before the refresh, which reads the head start's view timer to decide whether it
    // shows.
    _boosterSystem->HideHeadstart();
    RefreshActiveBoosterPanels();
}

void BoosterPanel::RefreshActiveBoosterPanels() {
    // Both offers are settled first, because the glow delays below depend on which of them are
    // shown.
    Show(_headstart, _headstartButtonAnimator, _headstartGlow, _boosterSystem->HeadstartViewTimer > 0.0f);
    Show(_scoreBooster, _scoreBoosterAnimator, _scoreBoosterGlow, _boosterSystem->ScoreBoosterViewTimer > 0.0f);
    if (_runSessionData->Distance() <= EarlyRunDistance) {
        // A negative value is a wait: Glow counts it up and stays dark until it reaches zero. A
        // refresh sets it anew, so a glow that is already running starts over.
        if (_scoreBooster.isShown && !_boosterSystem->ScoreBoosterActive())
            _scoreBooster.glowing = -_initialDelay;
        // The head start waits longer when both show, so that the glows are staggered. With a
        // delay of 1 and an interval of 0.5 the score booster starts at -1 and the head start at
        // -1.5; alone, the head start would also start at -1.
        if (_headstart.isShown && !_boosterSystem->HeadstartActive())
            _headstart.glowing = -_initialDelay - (_scoreBooster.isShown ? _buttonInterval : 0.0f);
    }
    UpdateCounters();
}
void BoosterPanel::UpdateCounters() {
    const auto update = [](CurrencyType booster, Engine::SceneObject& count, Engine::SceneObject& get) {
        const bool hasAny = Meta::ProfileManager::Current()->Wallet.HasCurrency(booster);
        // True just when the two are about to swap: the get object is active though the player now
        // has some, or inactive though none are left. It has to be tested before the SetActive
        // calls, after which it is always false.
        if (get.IsActive() == hasAny)
            ButtonWith(get).MeansSomethingElse();  // it sells them, or no longer does
        count.SetActive(hasAny);
        get.SetActive(!hasAny);
    };
    update(CurrencyType::HeadStarts, *_headstartsCountText, *_headstartsGetText);
    update(CurrencyType::ScoreBoosters, *_scoreBoostersCountText, *_scoreBoostersGetText);
}

/// Both show together: while a head start lasts, and as long as another score booster can be added.
void BoosterPanel::UpdateSpeedometers() {
    const bool areVisible = _boosterSystem->HeadstartActive() ||
                            (_boosterSystem->ScoreBoosterActive() && _boosterSystem->ScoreBoosterViewTimer > 0.0f);
    // Tiers are set even while hidden, so the speedometers are up to date when they appear.
    _headstartSpeedometer->SetTier(_boosterSystem->GetHeadstartTier());
    _scoreBoosterSpeedometer->SetTier(_boosterSystem->ScoreBoosterTier());
    _headstartSpeedometer->SetVisible(areVisible);
    _scoreBoosterSpeedometer->SetVisible(areVisible);
}

void BoosterPanel::OnUpdate() {
    // Looks only at an offer that is shown, so the animator is told once. Flying takes away the
    // head start but leaves the score booster.
    if (_headstart.isShown && (_boosterSystem->HeadstartViewTimer <= 0.0f || _boosterSystem->HeadstartMaxed() ||
                               _powerSystem->IsFlightPowerActive()))
        Show(_headstart, _headstartButtonAnimator, _headstartGlow, false);
    if (_scoreBooster.isShown && (_boosterSystem->ScoreBoosterViewTimer <= 0.0f || _boosterSystem->ScoreBoosterMaxed()))
        Show(_scoreBooster, _scoreBoosterAnimator, _scoreBoosterGlow, false);
    // The wallet can change while an offer is up, so the counters are followed here and not only
    // on a refresh.
    if (_headstart.isShown || _scoreBooster.isShown)
        UpdateCounters();
    for (const auto& button : _buttons)  // the countdown shows them, too
        if (button->IsDisabled() == CanUseBooster())
            button->SetIsDisabled(!CanUseBooster());
    UpdateSpeedometers();
    // Comes after the hiding above, which clears the glow, so an offer that has just gone is not
    // lit again.
    Glow(_headstart, _headstartGlow);
    Glow(_scoreBooster, _scoreBoosterGlow);
}
/// One that goes stops glowing: it may come back late in the run.
void BoosterPanel::Show(Offer& offer, const Engine::Ref<Engine::Animator>& button,
                        const Engine::Ref<Engine::Image>& glow, bool isShown) {
    // Showing an offer does not make it glow; RefreshActiveBoosterPanels decides that afterwards.
    offer.isShown = isShown;
    button->SetBool("Visible", isShown);
    if (isShown)
        return;
    offer.glowing.reset();
    SetAlpha(glow, 0.0f);
}
/// Twice up and down, then a rest, again and again.
void BoosterPanel::Glow(Offer& offer, const Engine::Ref<Engine::Image>& glow) const {
    if (!offer.glowing)
        return;
    *offer.glowing += Engine::Time::Delta();
    // Four stretches of the glow time make up two rises and two falls. A glow time of 0.5 and a
    // loop delay of 1 give a round of 3.
    const float round = 4.0f * _glowTime + _loopDelay;
    // While the wait lasts, the end of the round stands in, which falls into the rest and gives
    // alpha 0. std::fmod would keep the negative sign and light the glow too early.
    const float now = *offer.glowing < 0.0f ? round : std::fmod(*offer.glowing, round);
    // In that round of 3, the alpha is half the target at 0.25, full at 0.5, zero at 1, full again
    // at 1.5, and zero from 2 until the next round.
    SetAlpha(glow, now < 4.0f * _glowTime ? _glowAlphaTarget * Engine::PingPong(now / _glowTime, 1.0f) : 0.0f);
}

bool BoosterPanel::CanUseBooster() const {
    return !_runPaused->Value() && !_countdownActive->Value() && _isAlive->Value();
}
void BoosterPanel::HandleOnHeadstartButtonPressed() {
    // Asks again although OnUpdate disables the buttons, as the state can change between an update
    // and the press.
    if (!CanUseBooster() || !_headstart.isShown)
        return;
    // Ends the hint for this offer alone; the other one goes on glowing.
    _headstart.glowing.reset();
    SetAlpha(_headstartGlow, 0.0f);
    // Told before the booster is used, while the button still stands for the use that was just
    // clicked.
    ButtonWith(*_headstartsCountText).CostsSomethingElse();  // who clicks twice wants one
    _boosterSystem->TryToUseHeadstart();
}
void BoosterPanel::HandleOnScoreBoosterButtonPressed() {
    if (!CanUseBooster() || !_scoreBooster.isShown)
        return;
    // Without the reset, the next update would light the glow again after the alpha is set to
    // zero.
    _scoreBooster.glowing.reset();
    SetAlpha(_scoreBoosterGlow, 0.0f);
    ButtonWith(*_scoreBoostersCountText).CostsSomethingElse();
    _boosterSystem->TryToUseScoreBooster();
}

void ScoreBoosterGain::OnUpdate() {
    // At the maximum there is no next gain to show, so the text keeps its last value.
    if (!_boosterSystem->ScoreBoosterMaxed())
        _text->SetText(Line("+", _boosterSystem->NextScoreBoosterGain()));
}

void Describe(Engine::TypeBuilder<BoosterPanel>& type) {
    using Self = BoosterPanel;
    // None of these references is marked as optional: the panel dereferences them without a test,
    // so content must set them all. The two operations are offered by name, for the buttons to
    // call.
    type.Base<Engine::Component>()
        .Field<&Self::_boosterSystem>()
        .Field<&Self::_tutorialSystem>()
        .Field<&Self::_powerSystem>()
        .Field<&Self::_runPaused>()
        .Field<&Self::_isAlive>()
        .Field<&Self::_countdownActive>()
        .Field<&Self::_headstartsCountText>()
        .Field<&Self::_headstartsGetText>()
        .Field<&Self::_headstartGlow>()
        .Field<&Self::_headstartButtonAnimator>()
        .Field<&Self::_headstartSpeedometer>()
        .Field<&Self::_scoreBoostersCountText>()
        .Field<&Self::_scoreBoostersGetText>()
        .Field<&Self::_scoreBoosterGlow>()
        .Field<&Self::_scoreBoosterAnimator>()
        .Field<&Self::_scoreBoosterSpeedometer>()
        .Field<&Self::_glowAlphaTarget>()
        .Field<&Self::_initialDelay>()
        .Field<&Self::_glowTime>()
        .Field<&Self::_buttonInterval>()
        .Field<&Self::_loopDelay>()
        .Field<&Self::_boostersOpenWindowEvent>()
        .Field<&Self::_runPlayStateEntered>()
        .Field<&Self::_jetpackStarted>()
        .Field<&Self::_pogostickStarted>()
        .Operation("HandleOnHeadstartButtonPressed", &Self::HandleOnHeadstartButtonPressed)
        .Operation("HandleOnScoreBoosterButtonPressed", &Self::HandleOnScoreBoosterButtonPressed);
}
void Describe(Engine::TypeBuilder<ScoreBoosterGain>& type) {
    type.Base<Engine::Component>().Field<&ScoreBoosterGain::_boosterSystem>().Field<&ScoreBoosterGain::_text>();
}
static const Engine::Described<BoosterPanel> boosterPanelDescription;
static const Engine::Described<ScoreBoosterGain> scoreBoosterGain;

}  // namespace QARVO::Dunrail
