#pragma once

#include "GameData/Records/RewardItemData.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta {
struct TimeSlotStatus;
}

namespace QARVO::Dunrail::Meta::Data {

struct ProductData;
struct RequirementsCollection;
struct SalesData;
struct ScheduledPromotionData;
struct SchedulerData;
struct TimeSlotData;

enum class CallToActionType { OpenPopup, PurchaseOrView, Inspect };
enum class DisplayInfoType { None, HomeButton, ShopWidget, Popup, EndRunBanner, MeMenu };
enum class PromotionShopWidgetType { Default, CoinBanner, CoinWidget, KeyBanner, KeyWidget };
enum class PromotionPopupType { Default, BundleWithHighlight, SingleProduct, ThreeSeparateItems, TwoBundles };
enum class PromotionEndRunBannerWidgetType { Default, SingleProduct, MixedContent };
enum class PromotionButtonVisualState { None, Purchase, View };
enum class PromotionType { Default, Recurring, RandomNotOwned };

/// Decides which of its sales a promotion offers.
struct IPromotionResolutionStrategy {
    virtual ~IPromotionResolutionStrategy() = default;
    /// Fills the promotion's products, and adds its chosen sales to the active ones.
    virtual void ResolveProductSales(ScheduledPromotionData& promotion, std::vector<SalesData*>& activeSales,
                                     const TimeSlotStatus& status) = 0;
};

/// One sale, of a product or of a whole group.
struct SalesData {
    std::string ProductGroupID;
    std::string ProductID;
    std::optional<Currency> DiscountPrice;  // in place of the product's own
    float DiscountPercentage = 0.0f;        // what remains of the price: 0.5 is half of it
    std::string ReplacementProductID;       // shown instead
    int Weight = 0;                         // where one sale is drawn

    TimeSlotData* TimeSlot = nullptr;
    ProductData* ReplacementProduct = nullptr;

    bool IsProductSale() const { return !ProductID.empty(); }
    bool IsGroupSale() const { return !ProductGroupID.empty(); }
    bool IsValidSale() const { return IsProductSale() || IsGroupSale(); }
};

/// Texts that all displays of one promotion share.
struct SharedPromotionDisplayData {
    std::string HeadlineTextKey;
    std::string DescriptionTextKey;
    std::string AddedValueTextKey;
    std::string AdditionalTextKey;
    std::string LastCallNotificationKey;  // the promotion's own alone: displays don't get it
    std::string ColorSchema;

    SharedPromotionDisplayData Clone() const;
    void ApplyOverride(const SharedPromotionDisplayData& overrider);  // never the additional text
};

/// One of the places in which a promotion is shown.
struct BasePromotionDisplayData {
    std::string CallToActionType;
    std::string BackgroundImageId;
    std::string IconId;
    std::shared_ptr<SharedPromotionDisplayData> Overrider;

    std::shared_ptr<SharedPromotionDisplayData> SharedDisplayData;  // none when the promotion shares no texts

