#pragma once

#include "Engine/Event.h"
#include "GameData/TimeSlotStatus.h"
#include "Meta/Goals/WordHuntInstance.h"

#include <vector>

namespace QARVO::Dunrail::Meta {

namespace Data {
struct CharacterSetSelectionData;
}

class CharacterHuntInstanceData final : public BaseWordHuntInstanceData {
public:
    int CurrentLetterIndex() const override;
};

/// An event in which the names of characters are collected, one after the other. The letters of a name lie on
/// the track only for whom it belongs to.
class CharacterHuntManager {
public:
    Engine::Signal<> OnCharacterHuntProgress;
    Engine::Signal<> OnCharacterHuntCompleted;  // of one name

    CharacterHuntInstanceData CharacterHuntInstance;
    std::string LastCharacterCompleted;

    void Initialize();
    void Refresh();

    /// The event is on. Another one than last time begins from the first name.
    void ApplyEventData(const Data::CharacterSetSelectionData* selection, const TimeSlotStatus& status,
                        const std::string& eventId);

    bool IsCurrentHuntCharacter(const std::string& characterId) const;
    const std::vector<std::string>& GetCharacterSet() const { return _characterHuntSet; }  // also after its end
    TimeSlotStatus GetCharacterHuntTimeStatus() const;
    bool IsHappening() const { return GetCharacterHuntTimeStatus().Happening; }
    Currency GetCharacterHuntSkipCost() const;

    void CharacterHuntLetterPickedUp();
    void CharacterHuntCharacterSkipped();     // after he has paid for it
    void HandleCharacterHuntRewardClaimed();  // one more name has been celebrated
    void NotifyCharacterHuntProgress() { OnCharacterHuntProgress.Raise(); }
    void NotifyCharacterHuntCompleted() { OnCharacterHuntCompleted.Raise(); }

private:
    void BuildCharacterHuntSet(const Data::CharacterSetSelectionData* selection);
    void MoveOn(bool hasCompleted);

    std::vector<std::string> _characterHuntSet;  // ids in their order
    std::string _characterHuntEventId;
};

}  // namespace QARVO::Dunrail::Meta
