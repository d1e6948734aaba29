/*
 * Reads version texts from a table, good and bad, and compares checksums with known digests.
 */
#include "Foundation/Versions/Version.h"

#include "Foundation/Storage/Checksum.h"
#include "Foundation/Text/StringUtility.h"

#include <gtest/gtest.h>

namespace QARVO::Common {
namespace {

// A text and what must come of it. Patch and build are compared for invalid texts too: "1.b.3"
// still gives patch 3 and "(5)" build 5, though both are written as 0.0.0-invalid (0).
struct VersionCase {
    const char* text;
    bool valid;
    int patch, build;
    const char* tag;
    const char* written;
};
// The tag ends at its dot, so "-rc.4" gives "rc", while the written form keeps "-rc.4" and drops
// the build. A build that is no number, as in "(x)", reads as 0 and leaves the version valid.
const VersionCase versionCases[] = {
    {"1.2.3", true, 3, 0, "", "1.2.3"},
    {"1.2.3-rc.4 (77)", true, 3, 77, "rc", "1.2.3-rc.4"},
    {"1.2.3 (x)", true, 3, 0, "", "1.2.3"},
    {"1.2", false, 0, 0, "", "0.0.0-invalid (0)"},
    {"1.b.3", false, 3, 0, "", "0.0.0-invalid (0)"},
    {"(5)", false, 0, 5, "", "0.0.0-invalid (0)"},
    {"1.2.3)", true, 3, 0, "", "1.2.3"},
    {"", false, 0, 0, "", "0.0.0-invalid (0)"},
};
TEST(Version, ReadsItsText) {
    for (const VersionCase& each : versionCases) {
        const Version version(each.text);
        EXPECT_EQ(version.Valid, each.valid) << each.text;
        EXPECT_EQ(version.Patch, each.patch) << each.text;
        EXPECT_EQ(version.Build, each.build) << each.text;
        EXPECT_EQ(version.Tag, each.tag) << each.text;
        EXPECT_EQ(version.ToString(), each.written) << each.text;
    }
}

TEST(Checksum, GivesTheKnownDigests) {
    const auto hex = [](const auto& digest) {
        return Components::Utilities::FormatUtilities::FormatLowercaseHex(digest);
    };
    EXPECT_EQ(hex(Utility::Checksum::ComputeSHA1("abc")), "a9993e364706816aba3e25717850c26c9cd0d89d");
    EXPECT_EQ(hex(Utility::Checksum::ComputeMD5("")), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(hex(Utility::Checksum::ComputeSHA256("abc")),
              "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
}

}  // namespace
}  // namespace QARVO::Common
