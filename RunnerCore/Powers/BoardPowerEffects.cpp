/*
 * Gives hoverboards their special powers, mostly by registering an effect as user of an ability
 * and unregistering it when the power ends. Effects built on BoardPowerEffect also step back while
 * a jetpack or pogo stick carries the runner, and go on afterwards. Their subscriptions lie in
 * _whileActive, which the base OnDeactivated clears, so an override has to call it. Work that
 * takes longer than a frame, such as waiting for the board or changing the speed, runs in
 * routines; the glide's gravity follows a tween.
 */
#include "RunnerCore/Powers/BoardPowerEffects.h"

#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Presentation/Board/RunHoverboardEventPropagator.h"
#include "Presentation/Camera/CameraController.h"
#include "Presentation/Camera/CameraEffectsController.h"
#include "RunnerCore/Character/Abilities/Abilities.h"
#include "RunnerCore/Character/Abilities/CharacterMotorAbilities.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/EnemySystem.h"
#include "RunnerCore/Character/GuardAndDogBehaviour.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Character/Motor/CharacterMotorConfig.h"
#include "RunnerCore/Character/Motor/MotorStates.h"
#include "RunnerCore/Powers/BoardRelay.h"
#include "RunnerCore/Track/Pickups/Magnetizer.h"

namespace QARVO::Dunrail {

// Both carriers share one pair of delegates, so an effect needn't know which of them is at work.
// The subscriptions are appended, so a second call within one activation would make each delegate
// run twice.
void BoardPowerEffect::ListenToCarriers(const Engine::Delegate<>& stepBack, const Engine::Delegate<>& goOn) {
    for (const auto& channel : {_jetpackEnabled, _pogostickEnabled})
        _whileActive.push_back(Subscribe(channel, stepBack));
    for (const auto& channel : {_jetpackDisabled, _pogostickDisabled})
        _whileActive.push_back(Subscribe(channel, goOn));
}
void Describe(Engine::TypeBuilder<BoardPowerEffect>& type) {
    type.Base<PowerEffect>()
        .Field<&BoardPowerEffect::_jetpackEnabled>()
        .Field<&BoardPowerEffect::_jetpackDisabled>()
        .Field<&BoardPowerEffect::_pogostickEnabled>()
        .Field<&BoardPowerEffect::_pogostickDisabled>();
}
static const Engine::Described<BoardPowerEffect> boardPowerEffect;

// Lowrider

void LowriderPowerEffect::OnActivated() {
    CharacterMotor& motor = *_characterSystem->MainCharacter()->Motor();
    motor.Abilities()->ShrinkAbility()->RegisterUser(*this);
    // Comes after the registration, here as in OnDeactivated, so that the collision is worked out
    // with the new set of users.
    motor.UpdateCollision();
}
void LowriderPowerEffect::OnDeactivated() {
    CharacterMotor& motor = *_characterSystem->MainCharacter()->Motor();
    motor.Abilities()->ShrinkAbility()->UnregisterUser(*this);
    motor.UpdateCollision();
}
void Describe(Engine::TypeBuilder<LowriderPowerEffect>& type) {
    type.Base<PowerEffect>().Field<&LowriderPowerEffect::_characterSystem>();
}
static const Engine::Described<LowriderPowerEffect> lowriderPowerEffect;

// Teleport

void TeleportPowerEffect::OnActivated() {
    auto& abilities = *_characterSystem->MainCharacter()->Motor()->Abilities();
    abilities.AddAbility(_laneChangeAbility, true);
    abilities.AddAbility(_collisionAbility, true);
    // The abilities count from now on, whether the board has been found or not; the routine only
    // adds the board's own effects.
    _waitForHoverboardRoutine = Start(*this, WaitForHoverboard(*this));
    ListenToCarriers({this, &TeleportPowerEffect::PauseEffect}, {this, &TeleportPowerEffect::ResumeEffect});
    RegisterAsUser();
}
/// A borrowed board appears only after its powers: in this frame we would find the runner's own.
Engine::Routine TeleportPowerEffect::WaitForHoverboard(Engine::Ref<TeleportPowerEffect> self) {
    // Waits at least one frame, then asks again in each frame until the board is there. It has no
    // limit of its own: OnDeactivated ends it.
    do
        co_await Engine::NextFrame();
    while (!FindBoardRelay(*self->_characterSystem->MainCharacter(), self->_hoverboardController));
    self->_hoverboardController->Initialize(*self->_characterSystem->MainCharacter());
}
void TeleportPowerEffect::RegisterAsUser() {
    _laneChangeAbility->RegisterUser(*this);
    _collisionAbility->RegisterUser(*this);
}
void TeleportPowerEffect::UnregisterAsUser() {
    _laneChangeAbility->UnregisterUser(*this);
    _collisionAbility->UnregisterUser(*this);
}
void TeleportPowerEffect::PauseEffect() {
    UnregisterAsUser();
    // A carrier can come before the board is found. Then there are no board effects to pause, and
    // leaving the abilities is enough.
    if (_hoverboardController)
        _hoverboardController->PauseEffects();
}
void TeleportPowerEffect::ResumeEffect() {
    RegisterAsUser();
    if (_hoverboardController)
        _hoverboardController->StartEffects(*_characterSystem->MainCharacter());
}
void TeleportPowerEffect::OnDeactivated() {
    // First of all, so that a carrier that stops later can't register the effect again.
    BoardPowerEffect::OnDeactivated();
    // If the power ends while a carrier is at work, PauseEffect has already done this, so
    // unregistering twice has to be harmless.
    UnregisterAsUser();
    // Stopped before the reference is cleared; otherwise it could still find the board and
    // initialize it for a power that is over.
    _waitForHoverboardRoutine.Stop();
    if (_hoverboardController)
        _hoverboardController->Cleanup();
    _hoverboardController = {};
}
void Describe(Engine::TypeBuilder<TeleportPowerEffect>& type) {
    using E = TeleportPowerEffect;
    type.Base<BoardPowerEffect>()
        .Field<&E::_characterSystem>()
        .Field<&E::_laneChangeAbility>()
        .Field<&E::_collisionAbility>();
}
static const Engine::Described<TeleportPowerEffect> teleportPowerEffect;

// Speed

SpeedupPowerEffect::Speeds SpeedupPowerEffect::TargetSpeeds() const {
    // Read from the designed values, since SetSpeeds overwrites the current ones during a ramp and
    // they would no longer tell the goal.
    return {_speedAbility->DesignedMinSpeed(), _speedAbility->DesignedMaxSpeed()};
}
SpeedupPowerEffect::Speeds SpeedupPowerEffect::OrdinarySpeeds() const {
    const auto& config = *_mainCharacterSystem->MainCharacter()->Motor()->Config();
    return {config.InitialTargetSpeed, config.FinalTargetSpeed};
}
void SpeedupPowerEffect::SetSpeeds(Speeds speeds) {
    _speedAbility->MinSpeed().Value = speeds.min;
    _speedAbility->MaxSpeed().Value = speeds.max;
}
void SpeedupPowerEffect::ResetSpeedAbility() { SetSpeeds(TargetSpeeds()); }

void SpeedupPowerEffect::OnActivated() {
    _mainCharacterSystem->MainCharacter()->Motor()->Abilities()->AddAbility(_speedAbility, true);
    ResumeVisuals();
    ListenToCarriers({this, &SpeedupPowerEffect::PauseVisuals}, {this, &SpeedupPowerEffect::ResumeVisuals});
    _speedAbility->RegisterUser(*this);
    IncreaseSpeed();
}
void SpeedupPowerEffect::OnDeactivated() {
    BoardPowerEffect::OnDeactivated();
    PauseVisuals();
    // The effect remains a user while the speed sinks. The end of this ramp unregisters it, or
    // OnDisabled if the ramp is cut short.
    DecreaseSpeed();
}
void SpeedupPowerEffect::IncreaseSpeed() {
    // Two ramps at once would overwrite each other's speeds in the shared ability.
    _speedRoutine.Stop();
    _speedRoutine = Start(*this, Ramp(*this, OrdinarySpeeds(), TargetSpeeds(), false));
}
void SpeedupPowerEffect::DecreaseSpeed() {
    _speedRoutine.Stop();
    _speedRoutine = Start(*this, Ramp(*this, TargetSpeeds(), OrdinarySpeeds(), true));
}
Engine::Routine SpeedupPowerEffect::Ramp(Engine::Ref<SpeedupPowerEffect> self, Speeds from, Speeds to, bool isLast) {
    // With a duration of 0.5 and frames of 0.25 seconds, done is 0.5 and then 1, so a minimum
    // going from 10 to 14 passes 12. A duration of 0 skips the loop, but the last step below still
    // runs.
    for (float elapsed = 0.0f; elapsed < self->_speedAdjustmentDuration; co_await Engine::NextFrame()) {
        // Continue still reaches the co_await in the loop's head, so a paused run waits frame by
        // frame without using up the ramp.
        if (self->_runPaused && self->_runPaused->Value())
            continue;
        elapsed += Engine::Time::Delta();
        const float done = elapsed / self->_speedAdjustmentDuration;
        self->SetSpeeds({Engine::Lerp(from.min, to.min, done), Engine::Lerp(from.max, to.max, done)});
        // The motor takes up the new speeds before the channel tells others about them.
        self->_mainCharacterSystem->MainCharacter()->Motor()->UpdateForwardSpeedTarget();
        if (self->_speedChangeEventChannel)
            self->_speedChangeEventChannel->Raise();
    }
    if (isLast) {
        // Leaves before the full speeds are written back for the next user. The other way round,
        // this effect would be a user of the fast ability once more.
        self->_speedAbility->UnregisterUser(*self);
        self->ResetSpeedAbility();
    }
}
/// A power that expires takes its effects along at once, in the middle of a ramp. The ability is shared and
/// must not keep a user who is gone.
void SpeedupPowerEffect::OnDisabled() {
    // Stopped first, or a later step of the ramp would write over the speeds restored below.
    _speedRoutine.Stop();
    _speedAbility->UnregisterUser(*this);
    ResetSpeedAbility();
}
void SpeedupPowerEffect::PauseVisuals() {
    if (_playSpeedStripes)
        _mainCharacterSystem->MainCamera()->Effects()->StopSpeedStripes();
}
void SpeedupPowerEffect::ResumeVisuals() {
    if (_playSpeedStripes)
        _mainCharacterSystem->MainCamera()->Effects()->PlaySpeedStripes();
}
void Describe(Engine::TypeBuilder<SpeedupPowerEffect>& type) {
    using E = SpeedupPowerEffect;
    type.Base<BoardPowerEffect>()
        .Field<&E::_mainCharacterSystem>()
        .Field<&E::_speedAbility>()
        .Field<&E::_playSpeedStripes>()
        .Field<&E::_speedAdjustmentDuration>()
        .Field<&E::_runPaused>()
        .Field<&E::_speedChangeEventChannel>();
}
static const Engine::Described<SpeedupPowerEffect> speedupPowerEffect;

// Glide

void GliderAbility::StartGlide() {
    // A new fall may begin while the last glide still runs; the old tween must not go on setting
    // the gravity.
    _tweener.Kill();
    _currentGravity.On = true;
    // Sets the start of the curve at once, so that no value from the last glide is in force until
    // the tween takes its first step.
    UpdateDynamicGravity(0.0f);
    _tweener = Engine::StartTween(*this, _glideTime, {}, [this](float t) { UpdateDynamicGravity(t); });
    // Without this the glide would run out while the run is paused.
    if (_runPaused)
        _pauses = _runPaused->OnChanged.Subscribe(
            {this, [this](bool isPaused) { isPaused ? _tweener.Pause() : _tweener.Resume(); }});
}
void GliderAbility::EndGlide() {
    // Ended before the tween is killed, so that no change of the pause reaches a dead tween.
    _pauses.End();
    _tweener.Kill();
    _currentGravity.On = false;
}
void GliderAbility::UpdateDynamicGravity(float t) {
    // A gravity of -100 and a curve value of 0.3 give -30. A curve value of 0 would leave him
    // hanging in the air, so -0.01 remains as the weakest pull.
    _currentGravity.Value = std::min(_gravity.Value * _glidingCurve.Evaluate(t), -0.01f);  // never upwards
}
void Describe(Engine::TypeBuilder<GliderAbility>& type) {
    type.Base<RunnerCore::Character::ACharacterAbility>()
        .Field<&GliderAbility::_glideTime>()
        .Field<&GliderAbility::_glidingCurve>()
        .Field<&GliderAbility::_gravity>()
        .Field<&GliderAbility::_runPaused>();
}
static const Engine::Described<GliderAbility> gliderAbility;

void GliderPowerEffect::OnActivated() {
    const CharacterInfo& character = *_characterSystem->MainCharacter();
    CharacterMotor& motor = *character.Motor();
    _whileActive.push_back(motor.Events()->OnFallStarted.Subscribe({this, &GliderPowerEffect::StartGlide}));
    _whileActive.push_back(motor.Events()->OnLand.Subscribe({this, &GliderPowerEffect::EndGlide}));
    // Whatever takes over needs all of his weight: jumps, pads, and stairs below a train.
    _whileActive.push_back(motor.Events()->OnFallFinished.Subscribe({this, &GliderPowerEffect::EndGlide}));
    motor.Abilities()->AddAbility(_gliderAbility, true);
    character.JumpMagnet()->AddMagnetOwner(*this);
    ListenToCarriers({this, &GliderPowerEffect::PauseEffect}, {this, &GliderPowerEffect::ResumeEffect});
    SetChaserKnows(true);
    ResumeEffect();
    // For a runner who is already falling the start of the fall has passed unheard, so the glide
    // is started by hand. Clearing his vertical speed lets him float from rest instead of keeping
    // the speed of his fall.
    if (motor.CurrentStateAs<RunnerCore::Character::FallingState>()) {
        motor.Velocity.y = 0.0f;
        Start(*this, GlideAtEndOfFrame(*this));
    }
}
Engine::Routine GliderPowerEffect::GlideAtEndOfFrame(Engine::Ref<GliderPowerEffect> self) {
    // Lets the frame of activation pass, in which the board may not be there yet for StartGlide to
    // find.
    co_await Engine::EndOfFrame();
    self->StartGlide();
}
void GliderPowerEffect::OnDeactivated() {
    BoardPowerEffect::OnDeactivated();
    _characterSystem->MainCharacter()->JumpMagnet()->RemoveMagnetOwner(*this);
    _hoverboardController = {};
    SetChaserKnows(false);
    // Calls the ability directly, because the effect's own EndGlide would look for the board
    // again.
    _gliderAbility->EndGlide();
    PauseEffect();
}
// Stepping back touches the registration alone. The jump magnet and what the chaser knows stay as
// they are until the power ends.
void GliderPowerEffect::PauseEffect() { _gliderAbility->UnregisterUser(*this); }
void GliderPowerEffect::ResumeEffect() { _gliderAbility->RegisterUser(*this); }
void GliderPowerEffect::SetChaserKnows(bool isGliding) {
    if (const auto chaser = _enemySystem->GuardAndDogBehaviour())
        chaser->IsGliderAbilityActive = isGliding;
}
void GliderPowerEffect::StartGlide() {
    _gliderAbility->StartGlide();
    // Looked for at each glide, since the board may appear after the power. Without one the
    // gravity still changes, just with nothing to show on the board.
    if (FindBoardRelay(*_characterSystem->MainCharacter(), _hoverboardController))
        _hoverboardController->StartGlide();
}
// Both a landing and the end of a fall lead here, so it has to bear being called twice in a row.
void GliderPowerEffect::EndGlide() {
    _gliderAbility->EndGlide();
    if (FindBoardRelay(*_characterSystem->MainCharacter(), _hoverboardController))
        _hoverboardController->EndGlide();
}
void Describe(Engine::TypeBuilder<GliderPowerEffect>& type) {
    using E = GliderPowerEffect;
    type.Base<BoardPowerEffect>().Field<&E::_characterSystem>().Field<&E::_enemySystem>().Field<&E::_gliderAbility>();
}
static const Engine::Described<GliderPowerEffect> gliderPowerEffect;

}  // namespace QARVO::Dunrail
