/*
 * Offers a player who is short of one currency up to WidgetCount ways to get it: an ad first, if
 * there is one, then packs. PrepareShow takes the shared state from the navigation context,
 * collects the matching packs in _widgets, sorts them by amount and lays them out. From then on
 * wallet events keep AmountNeeded in that state current, and ads, purchases, claimed rewards and
 * the close button read it. They end in Answer, which tells the waiting callback whether enough is
 * there. LayOutOffers runs again when the choice of ads changes.
 */
#include "Screens/Shop/NotEnoughCoinsOrKeysSlice.h"

#include "Ads/AdPlacementsManager.h"
#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Task.h"
#include "Engine/Types.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Events/EventChannel.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/General.h"
#include "GameData/Records/Products.h"
#include "Meta/Economy/FreeStuffManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Ads/AdWatchingControls.h"
#include "Screens/Shop/CharacterShopWidgets.h"
#include "Screens/Shop/NotEnoughCurrencySystem.h"
#include "Screens/Shop/PurchaseFlowController.h"
#include "UI/Navigation/UIManager.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Meta::AdPlacementOptionsId;
using Meta::AppManagers;
using Meta::CurrencyType;
using Meta::Data::RewardItemData;

// Gives the first item that pays this currency, or null. The result points into the product's own
// Items, so it lasts no longer than they do.
static const RewardItemData* FindItem(const Meta::Data::ProductData& product, CurrencyType currency) {
    const auto found = std::ranges::find_if(product.Items, [&](const RewardItemData& item) {
        return item.Type == Meta::Data::RewardType::Currency && Meta::Currency::ToCurrency(item.ID) == currency;
    });
    return found == product.Items.end() ? nullptr : &*found;
}
static void SetShown(const Engine::Ref<Engine::SceneObject>& object, bool isShown) {
    if (object)
        object->SetActive(isShown);
}

void NotEnoughCoinsOrKeysSlice::PrepareShow() {
    Slice::PrepareShow();
    _subscriptions.push_back(ListenOnTop(_androidBackButtonEvent, [this] { CloseButtonClicked(); }));
    _stateInfo = NavigationContext()->TryGet<NotEnoughCurrencyStateInfo>();
    if (!_stateInfo) {
        // The other methods use _stateInfo without a check, so a default one is made here. Its
        // callback just goes back, so the close button still works, but no offers are laid out.
        _stateInfo = std::make_shared<NotEnoughCurrencyStateInfo>();
        _stateInfo->Callback = [](bool) { UIManager::Instance()->NavigationManager().GoBack(); };
        return Engine::LogWarning("Not Enough Currency View did not recieve a valid stateInfo");
    }
    const CurrencyType currency = _stateInfo->CurrencyType;
    Meta::WalletModel& wallet = Meta::ProfileManager::Current()->Wallet;
    // The balance at which nothing is missing any more. With 300 coins in the wallet and 200 short
    // it is 500, and it stays there while the balance moves.
    _balanceNeeded = wallet.GetCurrency(currency) + _stateInfo->AmountNeeded;
    _subscriptions.push_back(
        wallet.OnCurrencyUpdated.Subscribe({this, &NotEnoughCoinsOrKeysSlice::HandleCurrencyUpdated}));
    _subscriptions.push_back(
        AppManagers::FreeStuff().OnRewardClaimed.Subscribe({this, &NotEnoughCoinsOrKeysSlice::HandlePageFollowed}));
    _currencyTypeText->SetText(Engine::Format(LocalizationHelper::GetString("ui.noCurrency.title"),
                                              LocalizationHelper::GetCurrencyName(currency)));
    ShowAmountNeeded();
    SetShown(_zentrikWidget, ZentrikShopWidget::IsOffered());
    SetShown(_coinsHeaderIcon, currency == CurrencyType::Coins);
    SetShown(_keysHeaderIcon, currency != CurrencyType::Coins);

    // Without shop data the title and the missing amount are already set, and the view simply has
    // no packs to show.
    const auto* const shop = Meta::GameDataManager::Instance().Shop();
    if (!shop)
        return;
    for (const auto& layout : shop->GetShopLayout()) {
        if (layout.Widgets.empty())
            return Engine::LogWarning("Not Enough Currency View was unable to fetch proper Shop Layout Data");
        AddCandidates(layout.Widgets);
    }
    // OrderOfOffers relies on rising amounts. The sort is stable, so packs that hold the same
    // amount stay in the order of the shop layout.
    std::ranges::stable_sort(_widgets, {}, [this](const Record* record) { return AmountIn(*record); });
    LayOutOffers();
}
void NotEnoughCoinsOrKeysSlice::PrepareHide() {
    Slice::PrepareHide();
    // Ends the wallet, reward, ad and back button handlers, which are bound to this slice. The
    // daily video subscription is kept apart from the list and has to be ended by itself.
    _subscriptions.clear();
    _dailyVideo.End();
}

