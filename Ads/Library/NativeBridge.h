/*
 * Sends an ad request to the phone's own code and turns the JSON that comes back into a typed
 * response. The service makes a hidden scene object with the helper on it, and a request is
 * executed with that object's name. The answer passes through OnActionComplete and the event to
 * Receive, which stores it in _lastResponse; from then on the request counts as completed.
 */
#pragma once

#include "Ads/Library/BaseService.h"
#include "Components/Json/JsonApi.h"
#include "Foundation/Systems/LastingSingletons.h"

// For ad services that the phone's own code answers, with a text of JSON.

namespace QARVO::Ads::Services {

struct NativeServiceResponse : BaseServiceResponse {
    std::string error;
};

template <class T>
class NativeServiceRequest : public BaseServiceRequest<T> {
public:
    using BaseServiceRequest<T>::BaseServiceRequest;
    virtual void Execute(const std::string& bridgeObjectName) = 0;  // the answer goes to the object of that name
};

template <class T>
class NativeBridgeHelper : public Singletons::SingletonComponent<T> {
public:
    void Initialize() override {}

    template <class R>
    void ExecuteRequest(NativeServiceRequest<R>& request) {
        // `this->` is needed because Object comes from a base class that depends on T.
        request.Execute(this->Object().Name());
    }
    // Passes the text on unparsed, since the response type is known only to the service.
    void OnActionComplete(std::string json) { OnReceivedResponse.Raise(std::move(json)); }

    Engine::Event<std::string> OnReceivedResponse;
};

/// An ad service that the phone's own code answers. Nothing uses it yet.
template <class TRequest, class TResponse, class THelper>
class NativeBridgeService : public BaseService<TRequest, TResponse> {
public:
    static constexpr const char* ParseExceptionError = "Could not parse result";

    NativeBridgeService() {
        // Named after the helper's type; ExecuteRequest later gives this name to the request.
        Engine::SceneObject& object = Engine::CreateObject(Engine::Types::Of<THelper>().name);
        object.SetHideFlags(Engine::HideFlags::HideAndDontSave);
        _bridge = &object.AddComponent<THelper>();
        _listening =
            _bridge->OnReceivedResponse.Subscribe({_bridge.Get(), [this](std::string json) { Receive(json); }});
    }

protected:
    void OnStartRequest(TRequest& request) override {
        // Cleared before the call, so that an old answer can't complete the new request and an
        // immediate one isn't lost.
        _lastResponse.reset();
        _bridge->ExecuteRequest(request);
    }
    bool IsRequestCompleted(TRequest&) override { return _lastResponse.has_value(); }
    TResponse GenerateNewResponse(ResponseStatus status, int id) override {
        // A stored answer keeps its own status, and the one passed in counts only if none came.
        // The id is set in both cases.
        TResponse response =
            _lastResponse ? *_lastResponse : BaseService<TRequest, TResponse>::GenerateNewResponse(status, id);
        response.Id = id;
        return response;
    }

private:
    void Receive(const std::string& json) {
        using Components::Json::JsonApi;
        if (const auto read = JsonApi::Deserialize<TResponse>(json)) {
            _lastResponse = *read;
            return;
        }
        // Unreadable text still leaves a response, so the request completes as cancelled instead
        // of waiting on.
        _lastResponse.emplace();
        _lastResponse->Status = ResponseStatus::Cancel;
        _lastResponse->error = ParseExceptionError;
        AdLogger().ErrorFormat("NativeBridgeService OnReceivedResponseFromBridge exception: {0} {1}",
                               ParseExceptionError, "it breaks off at: " + JsonApi::GetLastErrorSnippet());
    }

    Engine::Ref<THelper> _bridge;
    Engine::Subscription _listening;
    std::optional<TResponse> _lastResponse;
};

}  // namespace QARVO::Ads::Services
