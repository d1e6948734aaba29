/*
 * Carries out the file and folder interfaces on Linux, with std::filesystem, file streams and two
 * system calls for times. Directories and Files answer by path and keep no state, while
 * DirectoryInfo and FileInfo hold one absolute path and pass work on to them. The functions of
 * Files that read, write or append all go through Open, which turns a mode and an access into a
 * stream. Failures come out as exceptions of std::filesystem or of the engine.
 */
#include "Foundation/Files/SystemWrappers.h"

#include "Engine/Platform/Exception.h"
#include "Foundation/Files/FileUtility.h"

#include <fcntl.h>
#include <sys/stat.h>

#include <filesystem>
#include <iterator>

namespace QARVO::Components::Utilities::SystemWrappers::IO {
namespace {

namespace fs = std::filesystem;
using namespace Base::WrappedSystem::IO;

// Times

[[noreturn]] void Fail(const char* what, const std::string& path) {
    // Call it right after the failed step: the reason is taken from errno, which later calls may
    // change.
    throw fs::filesystem_error(what, path, std::error_code(errno, std::generic_category()));
}

DateTime TimeOf(const std::string& path, statx_timestamp statx::* which) {
    struct statx all{};
    // One call fetches every time, and the member pointer picks the one wanted. The time of
    // creation isn't among the basic values and has to be asked for by its own flag. With flags of
    // 0, a link gives the times of its target.
    if (::statx(AT_FDCWD, path.c_str(), 0, STATX_BASIC_STATS | STATX_BTIME, &all) != 0)
        Fail("can't read the times", path);
    const auto& time = all.*which;
    // A tick is 100 nanoseconds, so 250 nanoseconds count as 2 ticks and the rest is dropped.
    return DateTime::UnixEpoch() +
           Engine::TimeSpan{time.tv_sec * Engine::TimeSpan::TicksPerSecond + time.tv_nsec / 100};
}
timespec ToTimespec(DateTime time) {
    const std::int64_t ticks = (time - DateTime::UnixEpoch()).ticks;
    const std::int64_t second = Engine::TimeSpan::TicksPerSecond;
    // Division rounds towards zero, but the nanoseconds of a timespec must not be negative, so
    // times before 1970 need one second less. For -1 tick, the quotient 0 becomes -1, and the rest
    // is 9,999,999 ticks, or 999,999,900 nanoseconds.
    const std::int64_t seconds = ticks / second - (ticks % second < 0 ? 1 : 0);
    return {seconds, (ticks - seconds * second) * 100};
}
void SetTimes(const std::string& path, timespec access, timespec write) {
    const timespec times[] = {access, write};
    // The system expects the access time first and the write time second.
    if (::utimensat(AT_FDCWD, path.c_str(), times, 0) != 0)
        Fail("can't set the times", path);
}
// Tells utimensat to leave this time alone, so one can be set without reading and writing back the
// other.
constexpr timespec unchanged{0, UTIME_OMIT};

/// The six operations on times, for an interface that asks by path.
template <class I>
class WithTimes : public I {
public:
    DateTime GetCreationTimeUtc(const std::string& path) const override { return TimeOf(path, &statx::stx_btime); }
    DateTime GetLastAccessTimeUtc(const std::string& path) const override { return TimeOf(path, &statx::stx_atime); }
    DateTime GetLastWriteTimeUtc(const std::string& path) const override { return TimeOf(path, &statx::stx_mtime); }
    void SetCreationTimeUtc(const std::string&, DateTime) const override {
        throw Engine::NotSupportedException("This system doesn't let anybody change when a file was made.");
    }
    void SetLastAccessTimeUtc(const std::string& path, DateTime time) const override {
        SetTimes(path, ToTimespec(time), unchanged);
    }
    void SetLastWriteTimeUtc(const std::string& path, DateTime time) const override {
        SetTimes(path, unchanged, ToTimespec(time));
    }
};

// Files and folders by their paths

enum class Wanted { Files, Directories, Both };

// The pattern chooses what is returned, not where the walk goes: files below a folder whose own
// name doesn't fit are still found. The results begin with the path as it was given, so a relative
// path gives relative results. A folder that can't be listed throws.
std::vector<std::string> List(const std::string& path, const std::string& pattern, SearchOption option, Wanted wanted) {
    std::vector<std::string> found;
    const auto take = [&](const fs::directory_entry& entry) {
        // For Files the right side is false, so everything that isn't a folder passes; for
        // Directories it is true, and only folders do.
        const bool isWanted = wanted == Wanted::Both || entry.is_directory() == (wanted == Wanted::Directories);
        if (isWanted && FitsPattern(entry.path().filename().string(), pattern))
            found.push_back(entry.path().string());
    };
    if (option == SearchOption::AllDirectories)
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(path))
            take(entry);
    else
        for (const fs::directory_entry& entry : fs::directory_iterator(path))
            take(entry);
    return found;
}

class Directories final : public WithTimes<IDirectory> {
public:
    std::unique_ptr<IDirectoryInfo> CreateDirectory(const std::string& path) const override {
        fs::create_directories(path);
        return SystemDirectoryInfo(path);
    }
    void Delete(const std::string& path, bool recursive) const override {
        // Tested first because remove and remove_all pass over a missing path in silence and would
        // delete a plain file. Without recursive, a folder that still holds something makes remove
        // throw.
        if (!fs::is_directory(path))
            throw Engine::DirectoryNotFoundException("There is no folder " + path);
        if (recursive)
            fs::remove_all(path);
        else
            fs::remove(path);
    }
    bool Exists(const std::string& path) const override { return fs::is_directory(path); }
    void Move(const std::string& from, const std::string& to) const override { fs::rename(from, to); }
    std::string GetCurrentDirectory() const override { return fs::current_path().string(); }
    void SetCurrentDirectory(const std::string& path) const override { fs::current_path(path); }
    std::string GetDirectoryRoot(const std::string& path) const override {
        return fs::absolute(path).root_path().string();
    }
    std::unique_ptr<IDirectoryInfo> GetParent(const std::string& path) const override {
        // Null for the root, which has no parent.
        return SystemDirectoryInfo(path)->Parent();
    }
    Paths GetLogicalDrives() const override { return {"/"}; }
    Paths GetDirectories(const std::string& path, const std::string& pattern, SearchOption option) const override {
        return List(path, pattern, option, Wanted::Directories);
    }
    Paths GetFiles(const std::string& path, const std::string& pattern, SearchOption option) const override {
        return List(path, pattern, option, Wanted::Files);
    }
    Paths GetFileSystemEntries(const std::string& path, const std::string& pattern) const override {
        return List(path, pattern, SearchOption::TopDirectoryOnly, Wanted::Both);
    }
};

class Files final : public WithTimes<IFile> {
public:
    std::unique_ptr<IFileInfo> GetInfo(const std::string& fileName) const override { return SystemFileInfo(fileName); }
    bool Exists(const std::string& path) const override { return fs::is_regular_file(path); }
    void Delete(const std::string& path) const override {
        // Without this test, remove would delete an empty folder. A missing file is no error.
        if (fs::is_directory(path))
            throw Engine::FileException(path + " is a folder");
        fs::remove(path);
    }
    void Copy(const std::string& from, const std::string& to, bool overwrite) const override {
        fs::copy_file(from, to, overwrite ? fs::copy_options::overwrite_existing : fs::copy_options::none);
    }
    void Move(const std::string& from, const std::string& to) const override {
        // A rename would replace an existing target without a word.
        if (fs::exists(to))
            throw Engine::FileException("there is a file " + to + " already");
        fs::rename(from, to);
    }
    void Replace(const std::string& from, const std::string& to, const std::string& backup, bool) const override {
        if (!fs::is_regular_file(to))
            throw Engine::FileNotFoundException("There is no file to replace: " + to, to);
        // The backup is a copy, so the target stays in place until the rename puts the new file
        // there in one step. An older backup is overwritten. If the rename fails, the target is
        // unchanged but the backup has been made.
        if (!backup.empty())
            Copy(to, backup, true);
        fs::rename(from, to);
    }

