#pragma once

#include "Engine/Completion.h"
#include "Engine/Semaphore.h"
#include "Foundation/Logging/Log.h"
#include "GameData/Assets/AssetCatalogue.h"
#include "GameData/Assets/AssetRequest.h"

#include <map>
#include <unordered_map>

namespace Engine {
class HttpClient;
class TextAsset;
class Texture;
template <class T>
class TypeBuilder;
}  // namespace Engine

namespace QARVO::Dunrail {

struct AssetManagerSettings {
    int PreLoadingDelay = 100;  // these two change nothing
    int PostLoadingDelay = 100;
    int MaxConcurrentLoads = 5;
};
void Describe(Engine::TypeBuilder<AssetManagerSettings>& type);

enum class ProfileImageSize { Small, Big };

/// Where the game asks for assets that come and go: outfits, boards and cities by their ids, pictures and
/// texts from elsewhere, and pictures of players. Each has one shared request.
///
/// As many loads go on at once as the settings allow. Requests work without Initialize, so a run needs no start-up.
class AssetManager {
public:
    static constexpr int CacheExpiration = 604'800;       // seconds
    static constexpr double HttpClientTimeout = 4'000.0;  // milliseconds, for a whole exchange

    /// Fetches the picture of a player of a social provider; none while that is not connected. Set by the
    /// accounts.
    using ProfileImages = std::function<Engine::Task<Engine::Ref<Engine::Texture>>(
        std::string provider, std::string userId, ProfileImageSize size, Engine::CancellationToken)>;

    static AssetManager& Instance();
    static const Core::Logging::Log& Log();

    Engine::Task<void> Initialize();  // once; who asks later gets the end of the first call
    void ClearCache() { AssetCatalogue::DeleteDownloadsUnusedFor(CacheExpiration); }
    void SetProfileImages(ProfileImages images) { _profileImages = std::move(images); }

    // None for an empty id. The same id in other letters is the same request.
    template <class T>
    AssetRequest* GetRequest(const std::string& assetId) {
        return GetCatalogRequest(assetId, AssetCatalogue::Is<T>);
    }
    template <class T>  // of a texture or a text; others always fail
    AssetRequest* GetExternalRequest(const std::string& url) {
        if constexpr (std::same_as<T, Engine::Texture>)
            return GetExternalRequest(url, MakeTexture);
        else if constexpr (std::same_as<T, Engine::TextAsset>)
            return GetExternalRequest(url, MakeText);
        else
            return GetExternalRequest(url, nullptr);
    }
    AssetRequest* GetProfileImageRequest(const std::string& provider, const std::string& userId, ProfileImageSize size);
    void ReleaseRequest(const std::string& assetId, IAssetClient& client);
    void ReleaseRequest(const std::string& provider, const std::string& userId, ProfileImageSize size,
                        IAssetClient& client);

private:
    friend class AssetRequest;
    friend class ExternalAssetRequest;
    friend class SocialProfileImageRequest;
    using Decoder = Engine::EngineObject* (*)(const std::string& name, const std::string& bytes);

    AssetManager();
    Engine::Task<Engine::Semaphore::Place> EnterLoading() { return _loadingSlots.Enter(); }
    AssetRequest* GetCatalogRequest(const std::string& assetId, AssetCatalogue::Fits fits);
    AssetRequest* GetExternalRequest(const std::string& url, Decoder decode);
    void Release(const std::string& key, const std::string& shownKey, IAssetClient& client);
    static Engine::EngineObject* MakeTexture(const std::string& name, const std::string& bytes);
    static Engine::EngineObject* MakeText(const std::string& name, const std::string& bytes);

    std::shared_ptr<AssetManagerSettings> _settings;
    Engine::Semaphore _loadingSlots;
    /// By key, and by the kind that was asked for: a picture's id means its sprite and its texture.
    std::unordered_map<std::string, std::map<AssetCatalogue::Fits, std::shared_ptr<AssetRequest>>> _assetRequests;
    std::shared_ptr<Engine::HttpClient> _httpClient;
    ProfileImages _profileImages;
    Engine::Completion<void> _initialized;
    bool _isInitializing = false;
};

}  // namespace QARVO::Dunrail
