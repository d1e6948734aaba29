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
class RunStateSystem;
class TutorialSystem;

/// Stand-in for the buttons of boosters: keys, which `RunHud` also shows.
class RunKeys final : public Engine::Component {
public:
    /// Where the run's machine stands, by the name of its state; empty before the game has started.
    const std::string& RunState() const;
    void Press(Engine::Key key) { _button = key; }  // by a button on the screen
    bool OffersHeadstart() const;  // not to those who fly already, or fall dead
    bool OffersScoreBooster() const;

protected:
    void OnReady() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<RunKeys>& type);

    bool WentDown(Engine::Key key) const { return _button == key || Engine::Input::WentDown(key); }
    void OfferBoosters();

    // Set in content.
    Engine::Ref<RunStateSystem> _runStateSystem;
    Engine::Ref<BoosterSystem> _boosterSystem;
    Engine::Ref<PowerSystem> _powerSystem;
    Engine::Ref<TutorialSystem> _tutorialSystem;
    Engine::Ref<Common::EventChannel> _runPlayStateEntered;
    Engine::Ref<Common::BoolVariable> _isAlive;

    Engine::Key _button = Engine::Key::None;  // pressed on the screen since the last one
    bool _hasOfferedBoosters = false;
};

}  // namespace QARVO::Dunrail
