#include "Screens/Settings/ConnectFacebookWidget.h"

#include "App/AppManagers.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Shop.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Economy/RewardsManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Rewards/RewardViewSystem.h"
#include "Screens/Settings/ConnectSocialProviderWidget.h"

namespace QARVO::Dunrail {

void ConnectFacebookWidget::HandleOnConnectionStatusChanged() {
    const SocialConnectionStatus status = _socialProviderWidget->ConnectionStatus();
    const bool isProcessing = status == SocialConnectionStatus::Processing;
    const bool isNotConnected = status == SocialConnectionStatus::NotConnected;
    if (_hideWhenConnected)
        Object().SetActive(isNotConnected || isProcessing);
    if (_thinkingGroup)
        _thinkingGroup->SetActive(isProcessing);
    if (_connectToFacebookPrompt)
        _connectToFacebookPrompt->SetActive(isNotConnected);
}

void ConnectFacebookWidget::HandleOnConnectedToProvider() {
    const Meta::ProfileModel* const profile = Meta::ProfileManager::Current();
    const auto* const shop = Meta::GameDataManager::Instance().Shop();
    const Meta::CharactersManager& characters = Meta::AppManagers::Characters();
    const auto gift = characters.GetSpecialCharacterIdentifier(Meta::SpecialCharacterType::FacebookLogin);
    // Owning that runner is the only record of the gift: without him, each new link would pay again.
    if (!profile || !profile->AllowsSocialRewards() || gift.Character.empty() || characters.IsOwned(gift))
        return;

    std::vector<Meta::Data::RewardItemData> rewards;
    if (shop)
        rewards = shop->FreeStuff.AdditionalFacebookConnectRewards;
    rewards.push_back({Meta::Data::RewardType::Character, gift.Character + "." + gift.Outfit});
    Meta::AppManagers::Rewards().AddRewardsToWallet(rewards, Meta::RewardOrigin::SocialUnlock);
    for (const auto& reward : rewards)
        _rewardViewSystem->QueueRewardView(reward, RewardPlacement::Default, {}, nullptr);
}

void Describe(Engine::TypeBuilder<ConnectFacebookWidget>& type) {
    type.Base<Engine::Component>()
        .Field("_socialProviderWidget", &ConnectFacebookWidget::_socialProviderWidget)
        .Field("_connectToFacebookPrompt", &ConnectFacebookWidget::_connectToFacebookPrompt,
               Engine::MayBeNone())
        .Field("_thinkingGroup", &ConnectFacebookWidget::_thinkingGroup, Engine::MayBeNone())
        .Field("_hideWhenConnected", &ConnectFacebookWidget::_hideWhenConnected)
        .Field("_rewardViewSystem", &ConnectFacebookWidget::_rewardViewSystem)
        .Operation("HandleOnConnectionStatusChanged", &ConnectFacebookWidget::HandleOnConnectionStatusChanged)
        .Operation("HandleOnConnectedToProvider", &ConnectFacebookWidget::HandleOnConnectedToProvider);
}
static const Engine::Described<ConnectFacebookWidget> connectFacebookWidget;

}  // namespace QARVO::Dunrail
