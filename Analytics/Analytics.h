#pragma once

namespace QARVO::Dunrail::Meta {

/// Stand-in: nobody is told where players come from.
class UserAttributionManager {
public:
    static void TrackTutorialStart() {}
    static void TrackTutorialEnd() {}
};

}  // namespace QARVO::Dunrail::Meta
