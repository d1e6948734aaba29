/*
 * Shows on the home screen the runner the player could get next, with picture, price and savings.
 * ChooseNext picks him from the characters not yet owned, by how much of the price is saved.
 * Refresh puts the choice on screen and runs again whenever wallet, collection, language, game
 * data or profile change. Preferences remember the day on which a runner was first offered as
 * affordable, so that he makes room for another the day after. Look and Inspect then lead on with
 * the runner chosen last.
 */
#include "Screens/Home/NextRunner.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Characters.h"
#include "Meta/Collection/CharactersManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Models/ContentRenderImages.h"
#include "Screens/Shop/PriceDisplay.h"
#include "Screens/Shop/PromotionStateInfos.h"
#include "Screens/StateInfos.h"
#include "UI/Navigation/ViewConfig.h"
#include "UI/Readouts/ProgressBar.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Meta::AppManagers;
using Meta::AvailableCharacter;

/// Of those whom coins or keys bring: tokens and tickets have screens of their own.
static const Meta::Currency* PriceOf(const AvailableCharacter& runner) {
    const auto* const product = runner.GetProduct(runner.GetSkinId(0));
    const bool isForSale = product && (product->Cost.CurrencyType == Meta::CurrencyType::Coins ||
                                       product->Cost.CurrencyType == Meta::CurrencyType::Keys);
    // The price must be above zero, as ShareSaved divides by it. Null means that the runner is not
    // offered here at all.
    return isForSale && product->Cost.Value > 0 ? &product->Cost : nullptr;
}
static int BalanceFor(const Meta::Currency& price) {
    return Meta::ProfileManager::Current()->Wallet.GetCurrency(price.CurrencyType);
}
/// From 0 to 1.
static float ShareSaved(const Meta::Currency& price) {
    // 7 of 25 gives 0.28; 30 of 25 would give 1.2 and is held at 1, so that "affordable" can be
    // tested as a share of 1.
    return std::min(static_cast<float>(BalanceFor(price)) / static_cast<float>(price.Value), 1.0f);
}
/// "7/25", or "1.7k/5k".
static std::string SavedOf(const Meta::Currency& price) {
    const int balance = BalanceFor(price);
    // From 1000 on the integer division rounds down to hundreds: 1740 becomes 1700, and 4990 of
    // 5000 becomes 4900, so a price just missed does not look reached.
    return LocalizationHelper::ShortenValue(balance < 1000 ? balance : balance / 100 * 100) + '/' +
           LocalizationHelper::ShortenValue(price.Value);
}

// Whoever could have had him for a day wants somebody else, until he has to save for him again.

static int Today() { return (AppCore::ClientTime().Date() - Engine::DateTime()).DaysPart(); }
static std::string DayOfOffer(const AvailableCharacter& runner) { return "RunnerOfferedOnDay/" + runner.ID(); }
static bool IsPassedOver(const AvailableCharacter& runner) {
    // Without an entry the default is today, which is not before today, so he is not passed over.
    // Stored on day 100, he is still offered on day 100 and passed over from day 101.
    return Engine::Preferences::GetInt(DayOfOffer(runner), Today()) < Today();
}

/// Whoever is meant to join first, until he is there; then, unless only he is offered, the one who is closest to
/// joining.
static std::shared_ptr<AvailableCharacter> ChooseNext(bool isOnlyFirst) {
    const auto* const all = Meta::GameDataManager::Instance().Characters();
    if (all && all->DefaultCharacters) {
        // The first one is returned without a look at IsPassedOver, so he stays on offer however
        // long he has been affordable.
        auto first = AppManagers::Characters().GetCharacter(all->DefaultCharacters->FirstIAPCharacterID);
        if (first && !first->IsOwned() && PriceOf(*first))
            return first;
    }
    if (isOnlyFirst)
        return nullptr;
    std::shared_ptr<AvailableCharacter> next;
    // Below any share, so that a runner for whom nothing is saved yet can still be chosen.
    float saved = -1.0f;
    for (const auto& runner : AppManagers::Characters().GetAvailableCharacters()) {
        const auto* const price = PriceOf(*runner);
        if (!price || runner->IsOwned())
            continue;
        const float share = ShareSaved(*price);
        // This comes before the check for being passed over: once the balance has dropped below
        // the price his entry goes, and he can be chosen again in this very pass.
        if (share < 1.0f)
            Engine::Preferences::Delete(DayOfOffer(*runner));
        // An equal share does not replace the earlier runner, so the order of the list settles
        // ties. With shares 0.28, 1.0 (passed over) and 0.6 the third wins; if everybody is passed
        // over, nobody is chosen.
        if (share <= saved || IsPassedOver(*runner))
            continue;
        next = runner;
        saved = share;
    }
    return next;
}

