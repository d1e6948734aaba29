/*
 * Collects objects as children of its own transform and gives them to the pool manager once a
 * subclass says so. OnUpdate polls ShouldDespawn; EventDespawner answers with a flag that a
 * routine sets some time after the event. Init has to run first, as it makes the subscription.
 */
#include "RunnerCore/Track/Entities/AutoDespawner.h"

#include "Components/Pools/PoolManager.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"

namespace QARVO::Dunrail {

void AutoDespawner::OnUpdate() {
    if (ShouldDespawn())
        DespawnAll();
}

void AutoDespawner::DespawnAll() {
    // Runs from the last child to the first, so the indices still to come stay valid when a child
    // leaves the parent.
    for (int i = ElementsToDespawn() - 1; i >= 0; --i)
        Components::PoolManager::Despawn(GetTransform().Child(i).Object());
    if (_selfDestructWhenDone)
        Engine::Destroy(Object());
}

void AutoDespawner::Add(Engine::SceneObject& target) { target.GetTransform().SetParent(&GetTransform(), true); }
void AutoDespawner::Add(const std::vector<Engine::Ref<Engine::SceneObject>>& targets) {
    for (const auto& target : targets)
        if (target)
            Add(*target);
}
int AutoDespawner::ElementsToDespawn() const { return GetTransform().ChildCount(); }

void EventDespawner::Init(const Engine::Ref<Common::EventChannel>& eventChannel, float delay) {
    _eventChannel = eventChannel;
    _delay = delay;
    Init();
}

void EventDespawner::Init() {
    _hasEventTriggered = false;
    _listening = Subscribe(_eventChannel, {this, &EventDespawner::OnEvent});
}

void EventDespawner::OnEvent() {
    // Listening ends first, so a channel raised again during the delay starts no second routine.
    _listening.End();
    Engine::Start(*this, TriggerLater());
}

Engine::Routine EventDespawner::TriggerLater() {
    co_await Engine::Seconds(_delay);
    // Nothing is despawned here; the next OnUpdate sees the flag and does it.
    _hasEventTriggered = true;
}

void Describe(Engine::TypeBuilder<AutoDespawner>& type) {
    type.Base<Engine::Component>().Field<&AutoDespawner::_selfDestructWhenDone>();
}
static const Engine::Described<AutoDespawner> despawner;

void Describe(Engine::TypeBuilder<EventDespawner>& type) {
    type.Base<AutoDespawner>()
        .Field<&EventDespawner::_eventChannel>(Engine::MayBeNone())
        .Field<&EventDespawner::_delay>();
}
static const Engine::Described<EventDespawner> eventDespawner;

}  // namespace QARVO::Dunrail
