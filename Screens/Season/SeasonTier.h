#pragma once

#include "Engine/Tween.h"
#include "Screens/Rewards/ModularRewardWidget.h"
#include "UI/Lists/UIRecycleScrollingElement.h"

namespace Engine {
class AnimationClip;
class ClipPlayer;
}  // namespace Engine

namespace QARVO::Dunrail {

namespace Meta {
class SeasonHuntTier;
}
class QARVOButton;
class SeasonHuntTierWidget;

enum class SeasonHuntTierVisualState { Default, Claimable, Unlocked, Claimed, Locked, TimeGated };

/// What a reward in the season's list may ask of the panel that it stands on.
struct ISeasonHuntPanel {
    virtual SeasonHuntTierVisualState GetTierVisualState(int tierIndex) = 0;
    virtual bool IsTierDisplayedAsCurrent(int tierIndex) = 0;
    virtual void HandleTryClaimReward(SeasonHuntTierWidget& tierWidget) = 0;
    virtual void HandleTrySkipTier() = 0;

protected:
    ~ISeasonHuntPanel() = default;
};

/// The number of a reward, or the sign of a gift.
class SeasonHuntTierLabel final : public Engine::Component {
public:
    void SetData(const Meta::SeasonHuntTier& tier);

private:
    friend void Describe(Engine::TypeBuilder<SeasonHuntTierLabel>& type);

    // Set in content. The roots may be none.
    Engine::Ref<Engine::TextLabel> _tierIndexText;
    Engine::Ref<Engine::SceneObject> _labelRoot;
    Engine::Ref<Engine::SceneObject> _giftRoot;
};

/// What is seen of a reward in one of its states.
struct SeasonHuntTierVisuals {
    SeasonHuntTierVisualState State = SeasonHuntTierVisualState::Default;
    Engine::Ref<SeasonHuntTierLabel> Label;  // may be none
    std::vector<Engine::Ref<Engine::SceneObject>> Elements;

    void SetActive(bool isActive) const;
    void UpdateLabel(const Meta::SeasonHuntTier& tier) const;
};

/// An ornament of special rewards, and where it is put.
struct SpecialVisualElement {
    Engine::Ref<Engine::Transform> Root;
    Engine::Ref<Engine::SceneObject> Template;
};

/// One of the things that a step of the season brings.
class SeasonRewardItemWidget final : public ModularRewardWidget {
public:
    using ModularRewardWidget::SetData;
    void SetData(const Meta::Data::RewardItemData& reward, bool showSpecialVisuals,
                 const Engine::Ref<Engine::Camera>& renderCamera, const Engine::Ref<Engine::Transform>& modelRoot);
    void SetData(const Meta::Data::RewardItemData& reward, bool claimed, bool showSpecialVisuals,
                 const Engine::Ref<Engine::Camera>& renderCamera, const Engine::Ref<Engine::Transform>& modelRoot);
    void SetIcon(bool claimed) const;

private:
    friend void Describe(Engine::TypeBuilder<SeasonRewardItemWidget>& type);
    void ShowSpecialVisuals();
    void DestroyCurrentVisuals();

    // Set in content. Each may be none.
    Engine::Ref<Engine::SceneObject> _claimedRoot;
    Engine::Ref<Engine::SceneObject> _unclaimedRoot;
    Engine::Ref<Engine::SceneObject> _checkmark;
    std::vector<SpecialVisualElement> _specialVisualElements;

    std::vector<Engine::Ref<Engine::SceneObject>> _instantiatedSpecialVisuals;
};

/// All that one step of the season brings.
class SeasonTierRewardItemsWidget final : public Engine::Component {
public:
    using Rewards = std::vector<Meta::Data::RewardItemData>;

    void SetRewards(const Rewards& rewards, bool showSpecialVisuals, const Engine::Ref<Engine::Camera>& renderCamera,
                    const Engine::Ref<Engine::Transform>& modelRoot);
    void SetIcon(bool claimed) const;
    void SetData(const Rewards& rewards, bool claimed, bool showSpecialVisuals,
                 const Engine::Ref<Engine::Camera>& renderCamera, const Engine::Ref<Engine::Transform>& modelRoot) {
        SetRewards(rewards, showSpecialVisuals, renderCamera, modelRoot);
        SetIcon(claimed);
    }
    void Cleanup();

private:
    friend void Describe(Engine::TypeBuilder<SeasonTierRewardItemsWidget>& type);

    // Set in content.
    std::vector<Engine::Ref<SeasonRewardItemWidget>> _rewardWidgets;  // those beyond the rewards are hidden
    Engine::Ref<Engine::SceneObject> _checkmark;
};

/// A step of the season in its list: what it brings, and whether the player can have it.
class SeasonHuntTierWidget final : public UIRecycleScrollingElement {
public:
    using SeasonTier = std::shared_ptr<Meta::SeasonHuntTier>;

    const SeasonTier& Tier() const { return _tier; }
    Engine::Transform& TipAnchor();

    void Populate(const SeasonTier& tier, const Engine::Ref<ISeasonHuntPanel>& panel,
                  const Engine::Ref<Engine::Camera>& renderCamera,
                  const Engine::Ref<Engine::Transform>& renderModelRoot);
    void CleanupElement() override;
    void OnMainRewardClicked();
    void OnSkipTierClicked();  // for its button

    // While it is being unlocked.
    void PlayShowDividerAnimation(bool timeGated);
    void PlayHideDividerAnimation();
    void PrepareForUnlockAnimation();
    void PlayUnlockAnimation(float delay, bool becomeClaimable);  // seconds

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<SeasonHuntTierWidget>& type);
    using Clip = Engine::Ref<Engine::AnimationClip>;
    void SetTierState();
    void RefreshVisualState();
    void SetupMainReward(const Engine::Ref<Engine::Camera>& renderCamera,
                         const Engine::Ref<Engine::Transform>& renderModelRoot);
    void Play(const Clip& clip) const;

    // Set in content.
    std::vector<SeasonHuntTierVisuals> _tierVisuals;
    Engine::Ref<Engine::Transform> _tipAnchor;  // where hints point at
    Engine::Ref<SeasonTierRewardItemsWidget> _tierRewards;
    Engine::Ref<QARVOButton> _tierRewarsdButton;
    Engine::Ref<Engine::ClipPlayer> _animation;  // may be none
    Clip _resetClip;
    Clip _hideDividerClip;
    Clip _showDividerClip;
    Clip _showDividerTimeGatedClip;  // may be none
    Clip _unlockClip;
    Clip _unlockClaimableClip;
    std::vector<Engine::Ref<Engine::SceneObject>> _currentTierElements;  // only on the one that is next

    SeasonHuntTierVisualState _tierState = SeasonHuntTierVisualState::Default;
    Engine::Ref<ISeasonHuntPanel> _panel;
    Engine::Tween _unlockSequence;  // until the clip's time has come
    Clip _queuedClip;               // starts when the present one ends
    SeasonTier _tier;
    Engine::Subscription _clicked;
};

}  // namespace QARVO::Dunrail
