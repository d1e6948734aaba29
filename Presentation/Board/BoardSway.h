#pragma once

#include "Engine/Component.h"

namespace QARVO::Dunrail {

/// Lets a board give way under its rider: a jump stretches it, a landing flattens it, and it leans into turns.
///
/// Its relay's events are wired to it in content.
class BoardSway final : public Engine::Component {
public:
    void Stretch() { _speed += _kick; }
    void Flatten() { _speed -= _kick; }

protected:
    void OnEnabled() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<BoardSway>& type);

    // Set in content.
    float _kick = 14.0f;  // heights a second
    float _stiffness = 900.0f;
    float _damping = 22.0f;
    float _lean = 24.0f;  // degrees, in a change of lane

    float _stretch = 0.0f;  // part of its height
    float _speed = 0.0f;    // of the stretch, per second
    float _lastX = 0.0f;
    float _roll = 0.0f;  // degrees
};

}  // namespace QARVO::Dunrail
