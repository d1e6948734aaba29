/*
 * Turns the callbacks of Amazon's sign-in activity into a coroutine. RequestCredentials answers
 * from _credentials or runs StartLoginFlow, which shares one request object with both callbacks
 * and looks at it after each yield until one of them has marked it done. Disconnect empties
 * _credentials, so the next request signs in anew.
 */
#include "Backend/Providers/AmazonAuthentication.h"

#include "Engine/Platform/OtherSignIn.h"

#include <atomic>

namespace QARVO::Auth::Amazon {

using Engine::AmazonSignInActivity;
using Engine::Task;

namespace {

/// Written by the activity on any thread; whether it is done comes last.
struct AmazonAuthRequest {
    // Stored with release after the result and loaded with acquire, so whoever reads true also
    // sees the Credentials or Error written before it.
    std::atomic<bool> IsDone = false;
    AmazonCredentials Credentials;
    std::string Error;
};

std::shared_ptr<AmazonAuthRequest> StartAuthRequest() {
    // Both callbacks hold the request as well, so it outlives a login flow that was cancelled
    // before the answer came.
    auto request = std::make_shared<AmazonAuthRequest>();
    AmazonSignInActivity::signIn(
        [request](std::string userId, std::string userName, std::string token) {
            request->Credentials = {std::move(userId), std::move(userName), std::move(token)};
            request->IsDone.store(true, std::memory_order_release);
        },
        [request](std::string error) {
            request->Error = std::move(error);
            request->IsDone.store(true, std::memory_order_release);
        });
    return request;
}

}  // namespace

bool AmazonAuthentication::IsAvailable() { return AmazonSignInActivity::isAvailable; }

Task<AmazonCredentials> AmazonAuthentication::RequestCredentials(Engine::CancellationToken cancellation) {
    if (!IsAvailable()) {
        constexpr const char* what = "RequestCredentials called but Amazon Login is not available";
        _logger.Error(what);
        throw AuthenticationException(what);
    }
    if (_credentials)
        co_await Engine::Yield();
    else
        _credentials = co_await StartLoginFlow(std::move(cancellation));
    co_return *_credentials;
}
Task<AmazonCredentials> AmazonAuthentication::StartLoginFlow(Engine::CancellationToken cancellation) {
    const auto request = StartAuthRequest();
    do {
        // Looked at before each yield. A cancel ends only the waiting: the activity isn't told,
        // and its late answer goes into a request that nobody reads.
        cancellation.ThrowIfCancelled();
        co_await Engine::Yield();
    } while (!request->IsDone.load(std::memory_order_acquire));
    if (!request->Error.empty()) {
        _logger.Error("StartLoginFlow Error: " + request->Error);
        throw AuthenticationException(request->Error);
    }
    co_return request->Credentials;
}
void AmazonAuthentication::Disconnect() {
    if (!IsAvailable()) {
        _logger.Error("Disconnect( called but Amazon Login is not available");
        throw AuthenticationException("Disconnect called but Amazon Login is not available");
    }
    _credentials.reset();
    AmazonSignInActivity::disconnect();
}

}  // namespace QARVO::Auth::Amazon
