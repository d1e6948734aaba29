#pragma once

#include "Engine/Platform/DateTime.h"
#include "GameData/Records/RewardItemData.h"

#include <optional>
#include <string>

namespace QARVO::Dunrail::Meta {

/// A word that is collected letter by letter.
class BaseWordHuntInstanceData {
public:
    virtual ~BaseWordHuntInstanceData() = default;
    virtual int CurrentLetterIndex() const = 0;  // so many have been found

    Engine::DateTime NextWordTime;
    std::string CurrentWord;  // in small letters; empty: there is none
    Data::RewardItemData CurrentReward;

    std::optional<char> GetCurrentLetter() const {
        const auto index = static_cast<std::size_t>(CurrentLetterIndex());
        return index < CurrentWord.size() ? std::optional(CurrentWord[index]) : std::nullopt;
    }
    bool HasCompletedHunt() const { return !GetCurrentLetter(); }
    int WordHuntTimeLeft() const;  // seconds; negative once it has passed
};

}  // namespace QARVO::Dunrail::Meta
