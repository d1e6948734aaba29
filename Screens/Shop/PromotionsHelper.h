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

/// Which layout shows a promotion, what its buttons do, and when one may open by itself on the home screen.
struct PromotionsHelper {
    using Promotion = Meta::Data::PromotionData;
    using Scheduled = Meta::Data::ScheduledPromotionData;
    using Action = std::function<void()>;

    // What buttons do. `queuePopup`: the screen that asks is itself about to change.

    /// For the promotion's first product. None where nothing can be done; whether all is owned is decided
    /// now.
    static Action GetAction(const ViewConfigLibrary& library, const Engine::Ref<PurchaseFlowController>& purchaseFlow,
                            const Meta::Data::BasePromotionDisplayData& display, Scheduled& promotion, bool queuePopup);
    static Action GetAction(const ViewConfigLibrary& library, const Engine::Ref<PurchaseFlowController>& purchaseFlow,
                            Meta::Data::CallToActionType type, const Meta::Data::ProductData* product,
                            Scheduled& promotion, bool queuePopup);
    static std::shared_ptr<ProductPromotionStateInfo> GetPromotionPopupStateInfo(Scheduled& promotion);
    static std::shared_ptr<SkinnableItemPurchasePopupStateInfo> GetInspectStateInfo(
        const Meta::Data::ProductData& product);
    /// Where the player finds what he has bought.
    static void OpenView(const Promotion& promotion, const Meta::Data::ProductData& product,
                         const ViewConfigLibrary& library, bool queuePopup);
    /// Opens at most one, on the home screen.
    static bool TryShowPromotionPopup(const ViewConfigLibrary& library);

    // How it looks.

    static Meta::Data::PromotionPopupType GetPromotionPopupTypeByPromotionProduct(const Promotion& promotion);
    static Meta::Data::PromotionEndRunBannerWidgetType GetEndRunBannerTypeByPromotionProduct(
        const Promotion& promotion);
    static Meta::Data::PromotionButtonVisualState GetButtonVisualState(
        const Meta::Data::BasePromotionDisplayData& display, Promotion& promotion);
    static bool ShouldShowThumbnails(const Promotion& promotion);
    static bool ValidNavigationForItem(const Meta::Data::RewardItemData& item);  // there is a screen for it

    /// What the screen for the promotion's product starts at: for one bundle, the first character or board.
    static Meta::Data::RewardItemData GetItemToView(const Promotion& promotion, const Meta::Data::ProductData& product);

    /// The first whose time has come; mostly none.
    static Meta::Data::ScheduledPromotionData* GetPromotionToOpen();
    static bool CanShowPopup(const Promotion& promotion);
    static bool IsMainMenuCooldownOverForPopup(const Promotion& promotion);
    static Engine::DateTime GetMainPromotionTimestamp(const Promotion& promotion);  // when it may open again
    static void ResetCooldownForPopup(const Meta::Data::PopupPromotionDisplayData& popup, const Promotion& promotion);
};

}  // namespace QARVO::Dunrail