    FileStream Open(const std::string& path, FileMode mode, FileAccess access, FileShare) const override {
        // Stream flags can't express every mode, so the modes that depend on whether the file
        // exists are settled before the stream is opened. The share argument is not used: nothing
        // is locked.
        const bool isThere = fs::exists(path);
        if (mode == FileMode::CreateNew && isThere)
            throw Engine::FileException("there is a file " + path + " already");
        if ((mode == FileMode::Open || mode == FileMode::Truncate) && !isThere)
            throw Engine::FileNotFoundException("There is no file " + path, path);
        // This temporary stream creates or empties the file and closes at once. The stream below
        // depends on it, as opening with in and out doesn't create a missing file.
        if (!isThere || mode == FileMode::Create || mode == FileMode::Truncate)
            std::ofstream(path, std::ios::binary | std::ios::trunc);
        auto how = std::ios::binary;
        if (access != FileAccess::Write)
            how |= std::ios::in;
        // Opening with out alone would empty the file, so in is added even for writing only.
        // OpenOrCreate on a file holding "abcdef", followed by writing "XY", therefore leaves
        // "XYcdef". With app, each write goes to the end.
        if (access != FileAccess::Read)
            how |= mode == FileMode::Append ? std::ios::app : std::ios::in | std::ios::out;
        auto stream = std::make_unique<std::fstream>(path, how);
        if (!*stream)
            Fail("can't open the file", path);
        return stream;
    }
    FileStream Create(const std::string& path, int) const override {
        return Open(path, FileMode::Create, FileAccess::ReadWrite, FileShare::None);
    }
    FileStream CreateText(const std::string& path) const override { return Create(path, 0); }
    FileStream AppendText(const std::string& path) const override {
        return Open(path, FileMode::Append, FileAccess::Write, FileShare::None);
    }
    FileStream OpenRead(const std::string& path) const override {
        return Open(path, FileMode::Open, FileAccess::Read, FileShare::Read);
    }
    FileStream OpenText(const std::string& path) const override { return OpenRead(path); }
    FileStream OpenWrite(const std::string& path) const override {
        return Open(path, FileMode::OpenOrCreate, FileAccess::Write, FileShare::None);
    }

