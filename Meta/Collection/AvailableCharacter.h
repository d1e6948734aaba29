#pragma once

#include "Engine/OrderedMap.h"
#include "GameData/Records/Characters.h"
#include "GameData/Records/Products.h"
#include "Meta/Collection/SkinnableItem.h"
#include "Profile/Models/CharactersInventoryModel.h"

#include <memory>

namespace QARVO::Dunrail::Meta {

/// A character that the player can see: what game data says of it, what he owns of it, and what each outfit
/// costs.
class AvailableCharacter final : public ISkinnableItem {
public:
    Data::CharacterData* Data;                   // another record after each reading of game data
    std::shared_ptr<OwnedCharacterState> State;  // none while he doesn't own it

    AvailableCharacter(Data::CharacterData& data, std::shared_ptr<OwnedCharacterState> state)
        : Data(&data), State(std::move(state)) {}
    void Initialize(Data::ProductDataCollection* products);

    const std::string& ID() const override { return Data->ID; }
    bool IsOwned() const override { return State && !State->OwnedOutfits.empty(); }
    int SkinCount() const override { return static_cast<int>(Data->Outfits.size()); }
    std::string GetSkinId(int index) const override;
    std::vector<Data::ProductData*> GetSkinProducts() const override;
    Data::ProductData* GetProduct(const std::string& outfitId) const override;

    std::string LastSelectedOutfit() const { return State ? State->LastSelectedOutfit : std::string(); }
    std::string GetLastSelectedOutfitOrDefault() const;

    bool IsOutfitOwned(const std::string& outfitId) const { return State && State->HasOutfit(outfitId); }
    bool IsOutfitFree(const std::string& outfitId) const;
    bool HasFreeOutfit() const;  // that he doesn't own yet
    bool IsOutfitUnlockableByTokens(const std::string& outfitId) const;
    bool IsUnlockableByTokens() const;
    Data::OutfitData* GetNextUnlockableOutfitData() const;   // one outfit after the other
    bool IsOutfitLocked(const std::string& outfitId) const;  // others come first

private:
    Engine::OrderedMap<std::string, Data::ProductData*> _outfitProducts;
};

}  // namespace QARVO::Dunrail::Meta
