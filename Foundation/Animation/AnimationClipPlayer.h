#pragma once

#include "Engine/Animation/ClipPlayer.h"

namespace QARVO::Common {

/// Lets events play clips by their names. Nothing uses it yet: content calls the ClipPlayer itself.
class AnimationClipPlayer final : public Engine::Component {
public:
    void PlayClip(std::string name) { _animation->Play(std::move(name)); }

private:
    friend void Describe(Engine::TypeBuilder<AnimationClipPlayer>& type);

    Engine::Ref<Engine::ClipPlayer> _animation;  // set in content
};

}  // namespace QARVO::Common
