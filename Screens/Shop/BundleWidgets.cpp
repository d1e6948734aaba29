/*
 * Shows bundles in the shop: a card with thumbnails, a list that explains what is inside, and page
 * widgets that decide which value pack is on offer. The card's info button hands the product's
 * items to the shared list, which spawns one row per reward and marks what the player owns. The
 * dynamic widget follows the shop manager instead of its record and moves on to the next pack
 * after a purchase.
 */
#include "Screens/Shop/BundleWidgets.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/TextLabel.h"
#include "GameData/ItemIdentifiers.h"
#include "GameData/Records/Products.h"
#include "Meta/Collection/BoardsManager.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Economy/ShopManager.h"
#include "Screens/Rewards/UIItemVisualsSystem.h"
#include "Screens/Shop/ThumbnailsLayoutWidget.h"
#include "UI/Controls/Buttons.h"
#include "UI/Lists/UIElementSpawner.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;
using Meta::Data::RewardType;

// The list

void PromotionInfoItem::SetData(const Meta::Data::RewardItemData& reward) {
    // Puts the row back to a plain state first, since only some reward types set the icon or the
    // owned mark, and a spawned row may have shown another reward before.
    SetOwned(false);
    _icon->Object().SetActive(false);
    if (reward.Type == RewardType::LootBox) {
        _text->SetText([id = reward.ID] { return LocalizationHelper::GetLootBoxDescription(id); });
    } else if (reward.Type == RewardType::Currency) {
        // Captures the value, not the reward, because the label keeps the function and the reward
        // may be gone when it runs. The other cases copy their identifiers for the same reason.
        _text->SetText([value = reward.Value] { return std::to_string(value); });
        _icon->Object().SetActive(true);
        _icon->SetSprite(_itemVisualsSystem->GetCurrencyPackIcon(reward.GetCurrencyType(), 1));
    } else if (reward.Type == RewardType::Character) {
        const auto id = Meta::CharacterOutfitIdentifier::FromID(reward.ID);
        _text->SetText([id] {
            const std::string name = LocalizationHelper::GetCharacterName(id.Character);
            // A default outfit reads "Ann", another one "Ann + Winter".
            return id.IsDefault() ? name : name + " + " + LocalizationHelper::GetOutfitName(id.Character, id.Outfit);
        });
        SetOwned(AppManagers::Characters().IsOwned(id.Character, id.Outfit));
    } else if (reward.Type == RewardType::Hoverboard) {
        const auto id = Meta::BoardUpgradeIdentifier::FromID(reward.ID);
        _text->SetText([id] { return LocalizationHelper::GetBoardName(id.Board); });
        // Ownership is checked for the exact upgrade, though the text names only the board.
        SetOwned(AppManagers::Boards().IsOwned(id.Board, id.Upgrade));
    }
}
void PromotionInfoItem::SetOwned(bool isOwned) {
    _ownedIndicator->SetActive(isOwned);
    // The label's own colour is read once, before the first change. Read later, it could be the
    // owned colour, and a reused row could never get back to normal. The background needs no such
    // step, as its plain colour is a field.
    if (!_textColor)
        _textColor = _TMP_Text->GetColor();
    _TMP_Text->SetColor(isOwned ? _ownedTextColor : *_textColor);
    _backgroundImage->SetColor(isOwned ? _ownedBGColor : _originalColor);
}

void PromotionInfoWidget::SetData(const Rewards& rewards, const Engine::Ref<Engine::Transform>& referenceTransform) {
    // Done before the early return below, so the list moves to the button that was pressed even
    // when its rows stay the same.
    if (referenceTransform && _positionRoot)
        _positionRoot->SetPosition(referenceTransform->Position());
    _canvasRootObject->SetActive(true);
    // Compares addresses, not contents. Opening the same list again keeps its rows, with the owned
    // marks they got when they were filled; a list changed in place isn't noticed until Cleanup
    // has run.
    if (&rewards == _lastDisplayedProducts)
        return;
    // Must come before the assignment, because Cleanup sets _lastDisplayedProducts to null.
    Cleanup();
    _lastDisplayedProducts = &rewards;
    for (const auto& reward : rewards)
        if (const auto row = _spawner->Spawn(*_rowTemplate)) {
            row->SetData(reward);
            _instantiatedRows.push_back(row);
        }
}
// Only hides the list. Rows and the remembered address stay, so the same rewards can be shown
// again without spawning.
void PromotionInfoWidget::Close() { _canvasRootObject->SetActive(false); }
void PromotionInfoWidget::Cleanup() {
    // The member is emptied before the first row is despawned, so it never holds rows that have
    // already been given back.
    for (const auto& row : std::exchange(_instantiatedRows, {}))
        _spawner->Despawn(*row);
    _lastDisplayedProducts = nullptr;
}

// The card

