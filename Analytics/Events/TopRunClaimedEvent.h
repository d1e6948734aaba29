/*
 * Reports the collected tournament reward. The country and rank come from the player's stored
 * model, the medal, score and multiplier from his own entry in the group.
 */
#pragma once

#include "Analytics/AnalyticsDataEvent.h"
#include "Backend/Requests/Groups.h"
#include "Foundation/Text/StringExtensions.h"
#include "Profile/Models/TopRunModel.h"

namespace QARVO::Dunrail::Meta {

/// The reward of last week's tournament was collected.
class TopRunClaimedEvent final : public AnalyticsDataEvent {
public:
    TopRunClaimedEvent() : AnalyticsDataEvent("toprun_claimed") {}
    TopRunClaimedEvent& Configure(const TopRunModel& model, const TopRunGroup& group) {
        Clear();
        AddParameter("week_no", group.pastWeek);
        AddParameter("tournament_country", model.PreviousCountry);
        // The group's Me must be set, as it is used unchecked here and below. The bracket is put
        // into Pascal case for the report.
        AddParameter("medal", Common::ToPascalCase(group.Me->PastBracket));
        AddParameter("rank", model.PreviousRank);
        AddParameter("score", group.Me->scores.past);
        AddParameter("score_multiplier", group.Me->GetMultiplier());
        return *this;
    }
};

}  // namespace QARVO::Dunrail::Meta
