/*
 * Shows how far the player is on the way to the next reward, as a bar, numbers and one of several
 * visual states, and on the home screen chooses between season and word hunt.
 * ShowSeasonHuntProgress shows the present season at once. After a run,
 * PrepareSeasonHuntProgressAnimation first shows the last snapshot, AnimateProgress moves the bar
 * on from there, and the end of that movement switches to the present season. The state is set
 * before the numbers, because only elements that are in sight get filled.
 */
#include "Screens/Season/SeasonProgress.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Engine/Animation/ClipPlayer.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Text/StringBuilderExtensions.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Screens/Season/PresentSeason.h"
#include "Screens/Season/SeasonTokens.h"
#include "UI/Looks/RenderImage.h"
#include "UI/Readouts/ProgressBar.h"
#include "UI/Readouts/TimeWidgets.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;
using VisualState = SeasonHuntProgressVisualState;

// Also asks whether the parents are active, so a part that the current visual state hides counts
// as unseen.
template <class T>
static bool IsSeen(const Engine::Ref<T>& component) {
    return component && component->Object().IsActiveInTree();
}

void SeasonHuntProgressVisuals::SetActive(bool isActive) const {
    for (const auto& element : Elements)
        if (element)
            element->SetActive(isActive);
}

// States

void SeasonHuntProgressWidget::OnEnabled() {
    if (_tokenLoader)
        _tokenLoaded =
            _tokenLoader->OnTokenLoaded.Subscribe({this, &SeasonHuntProgressWidget::HandleOnSeasonTokenLoaded});
    // Brings the elements in line with the stored state, which SetState alone would repaint only
    // on a change.
    RefreshVisualState();
}
void SeasonHuntProgressWidget::OnDisabled() { _tokenLoaded.End(); }

// The order is the priority: a reward to claim, then completion, expiry and the time gate. A
// season both complete and expired is Completed, unless _prioritizeExpiredState is set; then it is
// Expired if _showExpired allows it, and else TimeGated or Default.
VisualState SeasonHuntProgressWidget::StateOf(const Meta::ISeasonHuntProgress& progress) const {
    if (progress.HasUnclaimedReward() && _showClaimReward)
        return VisualState::ClaimableReward;
    if (progress.IsComplete() && (!progress.IsExpired() || !_prioritizeExpiredState))
        return VisualState::Completed;
    if (progress.IsExpired() && _showExpired)
        return VisualState::Expired;
    return progress.ReachedTimeGate() ? VisualState::TimeGated : VisualState::Default;
}
void SeasonHuntProgressWidget::SetState(const Progress& progress) {
    const VisualState state = StateOf(*progress);
    // The new state is stored before the repaint, which reads _progressState; an unchanged state
    // costs no repaint.
    if (std::exchange(_progressState, state) != state)
        RefreshVisualState();
    _currentProgress = progress;
}
void SeasonHuntProgressWidget::ForceVisualState(VisualState state) {
    _progressState = state;
    RefreshVisualState();
}
// Everything is hidden first and the match shown only after the loop. An element may belong to
// several states, and a later entry would otherwise switch it off again. If two entries have the
// same state the last one wins; if none matches, all stay hidden.
void SeasonHuntProgressWidget::RefreshVisualState() const {
    const SeasonHuntProgressVisuals* shown = nullptr;
    for (const SeasonHuntProgressVisuals& visuals : _progressVisuals) {
        visuals.SetActive(false);
        if (visuals.State == _progressState)
            shown = &visuals;
    }
    if (shown)
        shown->SetActive(true);
}
void SeasonHuntProgressWidget::Click() {
    if (_progressState != VisualState::NoData)
        _onClicked.Raise();
}
Engine::Transform& SeasonHuntProgressWidget::TierLabelAnchor() {
    // Without a label the widget itself serves as the anchor.
    return _nextTierLabel ? _nextTierLabel->GetTransform() : GetTransform();
}

// The token

void SeasonHuntProgressWidget::SetRenderCamera(const Engine::Ref<Engine::Camera>& camera) {
    if (!_tokenLoader || !_tokenRenderImage)
        return;
    _tokenRenderImage->SetCamera(camera);
    _tokenRenderImage->SetTarget(Engine::Ref(&_tokenLoader->Object()));
}
void SeasonHuntProgressWidget::CreateSeasonToken() {
    if (!_tokenLoader)
        return;
    // The image stays off until HandleOnSeasonTokenLoaded turns it on. It is switched off before
    // the load begins, so that a token which is there at once isn't hidden again.
    if (_tokenRenderImage)
        _tokenRenderImage->SetEnabled(false);
    _tokenLoader->LoadToken();
}
void SeasonHuntProgressWidget::HandleOnSeasonTokenLoaded() {
    if (!_tokenRenderImage)
        return;
    _tokenRenderImage->SetEnabled(true);
    _tokenRenderImage->SetTarget(Engine::Ref(&_tokenLoader->Object()));
}

