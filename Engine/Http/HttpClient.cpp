#include "Engine/Http/HttpClient.h"

#include "Engine/Application.h"
#include "Engine/Http/HttpHosts.h"
#include "Engine/Http/Network.h"
#include "Engine/Text.h"
#include "Engine/Time.h"

#include <algorithm>

namespace Engine {

namespace {

void ThrowIfAny(const std::vector<CancellationToken>& cancellations) {
    if (std::ranges::any_of(cancellations, &CancellationToken::IsCancelled))
        throw CancelledException("The request was cancelled.");
}

/// As if the answer had come over a network: never within the call, and not before its time.
Task<HttpResponse> AskFunction(HttpHosts::Answer answer, HttpRequest request, double atMost,
                               std::vector<CancellationToken> cancellations) {
    const bool isWorker = !Application::IsMainThread();
    if (!isWorker)
        co_await Yield();
    ThrowIfAny(cancellations);
    HttpResponse response = answer(request);
    if (response.milliseconds <= 0.0)
        co_return response;

    co_await Yield();
    const double arrives = Time::RealTime() + std::min(response.milliseconds, atMost) / 1000.0;
    while (Time::RealTime() < arrives) {
        ThrowIfAny(cancellations);
        co_await Yield();
    }
    if (isWorker)
        co_await ToWorker{};
    if (response.milliseconds > atMost)
        throw CancelledException("No answer came in time.");
    co_return response;
}

struct Address {
    std::string host;
    std::string path;  // and all behind it
};
Address Parts(const std::string& url) {
    const std::size_t from = url.find("://") + 3;
    const std::size_t to = std::min(url.find_first_of("/?#", from), url.size());
    return {InSmallLetters(url.substr(from, to - from)), url.substr(to)};
}

/// Why a server refuses a request reaches logs and crash reports, and it may repeat what it was sent.
HttpResponse WithoutSecrets(HttpResponse response, const std::vector<std::string>& secrets) {
    const bool isSuccess = response.status >= 200 && response.status < 300;
    for (const std::string& secret : secrets) {
        if (secret.empty())
            continue;
        response.reason = Replaced(std::move(response.reason), secret, "...");
        if (!isSuccess)
            response.body = Replaced(std::move(response.body), secret, "...");
    }
    return response;
}

void Check(const HttpRequest& request) {
    if (!request.url.starts_with("http://") && !request.url.starts_with("https://"))
        throw InvalidOperationException("No address to send to: \"" + request.Address() + '"');
    for (const auto& [name, value] : request.headers)
        if ((name + value).find_first_of("\r\n") != name.npos)
            throw FormatException("The header " + name + " holds a line break.");
}

}  // namespace

void HttpHeaders::Remove(std::string_view name) {
    std::erase_if(_lines, [name](const Line& line) { return AreEqualInAnyCase(line.first, name); });
}
const std::string* HttpHeaders::Find(std::string_view name) const {
    for (const Line& line : _lines)
        if (AreEqualInAnyCase(line.first, name))
            return &line.second;
    return nullptr;
}

std::string HttpRequest::Address() const {
    return urlForTexts.empty() ? url.substr(0, url.find_first_of("?#")) : urlForTexts;
}

Task<HttpResponse> HttpClient::Send(HttpRequest request, CancellationToken cancellation) {
    for (const auto& [name, value] : _defaultHeaders)
        if (!request.headers.Find(name))
            request.headers.Add(name, value);
    Check(request);

    const double atMost =
        request.milliseconds > 0.0 ? std::min(request.milliseconds, _options.milliseconds) : _options.milliseconds;
    std::vector cancellations{std::move(cancellation), _life.Token()};
    const auto [host, path] = Parts(request.url);
    const std::vector<std::string> secrets = request.secrets;
    HttpHosts::Way way = HttpHosts::To(host);
    if (way.answer)
        co_return WithoutSecrets(
            co_await AskFunction(std::move(way.answer), std::move(request), atMost, std::move(cancellations)), secrets);
    if (!way.address.empty())
        request.url = way.address + path;
    HttpOptions options = _options;
    options.milliseconds = atMost;
    co_return WithoutSecrets(co_await SendOverNetwork(std::move(request), options, std::move(cancellations)), secrets);
}

}  // namespace Engine
