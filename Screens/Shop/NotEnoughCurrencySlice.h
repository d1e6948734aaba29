#pragma once

#include "GameData/Currency.h"
#include "UI/Navigation/Slice.h"

namespace QARVO::Dunrail {

class NotEnoughCurrencySystem;
class PurchaseFlowController;
struct NotEnoughCurrencyStateInfo;

/// A pop-up that sells what the player is short of. Whoever waits for him hears how it ended.
class NotEnoughCurrencySlice : public Slice {
public:
    void PrepareShow() override;
    void PrepareHide() override;

    virtual void Close();

protected:
    explicit NotEnoughCurrencySlice(Meta::CurrencyType usual) : _usual(usual) {}

    // Set in content.
    Engine::Ref<NotEnoughCurrencySystem> _notEnoughCurrencySystem;
    Engine::Ref<PurchaseFlowController> _purchaseFlowController;
    Engine::Ref<Common::EventChannel> _androidBackButtonEvent;

    std::shared_ptr<NotEnoughCurrencyStateInfo> _stateInfo;  // from PrepareShow on
    bool _boughtCurrency = false;

private:
    friend void Describe(Engine::TypeBuilder<NotEnoughCurrencySlice>& type);

    Meta::CurrencyType _usual;  // missing when nobody says what is
    Engine::Subscription _back;
};
void Describe(Engine::TypeBuilder<NotEnoughCurrencySlice>& type);

}  // namespace QARVO::Dunrail
