#pragma once

#include "Engine/Platform/DateTime.h"
#include "Engine/Platform/Stream.h"
#include "Engine/Task.h"

#include <string>
#include <vector>

namespace QARVO::Core::Storage {

struct Info {
    Engine::DateTime ModifiedUtc;
};

/// Keeps data under keys, off the main thread. Nobody may write the same key twice at once.
///
/// Data is read from where its stream stands to its end.
struct IStorage {
    using Cancellation = Engine::CancellationToken;

    virtual ~IStorage() = default;
    virtual bool Exists(const std::string& key) const = 0;

    /// What is missing, or cancelled, fails here and not in the task.
    virtual Engine::Task<std::unique_ptr<Engine::Stream>> ReadStream(const std::string& key,
                                                                     Cancellation cancellation) const = 0;
    virtual std::unique_ptr<Engine::Stream> ReadStream(const std::string& key) const = 0;

    virtual Engine::Task<void> Write(std::string key, std::shared_ptr<Engine::Stream> data,
                                     Cancellation cancellation) const = 0;

    /// Afterwards the key holds the old data or the new, whole, whatever happens meanwhile.
    virtual Engine::Task<void> WriteTransactional(std::string key, std::shared_ptr<Engine::Stream> data,
                                                  Cancellation cancellation) const = 0;

    // Cancellation keeps these from starting.
    virtual Engine::Task<void> Delete(std::string key, Cancellation cancellation) const = 0;
    virtual Engine::Task<void> Prune(std::vector<std::string> keysToKeep, Cancellation cancellation) const = 0;
    virtual Engine::Task<void> Clear(Cancellation cancellation) const = 0;

    virtual Info Stat(const std::string& key) const = 0;
};

}  // namespace QARVO::Core::Storage
