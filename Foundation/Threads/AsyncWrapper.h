#pragma once

#include "Engine/Task.h"

#include <future>
#include <tuple>

namespace QARVO::Components::Utilities {

/// Runs an action on a worker thread and hands its failure back to whoever asks for the end. Nothing uses it yet:
/// Engine::RunOnPool does the same.
///
/// One call at a time: `EndInvoke` comes before the next `BeginInvoke`.
template <class... A>
class AsyncWrapper {
public:
    explicit AsyncWrapper(std::function<void(A...)> method) : _method(std::move(method)) {}
    AsyncWrapper(const AsyncWrapper&) = delete;
    ~AsyncWrapper() {
        if (_asyncResult.valid())
            _asyncResult.wait();  // the worker still uses this object
    }

    /// The callback comes on the worker.
    void BeginInvoke(A... arguments, std::function<void()> callback) {
        _arguments.emplace(std::move(arguments)...);
        Error = nullptr;
        const auto end = std::make_shared<std::promise<void>>();
        _asyncResult = end->get_future();
        Engine::Detach(Engine::RunOnPool([this, end, callback = std::move(callback)] {
            try {
                std::apply(_method, *_arguments);
            } catch (...) {
                Error = std::current_exception();
            }
            end->set_value();  // from here on this object may be gone
            if (callback)
                callback();
        }));
    }
    void EndInvoke() {
        if (_asyncResult.valid())
            _asyncResult.get();
        if (Error)
            std::rethrow_exception(Error);
    }

    std::exception_ptr Error;  // of the last call; none when it went well

private:
    std::function<void(A...)> _method;
    std::optional<std::tuple<A...>> _arguments;
    std::future<void> _asyncResult;
};

}  // namespace QARVO::Components::Utilities
