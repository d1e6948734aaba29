/*
 * Wraps the process-wide Facebook service. Init starts it if need be and applies the consent,
 * RequestCredentials logs in when nobody is signed in, and TakeToken copies the service's token
 * into _credentials. The service has the last word on who is signed in; the copy counts only while
 * the service agrees.
 */
#include "Backend/Providers/FacebookAuthentication.h"

#include "Engine/Completion.h"
#include "Engine/Platform/SignIn.h"

namespace QARVO::Auth::Facebook {

using Engine::FacebookService;
using Engine::Task;

void FacebookAuthentication::SetConsent(bool consentGiven) {
    // Both branches set the options, so a changed consent replaces what an earlier call had set.
    if (consentGiven)
        FacebookService::Current().SetDataProcessingOptions({}, 0, 0);
    else
        FacebookService::Current().SetDataProcessingOptions({"LDU"}, 1, 1000);  // limited use; the United
                                                                                // States, California
}
void FacebookAuthentication::TakeToken() {
    const auto token = FacebookService::Current().CurrentAccessToken();
    // Without a token the credentials become empty, which makes IsConnected false.
    _credentials = token ? FacebookCredentials{token->userId, token->text} : FacebookCredentials();
}

Task<bool> FacebookAuthentication::Init(bool hasUserConsent) {
    FacebookService& service = FacebookService::Current();
    if (service.IsInitialized()) {
        co_await Engine::Yield();
        _logger.Warning("Init called but Facebook SDK already initialized. Setting consent only.");
    } else {
        const auto started = std::make_shared<Engine::Completion<void>>();
        service.Initialize([started] { started->Settle(); });
        co_await started->Wait();
    }
    SetConsent(hasUserConsent);
    // The service may come up with somebody already signed in; his token is taken without a new
    // login.
    if (service.IsInitialized() && service.IsLoggedIn())
        TakeToken();
    // The callback of Initialize carries no result, so the service itself is asked whether the
    // start worked.
    co_return service.IsInitialized();
}

Task<FacebookCredentials> FacebookAuthentication::RequestCredentials(Engine::CancellationToken cancellation,
                                                                     std::vector<std::string> permissions) {
    FacebookService& service = FacebookService::Current();
    const auto fail = [this](const char* what) {
        _logger.Error(what);
        throw FacebookAuthException(what);
    };
    // A token is worth nothing once the service has nobody signed in: his session has run out.
    if (IsConnected() && service.IsLoggedIn()) {
        co_await Engine::Yield();
        cancellation.ThrowIfCancelled();
        co_return _credentials;
    }
    if (!service.IsInitialized())
        fail("Facebook SDK is not initialized. Please call the async Init function.");
    if (!service.IsLoggedIn()) {
        const auto answered = std::make_shared<Engine::Completion<void>>();
        service.LogIn(std::move(permissions), [answered] { answered->Settle(); });
        co_await answered->Wait();
    }
    // A cancel during the login throws before the token is taken. If that login succeeded, the
    // service stays signed in, and the next call takes the token without asking the player again.
    cancellation.ThrowIfCancelled();
    if (!service.IsLoggedIn())
        fail("There was an error in the Facebook SDK login call.");
    TakeToken();
    co_await Engine::Yield();
    co_return _credentials;
}

void FacebookAuthentication::Disconnect() {
    FacebookService& service = FacebookService::Current();
    _credentials = {};
    if (service.IsInitialized() && service.IsLoggedIn())
        service.LogOut();
}

}  // namespace QARVO::Auth::Facebook
