#pragma once

#include <string>
#include <string_view>
#include <utility>

namespace QARVO::Components::StateMachines {

/// Decides when a state machine may look for transitions, whatever its own hooks set off.
///
/// A check asked for during an update follows the update. One asked for while a transition is being taken is
/// dropped, since the loop looks again at the new state. A hook that throws leaves the machine able to go on.
class TransitionLoop {
public:
    static constexpr int MostTransitions = 101;  // in one check; more is a circle

    template <class UpdateState, class LookForTransitions>
    void Update(UpdateState update, LookForTransitions check) {
        {
            const Raised flag(_isUpdating);
            update();
        }
        if (std::exchange(_isTransitionCheckQueued, false))
            check();
    }

    /// Takes valid transitions until there is none.
    template <class LoopException, class FindValid, class Take>
    void Check(std::string_view machine, FindValid findValid, Take take) {
        if (_isUpdating)
            _isTransitionCheckQueued = true;
        if (_isUpdating || _isPerformingTransitions)
            return;
        int count = 0;
        while (auto* const transition = findValid()) {
            {
                const Raised flag(_isPerformingTransitions);
                take(*transition);
            }
            if (++count == MostTransitions)
                throw LoopException("StateMachine \"" + std::string(machine) +
                                    "\" exited transition loop after performing " + std::to_string(count) +
                                    " transitions in a single frame!");
        }
    }

private:
    class Raised {
    public:
        explicit Raised(bool& flag) : _flag(flag) { _flag = true; }
        ~Raised() { _flag = false; }
        Raised(const Raised&) = delete;

    private:
        bool& _flag;
    };

    bool _isUpdating = false;
    bool _isPerformingTransitions = false;
    bool _isTransitionCheckQueued = false;
};

}  // namespace QARVO::Components::StateMachines
