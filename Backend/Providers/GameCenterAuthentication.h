#pragma once

#include "Engine/Platform/Exception.h"
#include "Engine/Task.h"
#include "Foundation/Logging/Log.h"

namespace QARVO::Auth::GameCenter {

struct GameCenterCredentials {
    std::string PlayerId;
    std::string PlayerName;
    std::string PublicKeyUrl;
    std::string Salt;
    std::string Signature;
    std::uint64_t Timestamp = 0;
};
struct GameCenterAuthException : Engine::Exception {
    using Exception::Exception;
};

/// Signs the player in to Game Center. Main thread.
class GameCenterAuthentication {
public:
    explicit GameCenterAuthentication(Core::Logging::Log logger) : _logger(std::move(logger)) {}

    static bool IsAvailable();
    Engine::Task<GameCenterCredentials> RequestCredentials(Engine::CancellationToken cancellation);

private:
    Engine::Task<GameCenterCredentials> StartLoginFlow(Engine::CancellationToken cancellation);
    [[noreturn]] void Fail(const std::string& what) const;

    Core::Logging::Log _logger;
    std::optional<GameCenterCredentials> _credentials;
};

}  // namespace QARVO::Auth::GameCenter
