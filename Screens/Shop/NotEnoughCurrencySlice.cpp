/*
 * Gives pop-ups that sell a missing currency their common opening and closing. PrepareShow takes
 * the state from the navigation context, or makes one for the _usual currency, so _stateInfo is
 * never null afterwards. Close dismisses the view if the state asks for it, then tells the
 * callback whether _boughtCurrency was set.
 */
#include "Screens/Shop/NotEnoughCurrencySlice.h"

#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Screens/Shop/NotEnoughCurrencySystem.h"
#include "Screens/Shop/PurchaseFlowController.h"

namespace QARVO::Dunrail {

void NotEnoughCurrencySlice::PrepareShow() {
    Slice::PrepareShow();
    _back = ListenOnTop(_androidBackButtonEvent, [this] { Close(); });
    _stateInfo = NavigationContext()->TryGet<NotEnoughCurrencyStateInfo>();
    if (_stateInfo)
        return;
    _stateInfo = std::make_shared<NotEnoughCurrencyStateInfo>();
    _stateInfo->CurrencyType = _usual;
}
void NotEnoughCurrencySlice::PrepareHide() {
    Slice::PrepareHide();
    _back.End();
}
void NotEnoughCurrencySlice::Close() {
    const std::shared_ptr<NotEnoughCurrencyStateInfo> state = _stateInfo;  // dismissing may end this slice
    // Read before Dismiss for the same reason as the state: afterwards the members may be gone,
    // and the callback still needs the answer.
    const bool hasBought = _boughtCurrency;
    if (state->DismissWhenClosing)
        _notEnoughCurrencySystem->Dismiss(true);
    if (state->Callback)
        state->Callback(hasBought);
}

void Describe(Engine::TypeBuilder<NotEnoughCurrencySlice>& type) {
    using Self = NotEnoughCurrencySlice;
    type.Base<Slice>()
        .Field<&Self::_notEnoughCurrencySystem>()
        .Field<&Self::_purchaseFlowController>()
        .Field<&Self::_androidBackButtonEvent>()
        .Operation("Close", &Self::Close);
}
static const Engine::Described<NotEnoughCurrencySlice> notEnoughCurrencySlice;

}  // namespace QARVO::Dunrail
