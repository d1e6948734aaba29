/*
 * Brings suspended coroutines back to life on the right thread. Posted belongs to a world: it runs
 * what any thread has posted and resumes the coroutines whose moment has come, while Pool resumes
 * others on its own threads. TaskState joins the end of a task with the one coroutine that waits
 * for it: one that began to wait on the main thread is resumed there through Post, any other on
 * the thread that finishes the task.
 */
#include "Engine/Task.h"

#include "Engine/Application.h"
#include "Engine/Platform/Exception.h"
#include "Engine/Workers.h"
#include "Engine/World.h"

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <thread>

namespace Engine {

namespace {

/// A coroutine that somebody will resume. Dropped instead, as at the end of the world, it is destroyed.
class Suspended {
public:
    explicit Suspended(std::coroutine_handle<> frame) : _frame(frame) {}
    Suspended(Suspended&& other) noexcept : _frame(std::exchange(other._frame, nullptr)) {}
    Suspended& operator=(Suspended&& other) noexcept {
        std::swap(_frame, other._frame);
        return *this;
    }
    ~Suspended() {
        if (_frame)
            _frame.destroy();
    }
    // Ownership is given up before the coroutine resumes: it may run to its end and free its own
    // frame, which the destructor would otherwise destroy again.
    std::coroutine_handle<> Release() { return std::exchange(_frame, nullptr); }
    void Resume() { Release().resume(); }

private:
    std::coroutine_handle<> _frame;
};

/// What waited in a world that has ended is dropped: its objects are gone.
void PostResume(std::coroutine_handle<> frame, int world) {
    // A std::function must be copyable and Suspended can only be moved, hence the shared pointer.
    // If the work is dropped or finds another world, the frame is destroyed with the last copy.
    Post([held = std::make_shared<Suspended>(Suspended(frame)), world] {
        if (World::Current().Number() == world)
            held->Resume();
    });
}

/// What was posted, and the tasks that wait for a moment.
class Posted final : public FramePart {
public:
    Posted() {
        const std::scoped_lock lock(_mutex);
        _current = this;
    }
    ~Posted() override {
        // What is dropped may post again, to nobody.
        std::vector<std::function<void()>> dropped;
        // Locked after `dropped` is declared and so unlocked before it is destroyed: its
        // destructors may call Add, which takes the same mutex.
        const std::scoped_lock lock(_mutex);
        dropped.swap(_work);
        _current = nullptr;
    }

    static void Add(std::function<void()> work) {
        const std::scoped_lock lock(_mutex);
        if (_current)
            _current->_work.push_back(std::move(work));
    }

    void Run(Phase phase) override {
        if (phase == Phase::PostedWork) {
            {
                const std::scoped_lock lock(_mutex);
                _now.swap(_work);  // work posted meanwhile waits for the next frame
            }
            for (auto& work : _now) {
                // Caught one by one, so that a failure doesn't keep the rest of the work from
                // running.
                try {
                    work();
                } catch (...) {
                    LogFailure("posted work");
                }
            }
            _now.clear();
        }
        if (phase == Phase::PostedWork || phase == Phase::Routines || phase == Phase::EndOfFrame)
            ResumeDue(phase);
    }

    // Real waits compare with RealTime, the others with Now. A Delay of 250 ms begun at real time
    // 10.0 gets `until` 10.25 and goes on in the first PostedWork phase that has reached it.
    void Await(const TaskWait& wait, std::coroutine_handle<> frame) {
        const bool isReal = wait.realSeconds >= 0.0;
        const Phase phase = isReal                                     ? Phase::PostedWork
                            : wait.wait.kind == Wait::Kind::EndOfFrame ? Phase::EndOfFrame
                                                                       : Phase::Routines;
        const double until = isReal ? Time::RealTime() + wait.realSeconds : Time::Now() + wait.wait.seconds;
        _waiting.push_back({Suspended(frame), phase, isReal, until, Time::Frame(), wait.wait.isOver});
    }

private:
    struct Waiting {
        Suspended frame;
        Phase phase;
        bool isReal;
        double until;
        int from;
        std::function<bool()> isOver;
    };

    void ResumeDue(Phase phase) {
        // All that is due is taken out of `_waiting` before anything resumes, since a resumed
        // coroutine may wait again and add to that list.
        std::vector<Suspended> due = std::move(_due);
        std::erase_if(_waiting, [&](Waiting& each) {
            // A wait begun in this frame is not due before the next one, so a Yield can't go on in
            // the frame that it gives up; only EndOfFrame may still come in the same frame.
            // `isOver` is asked last, once the time is up.
            if (each.phase != phase || (phase != Phase::EndOfFrame && each.from == Time::Frame()) ||
                (each.isReal ? Time::RealTime() : Time::Now()) < each.until || (each.isOver && !each.isOver()))
                return false;
            due.push_back(std::move(each.frame));
            return true;
        });
        for (Suspended& each : due)
            each.Resume();
        due.clear();
        _due = std::move(due);
    }

