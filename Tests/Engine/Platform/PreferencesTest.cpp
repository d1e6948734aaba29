/*
 * Checks that preferences outlast a world, cope with odd or damaged files and don't destroy what
 * they couldn't read. TestFolders comes before TestWorld so that the file outlives each world. A
 * test that needs a certain file writes it before the world starts, and expected errors are
 * announced before the call that raises them.
 */
#include "Engine/Platform/Preferences.h"

#include "Tests/TestFolders.h"
#include "Tests/TestWorld.h"

#include <filesystem>

namespace Engine {
namespace {

using QARVO::Dunrail::TestWorld;

TEST(Preferences, SurviveARestart) {
    const TestFolders folders;
    {
        TestWorld world;
        EXPECT_EQ(Preferences::GetText("language", "none"), "none");
        Preferences::SetText("language", "da");
        Preferences::SetInt("runs", 3);
        // Nothing calls Save here, so quitting has to write the file.
        world.Quit();
    }
    TestWorld world;
    EXPECT_EQ(Preferences::GetText("language"), "da");
    EXPECT_EQ(Preferences::GetInt("runs"), 3);
    Preferences::Delete("runs");
    EXPECT_FALSE(Preferences::Has("runs"));
}

TEST(Preferences, CanBeChangedAfterTheLastOneWasDeleted) {
    const TestFolders folders;
    // Both files leave the language unset: a null value counts as missing and gives the fallback.
    for (const char* stored : {"{}", R"({"language": null})"}) {
        Files::WriteText(folders.Persistent() + "/preferences.json", stored);
        TestWorld world;
        EXPECT_EQ(Preferences::GetText("language", "none"), "none");
        Preferences::SetText("language", "da");
        EXPECT_EQ(Preferences::GetText("language"), "da");
    }
}

TEST(Preferences, PutADamagedFileAsideBeforeTheyTakeItsPlace) {
    for (const char* damaged : {"", "{\"runs\": 3", "\xFF\xFE{\0"}) {
        const TestFolders folders;
        const std::string path = folders.Persistent() + "/preferences.json";
        Files::WriteText(path, damaged);
        TestWorld world;
        Preferences::SetInt("runs", 1);
        Preferences::Save();
        // The old bytes must survive unchanged beside the new file.
        EXPECT_EQ(Files::ReadText(path + ".damaged"), damaged);
        EXPECT_NE(Files::ReadText(path).find("runs"), std::string::npos);
    }
}

TEST(Preferences, LeaveAFileAloneThatCannotBeReadJustNow) {
    const TestFolders folders;
    const std::string path = folders.Persistent() + "/preferences.json";
    Files::WriteText(path, R"({"runs": 3})");
    const std::string aside = path + ".aside";
    std::filesystem::rename(path, aside);
    // The real file waits under another name meanwhile, so it can be put back untouched.
    std::filesystem::create_symlink(path, path);  // a way in a circle: nobody can read it, root included
    TestWorld world;
    world.errors.Expect("can't be read");
    Preferences::SetInt("runs", 1);
    std::filesystem::remove(path);
    std::filesystem::rename(aside, path);
    // The path is readable again and memory holds runs = 1, but what was never read mustn't be
    // overwritten: 3 stays on disk.
    Preferences::Save();
    EXPECT_EQ(Files::ReadText(path), R"({"runs": 3})");
}

TEST(Preferences, CutANumberThatIsTooLarge) {
    const TestFolders folders;
    Files::WriteText(folders.Persistent() + "/preferences.json", R"({"score": 3000000000})");
    TestWorld world;
    // 3000000000 doesn't fit into 32 bits and stops at the largest int rather than wrapping to a
    // negative number.
    EXPECT_EQ(Preferences::GetInt("score"), 2147483647);
}

// The first start saves the rating of the device: a full disk must not keep the game from starting.
TEST(Preferences, HoldWithoutAFolderUntilTheGameEnds) {
    TestWorld world;
    // /dev/null is a device, so no folder can be made below it, not even by root.
    Folders::SetPersistent("/dev/null/no folder");
    world.errors.Expect("isn't kept");
    Preferences::SetInt("Coins", 3);
    EXPECT_NO_THROW(Preferences::Save());
    EXPECT_EQ(Preferences::GetInt("Coins"), 3);
}

}  // namespace
}  // namespace Engine
