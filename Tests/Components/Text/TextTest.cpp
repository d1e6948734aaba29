/*
 * Checks the text helpers: reading and writing time stamps, appending numbers to a string, cutting
 * and joining texts, and describing an object by its members. Most checks sit at the edges, such
 * as refused input, overflow, rounding that carries, and characters of several bytes.
 */
#include "Foundation/Text/DateTimeUtils.h"
#include "Foundation/Text/StringBuilderExtensions.h"
#include "Foundation/Text/StringUtility.h"
#include "Foundation/Text/ToStringObject.h"

#include <gmock/gmock.h>

namespace QARVO::Components::Utilities {
namespace {

using DateTimeUtilities::DateTimeUtils;

// The input, and the text that the parsed time is expected to give when it is written again.
struct TimeStampCase {
    const char* written;
    const char* meant;
};
// Fractions are kept in steps of 100 nanoseconds, so .123456789 is rounded to .123456800. An
// offset is taken away to reach UTC: 08:09:10+02:00 becomes 06:09:10, and -01:30 adds an hour and
// a half. Refused texts give the start of 1970.
const TimeStampCase timeStampCases[] = {
    {"2023-05-07T08:09:10Z", "2023-05-07T08:09:10.000000000Z"},
    {"2023-05-07t08:09:10.123456789z", "2023-05-07T08:09:10.123456800Z"},
    {"2023:05:07T08:09:10.5Z", "2023-05-07T08:09:10.500000000Z"},
    {"2023-05-07T08:09:10+02:00", "2023-05-07T06:09:10.000000000Z"},
    {"2023-05-07T08:09:10.25-01:30", "2023-05-07T09:39:10.250000000Z"},
    {"2016-12-31T23:59:60Z", "2017-01-01T00:00:00.000000000Z"},
    {"2023-05-07T08:09:10", "1970-01-01T00:00:00.000000000Z"},   // whose clock?
    {"2023-02-30T08:09:10Z", "1970-01-01T00:00:00.000000000Z"},  // no such day
    {"2023-05-07T08:09:10+99999999:00", "1970-01-01T00:00:00.000000000Z"},
    {"2023-05-07T08:09:10.99999999999Z", "1970-01-01T00:00:00.000000000Z"},
    {"yesterday", "1970-01-01T00:00:00.000000000Z"},
    {"", "1970-01-01T00:00:00.000000000Z"},
};
TEST(DateTimeUtils, ReadsTimeStampsAndNeverFails) {
    for (const auto& [written, meant] : timeStampCases) {
        Engine::DateTime time;
        // The result is ignored on purpose, because a refused text must also leave a defined UTC
        // time behind.
        DateTimeUtils::TryParseRFC3339(written, time);
        EXPECT_EQ(DateTimeUtils::ToStringRFC3339(time), meant) << written;
        EXPECT_EQ(time.Kind(), Engine::DateTimeKind::Utc);
    }
}

TEST(StringBuilderExtensions, WritesNumbersInPlace) {
    const auto write = [](auto... arguments) {
        // The text is not empty at the start, which shows that Concat appends and does not
        // overwrite.
        std::string text = ">";
        return StringBuilderExtensions::Concat(text, arguments...);
    };
    EXPECT_EQ(write(0u), ">0");
    // The arguments are value, least width, padding and base: 255 is FF in base 16, filled up to
    // four places.
    EXPECT_EQ(write(255u, 4u, '0', 16u), ">00FF");
    // The sign does not count towards the width of three.
    EXPECT_EQ(write(-5, 3u), ">-005");
    // The magnitude 2147483648 does not fit into a signed 32-bit integer, so simply negating the
    // value would overflow.
    EXPECT_EQ(write(INT32_MIN), ">-2147483648");
    EXPECT_EQ(write(1.05f, 2u), ">1.05");
    EXPECT_EQ(write(-0.5f, 1u), ">-0.5");
    // Rounding the decimals carries over into the whole part: 1.9999 gives 2.00, not 1.100 or
    // 1.99.
    EXPECT_EQ(write(1.9999f, 2u), ">2.00");
    EXPECT_EQ(write(-2.5f, 0u, 2u), ">-03");
    EXPECT_EQ(write(INFINITY), ">-");
    // A whole part that is too large stops at the highest unsigned 64-bit value.
    EXPECT_EQ(write(1e30f, 0u), ">18446744073709551615");

    std::string label = "a longer text than any score";
    const char* const place = label.data();
    EXPECT_EQ(StringBuilderExtensions::CleanAndConcat(label, 1234, 6), "001234");
    // The same address means that the buffer was reused and nothing was allocated for the new
    // text.
    EXPECT_EQ(label.data(), place);
}

TEST(StringUtility, CutsTextsButNeverCharacters) {
    EXPECT_EQ(StringUtility::SafeSubString("abc", 0, 5), "abc");
    EXPECT_EQ(StringUtility::SafeSubString("abc", 1, INT_MAX), "bc");
    // The range runs from -1 up to 1, and the part before the text is cut off. One character is
    // left, not two.
    EXPECT_EQ(StringUtility::SafeSubString("abc", -1, 2), "a");
    EXPECT_EQ(StringUtility::SafeSubString("abc", 3, 1), "");
    EXPECT_EQ(StringUtility::SafeSubString("abc", INT_MIN, 2), "");
    // Positions count characters, not bytes: in UTF-8 the first takes two bytes and the second
    // four.
    EXPECT_EQ(StringUtility::SafeSubString("é🙂x", 0, 2), "é🙂");
    EXPECT_EQ(StringUtility::SafeSubString("é🙂x", 2, 1), "x");
    EXPECT_EQ(StringUtility::SafeSubString("é🙂", 2, 1), "");
    // A negative end counts from the back: 6 - 2 = 4, so places 1 to 3 remain.
    EXPECT_EQ(StringUtility::Slice("runner", 1, -2), "unn");
    EXPECT_ANY_THROW(StringUtility::Slice("runner", 4, 2));
    // A carriage return with its line feed is one break, and a break at the very end still yields
    // an empty last line.
    EXPECT_THAT(StringUtility::SplitStringOnNewlines("a\r\n\nb\r"), testing::ElementsAre("a", "", "b", ""));

    const std::uint8_t bytes[] = {10, 255};
    EXPECT_EQ(FormatUtilities::FormatLowercaseHex(bytes), "0aff");
    const std::string_view paths[] = {"/v1/", "//runs/"};
    EXPECT_EQ(UriExtensions::Append("https://a.example/", paths), "https://a.example/v1/runs/");
}

struct Gate {};
TEST(ToStringObject, ShowsWhatIsMissingInRed) {
    ToStringObject text{Gate()};
    text.AddMember("lanes", std::vector{-1, 0, 1});
    text.AddMember("names", std::vector<std::string>{"", "b"});
    // An empty text as a member counts as missing and turns red, whereas the empty text inside the
    // list above does not.
    text.AddMember("owner", "");
    EXPECT_EQ(text.ToString(), "[Gate (lanes=-1,0,1, names=,b, <color=red>owner=</color>)]");
    // A member name can be used once; the second use throws, whatever its value.
    EXPECT_ANY_THROW(text.AddMember("owner", 1));
}

}  // namespace
}  // namespace QARVO::Components::Utilities
