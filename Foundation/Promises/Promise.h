#pragma once

#include "Engine/Routine.h"
#include "Foundation/Systems/StepTaskHost.h"

#include <functional>
#include <memory>
#include <vector>

namespace QARVO::Common {

enum class PromiseState { Pending = 0, Rejected = 1, Resolved = 2 };

/// A result that comes later, on the main thread. It settles once, and then calls its handlers in their order. Only
/// Retriable and WaitGroup take it: the game has Engine::Task.
class IPromise {
public:
    virtual ~IPromise() = default;

    virtual PromiseState State() const = 0;
    bool Pending() const { return State() == PromiseState::Pending; }
    bool Rejected() const { return State() == PromiseState::Rejected; }
    bool Resolved() const { return State() == PromiseState::Resolved; }

    /// Calls the handler at once when the promise has settled already.
    void Then(std::function<void(IPromise&)> handler) {
        Keep([this, handler = std::move(handler)] { handler(*this); });
    }

protected:
    virtual void Keep(std::function<void()> handler) = 0;
};

/// A promise of a value, or else of an error.
template <class T, class E>
class Promise : public IPromise {
public:
    virtual const T& Value() const = 0;  // the default one until it is resolved
    virtual const E& Error() const = 0;

    void Then(std::function<void(Promise&)> handler) {
        this->Keep([this, handler = std::move(handler)] { handler(*this); });
    }
};

/// The state of a promise with the handlers that wait for its end.
class Settlement {
public:
    PromiseState State() const { return _state; }
    void Keep(std::function<void()> handler) {
        if (_state == PromiseState::Pending)
            _handlers.push_back(std::move(handler));
        else
            handler();
    }
    /// A handler that fails keeps the later ones from being called; its failure reaches whoever settles.
    void Settle(PromiseState state) {
        _state = state;
        for (const auto& handler : std::exchange(_handlers, {}))
            handler();
    }

private:
    PromiseState _state = PromiseState::Pending;
    std::vector<std::function<void()>> _handlers;
};

/// The side of a promise that keeps it. Made by `std::make_shared`, so that a handler may drop its last
/// owner.
class Deferred final : public IPromise, public std::enable_shared_from_this<Deferred> {
public:
    std::shared_ptr<IPromise> Promise() { return shared_from_this(); }
    PromiseState State() const override { return _settlement.State(); }

    void Resolve() { Settle(PromiseState::Resolved); }
    void Reject() { Settle(PromiseState::Rejected); }

private:
    void Keep(std::function<void()> handler) override { _settlement.Keep(std::move(handler)); }
    void Settle(PromiseState state) {
        const auto alive = weak_from_this().lock();
        if (Pending())
            _settlement.Settle(state);
    }

    Settlement _settlement;
};

template <class T, class E>
class DeferredOf : public Promise<T, E>, public std::enable_shared_from_this<DeferredOf<T, E>> {
public:
    std::shared_ptr<Common::Promise<T, E>> Promise() { return this->shared_from_this(); }
    PromiseState State() const override { return _settlement.State(); }
    const T& Value() const override { return _value; }
    const E& Error() const override { return _error; }

    void Resolve(T value = {}) { Settle(PromiseState::Resolved, _value, std::move(value)); }
    void Reject(E error) { Settle(PromiseState::Rejected, _error, std::move(error)); }

private:
    void Keep(std::function<void()> handler) override { _settlement.Keep(std::move(handler)); }
    template <class R>
    void Settle(PromiseState state, R& result, R given) {
        const auto alive = this->weak_from_this().lock();
        if (!this->Pending())
            return;
        result = std::move(given);
        _settlement.Settle(state);
    }

    Settlement _settlement;
    T _value{};
    E _error{};
};

/// A promise that a routine keeps.
template <class T, class E>
class RunnableDeferred : public DeferredOf<T, E> {
public:
    void Handle(IStepTaskHost& host) { host.StartStepTask(Run(this->shared_from_this())); }
    std::shared_ptr<Common::Promise<T, E>> HandleAndReturn(IStepTaskHost& host) {
        Handle(host);
        return this->Promise();
    }

protected:
    virtual Engine::Routine Sequence() = 0;  // settles this promise

private:
    static Engine::Routine Run(std::shared_ptr<DeferredOf<T, E>> self) {  // which lives as long as it runs
        co_await static_cast<RunnableDeferred&>(*self).Sequence();
    }
};

/// Waits, one step a frame, until none of the promises is pending.
Engine::Routine WaitForPromise(std::vector<std::shared_ptr<IPromise>> promises);

}  // namespace QARVO::Common
