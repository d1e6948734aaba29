#pragma once

#include "Engine/Event.h"

#include <optional>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta {

/// A word that is collected letter by letter.
struct HuntInstance {
    std::string CurrentWord;
    std::size_t LetterIndex = 0;

    std::optional<char> GetCurrentLetter() const {
        return LetterIndex < CurrentWord.size() ? std::optional(CurrentWord[LetterIndex]) : std::nullopt;
    }
};

/// Stand-in: no season goes on, so no tokens lie on the track.
class SeasonHuntManager {
public:
    Engine::Signal<> SeasonHuntOutOfTokens;
    bool ShouldSpawnToken = false;

    void Refresh() {}
    bool HasTokensLeftInPool() const { return false; }
    void TakeProgressSnapshot() {}
    void SeasonTokenPickedUp() {}
};

/// Stand-in: there is no word of the day.
class WordHuntManager {
public:
    Engine::Signal<> OnWordHuntProgress;
    Engine::Signal<> OnWordHuntCompleted;
    HuntInstance WordHuntInstance;

    void Refresh() {}
    void WordHuntLetterPickedUp() {}
};

/// Stand-in: no character's name can be collected.
class CharacterHuntManager {
public:
    Engine::Signal<> OnCharacterHuntProgress;
    Engine::Signal<> OnCharacterHuntCompleted;
    HuntInstance CharacterHuntInstance;
    std::vector<std::string> HuntCharacters;

    void CharacterHuntLetterPickedUp() {}
    void HandleCharacterHuntRewardClaimed() {}
};

}  // namespace QARVO::Dunrail::Meta
