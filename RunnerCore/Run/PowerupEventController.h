/*
 * Declares a component that binds event channels, set in content, to private handlers which take
 * no arguments. Listen pairs one channel with one handler, and the subscriptions are held in a
 * vector for as long as the component lives. The handlers share the references to the systems and
 * power configs below, so what they can act on is decided in content and not in code.
 */
#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "RunnerCore/Powers/UpgradeSystem.h"

#include <vector>

namespace QARVO::Common {
class EventChannel;
class EventChannelBool;
}  // namespace QARVO::Common

namespace QARVO::Dunrail {

class BoosterSystem;
class CharacterDistanceDespawner;
class HoverboardSystem;
class MainCharacterSystem;
class NotEnoughCurrencySystem;
class PogostickPickupConfig;
class PowerSystem;
class QarvoRandomContainer;
class TutorialSystem;

/// Turns what the runner picks up, and the player's double taps, into powers.
class PowerupEventController final : public Engine::Component {
protected:
    void OnReady() override;

private:
    // A friend because it names the private fields by member pointer.
    friend void Describe(Engine::TypeBuilder<PowerupEventController>& type);
    // The handler type has no parameters, so ClearLanding, which needs a height, cannot be bound
    // through here.
    void Listen(const Engine::Ref<Common::EventChannel>& channel, void (PowerupEventController::*handle)());

    void HandleMagnet();
    void HandleJetpack();
    void HandleSuperSneakers();
    void HandleDoubleScore();
    void HandleDebugDoubleJump();
    void HandleMysteryPowerup();
    void HandlePogostick();
    void ClearLanding(float endOfJump);  // z
    void TryActivateHoverboard();
    void ActivateFreeHoverboard();
    void HandleGameEndedRun();

    // Set in content.
    Engine::Ref<PowerSystem> _powerSystem;
    Engine::Ref<UpgradeSystem> _upgradeSystem;
    Engine::Ref<BoosterSystem> _boosterSystem;
    Engine::Ref<TutorialSystem> _tutorialSystem;
    Engine::Ref<HoverboardSystem> _hoverboardSystem;
    Engine::Ref<NotEnoughCurrencySystem> _notEnoughCurrencySystem;
    Engine::Ref<MainCharacterSystem> _characterSystem;
    Engine::Ref<QarvoRandomContainer> _randomContainer;
    Engine::Ref<Common::EventChannel> _magnetEventChannel;
    Engine::Ref<Common::EventChannel> _jetpackEventChannel;
    Engine::Ref<Common::EventChannel> _superSneakersEventChannel;
    Engine::Ref<Common::EventChannel> _doubleScoreEventChannel;
    Engine::Ref<Common::EventChannel> _debugDoubleJumpEventChannel;
    Engine::Ref<Common::EventChannel> _doubleTapEventChannel;
    Engine::Ref<Common::EventChannel> _activateHoverboardEventChannel;
    Engine::Ref<Common::EventChannel> _mysteryPowerupEventChannel;
    Engine::Ref<Common::EventChannel> _pogostickEventChannel;
    Engine::Ref<Common::EventChannel> _gameEndedRunChannel;
    Engine::Ref<Common::EventChannelBool> _mysteryPowerupSelected;  // whether it was a board; may be none
    Engine::Ref<PowerConfig> _doubleJumpPowerConfig;
    Engine::Ref<PowerConfig> _randomBoardPowerConfig;  // stands for a board among the mystery powers
    // Held by value, so the included headers must give the full type; a forward declaration would
    // not do for a vector that is destroyed with the component.
    std::vector<WeightedPowerConfig> _mysteryPowerConfigs;
    Engine::Ref<PogostickPickupConfig> _config;
    Engine::Ref<CharacterDistanceDespawner> _despawner;  // a template
    bool _debug = false;

    // Declared last, and members are destroyed in reverse order: the subscriptions go before the
    // references that the handlers use. Keep it below them.
    std::vector<Engine::Subscription> _subscriptions;
};

}  // namespace QARVO::Dunrail
