/*
 * Fetches a document while the calling thread waits, and turns the HTTP status into a body or an
 * exception. Download builds the request, and WaitFor leads from the coroutine's task back to the
 * blocked thread. Network errors are logged with the address that may be shown, then go on to the
 * caller.
 */
#include "GameData/Delivery/HttpDownloader.h"

#include "Backend/Requests/HttpRequester.h"
#include "Engine/Application.h"
#include "Engine/Platform/TypeNames.h"
#include "GameData/Delivery/Errors.h"

#include <future>

namespace QARVO::Tolvar {

/// The answer, on a thread that has nothing else to do. A replay does such work on the main thread, where an
/// answer from between two frames would never come: what is on the device has to do.
static Engine::HttpResponse WaitFor(Engine::Task<Engine::HttpResponse> answer) {
    // An answer that is already there passes even on the main thread, since nothing has to be
    // waited for.
    if (!answer.IsDone() && Engine::Application::IsMainThread())
        throw HTTP::OfflineException("The main thread can't wait for an answer.");
    std::promise<void> ended;
    // `told` refers to the promise in WaitFor's frame, so WaitFor mustn't return before it is set.
    // The task is taken by value and stays with the coroutine.
    const auto tellWhenEnded = [](Engine::Task<Engine::HttpResponse> awaited,
                                  std::promise<void>& told) -> Engine::Task<void> {
        co_await awaited.Ended();
        told.set_value();
    };
    Engine::Detach(tellWhenEnded(answer, ended));
    ended.get_future().wait();
    return answer.Result();
}

std::string HttpDownloader::Download(const DownloadAddress& address,
                                     const Engine::CancellationToken& cancellation) const {
    try {
        Engine::HttpRequest request{.url = address.Url};
        request.urlForTexts = address.Shown;
        request.secrets = {address.Secret};
        Engine::HttpResponse answer = WaitFor(_requester->Request(std::move(request), cancellation));
        if (answer.status >= 200 && answer.status < 300)
            return std::move(answer.body);

        const std::string failure = "Failed downloading: " + address.Shown;
        // A refused document is treated as a missing one. NotfoundException is no
        // NetworkException, so the catch below neither sees nor logs it.
        if (answer.status == 403 || answer.status == 404)
            throw NotfoundException(failure + ", reason: " + answer.reason);
        if (answer.status == 502 || answer.status == 503)
            throw HTTP::OfflineException(failure + ", reason: " + answer.reason);
        throw HTTP::NetworkException(
            Engine::Format("{0}, status: {1} reason: {2}", failure, answer.status, answer.reason));
    } catch (const HTTP::NetworkException& error) {
        _logger.ErrorFormat("Failed downloading: {0}, type: {1}, message: {2}", address.Shown,
                            Engine::ShortNameOf(typeid(error)), error.Message());
        _logger.Exception(error);
        // A bare throw keeps the error's own type, where `throw error` would cut it down to
        // NetworkException.
        throw;
    }
}

}  // namespace QARVO::Tolvar