void NotEnoughCoinsOrKeysSlice::HandleCurrencyUpdated(const Meta::Currency& balance, int /*change*/,
                                                      Meta::RewardOrigin /*origin*/) {
    if (balance.CurrencyType != _stateInfo->CurrencyType)
        return;
    // Reckoned from the whole balance and not from the change, so missed or repeated events can't
    // add up to an error. With 500 needed, a balance of 450 leaves 50, one of 600 leaves 0, and
    // spending down to 250 raises it to 250 again.
    _stateInfo->AmountNeeded = std::max(0, _balanceNeeded - balance.Value);
    ShowAmountNeeded();
}
/// Its card is still at work, and must not be gone yet.
void NotEnoughCoinsOrKeysSlice::HandlePageFollowed() {
    // By the time the posted call runs the view may be gone, so it holds a Ref and tests it.
    // AmountNeeded is read only then too, so wallet updates that arrive in between still count.
    Engine::Post([self = Engine::Ref(this)] {
        if (self && self->_stateInfo->AmountNeeded == 0)
            self->Answer();
    });
}
void NotEnoughCoinsOrKeysSlice::ShowAmountNeeded() {
    _currencyNeededText->SetText(Engine::Format(LocalizationHelper::GetUIFlowText("needed"),
                                                LocalizationHelper::ToFormattedNumber(_stateInfo->AmountNeeded),
                                                LocalizationHelper::GetCurrencyName(_stateInfo->CurrencyType)));
}

// What is offered

int NotEnoughCoinsOrKeysSlice::AmountIn(const Record& record) const {
    // Used without a null check, because AddCandidates lets only records into _widgets whose
    // product has an item of this currency.
    return FindItem(*record.Product, _stateInfo->CurrencyType)->Value;
}
// Keeps pointers to the records and no copies, so the shop layout must outlive _widgets.
void NotEnoughCoinsOrKeysSlice::AddCandidates(const std::vector<Record>& records) {
    const Meta::ProfileModel& profile = *Meta::ProfileManager::Current();
    const auto& claimed = profile.Shop.SocialMediaRewardsClaimed;
    for (const Record& record : records) {
        const Meta::Data::ProductData* const product = record.Product;
        // Leaves out packs paid for with something that a view below is already missing. If keys
        // are missing below and coins here, a coin pack that costs keys would only lead the player
        // round in a circle.
        if (!product || product->ProductType != Meta::Data::ProductType::CurrencyPack ||
            std::ranges::count(_stateInfo->MissingBelow, product->Cost.CurrencyType) > 0)
            continue;
        // A pack that can be had once counts as used up in two cases: the wallet owns it, or its
        // id is among the claimed social media rewards.
        if (product->CanOnlyBeBoughtOnce &&
            (profile.Wallet.OwnsProduct(product->Id) || std::ranges::count(claimed, product->Id) > 0))
            continue;
        for (const RewardItemData& item : product->Items)
            if (item.Type == Meta::Data::RewardType::Currency &&
                Meta::Currency::ToCurrency(item.ID) == _stateInfo->CurrencyType)
                _widgets.push_back(&record);
    }
}

