/*
 * Holds unopened loot boxes in queues by origin. QueueOf maps an origin to its queue: SeasonHunt
 * and WordyWeekend have their own, and the others share Default. Adding by id, peeking, dequeuing
 * and clearing all go through that mapping, so callers may pass the origin that granted the box.
 */
#include "Profile/Models/PendingLootboxes.h"

#include "Components/Json/JsonClassInfo.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

static RewardOrigin QueueOf(RewardOrigin origin) {
    return origin == RewardOrigin::SeasonHunt || origin == RewardOrigin::WordyWeekend ? origin : RewardOrigin::Default;
}

// Takes item.Origin as the queue without mapping it, so it must already be a result of QueueOf;
// under another origin, peeking and dequeuing would not find the box.
void PendingLootboxes::AddPendingLootBox(PendingLootboxItem item, bool addToFrontOfQueue) {
    Queue& queue = UnopenedLootBoxes[item.Origin];
    if (addToFrontOfQueue) {
        queue.insert(queue.begin(), std::move(item));
        return;
    }
    queue.push_back(std::move(item));
    // Being stable, the sort keeps boxes of equal priority in order of arrival. It covers the
    // whole queue, so a box put in front holds that place only until the next ordinary add: 5 in
    // front, then 1 added, gives 1, 5.
    std::ranges::stable_sort(queue, {}, &PendingLootboxItem::Priority);
}
void PendingLootboxes::AddPendingLootBox(std::string id, RewardOrigin origin, int priority, bool addToFrontOfQueue) {
    // The real origin is kept as the last field, since the mapping may have turned it into
    // Default.
    AddPendingLootBox({std::move(id), priority, QueueOf(origin), origin}, addToFrontOfQueue);
}

std::optional<std::string> PendingLootboxes::PeekNextPendingLootBox(RewardOrigin origin) const {
    const Queue* const queue = UnopenedLootBoxes.Find(QueueOf(origin));
    if (!queue || queue->empty())
        return std::nullopt;
    return queue->front().LootboxID;
}
std::optional<PendingLootboxItem> PendingLootboxes::DequeueLootBox(RewardOrigin origin) {
    Queue* const queue = UnopenedLootBoxes.Find(QueueOf(origin));
    if (!queue || queue->empty())
        return std::nullopt;
    // The box must be moved out before the erase, which destroys its place in the queue.
    PendingLootboxItem first = std::move(queue->front());
    queue->erase(queue->begin());
    return first;
}

void PendingLootboxes::ClearLootBoxQueue(RewardOrigin origin) {
    if (Queue* const queue = UnopenedLootBoxes.Find(QueueOf(origin)))
        queue->clear();
}
void PendingLootboxes::Merge(const PendingLootboxes& other) {
    // Compares the number of queues, not of boxes: with two on each side nothing is taken, however
    // many boxes the other holds.
    if (other.UnopenedLootBoxes.Count() <= UnopenedLootBoxes.Count())
        return;
    for (const auto& [origin, theirs] : other.UnopenedLootBoxes)
        if (Queue& ours = UnopenedLootBoxes[origin]; ours.empty())  // else some that he has paid for would be gone
            ours = theirs;
}

static void Describe(Engine::TypeBuilder<PendingLootboxItem>& type) {
    using Components::Json::EnumAsStringAttribute;
    type.Field("lootboxId", &PendingLootboxItem::LootboxID)
        .Field("priority", &PendingLootboxItem::Priority)
        .Field("origin", &PendingLootboxItem::Origin, EnumAsStringAttribute())
        .Field("analyticsOrigin", &PendingLootboxItem::AnalyticsOrigin, EnumAsStringAttribute());
}
void Describe(Engine::TypeBuilder<PendingLootboxes>& type) {
    type.Field("unopenedLootboxes", &PendingLootboxes::UnopenedLootBoxes);
}
static const Engine::Described<PendingLootboxItem> pendingLootboxItem;
static const Engine::Described<PendingLootboxes> pendingLootboxes;

}  // namespace QARVO::Dunrail::Meta