    // Guards `_current` and `_work`, which any thread may reach through Add. `_waiting` needs no
    // lock: workers get to Await only by way of posted work.
    static inline std::mutex _mutex;
    static inline Posted* _current = nullptr;
    std::vector<std::function<void()>> _work;
    std::vector<std::function<void()>> _now;
    std::vector<Waiting> _waiting;
    std::vector<Suspended> _due;  // empty between the frames: it only keeps its memory
};
const RegisteredPart<Posted> posted;

class Pool {
public:
    ~Pool() {
        {
            const std::scoped_lock lock(_mutex);
            _isEnding = true;
        }
        _hasWork.notify_all();
    }
    void Add(std::coroutine_handle<> frame) {
        const std::scoped_lock lock(_mutex);
        // The threads start with the first frame: 2 where the number of cores is unknown (0), 4
        // where there are 16.
        if (_threads.empty())
            for (unsigned i = 0; i < std::clamp(std::thread::hardware_concurrency(), 2u, 4u); ++i)
                _threads.emplace_back([this] { Work(); });
        _frames.push_back(frame);
        _hasWork.notify_one();
    }

private:
    void Work() {
        for (;;) {
            std::coroutine_handle<> next;
            {
                std::unique_lock lock(_mutex);
                _hasWork.wait(lock, [this] { return _isEnding || !_frames.empty(); });
                // Empty after the wait means that the pool is ending. Frames still queued then are
                // resumed first, and the threads are joined after that.
                if (_frames.empty())
                    return;
                next = _frames.front();
                _frames.pop_front();
            }
            next.resume();
        }
    }

    std::mutex _mutex;
    std::condition_variable _hasWork;
    std::deque<std::coroutine_handle<>> _frames;
    bool _isEnding = false;
    std::vector<std::jthread> _threads;  // last: they are joined before the rest goes
};

}  // namespace

void Post(std::function<void()> work) { Posted::Add(std::move(work)); }

Task<void> Delay(double milliseconds, CancellationToken cancellation) {
    // The delay therefore counts from the next frame, also for a caller on a worker.
    co_await Yield();  // time passes on the main thread
    const double end = Time::RealTime() + milliseconds / 1000.0;
    // The references point into this coroutine's own frame, which lives as long as it is suspended
    // here. Cancelling ends the wait early, and the check below turns that into a failure.
    co_await Until([&] { return cancellation.IsCancelled() || Time::RealTime() >= end; });
    cancellation.ThrowIfCancelled();
}

static std::atomic<bool> worksAtOnce = false;
void WorkAtOnce(bool atOnce) { worksAtOnce = atOnce; }
bool WorksAtOnce() { return worksAtOnce; }

void ToWorker::await_suspend(std::coroutine_handle<> waiting) const {
    if (worksAtOnce)
        return waiting.resume();
    static Pool pool;
    // A worker may resume and even end the coroutine before this returns, so nothing of it may be
    // touched afterwards.
    pool.Add(waiting);
}

void TaskWait::await_suspend(std::coroutine_handle<> waiting) const {
    if (Application::IsMainThread())
        return World::Current().Part<Posted>().Await(*this, waiting);
    // Frames pass on the main thread, so whoever waits for one on a worker goes on there.
    Post([wait = *this, held = std::make_shared<Suspended>(Suspended(waiting))] {
        World::Current().Part<Posted>().Await(wait, held->Release());
    });
}

TaskState::~TaskState() {
    // The failure is copied into the work because this state is gone by the time it runs.
    if (_failure && !_isFailureKnown)
        Post([failure = _failure] {
            try {
                std::rethrow_exception(failure);
            } catch (...) {
                LogFailure("a task that nobody waits for");
            }
        });
}
void TaskState::Abandon() {
    std::coroutine_handle<> waiting;
    {
        const std::scoped_lock lock(_mutex);
        waiting = std::exchange(_waiting, nullptr);
    }
    // Done outside the lock. Destroying an unfinished task's frame abandons its own state in turn,
    // so a whole chain of waiting tasks ends here.
    if (waiting)
        waiting.destroy();
}
bool TaskState::Continue(std::coroutine_handle<> waiting) {
    const std::scoped_lock lock(_mutex);
    // The task may have finished on another thread since `await_ready` was asked. False lets the
    // coroutine go on without suspending.
    if (IsDone())
        return false;
    if (_waiting)
        throw InvalidOperationException("Somebody waits for this task already: share it with a Completion.");
    _waiting = waiting;
    if (Application::IsMainThread())
        _world = World::Current().Number();
    return true;
}
void TaskState::Finish(std::exception_ptr failure) {
    std::coroutine_handle<> waiting;
    {
        const std::scoped_lock lock(_mutex);
        _failure = std::move(failure);
        // Set after the failure, with release order, so that whoever sees the task done also sees
        // how it ended.
        _isDone.store(true, std::memory_order_release);
        waiting = std::exchange(_waiting, nullptr);
    }
    // Resumed outside the lock, as the waiter will ask for Failure, which locks the same mutex.
    if (waiting && _world)
        PostResume(waiting, *_world);
    else if (waiting)
        waiting.resume();
}
std::exception_ptr TaskState::Failure() {
    const std::scoped_lock lock(_mutex);
    _isFailureKnown = true;
    return _failure;
}

}  // namespace Engine
