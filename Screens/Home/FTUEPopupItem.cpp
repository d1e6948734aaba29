/*
 * Decides whether a pop-up for newcomers is due, and opens it. An item holds its conditions as
 * data, and WhyNot tests them one after the other up to the first that fails; derived items put
 * one more condition in front. ShowPopup notes the item in the profile as seen, which ends its
 * turn. Items are asked either by a notification on the screen or in a list, where the first that
 * is due is shown.
 */
#include "Screens/Home/FTUEPopupItem.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Backend/Accounts/AuthManager.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Economy/FreeStuffManager.h"
#include "Profile/ProfileManager.h"
#include "UI/Log.h"
#include "UI/Navigation/UIManager.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Meta::AppManagers;
using Meta::ProfileManager;

// With targets 3 and 10, exact runs mean after run 3 and after run 10. Otherwise the lowest target
// decides, and it is due from run 3 on. Without any targets it is never due.
bool FTUEPopupItem::IsAtItsRun() const {
    const int runs = ProfileManager::Current()->Stats.TotalRuns;
    return std::ranges::any_of(_runTargets,
                               [&](int target) { return _activeOnExactRuns ? runs == target : runs >= target; });
}
// Gives only the first reason, or null if there is none. The texts are literals, so the pointer
// stays valid, and they begin with a space because ShouldShow puts them right behind the name.
const char* FTUEPopupItem::WhyNot() const {
    const Meta::ProfileModel& profile = *ProfileManager::Current();
    const auto& facebook = Auth::Meta::AuthProvider::Facebook;
    const Meta::AuthManager& auth = AppManagers::Auth();
    if (_requiresInternetConnection && !AppCore::IsNetworkAvailable())
        return " should not show because is not connected to the internet";
    if (profile.UISeen.HasBeenSeen(_id))
        return " should not show because it's already seen";
    if (_requiresSocialProvider && auth.SocialIntegration().GetAllowedProviders().empty())
        return " should not show because no social providers are allowed";
    if (_requiresFacebook && !auth.SocialIntegration().IsProviderAllowed(facebook))
        return " should not show because facebook is not allowed";
    // This flag works the other way round from the _requires ones: it is the value false that adds
    // a condition.
    if (!_showWhenConnectedToFacebook && auth.IsConnectedToProvider(facebook))
        return " should not show because we are connected to facebook already";
    if (_checkRewardsEnabled && !profile.AllowsSocialRewards())
        return " should not show because social rewards are disabled";
    if (!IsAtItsRun())
        return " should not show because it's the wrong run number";
    return nullptr;
}
bool FTUEPopupItem::ShouldShow() const {
    const char* const reason = WhyNot();
    if (reason && _debug)
        UiLog().Info("FTUE popup " + Name() + reason);
    return !reason;
}
void FTUEPopupItem::ShowPopup() {
    // Noted before the view opens, so it counts as seen even if the player never gets to that
    // view.
    ProfileManager::Current()->UISeen.AddFTUEPopup(_id);
    UIManager::Instance()->NavigationManager().QueueNavigation(_targetView, true);
}

bool FTUETokenBoxItem::ShouldShow() const {
    // When the box is already collected the base isn't asked, so _debug logs nothing for that
    // case.
    return !AppManagers::FreeStuff().HasCollectedFreeTokenBox() && FTUEPopupItem::ShouldShow();
}

bool FTUEConnectItem::ShouldShow() const {
    return !AppManagers::Characters().GiftForSigningIn().Character.empty() && FTUEPopupItem::ShouldShow();
}

// Asked only at the moment of enabling. A pop-up that becomes due or is seen later doesn't change
// the button until the next time.
void FTUEPopupNotification::OnEnabled() { Object().SetActive(ShouldShow()); }
// Opens the pop-up without asking again whether it is due.
void FTUEPopupNotification::ShowView() { _ftuePopupItem->ShowPopup(); }

bool ShowFirstDue(const std::vector<Engine::Ref<FTUEPopupItem>>& popups) {
    // The order of the list is the order of precedence. As ShowPopup marks its item as seen, the
    // next call gets to the one behind it.
    const auto due = std::ranges::find_if(popups, [](const auto& popup) { return popup->ShouldShow(); });
    if (due == popups.end())
        return false;
    (*due)->ShowPopup();
    return true;
}

void Describe(Engine::TypeBuilder<FTUEPopupItem>& type) {
    using Self = FTUEPopupItem;
    type.Base<Engine::DataObject>()
        .Field<&Self::_targetView>()
        .Field<&Self::_id>()
        .Field<&Self::_runTargets>()
        .Field<&Self::_activeOnExactRuns>()
        .Field<&Self::_requiresSocialProvider>()
        .Field<&Self::_requiresFacebook>()
        .Field<&Self::_showWhenConnectedToFacebook>()
        .Field<&Self::_checkRewardsEnabled>()
        .Field<&Self::_requiresInternetConnection>()
        .Field<&Self::_debug>();
}
// The derived items have no fields of their own to describe, so these need no friend access.
static void Describe(Engine::TypeBuilder<FTUETokenBoxItem>& type) { type.Base<FTUEPopupItem>(); }
static void Describe(Engine::TypeBuilder<FTUEConnectItem>& type) { type.Base<FTUEPopupItem>(); }
void Describe(Engine::TypeBuilder<FTUEPopupNotification>& type) {
    type.Base<Engine::Component>().Field<&FTUEPopupNotification::_ftuePopupItem>().Operation(
        "ShowView", &FTUEPopupNotification::ShowView);
}
static const Engine::Described<FTUEPopupItem> ftuePopupItem;
static const Engine::Described<FTUETokenBoxItem> ftueTokenBoxItem;
static const Engine::Described<FTUEConnectItem> ftueConnectItem;
static const Engine::Described<FTUEPopupNotification> ftuePopupNotification;

}  // namespace QARVO::Dunrail
