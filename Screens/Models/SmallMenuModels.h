#pragma once

#include "Engine/Component.h"
#include "Presentation/Character/MenuModelOffset.h"

#include <memory>
#include <vector>

namespace Engine {
class Animator;
}

namespace QARVO::Dunrail {

/// Shows its children for a moment now and then, as lightning does. Nothing uses it yet.
class MenuLightningEffect final : public Engine::Component {
public:
    enum class State { None, Disabled, Enabled };

protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<MenuLightningEffect>& type);
    void Enter(State state);

    // Set in content; seconds.
    float _duration = 0.0f;
    float _minDelay = 0.0f;
    float _maxDelay = 0.0f;

    float _enableDelay = 0.0f;
    std::vector<Engine::Ref<Engine::SceneObject>> _children;
    State _currentState = State::None;
    float _stateTime = 0.0f;
};

/// A box that is squeezed and then bursts open.
class MenuLootboxController final : public Engine::Component {
public:
    void SqueezeBox();
    void OpenBox();
    void OverrideOnSpeedup();  // the player can't wait
    bool HasStars() const { return _hasStars; }

private:
    friend void Describe(Engine::TypeBuilder<MenuLootboxController>& type);

    // Set in content.
    Engine::Ref<Engine::Animator> _animator;
    float _animatorBoostSpeed = 3.0f;
    bool _hasStars = false;
};

/// Remembers which model a designer places for which screen. Nothing uses it yet.
class MenuModelOffsetSync final : public Engine::Component {
public:
    void LinkToOffsetObject(std::shared_ptr<MenuModelTransformOffset> offset,
                            const Engine::Ref<Engine::EngineObject>& container) {
        _offsetObject = std::move(offset);
        _containerObject = container;
    }

private:
    friend void Describe(Engine::TypeBuilder<MenuModelOffsetSync>& type);
    bool _sync = false;  // set in content
    std::shared_ptr<MenuModelTransformOffset> _offsetObject;
    Engine::Ref<Engine::EngineObject> _containerObject;
};

}  // namespace QARVO::Dunrail
