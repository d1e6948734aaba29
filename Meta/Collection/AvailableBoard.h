#pragma once

#include "Engine/OrderedMap.h"
#include "GameData/Records/Boards.h"
#include "GameData/Records/Products.h"
#include "Meta/Collection/SkinnableItem.h"
#include "Profile/Models/BoardsInventoryModel.h"

#include <memory>

namespace QARVO::Dunrail {
struct HoverboardPower;
}

namespace QARVO::Dunrail::Meta {

/// A board that the player can see: what game data says of it, what he owns of it, and what it and each of
/// its upgrades cost. Any number of upgrades can be on at once.
class AvailableBoard final : public ISkinnableItem {
public:
    Data::BoardData* Data;                   // another record after each reading of game data
    std::shared_ptr<OwnedBoardEntry> State;  // none while he doesn't own it

    AvailableBoard(Data::BoardData& data, std::shared_ptr<OwnedBoardEntry> state)
        : Data(&data), State(std::move(state)) {}
    void Initialize(Data::ProductDataCollection* products);

    const std::string& ID() const override { return Data->ID; }
    bool IsOwned() const override { return State != nullptr; }
    int SkinCount() const override { return Data->GetUpgradeCount() + 1; }
    std::string GetSkinId(int index) const override;  // 0 is "default", the board itself
    std::vector<Data::ProductData*> GetSkinProducts() const override;
    Data::ProductData* GetProduct(const std::string& variationId) const override;
    std::vector<Data::ProductData*> GetProducts() const;  // its own first, then those of the upgrades

    std::vector<std::string> GetActiveUpgrades() const {
        return State ? State->GetActiveUpgrades() : std::vector<std::string>();
    }
    bool IsUpgradeOwned(const std::string& id) const { return State && State->HasUpgrade(id); }
    bool IsUpgradeOn(const std::string& id) const { return State && State->IsUpgradeOn(id); }
    const Data::BoardVariationData* GetVariationData(const std::string& id) const;

    /// What it can do in a run: the board itself, then its upgrades that are on.
    std::vector<HoverboardPower> GetSelectedPowers() const;

    bool IsVariationFree(const std::string& id) const;
    bool HasFreeProduct() const;  // that he doesn't own yet
    void UnlockAllUpgrades();

private:
    Engine::OrderedMap<std::string, Data::ProductData*> _variationProducts;
};

}  // namespace QARVO::Dunrail::Meta
