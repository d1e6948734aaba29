/*
 * Draws random numbers and writes them to a named animator parameter, when a state machine is
 * entered, when a state is left, or repeatedly while a state updates. The parameter's name and the
 * bounds are described as fields below, so they come from content. FinalizeBehaviour has no
 * fields, and only its base is described.
 */
#include "Foundation/Animation/ParameterBehaviours.h"

#include "Engine/Random.h"
#include "Engine/Time.h"
#include "Engine/Types.h"

namespace QARVO::Common {

void SetLoopRandomIntParameterBehaviour::OnStateUpdate(Engine::Animator& animator, const Engine::AnimatorStateInfo&,
                                                       int) {
    // The check comes before this frame's time is added and needs more than the cooldown. With 3
    // seconds and frames of 0.5, the seventh update sees exactly 3.0 and passes, and the eighth
    // sees 3.5 and draws.
    if (_timer > _cooldown) {
        _timer = 0.0f;
        // The range for whole numbers leaves out its upper end, hence the added one: bounds of 0
        // and 1 ask for Range(0, 2), which gives 0 or 1.
        animator.SetInt(_parameterName, Engine::Random::Range(_minimum, _maximum + 1));
    }
    _timer += Engine::Time::Delta();
}
void SetRandomFloatParameterBehaviour::Draw(Engine::Animator& animator) const {
    animator.SetFloat(_parameterName, Engine::Random::Range(_minimum, _maximum));
}
void SetRandomIntParameterBehaviour::OnStateMachineEnter(Engine::Animator& animator) {
    animator.SetInt(_parameterName, Engine::Random::Range(_minimum, _maximum + 1));
}

void Describe(Engine::TypeBuilder<FinalizeBehaviour>& type) { type.Base<Engine::AnimatorBehaviour>(); }
void Describe(Engine::TypeBuilder<SetLoopRandomIntParameterBehaviour>& type) {
    using Behaviour = SetLoopRandomIntParameterBehaviour;
    type.Base<Engine::AnimatorBehaviour>()
        .Field<&Behaviour::_parameterName>()
        .Field<&Behaviour::_minimum>()
        .Field<&Behaviour::_maximum>()
        .Field<&Behaviour::_cooldown>();
}
void Describe(Engine::TypeBuilder<SetRandomFloatParameterBehaviour>& type) {
    using Behaviour = SetRandomFloatParameterBehaviour;
    type.Base<Engine::AnimatorBehaviour>()
        .Field<&Behaviour::_parameterName>()
        .Field<&Behaviour::_minimum>()
        .Field<&Behaviour::_maximum>();
}
void Describe(Engine::TypeBuilder<SetRandomIntParameterBehaviour>& type) {
    using Behaviour = SetRandomIntParameterBehaviour;
    type.Base<Engine::AnimatorBehaviour>()
        .Field<&Behaviour::_parameterName>()
        .Field<&Behaviour::_minimum>()
        .Field<&Behaviour::_maximum>();
}
static const Engine::Described<FinalizeBehaviour> finalize;
static const Engine::Described<SetLoopRandomIntParameterBehaviour> loopInt;
static const Engine::Described<SetRandomFloatParameterBehaviour> oneFloat;
static const Engine::Described<SetRandomIntParameterBehaviour> oneInt;

}  // namespace QARVO::Common
