#pragma once

#include "Engine/Math.h"
#include "Engine/Rendering/Texture.h"
#include "Engine/Ui/Sprite.h"
#include "GameData/Assets/AssetLoader.h"

namespace Engine {
class Image;
class RawImage;
class RectTransform;
}  // namespace Engine

namespace QARVO::Dunrail {

/// Shows a picture by its id as soon as it is loaded. Until then the element has its loading colour, and a
/// spinner turns.
template <class Picture, class Element>
class PictureLoader : public AbstractAssetLoaderBehavior<Picture> {
public:
    using AbstractAssetLoaderBehavior<Picture>::Request;
    /// The other picture is shown when there is none of that id.
    void Request(const std::string& imageId, Engine::Ref<Picture> defaultImage);

protected:
    void OnAwake() override;
    void OnUpdate() override;
    void OnRequestStarted() override;
    void OnRequestStopped() override;
    void OnRequestSuccess(const Engine::Ref<Picture>& asset) override;
    void OnRequestError() override;

private:
    template <class P, class E>
    friend void DescribePictureLoader(Engine::TypeBuilder<PictureLoader<P, E>>& type);

    void CaptureColor();
    void ShowPicture(const Engine::Ref<Picture>& picture);
    void Spin(bool isActive);

    // Set in content.
    Engine::Ref<Engine::Image> _spinner;  // may be none
    Engine::Ref<Element> _image;
    Engine::Color _loadingColor{1.0f, 1.0f, 1.0f, 0.0f};

    Engine::Color _originalColor{0.0f, 0.0f, 0.0f, 0.0f};  // transparent black: not known yet
    Engine::Ref<Picture> _defaultImage;
    bool _active = false;  // the spinner turns
    Engine::Ref<Engine::RectTransform> _spinnerTransform;
    float _rotation = 0.0f;  // degrees
};

class TextureLoader final : public PictureLoader<Engine::Texture, Engine::RawImage> {};
class ImageLoader final : public PictureLoader<Engine::Sprite, Engine::Image> {};

}  // namespace QARVO::Dunrail
