/*
 * Turns written promotion records into something that can be shown, sold and looked up. A
 * scheduled entry is tied to its time slot by InitTimeSlotData and to its promotion by
 * InitPromotionData, which also hands the promotion's displays their texts. CollectAllPromotions
 * builds the pointer list that GetScheduledDataPromotion searches, so it has to run before that
 * lookup and again after either schedule vector changes. The Describe functions give the written
 * fields their keys; TimeSlotData, ProductsData and AllPromotions have none, as code fills them
 * in.
 */
#include "GameData/Records/Promotions.h"

#include "Foundation/Logging/AppLegacyLoggers.h"
#include "GameData/Records/LiveEvents.h"
#include "GameData/Records/Lookup.h"
#include "GameData/Records/Marks.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Requirements.h"
#include "GameData/Records/Scheduler.h"
#include "GameData/Records/Shop.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta::Data {

SharedPromotionDisplayData SharedPromotionDisplayData::Clone() const {
    SharedPromotionDisplayData copy = *this;
    // The copy goes to a display, and the last-call notification belongs to the promotion alone.
    // The original keeps its key.
    copy.LastCallNotificationKey.clear();
    return copy;
}
// An empty text in the overrider means "keep what is there". With headline "a" and color "red"
// here, an overrider with headline "b" and no color gives "b" and "red". An override can therefore
// replace a text but not blank it. The notification key is left out of the list just as the
// additional text is, and a new field takes part only once it is added there.
void SharedPromotionDisplayData::ApplyOverride(const SharedPromotionDisplayData& overrider) {
    for (const auto field :
         {&SharedPromotionDisplayData::HeadlineTextKey, &SharedPromotionDisplayData::DescriptionTextKey,
          &SharedPromotionDisplayData::AddedValueTextKey, &SharedPromotionDisplayData::ColorSchema})
        if (!(overrider.*field).empty())
            this->*field = overrider.*field;
}

CallToActionType BasePromotionDisplayData::GetCallActionType() const {
    // Inside this struct the plain name CallToActionType means the string member, which hides the
    // enum; hence the Data:: before the type.
    const auto* named = Engine::EnumInfoOf<Data::CallToActionType>().Find(CallToActionType);
    return named ? static_cast<Data::CallToActionType>(named->value) : Data::CallToActionType::OpenPopup;
}

std::vector<BasePromotionDisplayData*> PromotionData::Displays() {
    // Places that the promotion doesn't use give null pointers here, which are erased below so
    // that callers can dereference each entry.
    std::vector<BasePromotionDisplayData*> displays = {
        MeMenuPromotionDisplayData.get(), HomeButtonPromotionDisplayData.get(), PopupPromotionDisplayData.get()};
    // Taken by reference, since the address must be that of the element in the vector. The
    // pointers go stale when ShopPromotionDisplayData grows or is replaced, so the list is built
    // anew on each call and shouldn't be kept.
    for (auto& widget : ShopPromotionDisplayData)
        displays.push_back(&widget);
    displays.push_back(EndRunBannerDisplayData.get());
    std::erase(displays, nullptr);
    return displays;
}
// The first match wins: with several shop widgets, ShopWidget gives the first of them, and
// GetShopDisplayDataBySubtype is the way to reach the others. None gives null, as no display
// reports that type.
BasePromotionDisplayData* PromotionData::GetDisplayOfType(DisplayInfoType type) {
    for (BasePromotionDisplayData* display : Displays())
        if (display->DisplayInfoType() == type)
            return display;
    return nullptr;
}
ShopPromotionDisplayData* PromotionData::GetShopDisplayDataBySubtype(PromotionShopWidgetType subtype) {
    return FirstWith(ShopPromotionDisplayData, &Data::ShopPromotionDisplayData::SubType, subtype);
}
void PromotionData::ApplyDisplaysOverride() {
    // Without common texts the displays keep a null SharedDisplayData, even those that have an
    // Overrider.
    if (!CommonDisplayData)
        return;
    for (BasePromotionDisplayData* display : Displays()) {
        // Makes a repeated call harmless, for instance when two scheduled entries use the same
        // promotion: texts already handed out are neither rebuilt nor replaced.
        if (display->SharedDisplayData)
            continue;
        // Each display gets a clone of its own, so its override can't reach the others. With the
        // common headline "a" and a popup override "b", the popup shows "b" while the home button
        // still has "a".
        display->SharedDisplayData = std::make_shared<SharedPromotionDisplayData>(CommonDisplayData->Clone());
        if (display->Overrider)
            display->SharedDisplayData->ApplyOverride(*display->Overrider);
    }
}
std::vector<RewardItemData> PromotionData::GetConsumablesFromPromoBundle() const {
    // The size test also guards the index: with no product, or with several, the result is an
    // empty list.
    return ProductsData.size() == 1 ? ProductsData[0]->GetConsumablesInBundle() : std::vector<RewardItemData>();
}
bool PromotionData::HasMixedContent() const {
    if (ProductsData.size() != 1 || ProductsData[0]->ProductType != ProductType::Bundle)
        return false;
    const ProductData& bundle = *ProductsData[0];
    // An empty item list is reported in the log and counts as not mixed, so the caller goes on
    // with a plain false.
    if (bundle.Items.empty()) {
        AppLegacyLoggers::Instance().Meta.Warning(
            "The products of the bundle are not set! Or the bundle just contains one item, we don't need a "
            "bundle fot a single item!");
        return false;
    }
    // Both kinds must be present: coins with a character are mixed, coins alone or a character
    // alone are not.
    return bundle.ContainsNonConsumable() && !bundle.GetConsumablesInBundle().empty();
}
// Compares the ProductID only. A sale that carries just a ProductGroupID isn't found by the id of
// a product in that group.
SalesData* PromotionData::FindSalesFromProductId(std::string_view productId) {
    return FirstWith(ProductSales, &SalesData::ProductID, productId);
}

