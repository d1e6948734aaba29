#pragma once

#include "Engine/Curve.h"
#include "Engine/Event.h"
#include "Engine/Tween.h"
#include "Screens/Season/SeasonHuntPanel.h"

namespace QARVO::Dunrail {

/// Unlocks in the season's list what was reached since the last visit, one reward after the other. At the
/// beginning of a season it shows the whole list once, from its end to its start.
///
/// The player can't touch anything from when it is prepared to its end.
class SeasonHuntUnlockTierSequence : public Engine::Component, public ITierVisualOverride {
public:
    Engine::Event<> SequenceEnded;

    bool HasAnimationToPlay() const { return _hasQueuedFirstTimeScroll || _hasQueuedUnlock; }
    void PrepareFirstTimeScroll();
    void PrepareSequence(int previousTier, int targetTier, bool reachedTimeGate);  // as many are unlocked
    void PlayAnimations();
    bool IsBeingUnlocked(int tierIndex) const { return tierIndex >= _previousTier && tierIndex < _targetTier; }

    SeasonHuntTierVisualState GetTierVisualStateOverride(int tierIndex) override;
    bool IsTierDisplayedAsCurrent(int tierIndex) override { return tierIndex == _previousTier; }
    void HandleTierWidgetBuilt(SeasonHuntTierWidget& tierWidget) override;
    virtual void OnSequenceEnded() { SequenceEnded.Raise(); }

protected:
    void OnUpdate() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<SeasonHuntUnlockTierSequence>& type);
    void Block(bool isBlocked) const;
    void EndFirstTimeScroll();
    void StartUnlockSequence();
    void HideCurrentTierDivider();
    void ScrollToTargetTier();
    void UnlockAllTiers();
    void UnlockTier(SeasonHuntTierWidget& tierWidget);
    void ShowCurrentTierDivider();
    void EndSequence();

    // Set in content. Times are in seconds; those after the overlay count from there.
    Engine::Ref<Engine::SceneObject> _inputBlocker;  // may be none
    Engine::Ref<Engine::SceneObject> _tierUnlockedOverlay;
    Engine::Ref<SeasonHuntPanel> _panel;
    Engine::Ref<ScrollListSnapping> _scrollSnapping;
    float _firstTimeScrollDelay = 0.5f;
    float _firstTimeScrollDuration = 2.0f;
    Engine::Ease _firstTimeScrollEase = Engine::Ease::InOutQuad;
    float _initialDelay = 0.5f;
    float _tierUnlockedOverlayDelay = 0.5f;
    float _scrollToTargetDelay = 0.5f;  // after the overlay
    float _unlockTiersDelay = 0.5f;     // after the overlay
    float _singleTierUnlockDelay = 0.5f;
    float _showDividerDelay = 0.5f;  // after the overlay
    float _endDelay = 0.5f;          // after the divider
    float _scrollToTargetDuration = 0.5f;
    Engine::Curve _scrollToTargetEase = Engine::Curve::Linear();

    std::vector<Engine::Tween> _unlockSequence;
    int _previousTier = 0;  // the last one that the player has seen unlocked
    int _targetTier = 0;
    bool _reachedTimeGate = false;
    bool _isUnlockingTiers = false;
    bool _hasQueuedFirstTimeScroll = false;
    bool _hasQueuedUnlock = false;
    bool _isWaitingForDivider = false;  // its tier isn't built yet
    Engine::Ref<SeasonHuntTierWidget> _targetTierWidget;
};

}  // namespace QARVO::Dunrail
