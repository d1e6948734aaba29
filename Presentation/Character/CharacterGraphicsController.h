#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Routine.h"
#include "Engine/Tween.h"
#include "Presentation/Animation/CharacterAnimationEvents.h"
#include "Presentation/Character/RunnerAnimator.h"
#include "RunnerCore/Character/Motor/MotorNames.h"

#include <memory>
#include <string>
#include <vector>

namespace QARVO::Common {
class BoolVariable;
class EventChannel;
}  // namespace QARVO::Common
namespace QARVO::Dunrail::Meta {
class AvailableBoard;
}

namespace QARVO::Dunrail {

class ActivePowerups;
class BoosterSystem;
class CharacterAnimationConfig;
class CharacterEffectsController;
class CharacterGraphics;
class CharacterPropsController;
class CharacterSelectionSystem;
class CharacterStumble;
class DeathAnimationSet;
class HoverboardLoader;
class MainCharacterSystem;
class ModelAttachPointType;
class ThemeConfig;
struct DeathCause;
struct Hoverboard;
struct ICharacterOutfitConfig;

/// Turns what the runner does into what he looks like: his movements, the things on him, what flies around
/// him.
///
/// It listens to the motor, the stumble rules and the powers, and changes nothing of the game but this: a
/// roll ends with its animation, and who is revived gets up. Without a model it does nothing.
class CharacterGraphicsController final : public Engine::Component, public ICharacterAnimationEventListener {
public:
    using Board = std::shared_ptr<const Hoverboard>;
    using Upgrades = std::vector<std::string>;

    // In the order of a run

    void AssignCharacterOutfit(const Engine::Ref<ICharacterOutfitConfig>& outfit);
    void AssignSelectedCharacter();
    void AssignCharacterAndLoadBoard();  // the player's
    void AssignCharacterAndLoadBoard(const std::string& boardId, const Upgrades& upgrades);
    void LoadBoard(const std::string& boardId, const Upgrades& upgrades);
    void SetTheme(const Engine::Ref<ThemeConfig>& theme);
    void OnReset();
    void PrepareForRun(Board selectedHoverboard);
    void OnStartRun();
    void PauseAnimator();  // he freezes in his pose
    void UnpauseAnimator();
    void ShowFakeTutorialDeath(const DeathCause& cause, float fakeReviveDelay);  // seconds

    // Boards. The random one is lent for a ride, and the player's own comes back after it.

    void ShowRandomHoverboard(Board hoverboard, const std::shared_ptr<HoverboardLoader>& loader);
    void SetHoverboardState(bool newState, Board hoverboard, bool randomBoard);
    bool IsDefaultBoardActive() const { return _currentHoverboard && _currentHoverboard == _mainHoverboard; }
    bool IsRandomBoardActive() const { return _currentHoverboard && _currentHoverboard == _randomHoverboard; }
    const Hoverboard* CurrentHoverboard() const { return _currentHoverboard.get(); }  // none when on foot

    bool LandedOnTrain() const;
    bool LandedOnGround() const;

    void ReparentGraphics();       // the model comes back to its place below this object
    void LowerModel(float depth);  // down stairs, in units below the ground, which is solid there
    // For content; nothing uses them yet. What he is told meanwhile is lost: to hide him for a moment, switch off his
    // model.
    void DisableGraphics();
    void EnableGraphics();
    void CleanupCharacterGraphics();  // for good

    Engine::Ref<Engine::Transform> GetAttachPoint(const Engine::Ref<ModelAttachPointType>& type) const;
    const Engine::Ref<CharacterGraphics>& ModelGraphics() const { return _modelGraphics; }
    const Engine::Ref<CharacterEffectsController>& EffectsController() const { return _effectsController; }
    const Engine::Ref<CharacterPropsController>& PropsController() const { return _propsController; }

    void OnEventTriggered(const Engine::Ref<CharacterAnimationEventType>& type) override;
    Engine::Event<Engine::Ref<CharacterAnimationEventType>> OnAnimationEventTriggered;

    bool IsRolling = false;
    bool MagnetActive = false;
    bool SuperSneakersActive = false;
    bool PogostickActive = false;
    bool JetpackActive = false;
    bool HoverboardActive = false;
    bool StopLaneChangingAnimation = false;  // while a teleport stands for lane changes

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<CharacterGraphicsController>& type);

