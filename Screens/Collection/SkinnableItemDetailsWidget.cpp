/*
 * Shows one item with its names, skin buttons and action button, and the event or offer that goes
 * with it. DisplayItem stores the wanted skin, and for a new item Populate builds the buttons and
 * selects the matching one by the same method that a tap uses. From there ShowSkinDetails updates
 * the action button, then the event parts, and at last tells its listeners. The current item, the
 * selected skin and the selected button are shared by these steps, so each is stored before the
 * step that reads it.
 */
#include "Screens/Collection/SkinnableItemDetailsWidget.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "GameData/Records/Products.h"
#include "Meta/Economy/ShopManager.h"
#include "Meta/LiveOps/LiveEventsManager.h"
#include "Meta/LiveOps/SchedulerManager.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Screens/Collection/EventNameWidget.h"
#include "Screens/Run/AddedMultipliers.h"
#include "UI/Readouts/Breadcrumbs.h"
#include "UI/Readouts/TimeWidgets.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

// The item must not be null. Items are compared by ID: another object with the same ID counts as
// the one already shown and only causes a refresh.
void SkinnableItemDetailsWidget::DisplayItem(const ItemPointer& item, const std::string& selectedSkinId) {
    const ItemPointer shown = Item();
    const bool isNew = !shown || shown->ID() != item->ID();
    // An empty id stands for the first skin. It is set this early because Populate finds the
    // button to select by it.
    _selectedSkin = selectedSkinId.empty() ? item->GetSkinId(0) : selectedSkinId;
    if (!isNew)
        return Refresh();
    SetItem(item);
    LoadAndShowItem();
    Populate();
}
// Without an item, the next DisplayItem counts as new and fills everything again, even for the
// same ID.
void SkinnableItemDetailsWidget::OnDisabled() {
    _itemNameText->Clean();
    _skinNameText->Clean();
    _actionButton->Object().SetActive(false);
    SetItem(nullptr);
}
void SkinnableItemDetailsWidget::SetVisible(bool visible) { Object().SetActive(visible); }
void SkinnableItemDetailsWidget::HideSkinButtons() { _skinButtonsRoot->SetActive(false); }

// Skins

void SkinnableItemDetailsWidget::Populate() {
    const ItemPointer item = Item();
    _itemNameText->SetText([this] { return GetLocalizedItemName(); });
    _actionButton->Object().SetActive(true);
    // Has to come before a skin is selected below, as the action button refreshes only when it has
    // both.
    _actionButton->Initialize(item);

    const int skins = item->SkinCount();
    _skinButtonsRoot->SetActive(skins != 1);
    // A single skin leaves nothing to choose, so the buttons are hidden. The first is still built
    // and selected, because selecting it is what shows the skin's details.
    if (skins == 1) {
        BuildSkinButton(*_skinButtons.front(), 0);
        return HandleSkinButtonSelected(*_skinButtons.front());
    }
    // A copy, since HandleSkinButtonSelected writes the member while the loop still compares with
    // it.
    const std::string selected = _selectedSkin;
    for (int i = 0; i < std::ssize(_skinButtons); ++i) {
        NonConsumableItemSkinButton& button = *_skinButtons[i];
        // Spare buttons are switched off: with 3 skins and 5 buttons, those at 3 and 4.
        if (i >= skins) {
            button.Object().SetActive(false);
            continue;
        }
        BuildSkinButton(button, i);
        if (item->GetSkinId(i) == selected)
            HandleSkinButtonSelected(button);
    }
}
NonConsumableItemSkinButton::SelectedCallback SkinnableItemDetailsWidget::SkinButtonCallback() {
    // The reference is checked at each call, so a tap does nothing once the widget is gone or has
    // no item.
    return [self = Engine::Ref(this)](NonConsumableItemSkinButton& button) {
        if (self && self->Item())
            self->HandleSkinButtonSelected(button);
    };
}
void SkinnableItemDetailsWidget::HandleSkinButtonSelected(NonConsumableItemSkinButton& button) {
    // The old frame goes off before the new one comes on. The other way round, a second tap on the
    // same button would leave it without a frame.
    if (_selectedSkinButton)
        _selectedSkinButton->SetSelectionState(false);
    _selectedSkinButton = button;
    button.SetSelectionState(true);
    _selectedSkin = button.SkinId();
    ShowSkinDetails(_selectedSkin);
    // Cleared only after the details are shown, where the action button's badge is synced to this
    // same node.
    if (const auto& node = button.NotificationNode())
        node->ClearNotification();
}

