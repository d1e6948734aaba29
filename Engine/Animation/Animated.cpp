/*
 * Calls OnAnimate on the enabled Animated components once per animation phase. They enter the
 * world's list when enabled and leave it when disabled; the clean-up phase then closes the gaps.
 */
#include "Engine/Animation/Animated.h"

#include "Engine/World.h"

#include <algorithm>

namespace Engine {

class AnimationPart final : public FramePart {
public:
    void Run(Phase phase) override {
        if (phase == Phase::Animation)
            for (std::size_t i = 0; i < _animated.size(); ++i)  // more may come meanwhile
                if (_animated[i])
                    _animated[i]->OnAnimate();
        if (phase == Phase::CleanUp)
            std::erase(_animated, nullptr);
    }
    void Add(Animated& animated) { _animated.push_back(&animated); }
    // Blanks the entry instead of erasing it, so that the indexes in Run hold when OnAnimate
    // disables a component.
    void Remove(Animated& animated) {
        std::replace(_animated.begin(), _animated.end(), &animated, static_cast<Animated*>(nullptr));
    }

private:
    std::vector<Animated*> _animated;
};
static const RegisteredPart<AnimationPart> animationPart;

void Animated::OnEnabled() { World::Current().Part<AnimationPart>().Add(*this); }
void Animated::OnDisabled() { World::Current().Part<AnimationPart>().Remove(*this); }

}  // namespace Engine
