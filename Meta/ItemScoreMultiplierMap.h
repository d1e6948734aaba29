#pragma once

#include "Engine/Platform/DateTime.h"

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

namespace QARVO::Dunrail {

namespace Meta {
class LiveEventsManager;
}

/// What an item adds to the base multiplier.
struct AddedScoreMultiplier {
    virtual ~AddedScoreMultiplier() = default;
    int Value = 0;
};

/// What an item adds to the base multiplier for as long as a live event lasts.
struct EventScoreMultiplier final : AddedScoreMultiplier {
    explicit EventScoreMultiplier(const Meta::LiveEventsManager& liveEvents) : _liveEvents(liveEvents) {}

    std::string EventId;

    std::string GetEventName() const;
    Engine::DateTime GetExpiryDate() const;

private:
    const Meta::LiveEventsManager& _liveEvents;
};

/// The multipliers of each character or each board.
class ItemScoreMultiplierMap {
public:
    using Multipliers = std::vector<std::shared_ptr<const AddedScoreMultiplier>>;

    void AddScoreMultiplier(const std::string& itemId, std::shared_ptr<const AddedScoreMultiplier> multiplier) {
        _multipliers[itemId].push_back(std::move(multiplier));
    }
    void ClearMultipliers() { _multipliers.clear(); }

    const Multipliers& GetMultipliers(const std::string& itemId) const;
    int GetTotalMultiplierValue(const std::string& itemId) const;
    int GetEventMultiplierValue(const std::string& itemId, const std::string& eventId) const;

private:
    std::unordered_map<std::string, Multipliers> _multipliers;
};

}  // namespace QARVO::Dunrail