void SkinnableItemDetailsWidget::ShowSkinDetails(const std::string& skinId) {
    const bool hasName = ShouldShowSkinName(skinId);
    _skinNameText->Object().SetActive(hasName);
    if (hasName)
        _skinNameText->SetText([this] { return GetLocalizedSkinName(); });
    // Comes before the event part, because ShowOfferTimer asks the action button what it sells for
    // this skin.
    UpdateActionButton(skinId);
    HideEventElements();
    const std::string event = GetCurrentEventId();
    // An event comes before promotions, which are looked at only when there is none. The timer
    // thus has one source at a time.
    if (event.empty()) {
        ShowPromotionElements();
    } else {
        ShowEventBanner();
        if (const auto* data = AppManagers::LiveEvents().GetEventData(event))
            ShowOfferTimer(data->TimeSlot);
    }
    // Raised last, so listeners find the action button and event parts already up to date.
    OnSelectionSkinChanged.Raise(skinId);
}
void SkinnableItemDetailsWidget::UpdateActionButton(const std::string& skinId) {
    _actionButton->SetSelectedSkin(skinId);
    const auto& badge = _actionButton->ButtonNotificationNode();
    if (badge && _selectedSkinButton && _selectedSkinButton->NotificationNode())
        badge->SyncToNode(*_selectedSkinButton->NotificationNode());
}

// Events and offers

void SkinnableItemDetailsWidget::HideEventElements() {
    if (_scoreMultiplierGroup)
        _scoreMultiplierGroup->SetActive(false);
    _eventBanner->SetActive(false);
    _offerTimer->Object().SetActive(false);
}
void SkinnableItemDetailsWidget::ShowEventBanner() {
    const ItemPointer item = Item();
    _eventName->ShowItemEventName(item.get());
    _eventBanner->SetActive(true);
    if (!_scoreMultiplierGroup)
        return;
    // A total of 0 keeps the group hidden. Above 0 the multiplier widget is filled too, so content
    // that has the group needs that widget.
    const bool isMore = AppManagers::ScoreMultiplier().GetItemTotalMultiplierValue(item->ID(), MultiplierType()) > 0;
    _scoreMultiplierGroup->SetActive(isMore);
    if (isMore)
        _multiplierWidget->SetItemMultipliers(item->ID(), MultiplierType());
}
void SkinnableItemDetailsWidget::ShowOfferTimer(const std::string& timeSlotId) {
    // If the skin's own product is "a" and the button sells "b", the timer stays off. If either is
    // null, they don't count as different.
    const Meta::Data::ProductData* const own = Item()->GetProduct(_selectedSkin);
    const Meta::Data::ProductData* const sold = _actionButton->Product();
    const bool isAnotherOffer = own && sold && own->Id != sold->Id;  // the event doesn't end that one
    if (Item()->IsOwned() || isAnotherOffer)
        return _offerTimer->Object().SetActive(false);
    const Meta::TimeSlotStatus slot = AppManagers::Scheduler().GetTimeSlotStatus(timeSlotId);
    // The timer then stays off, as HideEventElements left it.
    if (!slot.Happening)
        return;
    _offerEnd = slot.EndTime;
    _offerTimer->SetTargetTime(_offerEnd);
    _offerTimer->Object().SetActive(true);
}
void SkinnableItemDetailsWidget::ShowPromotionElements() {
    // The first product on promotion decides, whichever skin is selected; null entries are passed
    // over.
    for (const Meta::Data::ProductData* product : Item()->GetSkinProducts()) {
        Meta::Data::ScheduledPromotionData* promotion = nullptr;
        if (product && AppManagers::Shop().IsPromotionProduct(product->Id, promotion))
            return ShowOfferTimer(promotion->TimeSlot);
    }
}
void SkinnableItemDetailsWidget::OnUpdate() {
    // While the timer is off, the stored end may still be that of an earlier skin, so it isn't
    // used.
    if (_offerTimer->Object().IsActive())
        _offerTimer->SetTargetTime(_offerEnd);
}

void Describe(Engine::TypeBuilder<SkinnableItemDetailsWidget>& type) {
    using Self = SkinnableItemDetailsWidget;
    type.Base<Engine::Component>()
        .Field<&Self::OnSelectionSkinChanged>()
        .Field<&Self::_itemNameText>()
        .Field<&Self::_skinNameText>()
        .Field<&Self::_skinButtonsRoot>()
        .Field<&Self::_skinButtons>()
        .Field<&Self::_actionButton>(Engine::MayBeNone())  // each screen has its own
        .Field<&Self::_eventBanner>()
        .Field<&Self::_eventName>()
        .Field<&Self::_scoreMultiplierGroup>(Engine::MayBeNone())
        .Field<&Self::_multiplierWidget>(Engine::MayBeNone())
        .Field<&Self::_offerTimer>();
}
static const Engine::Described<SkinnableItemDetailsWidget> skinnableItemDetailsWidget;

}  // namespace QARVO::Dunrail
