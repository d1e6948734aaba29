/*
 * Declares the cards for a single character or board, and the widget that sets such cards out in
 * rows. The base card holds the common course of build, refresh and click, and asks virtual
 * functions for what differs between kinds of product. Its two subclasses answer these and add a
 * render image, which they fill after the shared refresh and clear on cleanup. The row widget
 * knows its cards only as ShopWidget templates.
 */
#pragma once

#include "Meta/ItemScoreMultiplierMap.h"
#include "Screens/Shop/ShopWidgetGroup.h"

namespace QARVO::Dunrail {

class AddedMultiplierWidget;
class BaseLocalized;
class BreadcrumbNotificationNode;
class CharacterRenderImage;
class HoverboardRenderImage;
class PriceDisplay;
class PromotionSingleItemColorReceiver;
class QARVOButton;
class ViewConfigLibrary;
namespace Meta::Data {
struct PromotionData;
}

/// A character or board of a promotion, on a small card that is a button as a whole.
class SingleNonConsumableShopWidget : public ShopWidget {
public:
    bool ShouldShowWidget(const Record& record) const override;
    // Expects a record that is not null, since the promotion is read from it before anything else.
    void BuildElement(const Record* record, int index, TryPurchase onTryPurchaseProduct) override;
    void RefreshWidget() override;

protected:
    using Multipliers = ItemScoreMultiplierMap::Multipliers;

    // The click handler captures this card, so the subscription must not outlive it in the shop.
    void OnRemoved() override { _click.End(); }

    virtual std::string ProductName(const Product& product) const;
    // The base card treats nothing as owned, so any record with a product passes ShouldShowWidget
    // until a subclass overrides this.
    virtual bool IsAlreadyOwned(const Product& /*product*/) const { return false; }
    // An empty result by default; it is only asked for when the card has a multiplier widget.
    virtual Multipliers GetAddedMultipliers(const Product& /*product*/) const { return {}; }
    virtual void HandleOnClickButton();
    virtual std::string GetNotificationPath() const;

private:
    friend void Describe(Engine::TypeBuilder<SingleNonConsumableShopWidget>& type);
    void ShowColors();
    void ShowOwned(bool isOwned);

    // Set in content.
    Engine::Ref<PriceDisplay> _priceDisplay;
    Engine::Ref<BaseLocalized> _nonConsumableName;
    Engine::Ref<Engine::Transform> _modelRoot;             // may be none
    Engine::Ref<AddedMultiplierWidget> _multiplierWidget;  // may be none
    // If true, an owned product keeps its card and the two lists below show its state. If false,
    // it gets no card and the lists are not touched.
    bool _showWhenOwned = true;
    std::vector<Engine::Ref<Engine::SceneObject>> _objectsToActivateOnOwned;
    std::vector<Engine::Ref<Engine::SceneObject>> _objectsToDeactivateOnOwned;
    Engine::Ref<QARVOButton> _button;
    Engine::Ref<BreadcrumbNotificationNode> _notificationNode;     // may be none
    Engine::Ref<PromotionSingleItemColorReceiver> _colorReceiver;  // may be none
    Engine::Ref<ViewConfigLibrary> _viewConfigLibrary;

    // Points to data that the shop manager hands out; this card does not delete it. Null until
    // BuildElement has run, or if the promotion is not found.
    Meta::Data::PromotionData* _promotionData = nullptr;
    Engine::Subscription _click;
};
void Describe(Engine::TypeBuilder<SingleNonConsumableShopWidget>& type);

// Card for a character in a certain outfit; both parts come from the main item of the product.
class SingleCharacterShopWidget final : public SingleNonConsumableShopWidget {
public:
    void SetRenderElements(const ShopRenderElements& elements) override;
    void RefreshWidget() override;
    void CleanupElement() override;

protected:
    std::string ProductName(const Product& product) const override;
    bool IsAlreadyOwned(const Product& product) const override;
    Multipliers GetAddedMultipliers(const Product& product) const override;

private:
    friend void Describe(Engine::TypeBuilder<SingleCharacterShopWidget>& type);
    Engine::Ref<CharacterRenderImage> _renderImage;  // set in content
};

// Card for a board with a certain upgrade, built like the character card but with its own
// identifier and render image.
class SingleHoverboardShopWidget final : public SingleNonConsumableShopWidget {
public:
    void SetRenderElements(const ShopRenderElements& elements) override;
    void RefreshWidget() override;
    void CleanupElement() override;

protected:
    std::string ProductName(const Product& product) const override;
    bool IsAlreadyOwned(const Product& product) const override;
    Multipliers GetAddedMultipliers(const Product& product) const override;

private:
    friend void Describe(Engine::TypeBuilder<SingleHoverboardShopWidget>& type);
    Engine::Ref<HoverboardRenderImage> _renderImage;  // set in content
};

/// All characters and boards of one promotion, in rows.
class NonConsumableSlotShopWidget final : public ShopWidgetGroup {
public:
    // Rebuilds all rows from the current promotion data instead of updating the cards that exist.
    void RefreshWidget() override;

private:
    friend void Describe(Engine::TypeBuilder<NonConsumableSlotShopWidget>& type);
    // The row must come from AddLayoutGroup in the same refresh, as CleanupContent gives old rows
    // back.
    void BuildSlot(Product& product, Engine::Transform& row);

    // Set in content: the templates of the cards.
    Engine::Ref<ShopWidget> _characterSlotTemplate;
    Engine::Ref<ShopWidget> _boardSlotTemplate;
};

}  // namespace QARVO::Dunrail
