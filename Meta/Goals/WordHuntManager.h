#pragma once

#include "Engine/Event.h"
#include "Meta/Goals/WordHuntInstance.h"

#include <vector>

namespace QARVO::Dunrail::Meta {

class WordHuntInstanceData final : public BaseWordHuntInstanceData {
public:
    int CurrentLetterIndex() const override;
};

/// The word of the day. Its letters lie on the track one after the other, and the last one pays: the more
/// days in a row, the better.
class WordHuntManager {
public:
    Engine::Signal<> OnWordHuntProgress;
    Engine::Signal<> OnWordHuntCompleted;

    WordHuntInstanceData WordHuntInstance;

    void Initialize();
    void Refresh();  // a new day may have begun
    std::string GetCurrentWord() const;
    int GetCurrentWordIndex() const;
    const std::vector<Data::RewardItemData>& GetWordHuntRewards() const;  // by the days in a row
    Data::RewardItemData GetNextReward() const;                           // for the next word that he completes

    void WordHuntLetterPickedUp();
    void NotifyLetterUpdated() { OnWordHuntProgress.Raise(); }
    void NotifyWordHuntCompleted();
};

}  // namespace QARVO::Dunrail::Meta
