/*
 * Joins a character's game data with the player's state of it and with the product that unlocks
 * each outfit. Initialize fills the product table, and the questions about free, token-priced and
 * locked outfits read it. Outfits priced in tokens open one after the other in the order of game
 * data, while the others depend on owning the character.
 */
#include "Meta/Collection/AvailableCharacter.h"

#include "GameData/Records/Products.h"
#include "GameData/Records/Shop.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

// Run it again when Data or the products change, or the table keeps pointers to earlier product
// records. Without products each outfit is entered with null.
void AvailableCharacter::Initialize(Data::ProductDataCollection* products) {
    _outfitProducts.Clear();
    for (Data::OutfitData& outfit : Data->Outfits)
        _outfitProducts.Set(outfit.ID, products ? products->GetProduct(outfit.UnlockProduct) : nullptr);
}

std::string AvailableCharacter::GetSkinId(int index) const {
    Data::OutfitData* const outfit = Data->GetOutfit(index);
    return outfit ? outfit->ID : std::string();
}
std::vector<Data::ProductData*> AvailableCharacter::GetSkinProducts() const {
    std::vector<Data::ProductData*> products;
    for (const auto& [outfit, product] : _outfitProducts)
        products.push_back(product);
    return products;
}
Data::ProductData* AvailableCharacter::GetProduct(const std::string& outfitId) const {
    // An empty id stands for the outfit named "default", whereas GetSkinId(0) gives the first
    // outfit in data whatever its id.
    auto* const* const product = _outfitProducts.Find(outfitId.empty() ? "default" : outfitId);
    return product ? *product : nullptr;
}

std::string AvailableCharacter::GetLastSelectedOutfitOrDefault() const {
    const std::string last = LastSelectedOutfit();
    return Data->GetOutfit(last) ? last : GetSkinId(0);  // a newer release may have stored one that isn't here
}

bool AvailableCharacter::IsOutfitFree(const std::string& outfitId) const {
    const Data::ProductData* const product = GetProduct(outfitId);
    return product && product->IsFree();
}
bool AvailableCharacter::HasFreeOutfit() const {
    return std::ranges::any_of(
        Data->Outfits, [this](const auto& outfit) { return !IsOutfitOwned(outfit.ID) && IsOutfitFree(outfit.ID); });
}
bool AvailableCharacter::IsOutfitUnlockableByTokens(const std::string& outfitId) const {
    // An outfit that is unknown or has no product isn't unlockable by tokens.
    const Data::ProductData* const product = GetProduct(outfitId);
    return product && product->Cost.IsToken();
}
bool AvailableCharacter::IsUnlockableByTokens() const {
    return std::ranges::any_of(Data->Outfits,
                               [this](const auto& outfit) { return IsOutfitUnlockableByTokens(outfit.ID); });
}
Data::OutfitData* AvailableCharacter::GetNextUnlockableOutfitData() const {
    // Goes by the order in game data: with the first and third outfits owned, the second is next.
    // Null means he has them all.
    const auto next = std::ranges::find_if(Data->Outfits, [this](const auto& each) { return !IsOutfitOwned(each.ID); });
    return next == Data->Outfits.end() ? nullptr : &*next;  // a later one may have been won
}
bool AvailableCharacter::IsOutfitLocked(const std::string& outfitId) const {
    if (IsOutfitOwned(outfitId))
        return false;
    if (IsOutfitUnlockableByTokens(outfitId)) {
        // With token outfits A, B and C and A owned, B is next and open, while C stays locked
        // until B is owned.
        Data::OutfitData* const next = GetNextUnlockableOutfitData();
        return !next || next->ID != outfitId;
    }
    // For other prices the first outfit is open from the start, as it is the way to the character;
    // the rest wait until he owns some outfit.
    return outfitId != GetSkinId(0) && !IsOwned();
}

}  // namespace QARVO::Dunrail::Meta
