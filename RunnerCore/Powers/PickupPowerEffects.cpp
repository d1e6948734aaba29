/*
 * Holds the timed effects of pickups, which switch something on when activated and, apart from the
 * magnet's, switch it off again when deactivated. Each override calls the timed base first and
 * then does its own part. The jump effect works on the main character through owner and user
 * registrations, while the coin and score effects write plain values that other code reads. The
 * two score effects share the run multiplier, but each sets its own part of it.
 */
#include "RunnerCore/Powers/PickupPowerEffects.h"

#include "App/AppManagers.h"
#include "Engine/Platform/Log.h"
#include "Engine/Types.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Presentation/Board/RunHoverboardEventPropagator.h"
#include "Presentation/Character/CharacterGraphicsController.h"
#include "Presentation/Character/CharacterPropsController.h"
#include "RunnerCore/Character/Abilities/Abilities.h"
#include "RunnerCore/Character/Abilities/CharacterMotorAbilities.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Powers/ActivePowerups.h"
#include "RunnerCore/Powers/BoardRelay.h"
#include "RunnerCore/Track/Pickups/Magnetizer.h"

namespace QARVO::Dunrail {

static void LogWhen(bool debug, const char* line) {
    if (debug)
        Engine::LogInfo(line);
}

void JumpAbilityPowerEffect::OnActivated() {
    TimeTrackedPowerEffect::OnActivated();
    const CharacterInfo& character = *_characterSystem->MainCharacter();
    // Deactivation doesn't remove the ability; it only withdraws this effect as a user of it.
    character.Motor()->Abilities()->AddAbility(_ability, true);
    character.Motor()->Events()->OnJumpStarted.Add({this, &JumpAbilityPowerEffect::HandleJump});
    _ability->RegisterUser(*this);
    // The same flag is tested again in OnDeactivated, so it must not change while the effect is
    // active, or this effect would stay registered as an owner. That holds for the sneakers too.
    if (_enableJumpMagnet)
        character.JumpMagnet()->AddMagnetOwner(*this);
    if (_showSneakers)
        character.Graphics()->PropsController()->AddSneakerOwner(*this);
    // Happens once, at pickup, and so has no counterpart in OnDeactivated.
    if (_recoverFromStumble)
        character.Stumble()->RecoverIfStumbling();
}
void JumpAbilityPowerEffect::OnDeactivated() {
    TimeTrackedPowerEffect::OnDeactivated();
    const CharacterInfo& character = *_characterSystem->MainCharacter();
    // Must name the same object and method as the Add in OnActivated, so that jumps after the end
    // no longer reach this effect.
    character.Motor()->Events()->OnJumpStarted.Remove({this, &JumpAbilityPowerEffect::HandleJump});
    _ability->UnregisterUser(*this);
    if (_enableJumpMagnet)
        character.JumpMagnet()->RemoveMagnetOwner(*this);
    if (_showSneakers)
        character.Graphics()->PropsController()->RemoveSneakerOwner(*this);
}
void JumpAbilityPowerEffect::HandleJump() {
    const CharacterInfo& character = *_characterSystem->MainCharacter();
    // The board is looked up at the jump and not at activation, so one that appears while the
    // effect is running can be told too. Without a relay the jump passes unreported, and the
    // controller is not dereferenced.
    if (FindBoardRelay(character, _hoverboardController))
        TellBoardOfJump(*_hoverboardController, *character.Motor());
}
void Describe(Engine::TypeBuilder<JumpAbilityPowerEffect>& type) {
    using E = JumpAbilityPowerEffect;
    type.Base<TimeTrackedPowerEffect>()
        .Field<&E::_characterSystem>()
        .Field<&E::_ability>()
        .Field<&E::_enableJumpMagnet>()
        .Field<&E::_showSneakers>()
        .Field<&E::_recoverFromStumble>();
}
static const Engine::Described<JumpAbilityPowerEffect> jumpAbilityPowerEffect;

void MagnetPowerEffect::OnActivated() {
    TimeTrackedPowerEffect::OnActivated();
    // Only ends a stumble that is under way; nothing is held here for the duration, so there is
    // nothing to undo.
    _characterSystem->MainCharacter()->Stumble()->RecoverIfStumbling();
}
void Describe(Engine::TypeBuilder<MagnetPowerEffect>& type) {
    type.Base<TimeTrackedPowerEffect>().Field<&MagnetPowerEffect::_characterSystem>();
}
static const Engine::Described<MagnetPowerEffect> magnetPowerEffect;

void DoubleCoinsPowerEffect::OnActivated() {
    TimeTrackedPowerEffect::OnActivated();
    LogWhen(_debug, "Double coins activated");
    // This is a flag and not a count: activating twice changes nothing more, and a single
    // deactivation clears it.
    _activePowerups->DoubleCoinsPowerupActive->SetValue(true);
}
void DoubleCoinsPowerEffect::OnDeactivated() {
    TimeTrackedPowerEffect::OnDeactivated();
    LogWhen(_debug, "Double coins deactivated");
    _activePowerups->DoubleCoinsPowerupActive->SetValue(false);
}
void Describe(Engine::TypeBuilder<DoubleCoinsPowerEffect>& type) {
    type.Base<TimeTrackedPowerEffect>()
        .Field<&DoubleCoinsPowerEffect::_activePowerups>()
        .Field<&DoubleCoinsPowerEffect::_debug>();
}
static const Engine::Described<DoubleCoinsPowerEffect> doubleCoinsPowerEffect;

void DoubleScorePowerEffect::OnActivated() {
    TimeTrackedPowerEffect::OnActivated();
    LogWhen(_debug, "Double score activated");
    // Set through the run multiplier, not through the powerup variables that the double coins use.
    Meta::AppManagers::CoreRunner().RunMultiplier().SetDoubleScorePowerupActive(true);
}
void DoubleScorePowerEffect::OnDeactivated() {
    TimeTrackedPowerEffect::OnDeactivated();
    LogWhen(_debug, "Double score deactivated");
    Meta::AppManagers::CoreRunner().RunMultiplier().SetDoubleScorePowerupActive(false);
}
void Describe(Engine::TypeBuilder<DoubleScorePowerEffect>& type) {
    type.Base<TimeTrackedPowerEffect>().Field<&DoubleScorePowerEffect::_debug>();
}
static const Engine::Described<DoubleScorePowerEffect> doubleScorePowerEffect;

void PlusTenScoreMultiplierPowerEffect::OnActivated() {
    TimeTrackedPowerEffect::OnActivated();
    LogWhen(_debug, "Plus ten score multiplier activated");
    // The amount comes from the content field, whatever the class name says, so a change of the
    // bonus belongs there.
    Meta::AppManagers::CoreRunner().RunMultiplier().SetMysteryPowerupMultiplier(_mysteryPowerupMultiplierValue);
}
void PlusTenScoreMultiplierPowerEffect::OnDeactivated() {
    TimeTrackedPowerEffect::OnDeactivated();
    LogWhen(_debug, "Plus ten score multiplier deactivated");
    // Writes zero rather than restoring an earlier value, so whatever mystery multiplier was set
    // in the meantime is cleared as well.
    Meta::AppManagers::CoreRunner().RunMultiplier().SetMysteryPowerupMultiplier(0);
}
void Describe(Engine::TypeBuilder<PlusTenScoreMultiplierPowerEffect>& type) {
    using E = PlusTenScoreMultiplierPowerEffect;
    // The multiplier's value is described along with the debug switch, which lets content set the
    // bonus without a change here.
    type.Base<TimeTrackedPowerEffect>().Field<&E::_mysteryPowerupMultiplierValue>().Field<&E::_debug>();
}
static const Engine::Described<PlusTenScoreMultiplierPowerEffect> plusTenScoreMultiplierPowerEffect;

}  // namespace QARVO::Dunrail
