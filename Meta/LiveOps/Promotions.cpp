/*
 * Works out which promotions are on and writes their effects into the product records.
 * ProcessPromotions checks whether a promotion is due, has its strategy choose the sales and drops
 * the choice again if the slot is over by then. The characters and boards on offer join their shop
 * groups, the shop learns which promotion a product belongs to, and the sales are applied last.
 * That order matters, as a sale on a whole group has to find its members in place.
 */
#include "Meta/LiveOps/Promotions.h"

#include "Ads/RequirementsFactory.h"
#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Engine/PerWorld.h"
#include "Engine/Platform/Log.h"
#include "GameData/Records/DunrailGameData.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Promotions.h"
#include "GameData/Records/Scheduler.h"
#include "Meta/Economy/ShopManager.h"
#include "Meta/LiveOps/PromotionStrategies.h"
#include "Meta/LiveOps/SchedulerManager.h"
#include "Profile/ProfileManager.h"

#include <algorithm>
#include <cmath>

namespace QARVO::Dunrail::Meta {

using Data::ProductOrigin;
using Data::ProductSalesInfo;
using Data::SalesData;

void AddToGroup(Data::ProductData* product, Data::ProductGroupData* group, ProductOrigin origin) {
    if (!product || !group)
        return;
    if (group->ContainsProduct(product))
        return Engine::LogWarning("DataProcessing - Promotions - attempting to add product " + product->Id +
                                  " but it's already added to group " + group->Id + "!!");
    // Set on entry alone: a product that was in the group before keeps its former origin.
    product->Origin = origin;
    group->Products.push_back(product);
}

void ApplySale(const SalesData& sale, Data::ProductData* product) {
    if (!product || product->ProductSalesInfo)  // the first one wins
        return;
    // Attached to the product at the very end, so a sale that changes nothing leaves it free for a
    // later one.
    auto info = std::make_shared<ProductSalesInfo>();
    info->SaleTimeSlotID = sale.TimeSlot ? sale.TimeSlot->ID : std::string();
    // One effect per sale: a fixed price goes before a percentage, and that before a replacement
    // product.
    if (sale.DiscountPrice) {
        info->ReplacedPrice = product->Cost;
        // Here Discount holds the former price, while for a percentage it holds the factor.
        info->Discount = static_cast<float>(product->Cost.Value);
        info->DiscountType = Data::DiscountType::DiscountPrice;
        product->Cost = *sale.DiscountPrice;
    } else if (sale.DiscountPercentage > 0.0f) {
        info->ReplacedPrice = product->Cost;
        info->Discount = sale.DiscountPercentage;
        info->DiscountType = Data::DiscountType::DiscountPercentage;
        // The percentage is the share that remains to be paid, as a fraction: 0.75 of 999 is
        // 749.25, rounded down to 749.
        product->Cost.Value =
            static_cast<int>(std::floor(sale.DiscountPercentage * static_cast<float>(product->Cost.Value)));
    } else if (sale.ReplacementProduct) {
        // The former content has to be copied before it is overwritten. The product object itself
        // stays, so groups and promotions that point to it show the new content.
        info->ReplacedProduct = std::make_shared<Data::ProductData>();
        info->ReplacedProduct->OverwriteProductContent(*product);
        product->OverwriteProductContent(*sale.ReplacementProduct);
    } else {
        return;
    }
    product->ProductSalesInfo = std::move(info);
}

namespace {

/// One of each kind for the whole process.
struct Strategies {
    DefaultPromotionStrategy all;
    RecurringPromotionStrategy inTurn;
    RandomNotOwnedPromotionStrategy notOwned;

