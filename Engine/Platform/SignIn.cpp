#include "Engine/Platform/SignIn.h"

namespace Engine {

namespace {

struct NoFacebook final : FacebookService {
    bool IsInitialized() const override { return false; }
    void Initialize(std::function<void()> done) override { done(); }
    bool IsLoggedIn() const override { return false; }
    std::optional<AccessToken> CurrentAccessToken() const override { return std::nullopt; }
    // The callback carries no result: callers learn from IsLoggedIn or CurrentAccessToken that
    // nobody is logged in.
    void LogIn(std::vector<std::string>, std::function<void()> done) override { done(); }
    void LogOut() override {}
    // The filled error marks the failure; isCancelled stays false.
    void Get(std::string, std::function<void(GraphResult)> done) override { done({"There is no such service.", ""}); }
    void SetDataProcessingOptions(std::vector<std::string>, int, int) override {}
};
struct NoPlayGames final : PlayGamesService {
    void Initialize(const Configuration&) override {}
    User LocalUser() const override { return {}; }
    void Authenticate(std::function<void(bool)> done) override { done(false); }
    // An empty code means there is none.
    void RequestServerAuthCode(std::function<void(std::string)> done) override { done(""); }
    void SignOut() override {}
};

// Set at the start, before anybody signs in.
std::shared_ptr<FacebookService> facebookService = std::make_shared<NoFacebook>();
std::shared_ptr<PlayGamesService> playGamesService = std::make_shared<NoPlayGames>();

}  // namespace

FacebookService& FacebookService::Current() { return *facebookService; }
void FacebookService::SetCurrent(std::shared_ptr<FacebookService> service) {
    facebookService = service ? std::move(service) : std::make_shared<NoFacebook>();
}
PlayGamesService& PlayGamesService::Current() { return *playGamesService; }
void PlayGamesService::SetCurrent(std::shared_ptr<PlayGamesService> service) {
    playGamesService = service ? std::move(service) : std::make_shared<NoPlayGames>();
}

}  // namespace Engine
