#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "GameData/ItemIdentifiers.h"
#include "Presentation/Board/HoverboardLoader.h"
#include "Presentation/Character/CharacterOutfitLoader.h"
#include "Presentation/Character/MenuModelOffset.h"

#include <memory>

namespace Engine {
class Camera;
class RuntimeAnimatorController;
}  // namespace Engine

namespace QARVO::Dunrail {

class MenuCharacter;
class RenderImage;

/// Shows a model on a card, with the camera and in the room that its screen lends to all such cards.
struct IContentRenderImage {
    virtual void SetRenderElements(const Engine::Ref<Engine::Camera>& renderCamera,
                                   const Engine::Ref<Engine::Transform>& modelRoot) = 0;

protected:
    ~IContentRenderImage() = default;
};

/// A character on a card. It remembers whom it shows, and loads each only once.
class CharacterRenderImage final : public Engine::Component, public IContentRenderImage {
public:
    Engine::Event<Engine::Ref<MenuCharacter>> OnCharacterLoaded;

    void SetRenderElements(const Engine::Ref<Engine::Camera>& renderCamera,
                           const Engine::Ref<Engine::Transform>& modelRoot) override;
    void ShowCharacter(const std::string& character, const std::string& outfit, OutfitVisualMode visualMode,
                       bool usePoseAnimator);
    void Cleanup();  // for a card that is hidden or serves another
    const Meta::CharacterOutfitIdentifier& CurrentCharacter() const { return _currentCharacter; }

protected:
    void OnCreated() override;
    void OnRemoved() override;

private:
    friend void Describe(Engine::TypeBuilder<CharacterRenderImage>& type);
    CharacterOutfitLoader& Loader();
    void HandleOutfitLoaded(const Engine::Ref<OutfitBaseConfig>& config);

    // Set in content.
    Engine::Ref<RenderImage> _renderImage;
    Engine::Ref<Engine::Transform> _characterModelRoot;
    Engine::Ref<MenuCharacter> _characterModel;
    Engine::Ref<Engine::RuntimeAnimatorController> _customAnimator;  // may be none
    Engine::Ref<Engine::SceneObject> _thinkingOverlay;               // shown while it loads
    bool _renderOneFrame = false;
    MenuModelPlacement _placement = MenuModelPlacement::None;

    Engine::Ref<Engine::Transform> _modelRoot;
    OutfitVisualMode _outfitVisualMode = OutfitVisualMode::Run;
    bool _usePoseAnimator = false;
    std::unique_ptr<CharacterOutfitLoader> _outfitLoader;
    Meta::CharacterOutfitIdentifier _currentCharacter;
};

/// A board on a card.
class HoverboardRenderImage final : public Engine::Component, public IContentRenderImage {
public:
    void SetRenderElements(const Engine::Ref<Engine::Camera>& renderCamera,
                           const Engine::Ref<Engine::Transform>& modelRoot) override;
    void ShowBoard(const std::string& board, const std::string& upgrade);
    void Cleanup();
    const Meta::BoardUpgradeIdentifier& CurrentBoard() const { return _currentBoard; }

protected:
    void OnCreated() override;
    void OnRemoved() override;

private:
    friend void Describe(Engine::TypeBuilder<HoverboardRenderImage>& type);
    void HandleBoardLoaded();
    void Show();

    // Set in content.
    Engine::Ref<RenderImage> _renderImage;
    Engine::Ref<Engine::Transform> _boardModelRoot;
    Engine::Ref<Engine::Transform> _boardModelParent;  // may be none
    Engine::Ref<Engine::SceneObject> _thinkingOverlay;
    BoardPurpose _boardPurpose = BoardPurpose::Menu;
    MenuModelPlacement _placement = MenuModelPlacement::None;
    bool _renderOneFrame = true;

    Engine::Ref<Engine::Transform> _modelRoot;
    std::unique_ptr<HoverboardLoader> _loader;
    Engine::Ref<BoardController> _boardController;
    Meta::BoardUpgradeIdentifier _currentBoard;
};

}  // namespace QARVO::Dunrail
