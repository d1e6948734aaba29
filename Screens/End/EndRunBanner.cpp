/*
 * Decides what the end-of-run slot offers and wires the controls of the chosen offer. Refresh is
 * the hub: it clears the slot and walks down a fixed order, from the daily video through an active
 * promotion and the coin doubler to the shop. Initialize has to come first, since it reads the
 * video cap and subscribes to the network, doubler and game data events that lead back to Refresh;
 * the video control's events lead there too. A promotion is shown by copying a template widget,
 * which SetData fills from the promotion's records.
 */
#include "Screens/End/EndRunBanner.h"

#include "Ads/AdPlacementsManager.h"
#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "App/AppNetwork.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Platform/Format.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Products.h"
#include "Meta/Economy/ShopManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Ads/AdWatchingControls.h"
#include "Screens/Shop/PriceDisplay.h"
#include "Screens/Shop/PromotionColorReceivers.h"
#include "Screens/Shop/PromotionsHelper.h"
#include "Screens/Shop/PurchaseFlowController.h"
#include "Screens/Shop/ThumbnailsLayoutWidget.h"
#include "UI/Controls/Buttons.h"
#include "UI/Log.h"
#include "UI/Looks/ImageLoader.h"
#include "UI/Navigation/ViewConfigLibrary.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Meta::AppManagers;
using DailyVideo = Meta::AdPlacementOptionsId;

// A promotion

void EndRunSingleProductPromoWidget::SetData(const Meta::Data::EndRunBannerDisplayData& display,
                                             Meta::Data::ScheduledPromotionData& promotion,
                                             const Engine::Ref<PurchaseFlowController>& purchaseFlow) {
    const auto texts = display.SharedDisplayData;
    // The label gets a function instead of a finished string. The lambda owns a copy of the key,
    // so it doesn't depend on the display record once this call is over.
    _headlineText->SetText([key = texts ? texts->HeadlineTextKey : ""] { return LocalizationHelper::GetString(key); });
    if (!display.BackgroundImageId.empty())
        _promoImageLoader->Request(display.BackgroundImageId);
    RefreshBadge(*promotion.PromotionData, texts ? texts->AddedValueTextKey : "");
    UpdateThumbnails(*promotion.PromotionData);
    if (texts)
        _colorSchemaReceiver->ApplySchema(texts->ColorSchema);
    // The old click ends before an action is looked for: if GetAction returns none, the button
    // isn't left with the previous promotion's action.
    _click.End();
    if (auto action = PromotionsHelper::GetAction(*_viewConfigLibrary, purchaseFlow, display, promotion, false))
        _click = _button->OnClick.Subscribe({this, std::move(action)});
}
// An amount of 20 shows the badge and formats 20 into its text; 0 or less hides it. Key and amount
// are captured by value, as the label may run the lambda after this call.
void EndRunSingleProductPromoWidget::RefreshBadge(const Meta::Data::PromotionData& promotion,
                                                  const std::string& textKey) {
    const int added = promotion.AdvertisedAddedValueAmount;
    _badgeRoot->SetActive(added > 0);
    if (added > 0 && !textKey.empty())
        _badgeText->SetText([textKey, added] { return Engine::Format(LocalizationHelper::GetString(textKey), added); });
}

// Exactly one of thumbnails and picture ends up active, and an empty bundle gives the picture.
// areShown is worked out before the list is moved away.
void EndRunSingleProductPromoWidget::UpdateThumbnails(const Meta::Data::PromotionData& promotion) {
    auto things = promotion.GetConsumablesFromPromoBundle();
    const bool areShown = !things.empty() && PromotionsHelper::ShouldShowThumbnails(promotion);
    _thumbnailsLayoutWidget->Object().SetActive(areShown);
    _promoImageLoader->Object().SetActive(!areShown);
    if (areShown)
        _thumbnailsLayoutWidget->SetData(std::move(things));
}

// The choice

