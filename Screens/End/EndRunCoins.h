#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "GameData/Records/RewardItemData.h"

namespace QARVO::Dunrail {

class DoubleCoinsAdWatchingControl;
class EndRunSequence;
class PriceDisplay;
class PurchaseFlowController;

/// Sells what lets the coins of all runs count twice, and tells who has it.
class EndRunCoinDoubler final : public Engine::Component {
public:
    void Initialize(bool ownsCoinDoubler);
    void DoubleCoinsButton_Clicked();  // for the button

private:
    friend void Describe(Engine::TypeBuilder<EndRunCoinDoubler>& type);
    void ShowOwned(bool isOwned);
    void ShowLoading(bool isLoading);

    // Set in content.
    Engine::Ref<Engine::SceneObject> _purchaseCoinDoublerGroup;
    Engine::Ref<PriceDisplay> _buyDoubleCoinsPriceDisplay;
    Engine::Ref<PurchaseFlowController> _purchaseFlowController;
    Engine::Ref<Engine::SceneObject> _activeVisuals;
    Engine::Ref<Engine::SceneObject> _loadingVisuals;
    Engine::Ref<Engine::SceneObject> _coinDoublerOwnedGroup;

    Engine::Subscription _doubled;  // the banner below sells it, too
};

/// Makes more of the coins of a run, once they are counted: first by an ad, then for good.
class EndRunCoinWidget final : public Engine::Component {
public:
    void SequenceStarted();
    void SequenceEnded();
    void ShowCoinDoubler();

private:
    friend void Describe(Engine::TypeBuilder<EndRunCoinWidget>& type);
    void ShowBonusCoins();
    void HandleAdWatched(const Meta::Data::RewardItemData& reward);

    // Set in content.
    Engine::Ref<EndRunSequence> _endRunSequence;
    Engine::Ref<DoubleCoinsAdWatchingControl> _doubleCoinsAdControl;
    Engine::Ref<EndRunCoinDoubler> _coinDoubler;

    Engine::Subscription _watched;
};

}  // namespace QARVO::Dunrail
