#pragma once

#include "Backend/Requests/Groups.h"
#include "Engine/Event.h"
#include "Engine/SceneObject.h"
#include "GameData/Records/Challenges.h"
#include "Profile/Models/ChallengeModel.h"
#include "UI/Navigation/ViewConfig.h"

#include <functional>

namespace Engine {
class Camera;
class TextLabel;
}  // namespace Engine
namespace QARVO::Common {
class EventChannel;
}

namespace QARVO::Dunrail {

class BaseLocalized;
class ChallengeWidget;
class ModularRewardWidget;
class ProfileImageLoaderWidget;
class RewardViewSystem;
class ScrollListSnapping;

/// The face of somebody who tries the same challenge, at the height that he has reached.
class ChallengePlayerWidget final : public Engine::Component {
public:
    using Player = std::shared_ptr<Meta::ChallengeMetaPlayer>;

    void BuildWidget(Player player);
    void ToggleTooltip();  // for its button: who he is, and his points
    void HideTooltip();
    std::string GetName() const;

protected:
    void OnRemoved() override;

private:
    friend void Describe(Engine::TypeBuilder<ChallengePlayerWidget>& type);

    // Set in content.
    Engine::Ref<ProfileImageLoaderWidget> _imageLoaderWidget;
    Engine::Ref<BaseLocalized> _nameText;
    Engine::Ref<Engine::TextLabel> _scoreText;
    Engine::Ref<Engine::SceneObject> _tooltipRoot;

    Player _player;
};

/// The points that one rung of the ladder stands for: from half the way below its requirement to half the way
/// above it.
struct ChallengeBand {
    float ScoreMin = 0.0f;
    float Requirement = 0.0f;
    float ScoreMax = 0.0f;

    /// Of each rung, the lowest first.
    static std::vector<ChallengeBand> Of(const std::vector<float>& requirements);
    bool Contains(float score) const { return score >= ScoreMin && score < ScoreMax; }
    float GetRelativeYPosition(float score) const;  // 0 at its foot, 0.5 at the requirement, at most 1
};

/// One rung: what it takes, what it brings, and who stands there.
class DailyChallengeTierWidget final : public Engine::Component {
public:
    using Players = std::vector<std::shared_ptr<Meta::ChallengeMetaPlayer>>;
    using Callback = std::function<void(int tierIndex)>;

    std::vector<Engine::Ref<Engine::SceneObject>> PlayerIndicators;

    void Initialize(ChallengeWidget& owner, const Meta::Data::RewardTier& tier, Meta::RewardState state,
                    Callback callback, int tierIndex, const ChallengeBand& band);
    void RefreshState(Meta::RewardState state);
    void ButtonClicked();
    void SetTooltipStatus(bool isShown);
    void ShowPlayers(const Players& players);
    void ClearPlayers();
    const ChallengeBand& Band() const { return _band; }
    const Engine::Ref<Engine::Transform>& PlayerIndicatorRoot() const { return _playerIndicatorRoot; }
    Engine::Transform& GetRewardRootForCurrency(Meta::CurrencyType type);  // the rung itself without one

private:
    friend void Describe(Engine::TypeBuilder<DailyChallengeTierWidget>& type);

    // Set in content.
    Engine::Ref<BaseLocalized> _scoreRequiredText;
    Engine::Ref<Engine::SceneObject> _lockedBackground, _unclaimedBackground, _claimedBackground;
    Engine::Ref<Engine::SceneObject> _unlockedScoreBackground;
    std::vector<Engine::Ref<ModularRewardWidget>> _rewardWidgets;  // those beyond the rewards are hidden
    Engine::Ref<Engine::SceneObject> _tooltipRoot;
    Engine::Ref<BaseLocalized> _tooltipText;
    Engine::Ref<ChallengePlayerWidget> _player, _me;  // templates
    Engine::Ref<Engine::Transform> _playerIndicatorRoot;
    Engine::Ref<Common::EventChannel> _claimRewardAudio;  // may be none

    Callback _callback;
    int _tierIndex = 0;
    Meta::Data::RewardTier _rewardTier;  // its own: game data may be read anew while it is shown
    Meta::RewardState _rewardState = Meta::RewardState::Locked;
    Engine::Ref<ChallengeWidget> _owningWidget;
    ChallengeBand _band;
};

/// The challenge of the day as a ladder: the better the player's best run, the higher the reward.
class ChallengeWidget final : public Engine::Component {
public:
    void DisplayChallenge(const Meta::Data::Challenge& challenge, std::shared_ptr<Meta::ChallengeState> state);
    void HideIndicatorTooltips();  // for a tap beside them

    // What draws runners among the prizes.
    Engine::Ref<Engine::Camera> PrizeCamera;
    Engine::Ref<Engine::Transform> PrizeModels;

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    friend void Describe(Engine::TypeBuilder<ChallengeWidget>& type);
    void RefreshUI();
    void HandleClaimRewardClicked(int index);
    void ShowPlayerIndicators(const DailyChallengeTierWidget::Players& players);
    /// Each at his own height, and beside who is there already. Only where a whole row is full the next ones stand on
    /// it.
    static void PutSideBySide(std::vector<Engine::Transform*> faces);

    // Set in content.
    Engine::Ref<Engine::Transform> _contentRoot;
    Engine::Ref<DailyChallengeTierWidget> _tier;     // a template
    Engine::Ref<Engine::Camera> _challengeUICamera;  // that sees from where coins fly; none: its canvas's
    Engine::Ref<ScrollListSnapping> _scrollSnapping;
    Engine::Ref<Engine::SceneObject> _howToReach;  // may be none; gone when all rungs are reached
    Engine::Ref<RewardViewSystem> _rewardViewSystem;
    float _flightTime = 0.9f;  // seconds, as is the next one
    float _spawnTime = 0.4f;

    std::vector<Engine::Ref<DailyChallengeTierWidget>> _tierWidgets;  // the lowest first
    const Meta::Data::Challenge* _challenge = nullptr;
    std::shared_ptr<Meta::ChallengeState> _state;
    Engine::Subscription _group;
};

/// Opens the challenge, or the events of the day once all of its rewards are taken.
class ChallengeNavigationContext final : public DefaultNavigationContextBase {
public:
    static constexpr const char* MenuItem = "ChallengeNavigationContext";
    std::shared_ptr<StateInfo> GetStateInfo() override;

private:
    friend void Describe(Engine::TypeBuilder<ChallengeNavigationContext>& type);

    // Set in content: numbers of tabs.
    int _challengeIndex = 0;
    int _eventIndex = 0;
};

}  // namespace QARVO::Dunrail
