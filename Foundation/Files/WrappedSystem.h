/*
 * Declares two styles of access to files and folders: objects that stand for one entry, IFileInfo
 * and IDirectoryInfo, and services that take a path at each call, IFile and IDirectory. The
 * services lead to the objects through GetInfo, CreateDirectory and GetParent, and an object leads
 * to its neighbours through Directory, Parent and the listing methods. An implementation supplies
 * times in UTC only, and the shared bases derive local time from them. Objects and streams come
 * back as unique pointers, so the caller owns each result.
 */
#pragma once

#include "Engine/Platform/DateTime.h"

#include <cstddef>
#include <fstream>
#include <memory>
#include <string>
#include <vector>

/// The device's file system behind interfaces, so that code can be given another one. The game has Engine::Files.
///
/// Patterns know "*" and "?". Texts are UTF-8. Failures are those of the standard library, unchanged.
namespace QARVO::Components::Base::WrappedSystem::IO {

using Engine::DateTime;

enum class SearchOption { TopDirectoryOnly, AllDirectories };
// Counting starts at 1, so a zeroed value names no mode.
enum class FileMode { CreateNew = 1, Create, Open, OpenOrCreate, Truncate, Append };
// The values are bits: Read 1 joined with Write 2 gives ReadWrite 3. Renumbering them would break
// any test by mask.
enum class FileAccess { Read = 1, Write = 2, ReadWrite = 3 };
enum class FileShare { None, Read, Write, ReadWrite };  // files are always shared on this system

using FileStream = std::unique_ptr<std::fstream>;

/// One file or folder.
struct IFileSystemInfo {
    // Virtual because GetFileSystemInfos hands out files and folders as pointers to this base, and
    // deleting one must run the destructor of the real type.
    virtual ~IFileSystemInfo() = default;
    virtual std::string FullName() const = 0;
    virtual std::string Name() const = 0;
    virtual std::string Extension() const = 0;  // with its dot
    virtual bool Exists() const = 0;
    virtual void Delete() = 0;
    // Not pure, so an implementation that reads the file system at each call can leave it out; one
    // that caches has to override it.
    virtual void Refresh() {}  // nothing is remembered

    virtual DateTime CreationTimeUtc() const = 0;
    virtual DateTime LastAccessTimeUtc() const = 0;
    virtual DateTime LastWriteTimeUtc() const = 0;
    virtual void SetCreationTimeUtc(DateTime time) = 0;
    virtual void SetLastAccessTimeUtc(DateTime time) = 0;
    virtual void SetLastWriteTimeUtc(DateTime time) = 0;

    // Local times are not virtual: they convert what the UTC getter returns, so an implementation
    // writes the UTC methods and both views agree.
    DateTime CreationTime() const { return CreationTimeUtc().ToLocal(); }
    DateTime LastAccessTime() const { return LastAccessTimeUtc().ToLocal(); }
    DateTime LastWriteTime() const { return LastWriteTimeUtc().ToLocal(); }
    // The way back: two hours ahead of UTC, a local 14:00 is passed on as 12:00.
    void SetCreationTime(DateTime time) { SetCreationTimeUtc(time.ToUtc()); }
    void SetLastAccessTime(DateTime time) { SetLastAccessTimeUtc(time.ToUtc()); }
    void SetLastWriteTime(DateTime time) { SetLastWriteTimeUtc(time.ToUtc()); }
};

// Declared ahead because folders list files while a file returns its folder; a unique_ptr to a
// type not yet defined is enough for the declarations between.
struct IFileInfo;
struct IDirectoryInfo : IFileSystemInfo {
    using IFileSystemInfo::Delete;
    using Directories = std::vector<std::unique_ptr<IDirectoryInfo>>;
    using Files = std::vector<std::unique_ptr<IFileInfo>>;
    using Entries = std::vector<std::unique_ptr<IFileSystemInfo>>;

