#pragma once

#include "Foundation/Systems/DataAssetSystem.h"
#include "GameData/Currency.h"
#include "UI/Navigation/ViewConfig.h"

#include <functional>
#include <memory>
#include <vector>

namespace QARVO::Common {
class BoolVariable;
class EventChannel;
}  // namespace QARVO::Common

namespace QARVO::Dunrail {

namespace Meta::Data {
struct ProductData;
}

/// What the view must know that helps a player who is short of something.
struct NotEnoughCurrencyStateInfo final : StateInfo {
    const Meta::Data::ProductData* Product = nullptr;  // what he wanted to buy, or none
    int AmountNeeded = 1;                              // the view lowers it as he gets some
    Meta::CurrencyType CurrencyType = Meta::CurrencyType::None;
    std::vector<Meta::CurrencyType> MissingBelow;  // in views that wait below: nothing may cost these
    std::function<void(bool hasEnough)> Callback;
    bool DismissWhenClosing = false;  // nobody waits for him, so the view closes itself
};

/// Opens the view in which a player gets what he is short of. Over a run it stops the run, but for coins and
/// keys: those are missed where the run stands already.
class NotEnoughCurrencySystem final : public Common::DataAssetSystem {
public:
    /// Told whether there is enough now. Whoever gives one dismisses the view when he is told.
    using Callback = std::function<void(bool hasEnough)>;

    void Show(Meta::CurrencyType currency, Callback callback) { Show(currency, 1, std::move(callback)); }
    void Show(Meta::CurrencyType currency, int amountNeeded, Callback callback) {
        ShowWithProduct(currency, amountNeeded, nullptr, std::move(callback));
    }
    void ShowWithProduct(Meta::CurrencyType currency, int amountNeeded, const Meta::Data::ProductData* product,
                         Callback callback);
    void Dismiss(bool unpause);

protected:
    void OnEnabled() override;

private:
    friend void Describe(Engine::TypeBuilder<NotEnoughCurrencySystem>& type);
    using View = Engine::Ref<ViewConfig>;

    void ForgetClosedViews();
    const View& ViewFor(Meta::CurrencyType currency) const;
    void PauseRun(Meta::CurrencyType currency);

    // Set in content.
    View _notEnoughEventCoinsView;
    View _notEnoughCoinsOrKeysView;
    View _notEnoughCoinsOrKeysAboveView;  // the same once more, for who is short of what the first one asks for
    View _notEnoughOtherCurrencyView;
    Engine::Ref<Common::EventChannel> _pauseEvent;
    Engine::Ref<Common::EventChannel> _unpauseEvent;
    Engine::Ref<Common::BoolVariable> _isInPlayVariable;
    Engine::Ref<Common::BoolVariable> _isGamePaused;

    std::vector<std::shared_ptr<NavigationContext>> _shown;  // the newest last
    bool _isPausedByThis = false;
};

}  // namespace QARVO::Dunrail
