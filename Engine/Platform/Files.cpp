/*
 * Reads and writes files through POSIX descriptors and turns failures into exceptions that name
 * the path. Reading goes from Files::Open to a FileStream, whose Read is called until it gives 0.
 * Files::WriteText fills a new file beside the target, which is flushed, closed and then renamed
 * over it, in that order. PackedFiles puts its paths below the application data folder and reads
 * them through Files. The two folders are shared state behind one mutex.
 */
#include "Engine/Platform/Files.h"

#include "Engine/Platform/Exception.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>
#include <algorithm>
#include <atomic>
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <mutex>
#include <utility>

namespace Engine {
namespace {

namespace fs = std::filesystem;

// An empty text means that the folder isn't set, so setting an empty one brings the default back
// at the next question.
struct Places {
    std::mutex mutex;
    std::string persistent;
    std::string applicationData;

    static Places& The() {
        static Places places;
        return places;
    }
};

std::string DefaultPersistentFolder() {
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data)
        return std::string(data) + "/dunrail";
    const char* home = std::getenv("HOME");
    return std::string(home && *home ? home : "/tmp") + "/.local/share/dunrail";
}
std::string DefaultApplicationDataFolder() {
    std::error_code error;
    // A program at /opt/game/bin/run finds /opt/game/bin/Content. When the link can't be read, the
    // path is empty and the relative folder Content is left.
    return (fs::read_symlink("/proc/self/exe", error).parent_path() / "Content").string();
}

// The default reads errno at the moment of the call, before the message is built and could change
// it.
[[noreturn]] void Fail(const char* what, const std::string& path, int reason = errno) {
    throw FileException(std::string("Could not ") + what + " \"" + path + "\": " + std::strerror(reason));
}

/// Root may play in a player's folder. What he makes there is the player's, too: else nobody but root could go on.
void GiveToOwnerOfFolder(int made, const std::string& path) {
    // A bare file name has an empty parent; with "." added it becomes the working folder instead
    // of a path that stat refuses.
    struct stat folder{};
    if (geteuid() == 0 && stat((fs::path(path).parent_path() / ".").c_str(), &folder) == 0 &&
        fchown(made, folder.st_uid, folder.st_gid) != 0)
        return;  // a disk that knows no owners
}
int OpenToWrite(const std::string& path, mode_t rights) {
    constexpr int flags = O_WRONLY | O_CREAT | O_CLOEXEC;
    // O_EXCL succeeds only when the file is new, and only a new one changes hands. One that was
    // there is cut to nothing and keeps its owner and rights.
    const int made = open(path.c_str(), flags | O_EXCL, rights);
    if (made < 0)
        return open(path.c_str(), flags | O_TRUNC, rights);
    GiveToOwnerOfFolder(made, path);
    return made;
}

// Owns the descriptor, which is why it can't be copied: two would close the same one.
class FileStream final : public Stream {
public:
    FileStream(int file, std::string path) : _file(file), _path(std::move(path)) {}
    FileStream(const FileStream&) = delete;
    ~FileStream() override { close(_file); }
    std::size_t Read(std::span<std::byte> into) override {
        for (;;) {
            const ssize_t count = read(_file, into.data(), into.size());
            if (count >= 0)
                return count;
            if (errno != EINTR)
                Fail("read", _path);
        }
    }

private:
    int _file;
    std::string _path;
};

}  // namespace

std::string Stream::ReadText() {
    std::string text;
    for (std::size_t length = 0;;) {
        // Each round offers a fresh chunk behind what is filled. A short read only leaves part of
        // it for the next round, and the last resize cuts off what stayed unused.
        text.resize(length + ChunkSize);
        const std::size_t count = Read(std::as_writable_bytes(std::span(text).subspan(length)));
        length += count;
        if (count == 0) {
            text.resize(length);
            return text;
        }
    }
}
std::size_t MemoryStream::Read(std::span<std::byte> into) {
    const std::size_t count = std::min(into.size(), _bytes.size() - _position);
    std::memcpy(into.data(), _bytes.data() + _position, count);
    _position += count;
    return count;
}

std::string Folders::Persistent() {
    Places& places = Places::The();
    const std::scoped_lock lock(places.mutex);
    if (places.persistent.empty())
        places.persistent = DefaultPersistentFolder();
    return places.persistent;
}
std::string Folders::ApplicationData() {
    Places& places = Places::The();
    const std::scoped_lock lock(places.mutex);
    if (places.applicationData.empty())
        places.applicationData = DefaultApplicationDataFolder();
    return places.applicationData;
}
void Folders::SetPersistent(std::string path) {
    Places& places = Places::The();
    const std::scoped_lock lock(places.mutex);
    places.persistent = std::move(path);
}
void Folders::SetApplicationData(std::string path) {
    Places& places = Places::The();
    const std::scoped_lock lock(places.mutex);
    places.applicationData = std::move(path);
}

