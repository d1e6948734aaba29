/*
 * Dresses and poses a character's model in the menus and plays its animations with a board. The
 * outfit comes from its own loader, if content asks for that, or from a caller of
 * ShowOutfitDefault or ShowOutfitIdles; both of these end in Initialize, which ties random source,
 * props, shadow and eyes to the graphics. Poses and previews are animator triggers, and the
 * constraints that choose the clips have to be set before the trigger is. The board belongs to
 * _propsController, so previews and unlocks that take their animations from it do nothing until a
 * menu board is there.
 */
#include "Screens/Models/MenuCharacter.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/ParticleSystem.h"
#include "Engine/Routine.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/Random/QarvoRandomContainer.h"
#include "Presentation/Animation/AnimationSelectors.h"
#include "Presentation/Animation/AnimatorNames.h"
#include "Presentation/Character/CharacterEffectsController.h"
#include "Presentation/Character/CharacterGraphics.h"
#include "Screens/Models/MenuBoard.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Engine::Ref;
namespace Names = CharacterAnimatorConstants;

void MenuCharacter::OnReady() {
    // Without the flag or a bundle the character waits for a caller to dress it.
    if (!_initializeOnStart || _characterBundle.empty())
        return;
    // Nobody shall see the model undressed; ShowLoaded turns the renderers on again. The object
    // itself stays active meanwhile.
    _characterGraphics->SetRenderersEnabled(false);
    _outfitLoader = std::make_unique<CharacterOutfitLoader>();
    _outfitLoader->RequestCharacterOutfit(
        _characterBundle, _outfitId, _outfitVisualMode,
        [this](const Ref<OutfitBaseConfig>& outfit) { ShowLoaded(outfit); }, nullptr);
}
void MenuCharacter::OnRemoved() { _outfitLoader.reset(); }

void MenuCharacter::ShowLoaded(const Ref<OutfitBaseConfig>& outfit) {
    _characterGraphics->SetRenderersEnabled(true);
    // Only Idle gets the idles; each other mode gets the default outfit with its pose.
    if (_outfitVisualMode == OutfitVisualMode::Idle)
        ShowOutfitIdles(outfit, false);
    else
        ShowOutfitDefault(outfit, true);
    // Comes after the outfit, which may set a controller itself. The behaviours of the new
    // controller need the random source too, hence a second Initialize; OnInitializeComplete is
    // therefore raised twice on this path.
    if (_customController) {
        ShowCustomAnimator(_customController);
        Initialize();
    }
}

void MenuCharacter::ShowOutfitDefault(const Ref<ICharacterOutfitConfig>& outfit, bool usePoseAnimator) {
    outfit->ApplyToCharacter(*_characterGraphics, usePoseAnimator, true);
    // The pose is a trigger, so it has to follow ApplyToCharacter, which prepares the animator
    // that receives it.
    if (usePoseAnimator)
        ShowDefaultPose();
    else
        _characterGraphics->UseMenuAnimations();
    // Before Initialize, so that those who hear OnInitializeComplete find the character in its
    // place.
    if (_screenPlacement != MenuModelPlacement::None)
        PutInPlace(outfit);
    Initialize();
}
/// From the same place each time, or the offsets would add up.
void MenuCharacter::PutInPlace(const Ref<ICharacterOutfitConfig>& outfit) {
    // True only on the first call, so the place is remembered once. With a default x of 1 and an
    // offset of 0.5, each outfit ends at 1.5 instead of 1.5, 2 and 2.5. Whatever else moves this
    // transform later is undone at the next outfit.
    if (!std::exchange(_hasCachedPosition, true)) {
        _defaultPosition = GetTransform().LocalPosition();
        _defaultRotation = GetTransform().LocalRotation();
        _defaultScale = GetTransform().LocalScale();
    }
    GetTransform().SetLocalPosition(_defaultPosition);
    GetTransform().SetLocalRotation(_defaultRotation);
    GetTransform().SetLocalScale(_defaultScale);
    // An outfit without menu offsets stays at the default place.
    if (const auto* menuOutfit = dynamic_cast<const OutfitMenuConfig*>(outfit.Get()))
        menuOutfit->ApplyModelOffsetForScreen(_screenPlacement, GetTransform());
}

void MenuCharacter::ShowOutfitIdles(const Ref<ICharacterOutfitConfig>& outfit, bool useUnlockIdles) {
    const Ref<Engine::Animator>& animator = _characterGraphics->Animator();
    // Controller and index are copied before the dressing, to be compared with what it leaves
    // behind.
    const Ref<Engine::RuntimeAnimatorController> controller = animator->Controller();
    const int index = _characterGraphics->OutfitIndex();
    outfit->ApplyToCharacter(*_characterGraphics, true, true);
    // Outfits may share a controller and differ only in their index. Going from index 0 to 1 under
    // the same controller, the animator has to be told by a trigger; a changed controller needs
    // none, and neither does the same outfit again.
    if (animator->Controller() == controller && _characterGraphics->OutfitIndex() != index)
        SetTrigger(Names::ParamTrigger_OutfitChanged);
    Initialize();
    // After Initialize, so that the randomizers have their random source before the unlock begins.
    if (useUnlockIdles)
        SetTrigger(Names::ParamTrigger_UnlockOutfit);
}
// Swaps the controller and nothing more; Initialize is left to the caller.
void MenuCharacter::ShowCustomAnimator(const Ref<Engine::RuntimeAnimatorController>& controller) {
    _characterGraphics->ApplyAnimatorController(controller);
}

