/*
 * Keeps one channel per name in a registry under a mutex, and lets settings override the level
 * given in code. A request first looks the name up; if it is missing, a new channel is made and
 * entered, and whichever thread enters first wins.
 */
#include "Foundation/Logging/LogChannels.h"

#include "Engine/Types.h"
#include "Foundation/Logging/LogChannelEngine.h"

#include <map>
#include <mutex>

namespace QARVO::Core::Logging {
namespace {

struct Registry {
    std::mutex mutex;  // never held while somebody else's code runs
    std::map<std::string, std::shared_ptr<ILogChannel>, std::less<>> channels;

    static Registry& The() {
        static auto* const registry = new Registry;  // outlives whoever logs at exit
        return *registry;
    }
};

std::shared_ptr<ILogChannel> Find(const std::string& name) {
    Registry& registry = Registry::The();
    const std::scoped_lock lock(registry.mutex);
    const auto known = registry.channels.find(name);
    return known == registry.channels.end() ? nullptr : known->second;
}

/// The channel that has the name: the given one, or another that was faster.
std::shared_ptr<ILogChannel> Enter(const std::shared_ptr<ILogChannel>& channel) {
    // Fetched once, when the first channel is entered, and kept from then on.
    static const std::shared_ptr<const LogChannelSettings> settings = Settings::Settings::Fetch<LogChannelSettings>();
    const std::string name = channel->Name();
    const std::optional<LogLevel> level = settings->TryGetLevel(name);

    Registry& registry = Registry::The();
    const std::scoped_lock lock(registry.mutex);
    // Another thread may have entered the name since Find, in which case emplace changes nothing
    // and the earlier channel is returned.
    const auto [entry, isNew] = registry.channels.emplace(name, channel);
    // An existing entry keeps the level it has now.
    if (isNew && level)
        channel->SetLevel(*level);
    return entry->second;
}

}  // namespace

// If settings say Warning for "Json", asking with Error yields Warning, and a later request with
// Debug returns that same channel unchanged.
std::shared_ptr<ILogChannel> LogChannels::Engine(const std::string& name, LogLevel level) {
    if (const auto known = Find(name))
        return known;
    return Enter(std::make_shared<LogChannelEngine>(name, level));
}
std::shared_ptr<ILogChannel> LogChannels::Register(std::shared_ptr<ILogChannel> channel) {
    if (!Find(channel->Name()))
        Enter(channel);
    return channel;
}

std::optional<LogLevel> LogChannelSettings::TryGetLevel(const std::string& channelName) const {
    // A stored None is still an override and silences the channel; no entry leaves the code's
    // level.
    const LogLevel* const level = Levels ? Levels->Find(channelName) : nullptr;
    return level ? std::optional(*level) : std::nullopt;
}
void LogChannelSettings::MergeSettings(const LogChannelSettings& other) {
    if (!other.Levels)
        return;
    if (!Levels)
        Levels.emplace();
    // The other side wins: {Ads: Error, UI: Error} merged with {UI: Info} gives {Ads: Error, UI:
    // Info}.
    for (const auto& [name, level] : *other.Levels)
        Levels->Set(name, level);
}

void Describe(Engine::TypeBuilder<LogChannelSettings>& type) {
    type.Marked(Settings::SettingsAttribute("qarvo.logging.channels"),
                Settings::SettingsPresentationAttribute(
                    "Logging Channel Settings",
                    "By default channels levels are defined in code, but you can override them here."))
        .Field<&LogChannelSettings::Levels>();
}
static const Engine::Described<LogChannelSettings> settings;

}  // namespace QARVO::Core::Logging
