#pragma once

#include "Engine/Platform/Exception.h"
#include "Engine/Task.h"

#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// Header lines in their order. Names match in any letter case.
class HttpHeaders {
public:
    using Line = std::pair<std::string, std::string>;
    HttpHeaders() = default;
    HttpHeaders(std::initializer_list<Line> lines) : _lines(lines) {}

    void Add(std::string name, std::string value) { _lines.emplace_back(std::move(name), std::move(value)); }
    void Remove(std::string_view name);
    const std::string* Find(std::string_view name) const;  // the first value, or none
    auto begin() const { return _lines.begin(); }
    auto end() const { return _lines.end(); }

private:
    std::vector<Line> _lines;
};

struct HttpRequest {
    std::string method = "GET";
    std::string url;  // begins with "http://" or "https://"
    HttpHeaders headers = {};
    std::string body = {};
    std::string urlForTexts = {};           // what may be shown of an address that holds a secret
    double milliseconds = 0.0;              // for the whole exchange, when above 0 and shorter than the client's
    std::vector<std::string> secrets = {};  // such as tokens: no refusal repeats them

    std::string Address() const;  // for logs and messages, always without a query
};

struct HttpResponse {
    int status = 0;
    std::string reason = {};
    HttpHeaders headers = {};
    std::string body = {};
    double milliseconds = 0.0;  // it was on its way for so long
};

/// No answer came. What is cancelled, or takes too long, ends as a CancelledException instead.
class HttpException : public Exception {
public:
    enum class Kind { NameResolutionFailure, ProxyNameResolutionFailure, ConnectFailure, Other };
    HttpException(Kind kind, const std::string& message) : Exception(message), _kind(kind) {}
    Kind Why() const { return _kind; }

private:
    Kind _kind;
};

struct HttpOptions {
    double milliseconds = 100'000.0;    // for the whole exchange, body included
    bool usesProxy = true;              // the system's
    std::size_t largestBody = 8 << 20;  // bytes; a longer answer is given up, for reading it would stop the game
};

/// Sends requests and gives back whole answers, whatever their status. Any thread, several at once.
///
/// Only a GET follows a server that sends it elsewhere, and never from https to http: what a POST carries is
/// meant for one host.
///
/// What is still on its way when a client is destroyed ends as cancelled.
class HttpClient {
public:
    explicit HttpClient(HttpOptions options = {}) : _options(options) {}
    virtual ~HttpClient() { _life.Cancel(); }
    HttpClient(const HttpClient&) = delete;

    HttpHeaders& DefaultHeaders() { return _defaultHeaders; }  // to be set before the first request
    virtual Task<HttpResponse> Send(HttpRequest request, CancellationToken cancellation = {});

private:
    HttpOptions _options;
    HttpHeaders _defaultHeaders;
    CancellationSource _life;
};

}  // namespace Engine
