/*
 * Adds to a board what it needs in a run: the run effects of its upgrades and the choice of the
 * runner's animation data.
 */
#include "Presentation/Board/RunBoardController.h"

#include "Engine/Types.h"
#include "Presentation/Board/BoardUpgradeConfig.h"

namespace QARVO::Dunrail {

// These parts join _currentAdditions as well, so the next Clean removes them.
void RunBoardController::RefreshEffects() { AddFromUpgrades(&BoardUpgradeConfig::RunVfx); }

Engine::Ref<HoverboardAnimationData> RunBoardController::GetRunAnimationData(const Configs& configs) const {
    // An upgrade without animation data is passed over, whatever its priority.
    const BoardUpgradeConfig* chosen =
        MostImportant(configs, [](const auto& config) { return static_cast<bool>(config.RunAnimationData()); });
    return chosen ? chosen->RunAnimationData() : _runAnimationData;
}

void Describe(Engine::TypeBuilder<RunBoardController>& type) {
    type.Base<BoardController>().Field<&RunBoardController::_runAnimationData>();
}
static const Engine::Described<RunBoardController> runBoardController;

}  // namespace QARVO::Dunrail
