/*
 * Matches file names against wildcards, walks folders, rewrites paths, and copies or moves
 * folders. FileSearch works step by step: its iterator holds a queue of folders still to list and
 * a queue of files found, and refills the second from the first. The asset path conversions start
 * from the process's current folder. The storage functions at the end use LiesInside to refuse
 * names that lead out of ParentPath.
 */
#include "Foundation/Files/FileUtility.h"

#include "Engine/Guid.h"
#include "Engine/Platform/Exception.h"
#include "Engine/Platform/Files.h"
#include "Engine/Types.h"
#include "Foundation/Logging/AppLegacyLoggers.h"

#include <strings.h>

#include <algorithm>

namespace QARVO::Components::Utilities {

namespace fs = std::filesystem;

static const auto& Log() { return Dunrail::AppLegacyLoggers::Instance().Utilities; }

// On a mismatch it goes back only to the latest star, as a longer match for an earlier one would
// gain nothing. The whole name has to fit, and case counts. With "*b" and "abcb" the star first
// takes nothing, then "a"; "b" fits but letters remain, so the star grows to "ab", then "abc", and
// the last "b" ends the match.
bool FitsPattern(std::string_view name, std::string_view pattern) {
    std::size_t n = 0, p = 0, star = pattern.npos, afterStar = 0;
    while (n < name.size()) {
        if (p < pattern.size() && pattern[p] == '*') {
            star = p++;
            afterStar = n;
        } else if (p < pattern.size() && (pattern[p] == '?' || pattern[p] == name[n])) {
            ++p;
            ++n;
        } else if (star != pattern.npos) {  // the last star takes one letter more
            p = star + 1;
            n = ++afterStar;
        } else {
            return false;
        }
    }
    // The name is used up, so what is left of the pattern may only be stars, which can stand for
    // nothing.
    return pattern.find_first_not_of('*', p) == pattern.npos;
}

// The walk

FileSearch::Iterator::Iterator(const FileSearch& search) : _pattern(search._pattern), _folders{search._start} {
    ListNext();
}
FileSearch::Iterator& FileSearch::Iterator::operator++() {
    // Must not be called at the end, where there is no file to drop.
    _files.pop_front();
    ListNext();
    return *this;
}
void FileSearch::Iterator::ListNext() {
    // Passes over folders without a fitting file, so _files stays empty only when no folder is
    // left. The comparison with end() relies on this.
    while (_files.empty() && !_folders.empty()) {
        const std::string folder = std::move(_folders.front());
        _folders.pop_front();
        // One try for each folder: a failure ends the listing of this one only, and what it gave
        // before stays in the queues.
        try {
            for (const fs::directory_entry& entry : fs::directory_iterator(folder)) {
                if (entry.is_directory() && !entry.is_symlink())
                    _folders.push_back(entry.path().string());
                else if (!entry.is_directory() && FitsPattern(entry.path().filename().string(), _pattern))
                    _files.push_back(entry.path().string());
            }
        } catch (const fs::filesystem_error& failure) {
            Log().ErrorFormat("{0}", failure.what());
        }
    }
}

// Paths

std::string FileUtility::ConvertToPathWithBackSlashes(std::string path) {
    std::replace(path.begin(), path.end(), '/', '\\');
    return path;
}
std::string FileUtility::ConvertToPathWithForwardSlashes(std::string path) {
    std::replace(path.begin(), path.end(), '\\', '/');
    return path;
}
std::string FileUtility::ConvertSlashesToSystemSeperatorChar(std::string path) {
    std::replace(path.begin(), path.end(), '/', static_cast<char>(fs::path::preferred_separator));
    return path;
}
bool FileUtility::IsLocalPath(const std::string& path) {
    const std::string address = ConvertToPathWithForwardSlashes(path);
    return !address.starts_with("http://") && !address.starts_with("https://") && !address.starts_with("ftp://");
}

static std::string Fixed(std::string path, bool fixSlashes) {
    return fixSlashes ? FileUtility::ConvertSlashesToSystemSeperatorChar(std::move(path)) : path;
}
std::string FileUtility::CombinePaths(const std::string& pathA, const std::string& pathB,
                                      bool fixSlashesToMatchSystem) {
    return Fixed((fs::path(pathA) / pathB).string(), fixSlashesToMatchSystem);
}
std::string FileUtility::ConvertAbsolutePathToAssetFolderRelativePath(const std::string& absolutePath,
                                                                      bool fixSlashesToMatchSystem) {
    if (absolutePath.empty())
        return "";
    if (!fs::path(absolutePath).is_absolute())
        Log().WarningFormat("The parsed in path '{0}' is not rooted, a rooted path is expected for this convertion.",
                            absolutePath);
    // Works on the texts alone. With "/game" as the current folder, "/game/Assets/a.txt" gives
    // "Assets/a.txt" and "/other/a.txt" gives "../other/a.txt".
    return Fixed(fs::absolute(absolutePath).lexically_relative(fs::current_path()).generic_string(),
                 fixSlashesToMatchSystem);
}
std::string FileUtility::ConvertAssetFolderRelativePathToAbsolutePath(const std::string& assetFolderRelativePath,
                                                                      bool fixSlashesToMatchSystem) {
    if (assetFolderRelativePath.empty())
        return "";
    if (fs::path(assetFolderRelativePath).is_absolute()) {
        Log().WarningFormat("The parsed in path '{0}' is already rooted.", assetFolderRelativePath);
        return Fixed(assetFolderRelativePath, fixSlashesToMatchSystem);
    }
    if (!assetFolderRelativePath.starts_with("Assets"))
        Log().WarningFormat(
            "The parsed in path '{0}' does not start with 'Assets' which is expected for "
            "this path convertion.",
            assetFolderRelativePath);
    return CombinePaths(fs::current_path().string(), assetFolderRelativePath, fixSlashesToMatchSystem);
}

// Folders

std::vector<fs::directory_entry> FileUtility::GetAllFilesInDirectoryRecursive(const std::string& path) {
    std::vector<fs::directory_entry> files;
    // A missing folder gives an empty list, but one that can't be opened on the way throws, unlike
    // in FileSearch.
    if (fs::is_directory(path))
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(path))
            if (!entry.is_directory())
                files.push_back(entry);
    return files;
}

