#pragma once

#include "Engine/Routine.h"
#include "UI/Navigation/Slice.h"

namespace QARVO::Common {
class BoolVariable;
class EventChannel;
}  // namespace QARVO::Common
namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

class BaseLocalized;
class FTUEPopupItem;
class FTUEPopupNotification;
class HuntsMainMenuWidget;
class MainMenuAdWatchingControl;
class MainMenuInterstitialsControl;
class MainMenuPopupHelper;
class PromotionsButtonWidget;

/// What lies over the runner between two runs.
class MainMenuSlice final : public Slice {
public:
    void PrepareShow() override;
    void UpdateContext() override;
    void ViewFullyShown() override;
    void PrepareHide() override;

    void StartRun();  // for the button

private:
    friend void Describe(Engine::TypeBuilder<MainMenuSlice>& type);
    void OnStatsChanged();
    void Renew();
    void OpenPopupSoon();

    // Set in content.
    Engine::Ref<Engine::TextLabel> _highscoreText;
    Engine::Ref<Common::BoolVariable> _muteSpraycanAudio;
    Engine::Ref<Common::EventChannel> _startRunEvent;
    Engine::Ref<Common::EventChannel> _mainMenuFullyShown;
    Engine::Ref<MainMenuPopupHelper> _popupHelper;
    Engine::Ref<PromotionsButtonWidget> _promotionsButtonWidget;
    Engine::Ref<HuntsMainMenuWidget> _huntsWidget;
    Engine::Ref<MainMenuAdWatchingControl> _rewardedAdWatchingControl;
    Engine::Ref<MainMenuInterstitialsControl> _interstitialsControl;
    Engine::Ref<FTUEPopupNotification> _ftueSocialNotification;

    Engine::RoutineHandle _interstitialsNextFrameCheck;
    bool _hasShownPopup = false;  // at the last visit
    Engine::Subscription _stats;  // of the profile with which it opened
    Engine::Subscription _goBack;
    Engine::Subscription _language;
    Engine::Subscription _newDay;
    Engine::Subscription _merged;
};

/// The home screen of who has never run: nothing but the way into the run.
class MainMenuFTUE_Slice final : public Slice {
public:
    void PrepareShow() override;
    void ViewFullyShown() override;
    void PrepareHide() override;

private:
    friend void Describe(Engine::TypeBuilder<MainMenuFTUE_Slice>& type);

    // Set in content.
    std::vector<Engine::Ref<FTUEPopupItem>> _ftuePopupItems;
    Engine::Ref<Common::BoolVariable> _muteSpraycanAudio;
    Engine::Ref<Common::EventChannel> _mainMenuFullyShown;
    Engine::Ref<BaseLocalized> _how;  // to steer
};

}  // namespace QARVO::Dunrail
