#pragma once

#include "Engine/Component.h"

#include <string>

namespace QARVO::Common {
class BoolVariable;
class EventChannel;
}  // namespace QARVO::Common

namespace QARVO::Dunrail {

class BoosterSystem;
class PowerSystem;
class ReviveSystem;
class RunStateSystem;
class TutorialSystem;

/// Stand-in for the buttons of all screens around a run: keys, which `RunHud` also shows as buttons. In the
/// menu and in a pause, a tap anywhere goes on.
class RunKeys final : public Engine::Component {
public:
    /// Where the run's machine stands, by the name of its state; empty before the game has started.
    const std::string& RunState() const;
    float SecondsToAnswer() const { return _secondsToAnswer; }  // the offer to revive
    bool OffersHeadstart() const;                               // not to those who fly already
    bool OffersScoreBooster() const;

protected:
    void OnReady() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<RunKeys>& type);

    void ShowMenu(bool isConfirmed);
    void Play();
    void AnswerDeath(bool isConfirmed);
    void OfferBoosters();

    // Set in content.
    Engine::Ref<RunStateSystem> _runStateSystem;
    Engine::Ref<ReviveSystem> _reviveSystem;
    Engine::Ref<BoosterSystem> _boosterSystem;
    Engine::Ref<PowerSystem> _powerSystem;
    Engine::Ref<TutorialSystem> _tutorialSystem;
    Engine::Ref<Common::EventChannel> _playerStartedRun;
    Engine::Ref<Common::EventChannel> _playerPausedRun;
    Engine::Ref<Common::EventChannel> _playerUnpausedRun;
    Engine::Ref<Common::EventChannel> _playerRevived;
    Engine::Ref<Common::EventChannel> _playerQuitRun;
    Engine::Ref<Common::EventChannel> _runPlayStateEntered;
    Engine::Ref<Common::BoolVariable> _preparingRun;
    Engine::Ref<Common::BoolVariable> _muteSprayCan;

    bool _wasTapped = false;  // in this frame
    float _secondsToAnswer = 0.0f;
    bool _wantsNextRun = false;  // straight from the crash
    bool _hasOfferedBoosters = false;
};

}  // namespace QARVO::Dunrail
