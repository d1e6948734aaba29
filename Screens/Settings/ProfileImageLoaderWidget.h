#pragma once

#include "Backend/Friends/MetaPlayer.h"
#include "Engine/Component.h"
#include "GameData/Assets/SocialProfileImageLoader.h"

namespace Engine {
class RawImage;
}

namespace QARVO::Dunrail {

class TextureLoader;

/// Shows who a player is: his picture at a sign-in service, or one of our own when there is none.
class ProfileImageLoaderWidget final : public Engine::Component {
public:
    /// Rows of lists show small pictures. Without `doLoad` nothing is shown until the next call.
    void SetData(std::shared_ptr<const Meta::MetaPlayer> metaPlayer, ProfileImageSize imageSize, bool doLoad);
    void ReleaseImageLoad();

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnRemoved() override { ReleaseImageLoad(); }

private:
    friend void Describe(Engine::TypeBuilder<ProfileImageLoaderWidget>& type);

    void Load();
    void LoadFallbackImage();

    // Set in content.
    Engine::Ref<Engine::RawImage> _image;
    Engine::Ref<TextureLoader> _assetLoader;  // for our own pictures
    std::string _meImageId;
    std::vector<std::string> _fallbackImages;  // for others, in turn

    std::unique_ptr<SocialProfileImageLoader> _socialProfileImageLoader;
    std::vector<Engine::Subscription> _heard;
    std::shared_ptr<const Meta::MetaPlayer> _metaPlayer;
    ProfileImageSize _imageSize = ProfileImageSize::Small;
};

}  // namespace QARVO::Dunrail
