/*
 * Keeps the shared requests, filed by key and kind, and hands out plain pointers to them. A getter
 * makes the request on the first ask, but loading starts when a client calls Load on it. Releasing
 * takes the client off and erases no entry, so a pointer handed out earlier outlives it and a
 * later ask finds the same request. The Make methods turn fetched bytes into data objects of the
 * current world.
 */
#include "GameData/Assets/AssetManager.h"

#include "Engine/Content/TextAsset.h"
#include "Engine/Http/HttpClient.h"
#include "Engine/Json/JsonObject.h"
#include "Engine/PerWorld.h"
#include "Engine/Platform/TypeNames.h"
#include "Engine/Rendering/Texture.h"
#include "Engine/Text.h"
#include "Engine/Types.h"
#include "Foundation/Build/Details.h"
#include "Foundation/Logging/LogChannels.h"
#include "Foundation/Settings/Settings.h"
#include "GameData/Assets/AssetRequests.h"
#include "GameData/Assets/ContentAddresses.h"

namespace QARVO::Dunrail {

AssetManager& AssetManager::Instance() {
    static Engine::PerWorld<std::unique_ptr<AssetManager>> instance;
    // The constructor is private, so std::make_unique could not call it.
    if (!*instance)
        instance->reset(new AssetManager);
    return **instance;
}

const Core::Logging::Log& AssetManager::Log() {
    static const Core::Logging::Log log(Core::Logging::LogChannels::Engine(
        "AssetManager", Core::Logging::LogLevel::Error | Core::Logging::LogLevel::Warning));
    return log;
}

// _settings must stay declared before _loadingSlots, whose size is read from it. A setting of 0 or
// less counts as 1, since without a slot no load could ever begin.
AssetManager::AssetManager()
    : _settings(Core::Settings::Settings::Fetch<AssetManagerSettings>()),
      _loadingSlots(std::max(_settings->MaxConcurrentLoads, 1)),
      _httpClient(std::make_shared<Engine::HttpClient>(
          Engine::HttpOptions{.milliseconds = HttpClientTimeout, .usesProxy = false})) {}

Engine::Task<void> AssetManager::Initialize() {
    if (!std::exchange(_isInitializing, true)) {
        const auto build = Build::Details::Instance();
        // For a local build, or without build details, no rule is set here, and AddressOf keeps to
        // the location's own id unless a rule came from elsewhere.
        if (build && build->BuildIdentifier() != "local")
            AssetCatalogue::SetInternalIdTransform(CDN::InternalIdTransformFunc);
        _initialized.Settle();
    }
    return _initialized.Wait();
}

// Requests

AssetRequest* AssetManager::GetCatalogRequest(const std::string& assetId, AssetCatalogue::Fits fits) {
    if (assetId.empty()) {
        Log().Warning("Trying to request a null assetId");
        return nullptr;
    }
    const std::string key = Engine::InSmallLetters(assetId);
    // The address of Is<T> stands for the kind, so one id asked for as two types gives two
    // requests under one key. A new entry starts out as a null pointer, which the next lines fill.
    auto& request = _assetRequests[key][fits];
    if (!request)
        request = std::make_shared<CatalogAssetRequest>(key, fits);
    return request.get();
}

AssetRequest* AssetManager::GetExternalRequest(const std::string& url, Decoder decode) {
    if (url.empty()) {
        Log().Warning("Trying to request a null url");
        return nullptr;
    }
    // The null kind equals no Is<T>, so this never meets a catalogue request under the same key.
    // Small letters serve for the key alone; the request gets the url as it was written.
    auto& request = _assetRequests[Engine::InSmallLetters(url)][nullptr];
    if (!request)
        request = std::make_shared<ExternalAssetRequest>(url, decode);
    return request.get();
}

// Asking and releasing both build their key here, because a key that differed would find nothing
// to release. The size is part of it, so the small and the big picture of a player are separate
// requests.
static std::string KeyOfImage(const std::string& provider, const std::string& userId, ProfileImageSize size) {
    return Engine::InSmallLetters(Engine::Format("{0}_{1}_{2}", provider, userId, size));
}
AssetRequest* AssetManager::GetProfileImageRequest(const std::string& provider, const std::string& userId,
                                                   ProfileImageSize size) {
    if (userId.empty()) {
        Log().Warning("Trying to request a null userId");
        return nullptr;
    }
    const std::string key = KeyOfImage(provider, userId, size);
    auto& request = _assetRequests[key][nullptr];
    if (!request)
        request = std::make_shared<SocialProfileImageRequest>(key, provider, userId, size);
    return request.get();
}

void AssetManager::ReleaseRequest(const std::string& assetId, IAssetClient& client) {
    if (assetId.empty())
        return Log().Warning("Trying to release a null assetId");
    // The key must be lowered just as the getters do it; the id as written is passed along for the
    // log.
    Release(Engine::InSmallLetters(assetId), assetId, client);
}
void AssetManager::ReleaseRequest(const std::string& provider, const std::string& userId, ProfileImageSize size,
                                  IAssetClient& client) {
    if (userId.empty())
        return Log().Warning("Trying to release a null userId");
    const std::string key = KeyOfImage(provider, userId, size);
    Release(key, key, client);
}
void AssetManager::Release(const std::string& key, const std::string& shownKey, IAssetClient& client) {
    const auto found = _assetRequests.find(key);
    if (found == _assetRequests.end())
        return Log().WarningFormat("Releasing a client that was never requested - {0} - {1}", shownKey,
                                   Engine::ShortNameOf(typeid(client)));
    // The caller does not say which kind it had asked for, so the client leaves them all. A
    // request that does not list it stays as it is.
    for (const auto& [kind, request] : found->second)
        request->RemoveClient(client);
}

// What comes from elsewhere

Engine::EngineObject* AssetManager::MakeTexture(const std::string& name, const std::string& bytes) {
    // A picture of 4096 by 4096 passes, one of 4097 by 10 does not. The size is known only after
    // decoding, and the texture is in the world before that, so each failing way out has to
    // destroy it.
    constexpr int LargestSide = 4096;
    auto& texture = Engine::World::Current().CreateData<Engine::Texture>(name);
    try {
        texture.ReadPng(bytes);
    } catch (const std::exception&) {
        Engine::Destroy(texture);  // no picture, then
        return nullptr;
    }
    if (texture.Width() <= LargestSide && texture.Height() <= LargestSide)
        return &texture;
    Engine::Destroy(texture);
    return nullptr;
}
Engine::EngineObject* AssetManager::MakeText(const std::string& name, const std::string& bytes) {
    auto& text = Engine::World::Current().CreateData<Engine::TextAsset>(name);
    text.SetBytes(bytes);
    return &text;
}

// These defaults repeat the initial values in the struct, so the two have to be changed together.
void Describe(Engine::TypeBuilder<AssetManagerSettings>& type) {
    type.Marked(Core::Settings::SettingsAttribute("asset_manager_settings"))
        .Field<&AssetManagerSettings::PreLoadingDelay>(Engine::DeclaredDefault(100))
        .Field<&AssetManagerSettings::PostLoadingDelay>(Engine::DeclaredDefault(100))
        .Field<&AssetManagerSettings::MaxConcurrentLoads>(Engine::DeclaredDefault(5));
}
static const Engine::Described<AssetManagerSettings> settings;

}  // namespace QARVO::Dunrail
