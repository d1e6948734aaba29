/*
 * Chooses and queues the view for a missing currency and keeps track of the ones that are open in
 * _shown. ShowWithProduct drops closed views, picks a view, fills its state, pauses the run if
 * need be and queues the navigation. Dismiss goes back one view and lifts the pause, but only one
 * that this system raised.
 */
#include "Screens/Shop/NotEnoughCurrencySystem.h"

#include "Engine/Task.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Variables/Variables.h"
#include "UI/Navigation/NavigationManager.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {

using Meta::CurrencyType;

void NotEnoughCurrencySystem::OnEnabled() {
    DataAssetSystem::OnEnabled();
    _shown.clear();
    _isPausedByThis = false;
}

void NotEnoughCurrencySystem::ForgetClosedViews() {
    // One that is still opening can't be closed yet, and must not be forgotten.
    const NavigationManager& navigation = UIManager::Instance()->NavigationManager();
    // Views can also be closed without Dismiss, so _shown may be out of date and is cleaned before
    // it is used.
    std::erase_if(_shown, [&](const auto& context) { return !navigation.Knows(context); });
}
// Coins and keys share a view, so a second request while it is open gets the one meant to lie
// above it. The result may be none, which the caller must check.
const Engine::Ref<ViewConfig>& NotEnoughCurrencySystem::ViewFor(CurrencyType currency) const {
    if (currency == CurrencyType::Coins || currency == CurrencyType::Keys) {
        const bool isOpen =
            std::ranges::find(_shown, _notEnoughCoinsOrKeysView, &NavigationContext::GetViewConfig) != _shown.end();
        return isOpen ? _notEnoughCoinsOrKeysAboveView : _notEnoughCoinsOrKeysView;
    }
    return currency == CurrencyType::EventCoins ? _notEnoughEventCoinsView : _notEnoughOtherCurrencyView;
}
void NotEnoughCurrencySystem::PauseRun(CurrencyType currency) {
    const bool isMissedInRun = currency != CurrencyType::Coins && currency != CurrencyType::Keys;
    // A run that is already paused is left alone and _isPausedByThis stays false, so Dismiss won't
    // resume what something else has stopped.
    if (!isMissedInRun || _isPausedByThis || !_isInPlayVariable->Value() || _isGamePaused->Value())
        return;
    _isPausedByThis = true;
    _pauseEvent->Raise();
}

void NotEnoughCurrencySystem::ShowWithProduct(CurrencyType currency, int amountNeeded,
                                              const Meta::Data::ProductData* product, Callback callback) {
    // Must come before ViewFor, which would otherwise take a closed view for an open one and pick
    // the one above.
    ForgetClosedViews();
    const View& view = ViewFor(currency);
    if (!view) {  // nothing can be had, so he stays short of it
        // Posted, so the caller isn't called back while still inside its own call to Show.
        if (callback)
            Engine::Post([answer = std::move(callback)] { answer(false); });
        return;
    }
    auto state = std::make_shared<NotEnoughCurrencyStateInfo>();
    state->Product = product;
    state->AmountNeeded = amountNeeded;
    state->CurrencyType = currency;
    // Filled before the new context joins _shown, so it names only the views below. Each context
    // there was given its state before it was added, hence no null check.
    for (const auto& below : _shown)
        state->MissingBelow.push_back(below->Get<NotEnoughCurrencyStateInfo>()->CurrencyType);
    // Has to be read before the next line moves the callback away.
    state->DismissWhenClosing = !callback;
    state->Callback = std::move(callback);
    auto context = std::make_shared<NavigationContext>(view);
    context->Set(std::move(state));
    _shown.push_back(context);

    PauseRun(currency);
    // The pause has just opened a view of its own. Refused for that, this one would leave a run that nobody
    // resumes.
    UIManager::Instance()->NavigationManager().QueueNavigation(std::move(context), true);
}
void NotEnoughCurrencySystem::Dismiss(bool unpause) {
    ForgetClosedViews();
    if (!_shown.empty())  // else there was no view to close
        UIManager::Instance()->NavigationManager().GoBack();
    // The exchange clears the flag, so one pause is lifted once. Dismiss(false) leaves it set, and
    // a later Dismiss(true) still resumes the run.
    if (unpause && std::exchange(_isPausedByThis, false))
        _unpauseEvent->Raise();
}

static void Describe(Engine::TypeBuilder<NotEnoughCurrencyStateInfo>& type) {  // for previews
    type.Base<StateInfo>()
        .Field<&NotEnoughCurrencyStateInfo::AmountNeeded>()
        .Field<&NotEnoughCurrencyStateInfo::CurrencyType>()
        .Field<&NotEnoughCurrencyStateInfo::MissingBelow>();
}
void Describe(Engine::TypeBuilder<NotEnoughCurrencySystem>& type) {
    using Self = NotEnoughCurrencySystem;
    type.Base<Common::DataAssetSystem>()
        .Field<&Self::_notEnoughEventCoinsView>()
        .Field<&Self::_notEnoughCoinsOrKeysView>()
        .Field<&Self::_notEnoughCoinsOrKeysAboveView>()
        .Field<&Self::_notEnoughOtherCurrencyView>()
        .Field<&Self::_pauseEvent>()
        .Field<&Self::_unpauseEvent>()
        .Field<&Self::_isInPlayVariable>()
        .Field<&Self::_isGamePaused>();
}
static const Engine::Described<NotEnoughCurrencyStateInfo> notEnoughCurrencyStateInfo;
static const Engine::Described<NotEnoughCurrencySystem> notEnoughCurrencySystem;

}  // namespace QARVO::Dunrail
