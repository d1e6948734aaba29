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
    if (!_modelGraphics)
        return;
    ListenToMotor();
    ListenToPowers();
    _stumble->OnStumble.Add({this, &CharacterGraphicsController::HandleStumble});
    _stumble->OnStumbleRecovered.Add({this, &CharacterGraphicsController::HandleStumbleRecovered});
    _stumble->OnKilled.Add({this, &CharacterGraphicsController::HandleDeath});
    _reviveEventChannel->AddListener({this, &CharacterGraphicsController::HandleRevive});
    OnAnimationEventTriggered.Add(
        {_propsController.Get(), &CharacterPropsController::OnAnimationEventTriggered});
    AppManagers::Boards().OnSelectedBoardChanged.Add(
        {this, &CharacterGraphicsController::HandleSelectedBoard});
    AppManagers::Boards().OnBoardUpgradeStateChanged.Add(
        {this, &CharacterGraphicsController::HandleBoardUpgrades});
}
void CharacterGraphicsController::ListenToMotor() {
    _events->OnLaneChangeStarted.Add({this, &CharacterGraphicsController::HandleLaneChange});
    _events->OnJumpStarted.Add({this, [this](JumpEventData) { HandleJump(); }});
    _events->OnDiveStarted.Add({this, &CharacterGraphicsController::HandleDive});
    _events->OnRollStarted.Add({this, &CharacterGraphicsController::HandleRoll});
    _events->OnFallStarted.Add({this, &CharacterGraphicsController::HandleFall});
    _events->OnLand.Add({this, &CharacterGraphicsController::HandleLanding});
    _events->OnFlightStarted.Add({this, [this] { SetJetpack(true); }});
    _events->OnFlightFinished.Add({this, [this] { SetJetpack(false); }});
    _motor->OnWorldRepositioned.Add({this, &CharacterGraphicsController::HandleWorldReposition});
}
void CharacterGraphicsController::ListenToPowers() {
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
    listen(config.HoverboardEnabled(), [this] { SetHoverboardState(true, _mainHoverboard, false); });
    listen(config.HoverboardDisabled(), [this] { SetHoverboardState(false, _mainHoverboard, false); });
    listen(_headstartIncreasedEventChannel, [this] { HandleHeadstartIncreased(); });
    listen(_scoreBoosterEvent, [this] { HandleScoreBooster(); });
}

// The animator's parameters. Without an animator nothing is written.

void CharacterGraphicsController::SetTrigger(int trigger) {
    if (_animator)
        _animator->SetTrigger(trigger);
}
void CharacterGraphicsController::SetBool(int parameter, bool value) {
    if (_animator)
        _animator->SetBool(parameter, value);
}
void CharacterGraphicsController::SetRunSpeed(float speed) {
    if (_animator)
        _animator->SetFloat(Names::ParamFloat_SpeedMultiplier, speed);
}
void CharacterGraphicsController::SetGrind(bool show) {
    SetBool(Names::ParamBool_Grinding, show);
    if (show)
        _effectsController->ShowGrind();
    else
        _effectsController->HideGrind();
}
void CharacterGraphicsController::Override(AnimationOverrideSet& set, bool apply) {
    if (apply)
        set.ApplyOverride(_animator, _defaultAnimatorController);
    else
        set.RemoveOverride(_animator, _defaultAnimatorController);
}

// Movements

void CharacterGraphicsController::HandleLaneChange(int direction) {
    if (StopLaneChangingAnimation || (!_motor->Grounded() && !JetpackActive))
        return;
    if (direction < 0)
        SetTrigger(Names::ParamTrigger_LaneChangeLeft);
    else if (direction > 0)
        SetTrigger(Names::ParamTrigger_LaneChangeRight);
    SetGrind(false);
}

void CharacterGraphicsController::HandleJump() {
    const bool isDouble =
        !_motor->Grounded() && _motor->IsAirJumping() && !HoverboardActive && !PogostickActive;
    SetTrigger(isDouble ? Names::ParamTrigger_DoubleJump : Names::ParamTrigger_Jump);
    SetBool(Names::ParamBool_Jumping, true);
    SetBool(Names::ParamBool_Falling, false);
    _effectsController->HideShadow();
    SetGrind(false);
}

