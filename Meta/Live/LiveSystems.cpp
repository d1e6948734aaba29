/*
 * Describes three systems to the engine's type information, each with DataAssetSystem as its base.
 */
#include "Analytics/Analytics.h"
#include "Engine/Types.h"
#include "Meta/Live/Achievements.h"
#include "Meta/Live/MissionTargetHelper.h"

namespace QARVO::Dunrail::Meta {

void Describe(Engine::TypeBuilder<AchievementSystem>& type) { type.Base<Common::DataAssetSystem>(); }
void Describe(Engine::TypeBuilder<MissionTargetHelper>& type) { type.Base<Common::DataAssetSystem>(); }
void Describe(Engine::TypeBuilder<AnalyticsHelper>& type) { type.Base<Common::DataAssetSystem>(); }
// The constructors of these three run with the program's other static objects; no function here
// has to be called for it.
static const Engine::Described<AchievementSystem> achievements;
static const Engine::Described<MissionTargetHelper> missionTargets;
static const Engine::Described<AnalyticsHelper> analytics;

}  // namespace QARVO::Dunrail::Meta
