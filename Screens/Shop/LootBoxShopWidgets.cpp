/*
 * Drives the loot box entries of the shop: boxes for sale, a token box whose first one is free,
 * and a box that is free again after a countdown. A common base turns a notification path into a
 * yes or no, which switches the marker and the effects. The derived widgets supply the path and
 * choose between their buttons from what the managers report. The timed box has a refresh of its
 * own: it sets its product first, then takes buttons, name and clock from one reading of the
 * remaining seconds, and refreshes again when the clock runs out.
 */
#include "Screens/Shop/LootBoxShopWidgets.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Animation/ClipPlayer.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "GameData/Records/Products.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Economy/FreeStuffManager.h"
#include "Meta/Economy/ShopManager.h"
#include "Meta/Notices/InGameNotificationsHelper.h"
#include "Meta/Notices/InGameNotificationsManager.h"
#include "Screens/Rewards/RewardViewSystem.h"
#include "Screens/StateInfos.h"
#include "UI/Readouts/Breadcrumbs.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;
using Meta::InGameNotificationsHelper;

// Boxes

void LootBoxProductShopWidget::RefreshWidget() {
    ProductShopWidget::RefreshWidget();
    const bool isNew = RefreshNotification();
    for (const auto& effect : _fxs)
        ShowEffect(effect, isNew);
}
bool LootBoxProductShopWidget::RefreshNotification() {
    const std::string path = GetBreadcrumbNotificationPath(*ShopWidgetData());
    // An entry without a path is never new. The result doesn't depend on the node, so the effects
    // still run where content has no marker.
    const bool isNew = !path.empty() && AppManagers::InGameNotifications().IsNotificationActive(path, false);
    if (_notificationNode) {
        _notificationNode->Object().SetActive(isNew);
        if (isNew) {
            _notificationNode->SetPath(path);
            _notificationNode->CheckForNotifications();
        }
    }
    return isNew;
}
void LootBoxProductShopWidget::ShowEffect(const Engine::Ref<Engine::SceneObject>& effect, bool isShown) {
    if (!effect)
        return;
    effect->SetActive(isShown);
    if (const auto clip = effect->Find<Engine::ClipPlayer>(); clip && isShown)
        clip->Play();
    else if (clip)
        clip->Stop();
}
void LootBoxProductShopWidget::HandleOnClickInfoButton() {
    Meta::Data::LootBoxData* const box = ProductData() ? ProductData()->GetAssociatedLootBox() : nullptr;
    if (!box)
        return;
    auto state = std::make_shared<LootTableContentPopupStateInfo>();
    state->LootBoxData = box;
    _lootBoxContentPopupView->NavigateToHere(std::move(state));
}
void LootBoxProductShopWidget::ClearNotification() {
    if (_notificationNode)
        _notificationNode->ClearNotification();
}

// Tokens

std::string TokenBoxShopWidget::GetBreadcrumbNotificationPath(const Record& /*record*/) const {
    return InGameNotificationsHelper::FreeTokenBoxGift();
}
void TokenBoxShopWidget::RefreshWidget() {
    // The base goes first, so that the choices below have the last word on the buttons. Present
    // not taken and tokens missing: free button. Present taken and tokens missing: purchase
    // button. Present taken and all tokens owned: the owned mark, where there is one.
    LootBoxProductShopWidget::RefreshWidget();
    const bool hasAllTokens = AppManagers::Characters().AreAllRequiredTokensOwned();
    const bool hadPresent = AppManagers::FreeStuff().HasCollectedFreeTokenBox();
    _freePurchaseButton->SetActive(!hasAllTokens && !hadPresent);
    PurchaseButton()->SetActive(hadPresent && !hasAllTokens);
    if (AlreadyOwned())
        AlreadyOwned()->SetActive(hadPresent && hasAllTokens);
}
void TokenBoxShopWidget::GiveFreeTokenBox() {
    ClearNotification();
    AppManagers::InGameNotifications().ClearNotifications(InGameNotificationsHelper::FreeTokenBoxMain());
    // The view shows the very box that the manager hands back, so collecting has to come before
    // queueing.
    const auto box = AppManagers::FreeStuff().CollectFreeTokenBox(Meta::RewardOrigin::Shop);
    _rewardViewSystem->QueueRewardView(box, RewardPlacement::Store, {}, nullptr);
}

// The free box of every few hours

