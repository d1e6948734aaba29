/*
 * Declares file-backed storage, the factory that places such storages below a root folder, and
 * conversions between streams and text or bytes. FileStorage offers most operations twice: with a
 * cancellation token they return a task, without one they finish before returning. It holds just a
 * folder path and a logger, so copies are cheap to hand to a worker.
 */
#pragma once

#include "Foundation/Logging/Log.h"
#include "Foundation/Storage/IStorage.h"

#include <initializer_list>

namespace QARVO::Core::Storage {

/// Keeps each key in a file of its own, directly in one folder.
class FileStorage : public IStorage {
public:
    // The folder need not exist yet, since both kinds of write create it.
    explicit FileStorage(std::string directory, Logging::Log logger = Logging::Log::Null)
        : _directory(std::move(directory)), _logger(std::move(logger)) {}

    bool Exists(const std::string& key) const override;
    Engine::Task<std::unique_ptr<Engine::Stream>> ReadStream(const std::string& key,
                                                             Cancellation cancellation) const override;
    std::unique_ptr<Engine::Stream> ReadStream(const std::string& key) const override;
    // The stream is shared so that it lives until the worker has read it, even if the caller lets
    // go of it.
    Engine::Task<void> Write(std::string key, std::shared_ptr<Engine::Stream> data,
                             Cancellation cancellation) const override;
    Engine::Task<void> WriteTransactional(std::string key, std::shared_ptr<Engine::Stream> data,
                                          Cancellation cancellation) const override;
    Engine::Task<void> Delete(std::string key, Cancellation cancellation) const override;
    Engine::Task<void> Prune(std::vector<std::string> keysToKeep, Cancellation cancellation) const override;
    Engine::Task<void> Clear(Cancellation cancellation) const override;
    Info Stat(const std::string& key) const override;

    // The same, on the caller's thread.
    virtual void Write(const std::string& key, Engine::Stream& data) const;
    // Uses the same WriteWhole as the task version, but with a default token.
    virtual void WriteTransactional(const std::string& key, Engine::Stream& data) const;
    virtual void Delete(const std::string& key) const;
    virtual void Clear() const;
    virtual void Prune(const std::vector<std::string>& keysToKeep) const;

private:
    std::string PathOf(const std::string& key) const;
    // Throws whatever stopped the write, after trying to delete the temporary file.
    void WriteWhole(const std::string& key, Engine::Stream& data, const Cancellation& cancellation) const;

    std::string _directory;
    // Written to only when a temporary file could not be deleted.
    Logging::Log _logger;
};

/// Makes storages in folders below one root.
class FileStorageFactory {
public:
    FileStorageFactory(Logging::Log logger, std::string root) : _logger(std::move(logger)), _root(std::move(root)) {}
    explicit FileStorageFactory(std::string root) : FileStorageFactory(Logging::Log::Null, std::move(root)) {}

    std::unique_ptr<FileStorage> Create(std::initializer_list<std::string_view> path) const;

private:
    Logging::Log _logger;
    // Create starts from this and appends its parts; with no parts, the storage sits in the root
    // itself.
    std::string _root;
};

/// Text and bytes as streams, and back.
class Convert {
public:
    static std::unique_ptr<Engine::Stream> ToStream(std::string text);
    static std::unique_ptr<Engine::Stream> ToStream(std::span<const std::byte> bytes);
    static std::string ToString(std::unique_ptr<Engine::Stream> stream);  // without a byte-order mark
};

}  // namespace QARVO::Core::Storage
