/*
 * Checks the app's two clocks against a device clock that the tests move by hand: the client's,
 * which keeps a reading for up to a second, and the server's, which is the client's plus a
 * difference.
 */
#include "App/AppTime.h"

#include <gtest/gtest.h>

namespace QARVO::Dunrail {

using Engine::DateTime;
using Engine::TimeSpan;

TEST(ClientTime, IsLookedAtOnceASecond) {
    Engine::ChosenClock device(*DateTime::From(2026, 6, 1, 23, 59, 59), "Europe/Copenhagen");
    const AppTime time;
    const DateTime begun = time.ClientTime();
    EXPECT_EQ(begun, *DateTime::From(2026, 6, 2, 1, 59, 59));
    // Unix time counts from UTC, so Copenhagen's two hours are not in it.
    EXPECT_EQ(time.ClientUnixTime(), 1'780'358'399'000);

    device.Advance(TimeSpan::Milliseconds(900));
    EXPECT_EQ(time.ClientTime(), begun);
    device.Advance(TimeSpan::Milliseconds(600));
    // Once renewed, the time holds the full 1500 ms, not just a whole second.
    EXPECT_EQ(time.ClientTime(), begun + TimeSpan::Milliseconds(1500));
    device.Set(*DateTime::From(2026, 5, 1));  // as when the count of ticks starts over
    EXPECT_EQ(time.ClientToday(), *DateTime::From(2026, 5, 1));
}

TEST(ServerTime, GoesOnWithTheClientClock) {
    Engine::ChosenClock device(*DateTime::From(2026, 6, 1, 12));
    AppTime time;
    EXPECT_EQ(time.ServerTime(), time.ClientTime());

    // This keeps a lead of 3 hours: at 14:00 the server has 17:00, and after going back to 9:00 it
    // has 12:00.
    time.SetServerTime(*DateTime::From(2026, 6, 1, 15));
    device.Advance(TimeSpan::Hours(2));
    EXPECT_EQ(time.ServerTime(), *DateTime::From(2026, 6, 1, 17));
    device.Advance(TimeSpan::Hours(-5));
    EXPECT_EQ(time.ServerTime(), *DateTime::From(2026, 6, 1, 12));
}

}  // namespace QARVO::Dunrail