    std::string ReadAllText(const std::string& path) const override {
        const FileStream stream = OpenRead(path);
        // Reads the raw buffer, so white space and line ends come through unchanged.
        return {std::istreambuf_iterator<char>(*stream), {}};
    }
    Bytes ReadAllBytes(const std::string& path) const override {
        const std::string all = ReadAllText(path);
        const auto* const first = reinterpret_cast<const std::byte*>(all.data());
        return {first, first + all.size()};
    }
    Lines ReadAllLines(const std::string& path) const override {
        const FileStream stream = OpenRead(path);
        Lines lines;
        // The loop stores a line after its body has run, so a '\r' is already gone by then.
        // "a\r\nb\n" gives "a" and "b": the last line end adds no empty line, and an empty file
        // gives no lines.
        for (std::string line; std::getline(*stream, line); lines.push_back(line))
            if (line.ends_with('\r'))
                line.pop_back();
        return lines;
    }
    void WriteAllText(const std::string& path, const std::string& text) const override {
        // The stream is a temporary that lives until Write returns, and then closes the file.
        Write(*Create(path, 0), text, path);
    }
    void WriteAllBytes(const std::string& path, const Bytes& bytes) const override {
        WriteAllText(path, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
    }
    void WriteAllLines(const std::string& path, const Lines& lines) const override {
        std::string text;
        // The last line gets its '\n' too, which ReadAllLines takes as an end and not as one more
        // line.
        for (const std::string& line : lines)
            text += line + '\n';
        WriteAllText(path, text);
    }
    void AppendAllText(const std::string& path, const std::string& text) const override {
        // Append mode creates a missing file, so the first call needs no preparation.
        Write(*AppendText(path), text, path);
    }
    void Encrypt(const std::string&) const override { RefuseEncryption(); }
    void Decrypt(const std::string&) const override { RefuseEncryption(); }

private:
    static void Write(std::fstream& stream, const std::string& text, const std::string& path) {
        // Flushes here so that a full disk, for example, is noticed now; a stream that closes in
        // its destructor reports nothing.
        if (!(stream << text << std::flush))
            Fail("can't write the file", path);
    }
    [[noreturn]] static void RefuseEncryption() {
        throw Engine::NotSupportedException("This system encrypts no single files.");
    }
};

// Files and folders as objects

const IFile& AllFiles() { return SystemFile::GetWrapper(); }

/// What files and folders have in common.
template <class I>
class SystemFileSystemInfo : public I {
public:
    // Made absolute once, so a later change of the current folder doesn't make the object point
    // elsewhere. Whether the path exists isn't tested, so an object can stand for something still
    // to be created.
    explicit SystemFileSystemInfo(const std::string& path) : _path(fs::absolute(path)) {}

