/*
 * Fills the home screen's offer buttons from the promotion data and runs the countdown on each.
 * ShowPromotions is the way in: it hands valid, not yet owned promotions to the buttons in list
 * order, then shows or hides the companion and box buttons by what the player has. A button that
 * gets a promotion is activated first and given its data second, since enabling it resets its
 * timer. From then on it watches its own end time and hides itself, and the next ShowPromotions
 * deals out the buttons anew.
 */
#include "Screens/Home/PromotionButtons.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Characters.h"
#include "GameData/Records/Promotions.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Economy/FreeStuffManager.h"
#include "Meta/Economy/ShopManager.h"
#include "Meta/LiveOps/SchedulerManager.h"
#include "Screens/Rewards/UIItemVisualsSystem.h"
#include "Screens/Shop/PromotionsHelper.h"
#include "Screens/Shop/PurchaseFlowController.h"
#include "UI/Controls/Buttons.h"
#include "UI/Looks/ImageLoader.h"
#include "UI/Navigation/ViewConfigLibrary.h"
#include "UI/Readouts/TimeWidgets.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

// The timer starts hidden each time the button is enabled, so a promotion without one does not
// inherit the display of the promotion before it. SetEndTime must therefore come after activation.
void PromotionMenuButton::OnEnabled() { _timeIndicator->Object().SetActive(false); }
void PromotionMenuButton::OnUpdate() {
    // The indicator's active state doubles as the flag for "has an end": while it is hidden,
    // _endTime is not read and the button stays.
    if (!_timeIndicator->Object().IsActive())
        return;
    const Engine::TimeSpan left = _endTime - AppCore::ClientTime();
    // The exact end already counts as over. With two seconds left the indicator shows them; at
    // zero the whole button goes, and with it the indicator.
    if (left.ticks <= 0)
        Object().SetActive(false);
    else
        _timeIndicator->SetTimeSpan(left);
}
void PromotionMenuButton::SetEndTime(Engine::DateTime endTime) {
    _endTime = endTime;
    _timeIndicator->Object().SetActive(true);
}
void PromotionMenuButton::SetAction(std::function<void()> action) {
    // The old subscription ends first, even if no new action follows. Otherwise a reused button
    // would still open its former promotion.
    _click.End();
    if (action)
        _click = _button->OnClick.Subscribe({this, std::move(action)});
}
void PromotionMenuButton::SetData(const Meta::Data::HomeButtonPromotionDisplayData& display,
                                  Meta::Data::ScheduledPromotionData& promotion) {
    if (_backgroundImage)
        _backgroundImage->SetSprite(_itemVisualsSystem->GetBackground(display.BackgroundImageId));
    SetAction(PromotionsHelper::GetAction(*_viewConfigLibrary, _purchaseFlowController, display, promotion, false));
    // Without ShowTimer no end time is set, and the button does not hide by itself when the time
    // slot is over.
    if (display.ShowTimer)
        SetEndTime(AppManagers::Scheduler().GetTimeSlotStatus(promotion.TimeSlotData).EndTime);
    _widgetIconLoader->Request(display.IconId, _defaultIcon);
}

void PromotionsButtonWidget::ShowPromotions() {
    ShowGenericPromotions();
    ShowZentrikPromotion();
    ShowFreeTokenButton();
}
void PromotionsButtonWidget::ShowGenericPromotions() {
    // All are hidden up front, so buttons left over after the loop, or when there is no promotion
    // data, do not show an earlier offer.
    for (const auto& button : _promotionButtons)
        button->Object().SetActive(false);
    auto* const promotions = Meta::GameDataManager::Instance().Promotions();
    if (!promotions)
        return;
    const Meta::ShopManager& shop = AppManagers::Shop();
    auto button = _promotionButtons.begin();
    for (Meta::Data::ScheduledPromotionData* const promotion : promotions->AllPromotions) {
        // List order decides who gets a place: with three buttons and five valid promotions, the
        // first three are shown.
        if (button == _promotionButtons.end())
            return;
        // The validity check has to stay first, as PromotionData is dereferenced only once it has
        // passed. A promotion skipped here uses up no button.
        if (!shop.IsValidPromotion(promotion, Meta::Data::DisplayInfoType::HomeButton) ||
            shop.ArePromotionProductsOwned(*promotion->PromotionData))
            continue;
        (*button)->Object().SetActive(true);
        (*button)->SetData(*promotion->PromotionData->HomeButtonPromotionDisplayData, *promotion);
        ++button;
    }
}
/// Whoever is meant to join first is offered until he has joined.
void PromotionsButtonWidget::ShowZentrikPromotion() {
    if (!_zentrikButton)
        return;
    const auto* const characters = Meta::GameDataManager::Instance().Characters();
    // Missing character data, missing defaults and an unknown character all end as null, which
    // hides the button below.
    const auto companion =
        characters && characters->DefaultCharacters
            ? AppManagers::Characters().GetCharacter(characters->DefaultCharacters->FirstIAPCharacterID)
            : nullptr;
    _zentrikButton->SetActive(companion && !companion->IsOwned());
}
void PromotionsButtonWidget::ShowFreeTokenButton() {
    _freeTokenBoxButton->SetActive(!AppManagers::FreeStuff().HasCollectedFreeTokenBox());
}

// Only what content sets is listed; _endTime and _click belong to the running button. MayBeNone
// marks the one reference that SetData tests before use.
void Describe(Engine::TypeBuilder<PromotionMenuButton>& type) {
    using Self = PromotionMenuButton;
    type.Base<Engine::Component>()
        .Field<&Self::_timeIndicator>()
        .Field<&Self::_button>()
        .Field<&Self::_backgroundImage>(Engine::MayBeNone())
        .Field<&Self::_widgetIconLoader>()
        .Field<&Self::_defaultIcon>()
        .Field<&Self::_viewConfigLibrary>()
        .Field<&Self::_purchaseFlowController>()
        .Field<&Self::_itemVisualsSystem>();
}
void Describe(Engine::TypeBuilder<PromotionsButtonWidget>& type) {
    using Self = PromotionsButtonWidget;
    type.Base<Engine::Component>()
        .Field<&Self::_promotionButtons>()
        .Field<&Self::_zentrikButton>(Engine::MayBeNone())
        .Field<&Self::_freeTokenBoxButton>();
}
static const Engine::Described<PromotionMenuButton> promotionMenuButton;
static const Engine::Described<PromotionsButtonWidget> promotionsButtonWidget;

}  // namespace QARVO::Dunrail
