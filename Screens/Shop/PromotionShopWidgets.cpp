/*
 * Draws promotions on the pages of the shop. Each refresh drops the cached display data and runs
 * BuildPromotion, which finds the scheduled promotion for the record, has TryValidatePromotion
 * check it, then fills texts, buttons, background, badge, colours and timer. BuildProducts comes
 * last and is where the subclasses show one product, a highlighted bundle or several bundles. The
 * click handler works from the pointers that the last build left behind, so it does nothing until
 * a build has found valid display data.
 */
#include "Screens/Shop/PromotionShopWidgets.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationManager.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Promotions.h"
#include "Meta/Economy/ShopManager.h"
#include "Meta/LiveOps/SchedulerManager.h"
#include "Meta/Notices/InGameNotificationsHelper.h"
#include "Screens/Rewards/RewardItemWidget.h"
#include "Screens/Shop/ProductWidget.h"
#include "Screens/Shop/PromotionColorReceivers.h"
#include "Screens/Shop/PromotionsHelper.h"
#include "Screens/Shop/PurchaseFlowController.h"
#include "UI/Controls/Buttons.h"
#include "UI/Log.h"
#include "UI/Looks/ImageLoader.h"
#include "UI/Navigation/ViewConfigLibrary.h"
#include "UI/Readouts/TimeWidgets.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;
using Meta::Data::DisplayInfoType;
using Meta::Data::PromotionButtonVisualState;

// What all have in common

bool BasePromotionShopWidget::ShouldShowWidget(const Record& record) const {
    Promotion* const promotion = FindValidPromotionData(record);  // the record may name a whole group
    // A record without a valid promotion is hidden, and so is one whose products the shop reports
    // as owned. The null test has to stay on the left, as the right side dereferences the
    // promotion.
    return promotion && !AppManagers::Shop().ArePromotionProductsOwned(*promotion->PromotionData);
}
void BasePromotionShopWidget::BuildElement(const Record* record, int index, TryPurchase onTryPurchaseProduct) {
    // The handler reads the promotion from the members when it is clicked, so it needs no new
    // subscription when RefreshWidget puts another promotion in place.
    if (_viewButton)
        _click = _viewButton->OnClick.Subscribe({this, [this] { HandleOnClickPromotionButton(); }});
    ShopWidget::BuildElement(record, index, std::move(onTryPurchaseProduct));
}
void BasePromotionShopWidget::RefreshWidget() {
    _promotionData = nullptr;
    // BuildPromotion may return before it sets this again. Null then keeps a click from acting on
    // the promotion that was shown before.
    _promotionDisplayData = nullptr;
    BuildPromotion();
}
// Besides checking, this sets _promotionDisplayData, which BuildPromotion dereferences right
// after. An override must therefore call this version before it returns true.
bool BasePromotionShopWidget::TryValidatePromotion() {
    // The cast gives null both when the promotion has no shop display and when the display is of
    // another type, so one test covers both.
    _promotionDisplayData = dynamic_cast<const Meta::Data::ShopPromotionDisplayData*>(
        _promotionData->GetDisplayOfType(DisplayInfoType::ShopWidget));
    if (!_promotionDisplayData)
        UiLog().ErrorFormat("There is not a valid display of type SHOP for {0}", _promotionData->ID);
    return _promotionDisplayData != nullptr;
}
bool BasePromotionShopWidget::ShouldShowAddedValueLabel() const {
    return _promotionData->AdvertisedAddedValueAmount > 0;
}

