/*
 * Lists for the engine which fields of an upgrade and of its added parts are set in content.
 */
#include "Presentation/Board/BoardUpgradeConfig.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"

namespace QARVO::Dunrail {

void Describe(Engine::TypeBuilder<BoardAddition>& type) {
    type.Field<&BoardAddition::Template>().Field<&BoardAddition::Position>().Field<&BoardAddition::Rotation>();
}
void Describe(Engine::TypeBuilder<BoardUpgradeConfig>& type) {
    using C = BoardUpgradeConfig;
    // Only _runAnimationData is marked as MayBeNone: RunBoardController then falls back on the
    // board's own. The priority is unsigned, and its lowest value, 0, still lies above the -1 at
    // which MostImportant starts.
    type.Base<Engine::DataObject>()
        .Field<&C::_disableOptionalBaseModel>()
        .Field<&C::_modelAdditions>()
        .Field<&C::_menuVfx>()
        .Field<&C::_runVfx>()
        .Field<&C::_animationPriority>()
        .Field<&C::_runAnimationData>(Engine::MayBeNone())
        .Field<&C::_menuIntroAnimations>()
        .Field<&C::_menuIdleAnimations>()
        .Field<&C::_menuUnlockAnimations>();
}
static const Engine::Described<BoardAddition> addition;
static const Engine::Described<BoardUpgradeConfig> upgradeConfig;

}  // namespace QARVO::Dunrail
