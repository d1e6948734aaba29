#pragma once

#include "Engine/Cancellation.h"
#include "Engine/Routine.h"

#include <atomic>
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <type_traits>
#include <vector>

namespace Engine {

/// Runs on the main thread in the next frame, in the order of posting. Any thread may post.
void Post(std::function<void()> work);

/// What a task and those who wait for it have in common.
class TaskState {
public:
    ~TaskState();
    void Abandon();  // it will never be done, so those who wait end here
    bool IsDone() const { return _isDone.load(std::memory_order_acquire); }
    void Finish(std::exception_ptr failure);
    bool Continue(std::coroutine_handle<> waiting);  // false when it is done already
    std::exception_ptr Failure();                    // whoever asks will tell of it

private:
    std::mutex _mutex;
    std::atomic<bool> _isDone = false;
    std::exception_ptr _failure;
    bool _isFailureKnown = false;  // else it goes into the log
    std::coroutine_handle<> _waiting;
    std::optional<int> _world;  // on whose main thread somebody waits; none on a worker
};

template <class T>
struct TaskResult : TaskState {
    std::optional<T> value;
};
template <>
struct TaskResult<void> : TaskState {};

/// A moment for which a task can wait.
struct TaskWait {
    Wait wait;
    double realSeconds = -1.0;  // instead of `wait`, when it isn't negative

    bool await_ready() const { return false; }
    void await_suspend(std::coroutine_handle<> waiting) const;
    void await_resume() const {}
};

template <class T>
struct TaskPromiseResult {
    std::shared_ptr<TaskResult<T>> state = std::make_shared<TaskResult<T>>();
    template <class U>
    void return_value(U&& value) {
        state->value.emplace(std::forward<U>(value));
    }
};
template <>
struct TaskPromiseResult<void> {
    std::shared_ptr<TaskResult<void>> state = std::make_shared<TaskResult<void>>();
    void return_void() {}
};

/// Work that may wait: for other tasks, for the next frame, for a worker. It runs on the caller's thread up
/// to its first real wait; what was awaited on the main thread goes on there, in a later frame.
///
/// A task that nobody awaits goes on by itself, and its failure is logged. Take parameters by value.
template <class T>
class [[nodiscard]] Task {
public:
    struct promise_type : TaskPromiseResult<T> {
        struct End {
            bool await_ready() const noexcept { return false; }
            void await_suspend(std::coroutine_handle<promise_type> frame) const noexcept {
                // The frame goes first: whoever waits may free what its parameters refer to.
                const auto state = frame.promise().state;
                auto ended = std::move(frame.promise().failure);
                frame.promise().hasEnded = true;
                frame.destroy();
                state->Finish(std::move(ended));
            }
            void await_resume() const noexcept {}
        };

        Task get_return_object() { return Task(this->state); }
        std::suspend_never initial_suspend() noexcept { return {}; }
        End final_suspend() noexcept { return {}; }
        void unhandled_exception() { failure = std::current_exception(); }

        TaskWait await_transform(Wait wait) { return {std::move(wait)}; }
        template <class A>
        A&& await_transform(A&& awaited) {
            return static_cast<A&&>(awaited);
        }

        ~promise_type() {
            if (!hasEnded)
                this->state->Abandon();
        }

        std::exception_ptr failure;
        bool hasEnded = false;
    };

    bool IsDone() const { return _state->IsDone(); }

    /// What it gave, once it is done: a value can be taken once. A failure is passed on.
    T Result() {
        if (auto failure = Failure())
            std::rethrow_exception(std::move(failure));
        if constexpr (!std::is_void_v<T>)
            return std::move(*_state->value);
    }

    std::exception_ptr Failure() const { return _state->Failure(); }  // none when it went well

    /// Only one flow may wait for a task. Where several do, a Completion gives each a task of its own.
    auto operator co_await() const {
        struct Awaiter : End {
            T await_resume() { return this->task.Result(); }
        };
        return Awaiter{{*this}};
    }

    /// Waits for the end and leaves the result, or the failure, in the task.
    auto Ended() const {
        struct Awaiter : End {
            void await_resume() const {}
        };
        return Awaiter{{*this}};
    }

    explicit Task(std::shared_ptr<TaskResult<T>> state) : _state(std::move(state)) {}

private:
    struct End {
        Task task;
        bool await_ready() const { return task.IsDone(); }
        bool await_suspend(std::coroutine_handle<> waiting) { return task._state->Continue(waiting); }
    };
    std::shared_ptr<TaskResult<T>> _state;
};

/// Says that nobody waits for this task.
template <class T>
void Detach(const Task<T>&) {}

inline TaskWait Yield() { return {{}, 0.0}; }                                       // to the next frame's posted work
inline TaskWait Delay(double milliseconds) { return {{}, milliseconds / 1000.0}; }  // real time, in frames
Task<void> Delay(double milliseconds, CancellationToken cancellation);              // fails soon after it is cancelled

/// Waits for every one, then fails with the first failed one in the order of the list. Whoever keeps a copy
/// of the list finds the results there.
template <class T>
Task<void> WhenAll(std::vector<Task<T>> tasks) {
    for (const Task<T>& task : tasks)
        co_await task.Ended();
    std::exception_ptr failure;
    for (const Task<T>& task : tasks)
        if (auto each = task.Failure(); each && !failure)
            failure = std::move(each);
    if (failure)
        std::rethrow_exception(failure);
}

/// Moves the coroutine that awaits it to a worker.
struct ToWorker {
    bool await_ready() const { return false; }
    void await_suspend(std::coroutine_handle<> waiting) const;
    void await_resume() const {}
};

/// Calls the function on a worker.
template <class F>
Task<std::invoke_result_t<F>> RunOnPool(F function) {
    co_await ToWorker{};
    co_return function();
}

template <class T>
auto Routine::promise_type::await_transform(Task<T> task) {
    struct Awaiter {
        promise_type& routine;
        Task<T> task;
        bool await_ready() const { return task.IsDone(); }
        void await_suspend(std::coroutine_handle<>) {
            routine.waitsFor = Until([waited = task] { return waited.IsDone(); });
        }
        T await_resume() { return task.Result(); }
    };
    return Awaiter{*this, std::move(task)};
}

}  // namespace Engine
