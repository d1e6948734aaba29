/*
 * Plays two animations over the season's list: a scroll through the whole of it, and the unlocking
 * of the tiers from _previousTier up to _targetTier. The Prepare methods only queue one and block
 * input; PlayAnimations then runs the scroll, if queued, and the unlocking after it. For the
 * unlocking this object stands in as the panel's ITierVisualOverride, which decides how tiers look
 * and lets widgets built later join in. The steps are tweens held in _unlockSequence, and
 * EndSequence clears the flags, gives the list back and tells the listeners.
 */
#include "Screens/Season/SeasonHuntUnlockTierSequence.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Types.h"
#include "Engine/Ui/RectTransform.h"
#include "Meta/Goals/SeasonHunt.h"
#include "UI/Lists/ScrollListSnapping.h"

namespace QARVO::Dunrail {

// Preparing

void SeasonHuntUnlockTierSequence::Block(bool isBlocked) const {
    if (_inputBlocker)
        _inputBlocker->SetActive(isBlocked);
}
void SeasonHuntUnlockTierSequence::PrepareFirstTimeScroll() {
    // Position 0 is the end of the list, where the scroll sets out; the zero duration makes this a
    // jump.
    _scrollSnapping->DOScroll(0.0f, 0.0f);
    Block(true);
    _hasQueuedFirstTimeScroll = true;
}
// The range leaves out targetTier: with 3 and 5, tiers 3 and 4 are unlocked and tier 5 gets the
// divider.
void SeasonHuntUnlockTierSequence::PrepareSequence(int previousTier, int targetTier, bool reachedTimeGate) {
    _previousTier = previousTier;
    _targetTier = targetTier;
    _reachedTimeGate = reachedTimeGate;
    _targetTierWidget = {};
    _panel->OverrideTierVisualStates(Engine::Ref<ITierVisualOverride>(this));
    Block(true);
    _hasQueuedUnlock = true;
}

/// Who goes away in the middle of it finds the list as it should be when he comes back.
void SeasonHuntUnlockTierSequence::OnDisabled() {
    // Asked before the tweens are killed, as none would be playing afterwards. If none is,
    // EndSequence isn't called and what was queued stays queued.
    const bool wasPlaying =
        std::ranges::any_of(_unlockSequence, [](const Engine::Tween& each) { return each.IsPlaying(); });
    for (Engine::Tween& each : _unlockSequence)
        each.Kill();
    _unlockSequence.clear();
    if (wasPlaying)
        EndSequence();
}

// Playing

void SeasonHuntUnlockTierSequence::PlayAnimations() {
    _unlockSequence.clear();
    // This doesn't look at _hasQueuedUnlock, so the caller has to ask HasAnimationToPlay first.
    if (!_hasQueuedFirstTimeScroll)
        return StartUnlockSequence();
    _scrollSnapping->DOScroll(0.0f, 0.0f);  // the list may have been filled anew meanwhile
    _unlockSequence.push_back(Engine::TweenSequence(*this, {{.wait = _firstTimeScrollDelay,
                                                             .start =
                                                                 [this] {
                                                                     return _scrollSnapping->DOScroll(
                                                                         1.0f, _firstTimeScrollDuration,
                                                                         {.ease = _firstTimeScrollEase});
                                                                 },
                                                             .then = [this] { EndFirstTimeScroll(); }}}));
}
void SeasonHuntUnlockTierSequence::EndFirstTimeScroll() {
    if (_hasQueuedUnlock)
        StartUnlockSequence();
    else
        EndSequence();
}

void SeasonHuntUnlockTierSequence::StartUnlockSequence() {
    // Starts one tier before the first that is unlocked; the lower bound keeps tier 0 from asking
    // for tier -1.
    _panel->ScrollToTier(std::max(_previousTier - 1, 0), true);
    // The second step below keeps a copy of this, because it runs after the method has returned
    // and its locals are gone.
    const auto play = [this](std::vector<Engine::TweenStep> steps) {
        _unlockSequence.push_back(Engine::TweenSequence(*this, std::move(steps)));
    };
    // With the default delays of 0.5 the old divider goes at 0.5 s and the overlay comes at 1.0.
    // Scroll, unlocking and new divider follow together at 1.5, and the end at 2.0.
    play({{.wait = _initialDelay, .then = [this] { HideCurrentTierDivider(); }},
          {.wait = _tierUnlockedOverlayDelay, .then = [this, play] {
               _tierUnlockedOverlay->SetActive(true);
               play({{.wait = _scrollToTargetDelay, .then = [this] { ScrollToTargetTier(); }}});
               play({{.wait = _unlockTiersDelay, .then = [this] { UnlockAllTiers(); }}});
               play({{.wait = _showDividerDelay, .then = [this] { ShowCurrentTierDivider(); }},
                     {.wait = _endDelay, .then = [this] { EndSequence(); }}});
           }}});
}
void SeasonHuntUnlockTierSequence::HideCurrentTierDivider() {
    if (const auto widget = _panel->GetTierWidget(_previousTier))
        widget->PlayHideDividerAnimation();
}
void SeasonHuntUnlockTierSequence::ScrollToTargetTier() {
    // The last unlocked tier is the goal, not _targetTier, which is still locked.
    if (const auto slot = _panel->GetTierWidgetSlotTransform(_targetTier - 1))
        _scrollSnapping->ScrollToElement(*slot, _scrollToTargetDuration, _scrollToTargetEase);
}

void SeasonHuntUnlockTierSequence::UnlockAllTiers() {
    // Set before the loop and kept until EndSequence: tiers out of sight have no widget here, and
    // HandleTierWidgetBuilt unlocks them once they are built.
    _isUnlockingTiers = true;
    for (int tier = _previousTier; tier < _targetTier; ++tier)
        if (const auto widget = _panel->GetTierWidget(tier))
            UnlockTier(*widget);
    // The last clip begins after the sequence has ended. Once it is over the list shows how things stand.
    const float untilAllAreOver = _singleTierUnlockDelay * static_cast<float>(_targetTier - _previousTier + 1);
    // For tiers 3 and 4 with a delay of 0.5, the clips start after 0.5 and 1.0 s and the list is
    // refreshed after 1.5. This tween belongs to the panel and isn't kept in _unlockSequence, so
    // OnDisabled doesn't kill it.
    Engine::TweenSequence(*_panel, {{.wait = untilAllAreOver, .then = [panel = _panel] { panel->SetDirty(); }}});
}
// The loop in UnlockAllTiers stops before _targetTier, so the second branch is reached only from
// HandleTierWidgetBuilt. It remembers the widget for the divider in OnUpdate.
void SeasonHuntUnlockTierSequence::UnlockTier(SeasonHuntTierWidget& tierWidget) {
    const int tier = tierWidget.Tier()->TierIndex;
    if (IsBeingUnlocked(tier)) {
        tierWidget.PrepareForUnlockAnimation();
        tierWidget.PlayUnlockAnimation(_singleTierUnlockDelay * static_cast<float>(tier - _previousTier + 1),
                                       tierWidget.Tier()->IsClaimable);
    } else if (tier == _targetTier) {
        _targetTierWidget = Engine::Ref(&tierWidget);
    }
}
void SeasonHuntUnlockTierSequence::HandleTierWidgetBuilt(SeasonHuntTierWidget& tierWidget) {
    if (_isUnlockingTiers)
        UnlockTier(tierWidget);
}
SeasonHuntTierVisualState SeasonHuntUnlockTierSequence::GetTierVisualStateOverride(int tierIndex) {
    // Tiers about to be unlocked still look locked, though the season already counts them as
    // reached. The others keep their own state.
    return IsBeingUnlocked(tierIndex) ? SeasonHuntTierVisualState::Locked : SeasonHuntTierVisualState::Default;
}

/// The next tier may not have come into sight yet.
void SeasonHuntUnlockTierSequence::ShowCurrentTierDivider() {
    if (const auto widget = _panel->GetTierWidget(_targetTier))
        widget->PlayShowDividerAnimation(_reachedTimeGate);
    else
        _isWaitingForDivider = true;
}
void SeasonHuntUnlockTierSequence::OnUpdate() {
    // Waits at most until EndSequence drops the flag; a target tier built later than that gets no
    // divider animation.
    if (_isWaitingForDivider && _targetTierWidget) {
        _isWaitingForDivider = false;
        _targetTierWidget->PlayShowDividerAnimation(_reachedTimeGate);
    }
}

void SeasonHuntUnlockTierSequence::EndSequence() {
    // All is reset before OnSequenceEnded, so a listener finds HasAnimationToPlay false and may
    // prepare the next animation without having it wiped out here.
    _hasQueuedFirstTimeScroll = false;
    _hasQueuedUnlock = false;
    _isUnlockingTiers = false;
    _isWaitingForDivider = false;
    _panel->OverrideTierVisualStates({});
    Block(false);
    _tierUnlockedOverlay->SetActive(false);
    OnSequenceEnded();
}

void Describe(Engine::TypeBuilder<SeasonHuntUnlockTierSequence>& type) {
    using Self = SeasonHuntUnlockTierSequence;
    // Only _inputBlocker may be missing, as Block tests it; the other references are used without
    // a check.
    type.Base<Engine::Component>()
        .Field<&Self::_inputBlocker>(Engine::MayBeNone())
        .Field<&Self::_tierUnlockedOverlay>()
        .Field<&Self::_panel>()
        .Field<&Self::_scrollSnapping>()
        .Field<&Self::_firstTimeScrollDelay>()
        .Field<&Self::_firstTimeScrollDuration>()
        .Field<&Self::_firstTimeScrollEase>()
        .Field<&Self::_initialDelay>()
        .Field<&Self::_tierUnlockedOverlayDelay>()
        .Field<&Self::_scrollToTargetDelay>()
        .Field<&Self::_unlockTiersDelay>()
        .Field<&Self::_singleTierUnlockDelay>()
        .Field<&Self::_showDividerDelay>()
        .Field<&Self::_endDelay>()
        .Field<&Self::_scrollToTargetDuration>()
        .Field<&Self::_scrollToTargetEase>();
}
static const Engine::Described<SeasonHuntUnlockTierSequence> seasonHuntUnlockTierSequence;

}  // namespace QARVO::Dunrail
