/*
 * Keeps the runner's visible model in step with the game: events from the motor, the stumble
 * rules, the power channels and the board collection become animator parameters, props and
 * effects. OnCreated connects the handlers, and most of them only act on the animator, the props
 * controller and the effects controller. The Active flags, IsRolling and _currentHoverboard are
 * the shared state, and a power sets its flag before it calls the helpers, because they read the
 * flags to decide what may show. An outfit has to be assigned before there is an animator to
 * drive, and PrepareForRun has to name the player's board before the hoverboard channels report.
 */
#include "Presentation/Character/CharacterGraphicsController.h"

#include "App/AppManagers.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Random/QarvoRandomContainer.h"
#include "Foundation/Variables/Variables.h"
#include "Meta/Collection/BoardsManager.h"
#include "Presentation/Animation/AnimationSelectors.h"
#include "Presentation/Animation/AnimatorNames.h"
#include "Presentation/Animation/CharacterAnimationConfig.h"
#include "Presentation/Camera/CameraController.h"
#include "Presentation/Character/CharacterEffectsController.h"
#include "Presentation/Character/CharacterGraphics.h"
#include "Presentation/Character/CharacterPropsController.h"
#include "Presentation/Character/CharacterSelectionSystem.h"
#include "Presentation/Character/OutfitConfigs.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "RunnerCore/Character/Entities/EntityType.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Character/Motor/CharacterMotorConfig.h"
#include "RunnerCore/Character/Motor/CharacterMotorEvents.h"
#include "RunnerCore/Powers/ActivePowerups.h"
#include "RunnerCore/Powers/BoosterSystem.h"
#include "RunnerCore/Powers/Hoverboard.h"
#include "RunnerCore/Track/Blocks/Block.h"

#include <cmath>

