#pragma once

#include "Backend/Requests/AppServiceBase.h"

#include <functional>
#include <map>

namespace QARVO::Dunrail::Meta {

/// Answers the requests of one service from files, for whoever builds the game without a back end. The
/// settings of the service may add a delay, or put a status in place of the right one.
///
/// A GET of the friends lies in "Test/ServicesMockData/friends/v1.0/friends/get/response.json".
class MockHttpClient : public Engine::HttpClient {
public:
    explicit MockHttpClient(std::string serviceName) : _serviceName(std::move(serviceName)) {}
    Engine::Task<Engine::HttpResponse> Send(Engine::HttpRequest request,
                                            Engine::CancellationToken cancellation = {}) override;

protected:
    static constexpr const char* ResponseFile = "response.json";
    virtual std::string ReadResponse(const std::string& folder) const = 0;  // throws when there is none

private:
    std::string _serviceName;
};

/// Reads its answers from the folder of the game's own data.
class MockHttpClientEditor final : public MockHttpClient {
public:
    using MockHttpClient::MockHttpClient;

protected:
    std::string ReadResponse(const std::string& folder) const override;
};
/// Reads its answers from the files that are packed with the game.
class MockHttpClientPackagedFiles final : public MockHttpClient {
public:
    using MockHttpClient::MockHttpClient;

protected:
    std::string ReadResponse(const std::string& folder) const override;
};

/// Answers from functions. A call is known by its method and the end of its path: GET and "mail", POST and
/// "claim".
class MockRequestResolver : public RequestResolver {
public:
    using Factory = std::function<std::shared_ptr<RestResponse>()>;

    MockRequestResolver(std::string id, Core::Logging::Log logger, std::shared_ptr<Engine::HttpClient> httpClient)
        : RequestResolver(std::move(logger), std::move(httpClient)), _id(std::move(id)) {}

    void RegisterResolver(const std::string& method, const std::string& url,
                          Factory factory);                                       // once for each
    const Factory* Get(const std::string& method, const std::string& url) const;  // none: unknown

    Reply<RestResponse> SendRequest(const Engine::TypeInfo& response, std::string method, std::string url,
                                    std::optional<std::string> content, bool addAuthToken) override;

private:
    std::string _id;
    std::map<std::pair<std::string, std::string>, Factory> _resolvers;
};

}  // namespace QARVO::Dunrail::Meta
