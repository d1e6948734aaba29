#pragma once

#include "Engine/Platform/Stopwatch.h"
#include "Engine/Routine.h"
#include "Foundation/Singletons/SingletonComponent.h"

#include <deque>
#include <memory>
#include <optional>

namespace QARVO::Common {

/// Does long jobs on the main thread, a slice in each frame, so that no frame takes long.
///
/// A job is a routine; each `co_await Engine::NextFrame()` ends a slice, and the next one may follow at once.
/// While a job waits by `co_await Engine::Until(...)`, the queue rests: jobs run one after the other. So what
/// a job waits for must never be the work of a job behind it.
class WorkerQueue final : public Components::Utilities::SingletonComponent<WorkerQueue> {
public:
    class Task {
    public:
        enum class TaskState { Queued, Executing, Done };

        explicit Task(Engine::Routine job) : Enumerator(std::move(job)) {}
        TaskState State = TaskState::Queued;

    private:
        friend class WorkerQueue;
        std::optional<Engine::Routine> Enumerator;  // none once it has ended
    };

    /// Its first slice comes with the next processing, never in this call.
    std::shared_ptr<Task> Enqueue(Engine::Routine job);
    bool HasQueuedWork() const { return _activeTask || !_tasks.empty(); }

    /// One frame's work. The budget is looked at after each slice, so there is always one.
    void Process();

    float MaxTimePerIteration_ms = 2.0f;

protected:
    void OnUpdate() override { Process(); }

private:
    bool IsWaiting() const;
    void Advance();

    std::shared_ptr<Task> _activeTask;
    std::deque<std::shared_ptr<Task>> _tasks;
    Engine::Stopwatch _stopwatch;
};

}  // namespace QARVO::Common
