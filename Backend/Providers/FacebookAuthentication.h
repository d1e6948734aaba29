/*
 * Declares the Facebook login, whose credentials are a copy of the service's token, taken by Init
 * or RequestCredentials and cleared by Disconnect.
 */
#pragma once

#include "Engine/Platform/Exception.h"
#include "Engine/Task.h"
#include "Foundation/Logging/Log.h"

namespace QARVO::Auth::Facebook {

struct FacebookCredentials {
    std::string UserID;
    std::string AuthToken;
};
struct FacebookAuthException : Engine::Exception {
    using Exception::Exception;
};

/// Signs the player in to Facebook, and out. Main thread.
class FacebookAuthentication {
public:
    explicit FacebookAuthentication(Core::Logging::Log logger) : _logger(std::move(logger)) {}

    // Looks only at the copied token, which can outlast the session, so RequestCredentials asks
    // the service as well.
    bool IsConnected() const { return !_credentials.AuthToken.empty(); }
    Engine::Task<bool> Init(bool hasUserConsent);  // whether the service can be used
    // Static, as it touches only the process-wide service.
    static void SetConsent(bool consentGiven);
    Engine::Task<FacebookCredentials> RequestCredentials(Engine::CancellationToken cancellation,
                                                         std::vector<std::string> permissions);
    void Disconnect();

private:
    void TakeToken();

    Core::Logging::Log _logger;
    FacebookCredentials _credentials;
};

}  // namespace QARVO::Auth::Facebook