// The numbers

void SeasonHuntProgressWidget::ShowSeasonHuntProgress() {
    const auto season = PresentSeason();
    if (!season)
        return ForceVisualState(VisualState::NoData);
    CreateSeasonToken();
    // Has to come before UpdateVisibleElements, which skips whatever the state leaves hidden.
    SetState(season);
    UpdateVisibleElements(*season);
}
void SeasonHuntProgressWidget::UpdateVisibleElements(const Meta::ISeasonHuntProgress& progress) {
    if (IsSeen(_progressBar))
        ShowProgress(progress, -1.0f, true);
    // The time always comes from the present season, even when the progress shown is a snapshot.
    const auto season = PresentSeason();
    if (IsSeen(_timeGateTimeIndicator) && season)
        _timeGateTimeIndicator->SetTimeSpan(season->CurrentPartEndTime() - AppCore::ClientTime());
    if (IsSeen(_nextTierLabel))
        _nextTierLabel->SetText(std::to_string(progress.CurrentTierIndex()));
    UpdateSeasonTimer();
}
void SeasonHuntProgressWidget::UpdateSeasonTimer() {
    const auto season = PresentSeason();
    if (!_seasonTimeIndicator || !season)
        return;
    // After expiry the indicator is switched off even if it is out of sight; it is started only
    // while seen.
    if (season->IsExpired())
        _seasonTimeIndicator->Object().SetActive(false);
    else if (IsSeen(_seasonTimeIndicator))
        _seasonTimeIndicator->Init(season->TimeSlot.EndTime, true, "", true);
}

// Counts from the last reward, not from zero: with 120 tokens between rewards at 100 and 150, the
// bar stands at 20 / 50 = 0.4. If both rewards have the same target the bar is empty, which avoids
// a division by zero.
void SeasonHuntProgressWidget::ShowProgress(const Meta::ISeasonHuntProgress& progress, float forcedDuration,
                                            bool immediate) {
    const int relative = progress.CurrentTokens() - progress.PreviousRewardTarget();
    const int target = progress.NextRewardTarget() - progress.PreviousRewardTarget();
    // When the bar moves, OnUpdate writes the numbers from its position, using _currentBarTarget;
    // otherwise they are written once below.
    _syncProgressText = !immediate;
    _currentBarTarget = target;
    _progressBar->ForceAnimationTime(forcedDuration);
    _progressBar->SetValueNormalized(target ? static_cast<float>(relative) / static_cast<float>(target) : 0.0f);
    _progressBar->UpdateVisuals(immediate);
    if (immediate)
        ShowNumbers(relative, target);
}
void SeasonHuntProgressWidget::ShowNumbers(int progress, int target) {
    using Components::Utilities::StringBuilderExtensions;
    // The builder is shared by all calls, so the old numbers have to go first.
    _progressStringBuilder.clear();
    StringBuilderExtensions::Concat(_progressStringBuilder, progress);
    _progressStringBuilder += TokenSeparator;
    StringBuilderExtensions::Concat(_progressStringBuilder, target);
    _progressLabel->SetText(_progressStringBuilder);
}
void SeasonHuntProgressWidget::OnUpdate() {
    // A bar at 0.4 of a target of 50 gives 20, so the text keeps step with what is seen.
    if (_syncProgressText)
        ShowNumbers(Engine::NearestInt(_progressBar->DisplayedValue() * static_cast<float>(_currentBarTarget)),
                    _currentBarTarget);
}

// After a run

