#pragma once

#include "Engine/Platform/Format.h"
#include "Foundation/Logging/ILogChannel.h"

#include <memory>

namespace QARVO::Core::Logging {

/// What code keeps to write to a channel. It costs nothing when the channel's level drops the line.
class Log {
public:
    explicit Log(std::shared_ptr<ILogChannel> channel);
    static const Log Null;  // takes everything and writes nothing

    const std::shared_ptr<ILogChannel>& Channel() const { return _channel; }

    void Info(const std::string& msg) const { _channel->Info(msg); }
    void Warning(const std::string& msg) const { _channel->Warning(msg); }
    void Error(const std::string& msg) const { _channel->Error(msg); }
    void Exception(const std::exception& ex) const { _channel->Exception(ex); }

    // With numbered placeholders: "{0} of {1}".
    template <class... A>
    void InfoFormat(std::string_view format, const A&... args) const {
        if (Has(_channel->Level(), LogLevel::Info))
            Info(Engine::Format(format, args...));
    }
    template <class... A>
    void WarningFormat(std::string_view format, const A&... args) const {
        if (Has(_channel->Level(), LogLevel::Warning))
            Warning(Engine::Format(format, args...));
    }
    template <class... A>
    void ErrorFormat(std::string_view format, const A&... args) const {
        if (Has(_channel->Level(), LogLevel::Error))
            Error(Engine::Format(format, args...));
    }

private:
    std::shared_ptr<ILogChannel> _channel;  // kept alive by all who write to it
};

}  // namespace QARVO::Core::Logging
