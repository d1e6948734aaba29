#pragma once

#include "GameData/Records/LootTables.h"

#include "Engine/OrderedMap.h"

#include <memory>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta::Data {

struct SpawnSetData;

enum class TemporaryMultiplierType { Default, Character, Hoverboard };

struct AddProductToGroupData {
    std::string ProductId;
    std::string GroupId;
};
/// What is added to the score multiplier of a character or a board.
struct TemporaryMultiplierData {
    TemporaryMultiplierType Type = TemporaryMultiplierType::Default;
    std::string Id;
    int Value = 0;
};
/// Whose name is to be found in letters.
struct CharacterSetSelectionData {
    std::string Set;
    int Index = 0;  // of the filler character
};

/// What an event does on one of its days.
struct RecurringLiveEventData {
    std::vector<AddProductToGroupData> ProductToGroups;
    std::vector<TemporaryMultiplierData> Multipliers;
    std::shared_ptr<CharacterSetSelectionData> CharacterSetSelection;

    const TemporaryMultiplierData* FindMultiplier(TemporaryMultiplierType type, std::string_view id) const;
    bool IsAddingProduct(std::string_view productId) const;
};

struct ReviveBonusData {
    std::string Id;
    std::string LocalizationKey;
    int Weight = 0;
};
/// A gift that comes with some offers to revive.
struct ReviveWithBonusData {
    std::vector<int> BonusOfferAppearsAtReviveNumbers;
    int UnrevivedRunsBeforeBonusOffer = 0;
    int MaxAmountOfIgnoresBeforeUnrevivedReset = 0;
    float ReviveTimeoutOverride = 0.0f;           // seconds
    float ReviveDelayBeforeInputOverride = 0.0f;  // seconds
    std::vector<ReviveBonusData> Bonuses;
};

struct LiveEventData {
    std::string TimeSlot;
    std::string EventGroupId;  // events that stand for each other
    std::string NotificationText;
    std::string DisplayNameKey;
    std::string DescriptionKey;
    std::shared_ptr<Data::SpawnSetData> SpawnSetData;
    std::vector<LootTableOverride> LootTableOverrides;
    std::shared_ptr<Data::ReviveWithBonusData> ReviveWithBonusData;
    std::vector<RecurringLiveEventData> RecurringData;  // taken in turn

    RecurringLiveEventData* GetRecurringData(int occurrenceIndex);
};

struct DefaultEventsConfigurationData {
    std::string DailyEventsGroupId;
    std::string CharacterThursdayEventId;
};

struct LiveEventDataCollection {
    std::shared_ptr<DefaultEventsConfigurationData> DefaultEvents;
    Engine::OrderedMap<std::string, std::shared_ptr<LiveEventData>> Events;

    LiveEventData* GetLiveEventData(std::string_view id) const;
};

}  // namespace QARVO::Dunrail::Meta::Data
