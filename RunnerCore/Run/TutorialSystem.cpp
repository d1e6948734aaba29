#include "RunnerCore/Run/TutorialSystem.h"

#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"

namespace QARVO::Dunrail {

void Describe(Engine::TypeBuilder<TutorialSystem>& type) {
    type.Base<Common::DataAssetSystem>().Field("_hoverboardEnabled", &TutorialSystem::_hoverboardEnabled);
}
static const Engine::Described<TutorialSystem> tutorialSystem;

}  // namespace QARVO::Dunrail
