#pragma once

#include "Analytics/AnalyticsDataEvent.h"
#include "Backend/Requests/Groups.h"
#include "Profile/Models/TopRunModel.h"

#include <cctype>

namespace QARVO::Dunrail::Meta {

/// The reward of last week's tournament was collected.
class TopRunClaimedEvent final : public AnalyticsDataEvent {
public:
    TopRunClaimedEvent() : AnalyticsDataEvent("toprun_claimed") {}
    TopRunClaimedEvent& Configure(const TopRunModel& model, const TopRunGroup& group) {
        Clear();
        std::string medal = group.Me->PastBracket;
        if (!medal.empty())
            medal[0] = static_cast<char>(std::toupper(static_cast<unsigned char>(medal[0])));
        AddParameter("week_no", group.pastWeek);
        AddParameter("tournament_country", model.PreviousCountry);
        AddParameter("medal", medal);
        AddParameter("rank", model.PreviousRank);
        AddParameter("score", group.Me->scores.past);
        AddParameter("score_multiplier", group.Me->GetMultiplier());
        return *this;
    }
};

}  // namespace QARVO::Dunrail::Meta
