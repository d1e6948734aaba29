#pragma once

#include "Engine/Platform/Exception.h"
#include "Engine/Task.h"

#include <variant>

namespace Engine {

/// Something that will be known once: a value, a failure, or that it was cancelled. The first to settle it
/// wins. Any thread may settle it, and any number may wait.
template <class T>
class Completion {
public:
    using Value = std::conditional_t<std::is_void_v<T>, std::monostate, T>;

    Completion() = default;
    Completion(const Completion&) = delete;
    ~Completion() {
        for (const auto& wait : _waits)
            wait->Abandon();
    }

    // Each is false when it was settled before.
    bool Settle(Value value = {}) { return End(std::move(value), nullptr); }
    bool Fail(std::exception_ptr failure) { return End(std::nullopt, std::move(failure)); }
    bool Cancel() { return Fail(std::make_exception_ptr(CancelledException("The operation was cancelled."))); }

    bool IsSettled() const {
        const std::scoped_lock lock(_mutex);
        return _isSettled;
    }

    /// A task of its own for each who waits.
    Task<T> Wait() {
        const auto wait = std::make_shared<TaskResult<T>>();
        {
            const std::scoped_lock lock(_mutex);
            if (!_isSettled) {
                _waits.push_back(wait);
                return Task<T>(wait);
            }
        }
        Tell(*wait);
        return Task<T>(wait);
    }

private:
    bool End(std::optional<Value> value, std::exception_ptr failure) {
        std::vector<std::shared_ptr<TaskResult<T>>> waits;
        {
            const std::scoped_lock lock(_mutex);
            if (std::exchange(_isSettled, true))
                return false;
            _value = std::move(value);
            _failure = std::move(failure);
            waits.swap(_waits);
        }
        for (const auto& wait : waits)
            Tell(*wait);
        return true;
    }
    void Tell(TaskResult<T>& wait) const {
        if constexpr (!std::is_void_v<T>)
            wait.value = _value;
        wait.Finish(_failure);
    }

    mutable std::mutex _mutex;
    bool _isSettled = false;
    std::optional<Value> _value;  // neither it nor the failure changes once it is settled
    std::exception_ptr _failure;
    std::vector<std::shared_ptr<TaskResult<T>>> _waits;
};

}  // namespace Engine
