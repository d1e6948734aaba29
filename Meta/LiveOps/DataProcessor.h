#pragma once

#include "Engine/Task.h"

namespace QARVO::Dunrail::Meta {

namespace Data {
struct DunrailGameData;
}

/// Makes fresh game data fit for the day: what the events and promotions that are on now change in it.
///
/// Records are read by workers and changed on the main thread alone, in one go: nobody ever sees half of it.
class DataProcessor {
public:
    static void ProcessPreparedData();  // at the start, when game data is there and the profile, too

    /// Reads all anew, and tells everybody. One at a time: a second call ends without doing anything. A run
    /// that is going on comes first.
    static Engine::Task<void> LoadAndProcessData();
    static bool ProcessInProgress();

    static void ProcessGameData(Data::DunrailGameData& gameData);
};

}  // namespace QARVO::Dunrail::Meta
