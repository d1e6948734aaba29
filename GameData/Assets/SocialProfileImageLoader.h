/*
 * A client of AssetManager that reports on one player's picture through four signals. Request
 * chooses the player; if the loader is not ready then, the choice is kept, and SetAsReady followed
 * by TryStartRequest begins the load.
 */
#pragma once

#include "Engine/Event.h"
#include "GameData/Assets/AssetManager.h"

namespace QARVO::Dunrail {

/// Holds the picture of one player at a time.
class SocialProfileImageLoader final : public IAssetClient {
public:
    static constexpr const char* NoProvider = "invalid";

    Engine::Signal<> OnRequestStarted;
    Engine::Signal<> OnRequestStopped;
    Engine::Signal<const Engine::Ref<Engine::Texture>&> OnRequestSuccess;
    Engine::Signal<> OnRequestError;

    SocialProfileImageLoader() = default;
    explicit SocialProfileImageLoader(Engine::Ref<Engine::EngineObject> owner) { Owner = std::move(owner); }

    void SetAsReady(bool ready) { _isReady = ready; }  // starts nothing
    void Request(const std::string& provider, const std::string& userId, ProfileImageSize size);
    void TryStartRequest();  // nothing before it is ready
    void ClearRequest();

    void OnAssetLoadSuccess(AssetRequest& request) override;
    void OnAssetLoadError(AssetRequest& /*request*/) override { OnRequestError.Raise(); }

private:
    // Empty means that no player is chosen: TryStartRequest then loads nothing and ClearRequest
    // has nothing to release. _provider alone does not decide this.
    std::string _userId;
    std::string _provider = NoProvider;
    ProfileImageSize _size = ProfileImageSize::Small;
    bool _isReady = false;
};

}  // namespace QARVO::Dunrail