// Has to run after each dressing, because what it hands out is read from the graphics as they are
// now. Props, effects and eye focus are optional here. The event comes last, so its listeners find
// everything tied together.
void MenuCharacter::Initialize() {
    SetupAnimatorSelectors();
    if (_propsController)
        _propsController->CharacterAttachPoints = _characterGraphics->AttachPoints();
    if (_effectController) {
        _effectController->CharacterAttachPoints = _characterGraphics->AttachPoints();
        ShowShadow();
    }
    if (_eyeFocusPoint)
        _characterGraphics->AssignEyeFocusPoint(_eyeFocusPoint);
    OnInitializeComplete.Raise();
}
void MenuCharacter::SetupAnimatorSelectors() {
    // All randomizers get the same shared source, and so draw from one sequence.
    if (_randomContainer && _characterGraphics->Animator())
        for (BaseAnimatorRandomizer* each : _characterGraphics->Animator()->Behaviours<BaseAnimatorRandomizer>())
            each->SetRandom(_randomContainer->SharedRandom());
}
// The caller has to make sure that there is an _effectController. The shadow is an object apart
// and takes the layer of the character's renderers, so that both are drawn together.
void MenuCharacter::ShowShadow() {
    if (const auto shadow = _effectController->ShowShadow())
        shadow->Object().SetTreeLayer(_characterGraphics->RendererLayer());
}

// Poses

void MenuCharacter::SetTrigger(int trigger) {
    // Without an animator the trigger is dropped and not kept for later.
    if (_characterGraphics->Animator())
        _characterGraphics->Animator()->SetTrigger(trigger);
}
// Any pose other than the first two falls back to that of the event screen.
void MenuCharacter::ShowDefaultPose() {
    if (_defaultPose == PoseType::Scroll)
        PoseForScrolling();
    else if (_defaultPose == PoseType::EventBreath)
        PoseForEventBreath();
    else
        PoseForEventScreen();
}
void MenuCharacter::PoseForScrolling() { SetTrigger(Names::ParamTrigger_ScrollPose); }
void MenuCharacter::PoseForEventScreen() { SetTrigger(Names::ParamTrigger_EventScreenPose); }
void MenuCharacter::PoseForEventBreath() { SetTrigger(Names::ParamTrigger_EventBreath); }
void MenuCharacter::TriggerTopRunCelebration() { SetTrigger(Names::ParamTrigger_CelebrationAnimation); }

// Boards

Ref<MenuBoardController> MenuCharacter::BoardController() const {
    // Null in three cases: no props controller, no board, or a board that is not made for menus.
    // The callers below test for it.
    return _propsController ? dynamic_cast<MenuBoardController*>(_propsController->BoardController.Get()) : nullptr;
}
void MenuCharacter::PrepareForHoverboardPreview() {
    SetupAnimatorSelectors();
    const Ref<Engine::Animator>& animator = _characterGraphics->Animator();
    // Gives the board layer its full weight, so that its animations show; IsPlaying looks at the
    // clips of this same layer.
    animator->SetLayerWeight(animator->LayerIndex(Names::Layer_Hoverboard), 1.0f);
}
void MenuCharacter::LoadHoverboard(const std::string& boardId, const Upgrades& upgrades,
                                   HoverboardLoader::Callback callback) {
    _propsController->LoadHoverboard(boardId, BoardPurpose::Menu, upgrades, std::move(callback));
}
void MenuCharacter::LoadAndShowHoverboard(const std::string& boardId, const Upgrades& upgrades,
                                          HoverboardLoader::Callback callback) {
    _propsController->LoadAndSpawnHoverboard(boardId, BoardPurpose::Menu, upgrades, std::move(callback));
}
void MenuCharacter::ShowHoverboardWithUpgrades(const Upgrades& upgrades) {
    _propsController->SpawnBoardWithUpgrades(upgrades);
}
void MenuCharacter::CleanLoadRequest() { _propsController->CleanLoadRequest(); }

