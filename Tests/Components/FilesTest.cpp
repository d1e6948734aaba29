/*
 * Checks walking, copying and moving folders, keeping storage inside its root, the wrappers around
 * the file system, and the handling of paths. The tests work on real files in a folder of their
 * own. Put makes a file and Below lists what is there, both with paths that start at that root, so
 * expectations stay short. Many checks are about refusals that keep files from being lost.
 */
#include "Engine/Platform/Exception.h"
#include "Engine/Platform/Files.h"
#include "Foundation/Authoring/EditorOnly.h"
#include "Foundation/Files/SystemWrappers.h"
#include "Tests/TestFolders.h"

#include <gmock/gmock.h>

namespace QARVO::Components::Utilities {
namespace {

namespace fs = std::filesystem;

struct FileTools : testing::Test {
    // Makes the missing folders and writes the file's own short path into it as its text, which a
    // later test relies on. Returns the full path.
    std::string Put(const std::string& path) {
        const fs::path file = root + path;
        fs::create_directories(file.parent_path());
        SystemWrappers::IO::SystemFile::GetWrapper().WriteAllText(file.string(), path);
        return file.string();
    }
    std::vector<std::string> Below(const std::string& folder, const std::string& pattern = "*") {
        std::vector<std::string> found;
        for (const std::string& file : FileUtility::GetFiles(root + folder, pattern))
            found.push_back(file.substr(root.size()));
        return found;
    }

    TestFolders folders;
    // Needs the persistent folder that folders sets up, so it must stay below it.
    std::string root = Engine::Folders::Persistent() + "/tools";
};

TEST_F(FileTools, WalkFoldersLevelByLevelAndNeverInCircles) {
    Put("/a/deep/three.txt");
    Put("/a/two.txt");
    Put("/one.txt");
    Put("/a/picture.png");
    // The link leads from /a back to the root. A walk that followed it without care would never
    // end.
    fs::create_directory_symlink(root, root + "/a/back");
    // The files nearest to the root come first, though they were made in another order.
    EXPECT_EQ(Below("", "*.txt"), (std::vector<std::string>{"/one.txt", "/a/two.txt", "/a/deep/three.txt"}));
    EXPECT_TRUE(Below("/nowhere").empty());
}

TEST_F(FileTools, CopyFoldersWithoutTheDesignersNotes) {
    // Only the exact ending ".meta" is left out. In capitals it counts as an ordinary file and is
    // copied.
    for (const char* path : {"/from/a.txt", "/from/a.meta", "/from/a.META", "/from/sub/b.txt"})
        Put(path);
    FileUtility::DirectoryCopy(root + "/from", root + "/to", true);
    EXPECT_THAT(Below("/to"), testing::UnorderedElementsAre("/to/a.txt", "/to/a.META", "/to/sub/b.txt"));
    EXPECT_THROW(FileUtility::DirectoryCopy(root + "/from", root + "/to", false), fs::filesystem_error)
        << "nothing is overwritten";
    // The target lies inside the source, so the copy would come upon its own results.
    EXPECT_THROW(FileUtility::DirectoryCopy(root + "/from", root + "/from/sub/x", true), Engine::ArgumentException);
    EXPECT_THROW(FileUtility::DirectoryCopy(root + "/none", root + "/x", true), Engine::DirectoryNotFoundException);

    // Where the file system ignores case, both names are the same folder, and the move must still
    // keep all three files.
    FileUtility::MoveDirectory(root + "/to", root + "/TO");
    EXPECT_EQ(Below("/TO").size(), 3u);
}

TEST_F(FileTools, KeepStorageInsideItsFolder) {
    const IO::PersistentDataPathUtility storage(root);
    EXPECT_EQ(storage.CreateStorageLocation("saves/x", "a.bin"), root + "/saves/x/a.bin");
    EXPECT_EQ(storage.CreateStorageLocation("", "a.bin"), root + "/a.bin");
    EXPECT_TRUE(fs::is_directory(root + "/saves/x"));
    // The first two name the root itself, the others lead out of it. Deleting any of them would
    // take more than one storage location.
    for (const char* outside : {"", ".", "..", "saves/../..", "/tmp"})
        EXPECT_THROW(storage.DeleteStorageLocation(outside), Engine::ArgumentException) << outside;
    // "../a.bin" would still be inside the root, but no longer in "saves", and is refused as well.
    for (const char* outside : {"", "../a.bin", "/tmp/a.bin"})
        EXPECT_THROW(storage.CreateStorageLocation("saves", outside), Engine::ArgumentException) << outside;
    EXPECT_TRUE(storage.DeleteStorageLocation("saves"));
    // The second call finds nothing to delete and says so without throwing.
    EXPECT_FALSE(storage.DeleteStorageLocation("saves"));
}

TEST_F(FileTools, WrapTheFileSystem) {
    const std::string path = Put("/a/b.txt");
    const auto& files = SystemWrappers::IO::SystemFile::GetWrapper();
    files.AppendAllText(path, "\r\nend");
    EXPECT_EQ(files.ReadAllLines(path), (std::vector<std::string>{"/a/b.txt", "end"}));
    *files.OpenWrite(path) << "#";
    // Nobody keeps what OpenWrite returned, so the "#" must be on disk by now. It replaces the
    // first slash of "/a/b.txt", and the rest is not cut off.
    EXPECT_EQ(files.ReadAllText(path), "#a/b.txt\r\nend") << "what was there stays";

    const auto info = files.GetInfo(path);
    const auto time = *Engine::DateTime::From(2020, 2, 3, 4, 5, 6, Engine::DateTimeKind::Utc);
    info->SetLastWriteTimeUtc(time);
    EXPECT_EQ(info->LastWriteTimeUtc(), time);
    EXPECT_EQ(info->Extension(), ".txt");
    const auto folder = info->Directory();
    EXPECT_EQ(folder->GetFiles("?.txt").size(), 1u);
    EXPECT_EQ(folder->Parent()->FullName(), root);
    EXPECT_THROW(folder->Delete(), fs::filesystem_error) << "it isn't empty";
    // Moving a file onto itself is refused, as the target already exists.
    EXPECT_THROW(files.Move(path, path), Engine::FileException);
}

TEST(Paths, AreCombinedAndConverted) {
    // A part that starts with a slash drops what came before it, so "a" is gone.
    EXPECT_EQ(PathUtility::CombinePaths("a", "/b", "c"), "/b/c");
    // Backslashes after the scheme must not make a web address look like a local path.
    EXPECT_FALSE(FileUtility::IsLocalPath("https:\\\\example.com"));
    EXPECT_TRUE(FileUtility::IsLocalPath("file://a"));
    EXPECT_EQ(FileUtility::ConvertToPathWithBackSlashes(""), "");
    EXPECT_EQ(EngineMenuItemUtility::ConvertToMenuPathWithArrows("Common/Events"), "Common->Events");
}

}  // namespace
}  // namespace QARVO::Components::Utilities