bool ScheduledPromotionData::InitTimeSlotData(SchedulerData& scheduler) {
    // The member is overwritten whether or not the slot is found, so after a false result it is
    // null and must not be dereferenced.
    TimeSlotData = scheduler.GetTimeSlotData(TimeSlot);
    if (!TimeSlotData)
        AppLegacyLoggers::Instance().Meta.Error("The timeSlot " + TimeSlot + " from the ad-hoc promotion " + ID +
                                                " is not valid.");
    return TimeSlotData != nullptr;
}
void ScheduledPromotionData::InitPromotionData(Data::PromotionData& promotion) {
    // A bare pointer without ownership: the promotion has to outlive this entry and stay at its
    // address.
    PromotionData = &promotion;
    promotion.ApplyDisplaysOverride();
}
void ScheduledPromotionData::ResolveProductSales(IPromotionResolutionStrategy& strategy,
                                                 std::vector<SalesData*>& activeSales, const TimeSlotStatus& status) {
    strategy.ResolveProductSales(*this, activeSales, status);
}

void PromotionDataCollection::CollectAllPromotions() {
    // Sorting moves the elements, so it must come before their addresses are taken; otherwise the
    // pointers would end up at other promotions. Priorities 5, 1, 1 become 1, 1, 5, and the two
    // equal ones keep their written order.
    std::stable_sort(UserCateredPromotions.begin(), UserCateredPromotions.end(),
                     [](const auto& a, const auto& b) { return a.Priority < b.Priority; });
    // Drops the earlier pointers, so that collecting again neither doubles entries nor keeps stale
    // ones. Ad-hoc promotions go in first and thus come before the user-catered ones, whatever
    // their priority.
    AllPromotions.clear();
    for (ScheduledPromotionData& promotion : AdHocPromotions)
        AllPromotions.push_back(&promotion);
    for (UserCateredPromotionData& promotion : UserCateredPromotions)
        AllPromotions.push_back(&promotion);
}
PromotionData* PromotionDataCollection::GetPromotionData(std::string_view id) {
    return FirstWith(Promotions, &PromotionData::ID, id);
}
// Finds nothing until CollectAllPromotions has run. It compares the entry's own ID and not its
// group, unlike MatchesId, and an ad-hoc promotion wins over a user-catered one with the same ID.
ScheduledPromotionData* PromotionDataCollection::GetScheduledDataPromotion(std::string_view id) const {
    const auto found = std::find_if(AllPromotions.begin(), AllPromotions.end(),
                                    [id](const ScheduledPromotionData* each) { return each->ID == id; });
    return found == AllPromotions.end() ? nullptr : *found;
}

// The discount is written as a fraction from 0 to 1, not as a number of percent.
static void Describe(Engine::TypeBuilder<SalesData>& type) {
    type.Field("productGroupID", &SalesData::ProductGroupID, Names<ProductGroupData>)
        .Field("productID", &SalesData::ProductID, Names<ProductData>)
        .Field("discountPrice", &SalesData::DiscountPrice)
        .Field("discountPercentage", &SalesData::DiscountPercentage, AtLeast(0), AtMost(1))
        .Field("replacementProduct", &SalesData::ReplacementProductID, Names<ProductData>)
        .Field("weight", &SalesData::Weight, AtLeast(0));
}
static const Engine::Described<SalesData> salesData;

static void Describe(Engine::TypeBuilder<SharedPromotionDisplayData>& type) {
    type.Field("headlineTextKey", &SharedPromotionDisplayData::HeadlineTextKey)
        .Field("descriptionTextKey", &SharedPromotionDisplayData::DescriptionTextKey)
        .Field("addedValueTextKey", &SharedPromotionDisplayData::AddedValueTextKey)
        .Field("additionalTextKey", &SharedPromotionDisplayData::AdditionalTextKey)
        .Field("lastCallNotificationKey", &SharedPromotionDisplayData::LastCallNotificationKey)
        .Field("colorSchema", &SharedPromotionDisplayData::ColorSchema);
}
static const Engine::Described<SharedPromotionDisplayData> sharedPromotionDisplayData;

