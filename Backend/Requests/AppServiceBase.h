/*
 * Carries a request from a typed call to a typed record. A service calls Fetch or Send, which pick
 * the verb and hand over to CallAsync; that builds the address, runs the verb, and may renew the
 * token and run it again. The verbs share one signature, Request, so CallAsync can repeat any of
 * them without knowing which it has. The wanted class travels as type information next to the
 * template argument, and the record is cast back to that class at the end. The endpoint has to be
 * set before a call, as the address is built from it.
 */
#pragma once

#include "Backend/Accounts/AuthRecords.h"
#include "Backend/Requests/Responses.h"
#include "Components/Json/JsonApi.h"
#include "Foundation/Logging/Log.h"

namespace QARVO::Dunrail::Meta {

/// Gives the token that each request carries. It never fails: without an identity the token isn't valid.
struct IIdentityTokens {
    virtual ~IIdentityTokens() = default;
    virtual Engine::Task<Auth::Meta::AuthIdentityToken> ProvideIdentityToken(
        Engine::CancellationToken cancellation) = 0;
    virtual Engine::Task<void> RefreshIdentityToken(Engine::CancellationToken cancellation) = 0;
};

template <class T>
using Reply = Engine::Task<std::shared_ptr<T>>;

/// Turns a request into a record of the wanted class, whatever happens on the way.
class RequestResolver {
public:
    RequestResolver(Core::Logging::Log logger, std::shared_ptr<Engine::HttpClient> httpClient)
        : _log(std::move(logger)), _httpClient(std::move(httpClient)) {}
    virtual ~RequestResolver() = default;

    // A virtual method can't be a template, so the wanted class comes in as `response` and the
    // record goes out as its base, RestResponse.
    virtual Reply<RestResponse> SendRequest(const Engine::TypeInfo& response, std::string method, std::string url,
                                            std::optional<std::string> content, bool addAuthToken) = 0;

protected:
    Core::Logging::Log _log;
    std::shared_ptr<Engine::HttpClient> _httpClient;
};

/// Asks the back end, in the player's name.
class DefaultRequestResolver final : public RequestResolver {
public:
    using RequestResolver::RequestResolver;
    Reply<RestResponse> SendRequest(const Engine::TypeInfo& response, std::string method, std::string url,
                                    std::optional<std::string> content, bool addAuthToken) override;
};

/// One of the services of the back end. Main thread.
///
/// No call ever fails: what went wrong stands in its record. One whose token is refused is sent once more
/// with a fresh one.
class AppServiceBase {
public:
    explicit AppServiceBase(std::string id) : _serviceId(std::move(id)) {}
    virtual ~AppServiceBase() = default;

    void Setup(std::string endpoint) { _endpoint = std::move(endpoint); }  // without "/" at its end
    void Setup(Core::Logging::Log logger, std::shared_ptr<Engine::HttpClient> httpClient);
    void SetResolver(std::shared_ptr<RequestResolver> resolver) { _resolver = std::move(resolver); }

    const std::string& ID() const { return _serviceId; }
    std::string PrintHeaders() const;

protected:
    using Request = Reply<RestResponse> (AppServiceBase::*)(const Engine::TypeInfo& response, std::string url,
                                                            std::optional<std::string> data);

    virtual std::string ServiceVersion() const { return "/v1.0"; }

    template <class T>
    Reply<T> CallAsync(std::string url, std::optional<std::string> data, Request request) {
        return CallAsync<T>(std::move(url), ServiceVersion(), std::move(data), request);
    }
    // A coroutine, so text is taken by value: a reference could outlive what the caller passed.
    // The service itself isn't kept alive by the call and has to outlast it.
    template <class T>
    Reply<T> CallAsync(std::string url, std::string version, std::optional<std::string> data, Request request) {
        // With endpoint "E", version "/v2.0" and url "tournament/group" this gives
        // "E/v2.0/tournament/group". The version brings its own leading slash, the url must not.
        const std::string fullUrl = _endpoint + version + "/" + url;
        const Engine::TypeInfo& type = Engine::Types::Of<T>();
        // The address and the data are copied into the call, not moved, because a second attempt
        // needs them again.
        auto record = Found(co_await (this->*request)(type, fullUrl, data), type);
        // There is no loop: a second Unauthorized goes to the caller as it is. Other statuses are
        // not tried again. The check doesn't ask which verb ran, so it holds for GetNoAuth too.
        if (record->StatusCode == HttpStatusCode::Unauthorized) {
            co_await RefreshIdentityToken();
            record = Found(co_await (this->*request)(type, fullUrl, data), type);
        }
        // This cast checks nothing. It relies on the record having been made as a T, which is why
        // `type` is passed along at each attempt.
        co_return std::static_pointer_cast<T>(record);
    }

    Reply<RestResponse> Get(const Engine::TypeInfo& response, std::string url, std::optional<std::string> query);
    Reply<RestResponse> GetNoAuth(const Engine::TypeInfo& response, std::string url, std::optional<std::string> query);
    Reply<RestResponse> Post(const Engine::TypeInfo& response, std::string url, std::optional<std::string> json);

    // What services are made of.
    template <class T>
    Reply<T> Fetch(std::string path) {
        return CallAsync<T>(std::move(path), std::nullopt, &AppServiceBase::Get);
    }
    // Not a coroutine itself: the record is turned into JSON before Send returns, so callers may
    // pass a local or a temporary.
    template <class T, class R>
    Reply<T> Send(std::string path, const R& record) {
        return CallAsync<T>(std::move(path), Components::Json::JsonApi::Serialize(record), &AppServiceBase::Post);
    }

private:
    // CallAsync reads the status of what this returns without a check, so it must not give null.
    static std::shared_ptr<RestResponse> Found(std::shared_ptr<RestResponse> record, const Engine::TypeInfo& type);
    static Engine::Task<void> RefreshIdentityToken();
    Reply<RestResponse> SendRequest(const Engine::TypeInfo& response, std::string url, std::string method,
                                    std::optional<std::string> content, bool addAuthToken);

    std::shared_ptr<Engine::HttpClient> _httpClient;
    std::string _endpoint;
    std::shared_ptr<RequestResolver> _resolver;
    std::string _serviceId;
};

}  // namespace QARVO::Dunrail::Meta
