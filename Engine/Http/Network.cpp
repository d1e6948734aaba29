#include "Engine/Http/Network.h"

#include "Engine/Text.h"

#include <curl/curl.h>

#include <algorithm>
#include <mutex>
#include <thread>

namespace Engine {

namespace {

/// One request on its way, and the coroutine that waits for its answer.
struct Exchange {
    HttpRequest request;
    HttpResponse response;
    const std::size_t largestBody;
    std::vector<CancellationToken> cancellations;
    CURL* handle = nullptr;
    curl_slist* headers = nullptr;
    char error[CURL_ERROR_SIZE] = "";
    CURLcode result = CURLE_OK;
    std::coroutine_handle<> waiting;

    Exchange(HttpRequest sent, const HttpOptions& options);
    Exchange(const Exchange&) = delete;
    ~Exchange() {
        curl_easy_cleanup(handle);
        curl_slist_free_all(headers);
    }

    bool await_ready() const { return false; }
    void await_suspend(std::coroutine_handle<> frame);
    void await_resume() const {}

    bool IsCancelled() const { return std::ranges::any_of(cancellations, &CancellationToken::IsCancelled); }
    void Finish();

private:
    template <class V>
    void Set(CURLoption option, V value) {
        curl_easy_setopt(handle, option, value);
    }
    void SetHeaders();
};

/// The thread on which all sockets are served.
class Network {
public:
    // Never destroyed: workers may send until the very end. What ends is its thread.
    static Network& Instance() {
        static Network* const network = new Network;
        static const Ending ending{*network};
        return *network;
    }

    void Add(Exchange& exchange) {
        std::unique_lock lock(_mutex);
        if (_isEnding) {
            lock.unlock();
            return exchange.waiting.destroy();
        }
        _new.push_back(&exchange);
        lock.unlock();
        curl_multi_wakeup(_multi);
    }

private:
    struct Ending {
        Network& network;
        ~Ending() { network.End(); }
    };

    Network() {
        Detach(RunOnPool([] {}));  // answers go on on the pool, so it must be there first and end last
        curl_global_init(CURL_GLOBAL_DEFAULT);
        _multi = curl_multi_init();
        _thread = std::thread([this] { Work(); });
    }
    void End() {
        {
            const std::scoped_lock lock(_mutex);
            _isEnding = true;
        }
        curl_multi_wakeup(_multi);
        _thread.join();
        for (Exchange* exchange : _running) {
            curl_multi_remove_handle(_multi, exchange->handle);
            exchange->waiting.destroy();
        }
        for (Exchange* exchange : _new)
            exchange->waiting.destroy();
        curl_multi_cleanup(_multi);
    }

