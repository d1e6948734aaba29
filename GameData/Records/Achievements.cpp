/*
 * Answers how an achievement counts and describes the achievement and trophy records to the
 * engine's type system. Attributes come from the record itself when it sets them, and otherwise
 * from a built-in table searched by the achievement's type. The questions in the header, such as
 * whether it counts within a single run, all pass through Has.
 */
#include "GameData/Records/Achievements.h"

#include "GameData/Records/Lookup.h"
#include "GameData/Records/Marks.h"

namespace QARVO::Dunrail::Meta::Data {

const AchievementDefinition* AchievementDefinition::Get(std::string_view id) {
    using enum AchievementAttributes;
    // Folds the given attributes into one number: joined(SingleRun, Exact) is 4 | 64 = 68. The 0
    // at the end makes joined() with no arguments valid and equal to 0; a fold over | without it
    // would not compile for an empty list.
    const auto joined = [](auto... attributes) { return (static_cast<int>(attributes) | ... | 0); };
    // Built once, on the first call, and kept until the program ends, so the returned pointers
    // stay valid. The search compares whole ids, and case matters.
    static const AchievementDefinition definitions[] = {
        {"TrophySet1", joined(Trophy)},
        {"TrophySet2", joined(Trophy)},
        {"CoinsFromFriends", joined(Facebook, KeepProgress)},
        {"OwnCharacters", joined(KeepProgress)},
        {"CompleteMissions", joined(KeepProgress)},
        {"CompleteDailyInRow", joined(KeepProgress)},
        {"OwnBoards", joined(KeepProgress)},
        {"TopRunMedal", joined(KeepProgress)},
        {"PickupPowerups", joined()},
        {"OwnOutfits", joined(KeepProgress)},
        {"ScoreNoCoinsSingleRun", joined(SingleRun)},
        {"MissionsSingleRun", joined(SingleRun, KeepProgress)},
        {"TopRunRank1", joined(KeepProgress)},
        {"PickupCoinsSingleRun", joined(SingleRun, Exact)},
        {"PickupKeys", joined()},
        {"OpenMysteryBoxes", joined()},
        {"TopRunBeatFriends", joined(Facebook)},
        {"ScoreNoDodgeSingleRun", joined(SingleRun)},
        {"WordysComplete", joined()},
        {"WordysCompleteSingleEvent", joined()},
        {"Jackpots", joined(KeepProgress)},
        {"OpenSuperMysteryBoxes", joined()},
        {"TopRunRank0", joined(KeepProgress)},
        {"ScoreSingleLane", joined(SingleRun)},
        {"WatchAdForKeys", joined()},
        {"SneakersActive", joined(SingleRun, TimeBased)},
    };
    for (const AchievementDefinition& definition : definitions)
        if (definition.StringId == id)
            return &definition;
    return nullptr;
}

// The value -1 has to be caught before masking, since all its bits are set and every attribute
// would seem present. An explicit 0 is different: it means no attributes and doesn't fall back to
// the table. For "CoinsFromFriends" at -1 the table gives 2 | 32 = 34, so Facebook is found (34 &
// 2 = 2) and SingleRun is not (34 & 4 = 0). A type the table lacks has no attributes, and asking
// for None is false for any value.
bool AchievementData::Has(AchievementAttributes attribute) const {
    const AchievementDefinition* definition = Attributes == -1 ? AchievementDefinition::Get(Type) : nullptr;
    const int attributes = Attributes != -1 ? Attributes : definition ? definition->Attributes : 0;
    return (attributes & static_cast<int>(attribute)) != 0;
}

const AchievementData* AchievementDataCollection::GetData(std::string_view type) const {
    return FirstWith(Achievements, &AchievementData::Type, type);
}
const TrophyData* TrophyDataCollection::GetDataById(std::string_view id) const {
    return FirstWith(Sets, &TrophyData::Id, id);
}

static void Describe(Engine::TypeBuilder<AchievementTierData>& type) {
    type.Field("goal", &AchievementTierData::Goal, Required, AtLeast(0))
        .Field("reward", &AchievementTierData::Reward, Required);
}
static const Engine::Described<AchievementTierData> achievementTierData;

static void Describe(Engine::TypeBuilder<AchievementData>& type) {
    // The attributes carry no Required mark because their default of -1 has a meaning of its own:
    // Has then asks the built-in table.
    type.Field("type", &AchievementData::Type, Required)
        .Field("attributes", &AchievementData::Attributes)
        .Field("tiers", &AchievementData::Tiers, Required);
}
static const Engine::Described<AchievementData> achievementData;

static void Describe(Engine::TypeBuilder<AchievementDataCollection>& type) {
    type.Field("achievementData", &AchievementDataCollection::Achievements, Required);
}
static const Engine::Described<AchievementDataCollection> achievementDataCollection;

static void Describe(Engine::TypeBuilder<TrophyData>& type) {
    type.Field("id", &TrophyData::Id).Field("targets", &TrophyData::Targets);
}
static const Engine::Described<TrophyData> trophyData;

static void Describe(Engine::TypeBuilder<TrophyDataCollection>& type) {
    type.Field("sets", &TrophyDataCollection::Sets);
}
static const Engine::Described<TrophyDataCollection> trophyDataCollection;

}  // namespace QARVO::Dunrail::Meta::Data
