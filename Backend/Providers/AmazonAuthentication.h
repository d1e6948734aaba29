/*
 * Declares the Amazon login: what it yields, the exception that its failures throw, and the class
 * that holds the credentials from a login until Disconnect.
 */
#pragma once

#include "Engine/Platform/Exception.h"
#include "Engine/Task.h"
#include "Foundation/Logging/Log.h"

namespace QARVO::Auth::Amazon {

struct AmazonCredentials {
    std::string UserID;
    std::string UserName;
    std::string AuthToken;
};
struct AuthenticationException : Engine::Exception {
    using Exception::Exception;
};

/// Signs the player in with Amazon, and out. Main thread.
class AmazonAuthentication {
public:
    explicit AmazonAuthentication(Core::Logging::Log logger) : _logger(std::move(logger)) {}

    static bool IsAvailable();
    Engine::Task<AmazonCredentials> RequestCredentials(Engine::CancellationToken cancellation);
    void Disconnect();

private:
    Engine::Task<AmazonCredentials> StartLoginFlow(Engine::CancellationToken cancellation);

    Core::Logging::Log _logger;
    // Empty until a login succeeds; while filled, RequestCredentials answers from it without
    // starting the activity.
    std::optional<AmazonCredentials> _credentials;
};

}  // namespace QARVO::Auth::Amazon
