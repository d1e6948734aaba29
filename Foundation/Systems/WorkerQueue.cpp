/*
 * Runs queued routines one after the other, in slices under a time budget. Enqueue only appends;
 * Process steps the active job until the budget is spent, the work is done or the job waits for a
 * condition. The task that Enqueue returns shows its caller how far the job has come.
 */
#include "Foundation/Systems/WorkerQueue.h"

#include "Engine/Recycled.h"

namespace QARVO::Common {

std::shared_ptr<WorkerQueue::Task> WorkerQueue::Enqueue(Engine::Routine job) {
    return _tasks.emplace_back(std::allocate_shared<Task>(Engine::Recycled<Task>(), std::move(job)));
}

void WorkerQueue::Process() {
    const float budget = MaxTimePerIteration_ms * 0.001f * Engine::Stopwatch::TicksPerSecond;
    // Reset once for each call, so the slices below add up against one budget.
    _stopwatch.Reset();
    while (HasQueuedWork() && !IsWaiting()) {
        _stopwatch.Start();
        Advance();
        _stopwatch.Stop();
        if (budget <= 0.0f || static_cast<float>(_stopwatch.ElapsedTicks()) > budget)
            return;
    }
}

bool WorkerQueue::IsWaiting() const {
    if (!_activeTask)
        return false;
    const Engine::Wait& wait = _activeTask->Enumerator->WaitsFor();
    // Only a wait for a condition holds the queue up; after other waits the job is stepped again
    // at once.
    return wait.kind == Engine::Wait::Kind::Until && !wait.isOver();
}

void WorkerQueue::Advance() {
    if (!_activeTask) {
        _activeTask = std::move(_tasks.front());
        _tasks.pop_front();
        _activeTask->State = Task::TaskState::Executing;
    }
    // A job that has failed reports its end at the next step, so the queue goes on.
    if (_activeTask->Enumerator->Step())
        return;
    _activeTask->State = Task::TaskState::Done;
    // Frees the routine now, for the caller may keep the task much longer.
    _activeTask->Enumerator.reset();
    _activeTask = nullptr;
}

static void Describe(Engine::TypeBuilder<WorkerQueue>& type) {
    // Jobs that a frame's run enqueues start in the next frame.
    type.Base<Engine::Component>()
        .CreatedAt(WorkerQueue::CreationOrder)
        .UpdatedAt(-20)
        .Field<&WorkerQueue::MaxTimePerIteration_ms>();
}
static const Engine::Described<WorkerQueue> queue;

}  // namespace QARVO::Common
