#pragma once

#include "Engine/Animation/Animator.h"

namespace QARVO::Dunrail {

class RunDrums;

/// Keeps a state whose clip lasts a bar, or several, on the music's beat: it goes a little faster or slower until
/// both fit.
class MovesToMusic final : public Engine::AnimatorBehaviour {
public:
    void OnStateEnter(Engine::Animator&, const Engine::AnimatorStateInfo&, int) override;
    void OnStateUpdate(Engine::Animator& animator, const Engine::AnimatorStateInfo& state, int layer) override;

private:
    friend void Describe(Engine::TypeBuilder<MovesToMusic>& type);

    std::string _speedParameter;  // by which the state's speed is multiplied; set in content

    Engine::Ref<RunDrums> _drums;
};

}  // namespace QARVO::Dunrail
