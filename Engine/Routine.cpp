/*
 * Runs coroutines on behalf of components. Start puts a routine into a Running record and takes it
 * to its first wait before it returns; RunRoutines then advances those whose wait is over.
 * Stopping or failing only marks a record as ended, so that places in _routines hold while loops
 * go over it. The sweep at the end of RunRoutines moves such records to _endedRoutines, from which
 * Start takes them again.
 */
#include "Engine/Routine.h"

#include "Engine/Platform/Log.h"
#include "Engine/Recycled.h"
#include "Engine/World.h"

#include <algorithm>

namespace Engine {

void* Routine::promise_type::operator new(std::size_t size) { return TakeBlock(size); }
void Routine::promise_type::operator delete(void* frame, std::size_t size) { GiveBlockBack(frame, size); }

// Goes to the innermost awaited routine first. While that has more to do, the outer ones stay
// where they are; once it ends or throws, the one that awaited it resumes within the same step.
bool Routine::Step() {
    promise_type& promise = _frame.promise();
    if (promise.inner) {
        try {
            if (promise.inner->Step())
                return true;
        } catch (...) {
            promise.innerFailure = std::current_exception();  // surfaces where it was awaited
        }
        promise.inner.reset();
    }
    // Resuming a finished coroutine is undefined, hence the test.
    if (_frame.done())
        return false;
    // Cleared first, so that the previous wait can't be taken for a new one.
    promise.waitsFor = {};
    _frame.resume();
    if (promise.failure)
        std::rethrow_exception(std::exchange(promise.failure, nullptr));
    return !_frame.done();
}
const Wait& Routine::WaitsFor() const {
    const promise_type& promise = _frame.promise();
    return promise.inner ? promise.inner->WaitsFor() : promise.waitsFor;
}

RoutineHandle Start(Component& host, Routine routine) {
    World& world = World::Current();
    if (!host.Handle().IsAlive())
        return {};  // its last hook has come too late for this
    if (!host.Object().IsActiveInTree()) {
        LogError("a routine was started on \"" + host.Name() + "\", which is not active");
        return {};
    }
    auto& ended = world._endedRoutines;  // each coin that flies to a magnet starts one
    if (ended.empty())
        ended.push_back(std::make_unique<World::Running>());
    world._routines.push_back(std::move(ended.back()));
    ended.pop_back();
    // The reference survives growth of _routines during Advance, because the vector holds pointers
    // to the records.
    World::Running& running = *world._routines.back();
    running.id = ++world._lastRoutine;
    running.host = &host;
    running.routine.emplace(std::move(routine));
    const std::uint64_t id = running.id;
    world.Advance(running);
    return RoutineHandle(id);
}

void StopAll(Component& host) { World::Current().StopRoutines(host); }
void World::StopRoutines(Component& host) {
    // The flag spares components that have run no routine since the last stop the search through
    // the list.
    if (!std::exchange(host._hasRoutines, false))
        return;
    // By index, since destroying a coroutine runs the destructors of its locals, and these may
    // start routines and so grow the vector.
    for (std::size_t i = 0; i < _routines.size(); ++i)
        if (_routines[i]->host == &host)
            End(*_routines[i]);
}
/// A routine that ends itself goes on to its next wait first.
void World::End(Running& running) {
    // A coroutine must not be destroyed while it runs. One that is stepping only gets the mark;
    // Advance sees it after the step and calls End again.
    running.ended = true;
    if (!running.isStepping)
        running.routine.reset();
}

bool RoutineHandle::IsRunning() const {
    if (_id == 0 || !World::IsRunning())
        return false;
    const auto& all = World::Current()._routines;
    // An ended record stays in the list until the sweep, so its id alone doesn't prove that it
    // runs.
    return std::any_of(all.begin(), all.end(), [this](const auto& each) { return each->id == _id && !each->ended; });
}
void RoutineHandle::Stop() {
    if (_id == 0 || !World::IsRunning())
        return;
    World& world = World::Current();
    for (std::size_t i = 0; i < world._routines.size(); ++i)
        if (world._routines[i]->id == _id)
            world.End(*world._routines[i]);
}

void World::Advance(Running& running) {
    bool more = false;
    // Set before the step, so that a StopAll from within the routine finds it.
    running.host->_hasRoutines = true;
    running.isStepping = true;
    // If Step throws, more stays false and the routine ends below.
    Guard(*running.host, "routine", [&] { more = running.routine->Step(); });
    running.isStepping = false;
    if (!more || running.ended)
        return End(running);
    running.wait = running.routine->WaitsFor();
    // The frame is noted so that a wait begun in frame 10 is over in frame 11 at the earliest,
    // even one of 0 seconds.
    running.from = Time::Frame();
    running.until = Time::_now + running.wait.seconds;
}

void World::RunRoutines(bool atEndOfFrame) {
    const auto isDue = [atEndOfFrame](const Running& running) {
        switch (running.wait.kind) {
            case Wait::Kind::EndOfFrame:
                return atEndOfFrame;
            case Wait::Kind::NextFrame:
                return !atEndOfFrame && running.from < Time::Frame();
            case Wait::Kind::Seconds:
                return !atEndOfFrame && running.from < Time::Frame() && !(Time::_now < running.until);
            case Wait::Kind::Until:
                return !atEndOfFrame && running.from < Time::Frame() && running.wait.isOver();
        }
        return false;
    };
    // Routines started during this pass have already had their first step in Start, so they are
    // left for the next call.
    const std::size_t count = _routines.size();
    for (std::size_t i = 0; i < count; ++i) {
        Running& running = *_routines[i];
        if (running.ended)
            continue;
        // hasFailed stays true if the condition throws, and the routine is ended instead of being
        // asked again in each frame.
        bool isNext = false, hasFailed = true;
        Guard(*running.host, "routine", [&] {
            isNext = isDue(running);
            hasFailed = false;
        });
        if (hasFailed)
            End(running);
        else if (isNext)
            Advance(running);
    }
    // Living records swap forward past the ended ones: A, B, C with B ended become A, C, B, and
    // the tail is then taken off.
    std::size_t lasting = 0;  // they keep their order
    for (auto& each : _routines)
        if (!each->ended)
            std::swap(_routines[lasting++], each);
    // Marks where the newly ended begin; the waits of those before it are already cleared.
    std::size_t cleaned = _endedRoutines.size();
    for (; _routines.size() > lasting; _routines.pop_back())
        _endedRoutines.emplace_back(std::move(_routines.back()))->ended = false;
    // What they waited for goes last: its end may start others, which take the memory of these.
    for (; cleaned < _endedRoutines.size(); ++cleaned)
        const Wait goes = std::exchange(_endedRoutines[cleaned]->wait, {});
}

}  // namespace Engine