void EndRunBanner::Initialize(bool doRefresh) {
    // The way to the shop is up from the start, so with doRefresh false the slot still shows
    // something until an event calls Refresh.
    ForceVisualFallback();
    _dailyVideoEndRunCap = AppManagers::AdPlacements().GetDailyVideoEndRunCap();
    _hasAdFailed = false;
    _network = AppCore::Network().AvailabilityChanged.Subscribe({this, [this](bool) {
                                                                     _hasAdFailed = false;
                                                                     Refresh();
                                                                 }});
    _doubled = Meta::ProfileManager::Current()->Upgrades.OnDoubleCoinsChanged.Subscribe({this, &EndRunBanner::Refresh});
    _newDay = Meta::GameDataManager::Instance().OnGameDataProcessed.Subscribe({this, &EndRunBanner::Refresh});
    if (doRefresh)
        Refresh();
}
void EndRunBanner::Refresh() {
    // A network change or new game data in mid-film would otherwise hide the ad banner and let
    // RefreshAds dismiss the control that is playing.
    if (_dailyVideoControl->IsWatching())
        return;  // the film's end comes here again
    HideAllVisuals();
    if (DailyVideoAvailable())
        return RefreshAds();
    if (auto* const promotion =
            AppManagers::Shop().GetActivePromotionByDisplayType(Meta::Data::DisplayInfoType::EndRunBanner))
        return RefreshPromotion(*promotion);
    if (Meta::ProfileManager::Current()->Upgrades.DoubleCoinsActive)
        ForceVisualFallback();
    else
        RefreshCoinDoubler();
}
// The promotion widget is a copy made for one showing, so it is destroyed, while the three fixed
// banners are only switched off.
void EndRunBanner::HideAllVisuals() {
    if (_currentPromoWidget)
        Engine::Destroy(_currentPromoWidget->Object());
    for (const auto& banner : {_adsBanner, _coinDoublerBanner, _gotoShopBanner})
        banner->SetActive(false);
}
void EndRunBanner::ForceVisualFallback() {
    HideAllVisuals();
    _gotoShopBanner->SetActive(true);
}
void EndRunBanner::Dismiss() {
    if (_dailyVideoControl)
        _dailyVideoControl->Dismiss();
    // Emptying the list also matters for a later start, because RefreshAds subscribes only while
    // it is empty.
    _ads.clear();
    _network.End();
    _doubled.End();
    _newDay.End();
}

// A film

bool EndRunBanner::DailyVideoAvailable() const {
    const Meta::AdPlacementsManager& ads = AppManagers::AdPlacements();
    // A cap of 0 or less sets no limit. With a cap of 2, session views of 0 and 1 still allow a
    // film and 2 refuses it.
    return AppCore::IsNetworkAvailable() && !_hasAdFailed && !ads.IsRewardedAdCapped(DailyVideo::DailyVideoID) &&
           (_dailyVideoEndRunCap <= 0 || ads.GetSessionViews(EndRunAdPlacementID) < _dailyVideoEndRunCap);
}
// The control is set up anew on each pass, but its events are subscribed only once. Without the
// check on _ads, a second Refresh would make one watched film count twice.
void EndRunBanner::RefreshAds() {
    _dailyVideoControl->Dismiss();
    _adsBanner->SetActive(true);
    _dailyVideoControl->Initialize(AppManagers::AdPlacements().GetAdPlacement(DailyVideo::DailyVideoID));
    if (!_ads.empty())
        return;
    _ads.push_back(_dailyVideoControl->OnAdWatchedSuccess.Subscribe(
        {this, [this](const Meta::Data::RewardItemData&) { HandleAdWatchedSuccess(); }}));
    // A film that breaks off may be offered again at once, whereas a failed request rules films
    // out through _hasAdFailed.
    _ads.push_back(_dailyVideoControl->OnAdWatchedFailed.Subscribe({this, &EndRunBanner::Refresh}));
    _ads.push_back(_dailyVideoControl->OnAdRequestFailed.Subscribe({this, &EndRunBanner::HandleAdFailed}));
}
// The view is counted before Refresh compares the count with the cap: with a cap of 1 it goes from
// 0 to 1, and the slot moves on to another offer.
void EndRunBanner::HandleAdWatchedSuccess() {
    AppManagers::AdPlacements().AddSessionVisualization(EndRunAdPlacementID);
    Refresh();
}
/// It would ask again and again.
void EndRunBanner::HandleAdFailed() {
    _hasAdFailed = true;
    Refresh();
}

// A promotion, or coins that count twice

