#include "Backend/Providers/GooglePlayGamesAuthentication.h"

#include "Backend/Providers/GameInfoSettings.h"
#include "Backend/Providers/PendingAnswer.h"
#include "Engine/Platform/SignIn.h"
#include "Foundation/Settings/Settings.h"

namespace QARVO::Auth::GooglePlayGames {

using Engine::PlayGamesService;
using Engine::Task;

static PendingAnswer<bool> pendingSignIn;
static PendingAnswer<GooglePlayGamesCredentials> pendingToken;

GooglePlayGamesAuthentication::GooglePlayGamesAuthentication(Core::Logging::Log logger) : _logger(std::move(logger)) {
    const auto game = Core::Settings::Settings::Fetch<Vendor::GooglePlayGames::GameInfoSettings>();
    PlayGamesService::Current().Initialize({game->ApplicationID, game->WebClientId, game->NearbyConnectionServiceId});
    if (const auto user = PlayGamesService::Current().LocalUser(); user.isAuthenticated)
        _credentials = {user.id, user.name, ""};
}

Task<bool> GooglePlayGamesAuthentication::AuthenticateUserAsync() {
    const auto answer = pendingSignIn.Begin();
    PlayGamesService::Current().Authenticate([answer](bool succeeded) { answer->Settle(succeeded); });
    return answer->Wait();
}
Task<GooglePlayGamesCredentials> GooglePlayGamesAuthentication::StartRequestAnotherToken() {
    const auto answer = pendingToken.Begin();
    PlayGamesService::Current().RequestServerAuthCode([answer](std::string code) {
        const auto user = PlayGamesService::Current().LocalUser();
        answer->Settle({user.id, user.name, std::move(code)});
    });
    return answer->Wait();
}

Task<bool> GooglePlayGamesAuthentication::Login() {
    co_await Engine::Yield();
    if (PlayGamesService::Current().LocalUser().isAuthenticated) {
        co_await Engine::Yield();
        co_return true;
    }
    const bool succeeded = co_await AuthenticateUserAsync();
    if (const auto user = PlayGamesService::Current().LocalUser(); user.isAuthenticated)
        _credentials = {user.id, user.name, ""};
    co_return succeeded;
}

Task<GooglePlayGamesCredentials> GooglePlayGamesAuthentication::RequestCredentials(
    Engine::CancellationToken cancellation) {
    if (!PlayGamesService::Current().LocalUser().isAuthenticated)
        co_await AuthenticateUserAsync();
    cancellation.ThrowIfCancelled();
    if (!PlayGamesService::Current().LocalUser().isAuthenticated) {
        constexpr const char* what = "User not logged in. Can't fetch credentials.";
        _logger.Error(what);
        throw GooglePlayAuthException(what);
    }
    _credentials = co_await StartRequestAnotherToken();
    cancellation.ThrowIfCancelled();
    co_return *_credentials;
}

void GooglePlayGamesAuthentication::Disconnect() {
    _credentials.reset();
    PlayGamesService::Current().SignOut();
}

}  // namespace QARVO::Auth::GooglePlayGames
