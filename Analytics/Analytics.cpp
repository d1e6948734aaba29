/*
 * Describes AnalyticsHelper to the engine as a kind of DataAssetSystem, naming no fields.
 */
#include "Analytics/Analytics.h"

#include "Engine/Types.h"

namespace QARVO::Dunrail::Meta {

void Describe(Engine::TypeBuilder<AnalyticsHelper>& type) { type.Base<Common::DataAssetSystem>(); }
static const Engine::Described<AnalyticsHelper> analytics;

}  // namespace QARVO::Dunrail::Meta
