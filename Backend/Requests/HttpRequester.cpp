/*
 * Limits how many requests run at once and gives each the same time limit. A request first waits
 * for a place in the semaphore, then goes through Exchange, which sends it and translates failures
 * into this namespace's exceptions. The settings are checked while the object is being built, so a
 * requester with a useless limit can't exist.
 */
#include "Backend/Requests/HttpRequester.h"

#include "Backend/Requests/Exchange.h"

namespace QARVO::HTTP {

namespace {

struct RequesterErrors {
    using Network = NetworkException;
    using Timeout = TimeoutException;
    using Offline = OfflineException;
};

// Returns what it was given, so it can stand in the initializer list. There it runs for _timeout,
// before _semaphore is made from the same settings. Zero is refused as well as negative values.
const HttpRequester::Configuration& Checked(const HttpRequester::Configuration& config) {
    if (config.Timeout.ticks <= 0)
        throw Engine::RangeException("Timeout must be positive value", "config.Timeout");
    if (config.Concurrency <= 0)
        throw Engine::RangeException("Concurrency must be positive value", "config.Concurrency");
    return config;
}

}  // namespace

HttpRequester::HttpRequester(std::optional<Core::Logging::Log> logger, std::shared_ptr<Engine::HttpClient> client)
    : HttpRequester(std::move(logger), std::move(client), Configuration()) {}

HttpRequester::HttpRequester(std::optional<Core::Logging::Log> logger, std::shared_ptr<Engine::HttpClient> client,
                             const Configuration& config)
    : _log(logger ? *std::move(logger) : Core::Logging::Log::Null),
      _client(client ? std::move(client) : std::make_shared<Engine::HttpClient>()),
      _timeout(Checked(config).Timeout),
      _semaphore(config.Concurrency) {}

Engine::Task<Engine::HttpResponse> HttpRequester::Request(Engine::HttpRequest request,
                                                          Engine::CancellationToken cancellationToken) {
    const Core::Logging::Log log = _log;  // who sends may be gone before the answer comes
    const auto client = _client;
    // Replaces whatever limit the request brought along.
    request.milliseconds = _timeout.TotalMilliseconds();
    // Declared outside the try block, so that the place is held until the exchange is over. With
    // the default of 4, a fifth request waits below.
    std::optional<Engine::Semaphore::Place> place;
    try {
        place = co_await _semaphore.Enter(cancellationToken);
    } catch (const Engine::CancelledException& failure) {
        // Exchange hasn't begun, so its handlers can't help; a cancelled wait is logged and
        // reported here in the same way.
        const std::string what = request.method + " " + request.Address();
        log.WarningFormat("Failed: {0}, error: {1}", what, failure.Message());
        throw TimeoutException("Failed: " + what, std::current_exception());
    }
    co_return co_await Exchange<RequesterErrors>(log, client, std::move(request), std::move(cancellationToken));
}

}  // namespace QARVO::HTTP
