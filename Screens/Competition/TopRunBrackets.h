#pragma once

#include "Engine/DataObject.h"
#include "Engine/Event.h"
#include "GameData/Records/RewardItemData.h"
#include "Screens/Competition/ScoreRows.h"
#include "UI/Controls/Tooltips.h"

namespace Engine {
class ScrollView;
}

namespace QARVO::Dunrail {

namespace Meta {
struct TopRunGroup;
}
class BaseLocalized;
class ImageLoader;
class RewardItemWidget;
class TopRunBracketRewardInfoWidget;
class TopRunBracketWidget;
class UIElementSpawner;
class ViewConfig;

/// How a place in the tournament looks. The one with an empty id is for players who had none.
struct TopRunBracketConfig {
    std::string _bracketId;
    Engine::Ref<TopRunBracketWidget> _bracketWidget;  // templates; each may be none
    Engine::Ref<Engine::Sprite> _medalSprite;         // for who reached it the week before
    Engine::Ref<Engine::SceneObject> _medalModel;

    const std::string& BracketId() const { return _bracketId; }
    const Engine::Ref<TopRunBracketWidget>& BracketWidget() const { return _bracketWidget; }
    const Engine::Ref<Engine::Sprite>& MedalSprite() const { return _medalSprite; }
    const Engine::Ref<Engine::SceneObject>& MedalModel() const { return _medalModel; }
};
class TopRunBracketVisuals final : public Engine::DataObject {
public:
    const TopRunBracketConfig* FindBracketConfig(const std::string& bracketId) const;
    Engine::Ref<Engine::Sprite> MedalOf(const std::string& bracketId) const;  // none without a config

private:
    friend void Describe(Engine::TypeBuilder<TopRunBracketVisuals>& type);
    std::vector<TopRunBracketConfig> _bracketConfigs;
};

/// Opens what a bracket brings.
class TopRunBracketInfoButtonController final : public Engine::Component {
public:
    using Rewards = std::vector<Meta::Data::RewardItemData>;

    void SetData(std::string name, std::int64_t threshold, int maxUsers, const Rewards& rewards,
                 Engine::Ref<TopRunBracketRewardInfoWidget> rewardInfoWidget);
    void ButtonClicked();

private:
    friend void Describe(Engine::TypeBuilder<TopRunBracketInfoButtonController>& type);
    Engine::Ref<Engine::RectTransform> _rectTransform;  // set in content: where it opens

    std::int64_t _bracketThreshold = 0;
    int _maxUsers = 0;
    Rewards _rewards;
    Engine::Ref<TopRunBracketRewardInfoWidget> _rewardInfoWidget;
    std::string _bracketName;  // a text key
};

/// The players who have reached a bracket, below its name.
class TopRunBracketWidget final : public Engine::Component {
public:
    const Engine::Ref<TopRunScoreWidget>& Row() const { return _row; }  // a template
    const Engine::Ref<Engine::RectTransform>& PlayerScoreRoot() const { return _playerScoreRoot; }
    void SetData(const std::string& bracketId, const Meta::TopRunGroup& group,
                 const Engine::Ref<TopRunBracketRewardInfoWidget>& rewardInfoWidget);
    void ShowMedal(const Engine::Ref<Engine::Sprite>& sprite) const { _medal->SetMedalSprite(sprite); }

private:
    friend void Describe(Engine::TypeBuilder<TopRunBracketWidget>& type);

    // Set in content.
    Engine::Ref<BaseLocalized> _bracketNameLabel;
    Engine::Ref<TopRunMedalWidget> _medal;
    Engine::Ref<RewardItemWidget> _mainReward;  // the first of its rewards; the pop-over tells all
    Engine::Ref<TopRunScoreWidget> _row;
    Engine::Ref<Engine::RectTransform> _playerScoreRoot;
    Engine::Ref<TopRunBracketInfoButtonController> _infoButtonController;

    std::string _bracketNameKey;
};

/// Lists what a bracket brings, and what it takes to get there. It moves along with the list below it.
class TopRunBracketRewardInfoWidget final : public PassingTip {
public:
    using Rewards = std::vector<Meta::Data::RewardItemData>;

    void ShowRewardsInfo(const Rewards& rewards, std::string bracketNameKey,
                         const Engine::Ref<Engine::Transform>& reference, std::int64_t threshold, int maxUsers);
    void Hide() override;

protected:
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<TopRunBracketRewardInfoWidget>& type);
    std::string Title() const;
    std::string Description() const;
    void FollowReference();