    // "None" arrives as a null pointer, so a walk upwards has to test each result before using it.
    virtual std::unique_ptr<IDirectoryInfo> Parent() const = 0;  // none for the root
    virtual std::unique_ptr<IDirectoryInfo> Root() const = 0;
    virtual void Create() = 0;
    virtual std::unique_ptr<IDirectoryInfo> CreateSubdirectory(const std::string& path) = 0;
    virtual void MoveTo(const std::string& newPath) = 0;
    // Declaring this overload would hide the inherited Delete() from callers, were it not for the
    // using line at the top of the struct.
    virtual void Delete(bool recursive) = 0;
    // Default arguments are taken from the type through which the call is made, so an override
    // that states other defaults would act differently when called through its own type.
    virtual Directories GetDirectories(const std::string& pattern = "*",
                                       SearchOption option = SearchOption::TopDirectoryOnly) const = 0;
    virtual Files GetFiles(const std::string& pattern = "*",
                           SearchOption option = SearchOption::TopDirectoryOnly) const = 0;
    // There is no SearchOption here; for a whole tree, a caller descends by itself or joins the
    // results of GetDirectories and GetFiles.
    virtual Entries GetFileSystemInfos(const std::string& pattern = "*") const = 0;
};

struct IFileInfo : IFileSystemInfo {
    // With 64 bits, sizes past 2,147,483,647 bytes still fit.
    virtual std::int64_t Length() const = 0;
    virtual std::string DirectoryName() const = 0;
    virtual std::unique_ptr<IDirectoryInfo> Directory() const = 0;
    virtual bool IsReadOnly() const = 0;
    virtual void SetIsReadOnly(bool isReadOnly) = 0;

    // A returned stream has one owner, and the file closes when that pointer is destroyed. Written
    // text may sit in the stream's buffer until a flush or that close.
    virtual FileStream AppendText() = 0;
    virtual FileStream Create() = 0;
    virtual FileStream CreateText() = 0;
    virtual FileStream Open(FileMode mode, FileAccess access = FileAccess::ReadWrite,
                            FileShare share = FileShare::None) = 0;
    virtual FileStream OpenRead() = 0;
    virtual FileStream OpenText() = 0;
    virtual FileStream OpenWrite() = 0;
    virtual std::unique_ptr<IFileInfo> CopyTo(const std::string& path, bool overwrite = false) = 0;
    virtual void MoveTo(const std::string& path) = 0;
    virtual std::unique_ptr<IFileInfo> Replace(const std::string& destination, const std::string& backup,
                                               bool ignoreMetadataErrors = false) = 0;
    virtual void Encrypt() = 0;
    virtual void Decrypt() = 0;
};

/// Times of files and folders by their paths.
struct IEntryTimes {
    virtual ~IEntryTimes() = default;
    virtual DateTime GetCreationTimeUtc(const std::string& path) const = 0;
    virtual DateTime GetLastAccessTimeUtc(const std::string& path) const = 0;
    virtual DateTime GetLastWriteTimeUtc(const std::string& path) const = 0;
    // Setters are const as well: they change the file system, not this object, and so can be
    // called through the const references that SystemDirectory and SystemFile give out.
    virtual void SetCreationTimeUtc(const std::string& path, DateTime time) const = 0;
    virtual void SetLastAccessTimeUtc(const std::string& path, DateTime time) const = 0;
    virtual void SetLastWriteTimeUtc(const std::string& path, DateTime time) const = 0;

    DateTime GetCreationTime(const std::string& path) const { return GetCreationTimeUtc(path).ToLocal(); }
    DateTime GetLastAccessTime(const std::string& path) const { return GetLastAccessTimeUtc(path).ToLocal(); }
    DateTime GetLastWriteTime(const std::string& path) const { return GetLastWriteTimeUtc(path).ToLocal(); }
    void SetCreationTime(const std::string& path, DateTime time) const { SetCreationTimeUtc(path, time.ToUtc()); }
    void SetLastAccessTime(const std::string& path, DateTime time) const { SetLastAccessTimeUtc(path, time.ToUtc()); }
    void SetLastWriteTime(const std::string& path, DateTime time) const { SetLastWriteTimeUtc(path, time.ToUtc()); }
};

struct IDirectory : IEntryTimes {
    using Paths = std::vector<std::string>;

