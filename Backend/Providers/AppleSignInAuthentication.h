/*
 * Declares the Apple login and the types it hands out. RequestCredentials yields the kept
 * credentials or logs in, while GetCredentialsState asks Apple how a given user id stands and may
 * drop what was kept.
 */
#pragma once

#include "Engine/Platform/Exception.h"
#include "Engine/Platform/OtherSignIn.h"
#include "Engine/Task.h"
#include "Foundation/Logging/Log.h"

namespace QARVO::Auth::AppleSignIn {

using AppleUserCredentialState = Engine::AppleSignInBridge::CredentialState;
using UserDetectionStatus = Engine::AppleSignInBridge::DetectionStatus;

struct AppleCredentials {
    std::string UserId;
    std::string UserName;
    std::string UserEmail;
    std::string Token;
    UserDetectionStatus DetectionStatus = UserDetectionStatus::Unsupported;
};
struct AppleAuthException : Engine::Exception {
    using Exception::Exception;
};

/// Signs the player in with Apple. Main thread.
class AppleSignInAuthentication {
public:
    explicit AppleSignInAuthentication(Core::Logging::Log logger) : _logger(std::move(logger)) {}

    static bool IsAvailable() { return Engine::AppleSignInBridge::isAvailable; }
    Engine::Task<AppleUserCredentialState> GetCredentialsState(std::string userID,
                                                               Engine::CancellationToken cancellation);
    Engine::Task<AppleCredentials> RequestCredentials(Engine::CancellationToken cancellation);

private:
    Engine::Task<AppleCredentials> StartLoginFlow(Engine::CancellationToken cancellation);
    // Logs, then throws. Being noreturn, it can end a guard without a return after it.
    [[noreturn]] void Fail(const char* what) const;

    Core::Logging::Log _logger;
    // Filled only by a login that brought both a user id and a token.
    std::optional<AppleCredentials> _credentials;
};

}  // namespace QARVO::Auth::AppleSignIn