    void ListenToMotor();
    void ListenToPowers();
    void HandleLaneChange(int direction);
    void HandleJump();
    void HandleDive();
    void HandleRoll();
    void HandleRollEnded();
    void HandleFall();
    void HandleLanding();
    void HandleWorldReposition(float amount);
    void HandleLift(float height);
    void HandleStumble(DeathCause cause);
    void HandleStumbleRecovered();
    void HandleDeath(DeathCause cause);
    void HandleRevive();
    void HandleHeadstartIncreased();
    void HandleScoreBooster();
    void HandleSelectedBoard(const std::shared_ptr<Meta::AvailableBoard>& board);
    void HandleBoardUpgrades(const std::shared_ptr<Meta::AvailableBoard>& board);

    void SetMagnet(bool active);
    void SetSuperSneakers(bool active);
    void SetPogostick(bool active);
    void SetJetpack(bool active);
    bool IsCarried() const { return JetpackActive || PogostickActive; }  // board and shoes wait for his landing
    void MakeRoomForPower();
    void ReturnAfterPower();
    void ShowSuperSneakersAnimation();

    void ShowHoverboard(Board board, bool randomBoard);
    void HideHoverboard();
    void ActivateHoverboard(Board board, bool randomBoard);
    void DeactivateHoverboard();
    void PutOwnBoardAside();  // for a lent one

    void PrepareAnimator();
    void SetGrind(bool show);
    void SetStumbleParameters(const DeathCause& cause);
    void PlayDeath(const DeathCause& cause);

    void PlayGuardCatch(const Engine::Ref<DeathAnimationSet>& set);
    void InterruptGuardCatchAnimation();
    Engine::Routine CatchLater(float seconds);
    void StandOnMark();  // a sprinter's start, for who shall run on
    Engine::Routine RunOnLater(float seconds);

    // Set in content.
    Engine::Ref<CharacterGraphics> _modelGraphics;
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
    Engine::Ref<CharacterMotorEvents> _events;
    Engine::Ref<CharacterMotor> _motor;
    Engine::Ref<CharacterStumble> _stumble;
    Engine::Ref<ActivePowerups> _activePowerups;
    Engine::Ref<Common::EventChannel> _reviveEventChannel;
    Engine::Ref<Common::EventChannel> _headstartIncreasedEventChannel;
    Engine::Ref<Common::BoolVariable> _isInPlayState;
    Engine::Ref<CharacterAnimationConfig> _animationConfig;
    Engine::Ref<CharacterPropsController> _propsController;
    Engine::Ref<CharacterEffectsController> _effectsController;
    Engine::Ref<CharacterSelectionSystem> _charactersSystem;
    Engine::Ref<EntityType> _trainType;
    Engine::Ref<EntityType> _movingTrainType;
    Engine::Ref<EntityType> _groundEntityType;
    Engine::Ref<Engine::Transform> _eyeFocusPoint;  // may be none
    float _grindEffectSpeedThreshold = 20.0f;       // units a second downwards
    float _movingTrainHitCameraDistance = 32.0f;
    float _movingTrainHitMoveTime = 0.5f;  // seconds
    float _liftTime = 0.12f;               // the same, up onto what he stumbles over
    float _stairsTime = 0.2f;              // the same, down stairs
    Engine::Ref<BoosterSystem> _boosterSystem;
    Engine::Ref<Common::EventChannel> _scoreBoosterEvent;
    Engine::Ref<Common::EventChannel> _scoreBoosterMaxedEvent;  // may be none

    Engine::Ref<ICharacterOutfitConfig> _currentOutfitConfig;
    RunnerAnimator _animator;  // rests while the graphics are switched off
    Engine::RoutineHandle _delayedGuardCatch;
    bool _isOnMark = false;    // until the countdown begins
    Engine::Tween _modelMove;  // the model's own: he is elsewhere already

    Board _currentHoverboard;
    Board _mainHoverboard;
    Board _randomHoverboard;
    bool _restartDefaultHoverboard = false;  // after the random one
};

}  // namespace QARVO::Dunrail
