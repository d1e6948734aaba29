#pragma once

#include "GameData/Assets/AssetRequest.h"

#include <memory>
#include <typeinfo>
#include <unordered_map>

namespace QARVO::Dunrail {

/// Where the game asks for assets that come and go: outfits, boards, cities. Each has one shared request.
///
/// The catalogue is the game's own content: an id means the data object or template of that name, whatever
/// the case of its letters. At most five loads go on at once.
class AssetManager {
public:
    static AssetManager& Instance();

    template <class T>
    AssetRequest* GetRequest(const std::string& assetId) {  // none for an empty id
        return GetRequest(assetId,
                          [](Engine::EngineObject& found) { return dynamic_cast<T*>(&found) != nullptr; });
    }
    void ReleaseRequest(const std::string& assetId, IAssetClient& client);

private:
    friend class AssetRequest;
    AssetRequest* GetRequest(const std::string& assetId, AssetRequest::Fits fits);

    static constexpr int MaxConcurrentLoads = 5;
    int _loading = 0;
    std::unordered_map<std::string, std::unique_ptr<AssetRequest>> _assetRequests;
};

}  // namespace QARVO::Dunrail
