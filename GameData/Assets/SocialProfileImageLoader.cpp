/*
 * Follows one profile picture at a time and passes its outcome on through signals. Request lets go
 * of the former player before it stores the new one, because a request is released by the same
 * provider, user and size with which it was asked for.
 */
#include "GameData/Assets/SocialProfileImageLoader.h"

#include "Engine/Rendering/Texture.h"
#include "Engine/Types.h"

namespace QARVO::Dunrail {

void SocialProfileImageLoader::Request(const std::string& provider, const std::string& userId, ProfileImageSize size) {
    // Also skips a repeat while the load is still held back; TryStartRequest has to start that
    // one.
    if (provider == _provider && userId == _userId && size == _size)
        return;
    ClearRequest();
    _provider = provider;
    _userId = userId;
    _size = size;
    TryStartRequest();
}

void SocialProfileImageLoader::TryStartRequest() {
    if (!_isReady || _userId.empty())
        return;
    OnRequestStarted.Raise();
    if (AssetRequest* const request = AssetManager::Instance().GetProfileImageRequest(_provider, _userId, _size))
        request->Load(*this);
}

void SocialProfileImageLoader::ClearRequest() {
    if (!_userId.empty())
        AssetManager::Instance().ReleaseRequest(std::exchange(_provider, NoProvider), std::exchange(_userId, {}), _size,
                                                *this);
    // Raised even when no player was set, so also on a first Request.
    OnRequestStopped.Raise();
}

void SocialProfileImageLoader::OnAssetLoadSuccess(AssetRequest& request) {
    OnRequestSuccess.Raise(request.GetAsset<Engine::Texture>());
}

}  // namespace QARVO::Dunrail
