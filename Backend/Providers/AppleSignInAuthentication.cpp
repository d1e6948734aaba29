/*
 * Runs Apple's login and its credential check as coroutines. Each begins a pending answer, calls
 * the bridge on the pool and then waits until the bridge's callback settles that answer. A
 * complete login is kept in _credentials; a state other than Authorized empties it, so the next
 * RequestCredentials logs in again.
 */
#include "Backend/Providers/AppleSignInAuthentication.h"

#include "Backend/Providers/PendingAnswer.h"

namespace QARVO::Auth::AppleSignIn {

using Engine::AppleSignInBridge;
using Engine::Task;

// One pending answer for each kind of question, shared by all instances of the class.
static PendingAnswer<AppleSignInBridge::UserInfo> pendingAppleSignIn;
static PendingAnswer<AppleUserCredentialState> pendingAppleState;

void AppleSignInAuthentication::Fail(const char* what) const {
    _logger.Error(what);
    throw AppleAuthException(what);
}

Task<AppleUserCredentialState> AppleSignInAuthentication::GetCredentialsState(std::string userID,
                                                                              Engine::CancellationToken cancellation) {
    if (!IsAvailable())
        Fail("RequestCredentials called but AppleSignIn is not available");
    const auto answer = pendingAppleState.Begin();
    co_await Engine::RunOnPool([answer, userID, cancellation] {
        // A cancel that comes before the pool gets here keeps the bridge from being called.
        cancellation.ThrowIfCancelled();
        AppleSignInBridge::getCredentialState(userID,
                                              [answer](AppleUserCredentialState state) { answer->Settle(state); });
    });
    // The last look at the token: Wait isn't given it.
    cancellation.ThrowIfCancelled();
    const AppleUserCredentialState state = co_await answer->Wait();
    if (state != AppleUserCredentialState::Authorized)
        _credentials.reset();
    co_return state;
}

Task<AppleCredentials> AppleSignInAuthentication::RequestCredentials(Engine::CancellationToken cancellation) {
    if (!IsAvailable())
        Fail("RequestCredentials called but AppleSignIn is not available");
    if (_credentials) {
        co_await Engine::Yield();
        co_return *_credentials;
    }
    AppleCredentials credentials = co_await StartLoginFlow(std::move(cancellation));
    // Checked before the credentials are kept, so an incomplete answer is never served again. Name
    // and email may be empty.
    if (credentials.UserId.empty() || credentials.Token.empty())
        Fail("Failed to get Apple UserId: Invalid data.");
    _credentials = std::move(credentials);
    co_return *_credentials;
}

Task<AppleCredentials> AppleSignInAuthentication::StartLoginFlow(Engine::CancellationToken cancellation) {
    const auto answer = pendingAppleSignIn.Begin();
    co_await Engine::RunOnPool([answer, cancellation] {
        cancellation.ThrowIfCancelled();
        AppleSignInBridge::logIn([answer](int result, AppleSignInBridge::UserInfo info) {
            // A result other than 0 is a success, so its error text is dropped, since
            // StartLoginFlow takes any text there for a failure. A 0 without text gets past that
            // too and is left to the check for an empty id or token in RequestCredentials.
            if (result != 0)
                info.error.clear();
            answer->Settle(std::move(info));
        });
    });
    cancellation.ThrowIfCancelled();
    const AppleSignInBridge::UserInfo info = co_await answer->Wait();
    if (!info.error.empty()) {
        _logger.Error("StartLoginFlow Error: " + info.error);
        throw AppleAuthException(info.error);
    }
    co_return AppleCredentials{info.userId, info.displayName, info.email, info.idToken, info.userDetectionStatus};
}

}  // namespace QARVO::Auth::AppleSignIn
