#include "Profile/Models/PendingLootboxes.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

static RewardOrigin QueueOf(RewardOrigin origin) {
    return origin == RewardOrigin::SeasonHunt || origin == RewardOrigin::WordyWeekend ? origin
                                                                                      : RewardOrigin::Default;
}

void PendingLootboxes::AddPendingLootBox(PendingLootboxItem item, bool addToFrontOfQueue) {
    Queue& queue = _unopenedLootBoxes[item.Origin];
    if (addToFrontOfQueue) {
        queue.insert(queue.begin(), std::move(item));
        return;
    }
    queue.push_back(std::move(item));
    std::stable_sort(
        queue.begin(), queue.end(),
        [](const PendingLootboxItem& a, const PendingLootboxItem& b) { return a.Priority < b.Priority; });
}

void PendingLootboxes::AddPendingLootBox(std::string id, RewardOrigin origin, int priority,
                                         bool addToFrontOfQueue) {
    AddPendingLootBox({std::move(id), priority, QueueOf(origin), origin}, addToFrontOfQueue);
}

std::optional<std::string> PendingLootboxes::PeekNextPendingLootBox(RewardOrigin origin) const {
    const auto found = _unopenedLootBoxes.find(QueueOf(origin));
    if (found == _unopenedLootBoxes.end() || found->second.empty())
        return std::nullopt;
    return found->second.front().LootboxID;
}

std::optional<PendingLootboxItem> PendingLootboxes::DequeueLootBox(RewardOrigin origin) {
    const auto found = _unopenedLootBoxes.find(QueueOf(origin));
    if (found == _unopenedLootBoxes.end() || found->second.empty())
        return std::nullopt;
    PendingLootboxItem first = std::move(found->second.front());
    found->second.erase(found->second.begin());
    return first;
}

void PendingLootboxes::ClearLootBoxQueue(RewardOrigin origin) {
    if (const auto found = _unopenedLootBoxes.find(QueueOf(origin)); found != _unopenedLootBoxes.end())
        found->second.clear();
}

void PendingLootboxes::Merge(const PendingLootboxes& other) {
    if (other._unopenedLootBoxes.size() > _unopenedLootBoxes.size())
        _unopenedLootBoxes = other._unopenedLootBoxes;
}

}  // namespace QARVO::Dunrail::Meta
