#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Tween.h"
#include "GameData/Currency.h"

namespace Engine {
class Image;
}

namespace QARVO::Dunrail {

class IntValueWidget;
class NumberLocalized;

enum class CurrencyCounterState { Unlocked, Locked };

/// Shows how much of a currency the player has. While it is locked it doesn't look at the wallet: what he has
/// just been given is still on its way, and counts up as it arrives.
class CurrencyCounter final : public Engine::Component {
public:
    CurrencyCounterState State() const { return _state; }
    void SetState(CurrencyCounterState state);
    void SetDefaultState(CurrencyCounterState state) { _defaultState = state; }  // when it is shown again
    void SetDirectly();                                                          // to what the wallet holds
    void IncreaseTarget(int increase);
    void BounceIcon();

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<CurrencyCounter>& type);
    void Show(int amount);

    // Set in content.
    Meta::CurrencyType _currencyType = Meta::CurrencyType::None;
    Engine::Ref<NumberLocalized> _valueText;
    Engine::Ref<IntValueWidget> _balanceText;  // writes into the same label while nothing is on its way; may be none
    float _countUpTime = 0.5f;                 // seconds, as all times here
    Engine::Ref<Engine::Image> _currencyIcon;
    float _bounceTargetSize = 1.1f;
    float _bounceUpTime = 0.1f;
    float _bounceDownTime = 0.1f;
    CurrencyCounterState _defaultState = CurrencyCounterState::Unlocked;

    CurrencyCounterState _state = CurrencyCounterState::Unlocked;
    int _targetAmount = 0;
    int _currentAmount = 0;  // as shown
    Engine::Tween _countup, _bounce;
    Engine::Subscription _wallet;
};

}  // namespace QARVO::Dunrail
