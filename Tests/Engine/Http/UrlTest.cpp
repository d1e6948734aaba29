/*
 * Checks how a rooted path joins a base URL, which URLs count as absolute, and over which ones
 * secrets may be sent.
 */
#include "Engine/Http/Url.h"

#include "Engine/Platform/Exception.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

TEST(Url, OfARootedPathTakesOnlyTheHost) {
    // Scheme, host and port stay; the base's own path and query go.
    EXPECT_EQ(ResolvedUrl("https://a.test:81/v1.0?x=y", "/v1.0/auth"), "https://a.test:81/v1.0/auth");
    EXPECT_THROW(ResolvedUrl("/v1.0", "/v1.0/auth"), FormatException);
}
TEST(Url, IsAbsoluteWhenItNamesAHost) {
    for (const char* const url : {"https://a.test/v1.0", "http://127.0.0.1:80"})
        EXPECT_TRUE(IsAbsoluteUrl(url)) << url;
    // A scheme without a host is not enough, nor is a scheme other than http and https.
    for (const char* const url : {"", "/v1.0", "https://", "a.test/v1.0", "file:///etc/passwd"})
        EXPECT_FALSE(IsAbsoluteUrl(url)) << url;
}
TEST(Url, IsSafeForSecretsWhereNobodyOnTheWayCanRead) {
    for (const char* const url : {"https://a.test/v1.0", "http://localhost:80/", "http://127.0.0.1", "http://[::1]:80"})
        EXPECT_TRUE(IsSafeForSecrets(url)) << url;
    // The host must match as a whole: before the @ stands only a user name, and the others merely
    // begin like a local host.
    for (const char* const url : {"http://a.test", "http://localhost:x@a.test", "http://localhost.a.test",
                                  "http://127.0.0.1.a.test", "https://", "localhost"})
        EXPECT_FALSE(IsSafeForSecrets(url)) << url;
}

}  // namespace
}  // namespace Engine
