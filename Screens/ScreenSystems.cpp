/*
 * Describes RewardViewSystem to the engine through a static object, with Common::DataAssetSystem
 * as its base.
 */
#include "Engine/Types.h"
#include "Screens/RewardViewSystem.h"

namespace QARVO::Dunrail {

void Describe(Engine::TypeBuilder<RewardViewSystem>& type) { type.Base<Common::DataAssetSystem>(); }
static const Engine::Described<RewardViewSystem> rewardView;

}  // namespace QARVO::Dunrail
