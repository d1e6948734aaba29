/*
 * Runs a board's model in the menus: its effects, the animations that present it, and its display
 * without a character. When a board refreshes its logic, MenuBoardController joins its
 * MenuHoverboardController to the MenuCharacter above it; from then on that controller may claim
 * the character's sneakers and pass animation events to its handlers. The animation getters look
 * through the active upgrade configs first and fall back to the board's own constraints.
 * MenuHoverboardContainer loads a board by itself and swaps its copy once the new one is there.
 */
#include "Screens/Models/MenuBoard.h"

#include "App/AppManagers.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Text.h"
#include "Engine/Types.h"
#include "Meta/Collection/BoardsManager.h"
#include "Screens/Models/MenuCharacter.h"
#include "Screens/Models/MenuTeleportEffects.h"

namespace QARVO::Dunrail {

using Engine::Ref;

// Effects

void MenuHoverboardController::Initialize(const Ref<MenuCharacter>& character, bool showEffects) {
    OnDisabled();  // takes back what the character before has got
    _character = character;
    if (_showSneakers && character && character->PropsController()) {
        character->PropsController()->AddSneakerOwner(*this);
        // Set only when a claim was really made, so that OnDisabled gives back no more than was
        // taken.
        _ownsSneakers = true;
    }
    // Last, because the teleport effect is given the _character stored above.
    Initialize(showEffects);
}
// Leaves the character and the sneakers as they are, so it can be called alone to turn the effects
// on or off.
void MenuHoverboardController::Initialize(bool showEffects) {
    for (const auto& effect : _effects)
        if (effect)
            effect->SetActive(showEffects);
    if (showEffects && _teleportVFX)
        _teleportVFX->Initialize(_character);
}
void MenuHoverboardController::OnDisabled() {
    // The flag is cleared in the same step, so a second call, from Initialize or from the engine,
    // does not give the sneakers back twice.
    if (std::exchange(_ownsSneakers, false) && _character && _character->PropsController())
        _character->PropsController()->RemoveSneakerOwner(*this);
    if (_teleportVFX)
        _teleportVFX->Cleanup();
}
// Called by the triggers in the character's animator, which MenuCharacter points at this object
// when it plays a preview.
void MenuHoverboardController::OnEventTriggered(const Ref<CharacterAnimationEventType>& eventType) {
    for (const CharacterAnimationEventHandler& handler : _eventHandlers)
        handler.OnEventTriggered(eventType);
}

// Board

void MenuBoardController::RefreshEffects() { AddFromUpgrades(&BoardUpgradeConfig::MenuVfx); }
void MenuBoardController::RefreshLogic() {
    // Once found, the controller is kept and the search is not repeated.
    if (_lookForMenuHoverboardControllerInChildren && !_menuHoverboardController)
        _menuHoverboardController = Object().Find<MenuHoverboardController>(Engine::Scope::WholeTree);
    if (_menuHoverboardController)
        _menuHoverboardController->Initialize(Object().Find<MenuCharacter>(Engine::Scope::Parents), true);
}

// The getter to ask is passed as a member pointer, so intro, idle and unlock share one rule.
// Upgrades whose constraints are empty do not compete: one that brings only an intro leaves the
// idle to another upgrade, or to the board.
const AnimatorStateConstraints& MenuBoardController::Choose(Animation animation,
                                                            const AnimatorStateConstraints& own) const {
    const BoardUpgradeConfig* chosen = MostImportant(
        ActiveConfigs(), [animation](const auto& config) { return !(config.*animation)().Constraints().empty(); });
    return chosen ? (chosen->*animation)() : own;
}
const AnimatorStateConstraints& MenuBoardController::GetMenuIntroAnimation() const {
    return Choose(&BoardUpgradeConfig::MenuIntroAnimations, _menuIntroAnimations);
}
const AnimatorStateConstraints& MenuBoardController::GetMenuIdleAnimation() const {
    return Choose(&BoardUpgradeConfig::MenuIdleAnimations, _menuIdleAnimations);
}
const AnimatorStateConstraints& MenuBoardController::GetMenuUnlockAnimation() const {
    return Choose(&BoardUpgradeConfig::MenuUnlockAnimations, _menuUnlockAnimations);
}

const AnimatorStateConstraints& MenuBoardController::GetMenuIntroAnimation(const std::string& upgradeId) const {
    // Matches the end of the config's name whatever the case, and the first match wins: "spark"
    // finds "Board_Spark". Its intro is returned even when it is empty, unlike in Choose.
    for (const auto& config : ActiveConfigs())
        if (config && Engine::InSmallLetters(config->Name()).ends_with(Engine::InSmallLetters(upgradeId)))
            return config->MenuIntroAnimations();
    return _menuIntroAnimations;
}
const AnimatorStateConstraints& MenuBoardController::GetSpecificMenuIntroAnimation(const std::string& id) const {
    // Has to be caught first, since every name ends with an empty id.
    if (id.empty())
        return GetMenuIntroAnimation();
    // Here case matters and the loop runs on, so of several matching configs the last one wins.
    const AnimatorStateConstraints* chosen = &_menuIntroAnimations;
    for (const auto& config : ActiveConfigs())
        if (config && config->Name().ends_with(id))
            chosen = &config->MenuIntroAnimations();
    return *chosen;
}

// A board alone

void MenuHoverboardContainer::ShowHoverboard(const std::string& boardId, const std::string& upgradeId) {
    // Checked before anything is released, so an unknown id leaves the present board standing.
    if (!Meta::AppManagers::Boards().GetBoard(boardId))
        return Engine::LogWarning(
            "[MenuHoverboardContainer]::Avoiding load of board because it doesn't exist in "
            "the game data");
    if (_loader)
        _loader->Release();
    std::vector<std::string> upgrades;
    if (!upgradeId.empty())
        upgrades.push_back(upgradeId);
    _loader = std::make_shared<HoverboardLoader>(
        boardId, BoardPurpose::Menu, std::move(upgrades), [this] { ShowLoaded(); }, nullptr);
    _loader->Load();
}
// The old board stays until this moment, so there is no gap while the next one loads.
void MenuHoverboardContainer::ShowLoaded() {
    if (_boardController)
        Engine::Destroy(_boardController->Object());  // one board at a time
    _boardController = Engine::Copy(*_loader->GetBoardController(), _modelRoot.Get());
    _boardController->Initialize(*_loader->BoardUpgradeConfigs());
    // A container at the top of the scene has no parent to take a layer from, and the copy keeps
    // its own.
    if (const Engine::Transform* parent = GetTransform().Parent())
        _boardController->Object().SetTreeLayer(parent->Object().Layer());
}

void Describe(Engine::TypeBuilder<MenuHoverboardController>& type) {
    using C = MenuHoverboardController;
    type.Base<Engine::Component>()
        .Field<&C::_eventHandlers>()
        .Field<&C::_showSneakers>()
        .Field<&C::_effects>()
        .Field<&C::_teleportVFX>();
}
// The controller may be empty in content for two reasons: the board has none, or the flag below
// lets RefreshLogic look for it in the tree.
void Describe(Engine::TypeBuilder<MenuBoardController>& type) {
    using C = MenuBoardController;
    type.Base<BoardController>()
        .Field<&C::_menuIntroAnimations>()
        .Field<&C::_menuIdleAnimations>()
        .Field<&C::_menuUnlockAnimations>()
        .Field<&C::_screenOffsets>()
        .Field<&C::_menuHoverboardController>(Engine::MayBeNone())
        .Field<&C::_lookForMenuHoverboardControllerInChildren>();
}
void Describe(Engine::TypeBuilder<MenuHoverboardContainer>& type) {
    type.Base<Engine::Component>().Field<&MenuHoverboardContainer::_modelRoot>();
}
static const Engine::Described<MenuHoverboardController> menuHoverboardController;
static const Engine::Described<MenuBoardController> menuBoardController;
static const Engine::Described<MenuHoverboardContainer> menuHoverboardContainer;

}  // namespace QARVO::Dunrail
