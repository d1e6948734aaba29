/*
 * Looks up the score multipliers of an item, as a sum or for one event, and takes the name and end
 * of an event multiplier from the live events.
 */
#include "Meta/ItemScoreMultiplierMap.h"

#include "Meta/LiveOps/LiveEventsManager.h"

namespace QARVO::Dunrail {

std::string EventScoreMultiplier::GetEventName() const { return _liveEvents.GetEventDisplayName(EventId); }
Engine::DateTime EventScoreMultiplier::GetExpiryDate() const {
    return _liveEvents.GetTimeStatusForEvent(EventId).EndTime;
}

const ItemScoreMultiplierMap::Multipliers& ItemScoreMultiplierMap::GetMultipliers(const std::string& itemId) const {
    // Shared empty list, so that a reference can be returned for unknown items too; their total is
    // then 0.
    static const Multipliers none;
    const auto found = _multipliers.find(itemId);
    return found == _multipliers.end() ? none : found->second;
}

int ItemScoreMultiplierMap::GetTotalMultiplierValue(const std::string& itemId) const {
    int sum = 0;
    for (const auto& multiplier : GetMultipliers(itemId))
        sum += multiplier->Value;
    return sum;
}

int ItemScoreMultiplierMap::GetEventMultiplierValue(const std::string& itemId, const std::string& eventId) const {
    // Multipliers of other kinds fail the cast and are passed over. The first match for the event
    // counts; further ones are not added.
    for (const auto& multiplier : GetMultipliers(itemId))
        if (const auto* fromEvent = dynamic_cast<const EventScoreMultiplier*>(multiplier.get());
            fromEvent && fromEvent->EventId == eventId)
            return fromEvent->Value;
    return 0;
}

}  // namespace QARVO::Dunrail
