/*
 * Shows the player's settings, writes changes back to the current profile and leads on to dialogs,
 * web pages and other views. PrepareShow fills the switches and labels from the saved state; each
 * toggle then changes the setting first and calls ShowStates, which gives the labels fresh
 * functions to read it. Music and sound also have shared muted variables that must follow the
 * profile. Actions that need the network ask TellWhenOffline first and stop if it has shown its
 * message. Answers from dialogs, the consent view and the device come later, through callbacks, a
 * subscription or a coroutine.
 */
#include "Screens/Settings/SettingsSlice.h"

#include "Ads/Library/AdManager.h"
#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "App/Consent/DataProtectionManager.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "App/Texts/LocalizedLabels.h"
#include "Backend/Accounts/AuthManager.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/LocalNotifications.h"
#include "Engine/Platform/SystemServices.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Variables/Variables.h"
#include "GameData/GameDataManager.h"
#include "Meta/Competition/TopRunManager.h"
#include "Meta/Notices/DeviceNotificationsManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Home/AgeGate.h"
#include "Screens/Settings/CloudSaveFlow.h"
#include "Screens/Settings/CustomerSupportUserInfo.h"
#include "UI/Controls/Buttons.h"
#include "UI/Navigation/DialogWindow.h"
#include "UI/Navigation/ViewConfig.h"

