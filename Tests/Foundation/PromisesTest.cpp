/*
 * Checks promises and the two things built on them here, a group that waits for several and a
 * retry that repeats a failing call. Handlers run inside Resolve or Reject, or at once if the
 * promise has already settled, so the first two tests need no world. The retry runs on a task host
 * and needs the world to be stepped.
 */
#include "Foundation/Promises/Retriable.h"
#include "Foundation/Promises/WaitGroup.h"
#include "Tests/TestWorld.h"

namespace QARVO::Common {
namespace {

using Text = std::string;
using Answer = DeferredOf<int, Text>;

TEST(APromise, SettlesOnceAndCallsItsHandlersInOrder) {
    const auto answer = std::make_shared<Answer>();
    Text story;
    answer->Then([&](Promise<int, Text>& first) {
        story += "first" + std::to_string(first.Value());
        // Added to a promise that has already settled, so it runs at once, ahead of the second
        // handler that has been waiting longer.
        first.Then([&](Promise<int, Text>&) { story += " inner"; });
    });
    // Handlers added through the base interface stand in the same queue as the typed ones.
    answer->IPromise::Then([&](IPromise&) { story += " second"; });

    answer->Resolve(7);
    // The first outcome stands: a later one is ignored without an error, and Error stays empty.
    answer->Reject("too late");
    answer->Then([&](Promise<int, Text>&) { story += " after"; });

    EXPECT_EQ(story, "first7 inner second after");
    EXPECT_TRUE(answer->Resolved());
    EXPECT_EQ(answer->Error(), "");
}

TEST(APromise, MayLoseItsLastOwnerToAHandler) {
    auto answer = std::make_shared<Answer>();
    int value = 0;
    // Drops the only owner in the middle of Resolve. The promise has to keep itself alive until
    // its last handler has run, or the next one would read freed memory.
    answer->Then([&](Promise<int, Text>&) { answer.reset(); });
    answer->Then([&](Promise<int, Text>& settled) { value = settled.Value(); });
    answer->Resolve(7);
    EXPECT_EQ(value, 7);
}

TEST(AWaitGroup, EndsWithTheFirstRejectionOrWithAll) {
    struct Case {
        const char* settled;  // in order: "+0" resolves the first promise, "-1" rejects the second
        PromiseState state;
        const char* error;
    };
    // The first rejection in time decides, not the first in the list: "-2-0" ends with "2". With
    // "+2+0" the second promise never settles, so the group stays pending.
    for (const Case& each : {Case{"+0-1+2", PromiseState::Rejected, "1"}, Case{"+0+1+2", PromiseState::Resolved, ""},
                             Case{"+2+0", PromiseState::Pending, ""}, Case{"-2-0", PromiseState::Rejected, "2"}}) {
        const auto group = std::make_shared<WaitGroup<Text>>();
        const std::shared_ptr<Answer> answers[] = {std::make_shared<Answer>(), std::make_shared<Answer>(),
                                                   std::make_shared<Answer>()};
        for (const auto& answer : answers)
            group->Add(*answer);
        // Steps two characters at a time, a sign and a digit, so the text must have an even
        // length.
        for (const char* at = each.settled; *at; at += 2) {
            if (*at == '+')
                answers[at[1] - '0']->Resolve(1);
            else
                answers[at[1] - '0']->Reject(Text(1, at[1]));
        }
        // Holds even for "+0+1+2", where all have resolved: the group only resolves once Then is
        // called on it.
        EXPECT_FALSE(group->Resolved()) << "before anybody asked";

        int ends = 0;
        group->Then([&](Promise<WaitGroupEmpty, Text>&) { ++ends; });

        EXPECT_EQ(group->State(), each.state) << each.settled;
        EXPECT_EQ(group->Error(), each.error);
        EXPECT_EQ(ends, each.state == PromiseState::Pending ? 0 : 1);
    }
}

TEST(ARetry, MakesTwoAttemptsMoreThanItsNumberWhileTheErrorIsWorthIt) {
    struct Case {
        int maxRetries;
        bool isWorthIt;
        int attempts;
        int logged;
    };
    // The first attempt and one more are made on top of maxRetries, so 0 gives 2 attempts and 3
    // gives 5. A line is logged for each failure that is followed by another attempt, hence one
    // fewer. An error not worth it ends the matter after the first.
    for (const Case& each : {Case{0, true, 2, 1}, Case{3, true, 5, 4}, Case{3, false, 1, 0}}) {
        Dunrail::TestWorld world;
        int attempts = 0, logged = 0;
        const auto config = Retriable::Make<int, Text>(
            [&]() -> std::shared_ptr<Promise<int, Text>> {
                auto attempt = std::make_shared<Answer>();
                // Numbered, so that the final error tells which attempt it came from: the result
                // must carry the last one.
                attempt->Reject("failure " + std::to_string(++attempts));
                return attempt;
            },
            [&](const Text&) { return each.isWorthIt; }, each.maxRetries, [&](const Text&) { ++logged; });

        const auto result = config.HandleAndReturn(*StepTaskHost::Instance());
        // Gives the host time to make the remaining attempts before they are counted.
        world.Run(0.5f);

        EXPECT_EQ(attempts, each.attempts);
        EXPECT_EQ(logged, each.logged);
        EXPECT_EQ(result->Error(), "failure " + std::to_string(each.attempts));
    }
}

}  // namespace
}  // namespace QARVO::Common
