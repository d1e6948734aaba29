#include "GameData/Assets/AssetManager.h"

#include "Engine/Content/ContentStore.h"
#include "Engine/PerWorld.h"
#include "Engine/Platform/Exception.h"
#include "Engine/Text.h"
#include "Engine/Types.h"
#include "Foundation/Collections/ListExtensions.h"
#include "Foundation/Logging/Log.h"
#include "Foundation/Logging/LogChannels.h"

#include <algorithm>

namespace QARVO::Dunrail {

static const Core::Logging::Log& Log() {
    static const Core::Logging::Log log(Core::Logging::LogChannels::Engine(
        "AssetManager", Core::Logging::LogLevel::Error | Core::Logging::LogLevel::Warning));
    return log;
}

// Requests

void AssetRequest::ThrowOtherKind() const {
    throw Engine::CastException("The asset \"" + _assetId + "\" is a " + _asset->Type().name +
                                ", not what was asked for.");
}

void AssetRequest::Load(IAssetClient& client) {
    Common::AddOnce(_clients, &client);
    if (_status == RequestStatus::Idle)
        Engine::Detach(LoadAsync());
    else if (CanBeUnloaded())
        Engine::Detach(CallLater(&client));
}

Engine::Task<void> AssetRequest::LoadAsync() {
    int& loading = AssetManager::Instance()._loading;
    _status = RequestStatus::WaitingForLoadingSlot;
    do
        co_await Engine::Yield();  // also without a queue: a load never ends inside the call that began it
    while (loading >= AssetManager::MaxConcurrentLoads);
    ++loading;
    _status = RequestStatus::Loading;
    Engine::EngineObject* asset = nullptr;
    if (HasClients()) {
        co_await Engine::Yield();
        asset = Find();
    }
    try {
        Resolve(asset);
    } catch (const std::exception& failure) {
        Log().ErrorFormat("Failed to Load - {0} - {1}", _assetId, std::string(failure.what()));
    }
    --loading;  // whatever happened, or the others would wait for ever
}

Engine::EngineObject* AssetRequest::Find() const {
    for (const auto& data : Engine::World::Current().Data())
        if (_fits(*data) && Engine::AreEqualInAnyCase(data->Name(), _assetId))
            return data.get();
    Engine::SceneObject* found = Engine::ContentStore::Current().FindTemplate(_assetId);
    return found && _fits(*found) ? found : nullptr;
}

Engine::Task<void> AssetRequest::CallLater(IAssetClient* client) {
    co_await Engine::Yield();
    if (!CanBeUnloaded() || std::find(_clients.begin(), _clients.end(), client) == _clients.end())
        co_return;
    if (_asset)
        client->OnAssetLoadSuccess(*this);
    else
        client->OnAssetLoadError(*this);
}

void AssetRequest::Resolve(Engine::EngineObject* asset) {
    _status = asset ? RequestStatus::Completed : RequestStatus::Failed;
    if (!HasClients())
        return Unload();
    _asset = asset;
    if (!asset)
        Log().ErrorFormat("There is no asset \"{0}\".", _assetId);
    Tell(asset ? &IAssetClient::OnAssetLoadSuccess : &IAssetClient::OnAssetLoadError);
}

/// From the last to the first, so that a client may leave in its own call.
void AssetRequest::Tell(void (IAssetClient::*what)(AssetRequest&)) {
    for (std::size_t i = _clients.size(); i-- > 0;)
        if (i < _clients.size())
            (_clients[i]->*what)(*this);
}

void AssetRequest::RemoveClient(IAssetClient& client) {
    const auto found = std::find(_clients.begin(), _clients.end(), &client);
    if (found == _clients.end())
        return;
    _clients.erase(found);
    if (_clients.empty() && CanBeUnloaded())
        Unload();
}

/// What still shows the asset keeps it.
void AssetRequest::Unload() {
    _asset = {};
    _status = RequestStatus::Idle;
}

// Manager

AssetManager& AssetManager::Instance() {
    static Engine::PerWorld<std::unique_ptr<AssetManager>> instance;
    if (!*instance)
        *instance = std::make_unique<AssetManager>();
    return **instance;
}

AssetRequest* AssetManager::GetRequest(const std::string& assetId, AssetRequest::Fits fits) {
    if (assetId.empty()) {
        Log().Warning("Trying to request a null assetId");
        return nullptr;
    }
    std::string key = Engine::InSmallLetters(assetId);
    auto& request = _assetRequests[key];
    if (!request)
        request = std::make_unique<AssetRequest>(std::move(key), fits);
    return request.get();
}

void AssetManager::ReleaseRequest(const std::string& assetId, IAssetClient& client) {
    if (assetId.empty())
        return Log().Warning("Trying to release a null assetId");
    const auto found = _assetRequests.find(Engine::InSmallLetters(assetId));
    if (found == _assetRequests.end())
        Log().WarningFormat("Releasing a client that was never requested - {0} - {1}", assetId,
                            typeid(client).name());
    else
        found->second->RemoveClient(client);
}

}  // namespace QARVO::Dunrail
