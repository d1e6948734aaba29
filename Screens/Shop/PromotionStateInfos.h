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

/// For the pop-up of a promotion.
struct ProductPromotionStateInfo final : StateInfo {
    Meta::Data::ScheduledPromotionData* ScheduledPromotionData = nullptr;
    const Meta::Data::PopupPromotionDisplayData* PromotionDisplayData = nullptr;
};

/// For the pop-up in which one character or board is looked at and bought.
struct SkinnableItemPurchasePopupStateInfo final : StateInfo {
    std::shared_ptr<Meta::ISkinnableItem> Item;
    std::string SelectedSkinId;  // empty: the first one
};

}  // namespace QARVO::Dunrail
