/*
 * Runs the two home screens: the full one, and a bare one for newcomers. The full one subscribes
 * to its sources and fills its widgets in PrepareShow, and ends the subscriptions in PrepareHide.
 * Once it is fully shown it clears the navigation history and starts a routine that, two frames
 * later, opens a pop-up, tries an interstitial or lets the video offer make its entrance. Both
 * screens unmute the spraycan sound while they are shown and mute it when they go.
 */
#include "Screens/Home/MainMenuSlice.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "App/Texts/LocalizedLabels.h"
#include "Backend/Accounts/AuthManager.h"
#include "Engine/Input/Input.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Variables/Variables.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/RewardedPopups.h"
#include "Meta/Competition/ChallengeManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Ads/AdWatchingControls.h"
#include "Screens/Ads/MainMenuInterstitialsControl.h"
#include "Screens/Home/FTUEPopupItem.h"
#include "Screens/Home/MainMenuPopupHelper.h"
#include "Screens/Home/PromotionButtons.h"
#include "Screens/Season/SeasonProgress.h"
#include "UI/Navigation/SliceManager.h"
#include "UI/Navigation/UIManager.h"

#include <utility>

namespace QARVO::Dunrail {

void MainMenuSlice::PrepareShow() {
    Slice::PrepareShow();
    // Going back is handled by the interstitials control itself; this slice only holds the
    // subscription, and so decides how long it lasts.
    _goBack = UIManager::Instance()->NavigationManager().OnGoBack.Subscribe(
        {_interstitialsControl.Get(), &MainMenuInterstitialsControl::HandleNavigationManagerGoBack});
    _muteSpraycanAudio->SetValue(false);
    _stats = Meta::ProfileManager::Current()->Stats.OnChanged.Subscribe(
        {this, [this](Meta::ModelBase&) { OnStatsChanged(); }});
    // The highscore is formatted text, so it is written again when a language is loaded, though
    // the number is the same.
    _language =
        Meta::AppManagers::Localization().OnLocalizationLoaded.Subscribe({this, &MainMenuSlice::OnStatsChanged});
    _newDay = Meta::GameDataManager::Instance().OnGameDataProcessed.Subscribe({this, &MainMenuSlice::Renew});
    _merged = Meta::AppManagers::Profiles().OnProfileMerged.Subscribe({this, &MainMenuSlice::Renew});
    _huntsWidget->RefreshSeasonHunt();
    // The subscriptions report only later changes, so the first value is written by hand.
    OnStatsChanged();
    _promotionsButtonWidget->ShowPromotions();
    _rewardedAdWatchingControl->PrepareDailyVideo();
    Meta::AppManagers::Challenges().HandleMainScreenEntered();
}
void MainMenuSlice::UpdateContext() {
    Slice::UpdateContext();
    _rewardedAdWatchingControl->RefreshDailyVideo();
    _promotionsButtonWidget->ShowPromotions();
    // Only for a player connected to Facebook is the notification switched here; for others it is
    // left as it is.
    if (Meta::AppManagers::Auth().IsConnectedToProvider(Auth::Meta::AuthProvider::Facebook))
        _ftueSocialNotification->Object().SetActive(_ftueSocialNotification->ShouldShow());
}
void MainMenuSlice::ViewFullyShown() {
    Slice::ViewFullyShown();
    NavigationManager& navigation = UIManager::Instance()->NavigationManager();
    _interstitialsControl->GetInterstitialLocation();  // keeps it, while the history still knows where the player was
    if (navigation.HasCurrentView()) {                 // nothing leads back from here
        navigation.ClearNavigationHistory();
        navigation.ClearSliceCache();
    }
    // This only starts a routine that waits two frames before it looks for anything, so the rest
    // of this method has run by then.
    OpenPopupSoon();
    MainMenuAdWatchingControl::SetBackFromAdWatch(false);
    _mainMenuFullyShown->Raise();
}
/// Whoever has something to say opens it first: a reward that waits, or a run that begins at once. Of several pop-ups
/// that are due one comes at each visit: whoever has closed one sees home first.
void MainMenuSlice::OpenPopupSoon() {
    // Should the screen be fully shown again while an earlier check still waits, only the newer
    // one goes on; two of them could each open something.
    _interstitialsNextFrameCheck.Stop();
    _interstitialsNextFrameCheck = Engine::Start(*this, [](Engine::Ref<MainMenuSlice> self) -> Engine::Routine {
        co_await Engine::EndOfFrame();
        co_await Engine::EndOfFrame();
        // Something else has opened during the two frames. Leaving before the flag is touched
        // keeps the pop-up's turn for the next visit.
        if (!self->IsOnTop())
            co_return;
        // The exchange reads the flag and clears it in one step. First visit: false, a pop-up
        // opens, the flag becomes true. Second visit: true is read and cleared, so neither pop-up
        // nor interstitial is tried and only the animation plays. Third visit: false again, and
        // the next pop-up that is due may open.
        if (!std::exchange(self->_hasShownPopup, false)) {
            self->_hasShownPopup = self->_popupHelper->AttemptShowPopup();
            if (self->_hasShownPopup)
                co_return;
            // An interstitial is tried only when no pop-up was due. Its outcome is not looked at:
            // the animation below plays either way.
            self->_interstitialsControl->AttemptShowInterstitial();
        }
        self->_rewardedAdWatchingControl->PlayShowUpAnimation();
    }(Engine::Ref(this)));
}
// Undoes PrepareShow. The handles must end here, since the slice may be kept and its handlers
// would otherwise go on writing to a hidden screen.
void MainMenuSlice::PrepareHide() {
    Slice::PrepareHide();
    _muteSpraycanAudio->SetValue(true);
    _stats.End();
    _language.End();
    _newDay.End();
    _merged.End();
    UIManager::Instance()->NavigationManager().ClearSliceCache();
    _goBack.End();
    _rewardedAdWatchingControl->DismissDailyVideo();
}

void MainMenuSlice::StartRun() { _startRunEvent->Raise(); }
/// While he looks, offers come and go, films and seasons begin anew, and another device brings what he has there.
void MainMenuSlice::Renew() {
    _huntsWidget->RefreshSeasonHunt();
    _promotionsButtonWidget->ShowPromotions();
    // A film that is running is not refreshed under the viewer; hunts and promotions are renewed
    // regardless.
    if (!_rewardedAdWatchingControl->IsWatching())
        _rewardedAdWatchingControl->RefreshDailyVideo();
}
void MainMenuSlice::OnStatsChanged() {
    _highscoreText->SetText(LocalizationHelper::ToFormattedNumber(Meta::ProfileManager::Current()->Stats.Highscore));
}

void MainMenuFTUE_Slice::PrepareShow() {
    Slice::PrepareShow();
    _muteSpraycanAudio->SetValue(false);
    // Who has only pressed buttons yet, with the mouse, may want to run by keys.
    _how->SetKey(Engine::Input::AreKeysAtHand() ? "ui.home.keys" : "ui.home.fingers");
    // Already asked while the screen is being prepared, without the two frames' wait of the full
    // home screen. The result is not needed, as nothing else competes here.
    ShowFirstDue(_ftuePopupItems);
}
void MainMenuFTUE_Slice::ViewFullyShown() {
    Slice::ViewFullyShown();
    _mainMenuFullyShown->Raise();
}
void MainMenuFTUE_Slice::PrepareHide() {
    Slice::PrepareHide();
    _muteSpraycanAudio->SetValue(true);
}

// StartRun is registered by name so that content can bind the button to it; renaming the string
// would break that binding.
void Describe(Engine::TypeBuilder<MainMenuSlice>& type) {
    type.Base<Slice>()
        .Field<&MainMenuSlice::_highscoreText>()
        .Field<&MainMenuSlice::_muteSpraycanAudio>()
        .Field<&MainMenuSlice::_startRunEvent>()
        .Field<&MainMenuSlice::_mainMenuFullyShown>()
        .Field<&MainMenuSlice::_popupHelper>()
        .Field<&MainMenuSlice::_promotionsButtonWidget>()
        .Field<&MainMenuSlice::_huntsWidget>()
        .Field<&MainMenuSlice::_rewardedAdWatchingControl>()
        .Field<&MainMenuSlice::_interstitialsControl>()
        .Field<&MainMenuSlice::_ftueSocialNotification>()
        .Operation("StartRun", &MainMenuSlice::StartRun);
}
void Describe(Engine::TypeBuilder<MainMenuFTUE_Slice>& type) {
    type.Base<Slice>()
        .Field<&MainMenuFTUE_Slice::_ftuePopupItems>()
        .Field<&MainMenuFTUE_Slice::_muteSpraycanAudio>()
        .Field<&MainMenuFTUE_Slice::_mainMenuFullyShown>()
        .Field<&MainMenuFTUE_Slice::_how>();
}
static const Engine::Described<MainMenuSlice> mainMenuSliceDescription;
static const Engine::Described<MainMenuFTUE_Slice> mainMenuFTUESliceDescription;

}  // namespace QARVO::Dunrail
