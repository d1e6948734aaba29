#pragma once

#include "GameData/Records/RewardItemData.h"

#include "Engine/OrderedMap.h"
#include "Engine/Platform/DateTime.h"

#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta::Data {

enum class ATTPromptPlacement { BeforeConsent, AfterConsent };

/// Switches of the whole game.
struct GeneralData {
    std::vector<RewardItemData> NewProfileRewards;
    bool TrackScreenShownEvent = false;
    bool EnableInterstitialSegmentsInClient = true;
    int InterstitialGracePeriod = 24;  // hours in which a new player sees none
    Data::ATTPromptPlacement ATTPromptPlacement = Data::ATTPromptPlacement::AfterConsent;
    bool ForceTutorialHoverboardInteraction = false;  // ends a slow motion that the present lesson doesn't have
    bool EnableNotEnoughKeysAds = true;
};

/// When the device reminds the player of what. Of the moments only the time of day counts.
struct NotificationsData {
    Engine::DateTime DailyEventReminderTime;
    Engine::DateTime WordHuntReminderTime;
    Engine::DateTime DailyGiftReminderTime;
    Engine::DateTime DailyVideoReminderTime;
    int TopRunReminderHours = 0;
    int InactivityReminderDays = 0;
    Engine::DateTime SeasonHuntStartReminderTime;
    int SeasonHuntEndReminderHours = 0;
    Engine::DateTime EarliestReminderTime;
    Engine::DateTime LatestReminderTime;
    int DailyEventOffsetHours = 0;
    int PromotionLastCallOffsetHours = 0;
};

struct MinimumAgeData {
    int DefaultAge = 0;
    Engine::OrderedMap<std::string, int> CustomAgeEntries;  // by region

    int GetAge(std::string_view region) const;
};
/// From which age on players may decide for themselves.
struct AgeGroupsData {
    MinimumAgeData DataConsentAge;
    MinimumAgeData SocialProviderUsageAge;

    int GetDataConsentAge(std::string_view country) const { return DataConsentAge.GetAge(country); }
};

}  // namespace QARVO::Dunrail::Meta::Data
