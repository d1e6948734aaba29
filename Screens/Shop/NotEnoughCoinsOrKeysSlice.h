#pragma once

#include "Screens/Shop/ShopWidget.h"
#include "UI/Navigation/Slice.h"

#include <set>

namespace Engine {
class TextLabel;
}
namespace QARVO::Common {
class EventChannel;
}

namespace QARVO::Dunrail {

class DailyKeysAdWatchingControl;
class FreeCoinsAdWatchingControl;
class RewardedAdWatchingControl;
struct NotEnoughCurrencyStateInfo;

/// Helps who is short of coins or keys: the packs that come next to what he needs, and an ad that pays some.
///
/// It stays open until whoever waits for the player closes it.
class NotEnoughCoinsOrKeysSlice final : public Slice {
public:
    static constexpr int WidgetCount = 3;  // offers that are shown, the ad among them

    /// In which order packs are offered, given by the amounts that they hold, rising: first the smallest that
    /// is enough and the larger ones, then the smaller ones. When none is enough, it begins so that the
    /// largest are shown.
    static std::vector<std::size_t> OrderOfOffers(const std::vector<int>& amounts, int needed, bool hasKeysAd);

    void PrepareShow() override;
    void PrepareHide() override;

    void CloseButtonClicked();
    void UpdateAmountMissing(int amount);  // so much less is enough now. Nothing uses it yet

private:
    friend void Describe(Engine::TypeBuilder<NotEnoughCoinsOrKeysSlice>& type);
    using Record = Meta::Data::ShopWidgetData;

    void AddCandidates(const std::vector<Record>& records);
    int AmountIn(const Record& record) const;  // of what is missing
    void HandleCurrencyUpdated(const Meta::Currency& balance, int change, Meta::RewardOrigin origin);
    void HandlePageFollowed();
    void ShowAmountNeeded();
    void LayOutOffers();
    void ShowShelf(bool hasOffers);
    bool AddAdOffer();
    template <class Control>
    Control& AddAdControl(const Engine::Ref<Control>& original, Engine::Ref<Control>& made);
    bool AddPack(std::size_t index);
    void TryPurchase(const ShopWidget& offer);
    void Answer();

    // Set in content.
    Engine::Ref<Engine::SceneObject> _coinsHeaderIcon;  // may be none
    Engine::Ref<Engine::SceneObject> _keysHeaderIcon;   // may be none
    Engine::Ref<Engine::SceneObject> _zentrikWidget;    // a character that is sold, too; may be none
    Engine::Ref<FreeCoinsAdWatchingControl> _freeCoinsAdTemplate;
    Engine::Ref<DailyKeysAdWatchingControl> _freeKeysAdTemplate;
    Engine::Ref<Engine::TextLabel> _currencyTypeText;
    Engine::Ref<Engine::TextLabel> _currencyNeededText;
    Engine::Ref<ShopWidgetCollection> _shopWidgetCollection;
    Engine::Ref<Engine::Transform> _layoutRoot;
    Engine::Ref<Engine::RectTransform> _panel;
    Engine::Ref<Engine::RectTransform> _shelf;  // at the panel's foot, with the offers on it
    Engine::Ref<Common::EventChannel> _androidBackButtonEvent;
    Engine::Ref<PurchaseFlowController> _purchaseFlowController;

    std::shared_ptr<NotEnoughCurrencyStateInfo> _stateInfo;
    int _balanceNeeded = 0;
    std::vector<const Record*> _widgets;  // the packs that could be offered, by what they hold
    Engine::Ref<FreeCoinsAdWatchingControl> _freeCoinsAdWathingControl;
    Engine::Ref<DailyKeysAdWatchingControl> _freeKeysAdWathingControl;
    bool _hadKeysAd = false;  // it is offered once
    const Meta::Data::ProductData* _inProgressProduct = nullptr;
    std::vector<Engine::Subscription> _subscriptions;
    Engine::Subscription _dailyVideo;
};

}  // namespace QARVO::Dunrail
