/*
 * Fills shop cards that sell one character or board, and lays out such cards in rows for a whole
 * promotion. BuildElement looks up the promotion and connects the button, RefreshWidget takes the
 * product from the record and fills the card, and a click turns the promotion's first display
 * entry into an action. The character and board cards supply name, ownership and multipliers
 * through overrides, and add a rendered model after the shared refresh. The row widget picks a
 * template by product type and hands the card to ShopWidgetGroup.
 */
#include "Screens/Shop/SingleItemShopWidgets.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/RectTransform.h"
#include "GameData/ItemIdentifiers.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Promotions.h"
#include "Meta/Collection/BoardsManager.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Economy/ShopManager.h"
#include "Meta/Notices/InGameNotificationsHelper.h"
#include "Meta/Notices/InGameNotificationsManager.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Screens/Models/ContentRenderImages.h"
#include "Screens/Run/AddedMultipliers.h"
#include "Screens/Shop/PriceDisplay.h"
#include "Screens/Shop/PromotionColorReceivers.h"
#include "Screens/Shop/PromotionsHelper.h"
#include "Screens/Shop/PurchaseFlowController.h"
#include "UI/Controls/Buttons.h"
#include "UI/Log.h"
#include "UI/Navigation/ViewConfigLibrary.h"
#include "UI/Readouts/Breadcrumbs.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;
using Meta::BoardUpgradeIdentifier;
using Meta::CharacterOutfitIdentifier;

// Turns the product's main item into a typed identifier. A product without a main item gives a
// default-made identifier, so callers need no null check but may then ask about that default.
template <class Identifier>
static Identifier MainItem(const Meta::Data::ProductData& product) {
    const Meta::Data::RewardItemData* const main = product.GetMainItem();
    return main ? Identifier::FromID(main->ID) : Identifier();
}

// One card

bool SingleNonConsumableShopWidget::ShouldShowWidget(const Record& record) const {
    // A card that may show owned products passes at once, even without a product in the record.
    // Otherwise the record needs a product that the player does not own yet: with _showWhenOwned
    // false, a null product and an owned one are both refused.
    return _showWhenOwned || (record.Product && !IsAlreadyOwned(*record.Product));
}
void SingleNonConsumableShopWidget::BuildElement(const Record* record, int index, TryPurchase onTryPurchaseProduct) {
    // Looked up before the base call, because ShowColors and the click handler both read it. The
    // lookup may give null, and both test for that.
    _promotionData = AppManagers::Shop().GetPromotionData(record->Promotion);
    // Assigning to _click replaces the subscription of an earlier build, so the card keeps just
    // one of its own.
    _click = _button->OnClick.Subscribe({this, [this] { HandleOnClickButton(); }});
    ShopWidget::BuildElement(record, index, std::move(onTryPurchaseProduct));
}
std::string SingleNonConsumableShopWidget::ProductName(const Product& product) const { return product.Name; }
// The path is made from the product's id, or from an empty id while there is no product. It
// therefore changes with the product, and RefreshWidget sets it anew each time.
std::string SingleNonConsumableShopWidget::GetNotificationPath() const {
    return Meta::InGameNotificationsHelper::OffersFreeNonConsumable(ProductData() ? ProductData()->Id : "");
}

void SingleNonConsumableShopWidget::RefreshWidget() {
    // Comes first because the rest reads ProductData(). The subclasses also test it after calling
    // this method, to learn whether there is anything to render.
    SetProductData(ShopWidgetData()->Product);
    if (!ProductData())
        return UiLog().ErrorFormat("[SingleNonConsumableWidget] No Product set for promotion in group {0}",
                                   ShopWidgetData()->PromotionGroupId);
    const Product& product = *ProductData();
    ShowColors();
    _nonConsumableName->Object().SetActive(!ProductName(product).empty());
    // The label gets a function instead of a finished string. It looks up the product when it is
    // called, so it holds no reference to the product of this refresh and gives an empty text if
    // there is none by then.
    _nonConsumableName->SetText([this] { return ProductData() ? ProductName(*ProductData()) : std::string(); });
    _priceDisplay->SetPriceOf(product);
    if (_multiplierWidget)
        _multiplierWidget->SetMultipliers(GetAddedMultipliers(product));
    // Needed only for cards that stay after a purchase; the others are held back by
    // ShouldShowWidget once the product is owned.
    if (_showWhenOwned)
        ShowOwned(IsAlreadyOwned(product));
    if (_notificationNode) {
        // The path must be set before the check, or the node would look for news of the product
        // shown before.
        _notificationNode->SetPath(GetNotificationPath());
        _notificationNode->CheckForNotifications();
    }
}
void SingleNonConsumableShopWidget::ShowColors() {
    if (!_colorReceiver || !_promotionData || _promotionData->ShopPromotionDisplayData.empty())
        return;
    // Only the first display entry decides the colours. If it has no shared display data, the
    // receiver's own default schema is applied, so a reused card does not keep the colours of its
    // last promotion.
    const auto& shared = _promotionData->ShopPromotionDisplayData.front().SharedDisplayData;
    _colorReceiver->ApplySchema(shared ? shared->ColorSchema : _colorReceiver->DefaultColorSchemaId());
}
// The two lists are exact opposites: for an owned product the first is switched on and the second
// off, otherwise the reverse. Both are set at every call, so nothing remains from an earlier
// state.
void SingleNonConsumableShopWidget::ShowOwned(bool isOwned) {
    for (const auto& object : _objectsToActivateOnOwned)
        object->SetActive(isOwned);
    for (const auto& object : _objectsToDeactivateOnOwned)
        object->SetActive(!isOwned);
}