    virtual ~BasePromotionDisplayData() = default;
    virtual Data::DisplayInfoType DisplayInfoType() const = 0;
    Data::CallToActionType GetCallActionType() const;  // OpenPopup when the text names none
};
struct MeMenuPromotionDisplayData final : BasePromotionDisplayData {
    Data::DisplayInfoType DisplayInfoType() const override { return Data::DisplayInfoType::MeMenu; }
};
struct HomeButtonPromotionDisplayData final : BasePromotionDisplayData {
    bool ShowTimer = false;
    Data::DisplayInfoType DisplayInfoType() const override { return Data::DisplayInfoType::HomeButton; }
};
struct PopupPromotionDisplayData final : BasePromotionDisplayData {
    int MainScreenCooldownSeconds = 0;  // 0: it never opens by itself
    std::string BannerType;
    PromotionPopupType SubType = PromotionPopupType::Default;
    Data::DisplayInfoType DisplayInfoType() const override { return Data::DisplayInfoType::Popup; }
};
struct ShopPromotionDisplayData final : BasePromotionDisplayData {
    PromotionShopWidgetType SubType = PromotionShopWidgetType::Default;
    std::string Widget;
    Data::DisplayInfoType DisplayInfoType() const override { return Data::DisplayInfoType::ShopWidget; }
};
struct EndRunBannerDisplayData final : BasePromotionDisplayData {
    PromotionEndRunBannerWidgetType SubType = PromotionEndRunBannerWidgetType::Default;
    Data::DisplayInfoType DisplayInfoType() const override { return Data::DisplayInfoType::EndRunBanner; }
};

/// What is on offer, and how it is shown.
struct PromotionData {
    std::string ID;
    int Priority = 0;
    int AdvertisedAddedValueAmount = 0;
    std::string LinkedEventId;
    Data::PromotionType PromotionType = Data::PromotionType::Default;
    std::vector<SalesData> ProductSales;
    std::shared_ptr<Data::MeMenuPromotionDisplayData> MeMenuPromotionDisplayData;
    std::shared_ptr<Data::HomeButtonPromotionDisplayData> HomeButtonPromotionDisplayData;
    std::shared_ptr<Data::PopupPromotionDisplayData> PopupPromotionDisplayData;
    std::vector<Data::ShopPromotionDisplayData> ShopPromotionDisplayData;
    std::shared_ptr<Data::EndRunBannerDisplayData> EndRunBannerDisplayData;
    std::shared_ptr<SharedPromotionDisplayData> CommonDisplayData;
    std::shared_ptr<RequirementsCollection> Requirements;

    std::vector<ProductData*> ProductsData;  // what is offered at present

    std::vector<BasePromotionDisplayData*> Displays();  // in the order of the fields
    BasePromotionDisplayData* GetDisplayOfType(DisplayInfoType type);
    Data::ShopPromotionDisplayData* GetShopDisplayDataBySubtype(PromotionShopWidgetType subtype);
    void ApplyDisplaysOverride();  // gives each display its texts, once
    std::vector<RewardItemData> GetConsumablesFromPromoBundle() const;
    bool HasMixedContent() const;  // one bundle, of things that are used up and others that stay
    SalesData* FindSalesFromProductId(std::string_view productId);
};

/// A promotion in its time slot.
struct ScheduledPromotionData {
    std::string ID;
    std::string TimeSlot;
    std::string PromotionGroupID;  // promotions that stand for each other

    Data::TimeSlotData* TimeSlotData = nullptr;
    Data::PromotionData* PromotionData = nullptr;

    bool MatchesId(std::string_view id) const {  // its own or its group's
        return ID == id || (!PromotionGroupID.empty() && PromotionGroupID == id);
    }
    bool InitTimeSlotData(SchedulerData& scheduler);  // false when there is no such slot
    void InitPromotionData(Data::PromotionData& promotion);
    void ResolveProductSales(IPromotionResolutionStrategy& strategy, std::vector<SalesData*>& activeSales,
                             const TimeSlotStatus& status);
};
/// A promotion that is offered to each player at a time of his own.
struct UserCateredPromotionData : ScheduledPromotionData {
    int OfferFrequency = 0;  // seconds until another is chosen
    int Priority = 0;        // the lowest comes first
};

struct PromotionDataCollection {
    std::vector<PromotionData> Promotions;
    std::vector<ScheduledPromotionData> AdHocPromotions;
    std::vector<UserCateredPromotionData> UserCateredPromotions;

    std::vector<ScheduledPromotionData*> AllPromotions;  // since they were last collected

    void CollectAllPromotions();
    PromotionData* GetPromotionData(std::string_view id);
    ScheduledPromotionData* GetScheduledDataPromotion(std::string_view id) const;
};

}  // namespace QARVO::Dunrail::Meta::Data