void BundleWidget::SetRenderElements(const Engine::Ref<Engine::Camera>& renderCamera,
                                     const Engine::Ref<Engine::Transform>& modelRoot) {
    if (_thumbnailsLayoutWidget)
        _thumbnailsLayoutWidget->SetRenderElements(renderCamera, modelRoot);
}
void BundleWidget::Cleanup() {
    if (_thumbnailsLayoutWidget)
        _thumbnailsLayoutWidget->Cleanup();
}
void BundleWidget::SetProductItemVisuals(const Product& product) {
    ProductWidget::SetProductItemVisuals(product);
    if (_thumbnailsLayoutWidget)
        _thumbnailsLayoutWidget->SetData(_onlyShowConsumables ? product.GetConsumablesInBundle() : product.Items);
    // The button is of use only with a list to open, so both must be set in the content.
    if (_infoWidget && _infoButton)
        SetInfoButton(product);
}
void BundleWidget::SetInfoButton(const Product& product) {
    // In AlwaysShow mode each bundle gets the button; otherwise one with nothing but consumables
    // goes without. An owned product has none in either mode.
    const bool isExplained =
        _infoButtonDisplayMode == InfoButtonDisplayMode::AlwaysShow || product.ContainsNonConsumable();
    _infoButton->Object().SetActive(isExplained && !IsOwned());
    if (!isExplained || IsOwned())
        return;
    // Held in one member, so a card that gets a new product replaces its subscription and doesn't
    // collect several.
    _info = _infoButton->OnClick.Subscribe({this, &BundleWidget::HandleInfoButtonClicked});
    // The list may still be open with the items of the product shown before.
    _infoWidget->Close();
}
void BundleWidget::HandleInfoButtonClicked() {
    // The product is read at the click, so the list fits what the card shows at that moment.
    _infoWidget->SetData(ProductData()->Items, _infoButton->GetTransform());
}

// On the pages

bool BundleShopWidget::ShouldShowWidget(const Record& record) const {
    // A card not marked as a value pack follows the usual rule. Of the marked ones, only the card
    // whose product Id equals that of the next pack is shown; with no next pack, none is.
    if (!_isValuePack)
        return ProductShopWidget::ShouldShowWidget(record);
    const Product* const next = AppManagers::Shop().GetNextValuePackProduct();
    return next && record.Product && next->Id == record.Product->Id;
}
// The record plays no part, as the product comes from the shop manager: the widget shows as long
// as there is a next pack.
bool DynamicBundleShopWidget::ShouldShowWidget(const Record& /*record*/) const {
    return AppManagers::Shop().GetNextValuePackProduct();
}
void DynamicBundleShopWidget::BuildElement(const Record* record, int index, TryPurchase onTryPurchaseProduct) {
    // Listens to each completed purchase, whatever the product, and RefreshWidget then asks which
    // pack is next.
    _sold = AppManagers::Shop().PurchaseComplete.Subscribe({this, [this](const Product*) { RefreshWidget(); }});
    ProductShopWidget::BuildElement(record, index, std::move(onTryPurchaseProduct));
}
void DynamicBundleShopWidget::RefreshWidget() {
    ProductShopWidget::RefreshWidget();
    // Comes after the base refresh, so that the next pack replaces whatever product the base has
    // set. When the last pack is sold this is null, and nothing is built.
    SetProductData(AppManagers::Shop().GetNextValuePackProduct());
    if (ProductData())
        BuildProduct();
}
void DynamicBundleShopWidget::CleanupElement() {
    ProductShopWidget::CleanupElement();
    // Without this a later purchase would still refresh a widget that has been cleaned up.
    _sold.End();
}

void Describe(Engine::TypeBuilder<PromotionInfoItem>& type) {
    using Self = PromotionInfoItem;
    type.Base<Engine::Component>()
        .Field<&Self::_ownedTextColor>()
        .Field<&Self::_ownedBGColor>()
        .Field<&Self::_originalColor>()
        .Field<&Self::_text>()
        .Field<&Self::_TMP_Text>()
        .Field<&Self::_icon>()
        .Field<&Self::_ownedIndicator>()
        .Field<&Self::_backgroundImage>()
        .Field<&Self::_itemVisualsSystem>();
}
// _positionRoot is optional: without it SetData leaves the list where the content has put it.
void Describe(Engine::TypeBuilder<PromotionInfoWidget>& type) {
    using Self = PromotionInfoWidget;
    type.Base<Engine::Component>()
        .Field<&Self::_rowTemplate>()
        .Field<&Self::_positionRoot>(Engine::MayBeNone())
        .Field<&Self::_canvasRootObject>()
        .Field<&Self::_spawner>()
        .Operation("Close", &Self::Close);
}
// The three optional fields are the ones the card checks before use, so a bundle can do without
// thumbnails or without an explanation.
void Describe(Engine::TypeBuilder<BundleWidget>& type) {
    using Engine::MayBeNone;
    using Self = BundleWidget;
    type.Base<ProductWidget>()
        .Field<&Self::_onlyShowConsumables>()
        .Field<&Self::_thumbnailsLayoutWidget>(MayBeNone())
        .Field<&Self::_infoButtonDisplayMode>()
        .Field<&Self::_infoWidget>(MayBeNone())
        .Field<&Self::_infoButton>(MayBeNone());
}
void Describe(Engine::TypeBuilder<BundleShopWidget>& type) {
    type.Base<ProductShopWidget>().Field<&BundleShopWidget::_isValuePack>();
}
// Adds no fields of its own, since the widget takes its product from the shop manager.
void Describe(Engine::TypeBuilder<DynamicBundleShopWidget>& type) { type.Base<ProductShopWidget>(); }
static const Engine::Described<PromotionInfoItem> promotionInfoItem;
static const Engine::Described<PromotionInfoWidget> promotionInfo;
static const Engine::Described<BundleWidget> bundleWidget;
static const Engine::Described<BundleShopWidget> bundleShopWidget;
static const Engine::Described<DynamicBundleShopWidget> dynamicBundleShopWidget;

}  // namespace QARVO::Dunrail
