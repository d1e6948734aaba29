#pragma once

#include "Engine/Platform/DateTime.h"
#include "Engine/Ref.h"
#include "GameData/Records/Promotions.h"

#include <functional>

namespace QARVO::Dunrail {
class PurchaseFlowController;
class ViewConfigLibrary;
struct ProductPromotionStateInfo;
struct SkinnableItemPurchasePopupStateInfo;
}  // namespace QARVO::Dunrail

namespace QARVO::Dunrail::Meta {

/// Which layout shows a promotion, what its buttons do, and when one may open by itself on the home screen.
struct PromotionsHelper {
    using Promotion = Data::PromotionData;
    using Scheduled = Data::ScheduledPromotionData;
    using Action = std::function<void()>;

    // What buttons do. `queuePopup`: the screen that asks is itself about to change.

    /// For the promotion's first product. None where nothing can be done; whether all is owned is decided
    /// now.
    static Action GetAction(const ViewConfigLibrary& library, const Engine::Ref<PurchaseFlowController>& purchaseFlow,
                            const Data::BasePromotionDisplayData& display, Scheduled& promotion, bool queuePopup);
    static Action GetAction(const ViewConfigLibrary& library, const Engine::Ref<PurchaseFlowController>& purchaseFlow,
                            Data::CallToActionType type, const Data::ProductData* product, Scheduled& promotion,
                            bool queuePopup);
    static std::shared_ptr<ProductPromotionStateInfo> GetPromotionPopupStateInfo(Scheduled& promotion);
    static std::shared_ptr<SkinnableItemPurchasePopupStateInfo> GetInspectStateInfo(const Data::ProductData& product);
    /// Where the player finds what he has bought.
    static void OpenView(const Promotion& promotion, const Data::ProductData& product, const ViewConfigLibrary& library,
                         bool queuePopup);
    /// Opens at most one, on the home screen.
    static bool TryShowPromotionPopup(const ViewConfigLibrary& library);

    // How it looks.

    static Data::PromotionPopupType GetPromotionPopupTypeByPromotionProduct(const Promotion& promotion);
    static Data::PromotionEndRunBannerWidgetType GetEndRunBannerTypeByPromotionProduct(const Promotion& promotion);
    static Data::PromotionButtonVisualState GetButtonVisualState(const Data::BasePromotionDisplayData& display,
                                                                 Promotion& promotion);
    static bool ShouldShowThumbnails(const Promotion& promotion);
    static bool ValidNavigationForItem(const Data::RewardItemData& item);  // there is a screen for it

    /// What the screen for the promotion's product starts at: for one bundle, the first character or board.
    static Data::RewardItemData GetItemToView(const Promotion& promotion, const Data::ProductData& product);

    /// The first whose time has come; mostly none.
    static Data::ScheduledPromotionData* GetPromotionToOpen();
    static bool CanShowPopup(const Promotion& promotion);
    static bool IsMainMenuCooldownOverForPopup(const Promotion& promotion);
    static Engine::DateTime GetMainPromotionTimestamp(const Promotion& promotion);  // when it may open again
    static void ResetCooldownForPopup(const Data::PopupPromotionDisplayData& popup, const Promotion& promotion);
};

}  // namespace QARVO::Dunrail::Meta
