/*
 * Turns the distance run into a bend for the shaders. It keeps no state, so the same distance
 * gives the same bend.
 */
#include "Presentation/Theme/WindingTrack.h"

#include "App/AppManagers.h"
#include "Engine/Types.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Presentation/Theme/ShaderConstants.h"

namespace QARVO::Dunrail {

void WindingTrack::UpdateEffect() {
    constexpr float turn = 2.0f * Engine::Pi;
    const float distance = Meta::AppManagers::CoreRunner().RunSessionData().Distance();
    const float side = turn * distance / _sideways;
    // At the start this is cos(0) = 1, the full left bend. The inner sine shifts the phase by at
    // most 0.8 and never makes the bend stronger.
    const float left = std::cos(side + 0.8f * std::sin(0.37f * side));  // no two bends are alike
    // With 4000 units between crests, the first peak comes at 1000.
    const float crest = std::sin(turn * distance / _upwards);
    const Engine::Vec2 usual = BendShaderController::DefaultBend();
    BendShaderController::Instance().ApplyBend(_strength * usual.x * left, _strength * (usual.y - 0.0001f * crest));
}

void Describe(Engine::TypeBuilder<WindingTrack>& type) {
    type.Base<ThemeEffect>()
        .Field<&WindingTrack::_sideways>()
        .Field<&WindingTrack::_upwards>()
        .Field<&WindingTrack::_strength>();
}
static const Engine::Described<WindingTrack> windingTrack;

}  // namespace QARVO::Dunrail
