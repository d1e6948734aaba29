#pragma once

#include "Engine/OrderedMap.h"
#include "Foundation/Logging/ILogChannel.h"
#include "Foundation/Settings/Settings.h"

#include <memory>
#include <optional>

namespace QARVO::Core::Logging {

/// Levels that override those in the code, by the names of their channels.
class LogChannelSettings final : public Settings::ISettingsMergable<LogChannelSettings> {
public:
    std::optional<Engine::OrderedMap<std::string, LogLevel>> Levels;

    std::optional<LogLevel> TryGetLevel(const std::string& channelName) const;
    void MergeSettings(const LogChannelSettings& other) override;
};
void Describe(Engine::TypeBuilder<LogChannelSettings>& type);

/// All channels of the game by name. The first one of a name stays.
class LogChannels {
public:
    /// The usual way to a channel: made at its first asking, with the level that the settings or `level` say.
    static std::shared_ptr<ILogChannel> Engine(const std::string& name, LogLevel level);

    /// Enters a channel made elsewhere, unless its name is taken; gives it back in both cases.
    static std::shared_ptr<ILogChannel> Register(std::shared_ptr<ILogChannel> channel);
};

}  // namespace QARVO::Core::Logging
