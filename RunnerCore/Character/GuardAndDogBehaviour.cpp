/*
 * Moves a guard and a dog behind the runner and replays his actions with a delay. Motor and
 * stumble events set animations, jump velocity and the distance to keep; UpdateMovement turns
 * these into a position each time it is called while the runner lives. Once he is killed, a last
 * tween group takes over the transforms until ResetPosition stops it. PrepareEnemies has to supply
 * the graphics first; without them the distance and height are still worked out, but nothing is
 * shown.
 */
#include "RunnerCore/Character/GuardAndDogBehaviour.h"

#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Physics/Layers.h"
#include "Foundation/Random/QarvoRandomContainer.h"
#include "Foundation/Variables/Variables.h"
#include "Presentation/Camera/CameraController.h"
#include "Presentation/Theme/ThemeConfig.h"
#include "RunnerCore/Character/Abilities/CharacterMotorAbilities.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "RunnerCore/Character/Entities/EntityType.h"
#include "RunnerCore/Character/GuardAndDogGraphics.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Character/Motor/CharacterMotorConfig.h"
#include "RunnerCore/Character/Motor/JumpUtils.h"
#include "RunnerCore/Run/TutorialSystem.h"

namespace QARVO::Dunrail {

using Common::Layers;
using Engine::Vec3;

CharacterMotor& GuardAndDogBehaviour::Motor() const { return *_mainCharacterSystem->MainCharacter()->Motor(); }
CharacterStumble& GuardAndDogBehaviour::Stumble() const { return *_mainCharacterSystem->MainCharacter()->Stumble(); }
bool GuardAndDogBehaviour::IsVisible() const { return _graphics && _graphics->IsVisible(); }
void GuardAndDogBehaviour::Show(bool visible) {
    if (_graphics)
        _graphics->SetVisible(visible);
}
// At a distance of 10 and a speed of 20 they reach his place after 0.5 seconds. Without forward
// speed they would never get there, so the delay is 0.
float GuardAndDogBehaviour::ReactionDelay() const {
    const float speed = Motor().ForwardSpeedTarget();
    return speed > 0.0f ? _currentDistanceToCharacter / speed : 0.0f;
}

void GuardAndDogBehaviour::OnCreated() {
    using G = GuardAndDogBehaviour;
    // The main character must exist by now, as its motor and stumble are used directly. The
    // tutorial and pause objects may be left unset.
    CharacterMotorEvents& events = *Motor().Events();
    events.OnLaneChangeStarted.Add({this, &G::HandleLaneChange});
    events.OnJumpStarted.Add({this, &G::HandleJump});
    events.OnDiveStarted.Add({this, &G::HandleDive});
    events.OnLand.Add({this, &G::HandleLanding});
    events.OnFlightStarted.Add({this, &G::HandleFlight});
    Stumble().OnStumble.Add({this, &G::HandleStumble});
    Stumble().OnStumbleRecovered.Add({this, &G::HandleRecovery});
    Stumble().OnKilled.Add({this, &G::HandleKilled});
    if (_tutorialSystem)
        _tutorialSystem->PlayerRewindTriggered.Add({this, &G::HandleRewind});
    if (_isGamePaused)
        _isGamePaused->OnChanged.Add({this, &G::HandlePause});
    _followX.Duration = _laneChangeSmoothTime;
    _followY.Duration = _groundHeightSmoothTime;
}

void GuardAndDogBehaviour::PrepareEnemies(const Engine::Ref<ThemeConfig>& theme) {
    // The figures of the former theme go first. A theme without enemies leaves _graphics empty,
    // which is why the other methods test it.
    if (_graphics)
        Engine::Destroy(_graphics->Object());
    _graphics = {};
    if (!theme || !theme->Enemies)
        return;
    _graphics = Engine::Copy(*theme->Enemies, &GetTransform()).Find<GuardAndDogGraphics>(Engine::Scope::WholeTree);
    Show(false);
    if (_randomContainer)
        _graphics->SetRandom(_randomContainer->SharedRandom());
    // Taken before anything moves them: the catch and the train hit shift these transforms, and
    // ResetPosition and StayInPicture need the places they started from.
    _graphicsOriginalLocalPosition = _graphics->GetTransform().LocalPosition();
    _guardOriginalLocalPosition = _graphics->GuardTransform().LocalPosition();
    _dogOriginalLocalPosition = _graphics->DogTransform().LocalPosition();
}
void GuardAndDogBehaviour::PauseAnimator() {
    if (_graphics)
        _graphics->PauseAnimator();
}
void GuardAndDogBehaviour::UnpauseAnimator() {
    if (_graphics)
        _graphics->UnpauseAnimator();
}

// Following

void GuardAndDogBehaviour::ResetWorldPosition() { GetTransform().SetLocalPosition({}); }
void GuardAndDogBehaviour::WorldReposition(float amount) {
    // Shifts them back along the track by the amount, leaving the distance to the runner as it is
    // stored.
    GetTransform().SetPosition(GetTransform().Position() - Engine::Forward * amount);
}
void GuardAndDogBehaviour::EnterRunSetup() {
    Show(true);
    if (_graphics)
        _graphics->SetTrigger("RunStart");
    // A run starts with them in sight, close behind the runner; a revive uses the far distance and
    // hides them.
    ResetPosition(_minDistance);
    _killed = false;
}
void GuardAndDogBehaviour::ReviveReset() {
    ResetPosition(_maxDistance);
    Show(false);
    _killed = false;
}

void GuardAndDogBehaviour::ResetPosition(float distance) {
    _currentDistanceToCharacter = distance;
    // Sets the value itself and not just the target, so they don't slide over from the lane of the
    // last run.
    _followX.Value = Motor().WorldBodyCenterPosition().x;
    _followY.Value = 0.0f;
    _guardY = _jumpVelocity = 0.0f;
    if (_graphics) {
        _graphics->GuardTransform().SetLocalPosition(_guardOriginalLocalPosition);
        _graphics->DogTransform().SetLocalPosition(_dogOriginalLocalPosition);
    }
    // A running tween would go on writing the distance or the transforms and undo this reset.
    _currentTween.Kill();
    _sequence.Kill();
    UpdateMovement();
}

void GuardAndDogBehaviour::UpdateMovement() {
    // After his death the tweens of CatchRunner or FlyIntoTheCamera move them, and a position
    // written here would overwrite theirs.
    if (!Stumble().IsAlive())
        return;
    const Vec3 runner = Motor().WorldBodyCenterPosition();
    _followX.Target = runner.x;
    _followX.Update();
    _followY.Target = Motor().LastGroundedY();
    _followY.Update();

    const float frameTime = Engine::Time::Delta();
    // Gravity counts only above the ground. A jump starts on the ground with its velocity already
    // set, so the first step lifts them and gravity sets in on the next update.
    if (IsInAir())
        _jumpVelocity += Motor().Abilities()->Gravity() * frameTime;
    // The smoothed ground is the lower limit. From 0.1 above a ground at 0, a velocity of -20 over
    // 0.02 seconds would lead to -0.3, and the limit makes it 0.
    _guardY = std::max(_guardY + _jumpVelocity * frameTime, _followY.Value);
    // With the glider the runner may stay up long after they are down, so their own height ends
    // the jump here, not his landing.
    if (IsGliderAbilityActive && !IsInAir() && _graphics)
        _graphics->SetBool("Jumping", false);
    // The distance is taken off along z: with the runner at z 100 and a distance of 10 they are at
    // z 90.
    GetTransform().SetLocalPosition({_followX, _guardY, runner.z - _currentDistanceToCharacter});
    StayInPicture();
}

/// The camera keeps near the middle of the track, and takes its time to follow the runner up and down. So do they:
/// their ground keeps to the lower edge of its picture, and their caps below the runner's feet.
void GuardAndDogBehaviour::StayInPicture() {
    constexpr float HeightOfGuard = 13.0f;  // with his cap
    if (!_graphics)
        return;
    const Vec3 place = GetTransform().Position();
    float height = place.y;
    // With _belowCamera at 0 the height stays as it was, and only the shift towards the middle is
    // applied.
    if (const auto camera = _mainCharacterSystem->MainCamera(); camera && _belowCamera > 0.0f) {
        const Vec3 eye = camera->Camera()->GetTransform().Position();
        const Vec3 feet = Motor().WorldPlacerPosition();
        // Height at their z of the line from the camera to the runner's feet. With the eye at y
        // 30, z 60, the feet at y 0, z 100 and them at z 90, it is 30 - 30 * 30 / 40 = 7.5, so the
        // guard's feet may be at -5.5 at most.
        const float lineOfSight = eye.y + (feet.y - eye.y) * (place.z - eye.z) / (feet.z - eye.z);
        // Added to the camera's height so that a jump still shows, although their ground hangs
        // from the camera and not from the track.
        const float jump = _guardY - _followY.Value;
        height = std::min(eye.y - _belowCamera + jump, lineOfSight - HeightOfGuard);
    }
    // Only the graphics child moves, so the jump and follow values stay untouched. At x 20 and a
    // _towardsMiddle of 0.25 it shifts by -5 and appears at 15.
    _graphics->GetTransform().SetLocalPosition(_graphicsOriginalLocalPosition +
                                               Vec3{-_followX * _towardsMiddle, height - place.y, 0.0f});
}

void GuardAndDogBehaviour::KeepDistance(float distance, float seconds, bool thenHide) {
    // Two tweens at once would both write the distance.
    _currentTween.Kill();
    Engine::TweenOptions options;
    if (thenHide)
        options.onDone = [this] { Show(false); };
    // Starts from the distance they have now, so a change of mind halfway causes no jump.
    // UpdateMovement turns the value into a position.
    _currentTween = Engine::TweenValue<float>(
        *this, [this] { return _currentDistanceToCharacter; },
        [this](float value) { _currentDistanceToCharacter = value; }, distance, seconds, std::move(options));
}

// What the runner does, they do where he did it.

void GuardAndDogBehaviour::HandleLaneChange(int direction) {
    // Sideways movement needs no delay here, as _followX smooths it; this only picks the
    // animation.
    if (!IsInAir() && !_killed && direction != 0 && _graphics)
        _graphics->SetTrigger(direction < 0 ? "LaneChangeLeft" : "LaneChangeRight");
}
void GuardAndDogBehaviour::HandleJump() {
    if (IsInAir() || _killed)
        return;
    // A jump or dive still waiting for its delay is replaced by the newer action.
    StopAll(*this);
    Start(*this, JumpLater(*this, ReactionDelay()));
}
Engine::Routine GuardAndDogBehaviour::JumpLater(Engine::Ref<GuardAndDogBehaviour> self, float seconds) {
    co_await Engine::Seconds(seconds);
    if (self->_graphics) {
        self->_graphics->SetTrigger("Jump");
        self->_graphics->SetBool("Jumping", true);
    }
    const CharacterMotor& motor = self->Motor();
    // The velocity is worked out for a share of the runner's height: with 20 for him and the
    // default 0.7, they rise 14.
    self->_jumpVelocity = RunnerCore::Character::JumpUtils::InitialJumpVelocity(
        motor.Config()->JumpHeight * self->_relativeGuardJumpHeight, motor.Abilities()->Gravity());
}
// Unlike a jump, a dive is also taken up in the air, where it pulls them down.
void GuardAndDogBehaviour::HandleDive() {
    if (_killed)
        return;
    StopAll(*this);
    Start(*this, DiveLater(*this, ReactionDelay()));
}
Engine::Routine GuardAndDogBehaviour::DiveLater(Engine::Ref<GuardAndDogBehaviour> self, float seconds) {
    co_await Engine::Seconds(seconds);
    if (self->_graphics) {
        self->_graphics->SetBool("Jumping", false);
        self->_graphics->SetBool("Falling", true);
    }
    // Replaces whatever is left of the jump's velocity, so the fall starts at once.
    self->_jumpVelocity = self->Motor().Config()->JumpDiveVelocityY;
}
void GuardAndDogBehaviour::HandleLanding() {
    // Value and target are set together, so their ground is at the new height without smoothing.
    _followY.Value = _followY.Target = Motor().LastGroundedY();
    // He is down again, so an action still waiting is dropped.
    StopAll(*this);
    if (_graphics) {
        _graphics->SetBool("Jumping", false);
        _graphics->SetBool("Falling", false);
    }
}
void GuardAndDogBehaviour::HandleFlight() {
    // Hidden already means there is nothing to fall back from.
    if (IsVisible())
        KeepDistance(_maxDistance, _characterFlyFallback, true);
}

void GuardAndDogBehaviour::HandleStumble(const DeathCause& cause) {
    if (_killed || (_tutorialSystem && _tutorialSystem->IsRunTutorialActive()))
        return;
    if (_graphics)
        _graphics->SetTrigger("Stumble");
    // The sound belongs to the first stumble; one that follows while he is still stumbling only
    // brings them close again.
    if (!cause.WasStumbling && _playGuardProximityAudio)
        _playGuardProximityAudio->Raise();
    // They may have been hidden since a revive or an earlier recovery, so they are shown before
    // they close in.
    Show(true);
    KeepDistance(_minDistance, _catchupTime);
}
void GuardAndDogBehaviour::HandleRecovery() { KeepDistance(_maxDistance, _catchupResetTime, true); }
void GuardAndDogBehaviour::HandleRewind() {
    if (IsVisible())
        KeepDistance(_guardTutorialFallbackDistance, _catchupTime);
}
// An approach or retreat stops with the game and goes on from the same distance.
void GuardAndDogBehaviour::HandlePause(bool isPaused) { isPaused ? _currentTween.Pause() : _currentTween.Resume(); }

// Death

void GuardAndDogBehaviour::HandleKilled(const DeathCause& cause) {
    // Set before the graphics are tested, so the other handlers refuse new actions even when there
    // is nothing to show.
    _killed = true;
    StopAll(*this);
    if (_debug)
        Engine::LogInfo(Engine::Format(
            "HandleOnKilled. Cause type: {0} Stumble type: {1} horizontal impact: {2}, vertical impact: {3} "
            "was stumbling {4} ",
            cause.Type, Stumble().GetStumbleType(cause), cause.HorizontalImpact, cause.VerticalImpact,
            cause.WasStumbling));
    if (!_graphics)
        return;
    // A moving train carries them off only if they were in sight. For any other cause they appear
    // and catch him, even if they were hidden.
    if (!cause.IsRunOverBy(_movingTrainType))
        CatchRunner(cause);
    else if (IsVisible())
        FlyIntoTheCamera();
}

/// The train takes them along, too.
void GuardAndDogBehaviour::FlyIntoTheCamera() {
    // Neither the distance nor an earlier group may move them while they fly.
    _currentTween.Kill();
    _sequence.Kill();
    const Vec3 camera = _mainCharacterSystem->MainCamera()->Camera()->GetTransform().Position();
    // With the camera at z 50 and the default distance of 32 the target is at z 82, at height 0.
    const Vec3 target{camera.x, 0.0f, camera.z + _movingTrainHitCameraDistance};
    _sequence = Engine::TweenGroup({Engine::TweenPosition(_graphics->GuardTransform(), target, _trainHitCatchupTime),
                                    Engine::TweenPosition(_graphics->DogTransform(), target, _trainHitCatchupTime)});
    // By default the dog's animation starts after 0.2 seconds and the guard's after 0.8.
    _graphics->SetTriggersDelayed("HitByMovingTrain", _dogTrainFlyDelay, _guardTrainFlyDelay);
}

void GuardAndDogBehaviour::CatchRunner(const DeathCause& cause) {
    Show(true);
    _currentTween.Kill();
    _sequence.Kill();
    Vec3 place = Motor().WorldPlacerPosition();
    const int mask = Layers::Environment.Mask() | Layers::Ground.Mask() | Layers::UpperFloor.Mask();
    // If he dies in the air they should still stand on the ground, so the height comes from a ray
    // downwards. Without a hit the height of his placer stays.
    if (Common::RayCastHelper::Raycast(Motor().WorldBodyCenterPosition(), -Engine::Up, _deathRaycastDistance, mask))
        place.y = Common::RayCastHelper::LastResult[0].point.y;
    const float seconds = cause.DeathAnimation ? cause.DeathAnimation->CatchupTime() : 0.15f;
    // The figures go to the middle of their parent and the graphics back to their original place,
    // which takes out the shift of StayInPicture. All four movements take the same time, so they
    // arrive together.
    _sequence = Engine::TweenGroup(
        {Engine::TweenLocalPosition(_graphics->GuardTransform(), {}, seconds),
         Engine::TweenLocalPosition(_graphics->DogTransform(), {}, seconds),
         Engine::TweenLocalPosition(_graphics->GetTransform(), _graphicsOriginalLocalPosition, seconds),
         Engine::TweenLocalPosition(GetTransform(), place, seconds)});
    if (cause.DeathAnimation)
        _graphics->SetTrigger(cause.DeathAnimation->Trigger());
}

void Describe(Engine::TypeBuilder<GuardAndDogBehaviour>& type) {
    using G = GuardAndDogBehaviour;
    // Only settings are registered; the state of a run, such as _guardY or _killed, is not.
    type.Base<Engine::Component>()
        .Field<&G::_mainCharacterSystem>()
        .Field<&G::_tutorialSystem>()
        .Field<&G::_minDistance>()
        .Field<&G::_maxDistance>()
        .Field<&G::_catchupTime>()
        .Field<&G::_catchupResetTime>()
        .Field<&G::_laneChangeSmoothTime>()
        .Field<&G::_groundHeightSmoothTime>()
        .Field<&G::_relativeGuardJumpHeight>()
        .Field<&G::_towardsMiddle>()
        .Field<&G::_belowCamera>()
        .Field<&G::_dogTrainFlyDelay>()
        .Field<&G::_guardTrainFlyDelay>()
        .Field<&G::_movingTrainHitCameraDistance>()
        .Field<&G::_trainHitCatchupTime>()
        .Field<&G::_movingTrainType>()
        .Field<&G::_characterFlyFallback>()
        .Field<&G::_guardTutorialFallbackDistance>()
        .Field<&G::_deathRaycastDistance>()
        .Field<&G::_randomContainer>()
        .Field<&G::_isGamePaused>()
        .Field<&G::_playGuardProximityAudio>()
        .Field<&G::_debug>();
}
static const Engine::Described<GuardAndDogBehaviour> guardAndDogBehaviour;

}  // namespace QARVO::Dunrail