    std::string FullName() const override { return _path.string(); }
    std::string Name() const override { return _path.filename().string(); }
    std::string Extension() const override { return _path.extension().string(); }

    // Nothing is remembered: each question goes to the disk again and throws if the path is gone.
    DateTime CreationTimeUtc() const override { return AllFiles().GetCreationTimeUtc(FullName()); }
    DateTime LastAccessTimeUtc() const override { return AllFiles().GetLastAccessTimeUtc(FullName()); }
    DateTime LastWriteTimeUtc() const override { return AllFiles().GetLastWriteTimeUtc(FullName()); }
    void SetCreationTimeUtc(DateTime time) override { AllFiles().SetCreationTimeUtc(FullName(), time); }
    void SetLastAccessTimeUtc(DateTime time) override { AllFiles().SetLastAccessTimeUtc(FullName(), time); }
    void SetLastWriteTimeUtc(DateTime time) override { AllFiles().SetLastWriteTimeUtc(FullName(), time); }

protected:
    fs::path _path;
};

class DirectoryInfo final : public SystemFileSystemInfo<IDirectoryInfo> {
public:
    using SystemFileSystemInfo::SystemFileSystemInfo;

    bool Exists() const override { return fs::is_directory(_path); }
    void Delete() override { Delete(false); }
    void Delete(bool recursive) override { SystemDirectory::GetWrapper().Delete(FullName(), recursive); }
    std::unique_ptr<IDirectoryInfo> Parent() const override {
        // Ends a climb from parent to parent: "/" has nothing after its root and gives null.
        return _path.has_relative_path() ? SystemDirectoryInfo(_path.parent_path().string()) : nullptr;
    }
    std::unique_ptr<IDirectoryInfo> Root() const override { return SystemDirectoryInfo(_path.root_path().string()); }
    void Create() override { fs::create_directories(_path); }
    std::unique_ptr<IDirectoryInfo> CreateSubdirectory(const std::string& path) override {
        return SystemDirectory::GetWrapper().CreateDirectory((_path / path).string());
    }
    void MoveTo(const std::string& newPath) override {
        fs::rename(_path, newPath);
        // Changed only after the rename has worked, so after a failure the object still names the
        // old place.
        _path = fs::absolute(newPath);
    }
    IDirectoryInfo::Directories GetDirectories(const std::string& pattern, SearchOption option) const override {
        IDirectoryInfo::Directories all;
        for (const std::string& path : List(FullName(), pattern, option, Wanted::Directories))
            all.push_back(SystemDirectoryInfo(path));
        return all;
    }
    IDirectoryInfo::Files GetFiles(const std::string& pattern, SearchOption option) const override {
        IDirectoryInfo::Files all;
        for (const std::string& path : List(FullName(), pattern, option, Wanted::Files))
            all.push_back(SystemFileInfo(path));
        return all;
    }
    Entries GetFileSystemInfos(const std::string& pattern) const override {
        Entries all;
        // List returns only paths, so each is asked once more whether it is a folder, to build the
        // right kind of object.
        for (const std::string& path : List(FullName(), pattern, SearchOption::TopDirectoryOnly, Wanted::Both))
            if (fs::is_directory(path))
                all.push_back(SystemDirectoryInfo(path));
            else
                all.push_back(SystemFileInfo(path));
        return all;
    }
};

class FileInfo final : public SystemFileSystemInfo<IFileInfo> {
public:
    using SystemFileSystemInfo::SystemFileSystemInfo;

