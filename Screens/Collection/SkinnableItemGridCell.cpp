/*
 * Fills a card from the item it holds: whether it is owned, what it costs, whether there is news
 * of it, and where its model stands. SetRenderElements has to come before ShowCard, which puts the
 * card into its loading look, moves the model root to the shared one and follows the wallet so
 * that the price stays current. OnDisabled ends that subscription and the loading look.
 */
#include "Screens/Collection/SkinnableItemGridCell.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "GameData/Records/Products.h"
#include "Meta/Collection/SkinnableItem.h"
#include "Meta/LiveOps/LiveEventsManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Shop/PriceDisplay.h"
#include "UI/Looks/RenderImage.h"
#include "UI/Readouts/Breadcrumbs.h"

namespace QARVO::Dunrail {

void SkinnableItemGridCell::SetRenderElements(const Engine::Ref<Engine::Camera>& camera,
                                              const Engine::Ref<Engine::Transform>& modelRoot) {
    // Without a render image the shared root isn't kept either, and ShowCard then leaves the model
    // root where it is.
    if (!_renderImage)
        return;
    _renderImage->SetCamera(camera);
    _gridModelsRoot = modelRoot;
}

void SkinnableItemGridCell::ShowCard(const AddedMultiplierWidget::Multipliers& multipliers) {
    RefreshOwnedIndicator();
    if (auto* const profile = Meta::ProfileManager::Current(); profile && _priceTag)
        _money = profile->Wallet.OnChanged.Subscribe({this, [this](Meta::ModelBase&) { RefreshPrice(); }});
    ShowNotificationIcon();
    SetHighlighted(false);
    if (_multiplierWidget)
        _multiplierWidget->SetMultipliers(multipliers);
    // CleanRenderImage puts the model root back under the cell, so it has to run before the move
    // to the shared root below.
    if (_renderImage) {
        _renderImage->SetRenderOneFrame(true);
        CleanRenderImage();
    }
    if (_gridModelsRoot)
        ModelRoot().SetParent(_gridModelsRoot.Get(), false);
    SetLoading(true);
}
void SkinnableItemGridCell::OnDisabled() {
    _money.End();
    SetLoading(false);
    if (!IsEnabled() && _renderImage)
        CleanRenderImage();
}
// _renderImage is used untested here, so callers check it first.
void SkinnableItemGridCell::CleanRenderImage() {
    ModelRoot().SetParent(&GetTransform(), false);
    _renderImage->SetEnabled(false);
    _renderImage->SetTarget({});
}

void SkinnableItemGridCell::SetLoading(bool isLoading) {
    _isLoading = isLoading;
    if (_loadingIndicator)
        _loadingIndicator->SetActive(isLoading);
}
void SkinnableItemGridCell::ShowFrame(bool isShown) {
    if (_selectedCellFrame)
        _selectedCellFrame->SetEnabled(isShown);
}
void SkinnableItemGridCell::RefreshOwnedIndicator() {
    _ownedIndicator->SetActive(Item()->IsOwned());
    RefreshPrice();
}
void SkinnableItemGridCell::RefreshPrice() {
    // A wallet change may arrive while the cell waits for an item.
    if (!_priceTag || !Item())
        return;
    const Meta::ISkinnableItem& item = *Item();
    const Meta::ProfileModel* const profile = Meta::ProfileManager::Current();
    _priceTag->SetActive(profile && !item.IsOwned());
    if (!profile || item.IsOwned())
        return;
    // The first skin stands for the whole item: its price is the one shown.
    const Meta::Data::ProductData* product = item.GetProduct(item.GetSkinId(0));
    // A season prize with a cost other than tokens counts as having no price while no live event
    // sells it, so the card names the way to get it instead.
    if (product && IsSeasonPrize() && !product->Cost.IsToken() &&  // caps bring a runner in any season
        !Meta::AppManagers::LiveEvents().IsSelling(product->Id))
        product = nullptr;
    _affordableIndicator->SetActive(product && profile->Wallet.CanAfford(product->Cost));
    if (!product)
        _price->ForcePriceText([way = WayWithoutPrice()] { return LocalizationHelper::GetString(way); }, false);
    else if (product->Cost.IsToken())
        _price->SetTokenPrice(product->Cost, profile->Wallet.GetCurrency(product->Cost.CurrencyType), "{0}/{1}");
    else
        _price->SetPrice(product->Cost, true);
}
void SkinnableItemGridCell::ShowNotificationIcon() {
    // The path comes first, since the check is about the node's own path.
    _notificationNode->SetPath(NewsPath());
    UpdateNotifications();
}
void SkinnableItemGridCell::UpdateNotifications() {
    const bool isOwned = Item()->IsOwned();
    // An owned item is no news: its mark is hidden and not checked.
    _notificationNode->Object().SetActive(!isOwned);
    if (!isOwned)
        _notificationNode->CheckForNotifications();
}

void Describe(Engine::TypeBuilder<SkinnableItemGridCell>& type) {
    using Engine::MayBeNone;
    using Self = SkinnableItemGridCell;
    // _price and _affordableIndicator may be none only together with _priceTag, because
    // RefreshPrice tests the tag alone and then uses all three.
    type.Base<UIRecycleScrollingElement>()
        .Field<&Self::_selectedCellFrame>(MayBeNone())
        .Field<&Self::_ownedIndicator>()
        .Field<&Self::_notificationNode>()
        .Field<&Self::_multiplierWidget>(MayBeNone())
        .Field<&Self::_renderImage>(MayBeNone())
        .Field<&Self::_loadingIndicator>(MayBeNone())
        .Field<&Self::_priceTag>(MayBeNone())
        .Field<&Self::_price>(MayBeNone())
        .Field<&Self::_affordableIndicator>(MayBeNone());
}
static const Engine::Described<SkinnableItemGridCell> skinnableItemGridCell;

}  // namespace QARVO::Dunrail
