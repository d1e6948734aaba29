#pragma once

#include "Engine/Component.h"
#include "Engine/Routine.h"

#include <string>
#include <vector>

namespace Engine {
class Animator;
class Renderer;
}  // namespace Engine
class QarvoRandom;

namespace QARVO::Dunrail {

/// The models of the guard and his dog. Each city has its own.
class GuardAndDogGraphics final : public Engine::Component {
public:
    Engine::Transform& GuardTransform() const;
    Engine::Transform& DogTransform() const;

    bool IsVisible() const { return _isVisible; }
    void SetVisible(bool visible);
    void StayAbove(bool isRunnerBelow);
    void SetRandom(const std::shared_ptr<QarvoRandom>& random);  // for what their animators choose
    void SetTrigger(const std::string& trigger);
    void SetBool(const std::string& parameter, bool value);
    void SetTriggersDelayed(const std::string& trigger, float dogDelay, float guardDelay);  // seconds
    void PauseAnimator();
    void UnpauseAnimator();

private:
    friend void Describe(Engine::TypeBuilder<GuardAndDogGraphics>& type);

    // Set in content.
    Engine::Ref<Engine::Animator> _guardAnimator;
    Engine::Ref<Engine::Animator> _dogAnimator;
    std::vector<Engine::Ref<Engine::Renderer>> _renderers;
    bool _debug = false;  // log what they are told

    bool _isVisible = false;
    bool _staysAbove = false;  // unseen
};

}  // namespace QARVO::Dunrail