void MenuCharacter::PlayHoverboardPreviewAnimation() {
    if (const auto board = BoardController())
        PlayHoverboardPreviewAnimation(board->GetMenuIntroAnimation(), board->GetMenuIdleAnimation(), false);
}
// The named upgrade decides only the intro; the idle still follows the usual choice among the
// active upgrades.
void MenuCharacter::PlayHoverboardPreviewAnimation(const std::string& upgradeForAnimation) {
    if (const auto board = BoardController())
        PlayHoverboardPreviewAnimation(board->GetMenuIntroAnimation(upgradeForAnimation), board->GetMenuIdleAnimation(),
                                       false);
}
void MenuCharacter::PlayHoverboardPreviewAnimation(const AnimatorStateConstraints& intro,
                                                   const AnimatorStateConstraints& idle, bool forceTrigger) {
    // Both are set before the trigger, so that the selectors know their clips when the animator
    // enters the states.
    ApplyConstraints(idle);
    ApplyConstraints(intro);
    const auto& board = _propsController->CurrentHoverboard();
    // May be null, and is set even then: otherwise the triggers would go on reporting to the board
    // before.
    const auto listener =
        board ? board->Find<MenuHoverboardController>(Engine::Scope::ActiveTree) : Ref<MenuHoverboardController>();
    for (auto* trigger : _characterGraphics->Animator()->Behaviours<CharacterAnimationEventTrigger>())
        trigger->SetListener(listener);
    const std::vector<AnimationConstraint> constraints = intro.Constraints();
    // A preview whose only clip is already playing is not started over. With one constraint for
    // clip A and A running, nothing happens; with none or several, or with forceTrigger, the
    // trigger is always set.
    if (forceTrigger || constraints.size() != 1 || !IsPlaying(constraints[0].Clip))
        SetTrigger(Names::ParamTrigger_PlayHoverboardPreview);
}
bool MenuCharacter::IsPlaying(const std::string& clip) const {
    const Ref<Engine::Animator>& animator = _characterGraphics->Animator();
    std::vector<Engine::Animator::PlayingClip> playing;
    animator->Clips(animator->LayerIndex(Names::Layer_Hoverboard), playing);
    // Several clips can be listed at once during a blend; one without weight is not seen and does
    // not count.
    return std::any_of(playing.begin(), playing.end(),
                       [&](const auto& each) { return each.clip && each.weight > 0.0f && each.clip->Name() == clip; });
}
void MenuCharacter::ApplyConstraints(const AnimatorStateConstraints& constraints) {
    // Empty constraints leave the selector with what it had before, rather than clearing it.
    if (!_randomContainer || constraints.Constraints().empty())
        return;
    // Only the first selector for that state is updated; if there is none, the call has no effect.
    for (auto* selector : _characterGraphics->Animator()->Behaviours<ConstrainedAnimationSelector>())
        if (selector->State() == constraints.State())
            return selector->UpdateAnimationConstraints(&constraints);
}

// The animator is passed by value, as the routine lives on after its caller has returned, and it
// is tested again after the wait because the model may be gone by then.
static Engine::Routine TriggerUnlock(Ref<Engine::Animator> animator) {
    co_await Engine::EndOfFrame();
    if (animator)
        animator->SetTrigger(Names::ParamTrigger_PlayHoverboardUnlock);
}
void MenuCharacter::PlayHoverboardUnlockAnimation() {
    if (const auto board = BoardController())
        PlayHoverboardUnlockAnimation(board->GetMenuUnlockAnimation(), board->GetMenuIdleAnimation());
}
// Unlike the preview, this neither sets a listener nor asks what is playing: each call starts the
// unlock. The constraints are set at once, the trigger only at the end of the frame.
void MenuCharacter::PlayHoverboardUnlockAnimation(const AnimatorStateConstraints& unlock,
                                                  const AnimatorStateConstraints& idle) {
    ApplyConstraints(idle);
    ApplyConstraints(unlock);
    Engine::Start(*this, TriggerUnlock(_characterGraphics->Animator()));
}

// Visibility

void MenuCharacter::SetVisible(bool visible) {
    _characterGraphics->Object().SetActive(visible);
    // The shadow does not go with the graphics object, so the effect controller has to hide it and
    // bring it back.
    if (!_effectController)
        return;
    if (visible)
        ShowShadow();
    else
        _effectController->HideShadow();
}
void MenuCharacter::SetStarParticlesActive(bool active) {
    if (!_starParticles)
        return;
    if (active)
        _starParticles->Play();
    else
        _starParticles->Stop();
}

// The three poses are also registered under a name. These strings stand apart from the methods, so
// renaming a method does not change them.
void Describe(Engine::TypeBuilder<MenuCharacter>& type) {
    using C = MenuCharacter;
    type.Base<Engine::Component>()
        .Field<&C::OnInitializeComplete>()
        .Field<&C::_starParticles>(Engine::MayBeNone())
        .Field<&C::_characterGraphics>()
        .Field<&C::_propsController>()
        .Field<&C::_effectController>()
        .Field<&C::_eyeFocusPoint>(Engine::MayBeNone())
        .Field<&C::_randomContainer>()
        .Field<&C::_initializeOnStart>()
        .Field<&C::_characterBundle>()
        .Field<&C::_outfitId>()
        .Field<&C::_outfitVisualMode>()
        .Field<&C::_customController>(Engine::MayBeNone())
        .Field<&C::_defaultPose>()
        .Field<&C::_screenPlacement>()
        .Operation("PoseForScrolling", &C::PoseForScrolling)
        .Operation("PoseForEventScreen", &C::PoseForEventScreen)
        .Operation("PoseForEventBreath", &C::PoseForEventBreath);
}
static const Engine::Described<MenuCharacter> menuCharacter;

}  // namespace QARVO::Dunrail
