/*
 * Holds the JSON form of stored identities and credentials, and the form of records in logs, to
 * exact texts. Identities go through Deserialize and Serialize, dates through DateText and
 * ReadDate, and log texts come from the records' own ToString. The tests share no state. Since
 * whole documents are compared, a renamed or reordered field shows up here.
 */
#include "Backend/Accounts/AuthJson.h"

#include "Backend/Accounts/AuthErrors.h"

#include <gtest/gtest.h>

namespace QARVO::Auth::Meta {
namespace {

using Engine::DateTime;
using Engine::DateTimeKind;

TEST(AuthJson, KeepsAnIdentityAsItAlwaysWas) {
    const std::string document =
        R"({"user":{"id":"u1","links":[{"provider":"facebook","id":"1001"},{"provider":"play","id":null}]},)"
        R"("refreshToken":{"token":"r"},"identityToken":{"token":"i","expiresAt":"2025-02-10T12:00:00.0000001Z"}})";
    const auto identity = AuthJson::Deserialize<AuthStoredIdentity>(document);

    EXPECT_EQ(identity.User.ID, "u1");
    EXPECT_EQ(identity.User.Links->at(1), (AuthUserLink{AuthProvider::Play, std::nullopt}));
    // The seventh decimal is a single tick of 100 nanoseconds, so reading must not round to
    // milliseconds.
    EXPECT_EQ(identity.IdentityToken.ExpiresAt, *DateTime::From(2025, 2, 10, 12) + Engine::TimeSpan{1});
    EXPECT_EQ(AuthJson::Serialize(identity), document);
    // Unset values are written as null and not left out, and the unset date has no zone suffix.
    EXPECT_EQ(AuthJson::Serialize(AuthStoredIdentity()),
              R"({"user":{"id":null,"links":null},"refreshToken":{"token":null},)"
              R"("identityToken":{"token":null,"expiresAt":"0001-01-01T00:00:00"}})");
    EXPECT_FALSE(AuthJson::Deserialize<AuthStoredIdentity>("{}").IsValid());
    // Of a repeated name the last value counts, and unknown names are passed over.
    EXPECT_EQ(AuthJson::Deserialize<AuthStoredIdentity>(R"({"user":{"id":"a","id":"b"},"more":[1]})").User.ID, "b");
}

TEST(AuthJson, NeverQuotesWhatItCannotRead) {
    // Three ways to fail next to a token: text that is cut off, a string where an object belongs,
    // and a string that is no date.
    for (const char* const broken : {R"({"refreshToken":{"token":"secret)", R"({"refreshToken":"secret"})",
                                     R"({"identityToken":{"expiresAt":"secret"}})"})
        try {
            AuthJson::Deserialize<AuthStoredIdentity>(broken);
            ADD_FAILURE() << broken;
        } catch (const ParseException& failure) {
            EXPECT_EQ(failure.Message().find("secret"), std::string::npos);
        }
    // A user that is null gives a different exception from malformed text, so a caller that
    // catches only ParseException does not cover it.
    EXPECT_THROW(AuthJson::Deserialize<AuthStoredIdentity>(R"({"user":null})"), Engine::InvalidOperationException);
}

TEST(AuthJson, DatesKnowTheirZone) {
    // Copenhagen is one hour ahead of UTC in February. 12:30 there is 11:30 UTC, and so is 06:00
    // at an offset of -05:30, which is why both texts below give the same date.
    const Engine::ChosenClock clock(*DateTime::From(2025, 2, 10, 0, 0, 0, DateTimeKind::Utc), "Europe/Copenhagen");
    const DateTime local = *DateTime::From(2025, 2, 10, 12, 30, 0, DateTimeKind::Local);
    EXPECT_EQ(AuthJson::DateText(local), "2025-02-10T12:30:00+01:00");
    EXPECT_EQ(AuthJson::ReadDate("2025-02-10T12:30:00+01:00"), local);
    EXPECT_EQ(AuthJson::ReadDate("2025-02-10T06:00:00-05:30"), local);
    EXPECT_EQ(AuthJson::ReadDate("2025-02-10T12:30:00")->Kind(), DateTimeKind::Unspecified);
    // Refused are a date without a time, a day that February does not have, a single decimal and
    // an offset without minutes.
    for (const char* const none :
         {"", "2025-02-10", "2025-02-30T12:30:00Z", "2025-02-10T12:30:00.5Z", "2025-02-10T12:30:00+1"})
        EXPECT_FALSE(AuthJson::ReadDate(none)) << none;
}

// Ten characters of each end are shown. A token of five would be given away whole by that rule, so
// it shows nothing but the dots.
TEST(AuthRecords, ShowLittleOfATokenInLogs) {
    EXPECT_EQ((AuthRefreshToken{"0123456789secret9876543210"}.ToString()), R"(Refresh("0123456789..9876543210"))");
    EXPECT_EQ((AuthRefreshToken{"short"}.ToString()), R"(Refresh(".."))");
    EXPECT_EQ((AuthUser{"u", {{{"FaceBook", "1"}}}}.ToString()), R"(User("u",[Link("facebook","1")]))");
}

TEST(AuthRecords, AreTheSameUserWhateverTheOrderOfLinks) {
    const AuthUserLink a{"facebook", "1"}, b{"play", "2"};
    EXPECT_EQ((AuthUser{"u", {{a, b}}}), (AuthUser{"u", {{b, a}}}));
    EXPECT_NE((AuthUser{"u", {{a, b}}}), (AuthUser{"u", {{a}}}));
    // An absent list of links and an empty one count as equal.
    EXPECT_EQ((AuthUser{"u", {}}), (AuthUser{"u", std::vector<AuthUserLink>()}));
}

TEST(AuthProviderCredentials, ProveSomething) {
    using Credentials = AuthProviderCredentials;
    EXPECT_EQ(AuthJson::Serialize(*Credentials::ForPlay("c").Parameters), R"({"authcode":"c"})");
    // The largest unsigned 64-bit number: it would come out wrong if it passed through a signed
    // integer or a double.
    EXPECT_EQ(AuthJson::Serialize(*Credentials::ForGamecenter("p", "s", "k", "t", ~0ull).Parameters),
              R"({"playerId":"p","verification":{"signature":"s","publicKeyUrl":"k","salt":"t",)"
              R"("timestamp":18446744073709551615}})");
    try {
        // A single space counts as empty. The exception also names the argument, which the check
        // below joins directly to the message.
        Credentials::ForGamecenter("p", " ", "k", "", 1);
        ADD_FAILURE();
    } catch (const Engine::ArgumentException& failure) {
        EXPECT_EQ(failure.Message() + failure.Argument(), "Gamecenter signature is emptysignature");
    }
}

}  // namespace
}  // namespace QARVO::Auth::Meta
