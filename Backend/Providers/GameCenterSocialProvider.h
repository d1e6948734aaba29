#pragma once

#include "Backend/Providers/GameCenterAuthentication.h"
#include "Backend/Providers/SocialProvider.h"

namespace QARVO::Dunrail::Meta {

/// Apple's Game Center. Who refuses it twice is never asked again, and after once not before the next start. Nothing
/// uses it yet.
class GameCenterSocialProvider final : public SocialProvider {
public:
    static constexpr const char* TimesCancelledKey = "gameCenterTimesCancelled";
    static constexpr int TimesAllowedCancel = 2;

    using SocialProvider::SocialProvider;

    AuthProvider ID() const override { return AuthProvider::Gamecenter; }
    std::string PrettySocialProviderID() const override { return "Game Center"; }
    bool IsAllowed() const override;
    bool ProvidesFriends() const override { return false; }
    bool ProvidesProfileImage() const override { return false; }
    std::string UserID() const override { return _userId; }

    Engine::Task<bool> InitializeProviderAsync(bool consentGiven) override;
    Engine::Task<bool> ConnectToProvider() override;
    Engine::Task<void> DisconnectFromProvider() override { co_return; }  // Game Center knows no signing out
    Engine::Task<Auth::Meta::AuthProviderCredentials> GetAuthCredentials() override;
    Engine::Task<std::vector<SocialProfile>> GetFriendsAsync() override;
    void ReportAchievementProgress(const std::string& achievementId, double progress,
                                   const std::function<void(bool)>& onReported) override;

protected:
    Engine::Task<std::string> RequestNameAsync(std::string userId) override;
    Engine::Task<Picture> RequestProfileImageAsync(std::string userId, int sizePixels,
                                                   Engine::CancellationToken cancellation) override;

private:
    std::string _userId;
    int _timesCancelled = 0;
    bool _cancelledNow = false;  // since the game started
    std::unique_ptr<Auth::GameCenter::GameCenterAuthentication> _authentication;
    std::optional<Auth::GameCenter::GameCenterCredentials> _credentials;
    Engine::OrderedMap<std::string, Picture> _pictures;  // by user; one serves all sizes
};

}  // namespace QARVO::Dunrail::Meta
