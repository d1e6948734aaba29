#pragma once

#include "Foundation/Random/QarvoRandom.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Promotions.h"
#include "GameData/Records/Shop.h"
#include "GameData/TimeSlotStatus.h"

#include <vector>

namespace QARVO::Dunrail::Meta {

/// Decides which sales of a promotion are on.
class AbstractPromotionStrategy : public Data::IPromotionResolutionStrategy {
public:
    void SetProductCollection(Data::ProductDataCollection* products) { _products = products; }

protected:
    Data::ProductData* GetProduct(const std::string& id) const;
    /// Offers its product, and enters the sale among the active ones.
    void TryAdd(Data::SalesData& sale, Data::ScheduledPromotionData& promotion,
                std::vector<Data::SalesData*>& activeSales) const;

private:
    Data::ProductDataCollection* _products = nullptr;
};

/// Puts on all sales of a promotion.
class DefaultPromotionStrategy final : public AbstractPromotionStrategy {
public:
    void ResolveProductSales(Data::ScheduledPromotionData& promotion, std::vector<Data::SalesData*>& activeSales,
                             const TimeSlotStatus& status) override;
};

/// Puts on one sale each time, in turn.
class RecurringPromotionStrategy final : public AbstractPromotionStrategy {
public:
    static Data::SalesData* SaleOf(Data::PromotionData& promotion, int occurrence);  // may be none

    void ResolveProductSales(Data::ScheduledPromotionData& promotion, std::vector<Data::SalesData*>& activeSales,
                             const TimeSlotStatus& status) override;
};

/// Puts on a sale whose product the player doesn't own yet. The choice is kept until it is due again.
class RandomNotOwnedPromotionStrategy final : public AbstractPromotionStrategy {
public:
    void ResolveProductSales(Data::ScheduledPromotionData& promotion, std::vector<Data::SalesData*>& activeSales,
                             const TimeSlotStatus& status) override;

private:
    Data::SalesData* Choose(Data::PromotionData& promotion, const std::string& offeredBefore);

    QarvoRandom _random;
};

}  // namespace QARVO::Dunrail::Meta
