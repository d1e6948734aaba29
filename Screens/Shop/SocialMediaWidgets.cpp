/*
 * Shows the social media part of the shop: a banner, a section header and cards that give a reward
 * for visiting a site. All three kinds appear only if data protection allows social providers. A
 * card shows either its claim or its visit side, depending on what FreeStuff has recorded for the
 * product. Claiming records the reward, refreshes the card, opens the site and then tells
 * listeners.
 */
#include "Screens/Shop/SocialMediaWidgets.h"

#include "App/AppManagers.h"
#include "App/Consent/DataProtectionManager.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Platform/SystemServices.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "GameData/Records/Products.h"
#include "Meta/Economy/FreeStuffManager.h"
#include "Screens/Rewards/RewardItemWidget.h"
#include "UI/Controls/Buttons.h"
#include "UI/Looks/ImageLoader.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

// The one gate for all widgets below, so that they appear and vanish together. The record plays no
// part in it.
static bool MaySee() { return AppManagers::DataProtection().AreSocialProvidersAllowed(); }

bool SocialMediaBannerWidget::ShouldShowWidget(const Record& /*record*/) const { return MaySee(); }

bool SocialMediaSectionHeaderWidget::ShouldShowWidget(const Record& /*record*/) const { return MaySee(); }
void SocialMediaSectionHeaderWidget::UpdateHeader() {
    // The choice is made inside the function, so the label gets the headline that fits the claims
    // at the time it asks.
    HeaderText()->SetText([this] {
        return AppManagers::FreeStuff().AllSocialMediaRewardsClaimed()
                   ? LocalizationHelper::GetString(HeadlineAllRewardsClaimed)
                   : LocalizedHeadline();
    });
}

bool SocialMediaRewardWidget::ShouldShowWidget(const Record& /*record*/) const { return MaySee(); }
// Runs on build and again after a claim, so it sets both sides each time. Assigning the click
// subscriptions replaces the old ones instead of adding to them.
void SocialMediaRewardWidget::RefreshWidget() {
    SetProductData(ShopWidgetData()->Product);
    // Without a product the reward counts as unclaimed, so the claim side is shown, but
    // HandleClaimReward then does nothing.
    const bool isClaimed = ProductData() && AppManagers::FreeStuff().IsSocialMediaRewardClaimed(ProductData()->Id);
    _claimRoot->SetActive(!isClaimed);
    _visitRoot->SetActive(isClaimed);
    _claimClick = _claimButton->OnClick.Subscribe({this, [this] { HandleClaimReward(); }});
    _visitClick = _visitButton->OnClick.Subscribe({this, [this] { HandleVisitSite(); }});
    const auto* const reward = Reward();
    _rewardItemWidget->Object().SetActive(reward != nullptr);
    if (reward)
        _rewardItemWidget->SetData(*reward, false, true);
    if (!ProductData())
        return;
    _iconSmallLoader->Request(ProductData()->Icon);
    _iconBigLoader->Request(ProductData()->Icon);
}
// Gives the first item of the product, or null if there is no product or it has no items. The
// pointer leads into the product's own list, so use it at once and do not keep it.
const Meta::Data::RewardItemData* SocialMediaRewardWidget::Reward() const {
    return ProductData() && !ProductData()->Items.empty() ? &ProductData()->Items.front() : nullptr;
}
void SocialMediaRewardWidget::HandleClaimReward() {
    if (!ProductData())
        return;
    const auto* const reward = Reward();
    // A product without items is still recorded as claimed, with an empty reward in place of the
    // missing one.
    AppManagers::FreeStuff().HandleSocialMediaRewardClaimed(
        ShopWidgetData()->Url, reward ? *reward : Meta::Data::RewardItemData(), ProductData()->Id);
    // Refreshed after the claim is recorded, so that the card turns to its visit side. Listeners
    // are told last and find the claim already stored.
    RefreshWidget();
    HandleVisitSite();
    OnStateChanged.Raise();
}
void SocialMediaRewardWidget::HandleVisitSite() const { Engine::OpenLink(ShopWidgetData()->Url); }

// The banner and the header add no content fields of their own; they differ from their base in
// code only.
static void Describe(Engine::TypeBuilder<SocialMediaBannerWidget>& type) { type.Base<SectionHeaderWidget>(); }
static void Describe(Engine::TypeBuilder<SocialMediaSectionHeaderWidget>& type) { type.Base<SectionHeaderWidget>(); }
void Describe(Engine::TypeBuilder<SocialMediaRewardWidget>& type) {
    using Self = SocialMediaRewardWidget;
    // RefreshWidget uses all these parts without testing them, so content has to set each one.
    type.Base<ShopWidget>()
        .Field<&Self::_claimRoot>()
        .Field<&Self::_visitRoot>()
        .Field<&Self::_claimButton>()
        .Field<&Self::_visitButton>()
        .Field<&Self::_iconSmallLoader>()
        .Field<&Self::_iconBigLoader>()
        .Field<&Self::_rewardItemWidget>();
}
static const Engine::Described<SocialMediaBannerWidget> socialMediaBannerWidget;
static const Engine::Described<SocialMediaSectionHeaderWidget> socialMediaSectionHeaderWidget;
static const Engine::Described<SocialMediaRewardWidget> socialMediaRewardWidget;

}  // namespace QARVO::Dunrail
