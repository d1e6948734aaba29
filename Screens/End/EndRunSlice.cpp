/*
 * Runs the result screen. PrepareShow builds the runner and either starts the count or jumps to
 * its end, as the shared variable _endSliceDisplayed tells; PrepareHide ends the back
 * subscription, the runner, his loader and the count, so the two belong in pairs. The outfit
 * arrives through a callback, and only then does the runner become visible. Both buttons pass the
 * check for an expired city first, and its popup takes the place of whatever they would have done.
 */
#include "Screens/End/EndRunSlice.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Routine.h"
#include "Engine/SceneObject.h"
#include "Engine/Tween.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Variables/Variables.h"
#include "GameData/Records/RewardedPopups.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Collection/CitiesManager.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Presentation/Character/CharacterOutfitLoader.h"
#include "Profile/ProfileManager.h"
#include "Screens/Ads/RewardedPopupsHelper.h"
#include "Screens/Competition/LeaderboardsPanel.h"
#include "Screens/Competition/TopRunPanel.h"
#include "Screens/End/EndRunBanner.h"
#include "Screens/End/EndRunSequence.h"
#include "Screens/Home/FTUEPopupItem.h"
#include "Screens/Models/MenuCharacter.h"
#include "Screens/Settings/ConnectSocialProviderWidget.h"
#include "Screens/StateInfos.h"
#include "UI/Navigation/UIViewController.h"
#include "UI/Navigation/ViewConfig.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

// Constructor and destructor stand here because the header only forward-declares
// CharacterOutfitLoader, and a unique_ptr needs the complete type to delete it.
EndRunSlice::EndRunSlice() = default;
EndRunSlice::~EndRunSlice() = default;

void EndRunSlice::PrepareShow() {
    TabbedSlice::PrepareShow();
    _back = ListenOnTop(_backButtonEvent, [this] { QuitButton_OnClicked(); });
    _lowerBanner->Initialize(true);
    ShowCharacter();
    RefreshFacebookWidget();
    // True when BuildEndRunSlice has already been here for this run: the numbers then stand at
    // once, and no popup is tried again.
    if (_endSliceDisplayed->Value())
        _endRunSequence->SkipToEnd();
    else
        BuildEndRunSlice();
}
// Refreshes what may have changed while the screen is open. It neither counts again nor loads the
// runner anew.
void EndRunSlice::UpdateContext() {
    TabbedSlice::UpdateContext();
    _lowerBanner->Refresh();
    RefreshFacebookWidget();
    _topRunTab->RefreshFacebookWidget();
    _topRunTab->UpdateWhenEnabled();
    _leaderboardsTab->RefreshFacebookWidget();
    _leaderboardsTab->UpdateWhenEnabled();
}
void EndRunSlice::PrepareHide() {
    TabbedSlice::PrepareHide();
    _topRunTab->ClearNotification();
    _leaderboardsTab->ClearNotification();
    _back.End();
    CleanupCharacter();
    _endRunSequence->KillSequence();
}
void EndRunSlice::BuildEndRunSlice() {
    // Set before the count starts, so a count that is broken off by leaving isn't repeated: the
    // next PrepareShow skips to its end.
    _endSliceDisplayed->SetValue(true);
    _endRunSequence->StartSequence();
    // The rewarded popup gets its turn only when ShowFirstDue returns false, so this step doesn't
    // ask for both at once.
    if (!ShowFirstDue(_ftuePopupItems))
        _rewardedPopupsHelper->TryShowRewardedPopup(Meta::Data::RewardedPopupLocation::RunScore, false);
}

/// Throws up his arms, and again every now and then.
static Engine::Routine Celebrate(Engine::Ref<MenuCharacter> runner) {
    co_await Engine::Seconds(0.8f);
    // Tested after each wait and before he is touched, so the routine ends by itself once the
    // runner is gone. Otherwise he celebrates at 0.8, 4.8, 8.8 seconds and so on.
    while (runner) {
        runner->TriggerTopRunCelebration();
        co_await Engine::Seconds(4.0f);
    }
}

