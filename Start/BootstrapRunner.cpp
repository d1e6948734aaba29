/*
 * Runs the enabled steps strictly one after another and turns their weights into positions on a
 * bar that two runners share. The bar hears of this only through signals, so ShowProgressOn() must
 * come before RunSteps() for it to move.
 */
#include "Start/BootstrapRunner.h"

#include "Engine/Platform/Log.h"
#include "Start/BootstrapItemStateInfoAsync.h"

namespace QARVO::Dunrail {

void BootstrapRunner::ShowProgressOn(std::shared_ptr<BootstrapItemStateInfoAsync> bar) {
    _bar = std::move(bar);
    _barFollows = {ItemStartRefresh.Subscribe({_bar.get(), &BootstrapItemStateInfoAsync::StartUpdateCurrentItem}),
                   ItemComplete.Subscribe({_bar.get(), &BootstrapItemStateInfoAsync::EndUpdateCurrentItem})};
}

void BootstrapRunner::InitializeSteps(const Core::Logging::Log& logger) {
    // Takes in steps that are switched off, too; only RunSteps() leaves them out.
    for (const Step& step : _bootstrapItems)
        if (step)
            step->Initialize(logger);
}

Engine::Task<void> BootstrapRunner::RunSteps(const Engine::Component& runner, Half half) {
    if (std::exchange(_isRefreshing, true)) {
        Engine::LogWarning(runner.Name() + ".Refresh() Failed. Cannot call when already refreshing.");
        co_return;
    }
    std::vector<Step> steps;
    float total = 0.0f;
    for (const Step& step : _bootstrapItems)
        if (step && step->IsEnabled()) {
            steps.push_back(step);
            total += step->ProgressWeight();
        }
    // Each runner fills half the bar, whatever its own total. With three steps of weight 1 the
    // first half goes from 0 to 3/6, and the second starts with done = 3, again at 3/6, and ends
    // at 6/6.
    float done = half == Half::First ? 0.0f : total;
    for (const Step& step : steps) {
        _lastStep = step->Name();
        const float after = done + step->ProgressWeight();
        ItemStartRefresh.Raise(step, done / (2.0f * total), after / (2.0f * total));
        co_await step->Refresh();
        done = after;
        ItemComplete.Raise(step, done / (2.0f * total));
    }
    BootstrapComplete.Raise();
    _barFollows = {};
    _isRefreshing = false;
}

}  // namespace QARVO::Dunrail
