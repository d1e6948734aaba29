/*
 * Declares a slice with two faces, a regular offer and a token box, which share one product
 * pointer, one way to buy and one list of subscriptions. PrepareShow fills that state, and Close
 * and Hide each clear their own part of it.
 */
#pragma once

#include "GameData/Records/RewardItemData.h"
#include "Screens/Shop/NotEnoughCurrencySlice.h"

#include <functional>
#include <optional>

namespace Engine {
class TextLabel;
}
namespace QARVO::Common {
class EventChannel;
}

namespace QARVO::Dunrail {

class AdsButtonWidget;
class BaseLocalized;
class PriceDisplay;
class QARVOButton;
class RewardViewSystem;
namespace Meta::Data {
struct ProductData;
}

/// Sells one board, head start or score booster to who is out of them, or a box of tokens.
class NotEnoughOtherCurrencySlice final : public NotEnoughCurrencySlice {
public:
    // The type given to the base class doesn't decide what is sold: PrepareShow goes by the one in
    // _stateInfo.
    NotEnoughOtherCurrencySlice() : NotEnoughCurrencySlice(Meta::CurrencyType::HeadStarts) {}

    void PrepareShow() override;
    void Hide() override;
    void Close() override;

private:
    friend void Describe(Engine::TypeBuilder<NotEnoughOtherCurrencySlice>& type);
    // Incomplete here and defined in the source file, so this header can use it only by reference
    // or pointer.
    struct Offer;

    void ShowTokenBox();
    void ShowOffer(const Offer& offer);
    void ShowBalance();
    void SetUpAd(const char* placementId);
    void Buy(std::function<void()> onBought);
    void HandleTokenBoxBought();
    void CollectFreeTokenBox();
    void HandleAdWatched();

    // Set in content.
    Engine::Ref<Engine::TextLabel> _titleText;
    Engine::Ref<Engine::TextLabel> _youHaveText;
    Engine::Ref<Engine::TextLabel> _footerText;
    Engine::Ref<PriceDisplay> _tokenBoxPriceDisplay;
    Engine::Ref<PriceDisplay> _currencyPriceDisplay;
    Engine::Ref<BaseLocalized> _adWatchButtonText;
    Engine::Ref<QARVOButton> _purchaseTokenBoxButton;
    Engine::Ref<QARVOButton> _purchaseButton;
    Engine::Ref<AdsButtonWidget> _adWatchWidget;
    Engine::Ref<Engine::SceneObject> _regularWidget;
    Engine::Ref<Engine::SceneObject> _tokenBoxWidget;
    Engine::Ref<Engine::SceneObject> _hoverboardModel;  // the models are hidden until one is chosen
    Engine::Ref<Engine::SceneObject> _scoreBoosterModel;
    Engine::Ref<Engine::SceneObject> _headStartModel;
    Engine::Ref<RewardViewSystem> _rewardViewSystem;
    Engine::Ref<Common::EventChannel> _boostersOpenWindowEvent;
    Engine::Ref<Common::EventChannel> _plingAudioEvent;  // for what an ad has paid

    // Not owned. Null until an offer or the token box is prepared, and also when the product isn't
    // found.
    const Meta::Data::ProductData* _buyableProduct = nullptr;
    // Empty until SetUpAd finds a placement with a reward; while it is empty, HandleAdWatched does
    // nothing.
    std::optional<Meta::Data::RewardItemData> _reward;  // that an ad pays
    // Set when an ad pays and put back to None by Hide.
    Meta::CurrencyType _freeCurrencyWithAds = Meta::CurrencyType::None;
    // Added to by ShowOffer and ShowTokenBox. Their handlers capture this, so the entries must not
    // outlive the slice.
    std::vector<Engine::Subscription> _subscriptions;
};

}  // namespace QARVO::Dunrail
