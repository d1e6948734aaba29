#pragma once

#include "Engine/Event.h"
#include "GameData/Assets/AssetManager.h"

#include <optional>
#include <string>
#include <vector>

namespace QARVO::Dunrail {

/// Assets that are loaded and released together.
///
/// The completion is told again for each callback that comes after it: assets that were all there before
/// bring it once each. Who wants it once takes the first.
class AbstractAssetLoaderGroup final : public IAssetClient {
public:
    Engine::Signal<> OnRequestsStarted;
    Engine::Signal<> OnRequestsStopped;
    Engine::Signal<> OnRequestsSuccess;
    Engine::Signal<AssetRequest&> OnRequestSingleSuccess;
    Engine::Signal<> OnRequestsError;  // at least one failed

    AbstractAssetLoaderGroup() = default;
    explicit AbstractAssetLoaderGroup(Engine::Ref<Engine::EngineObject> owner) { Owner = std::move(owner); }

    template <class T>
    void Register(const std::string& id) {
        if (AssetRequest* request = AssetManager::Instance().GetRequest<T>(id))
            _requests.push_back(request);
    }
    void Load();
    template <class T>
    void Release(const std::string& id) {
        if (AssetRequest* request = AssetManager::Instance().GetRequest<T>(id))
            Release(*request);
    }
    void ReleaseAll();

    template <class T>
    Engine::Ref<T> GetAsset(const std::string& id) const {
        AssetRequest* request = AssetManager::Instance().GetRequest<T>(id);
        return request ? request->GetAsset<T>() : Engine::Ref<T>();
    }
    template <class T>
    std::vector<Engine::Ref<T>> GetRawAssets() const {
        std::vector<Engine::Ref<T>> assets;
        for (const AssetRequest* request : _requests)
            assets.push_back(request->GetAsset<T>());
        return assets;
    }

    bool IsComplete() const;
    bool HasAnyFailed() const { return GetFirstFailed().has_value(); }
    std::optional<std::string> GetFirstFailed() const;

    void OnAssetLoadSuccess(AssetRequest& request) override;
    void OnAssetLoadError(AssetRequest& request) override;

private:
    void Release(AssetRequest& request);
    void TellCompletion();

    std::vector<AssetRequest*> _requests;
};

}  // namespace QARVO::Dunrail
