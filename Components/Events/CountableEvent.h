/*
 * Wraps an event and keeps a count of its listeners beside it, changed by the adding and removing
 * methods. `Invoke` consults the count before raising, so an event that requires listeners throws
 * instead of passing unheard.
 */
#pragma once

#include "Engine/Event.h"
#include "Engine/Platform/Exception.h"

namespace QARVO::Components::Events {

class ListenerRequiredException final : public Engine::Exception {
public:
    using Exception::Exception;
    /// "Must Call {0}.AddListener() before {0}.Invoke()."
    static std::string ListeningRequiredMessage(const std::string& event) {
        return "Must Call " + event + ".AddListener() before " + event + ".Invoke().";
    }
};

/// An event that knows how many listen, and can insist on somebody doing so. Nothing uses it yet.
template <class... A>
class CountableEventOf {
public:
    explicit CountableEventOf(bool isListeningRequired = false) : _isListeningRequired(isListeningRequired) {}

    void AddListener(Engine::Delegate<A...> callback) {
        _event.Add(std::move(callback));
        // Counts calls, not different callbacks: adding the same one twice makes 2.
        ++_listenerCount;
    }
    void RemoveListener(const Engine::Delegate<A...>& callback) {
        _event.Remove(callback);
        // Never falls below zero, so removing from an empty event leaves 0.
        _listenerCount = std::max(0, _listenerCount - 1);
    }
    void RemoveAllListeners() {
        _event.RemoveAll();
        _listenerCount = 0;
    }
    int ListenerCount() const { return _listenerCount; }

    void Invoke(A... arguments) const {
        if (_isListeningRequired && _listenerCount == 0) {
            // The exception type depends on the signature. Whoever wants to catch both must catch
            // `Engine::Exception`.
            if constexpr (sizeof...(A) == 0)
                throw ListenerRequiredException("CountableEvent");
            else
                throw Engine::Exception(
                    "_isListeningRequired=True yet _listenerCount=0. Be sure to call AddListener() "
                    "before Invoke().");
        }
        // Passed on without moving, as several listeners may receive the same arguments.
        _event.Raise(arguments...);
    }

private:
    Engine::Event<A...> _event;
    int _listenerCount = 0;
    bool _isListeningRequired;
};
using CountableEvent = CountableEventOf<>;

}  // namespace QARVO::Components::Events