void SingleNonConsumableShopWidget::HandleOnClickButton() {
    // The scheduled promotion is asked for at the click and not kept from the build. If there is
    // none at that moment, the click does nothing.
    Promotion* const promotion = AppManagers::Shop().GetScheduledPromotionData(ShopWidgetData()->Promotion);
    if (!promotion || !_promotionData || _promotionData->ShopPromotionDisplayData.empty())
        return;
    const std::string news = GetNotificationPath();  // the purchase may give this card to another product
    const auto action = PromotionsHelper::GetAction(
        *_viewConfigLibrary, PurchaseFlowController,
        _promotionData->ShopPromotionDisplayData.front().GetCallActionType(), ProductData(), *promotion, false);
    // Without an action the notification is left alone, so the card keeps its mark until a click
    // really leads somewhere.
    if (!action)
        return;
    action();
    AppManagers::InGameNotifications().ClearNotifications(news);
}

// Characters

std::string SingleCharacterShopWidget::ProductName(const Product& product) const {
    const auto id = MainItem<CharacterOutfitIdentifier>(product);
    // The default outfit goes by the character's own name, any other outfit by the name of the
    // outfit.
    return id.IsDefault() ? LocalizationHelper::GetCharacterName(id.Character)
                          : LocalizationHelper::GetOutfitName(id.Character, id.Outfit);
}
bool SingleCharacterShopWidget::IsAlreadyOwned(const Product& product) const {
    const auto id = MainItem<CharacterOutfitIdentifier>(product);
    // Ownership is asked for the pair: having the character does not by itself answer for one of
    // its outfits.
    return AppManagers::Characters().IsOwned(id.Character, id.Outfit);
}
SingleNonConsumableShopWidget::Multipliers SingleCharacterShopWidget::GetAddedMultipliers(
    const Product& product) const {
    // Only the character is passed on, so two products with different outfits of one character get
    // the same multipliers.
    return AppManagers::ScoreMultiplier().GetCharacterMultipliers(
        MainItem<CharacterOutfitIdentifier>(product).Character);
}
void SingleCharacterShopWidget::SetRenderElements(const ShopRenderElements& elements) {
    // The image needs just the render camera and the model root; the other render elements are not
    // used here.
    _renderImage->SetRenderElements(elements.RenderCamera, elements.ModelRoot);
}
void SingleCharacterShopWidget::RefreshWidget() {
    // The shared part runs first, since it sets the product that is read below.
    SingleNonConsumableShopWidget::RefreshWidget();
    if (!ProductData())
        return;
    const auto id = MainItem<CharacterOutfitIdentifier>(*ProductData());
    // The model of the previous refresh is cleared before the new one is shown, as a card can be
    // refreshed many times between build and cleanup.
    _renderImage->Cleanup();
    _renderImage->ShowCharacter(id.Character, id.Outfit, OutfitVisualMode::Menu, true);
}
void SingleCharacterShopWidget::CleanupElement() { _renderImage->Cleanup(); }

// Boards

std::string SingleHoverboardShopWidget::ProductName(const Product& product) const {
    // The name depends on the board alone; the upgrade plays a part in ownership and in the model.
    return LocalizationHelper::GetBoardName(MainItem<BoardUpgradeIdentifier>(product).Board);
}
bool SingleHoverboardShopWidget::IsAlreadyOwned(const Product& product) const {
    const auto id = MainItem<BoardUpgradeIdentifier>(product);
    // Asks for board and upgrade together, as the character card does for character and outfit.
    return AppManagers::Boards().IsOwned(id.Board, id.Upgrade);
}
SingleNonConsumableShopWidget::Multipliers SingleHoverboardShopWidget::GetAddedMultipliers(
    const Product& product) const {
    return AppManagers::ScoreMultiplier().GetBoardMultipliers(MainItem<BoardUpgradeIdentifier>(product).Board);
}
void SingleHoverboardShopWidget::SetRenderElements(const ShopRenderElements& elements) {
    _renderImage->SetRenderElements(elements.RenderCamera, elements.ModelRoot);
}
void SingleHoverboardShopWidget::RefreshWidget() {
    // Same order as for characters: set the product, stop if there is none, clear the old model,
    // show the new one.
    SingleNonConsumableShopWidget::RefreshWidget();
    if (!ProductData())
        return;
    const auto id = MainItem<BoardUpgradeIdentifier>(*ProductData());
    _renderImage->Cleanup();
    _renderImage->ShowBoard(id.Board, id.Upgrade);
}
void SingleHoverboardShopWidget::CleanupElement() { _renderImage->Cleanup(); }

