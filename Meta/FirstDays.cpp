/*
 * Decides which features a player may see yet, by comparing a day number and a count of runs with
 * the openings in the game data. CountToday keeps the days played in the device's preferences, and
 * Today combines them with the age and runs of the profile. IsOpen, IsNewToday and MayTellOf all
 * go through the same list of openings, which OpenAll empties for them. Except for OpenAll, and
 * for features without an opening, a current profile is needed.
 */
#include "Meta/FirstDays.h"

#include "App/AppCore.h"
#include "Engine/PerWorld.h"
#include "Engine/Platform/Preferences.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/General.h"
#include "GameData/Records/MissionSets.h"
#include "Profile/ProfileManager.h"

#include <algorithm>
#include <ranges>

namespace QARVO::Dunrail::Meta {

constexpr int RunsLikeADay = 50;
constexpr const char *DaysPlayed = "DaysPlayed", *FirstDayPlayed = "FirstDayPlayed", *LastDayPlayed = "LastDayPlayed";
static Engine::PerWorld<bool> isAllOpen;

static const std::vector<Data::OpeningData>& Openings() {
    static const std::vector<Data::OpeningData> none;
    const Data::GeneralData* const general = GameDataManager::Instance().General();
    return general && !*isAllOpen ? general->FirstDays : none;
}
static const Data::OpeningData* OpeningOf(Data::Feature feature) {
    // The search and the comparison with end() call Openings separately; that works because it
    // returns a reference to the same vector, not a copy.
    const auto opening = std::ranges::find(Openings(), feature, &Data::OpeningData::Feature);
    return opening == Openings().end() ? nullptr : &*opening;
}

// Drops the time of day first, so two moments on either side of midnight are a full day apart. The
// number serves only for differences and equality.
static int DateOf(Engine::DateTime time) { return (time.Date() - Engine::DateTime()).DaysPart(); }

/// He may have played for long before this device counted. Nobody knows on which days, but on no more than he ran.
static int DaysBefore(const ProfileModel& profile) {
    const int firstCounted = Engine::Preferences::GetInt(FirstDayPlayed, DateOf(AppCore::ClientTime()));
    const int age = firstCounted - DateOf(profile.Identity.CreationDate.ToLocal());
    // An account made 100 days before the first counted day, with 30 runs, gives 30. A creation
    // date after that day gives a negative age, which becomes 0.
    return std::clamp(age, 0, std::max(profile.Stats.TotalRuns, 0));
}

int FirstDays::Today() {
    const ProfileModel& profile = *ProfileManager::Current();
    // The larger of two measures wins, they are not added: with 2 days counted and 120 runs, 1 +
    // 120 / 50 makes it day 3.
    return std::max(DaysBefore(profile) + Engine::Preferences::GetInt(DaysPlayed),
                    1 + profile.Stats.TotalRuns / RunsLikeADay);
}
void FirstDays::CountToday() {
    const int today = DateOf(AppCore::ClientTime());
    // Further calls on the same day change nothing, so it can be called as often as is handy.
    if (Engine::Preferences::GetInt(LastDayPlayed) == today)
        return;
    int days = Engine::Preferences::GetInt(DaysPlayed);
    // Runs on the first count only. FirstDayPlayed then stays fixed, which keeps the estimate in
    // DaysBefore from growing along with DaysPlayed.
    if (days == 0) {
        Engine::Preferences::SetInt(FirstDayPlayed, today);
        const ProfileModel& profile = *ProfileManager::Current();
        if (profile.Identity.HasBeenMigratedFromMombi)  // made today, with the runs of years
            days = profile.Stats.TotalRuns;
    }
    Engine::Preferences::SetInt(LastDayPlayed, today);
    Engine::Preferences::SetInt(DaysPlayed, days + 1);
    Engine::Preferences::Save();
}

/// Who does many missions in a few days gets to those before the word's own day.
static bool HaveMissionsAskedForWords(const ProfileModel& profile) {
    const auto asksForWords = [](const Data::MissionData& mission) {
        return mission.Target == MissionTarget::CompleteWords || mission.Target == MissionTarget::PickupWordTokens;
    };
    const Data::MissionsData* const missions = GameDataManager::Instance().Missions();
    // The current set counts as reached, hence the 1: index 0 looks at one set, index 3 at four.
    // take() stops at the end of the list if the index goes beyond it.
    const auto reached = static_cast<std::size_t>(std::max(profile.Missions.CurrentMissionSet, 0)) + 1;
    return missions && std::ranges::any_of(missions->StorySets | std::views::take(reached), [&](const auto& set) {
               return std::ranges::any_of(set.Missions, asksForWords);
           });
}

// A feature without an opening is open from the start. Otherwise both the day and the runs must be
// reached; only the word has a second way in, through the missions.
bool FirstDays::IsOpen(Data::Feature feature) {
    const Data::OpeningData* const opening = OpeningOf(feature);
    if (!opening)
        return true;
    const ProfileModel& profile = *ProfileManager::Current();
    return (Today() >= opening->Day && profile.Stats.TotalRuns >= opening->AfterRuns) ||
           (feature == Data::Feature::Word && HaveMissionsAskedForWords(profile));
}
// What opens on day 1 is never announced as new, since to a newcomer everything is.
bool FirstDays::IsNewToday(Data::Feature feature) {
    const Data::OpeningData* const opening = OpeningOf(feature);
    return opening && opening->Day > 1 && Today() == opening->Day;
}
// Paths are compared as prefixes, so a closed feature also silences the badges below its own. A
// badge that belongs to no closed feature may be told of.
bool FirstDays::MayTellOf(std::string_view badgePath) {
    return std::ranges::none_of(Openings(), [&](const Data::OpeningData& each) {
        return !IsOpen(each.Feature) &&
               std::ranges::any_of(each.Badges, [&](const auto& path) { return badgePath.starts_with(path); });
    });
}

void FirstDays::OpenAll() { *isAllOpen = true; }

}  // namespace QARVO::Dunrail::Meta
