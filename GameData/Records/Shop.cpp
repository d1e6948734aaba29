/*
 * Answers lookups in the shop's product groups and layouts, and describes how game data fills the
 * shop records. Products and time slots are held as pointers to records kept elsewhere and are
 * given in data by key, so the shop doesn't own them. The value packs group is the exception: its
 * id stays a string and is looked up through GetProductGroup at each call.
 */
#include "GameData/Records/Shop.h"

#include "GameData/Records/Lookup.h"
#include "GameData/Records/Marks.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Scheduler.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta::Data {

bool ProductGroupData::ContainsProduct(const ProductData* product) const {
    // Compares addresses, not ids: another record with the same id doesn't count as contained.
    return std::find(Products.begin(), Products.end(), product) != Products.end();
}
ProductGroupData* ShopData::GetProductGroup(std::string_view id) {
    // Null when no group has the id. GetValuePacksProductsGroup passes that null on to its caller.
    return FirstWith(Groups, &ProductGroupData::Id, id);
}
const ShopLayoutData* ShopData::FindShopLayoutData(std::string_view identifier) const {
    // Searches ShopLayout alone; a stretch that stands in OffersLayout isn't found here. Null
    // means there is no match.
    return FirstWith(ShopLayout, &ShopLayoutData::Identifier, identifier);
}

static void Describe(Engine::TypeBuilder<ProductGroupData>& type) {
    type.Field("id", &ProductGroupData::Id, Key)
        .Field("name", &ProductGroupData::Name)
        .Field("subtitle", &ProductGroupData::Subtitle)
        .Field("products", &ProductGroupData::Products, ByKey, Required);
}
static const Engine::Described<ProductGroupData> productGroupData;

static void Describe(Engine::TypeBuilder<ShopWidgetData>& type) {
    type.Field("widget", &ShopWidgetData::Widget, Required)
        .Field("text", &ShopWidgetData::Text)
        .Field("description", &ShopWidgetData::Description)
        .Field("tooltip", &ShopWidgetData::Tooltip)
        .Field("url", &ShopWidgetData::Url)
        .Field("product", &ShopWidgetData::Product, ByKey)
        .Field("promotion", &ShopWidgetData::Promotion)
        .Field("promotionGroupId", &ShopWidgetData::PromotionGroupId);
}
static const Engine::Described<ShopWidgetData> shopWidgetData;

// Neither layout nor identifier is required here. A stretch without an identifier keeps an empty
// string, and so can't be found by name.
static void Describe(Engine::TypeBuilder<ShopLayoutData>& type) {
    type.Field("layout", &ShopLayoutData::Layout)
        .Field("identifier", &ShopLayoutData::Identifier)
        .Field("widgets", &ShopLayoutData::Widgets, Required);
}
static const Engine::Described<ShopLayoutData> shopLayoutData;

static void Describe(Engine::TypeBuilder<BoostsData>& type) {
    type.Field("singleUseGroup", &BoostsData::SingleUseGroup, ByKey, Required)
        .Field("upgrades", &BoostsData::Upgrades, ByKey, Required);
}
static const Engine::Described<BoostsData> boostsData;

// The key additionalfacebookConnectRewards has a small f, unlike the field, and data must spell it
// the same way.
static void Describe(Engine::TypeBuilder<FreeStuffData>& type) {
    type.Field("weeklyFacebookGiftTimeSlot", &FreeStuffData::WeeklyFacebookGiftTimeSlot, ByKey, Required)
        .Field("freeLootBoxTime", &FreeStuffData::FreeLootBoxTime, Required, AtLeast(0))
        .Field("additionalfacebookConnectRewards", &FreeStuffData::AdditionalFacebookConnectRewards, Required);
}
static const Engine::Described<FreeStuffData> freeStuffData;

// The id of the value packs group is marked as naming a ProductGroupData, which ties it to an
// entry of groups.
static void Describe(Engine::TypeBuilder<ShopData>& type) {
    type.Field("valuePacksGroupId", &ShopData::ValuePacksGroupId, Names<ProductGroupData>, Required)
        .Field("groups", &ShopData::Groups, Required)
        .Field("shopLayout", &ShopData::ShopLayout, Required)
        .Field("offersLayout", &ShopData::OffersLayout, Required)
        .Field("boosts", &ShopData::Boosts, Required)
        .Field("freeStuff", &ShopData::FreeStuff, Required);
}
static const Engine::Described<ShopData> shopData;

}  // namespace QARVO::Dunrail::Meta::Data