bool Files::Exists(const std::string& path) {
    std::error_code error;
    return fs::is_regular_file(path, error);
}
std::unique_ptr<Stream> Files::Open(const std::string& path) {
    struct stat found{};
    // A folder that can't be entered doesn't say that the file is missing.
    if (stat(path.c_str(), &found) != 0 && errno != ENOENT && errno != ENOTDIR)
        Fail("open", path);
    // A missing file leaves found all zero, so it isn't regular either. The check comes before
    // open because opening a pipe would wait for a writer.
    const int file = S_ISREG(found.st_mode) ? open(path.c_str(), O_RDONLY | O_CLOEXEC) : -1;
    if (file < 0 && !Exists(path))
        throw FileNotFoundException("File not found: " + path, path);
    if (file < 0)
        Fail("open", path);
    return std::make_unique<FileStream>(file, path);
}
std::string Files::ReadText(const std::string& path) { return Open(path)->ReadText(); }
void Files::WriteText(const std::string& path, std::string_view text, Access access) {
    static std::atomic<int> writers = 0;  // two may write the same file at once, also from two programs
    // The process id keeps programs apart, and the counter keeps threads apart. Being in the same
    // folder, the file stays on one file system, without which rename fails.
    const std::string beside = path + "." + std::to_string(getpid()) + "-" + std::to_string(++writers) + ".new";
    try {
        FileWriter writer(beside, access);
        writer.WriteText(text);
        // Without this, a crash after the rename could leave the new name with no content behind
        // it.
        writer.Flush();
        writer.Close();
        Rename(beside, path);
    } catch (...) {
        unlink(beside.c_str());  // whether or not it works: the first failure is the one to tell of
        throw;
    }
}
void Files::Delete(const std::string& path) {
    // Somebody else may delete the file between the two calls, which serves as well.
    if (Exists(path) && unlink(path.c_str()) != 0 && errno != ENOENT)
        Fail("delete", path);
}
void Files::Rename(const std::string& from, const std::string& to) {
    if (rename(from.c_str(), to.c_str()) != 0)
        Fail("replace", to);
    // The new name lies in the folder, which goes to the disk on its own.
    const int folder = open(fs::path(to).parent_path().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (folder >= 0) {
        fsync(folder);
        close(folder);
    }
}
std::vector<std::string> Files::List(const std::string& folder) {
    std::vector<std::string> names;
    std::error_code error;
    for (fs::directory_iterator entry(folder, error), end; entry != end; entry.increment(error))
        if (entry->is_regular_file(error))
            names.push_back(entry->path().filename().string());
    if (error)
        Fail("list", folder, error.value());
    return names;
}
bool Files::FolderExists(const std::string& path) {
    std::error_code error;
    return fs::is_directory(path, error);
}
bool Files::MayWriteIn(const std::string& folder) {
    std::error_code error;
    fs::path nearest = fs::absolute(folder, error);  // that is there
    // With only /data there, /data/a/b leads to /data. The root ends the search, as it has no
    // relative part.
    while (!fs::exists(nearest, error) && nearest.has_relative_path())
        nearest = nearest.parent_path();
    return access(nearest.c_str(), W_OK | X_OK) == 0;
}
void Files::MakeFolders(const std::string& path, Access access) {
    std::error_code error;
    std::vector<std::string> missing;
    // Collected before anything is made, as later nobody could tell new folders from old. With /a
    // there, /a/b/c gives /a/b, then /a/b/c.
    for (fs::path folder = path; !folder.empty() && !fs::exists(folder, error); folder = folder.parent_path())
        missing.insert(missing.begin(), folder);
    fs::create_directories(path, error);
    for (const std::string& folder : missing) {
        const int made = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_NOFOLLOW | O_CLOEXEC);
        if (made >= 0) {
            GiveToOwnerOfFolder(made, folder);
            close(made);
        }
    }
    // Only the last folder is closed to others, also when it was there before.
    if (!error && access == Access::Owner)
        fs::permissions(path, fs::perms::owner_all, error);
    if (error)
        Fail("make the folder", path, error.value());
}
DateTime Files::LastWriteTime(const std::string& path) {
    struct stat found{};
    if (!Exists(path) || stat(path.c_str(), &found) != 0)
        throw FileNotFoundException(path, path);
    return DateTime::UnixEpoch() +
           TimeSpan{found.st_mtim.tv_sec * TimeSpan::TicksPerSecond + found.st_mtim.tv_nsec / 100};
}

// _path must stay declared before _file: it is filled first and then used to open.
FileWriter::FileWriter(std::string path, Access access)
    : _path(std::move(path)), _file(OpenToWrite(_path, access == Access::Owner ? 0600 : 0644)) {
    if (_file < 0)
        Fail("write", _path);
}
FileWriter::~FileWriter() {
    if (_file >= 0)
        close(_file);
}
void FileWriter::Write(std::span<const std::byte> bytes) {
    while (!bytes.empty()) {
        const ssize_t count = write(_file, bytes.data(), bytes.size());
        if (count < 0 && errno != EINTR)
            Fail("write", _path);
        // After an interruption count is -1 and nothing is dropped; when 6 of 10 bytes were taken,
        // the last 4 go out next.
        bytes = bytes.subspan(std::max<ssize_t>(count, 0));
    }
}
void FileWriter::Flush() {
    if (fsync(_file) != 0)
        Fail("write", _path);
}
void FileWriter::Close() {
    // The member is -1 before the result is known, so the destructor won't close again even after
    // a failure. A second Close throws.
    if (close(std::exchange(_file, -1)) != 0)
        Fail("write", _path);
}

std::unique_ptr<Stream> PackedFiles::Open(std::string_view path) {
    // relative_path drops a leading slash; joined with it, the path would replace the folder
    // instead of going below it.
    const fs::path whole = fs::path(Folders::ApplicationData()) / fs::path(path).relative_path();
    if (!Files::FolderExists(whole.parent_path().string()))
        throw DirectoryNotFoundException("Folder not found: " + whole.parent_path().string());
    return Files::Open(whole.string());
}
std::string PackedFiles::ReadText(std::string_view path) {
    std::string text = Open(path)->ReadText();
    if (text.starts_with("\xEF\xBB\xBF"))
        text.erase(0, 3);
    return text;
}

}  // namespace Engine
