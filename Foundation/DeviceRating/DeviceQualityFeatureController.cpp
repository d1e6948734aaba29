/*
 * Switches objects, animators and meshes by the features that DeviceRatingSystem grants. The two
 * controller bases look that system up, ask it about their features and hand the answer to virtual
 * methods, which the togglers fill in with the actual switching. DeviceQualityLowPolySwapper
 * stands apart from them: it asks for one fixed feature, and asks again whenever the refresh
 * signal is raised. Until the system is found, nothing is switched.
 */
#include "Foundation/DeviceRating/DeviceQualityFeatureController.h"

#include "Engine/Animation/Animator.h"
#include "Engine/PerWorld.h"
#include "Engine/Platform/Log.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/MeshRenderer.h"
#include "Engine/SceneObject.h"
#include "Foundation/DeviceRating/DeviceRatingSystem.h"

namespace QARVO::Common::DeviceRating {

// Of the components here only DeviceQualityLowPolySwapper subscribes. The controllers update on
// their own events instead.
static Engine::PerWorld<Engine::Signal<>> refreshState;
Engine::Signal<>& DeviceQualityFeatureController::OnRefreshState() { return *refreshState; }

// The registry of systems may come after the object, so the start asks again.
void DeviceQualityFeatureController::OnCreated() { FetchAndUpdate(); }
void DeviceQualityFeatureController::OnReady() { FetchAndUpdate(); }
// Uses the system found earlier, so before a successful lookup this does nothing.
void DeviceQualityFeatureController::OnEnabled() { Update(); }
void DeviceQualityFeatureController::FetchAndUpdate() {
    _deviceRatingSystem = SystemProvider::Instance().GetSystem<DeviceRatingSystem>();
    Update();
}
// Runs on creation, on ready and each time the component is enabled, without remembering the last
// answer. EnableFeature and DisableFeature must therefore bear being called again with nothing
// changed.
void DeviceQualityFeatureController::Update() {
    if (!_deviceRatingSystem)
        return;
    // A _toCheck of None shares no bit with any profile and so always ends in DisableFeature, as
    // does a system without a profile.
    if (_deviceRatingSystem->HasFeature(_toCheck))
        EnableFeature();
    else
        DisableFeature();
}

void DeviceQualityMultiFeatureController::OnCreated() { FetchAndUpdate(); }
void DeviceQualityMultiFeatureController::OnReady() { FetchAndUpdate(); }
void DeviceQualityMultiFeatureController::OnEnabled() { Update(); }
void DeviceQualityMultiFeatureController::FetchAndUpdate() {
    _deviceRatingSystem = SystemProvider::Instance().GetSystem<DeviceRatingSystem>();
    Update();
}
void DeviceQualityMultiFeatureController::Update() {
    if (!_deviceRatingSystem)
        return;
    // Both lists keep the order of _toCheck.
    std::vector<Features> enabled, disabled;
    for (const Features feature : _toCheck)
        (_deviceRatingSystem->HasFeature(feature) ? enabled : disabled).push_back(feature);
    // An empty list isn't handed on, so overrides get at least one feature. With nothing in
    // _toCheck neither method is called.
    if (!enabled.empty())
        EnableFeatures(enabled);
    if (!disabled.empty())
        DisableFeatures(disabled);
}

void QualitySceneObjectToggler::EnableFeature() { Object().SetActive(true); }
void QualitySceneObjectToggler::DisableFeature() { Object().SetActive(false); }

static void SetActive(const std::vector<Engine::Ref<Engine::SceneObject>>& objects, bool isActive) {
    // Content may leave entries empty; those are passed over.
    for (const auto& object : objects)
        if (object)
            object->SetActive(isActive);
}
// An object in both lists ends as the second call leaves it: active here, inactive in
// DisableFeature.
void AdvancedQualitySceneObjectToggler::EnableFeature() {
    SetActive(_activeObjectsWhenDisabled, false);
    SetActive(_activeObjectsWhenEnabled, true);
}
void AdvancedQualitySceneObjectToggler::DisableFeature() {
    SetActive(_activeObjectsWhenDisabled, true);
    SetActive(_activeObjectsWhenEnabled, false);
}

void QualityAnimatorToggler::OnCreated() {
    // The base already switches in this call, while _animator is still empty, which is why the
    // methods below check it. The answer reaches the animator with a later update, such as the one
    // in OnReady.
    DeviceQualityFeatureController::OnCreated();
    _animator = Object().Find<Engine::Animator>();
}
void QualityAnimatorToggler::EnableFeature() {
    if (_animator)
        _animator->SetEnabled(true);
}
void QualityAnimatorToggler::DisableFeature() {
    if (_animator)
        _animator->SetEnabled(false);
}

void DeviceQualityLowPolySwapper::OnCreated() {
    // What content has set wins; the object is searched only for what was left empty.
    if (!_meshFilter)
        _meshFilter = Object().Find<Engine::MeshFilter>();
    if (!_meshRenderer)
        _meshRenderer = Object().Find<Engine::MeshRenderer>();
    _deviceRatingSystem = SystemProvider::Instance().GetSystem<DeviceRatingSystem>();
    // Applied once now, then again at each refresh, since the profile may not have been chosen
    // yet.
    Apply();
    _refresh = DeviceQualityFeatureController::OnRefreshState().Subscribe({this, &DeviceQualityLowPolySwapper::Apply});
}
void DeviceQualityLowPolySwapper::Apply() {
    // Checked before the feature is asked for, so incomplete content is reported even on a device
    // that keeps its fine mesh. An empty list of materials counts as incomplete too.
    if (!_meshFilter || !_meshRenderer || !_replacementMesh || _replaceMaterials.empty() || !_deviceRatingSystem) {
        Engine::LogWarning(
            " Mesh quality change not performed due to null references either config or replacement mesh "
            "data...");
        return;
    }
    if (_deviceRatingSystem->HasFeature(Features::Environment_High_Poly))
        return;
    // The swap goes one way: the first mesh and materials aren't kept, and a later refresh doesn't
    // bring them back.
    _meshFilter->SetMesh(_replacementMesh);
    _meshRenderer->SetMaterials(_replaceMaterials);
}

void Describe(Engine::TypeBuilder<DeviceQualityFeatureController>& type) {
    type.Base<Engine::Component>().Field<&DeviceQualityFeatureController::_toCheck>();
}
void Describe(Engine::TypeBuilder<DeviceQualityMultiFeatureController>& type) {
    type.Base<Engine::Component>().Field<&DeviceQualityMultiFeatureController::_toCheck>();
}
void Describe(Engine::TypeBuilder<QualitySceneObjectToggler>& type) { type.Base<DeviceQualityFeatureController>(); }
void Describe(Engine::TypeBuilder<AdvancedQualitySceneObjectToggler>& type) {
    type.Base<DeviceQualityFeatureController>()
        .Field<&AdvancedQualitySceneObjectToggler::_activeObjectsWhenEnabled>()
        .Field<&AdvancedQualitySceneObjectToggler::_activeObjectsWhenDisabled>();
}
// Static because the header doesn't declare it. The animator is left out of the description, as it
// is looked up at run time.
static void Describe(Engine::TypeBuilder<QualityAnimatorToggler>& type) { type.Base<DeviceQualityFeatureController>(); }
void Describe(Engine::TypeBuilder<DeviceQualityLowPolySwapper>& type) {
    // The rating system and the subscription aren't listed, since OnCreated sets them.
    type.Base<Engine::Component>()
        .Field<&DeviceQualityLowPolySwapper::_meshFilter>()
        .Field<&DeviceQualityLowPolySwapper::_meshRenderer>()
        .Field<&DeviceQualityLowPolySwapper::_replacementMesh>()
        .Field<&DeviceQualityLowPolySwapper::_replaceMaterials>();
}
static const Engine::Described<DeviceQualityFeatureController> controller;
static const Engine::Described<DeviceQualityMultiFeatureController> multiController;
static const Engine::Described<QualitySceneObjectToggler> toggler;
static const Engine::Described<AdvancedQualitySceneObjectToggler> advancedToggler;
static const Engine::Described<QualityAnimatorToggler> animatorToggler;
static const Engine::Described<DeviceQualityLowPolySwapper> lowPolySwapper;

}  // namespace QARVO::Common::DeviceRating
