/*
 * Moves a damped spring and a lean each frame and shows them as the board's scale and roll;
 * Stretch and Flatten only push the spring's speed, and OnUpdate does the rest.
 */
#include "Presentation/Board/BoardSway.h"

#include "Engine/Time.h"
#include "Engine/Transform.h"
#include "Engine/Types.h"

namespace QARVO::Dunrail {

void BoardSway::OnEnabled() {
    _stretch = _speed = _roll = 0.0f;
    _lastX = GetTransform().Position().x;
}

void BoardSway::OnUpdate() {
    const float seconds = std::min(Engine::Time::Delta(), 1.0f / 30.0f);  // a longer step would fling the spring away
    if (seconds <= 0.0f)
        return;
    _speed -= (_stiffness * _stretch + _damping * _speed) * seconds;
    _stretch = std::clamp(_stretch + _speed * seconds, -0.6f, 0.6f);

    constexpr float UsualSpeed = 100.0f, Quickness = 16.0f;  // sideways, in a change of lane; per second
    const float x = GetTransform().Position().x;
    // If x grows by 50 units a second, this is 0.5 and the roll heads for -12 degrees with the
    // default _lean.
    const float sideways = std::clamp((x - std::exchange(_lastX, x)) / seconds / UsualSpeed, -1.0f, 1.0f);
    _roll += (-_lean * sideways - _roll) * std::min(Quickness * seconds, 1.0f);

    // A stretch of 0.5 gives 1.5 times the height and 0.8 times both other sides; the limit of 0.6
    // keeps each scale above zero.
    GetTransform().SetLocalScale({1.0f - 0.4f * _stretch, 1.0f + _stretch, 1.0f - 0.4f * _stretch});
    GetTransform().SetLocalRotation(Engine::Quat::AboutAxis(Engine::Forward, _roll));
}

void Describe(Engine::TypeBuilder<BoardSway>& type) {
    type.Base<Engine::Component>()
        .Field<&BoardSway::_kick>()
        .Field<&BoardSway::_stiffness>()
        .Field<&BoardSway::_damping>()
        .Field<&BoardSway::_lean>()
        .Operation("Stretch", &BoardSway::Stretch)
        .Operation("Flatten", &BoardSway::Flatten);
}
static const Engine::Described<BoardSway> boardSway;

}  // namespace QARVO::Dunrail