// Rows of cards

void NonConsumableSlotShopWidget::RefreshWidget() {
    // Clears the cards and rows of the last refresh; otherwise each refresh would add a second set
    // below the first.
    CleanupContent();
    const Meta::Data::PromotionData* const promotion =
        AppManagers::Shop().GetPromotionData(ShopWidgetData()->Promotion);
    // At least one card per row, because the loop divides by this number. A cell width of 0 gives
    // 1, a width of 3 stays 3.
    const auto perRow = static_cast<std::size_t>(std::max(WidgetLayoutCellSize().SizeX, 1));
    Engine::Transform* row = nullptr;
    for (std::size_t i = 0; promotion && i < promotion->ProductsData.size(); ++i) {
        // A new row starts by position in the product list. With 3 per row and 7 products, rows
        // begin at 0, 3 and 6. Entries that make no card still count, so their row is shorter.
        if (i % perRow == 0)
            row = AddLayoutGroup(LayoutGroupRowName);
        // Without a row there is no parent for the cards, so the whole build ends here;
        // AddLayoutGroup has already logged the reason.
        if (!row)
            return;
        if (promotion->ProductsData[i])
            BuildSlot(*promotion->ProductsData[i], *row);
    }
}
// Makes the card for one product. Only characters and boards have a template; another type is
// logged and left out, and the remaining products still get their cards.
void NonConsumableSlotShopWidget::BuildSlot(Product& product, Engine::Transform& slots) {
    const bool isCharacter = product.ProductType == Meta::Data::ProductType::Character;
    if (!isCharacter && product.ProductType != Meta::Data::ProductType::Hoverboard)
        return UiLog().Warning("[NonConsumableSlotShopWidget] Product type not supported! ");
    const auto& original = isCharacter ? _characterSlotTemplate : _boardSlotTemplate;
    // A record of its own for this card: the promotion and group come from the row widget, the
    // product from the list. It may be a local, because AddWidget stores it by value in the
    // widget's info.
    Record record;
    record.Promotion = ShopWidgetData()->Promotion;
    record.PromotionGroupId = ShopWidgetData()->PromotionGroupId;
    record.Product = &product;
    // The template itself is asked, before anything is spawned, so its own _showWhenOwned setting
    // decides whether an owned product gets a card.
    if (original->ShouldShowWidget(record))
        AddWidget(original, record, slots, 0);
}

// Fields marked MayBeNone may be left empty in content. RefreshWidget and ShowColors test the
// multiplier widget, notification node and colour receiver before use; the price, name and button
// are used without a test and have to be set.
void Describe(Engine::TypeBuilder<SingleNonConsumableShopWidget>& type) {
    using Engine::MayBeNone;
    using Self = SingleNonConsumableShopWidget;
    type.Base<ShopWidget>()
        .Field<&Self::_priceDisplay>()
        .Field<&Self::_nonConsumableName>()
        .Field<&Self::_modelRoot>(MayBeNone())
        .Field<&Self::_multiplierWidget>(MayBeNone())
        .Field<&Self::_showWhenOwned>()
        .Field<&Self::_objectsToActivateOnOwned>()
        .Field<&Self::_objectsToDeactivateOnOwned>()
        .Field<&Self::_button>()
        .Field<&Self::_notificationNode>(MayBeNone())
        .Field<&Self::_colorReceiver>(MayBeNone())
        .Field<&Self::_viewConfigLibrary>();
}
void Describe(Engine::TypeBuilder<SingleCharacterShopWidget>& type) {
    type.Base<SingleNonConsumableShopWidget>().Field<&SingleCharacterShopWidget::_renderImage>();
}
void Describe(Engine::TypeBuilder<SingleHoverboardShopWidget>& type) {
    type.Base<SingleNonConsumableShopWidget>().Field<&SingleHoverboardShopWidget::_renderImage>();
}
void Describe(Engine::TypeBuilder<NonConsumableSlotShopWidget>& type) {
    using Self = NonConsumableSlotShopWidget;
    // The layout collection and the content root belong to ShopWidgetGroup but are described here,
    // the root under the name that content uses for it. Renaming the member is harmless, changing
    // the string is not.
    type.Base<ShopWidgetGroup>()
        .Field<&Self::_layoutGroupCollection>()
        .Field("_rootTransform", &Self::_contentRoot)
        .Field<&Self::_characterSlotTemplate>()
        .Field<&Self::_boardSlotTemplate>();
}
static const Engine::Described<SingleNonConsumableShopWidget> singleNonConsumable;
static const Engine::Described<SingleCharacterShopWidget> singleCharacter;
static const Engine::Described<SingleHoverboardShopWidget> singleHoverboard;
static const Engine::Described<NonConsumableSlotShopWidget> nonConsumableSlot;

}  // namespace QARVO::Dunrail
