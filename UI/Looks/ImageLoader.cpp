/*
 * Shows a picture on an element once the base loader has it, and bridges the wait with a loading
 * colour and a turning spinner. A started request either shows a picture that is already known or
 * begins the wait; success, error and stop each end it. The element's original colour is noted
 * before the loading colour covers it, so that it can be put back.
 */
#include "UI/Looks/ImageLoader.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Texture.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/Sprite.h"

namespace QARVO::Dunrail {

template <class Picture, class Element>
void PictureLoader<Picture, Element>::Request(const std::string& imageId, Engine::Ref<Picture> defaultImage) {
    // Stored before the request starts, so OnRequestError finds it even if the request fails at
    // once. It stays for later requests that name no default.
    _defaultImage = std::move(defaultImage);
    this->Request(imageId);
}

template <class Picture, class Element>
void PictureLoader<Picture, Element>::OnAwake() {
    if (_spinner)
        _spinnerTransform = _spinner->GetTransform().Rectangle();
    CaptureColor();
}
template <class Picture, class Element>
void PictureLoader<Picture, Element>::CaptureColor() {
    // Only the first known colour is taken. Without this test, a second request during loading
    // would note the loading colour as the original.
    if (_originalColor == Engine::Color{0.0f, 0.0f, 0.0f, 0.0f} && _image)
        _originalColor = _image->GetColor();
}
template <class Picture, class Element>
void PictureLoader<Picture, Element>::ShowPicture(const Engine::Ref<Picture>& picture) {
    // Only the branch for this Picture is compiled, so Element needs just the one matching setter.
    if constexpr (std::same_as<Picture, Engine::Texture>)
        _image->SetTexture(picture);
    else
        _image->SetSprite(picture);
}

template <class Picture, class Element>
void PictureLoader<Picture, Element>::OnRequestStarted() {
    // Repeated here in case a request comes before OnAwake; it has to precede the change to the
    // loading colour.
    CaptureColor();
    // One that comes with the game is there already, and is seen together with the card on which it lies.
    if (Picture* const known = this->FindKnown())
        return OnRequestSuccess(known);
    Spin(true);
    _image->SetColor(_loadingColor);
}
template <class Picture, class Element>
void PictureLoader<Picture, Element>::OnRequestStopped() {
    // Puts the colour back so that a stopped request doesn't leave the element in its loading
    // colour. The picture itself isn't touched.
    if (_image)
        _image->SetColor(_originalColor);
    Spin(false);
}
template <class Picture, class Element>
void PictureLoader<Picture, Element>::OnRequestSuccess(const Engine::Ref<Picture>& asset) {
    _image->SetColor(_originalColor);
    ShowPicture(asset);
    Spin(false);
}
template <class Picture, class Element>
void PictureLoader<Picture, Element>::OnRequestError() {
    // Without a default picture the element keeps its loading colour, whose preset alpha of 0
    // hides it.
    if (_defaultImage) {
        ShowPicture(_defaultImage);
        _image->SetColor(_originalColor);
    }
    Spin(false);
}

template <class Picture, class Element>
void PictureLoader<Picture, Element>::Spin(bool isActive) {
    // Set even without a spinner. The angle isn't reset, so the next wait goes on from where the
    // last one ended.
    _active = isActive;
    if (_spinner)
        _spinner->SetEnabled(isActive);
}
template <class Picture, class Element>
void PictureLoader<Picture, Element>::OnUpdate() {
    if (!_active)
        return;
    // 100 degrees a second whatever the frame rate: a frame of 0.02 seconds turns it by 2.
    _rotation -= Engine::Time::Delta() * 100.0f;
    if (_spinnerTransform)
        _spinnerTransform->GetTransform().SetLocalEulerAngles({0.0f, 0.0f, _rotation});
}

// The members are defined in this source file, so other files can link only to the combinations
// instantiated here. A new pair of picture and element needs its own line.
template class PictureLoader<Engine::Texture, Engine::RawImage>;
template class PictureLoader<Engine::Sprite, Engine::Image>;

template <class Picture, class Element>
void DescribePictureLoader(Engine::TypeBuilder<PictureLoader<Picture, Element>>& type) {
    using Loader = PictureLoader<Picture, Element>;
    // The word `template` is needed because the builder's type depends on the template parameters.
    type.template Base<Engine::Component>()
        .Field("_spinner", &Loader::_spinner, Engine::MayBeNone())
        .Field("_image", &Loader::_image)
        .Field("_loadingColor", &Loader::_loadingColor);
}
static void Describe(Engine::TypeBuilder<PictureLoader<Engine::Texture, Engine::RawImage>>& type) {
    DescribePictureLoader(type);
}
static void Describe(Engine::TypeBuilder<PictureLoader<Engine::Sprite, Engine::Image>>& type) {
    DescribePictureLoader(type);
}
static void Describe(Engine::TypeBuilder<TextureLoader>& type) {
    type.Base<PictureLoader<Engine::Texture, Engine::RawImage>>();
}
static void Describe(Engine::TypeBuilder<ImageLoader>& type) {
    type.Base<PictureLoader<Engine::Sprite, Engine::Image>>();
}
static const Engine::Described<PictureLoader<Engine::Texture, Engine::RawImage>> texturePictureLoader;
static const Engine::Described<PictureLoader<Engine::Sprite, Engine::Image>> spritePictureLoader;
static const Engine::Described<TextureLoader> textureLoader;
static const Engine::Described<ImageLoader> imageLoader;

}  // namespace QARVO::Dunrail