void FileUtility::MoveDirectory(const std::string& path, const std::string& newPath) {
    if (::strcasecmp(path.c_str(), newPath.c_str()) != 0)
        return fs::rename(path, newPath);
    // Through a neighbour: the folder for temporary files may lie on another disk.
    const fs::path between =
        fs::path(path.substr(0, path.find_last_not_of('/') + 1) + "-" + Engine::Guid::New().ToText());
    // The name between was built without the slashes at the end of the path, since "Data/-" and a
    // Guid would lie inside the folder being moved.
    fs::rename(path, between);
    try {
        fs::rename(between, newPath);
    } catch (...) {
        // Restores the old name before the failure reaches the caller. If this fails too, the
        // caller gets this exception instead, and the folder keeps the name between.
        fs::rename(between, path);
        throw;
    }
}

/// Whether the path lies below the folder, and is not the folder itself.
static bool LiesInside(const fs::path& path, const fs::path& folder) {
    // Resolves ".." and existing links before comparing. Against "/save", the path "/save/a" gives
    // "a" and is inside, while "/save/a/../../x" becomes "/x", gives "../x" and is not. Whole
    // parts are compared, so a file named "..a" still counts as inside.
    const fs::path way = fs::weakly_canonical(path).lexically_relative(fs::weakly_canonical(folder));
    return !way.empty() && way != "." && *way.begin() != "..";
}

void FileUtility::DirectoryCopy(const std::string& sourceDirName, const std::string& destDirName, bool copySubDirs) {
    if (!fs::is_directory(sourceDirName))
        throw Engine::DirectoryNotFoundException("Source directory does not exist or could not be found: " +
                                                 sourceDirName);
    // Only a copy with subfolders would come upon its own target and descend into it again and
    // again.
    if (copySubDirs && LiesInside(destDirName, sourceDirName))
        throw Engine::ArgumentException("A folder can't be copied into itself: " + destDirName, "destDirName");
    // Follows both tests, so a refused copy creates no folder.
    fs::create_directories(destDirName);
    for (const fs::directory_entry& entry : fs::directory_iterator(sourceDirName)) {
        const fs::path target = fs::path(destDirName) / entry.path().filename();
        if (!entry.is_directory()) {
            if (entry.path().extension() != ".meta")
                fs::copy_file(entry.path(), target);
        } else if (copySubDirs) {
            DirectoryCopy(entry.path().string(), target.string(), true);
        }
    }
}

std::vector<const Engine::TypeInfo*> FileUtility::GetAllDerivedTypes(const Engine::TypeInfo& type) {
    std::vector<const Engine::TypeInfo*> derived = Engine::Types::DerivedFrom(type);
    // A type doesn't count as derived from itself. Nothing happens when the list doesn't hold it.
    std::erase(derived, &type);
    return derived;
}

// The place where the game may write

namespace IO {

PersistentDataPathUtility::PersistentDataPathUtility() : ParentPath(Engine::Folders::Persistent()) {}

std::string PersistentDataPathUtility::GetStorageLocationDirectory(const std::string& subdirectory) const {
    if (subdirectory.empty())
        return FileUtility::ConvertToPathWithForwardSlashes(ParentPath);
    const fs::path folder = fs::path(ParentPath) / subdirectory;
    // A rooted subdirectory is refused even if it points below ParentPath, because joining it
    // would drop ParentPath.
    if (fs::path(subdirectory).is_absolute() || !LiesInside(folder, ParentPath))
        throw Engine::ArgumentException("The subdirectory must be a relative path. value=" + subdirectory,
                                        "subdirectory");
    return FileUtility::ConvertToPathWithForwardSlashes(folder.string());
}
std::string PersistentDataPathUtility::CreateStorageLocation(const std::string& subdirectory,
                                                             const std::string& filename) const {
    const std::string folder = GetStorageLocationDirectory(subdirectory);
    if (filename.empty())
        throw Engine::ArgumentException("The filename must exist. value=" + filename, "filename");
    const fs::path file = fs::path(folder) / filename;
    if (!LiesInside(file, folder))
        throw Engine::ArgumentException("The filename must not lead out of its folder. value=" + filename, "filename");
    // Comes after all the checks, so a refused name leaves nothing on disk. The file itself is
    // left to the caller.
    fs::create_directories(folder);
    return FileUtility::ConvertToPathWithForwardSlashes(file.string());
}
bool PersistentDataPathUtility::DeleteStorageLocation(const std::string& subdirectory) const {
    if (subdirectory.empty())  // all that the game has ever written
        throw Engine::ArgumentException("The subdirectory must be named.", "subdirectory");
    const std::string folder = GetStorageLocationDirectory(subdirectory);
    // The count includes the folder itself, so deleting an empty one also gives true.
    return fs::is_directory(folder) && fs::remove_all(folder) > 0;
}

}  // namespace IO
}  // namespace QARVO::Components::Utilities
