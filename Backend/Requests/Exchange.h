/*
 * Wraps a single send so that the caller sees only one family of errors for the failures of the
 * network. Each failure is logged first, then thrown anew as one of the types in `Errors` with the
 * first exception inside it. Anything unexpected passes through unchanged.
 */
#pragma once

#include "Engine/Http/HttpClient.h"
#include "Engine/Platform/TypeNames.h"
#include "Foundation/Logging/Log.h"

namespace QARVO::HTTP {

/// Sends one request and tells its caller in his own kinds of errors why no answer came.
///
/// `Errors` names them: Network, and derived from it Timeout and Offline.
template <class Errors>
Engine::Task<Engine::HttpResponse> Exchange(Core::Logging::Log log, std::shared_ptr<Engine::HttpClient> client,
                                            Engine::HttpRequest request, Engine::CancellationToken cancellation) {
    // Taken now, because the request is moved away by the send and the handlers still need its
    // name.
    const std::string what = request.method + " " + request.Address();
    const auto warn = [&](const std::exception& failure) {
        log.WarningFormat("Failed: {0}, error: {1}", what, std::string(failure.what()));
    };
    try {
        co_return co_await client->Send(std::move(request), std::move(cancellation));
    } catch (const Engine::CancelledException& failure) {
        // A caller who cancels gets the same error as one whose time ran out.
        warn(failure);
        throw typename Errors::Timeout("Failed: " + what, std::current_exception());
    } catch (const Engine::HttpException& failure) {
        warn(failure);
        // Kind Other becomes the general Network error; each other kind counts as Offline.
        if (failure.Why() == Engine::HttpException::Kind::Other)
            throw typename Errors::Network("Failed: " + what, std::current_exception());
        throw typename Errors::Offline(
            Engine::Format("Failed: {0}, status: {1}, message: {2}", what, failure.Why(), failure.Message()),
            std::current_exception());
    } catch (const std::exception& failure) {
        // Must stay the last handler: it would catch the narrower kinds as well. The bare throw
        // below keeps the exception's own type, so callers can meet errors outside `Errors`.
        log.ErrorFormat("Failed: {0}, type: {1}, message: {2}", what, Engine::ShortNameOf(typeid(failure)),
                        std::string(failure.what()));
        log.Exception(failure);
        throw;
    }
}

}  // namespace QARVO::HTTP
