/*
 * Fills the shop's cards for products, promotions, packs of currency and the coin doubler.
 * RefreshWidget is the centre of the product card: it clears what the last record left, then goes
 * the way of a promotion or that of a plain product. Either can reach the virtual BuildProduct,
 * where the currency card adds its amounts and colours. The promotion way also sets three linked
 * pointers, to the schedule entry, the promotion and its display, which the view button's handler
 * reads later. OnUpdate then counts the remaining time down from what that way has set.
 */
#include "Screens/Shop/ProductShopWidget.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Logging/AppLegacyLoggers.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Promotions.h"
#include "Meta/Economy/ShopManager.h"
#include "Meta/LiveOps/SchedulerManager.h"
#include "Meta/Notices/InGameNotificationsHelper.h"
#include "Profile/ProfileManager.h"
#include "Screens/Shop/ProductWidget.h"
#include "Screens/Shop/PromotionsHelper.h"
#include "UI/Controls/Buttons.h"
#include "UI/Log.h"
#include "UI/Looks/ColorReceivers.h"
#include "UI/Navigation/ViewConfigLibrary.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;
using Meta::Data::DisplayInfoType;
using Meta::Data::PromotionButtonVisualState;
using Meta::Data::ShopPromotionDisplayData;

// Products and promotions

bool ProductShopWidget::ShouldShowWidget(const Record& record) const {
    // A record without a product still shows while a promotion is found for it. The pointer serves
    // only as a yes or no here; BuildPromotion looks the promotion up again.
    return record.Product || FindValidPromotionData(record);
}
void ProductShopWidget::SetRenderElements(const ShopRenderElements& elements) {
    // ProductWidget's own version of this has an empty body, so the camera and model root matter
    // only to cards that override it.
    _productWidget->SetRenderElements(elements.RenderCamera, elements.ModelRoot);
}
void ProductShopWidget::CleanupElement() { _productWidget->Cleanup(); }

void ProductShopWidget::BuildElement(const Record* record, int index, TryPurchase onTryPurchaseProduct) {
    // One member holds the subscription, so building the widget again replaces it instead of
    // adding a second. The lambda calls the virtual handler, so a subclass that overrides it gets
    // the click.
    if (_viewButton)
        _viewClick = _viewButton->OnClick.Subscribe({this, [this] { HandleOnClickViewButton(); }});
    ShopWidget::BuildElement(record, index, std::move(onTryPurchaseProduct));
}
void ProductShopWidget::RefreshWidget() {
    // Everything is cleared first because BuildPromotion can return halfway. Otherwise the view
    // button could still act on the previous record's promotion, and OnUpdate would go on with its
    // time.
    SetProductData(nullptr);
    _scheduledPromotionData = nullptr;
    _promotionData = nullptr;
    _promotionDisplayData = nullptr;
    _timeLeft = 0.0f;
    // A promotion wins over a product: when the record names both, its own product is not looked
    // at, and the promotion decides what the card shows.
    if (!ShopWidgetData()->Promotion.empty())
        return BuildPromotion();
    SetProductData(ShopWidgetData()->Product);
    if (ProductData())
        BuildProduct();
    _purchaseButton->SetActive(!IsAlreadyOwned());
    if (_alreadyOwned)
        _alreadyOwned->SetActive(IsAlreadyOwned());
}
// The purchase callback is left empty, so a press on the inner card's own button does nothing;
// selling goes through _purchaseButton.
void ProductShopWidget::BuildProduct() { _productWidget->SetData(ProductData(), {}); }

