#include "Backend/Requests/AppServiceBase.h"

#include "Backend/Requests/AppServices.h"

namespace QARVO::Dunrail::Meta {

using Components::Json::JsonApi;

namespace {

std::shared_ptr<RestResponse> EmptyRecord(const Engine::TypeInfo& response, HttpStatusCode status) {
    auto record = std::static_pointer_cast<RestResponse>(response.MakeShared());
    record->StatusCode = status;
    return record;
}

/// What the body says; an empty record when nobody can understand it.
std::shared_ptr<RestResponse> ReadBody(const Engine::TypeInfo& response, const std::string& body,
                                       const Core::Logging::Log& log) {
    std::string why;
    try {
        auto record = std::static_pointer_cast<RestResponse>(JsonApi::Deserialize(body, response));
        if (record && JsonApi::LastDecodeSuccessful())
            return record;
        why = Engine::Format("Failed to parse Json at index {0} / {1} ", JsonApi::GetLastErrorIndex(), body.size());
    } catch (const std::exception& failure) {
        why = failure.what();
    }
    log.Error("Failed to parse Json Response\n" + why);
    return EmptyRecord(response, HttpStatusCode::None);
}

}  // namespace

void AppServiceBase::Setup(Core::Logging::Log logger, std::shared_ptr<Engine::HttpClient> httpClient) {
    _httpClient = httpClient;
    if (!_resolver)
        _resolver = std::make_shared<DefaultRequestResolver>(std::move(logger), std::move(httpClient));
}
std::string AppServiceBase::PrintHeaders() const {
    std::string lines;
    if (_httpClient)
        for (const auto& [name, value] : _httpClient->DefaultHeaders())
            lines += name + ": " + value + "\n";
    return lines;
}

Reply<RestResponse> AppServiceBase::Get(const Engine::TypeInfo& response, std::string url,
                                        std::optional<std::string> query) {
    if (query && !query->empty())
        url += "?" + *query;
    return SendRequest(response, std::move(url), "GET", std::nullopt, true);
}
Reply<RestResponse> AppServiceBase::GetNoAuth(const Engine::TypeInfo& response, std::string url,
                                              std::optional<std::string> query) {
    if (query && !query->empty())
        url += "?" + *query;
    return SendRequest(response, std::move(url), "GET", std::nullopt, false);
}
Reply<RestResponse> AppServiceBase::Post(const Engine::TypeInfo& response, std::string url,
                                         std::optional<std::string> json) {
    return SendRequest(response, std::move(url), "POST", std::move(json), true);
}
Reply<RestResponse> AppServiceBase::SendRequest(const Engine::TypeInfo& response, std::string url, std::string method,
                                                std::optional<std::string> content, bool addAuthToken) {
    if (_resolver)
        return _resolver->SendRequest(response, std::move(method), std::move(url), std::move(content), addAuthToken);
    return [](const Engine::TypeInfo& type) -> Reply<RestResponse> {
        co_return EmptyRecord(type, HttpStatusCode::ServiceUnavailable);
    }(response);
}
/// Who answers in place of the back end may have no answer.
std::shared_ptr<RestResponse> AppServiceBase::Found(std::shared_ptr<RestResponse> record,
                                                    const Engine::TypeInfo& type) {
    return record ? std::move(record) : EmptyRecord(type, HttpStatusCode::NotFound);
}
Engine::Task<void> AppServiceBase::RefreshIdentityToken() {
    if (IIdentityTokens* const tokens = AppServices::Instance().Tokens)
        co_await tokens->RefreshIdentityToken({});
}

Reply<RestResponse> DefaultRequestResolver::SendRequest(const Engine::TypeInfo& response, std::string method,
                                                        std::string url, std::optional<std::string> content,
                                                        bool addAuthToken) {
    const auto log = _log;
    const auto httpClient = _httpClient;
    IIdentityTokens* const tokens = AppServices::Instance().Tokens;
    if (!tokens)
        co_return EmptyRecord(response, HttpStatusCode::ServiceUnavailable);
    const Auth::Meta::AuthIdentityToken token = co_await tokens->ProvideIdentityToken({});
    if (!token.IsValid())
        co_return EmptyRecord(response, HttpStatusCode::ServiceUnavailable);

    Engine::HttpRequest request{std::move(method), std::move(url)};
    if (content) {
        request.headers.Add("Content-Type", "application/json; charset=utf-8");
        request.body = *std::move(content);
    }
    if (addAuthToken) {
        request.headers.Add("Authorization", "Bearer " + *token.Token);
        request.secrets = {*token.Token};
    }

    Engine::HttpResponse answer;
    try {
        answer = co_await httpClient->Send(std::move(request));
    } catch (const std::exception& failure) {
        log.Error("Failed\n" + std::string(failure.what()));
        auto record = EmptyRecord(response, HttpStatusCode::BadGateway);
        record->RawResponse = "";
        co_return record;
    }

    const auto status = static_cast<HttpStatusCode>(answer.status);
    const bool isReadable = status < HttpStatusCode::InternalServerError && !answer.body.empty();
    auto record = isReadable ? ReadBody(response, answer.body, log) : EmptyRecord(response, status);
    record->IsSuccess = IsSuccess(status);
    record->StatusCode = status;
    record->Headers = std::move(answer.headers);
    if (!answer.body.empty())
        record->RawResponse = std::move(answer.body);
    co_return record;
}

}  // namespace QARVO::Dunrail::Meta
