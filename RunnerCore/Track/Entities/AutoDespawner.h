#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Routine.h"

#include <vector>

namespace QARVO::Common {
class EventChannel;
}

namespace QARVO::Dunrail {

/// Holds things that belong to nobody's part of the track, and gives all of them back to their pools at once.
class AutoDespawner : public Engine::Component {
public:
    virtual bool ShouldDespawn() const = 0;
    virtual void DespawnAll();

    virtual void Add(Engine::SceneObject& target);
    virtual void Add(const std::vector<Engine::Ref<Engine::SceneObject>>& targets);
    int ElementsToDespawn() const;

protected:
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<AutoDespawner>& type);
    bool _selfDestructWhenDone = true;  // set in content
};

/// Gives them back some time after a channel was raised.
class EventDespawner final : public AutoDespawner {
public:
    void Init(const Engine::Ref<Common::EventChannel>& eventChannel, float delay);
    void Init();  // with what content has set
    bool ShouldDespawn() const override { return _hasEventTriggered; }

private:
    friend void Describe(Engine::TypeBuilder<EventDespawner>& type);
    void OnEvent();
    Engine::Routine TriggerLater();

    // Set in content.
    Engine::Ref<Common::EventChannel> _eventChannel;
    float _delay = 0.0f;  // seconds

    bool _hasEventTriggered = false;
    Engine::Subscription _listening;
};

}  // namespace QARVO::Dunrail