// A label that the card lacks is skipped, and for an empty key the label keeps the text it has.
static void ShowPromotionText(const Engine::Ref<BaseLocalized>& label, const std::string& key) {
    if (label && !key.empty())
        label->SetKey(key);
}
// Each step needs the one before: schedule entry, promotion, then its shop display. If one is
// missing the method stops there, before product, texts, countdown and buttons are touched. So a
// display that is set implies that the other two pointers are set as well.
void ProductShopWidget::BuildPromotion() {
    _scheduledPromotionData = FindValidPromotionData(*ShopWidgetData());
    _promotionData = _scheduledPromotionData ? _scheduledPromotionData->PromotionData : nullptr;
    if (!_promotionData)
        return;
    _promotionDisplayData =
        dynamic_cast<ShopPromotionDisplayData*>(_promotionData->GetDisplayOfType(DisplayInfoType::ShopWidget));
    if (!_promotionDisplayData)
        return UiLog().ErrorFormat("There is not a valid display of type SHOP for {0}", _promotionData->ID);

    // Only the first product gets onto the card. Of three in the list, the second and third are
    // not shown here.
    if (!_promotionData->ProductsData.empty()) {
        SetProductData(_promotionData->ProductsData.front());
        BuildProduct();
    }
    if (const auto& texts = _promotionDisplayData->SharedDisplayData) {
        ShowPromotionText(_promotionHeaderText, texts->HeadlineTextKey);
        ShowPromotionText(_promotionBodyText, texts->DescriptionTextKey);
    }
    const auto status = AppManagers::Scheduler().GetTimeSlotStatus(_scheduledPromotionData->TimeSlotData);
    CountDown((status.EndTime - AppCore::ClientTime()).TotalSeconds());
    SetLowerPanelButtons();
}
// Needs the promotion and its display, so it runs last in BuildPromotion. The purchase and view
// buttons exclude each other, and a state that is neither Purchase nor View hides both.
void ProductShopWidget::SetLowerPanelButtons() {
    const auto state = PromotionsHelper::GetButtonVisualState(*_promotionDisplayData, *_promotionData);
    const bool isToBeViewed = state == PromotionButtonVisualState::View;
    _purchaseButton->SetActive(state == PromotionButtonVisualState::Purchase);
    if (_viewButton)
        _viewButton->Object().SetActive(isToBeViewed);
    if (_alreadyOwned)
        _alreadyOwned->SetActive(isToBeViewed);
}
// Forgetting the time last shown lets OnUpdate start afresh for a new promotion. With 90 seconds
// to go _timeLeft becomes 90; with an end 30 seconds ago it becomes -30, and OnUpdate returns at
// once.
void ProductShopWidget::CountDown(double seconds) {
    _timeLeft = static_cast<float>(seconds);
    _previousTimeLeft = UIHelper::NoTime;
}
// The label is written only when the formatter returns a text, and the time kept for comparison is
// the one last written. The clock is not read here: after a frame of 0.5 seconds, 90 becomes 89.5.
void ProductShopWidget::OnUpdate() {
    if (_timeLeft <= 0.0f || !_timeLeftText)
        return;
    const auto timeLeft = Engine::TimeSpan::Seconds(_timeLeft);
    if (const auto text = UIHelper::TryFormatTimeFourDigits(_previousTimeLeft, timeLeft)) {
        _timeLeftText->SetText(*text);
        _previousTimeLeft = timeLeft;
    }
    _timeLeft -= Engine::Time::Delta();
}
void ProductShopWidget::HandleOnClickViewButton() {
    // This one check covers all three pointers, since BuildPromotion sets the display last and
    // RefreshWidget clears them together.
    if (!_promotionDisplayData)
        return;
    // The action may come back empty, hence the test before the call.
    if (const auto action = PromotionsHelper::GetAction(*_viewConfigLibrary, PurchaseFlowController,
                                                        *_promotionDisplayData, *_scheduledPromotionData, false))
        action();
}

// Packs of coins and keys

std::string CurrencyShopWidget::GetBreadcrumbNotificationPath(const Record& record) const {
    // A pack on sale gets the notification shared by coin and key sales; every other record keeps
    // the path of the base class.
    return record.Product && record.Product->ProductSalesInfo
               ? Meta::InGameNotificationsHelper::CoinOrKeySaleNotification()
               : ProductShopWidget::GetBreadcrumbNotificationPath(record);
}
void CurrencyShopWidget::RefreshWidget() {
    ProductShopWidget::RefreshWidget();
    const std::string& banner = ShopWidgetData()->Text;
    if (_bannerGroup)
        _bannerGroup->SetActive(!banner.empty());
    if (_bannerText && !banner.empty())
        _bannerText->SetText(LocalizationHelper::GetString(banner));
}