void BasePromotionShopWidget::BuildPromotion() {
    // ShopWidgetData() is dereferenced unchecked: the widget needs its record before the first
    // refresh.
    _scheduledPromotionData = FindValidPromotionData(*ShopWidgetData());
    _promotionData = _scheduledPromotionData ? _scheduledPromotionData->PromotionData : nullptr;
    // The validation is virtual and reads _promotionData, so the null test has to come first.
    if (!_promotionData || !TryValidatePromotion())
        return;
    const auto& shared = _promotionDisplayData->SharedDisplayData;
    // A promotion may lack shared display data. An empty set of texts stands in for it, so that
    // the code below can read the keys without testing for null each time.
    const Meta::Data::SharedPromotionDisplayData texts = shared ? *shared : Meta::Data::SharedPromotionDisplayData();
    ShowText(_promotionHeaderText, texts.HeadlineTextKey);
    ShowText(_promotionBodyText, texts.DescriptionTextKey);

    const auto button = PromotionsHelper::GetButtonVisualState(*_promotionDisplayData, *_promotionData);
    // The two buttons exclude each other: Purchase shows this one, View the other, and None hides
    // both.
    if (_purchaseButton)
        _purchaseButton->SetActive(button == PromotionButtonVisualState::Purchase);
    if (_viewButton)
        _viewButton->Object().SetActive(button == PromotionButtonVisualState::View);

    if (_backgroundImage) {
        const std::string& background = _promotionDisplayData->BackgroundImageId;
        // Without a background id the image is switched off, so that it doesn't go on showing the
        // picture of an earlier promotion.
        _backgroundImage->SetEnabled(!background.empty());
        if (!background.empty())
            _backgroundImageLoader->Request(background);
    }
    if (_badgeRoot) {
        // This is a virtual call: the widget for several bundles also hides the badge when the
        // bundle it speaks of is owned.
        const bool isMore = ShouldShowAddedValueLabel();
        _badgeRoot->SetActive(isMore);
        if (isMore && texts.AddedValueTextKey.empty())
            UiLog().Warning(
                "You are trying to refresh the text of the badge but the config doesn't contain a localization key");
        else if (isMore)
            _badgeText->SetText([key = texts.AddedValueTextKey, amount = _promotionData->AdvertisedAddedValueAmount] {
                // Key and amount are captured by value, because `texts` is a local that is gone
                // once BuildPromotion returns.
                return AppManagers::Localization().FormatString(key, amount);
            });
    }
    if (_colorSchemaReceiver)
        _colorSchemaReceiver->ApplySchema(texts.ColorSchema);
    else
        UiLog().Warning(
            "[BasePromotionShopWidget] Missing reference for the ColorSchemaReceiver. Please, check the "
            "widget and fix the null ref in case you want to apply color schemas!");
    // The timer counts to the end of the slot that the promotion is scheduled in, which belongs to
    // the schedule entry and not to the promotion data.
    if (_timeIndicator)
        _timeIndicator->SetTargetTime(
            AppManagers::Scheduler().GetTimeSlotStatus(_scheduledPromotionData->TimeSlotData).EndTime);
    // Runs only after validation has passed. Overrides rely on that, for example when they take
    // the first product without a test.
    BuildProducts();
}
void BasePromotionShopWidget::HandleOnClickPromotionButton() {
    if (!_promotionDisplayData)
        return;
    // The action is made anew for each click, so ownership is looked up at that moment: a
    // promotion bought since the last refresh leads to its items and isn't sold again. The result
    // can be empty, for instance for a promotion without products, hence the test before the call.
    if (const auto action = PromotionsHelper::GetAction(*_viewConfigLibrary, PurchaseFlowController,
                                                        *_promotionDisplayData, *_scheduledPromotionData, false))
        action();
}

// One product

std::string DefaultPromotionShopWidget::GetBreadcrumbNotificationPath(const Record& record) const {
    return Meta::InGameNotificationsHelper::StoreLimitedTimeProducts(record.Promotion);
}
void DefaultPromotionShopWidget::SetRenderElements(const ShopRenderElements& elements) {
    _productWidget->SetRenderElements(elements.RenderCamera, elements.ModelRoot);
}
void DefaultPromotionShopWidget::CleanupElement() { _productWidget->Cleanup(); }
bool DefaultPromotionShopWidget::TryValidatePromotion() {
    // Tested before anything else because BuildProducts calls front() on this list, which is
    // undefined for an empty vector.
    if (!PromotionData()->ProductsData.empty())
        return BasePromotionShopWidget::TryValidatePromotion();
    UiLog().ErrorFormat("Promotion {0} has no products! It that's intended, it shouldn't use widget {1}",
                        PromotionData()->ID, Name());
    return false;
}
void DefaultPromotionShopWidget::BuildProducts() {
    // Only the first product is shown. Its callback ignores the product it is given and does what
    // the view button does, so both ways in lead to the same action.
    _productWidget->SetData(PromotionData()->ProductsData.front(),
                            [this](const Product&) { HandleOnClickPromotionButton(); });
}

void BundleWithHighlightPromotionWidget::SetRenderElements(const ShopRenderElements& elements) {
    DefaultPromotionShopWidget::SetRenderElements(elements);
    // The highlighted item gets the same camera and model root as the product widget, so the two
    // share one 3D setup.
    if (_highlightedItemWidget)
        _highlightedItemWidget->SetRenderElements(elements.RenderCamera, elements.ModelRoot);
}
void BundleWithHighlightPromotionWidget::CleanupElement() {
    DefaultPromotionShopWidget::CleanupElement();
    if (_highlightedItemWidget)
        _highlightedItemWidget->Cleanup();
}
void BundleWithHighlightPromotionWidget::BuildProducts() {
    // The base fills the product widget with the whole bundle; the highlight below is an addition
    // to it.
    DefaultPromotionShopWidget::BuildProducts();
    const auto& items = PromotionData()->ProductsData.front()->Items;
    // Validation guarantees a product but not that it has items, so the list is tested before
    // front() is called on it.
    if (items.empty())
        return UiLog().Warning("BundleWithHighlightPromotionWidget - Promotion product needs at least 1 item!");
    if (_highlightedItemWidget)
        _highlightedItemWidget->SetData(items.front(), false, true);
}

