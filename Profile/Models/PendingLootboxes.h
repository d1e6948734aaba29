#pragma once

#include "GameData/Currency.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta {

struct PendingLootboxItem {
    std::string LootboxID;
    int Priority = 0;                                      // lower ones are opened first
    RewardOrigin Origin = RewardOrigin::Default;           // the queue it waits in
    RewardOrigin AnalyticsOrigin = RewardOrigin::Default;  // what granted it
};

/// Loot boxes that were won and not opened yet, in one queue for each kind of origin.
class PendingLootboxes {
public:
    using Queue = std::vector<PendingLootboxItem>;

    void AddPendingLootBox(PendingLootboxItem item, bool addToFrontOfQueue = false);
    void AddPendingLootBox(std::string id, RewardOrigin origin, int priority, bool addToFrontOfQueue = false);
    std::optional<std::string> PeekNextPendingLootBox(RewardOrigin origin) const;
    std::optional<PendingLootboxItem> DequeueLootBox(RewardOrigin origin);
    void ClearLootBoxQueue(RewardOrigin origin);
    void ClearAll() { _unopenedLootBoxes.clear(); }
    void Merge(const PendingLootboxes& other);  // takes the other's queues when it has more of them

    const std::map<RewardOrigin, Queue>& UnopenedLootBoxes() const { return _unopenedLootBoxes; }

private:
    std::map<RewardOrigin, Queue> _unopenedLootBoxes;
};

}  // namespace QARVO::Dunrail::Meta
