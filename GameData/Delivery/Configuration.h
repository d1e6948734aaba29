#pragma once

#include "Foundation/Storage/FileStorage.h"
#include "GameData/Delivery/TolvarJson.h"

#include <any>
#include <map>
#include <mutex>

namespace QARVO::Tolvar {

/// The few choices that the device remembers between two starts, one document under each key.
class Configuration {
public:
    Configuration(Core::Logging::Log logger, std::unique_ptr<Core::Storage::FileStorage> storage)
        : _logger(std::move(logger)), _storage(std::move(storage)) {}

    /// None when there is nothing, or nothing that can be read. Never fails.
    template <class T>
    std::optional<T> Read(const std::string& key) {
        const std::scoped_lock lock(_mutex);
        if (const auto known = _cache.find(key); known != _cache.end()) {
            const T* const value = std::any_cast<T>(&known->second);
            return value ? std::optional(*value) : std::nullopt;
        }
        try {
            std::optional<T> value = TolvarJson::Deserialize<T>(_storage->ReadStream(key)->ReadText());
            if (value)
                _cache[key] = *value;
            return value;
        } catch (...) {
            TellWhyUnread(key);
            return std::nullopt;
        }
    }

    /// The value counts at once, also when the file can't be written; that failure is told and passed on.
    template <class T>
    void Write(const std::string& key, const T& value) {
        const std::scoped_lock lock(_mutex);
        _cache[key] = value;
        WriteFile(key, [&value] { return TolvarJson::Serialize(value); });
    }

    void Clear(const std::string& key);

private:
    void TellWhyUnread(const std::string& key) const;  // of the exception that is being handled
    void WriteFile(const std::string& key, const std::function<std::string()>& serialize) const;

    Core::Logging::Log _logger;
    std::unique_ptr<Core::Storage::FileStorage> _storage;
    std::mutex _mutex;
    std::map<std::string, std::any> _cache;
};

}  // namespace QARVO::Tolvar
