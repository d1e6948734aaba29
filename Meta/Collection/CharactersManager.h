#pragma once

#include "Engine/Event.h"
#include "GameData/Currency.h"
#include "GameData/ItemIdentifiers.h"
#include "Meta/Collection/AvailableCharacter.h"
#include "Profile/Models/InGameNotificationsModel.h"

#include <functional>
#include <memory>
#include <vector>

namespace QARVO::Dunrail::Meta {

/// Characters that the game gives for something special.
enum class SpecialCharacterType { None, FacebookLogin, FirstIAP };

/// The characters that the player can see: those he owns, and those that can be had now. And who of them
/// runs.
class CharactersManager {
public:
    using Identifier = CharacterOutfitIdentifier;
    using Character = std::shared_ptr<AvailableCharacter>;  // screens keep them while the list changes

    Engine::Signal<const Identifier&> OnSelectedCharacterChanged;  // also to tell the same one again
    Engine::Signal<const Identifier&, RewardOrigin> OnCharacterAdded;
    Engine::Signal<const Identifier&, RewardOrigin> OnOutfitAdded;
    Engine::Signal<> OnAvailableCharactersRefreshed;

    void Initialize();
    const std::vector<Character>& GetAvailableCharacters() const { return _availableCharacters; }
    Character GetCharacter(const std::string& characterId) const;

    // Who runs

    Identifier SelectedCharacter() const;
    Character GetSelectedCharacter() const { return GetCharacter(SelectedCharacter().Character); }
    void SelectCharacter(const Identifier& identifier);  // one that he owns
    void SelectCharacter(const std::string& character, const std::string& outfit) {
        SelectCharacter(Identifier(character, outfit));
    }
    void SelectMainCharacter() { OnSelectedCharacterChanged.Raise(SelectedCharacter()); }
    bool IsSelected(const std::string& characterId, const std::string& outfitId) const {
        return SelectedCharacter() == Identifier(characterId, outfitId);
    }

    // What he has, and what can be had

    void AddCharacter(Identifier identifier, RewardOrigin origin);  // throws for an outfit that there isn't
    bool IsAvailable(const std::string& characterId) const { return GetCharacter(characterId) != nullptr; }
    bool IsOwned(const Identifier& identifier) const;
    bool IsOwned(const std::string& character, const std::string& outfit) const {
        return IsOwned(Identifier(character, outfit));
    }
    bool IsCharacterAvailableForPurchase(Data::CharacterData& character) const;
    bool IsSeasonHuntRewardCharacter(const std::string& id) const;
    bool IsSeasonHuntRewardCharacter(const std::string& characterId, const std::string& outfitId) const;
    Identifier GetHuntCharacterBundle(const std::string& characterId) const;

    // Tokens

    int GetRemainingRequiredTokens(CurrencyType token) const;
    bool AreAllRequiredTokensOwned() const;
    Identifier GetNextTokenUnlockableOutfit(CurrencyType token, int& target) const;
    void TryUnlockTokenCharacter(CurrencyType token, std::function<void(const Identifier&)> onCharacterAdded);

    // Special ones

    bool IsSpecialCharacter(const std::string& id, SpecialCharacterType type) const {
        return GetSpecialCharacterTypeFromCharacter(id) == type;
    }
    SpecialCharacterType GetSpecialCharacterTypeFromCharacter(const std::string& id) const;
    Identifier GetSpecialCharacterIdentifier(SpecialCharacterType type) const;
    Identifier GiftForSigningIn() const;  // nobody where that pays nothing, or once he is there
    Identifier TryGetSpecialCharacter(SpecialCharacterType type, RewardOrigin origin);  // nobody: he has it

    void AddCharacterNotification(const std::string& characterId, UINotificationType type, Engine::DateTime expiration);
    void RemoveCharacterNotification(const std::string& characterId, UINotificationType type);

    // The list

    void InitializeCharacterRoster();  // gives a new player his first ones
    void InitializeAvailableCharacters();
    void SetRefreshNeeded() { _refreshNeeded = true; }
    void TryRefreshCharacters();  // when it is needed
    void ForceRefreshAvailableCharacters() {
        SetRefreshNeeded();
        TryRefreshCharacters();
    }

    // For those who build screens. No rule reads them.
    bool DebugAllCharactersUnlocked = false;
    bool DebugAllCharactersVisible = false;

private:
    void InitializeCharacters();
    void RepairSelection();
    Character Enter(Data::CharacterData& data);
    void RemoveNotificationsOf(const Identifier& identifier, const Data::ProductData* product);

    std::vector<Character> _availableCharacters;
    bool _refreshNeeded = false;
};

}  // namespace QARVO::Dunrail::Meta
