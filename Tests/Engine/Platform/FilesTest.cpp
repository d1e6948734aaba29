/*
 * Checks what writing leaves on disk: whole files or none, the right owner, and an honest answer
 * on whether a folder can be written in. Each test makes its own TestFolders first and works
 * inside the persistent folder.
 */
#include "Engine/Platform/Exception.h"
#include "Tests/TestFolders.h"

#include <gmock/gmock.h>

#include <sys/stat.h>
#include <unistd.h>

namespace Engine {
namespace {

TEST(AText, IsWrittenWholeOrLeavesNothingBehind) {
    const TestFolders folders;
    const std::string taken = folders.Persistent() + "/scores.json";
    Files::MakeFolders(taken);  // a file can't take the name of a folder

    EXPECT_THROW(Files::WriteText(taken, "12"), FileException);

    // The folder scores.json is still there, so an empty list means that List leaves folders out
    // and that no half-written file remains.
    EXPECT_THAT(Files::List(folders.Persistent()), testing::IsEmpty());
}

TEST(AText, TakesThePlaceOfAnOlderOneOnlyWhenItIsWhole) {
    const TestFolders folders;
    const std::string file = folders.Persistent() + "/scores.json";
    Files::WriteText(file, "old");
    // Opened before the second write, it goes on reading the old file, because the new text
    // arrives as another file under the same name.
    const auto old = Files::Open(file);
    Files::WriteText(file, "new");
    EXPECT_EQ(old->ReadText(), "old") << "written into: a power cut on the way would leave neither";
    EXPECT_EQ(Files::ReadText(file), "new");
}

/// Somebody plays as root in a player's folder. The player must be able to go on.
TEST(AFile, BelongsToTheOwnerOfItsFolder) {
    const TestFolders folders;
    const std::string folder = folders.Persistent(), file = folder + "/profile/new/scores.json";
    constexpr uid_t player = 1234;
    // Only root may give a folder away. Otherwise this fails, and what is made should belong to
    // the user running the test.
    const bool isRoot = chown(folder.c_str(), player, player) == 0;

    Files::MakeFolders(folder + "/profile/new", Access::Owner);
    Files::WriteText(file, "12", Access::Owner);

    // The folder made on the way, profile, counts as well as the last one and the file.
    for (const std::string& made : {folder + "/profile", folder + "/profile/new", file}) {
        struct stat found{};
        EXPECT_EQ(stat(made.c_str(), &found), 0);
        EXPECT_EQ(found.st_uid, isRoot ? player : getuid()) << made;
    }
}

TEST(AFolder, MayBeWrittenInAlsoWhereItHasYetToBeMade) {
    const TestFolders folders;
    const std::string file = folders.Persistent() + "/scores.json";
    Files::WriteText(file, "12");

    EXPECT_TRUE(Files::MayWriteIn(folders.Persistent() + "/profile/new"));
    // A file stands where a folder would be needed, which stops root too.
    EXPECT_FALSE(Files::MayWriteIn(file + "/profile"));  // rights close no folder to root
}

}  // namespace
}  // namespace Engine