    static Strategies& Get(Data::ProductDataCollection* products) {
        static Engine::PerWorld<std::shared_ptr<Strategies>> strategies;
        if (!*strategies)
            *strategies = std::make_shared<Strategies>();
        Strategies& all = **strategies;
        // The strategies outlive a pass and keep a bare pointer to the collection, so it is
        // renewed on every call; otherwise they would look in the records of an earlier load.
        for (AbstractPromotionStrategy* each :
             std::initializer_list<AbstractPromotionStrategy*>{&all.all, &all.inTurn, &all.notOwned})
            each->SetProductCollection(products);
        return all;
    }
    Data::IPromotionResolutionStrategy& For(Data::PromotionType type) {
        if (type == Data::PromotionType::RandomNotOwned)
            return notOwned;
        if (type == Data::PromotionType::Recurring)
            return inTurn;
        return all;
    }
};

/// Those of a slot that an event of the player's own starts are chosen before it: the choice is that event.
bool IsDue(Data::ScheduledPromotionData& promotion, Data::DunrailGameData& gameData, TimeSlotStatus& status) {
    Data::PromotionData* const data = gameData.Promotions->GetPromotionData(promotion.ID);
    if (!data || !gameData.Scheduler || !promotion.InitTimeSlotData(*gameData.Scheduler))
        return false;
    status = AppManagers::Scheduler().GetTimeSlotStatus(promotion.TimeSlotData);
    // A slot of another type goes on to the choice even when it isn't happening, and IsOver sorts
    // out the ended ones later.
    if (!status.Happening && promotion.TimeSlotData->TimeSlotType == Data::TimeSlotType::Regular)
        return false;
    if (!RequirementsFactory::Validate(data->Requirements.get(), true))
        return false;
    // The strategies use PromotionData unchecked, so it has to be linked before the promotion
    // counts as due.
    promotion.InitPromotionData(*data);
    return true;
}

/// Asked once the choice is made: that may be what its slot begins with.
bool IsOver(const Data::TimeSlotData& slot) {
    const SchedulerManager& scheduler = AppManagers::Scheduler();
    const Engine::DateTime start = scheduler.GetActualStartTime(slot, ProfileManager::Current());
    // A slot with no start yet, or one still ahead, isn't over. One that began two days ago and
    // ended yesterday is.
    const bool hasBegun = start != Engine::DateTime() && start <= AppCore::ClientTime();
    return hasBegun && !scheduler.GetTimeSlotStatus(&slot).Happening;
}

void ApplySales(std::vector<SalesData*>& sales, Data::DunrailGameData& gameData) {
    // ApplySale keeps the first sale of a product, so this order lets a product's own sale win
    // over that of its group. Being stable, the sort leaves the earlier promotion first among
    // equals.
    std::ranges::stable_sort(sales, std::greater(), &SalesData::IsProductSale);  // those of whole groups last
    for (SalesData* sale : sales)
        if (sale->IsProductSale()) {
            if (!sale->ReplacementProductID.empty())
                sale->ReplacementProduct = gameData.Products->GetProduct(sale->ReplacementProductID);
            ApplySale(*sale, gameData.Products->GetProduct(sale->ProductID));
        } else if (const auto* const group = gameData.Shop->GetProductGroup(sale->ProductGroupID)) {
            for (Data::ProductData* product : group->Products)
                ApplySale(*sale, product);
        }
}

}  // namespace

void ProcessPromotions(Data::DunrailGameData& gameData) {
    if (!gameData.Promotions || !gameData.Products || !gameData.Shop)
        return;
    gameData.Promotions->CollectAllPromotions();
    if (gameData.Promotions->AllPromotions.empty())
        return;
    Data::ProductGroupData* const characters = gameData.Shop->GetProductGroup("characters");
    Data::ProductGroupData* const boards = gameData.Shop->GetProductGroup("boards");
    Engine::OrderedMap<std::string, std::string> promotionsByProduct;
    std::vector<SalesData*> activeSales;
    Strategies& strategies = Strategies::Get(gameData.Products.get());
    for (Data::ScheduledPromotionData* promotion : gameData.Promotions->AllPromotions) {
        TimeSlotStatus status;
        if (!IsDue(*promotion, gameData, status))
            continue;
        Data::PromotionData& data = *promotion->PromotionData;
        // The strategies only append, so this length is the way back: from 4 to 6 sales, and to 4
        // again if the slot is over.
        const std::size_t salesBefore = activeSales.size();
        promotion->ResolveProductSales(strategies.For(data.PromotionType), activeSales, status);
        if (IsOver(*promotion->TimeSlotData)) {
            activeSales.resize(salesBefore);
            data.ProductsData.clear();
        }
        for (Data::ProductData* product : data.ProductsData) {
            // A product of two promotions is mapped to the later one.
            promotionsByProduct.Set(product->Id, promotion->ID);
            if (product->ProductType == Data::ProductType::Character)
                AddToGroup(product, characters, ProductOrigin::Promotion);
            else if (product->ProductType == Data::ProductType::Hoverboard)
                AddToGroup(product, boards, ProductOrigin::Promotion);
        }
    }
    AppManagers::Shop().SetNewProductPromotionMapping(std::move(promotionsByProduct));
    ApplySales(activeSales, gameData);
}

}  // namespace QARVO::Dunrail::Meta
