/*
 * Checks text formatting, the delivery of log lines to readers and the text of nested exceptions.
 * Format and FormatNumber run while the table is built, before any test starts, and the test only
 * compares the results. The log test subscribes a reader, writes from two threads and ends the
 * subscription before the last line.
 */
#include "Engine/Platform/Log.h"

#include "Engine/Event.h"
#include "Engine/Platform/Exception.h"
#include "Engine/Platform/Format.h"

#include <gmock/gmock.h>

#include <thread>

namespace Engine {

// Has to stay a function of its own with a visible name, since the exception's trace is expected
// to list it.
[[gnu::noinline]] void FailToOpen() { throw Exception("the gate is stuck"); }

namespace {

struct FormatCase {
    std::string text, expected;
};
// Arguments aren't searched for placeholders again, and a placeholder without an argument stays as
// written. D4 counts digits without the sign, so -42 gives -0042, and a negative number that
// rounds to zero loses its minus.
const FormatCase formatCases[] = {
    {Format("{1} of {0}", 3, "two"), "two of 3"},
    {Format("{0}", "{1} stays"), "{1} stays"},
    {Format("{{{0}}} and } and {", true), "{True} and } and {"},
    {Format("{0} {2} {x} {}", 1), "1 {2} {x} {}"},
    {Format("{0:x2}{1:X}{2:X4}", std::uint8_t{10}, -1, 255), "0aFFFFFFFF00FF"},
    {Format("{0:00}:{1:D4}", 7, -42), "07:-0042"},
    {Format("{0} {1}", 0.1f, 1e20), "0.1 1E+20"},
    {FormatNumber(7, "#000"), "007"},
    {FormatNumber(1234, "#000"), "1234"},
    {FormatNumber(2.345, "0.##"), "2.35"},
    {FormatNumber(-0.004, "0.00"), "0.00"},
    {FormatNumber(0.5, "#.00 m"), ".50 m"},
    {FormatNumber(1234567.5, "#,##0"), "1,234,568"},
};
TEST(Format, FillsPlaceholdersAndNeverFails) {
    for (const auto& [text, expected] : formatCases)
        EXPECT_EQ(text, expected);
}

TEST(Log, HandsEachLineToItsReadersOnce) {
    std::vector<std::string> lines;
    Subscription reading = ReadLog([&](const LogLine& line) {
        lines.emplace_back(line.text);
        LogInfo("a reader that logs must not read itself");
    });

    // Joined at once, so the line arrives before the next ones and the list isn't touched by two
    // threads together.
    std::thread([] { EngineLog().Write(LogType::Warning, "Worker", "a stray { brace"); }).join();
    LogException(std::out_of_range("too far"), "the gate");
    LogException(InvalidOperationException("closed"));
    reading.End();
    LogInfo("nobody reads this");

    EXPECT_THAT(lines, testing::ElementsAre("[Worker] a stray { brace", "the gate: too far",
                                            "Engine.InvalidOperationException: closed"));
}

TEST(Exception, TellsWhereItWasMadeAndWhatLedToIt) {
    try {
        try {
            FailToOpen();
        } catch (...) {
            // Caught and passed on as the inner exception, which ToString puts after the arrow
            // along with its trace.
            throw InvalidOperationException("no way out", std::current_exception());
        }
    } catch (const Exception& failure) {
        EXPECT_EQ(failure.Message(), "no way out");
        EXPECT_EQ(MessageOf(failure.Inner()), "the gate is stuck");
        // Compares only the beginning, as the frames below FailToOpen depend on how the test is
        // run.
        EXPECT_THAT(failure.ToString(),
                    testing::StartsWith("Engine.InvalidOperationException: no way out\n ---> "
                                        "Engine.Exception: the gate is stuck\n  at Engine::FailToOpen()\n"));
    }
}

}  // namespace
}  // namespace Engine
