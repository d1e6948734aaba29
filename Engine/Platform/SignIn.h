#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Engine {

// Outside services with which players sign in. Their answers may come on any thread, also within the call.
// Until the program sets one, nobody can sign in.

struct FacebookService {
    struct AccessToken {
        std::string userId;
        std::string text;
    };
    struct GraphResult {
        std::string error;  // empty when it went well
        std::string text;
        bool isCancelled = false;
    };

    virtual ~FacebookService() = default;
    virtual bool IsInitialized() const = 0;
    virtual void Initialize(std::function<void()> done) = 0;  // always calls back
    virtual bool IsLoggedIn() const = 0;                      // also after a restart
    virtual std::optional<AccessToken> CurrentAccessToken() const = 0;
    virtual void LogIn(std::vector<std::string> permissions, std::function<void()> done) = 0;
    virtual void LogOut() = 0;
    virtual void Get(std::string path, std::function<void(GraphResult)> done) = 0;
    virtual void SetDataProcessingOptions(std::vector<std::string> options, int country, int state) = 0;

    static FacebookService& Current();
    static void SetCurrent(std::shared_ptr<FacebookService> service);  // none: nobody can sign in
};

struct PlayGamesService {
    struct User {
        bool isAuthenticated = false;
        std::string id;
        std::string name;
    };

    struct Configuration {
        std::string applicationId;
        std::string webClientId;
        std::string nearbyConnectionServiceId;
    };

    virtual ~PlayGamesService() = default;
    virtual void Initialize(const Configuration& game) = 0;  // only the first call counts; asks for server codes
    virtual User LocalUser() const = 0;
    virtual void Authenticate(std::function<void(bool)> done) = 0;
    virtual void RequestServerAuthCode(std::function<void(std::string)> done) = 0;  // another one each time
    virtual void SignOut() = 0;

    static PlayGamesService& Current();
    static void SetCurrent(std::shared_ptr<PlayGamesService> service);
};

}  // namespace Engine
