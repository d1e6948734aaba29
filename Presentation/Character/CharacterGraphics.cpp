/*
 * Dresses a character's model with meshes, materials, props and animator controllers, and passes
 * eye settings on to the parts that blink and look. An outfit's visuals have to be applied before
 * its props are added, because ApplyVisuals removes the current props. The materials that belong
 * to the model are remembered in fields, so a temporary one can cover everything and
 * ResetMaterials can bring them back. Each frame, the eye parts are told whether an animation is
 * moving the eyes.
 */
#include "Presentation/Character/CharacterGraphics.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Log.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/MeshRenderer.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Presentation/Animation/AnimatorNames.h"
#include "Presentation/Character/BlendShapeListener.h"
#include "Presentation/Character/Eyes.h"
#include "Presentation/Character/ModelAttachPoints.h"

namespace QARVO::Dunrail {

// Each field falls back by itself. The extra mesh goes by its switch and not by its mesh: an
// override that is on but holds no mesh takes away the base's extra mesh, while one that is off
// keeps it.
CharacterOutfitVisuals CharacterOutfitVisuals::GetOverriddenVisuals(const CharacterOutfitVisuals& base,
                                                                    const CharacterOutfitVisuals& overrides) {
    return {overrides.Material ? overrides.Material : base.Material,
            overrides.HeadMesh ? overrides.HeadMesh : base.HeadMesh,
            overrides.MainMesh ? overrides.MainMesh : base.MainMesh,
            overrides.ExtraMesh.On ? overrides.ExtraMesh : base.ExtraMesh};
}

// Reads the shoes' own materials before SetMaterials can cover them; otherwise ResetMaterials
// would have nothing right to put back.
void CharacterGraphics::OnCreated() {
    if (_sneakersRenderer)
        _sneakersMaterial = _sneakersRenderer->SharedMaterial();
    if (_jumpersRenderer)
        _jumpersMaterial = _jumpersRenderer->SharedMaterial();
    if (_headBlendShapeListener)
        _headBlendShapeListener->AssignController(_blendShapeControlTransform);
    if (_blinkController) {
        _blinkController->AssignMeshRenderer(_headRenderer);
        _blinkController->AssignHeadBlendShapeListener(_headBlendShapeListener);
    }
    if (_eyeFocusController)
        _eyeFocusController->AssignMeshRenderer(_headRenderer);
}

void CharacterGraphics::OnUpdate() {
    // The height of this transform serves as a switch: 1 means animated, 0 and exactly 0.5 don't.
    const bool isAnimated = _eyeControlSwitchTransform->LocalPosition().y > 0.5f;
    if (_blinkController && _headBlendShapeListener)
        _blinkController->IsEyeBeingAnimated = isAnimated;
    if (_eyeFocusController)
        _eyeFocusController->IsEyeBeingAnimated = isAnimated;
}

// The main mesh's layer stands for the whole model; AddProps puts new props on it too.
int CharacterGraphics::RendererLayer() const { return _mainRenderer->Object().Layer(); }

// Looks

void CharacterGraphics::ApplyVisuals(const CharacterOutfitVisuals& visuals) {
    _mainRenderer->SetMesh(visuals.MainMesh);
    _headRenderer->SetMesh(visuals.HeadMesh);
    _outfitRenderer->SetMesh(visuals.ExtraMesh.Value);
    // A missing mesh switches its whole object off, so a head hidden for one outfit returns with
    // the next that has one.
    _headRenderer->Object().SetActive(static_cast<bool>(visuals.HeadMesh));
    _outfitRenderer->Object().SetActive(static_cast<bool>(visuals.ExtraMesh.Value));
    _outfitMaterial = visuals.Material;
    // These props belong to the outfit worn so far.
    CleanupProps();
    // Has to follow the new meshes and `_outfitMaterial`, as SetMaterial counts the parts of the
    // current mesh.
    ResetMaterials();
    if (_eyeFocusController)
        _eyeFocusController->CacheMaterials();  // or the next glance would put the old face back on
}

// Borrowed pointers, with null for a missing renderer, so whoever walks them has to test each one.
std::array<Engine::SkinnedMeshRenderer*, 5> CharacterGraphics::Renderers() const {
    return {_mainRenderer.Get(), _headRenderer.Get(), _outfitRenderer.Get(), _sneakersRenderer.Get(),
            _jumpersRenderer.Get()};
}
// Fills each part of the mesh with the same material: a mesh of 3 parts gets a list of 3. Without
// a renderer, mesh or material nothing changes.
void CharacterGraphics::SetMaterial(Engine::SkinnedMeshRenderer* renderer,
                                    const Engine::Ref<Engine::Material>& material) {
    if (renderer && renderer->GetMesh() && material)  // who is dressed before he is first shown keeps his shoes
        renderer->SetMaterials(std::vector<Engine::Ref<Engine::Material>>(renderer->GetMesh()->PartCount(), material));
}
// Leaves the remembered materials alone, which is what lets ResetMaterials undo it.
void CharacterGraphics::SetMaterials(const Engine::Ref<Engine::Material>& material) {
    for (Engine::SkinnedMeshRenderer* renderer : Renderers())
        SetMaterial(renderer, material);
}
// Body, head and extra mesh share the outfit's material. Before the first ApplyVisuals that is
// empty, so they keep what they wear.
void CharacterGraphics::ResetMaterials() {
    for (const auto* renderer : {&_mainRenderer, &_headRenderer, &_outfitRenderer})
        SetMaterial(renderer->Get(), _outfitMaterial);
    SetMaterial(_sneakersRenderer.Get(), _sneakersMaterial);
    SetMaterial(_jumpersRenderer.Get(), _jumpersMaterial);
}
// Acts on the renderers, not on their objects. Enabling them doesn't bring back a head or extra
// mesh that ApplyVisuals switched off.
void CharacterGraphics::SetRenderersEnabled(bool enabled) {
    for (Engine::SkinnedMeshRenderer* renderer : Renderers())
        if (renderer)
            renderer->SetEnabled(enabled);
}

// Animator

void CharacterGraphics::ApplyAnimatorController(const Engine::Ref<Engine::RuntimeAnimatorController>& controller) {
    if (!controller || !_animator)
        return;
    _animator->SetController(controller);
    RefreshProps();  // the new controller's events have no listeners yet
}
void CharacterGraphics::UseMenuAnimations() { ApplyAnimatorController(_menuAnimatorController); }
void CharacterGraphics::UseRunAnimations() { ApplyAnimatorController(_runAnimatorController); }
void CharacterGraphics::PauseAnimator() {
    if (_animator)
        _animator->SetSpeed(0.0f);
}
// Goes back to normal speed, not to a speed set before the pause.
void CharacterGraphics::UnpauseAnimator() {
    if (_animator)
        _animator->SetSpeed(1.0f);
}
void CharacterGraphics::SetOutfitIndex(int index) {
    // Stored even without an animator, so OutfitIndex still answers correctly.
    _outfitIndex = index;
    if (_animator)
        _animator->SetInt(CharacterAnimatorConstants::ParamInt_OutfitIndex, index);
}

// Props

static void ListTree(Engine::Transform& root, std::vector<Engine::Ref<Engine::SceneObject>>& all) {
    // A parent comes before its children, and each branch is finished before the next. A root with
    // children A and C, where A holds B, gives root, A, B, C.
    all.push_back(root.Object());
    for (int i = 0; i < root.ChildCount(); ++i)
        ListTree(root.Child(i), all);
}

std::vector<Engine::Ref<Engine::SceneObject>> CharacterGraphics::AddProps(
    const Engine::Ref<Engine::SceneObject>& propsTemplate) {
    // There is one set of props at a time. An empty template therefore just removes the current
    // one.
    CleanupProps();
    if (!propsTemplate)
        return {};
    Engine::SceneObject& props = Engine::Copy(*propsTemplate);
    std::vector<Engine::Ref<Engine::SceneObject>> spawned;
    props.SetTreeLayer(RendererLayer());
    // Listed before Initialize runs, so objects that it might add are not in the result.
    ListTree(props.GetTransform(), spawned);
    _currentProps = props.Find<ICharacterAnimationProp>();
    if (!_currentProps) {
        Engine::EngineLog().Write(
            Engine::LogType::Error, {},
            "Error loading props! Props prefab " + propsTemplate->Name() + " has no prop script on its root!",
            propsTemplate.Get());
        return {};
    }
    _currentProps->Initialize(*this);
    return spawned;
}
void CharacterGraphics::RefreshProps() {
    if (_currentProps)
        _currentProps->Refresh(*this);
}
// The field is emptied before Cleanup runs, so a prop that calls back into this method finds
// nothing to clean twice.
void CharacterGraphics::CleanupProps() {
    if (const auto props = std::exchange(_currentProps, {}))
        props->Cleanup();
}

// Eyes

void CharacterGraphics::ConfigureEyes(const Engine::Ref<CharacterEyesConfig>& eyes) {
    // Puts the switch below its threshold, so a height left by an earlier animation doesn't keep
    // the eyes marked as animated.
    _eyeControlSwitchTransform->SetLocalPosition({});
    if (const auto& config = eyes ? eyes : _defaultEyeConfig)
        config->ApplyToCharacter(*this);
}
void CharacterGraphics::AssignEyeFocusPoint(const Engine::Ref<Engine::Transform>& focusPoint) {
    if (_eyeFocusController)
        _eyeFocusController->AssignScreenFocusPoint(focusPoint);
}
// Only a request: the two parts decide for themselves whether they can start. DisableEyeAnimations
// stops them without such a condition.
void CharacterGraphics::EnableEyeAnimations() {
    if (_blinkController)
        _blinkController->EnableBlinkIfValid();
    if (_eyeFocusController)
        _eyeFocusController->EnableEyeFocusIfValid();
}
void CharacterGraphics::DisableEyeAnimations() {
    if (_blinkController)
        _blinkController->DisableBlink();
    if (_eyeFocusController)
        _eyeFocusController->SetEnabled(false);
}

void Describe(Engine::TypeBuilder<ToggleMesh>& type) { type.Field<&ToggleMesh::On>().Field<&ToggleMesh::Value>(); }
void Describe(Engine::TypeBuilder<CharacterOutfitVisuals>& type) {
    type.Field<&CharacterOutfitVisuals::Material>()
        .Field<&CharacterOutfitVisuals::HeadMesh>()
        .Field<&CharacterOutfitVisuals::MainMesh>()
        .Field<&CharacterOutfitVisuals::ExtraMesh>();
}
void Describe(Engine::TypeBuilder<CharacterGraphics>& type) {
    // The three parts marked as possibly none are tested before they are called. The main, head
    // and outfit renderers and the eye switch are used without a test, so content has to set them.
    type.Base<Engine::Component>()
        .Field<&CharacterGraphics::_animator>()
        .Field<&CharacterGraphics::_mainRenderer>()
        .Field<&CharacterGraphics::_headRenderer>()
        .Field<&CharacterGraphics::_outfitRenderer>()
        .Field<&CharacterGraphics::_sneakersRenderer>()
        .Field<&CharacterGraphics::_jumpersRenderer>()
        .Field<&CharacterGraphics::_menuAnimatorController>()
        .Field<&CharacterGraphics::_runAnimatorController>()
        .Field<&CharacterGraphics::_attachPoints>()
        .Field<&CharacterGraphics::_blendShapeControlTransform>()
        .Field<&CharacterGraphics::_eyeControlSwitchTransform>()
        .Field<&CharacterGraphics::_headBlendShapeListener>(Engine::MayBeNone())
        .Field<&CharacterGraphics::_blinkController>(Engine::MayBeNone())
        .Field<&CharacterGraphics::_eyeFocusController>(Engine::MayBeNone())
        .Field<&CharacterGraphics::_defaultEyeConfig>();
}
static const Engine::Described<ToggleMesh> toggleMesh;
static const Engine::Described<CharacterOutfitVisuals> visuals;
static const Engine::Described<CharacterGraphics> graphics;

}  // namespace QARVO::Dunrail
