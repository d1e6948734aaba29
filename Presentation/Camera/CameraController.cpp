/*
 * Moves the game camera, either behind the runner or swaying in the menu. Events from the motor
 * and from config wrappers lead to SelectConfig, which picks the config in force; UpdateGameplay
 * then lets that config's modifiers work on a shared context and eases the camera towards the
 * result. Initialize has to come before either kind of event can be handled, and it undoes an
 * earlier Initialize itself.
 */
#include "Presentation/Camera/CameraController.h"

#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/Variables/Variables.h"
#include "Presentation/Camera/CameraEffectsController.h"
#include "Presentation/Camera/CameraEnvironment.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Character/Motor/CharacterMotorEvents.h"

namespace QARVO::Dunrail {

using Engine::Vec3;

void CameraController::Initialize(CharacterInfo& character) {
    // Without this, a second call would subscribe twice and list the states twice.
    Uninitialize();
    _character = character;
    _config = _defaultConfig;
    _context = {};
    _context.Camera = _camera;
    _context.Focus = _focus;
    _context.Anchor = character.GetTransform();

    auto& events = *character.Motor()->Events();
    _subscriptions.push_back(events.OnLand.Subscribe({this, &CameraController::SelectConfig}));
    _subscriptions.push_back(events.OnFlightStarted.Subscribe({this, &CameraController::StartFlight}));
    _subscriptions.push_back(events.OnFlightFinished.Subscribe({this, &CameraController::FinishFlight}));

    if (_flightConfigWrapper)
        _configStates.push_back(_flightConfigWrapper);
    _configStates.insert(_configStates.end(), _eventStates.begin(), _eventStates.end());
    // SelectConfig takes the first match, so the order decides: priorities 5, 1, 3 become 1, 3, 5.
    // Being stable, the sort keeps equals in the order they were added, with flight ahead of the
    // others.
    std::stable_sort(_configStates.begin(), _configStates.end(),
                     [](const auto& a, const auto& b) { return a->Config()->Priority() < b->Config()->Priority(); });
    for (const auto& state : _configStates) {
        state->Initialize();  // before we listen: its return to rest is no news
        _subscriptions.push_back(state->StateChanged.Subscribe({this, &CameraController::SelectConfig}));
    }
    ResetController();
}
void CameraController::Uninitialize() {
    // We stop listening before the states are shut down, so nothing they raise then can reach
    // SelectConfig.
    _subscriptions.clear();
    for (const auto& state : _configStates)
        state->Uninitialize();
    _configStates.clear();
}
void CameraController::OnRemoved() { Uninitialize(); }

void CameraController::ResetController() {
    // The only place here that copies a config's field of view into the context. Afterwards the
    // value carries over from frame to frame, and modifiers change it from there.
    if (_config)
        _context.FieldOfView = _config->FieldOfView();
    _shakeLength = 0.0f;
}
// Holds until the next landing or change of state, when SelectConfig may replace it.
void CameraController::SetCameraConfig(Engine::Ref<CameraConfig> config) { _config = config; }
void CameraController::SetFarClippingDistance(float distance) { _camera->SetFarPlane(distance); }
bool CameraController::CameraEnabled() const { return _camera->IsEnabled(); }
void CameraController::SetCameraEnabled(bool enabled) { _camera->SetEnabled(enabled); }

void CameraController::StartFlight() {
    if (_flightConfigWrapper)
        _flightConfigWrapper->SetIsActive(true);
}
void CameraController::FinishFlight() {
    if (_flightConfigWrapper)
        _flightConfigWrapper->SetIsActive(false);
}

/// In the air only configs that apply instantly take over; all others wait for the landing.
void CameraController::SelectConfig() {
    const bool isGrounded = _character->Motor()->Grounded();
    const auto chosen = std::find_if(_configStates.begin(), _configStates.end(), [&](const auto& state) {
        return state->IsActive() && (isGrounded || state->Config()->ApplyInstantly());
    });
    // Without a match in the air, the current config stays. Suppose a config of priority 1 that is
    // not instant and an instant one of priority 2 are both active: the second rules in the air,
    // and landing hands over to the first.
    if (chosen != _configStates.end())
        _config = (*chosen)->Config();
    else if (isGrounded || !_config)
        _config = _defaultConfig;
}

void CameraController::UpdateGameplay() {
    if (!_config || !_cameraGameplay->Value())
        return;
    const float seconds = Engine::Time::Delta();
    // Speed and lean start afresh in each frame; position, focus offset and field of view keep
    // their last values unless a modifier changes them.
    _context.Speed = _config->Speed();
    _context.Lean = 0.0f;
    for (const auto& modifier : _config->Modifiers()) {
        // Modifiers are shared between configs, so each must be told whose list it is working for
        // before it is applied.
        modifier->SetConfig(_config);
        modifier->Apply(_context);
    }

    Engine::Transform& place = _camera->GetTransform();
    const Vec3 before = place.Position();
    Vec3 now;
    // Each axis covers its own part of the remaining way: at speed 10 and a frame of 0.02 seconds,
    // a fifth.
    for (int axis = 0; axis < 3; ++axis)
        now[axis] = Engine::Lerp(before[axis], _context.Position[axis], seconds * _context.Speed[axis]);
    // After the runner's death the camera stops moving along the track but still settles sideways
    // and in height.
    if (!_isAlive->Value())
        now.z = before.z;
    place.SetPosition(now);
    _camera->SetFieldOfView(_context.FieldOfView);
    // Only the vertical focus offset is eased; x and z take effect at once.
    _tiltOffset = Engine::Lerp(_tiltOffset, _context.FocusOffset.y, seconds * _context.Speed.y);
    // The tangent tips the up vector by exactly the lean: 45 degrees give x 1 to y 1.
    const Vec3 up{std::tan(_context.Lean * Engine::ToRadians), 1.0f, 0.0f};
    place.LookAt(now + _focus + Vec3{_context.FocusOffset.x, _tiltOffset, _context.FocusOffset.z}, up);

    // Comes after LookAt, so the shake moves the camera without turning it. Noise from 0 to 1 is
    // stretched to -1 to 1, and the swapped arguments keep x and y from moving as one.
    if (_shakeLength > 0.0f) {
        const float moment = static_cast<float>(_shakeLength * Engine::Time::Now());
        const Vec3 shake{2.0f * Engine::Noise(moment, 0.5f) - 1.0f, 2.0f * Engine::Noise(0.5f, moment) - 1.0f, 0.0f};
        place.SetPosition(now + shake * _shakePower);
        _shakeLength -= seconds;
    }
}

void CameraController::UpdateMenu() {
    if (!_menuConfig)
        return;
    // Distance and speed both go into the pace here; the sway itself stays within one unit on each
    // axis.
    _menuHandledRatio += Scaled(MenuHandheldSpeed, MenuHandheldDistance) * Engine::Time::Delta();
    for (int axis = 0; axis < 3; ++axis)
        _menuHandledRatio[axis] = std::fmod(_menuHandledRatio[axis], 2.0f * Engine::Pi);
    const Vec3 sway{std::cos(_menuHandledRatio.x), std::sin(_menuHandledRatio.y), std::sin(_menuHandledRatio.z)};
    Engine::Transform& place = _camera->GetTransform();
    place.SetLocalPosition(_menuConfig->Offset() + sway);
    place.SetLocalRotation(Engine::LookRotation(_focus));
    _camera->SetFieldOfView(_menuConfig->FieldOfView());
    // Lets gameplay begin without a tilt left over from the last run.
    _tiltOffset = 0.0f;
}

// When the world is moved back along the track, the camera has to jump along: from z 1020 with an
// amount of 1000 to 20. Otherwise it would glide back over the whole distance.
void CameraController::WorldReposition(float amount) {
    Engine::Transform& place = _camera->GetTransform();
    place.SetPosition(place.Position() - Vec3{0.0f, 0.0f, amount});
}
// A shorter shake never cuts a longer one: with 0.5 left, a request for 0.2 changes nothing.
void CameraController::Shake(float length) { _shakeLength = std::max(_shakeLength, length); }

void Describe(Engine::TypeBuilder<CameraController>& type) {
    type.Base<Engine::Component>()
        .Field<&CameraController::_camera>()
        .Field<&CameraController::_focus>()
        .Field<&CameraController::_shakePower>()
        .Field<&CameraController::_effects>()
        .Field<&CameraController::_arrowRoot>()
        .Field<&CameraController::_defaultConfig>()
        .Field<&CameraController::_menuConfig>()
        .Field<&CameraController::_flightConfigWrapper>()
        .Field<&CameraController::_eventStates>()
        .Field<&CameraController::_environmentModifier>()
        .Field<&CameraController::_isAlive>()
        .Field<&CameraController::_cameraGameplay>()
        .Field<&CameraController::MenuHandheldDistance>()
        .Field<&CameraController::MenuHandheldSpeed>();
}
static const Engine::Described<CameraController> cameraController;

}  // namespace QARVO::Dunrail
