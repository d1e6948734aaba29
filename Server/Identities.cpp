/*
 * Creates accounts, signs players in and ties accounts to those of other providers. Auth picks the
 * method, and those that succeed end in StateOf, which issues a fresh identity token and describes
 * the user. Refresh tokens serve to get new identity tokens; identity tokens run out and are what
 * UserOf accepts as proof of the caller. Both kinds are kept in the account and begin with the
 * user's name, by which the account is found.
 */
#include "Engine/Json/JsonMake.h"
#include "Server/BackEnd.h"

#include <algorithm>
#include <charconv>
#include <random>

// The part of the back end that says who somebody is.

namespace Server {

using Engine::DateTime;
using Engine::JsonDict;
using Engine::MakeDict;
using Engine::MakeList;
using Engine::Value;

/// It begins with the user, so that a lost account can be found again.
static std::string NewToken(const std::string& user) {
    static std::random_device chance;
    std::string token = user + ".";
    for (int digit = 0; digit < 32; ++digit)
        token += "0123456789abcdef"[chance() % 16];
    return token;
}
static std::string UserIn(const std::string& token) {
    // The digits hold no dot, so the last one ends the user's name: "u7.3fa0" gives "u7". Without
    // a dot the result is empty.
    const std::size_t dot = token.rfind('.');
    return dot == token.npos ? "" : token.substr(0, dot);
}

BackEnd::Json BackEnd::Auth(const std::string& what, const Engine::HttpRequest& request, const JsonDict& body) {
    if (what == "register")
        return Register();
    if (what == "refresh")
        return Refresh(body.GetString("refreshToken").value_or(""));
    const std::string provider = what.substr(0, what.find('/'));
    if (what == provider + "/login")
        return SignIn(provider, body);
    // UserOf runs before Connect does, so a caller without a good identity token is turned away
    // before his proof is looked at or used up.
    if (what == provider + "/connect")
        return Connect(provider, UserOf(request), body);
    if (what == provider + "/disconnect")
        return Disconnect(provider, UserOf(request));
    throw Refusal{404, "Nothing here"};
}

BackEnd::Json BackEnd::Register() {
    // Counted up before use: after number 7 comes "u8".
    const std::string user = "u" + std::to_string(++_accounts.lastNumber);
    _accounts.byUser[user].since = DateTime::UtcNow().Ticks();
    return StateOf(user, NewToken(user));
}

BackEnd::Json BackEnd::Refresh(const std::string& token) {
    const std::string user = UserIn(token);
    Account* account = _accounts.byUser.Find(user);
    const bool isKnown = account && std::ranges::count(account->refreshTokens, token) > 0;
    // With several players, the token must be one that the account holds. For one player the name
    // in it is enough, which lets a lost account come back.
    if (user.empty() || user == _rules.userWhoseTokensAreRefused || (account && !isKnown && !_rules.isForOnePlayer))
        throw Refusal{400, "Refresh token refused"};
    if (!account) {
        if (!_rules.isForOnePlayer)
            throw Refusal{404, "No such user"};
        account = &_accounts.byUser[user];
        account->since = DateTime::UtcNow().Ticks();
        std::int32_t number = 0;
        // Skips the leading letter, so "u12" gives 12. Without digits the number stays 0 and
        // changes nothing below.
        std::from_chars(user.data() + 1, user.data() + user.size(), number);
        // Keeps Register from giving the restored user's name to somebody else.
        _accounts.lastNumber = std::max(_accounts.lastNumber, number);
    }
    // StateOf adds the token to the account if it is not there yet, so a restored account knows it
    // from now on.
    if (!_rules.changesRefreshTokens)
        return StateOf(user, token);
    // The old token goes before the new one is issued; that is what makes each good for one
    // refresh.
    std::erase(account->refreshTokens, token);
    return StateOf(user, NewToken(user));
}

/// The account at the provider that the credentials prove. Proofs look like "facebook.1001.anything"; those
/// of "play" work once.
std::string BackEnd::TakeAccount(const std::string& provider, const JsonDict& credentials) {
    const bool worksOnce = provider == "play";
    const std::string proof = credentials.GetString(worksOnce ? "authcode" : "token").value_or("");
    const std::string begin = provider + ".";
    // In "facebook.1001.anything" the search starts at 9 and finds the dot at 13, which leaves
    // "1001". A proof without a second dot is refused.
    const std::size_t end = proof.find('.', begin.size());
    if (!proof.starts_with(begin) || end == proof.npos || std::ranges::count(_usedProofs, proof) > 0)
        throw Refusal{400, "Credentials refused"};
    // Noted as soon as it is read, so the proof is spent even if the caller then refuses the
    // request.
    if (worksOnce)
        _usedProofs.push_back(proof);
    return proof.substr(begin.size(), end - begin.size());
}
std::string BackEnd::OwnerOf(const std::string& provider, const std::string& id) const {
    // Looks through all accounts. An empty result means that nobody has linked this one, and
    // callers test for that.
    for (const auto& [user, account] : _accounts.byUser)
        if (const std::string* const linked = account.links.Find(provider); linked && *linked == id)
            return user;
    return "";
}

BackEnd::Json BackEnd::SignIn(const std::string& provider, const JsonDict& credentials) {
    const std::string id = TakeAccount(provider, credentials);
    const std::string owner = OwnerOf(provider, id);
    if (owner.empty())
        throw Refusal{404, "Nobody owns this account"};
    // The new refresh token joins those that the account has, so devices signed in earlier keep
    // theirs.
    return StateOf(owner, NewToken(owner));
}
BackEnd::Json BackEnd::Connect(const std::string& provider, const std::string& user, const JsonDict& credentials) {
    const std::string id = TakeAccount(provider, credentials);
    const std::string owner = OwnerOf(provider, id);
    if (!owner.empty() && owner != user)
        throw Refusal{409, "Account taken"};
    Account& account = _accounts.byUser[user];
    // Whoever has linked "1001" and now brings an unowned "1002" is refused and must disconnect
    // first. Bringing "1001" again passes, unless the rules forbid it.
    if (account.links.Contains(provider) && (owner.empty() || _rules.refusesToLinkAgain))
        throw Refusal{412, "An account is linked"};
    account.links.Set(provider, id);
    // An empty refresh token means that none is issued: the reply carries an empty one and the
    // account's list stays as it was.
    return StateOf(user, "");
}
BackEnd::Json BackEnd::Disconnect(const std::string& provider, const std::string& user) {
    if (!_accounts.byUser[user].links.Remove(provider))
        throw Refusal{400, "Not linked"};
    return StateOf(user, "");
}

BackEnd::Json BackEnd::StateOf(const std::string& user, const std::string& refreshToken) {
    const DateTime now = DateTime::UtcNow();
    Account& account = _accounts.byUser[user];
    if (!refreshToken.empty() && std::ranges::count(account.refreshTokens, refreshToken) == 0)
        account.refreshTokens.push_back(refreshToken);

    // Expired identity tokens are dropped whenever a new one is made. Those still good are carried
    // over, so several can be in use at once.
    Engine::OrderedMap<std::string, std::int64_t> good;
    for (const auto& [token, until] : account.identityTokens)
        if (until > now.Ticks())
            good.Set(token, until);
    const std::string identityToken = NewToken(user);
    good.Set(identityToken, now.AddSeconds(_rules.secondsOfIdentityTokens).Ticks());
    account.identityTokens = std::move(good);

    std::vector<Value> links;
    for (const auto& [provider, id] : account.links)
        links.push_back(MakeDict({{"type", provider}, {"id", id}}));
    return MakeDict({{"idToken", identityToken},
                     {"idTokenTtl", static_cast<int>(_rules.secondsOfIdentityTokens)},
                     {"refreshToken", refreshToken},
                     {"user", MakeDict({{"id", user}, {"links", MakeList(std::move(links))}})}});
}

std::string BackEnd::UserOf(const Engine::HttpRequest& request) const {
    constexpr std::string_view bearer = "Bearer ";
    const std::string* const header = request.headers.Find("Authorization");
    const std::string token = header && header->starts_with(bearer) ? header->substr(bearer.size()) : "";
    const std::string user = UserIn(token);
    const Account* const account = _accounts.byUser.Find(user);
    // The name in the token only leads to the account; the whole token must be in its list. A
    // missing header gives an empty token and ends in the same refusal, and a token is refused
    // from the very moment it runs out.
    const std::int64_t* const until = account ? account->identityTokens.Find(token) : nullptr;
    if (!until || *until <= DateTime::UtcNow().Ticks())
        throw Refusal{401, "Token unknown or expired"};
    return user;
}

}  // namespace Server