// Returns every index and not only the ones that fit, so that LayOutOffers can move on to the next
// pack when one can't be shown. Empty amounts give an empty order.
std::vector<std::size_t> NotEnoughCoinsOrKeysSlice::OrderOfOffers(const std::vector<int>& amounts, int needed,
                                                                  bool hasKeysAd) {
    const std::size_t count = amounts.size();
    const std::size_t largest = hasKeysAd ? WidgetCount - 1 : WidgetCount;
    const auto enough = std::ranges::find_if(amounts, [&](int amount) { return amount >= needed; });
    // With amounts 100, 500, 1200, 3000 and 400 needed, the anchor is 1 and the order 1, 2, 3, 0.
    // With 5000 needed none is enough: the anchor is 4 - 3 = 1, or 4 - 2 = 2 with a keys ad, which
    // gives 2, 3, 1, 0. The min keeps the unsigned subtraction from wrapping when there are fewer
    // packs than places.
    const std::size_t anchor =
        enough != amounts.end() ? static_cast<std::size_t>(enough - amounts.begin()) : count - std::min(count, largest);
    std::vector<std::size_t> order;
    for (std::size_t i = anchor; i < count; ++i)
        order.push_back(i);
    // The test comes before the decrement, so an anchor of 0 ends the loop at once and the
    // unsigned index is never used after wrapping.
    for (std::size_t i = anchor; i-- > 0;)
        order.push_back(i);
    return order;
}
// Builds the row anew each time, so it can be called again whenever an ad drops out and a pack
// should take its place.
void NotEnoughCoinsOrKeysSlice::LayOutOffers() {
    // Runs backwards, so the indexes still to come stay right even if a destroyed child leaves its
    // parent at once.
    for (int i = _layoutRoot->ChildCount(); i-- > 0;)
        Engine::Destroy(_layoutRoot->Child(i).Object());
    int shown = AddAdOffer() ? 1 : 0;
    std::vector<int> amounts;
    for (const Record* record : _widgets)
        amounts.push_back(AmountIn(*record));
    const bool hasKeysAd = shown > 0 && _stateInfo->CurrencyType == CurrencyType::Keys;
    // A pack that AddPack turns down takes no place, and the next one in the order is tried until
    // the row is full.
    for (const std::size_t index : OrderOfOffers(amounts, _stateInfo->AmountNeeded, hasKeysAd))
        if (shown < WidgetCount && AddPack(index))
            ++shown;
    ShowShelf(shown > 0);
}
void NotEnoughCoinsOrKeysSlice::ShowShelf(bool hasOffers) {
    // The panel's height is changed by a difference, so this must happen only when the shelf
    // really switches. A panel of 900 with a shelf of 300 shrinks to 600 once; without the check a
    // second layout with no offers would take it to 300.
    if (_shelf->Object().IsActive() == hasOffers)
        return;
    const float height = _shelf->SizeDelta().y;
    const Engine::Vec2 panel = _panel->SizeDelta();
    _panel->SetSizeDelta({panel.x, panel.y + (hasOffers ? height : -height)});
    _shelf->Object().SetActive(hasOffers);
}
// Returns whether a widget was really added, since the caller counts places by it. The index is a
// position in _widgets, not in the row.
bool NotEnoughCoinsOrKeysSlice::AddPack(std::size_t index) {
    const Record& record = *_widgets[index];
    Engine::Ref<ShopWidget> original;
    if (!_shopWidgetCollection->TryGetAsset(record.Widget, original)) {
        Engine::LogWarning("No ShopWidget found for Widget Type '" + record.Widget + "'");
        return false;
    }
    if (!original->ShouldShowWidget(record))  // not to this player
        return false;
    Engine::Copy(*original, _layoutRoot.Get())
        .BuildElement(&record, static_cast<int>(index), [this](const ShopWidget& offer) { TryPurchase(offer); });
    return true;
}

