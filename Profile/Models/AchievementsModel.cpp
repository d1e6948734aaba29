/*
 * Looks up and merges achievement progress, and names the fields under which it is stored.
 */
#include "Profile/Models/AchievementsModel.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

// Each field is compared by itself: 5 and tier 2 merged with 3 and tier 4 gives 5 and tier 4. Type
// isn't checked, so the caller has to pair the states.
void AchievementState::Merge(const AchievementState& other) {
    Progress = std::max(Progress, other.Progress);
    Tier = std::max(Tier, other.Tier);
}
// Returns the first match, or null if there is none. The result is the stored state itself, so
// whoever changes it must call NotifyChanges on the model. The search dereferences the entries, so
// none may be null.
std::shared_ptr<AchievementState> AchievementsModel::GetByType(const std::string& type) const {
    const auto found = std::ranges::find(Achievements, type, [](const auto& state) { return state->Type; });
    return found == Achievements.end() ? nullptr : *found;
}

static void Describe(Engine::TypeBuilder<AchievementState>& type) {
    type.Field("type", &AchievementState::Type)
        .Field("progress", &AchievementState::Progress)
        .Field("tier", &AchievementState::Tier);
}
void Describe(Engine::TypeBuilder<AchievementsModel>& type) {
    type.Base<ModelBase>().Field("achievements", &AchievementsModel::Achievements);
}
static const Engine::Described<AchievementState> achievementState;
static const Engine::Described<AchievementsModel> achievementsModel;

}  // namespace QARVO::Dunrail::Meta
