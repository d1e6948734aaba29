#include "Presentation/Board/BoardUpgradeConfig.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"

namespace QARVO::Dunrail {

void Describe(Engine::TypeBuilder<BoardAddition>& type) {
    type.Field("Template", &BoardAddition::Template)
        .Field("Position", &BoardAddition::Position)
        .Field("Rotation", &BoardAddition::Rotation);
}
void Describe(Engine::TypeBuilder<BoardUpgradeConfig>& type) {
    using C = BoardUpgradeConfig;
    type.Base<Engine::DataObject>()
        .Field("_disableOptionalBaseModel", &C::_disableOptionalBaseModel)
        .Field("_modelAdditions", &C::_modelAdditions)
        .Field("_menuVfx", &C::_menuVfx)
        .Field("_runVfx", &C::_runVfx)
        .Field("_animationPriority", &C::_animationPriority)
        .Field("_runAnimationData", &C::_runAnimationData, Engine::MayBeNone())
        .Field("_menuIntroAnimations", &C::_menuIntroAnimations)
        .Field("_menuIdleAnimations", &C::_menuIdleAnimations)
        .Field("_menuUnlockAnimations", &C::_menuUnlockAnimations);
}
static const Engine::Described<BoardAddition> addition;
static const Engine::Described<BoardUpgradeConfig> upgradeConfig;

}  // namespace QARVO::Dunrail