// The item is copied into the function, so the text doesn't depend on the pack's record staying
// alive. Without a main item the label stays as it is.
static void ShowAmount(const Engine::Ref<BaseLocalized>& label, const Meta::Data::ProductData& pack) {
    if (const Meta::Data::RewardItemData* const main = pack.GetMainItem(); label && main)
        label->SetText([item = *main] { return LocalizationHelper::GetShortenCurrencyValue(item); });
}
// Runs from both ways of the base refresh. The check for null is needed since BuildPromotion
// passes on the first product of its list without testing it.
void CurrencyShopWidget::BuildProduct() {
    ProductShopWidget::BuildProduct();
    if (!ProductData())
        return;
    // A sale counts as a larger pack only if it names the product it replaces. That product's
    // amount then goes into the previous label and this one's into the current label, say 500
    // before and 750 now.
    const auto& sale = ProductData()->ProductSalesInfo;
    const bool isLargerPack = sale && sale->ReplacedProduct;
    std::string schema = _colorSchemaReceiver ? _colorSchemaReceiver->DefaultColorSchemaId() : "";
    if (isLargerPack) {
        ShowAmount(_previousProductName, *sale->ReplacedProduct);
        const ShopPromotionDisplayData* const display = FindSaleDisplay(*ProductData());
        schema = display && display->SharedDisplayData ? display->SharedDisplayData->ColorSchema : "";
    }
    if (_previousProductName)
        _previousProductName->Object().SetActive(isLargerPack);
    ShowAmount(_currentProductName, *ProductData());
    ApplyColorSchema(schema);
}
// Returns the first display that fits, in the order of the list. For a pack of keys, a promotion
// outside its time slot is passed over, a running one with only a CoinWidget display too, and the
// next running one with a KeyWidget display is taken. Packs whose main item is neither coins nor
// keys get none.
const ShopPromotionDisplayData* CurrencyShopWidget::FindSaleDisplay(const Product& pack) const {
    using enum Meta::Data::PromotionShopWidgetType;
    auto* const promotions = Meta::GameDataManager::Instance().Promotions();
    const Meta::Data::RewardItemData* const main = pack.GetMainItem();
    const auto currency = main ? Meta::Currency::ToCurrency(main->ID) : Meta::CurrencyType::None;
    if (!promotions || (currency != Meta::CurrencyType::Coins && currency != Meta::CurrencyType::Keys))
        return nullptr;
    // Entries with incomplete data are logged and passed over, so one of them doesn't hide a good
    // one further down.
    for (const auto& scheduled : promotions->AdHocPromotions) {
        if (!AppManagers::Scheduler().GetTimeSlotStatus(scheduled.TimeSlotData).Happening)
            continue;
        if (!scheduled.PromotionData) {
            UiLog().Warning("Promotion id " + scheduled.ID + " doesn't have a promotion data");
        } else if (scheduled.PromotionData->ShopPromotionDisplayData.empty()) {
            UiLog().Warning("Promotion id " + scheduled.PromotionData->ID + " doesn't have a display type SHOP");
        } else if (const auto* const display = scheduled.PromotionData->GetShopDisplayDataBySubtype(
                       currency == Meta::CurrencyType::Coins ? CoinWidget : KeyWidget)) {
            return display;
        }
    }
    return nullptr;
}
// Applies nothing without both an id and a receiver; either lack is only logged, and the rest of
// the card is unaffected.
void CurrencyShopWidget::ApplyColorSchema(const std::string& schemaId) {
    if (schemaId.empty())
        UiLog().Warning("[CurrencyShopWidget] ColorSchemaID provided not valid!");
    else if (!_colorSchemaReceiver)
        UiLog().Warning(
            "[CurrencyShopWidget] Missing reference for the ColorSchemaReceiver. Please, check the "
            "widget and fix the null ref in case you want to apply color schemas!");
    else
        _colorSchemaReceiver->ApplySchema(schemaId);
}

// The coin doubler

bool CoinDoublerShopWidget::ShouldShowWidget(const Record& /*record*/) const {
    // The record plays no part: the card shows until the profile has the doubler.
    return !Meta::ProfileManager::Current()->Upgrades.DoubleCoinsActive;
}
void CoinDoublerShopWidget::RefreshWidget() {
    // The product comes from the shop, not from the record, and must be stored first because the
    // next line reads it back.
    SetProductData(AppManagers::Shop().GetCoinDoublerProduct());
    _productWidget->SetData(ProductData(), {});
}

void Describe(Engine::TypeBuilder<ProductShopWidget>& type) {
    using Engine::MayBeNone;
    using Self = ProductShopWidget;
    // The fields marked MayBeNone are those tested before use above. The other three are used
    // without a test, so content has to set them.
    type.Base<ShopWidget>()
        .Field<&Self::_productWidget>()
        .Field<&Self::_alreadyOwned>(MayBeNone())
        .Field<&Self::_viewConfigLibrary>()
        .Field<&Self::_promotionHeaderText>(MayBeNone())
        .Field<&Self::_promotionBodyText>(MayBeNone())
        .Field<&Self::_timeLeftText>(MayBeNone())
        .Field<&Self::_purchaseButton>()
        .Field<&Self::_viewButton>(MayBeNone());
}
void Describe(Engine::TypeBuilder<CurrencyShopWidget>& type) {
    using Engine::MayBeNone;
    using Self = CurrencyShopWidget;
    type.Base<ProductShopWidget>()
        .Field<&Self::_previousProductName>(MayBeNone())
        .Field<&Self::_currentProductName>(MayBeNone())
        .Field<&Self::_bannerGroup>(MayBeNone())
        .Field<&Self::_bannerText>(MayBeNone())
        .Field<&Self::_colorSchemaReceiver>(MayBeNone());
}
void Describe(Engine::TypeBuilder<CoinDoublerShopWidget>& type) {
    type.Base<ShopWidget>().Field<&CoinDoublerShopWidget::_productWidget>();
}
// Nothing refers to these by name; they are there for their construction at start-up, which runs
// from top to bottom within a file.
static const Engine::Described<ProductShopWidget> productShopWidget;
static const Engine::Described<CurrencyShopWidget> currencyShopWidget;
static const Engine::Described<CoinDoublerShopWidget> coinDoublerShopWidget;

}  // namespace QARVO::Dunrail
