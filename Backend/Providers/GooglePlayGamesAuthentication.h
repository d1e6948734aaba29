#pragma once

#include "Engine/Platform/Exception.h"
#include "Engine/Task.h"
#include "Foundation/Logging/Log.h"

namespace QARVO::Auth::GooglePlayGames {

struct GooglePlayGamesCredentials {
    std::string UserID;
    std::string UserName;
    std::string AuthToken;  // for the back end, good for one call; empty after a sign-in alone
};
struct GooglePlayAuthException : Engine::Exception {
    using Exception::Exception;
};

/// Signs the player in to Play Games, and out. Main thread.
///
/// Made anew whenever the network returns, perhaps while an older one still waits for an answer.
class GooglePlayGamesAuthentication {
public:
    explicit GooglePlayGamesAuthentication(Core::Logging::Log logger);

    static bool IsAvailable() { return true; }
    bool IsConnected() const { return _credentials.has_value(); }
    std::string UserId() const { return _credentials ? _credentials->UserID : ""; }
    std::string UserName() const { return _credentials ? _credentials->UserName : ""; }

    Engine::Task<bool> Login();
    Engine::Task<GooglePlayGamesCredentials> RequestCredentials(Engine::CancellationToken cancellation);
    void Disconnect();

private:
    static Engine::Task<bool> AuthenticateUserAsync();
    static Engine::Task<GooglePlayGamesCredentials> StartRequestAnotherToken();

    Core::Logging::Log _logger;
    std::optional<GooglePlayGamesCredentials> _credentials;
};

}  // namespace QARVO::Auth::GooglePlayGames