// SharedDisplayData has no key: ApplyDisplaysOverride makes it from the promotion's common texts
// and from what stands under "override".
static void Describe(Engine::TypeBuilder<BasePromotionDisplayData>& type) {
    type.Field("callToActionType", &BasePromotionDisplayData::CallToActionType)
        .Field("backgroundImageId", &BasePromotionDisplayData::BackgroundImageId)
        .Field("iconId", &BasePromotionDisplayData::IconId)
        .Field("override", &BasePromotionDisplayData::Overrider);
}
static const Engine::Described<BasePromotionDisplayData> basePromotionDisplayData;

static void Describe(Engine::TypeBuilder<MeMenuPromotionDisplayData>& type) { type.Base<BasePromotionDisplayData>(); }
static const Engine::Described<MeMenuPromotionDisplayData> meMenuPromotionDisplayData;

static void Describe(Engine::TypeBuilder<HomeButtonPromotionDisplayData>& type) {
    type.Base<BasePromotionDisplayData>().Field("showTimer", &HomeButtonPromotionDisplayData::ShowTimer);
}
static const Engine::Described<HomeButtonPromotionDisplayData> homeButtonPromotionDisplayData;

static void Describe(Engine::TypeBuilder<PopupPromotionDisplayData>& type) {
    type.Base<BasePromotionDisplayData>()
        .Field("mainScreenCooldownSeconds", &PopupPromotionDisplayData::MainScreenCooldownSeconds)
        .Field("bannerType", &PopupPromotionDisplayData::BannerType)
        .Field("subType", &PopupPromotionDisplayData::SubType, ByName);
}
static const Engine::Described<PopupPromotionDisplayData> popupPromotionDisplayData;

static void Describe(Engine::TypeBuilder<ShopPromotionDisplayData>& type) {
    type.Base<BasePromotionDisplayData>()
        .Field("subType", &ShopPromotionDisplayData::SubType, ByName)
        .Field("widget", &ShopPromotionDisplayData::Widget);
}
static const Engine::Described<ShopPromotionDisplayData> shopPromotionDisplayData;

static void Describe(Engine::TypeBuilder<EndRunBannerDisplayData>& type) {
    type.Base<BasePromotionDisplayData>().Field("subType", &EndRunBannerDisplayData::SubType, ByName);
}
static const Engine::Described<EndRunBannerDisplayData> endRunBannerDisplayData;

// The key "sharedDisplay" belongs to CommonDisplayData, the source of the clones, and not to the
// SharedDisplayData that each display holds.
static void Describe(Engine::TypeBuilder<PromotionData>& type) {
    type.Field("id", &PromotionData::ID, Key)
        .Field("priority", &PromotionData::Priority)
        .Field("advertisedAddedValueAmount", &PromotionData::AdvertisedAddedValueAmount)
        .Field("linkedEvent", &PromotionData::LinkedEventId, Names<LiveEventData>)
        .Field("type", &PromotionData::PromotionType, ByName)
        .Field("productSales", &PromotionData::ProductSales, NotEmpty)
        .Field("meMenu", &PromotionData::MeMenuPromotionDisplayData)
        .Field("homeButton", &PromotionData::HomeButtonPromotionDisplayData)
        .Field("popup", &PromotionData::PopupPromotionDisplayData)
        .Field("shopWidgets", &PromotionData::ShopPromotionDisplayData)
        .Field("endRunBanner", &PromotionData::EndRunBannerDisplayData)
        .Field("sharedDisplay", &PromotionData::CommonDisplayData)
        .Field("requirements", &PromotionData::Requirements);
}
static const Engine::Described<PromotionData> promotionData;

// The "id" names a PromotionData instead of being a key of its own, so an entry and its promotion
// share one ID.
static void Describe(Engine::TypeBuilder<ScheduledPromotionData>& type) {
    type.Field("id", &ScheduledPromotionData::ID, Names<PromotionData>, Required)
        .Field("timeSlot", &ScheduledPromotionData::TimeSlot, Names<TimeSlotData>, Required)
        .Field("promotionGroupId", &ScheduledPromotionData::PromotionGroupID);
}
static const Engine::Described<ScheduledPromotionData> scheduledPromotionData;

// This "priority" is the one that CollectAllPromotions sorts by; PromotionData has a separate
// field under the same key.
static void Describe(Engine::TypeBuilder<UserCateredPromotionData>& type) {
    type.Base<ScheduledPromotionData>()
        .Field("offerFrequency", &UserCateredPromotionData::OfferFrequency, Required, AtLeast(1))
        .Field("priority", &UserCateredPromotionData::Priority);
}
static const Engine::Described<UserCateredPromotionData> userCateredPromotionData;

static void Describe(Engine::TypeBuilder<PromotionDataCollection>& type) {
    type.Field("promotions", &PromotionDataCollection::Promotions)
        .Field("adHocPromotions", &PromotionDataCollection::AdHocPromotions)
        .Field("userCateredPromotions", &PromotionDataCollection::UserCateredPromotions);
}
static const Engine::Described<PromotionDataCollection> promotionDataCollection;

}  // namespace QARVO::Dunrail::Meta::Data
