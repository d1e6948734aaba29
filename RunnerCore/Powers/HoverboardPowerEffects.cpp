/*
 * Holds two effects of a hoverboard ride. One lets the runner survive a crash: it owns his auto
 * revive while active, answers the revive event once by clearing the track around him, and at the
 * end of the frame deactivates its power and makes him jump. The other subscribes to the motor and
 * passes jumps, hard landings and lane changes on to the board, which it looks up when an event
 * needs it.
 */
#include "RunnerCore/Powers/HoverboardPowerEffects.h"

#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Systems/DataAssetSystem.h"
#include "Presentation/Board/RunHoverboardEventPropagator.h"
#include "Presentation/Character/CharacterEffectsController.h"
#include "Presentation/Character/CharacterGraphicsController.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Powers/BoardRelay.h"
#include "RunnerCore/Run/ReviveSystem.h"

namespace QARVO::Dunrail {

// HoverboardPowerEffect

void HoverboardPowerEffect::OnActivated() {
    TimeTrackedPowerEffect::OnActivated();
    // The same effect can be activated again; without this reset its next ride would ignore the
    // crash.
    _finished = false;
    _reviveEvent->AddListener({this, &HoverboardPowerEffect::HandleCrash});
    CharacterStumble& stumble = *_characterSystem->MainCharacter()->Stumble();
    stumble.AddAutoReviveOwner(*this);
    stumble.RecoverIfStumbling();
}
void HoverboardPowerEffect::OnUpdate() {
    // Turns the elapsed share into the remaining one: a cooldown ratio of 0.25 stores 0.75. In any
    // other status it stores 0.
    if (Owner())
        _cooldownVariable->SetValue(Owner()->Status() == Power::StatusType::OnCooldown ? 1.0f - Owner()->CooldownRatio()
                                                                                       : 0.0f);
}
void HoverboardPowerEffect::OnDeactivated() {
    TimeTrackedPowerEffect::OnDeactivated();
    // The rest begins in full; OnUpdate takes over from here.
    _cooldownVariable->SetValue(1.0f);
    _reviveEvent->RemoveListener({this, &HoverboardPowerEffect::HandleCrash});
    // A board that is replaced before its first ride never owned anything.
    CharacterStumble& stumble = *_characterSystem->MainCharacter()->Stumble();
    if (stumble.IsAutoReviveOwner(*this))
        stumble.RemoveAutoReviveOwner(*this);
}

void HoverboardPowerEffect::HandleCrash() {
    // The power stays active until the end of the frame, so its status alone wouldn't stop a
    // second revive event before then. The flag does.
    if (_finished || Owner()->Status() != Power::StatusType::Active)
        return;
    const CharacterInfo& character = *_characterSystem->MainCharacter();
    if (const auto& effects = character.Graphics()->EffectsController())
        effects->ShowHoverboardCrashEffect();
    _reviveSystem->ClearArea(character.Motor()->WorldPlacerPosition());
    _finished = true;
    Start(*this, JumpOff(*this));
}
/// Later: now we are in the middle of the motor's move.
Engine::Routine HoverboardPowerEffect::JumpOff(Engine::Ref<HoverboardPowerEffect> self) {
    co_await Engine::EndOfFrame();
    const auto motor = self->_characterSystem->MainCharacter()->Motor();
    // Asked again because the ride may have ended since the crash. The jump follows either way, as
    // the crash has already been answered.
    if (self->Owner()->Status() == Power::StatusType::Active)
        self->Owner()->Deactivate();
    motor->SetCanAccelerateForward(true);
    motor->Jump();
}

void Describe(Engine::TypeBuilder<HoverboardPowerEffect>& type) {
    using E = HoverboardPowerEffect;
    type.Base<TimeTrackedPowerEffect>()
        .Field<&E::_characterSystem>()
        .Field<&E::_reviveSystem>()
        .Field<&E::_reviveEvent>()
        .Field<&E::_cooldownVariable>();
}
static const Engine::Described<HoverboardPowerEffect> hoverboardPowerEffect;

// HoverboardVisualPowerEffect

constexpr float LandEventTriggerThreshold = -20.0f;  // vertical speed: hops of lane changes land softer

void HoverboardVisualPowerEffect::OnCreated() {
    // Not set in content, so it has to be found before Listen needs the character.
    _characterSystem = Common::SystemProvider::Instance().GetSystem<MainCharacterSystem>();
}
void HoverboardVisualPowerEffect::OnEnabled() {
    if (_selfSetup)
        Listen();
}
void HoverboardVisualPowerEffect::OnDisabled() { _whileListening.clear(); }
void HoverboardVisualPowerEffect::OnActivated() {
    if (!_selfSetup)
        Listen();
}
void HoverboardVisualPowerEffect::OnDeactivated() {
    // With self setup the end of a power doesn't matter; only disabling ends the listening.
    if (!_selfSetup)
        _whileListening.clear();
}

void HoverboardVisualPowerEffect::Listen() {
    using E = HoverboardVisualPowerEffect;
    auto& events = *_characterSystem->MainCharacter()->Motor()->Events();
    // Assigning the whole list drops earlier subscriptions, so listening twice doesn't report an
    // event twice.
    _whileListening = {events.OnJumpStarted.Subscribe({this, &E::HandleJump}),
                       events.OnLand.Subscribe({this, &E::HandleLanding}),
                       events.OnLaneChangeStarted.Subscribe({this, &E::HandleLaneChangeStarted}),
                       events.OnLaneChangeFinished.Subscribe({this, &E::HandleLaneChangeFinished})};
}

RunHoverboardEventPropagator* HoverboardVisualPowerEffect::Relay() {
    // The result can be ignored, as the kept reference tells the same. While there is no board
    // this returns null and the handlers skip the event.
    FindBoardRelay(*_characterSystem->MainCharacter(), _hoverboardController);
    return _hoverboardController.Get();
}
void HoverboardVisualPowerEffect::HandleJump() {
    if (auto* relay = Relay())
        TellBoardOfJump(*relay, *_characterSystem->MainCharacter()->Motor());
}
void HoverboardVisualPowerEffect::HandleLanding() {
    // Falling speed is negative: an impact at -8 is dropped, while -20 and -35 reach the board.
    if (_characterSystem->MainCharacter()->Motor()->LastImpactVelocity().y > LandEventTriggerThreshold)
        return;
    if (auto* relay = Relay())
        relay->Land();
}
void HoverboardVisualPowerEffect::HandleLaneChangeStarted() {
    if (auto* relay = Relay())
        relay->LaneChangeStarted();
}
void HoverboardVisualPowerEffect::HandleLaneChangeFinished() {
    if (auto* relay = Relay())
        relay->LaneChangeFinished();
}

void Describe(Engine::TypeBuilder<HoverboardVisualPowerEffect>& type) {
    type.Base<PowerEffect>().Field<&HoverboardVisualPowerEffect::_selfSetup>();
}
static const Engine::Described<HoverboardVisualPowerEffect> hoverboardVisualPowerEffect;

}  // namespace QARVO::Dunrail
