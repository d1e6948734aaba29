#include "Backend/Providers/GameCenterSocialProvider.h"

#include "Engine/Completion.h"
#include "Engine/Platform/OtherSignIn.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/Rendering/Texture.h"

namespace QARVO::Dunrail::Meta {

using Engine::DeviceSocial;
using Engine::Task;

bool GameCenterSocialProvider::IsAllowed() const {
    return AreSocialProvidersAllowed() && !_cancelledNow && _timesCancelled < TimesAllowedCancel;
}

Task<bool> GameCenterSocialProvider::InitializeProviderAsync(bool /*consentGiven*/) {
    _timesCancelled = Engine::Preferences::GetInt(TimesCancelledKey);
    _authentication = std::make_unique<Auth::GameCenter::GameCenterAuthentication>(_logger);
    co_return true;
}

Task<bool> GameCenterSocialProvider::ConnectToProvider() {
    if (_isConnected) {
        co_await Engine::Yield();
        co_return true;
    }
    if (_authentication && _authentication->IsAvailable()) {
        try {
            _credentials = co_await _authentication->RequestCredentials({});
            _userId = _credentials->PlayerId;
            _name = _credentials->PlayerName;
        } catch (const std::exception& failure) {
            _logger.ErrorFormat("We had an exception in the GameCenter login flow: {0}", std::string(failure.what()));
        }
    }
    _isConnected = !_userId.empty();
    if (!_isConnected) {
        _cancelledNow = true;
        Engine::Preferences::SetInt(TimesCancelledKey, ++_timesCancelled);
        Engine::Preferences::Save();
    }
    co_return _isConnected;
}

Task<Auth::Meta::AuthProviderCredentials> GameCenterSocialProvider::GetAuthCredentials() {
    if (!_credentials)
        throw Auth::GameCenter::GameCenterAuthException("Nobody has signed in to Game Center.");
    co_return Auth::Meta::AuthProviderCredentials::ForGamecenter(_credentials->PlayerId, _credentials->Signature,
                                                                 _credentials->PublicKeyUrl, _credentials->Salt,
                                                                 _credentials->Timestamp);
}

static Task<std::vector<DeviceSocial::User>> LoadUser(std::string userId) {
    const auto loaded = std::make_shared<Engine::Completion<std::vector<DeviceSocial::User>>>();
    DeviceSocial::loadUsers({std::move(userId)},
                            [loaded](std::vector<DeviceSocial::User> users) { loaded->Settle(std::move(users)); });
    return loaded->Wait();
}

Task<std::string> GameCenterSocialProvider::RequestNameAsync(std::string userId) {
    if (!_isConnected)
        co_return "";
    const auto users = co_await LoadUser(std::move(userId));
    co_return users.empty() ? "" : users.front().name;
}
Task<std::vector<SocialProfile>> GameCenterSocialProvider::GetFriendsAsync() {
    std::vector<SocialProfile> friends;
    if (_isConnected)
        for (const DeviceSocial::User& user : DeviceSocial::friends()) {
            friends.push_back({user.id, user.name});
            _friends.Set(user.id, friends.back());
            _pictures.Set(user.id, user.picture);
        }
    co_return friends;
}
Task<SocialProvider::Picture> GameCenterSocialProvider::RequestProfileImageAsync(
    std::string userId, int /*sizePixels*/, Engine::CancellationToken cancellation) {
    const Picture* const known = _pictures.Find(userId);
    if (!_isConnected || (known && *known)) {
        const Picture picture = _isConnected ? *known : Picture();
        co_await Engine::Yield();
        co_return picture;
    }
    const auto users = co_await LoadUser(std::move(userId));
    cancellation.ThrowIfCancelled();
    if (users.empty())
        co_return Picture();
    co_return _pictures.Set(users.front().id, users.front().picture);
}

void GameCenterSocialProvider::ReportAchievementProgress(const std::string& achievementId, double progress,
                                                         const std::function<void(bool)>& onReported) {
    const auto tell = [onReported](bool isReported) {
        if (onReported)
            onReported(isReported);
    };
    if (_isConnected)
        DeviceSocial::reportProgress(achievementId, progress, tell);
    else
        tell(false);
}

}  // namespace QARVO::Dunrail::Meta
