#include "Backend/Providers/PlayGamesSocialProvider.h"

#include "Foundation/CrashReporting/DunrailException.h"

namespace QARVO::Dunrail::Meta {

using Engine::Task;

void PlayGamesSocialProvider::TakeUser() {
    _name = _authentication->UserName();
    _userId = _authentication->UserId();
}

Task<bool> PlayGamesSocialProvider::InitializeProviderAsync(bool /*consentGiven*/) {
    try {
        _authentication = std::make_shared<Authentication>(_logger);
        if (_authentication->IsConnected()) {
            TakeUser();
            _isConnected = !_userId.empty();
        }
        co_return true;
    } catch (const std::exception&) {
        _logger.Exception(
            DunrailException("PlayGamesSocialProvider InitializeProviderAsync", std::current_exception()));
        co_return false;
    }
}

Task<bool> PlayGamesSocialProvider::ConnectToProvider() {
    if (_isConnected) {
        co_await Engine::Yield();
        co_return true;
    }
    try {
        if (!_authentication)
            throw Engine::InvalidOperationException("Play Games has not been started.");
        const auto authentication = _authentication;
        if (co_await authentication->Login()) {
            _name = authentication->UserName();
            _userId = authentication->UserId();
        }
    } catch (const std::exception&) {
        _logger.Exception(DunrailException("PlayGamesSocialProvider ConnectToProvider", std::current_exception()));
    }
    _isConnected = !_userId.empty();
    co_return _isConnected;
}

Task<void> PlayGamesSocialProvider::DisconnectFromProvider() {
    if (_isConnected) {
        _authentication->Disconnect();
        _isConnected = false;
        _userId.clear();  // else the next refused sign-in would count as a success
        _name.clear();
    }
    co_return;
}

Task<Auth::Meta::AuthProviderCredentials> PlayGamesSocialProvider::GetAuthCredentials() {
    if (!_authentication)
        throw Engine::InvalidOperationException("Play Games has not been started.");
    const auto authentication = _authentication;
    const auto credentials = co_await authentication->RequestCredentials({});
    co_return Auth::Meta::AuthProviderCredentials::ForPlay(credentials.AuthToken);
}

}  // namespace QARVO::Dunrail::Meta
