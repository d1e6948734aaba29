/*
 * Three kinds of asset request fill in the same hooks of AssetRequest: WaitForCompletion finds or
 * fetches, GetResult hands over the object, and OnUnload lets it go. The catalogue kind shares its
 * asset and gives it back to the content store. The other two have theirs to themselves and
 * destroy it, as long as the world is running.
 */
#pragma once

#include "GameData/Assets/AssetManager.h"

namespace QARVO::Dunrail {

/// An asset of the game's own content.
class CatalogAssetRequest final : public AssetRequest {
public:
    CatalogAssetRequest(std::string assetId, AssetCatalogue::Fits fits)
        : AssetRequest(std::move(assetId)), _fits(fits) {}
    // Jumps from 0 to 1 at the end of WaitForCompletion, also when nothing was found.
    float GetProgress() const override { return _isDone ? 1.0f : 0.0f; }

protected:
    Engine::Task<void> WaitForCompletion() override;
    // A copy, because OnUnload still needs _found to give it back.
    Engine::Task<Engine::Ref<Engine::EngineObject>> GetResult() override { co_return _found; }
    void OnUnload() override;

private:
    AssetCatalogue::Fits _fits;
    Engine::Ref<Engine::EngineObject> _found;
    bool _isDone = false;
};

/// What an address on the network leads to. It can be given up in the middle.
class ExternalAssetRequest final : public AssetRequest {
public:
    ExternalAssetRequest(std::string url, AssetManager::Decoder decode)
        : AssetRequest(std::move(url)), _decode(decode) {}
    bool CanBeUnloaded() const override { return true; }
    float GetProgress() const override { return 1.0f; }

protected:
    Engine::Task<void> WaitForCompletion() override;
    Engine::Task<Engine::Ref<Engine::EngineObject>> GetResult() override;
    void OnUnload() override;

private:
    AssetManager::Decoder _decode;
    std::string _body;  // empty without a good answer
};

/// The picture of a player.
class SocialProfileImageRequest final : public AssetRequest {
public:
    SocialProfileImageRequest(std::string key, std::string provider, std::string userId, ProfileImageSize size)
        : AssetRequest(std::move(key)), _provider(std::move(provider)), _userId(std::move(userId)), _size(size) {}
    bool CanBeUnloaded() const override { return true; }
    float GetProgress() const override { return 0.0f; }

protected:
    Engine::Task<void> WaitForCompletion() override;
    Engine::Task<Engine::Ref<Engine::EngineObject>> GetResult() override;
    void OnUnload() override;

private:
    std::string _provider;
    std::string _userId;
    ProfileImageSize _size;
    // OnUnload cancels this and puts a fresh one in its place, or the next load would start
    // cancelled.
    Engine::CancellationSource _life;
    // Held only between WaitForCompletion and GetResult, which moves it out.
    Engine::Ref<Engine::Texture> _image;
};

}  // namespace QARVO::Dunrail