void NextRunner::OnEnabled() {
    // The picture needs its camera and stand before Refresh below asks it to show somebody.
    _picture->SetRenderElements(_camera, _stand);
    // The events carry different arguments; the generic handler drops them all, since Refresh
    // reads everything anew.
    const auto listen = [this](auto& event) {
        _subscriptions.push_back(event.Subscribe({this, [this](const auto&...) { Refresh(); }}));
    };
    listen(Meta::ProfileManager::Current()->Wallet.OnCurrencyUpdated);
    listen(AppManagers::Characters().OnCharacterAdded);
    listen(AppManagers::Localization().OnLocalizationLoaded);
    listen(Meta::GameDataManager::Instance().OnGameDataProcessed);  // a sale begins or ends
    listen(AppManagers::Profiles().OnProfileMerged);                // he may have joined on another device
    Refresh();
}
void NextRunner::OnDisabled() {
    _subscriptions.clear();
    _picture->Cleanup();
}
void NextRunner::Refresh() {
    _next = ChooseNext(_isOnlyFirst);
    Object().SetActive(_next != nullptr);
    if (!_next)
        return;
    // ChooseNext returns only runners that have a price, so the pointer can be followed unchecked.
    const Meta::Currency& price = *PriceOf(*_next);
    const float saved = ShareSaved(price);
    // Refresh runs at each change of the wallet, so the same runner is not set up again.
    if (_picture->CurrentCharacter().Character != _next->ID())
        _picture->ShowCharacter(_next->ID(), _next->GetSkinId(0), OutfitVisualMode::Menu, true);
    _name->SetText(LocalizationHelper::GetCharacterName(_next->ID()));
    _progress->Set(saved);
    _progress->UpdateVisuals(true);
    const bool isAffordable = saved >= 1.0f;
    // Once he is affordable the plain price is enough; before that the text tells saved and
    // needed, as "7/25".
    _price->SetTokenPrice(price, 0, isAffordable ? LocalizationHelper::ToFormattedNumber(price.Value) : SavedOf(price));
    _affordable->SetActive(isAffordable);
    // Only the first day is written. A later refresh must not move it on, or the runner would not
    // count as passed over; ChooseNext deletes it when he has to be saved for again.
    if (const std::string day = DayOfOffer(*_next); isAffordable && !Engine::Preferences::Has(day))
        Engine::Preferences::SetInt(day, Today());
}
// Needs a chosen runner, as does Inspect: neither checks `_next`. They lead to the same `_view`
// and differ in the state they hand over, the ids of runner and outfit here, the runner himself
// there.
void NextRunner::Look() {
    auto state = std::make_shared<CharactersPanelStateInfo>();
    state->AutoSelectCharacter = Meta::CharacterOutfitIdentifier(_next->ID(), _next->GetSkinId(0));
    _view->NavigateToHere(std::move(state));
}
void NextRunner::Inspect() {
    auto state = std::make_shared<SkinnableItemPurchasePopupStateInfo>();
    state->Item = _next;
    _view->NavigateToHere(std::move(state));
}

void Describe(Engine::TypeBuilder<NextRunner>& type) {
    type.Base<Engine::Component>()
        .Field<&NextRunner::_picture>()
        .Field<&NextRunner::_camera>()
        .Field<&NextRunner::_stand>()
        .Field<&NextRunner::_name>()
        .Field<&NextRunner::_progress>()
        .Field<&NextRunner::_price>()
        .Field<&NextRunner::_affordable>()
        .Field<&NextRunner::_view>()
        .Field<&NextRunner::_isOnlyFirst>()
        .Operation("Look", &NextRunner::Look)
        .Operation("Inspect", &NextRunner::Inspect);
}
static const Engine::Described<NextRunner> nextRunner;

}  // namespace QARVO::Dunrail
