/*
 * Feeds small coroutines to the worker queue and follows, by the letters they log, when each one
 * runs.
 */
#include "Foundation/Systems/WorkerQueue.h"

#include "Tests/TestWorld.h"

namespace QARVO::Dunrail {
namespace {

using Common::WorkerQueue;
using State = WorkerQueue::Task::TaskState;

// Waits between slices but not after the last, so 3 slices take 2 waits. The log is held by
// reference and must outlive the job.
Engine::Routine Say(std::string& log, char letter, int slices) {
    for (int i = 0; i < slices; ++i) {
        log += letter;
        if (i + 1 < slices)
            co_await Engine::NextFrame();
    }
}
Engine::Routine Fail() {
    throw std::runtime_error("broken job");
    // Not reached, but it makes this function a coroutine, so the exception comes when the job
    // runs.
    co_return;
}

TEST(WorkerQueue, DoesOneJobAfterTheOtherAndOneSliceAtLeastInAFrame) {
    TestWorld world;
    const auto queue = WorkerQueue::Instance();
    // Even without any time to spend, each Process must do one slice, or the queue would stand
    // still.
    queue->MaxTimePerIteration_ms = 0.0f;
    std::string log;
    const auto first = queue->Enqueue(Say(log, 'a', 3));
    const auto second = queue->Enqueue(Say(log, 'b', 1));
    EXPECT_EQ(log, "");
    EXPECT_EQ(first->State, State::Queued);

    queue->Process();
    EXPECT_EQ(log, "a");
    EXPECT_EQ(first->State, State::Executing);

    queue->MaxTimePerIteration_ms = 1000.0f;  // plenty: all the rest comes in one frame
    queue->Process();
    EXPECT_EQ(log, "aaab");
    EXPECT_EQ(first->State, State::Done);
    EXPECT_EQ(second->State, State::Done);
    EXPECT_FALSE(queue->HasQueuedWork());
}

TEST(WorkerQueue, GoesOnAfterAFailedJob) {
    TestWorld world;
    const auto queue = WorkerQueue::Instance();
    std::string log;
    const auto broken = queue->Enqueue(Fail());
    queue->Enqueue(Say(log, 'b', 1));

    // The exception leaves Process, yet the failed job counts as Done, so the next call goes on to
    // the job behind it.
    EXPECT_THROW(queue->Process(), std::runtime_error);
    queue->Process();

    EXPECT_EQ(broken->State, State::Done);
    EXPECT_EQ(log, "b");
}

}  // namespace
}  // namespace QARVO::Dunrail