void CharacterGraphicsController::HandleDive() {
    if (std::exchange(IsRolling, true))
        return;
    SetTrigger(Names::ParamTrigger_Roll);
}
void CharacterGraphicsController::HandleRoll() {
    SetBool(Names::ParamBool_Jumping, false);
    HandleDive();
    SetGrind(false);
    if (_motor->Grounded())  // a jump that turned into a roll before he took off
        _effectsController->ShowShadow();
}
void CharacterGraphicsController::HandleRollEnded() {
    IsRolling = false;
    if (!_motor->Config()->EndRollAutomatically())
        _motor->CancelRolling();
    _effectsController->HideRollDirt();
}

void CharacterGraphicsController::HandleFall() {
    SetBool(Names::ParamBool_Falling, true);
    if (!HoverboardActive)
        SetBool(Names::ParamBool_SkipFall, false);
    _effectsController->HideShadow();
    SetGrind(false);
    if (PogostickActive)
        _effectsController->ShowPogostickEffects(false, {});
}

void CharacterGraphicsController::HandleLanding() {
    const float impact = _motor->LastImpactVelocity().y;
    if (!SuperSneakersActive && !HoverboardActive)
        SetRunSpeed(_motor->SpeedModifier());
    if (_animator)
        _animator->SetFloat(Names::ParamFloat_LandSpeed, impact);
    SetBool(Names::ParamBool_Jumping, false);
    SetBool(Names::ParamBool_Falling, false);
    _effectsController->ShowShadow();
    if (IsRolling && !HoverboardActive && LandedOnGround())
        _effectsController->ShowRollDirt();
    if (std::abs(impact) > _grindEffectSpeedThreshold)
        SetGrind(HoverboardActive && LandedOnTrain());
}

void CharacterGraphicsController::HandleWorldReposition(float) {
    if (IsRolling)
        _effectsController->HideRollDirt();  // it would be drawn across the whole jump
}

bool CharacterGraphicsController::LandedOnGround() const {
    return AreSame(_motor->LastGroundEntityType(), _groundEntityType);
}
bool CharacterGraphicsController::LandedOnTrain() const {
    const Ref<EntityType>& ground = _motor->LastGroundEntityType();
    if (ground && (AreSame(ground, _movingTrainType) || AreSame(ground, _trainType)))
        return true;
    const Ref<Block>& block = _motor->LastGroundBlock();
    return block && block->Config() && block->Config() == _animationConfig->TrainConfig();
}

// Stumbling and dying

void CharacterGraphicsController::SetStumbleParameters(const DeathCause& cause) {
    if (!_animator)
        return;
    _animator->SetInt(Names::ParamInt_StumbleType, static_cast<int>(_stumble->GetStumbleType(cause)));
    _animator->SetInt(Names::ParamInt_HorizontalHit, static_cast<int>(cause.HorizontalImpact));
    _animator->SetInt(Names::ParamInt_VerticalHit, static_cast<int>(cause.VerticalImpact));
}

void CharacterGraphicsController::HandleStumble(DeathCause cause) {
    if (cause.WasStumbling)
        return;  // on his way to death
    const StumbleType type = _stumble->GetStumbleType(cause);
    if (type == StumbleType::Minor)
        _effectsController->ShowBushLeaves();
    _effectsController->ShowDizzyStars();  // one sign for each stumble: the next one ends the run
    if (type == StumbleType::Boundary && HoverboardActive)
        return;
    SetStumbleParameters(cause);
    SetTrigger(Names::ParamTrigger_Stumble);
}
void CharacterGraphicsController::HandleStumbleRecovered() { _effectsController->HideDizzyStars(); }

void CharacterGraphicsController::PlayDeath(const DeathCause& cause) {
    SetStumbleParameters(cause);
    SetTrigger(cause.WasStumbling ? Names::ParamTrigger_StumbleDeath : Names::ParamTrigger_Die);
}
void CharacterGraphicsController::HandleDeath(DeathCause cause) {
    _effectsController->HideDizzyStars();
    if (!cause.IsRunOverBy(_movingTrainType)) {
        PlayDeath(cause);
        return PlayGuardCatch(cause.DeathAnimation);
    }
    SetTrigger(Names::ParamTrigger_HitMovingTrain);
    const auto camera = _mainCharacterSystem ? _mainCharacterSystem->MainCamera() : Ref<CameraController>();
    if (!camera)
        return;
    const Engine::Vec3 place = camera->GetTransform().Position();
    _movingTrainThrow = Engine::TweenPosition(_modelGraphics->GetTransform(),
                                              {place.x, 0.0f, place.z + _movingTrainHitCameraDistance},
                                              _movingTrainHitMoveTime);
}

