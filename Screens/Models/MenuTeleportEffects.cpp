/*
 * Takes a menu character and the renderers of his board out of sight for a teleport and brings
 * them back, in three styles built on one small state machine. Initialize supplies the character,
 * TeleportStart and TeleportEnd are called from outside, and OnUpdate counts the seconds after
 * which UpdateState closes a timed state. A teleport runs from None through Disappearing and
 * Appearing back to None; the shrinking style has Invisible in between. No timer leads to
 * Appearing, only TeleportEnd does. Cleanup can break in at any state and puts back what its style
 * has changed.
 */
#include "Screens/Models/MenuTeleportEffects.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Renderer.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Presentation/Character/CharacterEffectsController.h"
#include "Presentation/Character/CharacterGraphics.h"
#include "Screens/Models/MenuCharacter.h"

namespace QARVO::Dunrail {

using Engine::Ref;
using Engine::Transform;

// With the flag set, the list from content is replaced by one renderer per sibling, the first in
// its active tree; a sibling without one adds nothing. Without the flag or a parent the list stays
// as it was.
void MenuTeleportEffectController::OnCreated() {
    const Transform* parent = GetTransform().Parent();
    if (!_lookForHoverboardRenderers || !parent)
        return;
    _hoverboardRenderers.clear();
    for (int i = 0; i < parent->ChildCount(); ++i)
        if (&parent->Child(i) != &GetTransform())
            if (const auto first = parent->Child(i).Object().Find<Engine::Renderer>(Engine::Scope::ActiveTree))
                _hoverboardRenderers.push_back(first);
}
void MenuTeleportEffectController::OnUpdate() {
    // Time is counted in None too, but EnterState sets it to zero, so UpdateState compares against
    // the seconds spent in the present state.
    _timer += Engine::Time::Delta();
    if (_teleportState != TeleportEffectState::None && _character)
        UpdateState();
}
void MenuTeleportEffectController::EnterState(TeleportEffectState state) {
    _teleportState = state;
    _timer = 0.0f;
}
void MenuTeleportEffectController::EnableDisableRenderers(bool value) {
    for (const Ref<Engine::Renderer>& renderer : _hoverboardRenderers)
        if (renderer)
            renderer->SetEnabled(value);
}
void MenuTeleportEffectController::ShowCharacter(bool visible) {
    if (_character && _character->CharacterGraphics())
        _character->CharacterGraphics()->SetRenderersEnabled(visible);
}

// Falls back on the character's own transform if he has no attach points or none of this type. The
// character and his graphics must exist, for neither is checked here.
static Ref<Transform> AttachPointOf(const Ref<MenuCharacter>& character, const Ref<ModelAttachPointType>& type) {
    const auto points = character->CharacterGraphics()->AttachPoints();
    const auto point = points ? points->GetAttachPoint(type) : Ref<Transform>();
    return point ? point : Ref(character->GetTransform());
}

// Shrink and warp

void DefaultMenuTeleportEffectController::TeleportStart() {
    // A second start during a teleport must stop here: it would cache the effect material as the
    // board's own, and GiveBoardBack would then put that on.
    if (_teleportState != TeleportEffectState::None || !Character())
        return;
    if (!_warp && _warpEffect) {
        // One copy serves all teleports until Cleanup. It stays off until TeleportEnd has placed
        // it.
        _warp = Engine::Copy(*_warpEffect);
        _warp->SetActive(false);
    }
    CharacterGraphics& graphics = *Character()->CharacterGraphics();
    graphics.SetMaterials(_teleportFXMaterial);
    graphics.DisableEyeAnimations();
    _hoverboardMaterialsCache = TeleportEffectHelper::AssignMaterialToAll(_hoverboardRenderers, _teleportFXMaterial);
    _scaleTween.Kill();
    _scaleTween = Engine::TweenLocalScale(Character()->GetTransform(), _endModelScale, _teleportStartDuration);
    EnterState(TeleportEffectState::Disappearing);
}

void DefaultMenuTeleportEffectController::UpdateState() {
    // The shrinking is over after 0.15 s by default. Invisible has no branch of its own here, so
    // it lasts until TeleportEnd.
    if (_teleportState == TeleportEffectState::Disappearing && _timer >= _teleportStartDuration) {
        EnterState(TeleportEffectState::Invisible);
        Character()->GetTransform().SetLocalScale({});
        ShowCharacter(false);
        EnableDisableRenderers(false);
    } else if (_teleportState == TeleportEffectState::Appearing && _timer >= _teleportEndDuration) {
        // Renderers switched off on entering Invisible stay off through Appearing, 0.2 s by
        // default, while the warp plays; here they come back.
        EnterState(TeleportEffectState::None);
        ShowCharacter(true);
        EnableDisableRenderers(true);
        Character()->CharacterGraphics()->ResetMaterials();
        GiveBoardBack();
        if (_warp)
            _warp->SetActive(false);
    }
}

void DefaultMenuTeleportEffectController::TeleportEnd() {
    if (!Character())
        return;
    _scaleTween.Kill();  // it may still be shrinking him
    // Must come before the warp is scaled: it copies his scale in the world, and would otherwise
    // take the shrunken one.
    Character()->GetTransform().SetLocalScale(Engine::One);
    if (!_warp)
        return;
    _warp->GetTransform().SetPosition(AttachPointOf(Character(), _warpAttachPoint)->Position());
    _warp->GetTransform().SetLocalScale(Character()->GetTransform().LossyScale());  // on a screen he is large
    _warp->SetActive(true);
    for (const auto& animator : _warp->FindAll<Engine::Animator>(Engine::Scope::WholeTree))
        animator->Play("");  // from its beginning: it has stopped where it was switched off
    Character()->CharacterGraphics()->EnableEyeAnimations();
    EnterState(TeleportEffectState::Appearing);
}

// An empty cache means that no board materials are waiting to be put back. The reset lets Cleanup
// call this again after a finished teleport without effect.
void DefaultMenuTeleportEffectController::GiveBoardBack() {
    if (_hoverboardMaterialsCache)
        TeleportEffectHelper::AssignMaterials(_hoverboardRenderers, _hoverboardMaterialsCache);
    _hoverboardMaterialsCache.reset();
}
void DefaultMenuTeleportEffectController::Cleanup() {
    _scaleTween.Kill();
    EnterState(TeleportEffectState::None);
    if (Character() && Character()->CharacterGraphics()) {
        Character()->GetTransform().SetLocalScale(Engine::One);
        Character()->CharacterGraphics()->ResetMaterials();
        ShowCharacter(true);
        EnableDisableRenderers(true);
        Character()->CharacterGraphics()->EnableEyeAnimations();
    }
    GiveBoardBack();
    // The exchange empties _warp, so the next TeleportStart makes a new copy and does not touch
    // the destroyed one.
    Engine::Destroy(std::exchange(_warp, {}));
}

// Two warps

void SimpleWarpsMenuTeleportEffectController::Initialize(const Ref<MenuCharacter>& menuCharacter) {
    MenuTeleportEffectController::Initialize(menuCharacter);
    _isInitialized = true;
    // PlayNextWarp overwrites these rotations. Once a warp has played, Cleanup must run before
    // another Initialize, or the changed rotation would be taken for the one from content.
    _startWarpRotation = _startWarp->GetTransform().LocalRotation();
    _endWarpRotation = _endWarp->GetTransform().LocalRotation();
    _startWarp->SetActive(false);
    _endWarp->SetActive(false);
}

void SimpleWarpsMenuTeleportEffectController::ShowAll(bool visible) {
    ShowCharacter(visible);
    EnableDisableRenderers(visible);
    const auto effects = Character() ? Character()->EffectsController() : Ref<CharacterEffectsController>();
    if (!effects)
        return;
    // Not this or that shadow: a new outfit brings another one while he is away.
    if (!visible) {
        // Remembered so that showing brings back only a shadow that was hidden here; Cleanup calls
        // ShowAll(true) even if nothing was hidden.
        _hidShadow = static_cast<bool>(effects->CurrentShadow());
        effects->HideShadow();
    } else if (std::exchange(_hidShadow, false)) {
        effects->ShowShadow();
    }
}

void SimpleWarpsMenuTeleportEffectController::TeleportStart() {
    if (_teleportState != TeleportEffectState::None || !Character())
        return;
    // The state is entered first because PlayNextWarp chooses the warp by it.
    EnterState(TeleportEffectState::Disappearing);
    // Either warp may still be on from the last teleport. Switched off first, it really changes
    // state when PlayNextWarp switches it on.
    _startWarp->SetActive(false);
    _endWarp->SetActive(false);
    ShowAll(false);
    PlayNextWarp();
}
void SimpleWarpsMenuTeleportEffectController::PlayNextWarp() {
    const bool isStart = _teleportState == TeleportEffectState::Disappearing;
    Engine::SceneObject& warp = isStart ? *_startWarp : *_endWarp;
    // The stored local rotation is applied in the world, so a turned parent does not turn the
    // warp.
    warp.GetTransform().SetRotation(isStart ? _startWarpRotation : _endWarpRotation);
    warp.GetTransform().SetPosition(AttachPointOf(Character(), _warpAttachPoint)->Position());
    warp.SetActive(true);
}
void SimpleWarpsMenuTeleportEffectController::TeleportEnd() {
    if (!Character())
        return;
    // Appearing makes PlayNextWarp choose the end warp. He himself stays hidden until UpdateState
    // sees the time run out.
    EnterState(TeleportEffectState::Appearing);
    PlayNextWarp();
}
void SimpleWarpsMenuTeleportEffectController::UpdateState() {
    // Disappearing has no time limit in this style; only Appearing ends by itself, after 0.2 s by
    // default.
    if (_teleportState != TeleportEffectState::Appearing || _timer < _teleportEndDuration)
        return;
    ShowAll(true);
    EnterState(TeleportEffectState::None);
}
void SimpleWarpsMenuTeleportEffectController::Cleanup() {
    if (!_isInitialized)
        return;  // the warps still stand as content turned them
    EnterState(TeleportEffectState::None);
    ShowAll(true);
    // Set locally again, which undoes the world rotation from PlayNextWarp and leaves the next
    // Initialize the values it first read.
    if (_startWarp)
        _startWarp->GetTransform().SetLocalRotation(_startWarpRotation);
    if (_endWarp)
        _endWarp->GetTransform().SetLocalRotation(_endWarpRotation);
}

// Warps in colours

void ColorChangingMenuTeleportEffectController::OnCreated() {
    // The base may still have to find the board's renderers, so it runs before their materials are
    // collected.
    SimpleWarpsMenuTeleportEffectController::OnCreated();
    ColorBands::AddOwnMaterials(_hoverboardRenderers, _affectedMaterials);
    ColorBands::AddOwnMaterials(_effectRenderers, _affectedMaterials);
}
void ColorChangingMenuTeleportEffectController::TeleportStart() {
    SimpleWarpsMenuTeleportEffectController::TeleportStart();
    // With one colour the step would be a full turn back to the same band, and a count of zero
    // would divide by zero.
    if (_affectedMaterials.empty() || _colorCount < 2)
        return;
    // A step is one band wide. With 4 colours the offset goes 0, 0.25, 0.5, 0.75, and then 1.0
    // wraps round to 0.
    const float shown = ColorBands::Shown(_affectedMaterials, _offsetInXAxis);
    ColorBands::Show(_affectedMaterials, _offsetInXAxis,
                     Engine::Repeat(shown + 1.0f / static_cast<float>(_colorCount), 1.0f));
}
// Returns to offset 0, so the following teleport starts again from the same band.
void ColorChangingMenuTeleportEffectController::Cleanup() {
    SimpleWarpsMenuTeleportEffectController::Cleanup();
    ColorBands::Show(_affectedMaterials, _offsetInXAxis, 0.0f);
}

// The operations point to virtual methods, so a call through them reaches the override of
// whichever style is on the object.
void Describe(Engine::TypeBuilder<MenuTeleportEffectController>& type) {
    type.Base<Engine::Component>()
        .Field<&MenuTeleportEffectController::_hoverboardRenderers>()
        .Field<&MenuTeleportEffectController::_lookForHoverboardRenderers>()
        .Operation("TeleportStart", &MenuTeleportEffectController::TeleportStart)
        .Operation("TeleportEnd", &MenuTeleportEffectController::TeleportEnd);
}
void Describe(Engine::TypeBuilder<DefaultMenuTeleportEffectController>& type) {
    using C = DefaultMenuTeleportEffectController;
    type.Base<MenuTeleportEffectController>()
        .Field<&C::_teleportFXMaterial>()
        .Field<&C::_warpEffect>()
        .Field<&C::_warpAttachPoint>()
        .Field<&C::_endModelScale>()
        .Field<&C::_teleportStartDuration>()
        .Field<&C::_teleportEndDuration>();
}
void Describe(Engine::TypeBuilder<SimpleWarpsMenuTeleportEffectController>& type) {
    using C = SimpleWarpsMenuTeleportEffectController;
    type.Base<MenuTeleportEffectController>()
        .Field<&C::_startWarp>()
        .Field<&C::_endWarp>()
        .Field<&C::_warpAttachPoint>()
        .Field<&C::_scale>()
        .Field<&C::_teleportEndDuration>();
}
void Describe(Engine::TypeBuilder<ColorChangingMenuTeleportEffectController>& type) {
    using C = ColorChangingMenuTeleportEffectController;
    // The base named here is the style with two warps, which describes the warps, their attach
    // point and the duration.
    type.Base<SimpleWarpsMenuTeleportEffectController>()
        .Field<&C::_colorCount>()
        .Field<&C::_effectRenderers>()
        .Field<&C::_offsetInXAxis>();
}
static const Engine::Described<MenuTeleportEffectController> menuTeleport;
static const Engine::Described<DefaultMenuTeleportEffectController> defaultMenuTeleport;
static const Engine::Described<SimpleWarpsMenuTeleportEffectController> simpleWarps;
static const Engine::Described<ColorChangingMenuTeleportEffectController> colorChangingMenuTeleport;

}  // namespace QARVO::Dunrail
