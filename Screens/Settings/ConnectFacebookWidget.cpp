/*
 * Keeps an invitation to connect in step with the driver widget's status, and pays out a runner
 * with any extra rewards once the account is connected. Both handlers lead to the same payment:
 * the status handler calls it whenever it finds Connected, and content can also call it directly.
 * What the characters manager still offers as a gift decides whether anything is paid.
 */
#include "Screens/Settings/ConnectFacebookWidget.h"

#include "App/AppManagers.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Shop.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Economy/RewardsManager.h"
#include "Screens/Rewards/RewardViewSystem.h"
#include "Screens/Settings/ConnectSocialProviderWidget.h"

namespace QARVO::Dunrail {

void ConnectFacebookWidget::HandleOnConnectionStatusChanged() {
    const SocialConnectionStatus status = _socialProviderWidget->ConnectionStatus();
    const bool isProcessing = status == SocialConnectionStatus::Processing;
    const bool isNotConnected = status == SocialConnectionStatus::NotConnected;
    // With this flag on, NotAvailable hides the object as well as Connected does; only
    // NotConnected and Processing keep it up.
    if (_hideWhenConnected)
        Object().SetActive(isNotConnected || isProcessing);
    if (_thinkingGroup)
        _thinkingGroup->SetActive(isProcessing);
    if (_connectToFacebookPrompt)
        _connectToFacebookPrompt->SetActive(isNotConnected);
    if (_unavailableGroup)
        _unavailableGroup->SetActive(status == SocialConnectionStatus::NotAvailable);
    // The promise shows only while a gift is still open, so a player who already has the runner
    // isn't offered him again.
    if (_promise)
        _promise->SetActive(isNotConnected && !Meta::AppManagers::Characters().GiftForSigningIn().Character.empty());
    if (status == SocialConnectionStatus::Connected)
        HandleOnConnectedToProvider();  // he may have connected when that brought nobody yet
}

void ConnectFacebookWidget::HandleOnConnectedToProvider() {
    // Owning that runner is the only record of the gift: without him, each new link would pay again.
    const auto gift = Meta::AppManagers::Characters().GiftForSigningIn();
    // Since this can run on each status change while connected, an empty gift has to end it before
    // the extras are added; otherwise they would be paid every time.
    if (gift.Character.empty())
        return;
    std::vector<Meta::Data::RewardItemData> rewards;
    const auto* const shop = Meta::GameDataManager::Instance().Shop();
    // Without shop data the extras are left out, but the runner is still given.
    if (shop)
        rewards = shop->FreeStuff.AdditionalFacebookConnectRewards;
    // The id joins runner and outfit with a dot: character "a" with outfit "b" becomes "a.b".
    rewards.push_back({Meta::Data::RewardType::Character, gift.Character + "." + gift.Outfit});
    // The wallet gets everything in one call before a view is queued, so the payment doesn't wait
    // for the player to look at the rewards.
    Meta::AppManagers::Rewards().AddRewardsToWallet(rewards, Meta::RewardOrigin::SocialUnlock);
    for (const auto& reward : rewards)
        _rewardViewSystem->QueueRewardView(reward, RewardPlacement::Default, {}, nullptr);
}

// The four fields marked MayBeNone are those the status handler tests before use; the driver and
// the reward view system are used unchecked and must be set.
void Describe(Engine::TypeBuilder<ConnectFacebookWidget>& type) {
    type.Base<Engine::Component>()
        .Field<&ConnectFacebookWidget::_socialProviderWidget>()
        .Field<&ConnectFacebookWidget::_connectToFacebookPrompt>(Engine::MayBeNone())
        .Field<&ConnectFacebookWidget::_thinkingGroup>(Engine::MayBeNone())
        .Field<&ConnectFacebookWidget::_unavailableGroup>(Engine::MayBeNone())
        .Field<&ConnectFacebookWidget::_promise>(Engine::MayBeNone())
        .Field<&ConnectFacebookWidget::_hideWhenConnected>()
        .Field<&ConnectFacebookWidget::_rewardViewSystem>()
        .Operation("HandleOnConnectionStatusChanged", &ConnectFacebookWidget::HandleOnConnectionStatusChanged)
        .Operation("HandleOnConnectedToProvider", &ConnectFacebookWidget::HandleOnConnectedToProvider);
}
static const Engine::Described<ConnectFacebookWidget> connectFacebookWidget;

}  // namespace QARVO::Dunrail
