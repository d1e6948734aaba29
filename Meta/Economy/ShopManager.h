#pragma once

#include "Engine/Event.h"
#include "Engine/OrderedMap.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Promotions.h"
#include "GameData/Records/Shop.h"
#include "Meta/Economy/Purchase.h"

#include <vector>

namespace QARVO::Dunrail::Meta {

struct ProductAcquiredEventData {
    const Data::ProductData* ProductData = nullptr;
    int CurrencyBalanceAfter = 0;  // of the currency that it was paid with
};

/// Sells the products of the shop for what is in the player's wallet, and knows which promotions offer them.
class ShopManager {
public:
    using Product = Data::ProductData;
    using Promotion = Data::ScheduledPromotionData;

    static constexpr const char* DoubleCoinsProductId = "coin_doubler";

    Engine::Event<const Product*> PurchaseComplete;                       // paid, and about to be granted
    Engine::Event<ProductAcquiredEventData> ProductAcquiredWithCurrency;  // granted

    // Buying

    /// Calls back exactly once: within this call, or a frame later when nothing could be sold. Whoever pays
    /// gets all that the product holds.
    void TryPurchaseProduct(const Product* product, PurchaseCallback callback);
    PurchaseEventData PurchaseWithCurrency(const Product& product);  // only takes the price
    void ProcessPurchasedProduct(const Product& product);            // only grants
    void AddProductToProfile(const Product& product, RewardOrigin origin);
    void ProductAcquiredWithCurrency_SendAnalyticsEvent(const Product& product);

    // What the player owns, and what there is

    bool IsProductOwned(const Product& product) const;
    bool IsProductItemOwned(const Data::RewardItemData& item) const;
    const Product* GetNextValuePackProduct() const;
    const Product* GetCoinDoublerProduct() const;
    std::vector<Product*> GetProductsInGroup(const Data::ProductGroupData& group) const;
    bool IsProductInGroup(const std::string& productId, const std::string& groupId) const;
    void AddProductToGroup(Product& product, const Data::ProductGroupData& group, Data::ProductOrigin origin);
    void ClearGroupExtraProducts(Data::ProductOrigin origin);

    // Promotions

    void SetNewProductPromotionMapping(Engine::OrderedMap<std::string, std::string> promotionsByProduct) {
        _productPromotionMapping = std::move(promotionsByProduct);
    }
    bool IsPromotionProduct(const std::string& productId, Promotion*& promotion) const;
    bool ArePromotionProductsOwned(const std::string& promotionId) const;
    bool ArePromotionProductsOwned(Data::PromotionData& promotion) const;
    bool ShouldShowPromotionContent(const Product& product) const;
    bool IsValidPromotion(Promotion* promotion, Data::DisplayInfoType displayType) const;
    std::vector<Promotion*> FindPromotionsByGroupId(const std::string& promotionGroupId) const;
    Promotion* FindValidPromotionForWidget(const Data::ShopWidgetData& widget) const;
    Data::PromotionData* GetPromotionData(const std::string& promotionId) const;
    Promotion* GetScheduledPromotionData(const std::string& promotionId) const;
    bool IsAnyPromotionShopWidgetActive(Data::PromotionShopWidgetType subType) const;
    bool AllPromotionsInGroupOwned(const std::string& promotionGroupId) const;

    /// The one with the highest priority, of equal ones the last; none with a negative one.
    Promotion* GetActivePromotionByDisplayType(Data::DisplayInfoType displayType) const;

private:
    Engine::OrderedMap<std::string, std::vector<Product*>> _groupExtraProducts;
    Engine::OrderedMap<std::string, std::string> _productPromotionMapping;
};

}  // namespace QARVO::Dunrail::Meta
