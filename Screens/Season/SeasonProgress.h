#pragma once

#include "Engine/Event.h"
#include "Engine/SceneObject.h"

#include <memory>
#include <string>
#include <vector>

namespace Engine {
class AnimationClip;
class Camera;
class ClipPlayer;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

namespace Meta {
struct ISeasonHuntProgress;
}
class ProgressBar;
class RenderImage;
class SeasonHuntTokenLoader;
class UITimeIndicator;
class UITimeUpdater;

enum class SeasonHuntProgressVisualState { Default, ClaimableReward, TimeGated, Completed, Expired, NoData };

/// What is seen in one of these states.
struct SeasonHuntProgressVisuals {
    SeasonHuntProgressVisualState State = SeasonHuntProgressVisualState::Default;
    std::vector<Engine::Ref<Engine::SceneObject>> Elements;

    void SetActive(bool isActive) const;
};

/// How many of the season's tokens are found for its next reward.
///
/// After a run it first shows what was there before, and then fills up. It stops at the end of the reward that
/// was next: how far the one after that has come it shows when it has arrived.
class SeasonHuntProgressWidget final : public Engine::Component {
public:
    static constexpr char TokenSeparator = '/';
    using Progress = std::shared_ptr<const Meta::ISeasonHuntProgress>;

    const Progress& CurrentProgress() const { return _currentProgress; }  // none before the first
    Engine::Transform& TierLabelAnchor();

    void ShowSeasonHuntProgress();
    void SetRenderCamera(const Engine::Ref<Engine::Camera>& camera);
    void ForceVisualState(SeasonHuntProgressVisualState state);
    void Click();  // for its button

    // After a run.
    void PrepareSeasonHuntProgressAnimation();
    void AnimateProgress(float forcedDuration);  // seconds
    void PlayClaimButtonPopAnimation();
    void StopClaimButtonAnimation();

protected:
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<SeasonHuntProgressWidget>& type);
    void CreateSeasonToken();
    void HandleOnSeasonTokenLoaded();
    void SetState(const Progress& progress);
    SeasonHuntProgressVisualState StateOf(const Meta::ISeasonHuntProgress& progress) const;
    void RefreshVisualState() const;
    void UpdateVisibleElements(const Meta::ISeasonHuntProgress& progress);
    void UpdateSeasonTimer();
    void ShowProgress(const Meta::ISeasonHuntProgress& progress, float forcedDuration, bool immediate);
    void ShowNumbers(int progress, int target);
    void HandleProgressFinishedAnimating();

    // Set in content.
    Engine::Ref<Engine::TextLabel> _progressLabel;
    Engine::Ref<Engine::TextLabel> _nextTierLabel;  // may be none
    Engine::Ref<ProgressBar> _progressBar;
    Engine::Ref<UITimeIndicator> _timeGateTimeIndicator;
    Engine::Ref<UITimeUpdater> _seasonTimeIndicator;  // may be none
    Engine::Event<> _onClicked;
    Engine::Ref<RenderImage> _tokenRenderImage;  // may be none, as may its loader
    Engine::Ref<SeasonHuntTokenLoader> _tokenLoader;
    std::vector<SeasonHuntProgressVisuals> _progressVisuals;
    bool _showClaimReward = false;  // otherwise these states don't count
    bool _showExpired = false;
    bool _prioritizeExpiredState = false;        // a season that is over and complete is over
    Engine::Ref<Engine::ClipPlayer> _animation;  // may be none
    Engine::Ref<Engine::AnimationClip> _claimButtonPopClip;

    SeasonHuntProgressVisualState _progressState = SeasonHuntProgressVisualState::Default;
    Progress _currentProgress;
    std::string _progressStringBuilder;  // kept, for the number counts in each frame
    int _currentBarTarget = 0;
    bool _syncProgressText = false;  // the number follows the bar
    Engine::Subscription _tokenLoaded;
    Engine::Subscription _doneAnimating;
};

/// Shows the season on the home screen, or the day's word while there is none.
class HuntsMainMenuWidget final : public Engine::Component {
public:
    void RefreshSeasonHunt();

protected:
    void OnEnabled() override;
    void OnReady() override;  // it may have been hidden while the screen was filled

private:
    friend void Describe(Engine::TypeBuilder<HuntsMainMenuWidget>& type);

    // Set in content.
    Engine::Ref<Engine::SceneObject> _seasonHuntRoot;
    Engine::Ref<SeasonHuntProgressWidget> _seasonHuntProgress;
    Engine::Ref<Engine::SceneObject> _wordHuntRoot;
    Engine::Ref<Engine::Camera> _renderCamera;  // may be none
};

}  // namespace QARVO::Dunrail
