/*
 * Reports on rewarded ads and on small offers that pop up. Each Configure clears the event, fills
 * in its values and returns the event itself, so one object can be filled anew for each report and
 * passed on in the same expression. The ad events take their values from a RewardedAdSummary, the
 * popup events from plain arguments.
 */
#pragma once

#include "Ads/RewardedAdSummary.h"
#include "Analytics/AnalyticsDataEvent.h"

namespace QARVO::Dunrail::Meta {

/// An ad that the player watched for a reward, to its end or not.
class RewardedAdServedEvent final : public AnalyticsDataEvent {
public:
    RewardedAdServedEvent() : AnalyticsDataEvent("rewarded_ad_served") {}
    RewardedAdServedEvent& Configure(const RewardedAdSummary& ad) {
        Clear();
        AddParameter("placement", ad.Placement);
        AddParameter("screen", ad.Screen);
        AddParameter("completed", ad.Completed);
        return *this;
    }
};
// A click counts also when no ad was ready: "available" tells the two cases apart, and whether the
// ad was completed is not part of this event.
class RewardedAdClickedEvent final : public AnalyticsDataEvent {
public:
    RewardedAdClickedEvent() : AnalyticsDataEvent("rewarded_ad_clicked") {}
    RewardedAdClickedEvent& Configure(const RewardedAdSummary& ad) {
        Clear();
        AddParameter("placement", ad.Placement);
        AddParameter("available", ad.IsAdReady);
        AddParameter("screen", ad.Screen);
        return *this;
    }
};

/// A small offer came up, such as coins for an ad.
class PopupDisplayedEvent final : public AnalyticsDataEvent {
public:
    PopupDisplayedEvent() : AnalyticsDataEvent("popup_displayed") {}
    PopupDisplayedEvent& Configure(const std::string& popupId, int screenNumber) {
        Clear();
        AddParameter("popup_id", popupId);
        AddParameter("screen_no", screenNumber);
        return *this;
    }
};
// Uses the same "popup_id" and "screen_no" keys as PopupDisplayedEvent, so a closing can be
// matched with its showing.
class PopupClosedEvent final : public AnalyticsDataEvent {
public:
    enum class Action { Dismiss, Claim, TimedOut, DoubleUp };

    PopupClosedEvent() : AnalyticsDataEvent("popup_closed") {}
    PopupClosedEvent& Configure(const std::string& popupId, int screenNumber, Action action) {
        Clear();
        AddParameter("popup_id", popupId);
        AddParameter("screen_no", screenNumber);
        AddParameter("action", action);
        return *this;
    }
};

}  // namespace QARVO::Dunrail::Meta
