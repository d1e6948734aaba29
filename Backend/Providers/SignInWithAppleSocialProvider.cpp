#include "Backend/Providers/SignInWithAppleSocialProvider.h"

#include "Engine/Platform/Preferences.h"
#include "Engine/Platform/SecureStore.h"

namespace QARVO::Dunrail::Meta {

using Auth::AppleSignIn::AppleUserCredentialState;
using Engine::Preferences;
using Engine::SecureStore;
using Engine::Task;

/// Earlier installs kept it among the preferences, where everybody can read it.
static std::string TakeSecret(const char* key) {
    if (const auto kept = SecureStore::Get(key))
        return *kept;
    if (!Preferences::Has(key))
        return "";
    const std::string value = Preferences::GetText(key);
    SecureStore::Set(key, value);
    Preferences::Delete(key);
    Preferences::Save();
    return value;
}
void SignInWithAppleSocialProvider::SetUserIdAndToken(std::string userID, std::string token) {
    _userId = std::move(userID);
    _identityToken = std::move(token);
    SecureStore::Set(UserIDKey, _userId);
    SecureStore::Set(TokenKey, _identityToken);
}

Task<bool> SignInWithAppleSocialProvider::InitializeProviderAsync(bool /*consentGiven*/) {
    _userId = TakeSecret(UserIDKey);
    _identityToken = TakeSecret(TokenKey);
    _authentication = std::make_unique<Auth::AppleSignIn::AppleSignInAuthentication>(_logger);
    co_await ValidateCredentials();
    co_return true;
}
Task<void> SignInWithAppleSocialProvider::ValidateCredentials() {
    if (HasCredentials()) {
        try {
            const auto state = co_await _authentication->GetCredentialsState(_userId, {});
            if (state != AppleUserCredentialState::Authorized)
                SetUserIdAndToken("", "");
        } catch (const std::exception& failure) {
            SetUserIdAndToken("", "");
            _logger.Exception(failure);
        }
    }
    _isConnected = HasCredentials();
}

Task<bool> SignInWithAppleSocialProvider::ConnectToProvider() {
    co_await ValidateCredentials();
    if (_isConnected) {
        co_await Engine::Yield();
        co_return true;
    }
    if (_authentication && _authentication->IsAvailable()) {
        try {
            const auto credentials = co_await _authentication->RequestCredentials({});
            _name = credentials.UserName;
            SetUserIdAndToken(credentials.UserId, credentials.Token);
        } catch (const std::exception& failure) {
            _logger.ErrorFormat("We had an exception in the AppleSignIn login flow: {0}", std::string(failure.what()));
            _logger.Exception(failure);
        }
    }
    _isConnected = HasCredentials();
    co_return _isConnected;
}
Task<Auth::Meta::AuthProviderCredentials> SignInWithAppleSocialProvider::GetAuthCredentials() {
    co_return Auth::Meta::AuthProviderCredentials::ForApple(_identityToken);
}

}  // namespace QARVO::Dunrail::Meta
