#include "GameData/Assets/AssetRequests.h"

#include "Engine/Content/ContentStore.h"
#include "Engine/Http/HttpClient.h"
#include "Engine/Rendering/Texture.h"
#include "Engine/SceneObject.h"
#include "Engine/World.h"

namespace QARVO::Dunrail {

/// What was made for a request alone goes with it.
static void Free(const Engine::Ref<Engine::EngineObject>& asset) {
    if (asset && Engine::World::IsRunning())
        Engine::Destroy(*asset);
}

// Content

Engine::Task<void> CatalogAssetRequest::WaitForCompletion() {
    co_await Engine::Yield();  // it is there already, but no client hears of it inside its own call
    _found = AssetCatalogue::Find(AssetId(), _fits);
    if (_found)
        co_await Engine::ContentStore::Current().Bring(_found);
    _isDone = true;
}
/// What still shows the asset keeps it.
void CatalogAssetRequest::OnUnload() {
    if (_isDone && _found && Engine::World::IsRunning())
        Engine::ContentStore::Current().GiveBack(_found);
    _found = {};
    _isDone = false;
}

// Pictures from elsewhere

Engine::Task<void> ExternalAssetRequest::WaitForCompletion() {
    const Engine::HttpResponse response = co_await AssetManager::Instance()._httpClient->Send({.url = AssetId()});
    _body = response.status >= 200 && response.status < 300 ? response.body : "";
}
Engine::Task<Engine::Ref<Engine::EngineObject>> ExternalAssetRequest::GetResult() {
    const std::string bytes = std::exchange(_body, {});
    if (_decode && !bytes.empty())
        if (Engine::EngineObject* const made = _decode(AssetId(), bytes))
            co_return Engine::Ref(made);
    co_await Engine::Yield();
    co_return Engine::Ref<Engine::EngineObject>();
}
void ExternalAssetRequest::OnUnload() { Free(Asset()); }

// Players

Engine::Task<void> SocialProfileImageRequest::WaitForCompletion() {
    const AssetManager::ProfileImages& images = AssetManager::Instance()._profileImages;
    Free(std::exchange(_image, {}));  // of a load that was given up and came to its end all the same
    if (images)
        _image = co_await images(_provider, _userId, _size, _life.Token());
    else
        co_await Engine::Yield();
}
Engine::Task<Engine::Ref<Engine::EngineObject>> SocialProfileImageRequest::GetResult() {
    co_return Engine::Ref<Engine::EngineObject>(std::exchange(_image, {}));
}
void SocialProfileImageRequest::OnUnload() {
    std::exchange(_life, {}).Cancel();
    Free(Asset());
}

}  // namespace QARVO::Dunrail
