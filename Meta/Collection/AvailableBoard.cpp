/*
 * Joins one board's game data with the player's state of it and with the products that unlock it
 * and its upgrades. Initialize fills the table of products, which the questions about price then
 * read; ownership and powers come straight from State and Data. The id "default", or an empty one,
 * means the board itself.
 */
#include "Meta/Collection/AvailableBoard.h"

#include "GameData/Records/Products.h"
#include "GameData/Records/Shop.h"
#include "RunnerCore/Powers/Hoverboard.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

static constexpr const char* BoardItself = "default";

// Must run again whenever Data or the products change, since the table keeps pointers to product
// records. Without products the ids are still entered, each with a null product.
void AvailableBoard::Initialize(Data::ProductDataCollection* products) {
    const auto find = [products](const std::string& id) { return products ? products->GetProduct(id) : nullptr; };
    _variationProducts.Clear();
    _variationProducts.Set(BoardItself, find(Data->UnlockProduct()));
    for (Data::BoardUpgradeData& upgrade : Data->Upgrades)
        _variationProducts.Set(upgrade.ID, find(upgrade.UnlockProduct()));
}

std::string AvailableBoard::GetSkinId(int index) const {
    // Skins are counted from the board itself, so upgrades are shifted by one: index 3 is the
    // upgrade at 2. A negative index gives an empty id.
    Data::BoardUpgradeData* const upgrade = index > 0 ? Data->GetUpgrade(index - 1) : nullptr;
    return index == 0 ? BoardItself : upgrade ? upgrade->ID : std::string();
}
std::vector<Data::ProductData*> AvailableBoard::GetSkinProducts() const {
    std::vector<Data::ProductData*> products;
    // The board's own product comes first because Initialize set it first. Entries can be null.
    for (const auto& [variation, product] : _variationProducts)
        products.push_back(product);
    return products;
}
Data::ProductData* AvailableBoard::GetProduct(const std::string& variationId) const {
    // Find gives a pointer to the stored pointer, so an unknown id and an id without a product
    // both end as null.
    auto* const* const product = _variationProducts.Find(variationId.empty() ? BoardItself : variationId);
    return product ? *product : nullptr;
}
std::vector<Data::ProductData*> AvailableBoard::GetProducts() const { return GetSkinProducts(); }

const Data::BoardVariationData* AvailableBoard::GetVariationData(const std::string& id) const {
    if (id.empty() || id == BoardItself)
        return Data->DefaultVariation.get();
    Data::BoardUpgradeData* const upgrade = Data->GetUpgrade(id);
    return upgrade ? upgrade->Variation.get() : nullptr;
}

std::vector<HoverboardPower> AvailableBoard::GetSelectedPowers() const {
    std::vector<HoverboardPower> powers;
    const auto add = [&powers](const Data::BoardVariationData* variation) {
        if (variation)
            powers.push_back({variation->PowerType, variation->CustomPowerEffectId});
    };
    // The board's own power is added even while he doesn't own it; upgrades need State to be on.
    add(Data->DefaultVariation.get());
    for (Data::BoardUpgradeData& upgrade : Data->Upgrades)
        if (IsUpgradeOn(upgrade.ID))
            add(upgrade.Variation.get());
    return powers;
}

bool AvailableBoard::IsVariationFree(const std::string& id) const {
    const Data::ProductData* const product = GetProduct(id);
    // Without a product there is no price, and that counts as not free.
    return product && product->IsFree();
}
// An upgrade with a free product counts even while the board itself isn't owned.
bool AvailableBoard::HasFreeProduct() const {
    return (!IsOwned() && IsVariationFree(BoardItself)) ||
           std::ranges::any_of(Data->Upgrades, [this](const auto& upgrade) {
               return !IsUpgradeOwned(upgrade.ID) && IsVariationFree(upgrade.ID);
           });
}
void AvailableBoard::UnlockAllUpgrades() {
    // An entry made here is held by this object, and from then on IsOwned answers true.
    if (!State) {
        State = std::make_shared<OwnedBoardEntry>();
        State->ID = ID();
    }
    // Upgrades he has already are passed over, which leaves their state as it was.
    for (Data::BoardUpgradeData& upgrade : Data->Upgrades)
        if (!State->HasUpgrade(upgrade.ID))
            State->AddUpgrade(upgrade.ID, false);
}

}  // namespace QARVO::Dunrail::Meta
