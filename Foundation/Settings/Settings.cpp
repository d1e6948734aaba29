/*
 * Builds settings objects and keeps them in a cache by type. Fetch starts from an object with the
 * class's own defaults, lets each reader's result be merged over it, and stores the outcome.
 * Merging goes through the class's own function if it has one, else through MergeDefault, field by
 * field. Settings owns the one manager for the game, whose reader takes JSON from the packed
 * "settings" folder.
 */
#include "Foundation/Settings/Settings.h"

#include "Engine/Platform/Exception.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"

namespace QARVO::Core::Settings {
namespace {

/// Only none counts as left out: an empty text or list is what somebody wrote.
void MergeDefault(const Engine::TypeInfo& type, void* into, void* read) {
    // Types without an emptiness test are always taken over. Values are moved, so the read object
    // is used up afterwards.
    for (const Engine::FieldInfo* field : type.AllFields())
        if (!field->type->isEmpty || !field->type->isEmpty(field->In(read)))
            field->type->move(field->In(into), field->In(read));
}

}  // namespace

std::string SettingsHelper::MakeID(const Engine::TypeInfo& type) {
    const auto* marker = type.markers.Find<SettingsBaseAttribute>();
    return marker && !marker->ID.empty() ? marker->ID : std::string(type.ShortName());
}
std::shared_ptr<void> SettingsHelper::MakeDefault(const Engine::TypeInfo& type) {
    std::shared_ptr<void> made = type.MakeShared();
    if (!made)
        throw Engine::Exception(Engine::Format("Could not create default instance of ${0}", type.name));
    return made;
}

std::shared_ptr<void> SettingsManager::Fetch(const std::type_info& id, Merge merge, bool fresh) {
    if (!fresh) {
        // Held for the lookup only: the mutex isn't recursive, and a fetch from within reading or
        // logging would block itself.
        const std::scoped_lock lock(_mutex);
        if (const auto known = _cache.find(id); known != _cache.end())
            return known->second;
    }
    Engine::Types::Fill();  // the first log channel may come before the engine
    const Engine::TypeInfo& type = Engine::Types::Of(id);
    if (!type.markers.Find<SettingsBaseAttribute>())
        throw Engine::Exception(Engine::Format("Setting of ${0} does not have the SettingsAttribute", type.name));

    std::shared_ptr<void> result = SettingsHelper::MakeDefault(type);
    // Backwards, because what is merged last wins: of readers A and B, B is merged first and A
    // over it.
    for (auto reader = _readers.rbegin(); reader != _readers.rend(); ++reader) {
        // A reader that fails is logged and passed over; the remaining ones still count.
        try {
            const std::shared_ptr<void> read = (*reader)->Read(type);
            if (read && merge)
                merge(result.get(), read.get());
            else if (read)
                MergeDefault(type, result.get(), read.get());
        } catch (const std::exception& failure) {
            Engine::LogException(failure, "the settings \"" + SettingsHelper::MakeID(type) + "\"");
        }
    }
    const std::scoped_lock lock(_mutex);
    // Replaces the cached object for later callers; whoever holds the old one keeps it unchanged.
    // The emplace below then finds this entry and returns it.
    if (fresh)
        _cache[id] = result;
    return _cache.emplace(id, result).first->second;  // another thread may have been faster
}

SettingsManager& Settings::Manager() {
    // Never deleted, so settings can still be fetched while static objects are being destroyed.
    static auto* const manager = new SettingsManager(GetReadersForEnvironment());
    return *manager;
}
std::vector<std::unique_ptr<ISettingsReader>> Settings::GetReadersForEnvironment() {
    std::vector<std::unique_ptr<ISettingsReader>> readers;
    readers.push_back(std::make_unique<SettingsReaderPackedFiles>(
        std::make_unique<SettingsSerializerJson>(),
        std::make_unique<AssetReader>(AssetReader::MakeScoped("settings"))));
    return readers;
}

}  // namespace QARVO::Core::Settings
