/*
 * Picks a picture for a player and puts it on the image: the one from his sign-in service if he
 * has a valid provider, otherwise one of the game's own through the asset loader. SetData starts
 * the choice; the social loader is made on first need and works only while the widget is on. An
 * error from it leads to the same fallback as having no provider.
 */
#include "Screens/Settings/ProfileImageLoaderWidget.h"

#include "App/AppManagers.h"
#include "Backend/Accounts/AuthManager.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "UI/Looks/ImageLoader.h"

namespace QARVO::Dunrail {

void ProfileImageLoaderWidget::SetData(std::shared_ptr<const Meta::MetaPlayer> metaPlayer, ProfileImageSize imageSize,
                                       bool doLoad) {
    // The old requests are dropped before the player changes, as the error handler reads
    // _metaPlayer.
    ReleaseImageLoad();
    _metaPlayer = std::move(metaPlayer);
    _imageSize = imageSize;
    if (_metaPlayer && doLoad)
        Load();
}
void ProfileImageLoaderWidget::Load() {
    const auto id = Meta::AppManagers::Auth().SocialIntegration().GetValidProvider(*_metaPlayer);
    if (!id)
        return LoadFallbackImage();
    if (!_socialProfileImageLoader) {
        _socialProfileImageLoader = std::make_unique<SocialProfileImageLoader>(Engine::Ref<Engine::EngineObject>(this));
        // OnEnabled returned early while there was no loader, so it is run by hand here, before
        // the request, to have the subscriptions in place.
        if (IsOn())
            OnEnabled();
    }
    _socialProfileImageLoader->Request(ToAuthProvider(id->provider).ID(), id->id, _imageSize);
}
void ProfileImageLoaderWidget::ReleaseImageLoad() {
    if (_assetLoader)
        _assetLoader->Clean();
    if (_socialProfileImageLoader)
        _socialProfileImageLoader->ClearRequest();
}

void ProfileImageLoaderWidget::OnEnabled() {
    if (!_socialProfileImageLoader)
        return;
    // Dropping earlier subscriptions first keeps one result from being handled twice.
    _heard.clear();
    _heard.push_back(_socialProfileImageLoader->OnRequestSuccess.Subscribe(
        {this, [this](const Engine::Ref<Engine::Texture>& picture) { _image->SetTexture(picture); }}));
    _heard.push_back(_socialProfileImageLoader->OnRequestError.Subscribe({this, [this] { LoadFallbackImage(); }}));
    _socialProfileImageLoader->SetAsReady(true);
    // Takes up a request that was made while the widget was off.
    _socialProfileImageLoader->TryStartRequest();
}
void ProfileImageLoaderWidget::OnDisabled() {
    // The request is given up, and enabling again doesn't call Load: the picture has to be asked
    // for through SetData.
    ReleaseImageLoad();
    _heard.clear();
    if (_socialProfileImageLoader)
        _socialProfileImageLoader->SetAsReady(false);
}

// The order matters: the player himself comes first, then default leaderboard players, whose
// picture is named after them. Others share the list by remainder, so index 7 among 3 pictures
// takes number 1. The check for an empty list prevents a division by zero.
void ProfileImageLoaderWidget::LoadFallbackImage() {
    if (_metaPlayer->IsMe)
        _assetLoader->Request(_meImageId);
    else if (dynamic_cast<const Meta::DefaultLeaderboardMetaPlayer*>(_metaPlayer.get()))
        _assetLoader->Request(_metaPlayer->Name + "_profile_image");
    else if (!_fallbackImages.empty())
        _assetLoader->Request(_fallbackImages[_metaPlayer->FallbackProfileImageIndex % _fallbackImages.size()]);
}

void Describe(Engine::TypeBuilder<ProfileImageLoaderWidget>& type) {
    type.Base<Engine::Component>()
        .Field<&ProfileImageLoaderWidget::_image>()
        .Field<&ProfileImageLoaderWidget::_assetLoader>()
        .Field<&ProfileImageLoaderWidget::_meImageId>()
        .Field<&ProfileImageLoaderWidget::_fallbackImages>();
}
static const Engine::Described<ProfileImageLoaderWidget> profileImageLoaderWidget;

}  // namespace QARVO::Dunrail
