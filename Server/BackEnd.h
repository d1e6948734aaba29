#pragma once

#include "Engine/Http/HttpClient.h"
#include "Server/Account.h"
#include "Server/HouseRunners.h"

#include <mutex>

namespace Server {

/// How a back end behaves. Tests change it; each switch is something that a real one may do.
struct Rules {
    /// The program's own back end: house runners join, nobody else does, and a player whose account was lost
    /// gets it back, for his device will never ask for another one.
    bool isForOnePlayer = true;

    double secondsOfIdentityTokens = 3600.0;
    bool changesRefreshTokens = false;  // each is good for one refresh
    bool refusesToLinkAgain = false;    // an account that is linked already
    bool countsResults = false;         // so no tournament can be read just now
    std::string userWhoseTokensAreRefused = {};
};

/// The whole back end, as one function from request to reply.
///
/// Clocks are the device's own. What it says of a moment depends on that moment and on what it was told, and
/// on nothing else: so a recorded game repeats itself.
class BackEnd {
public:
    /// `content` says who the house runners are, what mails and codes bring, and how tournaments are divided.
    /// `accounts` is what AccountsText gave, or nothing; text that makes no sense throws.
    BackEnd(std::shared_ptr<Engine::JsonDict> content, const std::string& accounts, Rules rules = {});

    Engine::HttpResponse Answer(const Engine::HttpRequest& request);  // any thread
    std::string AccountsText() const;

private:
    /// Ends a call.
    struct Refusal {
        int status;
        const char* reason;
    };
    using Json = std::shared_ptr<Engine::JsonDict>;
    struct Call {
        std::string user;
        Account& account;
        const Engine::JsonDict& body;
    };

    Json Answer(const std::string& method, const std::string& path, const Engine::HttpRequest& request);

    // Who somebody is.
    Json Auth(const std::string& what, const Engine::HttpRequest& request, const Engine::JsonDict& body);
    Json Register();
    Json Refresh(const std::string& token);
    Json SignIn(const std::string& provider, const Engine::JsonDict& credentials);
    Json Connect(const std::string& provider, const std::string& user, const Engine::JsonDict& credentials);
    Json Disconnect(const std::string& provider, const std::string& user);
    Json StateOf(const std::string& user, const std::string& refreshToken);
    std::string UserOf(const Engine::HttpRequest& request) const;
    std::string TakeAccount(const std::string& provider, const Engine::JsonDict& credentials);
    std::string OwnerOf(const std::string& provider, const std::string& id) const;

    // What he can ask for.
    Json GetProfile(const Call& call);
    Json StoreProfile(const Call& call);
    Json LinkToFriends(const Call& call);
    Json UnlinkFromFriends(const Call& call);
    Json Befriend(const Call& call);
    Json GetFriends(const Call& call);
    Json PostMetrics(const Call& call);
    Json GetFriendMetrics(const Call& call);
    Json GetMail(const Call& call);
    Json ClaimMail(const Call& call);
    Json ReadMail(const Call& call);
    Json RedeemCode(const Call& call);

    // Competitions.
    Json SubmitScores(const Call& call);
    Json JoinChallenge(const Call& call);
    Json Challenge(const Call& call, const std::string& id);
    Json JoinTournament(const Call& call);
    Json Tournament(const Call& call);
    std::vector<std::pair<std::string, const Account*>> Members(const Call& call, const std::string& key,
                                                                const Membership& group) const;

    HouseRunners::Level LevelOf(const Account& account) const;
    const std::vector<HouseRunners::Runner>& Rivals() const;

    mutable std::mutex _mutex;
    std::shared_ptr<Engine::JsonDict> _content;
    HouseRunners _house;
    Accounts _accounts;
    std::vector<std::string> _usedProofs;  // those that are good for one call
    Rules _rules;
};

}  // namespace Server
