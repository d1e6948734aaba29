#include "Meta/FirstDays.h"

#include "App/AppCore.h"
#include "Engine/PerWorld.h"
#include "Engine/Platform/Preferences.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/General.h"
#include "Profile/ProfileManager.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

constexpr int RunsLikeADay = 50;
constexpr const char *DaysPlayed = "DaysPlayed", *LastDayPlayed = "LastDayPlayed";
static Engine::PerWorld<bool> isAllOpen;

static const std::vector<Data::OpeningData>& Openings() {
    static const std::vector<Data::OpeningData> none;
    const Data::GeneralData* const general = GameDataManager::Instance().General();
    return general && !*isAllOpen ? general->FirstDays : none;
}
static const Data::OpeningData* OpeningOf(Data::Feature feature) {
    const auto opening = std::ranges::find(Openings(), feature, &Data::OpeningData::Feature);
    return opening == Openings().end() ? nullptr : &*opening;
}

int FirstDays::Today() {
    const int runs = ProfileManager::Current()->Stats.TotalRuns;
    return std::max(Engine::Preferences::GetInt(DaysPlayed), 1 + runs / RunsLikeADay);
}
void FirstDays::CountToday() {
    const Engine::TimeSpan sinceTheFirst = AppCore::ClientTime().Date() - Engine::DateTime();
    if (Engine::Preferences::GetInt(LastDayPlayed) == sinceTheFirst.DaysPart())
        return;
    Engine::Preferences::SetInt(LastDayPlayed, sinceTheFirst.DaysPart());
    Engine::Preferences::SetInt(DaysPlayed, Engine::Preferences::GetInt(DaysPlayed) + 1);
    Engine::Preferences::Save();
}

bool FirstDays::IsOpen(Data::Feature feature) {
    const Data::OpeningData* const opening = OpeningOf(feature);
    return !opening || (Today() >= opening->Day && ProfileManager::Current()->Stats.TotalRuns >= opening->AfterRuns);
}
bool FirstDays::IsNewToday(Data::Feature feature) {
    const Data::OpeningData* const opening = OpeningOf(feature);
    return opening && opening->Day > 1 && Today() == opening->Day;
}
bool FirstDays::MayTellOf(std::string_view badgePath) {
    return std::ranges::none_of(Openings(), [&](const Data::OpeningData& each) {
        return !IsOpen(each.Feature) &&
               std::ranges::any_of(each.Badges, [&](const auto& path) { return badgePath.starts_with(path); });
    });
}

void FirstDays::OpenAll() { *isAllOpen = true; }

}  // namespace QARVO::Dunrail::Meta
