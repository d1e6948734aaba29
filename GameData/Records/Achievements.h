#pragma once

#include "GameData/Records/RewardItemData.h"

#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta::Data {

/// How an achievement counts, joined from bits.
enum class AchievementAttributes {
    None = 0,
    Facebook = 2,
    SingleRun = 4,
    TimeBased = 8,
    Trophy = 16,
    KeepProgress = 32,
    Exact = 64,
};

/// What the game knows of an achievement whose data leaves the attributes to it.
struct AchievementDefinition {
    const char* StringId;
    int Attributes;

    static const AchievementDefinition* Get(std::string_view id);  // none for an unknown one
};

struct AchievementTierData {
    int Goal = 0;
    RewardItemData Reward;
};
struct AchievementData {
    std::string Type;
    int Attributes = -1;  // as the built-in definition says
    std::vector<AchievementTierData> Tiers;

    bool Has(AchievementAttributes attribute) const;
    bool RequiresFacebook() const { return Has(AchievementAttributes::Facebook); }
    bool IsSingleRun() const { return Has(AchievementAttributes::SingleRun); }
    bool IsTimeBased() const { return Has(AchievementAttributes::TimeBased); }
    bool IsTrophy() const { return Has(AchievementAttributes::Trophy); }
    bool KeepsProgressBetweenTiers() const { return Has(AchievementAttributes::KeepProgress); }
    bool IsTrackedExactly() const { return Has(AchievementAttributes::Exact); }
};
struct AchievementDataCollection {
    std::vector<AchievementData> Achievements;

    const AchievementData* GetData(std::string_view type) const;
};

/// Trophies that belong together. The set is an achievement, too.
struct TrophyData {
    std::string Id;
    std::vector<std::string> Targets;
};
struct TrophyDataCollection {
    std::vector<TrophyData> Sets;

    const TrophyData* GetDataById(std::string_view id) const;
};

}  // namespace QARVO::Dunrail::Meta::Data
