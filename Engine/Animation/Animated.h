#pragma once

#include "Engine/Component.h"

namespace Engine {

/// Moves what lies below it once a frame: after the updates, which tell it what to play, and before all that
/// follows what it moves.
class Animated : public Component {
protected:
    virtual void OnAnimate() = 0;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class AnimationPart;
};

}  // namespace Engine
