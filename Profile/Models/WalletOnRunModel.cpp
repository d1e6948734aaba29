/*
 * Passes the coins and keys of a run to the wallet and zeroes them, so a second transfer adds
 * nothing.
 */
#include "Profile/Models/SmallModels.h"
#include "Profile/Models/WalletModel.h"

namespace QARVO::Dunrail::Meta {

void WalletOnRunModel::Reset() {
    _coins = _keys = 0;
    NotifyChanges();
}

void WalletOnRunModel::TransferTo(WalletModel& wallet) {
    const auto move = [&](int& amount, CurrencyType type) {
        // Otherwise a transfer of nothing would still raise a currency event.
        if (amount <= 0)
            return;
        wallet.AddCurrency(type, amount, RewardOrigin::Run);
        amount = 0;
        MarkAsDirty();
    };
    move(_coins, CurrencyType::Coins);
    move(_keys, CurrencyType::Keys);
}

}  // namespace QARVO::Dunrail::Meta