    bool Exists() const override { return AllFiles().Exists(FullName()); }
    void Delete() override { AllFiles().Delete(FullName()); }
    std::int64_t Length() const override { return fs::file_size(_path); }
    std::string DirectoryName() const override { return _path.parent_path().string(); }
    std::unique_ptr<IDirectoryInfo> Directory() const override { return SystemDirectoryInfo(DirectoryName()); }
    // Read-only means that owner, group and others all lack the right to write.
    bool IsReadOnly() const override { return (fs::status(_path).permissions() & writable) == fs::perms::none; }
    void SetIsReadOnly(bool isReadOnly) override {
        // Takes the right to write from everybody but gives it back to the owner alone. A file
        // with 0664 becomes 0444 and then 0644, so the group's right doesn't return.
        fs::permissions(_path, isReadOnly ? writable : fs::perms::owner_write,
                        isReadOnly ? fs::perm_options::remove : fs::perm_options::add);
    }
    FileStream AppendText() override { return AllFiles().AppendText(FullName()); }
    FileStream Create() override { return AllFiles().Create(FullName()); }
    FileStream CreateText() override { return AllFiles().CreateText(FullName()); }
    FileStream Open(FileMode mode, FileAccess access, FileShare share) override {
        return AllFiles().Open(FullName(), mode, access, share);
    }
    FileStream OpenRead() override { return AllFiles().OpenRead(FullName()); }
    FileStream OpenText() override { return AllFiles().OpenText(FullName()); }
    FileStream OpenWrite() override { return AllFiles().OpenWrite(FullName()); }
    std::unique_ptr<IFileInfo> CopyTo(const std::string& path, bool overwrite) override {
        AllFiles().Copy(FullName(), path, overwrite);
        // The new object stands for the copy, while this one keeps naming the source.
        return SystemFileInfo(path);
    }
    void MoveTo(const std::string& path) override {
        AllFiles().Move(FullName(), path);
        // As in DirectoryInfo, a failed move leaves the path unchanged.
        _path = fs::absolute(path);
    }
    std::unique_ptr<IFileInfo> Replace(const std::string& destination, const std::string& backup,
                                       bool ignoreMetadataErrors) override {
        AllFiles().Replace(FullName(), destination, backup, ignoreMetadataErrors);
        // The file now lies at the destination, which the returned object names. This object keeps
        // its old path, where the rename left nothing.
        return SystemFileInfo(destination);
    }
    void Encrypt() override { AllFiles().Encrypt(FullName()); }
    void Decrypt() override { AllFiles().Decrypt(FullName()); }

private:
    static constexpr fs::perms writable = fs::perms::owner_write | fs::perms::group_write | fs::perms::others_write;
};

}  // namespace

const IDirectory& SystemDirectory::GetWrapper() {
    // Built at the first call and shared by all callers after that. It has no fields, so sharing
    // it between threads needs no lock of its own.
    static const Directories wrapper;
    return wrapper;
}
const IFile& SystemFile::GetWrapper() {
    static const Files wrapper;
    return wrapper;
}
std::unique_ptr<IDirectoryInfo> SystemDirectoryInfo(const std::string& path) {
    return std::make_unique<DirectoryInfo>(path);
}
std::unique_ptr<IFileInfo> SystemFileInfo(const std::string& path) { return std::make_unique<FileInfo>(path); }

}  // namespace QARVO::Components::Utilities::SystemWrappers::IO
