/*
 * Hands the bend of the world to the shaders as two global values, through one controller per
 * engine world that starts with the default bend.
 */
#include "Presentation/Theme/ShaderConstants.h"

#include "Engine/PerWorld.h"

namespace QARVO::Dunrail {

BendShaderController& BendShaderController::Instance() {
    static Engine::PerWorld<std::optional<BendShaderController>> controller;
    if (!*controller)
        controller->emplace().ResetBend();
    return **controller;
}

void BendShaderController::ApplyBend(float x, float y) {
    Engine::SetGlobalFloat(ShaderConstants::_BendX, x);
    Engine::SetGlobalFloat(ShaderConstants::_BendY, y);
}

}  // namespace QARVO::Dunrail
