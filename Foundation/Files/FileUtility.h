#pragma once

#include <deque>
#include <filesystem>
#include <iterator>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {
struct TypeInfo;
}

namespace QARVO::Components::Utilities {

/// Whether a name fits a pattern with "*" (any letters) and "?" (any one).
bool FitsPattern(std::string_view name, std::string_view pattern);

/// Walks the files below a folder level by level, and lists each folder only when its turn comes.
///
/// What can't be listed is logged and left out. Links to folders are not followed: they may lead back.
class FileSearch {
public:
    FileSearch(std::string directoryPath, std::string fileSearchPattern)
        : _start(std::move(directoryPath)), _pattern(std::move(fileSearchPattern)) {}

    class Iterator {
    public:
        explicit Iterator(const FileSearch& search);
        const std::string& operator*() const { return _files.front(); }
        Iterator& operator++();
        bool operator==(std::default_sentinel_t) const { return _files.empty(); }

    private:
        void ListNext();

        std::string _pattern;
        std::deque<std::string> _folders;
        std::deque<std::string> _files;  // of the present folder, the current one first
    };
    Iterator begin() const { return Iterator(*this); }
    std::default_sentinel_t end() const { return {}; }

private:
    std::string _start, _pattern;
};

/// Paths and folders, for SystemFile and the designers' tools. The game has Engine::Files.
struct FileUtility {
    static constexpr const char* LocalPathPrefix = "file://";

    static std::string ConvertToPathWithBackSlashes(std::string path);
    static std::string ConvertToPathWithForwardSlashes(std::string path);
    static std::string ConvertSlashesToSystemSeperatorChar(std::string path);
    static bool IsLocalPath(const std::string& path);

    /// A rooted second path replaces the first.
    static std::string CombinePaths(const std::string& pathA, const std::string& pathB,
                                    bool fixSlashesToMatchSystem = true);
    static std::string ConvertAbsolutePathToAssetFolderRelativePath(const std::string& absolutePath,
                                                                    bool fixSlashesToMatchSystem = true);
    static std::string ConvertAssetFolderRelativePathToAbsolutePath(const std::string& assetFolderRelativePath,
                                                                    bool fixSlashesToMatchSystem = true);

    static FileSearch GetFiles(std::string directoryPath, std::string fileSearchPattern) {
        return {std::move(directoryPath), std::move(fileSearchPattern)};
    }
    static std::vector<std::filesystem::directory_entry> GetAllFilesInDirectoryRecursive(const std::string& path);

    /// Also when only the case of letters changes, which some file systems refuse in one step.
    static void MoveDirectory(const std::string& path, const std::string& newPath);
    /// Never overwrites a file, and leaves out those that end in ".meta".
    static void DirectoryCopy(const std::string& sourceDirName, const std::string& destDirName, bool copySubDirs);

    static std::vector<const Engine::TypeInfo*> GetAllDerivedTypes(const Engine::TypeInfo& type);
};

/// Nothing uses it yet.
struct PathUtility {
    /// A rooted part begins anew.
    template <class... P>
    static std::string CombinePaths(const P&... parts) {
        std::filesystem::path path;
        ((path /= std::filesystem::path(parts)), ...);
        return path.string();
    }
};

/// Copies of the designers' tools. The game copies nothing and says so.
struct CopyFolderUtility {
    enum class CopyMode { OverwriteParentAndKeepChildren = 0, OverwriteParentAndChildren = 2 };
    static bool CopyFolder(const std::string&, const std::string&, CopyMode) { return false; }
    static bool CopyFilesInFolder(const std::string&, const std::string&, bool, bool = true) { return false; }
};

namespace IO {

/// Folders below one place, by default the one where the game may write. Nothing uses it yet.
class PersistentDataPathUtility {
public:
    PersistentDataPathUtility();
    explicit PersistentDataPathUtility(std::string fullPath) : ParentPath(std::move(fullPath)) {}

    std::string ParentPath;

    // A subdirectory that is rooted, or that does not lie inside ParentPath, is an ArgumentException.
    std::string GetStorageLocationDirectory(const std::string& subdirectory) const;
    std::string CreateStorageLocation(const std::string& subdirectory, const std::string& filename) const;
    bool DeleteStorageLocation(const std::string& subdirectory) const;  // false when there is none
};

}  // namespace IO
}  // namespace QARVO::Components::Utilities