void CharacterGraphicsController::PlayGuardCatch(const Ref<DeathAnimationSet>& set) {
    if (!set)
        return;
    SetTrigger(Engine::AnimatorHash(set->Trigger()));
    _delayedGuardCatch.Stop();
    _delayedGuardCatch = Engine::Start(*this, CatchLater(set->CatchupTime()));
}
Engine::Routine CharacterGraphicsController::CatchLater(float seconds) {
    co_await Engine::Seconds(seconds);
    SetGuardCatchWeight(1.0f, _animationConfig->CatchLayerWeightSmoothTime());
}
void CharacterGraphicsController::SetGuardCatchWeight(float weight, float smoothTime) {
    const int layer = _animationConfig->GuardCatchLayer();
    if (_layerWeightSetter)
        _layerWeightSetter->SetWeight(layer, weight, smoothTime);
    else if (_animator)
        _animator->SetLayerWeight(layer, weight);
}
void CharacterGraphicsController::InterruptGuardCatchAnimation() {
    _delayedGuardCatch.Stop();
    SetGuardCatchWeight(0.0f, 0.0f);
}

void CharacterGraphicsController::HandleRevive() {
    _movingTrainThrow.Kill();
    _modelGraphics->GetTransform().SetLocalPosition({});
    InterruptGuardCatchAnimation();
    if (_animator)  // revived at once, he has not shown his death yet, and shall not do it later
        for (const int death :
             {Names::ParamTrigger_Die, Names::ParamTrigger_StumbleDeath, Names::ParamTrigger_HitMovingTrain})
            _animator->ResetTrigger(death);
    SetTrigger(Names::ParamTrigger_RunStart);
    SetTrigger(Names::ParamTrigger_Roll);
    _isOnMark = true;
    _effectsController->ShowReviveEffect();
    _stumble->Revive();
}

void CharacterGraphicsController::ShowFakeTutorialDeath(const DeathCause& cause, float fakeReviveDelay) {
    if (!_animator)
        return;
    PlayDeath(cause);
    Engine::Start(*this, RunOnLater(fakeReviveDelay));
}
Engine::Routine CharacterGraphicsController::RunOnLater(float seconds) {
    co_await Engine::Seconds(seconds);
    SetBool(Names::ParamBool_Jumping, false);
    SetBool(Names::ParamBool_Falling, false);
    SetTrigger(Names::ParamTrigger_ForceRun);
}

// Outfit

void CharacterGraphicsController::AssignCharacterOutfit(const Ref<ICharacterOutfitConfig>& outfit) {
    if (!outfit) {
        _animator = {};
        return Engine::LogWarning("CharacterGraphicsController: No character outfit specified. Aborting");
    }
    if (outfit == _currentOutfitConfig || !_modelGraphics)
        return;
    _currentOutfitConfig = outfit;
    outfit->ApplyToCharacter(*_modelGraphics, true, true);
    if (_eyeFocusPoint)
        _modelGraphics->AssignEyeFocusPoint(_eyeFocusPoint);
    ReparentGraphics();
    _animator = _modelGraphics->Animator();
    _modelGraphics->UseRunAnimations();
    PrepareAnimator();
    _propsController->CharacterAttachPoints = _modelGraphics->AttachPoints();
    _effectsController->CharacterAttachPoints = _modelGraphics->AttachPoints();
    _effectsController->HideAll();
    _propsController->CleanupCustomProps();
    OnReset();
}

void CharacterGraphicsController::PrepareAnimator() {
    if (!_animator)
        return;
    _defaultAnimatorController = _animator->Controller();
    _layerWeightSetter = _animator->Object().Find<SmoothLayerWeightSetter>();
    if (const auto& random = _animationConfig->RandomContainer())
        for (BaseAnimatorRandomizer* randomizer : _animator->Behaviours<BaseAnimatorRandomizer>())
            randomizer->SetRandom(random->SharedRandom());
    for (CharacterAnimationEventTrigger* trigger : _animator->Behaviours<CharacterAnimationEventTrigger>())
        trigger->SetListener(this);

    const auto* outfit = dynamic_cast<const ICharacterOutfitRunConfig*>(_currentOutfitConfig.Get());
    const bool hasOwnIdle = outfit && !outfit->IdleAnimation().Constraints().empty();
    for (ConstrainedAnimationSelector* selector : _animator->Behaviours<ConstrainedAnimationSelector>()) {
        selector->Reset(*_animator);
        if (hasOwnIdle && selector->State() == outfit->IdleAnimation().State())
            selector->UpdateAnimationConstraints(&outfit->IdleAnimation());
    }
}

