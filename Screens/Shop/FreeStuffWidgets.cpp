/*
 * Runs two shop entries that give something without payment: one for watching an ad, one each week
 * for players signed in with Facebook. Whether an entry appears is asked of the managers and not
 * kept here, so the answer may change between building and clicking. The weekly entry refreshes
 * itself when a provider connects, which swaps its invitation for the collect objects, and on
 * collecting it tests the conditions again before it hands out and shows the reward.
 */
#include "Screens/Shop/FreeStuffWidgets.h"

#include "Ads/AdPlacementsManager.h"
#include "App/AppManagers.h"
#include "App/Consent/DataProtectionManager.h"
#include "App/Texts/LocalizedLabels.h"
#include "Backend/Accounts/AuthManager.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "GameData/Records/Products.h"
#include "Meta/Economy/FreeStuffManager.h"
#include "Meta/Economy/RewardsManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Ads/AdWatchingControls.h"
#include "Screens/Rewards/RewardViewSystem.h"
#include "UI/Looks/ImageLoader.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

// Gifts for an ad

bool FreeRewardAdBasedShop::ShouldShowWidget(const Record& /*record*/) const {
    return _adsWatchingControl &&
           !AppManagers::AdPlacements().IsRewardedAdCapped(_adsWatchingControl->GetAdPlacementOptionsId());
}
void FreeRewardAdBasedShop::RefreshWidget() {
    UpdateTexts();
    UpdateAd();
}
void FreeRewardAdBasedShop::UpdateTexts() {
    ShowText(_headlineText, ShopWidgetData()->Text);
    ShowText(_descriptionText, ShopWidgetData()->Description);
}
// Without a control or a valid placement ID there is no ad to offer, so the whole object is
// switched off.
void FreeRewardAdBasedShop::UpdateAd() {
    if (_adsWatchingControl && _adsWatchingControl->GetAdPlacementOptionsId().IsValid())
        _adsWatchingControl->Initialize(
            AppManagers::AdPlacements().GetAdPlacement(_adsWatchingControl->GetAdPlacementOptionsId()));
    else
        Object().SetActive(false);
}
void FreeRewardAdBasedShop::OnRemoved() {
    if (_adsWatchingControl)
        _adsWatchingControl->Dismiss();
}

// The gift of each week

static bool IsSignedIn() { return AppManagers::Auth().IsConnectedToProvider(Auth::Meta::AuthProvider::Facebook); }

bool FreeStuffSocialProviderEntry::ShouldShowWidget(const Record& /*record*/) const {
    if (!AppManagers::DataProtection().AreSocialProvidersAllowed())
        return false;
    // A signed-in player sees the entry only while this week's gift waits. One who isn't signed in
    // also sees it as an invitation if his profile allows social rewards, even when no gift is
    // available.
    return AppManagers::FreeStuff().IsFacebookWeeklyGiftAvailable() ||
           (!IsSignedIn() && Meta::ProfileManager::Current()->AllowsSocialRewards());
}
void FreeStuffSocialProviderEntry::BuildElement(const Record* record, int index, TryPurchase onTryPurchaseProduct) {
    // A sign-in while the page is open leads to RefreshWidget, so the invitation gives way without
    // a rebuild of the page.
    _connected = AppManagers::Auth().OnProviderConnected.Subscribe({this, [this](const auto&...) { RefreshWidget(); }});
    ShopWidget::BuildElement(record, index, std::move(onTryPurchaseProduct));
}
void FreeStuffSocialProviderEntry::RefreshWidget() {
    if (const Product* const gift = ShopWidgetData()->Product)
        _imageLoader->Request(gift->Icon);
    // He may sign in anew in a week whose gift he has had.
    const bool canTake = IsSignedIn() && AppManagers::FreeStuff().IsFacebookWeeklyGiftAvailable();
    // Signed in with the gift already taken, both groups are hidden; signed out, only the
    // invitation shows.
    for (const auto& object : _getRewardWidgets)
        object->SetActive(canTake);
    for (const auto& object : _connectWidgets)
        object->SetActive(!IsSignedIn());
}
void FreeStuffSocialProviderEntry::CollectWeeklyReward() {
    const Product* const gift = ShopWidgetData()->Product;
    // Repeats the tests of RefreshWidget, because a click can come after the state has changed. It
    // also guards front() below, which needs at least one item.
    if (!gift || gift->Items.empty() || !IsSignedIn() || !AppManagers::FreeStuff().IsFacebookWeeklyGiftAvailable())
        return;
    // A copy, so that setting the origin leaves the game data as it was. The first item is what is
    // given; further ones are not.
    Meta::Data::RewardItemData reward = gift->Items.front();
    reward.RewardOrigin = Meta::RewardOrigin::Shop;  // by which its box is found
    const auto rewards = _rewardViewSystem;          // this widget leaves the page with the next call
    AppManagers::FreeStuff().CollectWeeklyFacebookGift();
    AppManagers::Rewards().AddRewardToWallet(&reward, Meta::RewardOrigin::Shop);
    rewards->ShowRewardView(reward, RewardPlacement::Default, {}, nullptr);
}

void Describe(Engine::TypeBuilder<FreeRewardAdBasedShop>& type) {
    using Self = FreeRewardAdBasedShop;
    type.Base<ShopWidget>()
        .Field<&Self::_adsWatchingControl>()
        .Field<&Self::_headlineText>(Engine::MayBeNone())
        .Field<&Self::_descriptionText>(Engine::MayBeNone());
}
void Describe(Engine::TypeBuilder<FreeStuffSocialProviderEntry>& type) {
    using Self = FreeStuffSocialProviderEntry;
    type.Base<ShopWidget>()
        .Field<&Self::_getRewardWidgets>()
        .Field<&Self::_connectWidgets>()
        .Field<&Self::_rewardViewSystem>()
        .Field<&Self::_imageLoader>()
        .Operation("CollectWeeklyReward", &Self::CollectWeeklyReward);
}
static const Engine::Described<FreeRewardAdBasedShop> freeRewardAdBasedShop;
static const Engine::Described<FreeStuffSocialProviderEntry> freeStuffSocialProviderEntry;

}  // namespace QARVO::Dunrail
