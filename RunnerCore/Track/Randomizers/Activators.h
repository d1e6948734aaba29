#pragma once

#include "Engine/Component.h"

#include <string>

namespace Engine {
class Animator;
}

namespace QARVO::Dunrail {

class TriggerBase;

/// Starts an animation when the runner comes.
class AnimationActivator final : public Engine::Component {
protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    friend void Describe(Engine::TypeBuilder<AnimationActivator>& type);
    void HandleEnter();

    // Set in content.
    Engine::Ref<TriggerBase> _triggerOrNull;  // a theme's model has none of its own, and hears that of its place
    Engine::Ref<Engine::Animator> _animator;
    std::string _triggerName;
};

/// Shows its children one after the other, again and again, from the moment when the runner comes.
class SequenceActivator final : public Engine::Component {
protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { _running = false; }
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<SequenceActivator>& type);
    void HandleEnter();
    void Show(int index);

    // Set in content.
    Engine::Ref<TriggerBase> _triggerOrNull;  // none: from the start
    float _interval = 1.0f;                   // seconds for each child
    bool _hideAllByDefault = false;

    float _timer = 0.0f;  // in intervals
    bool _running = false;
    int _activeIndex = -1;
};

}  // namespace QARVO::Dunrail
