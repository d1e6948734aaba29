#pragma once

#include "GameData/Currency.h"

#include <string_view>
#include <vector>

namespace QARVO::Dunrail::Meta {

namespace Data {
struct ProductData;
}

/// What is bought to make power-ups last longer, and the coin doubler.
class UpgradesMetaHelper {
public:
    static constexpr std::string_view DoubleCoinsUpgradeId = "doubleCoins";
    static bool IsDoubleCoins(std::string_view id) { return id == DoubleCoinsUpgradeId; }

    /// The next level of each power-up; of one that has them all its last, which then counts as owned.
    std::vector<Data::ProductData*> GetProductsForPowerupUpgrade() const;

    void HandleUpgradePurchased(const std::string& productId, const std::string& upgradeId, int targetLevel,
                                RewardOrigin origin);
    void HandeDoubleCoinsPurchased(RewardOrigin origin);
    void HandlePowerupUpgradePurchased(const std::string& productId, const std::string& upgradeId, int targetLevel,
                                       RewardOrigin origin);
};

}  // namespace QARVO::Dunrail::Meta