namespace QARVO::Dunrail {

using Text = Engine::Ref<BaseLocalized>;

// Looks up the current profile on each call, so label functions and late callbacks that use it
// don't hold on to an older one. There must be a current profile.
static Meta::SettingsModel& Settings() { return Meta::ProfileManager::Current()->Settings; }

/// Shows one of two words, also after the language has changed.
static void TellState(const Text& label, std::function<bool()> isOn, const char* onKey, const char* offKey) {
    // The label gets a function, not a finished string, so state and language are read when the
    // text is made. The keys are kept as bare pointers and must outlive the label, as the class
    // constants do.
    label->SetText(
        [isOn = std::move(isOn), onKey, offKey] { return LocalizationHelper::GetString(isOn() ? onKey : offKey); });
}

void SettingsSlice::PrepareShow() {
    Slice::PrepareShow();
    if (_isInPlayState->Value())
        MakeShorter();
    // Inverted, because a switch that is on stands for a setting that is off: SoundEnabled true
    // gives SilentToggle(false).
    _soundEffectsButton->SilentToggle(!Settings().SoundEnabled);
    _musicButton->SilentToggle(!Settings().MusicEnabled);
    _topRunFriendsButton->SilentToggle(!Settings().TopRunFriendsVisible);
    RefreshOnlineSave();
    _remindersButton->SilentToggle(!Settings().RemindersEnabled);
    // Either reason is enough to hide the row. The divider may be missing from the content, hence
    // the check on each part. Nothing here shows them again.
    if (!Meta::AppManagers::DataProtection().IsOfSafeAge() || !Engine::LocalNotifications::Current().AreSupported())
        for (const auto& part : {_remindersScrollViewItem, _remindersDivider})
            if (part)
                part->SetActive(false);
    _spaceLabel->SetText([] { return AppCore::Instance().StorageSpace.GetFormattedAvailableSpace(); });
    _currentLanguageText->SetText(
        [] { return LocalizationHelper::GetLanguage(Meta::AppManagers::Localization().CurrentCulture().name); });
    _currentCountryText->SetText(
        [] { return LocalizationHelper::GetCountryName(Meta::AppManagers::TopRun().CurrentCountry()); });
    ShowStates();
}
/// A run has fewer rows. They begin where they always do.
void SettingsSlice::MakeShorter() const {
    // Half the lost height makes up for a rectangle that shrinks around its middle. With a height
    // of 2000 and _inRunHeight at 1400, 600 is lost: the top edge drops by 300 and the move up by
    // 300 brings it back. On a second show the height is already 1400, so nothing is lost and
    // nothing moves. The old height must be read before SetSize.
    const float lost = _settingsTransform->OwnRect().Size().y - _inRunHeight;
    _settingsTransform->SetSize(Engine::Axis::Vertical, _inRunHeight);
    _settingsTransform->SetAnchoredPosition(_settingsTransform->AnchoredPosition() +
                                            Engine::Vec3{0.0f, 0.5f * lost, 0.0f});
}
/// Nobody can keep a copy who may not sign in anywhere.
void SettingsSlice::RefreshOnlineSave() {
    const bool isAllowed = !Meta::AppManagers::Auth().SocialIntegration().GetAllowedProviders().empty();
    // Set both ways, since this runs again after consent is withdrawn and the row may have to
    // change while the slice is open.
    _onlineSave->Object().SetActive(isAllowed);
    if (!isAllowed)
        return;
    // The network is looked at only at this moment; a connection that comes or goes later shows at
    // the next call.
    if (AppCore::IsNetworkAvailable())
        _onlineSave->ShowOnline();
    else
        _onlineSave->ShowOffline();
}
// Music and sound are told from the muted variables, the other two from the profile. A toggle must
// therefore have updated its source before it calls this.
void SettingsSlice::ShowStates() {
    const auto isHeard = [](const Engine::Ref<Common::BoolVariable>& isMuted) {
        // Captures its own copy of the reference, because the label keeps the function after
        // ShowStates has returned.
        return [isMuted] { return !isMuted->Value(); };
    };
    TellState(_musicStatusText, isHeard(_isMusicMuted), OnKey, OffKey);
    TellState(_soundEffectsStatusText, isHeard(_isSoundEffectsMuted), OnKey, OffKey);
    TellState(_topRunFriendsStatusText, [] { return Settings().TopRunFriendsVisible; }, EnabledKey, DisabledKey);
    TellState(_remindersStatusText, [] { return Settings().RemindersEnabled; }, EnabledKey, DisabledKey);
}

void SettingsSlice::ToggleMusic() {
    Settings().SetMusicEnabled(!Settings().MusicEnabled);
    // Taken from the setting just written, so the two can't drift apart. If music was enabled, the
    // setting is now false, the variable true and the label says off.
    _isMusicMuted->SetValue(!Settings().MusicEnabled);
    ShowStates();
}
void SettingsSlice::ToggleSoundEffects() {
    Settings().SetSoundEnabled(!Settings().SoundEnabled);
    // Same order as for music: the setting, then the variable made from it, then the label that
    // reads the variable.
    _isSoundEffectsMuted->SetValue(!Settings().SoundEnabled);
    ShowStates();
}
void SettingsSlice::ToggleTopRunFriends() {
    Settings().SetTopRunFriendsVisible(!Settings().TopRunFriendsVisible);
    ShowStates();
}

void SettingsSlice::ToggleReminders() {
    // Turning reminders on needs the device's permission, turning them off doesn't. The first way
    // returns before the answer is known, so the setting and label are left to AskForReminders.
    if (!Settings().RemindersEnabled) {
        Engine::Detach(AskForReminders(*this));
        return;
    }
    Settings().SetRemindersEnabled(false);
    ShowStates();
}
/// The device may refuse; then they stay off.
Engine::Task<void> SettingsSlice::AskForReminders(Engine::Ref<SettingsSlice> self) {
    // Static, with a reference in place of this, because the slice may be gone by the time the
    // player answers.
    const Meta::DeviceNotificationsManager& reminders = Meta::AppManagers::DeviceNotifications();
    co_await Meta::AppManagers::DeviceNotifications().RequestAuthorization(true);
    // Saved before the check on the slice, so the answer counts even if the player has left the
    // screen. What is stored is the permission the device reports after the request.
    Settings().SetRemindersEnabled(reminders.HasAuthorization());
    if (!self)
        co_return;
    // Brings the switch in line with the outcome: after a refusal it gets true, which stands for
    // off.
    self->_remindersButton->SilentToggle(!reminders.HasAuthorization());
    self->ShowStates();
}

void SettingsSlice::VisitSupportWebpage() {
    LeaveFor("leaveAppSupport", AppCore::Instance().NativeStoreManager.GetSupportUrl());
}
void SettingsSlice::VisitPrivacyWebpage() {
    LeaveFor("leaveAppPrivacy", AppCore::Instance().NativeStoreManager.GetPrivacyPolicyUrl());
}
void SettingsSlice::VisitTermsOfServiceWebpage() {
    LeaveFor("leaveAppTermsOfService", AppCore::Instance().NativeStoreManager.GetTermsAndConditionsUrl());
}
// The page is moved into the callback, which runs after this method has returned and its
// parameters are gone.
void SettingsSlice::LeaveFor(const char* reason, std::string page) {
    if (TellWhenOffline())
        return;
    auto question = std::make_shared<UIDialogWindowStateInfo>();
    question->DialogWindowType = UIDialogWindowType::Choice;
    question->HeaderText = LocalizationHelper::GetUIFlowText(LeavingKey);
    question->ContentText = LocalizationHelper::GetShortText(reason);
    // Staying is the positive answer here and leaving the negative one, so the link opens on
    // Negative. A corner close button that also answers Negative, as in the consent question,
    // would make closing this dialog open the page.
    question->PositiveButtonText = UIDialogWindowHelper::DefaultStayText();
    question->NegativeButtonText = UIDialogWindowHelper::DefaultLeaveText();
    question->OnResultCallback = [page = std::move(page)](UIDialogWindowResult result) {
        if (result == UIDialogWindowResult::Negative)
            Engine::OpenLink(page);
    };
    _dialogView->NavigateToHere(std::move(question));
}
void SettingsSlice::HandleOnChangeLanguage() { _changeLanguageView->NavigateToHere(); }

/// The ad library takes the saved answer when it starts; before that it would fail.
static void TellAds(bool consentGiven) {
    if (Ads::AdManager& ads = Ads::AdManager::Instance(); ads.IsInitialized())
        ads.SetUserConsent(consentGiven);
}

// Returns true when there is no network and the message has been put up; the caller must then
// stop, or its own view would be opened on top. The message has no callback, as nothing depends on
// how it is closed.
bool SettingsSlice::TellWhenOffline() const {
    if (AppCore::IsNetworkAvailable())
        return false;
    auto message = std::make_shared<UIDialogWindowStateInfo>();
    message->ShowCornerCloseButton = true;
    message->CornerCloseButtonResult = UIDialogWindowResult::Negative;
    message->HeaderText = LocalizationHelper::GetUIFlowText(ConnectionProblemKey);
    message->ContentText = LocalizationHelper::GetString(DataConnectionErrorKey);
    message->PositiveButtonText = UIDialogWindowHelper::DefaultOKText();
    _dialogView->NavigateToHere(std::move(message));
    return true;
}
void SettingsSlice::HandleWithdrawConsentButton() {
    if (TellWhenOffline())
        return;
    auto question = std::make_shared<UIDialogWindowStateInfo>();
    question->DialogWindowType = UIDialogWindowType::Choice;
    question->ShowCornerCloseButton = true;
    question->CornerCloseButtonResult = UIDialogWindowResult::Negative;
    question->HeaderText = LocalizationHelper::GetString(WithdrawConsentTitleKey);
    question->ContentText = LocalizationHelper::GetString(WithdrawConsentTextKey);
    question->PositiveButtonText = UIDialogWindowHelper::DefaultYesText();
    question->NegativeButtonText = UIDialogWindowHelper::DefaultNoText();
    // The dialog may outlast the slice, so a reference is captured and checked. Only the row on
    // this screen depends on it; the refusal and the word to the ad library go through either way.
    question->OnResultCallback = [self = Engine::Ref(this)](UIDialogWindowResult result) {
        // No and the corner button both arrive as Negative and leave the consent as it was.
        if (result != UIDialogWindowResult::Positive)
            return;
        // Comes before RefreshOnlineSave, which must read the allowed providers with the refusal
        // already in place.
        Meta::AppManagers::DataProtection().SetConsent(Meta::ConsentStatus::Refused);
        if (self)
            self->RefreshOnlineSave();
        TellAds(false);
    };
    _dialogView->NavigateToHere(std::move(question));
}
void SettingsSlice::HandleImproveAdExperienceButton() {
    if (TellWhenOffline())
        return;
    auto gate = std::make_shared<AgeGateStateInfo>();
    gate->SkipAgeQuestion = true;
    _dataConsentView->NavigateToHere(std::move(gate));
    // Kept in a member so that it lasts until the answer. Opening the view again before that puts
    // a new subscription in the place of the old one.
    _consentChange = Meta::ProfileManager::Current()->DataConsent.OnConsentStatusChanged.Subscribe(
        {this, [this](Meta::ConsentStatus status) {
             // One change is enough: later changes of consent made elsewhere should not reach the
             // ads through this slice.
             _consentChange.End();
             // Anything but Given counts as no consent.
             TellAds(status == Meta::ConsentStatus::Given);
         }});
}

// PrepareShow doesn't call this; it is offered to the content as an operation. A hash of 3f2a from
// a local file reads "3f2a (Local)". Content without the label is fine.
void SettingsSlice::SetGamedataInfo() {
    const auto& data = Meta::GameDataManager::Instance();
    if (_gamedataInfoText)
        _gamedataInfoText->SetText(
            Engine::Format("{0} ({1})", data.GamedataHash(), data.IsRemoteGamedata() ? "Remote" : "Local"));
}
void SettingsSlice::CollectAndCopyUserData() {
    Engine::SystemServices::Current().CopyText(CustomerSupportUserInfo::Build());
    _genericDropdownShow->Raise("Copied Info To Clipboard");
}

// Looked at once, when the row is created. A row hidden here isn't shown again by this component
// when the run ends.
void DisableSettingItemDuringRun::OnCreated() {
    if (_isInPlayState->Value())
        Object().SetActive(false);
}

// The strings are the names under which content finds the methods, so a renamed method should keep
// its string. The divider and the game data label are marked as optional, and the code above
// checks both before use; other fields used without a check must be set.
void Describe(Engine::TypeBuilder<SettingsSlice>& type) {
    type.Base<Slice>()
        .Field<&SettingsSlice::_musicButton>()
        .Field<&SettingsSlice::_soundEffectsButton>()
        .Field<&SettingsSlice::_topRunFriendsButton>()
        .Field<&SettingsSlice::_remindersButton>()
        .Field<&SettingsSlice::_musicStatusText>()
        .Field<&SettingsSlice::_soundEffectsStatusText>()
        .Field<&SettingsSlice::_topRunFriendsStatusText>()
        .Field<&SettingsSlice::_remindersStatusText>()
        .Field<&SettingsSlice::_remindersDivider>(Engine::MayBeNone())
        .Field<&SettingsSlice::_remindersScrollViewItem>()
        .Field<&SettingsSlice::_isMusicMuted>()
        .Field<&SettingsSlice::_isSoundEffectsMuted>()
        .Field<&SettingsSlice::_currentLanguageText>()
        .Field<&SettingsSlice::_currentCountryText>()
        .Field<&SettingsSlice::_changeLanguageView>()
        .Field<&SettingsSlice::_onlineSave>()
        .Field<&SettingsSlice::_dialogView>()
        .Field<&SettingsSlice::_dataConsentView>()
        .Field<&SettingsSlice::_gamedataInfoText>(Engine::MayBeNone())
        .Field<&SettingsSlice::_genericDropdownShow>()
        .Field<&SettingsSlice::_settingsTransform>()
        .Field<&SettingsSlice::_inRunHeight>()
        .Field<&SettingsSlice::_isInPlayState>()
        .Field<&SettingsSlice::_spaceLabel>()
        .Operation("ToggleMusic", &SettingsSlice::ToggleMusic)
        .Operation("ToggleSoundEffects", &SettingsSlice::ToggleSoundEffects)
        .Operation("ToggleTopRunFriends", &SettingsSlice::ToggleTopRunFriends)
        .Operation("ToggleReminders", &SettingsSlice::ToggleReminders)
        .Operation("VisitSupportWebpage", &SettingsSlice::VisitSupportWebpage)
        .Operation("VisitPrivacyWebpage", &SettingsSlice::VisitPrivacyWebpage)
        .Operation("VisitTermsOfServiceWebpage", &SettingsSlice::VisitTermsOfServiceWebpage)
        .Operation("HandleOnChangeLanguage", &SettingsSlice::HandleOnChangeLanguage)
        .Operation("HandleWithdrawConsentButton", &SettingsSlice::HandleWithdrawConsentButton)
        .Operation("HandleImproveAdExperienceButton", &SettingsSlice::HandleImproveAdExperienceButton)
        .Operation("SetGamedataInfo", &SettingsSlice::SetGamedataInfo)
        .Operation("CollectAndCopyUserData", &SettingsSlice::CollectAndCopyUserData);
}
void Describe(Engine::TypeBuilder<DisableSettingItemDuringRun>& type) {
    type.Field<&DisableSettingItemDuringRun::_isInPlayState>();
}
static const Engine::Described<SettingsSlice> settingsSliceDescription;
static const Engine::Described<DisableSettingItemDuringRun> disableSettingItemDuringRunDescription;

}  // namespace QARVO::Dunrail
