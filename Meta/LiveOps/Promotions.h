#pragma once

#include "GameData/Records/Products.h"
#include "GameData/Records/Shop.h"

#include <memory>

namespace QARVO::Dunrail::Meta {

namespace Data {
struct DunrailGameData;
struct SalesData;
}  // namespace Data

/// Chooses what each promotion that is on offers, and changes the prices of that in the product records.
void ProcessPromotions(Data::DunrailGameData& gameData);

/// Changes a product's price, or what it is, and keeps the former. Nothing for one that is on sale already.
void ApplySale(const Data::SalesData& sale, Data::ProductData* product);

/// Nothing for a product or a group that there isn't.
void AddToGroup(Data::ProductData* product, Data::ProductGroupData* group, Data::ProductOrigin origin);

}  // namespace QARVO::Dunrail::Meta
