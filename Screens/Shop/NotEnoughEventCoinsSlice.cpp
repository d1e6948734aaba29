/*
 * Sells the event coins that a player lacks for a product, for a price in keys. PrepareShow
 * previews the product, works out the gap between its price and the balance, and turns that into
 * keys with KeyCost. OnBuyMissingEventCoins builds a product from those two numbers and hands it
 * to the purchase flow. On success it sets _boughtCurrency and calls the inherited Close, which
 * passes the result on.
 */
#include "Screens/Shop/NotEnoughEventCoinsSlice.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationManager.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Hunts.h"
#include "GameData/Records/Products.h"
#include "Meta/Goals/SeasonHunt.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Models/ContentRenderImages.h"
#include "Screens/Season/EventCoins.h"
#include "Screens/Shop/NotEnoughCurrencySystem.h"
#include "Screens/Shop/PriceDisplay.h"
#include "Screens/Shop/PurchaseFlowController.h"
#include "UI/Readouts/TimeWidgets.h"

#include <cmath>

namespace QARVO::Dunrail {

using Meta::AppManagers;
using Meta::CurrencyType;
using Meta::Data::RewardType;

// What he wanted

template <class T>
void AbstractNotEnoughEventCoinsPreview<T>::SetRenderElements(const Engine::Ref<Engine::Camera>& renderCamera,
                                                              const Engine::Ref<Engine::Transform>& modelRoot) {
    // Shared by the board and the character preview, each of which supplies its own image through
    // RenderImage.
    RenderImage().SetRenderElements(renderCamera, modelRoot);
}
void NotEnoughEventCoinsBoardPreview::SetData(const Meta::BoardUpgradeIdentifier& id) {
    _renderImage->ShowBoard(id.Board, id.Upgrade);
}
IContentRenderImage& NotEnoughEventCoinsBoardPreview::RenderImage() const { return *_renderImage; }
void NotEnoughEventCoinsCharacterPreview::SetData(const Meta::CharacterOutfitIdentifier& id) {
    _renderImage->ShowCharacter(id.Character, id.Outfit, OutfitVisualMode::Menu, false);
}
IContentRenderImage& NotEnoughEventCoinsCharacterPreview::RenderImage() const { return *_renderImage; }

// The offer

NotEnoughEventCoinsSlice::NotEnoughEventCoinsSlice() : NotEnoughCurrencySlice(CurrencyType::EventCoins) {}
// Defaulted here, where ProductData is a complete type, which a unique_ptr such as _offer needs in
// order to delete what it holds.
NotEnoughEventCoinsSlice::~NotEnoughEventCoinsSlice() = default;

// An S-shaped curve that rises towards max when the constants are positive. With max 100,
// steepness 9 and sheerness 0.01, 0 missing coins cost 100 / (1 + 9) = 10 keys, 100 cost 24 and
// 500 cost 95. Rounding up makes part of a key cost a whole one.
int NotEnoughEventCoinsSlice::KeyCost(int missing, float max, float steepness, float sheerness) {
    return static_cast<int>(std::ceil(max / (1.0f + steepness * std::exp(-sheerness * static_cast<float>(missing)))));
}

void NotEnoughEventCoinsSlice::PrepareShow() {
    // Must come first, as it makes sure that _stateInfo is there for the lines below.
    NotEnoughCurrencySlice::PrepareShow();
    _eventCoinsTopBar->Init();
    const Meta::Data::ProductData* const wanted = _stateInfo->Product;
    if (!wanted || wanted->Items.empty())
        return;
    ShowWanted(*wanted);
    // Taken from the product's price and the present balance, not from the state's AmountNeeded. A
    // price of 800 with 650 in the wallet leaves 150.
    _missingEventCoins =
        wanted->Cost.Value - Meta::ProfileManager::Current()->Wallet.GetCurrency(wanted->Cost.CurrencyType);
    // The function captures the number itself and not this, so it can be called again without
    // needing the slice.
    _missingCoinsLocalized->SetText([missing = _missingEventCoins] {
        return AppManagers::Localization().FormatString("ui.eventCoins.eventCoinsNeeded", missing);
    });
    const auto* const hunts = Meta::GameDataManager::Instance().Hunts();
    // Without hunt data or a configuration in it, the default values of the configuration set the
    // price.
    const auto rates = hunts && hunts->SeasonHuntConfiguration ? *hunts->SeasonHuntConfiguration
                                                               : Meta::Data::SeasonHuntConfigurationData();
    _currency = {CurrencyType::Keys, KeyCost(_missingEventCoins, rates.KeysToEventCoinsMax,
                                             rates.KeysToEventCoinsSteepness, rates.KeysToEventCoinsSheerness)};
    _priceDisplay->SetPrice(_currency, false);
}
// Goes by the first item alone. A product that begins with something other than a board or a
// character gets no preview.
void NotEnoughEventCoinsSlice::ShowWanted(const Meta::Data::ProductData& product) {
    const Meta::Data::RewardItemData& item = product.Items.front();
    if (item.Type == RewardType::Hoverboard) {
        _boardWidget->Object().SetActive(true);
        _boardWidget->SetRenderElements(_renderCamera, _boardElementsRoot);
        _boardWidget->SetData(Meta::BoardUpgradeIdentifier::FromID(item.ID));
    } else if (item.Type == RewardType::Character) {
        _characterWidget->Object().SetActive(true);
        _characterWidget->SetRenderElements(_renderCamera, _characterElementsRoot);
        _characterWidget->SetData(Meta::CharacterOutfitIdentifier::FromID(item.ID));
    }
}
void NotEnoughEventCoinsSlice::UpdateSlice() {
    Slice::UpdateSlice();
    // Set on each update, so the timer follows a change of season. Without a season it keeps its
    // last target.
    if (const auto& season = AppManagers::SeasonHunt().CurrentSeasonHunt)
        _timeIndicator->SetTargetTime(season->TimeSlot.EndTime);
}

void NotEnoughEventCoinsSlice::OnBuyMissingEventCoins() {
    // With nothing missing there is nothing to charge for, so the view closes as a success and
    // skips the purchase flow.
    if (_missingEventCoins <= 0) {  // he has found the rest meanwhile
        _boughtCurrency = true;
        return Close();
    }
    // Kept in a member because the purchase flow gets only a raw pointer and reports back through
    // a callback; a local product would be gone when this method returns.
    _offer = std::make_unique<Meta::Data::ProductData>();
    _offer->Id = "EventCoinsForKeys";
    // The same value that the price display was given, so the player pays what he was shown.
    _offer->Cost = _currency;
    Meta::Data::RewardItemData coins;
    coins.Type = RewardType::Currency;
    coins.ID = "EventCoins";
    coins.Value = _missingEventCoins;
    _offer->Items = {coins};
    _purchaseFlowController->DoPurchase(_offer.get(),
                                        [this] {
                                            // Set before Close, which reads it for the answer. The
                                            // other callback is empty, so without a success
                                            // nothing here closes the view and the player can try
                                            // again.
                                            _boughtCurrency = true;
                                            Close();
                                        },
                                        {});
}

void Describe(Engine::TypeBuilder<NotEnoughEventCoinsBoardPreview>& type) {
    type.Base<Engine::Component>().Field<&NotEnoughEventCoinsBoardPreview::_renderImage>();
}
void Describe(Engine::TypeBuilder<NotEnoughEventCoinsCharacterPreview>& type) {
    type.Base<Engine::Component>().Field<&NotEnoughEventCoinsCharacterPreview::_renderImage>();
}
void Describe(Engine::TypeBuilder<NotEnoughEventCoinsSlice>& type) {
    using Self = NotEnoughEventCoinsSlice;
    // The base brings in the fields and the Close operation described for NotEnoughCurrencySlice,
    // so only this view's own are listed.
    type.Base<NotEnoughCurrencySlice>()
        .Field<&Self::_characterWidget>()
        .Field<&Self::_boardWidget>()
        .Field<&Self::_renderCamera>()
        .Field<&Self::_characterElementsRoot>()
        .Field<&Self::_boardElementsRoot>()
        .Field<&Self::_priceDisplay>()
        .Field<&Self::_missingCoinsLocalized>()
        .Field<&Self::_eventCoinsTopBar>()
        .Field<&Self::_timeIndicator>()
        .Operation("OnBuyMissingEventCoins", &Self::OnBuyMissingEventCoins);
}
static const Engine::Described<NotEnoughEventCoinsBoardPreview> eventCoinsBoardPreview;
static const Engine::Described<NotEnoughEventCoinsCharacterPreview> eventCoinsCharacterPreview;
static const Engine::Described<NotEnoughEventCoinsSlice> notEnoughEventCoins;

}  // namespace QARVO::Dunrail
