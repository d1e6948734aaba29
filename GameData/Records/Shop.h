#pragma once

#include "GameData/Records/RewardItemData.h"

#include "Engine/OrderedMap.h"

#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta::Data {

struct ProductData;
struct TimeSlotData;

/// Products that stand together. A live event may add some.
struct ProductGroupData {
    std::string Id;
    std::string Name;
    std::string Subtitle;
    std::vector<ProductData*> Products;

    bool ContainsProduct(const ProductData* product) const;  // this very one
};

struct ShopWidgetData {
    std::string Widget;  // the template that shows it
    std::string Text;
    std::string Description;
    std::string Tooltip;
    std::string Url;
    ProductData* Product = nullptr;
    std::string Promotion;
    std::string PromotionGroupId;
};

/// One stretch of a shop page.
struct ShopLayoutData {
    std::string Layout;  // the template that lays it out
    std::string Identifier;
    std::vector<ShopWidgetData> Widgets;
};

/// What makes a run easier.
struct BoostsData {
    ProductGroupData* SingleUseGroup = nullptr;
    Engine::OrderedMap<std::string, std::vector<ProductData*>> Upgrades;  // by power-up, a product for each level
};

struct FreeStuffData {
    TimeSlotData* WeeklyFacebookGiftTimeSlot = nullptr;
    int FreeLootBoxTime = 0;  // seconds from one to the next
    std::vector<RewardItemData> AdditionalFacebookConnectRewards;
};

struct ShopData {
    std::string ValuePacksGroupId;
    std::vector<ProductGroupData> Groups;
    std::vector<ShopLayoutData> ShopLayout;
    std::vector<ShopLayoutData> OffersLayout;
    BoostsData Boosts;
    FreeStuffData FreeStuff;

    std::vector<ProductGroupData>& GetProductGroups() { return Groups; }
    const std::vector<ShopLayoutData>& GetShopLayout() const { return ShopLayout; }
    const std::vector<ShopLayoutData>& GetOffersLayout() const { return OffersLayout; }
    ProductGroupData* GetProductGroup(std::string_view id);
    ProductGroupData* GetValuePacksProductsGroup() { return GetProductGroup(ValuePacksGroupId); }
    const ShopLayoutData* FindShopLayoutData(std::string_view identifier) const;
};

}  // namespace QARVO::Dunrail::Meta::Data
