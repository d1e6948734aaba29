/*
 * Keeps a label in step with one currency of the wallet, or holds it back while a gain is on its
 * way. Unlocked, it follows each wallet update; locked, it moves only by IncreaseTarget, which
 * counts up to a growing target and unlocks at the end. Unlocking reads the wallet afresh, so
 * updates passed over in the meantime are made good.
 */
#include "Screens/Rewards/CurrencyCounter.h"

#include "App/Texts/LocalizedLabels.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Profile/ProfileManager.h"
#include "UI/Controls/IntValueWidget.h"

namespace QARVO::Dunrail {

void CurrencyCounter::OnEnabled() {
    SetState(_defaultState);
    _wallet = Meta::ProfileManager::Current()->Wallet.OnCurrencyUpdated.Subscribe(
        {this, [this](const Meta::Currency& currency, int, Meta::RewardOrigin) {
             if (currency.CurrencyType == _currencyType && _state == CurrencyCounterState::Unlocked)
                 SetDirectly();
         }});
}
void CurrencyCounter::OnDisabled() { _wallet.End(); }

void CurrencyCounter::SetState(CurrencyCounterState state) {
    _state = state;
    if (state == CurrencyCounterState::Unlocked)
        SetDirectly();
    else if (_balanceText)
        _balanceText->LockText();
}
// Sets both amounts, so the next count starts from the true balance. With a balance widget the
// label is left to it.
void CurrencyCounter::SetDirectly() {
    _targetAmount = _currentAmount = Meta::ProfileManager::Current()->Wallet.GetCurrency(_currencyType);
    if (_balanceText)
        _balanceText->UnlockText();
    else
        Show(_targetAmount);
}
void CurrencyCounter::Show(int amount) {
    _currentAmount = amount;
    _valueText->SetValue(std::int64_t{amount});
}
void CurrencyCounter::IncreaseTarget(int increase) {
    _state = CurrencyCounterState::Locked;
    _targetAmount += increase;
    _countup.Kill();
    // Starts from the number now on show, not from the old target: at 105 on the way from 100 to
    // 110, a further 10 makes it run from 105 to 120.
    _countup = Engine::TweenValue<int>(
        *this, [this] { return _currentAmount; }, [this](int amount) { Show(amount); }, _targetAmount, _countUpTime,
        {.onDone = [this] { SetState(CurrencyCounterState::Unlocked); }});
}
void CurrencyCounter::BounceIcon() {
    // Arrivals can come faster than a bounce lasts; one that is running is left to finish.
    if (_bounce.IsPlaying())
        return;
    const auto scaleTo = [this](float size, float seconds) {
        return Engine::TweenStep{.start = [this, size, seconds] {
            return Engine::TweenLocalScale(_currencyIcon->GetTransform(), {size, size, size}, seconds);
        }};
    };
    _bounce = Engine::TweenSequence(*this, {scaleTo(_bounceTargetSize, _bounceUpTime), scaleTo(1.0f, _bounceDownTime)});
}

void Describe(Engine::TypeBuilder<CurrencyCounter>& type) {
    using Self = CurrencyCounter;
    type.Base<Engine::Component>()
        .Field<&Self::_currencyType>()
        .Field<&Self::_valueText>()
        .Field<&Self::_balanceText>(Engine::MayBeNone())
        .Field<&Self::_countUpTime>()
        .Field<&Self::_currencyIcon>()
        .Field<&Self::_bounceTargetSize>()
        .Field<&Self::_bounceUpTime>()
        .Field<&Self::_bounceDownTime>()
        .Field<&Self::_defaultState>();
}
static const Engine::Described<CurrencyCounter> currencyCounter;

}  // namespace QARVO::Dunrail