    // Set in content.
    Engine::Ref<Engine::ScrollView> _scrollRect;
    Engine::Ref<BaseLocalized> _titleLocalized;
    Engine::Ref<BaseLocalized> _descriptionLocalized;
    Engine::Color _descriptionPointsColor{1.0f, 1.0f, 1.0f, 1.0f};
    Engine::Color _descriptionMaxUsersColor{1.0f, 1.0f, 1.0f, 1.0f};
    Engine::Ref<RewardItemWidget> _item;  // a template
    Engine::Ref<UIElementSpawner> _spawner;
    std::string _rewardPopoverHeaderAllCaps = "ui.toprun.rewardPopoverHeaderAllCaps";
    std::string _rewardPopoverScorePointsKey = "ui.toprun.rewardPopoverScorePoints";
    std::string _rewardPopoverMaxUsersKeySingular = "ui.toprun.rewardPopoverPlayersSingular";
    std::string _rewardPopoverMaxUsersKeyPlural = "ui.toprun.rewardPopoverPlayersPlural";

    std::vector<Engine::Ref<RewardItemWidget>> _rewardInfoWidgets;
    Engine::Ref<Engine::Transform> _referenceTransform;
    std::int64_t _threshold = 0;
    std::string _bracketNameKey;
    int _maxUsers = 0;  // 0: any number
    Engine::Subscription _scrolled;
};

/// Says where somebody ended the week before.
class TopRunMedalTipWidget final : public BaseTooltip {
public:
    static constexpr const char* LastWeekMedalDescriptionKey = "ui.toprun.lastWeeksMedalDescription";
    static constexpr const char* YouKey = "ui.common.you";

    using BaseTooltip::ShowTooltipFor;
    void ShowTooltipFor(const Engine::Ref<Engine::Transform>& reference, TopRunScoreWidget::Tournament player,
                        bool reparent);
    std::string GetLocalizedText() const override;

private:
    TopRunScoreWidget::Tournament _player;
};
/// Says whose multiplier that is.
class TopRunMultiplierTipWidget final : public BaseTooltip {
public:
    static constexpr const char* HeaderKey = "ui.toprun.scoreMultiplierPopoverHeader";
    static constexpr const char* MeHeaderKey = "ui.toprun.scoreMultiplierPopoverHeaderMe";

    using BaseTooltip::ShowTooltipFor;
    void ShowTooltipFor(const Engine::Ref<Engine::Transform>& reference, TopRunScoreWidget::Tournament player,
                        bool reparent);
    std::string GetLocalizedText() const override;

private:
    TopRunScoreWidget::Tournament _player;
};

/// For which country one runs, and how long the week still lasts.
class TopRunHeader final : public Engine::Component {
public:
    static constexpr const char* WeekKey = "ui.toprun.week";
    static constexpr const char* TimeLeftKey = "ui.toprun.timeLeft";
    static constexpr const char* DaysKey = "ui.time.dayPlural";

    void SetHeaderInfo(std::shared_ptr<const Meta::TopRunGroup> group);  // none: only the country
    void HideTimeInfo();

protected:
    void OnCreated() override;
    void OnUpdate() override { UpdateTimeLeft(); }

private:
    friend void Describe(Engine::TypeBuilder<TopRunHeader>& type);
    void ShowCountry(const std::string& country);
    void UpdateTimeLeft();
    std::optional<std::string> NewTimeText();  // none while it reads the same

    // Set in content.
    Engine::Ref<Engine::TextLabel> _countryNameLabel;
    Engine::Ref<Engine::SceneObject> _weekBannerGroup;
    Engine::Ref<Engine::TextLabel> _weekLabel;
    Engine::Ref<Engine::TextLabel> _weekEndTime;
    Engine::Color _daysLeftColor{1.0f, 1.0f, 1.0f, 1.0f};
    Engine::Ref<ImageLoader> _loader;  // of the flag

    std::shared_ptr<const Meta::TopRunGroup> _topRunGroup;
    Engine::TimeSpan _previousTimeLeft{INT64_MIN};  // as written; the smallest: nothing yet
    Engine::Subscription _localization;
};

/// Collects what the week before has brought, and opens its result.
class TopRunRewardButton final : public Engine::Component {
public:
    void HandleGetResultsClicked();

protected:
    void OnReady() override;

private:
    friend void Describe(Engine::TypeBuilder<TopRunRewardButton>& type);

    // Set in content.
    Engine::Ref<QARVOButton> _getResultButton;
    Engine::Ref<ViewConfig> _getResultsScreen;
    bool _closeCurrent = true;  // the view that the button stands on

    Engine::Subscription _clicked;
};

}  // namespace QARVO::Dunrail
