#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Routine.h"
#include "GameData/Currency.h"

#include <memory>
#include <vector>

namespace QARVO::Common {
class BoolVariable;
class EventChannel;
class EventChannelBool;
}  // namespace QARVO::Common

namespace QARVO::Dunrail {
class CharacterSelectionSystem;
class HoverboardSystem;
class MainCharacterSystem;
class OutfitBaseConfig;
class QarvoRandomContainer;
class ReviveSystem;
class RewardViewSystem;
class ViewConfig;
struct RunReviveStateInfo;
}  // namespace QARVO::Dunrail

namespace QARVO::Dunrail::Meta {

namespace Data {
struct MissionSetData;
}
class ProfileModel;

/// Joins the run's channels to the player's progress: starts and finishes runs there, offers a revive after a
/// crash, books special pick-ups, and keeps the currencies that screens show equal to the wallet.
///
/// Never disable its object: what it hears from channels is not restored.
class GameStateEventController final : public Engine::Component {
public:
    void SetSelectingCharacter(bool isSelecting) { ShowThinking(isSelecting); }
    void SetSelectingBoard(bool isSelecting) { ShowThinking(isSelecting); }

protected:
    void OnEnabled() override;
    void OnReady() override;
    void OnDisabled() override;
    void OnAppFocus(bool hasFocus) override { _isLookingAway = !hasFocus; }

private:
    friend void Describe(Engine::TypeBuilder<GameStateEventController>& type);

    void ShowThinking(bool isThinking);
    void HandleRunStarted();
    void HandleRunEnded();
    void HandlePlayerDied();
    void HandleProfileLoaded(ProfileModel& profile);
    void RefreshCurrencies();
    void HandleCurrencyUpdated(const Currency& currency);
    void ShowBalance(const CurrencyVariableMapping& mapping) const;
    void HandleMissionSetCompleted(const Data::MissionSetData& set);
    void RefreshBoard();
    void HandleCharacterLoaded(const Engine::Ref<OutfitBaseConfig>& outfit);

    std::shared_ptr<RunReviveStateInfo> FindReviveOffer() const;  // none when the run is simply over
    Engine::Routine EndRunLater();
    Engine::Routine ShowReviveLater(std::shared_ptr<RunReviveStateInfo> offer);

    // Set in content.
    Engine::Ref<QarvoRandomContainer> _randomContainer;
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
    Engine::Ref<CharacterSelectionSystem> _charactersSystem;
    Engine::Ref<HoverboardSystem> _hoverboardSystem;
    Engine::Ref<ReviveSystem> _reviveSystem;
    Engine::Ref<RewardViewSystem> _rewardViewSystem;
    Engine::Ref<Common::EventChannel> _playerStartedRun;
    Engine::Ref<Common::EventChannel> _runEnded;
    Engine::Ref<Common::EventChannel> _wordHuntLetterPickedUp;
    Engine::Ref<Common::EventChannel> _wordHuntCompleted;
    Engine::Ref<Common::EventChannel> _characterLetterPickedUp;
    Engine::Ref<Common::EventChannel> _characterHuntCompleted;
    Engine::Ref<Common::EventChannel> _playerDiedEvent;
    Engine::Ref<Common::EventChannel> _reviveCancelledEvent;
    Engine::Ref<Common::EventChannelBool> _updateThinkingOverlay;
    Engine::Ref<Common::EventChannel> _keyPickedUp;
    Engine::Ref<Common::EventChannel> _seasonTokenPickedUp;
    Engine::Ref<Common::EventChannel> _mysterBoxPickedUp;
    Engine::Ref<Common::EventChannel> _superMysterBoxPickedUp;
    Engine::Ref<Common::BoolVariable> _endSliceDisplayed;
    std::vector<CurrencyVariableMapping> _currencyVariables;
    float _noReviveEndScreenDelay = 2.0f;  // seconds from a crash without an offer to the end of the run
    float _reviveEndScreenDelay = 1.0f;    // seconds from a crash to the offer
    Engine::Ref<ViewConfig> _emptyViewConfig;
    Engine::Ref<ViewConfig> _runReviveView;

    std::vector<Engine::Subscription> _subscriptions;
    Engine::Subscription _walletSubscription;
    Engine::RoutineHandle _afterDeath;
    bool _isLookingAway = false;
};

}  // namespace QARVO::Dunrail::Meta
