#pragma once

#include "Engine/Component.h"
#include "Start/BootstrapItemAsync.h"

#include <array>

namespace QARVO::Dunrail {

struct BootstrapItemStateInfoAsync;

/// Runs a list of steps one after another, and tells how the loading bar moves: the first runner fills its
/// first half, the second runner the other.
class BootstrapRunner {
public:
    using Step = Engine::Ref<BootstrapItemAsync>;

    Engine::Signal<Step, float, float> ItemStartRefresh;  // a step begins; its share of the bar
    Engine::Signal<Step, float> ItemComplete;             // where the bar stands after it
    Engine::Event<> BootstrapComplete;                    // all steps are done, and none failed

    /// The first step that is a T, also one in a group; or none.
    template <class T>
    T* GetBootstrapItem() const {
        for (const Step& step : _bootstrapItems)
            if (T* found = step ? step->template GetAs<T>() : nullptr)
                return found;
        return nullptr;
    }

    /// Lets the bar follow until all steps are done.
    void ShowProgressOn(std::shared_ptr<BootstrapItemStateInfoAsync> bar);

protected:
    enum class Half { First, Second };

    void InitializeSteps(const Core::Logging::Log& logger);
    Engine::Task<void> RunSteps(const Engine::Component& runner,
                                Half half);  // fails with the step that fails
    const std::string& LastStep() const { return _lastStep; }

    std::vector<Step> _bootstrapItems;  // set in content

private:
    bool _isRefreshing = false;  // for ever, once a step has failed
    std::string _lastStep;       // the one that runs, or failed
    std::shared_ptr<BootstrapItemStateInfoAsync> _bar;
    std::array<Engine::Subscription, 2> _barFollows;
};

}  // namespace QARVO::Dunrail
