#pragma once

#include "Backend/Accounts/AuthRecords.h"
#include "Engine/Ref.h"
#include "Engine/Task.h"
#include "Foundation/Logging/Log.h"
#include "GameData/Assets/AssetManager.h"

#include <functional>

namespace Engine {
class Texture;
}

namespace QARVO::Dunrail::Meta {

/// Somebody, as a sign-in service knows him.
struct SocialProfile {
    std::string UserID;
    std::string Name;
};

/// One outside sign-in service: Facebook, Play Games and their like. Main thread.
///
/// To link an account, one disconnects, connects and asks for credentials, in this order.
class SocialProvider {
public:
    using AuthProvider = Auth::Meta::AuthProvider;
    using Picture = Engine::Ref<Engine::Texture>;  // none when there is none

    static constexpr int SmallProfilePictureSize = 64;  // pixels, both ways
    static constexpr int BigProfilePictureSize = 256;

    explicit SocialProvider(Core::Logging::Log logger) : _logger(std::move(logger)) {}
    virtual ~SocialProvider() = default;
    SocialProvider(const SocialProvider&) = delete;

    bool IsConnected() const { return _isConnected; }  // somebody is signed in there
    const std::string& Name() const { return _name; }  // his, as far as the service tells it

    virtual AuthProvider ID() const = 0;
    virtual std::string PrettySocialProviderID() const = 0;
    virtual bool IsAllowed() const = 0;
    virtual bool ProvidesFriends() const = 0;
    virtual bool ProvidesProfileImage() const = 0;
    virtual std::string UserID() const = 0;

    /// At the start, and whenever the network comes back. Restores a sign-in that still holds.
    virtual Engine::Task<bool> InitializeProviderAsync(bool consentGiven) = 0;
    virtual Engine::Task<bool> ConnectToProvider() = 0;  // somebody is signed in afterwards
    virtual Engine::Task<void> DisconnectFromProvider() = 0;
    virtual Engine::Task<Auth::Meta::AuthProviderCredentials> GetAuthCredentials() = 0;

    Engine::Task<std::string> GetNameAsync(std::string userId);
    virtual Engine::Task<std::vector<SocialProfile>> GetFriendsAsync() = 0;
    Engine::Task<Picture> GetProfileImageAsync(std::string userId, ProfileImageSize size,
                                               Engine::CancellationToken cancellation);
    virtual void ReportAchievementProgress(const std::string& achievementId, double progress,
                                           const std::function<void(bool)>& onReported);

protected:
    virtual Engine::Task<std::string> RequestNameAsync(std::string userId) = 0;
    virtual Engine::Task<Picture> RequestProfileImageAsync(std::string userId, int sizePixels,
                                                           Engine::CancellationToken cancellation) = 0;

    Core::Logging::Log _logger;
    bool _isConnected = false;
    std::string _name;
    Engine::OrderedMap<std::string, SocialProfile> _friends;  // all that were ever delivered, by their ids
};

/// A service that has neither friends nor pictures for us.
class PlainSocialProvider : public SocialProvider {
public:
    using SocialProvider::SocialProvider;
    bool IsAllowed() const override;
    bool ProvidesFriends() const override { return false; }
    bool ProvidesProfileImage() const override { return false; }
    Engine::Task<std::vector<SocialProfile>> GetFriendsAsync() override;

protected:
    Engine::Task<std::string> RequestNameAsync(std::string userId) override;
    Engine::Task<Picture> RequestProfileImageAsync(std::string userId, int sizePixels,
                                                   Engine::CancellationToken cancellation) override;
};

/// Whether the player's age lets him use such services at all.
bool AreSocialProvidersAllowed();

}  // namespace QARVO::Dunrail::Meta
