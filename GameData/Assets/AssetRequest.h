#pragma once

#include "Engine/EngineObject.h"
#include "Engine/Task.h"

#include <string>
#include <vector>

namespace QARVO::Dunrail {

class AssetRequest;

/// Waits for an asset.
struct IAssetClient {
    virtual ~IAssetClient() = default;
    virtual void OnAssetLoadSuccess(AssetRequest& request) = 0;
    virtual void OnAssetLoadError(AssetRequest& request) = 0;
};

/// One asset that several clients want. It is loaded once, and goes when the last client has left.
///
/// Clients hear of a load when it ends, the last one first; who comes later hears of it in the next frame.
class AssetRequest {
public:
    enum class RequestStatus { Idle, WaitingForLoadingSlot, Loading, Completed, Failed };
    using Fits = bool (*)(Engine::EngineObject& found);  // whether it is of the kind asked for

    AssetRequest(std::string assetId, Fits fits) : _assetId(std::move(assetId)), _fits(fits) {}

    const std::string& AssetId() const { return _assetId; }  // in small letters
    RequestStatus Status() const { return _status; }
    bool CanBeUnloaded() const {
        return _status == RequestStatus::Completed || _status == RequestStatus::Failed;
    }
    bool HasClients() const { return !_clients.empty(); }

    void Load(IAssetClient& client);
    void RemoveClient(IAssetClient& client);

    template <class T>
    Engine::Ref<T> GetAsset() const;  // none when nothing is loaded; an asset of another kind is an error

private:
    friend class AssetManager;

    Engine::Task<void> LoadAsync();
    Engine::EngineObject* Find() const;
    Engine::Task<void> CallLater(IAssetClient* client);
    void Resolve(Engine::EngineObject* asset);
    void Tell(void (IAssetClient::*what)(AssetRequest&));
    void Unload();
    [[noreturn]] void ThrowOtherKind() const;

    std::string _assetId;
    Fits _fits;
    Engine::Ref<Engine::EngineObject> _asset;
    std::vector<IAssetClient*> _clients;
    RequestStatus _status = RequestStatus::Idle;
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