void CharacterGraphicsController::AssignSelectedCharacter() {
    AssignCharacterOutfit(_charactersSystem->SelectedRunOutfit);
}
void CharacterGraphicsController::AssignCharacterAndLoadBoard() {
    if (const Meta::ProfileModel* profile = Meta::ProfileManager::Current())
        AssignCharacterAndLoadBoard(profile->Boards.SelectedBoard,
                                    profile->Boards.GetSelectedBoardActiveUpgrades());
}
void CharacterGraphicsController::AssignCharacterAndLoadBoard(const std::string& boardId,
                                                              const Upgrades& upgrades) {
    if (!_modelGraphics)
        return;
    AssignSelectedCharacter();
    LoadBoard(boardId, upgrades);
}
void CharacterGraphicsController::LoadBoard(const std::string& boardId, const Upgrades& upgrades) {
    _propsController->LoadAndSpawnHoverboard(boardId, BoardPurpose::Run, upgrades,
                                             [this] { HideHoverboard(); });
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
    _mainHoverboard = std::move(selectedHoverboard);
    if (_effectsController)
        _effectsController->PrepareForRun();
}
void CharacterGraphicsController::OnStartRun() {
    if (!_modelGraphics)
        return;
    IsRolling = false;  // when a pause ended the last run before a roll was shown, nobody told of its end
    SetTrigger(Names::ParamTrigger_RunStart);
    _effectsController->ShowShadow();
    _propsController->ShowSprayCan(false);
    _modelGraphics->DisableEyeAnimations();
}

void CharacterGraphicsController::OnReset() {
    if (!_modelGraphics)
        return;
    InterruptGuardCatchAnimation();
    if (const auto* outfit = dynamic_cast<const ICharacterOutfitRunConfig*>(_currentOutfitConfig.Get()))
        _propsController->ShowSprayCan(true, outfit->SprayCanTemplate(), outfit->SprayCanAttachPoint());
    else
        _propsController->ShowSprayCan(true);
    _modelGraphics->EnableEyeAnimations();
    _effectsController->HideDizzyStars();
    _effectsController->ShowShadow();
    SetGrind(false);
    _movingTrainThrow.Kill();
    _modelGraphics->GetTransform().SetLocalPosition({});
    ResetAnimator();
}
void CharacterGraphicsController::ResetAnimator() {
    if (!_animator)
        return;
    for (const Engine::AnimatorParameter& parameter : _animator->Parameters()) {
        if (parameter.kind == Engine::AnimatorParameterKind::Trigger)
            _animator->ResetTrigger(parameter.name);
        else if (parameter.kind == Engine::AnimatorParameterKind::Bool)
            _animator->SetBool(parameter.name, false);
    }
    SetRunSpeed(1.0f);
    SetTrigger(Names::ParamTrigger_Reset);
}

void CharacterGraphicsController::PauseAnimator() {
    if (!_animator)
        return;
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
    SetBool(Names::ParamBool_HasMagnet, active);
}

void CharacterGraphicsController::SetSuperSneakers(bool active) {
    SuperSneakersActive = active;
    if (!active)
        Override(_animationConfig->SuperSneakersOverride(), false);
    if (HoverboardActive)
        return;
    if (active)
        ShowSuperSneakersAnimation();
    else
        SetRunSpeed(_motor->SpeedModifier());
}
void CharacterGraphicsController::ShowSuperSneakersAnimation() {
    Override(_animationConfig->SuperSneakersOverride(), true);
    SetRunSpeed(1.0f);
}

void CharacterGraphicsController::SetPogostick(bool active) {
    PogostickActive = active;
    Override(_animationConfig->PogostickOverride(), active);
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
        SetBool(Names::ParamBool_Falling, false);
        SetBool(Names::ParamBool_Jumping, false);
    }
    Override(_animationConfig->JetpackOverride(), active);
    _propsController->ShowJetpack(active);
    SetRunSpeed(active ? 1.0f : _motor->SpeedModifier());
    if (active)
        MakeRoomForPower();
    else
        ReturnAfterPower();
}

