/*
 * Shows one promotion and closes itself when its time is up. PrepareShow takes the promotion's
 * state from the navigation context, and ApplyStateInfo stores it, notes the time slot and then
 * fills texts, banner and colours. UpdateSlice compares the stored end time with the clock, and
 * Hide ends the subscription that PrepareShow made. The steps are virtual, so derived pop-ups can
 * add products and buttons around them, but they need the stored data and so must call the base
 * step first.
 */
#include "Screens/Shop/PromotionPopup.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "App/Texts/LocalizationManager.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "GameData/Records/Promotions.h"
#include "Meta/LiveOps/SchedulerManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Rewards/RewardViewSystem.h"
#include "Screens/Shop/PromotionColorReceivers.h"
#include "Screens/Shop/PromotionStateInfos.h"
#include "Screens/Shop/PurchaseFlowController.h"
#include "UI/Controls/Buttons.h"
#include "UI/Log.h"
#include "UI/Navigation/UIManager.h"
#include "UI/Navigation/ViewConfigLibrary.h"
#include "UI/Readouts/TimeWidgets.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

void PromotionPopupBanner::Hide() { Object().SetActive(false); }

void PromotionPopup::PrepareShow() {
    Slice::PrepareShow();
    // Without a state of this type nothing is filled in, and the promotion may still be null.
    // UpdateSlice and handlers that can run later have to allow for that.
    if (const auto state = NavigationContext()->TryGet<ProductPromotionStateInfo>())
        ApplyStateInfo(*state);
    // UpdateButtons is virtual, so the override of the derived pop-up runs. A merged profile can
    // change what the player owns, and with it which buttons belong on screen.
    _merged = AppManagers::Profiles().OnProfileMerged.Subscribe({this, &PromotionPopup::UpdateButtons});
}
void PromotionPopup::Hide() {
    Slice::Hide();
    _merged.End();
}
void PromotionPopup::ApplyStateInfo(const ProductPromotionStateInfo& state) {
    _scheduledPromotionData = state.ScheduledPromotionData;
    _promotionData = _scheduledPromotionData->PromotionData;
    _promotionDisplayData = state.PromotionDisplayData;
    _commonDisplayData = _promotionDisplayData ? _promotionDisplayData->SharedDisplayData : nullptr;
    // SetTexts and ApplyColorSchema read the shared data without a null check, so a default one is
    // made when there is no display data or when it has no shared part.
    if (!_commonDisplayData)
        _commonDisplayData = std::make_shared<Meta::Data::SharedPromotionDisplayData>();
    _timeSlotStatus = AppManagers::Scheduler().GetTimeSlotStatus(_scheduledPromotionData->TimeSlotData);
    // Must come after the assignments above, since Refresh and ApplyColorSchema, and their
    // overrides, read the stored pointers.
    Refresh();
    ApplyColorSchema();
}
void PromotionPopup::UpdateSlice() {
    Slice::UpdateSlice();
    if (!_promotionData)
        return;
    // A slot that wasn't happening when the state came doesn't close the pop-up here. For one that
    // was, with an end time of 1000, it stays open at 999 and is due to close at 1000.
    const bool isOver = _timeSlotStatus.Happening && _timeSlotStatus.EndTime <= AppCore::ClientTime();
    // If going back isn't possible just now, the pop-up stays and the test is made again on the
    // next update.
    if (isOver && CanGoBack())
        return CloseView();
    if (_timeIndicator)
        _timeIndicator->SetTargetTime(_timeSlotStatus.EndTime);
}

void PromotionPopup::Refresh() {
    SetTexts();
    SetBanner();
}
void PromotionPopup::SetTexts() {
    ShowText(_headlineText, _commonDisplayData->HeadlineTextKey);
    ShowText(_descriptionText, _commonDisplayData->DescriptionTextKey);
    ShowText(_additionalText, _commonDisplayData->AdditionalTextKey);
    if (!_saleLabelRoot || !_saleText)
        return;
    const bool isMore = ShouldShowAddedValueLabel();
    _saleLabelRoot->SetActive(isMore);
    // Key and amount are captured by value, so the text can be formatted after this method has
    // returned without touching the pop-up or the promotion. With an empty key the label is still
    // shown, with the text it already had.
    if (isMore && !_commonDisplayData->AddedValueTextKey.empty())
        _saleText->SetText(
            [key = _commonDisplayData->AddedValueTextKey, amount = _promotionData->AdvertisedAddedValueAmount] {
                return AppManagers::Localization().FormatString(key, amount);
            });
}
bool PromotionPopup::ShouldShowAddedValueLabel() const { return _promotionData->AdvertisedAddedValueAmount > 0; }

void PromotionPopup::SetBanner() {
    if (!_bannerRoot || !_promotionDisplayData)
        return;
    // Banners are matched by object name, so a template's name must equal the BannerType in the
    // data. Without a match no banner is made. The template itself stays untouched: its copy is
    // placed under _bannerRoot and gets the promotion.
    const auto found = std::ranges::find_if(
        _availableBanners, [&](const auto& banner) { return banner->Name() == _promotionDisplayData->BannerType; });
    if (found != _availableBanners.end())
        Engine::Copy(**found, _bannerRoot.Get()).SetData(*_promotionData);
}
void PromotionPopup::ApplyColorSchema() {
    if (_colorSchemaReceiver)
        _colorSchemaReceiver->ApplySchema(_commonDisplayData->ColorSchema);
    else
        UiLog().Warning("The pop-up \"" + Name() + "\" has no receiver for the colours of promotions.");
}
void PromotionPopup::CloseView() { UIManager::Instance()->NavigationManager().GoBack(); }

void Describe(Engine::TypeBuilder<PromotionPopupBanner>& type) {
    type.Base<Engine::Component>().Operation("Hide", &PromotionPopupBanner::Hide);
}
void Describe(Engine::TypeBuilder<PromotionPopup>& type) {
    using Engine::MayBeNone;
    using Self = PromotionPopup;
    // Optional fields are checked before use in this class. The purchase flow, the reward view
    // system and the view library are not optional, because derived pop-ups dereference them
    // unchecked.
    type.Base<Slice>()
        .Field<&Self::_timeIndicator>(MayBeNone())
        .Field<&Self::_headlineText>(MayBeNone())
        .Field<&Self::_descriptionText>(MayBeNone())
        .Field<&Self::_additionalText>(MayBeNone())
        .Field<&Self::_saleLabelRoot>(MayBeNone())
        .Field<&Self::_saleText>(MayBeNone())
        .Field<&Self::_bannerRoot>(MayBeNone())
        .Field<&Self::_availableBanners>()
        .Field<&Self::_colorSchemaReceiver>(MayBeNone())
        .Field<&Self::_purchaseButton>(MayBeNone())
        .Field<&Self::_purchaseFlowController>()
        .Field<&Self::_rewardViewSystem>()
        .Field<&Self::_viewConfigLibrary>()
        .Field<&Self::_debug>()
        .Operation("CloseView", &Self::CloseView);
}
static const Engine::Described<PromotionPopupBanner> promotionPopupBanner;
static const Engine::Described<PromotionPopup> promotionPopup;

}  // namespace QARVO::Dunrail
