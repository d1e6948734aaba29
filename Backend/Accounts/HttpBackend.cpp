/*
 * Turns each operation on an account into one POST and the JSON that comes back into an
 * AuthAnswer. The public methods only describe a Call: its path, tokens, parameters, and a
 * function that knows what certain statuses mean for it. Ask does the rest in the same way for all
 * of them: it builds the request, sends it, lets the call refuse a bad status, and checks the user
 * and the tokens. A required part that is missing ends in an InvalidResponseException, so no
 * half-filled answer gets out.
 */
#include "Backend/Accounts/HttpBackend.h"

#include "Backend/Accounts/AuthErrors.h"
#include "Backend/Accounts/AuthJson.h"
#include "Backend/Requests/Exchange.h"
#include "Engine/Http/Url.h"
#include "Engine/Json/JsonMake.h"

namespace QARVO::Auth::Meta {

namespace {

// Given to HTTP::Exchange as a template argument, so that its failures arrive as exceptions of
// this module.
struct AuthNetworkErrors {
    using Network = NetworkException;
    using Timeout = TimeoutException;
    using Offline = OfflineException;
};

// The id is required, the links are not: without them the user gets an empty list rather than
// none.
AuthUser ExtractUser(const std::optional<StateResponse>& state) {
    if (!state || !state->user)
        throw InvalidResponseException("No user in backend response");
    if (IsEmpty(state->user->id))
        throw InvalidResponseException("Invalid user in backend response");
    AuthUser user{state->user->id, std::vector<AuthUserLink>()};
    if (state->user->links)
        for (const LinkResponse& link : *state->user->links)
            user.Links->push_back({link.type ? AuthProvider(*link.type) : AuthProvider(), link.id});
    return user;
}
AuthRefreshToken ExtractRefreshToken(const StateResponse& state) {
    if (IsEmpty(state.refreshToken))
        throw InvalidResponseException("Invalid refresh token in response");
    return {state.refreshToken};
}
AuthIdentityToken ExtractIdentityToken(const StateResponse& state) {
    if (IsEmpty(state.idToken))
        throw InvalidResponseException("Invalid identity token in response");
    // The back end sends a lifetime in seconds, so the end is counted from now by the clock of
    // this device: with 3600, an answer read at 12:00 UTC runs out at 13:00.
    return {state.idToken, Engine::DateTime::UtcNow().AddSeconds(state.idTokenTtl)};
}

}  // namespace

HttpBackend::HttpBackend(Core::Logging::Log log, std::shared_ptr<Engine::HttpClient> client, std::string base,
                         Engine::TimeSpan timeout)
    : _log(std::move(log)), _client(std::move(client)), _baseURI(std::move(base)), _timeout(timeout) {}

IAuthBackend::Answer HttpBackend::Ask(Call call, Cancellation cancellation) {
    // The leading slash makes this an absolute path, which replaces the one in the base:
    // "facebook/connect" goes to /v1.0/auth/facebook/connect.
    Engine::HttpRequest request{"POST", Engine::ResolvedUrl(_baseURI, "/v1.0/auth/" + call.what)};
    request.milliseconds = _timeout.TotalMilliseconds();
    if (call.parameters) {
        request.body = AuthJson::Serialize(*call.parameters);
        request.headers.Add("Content-Type", "application/json; charset=utf-8");
        for (const auto& [name, value] : *call.parameters)
            if (const auto* const secret = value.If<std::string>())
                request.secrets.push_back(*secret);
    }
    // Calls made without an identity carry an empty token and go out without this header. Token
    // may be dereferenced only after this check.
    if (call.identityToken.IsValid()) {
        request.headers.Add("Authorization", "Bearer " + *call.identityToken.Token);
        request.secrets.push_back(*call.identityToken.Token);
    }

    // Taken now, because the request is moved away in the next statement and the message of a
    // failure needs the address.
    const std::string address = request.Address();
    const Engine::HttpResponse response =
        co_await HTTP::Exchange<AuthNetworkErrors>(_log, _client, std::move(request), std::move(cancellation));
    if (response.status < 200 || response.status > 299) {
        // Throws for the statuses the call knows and returns for the others, which then get the
        // general exception. For Refresh, 400 becomes an InvalidRefreshTokenException, while 500
        // falls through to the line below.
        if (call.refuse)
            call.refuse(call, response.status, response.reason);
        throw InvalidResponseException("Failed POST " + address + ", reason: " + response.reason);
    }

    const auto state = AuthJson::Deserialize<std::optional<StateResponse>>(response.body);
    AuthAnswer answer;
    // Has to come first: it throws when there is no state, and only after that may *state be used.
    answer.User = ExtractUser(state);
    // Connect and Disconnect don't ask for one. Their answer leaves RefreshToken empty, so the
    // caller has to keep the one he holds.
    if (call.bringsRefreshToken)
        answer.RefreshToken = ExtractRefreshToken(*state);
    answer.IdentityToken = ExtractIdentityToken(*state);
    co_return answer;
}

IAuthBackend::Answer HttpBackend::Register(Cancellation cancellation) {
    // There is no refuse function, so a bad status of whatever kind ends as an
    // InvalidResponseException.
    return Ask({"register", {}, {}, nullptr, true, nullptr}, std::move(cancellation));
}
IAuthBackend::Answer HttpBackend::Refresh(AuthRefreshToken refreshToken, Cancellation cancellation) {
    return Ask({"refresh",
                {},
                {},
                Engine::MakeDict({{"refreshToken", refreshToken.Token.value_or("")}}),
                true,
                [](const Call&, int status, const std::string& reason) {
                    // 400 is about the token and 404 about the user, and the two exceptions let
                    // the caller tell them apart.
                    if (status == 400)
                        throw InvalidRefreshTokenException("Invalid refresh token: " + reason);
                    if (status == 404)
                        throw InvalidUserException("User not found: " + reason);
                }},
               std::move(cancellation));
}
IAuthBackend::Answer HttpBackend::Login(AuthProviderCredentials credentials, Cancellation cancellation) {
    // The id of the provider is part of the path, as in "facebook/login".
    return Ask({credentials.Provider.ID() + "/login",
                credentials.Provider,
                {},
                credentials.Parameters,
                true,
                [](const Call& call, int status, const std::string& reason) {
                    // refuse is a plain function pointer, so the lambda can't capture anything.
                    // That is why the provider comes in through the call.
                    if (status == 400)
                        throw ProviderCredentialsException(call.provider, "Invalid credentials for provider " +
                                                                              call.provider.ToString() + ": " + reason);
                    if (status == 404)
                        throw InvalidUserException("User not found for token: " + reason);
                }},
               std::move(cancellation));
}
IAuthBackend::Answer HttpBackend::Connect(AuthIdentityToken identityToken, AuthProviderCredentials credentials,
                                          Cancellation cancellation) {
    // Goes out in the name of the user who is signed in, so unlike Login it can also fail with
    // 401, on the identity token.
    return Ask({credentials.Provider.ID() + "/connect", credentials.Provider, std::move(identityToken),
                credentials.Parameters, false,
                [](const Call& call, int status, const std::string& reason) {
                    const std::string end = call.provider.ToString() + ": " + reason;
                    if (status == 400)
                        throw ProviderCredentialsException(call.provider, "Invalid credentials for provider " + end);
                    if (status == 401)
                        throw InvalidIdentityTokenException("Invalid or expired identity token: " + reason);
                    // 409 is about the account at the provider, which is linked already. 412 is
                    // about the user, who already has a link to this provider.
                    if (status == 409)
                        throw ProviderConflictException(call.provider, "Provider account is already linked " + end);
                    if (status == 412)
                        throw ProviderAlreadyLinkedException(call.provider,
                                                             "User is already linked to provider " + end);
                }},
               std::move(cancellation));
}
IAuthBackend::Answer HttpBackend::Disconnect(AuthIdentityToken identityToken, AuthProvider provider,
                                             Cancellation cancellation) {
    // Without parameters there is no body: the path names the provider and the token names the
    // user.
    return Ask({provider.ID() + "/disconnect", provider, std::move(identityToken), nullptr, false,
                [](const Call& call, int status, const std::string& reason) {
                    // Here 400 means that there is no such link, not that credentials are bad as
                    // in Login and Connect.
                    if (status == 400)
                        throw ProviderNotLinkedException(call.provider, "User is not linked to provider " +
                                                                            call.provider.ToString() + ": " + reason);
                    if (status == 401)
                        throw InvalidIdentityTokenException("Invalid or expired identity token: " + reason);
                }},
               std::move(cancellation));
}

}  // namespace QARVO::Auth::Meta
