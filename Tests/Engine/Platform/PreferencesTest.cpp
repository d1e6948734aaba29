#include "Engine/Platform/Preferences.h"

#include "Tests/TestFolders.h"
#include "Tests/TestWorld.h"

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
    for (const char* stored : {"{}", R"({"language": null})"}) {
        Files::WriteText(folders.Persistent() + "/preferences.json", stored);
        TestWorld world;
        EXPECT_EQ(Preferences::GetText("language", "none"), "none");
        Preferences::SetText("language", "da");
        EXPECT_EQ(Preferences::GetText("language"), "da");
    }
}

// The first start saves the rating of the device: a full disk must not keep the game from starting.
TEST(Preferences, HoldWithoutAFolderUntilTheGameEnds) {
    Folders::SetPersistent("/dev/null/no folder");
    {
        TestWorld world;
        world.errors.Expect("isn't kept");
        Preferences::SetInt("Coins", 3);
        EXPECT_NO_THROW(Preferences::Save());
        EXPECT_EQ(Preferences::GetInt("Coins"), 3);
    }
    Folders::SetPersistent("");
}

}  // namespace
}  // namespace Engine
