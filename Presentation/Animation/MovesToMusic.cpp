/*
 * Sets the speed of an animation state at each update so that it fills a whole number of the
 * drums' bars, and corrects what it lags or leads.
 */
#include "Presentation/Animation/MovesToMusic.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Presentation/Audio/RunDrums.h"

namespace QARVO::Dunrail {

void MovesToMusic::OnStateEnter(Engine::Animator&, const Engine::AnimatorStateInfo&, int) {
    _drums = Engine::FindInScenes<RunDrums>();
}
void MovesToMusic::OnStateUpdate(Engine::Animator& animator, const Engine::AnimatorStateInfo& state, int) {
    const float bar = _drums ? _drums->SecondsPerBar() : 0.0f;
    if (bar <= 0.0f)
        return animator.SetFloat(_speedParameter, 1.0f);
    // A state of 3.8 s and bars of 2 s give round(1.9) = 2. The minimum of 1 prevents a division
    // by zero for short clips.
    const float bars = std::max(1.0f, std::round(state.length / bar));
    const double ahead = _drums->BarsPlayed() / bars - state.normalizedTime;
    const float late = static_cast<float>(ahead - std::round(ahead));  // by at most half a play, either way
    // Those numbers give 3.8 / 4 = 0.95; being late by 0.1 of a play raises it to 1.045.
    animator.SetFloat(_speedParameter, state.length / (bars * bar) * (1.0f + late));
}

void Describe(Engine::TypeBuilder<MovesToMusic>& type) {
    type.Base<Engine::AnimatorBehaviour>().Field<&MovesToMusic::_speedParameter>();
}
static const Engine::Described<MovesToMusic> movesToMusic;

}  // namespace QARVO::Dunrail
