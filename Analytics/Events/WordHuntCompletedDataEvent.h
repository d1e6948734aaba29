/*
 * Reports a completed word hunt with the word, the run and the row of days. Configure takes the
 * total of runs first and the run number last, both int, so swapped arguments would compile
 * unnoticed.
 */
#pragma once

#include "Analytics/AnalyticsDataEvent.h"

namespace QARVO::Dunrail::Meta {

/// The player found the last letter of the day's word.
class WordHuntCompletedDataEvent final : public AnalyticsDataEvent {
public:
    WordHuntCompletedDataEvent() : AnalyticsDataEvent("wordhunt_completed") {}
    WordHuntCompletedDataEvent& Configure(int totalRuns, const std::string& word, int consecutiveDays, int runNumber) {
        Clear();
        AddParameter("game_no", totalRuns);
        AddParameter("run_no", runNumber);
        AddParameter("word", word);
        AddParameter("consecutive_days", consecutiveDays);
        return *this;
    }
};

}  // namespace QARVO::Dunrail::Meta
