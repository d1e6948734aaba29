#include "Presentation/Board/RunBoardController.h"

#include "Engine/Types.h"
#include "Presentation/Board/BoardUpgradeConfig.h"

namespace QARVO::Dunrail {

void RunBoardController::RefreshEffects() {
    for (const auto& config : ActiveConfigs())
        if (config)
            for (const BoardAddition& effect : config->RunVfx())
                AddFromAddition(effect);
}

Engine::Ref<HoverboardAnimationData> RunBoardController::GetRunAnimationData(const Configs& configs) const {
    Engine::Ref<HoverboardAnimationData> chosen = _runAnimationData;
    int priority = -1;
    for (const auto& config : configs)
        if (config && config->AnimationPriority() > priority && config->RunAnimationData()) {
            priority = config->AnimationPriority();
            chosen = config->RunAnimationData();
        }
    return chosen;
}

void Describe(Engine::TypeBuilder<RunBoardController>& type) {
    type.Base<BoardController>().Field("_runAnimationData", &RunBoardController::_runAnimationData);
}
static const Engine::Described<RunBoardController> runBoardController;

}  // namespace QARVO::Dunrail
