/*
 * Puts a character or a board on a card: the model is loaded, hung under the root that
 * SetRenderElements lends, and given to a RenderImage as its target. The render elements have to
 * come first, then the request for a model. A request for what the card already holds only shows
 * it again, while a new one turns on the overlay and loads. Cleanup takes the model back under the
 * card and forgets its id. The character card dresses one lasting model again and again; the board
 * card makes a new copy for each load.
 */
#include "Screens/Models/ContentRenderImages.h"

#include "Engine/Animation/AnimatorController.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Log.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Boards.h"
#include "GameData/Records/Characters.h"
#include "Presentation/Character/CharacterGraphics.h"
#include "Screens/Models/MenuCharacter.h"
#include "UI/Looks/RenderImage.h"

namespace QARVO::Dunrail {

// Lets callers pass objects that content may leave out, such as the overlay.
static void SetActive(const Engine::Ref<Engine::SceneObject>& object, bool isActive) {
    if (object)
        object->SetActive(isActive);
}

/// An image without a target is white.
static void HideUntilLoaded(RenderImage& image) {
    if (!image.Target())
        image.SetEnabled(false);
}

// Characters

void CharacterRenderImage::OnCreated() {
    Loader();
    HideUntilLoaded(*_renderImage);
}
// Made on first use, so it does not matter whether OnCreated or a request comes first.
CharacterOutfitLoader& CharacterRenderImage::Loader() {
    if (!_outfitLoader)
        _outfitLoader = std::make_unique<CharacterOutfitLoader>();
    return *_outfitLoader;
}
void CharacterRenderImage::OnRemoved() { Loader().Clean(); }

void CharacterRenderImage::SetRenderElements(const Engine::Ref<Engine::Camera>& renderCamera,
                                             const Engine::Ref<Engine::Transform>& modelRoot) {
    _renderImage->SetCamera(renderCamera);
    _modelRoot = modelRoot;
}

void CharacterRenderImage::ShowCharacter(const std::string& character, const std::string& outfit,
                                         OutfitVisualMode visualMode, bool usePoseAnimator) {
    // Done before the comparison, because SetRenderElements may have lent another root since the
    // last call.
    _characterModelRoot->SetParent(_modelRoot.Get(), false);
    const Meta::CharacterOutfitIdentifier wanted(character, outfit);
    // Only character and outfit are compared. Another visualMode or usePoseAnimator for the same
    // pair has no effect until something else was shown or Cleanup was called.
    if (wanted == _currentCharacter) {
        _renderImage->SetEnabled(true);
        _renderImage->SetTarget(_characterModel->Object());
        return;
    }
    // Remembered before the load ends, so that asking again for the same character meanwhile does
    // not start a second load.
    _currentCharacter = wanted;
    _outfitVisualMode = visualMode;
    // A custom animator from content takes precedence: with one set, the caller's wish for the
    // pose animator is dropped.
    _usePoseAnimator = usePoseAnimator && !_customAnimator;
    SetActive(_thinkingOverlay, true);

    const Meta::Data::CharacterData* const data =
        Meta::GameDataManager::Instance().Characters()->GetCharacter(character);
    if (!data)
        return Engine::LogError("CharacterRenderImage: No character found with id " + character);
    Loader().Clean();
    // An empty outfit id stands for the character's default outfit.
    Loader().RequestCharacterOutfit(
        data->BundleID, outfit.empty() ? data->GetDefaultOutfitId() : outfit, visualMode,
        [this](const Engine::Ref<OutfitBaseConfig>& config) { HandleOutfitLoaded(config); }, [] {});
}

void CharacterRenderImage::HandleOutfitLoaded(const Engine::Ref<OutfitBaseConfig>& config) {
    if (!_characterModel)  // it stood among the screen's models, which go first
        return;
    SetActive(_thinkingOverlay, false);
    _characterModel->Object().SetActive(true);
    // Menu and Idle go through MenuCharacter, which then runs its Initialize. Any other mode
    // dresses the graphics directly, so OnInitializeComplete is not raised for it.
    if (_outfitVisualMode == OutfitVisualMode::Menu)
        _characterModel->ShowOutfitDefault(Engine::Ref<ICharacterOutfitConfig>(config), _usePoseAnimator);
    else if (_outfitVisualMode == OutfitVisualMode::Idle)
        _characterModel->ShowOutfitIdles(Engine::Ref<ICharacterOutfitConfig>(config), false);
    else
        config->ApplyToCharacter(*_characterModel->CharacterGraphics(), true, true);
    // After the dressing, which may bring an animator of its own, so that the custom one has the
    // last word.
    if (_customAnimator)
        _characterModel->ShowCustomAnimator(_customAnimator);
    // Raised before the model is handed to the image below, so listeners can still change it
    // first.
    OnCharacterLoaded.Raise(_characterModel);

    _renderImage->SetEnabled(true);
    _renderImage->SetRenderOneFrame(_renderOneFrame);
    _renderImage->SetTarget(_characterModel->Object());
    // The offset moves the lent root, not the card's own model. Only an OutfitMenuConfig carries
    // such offsets; with other configs the root stays where it is.
    if (const auto* const menu = dynamic_cast<const OutfitMenuConfig*>(config.Get());
        menu && _placement != MenuModelPlacement::None && _modelRoot)
        menu->ApplyModelOffsetForScreen(_placement, *_modelRoot);
}

void CharacterRenderImage::Cleanup() {
    Loader().Clean();
    // Back under the card, or the model would stay behind in the room that the screen lends to
    // other cards.
    _characterModelRoot->SetParent(&GetTransform(), false);
    _renderImage->SetEnabled(false);
    _renderImage->SetTarget({});
    // With the id forgotten, the next ShowCharacter loads again even for the same character.
    _currentCharacter = {};
}

// Boards

void HoverboardRenderImage::OnCreated() { HideUntilLoaded(*_renderImage); }
void HoverboardRenderImage::OnRemoved() {
    // The loader is first made in ShowBoard, so a card that never showed a board has none.
    if (_loader)
        _loader->Release();
}
void HoverboardRenderImage::SetRenderElements(const Engine::Ref<Engine::Camera>& renderCamera,
                                              const Engine::Ref<Engine::Transform>& modelRoot) {
    _renderImage->SetCamera(renderCamera);
    _modelRoot = modelRoot;
}
void HoverboardRenderImage::Show() {
    _renderImage->SetEnabled(true);
    // While a board is still loading there is no copy yet, and the image gets an empty target.
    _renderImage->SetTarget(_boardController ? Engine::Ref(_boardController->Object())
                                             : Engine::Ref<Engine::SceneObject>());
}

void HoverboardRenderImage::ShowBoard(const std::string& board, const std::string& upgrade) {
    _boardModelRoot->SetParent(_modelRoot.Get(), false);
    const Meta::BoardUpgradeIdentifier wanted(board, upgrade);
    if (wanted == _currentBoard)
        return Show();
    // The old copy goes when the new board is asked for, not when it arrives; until then the
    // overlay stands in for it.
    if (_boardController)
        Engine::Destroy(_boardController->Object());
    _currentBoard = wanted;
    SetActive(_thinkingOverlay, true);
    const Meta::Data::BoardData* const data = Meta::GameDataManager::Instance().Boards()->GetBoard(board);
    if (_loader)
        _loader->Release();
    if (!data)
        return;
    _loader = std::make_unique<HoverboardLoader>(
        data->ID, _boardPurpose, wanted.Upgrades(), [this] { HandleBoardLoaded(); }, [] {});
    _loader->Load();
}

void HoverboardRenderImage::HandleBoardLoaded() {
    if (!_boardModelRoot)  // it stood among the screen's models, which go first
        return;
    SetActive(_thinkingOverlay, false);
    // Without a parent of its own in content, the board hangs directly under the model root.
    Engine::Transform* const parent = _boardModelParent ? _boardModelParent.Get() : _boardModelRoot.Get();
    // The loader keeps its original; the card owns this copy and destroys it when another board is
    // asked for.
    _boardController = Engine::Copy(*_loader->GetBoardController(), parent);
    // A load without upgrades may yield no list at all, and the board is then initialized with an
    // empty one.
    _boardController->Initialize(_loader->BoardUpgradeConfigs().value_or(HoverboardLoader::Configs()));
    _boardController->ApplyModelOffsetForScreen(_placement);
    // The copy comes with the layer of its original and has to take that of the card's root.
    _boardController->Object().SetTreeLayer(_boardModelRoot->Object().Layer());
    _renderImage->SetRenderOneFrame(_renderOneFrame);
    Show();
}

// The copy itself stays alive under the card. As the id is forgotten, the next ShowBoard for a
// board destroys it and loads anew.
void HoverboardRenderImage::Cleanup() {
    _boardModelRoot->SetParent(&GetTransform(), false);
    _renderImage->SetEnabled(false);
    _renderImage->SetTarget({});
    if (_loader)
        _loader->Release();
    _currentBoard = {};
}

// Whatever is marked MayBeNone can be empty in content, so code that uses it has to test it first.
void Describe(Engine::TypeBuilder<CharacterRenderImage>& type) {
    using Engine::MayBeNone;
    type.Base<Engine::Component>()
        .Field<&CharacterRenderImage::_renderImage>()
        .Field<&CharacterRenderImage::_characterModelRoot>()
        .Field<&CharacterRenderImage::_characterModel>()
        .Field<&CharacterRenderImage::_customAnimator>(MayBeNone())
        .Field<&CharacterRenderImage::_thinkingOverlay>(MayBeNone())
        .Field<&CharacterRenderImage::_renderOneFrame>()
        .Field<&CharacterRenderImage::_placement>();
}
void Describe(Engine::TypeBuilder<HoverboardRenderImage>& type) {
    using Engine::MayBeNone;
    type.Base<Engine::Component>()
        .Field<&HoverboardRenderImage::_renderImage>()
        .Field<&HoverboardRenderImage::_boardModelRoot>()
        .Field<&HoverboardRenderImage::_boardModelParent>(MayBeNone())
        .Field<&HoverboardRenderImage::_thinkingOverlay>(MayBeNone())
        .Field<&HoverboardRenderImage::_boardPurpose>()
        .Field<&HoverboardRenderImage::_placement>()
        .Field<&HoverboardRenderImage::_renderOneFrame>();
}
static const Engine::Described<CharacterRenderImage> characterRenderImage;
static const Engine::Described<HoverboardRenderImage> hoverboardRenderImage;

}  // namespace QARVO::Dunrail