// Several bundles

bool MultipleBundlesPromotionShopWidget::TryValidatePromotion() {
    // With three widgets and two products the promotion is turned down. If _mustMatchProductCount
    // is off it passes, and BuildProducts hides the third widget.
    if (_mustMatchProductCount && PromotionData()->ProductsData.size() != _productWidgets.size()) {
        UiLog().ErrorFormat("Promotion {0} should have {1} products for widget: {2}.", PromotionData()->ID,
                            _productWidgets.size(), Name());
        return false;
    }
    return BasePromotionShopWidget::TryValidatePromotion();
}
void MultipleBundlesPromotionShopWidget::BuildProducts() {
    const auto& products = PromotionData()->ProductsData;
    for (std::size_t i = 0; i < _productWidgets.size(); ++i) {
        // Widgets beyond the last product are hidden, and products beyond the last widget are left
        // out. Setting the state both ways brings back a widget that an earlier promotion had
        // hidden.
        _productWidgets[i]->Object().SetActive(i < products.size());
        // The callback is left empty, so a bundle starts no purchase from here.
        if (i < products.size())
            _productWidgets[i]->SetData(products[i], {});
    }
}
bool MultipleBundlesPromotionShopWidget::ShouldShowAddedValueLabel() const {
    const auto& products = PromotionData()->ProductsData;
    // A negative index turns into a huge unsigned number, fails the range test below and hides the
    // badge, so -1 means no bundle is singled out.
    const auto index = static_cast<std::size_t>(_moreValueBundleIndex);
    return index < products.size() && !AppManagers::Shop().IsProductOwned(*products[index]) &&
           BasePromotionShopWidget::ShouldShowAddedValueLabel();
}
void MultipleBundlesPromotionShopWidget::CleanupElement() {
    // Goes over all widgets, including those that are hidden at the moment.
    for (const auto& widget : _productWidgets)
        widget->Cleanup();
}

void Describe(Engine::TypeBuilder<BasePromotionShopWidget>& type) {
    using Engine::MayBeNone;
    using Self = BasePromotionShopWidget;
    // _viewConfigLibrary is the one reference here that isn't marked MayBeNone: the click handler
    // dereferences it without a test.
    type.Base<ShopWidget>()
        .Field<&Self::_promotionHeaderText>(MayBeNone())
        .Field<&Self::_promotionBodyText>(MayBeNone())
        .Field<&Self::_viewConfigLibrary>()
        .Field<&Self::_backgroundImage>(MayBeNone())
        .Field<&Self::_backgroundImageLoader>(MayBeNone())
        .Field<&Self::_timeIndicator>(MayBeNone())
        .Field<&Self::_badgeRoot>(MayBeNone())
        .Field<&Self::_badgeText>(MayBeNone())
        .Field<&Self::_purchaseButton>(MayBeNone())
        .Field<&Self::_colorSchemaReceiver>(MayBeNone())
        .Field<&Self::_viewButton>(MayBeNone());
}
void Describe(Engine::TypeBuilder<DefaultPromotionShopWidget>& type) {
    // Required, as the methods of this class use the product widget without testing it.
    type.Base<BasePromotionShopWidget>().Field<&DefaultPromotionShopWidget::_productWidget>();
}
void Describe(Engine::TypeBuilder<BundleWithHighlightPromotionWidget>& type) {
    // Optional: each use of the highlighted item tests it first, and without it the widget looks
    // like one for a single product.
    type.Base<DefaultPromotionShopWidget>().Field<&BundleWithHighlightPromotionWidget::_highlightedItemWidget>(
        Engine::MayBeNone());
}
void Describe(Engine::TypeBuilder<MultipleBundlesPromotionShopWidget>& type) {
    using Self = MultipleBundlesPromotionShopWidget;
    type.Base<BasePromotionShopWidget>()
        .Field<&Self::_productWidgets>()
        .Field<&Self::_mustMatchProductCount>()
        .Field<&Self::_moreValueBundleIndex>();
}
static const Engine::Described<BasePromotionShopWidget> basePromotionShopWidget;
static const Engine::Described<DefaultPromotionShopWidget> defaultPromotionShopWidget;
static const Engine::Described<BundleWithHighlightPromotionWidget> bundleWithHighlightPromotionWidget;
static const Engine::Described<MultipleBundlesPromotionShopWidget> multipleBundlesPromotionShopWidget;

}  // namespace QARVO::Dunrail
