/*
 * Holds the parts of Configuration that don't depend on the value's type. The templates Read and
 * Write call the two private helpers with the mutex held, so the helpers must not lock it again: a
 * std::mutex isn't recursive.
 */
#include "GameData/Delivery/Configuration.h"

namespace QARVO::Tolvar {

void Configuration::Clear(const std::string& key) {
    const std::scoped_lock lock(_mutex);
    _cache.erase(key);
    _storage->Delete(key);
}

void Configuration::TellWhyUnread(const std::string& key) const {
    try {
        // Throws the exception that Read is handling once more, to sort it by type. Outside a
        // catch block this would end the program.
        throw;
    } catch (const Engine::FileNotFoundException&) {
    } catch (const Engine::DirectoryNotFoundException&) {
    } catch (const ParsingException&) {
        _logger.Warning("Configuration file is not valid json: " + key + ", returning fallback");
    } catch (const std::exception& error) {
        _logger.Error("Error reading configuration: " + key + ", returning fallback");
        _logger.Exception(error);
    }
}

void Configuration::WriteFile(const std::string& key, const std::function<std::string()>& serialize) const {
    try {
        Engine::MemoryStream bytes(serialize());
        _storage->WriteTransactional(key, bytes);
    } catch (const std::exception& error) {
        _logger.Error("Error writing configuration: " + key);
        _logger.Exception(error);
        throw;
    }
}

}  // namespace QARVO::Tolvar
