#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Foundation/DeviceRating/DeviceQualityConfig.h"

namespace Engine {
class Animator;
class Material;
class Mesh;
class MeshFilter;
class MeshRenderer;
}  // namespace Engine

namespace QARVO::Common::DeviceRating {

class DeviceRatingSystem;

/// Switches something on or off by what the device may do for its looks.
class DeviceQualityFeatureController : public Engine::Component {
public:
    static Engine::Signal<>& OnRefreshState();
    static void RaiseRefreshEvent() { OnRefreshState().Raise(); }

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnReady() override;

    virtual void EnableFeature() = 0;
    virtual void DisableFeature() = 0;

private:
    friend void Describe(Engine::TypeBuilder<DeviceQualityFeatureController>& type);
    void FetchAndUpdate();
    void Update();

    Features _toCheck = Features::None;  // set in content: any one of them is enough
    Engine::Ref<DeviceRatingSystem> _deviceRatingSystem;
};

/// Switches several features, each on or off by itself, by what the device may do for its looks.
class DeviceQualityMultiFeatureController : public Engine::Component {
protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnReady() override;

    virtual void EnableFeatures(const std::vector<Features>& features) = 0;
    virtual void DisableFeatures(const std::vector<Features>& features) = 0;

private:
    friend void Describe(Engine::TypeBuilder<DeviceQualityMultiFeatureController>& type);
    void FetchAndUpdate();
    void Update();

    std::vector<Features> _toCheck;  // set in content
    Engine::Ref<DeviceRatingSystem> _deviceRatingSystem;
};

/// Shows its object only where a feature is available.
class QualitySceneObjectToggler final : public DeviceQualityFeatureController {
protected:
    void EnableFeature() override;
    void DisableFeature() override;
};

/// Shows one set of objects where a feature is available, and another where it isn't. Nothing uses it yet: a
/// QualitySceneObjectToggler is enough so far.
class AdvancedQualitySceneObjectToggler final : public DeviceQualityFeatureController {
protected:
    void EnableFeature() override;
    void DisableFeature() override;

private:
    friend void Describe(Engine::TypeBuilder<AdvancedQualitySceneObjectToggler>& type);

    // Set in content.
    std::vector<Engine::Ref<Engine::SceneObject>> _activeObjectsWhenEnabled;
    std::vector<Engine::Ref<Engine::SceneObject>> _activeObjectsWhenDisabled;
};

/// Lets its object's animator play only where a feature is available. Nothing uses it yet.
class QualityAnimatorToggler final : public DeviceQualityFeatureController {
protected:
    void OnCreated() override;
    void EnableFeature() override;
    void DisableFeature() override;

private:
    Engine::Ref<Engine::Animator> _animator;
};

/// Shows a simpler mesh where the device can't afford the fine one. Nothing uses it yet.
class DeviceQualityLowPolySwapper final : public Engine::Component {
protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<DeviceQualityLowPolySwapper>& type);
    void Apply();

    // Set in content. Filter and renderer are those of its own object unless told otherwise.
    Engine::Ref<Engine::MeshFilter> _meshFilter;
    Engine::Ref<Engine::MeshRenderer> _meshRenderer;
    Engine::Ref<Engine::Mesh> _replacementMesh;
    std::vector<Engine::Ref<Engine::Material>> _replaceMaterials;

    Engine::Ref<DeviceRatingSystem> _deviceRatingSystem;
    Engine::Subscription _refresh;
};

}  // namespace QARVO::Common::DeviceRating
