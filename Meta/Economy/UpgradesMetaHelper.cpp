/*
 * Picks the upgrade product to offer for each power-up from the shop data and the player's levels,
 * and writes a bought upgrade into the profile. A purchase enters at HandleUpgradePurchased, which
 * sends it either to the coin doubler or to a power-up level. Nothing is kept here between calls.
 */
#include "Meta/Economy/UpgradesMetaHelper.h"

#include "GameData/GameDataManager.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Shop.h"
#include "Profile/ProfileManager.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

std::vector<Data::ProductData*> UpgradesMetaHelper::GetProductsForPowerupUpgrade() const {
    std::vector<Data::ProductData*> offered;
    Data::ShopData* const shop = GameDataManager::Instance().Shop();
    const ProfileModel* const profile = ProfileManager::Current();
    if (!shop || !profile)
        return offered;
    for (const auto& [powerup, levels] : shop->Boosts.Upgrades)
        if (!levels.empty()) {
            // The level reached is also the index of the next product, held at the last one: with
            // five products, level 2 offers levels[2] and level 5 offers levels[4]. Empty lists
            // are left out above because size() - 1 would wrap around.
            const auto level = static_cast<std::size_t>(profile->Upgrades.GetPowerupLevel(powerup));
            offered.push_back(levels[std::min(level, levels.size() - 1)]);
        }
    return offered;
}

void UpgradesMetaHelper::HandleUpgradePurchased(const std::string& productId, const std::string& upgradeId,
                                                int targetLevel, RewardOrigin origin) {
    // Either id may name the doubler, and it has no level, so targetLevel is dropped on that path.
    if (IsDoubleCoins(productId) || IsDoubleCoins(upgradeId))
        HandeDoubleCoinsPurchased(origin);
    else
        HandlePowerupUpgradePurchased(productId, upgradeId, targetLevel, origin);
}
void UpgradesMetaHelper::HandeDoubleCoinsPurchased(RewardOrigin /*origin*/) {
    ProfileManager::Current()->Upgrades.ActivateDoubleCoins();
}
void UpgradesMetaHelper::HandlePowerupUpgradePurchased(const std::string& /*productId*/, const std::string& upgradeId,
                                                       int targetLevel, RewardOrigin origin) {
    ProfileManager::Current()->Upgrades.UpgradePowerupLevel(upgradeId, targetLevel, origin);
}

}  // namespace QARVO::Dunrail::Meta