namespace QARVO::Dunrail {

using Engine::Ref;
using Meta::AppManagers;
namespace Names = CharacterAnimatorConstants;

void CharacterGraphicsController::OnCreated() {
    using Self = CharacterGraphicsController;
    // Without a model nothing is subscribed at all, so handlers such as HandleRevive and
    // HandleDeath can use _modelGraphics without a test of their own. The model must therefore be
    // set in content before this runs.
    if (!_modelGraphics)
        return;
    ListenToMotor();
    ListenToPowers();
    _stumble->OnStumble.Add({this, &Self::HandleStumble});
    _stumble->OnStumbleRecovered.Add({this, &Self::HandleStumbleRecovered});
    _stumble->OnKilled.Add({this, &Self::HandleDeath});
    _reviveEventChannel->AddListener({this, &Self::HandleRevive});
    // Second half of a relay: PrepareAnimator makes this object the listener of the animator's
    // event triggers, OnEventTriggered raises this event, and the props controller reacts.
    OnAnimationEventTriggered.Add({_propsController.Get(), &CharacterPropsController::OnAnimationEventTriggered});
    AppManagers::Boards().OnSelectedBoardChanged.Add({this, &Self::HandleSelectedBoard});
    AppManagers::Boards().OnBoardUpgradeStateChanged.Add({this, &Self::HandleBoardUpgrades});
}
void CharacterGraphicsController::ListenToMotor() {
    using Self = CharacterGraphicsController;
    _events->OnLaneChangeStarted.Add({this, &Self::HandleLaneChange});
    // The handler takes no argument, so the lambda drops the jump data.
    _events->OnJumpStarted.Add({this, [this](JumpEventData) { HandleJump(); }});
    _events->OnDiveStarted.Add({this, &Self::HandleDive});
    _events->OnRollStarted.Add({this, &Self::HandleRoll});
    _events->OnFallStarted.Add({this, &Self::HandleFall});
    _events->OnLand.Add({this, &Self::HandleLanding});
    // The jetpack look follows the motor's flight and not a power channel, unlike the magnet, the
    // pogostick and the sneakers in ListenToPowers.
    _events->OnFlightStarted.Add({this, [this] { SetJetpack(true); }});
    _events->OnFlightFinished.Add({this, [this] { SetJetpack(false); }});
    _motor->OnWorldRepositioned.Add({this, &Self::HandleWorldReposition});
    _motor->OnLifted.Add({this, &Self::HandleLift});
}
void CharacterGraphicsController::ListenToPowers() {
    // Wraps the subscription so that a channel left empty is skipped; the power simply goes
    // unshown then.
    const auto listen = [this](const Ref<Common::EventChannel>& channel, auto handler) {
        if (channel)
            channel->AddListener({this, handler});
    };
    const CharacterAnimationConfig& config = *_animationConfig;
    listen(config.RollEnded(), [this] { HandleRollEnded(); });
    listen(config.MagnetEnabled(), [this] { SetMagnet(true); });
    listen(config.MagnetDisabled(), [this] { SetMagnet(false); });
    listen(config.PogostickEnabled(), [this] { SetPogostick(true); });
    listen(config.PogostickDisabled(), [this] { SetPogostick(false); });
    listen(config.SuperSneakersEnabled(), [this] { SetSuperSneakers(true); });
    listen(config.SuperSneakersDisabled(), [this] { SetSuperSneakers(false); });
    // The lambda reads _mainHoverboard when the event comes, not now, so the board given later to
    // PrepareForRun is the one he gets.
    listen(config.HoverboardEnabled(), [this] { SetHoverboardState(true, _mainHoverboard, false); });
    listen(config.HoverboardDisabled(), [this] { SetHoverboardState(false, _mainHoverboard, false); });
    listen(_headstartIncreasedEventChannel, [this] { HandleHeadstartIncreased(); });
    listen(_scoreBoosterEvent, [this] { HandleScoreBooster(); });
}

// Sets the animator flag and the effect together. Call it instead of touching either one, or the
// pose and the sparks drift apart.
void CharacterGraphicsController::SetGrind(bool show) {
    _animator.SetBool(Names::ParamBool_Grinding, show);
    if (show)
        _effectsController->ShowGrind();
    else
        _effectsController->HideGrind();
}

// Movements

void CharacterGraphicsController::HandleLaneChange(int direction) {
    // In the air a lane change has no animation of its own, except in flight. This return also
    // leaves the grind as it is.
    if (StopLaneChangingAnimation || (!_motor->Grounded() && !JetpackActive))
        return;
    if (direction < 0)
        _animator.SetTrigger(Names::ParamTrigger_LaneChangeLeft);
    else if (direction > 0)
        _animator.SetTrigger(Names::ParamTrigger_LaneChangeRight);
    // Reached for direction 0 too, which fires no trigger but still ends the grind.
    SetGrind(false);
}

void CharacterGraphicsController::HandleJump() {
    // A double jump needs three things: he is off the ground, the motor counts the jump as an air
    // jump, and neither board nor pogostick is in use. With either of those the plain jump is
    // played even in the air.
    const bool isDouble = !_motor->Grounded() && _motor->IsAirJumping() && !HoverboardActive && !PogostickActive;
    _animator.SetTrigger(isDouble ? Names::ParamTrigger_DoubleJump : Names::ParamTrigger_Jump);
    _animator.SetBool(Names::ParamBool_Jumping, true);
    _animator.SetBool(Names::ParamBool_Falling, false);
    _effectsController->HideShadow();
    SetGrind(false);
}

void CharacterGraphicsController::HandleDive() {
    // IsRolling doubles as a latch. A dive that goes over into a roll reaches this twice, and a
    // second trigger would start the animation again; HandleRollEnded and OnStartRun open the
    // latch.
    if (std::exchange(IsRolling, true))
        return;
    _animator.SetTrigger(Names::ParamTrigger_Roll);
}
void CharacterGraphicsController::HandleRoll() {
    // Cleared here because a roll can cut a jump short, and then no landing may come to clear it.
    _animator.SetBool(Names::ParamBool_Jumping, false);
    HandleDive();
    SetGrind(false);
    if (_motor->Grounded())  // a jump that turned into a roll before he took off
        _effectsController->ShowShadow();
}
// Called through the channel that reports the end of the roll, so the motor's roll can last as
// long as what is seen.
void CharacterGraphicsController::HandleRollEnded() {
    IsRolling = false;
    // Only a motor that does not end rolls by itself has to be told; with EndRollAutomatically
    // set, it is left alone.
    if (!_motor->Config()->EndRollAutomatically())
        _motor->CancelRolling();
    _effectsController->HideRollDirt();
}

void CharacterGraphicsController::HandleFall() {
    _animator.SetBool(Names::ParamBool_Falling, true);
    // On a board SkipFall keeps its value, and HideHoverboard clears it when the board goes.
    if (!HoverboardActive)
        _animator.SetBool(Names::ParamBool_SkipFall, false);
    _effectsController->HideShadow();
    SetGrind(false);
    if (PogostickActive)
        _effectsController->ShowPogostickEffects(false, {});
}

void CharacterGraphicsController::HandleLanding() {
    // The vertical part of the impact, negative on the way down. The animator gets it with its
    // sign, while the grind test below uses its size.
    const float impact = _motor->LastImpactVelocity().y;
    // On foot the run animation follows the motor's speed. Sneakers and board run at a fixed 1.0,
    // which a landing must not overwrite.
    if (!SuperSneakersActive && !HoverboardActive)
        _animator.SetRunSpeed(_motor->SpeedModifier());
    _animator.SetFloat(Names::ParamFloat_LandSpeed, impact);
    _animator.SetBool(Names::ParamBool_Jumping, false);
    _animator.SetBool(Names::ParamBool_Falling, false);
    _effectsController->ShowShadow();
    if (IsRolling && !HoverboardActive && LandedOnGround())
        _effectsController->ShowRollDirt();
    // Only a hard landing decides about the grind. With the default threshold of 20, an impact of
    // -25 gives 25 and switches it on for a board on a train and off otherwise; an impact of -15
    // leaves it as it was.
    if (std::abs(impact) > _grindEffectSpeedThreshold)
        SetGrind(HoverboardActive && LandedOnTrain());
}

void CharacterGraphicsController::HandleWorldReposition(float) {
    if (IsRolling)
        _effectsController->HideRollDirt();  // it would be drawn across the whole jump
}

// The object itself is up already, so the model is dropped by the same height and then rises to
// its place. For a height of 0.5 it starts at -0.5 and reaches 0 after _liftTime, so he climbs
// instead of jumping up in one frame.
void CharacterGraphicsController::HandleLift(float height) {
    if (!_modelGraphics)
        return;
    Engine::Transform& model = _modelGraphics->GetTransform();
    // _modelMove is the one handle for movements of the model. The old one must end before the
    // position is set, or it would go on writing its own values over it.
    _modelMove.Kill();
    model.SetLocalPosition({0.0f, -height, 0.0f});
    _modelMove = Engine::TweenLocalPosition(model, {}, _liftTime);
}
// Starts from wherever the model is now, so calls can follow one another down a flight: from -0.3,
// a depth of 0.6 moves it by another 0.3. The depth counts from the object and not from the last
// step, and 0 brings the model back up.
void CharacterGraphicsController::LowerModel(float depth) {
    if (!_modelGraphics)
        return;
    _modelMove.Kill();
    // Linear, so that steps in a row join into one even descent instead of slowing down at each.
    _modelMove = Engine::TweenLocalPosition(_modelGraphics->GetTransform(), {0.0f, -depth, 0.0f}, _stairsTime,
                                            {.ease = Engine::Ease::Linear});
}

bool CharacterGraphicsController::LandedOnGround() const {
    return AreSame(_motor->LastGroundEntityType(), _groundEntityType);
}
bool CharacterGraphicsController::LandedOnTrain() const {
    const Ref<EntityType>& ground = _motor->LastGroundEntityType();
    // The entity type decides first. Where it names no train, the block he landed on can still
    // count as one through its config.
    if (ground && (AreSame(ground, _movingTrainType) || AreSame(ground, _trainType)))
        return true;
    const Ref<Block>& block = _motor->LastGroundBlock();
    return block && block->Config() && block->Config() == _animationConfig->TrainConfig();
}

// Stumbling and dying

void CharacterGraphicsController::SetStumbleParameters(const DeathCause& cause) {
    // The enums reach the animator as plain numbers, so their values are a contract with its
    // graph: renumbering them picks other animations. Callers set these before their trigger, so
    // that the values are in place when it is taken.
    _animator.SetInt(Names::ParamInt_StumbleType, static_cast<int>(_stumble->GetStumbleType(cause)));
    _animator.SetInt(Names::ParamInt_HorizontalHit, static_cast<int>(cause.HorizontalImpact));
    _animator.SetInt(Names::ParamInt_VerticalHit, static_cast<int>(cause.VerticalImpact));
}

void CharacterGraphicsController::HandleStumble(DeathCause cause) {
    if (cause.WasStumbling)
        return;  // on his way to death
    // The type decides what is shown: a minor stumble adds leaves, and a boundary stumble on a
    // board shows the stars but no stumble animation.
    const StumbleType type = _stumble->GetStumbleType(cause);
    if (type == StumbleType::Minor)
        _effectsController->ShowBushLeaves();
    _effectsController->ShowDizzyStars();  // one sign for each stumble: the next one ends the run
    if (type == StumbleType::Boundary && HoverboardActive)
        return;
    SetStumbleParameters(cause);
    _animator.SetTrigger(Names::ParamTrigger_Stumble);
}
void CharacterGraphicsController::HandleStumbleRecovered() { _effectsController->HideDizzyStars(); }

// Shared by real deaths and the tutorial's fake one, so it only touches the animator. A death
// during a stumble has a trigger of its own.
void CharacterGraphicsController::PlayDeath(const DeathCause& cause) {
    SetStumbleParameters(cause);
    _animator.SetTrigger(cause.WasStumbling ? Names::ParamTrigger_StumbleDeath : Names::ParamTrigger_Die);
}
void CharacterGraphicsController::HandleDeath(DeathCause cause) {
    _effectsController->HideDizzyStars();
    // Two separate endings: an ordinary death plays its animation and then the guard's catch,
    // while a moving train throws him towards the camera and no guard follows.
    if (!cause.IsRunOverBy(_movingTrainType)) {
        PlayDeath(cause);
        return PlayGuardCatch(cause.DeathAnimation);
    }
    _animator.SetTrigger(Names::ParamTrigger_HitMovingTrain);
    const auto camera = _mainCharacterSystem ? _mainCharacterSystem->MainCamera() : Ref<CameraController>();
    if (!camera)
        return;
    const Engine::Vec3 place = camera->GetTransform().Position();
    _modelMove.Kill();
    // This moves the model in world space, not below its parent: it goes to the camera's x, to
    // height 0 and ahead of the camera. With the camera at z 100 and the default distance of 32,
    // it ends at z 132. HandleRevive puts the local position back.
    _modelMove =
        Engine::TweenPosition(_modelGraphics->GetTransform(), {place.x, 0.0f, place.z + _movingTrainHitCameraDistance},
                              _movingTrainHitMoveTime);
}

void CharacterGraphicsController::PlayGuardCatch(const Ref<DeathAnimationSet>& set) {
    if (!set)
        return;
    _animator.SetTrigger(Engine::AnimatorHash(set->Trigger()));
    // Stops a wait that is still running, so that at most one is left to raise the catch layer.
    _delayedGuardCatch.Stop();
    _delayedGuardCatch = Engine::Start(*this, CatchLater(set->CatchupTime()));
}
Engine::Routine CharacterGraphicsController::CatchLater(float seconds) {
    co_await Engine::Seconds(seconds);
    // The guard's catch lies on a layer of its own, and raising its weight to 1 blends it over the
    // base movement within the smoothing time.
    _animator.SetLayerWeight(_animationConfig->GuardCatchLayer(), 1.0f, _animationConfig->CatchLayerWeightSmoothTime());
}
void CharacterGraphicsController::InterruptGuardCatchAnimation() {
    // The wait is stopped before the weight goes to 0. Otherwise a catch still pending would raise
    // the layer again after he has been revived or reset. The smoothing time of 0 asks for the
    // change at once.
    _delayedGuardCatch.Stop();
    _animator.SetLayerWeight(_animationConfig->GuardCatchLayer(), 0.0f, 0.0f);
}

void CharacterGraphicsController::HandleRevive() {
    // Undoes what HandleDeath may have begun: the throw by a moving train may still be under way,
    // and would carry the model off again after the reset.
    _modelMove.Kill();
    _modelGraphics->GetTransform().SetLocalPosition({});
    InterruptGuardCatchAnimation();
    if (_animator)  // revived at once, he has not shown his death yet, and shall not do it later
        for (const int death :
             {Names::ParamTrigger_Die, Names::ParamTrigger_StumbleDeath, Names::ParamTrigger_HitMovingTrain})
            _animator->ResetTrigger(death);
    // Comes after the death triggers are cleared, so the start pose has no older request to
    // compete with.
    StandOnMark();
    _effectsController->ShowReviveEffect();
    _stumble->Revive();
}

void CharacterGraphicsController::StandOnMark() {
    _animator.SetTrigger(Names::ParamTrigger_RunStart);
    _animator.SetTrigger(Names::ParamTrigger_Roll);
    // Remembered for PauseAnimator, which has to bring him into this pose before it freezes the
    // animator.
    _isOnMark = true;
}

// Plays only the animation: no stumble rule, guard or revive event takes part, and after the delay
// he runs on.
void CharacterGraphicsController::ShowFakeTutorialDeath(const DeathCause& cause, float fakeReviveDelay) {
    if (!_animator)
        return;
    PlayDeath(cause);
    Engine::Start(*this, RunOnLater(fakeReviveDelay));
}
Engine::Routine CharacterGraphicsController::RunOnLater(float seconds) {
    co_await Engine::Seconds(seconds);
    // Both flags are cleared before the run is forced, or the animator could leave it again for a
    // jump or fall begun before the fake death.
    _animator.SetBool(Names::ParamBool_Jumping, false);
    _animator.SetBool(Names::ParamBool_Falling, false);
    _animator.SetTrigger(Names::ParamTrigger_ForceRun);
}

// Outfit

void CharacterGraphicsController::AssignCharacterOutfit(const Ref<ICharacterOutfitConfig>& outfit) {
    // Without an outfit the animator is let go, and the model stays as it is.
    if (!outfit) {
        _animator.Take({});
        return Engine::LogWarning("CharacterGraphicsController: No character outfit specified. Aborting");
    }
    // The outfit he already wears ends here, so the reset below happens only on a real change.
    if (outfit == _currentOutfitConfig || !_modelGraphics)
        return;
    _currentOutfitConfig = outfit;
    outfit->ApplyToCharacter(*_modelGraphics, true, true);
    if (_eyeFocusPoint)
        _modelGraphics->AssignEyeFocusPoint(_eyeFocusPoint);
    // From here the order matters: the model comes to its place, the animator is taken and
    // prepared, both controllers get the attach points of the dressed model, and OnReset comes
    // last because it reads the new outfit and drives the new animator.
    ReparentGraphics();
    _modelGraphics->UseRunAnimations();  // first: powers that end go back to what he is taken with
    _animator.Take(_modelGraphics->Animator());
    PrepareAnimator();
    _propsController->CharacterAttachPoints = _modelGraphics->AttachPoints();
    _effectsController->CharacterAttachPoints = _modelGraphics->AttachPoints();
    _effectsController->HideAll();
    _propsController->CleanupCustomProps();
    OnReset();
}

// Sets up the behaviours inside the animator's graph. They belong to the animator, so this is
// needed again whenever another one is taken.
void CharacterGraphicsController::PrepareAnimator() {
    if (!_animator)
        return;
    // The randomizers share one source of random numbers; without a container they keep the one
    // they have.
    if (const auto& random = _animationConfig->RandomContainer())
        for (BaseAnimatorRandomizer* randomizer : _animator->Behaviours<BaseAnimatorRandomizer>())
            randomizer->SetRandom(random->SharedRandom());
    for (CharacterAnimationEventTrigger* trigger : _animator->Behaviours<CharacterAnimationEventTrigger>())
        trigger->SetListener(this);

    const auto* outfit = dynamic_cast<const ICharacterOutfitRunConfig*>(_currentOutfitConfig.Get());
    // Only a run outfit can bring its own idle, and one without constraints counts as none.
    const bool hasOwnIdle = outfit && !outfit->IdleAnimation().Constraints().empty();
    for (ConstrainedAnimationSelector* selector : _animator->Behaviours<ConstrainedAnimationSelector>()) {
        // Reset first, then the outfit's constraints, and those only for the selector whose state
        // matches the outfit's idle. A board adds its own later in ShowHoverboard.
        selector->Reset(*_animator);
        if (hasOwnIdle && selector->State() == outfit->IdleAnimation().State())
            selector->UpdateAnimationConstraints(&outfit->IdleAnimation());
    }
}

void CharacterGraphicsController::AssignSelectedCharacter() {
    AssignCharacterOutfit(_charactersSystem->SelectedRunOutfit);
}
void CharacterGraphicsController::AssignCharacterAndLoadBoard() {
    // Takes the board and its active upgrades from the current profile. Without a profile nothing
    // happens, not even the change of outfit.
    if (const Meta::ProfileModel* profile = Meta::ProfileManager::Current())
        AssignCharacterAndLoadBoard(profile->Boards.SelectedBoard, profile->Boards.GetSelectedBoardActiveUpgrades());
}
void CharacterGraphicsController::AssignCharacterAndLoadBoard(const std::string& boardId, const Upgrades& upgrades) {
    if (!_modelGraphics)
        return;
    AssignSelectedCharacter();
    LoadBoard(boardId, upgrades);
}
void CharacterGraphicsController::LoadBoard(const std::string& boardId, const Upgrades& upgrades) {
    // The callback is this class's HideHoverboard, which also takes back the board's animations
    // and run speed. HandleSelectedBoard passes the props controller's own method instead, which
    // leaves the animator alone.
    _propsController->LoadAndSpawnHoverboard(boardId, BoardPurpose::Run, upgrades, [this] { HideHoverboard(); });
}
void CharacterGraphicsController::HandleSelectedBoard(const std::shared_ptr<Meta::AvailableBoard>& board) {
    if (board)
        _propsController->LoadAndSpawnHoverboard(board->ID(), BoardPurpose::Run, board->GetActiveUpgrades(),
                                                 [this] { _propsController->HideHoverboard(); });
}
void CharacterGraphicsController::HandleBoardUpgrades(const std::shared_ptr<Meta::AvailableBoard>& board) {
    if (board && board->ID() == AppManagers::Boards().SelectedBoard())  // upgrades of others can wait
        HandleSelectedBoard(board);
}

// A run

void CharacterGraphicsController::SetTheme(const Ref<ThemeConfig>& theme) {
    if (_effectsController)
        _effectsController->SetTheme(theme);
}
void CharacterGraphicsController::PrepareForRun(Board selectedHoverboard) {
    // This exact pointer marks the player's own board: IsDefaultBoardActive compares pointers, so
    // another object describing the same board would not count as his.
    _mainHoverboard = std::move(selectedHoverboard);
    if (_effectsController)
        _effectsController->PrepareForRun();
}
void CharacterGraphicsController::OnStartRun() {
    if (!_modelGraphics)
        return;
    IsRolling = false;  // when a pause ended the last run before a roll was shown, nobody told of its end
    _animator.SetTrigger(Names::ParamTrigger_RunStart);
    _effectsController->ShowShadow();
    _propsController->ShowSprayCan(false);
    _modelGraphics->DisableEyeAnimations();
}

// Brings him back to how he stands before a run: no guard, spray can in hand, moving eyes, model
// at its place. The power flags and IsRolling are not touched here; OnStartRun clears the latter.
void CharacterGraphicsController::OnReset() {
    if (!_modelGraphics)
        return;
    InterruptGuardCatchAnimation();
    // A run outfit names its own spray can and the point to hold it; others get the default one.
    if (const auto* outfit = dynamic_cast<const ICharacterOutfitRunConfig*>(_currentOutfitConfig.Get()))
        _propsController->ShowSprayCan(true, outfit->SprayCanTemplate(), outfit->SprayCanAttachPoint());
    else
        _propsController->ShowSprayCan(true);
    _modelGraphics->EnableEyeAnimations();
    _effectsController->HideDizzyStars();
    _effectsController->ShowShadow();
    SetGrind(false);
    // Killed before the position is set, for the same reason as in HandleLift.
    _modelMove.Kill();
    _modelGraphics->GetTransform().SetLocalPosition({});
    _animator.Reset();
}

void CharacterGraphicsController::PauseAnimator() {
    if (!_animator)
        return;
    const auto movement = _animator->State(0);
    // Still painting, or in the first half of the start: at a normalized time of 0.3 he is put on
    // his mark, at 0.7 he is frozen as he is.
    if (movement.IsName("IdlePaint") || (movement.IsName("RunStart") && movement.normalizedTime < 0.5f))
        StandOnMark();                      // he hasn't turned to the track yet
    // True either from the line above or from a revival, whose triggers may not have been taken
    // yet. A switched-off animator would not take them, so the pose is reached by hand before it
    // is disabled.
    if (std::exchange(_isOnMark, false)) {  // nobody shall wait for the countdown in the guard's hands
        _animator->SetLayerWeight(_animationConfig->GuardCatchLayer(), 0.0f);
        _animator->Advance(0.0f);  // turns to the new movement
        _animator->Advance(0.1f);  // and is through with the blend
    }
    _animator->SetEnabled(false);
}
void CharacterGraphicsController::UnpauseAnimator() {
    if (_animator)
        _animator->SetEnabled(true);
}

// Powers

void CharacterGraphicsController::SetMagnet(bool active) {
    MagnetActive = active;
    _propsController->ShowMagnet(active);
    if (active)
        _effectsController->MoveCoinVFXToMagnet();
    else
        _effectsController->ResetCoinVFX();
    // Tells the animator last; the prop and the coin effects do not depend on it.
    _animator.SetBool(Names::ParamBool_HasMagnet, active);
}

void CharacterGraphicsController::SetSuperSneakers(bool active) {
    SuperSneakersActive = active;
    // The override goes even on a board, where it may lie beneath. What follows is left to the
    // board while he rides, since it sets its own run speed.
    if (!active)
        _animator.Override(_animationConfig->SuperSneakersOverride(), false);
    if (HoverboardActive)
        return;
    if (active)
        ShowSuperSneakersAnimation();
    else
        _animator.SetRunSpeed(_motor->SpeedModifier());
}
void CharacterGraphicsController::ShowSuperSneakersAnimation() {
    _animator.Override(_animationConfig->SuperSneakersOverride(), true);
    // The sneakers' run is not scaled by the motor's speed; SetSuperSneakers goes back to
    // SpeedModifier when they end.
    _animator.SetRunSpeed(1.0f);
}

void CharacterGraphicsController::SetPogostick(bool active) {
    // Set first, because IsCarried reads it: a board activated from now on waits for
    // ReturnAfterPower instead of being shown.
    PogostickActive = active;
    _animator.Override(_animationConfig->PogostickOverride(), active);
    _propsController->ShowPogostick(active);
    if (active)
        return MakeRoomForPower();
    _effectsController->ShowPogostickEffects(false, {});
    ReturnAfterPower();
}

void CharacterGraphicsController::SetJetpack(bool active) {
    JetpackActive = active;
    if (active) {
        _effectsController->HideShadow();
        SetGrind(false);
        _animator.SetBool(Names::ParamBool_Falling, false);
        _animator.SetBool(Names::ParamBool_Jumping, false);
        _animator.SetTrigger(Names::ParamTrigger_ForceRun);  // a pad that held him let him wait
    }
    _animator.Override(_animationConfig->JetpackOverride(), active);
    _propsController->ShowJetpack(active);
    // Must come before the two helpers below: ReturnAfterPower may set 1.0 for a board or
    // sneakers, and this line would overwrite it. On the way up HideHoverboard leaves the speed
    // alone, since JetpackActive is already set.
    _animator.SetRunSpeed(active ? 1.0f : _motor->SpeedModifier());
    if (active)
        MakeRoomForPower();
    else
        ReturnAfterPower();
}

/// The board stays his, and comes back afterwards.
void CharacterGraphicsController::MakeRoomForPower() {
    // HoverboardActive stays true here, so HideHoverboard only puts the board aside and keeps
    // _currentHoverboard for ReturnAfterPower.
    if (HoverboardActive)
        HideHoverboard();
    if (SuperSneakersActive)
        _animator.Override(_animationConfig->SuperSneakersOverride(), false);
}
void CharacterGraphicsController::ReturnAfterPower() {
    // Outside play nothing is brought back.
    if (!_isInPlayState->Value())
        return;
    // The board goes before the sneakers when he has both. The sneakers get their turn in
    // SetHoverboardState when the board ends.
    if (HoverboardActive)
        ShowHoverboard(_currentHoverboard, IsRandomBoardActive());
    else if (SuperSneakersActive)
        ShowSuperSneakersAnimation();
}

void CharacterGraphicsController::HandleHeadstartIncreased() {
    constexpr float BoostTime = 1.7f;  // seconds
    _animator.SetTrigger(Names::ParamTrigger_GetOnBoard);
    _effectsController->ShowJetpackBoostEffect(BoostTime);
    // The boost effect shows at any tier, the puff from tier 3 on: tier 2 gives only the boost.
    if (_activePowerups->HeadstartTier->Value() > 2)
        _effectsController->ShowJetpackPuffEffect();
}
void CharacterGraphicsController::HandleScoreBooster() {
    // Read once, so that the effect and the event below agree.
    const bool isMaxed = _boosterSystem->ScoreBoosterMaxed();
    _effectsController->ShowScoreBoosterEffects(_boosterSystem->ScoreBoosterTier(), isMaxed);
    if (isMaxed && _scoreBoosterMaxedEvent)
        _scoreBoosterMaxedEvent->Raise();
}

// Boards

void CharacterGraphicsController::ShowHoverboard(Board board, bool randomBoard) {
    _currentHoverboard = std::move(board);
    // The board's constraints go to the selectors before GetOnBoard fires, so that the clips
    // picked then fit this board. A board without AnimationData leaves the selectors as they are.
    if (_animator && _currentHoverboard && _currentHoverboard->AnimationData)
        _currentHoverboard->AnimationData->UpdateAnimationConstraints(
            _animator->Behaviours<ConstrainedAnimationSelector>());
    _animator.Override(_animationConfig->HoverboardOverride(), true);
    _propsController->ShowHoverboard(randomBoard);
    _animator.SetRunSpeed(1.0f);
    _animator.SetTrigger(Names::ParamTrigger_GetOnBoard);
}
void CharacterGraphicsController::HideHoverboard() {
    // HoverboardActive tells the two uses apart. While it is true, a power only needs room and the
    // board is kept; once DeactivateHoverboard has cleared it, the board is forgotten.
    if (HoverboardActive) {
        _propsController->PutHoverboardAside();
    } else {
        _currentHoverboard = {};
        _propsController->HideHoverboard();
    }
    _animator.Override(_animationConfig->HoverboardOverride(), false);
    _animator.SetBool(Names::ParamBool_SkipFall, false);
    SetGrind(false);
    // Sneakers and jetpack run at 1.0, so the motor's speed returns only without them.
    if (!SuperSneakersActive && !JetpackActive)
        _animator.SetRunSpeed(_motor->SpeedModifier());
}
void CharacterGraphicsController::ActivateHoverboard(Board board, bool randomBoard) {
    HoverboardActive = true;
    _animator.SetBool(Names::ParamBool_HasHoverboard, true);
    if (!IsCarried())
        return ShowHoverboard(std::move(board), randomBoard);
    _currentHoverboard = std::move(board);  // he steps onto it when he has landed
    _propsController->PutHoverboardAside();
}
void CharacterGraphicsController::DeactivateHoverboard() {
    // Cleared before HideHoverboard, which otherwise would only put the board aside and keep
    // _currentHoverboard.
    HoverboardActive = false;
    _animator.SetBool(Names::ParamBool_HasHoverboard, false);
    // Has to be asked before HideHoverboard, because that empties _currentHoverboard and the
    // comparison would fail.
    if (IsRandomBoardActive())
        _randomHoverboard = {};
    HideHoverboard();
}
void CharacterGraphicsController::PutOwnBoardAside() {
    if (!IsDefaultBoardActive())
        return;
    // Read again in SetHoverboardState when the lent board ends.
    _restartDefaultHoverboard = true;
    DeactivateHoverboard();
}

void CharacterGraphicsController::SetHoverboardState(bool newState, Board hoverboard, bool randomBoard) {
    // While the object is inactive the request is dropped before any flag changes; it is not made
    // up for later.
    if (!Object().IsActiveInTree())
        return;
    if (newState) {
        PutOwnBoardAside();
        return ActivateHoverboard(std::move(hoverboard), randomBoard);
    }
    // Read before DeactivateHoverboard, which forgets both the current and the random board.
    const bool wasRandom = IsRandomBoardActive();
    DeactivateHoverboard();
    // Example: he rides his own board A and is lent R. PutOwnBoardAside sets the flag, and R
    // replaces A; when R ends, wasRandom is true and A comes back. When his own board ends,
    // wasRandom is false, so he stays on foot. The exchange clears the flag in both cases, so it
    // cannot bring A back a second time.
    if (std::exchange(_restartDefaultHoverboard, false) && wasRandom)
        ActivateHoverboard(_mainHoverboard, randomBoard);
    else if (SuperSneakersActive && !IsCarried())
        ShowSuperSneakersAnimation();
}

void CharacterGraphicsController::ShowRandomHoverboard(Board hoverboard,
                                                       const std::shared_ptr<HoverboardLoader>& loader) {
    PutOwnBoardAside();  // first, or the new model would be taken away together with the old board
    _propsController->SpawnRandomHoverboard(loader);
    // A copy, since the next line moves the pointer away. It must be set before that call, because
    // IsRandomBoardActive compares the current board with it.
    _randomHoverboard = hoverboard;
    // This runs PutOwnBoardAside once more, which does nothing now, as no board is current after
    // the first call.
    SetHoverboardState(true, std::move(hoverboard), true);
}

// The model

Ref<Engine::Transform> CharacterGraphicsController::GetAttachPoint(const Ref<ModelAttachPointType>& type) const {
    // Falls back to this object's own transform when there is no model, no set of points or no
    // point of that type, so callers always get a place to attach to.
    const auto points = _modelGraphics ? _modelGraphics->AttachPoints() : Ref<ModelAttachPoints>();
    const auto point = points ? points->GetAttachPoint(type) : Ref<Engine::Transform>();
    return point ? point : Ref(GetTransform());
}
// Needs a model. Position and rotation go back to zero below this object, while the scale is not
// set here.
void CharacterGraphicsController::ReparentGraphics() {
    Engine::Transform& model = _modelGraphics->GetTransform();
    model.SetParent(&GetTransform(), false);
    model.SetLocalPosition({});
    model.SetLocalRotation({});
}

void CharacterGraphicsController::DisableGraphics() {
    // Rest is only tried when there is a model. If it reports failure, the model stays visible and
    // only the warning is logged.
    if (!_modelGraphics || !_animator.Rest())
        return Engine::LogWarning(
            "DisableGraphics was called at a time where no animator or graphics were "
            "present, won't do anything");
    _modelGraphics->Object().SetActive(false);
}
void CharacterGraphicsController::EnableGraphics() {
    // Mirrors DisableGraphics: the animator wakes first, then the model is shown.
    if (!_modelGraphics || !_animator.Wake())
        return Engine::LogWarning(
            "EnableGraphics was called at a time where no animator or graphics were "
            "present, won't do anything");
    _modelGraphics->Object().SetActive(true);
}
void CharacterGraphicsController::CleanupCharacterGraphics() {
    // Lets go of the animator before the object that carries it is destroyed, so nothing is sent
    // to it afterwards.
    _animator.Take({});
    if (_modelGraphics)
        Engine::Destroy(_modelGraphics->Object());
}

void CharacterGraphicsController::OnEventTriggered(const Ref<CharacterAnimationEventType>& type) {
    OnAnimationEventTriggered.Raise(type);
}

// Tells the engine which fields content fills in and which methods it may call by name. MayBeNone
// marks references that may stay empty; a new field set in content needs an entry here.
void Describe(Engine::TypeBuilder<CharacterGraphicsController>& type) {
    using Self = CharacterGraphicsController;
    type.Base<Engine::Component>()
        .Field<&Self::_modelGraphics>()
        .Field<&Self::_mainCharacterSystem>()
        .Field<&Self::_events>()
        .Field<&Self::_motor>()
        .Field<&Self::_stumble>()
        .Field<&Self::_activePowerups>()
        .Field<&Self::_reviveEventChannel>()
        .Field<&Self::_headstartIncreasedEventChannel>()
        .Field<&Self::_isInPlayState>()
        .Field<&Self::_animationConfig>()
        .Field<&Self::_propsController>()
        .Field<&Self::_effectsController>()
        .Field<&Self::_charactersSystem>()
        .Field<&Self::_trainType>()
        .Field<&Self::_movingTrainType>()
        .Field<&Self::_groundEntityType>(Engine::MayBeNone())
        .Field<&Self::_eyeFocusPoint>(Engine::MayBeNone())
        .Field<&Self::_grindEffectSpeedThreshold>()
        .Field<&Self::_movingTrainHitCameraDistance>()
        .Field<&Self::_movingTrainHitMoveTime>()
        .Field<&Self::_liftTime>()
        .Field<&Self::_stairsTime>()
        .Field<&Self::_boosterSystem>()
        .Field<&Self::_scoreBoosterEvent>()
        .Field<&Self::_scoreBoosterMaxedEvent>(Engine::MayBeNone())
        .Operation("LowerModel", &Self::LowerModel)
        .Operation("DisableGraphics", &Self::DisableGraphics)
        .Operation("EnableGraphics", &Self::EnableGraphics)
        .Operation("CleanupCharacterGraphics", &Self::CleanupCharacterGraphics);
}
// Never named again: it exists for what its construction does during static initialisation, with
// the description above.
static const Engine::Described<CharacterGraphicsController> graphicsController;

}  // namespace QARVO::Dunrail
