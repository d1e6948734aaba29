/*
 * Stores each key as a file in one folder, and does so either on the caller's thread or on the
 * pool. Both kinds of write feed the stream through Copy, which watches for cancellation:
 * WriteInPlace goes straight to the key's file, while WriteWhole fills a temporary file and
 * renames it. The pool versions capture copies of what they need, so a task does not depend on the
 * storage that started it. Reading opens the file at once and wraps the stream in a task.
 */
#include "Foundation/Storage/FileStorage.h"

#include "Engine/Platform/Exception.h"
#include "Engine/Platform/Files.h"
#include "Foundation/Storage/Paths.h"

#include <algorithm>
#include <random>

namespace QARVO::Core::Storage {
namespace {

using Engine::Files;
using Engine::Stream;
using Cancellation = IStorage::Cancellation;

void Copy(Stream& from, Engine::FileWriter& to, const Cancellation& cancellation) {
    std::vector<std::byte> chunk(Stream::ChunkSize);
    for (;;) {
        // Checked before each chunk, so a cancelled copy stops between chunks and leaves by
        // exception.
        cancellation.ThrowIfCancelled();
        const std::size_t count = from.Read(chunk);
        if (count == 0)
            return;
        // A read may fill only part of the chunk; the rest still holds older bytes and must not be
        // written.
        to.Write(std::span(chunk).first(count));
    }
}

// Nothing here brings back the old content, so a failure or cancellation midway can leave the
// key's file incomplete. WriteWhole is for callers who cannot accept that.
void WriteInPlace(const std::string& directory, const std::string& path, Stream& data,
                  const Cancellation& cancellation) {
    Files::MakeFolders(directory);
    Engine::FileWriter file(path);
    Copy(data, file, cancellation);
    file.Close();
}

std::string RandomFileName() {
    // One generator per thread needs no lock. Eleven of the twelve characters are drawn from 32,
    // which gives 2^55 possible names, and 32 divides the generator's range evenly.
    thread_local std::mt19937_64 random{std::random_device()()};
    std::string name = "xxxxxxxx.xxx";
    for (char& c : name)
        if (c == 'x')
            c = "abcdefghijklmnopqrstuvwxyz012345"[random() % 32];
    return name;
}

/// Runs on a worker, with all that it needs in the function itself: the storage may be gone by then.
template <class F>
Engine::Task<void> RunUnlessCancelled(Cancellation cancellation, F work) {
    return Engine::RunOnPool([cancellation = std::move(cancellation), work = std::move(work)] {
        // The token may be cancelled while the work waits for a worker, so it is asked again at
        // the start.
        cancellation.ThrowIfCancelled();
        work(cancellation);
    });
}

Engine::Task<std::unique_ptr<Stream>> Done(std::unique_ptr<Stream> stream) { co_return std::move(stream); }

}  // namespace

std::string FileStorage::PathOf(const std::string& key) const {
    // Keys that differ only in replaced characters end up as the same file.
    return Paths::Join({_directory, Paths::Filename(key)});
}

bool FileStorage::Exists(const std::string& key) const { return Files::Exists(PathOf(key)); }
std::unique_ptr<Stream> FileStorage::ReadStream(const std::string& key) const { return Files::Open(PathOf(key)); }
Info FileStorage::Stat(const std::string& key) const { return {Files::LastWriteTime(PathOf(key))}; }

void FileStorage::Write(const std::string& key, Stream& data) const { WriteInPlace(_directory, PathOf(key), data, {}); }
void FileStorage::WriteTransactional(const std::string& key, Stream& data) const { WriteWhole(key, data, {}); }

/// Fills a file beside the key's own, and only then puts it in its place, which is a single step.
void FileStorage::WriteWhole(const std::string& key, Stream& data, const Cancellation& cancellation) const {
    // The buffer lies in the same folder as its target because a rename is a single step only
    // within one file system.
    const std::string buffer = Paths::Join({_directory, RandomFileName()});
    try {
        Files::MakeFolders(_directory);
        Engine::FileWriter file(buffer);
        Copy(data, file, cancellation);
        file.Flush();  // else a power cut could leave the new name without its content
        file.Close();
        Files::Rename(buffer, PathOf(key));
    } catch (...) {
        // The writer has gone out of scope by now. A failed cleanup is only logged, so that the
        // rethrow below still reports what stopped the write.
        try {
            Files::Delete(buffer);
        } catch (const Engine::FileException&) {
            _logger.Warning("Unable to cleanup buffer file: " + buffer);
        }
        throw;
    }
}

void FileStorage::Delete(const std::string& key) const { Files::Delete(PathOf(key)); }
void FileStorage::Clear() const { Prune({}); }
void FileStorage::Prune(const std::vector<std::string>& keysToKeep) const {
    if (!Files::FolderExists(_directory))
        return;
    // File names on disk have gone through Filename, so the keys must, too; otherwise a kept key
    // with a replaced character would not match its own file and would lose it.
    std::vector<std::string> kept;
    for (const std::string& key : keysToKeep)
        kept.push_back(Paths::Filename(key));
    for (const std::string& name : Files::List(_directory))
        if (std::find(kept.begin(), kept.end(), name) == kept.end())
            Files::Delete(Paths::Join({_directory, name}));
}

Engine::Task<std::unique_ptr<Stream>> FileStorage::ReadStream(const std::string& key, Cancellation cancellation) const {
    // This function is no coroutine, so a cancelled token or a failed open throws straight at the
    // caller.
    cancellation.ThrowIfCancelled();
    return Done(ReadStream(key));
}
Engine::Task<void> FileStorage::Write(std::string key, std::shared_ptr<Stream> data, Cancellation cancellation) const {
    return RunUnlessCancelled(std::move(cancellation),
                              [directory = _directory, path = PathOf(key), data = std::move(data)](
                                  const Cancellation& token) { WriteInPlace(directory, path, *data, token); });
}
Engine::Task<void> FileStorage::WriteTransactional(std::string key, std::shared_ptr<Stream> data,
                                                   Cancellation cancellation) const {
    // The copy is a plain FileStorage, so overrides in a derived class are not used on the worker.
    return RunUnlessCancelled(std::move(cancellation),
                              [self = FileStorage(_directory, _logger), key = std::move(key), data = std::move(data)](
                                  const Cancellation& token) { self.WriteWhole(key, *data, token); });
}
Engine::Task<void> FileStorage::Delete(std::string key, Cancellation cancellation) const {
    return RunUnlessCancelled(std::move(cancellation),
                              [path = PathOf(key)](const Cancellation&) { Files::Delete(path); });
}
Engine::Task<void> FileStorage::Prune(std::vector<std::string> keysToKeep, Cancellation cancellation) const {
    return RunUnlessCancelled(std::move(cancellation),
                              [self = FileStorage(_directory, _logger),
                               keys = std::move(keysToKeep)](const Cancellation&) { self.Prune(keys); });
}
Engine::Task<void> FileStorage::Clear(Cancellation cancellation) const { return Prune({}, std::move(cancellation)); }

std::unique_ptr<FileStorage> FileStorageFactory::Create(std::initializer_list<std::string_view> path) const {
    std::string directory = _root;
    // Parts are added one at a time: root "/data" with "saves" and "slot1" gives
    // "/data/saves/slot1". No folder is made until the first write.
    for (const std::string_view part : path)
        directory = Paths::Join({directory, part});
    return std::make_unique<FileStorage>(std::move(directory), _logger);
}

std::unique_ptr<Stream> Convert::ToStream(std::string text) {
    return std::make_unique<Engine::MemoryStream>(std::move(text));
}
std::unique_ptr<Stream> Convert::ToStream(std::span<const std::byte> bytes) {
    // The string copies the bytes, so the caller's buffer need not outlive the stream.
    return ToStream(std::string(reinterpret_cast<const char*>(bytes.data()), bytes.size()));
}
std::string Convert::ToString(std::unique_ptr<Stream> stream) {
    std::string text = stream->ReadText();
    // The mark is three bytes in UTF-8: EF BB BF 68 69 becomes "hi". Only one at the very start is
    // removed.
    if (text.starts_with("\xEF\xBB\xBF"))
        text.erase(0, 3);
    return text;
}

}  // namespace QARVO::Core::Storage
