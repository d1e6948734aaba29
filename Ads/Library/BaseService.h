#pragma once

#include "Ads/Library/AdLogger.h"
#include "Ads/Library/Statuses.h"
#include "Engine/Platform/Exception.h"
#include "Engine/Task.h"
#include "Engine/Time.h"
#include "Foundation/Threads/ConcurrentRingBuffer.h"

#include <deque>

namespace QARVO::Ads::Services {

struct BaseServiceResponse {
    std::int64_t ElapsedTimeMS = 0;  // from sending to the hand-over
    int Id = 0;
    ResponseStatus Status = ResponseStatus::Timeout;
};

/// Something that a service is asked for once, and may ask for again when it comes too late.
template <class TResponse>
class BaseServiceRequest {
public:
    using Callback = std::function<void(TResponse&)>;
    static constexpr int MinTimeout = 500;

    BaseServiceRequest(Callback callback, Engine::CancellationSource tokenSource)
        : ResponseCallback(std::move(callback)), _tokenSource(std::move(tokenSource)) {}
    /// `timeout` is in seconds: networks need that long to load a film.
    BaseServiceRequest(Callback callback, Engine::CancellationSource tokenSource, int retries, int timeout)
        : ResponseCallback(std::move(callback)),
          Retries(retries),
          Timeout(std::max(timeout, MinTimeout)),
          _tokenSource(std::move(tokenSource)),
          _secondsToAnswer(static_cast<float>(timeout)) {}
    virtual ~BaseServiceRequest() = default;

    bool CheckCancel() const { return _tokenSource.Token().IsCancelled(); }
    void CancelRequest() {
        if (Status == RequestStatus::Pending)
            _tokenSource.Cancel();
    }
    void AddResponseCallback(Callback callback) {
        ResponseCallback = [first = std::move(ResponseCallback), second = std::move(callback)](TResponse& response) {
            if (first)
                first(response);
            if (second)
                second(response);
        };
    }

    void OnSent() {
        Status = RequestStatus::Pending;
        _sentAt = Engine::Time::RealTime();
    }
    void OnResponse(TResponse& response) {
        Status = RequestStatus::Finished;
        response.ElapsedTimeMS = static_cast<std::int64_t>(SecondsSinceSent() * 1000.0f);
        if (ResponseCallback)
            ResponseCallback(response);
    }
    int ElapsedSeconds() const { return static_cast<int>(SecondsSinceSent()) % 60; }  // 0 to 59
    bool IsTimedOut() const { return SecondsSinceSent() >= _secondsToAnswer; }

    bool CanRetry() const { return Retries > 0; }
    void Retry() {
        if (!CanRetry())
            return;
        Status = RequestStatus::Inactive;
        --Retries;
    }

    int Id = 0;  // given when it is queued
    Callback ResponseCallback;
    int Retries = 0;  // left
    int Timeout = MinTimeout;
    RequestStatus Status = RequestStatus::Inactive;

private:
    // By the clock of the frames, so that tests and replays see the same as players.
    float SecondsSinceSent() const { return static_cast<float>(Engine::Time::RealTime() - _sentAt); }

    Engine::CancellationSource _tokenSource;
    float _secondsToAnswer = 0.5f;
    double _sentAt = 0.0;
};

/// Asks for one thing after the other: a request is sent when all before it have been answered.
///
/// Main thread only. It acts in every other frame. A cancelled request gets no answer.
template <class TRequest, class TResponse>
class BaseService : public std::enable_shared_from_this<BaseService<TRequest, TResponse>> {
public:
    virtual ~BaseService() = default;

    void EnqueueRequest(std::shared_ptr<TRequest> request) {
        request->Id = ++_idCounter;
        _requestQueue.push_back(std::move(request));
    }
    void EnqueueResponse(TResponse response) { _responseQueue.Enqueue(std::move(response)); }

    virtual void Update() {
        if (std::exchange(_skip, !_skip))
            return;
        if (auto response = _responseQueue.TryDequeue();
            response && !_requestQueue.empty() && _requestQueue.front()->Id == response->Id)
            HandOver(*response);
        if (!_requestQueue.empty() && _requestQueue.front()->Status == RequestStatus::Inactive)
            Engine::Detach(SendAsync(this->shared_from_this(), _requestQueue.front()));
    }

protected:
    virtual TResponse GenerateNewResponse(ResponseStatus status, int id) {
        TResponse response;
        response.Status = status;
        response.Id = id;
        return response;
    }
    virtual void OnStartRequest(TRequest& request) = 0;
    virtual bool IsRequestCompleted(TRequest& request) = 0;

private:
    void HandOver(TResponse& response) {
        const auto request = std::move(_requestQueue.front());
        _requestQueue.pop_front();
        if (request->CheckCancel() || response.Status == ResponseStatus::Cancel)
            return;
        if (response.Status == ResponseStatus::Timeout && request->CanRetry()) {
            request->Retry();
            _requestQueue.push_back(request);
            return;
        }
        try {
            request->OnResponse(response);
        } catch (const std::exception& failure) {
            AdLogger().ErrorFormat("Exception in BaseService.Update function {0}, {1}", failure.what(),
                                   Engine::StackTraceOf(std::current_exception()));
        }
    }

    // It holds service and request: the service may be replaced while the request is on its way.
    static Engine::Task<void> SendAsync(std::shared_ptr<BaseService> self, std::shared_ptr<TRequest> request) {
        request->OnSent();
        auto status = ResponseStatus::Cancel;
        try {
            co_await Engine::Yield();
            self->OnStartRequest(*request);
            while (status == ResponseStatus::Cancel) {
                if (self->IsRequestCompleted(*request)) {
                    status = ResponseStatus::Success;
                    break;
                }
                co_await Engine::Delay(500);
                if (request->CheckCancel())
                    break;
                if (request->IsTimedOut())
                    status = ResponseStatus::Timeout;
            }
        } catch (const std::exception&) {
            status = ResponseStatus::Cancel;  // nobody can be told: the request is dropped
        }
        self->EnqueueResponse(self->GenerateNewResponse(status, request->Id));
    }

    std::deque<std::shared_ptr<TRequest>> _requestQueue;
    ConcurrentRingBuffer<TResponse> _responseQueue{2};
    int _idCounter = 0;
    bool _skip = false;
};

}  // namespace QARVO::Ads::Services
