/*
 * Runs two popups about the store: one asks for a rating, the other for an update. Both write to
 * the profile as soon as they appear, so that being asked counts even if no button is pressed. The
 * rating popup's buttons then add a final answer if there is one and go back; the update popup
 * only opens the store.
 */
#include "Screens/Settings/StorePopups.h"

#include "Analytics/AnalyticsEventController.h"
#include "App/AppCore.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Profile/ProfileManager.h"
#include "Screens/Home/FTUEPopups.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {

using Meta::ProfileManager;

void RateDunrailGlidorsSlice::Show() {
    Slice::Show();
    SendFTUEStep(*this, _ftueStepEvent);
    // Who puts the game away without an answer has been asked, too.
    Meta::ProfileModel& profile = *ProfileManager::Current();
    // With 40 runs done and a delay of 10, the next question would come after run 50.
    // LaterButtonClicked therefore has no date of its own to set.
    profile.RateApp.SetAskAfterRunNumber(profile.Stats.TotalRuns + Meta::RateAppModel::RunsDelayWhenPostponing);
}
void RateDunrailGlidorsSlice::RateButtonClicked() {
    AppCore::Instance().NativeStoreManager.OpenForReview();
    ProfileManager::Current()->RateApp.SetHasRated();
    UIManager::Instance()->NavigationManager().GoBack();
}
// The tick for not asking again counts only here; ticking it alone stores nothing, and rating
// ignores it.
void RateDunrailGlidorsSlice::LaterButtonClicked() {
    if (_dontShowAgain)
        ProfileManager::Current()->RateApp.SetNeverAskAgain();
    UIManager::Instance()->NavigationManager().GoBack();
}

void UpdateTheAppSlice::PrepareShow() {
    Slice::PrepareShow();
    // Without this info in the navigation context the close button stays as the content has it.
    if (const auto info = NavigationContext()->TryGet<UpdateAppViewInfo>())
        _closeButton->SetActive(info->ShowCloseButton);
    RecordViewSeen();
}
void UpdateTheAppSlice::ButtonAction() { AppCore::Instance().NativeStoreManager.OpenStore(); }
void UpdateTheAppSlice::RecordViewSeen() {
    if (Meta::ProfileModel* const profile = ProfileManager::Current())  // none when the start ends with it
        profile->UISeen.UpdateAppUpdatedViewLastSeen();
}

void Describe(Engine::TypeBuilder<RateDunrailGlidorsSlice>& type) {
    using Self = RateDunrailGlidorsSlice;
    type.Base<Slice>()
        .Field<&Self::_ftueStepEvent>(Engine::MayBeNone())
        .Operation("ToggleDontShowAgain", &Self::ToggleDontShowAgain)
        .Operation("RateButtonClicked", &Self::RateButtonClicked)
        .Operation("LaterButtonClicked", &Self::LaterButtonClicked);
}
// Needs no friend declaration, unlike the two slices, because its one field is public.
static void Describe(Engine::TypeBuilder<UpdateAppViewInfo>& type) {
    type.Base<StateInfo>().Field<&UpdateAppViewInfo::ShowCloseButton>();
}
void Describe(Engine::TypeBuilder<UpdateTheAppSlice>& type) {
    type.Base<Slice>().Field<&UpdateTheAppSlice::_closeButton>().Operation("ButtonAction",
                                                                           &UpdateTheAppSlice::ButtonAction);
}
static const Engine::Described<RateDunrailGlidorsSlice> rateDunrailGlidorsSlice;
static const Engine::Described<UpdateAppViewInfo> updateAppViewInfo;
static const Engine::Described<UpdateTheAppSlice> updateTheAppSlice;

}  // namespace QARVO::Dunrail
