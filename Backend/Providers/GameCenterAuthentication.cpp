#include "Backend/Providers/GameCenterAuthentication.h"

#include "Backend/Providers/PendingAnswer.h"
#include "Engine/Platform/OtherSignIn.h"

namespace QARVO::Auth::GameCenter {

using Engine::DeviceSocial;
using Engine::GameCenterBridge;
using Engine::Task;

static PendingAnswer<GameCenterBridge::Record> pendingGameCenterRequest;

bool GameCenterAuthentication::IsAvailable() { return GameCenterBridge::isAvailable; }
void GameCenterAuthentication::Fail(const std::string& what) const {
    _logger.Error(what);
    throw GameCenterAuthException(what);
}

Task<GameCenterCredentials> GameCenterAuthentication::RequestCredentials(Engine::CancellationToken cancellation) {
    if (!IsAvailable())
        Fail("RequestCredentials called but GameCenter is not available");
    if (_credentials) {
        co_await Engine::Yield();
        co_return *_credentials;
    }
    GameCenterCredentials credentials = co_await StartLoginFlow(std::move(cancellation));
    if (credentials.PlayerId.empty() || credentials.PublicKeyUrl.empty() || credentials.Signature.empty() ||
        credentials.Salt.empty())
        Fail("Failed to get GameCenter identity verification signature: Invalid data.");
    _credentials = std::move(credentials);
    co_return *_credentials;
}

Task<GameCenterCredentials> GameCenterAuthentication::StartLoginFlow(Engine::CancellationToken cancellation) {
    if (!DeviceSocial::isAuthenticated()) {
        const auto authenticated = std::make_shared<Engine::Completion<bool>>();
        DeviceSocial::authenticate([authenticated](bool succeeded) { authenticated->Settle(succeeded); });
        if (!co_await authenticated->Wait())
            Fail("StartLoginFlow Error: Could not authenticate the local player!");
    }
    const auto answer = pendingGameCenterRequest.Begin();
    co_await Engine::RunOnPool([answer, cancellation] {
        cancellation.ThrowIfCancelled();
        GameCenterBridge::requestUserCredentials([answer](int result, GameCenterBridge::Record record) {
            if (result == 0)
                record.Error.clear();
            answer->Settle(std::move(record));
        });
    });
    cancellation.ThrowIfCancelled();
    const GameCenterBridge::Record record = co_await answer->Wait();
    if (!record.Error.empty()) {
        _logger.Error("StartLoginFlow Error: " + record.Error);
        throw GameCenterAuthException(record.Error);
    }
    co_return GameCenterCredentials{record.PlayerId, record.PlayerName, record.PublicKeyUrl,
                                    record.Salt,     record.Signature,  record.Timestamp};
}

}  // namespace QARVO::Auth::GameCenter
