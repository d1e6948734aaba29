/*
 * Keeps a list of shared objects and calls OnTick on them from the last registered to the first.
 * OnUpdate takes the engine's times and passes them to Tick. Registering and unregistering change
 * the list before they raise the event, so a listener sees the new state.
 */
#include "Foundation/Tickable/TickableScheduler.h"

#include "Engine/Time.h"
#include "Foundation/Logging/AppLegacyLoggers.h"

#include <algorithm>

namespace QARVO::Components::Utilities::Tickable {

// The null test comes first because typeid of a dereferenced null pointer throws.
static std::string NameOf(const ITickable* tickable) {
    return tickable ? Engine::Types::Of(typeid(*tickable)).name : "none";
}

void TickableScheduler::RegisterTickable(std::shared_ptr<ITickable> tickable) {
    _registeredTickables.push_back(tickable);
    OnRegisteredTickablesChanged.Raise(std::move(tickable));
}
void TickableScheduler::UnregisterTickable(const std::shared_ptr<ITickable>& tickable) {
    // Finds the oldest entry only, so an object registered twice keeps one turn.
    const auto own = std::find(_registeredTickables.begin(), _registeredTickables.end(), tickable);
    // After the erase, a reference into the list would no longer name this object, yet the event
    // still needs it.
    const std::shared_ptr<ITickable> alive = tickable;  // the caller's may lie in the list
    if (own != _registeredTickables.end())
        _registeredTickables.erase(own);
    else
        Dunrail::AppLegacyLoggers::Instance().Utilities.WarningFormat(
            "{0}.UnregisterTickable() Fail. This not previously registered, tickable={1}.", Type().ShortName(),
            NameOf(alive.get()));
    OnRegisteredTickablesChanged.Raise(alive);
}
void TickableScheduler::UnregisterAllTickables() {
    while (!_registeredTickables.empty())
        _registeredTickables.pop_back();
    OnRegisteredTickablesChanged.Raise(nullptr);
}
bool TickableScheduler::HasRegisteredTickable(const std::shared_ptr<ITickable>& tickable) const {
    return std::find(_registeredTickables.begin(), _registeredTickables.end(), tickable) != _registeredTickables.end();
}

void TickableScheduler::OnUpdate() {
    const float scale = Engine::Time::Scale();
    // A scale of 0 gives 0 instead of a division by zero; a delta of 0.01 at scale 0.5 gives 0.02.
    Tick(Engine::Time::Delta(), Engine::Time::UnscaledDelta(), scale != 0.0f ? Engine::Time::Delta() / scale : 0.0f);
}
void TickableScheduler::Tick(float deltaTime, float unscaledDeltaTime, float unscaledDeltaTimeWhilePlaying) {
    // Goes by index because OnTick may grow or shrink the list, which would invalidate iterators.
    // Whatever is added meanwhile lies above i and waits for the next Tick.
    for (std::size_t i = _registeredTickables.size(); i-- > 0;) {
        if (i >= _registeredTickables.size())
            continue;  // a tickable has taken others out
        // Holds the object until OnTick returns, even if it unregisters itself there.
        const std::shared_ptr<ITickable> tickable = _registeredTickables[i];
        tickable->OnTick(_isApplicationFocused, _isApplicationPaused && !IsEditMode(), deltaTime, unscaledDeltaTime,
                         unscaledDeltaTimeWhilePlaying);
    }
}

void TickableScheduler::OnRemoved() {
    SingletonComponent::OnRemoved();
    UnregisterAllTickables();
}

void Describe(Engine::TypeBuilder<TickableScheduler>& type) {
    type.Base<Engine::Component>()
        .CreatedAt(TickableScheduler::CreationOrder)
        .Field<&TickableScheduler::OnRegisteredTickablesChanged>();
}
static const Engine::Described<TickableScheduler> scheduler;

}  // namespace QARVO::Components::Utilities::Tickable
