#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Math.h"
#include "Engine/Routine.h"
#include "Engine/Tween.h"
#include "Foundation/Math/SmoothValues.h"
#include "RunnerCore/Character/Motor/MotorNames.h"

namespace QARVO::Common {
class BoolVariable;
class EventChannel;
}  // namespace QARVO::Common

namespace QARVO::Dunrail {

class CharacterStumble;
class GuardAndDogGraphics;
class MainCharacterSystem;
class QarvoRandomContainer;
class ThemeConfig;
class TutorialSystem;
struct DeathCause;

/// The guard and his dog. They run behind the runner and do what he did when they come to the place, close in
/// when he stumbles, and catch him when he dies. They touch nothing.
class GuardAndDogBehaviour final : public Engine::Component {
public:
    void PrepareEnemies(const Engine::Ref<ThemeConfig>& theme);  // dresses them for a city

    void ResetWorldPosition();
    void EnterRunSetup();
    void ReviveReset();     // far behind, and out of sight until he stumbles
    void UpdateMovement();  // once a frame of a run
    void WorldReposition(float amount);
    void PauseAnimator();
    void UnpauseAnimator();

    const Engine::Ref<GuardAndDogGraphics>& Graphics() const { return _graphics; }
    bool IsGliderAbilityActive = false;  // the runner floats down on his board

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<GuardAndDogBehaviour>& type);

    CharacterMotor& Motor() const;
    CharacterStumble& Stumble() const;
    bool IsInAir() const { return _guardY > _followY.Value; }
    bool IsVisible() const;
    float ReactionDelay() const;  // seconds until they come to where the runner is now
    void ResetPosition(float distance);
    void StayInPicture();
    void Show(bool visible);
    void KeepDistance(float distance, float seconds, bool thenHide = false);

    void HandleLaneChange(int direction);
    void HandleJump();
    void HandleDive();
    void HandleLanding();
    void HandleFlight();
    void HandleStumble(const DeathCause& cause);
    void HandleRecovery();
    void HandleRewind();
    void HandlePause(bool isPaused);
    void HandleKilled(const DeathCause& cause);
    void FlyIntoTheCamera();
    void CatchRunner(const DeathCause& cause);
    static Engine::Routine JumpLater(Engine::Ref<GuardAndDogBehaviour> self, float seconds);
    static Engine::Routine DiveLater(Engine::Ref<GuardAndDogBehaviour> self, float seconds);

    // Set in content. Distances behind the runner, times in seconds.
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
    Engine::Ref<TutorialSystem> _tutorialSystem;
    float _minDistance = 10.0f;
    float _maxDistance = 30.0f;
    float _catchupTime = 0.7f;
    float _catchupResetTime = 1.5f;  // to fall back
    float _laneChangeSmoothTime = 0.1f;
    float _groundHeightSmoothTime = 0.3f;
    float _relativeGuardJumpHeight = 0.7f;  // of the runner's
    float _towardsMiddle = 0.0f;            // how much nearer to the track's middle than he, as a part of the way
    float _belowCamera = 0.0f;              // how far their ground lies below the camera; 0: it doesn't matter
    float _dogTrainFlyDelay = 0.2f;
    float _guardTrainFlyDelay = 0.8f;
    float _movingTrainHitCameraDistance = 32.0f;
    float _trainHitCatchupTime = 0.2f;
    Engine::Ref<EntityType> _movingTrainType;
    float _characterFlyFallback = 0.2f;  // to fall back when he takes off
    float _guardTutorialFallbackDistance = 65.0f;
    float _deathRaycastDistance = 100.0f;
    Engine::Ref<QarvoRandomContainer> _randomContainer;
    Engine::Ref<Common::BoolVariable> _isGamePaused;
    Engine::Ref<Common::EventChannel> _playGuardProximityAudio;
    bool _debug = false;

    Engine::Ref<GuardAndDogGraphics> _graphics;
    SmoothFloat _followX;
    SmoothFloat _followY;  // the ground
    float _guardY = 0.0f;
    float _jumpVelocity = 0.0f;
    float _currentDistanceToCharacter = 0.0f;
    bool _killed = false;
    Engine::Tween _currentTween;  // of the distance
    Engine::Tween _sequence;      // the last movement of a run
    Engine::Vec3 _graphicsOriginalLocalPosition;
    Engine::Vec3 _guardOriginalLocalPosition;
    Engine::Vec3 _dogOriginalLocalPosition;
};

}  // namespace QARVO::Dunrail