void EndRunBanner::RefreshPromotion(Meta::Data::ScheduledPromotionData& promotion) {
    const auto& display = promotion.PromotionData->EndRunBannerDisplayData;
    const auto type = PromotionsHelper::GetEndRunBannerTypeByPromotionProduct(*promotion.PromotionData);
    const auto& original = TryGetPromotionWidget(type);
    if (!display || !original)
        return;
    // The template stays untouched. Its copy is filled first and activated last, so it doesn't
    // appear with the template's content.
    _currentPromoWidget = Engine::Copy(*original, _promotionBannerRoot.Get());
    _currentPromoWidget->SetData(*display, promotion, _purchaseFlowController);
    _currentPromoWidget->Object().SetActive(true);
}
// The first entry with the type wins. An unknown type logs a warning and gets the collection's
// first entry, so the order set in content matters. The result is a reference, hence the static
// empty one, which has to outlive the call.
const Engine::Ref<EndRunSingleProductPromoWidget>& EndRunBanner::TryGetPromotionWidget(
    Meta::Data::PromotionEndRunBannerWidgetType type) const {
    static const Engine::Ref<EndRunSingleProductPromoWidget> none;
    const auto found = std::ranges::find(_endRunPromotionBannerCollection, type, &EndRunPromotionBannerMapping::type);
    if (found != _endRunPromotionBannerCollection.end())
        return found->widget;
    UiLog().WarningFormat("[EndRunBanner] Invalid PromotionEndRunBannerWidgetType {0}", type);
    return _endRunPromotionBannerCollection.empty() ? none : _endRunPromotionBannerCollection.front().widget;
}

void EndRunBanner::RefreshCoinDoubler() {
    _coinDoublerBanner->SetActive(true);
    if (const auto* const product = AppManagers::Shop().GetCoinDoublerProduct())
        _buyDoubleCoinsPriceDisplay->SetPrice(product->Cost, false);
    _coinDoublerClick = _coinDoublerButton->OnClick.Subscribe({this, &EndRunBanner::HandleCoinDoublerClicked});
}
// A purchase can outlast the banner, so the callback holds a Ref and tests it instead of relying
// on a bare this.
void EndRunBanner::HandleCoinDoublerClicked() {
    _purchaseFlowController->DoPurchase(AppManagers::Shop().GetCoinDoublerProduct(), {}, [self = Engine::Ref(this)] {
        if (self)
            self->ForceVisualFallback();
    });
}

void Describe(Engine::TypeBuilder<EndRunSingleProductPromoWidget>& type) {
    using Self = EndRunSingleProductPromoWidget;
    type.Base<Engine::Component>()
        .Field<&Self::_headlineText>()
        .Field<&Self::_badgeText>()
        .Field<&Self::_button>()
        .Field<&Self::_badgeRoot>()
        .Field<&Self::_viewConfigLibrary>()
        .Field<&Self::_promoImageLoader>()
        .Field<&Self::_thumbnailsLayoutWidget>()
        .Field<&Self::_colorSchemaReceiver>();
}
static void Describe(Engine::TypeBuilder<EndRunPromotionBannerMapping>& type) {
    type.Field<&EndRunPromotionBannerMapping::type>().Field<&EndRunPromotionBannerMapping::widget>();
}
// The cap, the failure flag, the current widget and the subscriptions are left out, as they are
// run-time state that Initialize and the refreshing methods set.
void Describe(Engine::TypeBuilder<EndRunBanner>& type) {
    using Self = EndRunBanner;
    type.Base<Engine::Component>()
        .Field<&Self::_adsBanner>()
        .Field<&Self::_coinDoublerBanner>()
        .Field<&Self::_gotoShopBanner>()
        .Field<&Self::_dailyVideoControl>()
        .Field<&Self::_promotionBannerRoot>()
        .Field<&Self::_buyDoubleCoinsPriceDisplay>()
        .Field<&Self::_coinDoublerButton>()
        .Field<&Self::_purchaseFlowController>()
        .Field<&Self::_endRunPromotionBannerCollection>();
}
static const Engine::Described<EndRunSingleProductPromoWidget> endRunSingleProductPromoWidget;
static const Engine::Described<EndRunPromotionBannerMapping> endRunPromotionBannerMapping;
static const Engine::Described<EndRunBanner> endRunBanner;

}  // namespace QARVO::Dunrail
