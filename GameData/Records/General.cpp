/*
 * Ties the general settings, the reminder times and the age limits to named data fields, and looks
 * up the minimum age for a region. An age group record holds two separate age tables, one for data
 * consent and one for social providers, and each has its own default and its own exceptions.
 */
#include "GameData/Records/General.h"

#include "GameData/Records/Marks.h"

namespace QARVO::Dunrail::Meta::Data {

// An entry for the region wins over the default. With a default of 13 and an entry of 16 for "DE",
// "DE" gives 16 and any other region 13. The region is passed on as it comes, with no change of
// case, so callers have to spell it as the data does.
int MinimumAgeData::GetAge(std::string_view region) const {
    const int* const custom = CustomAgeEntries.Find(region);
    // Tests whether an entry was found and not its value, so the default is used only for regions
    // without one.
    return custom ? *custom : DefaultAge;
}

// Only the rewards for new profiles must be given. The other fields keep the struct's initial
// values when left out, such as 24 hours for the grace period and AfterConsent for the prompt.
static void Describe(Engine::TypeBuilder<GeneralData>& type) {
    type.Field("newProfileRewards", &GeneralData::NewProfileRewards, Required)
        .Field("trackScreenShownEvent", &GeneralData::TrackScreenShownEvent)
        .Field("enableInterstitialSegmentsInClient", &GeneralData::EnableInterstitialSegmentsInClient)
        .Field("interstitialGracePeriod", &GeneralData::InterstitialGracePeriod)
        .Field("attPromptPlacement", &GeneralData::ATTPromptPlacement, ByName)
        .Field("forceTutorialHoverboardInteraction", &GeneralData::ForceTutorialHoverboardInteraction)
        .Field("enableNotEnoughKeysAds", &GeneralData::EnableNotEnoughKeysAds);
}
static const Engine::Described<GeneralData> generalData;

// The offset for a promotion's last call is the only optional field here and is 0 when left out.
static void Describe(Engine::TypeBuilder<NotificationsData>& type) {
    type.Field("dailyEventReminderTime", &NotificationsData::DailyEventReminderTime, Required)
        .Field("wordHuntReminderTime", &NotificationsData::WordHuntReminderTime, Required)
        .Field("dailyGiftReminderTime", &NotificationsData::DailyGiftReminderTime, Required)
        .Field("dailyVideoReminderTime", &NotificationsData::DailyVideoReminderTime, Required)
        .Field("topRunReminderHours", &NotificationsData::TopRunReminderHours, Required)
        .Field("inactivityReminderDays", &NotificationsData::InactivityReminderDays, Required)
        .Field("seasonHuntStartReminderTime", &NotificationsData::SeasonHuntStartReminderTime, Required)
        .Field("seasonHuntEndReminderHours", &NotificationsData::SeasonHuntEndReminderHours, Required)
        .Field("earliestReminderTime", &NotificationsData::EarliestReminderTime, Required)
        .Field("latestReminderTime", &NotificationsData::LatestReminderTime, Required)
        .Field("dailyEventOffsetHours", &NotificationsData::DailyEventOffsetHours, Required)
        .Field("promotionLastCallOffsetHours", &NotificationsData::PromotionLastCallOffsetHours);
}
static const Engine::Described<NotificationsData> notificationsData;

// The struct starts with a default age of 0, which is below the valid range, so the data has to
// supply one.
static void Describe(Engine::TypeBuilder<MinimumAgeData>& type) {
    type.Field("default", &MinimumAgeData::DefaultAge, Required, AtLeast(1))
        .Field("custom", &MinimumAgeData::CustomAgeEntries, AtLeast(1));
}
static const Engine::Described<MinimumAgeData> minimumAgeData;

// Both tables are required, so neither falls back on the other.
static void Describe(Engine::TypeBuilder<AgeGroupsData>& type) {
    type.Field("dataConsent", &AgeGroupsData::DataConsentAge, Required)
        .Field("socialProviderUsage", &AgeGroupsData::SocialProviderUsageAge, Required);
}
static const Engine::Described<AgeGroupsData> ageGroupsData;

}  // namespace QARVO::Dunrail::Meta::Data