    virtual std::unique_ptr<IDirectoryInfo> CreateDirectory(const std::string& path) const = 0;
    virtual void Delete(const std::string& path, bool recursive = false) const = 0;
    virtual bool Exists(const std::string& path) const = 0;
    virtual void Move(const std::string& from, const std::string& to) const = 0;
    virtual std::string GetCurrentDirectory() const = 0;
    virtual void SetCurrentDirectory(const std::string& path) const = 0;
    virtual std::string GetDirectoryRoot(const std::string& path) const = 0;
    virtual std::unique_ptr<IDirectoryInfo> GetParent(const std::string& path) const = 0;
    virtual Paths GetLogicalDrives() const = 0;
    // Yields plain paths, where the IDirectoryInfo method of the same name yields owned objects.
    virtual Paths GetDirectories(const std::string& path, const std::string& pattern = "*",
                                 SearchOption option = SearchOption::TopDirectoryOnly) const = 0;
    virtual Paths GetFiles(const std::string& path, const std::string& pattern = "*",
                           SearchOption option = SearchOption::TopDirectoryOnly) const = 0;
    virtual Paths GetFileSystemEntries(const std::string& path, const std::string& pattern = "*") const = 0;
};

struct IFile : IEntryTimes {
    using Lines = std::vector<std::string>;
    using Bytes = std::vector<std::byte>;

    virtual std::unique_ptr<IFileInfo> GetInfo(const std::string& fileName) const = 0;
    virtual bool Exists(const std::string& path) const = 0;
    virtual void Delete(const std::string& path) const = 0;  // nothing when there is none
    virtual void Copy(const std::string& from, const std::string& to, bool overwrite = false) const = 0;
    // Unlike Copy it has no overwrite flag, so a caller who wants to take the place of an existing
    // file needs Replace, or Delete first.
    virtual void Move(const std::string& from, const std::string& to) const = 0;  // never over a file
    virtual void Replace(const std::string& from, const std::string& to, const std::string& backup,
                         bool ignoreMetadataErrors = false) const = 0;

    virtual FileStream Open(const std::string& path, FileMode mode, FileAccess access = FileAccess::ReadWrite,
                            FileShare share = FileShare::None) const = 0;
    virtual FileStream Create(const std::string& path, int bufferSize = 0) const = 0;
    virtual FileStream CreateText(const std::string& path) const = 0;
    virtual FileStream AppendText(const std::string& path) const = 0;
    virtual FileStream OpenRead(const std::string& path) const = 0;
    virtual FileStream OpenText(const std::string& path) const = 0;
    virtual FileStream OpenWrite(const std::string& path) const = 0;

    // The whole content comes back as one value, so memory use grows with the file; OpenRead lets
    // a caller go through a large one in pieces.
    virtual Bytes ReadAllBytes(const std::string& path) const = 0;
    virtual Lines ReadAllLines(const std::string& path) const = 0;
    virtual std::string ReadAllText(const std::string& path) const = 0;
    virtual void WriteAllBytes(const std::string& path, const Bytes& bytes) const = 0;
    virtual void WriteAllLines(const std::string& path, const Lines& lines) const = 0;
    virtual void WriteAllText(const std::string& path, const std::string& text) const = 0;
    virtual void AppendAllText(const std::string& path, const std::string& text) const = 0;
    virtual void Encrypt(const std::string& path) const = 0;
    virtual void Decrypt(const std::string& path) const = 0;
};

}  // namespace QARVO::Components::Base::WrappedSystem::IO
