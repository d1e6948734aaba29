#pragma once

#include "Engine/Http/HttpClient.h"
#include "Engine/Platform/DateTime.h"
#include "Engine/Semaphore.h"
#include "Foundation/Logging/Log.h"

namespace QARVO::HTTP {

/// An exchange failed: no whole answer came.
struct NetworkException : Engine::Exception {
    using Exception::Exception;
};
/// It took too long, or was cancelled.
struct TimeoutException : NetworkException {
    using NetworkException::NetworkException;
};
/// The device could not reach the host.
struct OfflineException : NetworkException {
    using NetworkException::NetworkException;
};

struct IHttpRequester {
    virtual ~IHttpRequester() = default;
    virtual Engine::Task<Engine::HttpResponse> Request(Engine::HttpRequest request,
                                                       Engine::CancellationToken cancellationToken) = 0;
};

/// Sends a few requests at a time, and tells in its own kinds of errors why no answer came. An answer is an
/// answer, whatever its status. Any thread.
class HttpRequester final : public IHttpRequester {
public:
    static constexpr Engine::TimeSpan DefaultTimeout{5 * Engine::TimeSpan::TicksPerSecond};
    static constexpr int DefaultConcurrency = 4;
    struct Configuration {
        Engine::TimeSpan Timeout = DefaultTimeout;  // for one exchange; waiting for a place comes on top
        int Concurrency = DefaultConcurrency;
    };

    /// Without a logger nothing is written; without a client it has one of its own.
    HttpRequester(std::optional<Core::Logging::Log> logger, std::shared_ptr<Engine::HttpClient> client);
    HttpRequester(std::optional<Core::Logging::Log> logger, std::shared_ptr<Engine::HttpClient> client,
                  const Configuration& config);

    Engine::Task<Engine::HttpResponse> Request(Engine::HttpRequest request,
                                               Engine::CancellationToken cancellationToken = {}) override;

private:
    Core::Logging::Log _log;
    std::shared_ptr<Engine::HttpClient> _client;
    Engine::TimeSpan _timeout;
    Engine::Semaphore _semaphore;
};

}  // namespace QARVO::HTTP
