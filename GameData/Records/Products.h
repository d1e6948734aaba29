#pragma once

#include "GameData/Records/RewardItemData.h"

#include "Engine/OrderedMap.h"

#include <memory>
#include <span>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta::Data {

struct LootBoxData;
struct ProductData;

enum class ProductType { CurrencyPack, LootBox, Character, Hoverboard, City, Upgrade, Bundle };
enum class ProductOrigin { Default, Promotion, Event };
enum class DiscountType { NoDiscount, DiscountPercentage, DiscountPrice };

/// What a sale has changed of a product, so that it can be taken back.
struct ProductSalesInfo {
    std::string SaleTimeSlotID;
    std::shared_ptr<ProductData> ReplacedProduct;
    Currency ReplacedPrice;
    float Discount = 0.0f;
    Data::DiscountType DiscountType = Data::DiscountType::NoDiscount;
};

/// Something that can be bought, with its price and what it holds.
struct ProductData {
    std::string Id;
    Data::ProductType ProductType = Data::ProductType::CurrencyPack;
    std::string Name;  // a text key, as is the next
    std::string Description;
    std::string Icon;
    Currency Cost;
    std::string AdPlacement;  // whose ad gives it in place of the price
    bool CanOnlyBeBoughtOnce = false;
    std::vector<RewardItemData> Items;  // one of its own kind; a bundle holds any

    std::shared_ptr<Data::ProductSalesInfo> ProductSalesInfo;  // none: no sale
    ProductOrigin Origin = ProductOrigin::Default;             // who put it into the shop

    bool IsFree() const { return Cost.CurrencyType == CurrencyType::None || Cost.Value == 0; }
    bool MatchesProductType(RewardType type) const;
    const RewardItemData* GetMainItem() const;
    int GetMainQuantity() const;  // of coins or boxes; 1 of all else
    LootBoxData* GetAssociatedLootBox() const;
    std::vector<RewardItemData> GetConsumablesInBundle() const;  // empty when it is no bundle
    bool ContainsNonConsumable() const;
    void OverwriteProductContent(const ProductData& other);  // not the id
};

/// The picture and model of a pack whose amount lies in the range.
struct CurrencyPackVisualData {
    std::string IconId;
    std::string ModelId;
    int Min = 0;
    int Max = 0;
};
struct CurrencyPackVisualsCollection {
    std::string ID;
    std::string IconId;
    std::vector<CurrencyPackVisualData> Packs;
};

struct ProductDataCollection {
    Engine::OrderedMap<std::string, std::shared_ptr<ProductData>> Products;
    Engine::OrderedMap<std::string, std::shared_ptr<CurrencyPackVisualsCollection>> CurrencyPackVisuals;

    ProductData* GetProduct(std::string_view id) const;
    void AddProductsData(std::span<const std::shared_ptr<ProductData>> products);  // known ids stay
};

}  // namespace QARVO::Dunrail::Meta::Data
