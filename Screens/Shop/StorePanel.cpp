/*
 * Lets parts of the shop show a dressed character beside their own content. Enabling hides the
 * picture and asks the loader for an outfit; when the outfit arrives it is put on the character,
 * and the picture is shown again and marked dirty. _loadingCharacter ties the two halves together:
 * it is true only between the request and the answer, or until the part is disabled.
 */
#include "Screens/Shop/StorePanel.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Types.h"
#include "Presentation/Character/CharacterGraphics.h"
#include "UI/Looks/RenderImage.h"

namespace QARVO::Dunrail {

template <class Base>
void WithDecorCharacter<Base>::OnEnabled() {
    Base::OnEnabled();
    if (!_decorCharacterGraphics)
        return;
    _renderImage->SetEnabled(false);
    _loadingCharacter = true;
    if (!_outfitLoader)  // one for good: letting go of it would unload what is meant to stay
        _outfitLoader = std::make_unique<CharacterOutfitLoader>();
    _outfitLoader->RequestCharacterOutfit(
        _characterBundle, _outfitId, OutfitVisualMode::Menu,
        [this](const Engine::Ref<OutfitBaseConfig>& outfit) { HandleOutfitLoaded(outfit); }, [] {});
}
template <class Base>
void WithDecorCharacter<Base>::HandleOutfitLoaded(const Engine::Ref<OutfitBaseConfig>& outfit) {
    // Disabling clears the flag, so an answer that comes after it is dropped here, and so is a
    // second answer to one request.
    if (!std::exchange(_loadingCharacter, false))
        return;
    _renderImage->SetEnabled(true);
    outfit->ApplyToCharacter(*_decorCharacterGraphics, false, true);
    _renderImage->SetDirty();
}
template <class Base>
void WithDecorCharacter<Base>::OnDisabled() {
    Base::OnDisabled();
    _loadingCharacter = false;
    // Which of OnDisabled and OnRemoved cleans the loader depends on the setting; with DontUnload
    // neither does.
    if (_outfitLoader && _unloadCharacterBehaviour == UnloadBehaviour::UnloadOnDisable)
        _outfitLoader->Clean();
}
template <class Base>
void WithDecorCharacter<Base>::OnRemoved() {
    Base::OnRemoved();
    if (_outfitLoader && _unloadCharacterBehaviour == UnloadBehaviour::UnloadOnDestroy)
        _outfitLoader->Clean();
}

template <class Base>
void Describe(Engine::TypeBuilder<WithDecorCharacter<Base>>& type) {
    using Self = WithDecorCharacter<Base>;
    type.template Base<Base>()
        .Field("_renderImage", &Self::_renderImage, Engine::MayBeNone())
        .Field("_decorCharacterGraphics", &Self::_decorCharacterGraphics, Engine::MayBeNone())
        .Field("_characterBundle", &Self::_characterBundle)
        .Field("_outfitId", &Self::_outfitId)
        .Field("_unloadCharacterBehaviour", &Self::_unloadCharacterBehaviour);
}
void Describe(Engine::TypeBuilder<StorePanel>& type) { type.Base<WithDecorCharacter<TabbedPanel>>(); }
static void Describe(Engine::TypeBuilder<FramedAvatarShopWidget>& type) {
    type.Base<WithDecorCharacter<Engine::Component>>();
}
// The template's members are defined in this file alone, so a further base class has to be
// instantiated here as well.
static const Engine::Described<WithDecorCharacter<TabbedPanel>> decoratedPanel;
static const Engine::Described<WithDecorCharacter<Engine::Component>> decoratedComponent;
static const Engine::Described<StorePanel> storePanel;
static const Engine::Described<FramedAvatarShopWidget> framedAvatar;

}  // namespace QARVO::Dunrail
