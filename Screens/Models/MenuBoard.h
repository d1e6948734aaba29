#pragma once

#include "Presentation/Animation/CharacterAnimationEvents.h"
#include "Presentation/Board/BoardUpgradeConfig.h"
#include "Presentation/Board/HoverboardLoader.h"

#include <memory>
#include <string>
#include <vector>

namespace QARVO::Dunrail {

class MenuCharacter;
class MenuTeleportEffectController;

/// Shows the effects of a board's model in a menu, and hears the animations of who stands on it.
class MenuHoverboardController final : public Engine::Component, public ICharacterAnimationEventListener {
public:
    void Initialize(const Engine::Ref<MenuCharacter>& character, bool showEffects);
    void Initialize(bool showEffects);
    void OnEventTriggered(const Engine::Ref<CharacterAnimationEventType>& eventType) override;

protected:
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<MenuHoverboardController>& type);

    // Set in content.
    std::vector<CharacterAnimationEventHandler> _eventHandlers;
    bool _showSneakers = false;
    std::vector<Engine::Ref<Engine::SceneObject>> _effects;
    Engine::Ref<MenuTeleportEffectController> _teleportVFX;  // may be none

    Engine::Ref<MenuCharacter> _character;
    bool _ownsSneakers = false;
};

/// A board in a menu, with the way in which a character presents it.
class MenuBoardController final : public BoardController {
public:
    const std::vector<MenuModelTransformOffset>& Offsets() const override { return _screenOffsets; }

    // What the most important upgrade says, or else the board itself.
    const AnimatorStateConstraints& GetMenuIntroAnimation() const;
    const AnimatorStateConstraints& GetMenuIdleAnimation() const;
    const AnimatorStateConstraints& GetMenuUnlockAnimation() const;
    const AnimatorStateConstraints& GetMenuIntroAnimation(const std::string& upgradeId) const;
    const AnimatorStateConstraints& GetSpecificMenuIntroAnimation(const std::string& id) const;

protected:
    void RefreshEffects() override;
    void RefreshLogic() override;

private:
    friend void Describe(Engine::TypeBuilder<MenuBoardController>& type);
    using Animation = const AnimatorStateConstraints& (BoardUpgradeConfig::*)() const;
    const AnimatorStateConstraints& Choose(Animation animation, const AnimatorStateConstraints& own) const;

    // Set in content.
    AnimatorStateConstraints _menuIntroAnimations;
    AnimatorStateConstraints _menuIdleAnimations;
    AnimatorStateConstraints _menuUnlockAnimations;
    std::vector<MenuModelTransformOffset> _screenOffsets;
    Engine::Ref<MenuHoverboardController> _menuHoverboardController;  // may be none
    bool _lookForMenuHoverboardControllerInChildren = false;
};

/// Shows a board that nobody stands on.
class MenuHoverboardContainer final : public Engine::Component {
public:
    void ShowHoverboard(const std::string& boardId, const std::string& upgradeId);

protected:
    void OnRemoved() override { _loader.reset(); }

private:
    friend void Describe(Engine::TypeBuilder<MenuHoverboardContainer>& type);
    void ShowLoaded();

    Engine::Ref<Engine::Transform> _modelRoot;  // set in content
    std::shared_ptr<HoverboardLoader> _loader;
    Engine::Ref<BoardController> _boardController;
};

}  // namespace QARVO::Dunrail
