#pragma once

#include "Engine/DataObject.h"
#include "Engine/Event.h"

#include <string>
#include <vector>

namespace Engine {
template <class T>
class TypeBuilder;
}

namespace QARVO::Common {

/// The root of every kind of channel.
class EventChannelBase : public Engine::DataObject {
protected:
    void LogRaise() const;  // "Event raised: " and its name
};

/// A broadcast point that designers wire into components, which then need not know one another.
class EventChannel final : public EventChannelBase {
public:
    void Raise();
    void AddListener(Engine::Delegate<> listener) { _onTriggered.Add(std::move(listener)); }
    void RemoveListener(const Engine::Delegate<>& listener) { _onTriggered.Remove(listener); }
    [[nodiscard]] Engine::Subscription Subscribe(Engine::Delegate<> listener) {
        return _onTriggered.Subscribe(std::move(listener));
    }

private:
    friend void Describe(Engine::TypeBuilder<EventChannel>& type);

    // Set in content.
    bool _outputEventRaised = false;  // log every raise
    Engine::Event<> _onTriggered;
};

/// For channels that content may leave out.
inline void Raise(const Engine::Ref<EventChannel>& channel) {
    if (channel)
        channel->Raise();
}
[[nodiscard]] inline Engine::Subscription Subscribe(const Engine::Ref<EventChannel>& channel,
                                                    Engine::Delegate<> listener) {
    return channel ? channel->Subscribe(std::move(listener)) : Engine::Subscription();
}

/// A channel that carries one value. Listeners may come and go on any thread; it is raised on the main
/// thread. The first listener that fails ends the raise, and the raiser hears of it.
template <class T>
class EventChannelOf : public EventChannelBase {
public:
    using Payload = T;

    void Raise(T value) {
        _onTriggered.Raise(value);
        if (_outputEventRaised)
            LogRaise();
    }
    void AddListener(Engine::Delegate<T> listener) { _onTriggered.Add(std::move(listener)); }
    void RemoveListener(const Engine::Delegate<T>& listener) { _onTriggered.Remove(listener); }
    void RemoveAllListeners() { _onTriggered.RemoveAll(); }
    [[nodiscard]] Engine::Subscription Subscribe(Engine::Delegate<T> listener) {
        return _onTriggered.Subscribe(std::move(listener));
    }

private:
    template <class U>
    friend void Describe(Engine::TypeBuilder<EventChannelOf<U>>& type);

    bool _outputEventRaised = false;  // set in content: log every raise
    Engine::Signal<T> _onTriggered;
};

class EventChannelBool final : public EventChannelOf<bool> {};
class EventChannelInt final : public EventChannelOf<int> {};
class EventChannelFloat final : public EventChannelOf<float> {};
class EventChannelString final : public EventChannelOf<std::string> {};
class EventChannelStringArray final : public EventChannelOf<std::vector<std::string>> {};

}  // namespace QARVO::Common
