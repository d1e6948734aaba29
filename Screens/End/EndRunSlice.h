#pragma once

#include "UI/Navigation/TabbedSlice.h"

namespace QARVO::Common {
class BoolVariable;
class EventChannel;
}  // namespace QARVO::Common

namespace QARVO::Dunrail {

class CharacterOutfitLoader;
class ConnectSocialProviderWidget;
class EndRunBanner;
class EndRunSequence;
class FTUEPopupItem;
class LeaderboardsPanel;
class MenuCharacter;
class RewardedPopupsHelper;
class TopRunPanel;
class UIViewController;

/// The result of a run, with the runner on it; behind two more tabs, how others did. It counts once for each run,
/// so it must not be cached.
class EndRunSlice final : public TabbedSlice {
public:
    EndRunSlice();
    ~EndRunSlice() override;

    void PrepareShow() override;
    void UpdateContext() override;
    void PrepareHide() override;

    void SetCharacterEventStatus(bool forceActive);  // stars around the runner, also without an event

    // For its buttons.
    void PlayButton_OnClicked();
    void QuitButton_OnClicked();

private:
    friend void Describe(Engine::TypeBuilder<EndRunSlice>& type);
    void BuildEndRunSlice();
    void ShowCharacter();
    void CleanupCharacter();
    void RefreshFacebookWidget() const;
    bool OpenExpiredPopupIfCityExpired();

    // Set in content.
    Engine::Ref<Common::BoolVariable> _endSliceDisplayed;  // this run has been counted
    Engine::Ref<EndRunSequence> _endRunSequence;
    Engine::Ref<RewardedPopupsHelper> _rewardedPopupsHelper;
    Engine::Ref<MenuCharacter> _menuCharacterTemplate;
    Engine::Ref<Engine::Transform> _menuCharacteRoot;
    Engine::Ref<Engine::Transform> _characterEyeFocusPoint;  // none: his own
    Engine::Ref<TopRunPanel> _topRunTab;
    Engine::Ref<LeaderboardsPanel> _leaderboardsTab;
    Engine::Ref<ConnectSocialProviderWidget> _facebookWidget;  // there until he is connected
    Engine::Ref<EndRunBanner> _lowerBanner;
    Engine::Ref<Common::EventChannel> _playerStartedRunEvent;
    Engine::Ref<Common::EventChannel> _backButtonEvent;
    Engine::Ref<ViewConfig> _cityExpiredPopupView;
    Engine::Ref<UIViewController> _uiViewController;
    std::vector<Engine::Ref<FTUEPopupItem>> _ftuePopupItems;
    bool _characterEventActive = false;

    Engine::Ref<MenuCharacter> _menuCharacter;
    std::unique_ptr<CharacterOutfitLoader> _endRunCharacterLoader;
    Engine::Subscription _back;
};

}  // namespace QARVO::Dunrail