    void Work() {
        while (Take()) {
            int running = 0;
            curl_multi_perform(_multi, &running);
            int left = 0;
            while (const CURLMsg* message = curl_multi_info_read(_multi, &left))
                if (message->msg == CURLMSG_DONE)
                    Finish(**std::ranges::find(_running, message->easy_handle, &Exchange::handle),
                           message->data.result);
            for (std::size_t i = _running.size(); i-- > 0;)
                if (_running[i]->IsCancelled())
                    Finish(*_running[i], CURLE_ABORTED_BY_CALLBACK);

            // Nobody calls when a request is cancelled, so we look now and then.
            curl_multi_poll(_multi, nullptr, 0, _running.empty() ? 60'000 : 20, nullptr);
        }
    }
    bool Take() {
        const std::scoped_lock lock(_mutex);
        for (Exchange* exchange : _new)
            curl_multi_add_handle(_multi, exchange->handle);
        _running.insert(_running.end(), _new.begin(), _new.end());
        _new.clear();
        return !_isEnding;
    }
    void Finish(Exchange& exchange, CURLcode result) {
        curl_multi_remove_handle(_multi, exchange.handle);
        std::erase(_running, &exchange);
        exchange.result = result;
        exchange.waiting.resume();
    }

    CURLM* _multi;
    std::mutex _mutex;
    std::vector<Exchange*> _new;
    bool _isEnding = false;
    std::vector<Exchange*> _running;  // the thread's own
    std::thread _thread;
};

/// What a status means, for servers that don't say it.
const char* StandardReason(int status) {
    switch (status) {
        case 200:
            return "OK";
        case 201:
            return "Created";
        case 202:
            return "Accepted";
        case 204:
            return "No Content";
        case 304:
            return "Not Modified";
        case 400:
            return "Bad Request";
        case 401:
            return "Unauthorized";
        case 403:
            return "Forbidden";
        case 404:
            return "Not Found";
        case 409:
            return "Conflict";
        case 412:
            return "Precondition Failed";
        case 429:
            return "Too Many Requests";
        case 500:
            return "Internal Server Error";
        case 502:
            return "Bad Gateway";
        case 503:
            return "Service Unavailable";
        case 504:
            return "Gateway Timeout";
        default:
            return "";
    }
}

std::size_t TakeBody(const char* bytes, std::size_t, std::size_t count, void* taker) {
    Exchange& exchange = *static_cast<Exchange*>(taker);
    std::string& body = exchange.response.body;
    if (body.size() + count > exchange.largestBody)
        return 0;
    body.append(bytes, count);
    return count;
}

std::size_t TakeHeader(const char* bytes, std::size_t, std::size_t count, void* exchange) {
    HttpResponse& response = static_cast<Exchange*>(exchange)->response;
    const std::string_view line = Trimmed({bytes, count});
    if (line.starts_with("HTTP/")) {  // each answer on the way has one; only the last counts
        response = {};
        const std::size_t reason = line.find(' ', line.find(' ') + 1);
        if (reason != line.npos)
            response.reason = line.substr(reason + 1);
    } else if (const std::size_t colon = line.find(':'); colon != line.npos) {
        response.headers.Add(std::string(line.substr(0, colon)), std::string(Trimmed(line.substr(colon + 1))));
    }
    return count;
}

Exchange::Exchange(HttpRequest sent, const HttpOptions& options)
    : request(std::move(sent)), largestBody(options.largestBody) {
    Network::Instance();  // the library wants to be started before its first handle
    handle = curl_easy_init();
    Set(CURLOPT_URL, request.url.c_str());
    Set(CURLOPT_PROTOCOLS_STR, "http,https");
    Set(CURLOPT_REDIR_PROTOCOLS_STR, request.url.starts_with("https://") ? "https" : "http,https");
    Set(CURLOPT_FOLLOWLOCATION, request.method == "GET" ? 1L : 0L);
    Set(CURLOPT_MAXREDIRS, 5L);
    Set(CURLOPT_TIMEOUT_MS, std::max(static_cast<long>(options.milliseconds), 1L));  // 0 would mean for ever
    Set(CURLOPT_NOSIGNAL, 1L);
    Set(CURLOPT_QUICK_EXIT,
        1L);  // else a name that nobody resolves holds up all others, and the program's end
    if (!options.usesProxy)
        Set(CURLOPT_PROXY, "");  // the environment may name one
    Set(CURLOPT_ERRORBUFFER, error);
    Set(CURLOPT_WRITEFUNCTION, &TakeBody);
    Set(CURLOPT_WRITEDATA, this);
    Set(CURLOPT_HEADERFUNCTION, &TakeHeader);
    Set(CURLOPT_HEADERDATA, this);
    if (request.method != "GET") {
        Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
        Set(CURLOPT_POSTFIELDS, request.body.data());
        if (request.method != "POST")
            Set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
    }
    SetHeaders();
}

void Exchange::SetHeaders() {
    const auto add = [this](const std::string& line) { headers = curl_slist_append(headers, line.c_str()); };
    for (const auto& [name, value] : request.headers)
        add(value.empty() ? name + ';' : name + ": " + value);
    // Without a value, these keep the library from adding its own.
    if (!request.headers.Find("Content-Type"))
        add("Content-Type:");
    add("Expect:");  // else a large body waits for leave
    Set(CURLOPT_HTTPHEADER, headers);
}

void Exchange::await_suspend(std::coroutine_handle<> frame) {
    waiting = frame;
    Network::Instance().Add(*this);  // from here on we may be gone
}

void Exchange::Finish() {
    using Kind = HttpException::Kind;
    const std::string message = error[0] ? error : curl_easy_strerror(result);
    switch (result) {
        case CURLE_OK:
            break;
        case CURLE_ABORTED_BY_CALLBACK:
            throw CancelledException("The request was cancelled.");
        case CURLE_OPERATION_TIMEDOUT:
            throw CancelledException(message);
        case CURLE_URL_MALFORMAT:
            throw InvalidOperationException(message);
        case CURLE_COULDNT_RESOLVE_HOST:
            throw HttpException(Kind::NameResolutionFailure, message);
        case CURLE_COULDNT_RESOLVE_PROXY:
            throw HttpException(Kind::ProxyNameResolutionFailure, message);
        case CURLE_COULDNT_CONNECT:
            throw HttpException(Kind::ConnectFailure, message);
        case CURLE_WRITE_ERROR:
            throw HttpException(Kind::Other, "The answer is longer than " + std::to_string(largestBody) + " bytes.");
        default:
            throw HttpException(Kind::Other, message);
    }
    long status = 0;
    curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
    response.status = static_cast<int>(status);
    if (response.reason.empty())
        response.reason = StandardReason(response.status);
    curl_off_t microseconds = 0;
    curl_easy_getinfo(handle, CURLINFO_TOTAL_TIME_T, &microseconds);
    response.milliseconds = static_cast<double>(microseconds) / 1000.0;
}

}  // namespace

Task<HttpResponse> SendOverNetwork(HttpRequest request, HttpOptions options,
                                   std::vector<CancellationToken> cancellations) {
    Exchange exchange(std::move(request), options);
    exchange.cancellations = std::move(cancellations);
    co_await exchange;
    co_await ToWorker{};  // the network's thread has others to serve
    exchange.Finish();
    co_return std::move(exchange.response);
}

}  // namespace Engine
