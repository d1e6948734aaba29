#pragma once

#include "Engine/EngineObject.h"
#include "Engine/Platform/Stopwatch.h"
#include "Engine/Task.h"

#include <memory>
#include <string>
#include <vector>

namespace QARVO::Dunrail {

class AssetRequest;

/// Waits for assets, and leaves its requests when it dies.
class IAssetClient {
public:
    IAssetClient() = default;
    IAssetClient(const IAssetClient&) = delete;
    IAssetClient& operator=(const IAssetClient&) = delete;
    virtual ~IAssetClient();

    // For the client's own bookkeeping.
    std::string Identifier;
    Engine::Ref<Engine::EngineObject> Owner;

    virtual void OnAssetLoadSuccess(AssetRequest& request) = 0;
    virtual void OnAssetLoadError(AssetRequest& request) = 0;

private:
    friend class AssetRequest;
    std::vector<std::weak_ptr<AssetRequest>> _requests;  // on whose lists it stands
};

/// One asset that several clients want. It is loaded once, and goes when the last client has left.
///
/// Clients hear of a load when it ends, the last one first; who comes later hears of it in the next frame.
/// What failed is tried again only after all clients have left.
class AssetRequest : public std::enable_shared_from_this<AssetRequest> {
public:
    enum class RequestStatus { Idle, WaitingForLoadingSlot, Loading, Completed, Failed };

    explicit AssetRequest(std::string assetId) : _assetId(std::move(assetId)) {}
    AssetRequest(const AssetRequest&) = delete;
    virtual ~AssetRequest() = default;

    void Load(IAssetClient& client);
    void RemoveClient(IAssetClient& client);

    template <class T>
    Engine::Ref<T> GetAsset() const;  // none when nothing is loaded; an asset of another kind is an error

    const std::string& AssetId() const { return _assetId; }
    RequestStatus Status() const { return _status; }
    bool HasClients() const { return !_clients.empty(); }
    std::int64_t GetElapsedTime() const { return _stopwatch.ElapsedMilliseconds(); }
    bool HasResolved() const { return _status == RequestStatus::Completed || _status == RequestStatus::Failed; }
    virtual bool CanBeUnloaded() const { return HasResolved(); }
    virtual float GetProgress() const = 0;  // 0 to 1

    void TryToUnload() {  // whoever still waits for it
        if (CanBeUnloaded())
            Unload();
    }
    void Unload();

protected:
    virtual Engine::Task<void> WaitForCompletion() = 0;  // starts the load, and ends when it has ended
    virtual Engine::Task<Engine::Ref<Engine::EngineObject>> GetResult() = 0;  // none when it has failed
    virtual void OnUnload() = 0;                                              // gives the asset back

    const Engine::Ref<Engine::EngineObject>& Asset() const { return _asset; }

private:
    struct Client {
        IAssetClient* client;
        int attachment;  // a late call is meant for this one, not for another client at the same address
    };

    Engine::Task<void> LoadAsync(std::shared_ptr<AssetRequest> self);
    Engine::Task<void> DelayedCompletedCall(std::shared_ptr<AssetRequest> self, int attachment);
    void OnResolved();
    void TryToTrackCompletion(bool success) const;
    void ReportFailure(const std::exception& failure) const;
    void Tell(Client client);
    [[noreturn]] void ThrowOtherKind() const;

    Engine::Ref<Engine::EngineObject> _asset;
    std::vector<Client> _clients;  // in order of arrival
    Engine::Stopwatch _stopwatch;
    std::string _assetId;
    RequestStatus _status = RequestStatus::Idle;
    int _load = 0;  // counts loads, also those given up: one that was given up changes nothing any more
    int _attachments = 0;
};

template <class T>
Engine::Ref<T> AssetRequest::GetAsset() const {
    if (!_asset)
        return {};
    T* asset = dynamic_cast<T*>(_asset.Get());
    if (!asset)
        ThrowOtherKind();
    return Engine::Ref<T>(asset);
}

}  // namespace QARVO::Dunrail