/// The runner comes a moment after the rest, when his clothes are loaded.
static void GrowUp(Engine::Transform& runner) {
    // His size is read before it is halved, since it is also the goal: a scale of 1.2 starts at
    // 0.6 and is back at 1.2 after 0.25 seconds. OutBack shoots a little past the goal on the way.
    const Engine::Vec3 size = runner.LocalScale();
    runner.SetLocalScale(size * 0.5f);
    Engine::TweenLocalScale(runner, size, 0.25f, {.ease = Engine::Ease::OutBack});
}
void EndRunSlice::ShowCharacter() {
    // Each showing makes its own copy of the template, which CleanupCharacter destroys.
    _menuCharacter = Engine::Copy(*_menuCharacterTemplate, _menuCharacteRoot.Get());
    if (_characterEyeFocusPoint)
        _menuCharacter->AssignEyeFocusPoint(_characterEyeFocusPoint);
    // Hidden until the outfit callback below shows him.
    _menuCharacter->SetVisible(false);
    const auto& runner = AppManagers::Characters().SelectedCharacter();
    // Kept in a member because the request may still be going on when this method returns.
    _endRunCharacterLoader = std::make_unique<CharacterOutfitLoader>();
    _endRunCharacterLoader->RequestCharacterOutfitIdle(
        runner.Character, runner.Outfit,
        [this](const Engine::Ref<OutfitBaseConfig>& outfit) {
            _menuCharacter->SetVisible(true);
            _menuCharacter->ShowOutfitIdles(outfit, false);
            GrowUp(_menuCharacter->GetTransform());
            // The flag may have been set while there was no model; here it reaches the new one.
            SetCharacterEventStatus(_characterEventActive);
            if (AppManagers::CoreRunner().RunSessionData().IsNewHighScore())
                Engine::Start(*this, Celebrate(_menuCharacter));
        },
        [] {});
}
/// Stars tell that he brings points, as the one of an event does.
void EndRunSlice::SetCharacterEventStatus(bool forceActive) {
    // Kept even without a model, for ShowCharacter to apply later. With false, a character
    // multiplier of 2 still lights the stars and 0 leaves them off; with true they are on either
    // way.
    _characterEventActive = forceActive;
    const std::string id = AppManagers::Characters().SelectedCharacter().Character;
    if (_menuCharacter)
        _menuCharacter->SetStarParticlesActive(forceActive ||
                                               AppManagers::ScoreMultiplier().GetCharacterTotalMultiplierValue(id) > 0);
}
void EndRunSlice::CleanupCharacter() {
    // The loader goes before the model, because its callback works on the model.
    _endRunCharacterLoader.reset();
    if (_menuCharacter)
        Engine::Destroy(_menuCharacter->Object());
}

void EndRunSlice::RefreshFacebookWidget() const {
    // Refreshed first, since the next line reads the status to decide whether the widget stays.
    // Any status but NotConnected hides it.
    _facebookWidget->RefreshState();
    _facebookWidget->Object().SetActive(_facebookWidget->ConnectionStatus() == SocialConnectionStatus::NotConnected);
}

/// It lies where taps led through the screens before this one: whoever taps on only ends the count.
void EndRunSlice::PlayButton_OnClicked() {
    if (_endRunSequence->IsCounting())
        return _endRunSequence->FinishCount();
    if (!OpenExpiredPopupIfCityExpired())
        _playerStartedRunEvent->Raise();
}
void EndRunSlice::QuitButton_OnClicked() {
    // Comes before the city check, so the save point is requested whether the popup or the home
    // screen follows.
    AppManagers::Profiles().ExecuteRemoteSavePoint();
    if (!OpenExpiredPopupIfCityExpired())
        _uiViewController->EnterHomeScreen();
}
/// Who runs in a city that was only lent to him learns that the visit is over.
bool EndRunSlice::OpenExpiredPopupIfCityExpired() {
    Meta::CitiesManager& cities = AppManagers::Cities();
    // Brings the states up to date before they are asked for below. Without an active world map
    // the answer is false, whatever the city's state.
    cities.RefreshCityStates();
    if (!cities.IsWorldMapActive() || !cities.IsSelectedCityExpired())
        return false;
    auto state = std::make_shared<CityExpirationContext>();
    state->CityName = LocalizationHelper::GetCityName(cities.CurrentSelectedCity()->ID());
    _cityExpiredPopupView->NavigateToHereAnyway(std::move(state));
    return true;
}

void Describe(Engine::TypeBuilder<EndRunSlice>& type) {
    using Self = EndRunSlice;
    // Only the eye focus point may be left empty, which is why ShowCharacter tests it and uses the
    // other references directly.
    type.Base<TabbedSlice>()
        .Field<&Self::_endSliceDisplayed>()
        .Field<&Self::_endRunSequence>()
        .Field<&Self::_rewardedPopupsHelper>()
        .Field<&Self::_menuCharacterTemplate>()
        .Field<&Self::_menuCharacteRoot>()
        .Field<&Self::_characterEyeFocusPoint>(Engine::MayBeNone())
        .Field<&Self::_topRunTab>()
        .Field<&Self::_leaderboardsTab>()
        .Field<&Self::_facebookWidget>()
        .Field<&Self::_lowerBanner>()
        .Field<&Self::_playerStartedRunEvent>()
        .Field<&Self::_backButtonEvent>()
        .Field<&Self::_cityExpiredPopupView>()
        .Field<&Self::_uiViewController>()
        .Field<&Self::_ftuePopupItems>()
        .Field<&Self::_characterEventActive>()
        .Operation("PlayButton_OnClicked", &Self::PlayButton_OnClicked)
        .Operation("QuitButton_OnClicked", &Self::QuitButton_OnClicked);
}
static const Engine::Described<EndRunSlice> endRunSliceDescription;

}  // namespace QARVO::Dunrail
