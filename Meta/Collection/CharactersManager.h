#pragma once

#include "Engine/Event.h"
#include "GameData/ItemIdentifiers.h"

namespace QARVO::Dunrail::Meta {

/// Stand-in: who runs. The choice is kept in memory and begins with the character that everybody has.
class CharactersManager {
public:
    Engine::Signal<const CharacterOutfitIdentifier&> OnSelectedCharacterChanged;

    const CharacterOutfitIdentifier& SelectedCharacter() const { return _selected; }
    void SelectCharacter(const std::string& character, const std::string& outfit) {
        if (const CharacterOutfitIdentifier wanted{character, outfit}; !(wanted == _selected)) {
            _selected = wanted;
            SelectMainCharacter();
        }
    }
    void SelectMainCharacter() { OnSelectedCharacterChanged.Raise(_selected); }
    void SetRefreshNeeded() {}

private:
    CharacterOutfitIdentifier _selected{"torvin", "default"};
};

}  // namespace QARVO::Dunrail::Meta
