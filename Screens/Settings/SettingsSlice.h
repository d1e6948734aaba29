#pragma once

#include "Engine/Event.h"
#include "Engine/Task.h"
#include "UI/Navigation/Slice.h"

#include <string>

namespace Engine {
class RectTransform;
class TextLabel;
}  // namespace Engine
namespace QARVO::Common {
class BoolVariable;
template <class T>
class EventChannelOf;
}  // namespace QARVO::Common

namespace QARVO::Dunrail {

class BaseLocalized;
class CloudSaveFlow;
class ToggleButton;
class ViewConfig;

/// What the player has switched on and off, and the ways to help and to his data. It opens in a run, too.
class SettingsSlice final : public Slice {
public:
    static constexpr const char* EnabledKey = "ui.common.enabled";
    static constexpr const char* DisabledKey = "ui.common.disabled";
    static constexpr const char* OnKey = "ui.common.on";
    static constexpr const char* OffKey = "ui.common.off";
    static constexpr const char* LeavingKey = "leaving";
    static constexpr const char* ConnectionProblemKey = "connectionProblem";
    static constexpr const char* WithdrawConsentTitleKey = "ui.myData.withdrawConsentTitle";
    static constexpr const char* WithdrawConsentTextKey = "ui.myData.withdrawConsentText";
    static constexpr const char* DataConnectionErrorKey = "ui.myData.connectionError";

    void PrepareShow() override;

    // For its buttons.
    void ToggleMusic();
    void ToggleSoundEffects();
    void ToggleTopRunFriends();
    void ToggleReminders();
    void VisitSupportWebpage();
    void VisitPrivacyWebpage();
    void VisitTermsOfServiceWebpage();
    void HandleOnChangeLanguage();
    void HandleWithdrawConsentButton();
    void HandleImproveAdExperienceButton();
    void SetGamedataInfo();
    void CollectAndCopyUserData();

private:
    friend void Describe(Engine::TypeBuilder<SettingsSlice>& type);
    void MakeShorter() const;
    void RefreshOnlineSave();
    void ShowStates();
    static Engine::Task<void> AskForReminders(Engine::Ref<SettingsSlice> self);
    bool TellWhenOffline() const;
    void LeaveFor(const char* reason, std::string page);

    // Set in content. A switch that is on means that its setting is off.
    Engine::Ref<ToggleButton> _musicButton;
    Engine::Ref<ToggleButton> _soundEffectsButton;
    Engine::Ref<ToggleButton> _topRunFriendsButton;
    Engine::Ref<ToggleButton> _remindersButton;
    Engine::Ref<BaseLocalized> _musicStatusText;
    Engine::Ref<BaseLocalized> _soundEffectsStatusText;
    Engine::Ref<BaseLocalized> _topRunFriendsStatusText;
    Engine::Ref<BaseLocalized> _remindersStatusText;
    Engine::Ref<Engine::SceneObject> _remindersDivider;
    Engine::Ref<Engine::SceneObject> _remindersScrollViewItem;
    Engine::Ref<Common::BoolVariable> _isMusicMuted;
    Engine::Ref<Common::BoolVariable> _isSoundEffectsMuted;
    Engine::Ref<BaseLocalized> _currentLanguageText;
    Engine::Ref<BaseLocalized> _currentCountryText;
    Engine::Ref<ViewConfig> _changeLanguageView;
    Engine::Ref<CloudSaveFlow> _onlineSave;
    Engine::Ref<ViewConfig> _dialogView;
    Engine::Ref<ViewConfig> _dataConsentView;
    Engine::Ref<Engine::TextLabel> _gamedataInfoText;
    Engine::Ref<Common::EventChannelOf<std::string>> _genericDropdownShow;
    Engine::Ref<Engine::RectTransform> _settingsTransform;
    float _inRunHeight = 1400.0f;
    Engine::Ref<Common::BoolVariable> _isInPlayState;
    Engine::Ref<BaseLocalized> _spaceLabel;

    Engine::Subscription _consentChange;  // from the question to the answer
};

/// Hides a row that makes no sense while a run waits below it.
class DisableSettingItemDuringRun final : public Engine::Component {
protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<DisableSettingItemDuringRun>& type);
    Engine::Ref<Common::BoolVariable> _isInPlayState;  // set in content
};

}  // namespace QARVO::Dunrail
