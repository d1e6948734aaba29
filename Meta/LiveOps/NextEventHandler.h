#pragma once

#include "Engine/Platform/DateTime.h"

#include <memory>
#include <vector>

namespace QARVO::Dunrail::Meta {

namespace Data {
struct TimeSlotData;
}

/// Remembers when each watched slot next starts or ends, and has the game data processed anew then.
class NextEventHandler : public std::enable_shared_from_this<NextEventHandler> {
public:
    struct NextEventEntry {
        Engine::DateTime NextChange;
        const Data::TimeSlotData* TimeSlotData;
    };

    NextEventHandler();
    void Register(const Data::TimeSlotData* slot);  // once for each slot; not those that are over
    void Update();                                  // looks at its list once a second
    const std::vector<NextEventEntry>& NextEventEntries() const { return _entries; }  // the earliest first

private:
    void CheckForTimeSlotExpiration();

    Engine::DateTime _lastCheck;
    double _secondsBetweenUpdates;
    std::vector<NextEventEntry> _entries;
};

}  // namespace QARVO::Dunrail::Meta
