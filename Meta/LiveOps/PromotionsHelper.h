#pragma once

#include "Engine/Platform/DateTime.h"
#include "GameData/Records/Promotions.h"

namespace QARVO::Dunrail::Meta {

/// Which layout shows a promotion, and when one may open by itself on the home screen. What its buttons open
/// is up to the screens.
struct PromotionsHelper {
    using Promotion = Data::PromotionData;

    static Data::PromotionPopupType GetPromotionPopupTypeByPromotionProduct(const Promotion& promotion);
    static Data::PromotionEndRunBannerWidgetType GetEndRunBannerTypeByPromotionProduct(
        const Promotion& promotion);
    static Data::PromotionButtonVisualState GetButtonVisualState(
        const Data::BasePromotionDisplayData& display, Promotion& promotion);
    static bool ShouldShowThumbnails(const Promotion& promotion);
    static bool ValidNavigationForItem(const Data::RewardItemData& item);  // there is a screen for it

    /// What the screen for the promotion's product starts at: for one bundle, the first character or board.
    static Data::RewardItemData GetItemToView(const Promotion& promotion, const Data::ProductData& product);

    /// The first whose time has come; mostly none. Whoever opens it resets its cooldown.
    static Data::ScheduledPromotionData* GetPromotionToOpen();
    static bool CanShowPopup(const Promotion& promotion);
    static bool IsMainMenuCooldownOverForPopup(const Promotion& promotion);
    static Engine::DateTime GetMainPromotionTimestamp(const Promotion& promotion);  // when it may open again
    static void ResetCooldownForPopup(const Data::PopupPromotionDisplayData& popup,
                                      const Promotion& promotion);
};

}  // namespace QARVO::Dunrail::Meta
