#pragma once

#include "UI/Navigation/StateInfo.h"

#include <memory>
#include <string>

namespace QARVO::Dunrail {

namespace Meta {
struct ISkinnableItem;
namespace Data {
struct PopupPromotionDisplayData;
struct ScheduledPromotionData;
}  // namespace Data
}  // namespace Meta

/// The promotion that a pop-up shows.
struct ProductPromotionStateInfo final : StateInfo {
    Meta::Data::ScheduledPromotionData* ScheduledPromotionData = nullptr;
    const Meta::Data::PopupPromotionDisplayData* PromotionDisplayData = nullptr;
};

/// The character or board that one looks at and buys in a pop-up.
struct SkinnableItemPurchasePopupStateInfo final : StateInfo {
    std::shared_ptr<Meta::ISkinnableItem> Item;
    std::string SelectedSkinId;  // empty: the first one
    std::string Offer;           // the product that it is sold as; empty: its own
};

}  // namespace QARVO::Dunrail
