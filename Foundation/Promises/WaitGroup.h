#pragma once

#include "Foundation/Promises/Promise.h"

namespace QARVO::Common {

struct WaitGroupEmpty {};

/// Promises that are waited for together. It is rejected with the first that is, and resolved when all are, but not
/// before somebody has asked for its end with `Then`: until then more may be added. Nothing uses it yet.
///
/// Made by `std::make_shared`.
template <class E>
class WaitGroup final : public Promise<WaitGroupEmpty, E>, public std::enable_shared_from_this<WaitGroup<E>> {
public:
    using Empty = WaitGroupEmpty;

    template <class T>
    void Add(Promise<T, E>& promise) {
        ++_pending;
        promise.Then([self = this->shared_from_this()](Promise<T, E>& settled) {
            --self->_pending;
            if (settled.Rejected())
                self->_deferred->Reject(settled.Error());
            self->ResolveWhenComplete();
        });
    }

    PromiseState State() const override { return _deferred->State(); }
    const Empty& Value() const override { return _deferred->Value(); }
    const E& Error() const override { return _deferred->Error(); }

private:
    void Keep(std::function<void()> handler) override {
        const auto alive = this->shared_from_this();
        _staged = true;
        ResolveWhenComplete();
        _deferred->Then([handler = std::move(handler)](Promise<Empty, E>&) { handler(); });
    }
    void ResolveWhenComplete() {
        if (_staged && _pending <= 0 && !_deferred->Rejected())
            _deferred->Resolve();
    }

    std::shared_ptr<DeferredOf<Empty, E>> _deferred = std::make_shared<DeferredOf<Empty, E>>();
    bool _staged = false;
    int _pending = 0;
};

}  // namespace QARVO::Common