/// The board stays his, and comes back afterwards.
void CharacterGraphicsController::MakeRoomForPower() {
    if (HoverboardActive)
        HideHoverboard();
    if (SuperSneakersActive)
        Override(_animationConfig->SuperSneakersOverride(), false);
}
void CharacterGraphicsController::ReturnAfterPower() {
    if (!_isInPlayState->Value())
        return;
    if (HoverboardActive)
        ShowHoverboard(_currentHoverboard, false);
    else if (SuperSneakersActive)
        ShowSuperSneakersAnimation();
}

void CharacterGraphicsController::HandleHeadstartIncreased() {
    constexpr float BoostTime = 1.7f;  // seconds
    SetTrigger(Names::ParamTrigger_GetOnBoard);
    _effectsController->ShowJetpackBoostEffect(BoostTime);
    if (_activePowerups->HeadstartTier->Value() > 2)
        _effectsController->ShowJetpackPuffEffect();
}
void CharacterGraphicsController::HandleScoreBooster() {
    const bool isMaxed = _boosterSystem->ScoreBoosterMaxed();
    _effectsController->ShowScoreBoosterEffects(_boosterSystem->ScoreBoosterTier(), isMaxed);
    if (isMaxed && _scoreBoosterMaxedEvent)
        _scoreBoosterMaxedEvent->Raise();
}

// Boards

void CharacterGraphicsController::ShowHoverboard(Board board, bool randomBoard) {
    _currentHoverboard = std::move(board);
    if (_animator && _currentHoverboard && _currentHoverboard->AnimationData)
        _currentHoverboard->AnimationData->UpdateAnimationConstraints(
            _animator->Behaviours<ConstrainedAnimationSelector>());
    Override(_animationConfig->HoverboardOverride(), true);
    _propsController->ShowHoverboard(randomBoard);
    SetRunSpeed(1.0f);
    SetTrigger(Names::ParamTrigger_GetOnBoard);
}
void CharacterGraphicsController::HideHoverboard() {
    if (!HoverboardActive)
        _currentHoverboard = {};
    Override(_animationConfig->HoverboardOverride(), false);
    _propsController->HideHoverboard();
    SetBool(Names::ParamBool_SkipFall, false);
    SetGrind(false);
    if (!SuperSneakersActive && !JetpackActive)
        SetRunSpeed(_motor->SpeedModifier());
}
void CharacterGraphicsController::ActivateHoverboard(Board board, bool randomBoard) {
    HoverboardActive = true;
    SetBool(Names::ParamBool_HasHoverboard, true);
    if ((JetpackActive || PogostickActive) && board == _mainHoverboard)
        _currentHoverboard = std::move(board);  // he steps onto it when he has landed
    else
        ShowHoverboard(std::move(board), randomBoard);
}
void CharacterGraphicsController::DeactivateHoverboard() {
    HoverboardActive = false;
    SetBool(Names::ParamBool_HasHoverboard, false);
    if (IsRandomBoardActive())
        _randomHoverboard = {};
    HideHoverboard();
}
void CharacterGraphicsController::PutOwnBoardAside() {
    if (!IsDefaultBoardActive())
        return;
    _restartDefaultHoverboard = true;
    DeactivateHoverboard();
}

void CharacterGraphicsController::SetHoverboardState(bool newState, Board hoverboard, bool randomBoard) {
    if (!Object().IsActiveInTree())
        return;
    if (newState) {
        PutOwnBoardAside();
        return ActivateHoverboard(std::move(hoverboard), randomBoard);
    }
    const bool wasRandom = IsRandomBoardActive();
    DeactivateHoverboard();
    if (std::exchange(_restartDefaultHoverboard, false) && wasRandom)
        ActivateHoverboard(_mainHoverboard, randomBoard);
    else if (!wasRandom && SuperSneakersActive)
        ShowSuperSneakersAnimation();
}

void CharacterGraphicsController::ShowRandomHoverboard(Board hoverboard,
                                                       const std::shared_ptr<HoverboardLoader>& loader) {
    PutOwnBoardAside();  // first, or the new model would be taken away together with the old board
    _propsController->SpawnRandomHoverboard(loader);
    _randomHoverboard = hoverboard;
    SetHoverboardState(true, std::move(hoverboard), true);
}

// The model

