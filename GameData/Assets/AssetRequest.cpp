/*
 * Takes a shared asset from Idle through waiting and loading to Completed or Failed, and back to
 * Idle on Unload. The first Load starts LoadAsync, which ends in OnResolved, where the waiting
 * clients are told. Unload raises _load, and a coroutine that finds another number than its own
 * after a wait stops without touching the state. The coroutines hold a shared pointer to the
 * request, so it lives until they end.
 */
#include "GameData/Assets/AssetRequest.h"

#include "Analytics/AnalyticsManager.h"
#include "Analytics/Events/AssetLoadCompletionDataEvent.h"
#include "App/AppManagers.h"
#include "Engine/Event.h"
#include "Engine/Platform/Exception.h"
#include "Engine/Types.h"
#include "Foundation/CrashReporting/DunrailException.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"
#include "GameData/Assets/AssetManager.h"

#include <algorithm>

namespace QARVO::Dunrail {

IAssetClient::~IAssetClient() {
    // RemoveClient erases from _requests, so the loop runs over a list taken out beforehand.
    for (const auto& request : std::exchange(_requests, {}))
        if (const auto living = request.lock())
            living->RemoveClient(*this);
}

void AssetRequest::ThrowOtherKind() const {
    throw Engine::CastException("The asset \"" + _assetId + "\" is a " + _asset->Type().name +
                                ", not what was asked for.");
}

// Clients

void AssetRequest::Load(IAssetClient& client) {
    auto known = std::ranges::find(_clients, &client, &Client::client);
    if (known == _clients.end()) {
        known = _clients.insert(_clients.end(), {&client, ++_attachments});
        client._requests.push_back(weak_from_this());
    }
    // While the request waits or loads, neither branch runs: the client is on the list and hears
    // from OnResolved.
    if (_status == RequestStatus::Idle)
        Engine::Detach(LoadAsync(shared_from_this()));
    else if (HasResolved())
        Engine::Detach(DelayedCompletedCall(shared_from_this(), known->attachment));
}

void AssetRequest::RemoveClient(IAssetClient& client) {
    std::erase_if(client._requests, [this](const auto& request) {
        const auto living = request.lock();
        return !living || living.get() == this;
    });
    const auto known = std::ranges::find(_clients, &client, &Client::client);
    if (known == _clients.end())
        return;
    _clients.erase(known);
    // By default an unfinished load cannot be unloaded. It goes on without clients, and OnResolved
    // unloads it unless someone has joined by then.
    if (_clients.empty())
        TryToUnload();
}

void AssetRequest::Unload() {
    ++_load;
    // Comes before _asset is cleared, so an override can still reach it through Asset().
    OnUnload();
    _asset = {};
    _status = RequestStatus::Idle;
}

// Takes the client by value, since the listener may leave in its callback and so erase its own
// entry.
void AssetRequest::Tell(Client client) {
    IAssetClient& listener = *client.client;
    try {
        if (_asset)
            listener.OnAssetLoadSuccess(*this);
        else
            listener.OnAssetLoadError(*this);
    } catch (...) {
        Engine::LogFailure("a client of an asset");  // the others still want to hear of it
    }
}

/// Never inside the call that asked for the asset.
Engine::Task<void> AssetRequest::DelayedCompletedCall(std::shared_ptr<AssetRequest> /*self*/, int attachment) {
    co_await Engine::Yield();
    // A client that came as 3, left and came back as 4 is not found by the call meant for 3.
    const auto client = std::ranges::find(_clients, attachment, &Client::attachment);
    if (HasResolved() && client != _clients.end())
        Tell(*client);
}

// Loading

Engine::Task<void> AssetRequest::LoadAsync(std::shared_ptr<AssetRequest> /*self*/) {
    const int load = ++_load;
    _status = RequestStatus::WaitingForLoadingSlot;
    // The place is kept until this function ends, so it also covers the callbacks made from
    // OnResolved.
    const auto slot = co_await AssetManager::Instance().EnterLoading();
    if (load != _load)
        co_return;
    _status = RequestStatus::Loading;
    // If all clients left during the wait, nothing is fetched: OnResolved finds no asset and no
    // clients, and returns the request to Idle.
    if (HasClients()) {
        _stopwatch.Restart();
        try {
            co_await WaitForCompletion();
            if (load != _load)
                co_return;
            const auto result = co_await GetResult();
            if (load != _load)
                co_return;
            _asset = result;
        } catch (const Engine::CancelledException&) {
            // Given up, or too slow: no asset, and nothing to tell.
        } catch (const std::exception& failure) {
            ReportFailure(failure);
        }
        // Needed after the catch blocks too, because a load given up during a wait may come back
        // as an exception.
        if (load != _load)
            co_return;
    }
    OnResolved();
}

// Must be called from inside a catch block, as std::current_exception is null elsewhere.
void AssetRequest::ReportFailure(const std::exception& failure) const {
    AssetManager::Log().ErrorFormat("Failed to Load - {0} - {1}", _assetId, Engine::ToString(failure));
    FirebaseCrashlyticsWrapper::LogException(
        DunrailException("Failed to Load - " + _assetId, std::current_exception()));
}

void AssetRequest::OnResolved() {
    // Set before anyone is told, because a group asks HasResolved of its requests inside the
    // callback.
    _status = _asset ? RequestStatus::Completed : RequestStatus::Failed;
    _stopwatch.Stop();
    if (!HasClients())
        return Unload();
    TryToTrackCompletion(_status == RequestStatus::Completed);
    // From the last to the first. In its own call a client may leave, send others away, or load anew.
    const int load = _load;
    // Clients A, B and C are told as C, B, A. If C sends A away, A is skipped; if the request is
    // unloaded, _load differs and the rest hear nothing. Whoever joins meanwhile is not in this
    // copy and gets a delayed call from Load.
    const std::vector<Client> waiting(_clients.rbegin(), _clients.rend());
    for (const Client& each : waiting)
        if (load == _load && std::ranges::count(_clients, each.attachment, &Client::attachment) > 0)
            Tell(each);
}

/// Tells of what fails, and of what takes long.
void AssetRequest::TryToTrackCompletion(bool success) const {
    const std::int64_t milliseconds = GetElapsedTime();
    // A success after 1000 ms is left out, one after 1001 ms is sent, and a failure is sent
    // however short it was.
    if (success && milliseconds <= 1000)
        return;
    Meta::AssetLoadCompletionDataEvent event;
    Meta::AppManagers::Analytics().LogEvent(event.Configure(_assetId, success, milliseconds));
}

}  // namespace QARVO::Dunrail
