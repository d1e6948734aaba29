#pragma once

#include "Profile/ModelBase.h"

#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta {

/// The letters of a character's name, collected while his event lasts.
class CharacterHuntModel final : public ModelBase {
public:
    Engine::DateTime CurrentEventStart;
    int CurrentWordIndex = 0;
    int CurrentLetterIndex = 0;
    bool HasCompletedPreviousCharacter = false;
    std::vector<int> PendingCharacterRewards;  // words that are complete and not paid yet

    std::string_view Identifier() const override { return "characterHunt"; }

    bool IsOf(Engine::DateTime eventStart) const;  // wherever he has travelled since
    void IncrementLetterIndex() { Set(CurrentLetterIndex, CurrentLetterIndex + 1); }
    void IncrementWordIndex(int cap);
    void AddPendingCharacterRewards(int value);
    int PeekNextPendingCharacterReward() const;  // -1: none
    int DequeueNextPendingCharacterReward();     // -1: none
    void ClearPendingcharacterRewards();
    void OverrideWith(const CharacterHuntModel& model);  // in silence
};
void Describe(Engine::TypeBuilder<CharacterHuntModel>& type);

/// The letters of the word of the day.
class WordHuntModel final : public ModelBase {
public:
    Engine::DateTime LastCheckedDate;
    int CurrentStreak = 0;  // words completed on days in a row
    int CurrentLetterIndex = 0;

    WordHuntModel() = default;
    /// For screens that show either hunt: it only holds how many letters are there.
    explicit WordHuntModel(const CharacterHuntModel& hunt) : CurrentLetterIndex(hunt.CurrentLetterIndex) {}

    std::string_view Identifier() const override { return "wordHunt"; }

    Engine::DateTime LastCheckedDay() const;                             // wherever he has travelled since
    void SetCurrentWord(const std::string& word, Engine::DateTime now);  // a new day begins a new word
    void IncrementLetterIndex() { Set(CurrentLetterIndex, CurrentLetterIndex + 1); }
    void IncrementStreak() { Set(CurrentStreak, CurrentStreak + 1); }
};
void Describe(Engine::TypeBuilder<WordHuntModel>& type);

}  // namespace QARVO::Dunrail::Meta
