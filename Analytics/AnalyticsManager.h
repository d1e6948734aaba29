#pragma once

#include "Analytics/AnalyticsDataEvent.h"

#include <deque>

namespace QARVO::Dunrail::Meta {

/// Stand-in: takes all events and sends none. The last ones are kept, so that tests can read them.
class AnalyticsManager {
public:
    struct Sent {
        std::string name;
        std::vector<AnalyticsDataEvent::Parameter> parameters;
    };

    void LogEvent(AnalyticsDataEvent& event) {
        _lastEvents.push_back({event.Name, event.GetParameters()});
        if (_lastEvents.size() > 100)
            _lastEvents.pop_front();
    }
    const std::deque<Sent>& LastEvents() const { return _lastEvents; }

private:
    std::deque<Sent> _lastEvents;
};

}  // namespace QARVO::Dunrail::Meta
