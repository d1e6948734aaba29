#pragma once

#include "Engine/OrderedMap.h"
#include "GameData/Currency.h"

#include <optional>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta {

struct PendingLootboxItem {
    std::string LootboxID;
    int Priority = 0;                                      // lower ones are opened first
    RewardOrigin Origin = RewardOrigin::Default;           // the queue it waits in
    RewardOrigin AnalyticsOrigin = RewardOrigin::Default;  // what granted it

    bool operator==(const PendingLootboxItem&) const = default;
};

/// Loot boxes that were won and not opened yet, in one queue for each kind of origin.
class PendingLootboxes {
public:
    using Queue = std::vector<PendingLootboxItem>;

    Engine::OrderedMap<RewardOrigin, Queue> UnopenedLootBoxes;

    void AddPendingLootBox(PendingLootboxItem item, bool addToFrontOfQueue = false);
    void AddPendingLootBox(std::string id, RewardOrigin origin, int priority, bool addToFrontOfQueue = false);
    std::optional<std::string> PeekNextPendingLootBox(RewardOrigin origin) const;
    std::optional<PendingLootboxItem> DequeueLootBox(RewardOrigin origin);
    void ClearLootBoxQueue(RewardOrigin origin);
    void ClearAll() { UnopenedLootBoxes.Clear(); }
    void Merge(const PendingLootboxes& other);  // takes the other's queues when it has more of them

    bool operator==(const PendingLootboxes&) const = default;
};
void Describe(Engine::TypeBuilder<PendingLootboxes>& type);

}  // namespace QARVO::Dunrail::Meta
