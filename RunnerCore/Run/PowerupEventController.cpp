/*
 * Turns the events of pick-ups, taps and debugging into powers, boards and jumps. The plain
 * handlers fetch a config and hand it to the power system. A mystery pick-up draws its config at
 * random, a hoverboard first has to pass the tutorial, the power system and the wallet, and the
 * pogostick forces a jump and lays coins along it. Without a power system OnReady subscribes to
 * nothing, so the handlers use it untested. The end of a run takes the powers away again.
 */
#include "RunnerCore/Run/PowerupEventController.h"

#include "App/AppManagers.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Random/QarvoRandomContainer.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Character/Motor/SpecialStates.h"
#include "RunnerCore/Powers/BoosterSystem.h"
#include "RunnerCore/Powers/HoverboardSystem.h"
#include "RunnerCore/Powers/PowerConfig.h"
#include "RunnerCore/Powers/PowerSystem.h"
#include "RunnerCore/Run/TutorialSystem.h"
#include "RunnerCore/Track/Entities/DunrailEntity.h"
#include "RunnerCore/Track/Spawning/CharacterDistanceDespawner.h"
#include "RunnerCore/Track/Spawning/PogostickCoinSpawner.h"
#include "Screens/Shop/NotEnoughCurrencySystem.h"

namespace QARVO::Dunrail {

using Meta::CurrencyType;

void PowerupEventController::OnReady() {
    if (!_powerSystem) {
        Engine::LogWarning("No power system found! Not listening to any powerup event channels");
        return;
    }
    Listen(_magnetEventChannel, &PowerupEventController::HandleMagnet);
    Listen(_jetpackEventChannel, &PowerupEventController::HandleJetpack);
    Listen(_superSneakersEventChannel, &PowerupEventController::HandleSuperSneakers);
    Listen(_doubleScoreEventChannel, &PowerupEventController::HandleDoubleScore);
    Listen(_debugDoubleJumpEventChannel, &PowerupEventController::HandleDebugDoubleJump);
    Listen(_doubleTapEventChannel, &PowerupEventController::TryActivateHoverboard);
    Listen(_activateHoverboardEventChannel, &PowerupEventController::ActivateFreeHoverboard);
    Listen(_mysteryPowerupEventChannel, &PowerupEventController::HandleMysteryPowerup);
    Listen(_pogostickEventChannel, &PowerupEventController::HandlePogostick);
    Listen(_gameEndedRunChannel, &PowerupEventController::HandleGameEndedRun);
}

void PowerupEventController::Listen(const Engine::Ref<Common::EventChannel>& channel,
                                    void (PowerupEventController::*handle)()) {
    // Passes on the reference itself and doesn't look into it here, because content may leave the
    // debug channel empty.
    _subscriptions.push_back(Subscribe(channel, {this, handle}));
}

// These handlers ask for the config at each pick-up and don't keep it, so a change in the upgrade
// system counts from the next pick-up on.
void PowerupEventController::HandleMagnet() { _powerSystem->AddPower(_upgradeSystem->GetMagnetPower()); }
void PowerupEventController::HandleJetpack() { _powerSystem->AddPower(_upgradeSystem->GetJetpackPower()); }
void PowerupEventController::HandleSuperSneakers() { _powerSystem->AddPower(_upgradeSystem->GetSuperSneakersPower()); }
void PowerupEventController::HandleDoubleScore() { _powerSystem->AddPower(_upgradeSystem->GetDoubleScorePower()); }
void PowerupEventController::HandleDebugDoubleJump() { _powerSystem->AddPower(_doubleJumpPowerConfig); }

void PowerupEventController::HandleMysteryPowerup() {
    const WeightedPowerConfig* const picked = _randomContainer->Random().WeightedElement(_mysteryPowerConfigs);
    // The draw may yield nothing, and an entry may lack its config. Either way the pick-up has no
    // effect apart from the warning.
    if (!picked || !picked->PowerConfig) {
        Engine::LogWarning("Mystery Powerup - power config is null");
        return;
    }
    if (_debug)
        Engine::LogInfo("Triggering power for mystery pickup: " + picked->PowerConfig->Name());
    // One of the configs only stands for a board. It is recognised by identity and is never added
    // as a power itself; the hoverboard system is asked for a board in its place.
    const bool isBoard = picked->PowerConfig == _randomBoardPowerConfig;
    // Listeners learn of the result before the power or the board is requested.
    if (_mysteryPowerupSelected)
        _mysteryPowerupSelected->Raise(isBoard);
    if (isBoard)
        _hoverboardSystem->RequestRandomOwnedHoverboard();
    else
        _powerSystem->AddPower(picked->PowerConfig);
}

// Hoverboards

void PowerupEventController::TryActivateHoverboard() {
    // Asks first whether a board is possible at all. A tap that fails here is ignored without a
    // message, so that ordinary taps don't bring up the shop.
    if (!_tutorialSystem->HoverboardAllowed() || _hoverboardSystem->HasActiveHoverboard() ||
        !_powerSystem->CanActivateDoubleTap())
        return;
    // While the tutorial shows its hoverboard screen, the board costs nothing and no profile is
    // needed.
    const bool isFree = _tutorialSystem->IsShowingHoverboardTutorialUI();
    Meta::ProfileModel* const profile = Meta::ProfileManager::Current();
    // A missing profile counts as an empty wallet. This also means that the profile is not null
    // further down, where a board is paid for.
    if (!isFree && !(profile && profile->Wallet.HasCurrency(CurrencyType::Hoverboards))) {
        _notEnoughCurrencySystem->Show(CurrencyType::Hoverboards, {});
        return;
    }
    // Asked after the wallet, so that a player without boards gets the message in any case, and
    // before the payment, so that a refusal costs nothing.
    if (!_powerSystem->CanTriggerDoubleTap())
        return;
    if (!isFree)
        profile->Wallet.RemoveCurrency(CurrencyType::Hoverboards, 1, Meta::RewardOrigin::Run);
    _powerSystem->TriggerDoubleTap();
}

void PowerupEventController::ActivateFreeHoverboard() {
    // The selected board's power is freed from its cooldown first, or the trigger might meet it.
    // Neither the tutorial nor the wallet is asked on this path.
    _powerSystem->SetPowerOffCooldown(_hoverboardSystem->SelectedHoverboardPowerConfig());
    _powerSystem->TriggerDoubleTap();
}

// Jumps along a curve full of coins.
void PowerupEventController::HandlePogostick() {
    // Distances along the track count from the centre of the body, heights from the feet. The
    // coins and the jump use the same starting values, so that the curve and the coins stay
    // together.
    CharacterMotor& motor = *_characterSystem->MainCharacter()->Motor();
    const Engine::Vec3 feet = motor.WorldPlacerPosition();
    const float start = motor.WorldBodyCenterPosition().z;

    // Each jump gets its own copy, so the coins of an earlier jump keep their limit and the
    // original stays unused.
    CharacterDistanceDespawner& coins = Engine::Copy(*_despawner);
    // With a start at 100, a jump of 200 and an offset of 10, the limit lies at 310, a little
    // behind the landing.
    coins.Init(motor, start + _config->JumpDistance() + _config->CoinDespawnOffset());
    PogostickCoinSpawner& spawner = *_config->CoinSpawner();
    spawner.Spawn(feet, coins.GetTransform());
    // Comes right after the spawning, while the spawner's list holds the coins of this jump. They
    // already hang below the copy's transform.
    coins.Add(spawner.SpawnedTransforms());

    RunnerCore::Character::CustomJumpSettings jump;
    jump.HeightCurve = _config->JumpHeightCurve();
    jump.Speed = motor.ForwardSpeedTarget();
    // The configured height is measured from the ground and the jump's from the feet. With 20
    // configured and the feet at 3, on a train for instance, the jump rises by 17 and its top
    // stays at 20.
    jump.Height = _config->JumpHeight() - feet.y;
    jump.Distance = _config->JumpDistance();
    jump.ApexTime = _config->JumpApexTime();
    jump.DisableDoubleTapDuringJump = true;
    jump.EnableFastDive = true;
    jump.DisallowJump = true;
    motor.ForceCustomJump(start, feet.y, std::move(jump), true);
    ClearLanding(start + _config->JumpDistance());
}

/// He comes down from so high that he can't see what he is about to hit. A train that he reaches from above carries
/// him.
void PowerupEventController::ClearLanding(float endOfJump) {
    constexpr float secondsToFall = 0.6f, secondsToReact = 0.5f;
    // The stretch grows with the speed: at 20 units a second it is 20 times 1.1, so 22 units long.
    const float length =
        _characterSystem->MainCharacter()->Motor()->ForwardSpeedTarget() * (secondsToFall + secondsToReact);
    for (const auto& entity : DunrailEntityHelper::FindEntitiesWithinBox({0.0f, 0.0f, endOfJump}, length, ~0)) {
        const auto type = entity->GetEntityType();
        // Takes only types that a revive would clear as well, and only those whose position is at
        // or behind the end of the jump. Something that reaches into the box from before it stays,
        // so he can still land on it.
        if (type && type->ShouldClearOnRevive() && entity->GetTransform().Position().z >= endOfJump)
            entity->Disable();
    }
}

void PowerupEventController::HandleGameEndedRun() {
    // The powers and the booster's flight belong to different systems, so each needs its own
    // ending.
    _powerSystem->DeactivateAndRemoveAllPowers();
    _boosterSystem->FinishFlightIfNeeded();
}

void Describe(Engine::TypeBuilder<PowerupEventController>& type) {
    // The channel of the debug jump is the only field here that content may leave empty.
    type.Base<Engine::Component>()
        .Field<&PowerupEventController::_powerSystem>()
        .Field<&PowerupEventController::_upgradeSystem>()
        .Field<&PowerupEventController::_boosterSystem>()
        .Field<&PowerupEventController::_tutorialSystem>()
        .Field<&PowerupEventController::_hoverboardSystem>()
        .Field<&PowerupEventController::_notEnoughCurrencySystem>()
        .Field<&PowerupEventController::_characterSystem>()
        .Field<&PowerupEventController::_randomContainer>()
        .Field<&PowerupEventController::_magnetEventChannel>()
        .Field<&PowerupEventController::_jetpackEventChannel>()
        .Field<&PowerupEventController::_superSneakersEventChannel>()
        .Field<&PowerupEventController::_doubleScoreEventChannel>()
        .Field<&PowerupEventController::_debugDoubleJumpEventChannel>(Engine::MayBeNone())
        .Field<&PowerupEventController::_doubleTapEventChannel>()
        .Field<&PowerupEventController::_activateHoverboardEventChannel>()
        .Field<&PowerupEventController::_mysteryPowerupEventChannel>()
        .Field<&PowerupEventController::_pogostickEventChannel>()
        .Field<&PowerupEventController::_gameEndedRunChannel>()
        .Field<&PowerupEventController::_mysteryPowerupSelected>()
        .Field<&PowerupEventController::_doubleJumpPowerConfig>()
        .Field<&PowerupEventController::_randomBoardPowerConfig>()
        .Field<&PowerupEventController::_mysteryPowerConfigs>()
        .Field<&PowerupEventController::_config>()
        .Field<&PowerupEventController::_despawner>()
        .Field<&PowerupEventController::_debug>();
}
static const Engine::Described<PowerupEventController> controller;

}  // namespace QARVO::Dunrail
