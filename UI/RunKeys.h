#pragma once

#include "Engine/Component.h"
#include "Engine/Input/Input.h"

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

/// Stand-in for what the screens of a run and of a crash do: each button of theirs is a key, which `RunHud` also shows.
class RunKeys final : public Engine::Component {
public:
    /// Where the run's machine stands, by the name of its state; empty before the game has started.
    const std::string& RunState() const;
    void Press(Engine::Key key) { _button = key; }  // by a button on the screen
    bool CanLeaveResult() const;   // whoever still pressed keys when he crashed hasn't answered
    float TimeToAnswer() const;    // the share that is left of the offer to revive
    bool OffersHeadstart() const;  // not to those who fly already, or fall dead
    bool OffersScoreBooster() const;

protected:
    void OnReady() override;
    void OnUpdate() override;
    void OnAppFocus(bool hasFocus) override { _isLookingAway = !hasFocus; }

private:
    friend void Describe(Engine::TypeBuilder<RunKeys>& type);

    bool WentDown(Engine::Key key) const { return _button == key || Engine::Input::WentDown(key); }
    void StartNextRun();
    void Play();
    void AnswerDeath();
    void OfferBoosters();

    // Set in content.
    Engine::Ref<RunStateSystem> _runStateSystem;
    Engine::Ref<ReviveSystem> _reviveSystem;
    Engine::Ref<BoosterSystem> _boosterSystem;
    Engine::Ref<PowerSystem> _powerSystem;
    Engine::Ref<TutorialSystem> _tutorialSystem;
    Engine::Ref<Common::EventChannel> _playerStartedRun;
    Engine::Ref<Common::EventChannel> _playerPausedRun;
    Engine::Ref<Common::EventChannel> _playerRevived;
    Engine::Ref<Common::EventChannel> _playerQuitRun;
    Engine::Ref<Common::EventChannel> _runPlayStateEntered;
    Engine::Ref<Common::BoolVariable> _preparingRun;
    Engine::Ref<Common::BoolVariable> _isAlive;
    Engine::Ref<Common::BoolVariable> _muteSprayCan;

    Engine::Key _button = Engine::Key::None;  // pressed on the screen since the last one
    float _secondsToAnswer = 0.0f;
    bool _isLookingAway = false;  // the offer to revive waits for him
    bool _wantsNextRun = false;   // straight from the crash
    bool _hasOfferedBoosters = false;
};

}  // namespace QARVO::Dunrail
