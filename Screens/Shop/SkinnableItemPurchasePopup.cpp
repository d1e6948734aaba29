/*
 * Opens a details widget for the character or board named in the navigation context, and closes
 * the popup after the wanted skin has been obtained. PrepareShow picks the item and skin, shows
 * the matching widget and subscribes to events; PrepareHide drops the subscriptions. Closing takes
 * two steps: OnItemAdded notes in _autoClose that the skin has arrived, and HandleLastRewardShown
 * goes back once the rewards have been seen.
 */
#include "Screens/Shop/SkinnableItemPurchasePopup.h"

#include "App/AppManagers.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "GameData/GameDataManager.h"
#include "GameData/ItemIdentifiers.h"
#include "GameData/Records/Products.h"
#include "Meta/Collection/AvailableBoard.h"
#include "Meta/Collection/AvailableCharacter.h"
#include "Meta/Collection/BoardsManager.h"
#include "Meta/Collection/CharactersManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Collection/SkinnableItemDetailsWidget.h"
#include "Screens/Rewards/RewardViewSystem.h"
#include "Screens/Season/EventCoins.h"
#include "Screens/Shop/PromotionStateInfos.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

void SkinnableItemPurchasePopup::PrepareShow() {
    Slice::PrepareShow();
    _eventCoinsMiniBar->Init();
    // A close that was noted during an earlier showing must not carry over into this one.
    _autoClose = false;
    if (const auto state = NavigationContext()->TryGet<SkinnableItemPurchasePopupStateInfo>()) {
        HideAll();
        _currentItem = state->Item;
        // An empty skin id stands for the item's first skin. With an item and no id, the result is
        // GetSkinId(0); without an item the id stays empty, and ShowItem refuses below.
        _selectedSkin =
            !state->SelectedSkinId.empty() || !_currentItem ? state->SelectedSkinId : _currentItem->GetSkinId(0);
        // For an unsupported item the method ends before it subscribes to anything, so the popup
        // does not react to additions or rewards.
        if (!ShowItem(_currentItem, _selectedSkin, state->Offer))
            return Engine::LogError("Item not supported " + (_currentItem ? _currentItem->ID() : std::string()));
    }
    // The day may end meanwhile, and another device may bring what is sold here.
    const auto showAnew = [this](const auto&...) {
        for (const auto& widget : {_characterWidget, _boardWidget})
            if (widget->Object().IsActive()) {
                // Copied before the widget is hidden, so that the skin the player is looking at
                // now returns, and not the one the popup was opened with.
                const std::string skin = widget->SelectedSkin();
                widget->SetVisible(false);  // it forgets what it shows
                widget->SetVisible(true);
                widget->DisplayItem(_currentItem, skin);
            }
    };
    _subscriptions.push_back(AppManagers::Profiles().OnProfileMerged.Subscribe({this, showAnew}));
    _subscriptions.push_back(Meta::GameDataManager::Instance().OnGameDataProcessed.Subscribe({this, showAnew}));
    const auto listen = [this](auto& event) {
        _subscriptions.push_back(
            event.Subscribe({this, [this](const auto& added, Meta::RewardOrigin) { OnItemAdded(added); }}));
    };
    _subscriptions.push_back(
        _rewardViewSystem->OnLastRewardShown({this, &SkinnableItemPurchasePopup::HandleLastRewardShown}));
    // Each handler keeps its own copy of the widget reference, because the list in this loop is
    // gone when the event is raised. Another skin may have another price, so the coin bar is
    // checked at each change.
    for (const auto& widget : {_characterWidget, _boardWidget})
        _subscriptions.push_back(widget->OnSelectionSkinChanged.Subscribe(
            {this, [this, widget](const std::string&) { ShowEventCoinsIfNeeded(*widget); }}));
    // Only additions of the shown kind are followed: the item itself and its skins are announced
    // by separate events, and both lead to OnItemAdded.
    if (dynamic_cast<const Meta::AvailableBoard*>(_currentItem.get())) {
        listen(AppManagers::Boards().OnBoardAdded);
        listen(AppManagers::Boards().OnBoardUpgradeAdded);
    } else {
        listen(AppManagers::Characters().OnCharacterAdded);
        listen(AppManagers::Characters().OnOutfitAdded);
    }
}
void SkinnableItemPurchasePopup::PrepareHide() {
    Slice::PrepareHide();
    // Clearing the list ends all subscriptions of this showing; PrepareShow only appends, so
    // without this they would pile up.
    _subscriptions.clear();
}

void SkinnableItemPurchasePopup::HideAll() {
    _characterWidget->SetVisible(false);
    _boardWidget->SetVisible(false);
}
bool SkinnableItemPurchasePopup::ShowItem(const std::shared_ptr<Meta::ISkinnableItem>& item, const std::string& skinId,
                                          const std::string& offer) {
    // The kind is found by the real type of the item. A null item fits neither type, so it gives
    // false and nothing is shown.
    const bool isBoard = dynamic_cast<const Meta::AvailableBoard*>(item.get());
    if (!isBoard && !dynamic_cast<const Meta::AvailableCharacter*>(item.get()))
        return false;
    SkinnableItemDetailsWidget& widget = isBoard ? *_boardWidget : *_characterWidget;
    // The offer is set before the item is displayed, and the coin bar comes last because it reads
    // the product from this same button.
    widget.ActionButton()->SetOffer(skinId, offer);
    widget.SetVisible(true);
    widget.DisplayItem(item, skinId);
    ShowEventCoinsIfNeeded(widget);
    return true;
}

void SkinnableItemPurchasePopup::ShowEventCoinsIfNeeded(const SkinnableItemDetailsWidget& widget) {
    // The button may have no product, for which the bar is hidden just as for any other currency.
    const Meta::Data::ProductData* const product = widget.ActionButton()->Product();
    _eventCoinsMiniBar->Object().SetActive(product && product->Cost.CurrencyType == Meta::CurrencyType::EventCoins);
}
void SkinnableItemPurchasePopup::OnItemAdded(const Meta::IItemSkinIdentifier& added) {
    if (!_autoCloseOnPurchase || !_currentItem || added.ItemId() != _currentItem->ID())
        return;
    // An addition without a skin id is the item itself and counts as its first skin. If the popup
    // was opened on GetSkinId(0), getting the plain board therefore matches.
    const std::string skin = added.SkinId().empty() ? _currentItem->GetSkinId(0) : added.SkinId();
    // Once set, the flag stays: a further skin that comes with the same purchase does not cancel
    // the closing.
    _autoClose = _autoClose || skin == _selectedSkin;
}
void SkinnableItemPurchasePopup::HandleLastRewardShown() {
    // Reads and resets the flag in one step, so one purchase leads back only once. Rewards that
    // did not include the wanted skin leave the popup open.
    if (std::exchange(_autoClose, false))
        UIManager::Instance()->NavigationManager().GoBack();
}

void Describe(Engine::TypeBuilder<SkinnableItemPurchasePopup>& type) {
    using Self = SkinnableItemPurchasePopup;
    type.Base<Slice>()
        .Field<&Self::_characterWidget>()
        .Field<&Self::_boardWidget>()
        .Field<&Self::_rewardViewSystem>()
        .Field<&Self::_eventCoinsMiniBar>()
        .Field<&Self::_autoCloseOnPurchase>();
}
static const Engine::Described<SkinnableItemPurchasePopup> skinnableItemPurchasePopup;

}  // namespace QARVO::Dunrail