// Copies the template into the row, keeps the copy in made and listens to it. The caller still has
// to call Initialize on the control that is returned.
template <class Control>
Control& NotEnoughCoinsOrKeysSlice::AddAdControl(const Engine::Ref<Control>& original, Engine::Ref<Control>& made) {
    made = Engine::Copy(*original, _layoutRoot.Get());
    _subscriptions.push_back(made->OnAdWatchedSuccess.Subscribe(
        {this, [this, film = made->GetAdPlacementOptionsId()](const RewardItemData&) {
             // Relies on the wallet event having lowered AmountNeeded by the reward. If something
             // is still missing the view stays open, and the row is rebuilt only when this ad has
             // reached its cap.
             if (_stateInfo->AmountNeeded == 0)
                 Answer();
             else if (AppManagers::AdPlacements().IsRewardedAdCapped(film))
                 LayOutOffers();  // that was the day's last one
         }}));
    return *made;
}
// Returns whether the ad takes up a place. A control may be added and still show nothing, so its
// VisualsActive decides.
bool NotEnoughCoinsOrKeysSlice::AddAdOffer() {
    auto& ads = AppManagers::AdPlacements();
    if (_stateInfo->CurrencyType == CurrencyType::Coins) {
        AddAdControl(_freeCoinsAdTemplate, _freeCoinsAdWathingControl)
            .Initialize(ads.GetAdPlacement(AdPlacementOptionsId::FreeCoinsID));
        return _freeCoinsAdWathingControl->VisualsActive();
    }
    const auto* const general = Meta::GameDataManager::Instance().General();
    Meta::Data::AdPlacementData* const placement = ads.GetAdPlacement(AdPlacementOptionsId::DailyVideoID);
    if (_hadKeysAd || !general || !general->EnableNotEnoughKeysAds || !placement)
        return false;
    const auto reward = ads.GetNextVideoReward(*placement);
    if (!reward || reward->GetCurrencyType() != CurrencyType::Keys)  // it may be a box
        return false;
    // Set before the control is made. When the daily video has been watched, LayOutOffers runs
    // again, this method then returns false for keys, and a pack can fill the place.
    _hadKeysAd = true;
    _dailyVideo = ads.OnDailyVideoWatched.Subscribe({this, &NotEnoughCoinsOrKeysSlice::LayOutOffers});
    AddAdControl(_freeKeysAdTemplate, _freeKeysAdWathingControl).Initialize(placement);
    return _freeKeysAdWathingControl->VisualsActive();
}

// What the player does

void NotEnoughCoinsOrKeysSlice::TryPurchase(const ShopWidget& offer) {
    const Meta::Data::ProductData* const product = offer.ShopWidgetData()->Product;
    // One purchase at a time: further taps are ignored until one of the two callbacks below clears
    // _inProgressProduct.
    if (!product || _inProgressProduct)
        return;
    _inProgressProduct = product;
    _purchaseFlowController->ShouldUnpauseAfterFlow = false;
    _purchaseFlowController->DoPurchase(
        product,
        [this] {
            // Cleared before Answer, because the callback may close this view. A finished purchase
            // ends the view even if the pack was too small; Answer then reports false, going by
            // what is still missing.
            _inProgressProduct = nullptr;
            Answer();
        },
        [this] { _inProgressProduct = nullptr; });
}
void NotEnoughCoinsOrKeysSlice::UpdateAmountMissing(int amount) {
    // Both numbers must move together, since the next wallet event works AmountNeeded out again
    // from _balanceNeeded. Lowering 500 and 200 by 50 gives 450 and 150.
    _balanceNeeded -= amount;
    _stateInfo->AmountNeeded -= amount;
}
void NotEnoughCoinsOrKeysSlice::CloseButtonClicked() { Answer(); }

/// Whoever is told closes this view, and may open another one.
void NotEnoughCoinsOrKeysSlice::Answer() {
    // The callback is copied first, so it stays alive while it runs even if closing the view
    // releases the state that holds it.
    if (const auto callback = _stateInfo->Callback)
        callback(_stateInfo->AmountNeeded <= 0);
    else
        UIManager::Instance()->NavigationManager().GoBack();
}

void Describe(Engine::TypeBuilder<NotEnoughCoinsOrKeysSlice>& type) {
    using Engine::MayBeNone;
    using Self = NotEnoughCoinsOrKeysSlice;
    // The fields marked MayBeNone are the ones that go through SetShown, which checks for none.
    // The others are used without a check and must be set in content.
    type.Base<Slice>()
        .Field<&Self::_coinsHeaderIcon>(MayBeNone())
        .Field<&Self::_keysHeaderIcon>(MayBeNone())
        .Field<&Self::_zentrikWidget>(MayBeNone())
        .Field<&Self::_freeCoinsAdTemplate>()
        .Field<&Self::_freeKeysAdTemplate>()
        .Field<&Self::_currencyTypeText>()
        .Field<&Self::_currencyNeededText>()
        .Field<&Self::_shopWidgetCollection>()
        .Field<&Self::_layoutRoot>()
        .Field<&Self::_panel>()
        .Field<&Self::_shelf>()
        .Field<&Self::_androidBackButtonEvent>()
        .Field<&Self::_purchaseFlowController>()
        .Operation("CloseButtonClicked", &Self::CloseButtonClicked);
}
static const Engine::Described<NotEnoughCoinsOrKeysSlice> notEnoughCoinsOrKeys;

}  // namespace QARVO::Dunrail
