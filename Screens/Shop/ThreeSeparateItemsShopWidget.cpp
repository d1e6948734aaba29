/*
 * Shows a promotion either as one picture or as its separate products, with a badge and a time
 * indicator. BuildPromotion decides by the picture's id: with an id the products are switched off
 * and the picture is requested, without one ShowItems fills the reward widgets. Only when that has
 * worked out are the badge and the time set. The reward widgets also get the camera and the model
 * root, and are cleaned up, together with the base class.
 */
#include "Screens/Shop/ThreeSeparateItemsShopWidget.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationManager.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/TextLabel.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Promotions.h"
#include "Meta/Economy/ShopManager.h"
#include "Meta/LiveOps/SchedulerManager.h"
#include "Screens/Rewards/RewardItemWidget.h"
#include "UI/Log.h"
#include "UI/Looks/ImageLoader.h"
#include "UI/Readouts/TimeWidgets.h"

namespace QARVO::Dunrail {

bool ThreeSeparateItemsShopWidget::ShouldShowWidget(const Record& record) const {
    Promotion* const promotion = FindValidPromotionData(record);
    return promotion && !Meta::AppManagers::Shop().ArePromotionProductsOwned(*promotion->PromotionData);
}
void ThreeSeparateItemsShopWidget::SetRenderElements(const ShopRenderElements& elements) {
    ProductShopWidget::SetRenderElements(elements);
    for (const auto& widget : _rewardItemWidgets)
        widget->SetRenderElements(elements.RenderCamera, elements.ModelRoot);
}
void ThreeSeparateItemsShopWidget::CleanupElement() {
    ProductShopWidget::CleanupElement();
    for (const auto& widget : _rewardItemWidgets)
        widget->Cleanup();
}

void ThreeSeparateItemsShopWidget::BuildPromotion() {
    ProductShopWidget::BuildPromotion();
    // Without display data there is neither a picture nor a badge text to read, so nothing more is
    // built.
    if (!PromotionDisplayData())
        return;
    const std::string& picture = PromotionDisplayData()->BackgroundImageId;
    if (_promotedImage)
        _promotedImage->SetEnabled(!picture.empty());
    _productsRoot->SetActive(picture.empty());
    // An id without a loader, or a product count that does not fit, ends the work here, before the
    // badge and the time are touched.
    if (picture.empty() ? !ShowItems() : !_promotedImageLoader)
        return;
    if (!picture.empty())
        _promotedImageLoader->Request(picture);
    ShowBadge();
    if (_timeIndicator)
        _timeIndicator->SetTargetTime(
            Meta::AppManagers::Scheduler().GetTimeSlotStatus(ScheduledPromotionData()->TimeSlotData).EndTime);
}
bool ThreeSeparateItemsShopWidget::ShowItems() {
    const auto& products = PromotionData()->ProductsData;
    // Widgets and products are paired by index, so the counts must agree before any widget is
    // filled: two products for three widgets log a warning and leave all three as they were.
    if (products.size() != _rewardItemWidgets.size()) {
        UiLog().WarningFormat(
            "Different number of reward item widgets and products for {0}. Please fix! Products: "
            "{1} Reward item widgets: {2}",
            Name(), products.size(), _rewardItemWidgets.size());
        return false;
    }
    // A widget shows just the first item of its product; for a product without items it is not
    // given anything.
    for (std::size_t i = 0; i < products.size(); ++i)
        if (!products[i]->Items.empty())
            _rewardItemWidgets[i]->SetData(products[i]->Items.front());
    return true;
}
void ThreeSeparateItemsShopWidget::ShowBadge() {
    if (!_badgeRoot)
        return;
    const int amount = PromotionData()->AdvertisedAddedValueAmount;
    const auto& texts = PromotionDisplayData()->SharedDisplayData;
    // Zero or less hides the badge; 20 would show it and go into the localized text as its number.
    _badgeRoot->SetActive(amount > 0);
    if (amount <= 0)
        return;
    if (!texts || texts->AddedValueTextKey.empty())
        return UiLog().Warning(
            "You are trying to refresh the text of the badge but the config doesn't contain a localization key");
    _badgeText->SetText(Meta::AppManagers::Localization().FormatString(texts->AddedValueTextKey, amount));
}

void Describe(Engine::TypeBuilder<ThreeSeparateItemsShopWidget>& type) {
    using Engine::MayBeNone;
    using Self = ThreeSeparateItemsShopWidget;
    type.Base<ProductShopWidget>()
        .Field<&Self::_productsRoot>()
        .Field<&Self::_rewardItemWidgets>()
        .Field<&Self::_promotedImage>(MayBeNone())
        .Field<&Self::_promotedImageLoader>(MayBeNone())
        .Field<&Self::_timeIndicator>(MayBeNone())
        .Field<&Self::_badgeRoot>(MayBeNone())
        .Field<&Self::_badgeText>(MayBeNone());
}
static const Engine::Described<ThreeSeparateItemsShopWidget> threeSeparateItems;

}  // namespace QARVO::Dunrail
