/*
 * Fits the Amazon login to the provider interface. InitializeProviderAsync must come before
 * ConnectToProvider, which copies id, name and token out of the credentials; GetAuthCredentials
 * then wraps the copied token without a new login.
 */
#include "Backend/Providers/AmazonSocialProvider.h"

namespace QARVO::Dunrail::Meta {

using Engine::Task;

Task<bool> AmazonSocialProvider::InitializeProviderAsync(bool /*consentGiven*/) {
    _authentication = std::make_unique<Auth::Amazon::AmazonAuthentication>(_logger);
    co_return true;
}
Task<bool> AmazonSocialProvider::ConnectToProvider() {
    if (_isConnected) {
        co_await Engine::Yield();
        co_return true;
    }
    // A failed login doesn't reach the caller as an exception: it is logged, and _isConnected,
    // still false, is the answer. It is set last, after the fields are filled.
    try {
        if (!_authentication)
            throw Auth::Amazon::AuthenticationException("Login with Amazon has not been started.");
        const auto credentials = co_await _authentication->RequestCredentials({});
        _userId = credentials.UserID;
        _name = credentials.UserName;
        AuthToken = credentials.AuthToken;
        _isConnected = true;
    } catch (const std::exception& failure) {
        _logger.ErrorFormat("We had an exception in the amazon login flow: {0}", std::string(failure.what()));
    }
    co_return _isConnected;
}
Task<void> AmazonSocialProvider::DisconnectFromProvider() {
    if (_isConnected) {
        _authentication->Disconnect();
        _isConnected = false;
    }
    co_return;
}
Task<Auth::Meta::AuthProviderCredentials> AmazonSocialProvider::GetAuthCredentials() {
    co_return Auth::Meta::AuthProviderCredentials::ForAmazon(AuthToken);
}

}  // namespace QARVO::Dunrail::Meta