std::string FreeLootBoxShopWidget::GetBreadcrumbNotificationPath(const Record& /*record*/) const {
    return InGameNotificationsHelper::FreeLootboxNotification();
}
void FreeLootBoxShopWidget::RefreshWidget() {
    // Set before BuildProduct, and kept for the collect button, which compares later purchases
    // with it.
    SetProductData(ShopWidgetData()->Product);
    if (ProductData())
        BuildProduct();
    const int seconds = AppManagers::FreeStuff().GetTimeToNextFreeLootBox();
    // With 5400 seconds left, the button is hidden, checkmark and timer are shown and the name
    // reads as collected. With 0 or less, the button is shown and the name is the record's own
    // text.
    const bool isThere = seconds <= 0;
    _collectButton->SetActive(isThere);
    _collectedCheckmark->SetActive(!isThere);
    _timerRoot->SetActive(!isThere);
    _nameText->SetKey(isThere ? ShopWidgetData()->Text : CollectedKey);
    RefreshNotification();
    CountDown(seconds);
    UpdateFX();
}
void FreeLootBoxShopWidget::UpdateFX() {
    const bool isThere = AppManagers::FreeStuff().IsFreeLootBoxAvailable();
    for (const auto& effect : {_maskGroup, _starsFX, _groupFX, _shinningStar})
        ShowEffect(effect, isThere);
}
void FreeLootBoxShopWidget::OnUpdate() {
    // A clock already at zero is left alone; otherwise the test after the base update would
    // refresh the widget on each update.
    if (TimeLeft() <= 0.0f)
        return;
    ProductShopWidget::OnUpdate();
    if (TimeLeft() <= 0.0f)
        RefreshWidget();  // the clock lies over the button
}
/// The page may drop the purchase, so the next box is only waited for once this one has been handed out.
void FreeLootBoxShopWidget::HandleOnCollectButtonClicked() {
    _purchase = AppManagers::Shop().PurchaseComplete.Subscribe({this, [this, box = ProductData()](const Product* sold) {
                                                                    // The box is the one captured at the click, so
                                                                    // another product sold meanwhile doesn't use up the
                                                                    // free box. After the match the subscription ends,
                                                                    // and a later sale can't collect again.
                                                                    if (sold != box)
                                                                        return;
                                                                    _purchase.End();
                                                                    AppManagers::FreeStuff().HandleCollectFreeLootBox();
                                                                }});
    // Started only after subscribing, since a purchase that completed inside this call would
    // otherwise go unnoticed.
    HandleOnClickPurchaseButton();
    ClearNotification();
}

void Describe(Engine::TypeBuilder<LootBoxProductShopWidget>& type) {
    using Self = LootBoxProductShopWidget;
    type.Base<ProductShopWidget>()
        .Field<&Self::_notificationNode>(Engine::MayBeNone())
        .Field<&Self::_lootBoxContentPopupView>()
        .Field<&Self::_fxs>()
        .Operation("HandleOnClickInfoButton", &Self::HandleOnClickInfoButton)
        .Operation("ClearNotification", &Self::ClearNotification);
}
void Describe(Engine::TypeBuilder<TokenBoxShopWidget>& type) {
    type.Base<LootBoxProductShopWidget>()
        .Field<&TokenBoxShopWidget::_freePurchaseButton>()
        .Field<&TokenBoxShopWidget::_rewardViewSystem>()
        .Operation("GiveFreeTokenBox", &TokenBoxShopWidget::GiveFreeTokenBox);
}
void Describe(Engine::TypeBuilder<FreeLootBoxShopWidget>& type) {
    using Engine::MayBeNone;
    using Self = FreeLootBoxShopWidget;
    type.Base<LootBoxProductShopWidget>()
        .Field<&Self::_collectButton>()
        .Field<&Self::_collectedCheckmark>()
        .Field<&Self::_nameText>()
        .Field<&Self::_timerRoot>()
        .Field<&Self::_starsFX>(MayBeNone())
        .Field<&Self::_maskGroup>(MayBeNone())
        .Field<&Self::_groupFX>(MayBeNone())
        .Field<&Self::_shinningStar>(MayBeNone())
        .Operation("HandleOnCollectButtonClicked", &Self::HandleOnCollectButtonClicked);
}
static const Engine::Described<LootBoxProductShopWidget> lootBoxProduct;
static const Engine::Described<TokenBoxShopWidget> tokenBox;
static const Engine::Described<FreeLootBoxShopWidget> freeLootBox;

}  // namespace QARVO::Dunrail
