/*
 * Checks how content ids become server addresses, and when the record of catalogue versions is
 * written again. The address test runs a table of ids under a forced tag, which it blanks at its
 * end because the tag is set through a static call and would outlast the test. The update tests
 * judge by the record file alone: by its text, and by its time of last write, which they set back
 * to play the passing of days.
 */
#include "GameData/Assets/Catalogs.h"

#include "GameData/Assets/ContentAddresses.h"
#include "GameData/Delivery/BuildContentVersion.h"
#include "Tests/Finish.h"
#include "Tests/TestFolders.h"
#include "Tests/TestWorld.h"

#include <filesystem>
#include <fstream>

namespace QARVO::Dunrail {
namespace {

TEST(ContentAddresses, FollowTheScheme) {
    using Kind = ContentLocation::Kind;
    const struct {
        const char* id;
        Kind kind;
        const char* expected;  // behind the server's own address; as it was when it begins with no "/"
    } cases[] = {
        {"qarvo://game/android/1.0.0/catalog_main.json", Kind::ContentCatalogData,
         "/game/android/catalog/2.3.0/catalog_main.json"},
        {"qarvo://game/android/1.0.0/sub/dir/x.bundle", Kind::Bundle, "/game/android/bundle/1.0.0/sub/dir/x.bundle"},
        {"qarvo://game/android/1.0.0", Kind::Bundle, "qarvo://game/android/1.0.0"},
        {"http://elsewhere/a/b/c", Kind::Bundle, "http://elsewhere/a/b/c"},
    };
    // Only catalogue data takes this tag in place of the version in its id: 1.0.0 becomes
    // catalog/2.3.0, while a bundle stays at bundle/1.0.0.
    CDN::SetForceCatalogTag("2.3.0");
    for (const auto& each : cases) {
        const std::string address = CDN::InternalIdTransformFunc({each.id, each.kind});
        const std::string base = each.expected[0] == '/' ? "https://content.invalid/v1.0" : "";
        EXPECT_EQ(address, base + each.expected);
    }
    // A blank tag counts as none, so the id's own 1.0.0 returns.
    CDN::SetForceCatalogTag(" ");
    EXPECT_NE(CDN::InternalIdTransformFunc({cases[0].id, cases[0].kind}).find("/1.0.0/"), std::string::npos);
}

struct CatalogUpdate : testing::Test, TestFolders {
    std::string Update(const std::string& tag) {
        // 604'800 seconds are seven days: a record six days old stays, one of eight is renewed.
        Finish(Catalogs::Update("build", tag, 604'800));
        // A file that doesn't exist reads as "", the same as an empty one.
        std::ifstream record(File());
        return {std::istreambuf_iterator(record), {}};
    }
    std::string File() const { return Persistent() + "/CatalogContentVersions.json"; }

    TestWorld world;
};

TEST_F(CatalogUpdate, ComesWithANewTagAndAfterAWeek) {
    namespace fs = std::filesystem;
    EXPECT_EQ(Update(""), "");
    EXPECT_EQ(Update("1.0.0"), R"({"build":"1.0.0"})");

    const auto days = [&](int count) { return fs::file_time_type::clock::now() - std::chrono::hours(24 * count); };
    const auto wasRenewed = [&] { return fs::last_write_time(File()) > days(1); };
    fs::last_write_time(File(), days(6));
    Update("1.0.0");
    EXPECT_FALSE(wasRenewed());
    // The record is still six days old here, so only the new tag can have renewed it.
    Update("1.1.0");
    EXPECT_TRUE(wasRenewed());
    fs::last_write_time(File(), days(8));
    Update("1.1.0");
    EXPECT_TRUE(wasRenewed());
}

TEST_F(CatalogUpdate, StartsAnewFromABrokenRecord) {
    std::ofstream(File()) << "{broken";
    EXPECT_EQ(Update("1.0.0"), R"({"build":"1.0.0"})");
}

}  // namespace
}  // namespace QARVO::Dunrail
