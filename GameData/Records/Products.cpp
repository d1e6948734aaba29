/*
 * Answers what a shop product holds, keeps the collection of products, and binds both to the field
 * names of the game data. The kind of a product decides which of its items is the main one, and
 * the quantity follows from that item. A loot box is looked up through the GameDataManager, so
 * that data has to be loaded before a product is asked for its box. Data that does not fit is
 * logged and answered with null or 0.
 */
#include "GameData/Records/Products.h"

#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Constraints.h"
#include "GameData/Records/Lookup.h"
#include "GameData/Records/LootTables.h"
#include "GameData/Records/Marks.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta::Data {

// No reward type stands for a bundle, so a bundle gets false for every type, and GetMainItem has
// to treat it apart.
bool ProductData::MatchesProductType(RewardType type) const {
    switch (type) {
        case RewardType::LootBox:
            return ProductType == Data::ProductType::LootBox;
        case RewardType::Currency:
            return ProductType == Data::ProductType::CurrencyPack;
        case RewardType::Character:
            return ProductType == Data::ProductType::Character;
        case RewardType::Hoverboard:
            return ProductType == Data::ProductType::Hoverboard;
        case RewardType::City:
            return ProductType == Data::ProductType::City;
        case RewardType::Upgrade:
            return ProductType == Data::ProductType::Upgrade;
        // Named instead of left to a default label, so that a compiler that warns of unhandled
        // values can point here when a reward type is added.
        case RewardType::Default:
        case RewardType::Trophy:
            break;
    }
    return false;
}

// For a bundle this is simply the first item, whatever its kind, so the order of Items matters.
// Otherwise it is the first item of the product's own kind, or null.
const RewardItemData* ProductData::GetMainItem() const {
    for (const RewardItemData& item : Items)
        if (ProductType == Data::ProductType::Bundle || MatchesProductType(item.Type))
            return &item;
    return nullptr;
}

// A pack of 500 coins gives 500, while a character gives 1. A bundle gives 1 too, even if its
// first item is 500 coins.
int ProductData::GetMainQuantity() const {
    if (ProductType != Data::ProductType::CurrencyPack && ProductType != Data::ProductType::LootBox)
        return 1;
    if (const RewardItemData* item = GetMainItem())
        return item->Value;
    // Only a currency pack or loot box with no item of its own kind gets here.
    Engine::LogWarning(
        Engine::Format("Product {0} of type {1} must have a sub-item of the same type.", Id, ProductType));
    return 0;
}

// Goes by the items, not by the product type, so a bundle with a box in it has one as well. Only
// the first box counts. Having no box item is normal and is not logged.
LootBoxData* ProductData::GetAssociatedLootBox() const {
    const RewardItemData* item = FirstWith(Items, &RewardItemData::Type, RewardType::LootBox);
    if (!item)
        return nullptr;
    // If the boxes are not there at all, the result is the same null and warning as for an unknown
    // id.
    const LootBoxDataCollection* boxes = GameDataManager::Instance().LootBoxes();
    LootBoxData* box = boxes ? boxes->GetLootBoxData(item->ID) : nullptr;
    if (!box)
        Engine::LogWarning(Engine::Format("No loot box found with id {0} for shop item {1}.", item->ID, Id));
    return box;
}

// The items are copies in their original order, so changing them leaves the product as it was. A
// product that is no bundle gives an empty list even if its item is consumable.
std::vector<RewardItemData> ProductData::GetConsumablesInBundle() const {
    std::vector<RewardItemData> consumables;
    if (ProductType == Data::ProductType::Bundle)
        std::copy_if(Items.begin(), Items.end(), std::back_inserter(consumables),
                     [](const RewardItemData& item) { return item.IsConsumable(); });
    return consumables;
}
// Looks at products of every type, unlike the method above; without items the answer is false.
bool ProductData::ContainsNonConsumable() const {
    return std::any_of(Items.begin(), Items.end(), [](const RewardItemData& item) { return !item.IsConsumable(); });
}

// The ad placement, the buy-once flag, the sale info and the origin stay as well as the id. A new
// content field must be added here by hand. Item pointers taken earlier are no longer valid
// afterwards.
void ProductData::OverwriteProductContent(const ProductData& other) {
    ProductType = other.ProductType;
    Name = other.Name;
    Description = other.Description;
    Icon = other.Icon;
    Cost = other.Cost;
    Items = other.Items;
}

ProductData* ProductDataCollection::GetProduct(std::string_view id) const { return At(Products, id); }

// The first product with an id wins, also within the given list. Products are shared, not copied,
// so later changes show on both sides. The pointers must not be null, as the id is read at once.
void ProductDataCollection::AddProductsData(std::span<const std::shared_ptr<ProductData>> products) {
    for (const auto& product : products)
        if (!Products.Contains(product->Id))
            Products.Add(product->Id, product);
}

static void Describe(Engine::TypeBuilder<ProductData>& type) {
    // The sale info and the origin are not bound here, so they do not come from these fields.
    // Items get a validator of their own besides being required.
    type.Field("id", &ProductData::Id, Key)
        .Field("productType", &ProductData::ProductType, ByName, Required)
        .Field("name", &ProductData::Name)
        .Field("description", &ProductData::Description)
        .Field("icon", &ProductData::Icon)
        .Field("cost", &ProductData::Cost, Required)
        .Field("adPlacement", &ProductData::AdPlacement)
        .Field("canOnlyBeBoughtOnce", &ProductData::CanOnlyBeBoughtOnce)
        .Field("items", &ProductData::Items, Required, ProductItemsValidator());
}
static const Engine::Described<ProductData> productData;

static void Describe(Engine::TypeBuilder<CurrencyPackVisualData>& type) {
    type.Field("iconId", &CurrencyPackVisualData::IconId)
        .Field("modelId", &CurrencyPackVisualData::ModelId)
        .Field("min", &CurrencyPackVisualData::Min)
        .Field("max", &CurrencyPackVisualData::Max);
}
static const Engine::Described<CurrencyPackVisualData> currencyPackVisualData;

static void Describe(Engine::TypeBuilder<CurrencyPackVisualsCollection>& type) {
    type.Field("id", &CurrencyPackVisualsCollection::ID)
        .Field("iconId", &CurrencyPackVisualsCollection::IconId)
        .Field("packs", &CurrencyPackVisualsCollection::Packs);
}
static const Engine::Described<CurrencyPackVisualsCollection> currencyPackVisualsCollection;

static void Describe(Engine::TypeBuilder<ProductDataCollection>& type) {
    // The products must be given; the pack visuals may be left out.
    type.Field("products", &ProductDataCollection::Products, Required)
        .Field("currencyPackVisuals", &ProductDataCollection::CurrencyPackVisuals);
}
static const Engine::Described<ProductDataCollection> productDataCollection;

}  // namespace QARVO::Dunrail::Meta::Data