Ref<Engine::Transform> CharacterGraphicsController::GetAttachPoint(
    const Ref<ModelAttachPointType>& type) const {
    const auto points = _modelGraphics ? _modelGraphics->AttachPoints() : Ref<ModelAttachPoints>();
    const auto point = points ? points->GetAttachPoint(type) : Ref<Engine::Transform>();
    return point ? point : Ref(GetTransform());
}
void CharacterGraphicsController::ReparentGraphics() {
    Engine::Transform& model = _modelGraphics->GetTransform();
    model.SetParent(&GetTransform(), false);
    model.SetLocalPosition({});
    model.SetLocalRotation({});
}

void CharacterGraphicsController::DisableGraphics() {
    if (!_animator || !_modelGraphics)
        return Engine::LogWarning(
            "DisableGraphics was called at a time where no animator or graphics were "
            "present, won't do anything");
    _animatorWhenDisabled = std::exchange(_animator, {});
    _modelGraphics->Object().SetActive(false);
}
void CharacterGraphicsController::EnableGraphics() {
    if (!_animatorWhenDisabled || !_modelGraphics)
        return Engine::LogWarning(
            "EnableGraphics was called at a time where no animator or graphics were "
            "present, won't do anything");
    _modelGraphics->Object().SetActive(true);
    _animator = std::exchange(_animatorWhenDisabled, {});
}
void CharacterGraphicsController::CleanupCharacterGraphics() {
    _animator = {};
    if (_modelGraphics)
        Engine::Destroy(_modelGraphics->Object());
}

void CharacterGraphicsController::OnEventTriggered(const Ref<CharacterAnimationEventType>& type) {
    OnAnimationEventTriggered.Raise(type);
}

void Describe(Engine::TypeBuilder<CharacterGraphicsController>& type) {
    type.Base<Engine::Component>()
        .Field("_modelGraphics", &CharacterGraphicsController::_modelGraphics)
        .Field("_mainCharacterSystem", &CharacterGraphicsController::_mainCharacterSystem)
        .Field("_events", &CharacterGraphicsController::_events)
        .Field("_motor", &CharacterGraphicsController::_motor)
        .Field("_stumble", &CharacterGraphicsController::_stumble)
        .Field("_activePowerups", &CharacterGraphicsController::_activePowerups)
        .Field("_reviveEventChannel", &CharacterGraphicsController::_reviveEventChannel)
        .Field("_headstartIncreasedEventChannel",
               &CharacterGraphicsController::_headstartIncreasedEventChannel)
        .Field("_isInPlayState", &CharacterGraphicsController::_isInPlayState)
        .Field("_animationConfig", &CharacterGraphicsController::_animationConfig)
        .Field("_propsController", &CharacterGraphicsController::_propsController)
        .Field("_effectsController", &CharacterGraphicsController::_effectsController)
        .Field("_charactersSystem", &CharacterGraphicsController::_charactersSystem)
        .Field("_trainType", &CharacterGraphicsController::_trainType)
        .Field("_movingTrainType", &CharacterGraphicsController::_movingTrainType)
        .Field("_groundEntityType", &CharacterGraphicsController::_groundEntityType, Engine::MayBeNone())
        .Field("_eyeFocusPoint", &CharacterGraphicsController::_eyeFocusPoint, Engine::MayBeNone())
        .Field("_grindEffectSpeedThreshold", &CharacterGraphicsController::_grindEffectSpeedThreshold)
        .Field("_movingTrainHitCameraDistance", &CharacterGraphicsController::_movingTrainHitCameraDistance)
        .Field("_movingTrainHitMoveTime", &CharacterGraphicsController::_movingTrainHitMoveTime)
        .Field("_boosterSystem", &CharacterGraphicsController::_boosterSystem)
        .Field("_scoreBoosterEvent", &CharacterGraphicsController::_scoreBoosterEvent)
        .Field("_scoreBoosterMaxedEvent", &CharacterGraphicsController::_scoreBoosterMaxedEvent,
               Engine::MayBeNone())
        .Operation("DisableGraphics", &CharacterGraphicsController::DisableGraphics)
        .Operation("EnableGraphics", &CharacterGraphicsController::EnableGraphics)
        .Operation("CleanupCharacterGraphics", &CharacterGraphicsController::CleanupCharacterGraphics);
}
static const Engine::Described<CharacterGraphicsController> graphicsController;

}  // namespace QARVO::Dunrail
