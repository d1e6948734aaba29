/*
 * Gives each step of the start its common frame: a logger set once, and signals around the work
 * that a subclass supplies. The composite is itself a step and passes initializing, searching and
 * running on to its children.
 */
#include "Start/BootstrapItemAsync.h"

#include "Engine/Types.h"

namespace QARVO::Dunrail {

void BootstrapItemAsync::Initialize(const Core::Logging::Log& logger) {
    // OnEnabled() clears the flag, so a step can be initialized anew after it is enabled again.
    if (std::exchange(_isInitialized, true)) {
        _logger.Warning(Name() + ".Initialize() Failed. Cannot call when already initialized.");
        return;
    }
    _logger = logger;
}

Engine::Task<void> BootstrapItemAsync::Refresh() {
    OnStartRefresh.Raise(Name());
    // If this throws, neither the end signal nor the log line follows, so whoever times steps may
    // see a start without an end.
    co_await RefreshImplementation();
    OnEndRefresh.Raise(Name());
    _logger.Info("Step Refresh - " + Name());
}

void DunrailBootstrapItemAsyncComposite::Initialize(const Core::Logging::Log& logger) {
    BootstrapItemAsync::Initialize(logger);
    for (const auto& step : _bootstrapItems)
        if (step && step->IsEnabled())
            step->Initialize(logger);
}

BootstrapItemAsync* DunrailBootstrapItemAsyncComposite::Find(Test fits) {
    // Returns the first match in list order, going into nested groups. Steps that are switched off
    // are found too.
    for (const auto& step : _bootstrapItems)
        if (BootstrapItemAsync* found = step ? step->Find(fits) : nullptr)
            return found;
    return nullptr;
}

Engine::Task<void> DunrailBootstrapItemAsyncComposite::RefreshImplementation() {
    std::vector<Engine::Task<void>> running;
    for (const auto& step : _bootstrapItems)
        if (step && step->IsEnabled())
            running.push_back(step->Refresh());
    // The tasks are gathered first and awaited together; awaiting each in the loop would run them
    // one by one.
    co_await Engine::WhenAll(std::move(running));
}

void Describe(Engine::TypeBuilder<BootstrapItemAsync>& type) {
    type.Base<Engine::DataObject>().Field<&BootstrapItemAsync::_isEnabled>();
}
void Describe(Engine::TypeBuilder<DunrailBootstrapItemAsyncComposite>& type) {
    type.Base<BootstrapItemAsync>().Field<&DunrailBootstrapItemAsyncComposite::_bootstrapItems>();
}
static const Engine::Described<BootstrapItemAsync> bootstrapItem;
static const Engine::Described<DunrailBootstrapItemAsyncComposite> composite;

}  // namespace QARVO::Dunrail
