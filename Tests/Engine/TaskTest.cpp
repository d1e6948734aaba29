/*
 * Checks coroutine tasks and what they can wait on: completions, groups, delays, a semaphore and
 * cancellation. The coroutines write into locals of the test, which then settles or cancels what
 * they wait for, steps the world and looks at what was written. A wait that failed shows itself
 * when Result() throws. Locals handed over by reference have to outlive the coroutines that write
 * to them.
 */
#include "Engine/Completion.h"
#include "Engine/Semaphore.h"
#include "Tests/TestWorld.h"

#include <thread>

namespace Engine {
namespace {

using QARVO::Dunrail::TestWorld;

Task<void> Note(Task<int> wait, std::vector<int>& seen) { seen.push_back(co_await wait); }

TEST(Completion, TellsEverybodyTheFirstAnswer) {
    TestWorld world;
    Completion<int> answer;
    std::vector<int> seen;
    Detach(Note(answer.Wait(), seen));
    Detach(Note(answer.Wait(), seen));

    std::vector<bool> settled;
    // Elements in braces are evaluated from left to right, so Settle(7) comes first, and the
    // thread is joined before the world steps.
    std::jthread([&] { settled = {answer.Settle(7), answer.Settle(8), answer.Cancel()}; }).join();
    world.Step(0.1f);
    // The answer is already known, so this wait adds its 7 without a further step.
    Detach(Note(answer.Wait(), seen));

    EXPECT_EQ(settled, (std::vector{true, false, false}));
    EXPECT_EQ(seen, (std::vector{7, 7, 7}));
}

TEST(Task, ThatTwoWaitForTellsTheSecondOfHisMistake) {
    TestWorld world;
    Completion<int> answer;
    std::vector<int> seen;
    const Task<int> shared = answer.Wait();
    Detach(Note(shared, seen));
    // A task serves one waiter: the first gets the 7, this one ends with an exception that
    // Result() throws.
    Task<void> second = Note(shared, seen);

    answer.Settle(7);
    world.Step(0.1f);

    EXPECT_EQ(seen, (std::vector{7}));
    EXPECT_THROW(second.Result(), InvalidOperationException);
}

TEST(Task, OfAGroupKeepsItsResult) {
    TestWorld world;
    Completion<std::string> first, second;
    std::vector<Task<std::string>> tasks{first.Wait(), second.Wait()};
    Task<void> all = WhenAll(tasks);

    second.Settle("b");
    first.Settle("a");
    world.Run(0.1f);

    ASSERT_TRUE(all.IsDone());
    EXPECT_EQ(tasks[0].Result() + tasks[1].Result(), "ab");
}

TEST(Task, EndsWithTheWorldInWhichItWaits) {
    bool wentOn = false;
    std::optional<TestWorld> world(std::in_place);
    Completion<int> answer;
    // The lambda captures nothing because its closure is gone after this statement, while the
    // parameters live on in the coroutine's frame.
    Detach([](Task<int> wait, bool& result) -> Task<void> {
        co_await wait;
        result = true;
    }(answer.Wait(), wentOn));

    // The old world is destroyed here, before the answer comes, and the waiting coroutine must not
    // wake in the new one.
    world.emplace();
    answer.Settle(1);
    world->Run(0.1f);

    EXPECT_FALSE(wentOn);
}

Task<void> Stay(Semaphore door, int id, std::vector<int>& inside, CancellationToken token, Task<void> leave) {
    // This local holds the place until the coroutine ends, so leave decides when the door is free
    // again.
    const auto place = co_await door.Enter(token);
    inside.push_back(id);
    co_await leave;
}

TEST(Semaphore, LetsTheFirstInFirstAndForgetsWhoGaveUp) {
    TestWorld world;
    const Semaphore door(1);
    std::vector<int> inside;
    Completion<void> firstLeaves, othersLeave;
    const CancellationSource parent;
    const CancellationSource second(parent.Token());
    Detach(Stay(door, 1, inside, {}, firstLeaves.Wait()));
    Task<void> givenUp = Stay(door, 2, inside, second.Token(), othersLeave.Wait());
    Detach(Stay(door, 3, inside, {}, othersLeave.Wait()));
    Detach(Stay(door, 4, inside, {}, othersLeave.Wait()));

    // The cancel reaches number 2 through its child token. When 1 leaves, 3 takes the only place
    // and keeps it, so 4 stays outside.
    parent.Cancel();
    world.Run(0.1f);
    EXPECT_EQ(inside, (std::vector{1}));
    EXPECT_THROW(givenUp.Result(), CancelledException);

    firstLeaves.Settle();
    world.Run(0.1f);
    EXPECT_EQ(inside, (std::vector{1, 3}));
}

TEST(Cancellation, EndsADelay) {
    TestWorld world;
    const CancellationSource source;
    Task<void> waiting = Delay(1e9, source.Token());
    source.Cancel();
    world.Run(0.1f);
    EXPECT_THROW(waiting.Result(), CancelledException);
}

TEST(Cancellation, OfAChildLeavesItsParentAlone) {
    const CancellationSource parent;
    const CancellationSource child(parent.Token());
    child.Cancel();
    EXPECT_TRUE(child.Token().IsCancelled());
    EXPECT_FALSE(parent.Token().IsCancelled());
}

}  // namespace
}  // namespace Engine