void SeasonHuntProgressWidget::PrepareSeasonHuntProgressAnimation() {
    const auto snapshot = AppManagers::SeasonHunt().LastSeasonHuntProgressSnapshot;
    if (!snapshot)
        return ForceVisualState(VisualState::NoData);
    CreateSeasonToken();
    SetState(snapshot);
    UpdateVisibleElements(*snapshot);
    // The claim button stays still until PlayClaimButtonPopAnimation is called.
    if (_progressState == VisualState::ClaimableReward)
        StopClaimButtonAnimation();
    // Subscribed only after the snapshot is shown, because setting the bar at once also ends an
    // animation and would bring in the present season too early.
    _doneAnimating =
        _progressBar->OnDoneAnimating.Subscribe({this, &SeasonHuntProgressWidget::HandleProgressFinishedAnimating});
}
// Needs PrepareSeasonHuntProgressAnimation before it, for the starting position and the
// subscription. Without a snapshot or a season nothing moves, so HandleProgressFinishedAnimating
// isn't brought about from here.
void SeasonHuntProgressWidget::AnimateProgress(float forcedDuration) {
    const auto snapshot = AppManagers::SeasonHunt().LastSeasonHuntProgressSnapshot;
    const auto season = PresentSeason();
    if (!snapshot || !season)
        return;
    // The bar stops at the reward the snapshot was heading for. With 120 of 150 tokens before the
    // run, 130 now moves it part of the way, while 150 or 170 fill it; the next tier appears only
    // when the movement is over.
    if (season->CurrentTokens() < snapshot->NextRewardTarget())
        return ShowProgress(*season, forcedDuration, false);
    Meta::SeasonHuntProgressSnapshot full = *snapshot;  // which still tells afterwards what the run brought
    full.SetCurrentTokens(full.NextRewardTarget());
    ShowProgress(full, forcedDuration, false);
}
void SeasonHuntProgressWidget::HandleProgressFinishedAnimating() {
    _doneAnimating.End();  // first: to show the season at once would end an animation, too
    // ShowProgress would clear this too, but isn't reached without a season or with a hidden bar,
    // and OnUpdate would go on writing.
    _syncProgressText = false;
    ShowSeasonHuntProgress();
}
void SeasonHuntProgressWidget::PlayClaimButtonPopAnimation() {
    if (_animation && _claimButtonPopClip)
        _animation->Play(_claimButtonPopClip->Name());
}
void SeasonHuntProgressWidget::StopClaimButtonAnimation() {
    if (_animation)
        _animation->Stop();
}

// The home screen

void HuntsMainMenuWidget::OnEnabled() {
    if (_renderCamera)
        _seasonHuntProgress->SetRenderCamera(_renderCamera);
}
void HuntsMainMenuWidget::OnReady() { RefreshSeasonHunt(); }
void HuntsMainMenuWidget::RefreshSeasonHunt() {
    const bool hasSeason = PresentSeason() != nullptr;
    // Exactly one root is on. They are switched before the progress is shown, since parts below an
    // inactive parent count as unseen and wouldn't be filled.
    _wordHuntRoot->SetActive(!hasSeason);
    _seasonHuntRoot->SetActive(hasSeason);
    if (hasSeason)
        _seasonHuntProgress->ShowSeasonHuntProgress();
}

static void Describe(Engine::TypeBuilder<SeasonHuntProgressVisuals>& type) {
    type.Field<&SeasonHuntProgressVisuals::State>().Field<&SeasonHuntProgressVisuals::Elements>();
}
void Describe(Engine::TypeBuilder<SeasonHuntProgressWidget>& type) {
    using Engine::MayBeNone;
    using Self = SeasonHuntProgressWidget;
    // What is marked as optional is tested before use. The label and the bar are not: the
    // animation after a run uses them without a check.
    type.Base<Engine::Component>()
        .Field<&Self::_progressLabel>()
        .Field<&Self::_nextTierLabel>(MayBeNone())
        .Field<&Self::_progressBar>()
        .Field<&Self::_timeGateTimeIndicator>(MayBeNone())
        .Field<&Self::_seasonTimeIndicator>(MayBeNone())
        .Field<&Self::_onClicked>()
        .Field<&Self::_tokenRenderImage>(MayBeNone())
        .Field<&Self::_tokenLoader>(MayBeNone())
        .Field<&Self::_progressVisuals>()
        .Field<&Self::_showClaimReward>()
        .Field<&Self::_showExpired>()
        .Field<&Self::_prioritizeExpiredState>()
        .Field<&Self::_animation>(MayBeNone())
        .Field<&Self::_claimButtonPopClip>(MayBeNone())
        .Operation("Click", &Self::Click);
}
void Describe(Engine::TypeBuilder<HuntsMainMenuWidget>& type) {
    using Self = HuntsMainMenuWidget;
    // Without _renderCamera the token's image keeps the camera it has; the other three are
    // required.
    type.Base<Engine::Component>()
        .Field<&Self::_seasonHuntRoot>()
        .Field<&Self::_seasonHuntProgress>()
        .Field<&Self::_wordHuntRoot>()
        .Field<&Self::_renderCamera>(Engine::MayBeNone());
}
static const Engine::Described<SeasonHuntProgressVisuals> seasonHuntProgressVisuals;
static const Engine::Described<SeasonHuntProgressWidget> seasonHuntProgressWidget;
static const Engine::Described<HuntsMainMenuWidget> huntsMainMenuWidget;

}  // namespace QARVO::Dunrail
